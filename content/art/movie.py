"""The pictures of the opening: a town on its hill at night, the things that remember their songs, and the cast that sets out for
the islands. They are painted as by day; the scenes lay the colour of the hour over them."""
import random
import re

from .figures import (BACK_HAIR, BLUSH, CAST, FRINGE, MOUTHS, SKIN, SKIN_SHADE, Character, bare_arm, both, dress, eye, figure, folds,
                      mirrored)
from .look import *
from .scenery import cloud, island, lighthouse, tree
from .scenery import house as cottage

LIGHTS = {'#ffe9a0', '#fff3c4', '#ffd766', '#ffb347', '#fff6d0', WARM}  # shine by themselves

LAMP = gradient('lamp', (0, '#fff3c4', 1), (.3, '#ffd766', .5), (1, '#ffb347', 0), way='', kind='radial')


def shine(x, y, radius, opacity=.6):
    """Soft lamplight; the picture has to begin with LAMP."""
    return circle(x, y, radius, 'url(#lamp)', f'opacity="{opacity}"')


def toned(body, color, share):
    """The same picture in the air of another hour: all but lights takes on some of its colour."""
    return re.sub(r'#[0-9a-f]{6}', lambda found: found[0] if found[0] in LIGHTS else mix(found[0], color, share), body)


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
            out += circle(x, y, chance.choice((1, 1.4, 2, 2.6)) * (.6 if calm else 1), '#ffffff', f'opacity="{chance.uniform(.3, .9) * strength:.2f}"')
        elif i % 14:
            out += star(x, y, chance.uniform(5, 8), mix('#fff3b8', DUSK, .4 - .4 * strength), chance.uniform(-110, -70))
        else:
            out += placed(shape('M0 -10 Q1 -1 10 0 Q1 1 0 10 Q-1 1 -10 0 Q-1 -1 0 -10Z', '#fff8d8'), x, y, chance.uniform(.6, 1.5))
    return out


# --- the town at night ---

SKY = (900, 1640)  # higher than any screen, for the look up and down


@drawing
def movie_night():
    """Deep night above, the last red of the evening where the town stands."""
    width, height = SKY
    sky = gradient('sky', (0, '#0c1030', 1), (.3, DEEP, 1), (.52, NIGHT, 1), (.68, '#4a3f94', 1), (.8, '#8a5fb0', 1), (1, '#d58ab0', 1))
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
                   + star(width - 60, middle, 34, '#ffd766', -75) + star(width - 60, middle, 24, '#fffbe0', -75), pivot=(.9, .5), scale=scale)


def dwelling(x, y, width, height, roof, chance, wall='#f3dfd0'):
    """A house that stands on y, with light in most of its windows."""
    half, rise = width / 2, width * chance.uniform(.38, .6)
    body = ''
    if chance.random() < .5:
        side = chance.choice((-1, 1)) * half * .5
        body += box(x + side - 4, y - height - rise * .86, 8, rise * .8, 2, dark(wall, .3))
    body += box(x - half, y - height, width, height + 12, 2.5, wall) + box(x + half * .45, y - height, half * .55, height + 12, 2.5, dark(wall, .13))
    body += shape(f'M{x - half - 4:g} {y - height + 1:g} L{x:g} {y - height - rise:g} L{x + half + 4:g} {y - height + 1:g}Z', roof, 5)
    body += shape(f'M{x + half + 4:g} {y - height + 1:g} L{x:g} {y - height - rise:g} L{x + half * .3:g} {y - height + 1:g}Z', dark(roof, .2), 2)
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
            + circle(x, y - 122, 15, '#8a5a3a') + circle(x, y - 122, 12, '#fff6d0') + line(f'M{x} {y - 130} V{y - 122} L{x + 6} {y - 118}', INK, 2.5)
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
            body += (box(x - wide / 2, y - 12, wide, 16, 2, light(color, .07)) + shape(f'M{x - wide / 2 - 3} {y - 11} L{x} {y - 24} L{x + wide / 2 + 3} {y - 11}Z', roof, 2)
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
        body += placed(line('M0 0 V14', dark(green, .3), 3) + ''.join(circle(5.5 * math.cos(a * 1.257), 5.5 * math.sin(a * 1.257), 4, color) for a in range(5))
                       + circle(0, 0, 3, '#fff3b0'), x, top(x) + 14 + low, size)
    return body


def street_lamp(x, y, scale=1):
    return placed(shine(0, -128, 84, .75) + box(-4, -112, 8, 116, 3, INK) + box(-11, -4, 22, 8, 3, INK) + box(-11, -142, 22, 30, 6, '#fff3c4')
                  + shape('M-15 -142 Q0 -162 15 -142Z', INK, 4) + box(-13, -113, 26, 5, 2, INK), x, y, scale)


def fence(x, y, count, scale=1, lean=0):
    posts = ''.join(box(i * 34 - 5, -44 + lean * i, 10, 50, 4, '#e9dcc9') for i in range(count))
    end = (count - 1) * 34 + 12
    return placed(line(f'M-12 -30 L{end} {-30 + lean * count} M-12 -14 L{end} {-14 + lean * count}', '#d9c8b2', 7) + posts, x, y, scale)


@drawing
def movie_lookout(width=940, height=760):
    """The near hill, from which the town can be seen."""
    def top(x):
        return 240 - 74 * math.exp(-((x - 470) / 330) ** 2) + 8 * math.sin(x / 70)
    body = meadow(width, height, top, '#57b59a', random.Random(3))
    body += fence(18, top(60) + 8, 4, 1, -2) + street_lamp(186, top(186) + 14, 1.05) + fence(760, top(820) + 10, 5, 1, 3)
    return picture(width, height, LAMP + toned(body, '#23245f', .55), scale=1.2)


# --- people ---

TOWNSPEOPLE = {  # hair, its shade, clothes, accent, the cut of the hair
    'man': (Character('#8a5a3c', '#6f452c', '#5fa8d8', '#fffdf6'), 'Borun'),
    'boy': (Character('#c9774a', '#a85c36', '#5fbf98', '#ff6b5e'), 'Noza'),
    'mother': (Character('#b0623f', '#8f4a2e', '#e8709c', '#ffd9e6'), 'Juv'),
    'father': (Character('#5c5088', '#463c6e', '#5f7fe0', '#dfe6ff'), 'Nirel'),
    'child': (Character('#f0b45a', '#d6953c', '#f48a5c', '#fff0b8'), 'Vyx'),
}


def arm(color, side, raised, bent):
    """As those of the cast: raised 0 hangs down, 90 points outward; bent turns the lower half further."""
    x, y = side * 35, 83
    a, b = math.radians(raised), math.radians(raised + bent)
    ex, ey = x + side * 25 * math.sin(a), y + 25 * math.cos(a)
    hx, hy = ex + side * 25 * math.sin(b), ey + 25 * math.cos(b)
    upper = f'M{x} {y} L{x + (ex - x) * .55:.1f} {y + (ey - y) * .55:.1f}'
    return bare_arm(f'M{x} {y} Q{ex:.1f} {ey:.1f} {hx:.1f} {hy:.1f}', hx, hy) + line(upper, dark(color, .12), 26) + line(upper, color, 23)


def legs(shoes):
    return both(lambda side: placed(line('M0 0 V32', SKIN_SHADE, 20) + line('M-1 0 V32', SKIN, 16) + line('M0 26 V32', '#fff', 20)
                                    + shape('M-13 34 H13 Q20 52 14 52 H-14 Q-20 52 -13 34Z', shoes), side * 20, 140))


def clothes(name, c):
    if name in ('mother', 'child'):
        return dress(c.dress, light(c.dress, .4)) + folds(c.dress)
    return (shape('M-36 118 H36 L38 156 Q20 162 4 156 L0 142 L-4 156 Q-20 162 -38 156Z', dark(c.dress, .55), 3)
            + shape('M-31 64 Q0 78 31 64 L43 130 Q0 144 -43 130Z', c.dress, 3) + line('M-40 122 Q0 136 40 122', light(c.dress, .4), 6))


def hat(name, c):
    """What each of the townspeople wears, seen from both sides."""
    return {
        'man': shape('M-50 -62 Q-86 -112 -40 -126 Q-22 -154 6 -138 Q42 -152 50 -122 Q84 -104 50 -62Z', c.accent, 4)
        + shape('M-52 -74 Q0 -90 52 -74 L50 -50 Q0 -66 -50 -50Z', '#e6dfd2', 3),
        'boy': shape('M-72 -34 Q-70 -92 0 -92 Q70 -92 72 -34 Q0 -62 -72 -34Z', c.accent, 4) + circle(0, -93, 8, '#fff'),
        'mother': circle(0, -88, 27, c.hair_shade) + circle(0, -92, 24, c.hair),
        'father': '',
        'child': both(lambda side: circle(side * 62, -50, 24, c.hair_shade) + circle(side * 63, -53, 20, c.hair) + circle(side * 48, -42, 8, PINK)),
    }[name]


def back_of_head(hair, shade):
    return (ellipse(0, 0, 75, 76, shade) + shape('M-75 0 A75 76 0 0 1 75 0 Q74 34 52 48 Q44 30 34 50 Q18 32 0 54 Q-18 32 -34 50 Q-44 30 -52 48 Q-74 34 -75 0Z', hair)
            + line('M-50 -44 Q-30 -66 2 -66', '#ffffff', 7, 'opacity=".45"') + line('M0 -58 Q-8 -30 -2 -8 M22 -54 Q30 -34 26 -14', shade, 3.5))


def watching(name, raised=8):
    """One of the townspeople from behind, the right arm raised so far."""
    c, _ = TOWNSPEOPLE[name]
    return (arm(c.dress, -1, 12, -6) + arm(c.dress, 1, raised, -4) + legs(dark(c.dress, .5)) + clothes(name, c)
            + both(lambda side: ellipse(side * 73, 8, 9, 13, SKIN_SHADE)) + back_of_head(c.hair, c.hair_shade) + hat(name, c))


def glad(x, y, size=1, mouth='#a92f4e', ink='#3b3058'):
    """The face of all that sings."""
    return placed(both(lambda side: line(f'M{side * 27 - 11} 6 Q{side * 27} -10 {side * 27 + 11} 6', ink, 6) + ellipse(side * 44, 22, 10, 6.5, '#ff8f8f', 'opacity=".7"'))
                  + shape('M-13 16 Q0 12 13 16 Q14 42 0 42 Q-14 42 -13 16Z', mouth, 3) + ellipse(0, 35, 8, 5, '#ff8fa0'), x, y, size)


def singer(name):
    """One of the townspeople, facing us with open arms."""
    c, cut = TOWNSPEOPLE[name]
    more = {'man': both(lambda side: shape(f'M0 30 Q{side * 16} 20 {side * 30} 34 Q{side * 14} 40 0 34Z', c.hair_shade, 3)),
            'father': both(lambda side: f'<circle cx="{side * 27}" cy="10" r="17" fill="none" stroke="#fff" stroke-width="4"/>') + line('M-10 8 Q0 4 10 8', '#fff', 4)}
    apron = shape('M-26 84 H26 L40 150 Q0 164 -40 150Z', '#fffdf6', 3) if name == 'man' else ''
    head = ellipse(0, 8, 68, 64, SKIN) + both(lambda side: ellipse(side * 45, 32, 11, 7, BLUSH, 'opacity=".6"'))
    return (ellipse(0, 0, 77, 77, c.hair_shade) + arm(c.dress, -1, 96, 40) + arm(c.dress, 1, 96, 40) + legs(dark(c.dress, .5)) + clothes(name, c) + apron
            + head + glad(0, 12, .95) + more.get(name, '') + shape(FRINGE[cut], c.hair, 3) + line('M-50 -50 Q-28 -70 6 -68', '#fff', 7, 'opacity=".5"') + hat(name, c))


def shade(x, y, across):
    """What the light leaves dark on the ground."""
    return ellipse(x, y, across, across * .13, '#101a40', 'opacity=".3"')


def standing(body, width, height, scale=1):
    """A picture of something that stands on y 0."""
    return picture(width, height, LAMP + placed(shade(0, -2, width * .36) + body, width / 2, height - 14), pivot=(.5, 0), scale=scale)


def person(body, x=0, size=1, y=0):
    return placed(shade(0, 192, 56) + body, x, y - 190 * size, size)


@drawing
def movie_crowd():
    """The townspeople on the lookout, from behind."""
    kitten = placed(shade(0, 0, 60) + cat_behind(), 262, 0, .5)
    body = (person(watching('man', 8), -206, .62, -14) + person(watching('father', 20), -66, .66, -8) + person(watching('mother', 12), 42, .6)
            + person(watching('child', 118), -10, .42, 10) + person(watching('boy', 122), 158, .48, 6) + kitten)
    return picture(620, 260, placed(toned(body, '#2a2a72', .08), 310, 236), pivot=(.5, 0), scale=1.8)


def cat_behind():
    fur, shade = '#f0c89a', '#d6a472'
    return (line('M46 -10 Q104 -14 96 -66 Q92 -84 78 -80', shade, 17) + shape('M-50 0 Q-62 -92 0 -96 Q62 -92 50 0Z', fur, 6)
            + mirrored(shape('M14 -146 L52 -176 L52 -128Z', fur, 8)) + ellipse(0, -118, 56, 46, fur)
            + line('M0 -150 V-136 M-14 -148 V-138 M14 -148 V-138 M-18 -60 H18 M-22 -42 H22', shade, 6))


# --- the things that sing ---

def singing_tree():
    crown = ((-86, -262, 74), (84, -256, 78), (-52, -340, 76), (56, -338, 74), (0, -272, 104), (0, -390, 60))
    fruit = ((-104, -300), (-20, -404), (78, -366), (112, -244), (-74, -214), (36, -196))
    return (shape('M-30 -190 Q-22 -60 -62 0 Q-30 -10 -12 -2 Q0 -8 14 -2 Q34 -10 62 0 Q22 -60 30 -190Z', '#8a5a3a', 4)
            + line('M-10 -150 Q-8 -70 -22 -24 M12 -120 Q12 -60 20 -30', '#6f452c', 5)
            + ''.join(circle(x, y + 7, r, '#45a07a') for x, y, r in crown) + ''.join(circle(x, y - 3, r - 4, '#5fc492') for x, y, r in crown)
            + ''.join(line(f'M{x - 40} {y - 26} Q{x - 26} {y - 52} {x + 4} {y - 54}', '#ffffff', 7, 'opacity=".28"') for x, y, r in crown[:4])
            + ''.join(shine(x, y, 34, .8) + star(x, y, 13, WARM) for x, y in fruit) + glad(0, -282, 1.15))


def singing_pot():
    """A stew that has boiled over with joy."""
    return (both(lambda side: line(f'M{side * 86} -104 Q{side * 120} -100 {side * 106} -66', '#8a5a3a', 13))
            + shape('M-92 -122 Q-112 -6 -46 -4 H46 Q112 -6 92 -122Z', '#f07a52', 8) + shape('M40 -122 H92 Q112 -6 46 -4 H14 Q74 -20 62 -122Z', '#d9623e', 4)
            + line('M-74 -96 Q-82 -50 -62 -28', '#ffffff', 8, 'opacity=".4"') + box(-102, -136, 204, 20, 10, '#ffb08a')
            + placed(shape('M-90 -6 Q-82 -48 0 -50 Q82 -48 90 -6Z', '#f07a52', 6) + circle(0, -60, 13, '#8a5a3a') + line('M-60 -24 Q-40 -38 -14 -40', '#ffffff', 7, 'opacity=".4"'),
                     10, -146, turn=7) + glad(-6, -74, .95))


def singing_flower():
    petals = ''.join(placed(ellipse(0, -58, 31, 40, '#ff8fb4') + ellipse(0, -64, 18, 26, '#ffb3cd'), 0, -214, turn=i * 45) for i in range(8))
    return (line('M0 -150 Q-12 -70 0 0', '#45a07a', 13) + shape('M-4 -40 Q-70 -40 -84 -92 Q-22 -96 -4 -40Z', '#5fc492', 4)
            + shape('M0 -64 Q60 -70 72 -120 Q14 -118 0 -64Z', '#5fc492', 4) + line('M-8 -44 Q-44 -60 -66 -80 M6 -70 Q36 -88 56 -108', '#45a07a', 4)
            + petals + circle(0, -212, 52, '#e8a02e') + circle(0, -215, 50, '#ffd15c') + glad(0, -224, .78))


def singing_cat():
    fur, shade, pale = '#f7cf9f', '#dba876', '#fff4e4'
    return (line('M52 -16 Q118 -18 104 -84 Q100 -100 84 -96', shade, 20) + shape('M-56 0 Q-70 -110 0 -112 Q70 -110 56 0Z', fur, 8)
            + ellipse(0, -44, 34, 46, pale) + both(lambda side: ellipse(side * 24, -3, 20, 12, pale))
            + mirrored(shape('M16 -186 L62 -222 L64 -160Z', fur, 10) + shape('M30 -186 L56 -206 L56 -170Z', '#ffb0b0', 3)) + ellipse(0, -142, 72, 58, fur)
            + line('M0 -192 V-174 M-17 -188 V-175 M17 -188 V-175', shade, 7) + ellipse(0, -118, 32, 22, pale)
            + line('M-50 -128 L-84 -134 M-50 -118 L-84 -114 M50 -128 L84 -134 M50 -118 L84 -114', '#ffffff', 3.5, 'opacity=".8"')
            + glad(0, -148, .95) + shape('M-6 -135 H6 L0 -128Z', '#e8708f', 3) + line('M-34 -92 Q0 -76 34 -92', '#ff6b5e', 12) + circle(0, -78, 10, WARM))


def singing_bear():
    fur, shade, pale = '#b07a52', '#8f5f3e', '#f0d2ae'
    return (both(lambda side: line(f'M{side * 62} -150 Q{side * 118} -160 {side * 126} -214', shade, 40) + line(f'M{side * 62} -154 Q{side * 116} -164 {side * 124} -214', fur, 34)
                 + ellipse(side * 36, -12, 34, 20, shade))
            + ellipse(0, -90, 84, 92, shade) + ellipse(0, -94, 81, 88, fur) + ellipse(0, -80, 52, 58, pale)
            + both(lambda side: circle(side * 62, -284, 27, fur) + circle(side * 62, -282, 14, '#f0a890')) + ellipse(0, -224, 86, 74, fur)
            + ellipse(0, -200, 40, 32, pale) + line('M-62 -166 Q0 -136 62 -166', '#3fb7a5', 22) + shape('M30 -156 L62 -150 L58 -92 L34 -98Z', '#3fb7a5', 6)
            + glad(0, -226, 1.1) + ellipse(0, -214, 11, 8, '#4a3040') + line('M-58 -262 Q-40 -284 -8 -288', '#ffffff', 8, 'opacity=".35"'))


def singing_kettle():
    body, shade = '#6fd3b8', '#48ac94'
    return (line('M-62 -120 Q-70 -216 0 -216 Q70 -216 62 -120', '#8a5a3a', 14) + line('M70 -66 Q112 -74 116 -128', shade, 28) + line('M70 -70 Q108 -78 113 -126', body, 20)
            + shape('M-84 -76 Q-84 -142 0 -142 Q84 -142 84 -76 Q84 -4 40 -4 H-40 Q-84 -4 -84 -76Z', body, 6)
            + shape('M46 -130 Q84 -120 84 -76 Q84 -4 40 -4 H6 Q64 -24 62 -76 Q62 -112 46 -130Z', shade, 3)
            + shape('M-42 -138 Q0 -164 42 -138Z', shade, 8) + circle(0, -162, 10, WARM) + line('M-64 -100 Q-58 -122 -34 -128', '#ffffff', 8, 'opacity=".55"')
            + ''.join(circle(x, y, 5, '#ffffff', 'opacity=".6"') for x, y in ((-60, -30), (-40, -16), (56, -34), (34, -18))) + glad(-6, -78, .95))


def singing_cup():
    return (ellipse(0, -10, 106, 18, '#e0d6ee') + ellipse(0, -15, 104, 16, '#fffdf6') + line('M68 -94 Q118 -98 104 -58 Q94 -34 58 -40', '#e0d6ee', 14)
            + shape('M-78 -116 Q-78 -18 -32 -18 H32 Q78 -18 78 -116Z', '#fffdf6', 6) + shape('M44 -116 H78 Q78 -18 32 -18 H8 Q52 -36 44 -116Z', '#ebe0f4', 3)
            + ellipse(0, -117, 78, 17, '#ebe0f4') + ellipse(0, -115, 68, 12, '#c98a52')
            + ''.join(star(x, y, 8, color) for x, y, color in ((-58, -92, PINK), (-48, -42, CYAN), (60, -92, WARM), (46, -44, MINT)))
            + ''.join(line(f'M{x} -140 q-14 -16 0 -32 q14 -16 0 -32', '#ffffff', 8, 'opacity=".45"') for x in (-24, 20)) + glad(0, -76, .85))


def singing_piano():
    wood, shade = '#8f7fe0', '#7062c4'
    white = ''.join(box(-111 + i * 18.5, -104, 17, 28, 3, '#fffdf6') for i in range(12))
    black = ''.join(box(-98 + i * 18.5, -104, 9, 16, 2, '#3b3566') for i in range(11) if i % 7 not in (2, 6))
    return (box(-116, -252, 232, 250, 14, shade) + box(-112, -250, 216, 244, 12, wood) + box(-126, -264, 252, 22, 9, light(wood, .2)) + box(-92, -228, 184, 104, 12, light(wood, .14))
            + box(-126, -108, 252, 40, 9, shade) + white + black + both(lambda side: box(side * 108 - 10, -72, 20, 72, 6, light(wood, .2)))
            + box(-82, -56, 164, 46, 8, shade) + both(lambda side: circle(side * 14, -16, 7, WARM))
            + both(lambda side: box(side * 72 - 7, -300, 14, 34, 4, '#fffdf6') + shine(side * 72, -314, 34, .9) + ellipse(side * 72, -310, 5, 10, WARM)) + glad(0, -182, 1.1))


def singing_organ():
    wood, shade, metal = '#c4764c', '#a05a38', '#f4c860'
    pipes = ''
    for i, height in enumerate((120, 156, 186, 212, 186, 156, 120)):
        x = (i - 3) * 35
        pipes += (box(x - 14, -166 - height, 28, height + 10, 12, dark(metal, .22)) + box(x - 14, -166 - height, 21, height + 10, 10, metal)
                  + box(x - 9, -160 - height, 5, height - 20, 2.5, '#fff6cf') + shape(f'M{x - 8} -196 L{x} -216 L{x + 8} -196Z', '#7a4a3a', 3))
    keys = ''.join(box(-93 + i * 17, -82, 15.5, 20, 3, '#fffdf6') for i in range(11)) + ''.join(box(-82 + i * 17, -82, 8, 11, 2, '#3b3566') for i in range(10) if i % 7 not in (2, 6))
    return (pipes + box(-132, -178, 264, 178, 14, shade) + box(-128, -176, 248, 170, 12, wood) + box(-142, -190, 284, 22, 9, light(wood, .25))
            + box(-112, -86, 224, 32, 8, shade) + keys + box(-70, -42, 140, 36, 8, shade) + star(0, -398, 22, WARM) + glad(0, -130, 1))


def family_home():
    wall, roof = '#ffeedd', '#e8708f'
    tiles = ''.join(line(f'M{-150 + row * 22} {-188 - row * 34} H{150 - row * 22}', dark(roof, .16), 5) for row in range(4))
    window = ''.join(shine(x, -118, 64, .8) + box(x - 25, -146, 50, 54, 12, '#fffdf6') + box(x - 19, -140, 38, 42, 8, '#ffe9a0') + line(f'M{x} -140 V-98 M{x - 19} -119 H{x + 19}', '#fffdf6', 5)
                     for x in (-88, 88))
    return (box(70, -322, 34, 84, 5, '#c98a62') + box(64, -328, 46, 14, 5, '#a86c48') + box(-134, -186, 268, 190, 6, wall) + box(94, -186, 40, 190, 6, dark(wall, .1))
            + shape('M-172 -174 L-66 -322 H66 L172 -174Z', roof, 14) + tiles + window + shine(0, -60, 116, .7)
            + shape('M-36 2 V-84 Q-36 -122 0 -122 Q36 -122 36 -84 V2Z', '#ffe9a0', 3) + shape('M36 2 V-84 Q36 -106 24 -116 L62 -100 V14Z', '#a86c48', 3)
            + circle(0, -232, 20, '#fffdf6') + circle(0, -232, 14, '#ffe9a0'))


THINGS = {  # what sings, and the size of its picture
    'tree': (singing_tree, 360, 470), 'pot': (singing_pot, 270, 240), 'flower': (singing_flower, 220, 330), 'cat': (singing_cat, 260, 245),
    'bear': (singing_bear, 300, 335), 'kettle': (singing_kettle, 260, 245), 'cup': (singing_cup, 250, 235), 'piano': (singing_piano, 270, 360),
    'organ': (singing_organ, 300, 445), 'home': (family_home, 360, 355),
}


@drawing
def movie_singer(name, scale=1.4):
    """A thing, an animal or one of the townspeople, in song."""
    if name in TOWNSPEOPLE:
        return picture(260, 360, placed(person(singer(name)), 130, 346), pivot=(.5, 0), scale=scale)
    draw, width, height = THINGS[name]
    return standing(draw(), width, height, scale)


def note(x, y, size, color, kind=1, turn=0):
    """With a soft edge of light."""
    stem = 'M9 -3 V-44' + (' Q22 -40 24 -24' if kind == 1 else ' L43 -52 V-11')
    heads = ellipse(0, 0, 11, 8, color, 'transform="rotate(-18)"') + (ellipse(34, -8, 11, 8, color, 'transform="rotate(-18 34 -8)"') if kind == 2 else '')
    beam = line('M9 -42 L43 -50', color, 9) if kind == 2 else ''
    glow = line(stem, '#ffffff', 15, 'opacity=".22"') + circle(0, 0, 17, '#ffffff', 'opacity=".22"') + (circle(34, -8, 17, '#ffffff', 'opacity=".22"') if kind == 2 else '')
    return placed(glow + line(stem, color, 5.5) + beam + heads, x, y, size, turn)


@drawing
def movie_notes(color, seed=1, width=280, height=190):
    """A little tune on a ribbon of light."""
    chance = random.Random(seed)
    wave = lambda x: 112 + 20 * math.sin(x / 44 + seed) - x * .12
    fade = gradient('wave', (0, color, 0), (.25, color, .8), (.75, color, .8), (1, color, 0), way='gradientUnits="userSpaceOnUse" x1="0" x2="280"')
    ribbon = ''.join(line('M' + ' L'.join(f'{x} {wave(x) + (i - 1) * 15:.1f}' for x in range(0, width + 1, 8)), 'url(#wave)', 3.5) for i in range(3))
    tune = ''.join(note(x, wave(x) + chance.choice((-15, -7, 0, 8, 15)), chance.uniform(.95, 1.3), light(color, .45), kind, chance.uniform(-10, 10))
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
    far = ''.join(shine(x, 1330 + y, 14, .7) + circle(x, 1330 + y, 2.5, '#ffe9a0') for x, y in ((120, 10), (150, 24), (420, -10), (452, 6), (700, 30), (740, 20), (880, 0)))
    return picture(width, height, LAMP + sky + box(0, 0, width, height, 0, 'url(#sky)') + stars(width, 1300, 300, 21, (540, 850)) + veils + hills + far, scale=1)


@drawing
def movie_garden(width=2360, height=640):
    """The long meadow that the songs walk along."""
    def top(x):
        return 90 + 20 * math.sin(x / 210) + 10 * math.sin(x / 77)
    chance = random.Random(8)
    body = meadow(width, height, top, '#57b59a', chance, 110) + fence(560, top(600) + 6, 5, .9) + fence(1300, top(1330) + 6, 6, .9)
    for x, cap in ((250, PINK), (290, '#f9bd3c'), (880, VIOLET), (1600, PINK), (1640, CYAN), (2250, '#f9bd3c')):
        y, size = top(x) + 60 + x % 70, 1 + x % 3 * .25
        body += placed(box(-8, -24, 16, 28, 6, PAPER) + shape('M-30 -20 Q0 -64 30 -20Z', cap, 6) + circle(-10, -32, 5, '#fff') + circle(10, -28, 4, '#fff'), x, y, size)
    return picture(width, height, toned(body, '#23245f', .42), scale=1.1)


@drawing
def movie_leaves(width=1100, height=210):
    """Grass close before the eye, dark against the light."""
    chance, body = random.Random(17), ''
    ground = lambda x: 150 + 16 * math.sin(x / width * math.tau * 2)
    for _ in range(150):
        x, high, lean = chance.uniform(10, width - 10), chance.uniform(30, 90), chance.uniform(-30, 30)
        y = ground(x) + 14
        body += shape(f'M{x - 7:.0f} {y:.0f} Q{x + lean * .2:.0f} {y - high * .6:.0f} {x + lean:.0f} {y - high:.0f} Q{x + lean * .5 + 6:.0f} {y - high * .5:.0f} {x + 7:.0f} {y:.0f}Z', '#101a40')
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
    marks = ''.join(star(65 + 34 * math.sin(a * math.tau / 6), 87 - 34 * math.cos(a * math.tau / 6), 8, '#fff6cf') for a in range(6))
    corners = ''.join(star(x, y, 6, '#9aa6f4') for x in (30, 100) for y in (32, 142))
    return picture(130, 174, box(4, 4, 122, 166, 18, '#ffffff', 'opacity=".35"') + box(10, 10, 110, 154, 14, WARM) + box(13, 13, 104, 148, 12, '#fff6cf')
                   + face + ring + marks + corners + star(65, 87, 19, WARM), scale=2.4)


@drawing
def movie_ring(size=600):
    """The ring of light in which the cards turn."""
    middle, reach = size / 2, size * .36
    band = gradient('band', (.62, '#fff3c4', 0), (.71, '#ffe9a0', .5), (.735, '#ffffff', 1), (.76, '#ffe9a0', .5), (.98, '#ffb347', 0), way='', kind='radial')
    chance = random.Random(6)
    sparks = ''
    for i in range(60):
        angle, far = i * math.tau / 60, reach + chance.gauss(0, 13)
        x, y = middle + far * math.cos(angle), middle + far * math.sin(angle)
        sparks += star(x, y, chance.uniform(4, 9), '#fffbe0', chance.uniform(0, 72)) if i % 4 == 0 else circle(x, y, chance.uniform(1.2, 3), '#ffffff')
    return picture(size, size, band + circle(middle, middle, middle, 'url(#band)') + sparks, scale=1)


# --- the road to the islands ---

@drawing
def movie_dawn(width=900, height=1540):
    """The first light behind a sea of clouds; the words stand on what is left of the night."""
    sky = gradient('sky', (0, '#1b1f5c', 1), (.2, '#343a8e', 1), (.36, '#6d58b0', 1), (.49, '#c77fb4', 1), (.58, '#ffab92', 1), (.68, '#ffdf9e', 1), (1, '#ffe9c4', 1))
    sun = gradient('sun', (0, '#fffbe0', 1), (.12, '#fff3c4', .9), (.3, '#ffdf9e', .5), (1, '#ffb892', 0), way='', kind='radial')
    x, y = width / 2, height * .6
    beams = gradient('beam', (0, '#fff3c4', .5), (1, '#fff3c4', 0), way=f'gradientUnits="userSpaceOnUse" cx="{x}" cy="{y}" r="620"', kind='radial')
    clouds = ''.join(cloud(*place) for place in (
        (20, 700, 1.2, .35, '#ffc4c4'), (640, 660, 1.4, .35, '#ffc4c4'), (300, 610, .8, .25, '#e8a4c8'), (-60, 860, 2.6, .55, '#ffd9c4'), (560, 850, 2.8, .55, '#ffd9c4'),
        (200, 930, 3, .7, '#ffe6d2')))
    for row, color in enumerate(('#fff0e0', '#ffe8dc', '#ffdcd6', '#f8cfd8', '#eac2dc', '#d8b4e0')):  # a sea of them, in shade toward us
        y = 985 + row * 88
        clouds += box(0, y + 4, width, height - y, 0, color) + ''.join(cloud(-170 + row % 2 * 150 + i * 300, y + 16, 2.5 + (i * 7 + row * 3) % 4 * .3, 1, color) for i in range(4))
    return picture(width, height, sky + sun + beams + box(0, 0, width, height, 0, 'url(#sky)') + stars(width, height * .36, 110, 31, (180, 530)) + rays(x, y, 640, 18, 'url(#beam)', .5, .3)
                   + circle(x, y, 380, 'url(#sun)') + clouds, scale=1.1)


@drawing
def movie_island(kind):
    """One of the islands where the cards have gone, in the morning."""
    grass, rock = '#7fcf9c', '#a07fb8'
    top = {'home': tree(-52, -14, .9) + cottage(4, -18, 1.1, PINK) + tree(58, -14, .7, '#9be0a8'),
           'light': lighthouse(26, -18, 1) + tree(-44, -14, .8), 'wood': tree(-50, -12, .8) + tree(-14, -20, 1.2, '#9be0a8') + tree(34, -18, 1) + tree(66, -10, .6, '#9be0a8')}[kind]
    falls = gradient('falls', (0, '#ffffff', .9), (1, '#ffffff', 0)) + shape('M-70 8 Q-74 60 -72 120 H-56 Q-58 60 -56 8Z', 'url(#falls)')
    return picture(320, 270, placed(toned(island(0, 0, 1, grass, rock, top) + falls, '#ffb8a0', .16), 190, 130), scale=1.5)


@drawing
def movie_summit(width=960, height=760):
    """The hill above the town, with the sun on its edge."""
    def top(x):
        return 130 - 90 * math.exp(-((x - 480) / 300) ** 2) + 6 * math.sin(x / 60)
    edge = line('M' + ' L'.join(f'{x} {top(x):.1f}' for x in range(0, width + 12, 12)), '#fff0b8', 7)
    return picture(width, height, toned(meadow(width, height, top, '#5fbf8c', random.Random(14), 60), '#7a4f9c', .22) + edge, scale=1.2)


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
    lower = {'Juv': 'Q60 76 30 74 H-30 Q-60 76 -66 44', 'Nirel': 'Q92 74 66 108 Q36 122 0 112 Q-36 122 -66 108 Q-92 74 -66 44',
             'Sadia': 'L74 108 Q38 122 0 112 Q-38 122 -74 108 L-66 44'}.get(name, 'Q52 66 34 58 Q18 72 0 60 Q-18 72 -34 58 Q-52 66 -66 44')
    hair = shape(f'{crown} {lower} Q-76 30 -77 8Z', c.hair, 3)
    strands = {'Nirel': 'M-40 20 Q-54 56 -36 96 M0 30 Q-12 66 4 102 M40 20 Q54 56 36 96', 'Sadia': 'M-42 10 L-46 102 M-14 14 V106 M14 14 V106 M42 10 L46 102',
               'Juv': 'M-44 20 Q-48 48 -38 66 M0 26 V68 M44 20 Q48 48 38 66', 'Vyx': 'M0 -78 Q-4 -20 0 52'}.get(name, 'M-30 6 Q-34 30 -26 48 M0 10 V50 M30 6 Q34 30 26 48')
    extra = {'Juv': shape('M-4 -74 Q-10 -112 28 -118 Q12 -100 16 -76Z', c.hair, 4),
             'Vyx': both(lambda side: circle(side * 62, -34, 13, c.accent)),
             'Borun': shape('M-76 -18 Q0 4 76 -18 L75 -38 Q0 -16 -75 -38Z', c.accent) + shape('M0 -16 Q-34 20 -30 52 L-14 48 Q-14 16 4 -10 Q20 16 24 44 L38 42 Q32 8 6 -16Z', c.accent, 3)
             + circle(2, -15, 10, '#e5cf8b'),
             'Nirel': shape('M-40 -60 Q-62 -90 -86 -72 Q-72 -46 -40 -60Z', c.accent), 'Sadia': line('M-72 -6 Q0 18 72 -6', '#fff0a8', 8) + star(0, 8, 14, '#fff0a8')}.get(name, '')
    return (arm(color, -1, 20, -8) + arm(color, 1, 20, -8) + legs(dark(c.dress, .5)) + body + BACK_HAIR[name](c) + hair + line(strands, c.hair_shade, 4)
            + line('M-50 -50 Q-28 -70 6 -68', '#fff', 7, 'opacity=".55"') + extra)


# who stands together, and how they greet
TRAVELERS = {'nirel': (('Nirel', 'wave', 'smile'),), 'noza': (('Noza', 'cheer', 'laugh'),), 'sadia_borun': (('Sadia', 'wave', 'laugh'), ('Borun', 'cheer', 'determined')),
             'juv_vyx': (('Juv', 'wave', 'smile'), ('Vyx', 'cheer', 'laugh'))}


@drawing
def movie_travelers(group, view='behind'):
    people = TRAVELERS[group]
    width = 280 + 190 * (len(people) - 1)
    body = ''.join(person(cast_behind(name) if view == 'behind' else figure(name, pose, mood), (i - (len(people) - 1) / 2) * 190) for i, (name, pose, mood) in enumerate(people))
    return picture(width, 340, placed(body, width / 2, 330), pivot=(.5, 0), scale=1.5)


@drawing
def movie_flying_card(color=WARM, width=300, height=110):
    """A card seen from its edge, broad enough to stand on."""
    glow = gradient('glow', (0, '#fff3c4', .9), (1, '#ffd766', 0), way='', kind='radial')
    return picture(width, height, glow + ellipse(width / 2, height / 2, width / 2, height / 2, 'url(#glow)') + shape('M70 34 H230 L268 74 H32Z', dark(color, .2), 12)
                   + shape('M70 28 H230 L268 68 H32Z', '#fffdf6', 12) + shape('M80 34 H220 L248 62 H52Z', color, 6) + placed(star(0, 0, 20, '#fffdf6'), 150, 48), scale=1.4)


# --- the words ---

@drawing
def movie_words(text, size=33, width=620):
    """One line of the story; "_" is a blank."""
    text = text.replace('_', ' ')
    x, y = width / 2, size * 1.42
    soft = ''.join(writing(x, y, text, size, 'none', f'stroke="#12173a" stroke-width="{size * wide:g}" stroke-linejoin="round" opacity="{opacity}"')
                   for wide, opacity in ((.62, .1), (.42, .16), (.24, .55)))
    return picture(width, size * 2, soft + writing(x, y, text, size, '#fffaf0'), scale=2)
