"""The sky over the islands, what stands in it, and the places that players choose to live in."""
import random

from .brand import mascot
from .look import *


def stars(width, height, count, seed=7):
    chance, out = random.Random(seed), ''
    for i in range(count):
        x, y = chance.uniform(0, width), chance.uniform(0, height)
        strength = 1 - .7 * y / height
        if i % 11 == 0:
            out += star(x, y, chance.uniform(5, 8), mix('#fff3b8', DUSK, .4 - .4 * strength), chance.uniform(-110, -70))
        else:
            out += circle(x, y, chance.choice((1, 1.4, 2, 2.6)), '#fff', f'opacity="{chance.uniform(.3, .9) * strength:.2f}"')
    return out


def cloud(x, y, scale, opacity, color='#8d84d8'):
    outline = 'M0 0 Q-4 -22 20 -24 Q30 -46 58 -38 Q78 -58 104 -38 Q132 -42 136 -20 Q158 -18 156 0 Q150 10 128 7 Q106 15 82 8 Q56 17 30 8 Q8 11 0 0Z'
    return placed(shape(outline, color, more=f'opacity="{opacity}"'), x, y, scale)


def tree(x, y, scale=1, leaf='#6fd39a'):
    return placed(box(-4, -22, 8, 24, 3, '#8a5a3a') + circle(0, -38, 22, dark(leaf, .15)) + circle(-4, -42, 19, leaf)
                  + line('M-16 -48 Q-12 -56 -4 -57', '#fff', 4, 'opacity=".4"'), x, y, scale)


def house(x, y, scale=1, roof=PINK):
    return placed(box(-20, -28, 40, 30, 3, PAPER) + shape('M-28 -26 L0 -52 L28 -26Z', roof, 5)
                  + box(-6, -16, 12, 18, 5, '#8a5a3a') + circle(12, -14, 4.5, '#ffd766'), x, y, scale)


def lighthouse(x, y, scale=1):
    beam = gradient('beam', (0, '#fff3b0', .6), (.4, '#fff3b0', .26), (.75, '#fff3b0', .07), (1, '#fff3b0', 0),
                    way='gradientUnits="userSpaceOnUse" cx="0" cy="-64" r="150"', kind='radial')
    return placed(beam + shape('M0 -64 L-150 -104 L-150 -36Z', 'url(#beam)') + shape('M-12 0 L-8 -56 H8 L12 0Z', PAPER)
                  + shape('M-11 -14 L-10 -28 H10 L11 -14Z M-9 -42 L-8 -54 H8 L9 -42Z', '#ff6f6f')
                  + box(-9, -70, 18, 15, 3, '#ffe58f') + shape('M-13 -68 L0 -82 L13 -68Z', '#ff6f6f', 3), x, y, scale)


def island(x, y, scale, grass, rock, top):
    """A piece of land that floats, and what stands on it."""
    ground = ('M-98 0 Q-92 -18 -56 -18 Q-20 -32 16 -22 Q70 -24 98 0 Q94 18 72 14 Q60 28 44 16 Q24 30 6 17 Q-14 30 -32 16 '
              'Q-52 28 -66 14 Q-94 18 -98 0Z')
    return placed(shape('M-92 6 Q-70 34 -48 40 Q-40 70 -14 84 Q-2 104 10 82 Q36 72 44 44 Q74 34 92 6Z', rock)
                  + shape('M10 82 Q36 72 44 44 Q74 34 92 6 L20 12Z', dark(rock)) + shape(ground, grass)
                  + line('M-84 -4 Q-60 -14 -30 -15 Q10 -24 60 -14', '#fff', 5, 'opacity=".25"') + top, x, y, scale)


def moon(x, y):
    halo = gradient('halo', (.3, '#a9a2f0', .4), (1, '#a9a2f0', 0), way='', kind='radial')
    return halo + placed(circle(0, 0, 170, 'url(#halo)') + shape('M14 -62 A64 64 0 1 0 62 22 A54 54 0 0 1 14 -62Z', '#fff3c9')
                         + ''.join(circle(*spot, '#f3dfa2') for spot in ((-30, 6, 8), (-8, 38, 5.5), (-38, -18, 4))), x, y)


def heaven(width, height):
    """The sky alone: darker above, with a milky way across and the moon in the upper right of the middle 640 x 1136."""
    sky = gradient('sky', (0, DEEP, 1), (.5, NIGHT, 1), (.8, DUSK, 1), (1, '#8a5fb0', 1))
    milk = gradient('milk', (.3, '#7a72d8', 0), (.5, '#7a72d8', .3), (.7, '#7a72d8', 0), way='x1=".2" y1=".1" x2=".75" y2=".62"')
    return (sky + milk + box(0, 0, width, height, 0, 'url(#sky)') + box(0, 0, width, height, 0, 'url(#milk)')
            + stars(width, height * .85, width * height // 7000) + moon(width / 2 + 178, height / 2 - 420))


def sunlit(width, height, above, middle, below, x, y, sun):
    """A sky with the sun at a place of the middle 640 x 1136."""
    halo = gradient('halo', (0, sun, .9), (.3, sun, .35), (1, sun, 0), way='', kind='radial')
    return (gradient('sky', (0, above, 1), (.45, middle, 1), (.75, below, 1)) + halo + box(0, 0, width, height, 0, 'url(#sky)')
            + placed(circle(0, 0, 300, 'url(#halo)') + circle(0, 0, 54, light(sun, .6)), width / 2 + x, height / 2 + y))


@drawing
def night_sky(width=860, height=1430, scale=1.5):
    """Stars, the moon, and clouds toward the bottom."""
    places = ((-.02, .7, 1.3, .16), (.6, .77, 1.7, .16), (.14, .85, 2.2, .2), (.72, .92, 2.4, .22), (-.12, .97, 2.6, .24),
              (.4, 1.01, 2.6, .24))
    clouds = ''.join(cloud(width * x, height * y, size, opacity) for x, y, size, opacity in places)
    return picture(width, height, heaven(width, height) + clouds, scale=scale)


def meadow(back='#3d8f86', front='#57b59a'):
    """The hill that the cast stands on."""
    flowers = ((150, 1010, PINK), (176, 1030, '#fff'), (470, 1000, '#fff'), (500, 1026, WARM), (60, 1060, WARM),
               (585, 1068, PINK), (300, 1090, '#fff'), (-40, 1120, PINK), (690, 1130, '#fff'), (120, 1190, WARM),
               (420, 1210, PINK))
    grass = 'M-8 0 Q-7 -9 -11 -14 M0 0 V-17 M8 0 Q7 -9 11 -14'
    tufts = ((230, 1000), (430, 1052), (110, 1096), (545, 1120), (350, 1140), (220, 1220), (500, 1250))
    return (shape('M-140 1060 C60 800 580 790 780 1050 V1600 H-140Z', back)
            + shape('M-140 1110 C70 850 570 840 780 1100 V1600 H-140Z', front)
            + house(496, 918, 1.35) + tree(66, 966, 1.8) + tree(596, 966, 2, '#8fdc9c')
            + line('M176 938 Q250 906 340 903', '#fff', 7, 'opacity=".18"')
            + ''.join(placed(line(grass, dark(front, .2), 4), x, y) for x, y in tufts)
            + ''.join(circle(x, y, 5, color) + circle(x, y, 2, '#fff9d6') for x, y, color in flowers))


# time: the sky, the clouds' colour and strength, grass and rock far away, the near hills
TIMES = {
    'night': (heaven, '#8d84d8', .2, '#4a9c94', DUSK, ('#3d8f86', '#57b59a')),
    'morning': (lambda *size: sunlit(*size, '#7f9be8', '#f3bfd2', '#ffe6bd', -190, -60, '#fff0c0'), '#ffffff', .6, '#8cc9a8',
                '#a58cc0', ('#7cc79c', '#9bdc9f')),
    'day': (lambda *size: sunlit(*size, '#3f9fe8', '#8fd3f5', '#e2f6f4', 170, -400, '#fff6c9'), '#ffffff', .85, '#74cf94',
            '#a78f86', ('#5cc487', '#86dc8b')),
    'evening': (lambda *size: sunlit(*size, '#4a3f94', '#d4699a', '#ffb877', 150, -40, '#ffd27a'), '#ffc9b8', .45, '#a58a86',
                '#7a4f86', ('#9a8d72', '#c4ab6c')),
}


@drawing
def islands(time='night', width=860, height=1430, scale=1.5, near=((106, 470, .72), (556, 430, .8), (322, 404, .36))):
    """The home of the cast: a green hill among floating islands, at a time of the day."""
    sky, white, strength, grass, rock, hills = TIMES[time]
    far = (cloud(-60, 560, 1.4, strength, white) + cloud(430, 600, 1.6, strength, white)
           + island(*near[0], grass, rock, tree(-40, -14, .8) + house(20, -16, .9, CYAN))
           + island(*near[1], grass, rock, lighthouse(30, -18, .9) + tree(-44, -14, .7))
           + island(*near[2], dark(grass, .1), dark(rock, .1), tree(0, -16, 1)) + cloud(120, 700, 2, strength, white))
    middle = placed(far + placed(meadow(*hills), 0, -170), (width - 640) / 2, (height - 1136) / 2)
    return picture(width, height, sky(width, height) + middle, scale=scale)


def fir(x, y, scale=1):
    """A tree that keeps its green below the snow."""
    tiers = ''
    for top, down, half in ((-62, -8, 40), (-92, -42, 32), (-120, -76, 23)):
        tiers += (shape(f'M0 {top} L{half} {down} H{-half}Z', '#3f8f83', 8)
                  + shape(f'M0 {top} L{half * .62:g} {top + (down - top) * .62:g} L{half * .2:g} {top + (down - top) * .46:g} '
                          f'L{-half * .16:g} {top + (down - top) * .7:g} L{-half * .62:g} {top + (down - top) * .62:g}Z', '#f4f8ff', 6))
    return placed(box(-7, -12, 14, 20, 3, '#7a5444') + tiers, x, y, scale)


def snowman(x, y, scale=1):
    arms = line('M-30 -44 L-54 -62 M30 -44 L54 -66', '#7a5444', 5)
    face = circle(-7, -84, 3.4, INK) + circle(8, -84, 3.4, INK) + shape('M0 -78 L18 -73 L0 -70Z', '#ff9a4d', 3)
    return placed(arms + circle(0, -30, 34, '#f4f8ff') + circle(0, -78, 25, '#ffffff') + line('M-20 -57 Q0 -46 21 -57', PINK, 10)
                  + line('M12 -52 L18 -34', PINK, 9) + face + box(-17, -124, 34, 24, 4, VIOLET) + box(-25, -104, 50, 8, 4, VIOLET)
                  + circle(0, -32, 3.4, INK) + circle(0, -18, 3.4, INK), x, y, scale)


@drawing
def winter(width=860, height=1430, scale=1.5):
    """The islands below fresh snow, with lamps between the firs."""
    snow, shade, rock = '#eef3ff', '#b4c3ea', '#6a62a8'
    far = (cloud(-60, 560, 1.4, .22) + cloud(430, 600, 1.6, .22)
           + island(106, 470, .72, snow, rock, fir(-44, -12, .8) + house(20, -16, .9, CYAN) + fir(66, -10, .5))
           + island(556, 430, .8, snow, rock, lighthouse(30, -18, .9) + fir(-44, -12, .7))
           + island(322, 404, .36, snow, rock, fir(0, -14, 1)) + cloud(120, 700, 2, .22))
    hills = fall('snow', snow, '#8e9fdc') + shape('M-140 1060 C60 800 580 790 780 1050 V1600 H-140Z', shade) \
        + shape('M-140 1110 C70 850 570 840 780 1100 V1600 H-140Z', 'url(#snow)')
    drifts = ''.join(line(path, shade, 7, 'opacity=".55"') for path in (
        'M-60 1180 Q20 1140 110 1150', 'M180 1236 Q270 1206 370 1222', 'M470 1170 Q560 1150 660 1190', 'M60 1290 Q160 1262 260 1280'))
    woods = ''.join(fir(*spot) for spot in ((-40, 1010, 1.7), (30, 968, 2.3), (110, 936, 1.5), (540, 936, 1.5), (612, 970, 2.3), (690, 1020, 1.8)))
    string = lights('M30 702 Q320 830 612 706', [(72 + i * 71, 719 + 47 * (1 - abs(i - 3.5) ** 2 / 12.25)) for i in range(8)])
    front = hills + woods + house(330, 912, 1.5) + string + drifts + snowman(52, 1126, .8) + fir(606, 1150, .9)
    middle = placed(far + placed(front, 0, -170), (width - 640) / 2, (height - 1136) / 2)
    return picture(width, height, heaven(width, height) + middle, scale=scale)


@drawing
def home_islands(time='night'):
    """The same as the player's home: the islands lie between the buttons at the sides."""
    return islands(time, near=((184, 452, .6), (448, 440, .66), (316, 390, .3)))


@drawing
def drifting_cloud():
    return picture(170, 84, cloud(8, 62, 1, 1, '#ffffff'), scale=1.5)


@drawing
def isle(scale=1.5):
    """The island that a loading bar leads to."""
    top = tree(-46, -14, .8) + house(8, -16, 1.1) + tree(56, -12, .6, '#8fdc9c')
    return picture(150, 150, island(75, 78, .7, '#57b59a', DUSK, top), pivot=(.5, 0), scale=scale)


# --- places to live in: the ground that the cast stands on begins at 700 of the middle 640 x 1136 ---

def place(body, behind='', scale=1.5):
    width, height = 860, 1430
    return picture(width, height, behind + placed(body, (width - 640) / 2, (height - 1136) / 2), scale=scale)


def planks(y, color, count=11):
    """A wooden floor that runs toward the horizon."""
    lines = ''.join(line(f'M{320 + (i - count / 2) * 66:g} {y} L{320 + (i - count / 2) * 190:g} 1300', dark(color, .18), 4)
                    for i in range(count + 1))
    return (fall('floor', light(color, .12), dark(color, .2)) + box(-120, y, 880, 640, 0, 'url(#floor)') + lines
            + box(-120, y, 880, 12, 0, dark(color, .35)))


@drawing
def room():
    """A cosy attic with a round window into the night."""
    wall, wood = '#f2cfae', '#b77a4e'
    stripes = ''.join(box(x, -160, 34, 880, 0, '#f7dcc0') for x in range(-120, 780, 68))
    view = (fall('view', NIGHT, '#8a5fb0') + within(circle(320, 330, 150, '#000'),
            box(160, 170, 320, 320, 0, 'url(#view)') + placed(stars(300, 200, 26, 3), 170, 180) + circle(382, 268, 26, '#fff3c9')
            + island(300, 420, .9, '#4a9c94', DUSK, house(0, -16, .9)) + cloud(150, 470, 1, .5)))
    window = (view + f'<circle cx="320" cy="330" r="154" fill="none" stroke="{wood}" stroke-width="20"/>'
              + line('M320 184 V476 M174 330 H466', wood, 11) + box(150, 486, 340, 24, 10, light(wood, .2)))
    curtain = shape('M120 150 Q170 330 96 560 H36 Q60 320 40 150Z', PINK) + line('M84 170 Q110 350 66 540', dark(PINK, .2), 5)
    shelf = (box(-70, 560, 150, 150, 8, wood) + box(-58, 572, 126, 58, 4, dark(wood, .35)) + box(-58, 640, 126, 58, 4, dark(wood, .35))
             + ''.join(box(-52 + i * 20, 584 + i % 3 * 5, 16, 46 - i % 3 * 5, 3, c) for i, c in enumerate((CYAN, PINK, WARM, MINT, VIOLET, CYAN)))
             + circle(-20, 672, 20, WARM) + star(34, 674, 20, MINT))
    lamp = line('M320 -160 V16', dark(wood, .3), 5) + gradient('lamp', (0, '#fff3b0', .6), (1, '#fff3b0', 0), way='', kind='radial') \
        + circle(320, 50, 190, 'url(#lamp)') + shape('M262 62 Q320 -40 378 62Z', WARM, 8) + circle(320, 66, 15, '#fffbe0')
    plant = box(556, 620, 74, 84, 12, '#d9705c') + tree(592, 640, 2.1, '#7fd39a')
    rug = ellipse(320, 880, 330, 92, VIOLET) + ellipse(320, 880, 290, 76, light(VIOLET, .35)) + ellipse(320, 880, 236, 58, VIOLET)
    return place(box(-120, -160, 880, 880, 0, wall) + stripes + box(-120, 650, 880, 56, 0, light(wood, .35)) + window + curtain
                 + f'<g transform="translate(640 0) scale(-1 1)">{curtain}</g>' + lamp + shelf + planks(700, wood) + plant + rug)


def lights(path, spots):
    """A string of coloured lamps."""
    colors = (WARM, PINK, CYAN, MINT, PAPER)
    return line(path, INK, 4) + ''.join(circle(x, y, 22, colors[i % 5], 'opacity=".25"') + circle(x, y, 9, light(colors[i % 5], .3))
                                        for i, (x, y) in enumerate(spots))


@drawing
def waterside():
    """A stage on the shore, in the last sun."""
    sky = sunlit(860, 1430, '#4a3f94', '#e07aa0', '#ffc07d', 0, -80, '#ffe09a')
    sea = (fall('sea', '#f59a8b', '#4a5aa8') + box(-120, 560, 880, 200, 0, 'url(#sea)')
           + ''.join(line(f'M{x} {y} h{w}', '#fff3c9', 5, 'opacity=".55"')
                     for x, y, w in ((250, 578, 140), (280, 600, 90), (220, 624, 190), (300, 648, 60), (60, 610, 60), (520, 596, 80))))
    arch = (line('M-10 720 V180 Q320 -20 650 180 V720', '#7a4a7c', 34) + line('M-10 720 V180 Q320 -20 650 180 V720', '#b0719c', 18)
            + star(320, 84, 60, WARM) + star(190, 116, 26, PAPER) + star(450, 116, 26, PAPER))
    lamps = lights('M6 240 Q320 380 634 240', [(40 + i * 70, 254 + 66 * (1 - abs(i - 4) ** 2 / 16)) for i in range(9)])
    far = shape('M-120 566 Q-40 470 60 520 Q120 540 170 566Z', '#8a5a94') + shape('M480 566 Q600 440 760 540 V566Z', '#7d5290')
    return place(far + sea + arch + lamps + planks(700, '#c98a62'), sky)


@drawing
def music_wood():
    """A hall of old trees, with light that falls through the leaves."""
    behind = fall('wood', '#bfe8a8', '#2f7d72') + box(0, 0, 860, 1430, 0, 'url(#wood)')
    far = ''.join(box(x, -160, w, 900, 10, '#5aa283', 'opacity=".6"') for x, w in ((40, 34), (170, 26), (300, 30), (430, 24), (556, 36)))
    beams = ''.join(shape(f'M{x} -160 L{x + 90} -160 L{x - 130} 900 L{x - 300} 900Z', '#fffbd0', more='opacity=".18"') for x in (200, 420, 640))
    trunks = ''.join(shape(f'M{x} -160 H{x + w} Q{x + w - 8} 500 {x + w + 46} 760 H{x - 46} Q{x + 8} 500 {x} -160Z', '#7a5444')
                     + line(f'M{x + 26} 80 Q{x + 20} 420 {x + 4} 690', '#94695a', 7) for x, w in ((-70, 110), (598, 120)))
    leaves = ''.join(circle(x, y, r, c) for x, y, r, c in (
        (-60, -60, 170, '#3f9c7a'), (120, -130, 150, '#4fb083'), (330, -170, 150, '#3f9c7a'), (530, -130, 160, '#4fb083'), (700, -50, 180, '#3f9c7a'),
        (30, -150, 120, '#6fcf8f'), (620, -160, 130, '#6fcf8f')))
    ground = shape('M-120 720 Q320 650 760 720 V1320 H-120Z', '#4fae7c') + shape('M-120 780 Q320 700 760 780 V1320 H-120Z', '#74cf8c')
    notes = ''.join(placed(ellipse(0, 0, 10, 7.5, PAPER) + line('M9 -2 V-38 Q20 -34 22 -22', PAPER, 5), x, y, s, t)
                    for x, y, s, t in ((150, 260, 1.3, -10), (470, 210, 1.6, 8), (300, 380, 1, 4), (540, 430, 1.1, -8), (90, 480, 1.2, 10)))
    mushrooms = ''.join(placed(box(-8, -24, 16, 28, 6, PAPER) + shape('M-30 -20 Q0 -64 30 -20Z', cap, 6) + circle(-10, -32, 5, '#fff')
                               + circle(10, -28, 4, '#fff'), x, y, s)
                        for x, y, s, cap in ((70, 800, 1.6, PINK), (120, 824, 1, WARM), (570, 806, 1.8, VIOLET)))
    return place(far + beams + leaves + trunks + ground + mushrooms + notes, behind)


@drawing
def terrace():
    """A balcony above the clouds, below a large moon."""
    great = gradient('great', (.55, '#a9a2f0', .5), (1, '#a9a2f0', 0), way='', kind='radial')
    moonlight = great + circle(320, 300, 330, 'url(#great)') + circle(320, 300, 180, '#fff3c9') \
        + ''.join(circle(*spot, '#f3dfa2') for spot in ((250, 250, 34), (380, 330, 44), (300, 390, 20), (400, 220, 18), (230, 340, 14)))
    clouds = ''.join(cloud(*c) for c in ((-120, 560, 2.2, .5), (150, 600, 2.4, .45), (430, 560, 2.4, .5), (-40, 660, 3, .6), (340, 670, 3, .6)))
    rail = ''.join(shape(f'M{x - 9} 650 Q{x - 24} 690 {x - 10} 722 H{x + 10} Q{x + 24} 690 {x + 9} 650Z', '#cfc8f0') for x in range(-90, 760, 54))
    rail += box(-120, 630, 880, 26, 8, '#e9e4ff') + box(-120, 718, 880, 18, 6, '#b7aee6')
    posts = ''.join(box(x - 26, 590, 52, 150, 8, '#d9d3f6') + circle(x, 574, 26, '#e9e4ff') for x in (20, 620))
    tiles = fall('tiles', '#8d84cf', '#4a4390') + box(-120, 732, 880, 600, 0, 'url(#tiles)') \
        + ''.join(line(f'M{320 + i * 60} 736 L{320 + i * 190} 1320', '#6c63b4', 4) for i in range(-8, 9)) \
        + ''.join(line(f'M-120 {y} H760', '#6c63b4', 4) for y in (770, 822, 896, 1000, 1140))
    sky = gradient('sky', (0, DEEP, 1), (.5, '#3a3a8c', 1), (.75, '#8a6fc0', 1)) + box(0, 0, 860, 1430, 0, 'url(#sky)') + stars(860, 900, 120)
    return place(moonlight + clouds + rail + posts + tiles, sky)


@drawing
def place_icon(name):
    """The middle of a background, for the menus."""
    whole, side = drawings[name](), 100
    view = placed(placed(whole['body'], -whole['width'] / 2, -whole['height'] / 2), side / 2, side / 2, side / 720)
    return picture(side, side, within(box(0, 0, side, side, 16, '#000'), view, 'icon'), scale=1.5)


@drawing
def backdrop(above=NIGHT, below=DUSK, sign='star', width=860, height=1430):
    """What lies behind menus: a calm pattern that leaves the eye free."""
    def spot(x, y, size):
        return {'star': star(x, y, size, '#fff'), 'card': placed(box(-size * .6, -size * .85, size * 1.2, size * 1.7, 8, '#fff'), x, y, 1, 14),
                'ring': f'<circle cx="{x}" cy="{y}" r="{size * .8:g}" fill="none" stroke="#fff" stroke-width="{size * .28:g}"/>',
                'cross': line(f'M{x - size * .7:g} {y - size * .7:g} L{x + size * .7:g} {y + size * .7:g} M{x + size * .7:g} {y - size * .7:g} '
                              f'L{x - size * .7:g} {y + size * .7:g}', '#fff', size * .3)}[sign]
    marks = ''.join(spot(60 + column * 148 + row % 2 * 74, 50 + row * 112, 26 if (row + column) % 3 else 38)
                    for row in range(13) for column in range(-1, 6))
    glow = gradient('glow', (0, '#ffffff', .28), (1, '#ffffff', 0), way='', kind='radial')
    return picture(width, height, fall('air', above, below) + glow + box(0, 0, width, height, 0, 'url(#air)') + f'<g opacity=".07">{marks}</g>'
                   + ellipse(width / 2, height * .34, width * .62, height * .36, 'url(#glow)'))


@drawing
def quiet_night(width=492, height=216, radius=22):
    """The mascot asleep on a hill: what a list shows that has nothing yet."""
    sky = fall('air', '#262c6b', '#7a68c4') + box(0, 0, width, height, 0, 'url(#air)') + stars(width, height * .8, 46, seed=5)
    sky += placed(moon(0, 0), 414, 62, .5) + cloud(22, 92, .8, .35) + cloud(330, 146, .9, .3)
    hills = shape(f'M-10 {height} V186 Q70 130 190 158 Q330 118 {width + 10} 170 V{height}Z', '#3d8f86')
    hills += shape(f'M-10 {height} V206 Q240 136 {width + 10} 204 V{height}Z', '#57b59a')
    things = house(92, 172, .95) + tree(52, 178, .8) + tree(422, 180, .9, '#8fdc9c') + ellipse(246, 176, 58, 8, '#2f7a6e')
    dreams = ''.join(writing(x, y, 'z', size, '#fff', f'opacity="{opacity}"')
                     for x, y, size, opacity in ((318, 66, 24, .9), (338, 46, 18, .7), (353, 30, 13, .5)))
    view = sky + hills + things + placed(mascot('sleep')['body'], 168, 30) + dreams
    return picture(width, height, within(box(0, 0, width, height, radius, '#000'), view), scale=2)
