"""The pictures of the opening: a town on its hill at night, the things that remember their songs, and the cast that sets out for
the islands. They are painted as by day; the scenes lay the colour of the hour over them."""
import random
import re

from .figures import BACK_HAIR, CAST, both, dress, figure, folds
from .look import *
from .scenery import cloud, island, lighthouse, tree
from .scenery import house as cottage
from .singers import LAMP, THINGS, arm, cat_behind, legs, person, shade, shine, watching

LIGHTS = {'#ffe9a0', '#fff3c4', '#ffd766', '#ffb347', '#fff6d0', WARM}  # shine by themselves


def toned(body, color, share):
    """The same picture in the air of another hour: all but lights takes on some of its colour."""
    return re.sub(r'(?<!url\()#[0-9a-f]{6}', lambda found: found[0] if found[0] in LIGHTS else mix(found[0], color, share), body)


def rolling(width, height, top, step=12):
    """Land below a line, from the left edge of a picture to the right."""
    return f'M0 {height} L' + ' L'.join(f'{x:g} {top(x):.1f}' for x in range(0, width + step, step)) + f' V{height}Z'


def stars(width, height, count, seed, words):
    """They grow fainter toward the horizon. Where the words will stand, from one height to another, only the smallest shine."""
    chance, out = random.Random(seed), ''
    for i in range(count):
        x, y = chance.uniform(0, width), chance.uniform(0, height)
        strength = 1 - .7 * y / height
        calm = words[0] < y < words[1]
        if i % 7 or calm:
            out += circle(x, y, chance.choice((1, 1.4, 2, 2.6)) * (.6 if calm else 1), '#ffffff',
                          f'opacity="{chance.uniform(.3, .9) * strength:.2f}"')
        elif i % 14:
            out += star(x, y, chance.uniform(5, 8), mix('#fff3b8', DUSK, .4 - .4 * strength), chance.uniform(-110, -70))
        else:
            out += placed(shape('M0 -10 Q1 -1 10 0 Q1 1 0 10 Q-1 1 -10 0 Q-1 -1 0 -10Z', '#fff8d8'), x, y,
                          chance.uniform(.6, 1.5))
    return out


# --- the town at night ---

SKY = (900, 1640)  # higher than any screen, for the look up and down


@drawing
def movie_night():
    """Deep night above, the last red of the evening where the town stands."""
    width, height = SKY
    sky = gradient('sky', (0, '#0c1030', 1), (.3, DEEP, 1), (.52, NIGHT, 1), (.68, '#4a3f94', 1), (.8, '#8a5fb0', 1),
                   (1, '#d58ab0', 1))
    milk = gradient('milk', (0, '#8a84f0', 0), (.3, '#8a84f0', .14), (.5, '#c4b4ff', .3), (.7, '#8a84f0', .14), (1, '#8a84f0', 0),
                    way='gradientUnits="userSpaceOnUse" x1="0" y1="-170" x2="0" y2="170"')
    band = placed(box(-900, -170, 1800, 340, 0, 'url(#milk)'), width / 2, height * .34, turn=-39)
    chance = random.Random(12)
    dust = ''
    for _ in range(420):  # along the milky way
        along, off = chance.uniform(-.1, 1.1), chance.gauss(0, 64)
        x, y = width * along + off * .6, height * (.56 - .44 * along) + off
        dust += circle(x, y, chance.choice((.8, .8, 1.1, 1.6)), '#e6e0ff', f'opacity="{chance.uniform(.25, .8):.2f}"')
    return picture(width, height, sky + milk + box(0, 0, width, height, 0, 'url(#sky)') + band
                   + stars(width, height * .72, 260, 5, (490, 790)) + dust, scale=1.15)


@drawing
def movie_meteor(scale=1.5, width=620, height=120):
    """Flies to the right; its tail has the colours of the six."""
    middle = height / 2
    colors = [CAST[name].hair for name in ('Vyx', 'Borun', 'Noza', 'Nirel', 'Juv', 'Sadia')]
    body, tail = '', ''
    for i, color in enumerate(colors):
        y = middle + (i - 2.5) * 8
        body += gradient(f'tail{i}', (0, color, 0), (1, color, .95), way='')
        start = 40 + abs(i - 2.5) * 44
        tail += shape(f'M{start} {middle + (i - 2.5) * 15} Q{width * .6} {y - 5} {width - 62} {y - 5} V{y + 5} '
                      f'Q{width * .6} {y + 4} {start} {middle + (i - 2.5) * 15}Z', f'url(#tail{i})')
    heart = gradient('heart', (0, '#ffffff', 0), (1, '#ffffff', .95), way='')
    tail += shape(f'M{width * .3} {middle} L{width - 62} {middle - 12} V{middle + 12}Z', 'url(#heart)')
    return picture(width, height, LAMP + body + heart + tail + shine(width - 60, middle, 60, 1)
                   + star(width - 60, middle, 34, '#ffd766', -75)
                   + star(width - 60, middle, 24, '#fffbe0', -75), pivot=(.9, .5), scale=scale)


def dwelling(x, y, width, height, roof, chance, wall='#f3dfd0'):
    """A house that stands on y, with light in most of its windows."""
    half, rise = width / 2, width * chance.uniform(.38, .6)
    body = ''
    if chance.random() < .5:
        side = chance.choice((-1, 1)) * half * .5
        body += box(x + side - 4, y - height - rise * .86, 8, rise * .8, 2, dark(wall, .3))
    body += box(x - half, y - height, width, height + 12, 2.5, wall)
    body += box(x + half * .45, y - height, half * .55, height + 12, 2.5, dark(wall, .13))
    body += shape(f'M{x - half - 4:g} {y - height + 1:g} L{x:g} {y - height - rise:g} L{x + half + 4:g} {y - height + 1:g}Z',
                  roof, 5)
    body += shape(f'M{x + half + 4:g} {y - height + 1:g} L{x:g} {y - height - rise:g} L{x + half * .3:g} {y - height + 1:g}Z',
                  dark(roof, .2), 2)
    columns, rows = max(1, int(width // 19)), max(1, int(height // 23))
    for row in range(rows):
        for column in range(columns):
            wx, wy = x + (column - (columns - 1) / 2) * 17, y - height + 14 + row * 22
            lit = chance.random() < .72
            body += (shine(wx, wy, 17, .4) if lit else '') + box(wx - 4.5, wy - 6, 9, 12, 3, '#ffe9a0' if lit else '#7a6f9c')
    return body


ROOFS = ('#e8708f', '#5fb4d8', '#f0a452', '#8f7fe0', '#5fbf98', '#d9604f')


def slope(x, width, height):
    """The outline of the hill that the town stands on."""
    return -height * math.exp(-(x / width) ** 2)


def bell_tower(x, y):
    """With a lit clock, and a star at its top that waits to be answered."""
    wall = '#f7e8d8'
    return (box(x - 22, y - 150, 44, 160, 3, wall) + box(x + 8, y - 150, 14, 160, 3, dark(wall, .13)) + shine(x, y - 122, 44, .7)
            + circle(x, y - 122, 15, '#8a5a3a') + circle(x, y - 122, 12, '#fff6d0')
            + line(f'M{x} {y - 130} V{y - 122} L{x + 6} {y - 118}', INK, 2.5)
            + box(x - 27, y - 156, 54, 9, 3, '#d9604f') + box(x - 17, y - 188, 34, 34, 2, '#4a3a6c')
            + box(x - 17, y - 188, 6, 34, 2, wall) + box(x + 11, y - 188, 6, 34, 2, wall)
            + shape(f'M{x - 8} {y - 160} Q{x - 8} {y - 178} {x} {y - 178} Q{x + 8} {y - 178} {x + 8} {y - 160}Z', WARM, 2)
            + shape(f'M{x - 24} {y - 186} L{x} {y - 236} L{x + 24} {y - 186}Z', '#8f7fe0', 5)
            + shape(f'M{x + 24} {y - 186} L{x} {y - 236} L{x + 8} {y - 186}Z', '#6f5fc4', 2) + star(x, y - 246, 11, WARM)
            + box(x - 5, y - 60, 10, 16, 4, '#ffe9a0') + box(x - 5, y - 92, 10, 16, 4, '#ffe9a0'))


@drawing
def movie_town(air='#2a2a72', share=.5, scale=1.4):
    """Houses that climb up a hill to the bell tower."""
    width, height = 940, 760
    chance = random.Random(4)
    outline = 'M' + ' L'.join(f'{x} {slope(x, 250, 300):.1f}' for x in range(-480, 481, 12)) + ' V400 H-480Z'
    body = shape(outline, '#3d8f86')
    body += bell_tower(6, slope(0, 250, 300) + 20)
    for row in range(7):
        size, low = .62 + row * .085, row * 44
        x = -440 + chance.uniform(0, 30)
        while x < 440:
            y = slope(x, 250 + row * 26, 300) * (1 - row * .07) + 14 + low
            wide = chance.uniform(34, 58) * size
            free = row == 0 and abs(x - 6) < 40
            if not free and y < 330:
                if chance.random() < .2:
                    body += tree(x, y + 4, size * chance.uniform(.7, 1.05), chance.choice(('#5fbf98', '#4fae8c', '#7fcf9a')))
                else:
                    body += dwelling(x, y, wide, chance.choice((26, 30, 48, 52)) * size, chance.choice(ROOFS), chance)
            x += wide + chance.uniform(6, 15) * size
    return picture(width, height, LAMP + placed(toned(body, air, share), width / 2, 560), scale=scale)


@drawing
def movie_far_town(width=940, height=420):
    """Hills at the horizon with a few lights."""
    chance, body = random.Random(9), ''
    for row, (color, base, rise) in enumerate((('#7a68b8', 120, 46), ('#6a5cae', 170, 58))):
        def top(x):
            return base - rise * (math.sin(x / 96 + row * 2) * .6 + math.sin(x / 41 + row) * .18)
        body += shape(rolling(width, height, top), color)
        for _ in range(26):
            x = chance.uniform(10, width - 10)
            y, wide = top(x) + 3, chance.uniform(13, 22)
            roof = dark(color, .24)
            body += (box(x - wide / 2, y - 12, wide, 16, 2, light(color, .07))
                     + shape(f'M{x - wide / 2 - 3} {y - 11} L{x} {y - 24} L{x + wide / 2 + 3} {y - 11}Z', roof, 2)
                     + (shine(x, y - 5, 11, .5) + box(x - 2.5, y - 8, 5, 6, 1.5, '#ffe9a0') if chance.random() < .75 else ''))
    return picture(width, height, LAMP + body, scale=1.3)


TUFT = 'M-8 0 Q-7 -9 -11 -14 M0 0 V-17 M8 0 Q7 -9 11 -14'


def meadow(width, height, top, green, chance, flowers=40):
    """Land with a light edge, darker toward the bottom, strewn with grass and flowers."""
    body = fall('green', green, dark(green, .55)) + shape(rolling(width, height, top), 'url(#green)')
    body += line('M' + ' L'.join(f'{x} {top(x) + 3:.1f}' for x in range(0, width + 12, 12)), light(green, .3), 6)
    for _ in range(width // 12):
        x, low = chance.uniform(0, width), chance.uniform(0, 1) ** 1.5 * 260
        body += placed(line(TUFT, dark(green, .25 + low / 900), 4), x, top(x) + 18 + low, .8 + low / 400)
    for _ in range(flowers):
        x, low = chance.uniform(0, width), chance.uniform(0, 1) ** 1.3 * 240
        size = .8 + low / 260
        color = chance.choice((PINK, '#f9bd3c', '#ffffff', VIOLET, CYAN))
        body += placed(line('M0 0 V14', dark(green, .3), 3)
                       + ''.join(circle(5.5 * math.cos(a * 1.257), 5.5 * math.sin(a * 1.257), 4, color) for a in range(5))
                       + circle(0, 0, 3, '#fff3b0'), x, top(x) + 14 + low, size)
    return body


def street_lamp(x, y, scale=1):
    return placed(shine(0, -128, 84, .75) + box(-4, -112, 8, 116, 3, INK) + box(-11, -4, 22, 8, 3, INK)
                  + box(-11, -142, 22, 30, 6, '#fff3c4')
                  + shape('M-15 -142 Q0 -162 15 -142Z', INK, 4) + box(-13, -113, 26, 5, 2, INK), x, y, scale)


def fence(x, y, count, scale=1, lean=0):
    posts = ''.join(box(i * 34 - 5, -44 + lean * i, 10, 50, 4, '#e9dcc9') for i in range(count))
    end = (count - 1) * 34 + 12
    return placed(line(f'M-12 -30 L{end} {-30 + lean * count} M-12 -14 L{end} {-14 + lean * count}', '#d9c8b2', 7)
                  + posts, x, y, scale)


@drawing
def movie_lookout(width=940, height=760):
    """The near hill, from which the town can be seen."""
    def top(x):
        return 240 - 74 * math.exp(-((x - 470) / 330) ** 2) + 8 * math.sin(x / 70)
    body = meadow(width, height, top, '#57b59a', random.Random(3))
    body += fence(18, top(60) + 8, 4, 1, -2) + street_lamp(186, top(186) + 14, 1.05) + fence(760, top(820) + 10, 5, 1, 3)
    return picture(width, height, LAMP + toned(body, '#23245f', .55), scale=1.2)


@drawing
def movie_crowd():
    """The townspeople on the lookout, from behind."""
    kitten = placed(shade(0, 0, 60) + cat_behind(), 255, 0, .5)
    body = (person(watching('man', 8), -206, .62, -14) + person(watching('father', 20), -66, .66, -8)
            + person(watching('mother', 12), 42, .6)
            + person(watching('child', 118), -10, .42, 10) + person(watching('boy', 122), 158, .48, 6) + kitten)
    return picture(620, 260, placed(toned(body, '#2a2a72', .08), 310, 236), pivot=(.5, 0), scale=1.8)


# --- the songs ---

def note(x, y, size, color, kind=1, turn=0):
    """With a soft edge of light."""
    stem = 'M9 -3 V-44' + (' Q22 -40 24 -24' if kind == 1 else ' L43 -52 V-11')
    heads = ((0, 0), (34, -8))[:kind]
    beam = line('M9 -42 L43 -50', color, 9) if kind == 2 else ''
    glow = line(stem, '#ffffff', 15, 'opacity=".22"') + ''.join(circle(*head, 17, '#ffffff', 'opacity=".22"') for head in heads)
    balls = ''.join(placed(ellipse(0, 0, 11, 8, color), *head, turn=-18) for head in heads)
    return placed(glow + line(stem, color, 5.5) + beam + balls, x, y, size, turn)


@drawing
def movie_notes(color, seed=1, width=280, height=190):
    """A little tune on a ribbon of light."""
    chance = random.Random(seed)
    wave = lambda x: 112 + 20 * math.sin(x / 44 + seed) - x * .12
    fade = gradient('wave', (0, color, 0), (.25, color, .8), (.75, color, .8), (1, color, 0),
                    way='gradientUnits="userSpaceOnUse" x1="0" x2="280"')
    ribbon = ''.join(line('M' + ' L'.join(f'{x} {wave(x) + low:.1f}' for x in range(0, width + 1, 8)), 'url(#wave)', 3.5)
                     for low in (-15, 0, 15))
    tune = ''.join(note(x, wave(x) + chance.choice((-15, -7, 0, 8, 15)), chance.uniform(.95, 1.3), light(color, .45), kind,
                        chance.uniform(-10, 10))
                   for x, kind in ((44, 1), (96, 2), (166, 1), (212, 2 if seed % 2 else 1)))
    return picture(width, height, fade + ribbon + tune, scale=1.5)


@drawing
def movie_night_garden(width=1000, height=1900):
    """A sky in which songs glimmer like northern lights, high enough to look up for long."""
    sky = gradient('sky', (0, '#0c1030', 1), (.34, DEEP, 1), (.62, NIGHT, 1), (.8, '#3f4a9c', 1), (1, '#6a6fc0', 1))
    veils, colors = '', (CYAN, MINT, CYAN, VIOLET, PINK, VIOLET, CYAN, MINT)
    for i in range(190):  # narrow strips side by side, which together hang like a curtain
        share = i / 190
        color = mix(colors[int(share * 7)], colors[int(share * 7) + 1], share * 7 % 1)
        x, foot = -60 + i * 6, 1150 + 74 * math.sin(i / 15) + 30 * math.sin(i / 6.3)
        high = 520 + 150 * math.sin(i / 21 + 2) + 70 * math.sin(i / 3.1) + 40 * math.sin(i * 1.3)
        strength = .22 + .1 * math.sin(i / 4.2) + .05 * math.sin(i * 2.1)
        veils += gradient(f'veil{i}', (0, color, 0), (.6, color, strength * .45), (.9, color, strength), (1, color, 0))
        veils += shape(f'M{x} {foot:.0f} L{x + 70} {foot - high:.0f} h9 L{x + 9} {foot:.0f}Z', f'url(#veil{i})')
    hills = ''
    for color, base, rise in (('#454a98', 1330, 60), ('#3a4088', 1400, 46)):
        hills += shape(rolling(width, height, lambda x: base - rise * math.sin(x / 150 + base)), color)
    far = ''.join(shine(x, y, 14, .7) + circle(x, y, 2.5, '#ffe9a0')
                  for x, y in ((120, 1340), (150, 1354), (420, 1320), (452, 1336), (700, 1360), (740, 1350), (880, 1330)))
    return picture(width, height, LAMP + sky + box(0, 0, width, height, 0, 'url(#sky)') + stars(width, 1300, 300, 21, (540, 850))
                   + veils + hills + far, scale=1)


@drawing
def movie_garden(width=2360, height=640):
    """The long meadow that the songs walk along."""
    def top(x):
        return 90 + 20 * math.sin(x / 210) + 10 * math.sin(x / 77)
    chance = random.Random(8)
    body = meadow(width, height, top, '#57b59a', chance, 110)
    body += fence(560, top(600) + 6, 5, .9) + fence(1300, top(1330) + 6, 6, .9)
    for x, cap in ((250, PINK), (290, '#f9bd3c'), (880, VIOLET), (1600, PINK), (1640, CYAN), (2250, '#f9bd3c')):
        y, size = top(x) + 60 + x % 70, 1 + x % 3 * .25
        body += placed(box(-8, -24, 16, 28, 6, PAPER) + shape('M-30 -20 Q0 -64 30 -20Z', cap, 6) + circle(-10, -32, 5, '#fff')
                       + circle(10, -28, 4, '#fff'), x, y, size)
    return picture(width, height, toned(body, '#23245f', .42), scale=1.1)


@drawing
def movie_leaves(width=1100, height=210):
    """Grass close before the eye, dark against the light."""
    chance, body = random.Random(17), ''
    ground = lambda x: 150 + 16 * math.sin(x / width * math.tau * 2)
    for _ in range(150):
        x, high, lean = chance.uniform(10, width - 10), chance.uniform(30, 90), chance.uniform(-30, 30)
        blade = f'M-7 0 Q{lean * .2:.0f} {-high * .6:.0f} {lean:.0f} {-high:.0f} Q{lean * .5 + 6:.0f} {-high * .5:.0f} 7 0Z'
        body += placed(shape(blade, '#101a40'), x, ground(x) + 14)
    return picture(width, height, body + shape(rolling(width, height, ground), '#101a40'), pivot=(.5, 0), scale=1)


# --- the songs as cards ---

DECK = {'cat': '#ffc94a', 'tree': '#6fd39a', 'flower': '#ff7fae', 'pot': '#f5805a', 'cup': '#55cdee', 'organ': '#9a86f2'}


@drawing
def movie_card(name):
    """A song that has become a card, with the one who sang it."""
    color = DECK[name]
    draw, width, height = THINGS[name]
    size = 96 / max(width, height)
    inside = (fall('air', light(color, .7), color) + box(0, 0, 110, 154, 0, 'url(#air)') + rays(55, 78, 120, 14, '#ffffff', .35)
              + placed(draw(), 55, 78 + height * size / 2, size))
    return picture(130, 174, LAMP + box(4, 4, 122, 166, 18, '#ffffff', 'opacity=".3"') + box(10, 10, 110, 154, 14, '#fffdf6')
                   + within(box(17, 17, 96, 140, 9, '#000'), placed(inside, 10, 10)), scale=1.5)


@drawing
def movie_gift():
    """The card that is left for the player: nobody has turned it over yet."""
    face = fall('night', '#4a57c8', NIGHT) + box(17, 17, 96, 140, 9, 'url(#night)')
    ring = '<circle cx="65" cy="87" r="34" fill="none" stroke="#ffe08a" stroke-width="5"/>'
    marks = ''.join(star(65 + 34 * math.sin(a * math.tau / 6), 87 - 34 * math.cos(a * math.tau / 6), 8, '#fff6cf')
                    for a in range(6))
    corners = ''.join(star(x, y, 6, '#9aa6f4') for x in (30, 100) for y in (32, 142))
    return picture(130, 174, box(4, 4, 122, 166, 18, '#ffffff', 'opacity=".35"') + box(10, 10, 110, 154, 14, WARM)
                   + box(13, 13, 104, 148, 12, '#fff6cf')
                   + face + ring + marks + corners + star(65, 87, 19, WARM), scale=2.4)


@drawing
def movie_ring(size=600):
    """The ring of light in which the cards turn."""
    middle, reach = size / 2, size * .36
    band = gradient('band', (.62, '#fff3c4', 0), (.71, '#ffe9a0', .5), (.735, '#ffffff', 1), (.76, '#ffe9a0', .5),
                    (.98, '#ffb347', 0), way='', kind='radial')
    chance = random.Random(6)
    sparks = ''
    for i in range(60):
        angle, far = i * math.tau / 60, reach + chance.gauss(0, 13)
        x, y = middle + far * math.cos(angle), middle + far * math.sin(angle)
        sparks += circle(x, y, chance.uniform(1.2, 3), '#ffffff') if i % 4 else star(x, y, chance.uniform(4, 9), '#fffbe0', i * 7)
    return picture(size, size, band + circle(middle, middle, middle, 'url(#band)') + sparks, scale=1)


# --- the road to the islands ---

@drawing
def movie_dawn(width=900, height=1540):
    """The first light behind a sea of clouds; the words stand on what is left of the night."""
    sky = gradient('sky', (0, '#1b1f5c', 1), (.2, '#343a8e', 1), (.36, '#6d58b0', 1), (.49, '#c77fb4', 1), (.58, '#ffab92', 1),
                   (.68, '#ffdf9e', 1), (1, '#ffe9c4', 1))
    sun = gradient('sun', (0, '#fffbe0', 1), (.16, '#fff3c4', .85), (.4, '#ffd79e', .4), (1, '#ffb892', 0), way='', kind='radial')
    x, y = width / 2, height * .525
    beams = gradient('beam', (0, '#fff3c4', .5), (1, '#fff3c4', 0),
                     way=f'gradientUnits="userSpaceOnUse" cx="{x}" cy="{y}" r="620"', kind='radial')
    clouds = ''.join(cloud(*place) for place in (
        (20, 700, 1.2, .35, '#ffc4c4'), (640, 660, 1.4, .35, '#ffc4c4'), (300, 610, .8, .25, '#e8a4c8'),
        (-60, 860, 2.6, .55, '#ffd9c4'), (560, 850, 2.8, .55, '#ffd9c4'), (214, 975, 2.9, .75, '#ffe6d2')))
    # Below them a whole sea, in shade toward us.
    for row, color in enumerate(('#fff0e0', '#ffe8dc', '#ffdcd6', '#f8cfd8', '#eac2dc', '#d8b4e0')):
        top = 985 + row * 88
        clouds += box(0, top + 4, width, height - top, 0, color)
        clouds += ''.join(cloud(-170 + row % 2 * 150 + i * 300, top + 16, 2.5 + (i * 7 + row * 3) % 4 * .3, 1, color)
                          for i in range(4))
    return picture(width, height, sky + sun + beams + box(0, 0, width, height, 0, 'url(#sky)')
                   + stars(width, height * .36, 110, 31, (180, 530)) + rays(x, y, 640, 18, 'url(#beam)', .5, .3)
                   + circle(x, y, 380, 'url(#sun)') + circle(x, y, 62, '#fffbe0') + clouds, scale=1.1)


@drawing
def movie_island(kind):
    """One of the islands where the cards have gone, in the morning."""
    grass, rock = '#7fcf9c', '#a07fb8'
    top = {'home': tree(-52, -14, .9) + cottage(4, -18, 1.1, PINK) + tree(58, -14, .7, '#9be0a8'),
           'light': lighthouse(26, -18, 1) + tree(-44, -14, .8),
           'wood': tree(-50, -12, .8) + tree(-14, -20, 1.2, '#9be0a8') + tree(34, -18, 1) + tree(66, -10, .6, '#9be0a8')}[kind]
    brook = gradient('falls', (0, '#ffffff', .9), (1, '#ffffff', 0))
    brook += shape('M-70 8 Q-74 60 -72 120 H-56 Q-58 60 -56 8Z', 'url(#falls)')
    return picture(320, 270, placed(toned(island(0, 0, 1, grass, rock, top) + brook, '#ffb8a0', .16), 190, 130), scale=1.5)


@drawing
def movie_summit(width=960, height=760):
    """The hill above the town, with the sun on its edge."""
    def top(x):
        return 130 - 90 * math.exp(-((x - 480) / 300) ** 2) + 6 * math.sin(x / 60)
    edge = line('M' + ' L'.join(f'{x} {top(x):.1f}' for x in range(0, width + 12, 12)), '#fff0b8', 7)
    return picture(width, height, toned(meadow(width, height, top, '#5fbf8c', random.Random(14), 60), '#7a4f9c', .22)
                   + edge, scale=1.2)


def cast_behind(name):
    """One of the cast from behind, known by the hair alone."""
    c = CAST[name]
    color = '#6a55c4' if name == 'Sadia' else c.dress
    if name == 'Borun':
        body = (shape('M-36 118 H36 L38 154 Q20 160 4 154 L0 140 L-4 154 Q-20 160 -38 154Z', '#5b5aa8', 3)
                + shape('M-31 64 Q0 78 31 64 L42 130 Q0 144 -42 130Z', c.dress, 3) + line('M-40 118 Q0 132 40 118', '#8a5a3a', 8))
    else:
        body = dress(c.dress, light(c.dress, .4)) + folds(c.dress)
    crown = 'M-77 8 Q-82 -80 0 -80 Q82 -80 77 8 Q76 30 66 44'
    lower = {'Juv': 'Q60 76 30 74 H-30 Q-60 76 -66 44',
             'Nirel': 'Q92 74 66 108 Q36 122 0 112 Q-36 122 -66 108 Q-92 74 -66 44',
             'Sadia': 'L74 108 Q38 122 0 112 Q-38 122 -74 108 L-66 44',
             }.get(name, 'Q52 66 34 58 Q18 72 0 60 Q-18 72 -34 58 Q-52 66 -66 44')
    hair = shape(f'{crown} {lower} Q-76 30 -77 8Z', c.hair, 3)
    strands = {'Nirel': 'M-40 20 Q-54 56 -36 96 M0 30 Q-12 66 4 102 M40 20 Q54 56 36 96',
               'Sadia': 'M-42 10 L-46 102 M-14 14 V106 M14 14 V106 M42 10 L46 102',
               'Juv': 'M-44 20 Q-48 48 -38 66 M0 26 V68 M44 20 Q48 48 38 66',
               'Vyx': 'M0 -78 Q-4 -20 0 52'}.get(name, 'M-30 6 Q-34 30 -26 48 M0 10 V50 M30 6 Q34 30 26 48')
    extra = {'Juv': shape('M-4 -74 Q-10 -112 28 -118 Q12 -100 16 -76Z', c.hair, 4),
             'Vyx': both(lambda side: circle(side * 62, -34, 13, c.accent)),
             'Borun': shape('M-76 -18 Q0 4 76 -18 L75 -38 Q0 -16 -75 -38Z', c.accent)
             + shape('M0 -16 Q-34 20 -30 52 L-14 48 Q-14 16 4 -10 Q20 16 24 44 L38 42 Q32 8 6 -16Z', c.accent, 3)
             + circle(2, -15, 10, '#e5cf8b'),
             'Nirel': shape('M-40 -60 Q-62 -90 -86 -72 Q-72 -46 -40 -60Z', c.accent),
             'Sadia': line('M-72 -6 Q0 18 72 -6', '#fff0a8', 8) + star(0, 8, 14, '#fff0a8')}.get(name, '')
    return (arm(color, -1, 20, -8) + arm(color, 1, 20, -8) + legs(dark(c.dress, .5)) + body + BACK_HAIR[name](c) + hair
            + line(strands, c.hair_shade, 4)
            + line('M-50 -50 Q-28 -70 6 -68', '#fff', 7, 'opacity=".55"') + extra)


# who stands together, and how they greet
TRAVELERS = {'nirel': (('Nirel', 'wave', 'smile'),), 'noza': (('Noza', 'cheer', 'laugh'),),
             'sadia_borun': (('Sadia', 'wave', 'laugh'), ('Borun', 'cheer', 'determined')),
             'juv_vyx': (('Juv', 'wave', 'smile'), ('Vyx', 'cheer', 'laugh'))}


@drawing
def movie_travelers(group, view='behind'):
    people = TRAVELERS[group]
    width = 280 + 190 * (len(people) - 1)
    body = ''.join(person(cast_behind(name) if view == 'behind' else figure(name, pose, mood), (i - (len(people) - 1) / 2) * 190)
                   for i, (name, pose, mood) in enumerate(people))
    return picture(width, 340, placed(body, width / 2, 330), pivot=(.5, 0), scale=1.5)


@drawing
def movie_flying_card(color=WARM, width=300, height=110):
    """A card seen from its edge, broad enough to stand on."""
    glow = gradient('glow', (0, '#fff3c4', .9), (1, '#ffd766', 0), way='', kind='radial')
    return picture(width, height, glow + ellipse(width / 2, height / 2, width / 2, height / 2, 'url(#glow)')
                   + shape('M70 34 H230 L268 74 H32Z', dark(color, .2), 12)
                   + shape('M70 28 H230 L268 68 H32Z', '#fffdf6', 12) + shape('M80 34 H220 L248 62 H52Z', color, 6)
                   + placed(star(0, 0, 20, '#fffdf6'), 150, 48), scale=1.4)


# --- the words ---

@drawing
def movie_words(text, size=33, width=620):
    """One line of the story; "_" is a blank."""
    text = text.replace('_', ' ')
    x, y = width / 2, size * 1.42
    soft = ''.join(writing(x, y, text, size, 'none',
                           f'stroke="#12173a" stroke-width="{size * wide:g}" stroke-linejoin="round" opacity="{opacity}"')
                   for wide, opacity in ((.62, .1), (.42, .16), (.24, .55)))
    return picture(width, size * 2, soft + writing(x, y, text, size, '#fffaf0'), scale=2)
