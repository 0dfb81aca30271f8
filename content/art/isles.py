"""The lands that boards lie in: their skies, their ground and what grows on it."""
import random

from .scenery import cloud, house, island, lighthouse, moon, stars, sunlit
from .sparkle import *

WOOD = '#b9804f'


# --- what stands on the ground, on the origin ---

def flower(x, y, color, size=1.):
    return placed(''.join(circle(*toward(i * 72 - 90, 6.5), 5, color) for i in range(5)) + circle(0, 0, 4, WARM), x, y, size)


def tuft(x, y, color):
    return placed(line('M-8 0 L-12 -10 M0 0 V-14 M8 0 L12 -10', color, 4), x, y)


def oak():
    leaves = oval(0, -112, 48) + oval(-40, -78, 36) + oval(40, -78, 36) + oval(0, -70, 38)
    apples = ''.join(circle(x, y, 8, '#ff6a6a') for x, y in ((-38, -82), (10, -122), (36, -74)))
    return solid('M-12 -50 H12 Q10 -6 24 6 H-24 Q-10 -6 -12 -50Z', WOOD, 6, 2) + solid(leaves, '#4fc47e', 7, 14, apples) + gloss('M-32 -124 Q-24 -146 -4 -148')


def boulder(color, top=''):
    return (solid('M-62 10 Q-72 -40 -34 -68 Q4 -92 40 -62 Q70 -36 60 10 Q0 30 -62 10Z', color, 7, 14) + top
            + solid('M34 22 Q30 -12 58 -14 Q84 -10 82 18 Q58 30 34 22Z', color, 6, 8) + gloss('M-46 -36 Q-36 -58 -16 -64'))


def windmill():
    sails = ''.join(placed(line('M0 0 V-62', WOOD, 5) + solid('M3 -64 H22 V-18 H3Z', PAPER, 4, 2), 0, -96, turn=i * 90 + 25) for i in range(4))
    return (solid('M-38 10 L-24 -90 H24 L38 10 Q0 22 -38 10Z', '#fff0d4', 6, 6) + solid('M-32 -88 L0 -128 L32 -88Z', '#ff7a7a', 6, 5)
            + box(-11, -20, 22, 34, 10, WOOD) + sails + circle(0, -96, 7, WARM_DARK))


def palm():
    fronds = ''.join(placed(solid('M0 0 Q30 -34 76 4 Q36 -2 0 0Z', '#3fc48e', 6, 5), 8, -116, turn=turn) for turn in (-52, -16, 20))
    return (solid('M-20 10 Q-22 -60 0 -116 L16 -114 Q2 -60 10 10Z', '#d9a066', 6, 1, line('M-22 -20 H10 M-20 -48 H10 M-14 -78 H12', WOOD, 4))
            + placed(pair(placed(fronds, -8)), 8) + solid(oval(-2, -106, 11) + oval(18, -104, 11), '#9c6238', 5, 4))


def coral(color='#ff7f9c'):
    twigs = 'M0 8 V-104 M0 -22 Q-46 -24 -46 -78 M0 -42 Q44 -44 44 -92 M-40 -44 Q-66 -44 -68 -56 M40 -62 Q64 -58 68 -70 M0 -74 Q-20 -80 -20 -104'
    return line(twigs, dark(color, .55), 27) + line(twigs, color, 20) + ''.join(circle(x, y, 4, light(color, .7)) for x, y in ((0, -92), (-46, -68), (44, -82), (0, -36)))


def scallop(x, y, size, color):
    return placed(solid('M-16 8 L-56 -36 Q-62 -66 -36 -68 Q-28 -92 0 -84 Q28 -92 36 -68 Q62 -66 56 -36 L16 8Z', color, 7, 8,
                        line('M0 4 V-82 M-8 4 L-34 -66 M8 4 L34 -66', dark(color, .2), 4)), x, y, size)


def crystals(color):
    def one(x, size, turn):
        return placed(solid('M0 -130 L26 -98 L20 0 H-20 L-26 -98Z', color, 6, 4) + shape('M0 -126 L-22 -97 L-17 -4 H0Z', WHITE, more='opacity=".4"'), x, 12, size, turn)
    return one(-24, .68, -26) + one(24, .8, 22) + one(0, 1.15, -2)


def toadstool(color):
    spots = ''.join(ellipse(x, y, r, r * .8, LEMON) for x, y, r in ((-34, -78, 11), (6, -102, 13), (38, -72, 9)))
    return (solid('M-18 -56 H18 L26 8 Q0 18 -26 8Z', '#efe6ff', 6, 4)
            + solid('M-68 -60 Q-56 -122 0 -122 Q56 -122 68 -60 Q0 -38 -68 -60Z', color, 7, 10, spots))


def star_lamp():
    return (line('M-14 10 V-118 Q-14 -150 22 -140 V-126', INK, 9) + solid(oval(-14, 8, 24, 10), DUSK, 5, 3)
            + circle(22, -100, 42, LEMON, 'opacity=".3"') + placed(solid(STAR, WARM, 6, 5), 22, -100))


def lollipop(color):
    spiral = line('M0 -96 a8 8 0 0 1 16 0 a16 16 0 0 1 -32 0 a26 26 0 0 1 52 0 a36 36 0 0 1 -72 0', WHITE, 8)
    return solid('M-6 -60 H6 V12 H-6Z', PAPER, 6, 1) + solid(oval(0, -96, 52), color, 7, 8, spiral) + placed(pair(solid('M0 0 L26 -12 V12Z', WARM, 5, 3)), 0, -36)


def cupcake():
    return (solid('M-52 -44 H52 L38 14 Q0 24 -38 14Z', CYAN, 7, 6, line('M-26 -40 L-20 16 M0 -40 V18 M26 -40 L20 16', WHITE, 5))
            + solid(oval(0, -52, 60, 22) + oval(0, -78, 44, 20) + oval(0, -98, 26, 16), '#fff0e0', 7, 8) + solid(oval(4, -124, 14), '#ff4a66', 6, 4))


def pudding():
    return solid('M-40 -74 Q0 -88 40 -74 L62 6 Q0 28 -62 6Z', '#ffd970', 7, 10, shape('M-60 -100 H60 V-58 Q30 -38 14 -56 Q-4 -34 -22 -56 Q-40 -42 -60 -58Z', '#a8602e'))


def balloon(color):
    return (line('M-20 -50 L-12 -14 M20 -50 L12 -14', WOOD, 3) + box(-15, -18, 30, 22, 5, WOOD)
            + shape('M-20 -46 C-96 -110 -50 -172 0 -172 C50 -172 96 -110 20 -46Z', color) + shape('M-8 -46 C-40 -110 -22 -172 0 -172 C22 -172 40 -110 8 -46Z', PAPER))


def sprinkles(colors, count, seed):
    chance = random.Random(seed)
    return ''.join(placed(box(-7, -2.5, 14, 5, 2.5, colors[i % len(colors)]), (a + b) * 48, (a - b) * 31, turn=chance.uniform(-60, 60))
                   for i, (a, b) in enumerate((chance.uniform(-.9, .9), chance.uniform(-.9, .9)) for _ in range(count)))


# --- skies: 1280 x 1640, of which most phones show the middle 800 x 1420 ---

SKY_WIDTH, SKY_HEIGHT = 1280, 1640


def cloud_sea(colors, top=1010):
    chance, out = random.Random(3), ''
    for row, color in enumerate(colors):
        y, size = top + row * 150, 60 + row * 22
        out += box(0, y, SKY_WIDTH, SKY_HEIGHT - y, 0, color)
        out += ''.join(circle(x, y + chance.uniform(0, 30), size * chance.uniform(.75, 1.2), color) for x in range(-20, SKY_WIDTH + 80, int(size * 1.25)))
    return out


def rainbow(x, y, radius, opacity):
    return faded(''.join(line(oval(x, y, radius - i * 20), color, 21) for i, color in enumerate((PINK, WARM, LEMON, MINT, CYAN, VIOLET))), opacity)


def day(above, middle, below, sun=LEMON, y=-500):
    return sunlit(SKY_WIDTH, SKY_HEIGHT, above, middle, below, 220, y, sun)


def dusk(above, middle, below):
    return (gradient('sky', (0, above, 1), (.42, middle, 1), (.75, below, 1)) + box(0, 0, SKY_WIDTH, SKY_HEIGHT, 0, 'url(#sky)')
            + stars(SKY_WIDTH, 1100, 170))


def storm_clouds(color):
    return ''.join(cloud(x, y, size, .8, color) for x, y, size in ((-40, 220, 3.4), (420, 180, 3), (820, 240, 3.6), (200, 330, 1.8), (700, 360, 1.5)))


def lightning():
    bolt = cutout(shape('M10 0 H34 L-2 96 H26 L-14 190 H8 L-40 300 L-24 208 H-44 L-14 116 H-38Z', LEMON, 4), -50, -4, 40, 306)
    def strike(x, y, size, at):
        return sprite(bolt, pos=(x, y, 7.5), scale=size, component='Parallax', share=0).moves(
            alpha=keys((at, 0), (at + .04, 1), (at + .12, .3), (at + .2, .9), (at + .7, 0)))
    return group(strike(-2.3, 8.7, .9, 1), strike(2.6, 9, 1.2, 3.6)).plays(6, loop=True)


def sea(far, near, top=520):
    chance = random.Random(5)
    def wave(share):
        x, y, size = chance.uniform(0, SKY_WIDTH), top + 20 + share ** 1.5 * (SKY_HEIGHT - top), .4 + share * 1.2
        return placed(line('M-36 0 q12 -12 24 0 q12 -12 24 0 q12 -12 24 0', WHITE, 4, 'opacity=".45"'), x, y, size)
    return (fall('sea', far, near) + box(0, top, SKY_WIDTH, SKY_HEIGHT - top, 0, 'url(#sea)') + box(0, top, SKY_WIDTH, 5, 0, WHITE, 'opacity=".5"')
            + ''.join(wave(i / 70) for i in range(70)))


def aurora(color, y):
    """Many thin veils, each narrower than the last: one with an edge would look like a hill."""
    def veil(inset):
        top, bottom = y + 8 * inset, y - 3 * inset
        return shape(f'M0 {top - 180} Q320 {top - 420} 640 {top - 240} T1280 {top - 330} V{bottom - 30} Q960 {bottom + 200} 640 {bottom + 40} T0 {bottom + 100}Z', color)
    return ''.join(faded(veil(inset), .02) for inset in range(25))


def bunting(y):
    def spot(x):
        return y + 90 - (x - 640) ** 2 / 4550
    return (line('M' + 'L'.join(f'{x} {spot(x):.0f}' for x in range(0, 1281, 40)), WHITE, 4)
            + ''.join(shape(f'M{x - 24} {spot(x - 24):.0f} L{x + 24} {spot(x + 24):.0f} L{x} {spot(x) + 56:.0f}Z', GAY[i % 5], 4) for i, x in enumerate(range(30, 1280, 68))))


def fireworks():
    return ''.join(placed(''.join(placed(line('M40 0 H78', color, 5) + circle(94, 0, 5, WHITE), turn=i * 22.5) for i in range(16)), x, y, size)
                   for x, y, size, color in ((420, 380, 1.1, PINK), (860, 330, 1.3, WARM), (660, 520, .7, CYAN), (120, 560, .9, MINT), (1160, 600, 1, PINK)))


# Each land has three hours: a sky, the colour of its clouds, and what the light does to things far away.
LANDS = {
    'meadow': {
        'ground': ('#93dd78', '#c08a58'), 'obstacles': (oak(), boulder('#b4bcd4', flower(22, -66, WHITE, 1.3)), windmill()),
        'trims': (tuft(-62, 8, '#68c062') + tuft(54, -8, '#68c062') + tuft(10, 50, '#68c062'),
                  flower(-70, 2, WHITE) + flower(-46, 22, '#ffb3cd') + flower(66, -2, WHITE) + flower(14, -50, '#ffb3cd', .8) + tuft(34, 38, '#68c062'),
                  ''.join(ellipse(x, y, r, r * .6, '#f3e6c0') for x, y, r in ((-48, 4, 24), (4, -26, 22), (6, 28, 26), (56, 0, 21))),
                  ''.join(placed(toadstool('#ff7a7a'), x, y, size) for x, y, size in ((-76, 6, .26), (-52, -12, .18))) + tuft(60, 10, '#68c062')),
        'far': (placed(windmill(), -14, -12, .7) + house(48, -10, .7), placed(oak(), -34, -10, .55) + placed(oak(), 30, -12, .42), house(0, -12, 1, CYAN)),
        'weather': {2: lightning()},  # by hour
        'motes': (charm(LEAF, '#8fe07a'), around(flower(0, 0, '#ffd0e0', 2.4), 30)),
        'hours': ((day('#3d9ff0', '#8fd6fa', '#d9f6ff') + rainbow(420, 1060, 640, .3) + cloud_sea(('#c9ecfb', '#dff4fd', '#f4fbff')), '#ffffff', '#ffffff'),
                  (day('#7a72d0', '#ffa98f', '#ffe0a0', '#ffe9b0', -400) + cloud_sea(('#ffcfa8', '#f7b4a4', '#e39aac')), '#ffd9c4', '#ffd6c8'),
                  (dusk('#2a2468', '#7a5cb0', '#ffc890') + storm_clouds('#3c3480') + cloud_sea(('#b98cb8', '#8f70b0', '#6a569c')),
                   '#9484cc', '#c8b8e8')),
    },
    'coast': {
        'ground': ('#ffe9b0', '#f0957f'), 'obstacles': (palm(), coral(), scallop(0, 8, 1.25, '#c9b0ff') + solid(oval(0, 4, 17), WHITE, 5, 5)),
        'trims': (line('M-78 4 q12 -9 24 0 t24 0 M24 -22 q12 -9 24 0 M6 40 q12 -9 24 0', '#efcb86', 4),
                  placed(solid(STAR, '#ff8a6a', 5, 4), -66, 2, .62, 18) + scallop(60, 12, .26, '#ffc4dd'),
                  ellipse(0, 2, 66, 40, '#efcb86') + ellipse(0, 5, 60, 35, '#8fe6ee') + gloss('M-36 0 Q-26 -16 0 -18', 5, .8),
                  ''.join(line(f'M{-84 + i * 22} {i * 14.3 - 1:g} l80 -52', '#dba56b', 21) for i in range(5))),
        'far': (lighthouse(0, -12, 1.15), placed(palm(), -30, -12, .6) + placed(palm(), 34, -10, .45), placed(coral(), -20, -14, .5) + scallop(40, -12, .4, PAPER)),
        'motes': (BUBBLE,),
        'hours': ((day('#1fb0e8', '#c4f6f4', '#c4f6f4', y=-540) + sea('#55d8dc', '#1478c8'), '#ffffff', '#ffffff'),
                  (day('#b46ac8', '#ffc08a', '#ffc08a', '#ffdf9a', -320) + sea('#f59a9a', '#4a52b0'), '#ffd0c8', '#ffd0d0'),
                  (dusk('#0e2450', '#2f7898', '#2f7898') + storm_clouds('#173a68') + sea('#1f7f9c', '#0c2c60'), '#5a8cb4', '#84b0cc')),
    },
    'night': {
        'ground': ('#a99af5', '#5546b0'), 'obstacles': (crystals('#7fe3f5'), toadstool('#f07ad0'), star_lamp()),
        'trims': (star(-64, 2, 8, '#d9d0ff') + star(58, -6, 6, '#d9d0ff') + star(14, 44, 7, '#d9d0ff'),
                  line('M-72 4 L-24 -26 L16 22 L68 -2', '#e4dcff', 3) + ''.join(star(x, y, 10, LEMON) for x, y in ((-72, 4), (-24, -26), (16, 22), (68, -2))),
                  ''.join(ellipse(x, y, r, r * .6, '#8f7fe4') + ellipse(x, y + 3, r * .8, r * .42, '#9d8eee') for x, y, r in ((-46, 4, 28), (42, -12, 18), (22, 34, 14))),
                  placed(crystals('#ffb0e8'), -72, 0, .26) + placed(crystals('#7fe3f5'), 70, 4, .2)),
        'far': (placed(crystals('#7fe3f5'), 0, -18, .62), placed(toadstool('#f07ad0'), -30, -14, .5) + placed(star_lamp(), 36, -14, .55),
                placed(crystals('#ffb0e8'), -26, -16, .4) + house(34, -10, .8, VIOLET)),
        'motes': (around(circle(0, 0, 26, LEMON, 'opacity=".2"') + star(0, 0, 18, LEMON), 28),),
        'hours': ((dusk(DEEP, NIGHT, DUSK) + moon(860, 330) + cloud_sea(('#4f448f', '#433a80', '#362f6c')), '#7a70c8', '#c8c4f0'),
                  (dusk('#081a3c', '#123c60', '#2a5c88') + aurora('#5fffc0', 460) + aurora('#7fa8ff', 720) + cloud_sea(('#2a5684', '#224672', '#1a365e')),
                   '#5a8cc0', '#b0d0f0'),
                  (dusk('#1c0a30', '#4a1858', '#8a2c70') + placed(moon(0, 0), 660, 420, 2.6) + cloud_sea(('#6c2468', '#551c5a', '#3c1448')), '#a0508f', '#e0a8d8')),
    },
    'sweets': {
        'ground': ('#ffc4dc', '#e8b070'), 'obstacles': (lollipop('#ff6f9f'), cupcake(), pudding()),
        'trims': (sprinkles((WHITE,), 6, 1), sprinkles((WHITE, CYAN, WARM, MINT), 16, 2),
                  line('M-70 -8 L14 46 M-42 -26 L42 28 M-14 -44 L70 10 M-70 10 L14 -44 M-42 28 L42 -26 M-14 46 L70 -8', '#f7a4c6', 5),
                  ''.join(solid(oval(x, y, 15, 10) + oval(x, y - 9, 8), WHITE, 2, 4) for x, y in ((-84, 0), (84, 0), (0, -52), (0, 54)))),
        'far': (placed(cupcake(), 0, -20, .7), placed(lollipop(CYAN), -30, -14, .55) + placed(lollipop(WARM), 32, -12, .42), placed(balloon(PINK), 0, -20, .62)),
        'motes': (charm(HEART, PINK), charm(STAR, WARM), charm(STAR, CYAN)),
        'hours': ((day('#6fd6d8', '#d4f5dc', '#fff3c8') + bunting(210) + cloud_sea(('#ffe9c0', '#ffdcd0', '#e9d4f7')), '#ffffff', '#ffffff'),
                  (day('#9a7ae8', '#f5a8d8', '#ffdcae', y=-380) + bunting(210) + cloud_sea(('#f7bfc8', '#dba4dc', '#b990e0')), '#ffe4f0', '#ffe4f0'),
                  (dusk('#1c1850', '#4a2c80', '#a04890') + fireworks() + bunting(150) + cloud_sea(('#84408c', '#6a3480', '#502870')), '#a070c0', '#d8b8e8')),
    },
}


def far_isle(land, number):
    top, side = land['ground']
    return cutout(island(0, 0, 1, top, side, land['far'][number]), -154, -150, 104, 100)
