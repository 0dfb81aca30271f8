"""What is held on cards and what stands about on them. Each thing stands on the origin, or is gripped there, and is measured like
the figures; it takes its main colour."""
from . import isles, items, movie, noises, scenery, singers
from .sparkle import *

WOOD, BARK, GREEN, RED, STEEL, CREAM, COAL, GLASS = '#d09a5e', '#8a5a3a', '#5fc47e', '#f2564f', '#c5cfe8', '#fff6e4', '#4a4276', '#c9f0ff'
THINGS = {}


def thing(color=WHITE):
    return lambda function: THINGS.setdefault(function.__name__, (function, color))[0]


def body(path, color, marks=''):
    return solid(path, color, 4, 4, marks)


def ball(x, y, radius, color, marks=''):
    return body(oval(x, y, radius), color, marks)


def slab(x, y, width, height, color, marks=''):
    return body(f'M{x} {y}h{width}v{height}h{-width}Z', color, marks)


def rod(path, color=WOOD, width=5):
    return line(path, dark(color, .6), width + 3.5) + line(path, color, width)


def sign(path, x, y, size, color, turn=0):
    return placed(shape(path, color, 2), x, y, size / 30, turn)


def glow(x, y, radius, strength=.8):
    return singers.shine(x, y, radius, strength)


def eyes(x, y, apart=9, size=1):
    return placed(pair(circle(apart, 0, 3, INK) + circle(apart - 1, -1, 1, WHITE) + ellipse(apart + 6, 6, 4, 2.5, PINK, 'opacity=".6"'))
                  + line('M-4 5 q2 3 4 0 q2 3 4 0', INK, 1.6), x, y, size)


def steam(x, y):
    return faded(''.join(line(f'M{x + side} {y} q-7 -8 0 -15 q7 -8 0 -15', WHITE, 4) for side in (-8, 8)), .75)


def petals(x, y, radius, color, middle=WARM, count=6):
    ring = ''.join(oval(x + a, y + b, radius * 2.5 / count) for a, b in (toward(i * 360 / count - 90, radius * .66) for i in range(count)))
    return shape(ring, dark(color, .35), radius * .12) + shape(ring, color) + circle(x, y, radius * (.34 if count < 9 else .55), middle)


def bloom(x, y, radius, color):
    """A rose."""
    return placed(shape(spiked(9, 8, 6), dark(color, .3), 5) + circle(0, -.5, 9, color)
                  + line('M0 0 q3 -1 1 -3 q-6 -2 -5 4 q3 6 9 1 M-7 -3 q3 -6 10 -3', dark(color, .35), 1.3), x, y, radius / 10)


# --- music ---

@thing(WARM)
def trumpet(c):
    return (rod('M-52 -14 H20 M-22 -12 q-10 18 6 18 H4 q14 0 8 -16', c, 6) + rod('M-14 -16 v-10 M-5 -16 v-10 M4 -16 v-10', c, 3)
            + body('M14 -19 Q40 -20 52 -40 V12 Q40 -8 14 -9Z', c) + body(oval(52, -14, 7, 27), WARM_DARK))


@thing('#c8683a')
def violin(c):
    return (rod('M0 -40 V-88', COAL, 6) + ball(0, -92, 6, c) + body(oval(0, -6, 25, 22) + oval(0, -40, 19, 17), c)
            + line('M-2 -86 V4 M2 -86 V4', CREAM, 1) + pair(line('M11 -24 q5 6 0 16', COAL, 2.5)) + box(-7, -8, 14, 4, 1, CREAM))


@thing()
def baton(c):
    return rod('M0 8 V-66', c, 3) + glow(0, -68, 22) + star(0, -68, 10, '#fff6d0', points=4, depth=.3)


@thing(WOOD)
def stick(c):
    return rod('M0 12 V-52', c, 8)


@thing(RED)
def drum(c):
    studs = ''.join(circle(x, -50 - x * x / 260, 2.5, WARM) for x in range(-36, 37, 12))
    return (body('M-44 -66 Q-60 -34 -42 -4 Q0 8 42 -4 Q60 -34 44 -66Z', c, studs + star(0, -22, 16, WARM))
            + body(oval(0, -68, 44, 12), CREAM))


@thing(RED)
def bigdrum(c):
    commas = ''.join(placed(shape('M0 -4 A13 13 0 1 1 4 -29 Q34 -24 30 10 Q24 -14 0 -4Z', c), 0, -100, turn=i * 120) for i in range(3))
    return (rod('M-60 0 L30 -70 M60 0 L-30 -70', BARK, 11) + ball(0, -100, 70, '#b5562f') + ball(0, -100, 56, CREAM) + commas
            + ''.join(circle(a, b - 100, 3, WARM) for a, b in (toward(i * 20, 63) for i in range(18))))


@thing(RED)
def thunder(c):
    return rod('M-125 -150 A125 125 0 0 1 125 -150', WARM, 6) + ''.join(
        ball(a, b - 150, 21, c) + circle(a, b - 150, 14, CREAM) + sign(BOLT, a, b - 150, 11, WARM_DARK) for a, b in (toward(-i * 36, 125) for i in range(6)))


@thing(RED)
def guitar(c):
    return placed(rod('M0 0 V-84', WOOD, 8) + slab(-7, -102, 14, 20, c) + body(spiked(42, 24, 5, y=6), c) + circle(0, 2, 10, COAL)
                  + line('M-2 -96 V18 M2 -96 V18', WHITE, 1), -14, -8, turn=68)


@thing(PINK)
def mike(c):
    return rod('M0 12 V-24', c, 9) + ball(0, -36, 15, STEEL, line('M-16 -36 H16 M-6 -52 V-20 M6 -52 V-20', dark(STEEL, .3), 1.5)) + star(0, -17, 9, WARM)


@thing(WARM)
def harp(c):
    strings = ''.join(line(f'M{x} {y} V{-10 - max(0, x) * .2:g}', '#fff6d0', 1.5) for x, y in ((-24, -100), (-12, -108), (0, -114), (12, -118), (24, -118)))
    return glow(0, -64, 90, .6) + strings + body('M40 -124 C-70 -140 -80 10 10 2 Q40 -2 52 -30 Q20 -8 -8 -20 C-50 -44 -34 -116 40 -124Z', c) + star(42, -124, 12, '#fff6d0')


@thing(WARM)
def bell(c):
    return rod('M0 4 V-18', BARK, 7) + ball(0, -60, 6, WARM_DARK) + body('M-23 -58 Q-14 -48 -14 -32 Q0 -10 14 -32 Q14 -48 23 -58Z', c)


@thing(PINK)
def tambourine(c):
    return ball(0, -26, 29, c) + circle(0, -26, 20, CREAM) + star(0, -26, 12, c) + ''.join(
        ball(a, b - 26, 5, WARM) for a, b in (toward(-210 + i * 60, 27) for i in range(5)))


@thing(CREAM)
def score(c):
    staves = ''.join(line(f'M-34 {y + i * 4} H34', FAINT, .8) for y in (-46, -22) for i in range(4))
    return glow(0, -30, 70, .6) + slab(-40, -56, 80, 58, c, staves + ''.join(
        sign(NOTE, x, y, 9, GAY[i % 5]) for i, (x, y) in enumerate(((-24, -42), (-4, -45), (20, -40), (-18, -16), (4, -20), (24, -17)))))


# --- to eat and drink ---

def basket(inside):
    return inside + body('M-36 -26 H36 L28 4 H-28Z', WOOD, line('M-36 -16 H36 M-36 -6 H36 M-16 -26 V4 M0 -26 V4 M16 -26 V4', BARK, 1.4))


@thing('#eeb060')
def bread(c):
    loaf = body(oval(0, -26, 11, 32), c, line('M-6 -42 l11 -4 M-6 -30 l11 -4 M-6 -18 l11 -4', CREAM, 3))
    return basket(placed(loaf, -14, -12, turn=-28) + placed(loaf, 16, -12, .9, 30) + ball(0, -30, 14, '#d98a48'))


@thing(RED)
def apple(c):
    return body(oval(-6, -17, 14, 17) + oval(6, -17, 14, 17), c) + rod('M0 -32 l2 -9', BARK, 2) + sign(LEAF, 10, -42, 8, GREEN) + gloss('M-13 -22 q1 -6 6 -7', 3)


@thing(RED)
def apples(c):
    return basket(''.join(placed(apple(c), x, y, .72) for x, y in ((0, -28), (-18, -16), (18, -16))))


@thing('#c9823f')
def acorn(c):
    return body('M-15 -30 Q-17 -6 0 2 Q17 -6 15 -30Z', c) + body('M-19 -27 Q-18 -46 0 -46 Q18 -46 19 -27Z', BARK) + rod('M0 -46 l3 -7', BARK, 3)


@thing('#c9823f')
def acorns(c):
    return basket(''.join(placed(acorn(c), x, y, .65, x * 1.5) for x, y in ((0, -24), (-17, -14), (17, -14))))


@thing(PINK)
def cake(c):
    def tier(half, y):
        return slab(-half, y, half * 2, 24, c, ''.join(circle(x, y + 1, 8, WHITE) for x in range(-half + 4, half + 4, 12)))
    return body(oval(0, 0, 46, 7), WHITE) + tier(36, -26) + tier(24, -50) + ''.join(ball(x, -56, 6, RED) for x in (-14, 0, 14))


@thing(CYAN)
def rice(c):
    grains = ''.join(line(f'M{x} {y} l3 -2', SHADE, 2) for x, y in ((-14, -38), (4, -52), (12, -36), (-4, -44)))
    return body('M-28 -26 Q-24 -64 0 -64 Q24 -64 28 -26Z', WHITE, grains) + ball(0, -64, 5, RED) + body('M-32 -28 H32 Q30 -4 12 2 H-12 Q-30 -4 -32 -28Z', c, line('M-32 -18 H32', WHITE, 3))


@thing()
def bowls(c):
    return ''.join(placed(body('M-28 -18 H28 Q24 -2 10 2 H-10 Q-24 -2 -28 -18Z', (CYAN, c, PINK)[i % 3]), i % 2 * 4, -i * 14) for i in range(7))


@thing(RED)
def ice(c):
    return (body('M-26 -26 Q-24 -66 0 -70 Q24 -66 26 -26Z', WHITE, shape('M-30 -80 H30 V-48 q-8 12 -15 0 q-8 16 -16 0 q-10 12 -29 -2Z', c))
            + body('M-30 -28 H30 Q24 -8 6 -6 L14 4 H-14 L-6 -6 Q-24 -8 -30 -28Z', GLASS))


@thing(PINK)
def cup(c):
    return rod('M20 -28 q20 0 10 14 q-4 5 -14 4', WHITE, 4) + body('M-24 -34 H24 Q24 0 0 0 Q-24 0 -24 -34Z', WHITE, sign(HEART, 0, -17, 9, c)) + steam(0, -40)


@thing()
def melon(c):
    return body('M-40 -36 H40 A40 40 0 0 1 -40 -36Z', GREEN, shape('M-33 -38 H33 A33 34 0 0 1 -33 -38Z', '#ff6a70') + ''.join(
        ellipse(x, y, 1.8, 3, INK) for x, y in ((-18, -26), (0, -16), (18, -26), (0, -29))))


@thing(GREEN)
def watermelon(c):
    return ball(0, -34, 36, c, ''.join(line(f'M{x * .4} -72 Q{x * 1.6} -34 {x * .4} 4', '#2c7a58', 6) for x in (-28, -10, 10, 28)))


@thing('#b0508c')
def yam(c):
    return body('M-15 -34 Q-18 0 0 12 Q18 0 15 -34Z', c) + body('M-15 -34 Q-10 -58 0 -56 Q12 -58 15 -34 l-8 5 l-7 -6 l-7 6Z', WARM) + steam(0, -62)


@thing(WARM)
def honey(c):
    return body('M-20 -46 Q-44 -20 -22 2 H22 Q44 -20 20 -46Z', '#e08a4a', shape('M-40 -50 H40 V-36 q-14 2 -20 0 q-4 22 -10 0 q-10 10 -16 0 q-6 14 -12 0 H-40Z', c)) + body(oval(0, -48, 24, 6), c)


@thing()
def dumplings(c):
    return body('M-34 -22 H34 L28 -14 H18 L22 2 H-22 L-18 -14 H-28Z', WOOD) + ''.join(ball(x, y, 10, c) for x, y in ((-20, -32), (0, -32), (20, -32), (-10, -49), (10, -49)))


@thing()
def skewer(c):
    return rod('M0 10 V-70', WOOD, 3) + slab(-9, -50, 18, 15, c) + slab(-9, -71, 18, 15, '#b9804f')


@thing('#8a4a34')
def chocolate(c):
    return placed(solid(HEART, RED, 3, 3) + sign(HEART, 0, 0, 23, c) + ''.join(circle(x, y, 4, k) for x, y, k in ((-11, -8, CREAM), (11, -8, PINK), (0, 7, WARM))), 0, -30, 1.3)


@thing('#ff9436')
def pumpkin(c):
    return rod('M0 -50 l4 -12', GREEN, 6) + body(oval(-16, -26, 22, 26) + oval(16, -26, 22, 26) + oval(0, -26, 22, 28), c) + pair(
        shape('M8 -28 L15 -40 L22 -28Z M0 -16 L8 -20 L14 -15 L23 -20 Q16 -4 0 -6Z', '#ffe9a0'))


# --- to carry ---

@thing(CREAM)
def chart(c):
    return body('M-44 -54 L-15 -48 L15 -54 L44 -48 V4 L15 -2 L-15 4 L-44 -2Z', c, ellipse(-14, -24, 22, 16, '#a8dc9a') + ellipse(24, -32, 14, 10, '#9fd8f5')
                + line('M-30 -14 Q-10 -44 4 -22 T24 -14', BARK, 2, 'stroke-dasharray="3 5"') + line('M24 -18 l10 10 m0 -10 l-10 10', RED, 3.5))


@thing(VIOLET)
def book(c):
    return (body('M0 -42 L44 -50 V-2 L0 6 L-44 -2 V-50Z', c) + pair(shape('M1 -44 Q20 -58 39 -53 V-8 Q20 -10 1 0Z', CREAM)
            + line('M8 -38 L32 -44 M8 -28 L32 -34 M8 -18 L26 -23', FAINT, 1.6)))


@thing(RED)
def books(c):
    return ''.join(slab(-32 + i * 7 % 11, -15 - i * 16, 58, 14, k, box(-24 + i * 7 % 11, -11 - i * 16, 52, 6, 0, CREAM)) for i, k in enumerate((c, CYAN, WARM, MINT, VIOLET)))


@thing(CREAM)
def letter(c):
    return slab(-32, -44, 64, 44, c, line('M-32 -44 L0 -18 L32 -44', dark(c, .3), 2)) + sign(HEART, 0, -19, 10, RED)


@thing(GREEN)
def leaf(c):
    return rod('M0 8 V-10', dark(c), 3) + body('M0 -4 Q-46 -30 0 -78 Q46 -30 0 -4Z', c, line('M0 -6 V-64 M0 -22 l-13 -10 M0 -36 l13 -10', light(c, .6), 2) + circle(10, -26, 3, dark(c, .5)))


@thing()
def quill(c):
    return body('M0 0 Q-22 -44 12 -70 Q22 -30 0 0Z', c) + line('M-1 12 Q0 -30 9 -56', dark(c, .4), 2)


@thing(WARM)
def starlet(c):
    return glow(0, -30, 80) + placed(solid(STAR, c, 4, 3), 0, -30, 1.15) + eyes(0, -28, 7, .9)


@thing(WARM)
def wand(c):
    return rod('M0 16 V-62', WHITE, 4) + glow(0, -76, 50) + placed(solid(STAR, c, 5, 3), 0, -76, .8) + pair(body('M0 -50 L15 -58 V-42Z', PINK))


@thing(WARM)
def moonstaff(c):
    return rod('M0 90 V-78', COAL, 5) + glow(0, -100, 80, 1) + placed(solid(MOON, c, 4, 3), 0, -102, 1.05) + star(8, -108, 10, '#fff6d0')


@thing(PINK)
def flowerstaff(c):
    return rod('M0 90 Q-6 0 0 -80', BARK, 6) + sign(LEAF, 14, -58, 13, GREEN) + sign(LEAF, -14, -44, 11, GREEN, -90) + glow(0, -96, 60) + petals(0, -96, 27, c)


@thing(RED)
def lantern(c):
    return rod('M0 10 L4 -70 L26 -76 v10', BARK, 3) + glow(26, -38, 64) + body(oval(26, -38, 21, 26), c, ellipse(26, -38, 11, 18, '#ffe9a0') + line(
        'M0 -50 H50 M0 -38 H50 M0 -26 H50', dark(c, .2), 1)) + box(16, -68, 20, 7, 2, COAL) + box(16, -15, 20, 7, 2, COAL)


@thing(WARM)
def lamp(c):
    return glow(0, 30, 80, 1) + rod('M-11 14 Q0 -16 11 14', COAL, 2) + slab(-14, 16, 28, 32, '#ffe9a0') + sign(FLAME, 0, 33, 10, '#ffb347') + slab(-17, 11, 34, 6, c) + slab(-17, 47, 34, 6, c)


@thing(CREAM)
def candle(c):
    return glow(0, -54, 80, 1) + slab(-8, -40, 16, 36, c) + body(oval(0, -2, 22, 6), WARM) + sign(DROP, 0, -54, 13, '#ffb347') + sign(DROP, 0, -51, 7, '#fff6d0')


@thing(PINK)
def fan(c):
    return rod('M0 10 V-20', WOOD, 5) + ball(0, -42, 27, WHITE, petals(0, -42, 18, c))


@thing(CYAN)
def umbrella(c):
    return placed(rod('M0 -170 V16 q-8 14 -16 0', CREAM, 4) + rod('M0 -250 v-16', CREAM, 4) + placed(body('M-112 -140 Q-100 -214 0 -216 Q100 -214 112 -140 q-28 -16 -56 0 q-28 -16 -56 0 q-28 -16 -56 0 q-28 -16 -56 0Z', c,
                  pair(shape('M0 -216 Q50 -200 56 -136 H0Z', WHITE, more='opacity=".3"')) + ''.join(circle(x, -164, 6, WHITE) for x in (-80, -28, 28, 80))), 0, -14, 1.12), turn=-27)


@thing(GREEN)
def butterbur(c):
    return placed(rod('M0 14 Q10 -90 0 -200', c, 6) + placed(body('M-116 -150 Q-96 -214 0 -212 Q96 -214 116 -150 Q70 -136 40 -156 Q0 -136 -40 -156 Q-70 -136 -116 -150Z', c,
                  line('M0 -208 L-80 -160 M0 -208 L-24 -158 M0 -208 L24 -158 M0 -208 L80 -160', light(c, .5), 3)), 0, -10, 1.12), turn=-27)


@thing()
def dandelion(c):
    tuft = ''.join(placed(line('M0 0 V-52 m0 0 l-8 -10 m8 10 l8 -10 m-8 10 v-13', c, 2), 0, -140, turn=i * 20) for i in range(18))
    return rod('M0 20 Q8 -60 0 -140', GREEN, 4) + circle(0, -140, 62, c, 'opacity=".35"') + tuft + ball(0, -140, 8, WOOD)


@thing(RED)
def balloons(c):
    return ''.join(line(f'M0 0 L{x} {y}', WHITE, 1.5) + body(oval(x, y - 22, 22, 26), k) + gloss(f'M{x - 13} {y - 28} q2 -10 9 -12', 4)
                   for x, y, k in ((-22, -150, MINT), (18, -132, WARM), (-18, -104, CYAN), (16, -76, c)))


@thing(PINK)
def hoop(c):
    return rod('M0 10 V-26', c, 4) + line(oval(0, -40, 14), c, 5) + ''.join(
        circle(x, y, r, GLASS, f'fill-opacity=".4" stroke="{WHITE}" stroke-width="2"') + gloss(f'M{x - r * .6} {y - r * .2} q0 {-r * .4} {r * .4} {-r * .45}', 3, .9)
        for x, y, r in ((6, -80, 22), (-4, -128, 15), (-34, -176, 24)))


@thing(RED)
def rod_and_line(c):
    return rod('M0 16 Q0 -70 30 -120', WOOD, 4) + line('M30 -120 L56 60', WHITE, 1.4) + ball(55, 50, 7, c, box(40, 50, 30, 10, 0, WHITE))


@thing()
def net(c):
    return rod('M0 30 V-80', WOOD, 5) + shape('M0 -128 Q66 -124 54 -84 Q30 -74 0 -80Z', c, more='opacity=".75"') + rod(oval(0, -104, 17, 25), GREEN, 3)


@thing(RED)
def kite(c):
    return line('M0 0 Q10 -70 -20 -150', WHITE, 1.6) + placed(line('M0 40 q24 16 10 34 q-10 16 16 30', WARM, 4) + body('M0 -44 L34 -6 L0 42 L-34 -6Z', c, shape(
        'M0 -44 V-6 H34Z M0 42 V-6 H-34Z', WHITE)), -24, -190, turn=-20)


@thing(RED)
def flag(c):
    return rod('M0 40 V-120', WOOD, 4) + body('M2 -118 q26 -12 56 2 v44 q-30 -14 -56 -2Z', c, star(29, -98, 14, WARM)) + ball(0, -124, 5, WARM)


@thing(STEEL)
def hammer(c):
    return rod('M0 14 V-52', WOOD, 7) + slab(-24, -76, 48, 28, c) + star(34, -84, 10, WARM, points=4, depth=.3)


@thing(COAL)
def anvil(c):
    return body('M-56 -58 H40 V-40 L18 -30 V-14 L34 0 H-30 L-14 -14 V-30 Q-44 -34 -56 -58Z', c) + glow(0, -62, 50, 1) + star(0, -68, 16, '#ffb347')


@thing(RED)
def brush(c):
    return rod('M0 14 V-44', WOOD, 5) + body('M-7 -44 Q-12 -62 4 -76 Q12 -56 7 -44Z', c)


@thing(WOOD)
def palette(c):
    return body(oval(0, -14, 33, 23), c, ''.join(circle(a, b * .68 - 14, 6, GAY[i]) for i, (a, b) in enumerate(toward(150 + i * 55, 22) for i in range(5))))


@thing(RED)
def easel(c):
    return rod('M-34 0 L-6 -160 M34 0 L6 -160', WOOD, 6) + slab(-42, -140, 84, 78, WHITE, petals(0, -104, 26, c, count=5) + line('M-30 -72 q14 -10 30 0 t30 0', GREEN, 4)) + slab(-48, -62, 96, 6, WOOD)


@thing(WARM)
def lens(c):
    return rod('M0 12 V-22', BARK, 7) + circle(0, -46, 24, GLASS, 'opacity=".7"') + rod(oval(0, -46, 24), c, 5) + gloss('M-14 -48 q2 -10 12 -12', 4, .9)


@thing(WARM)
def telescope(c):
    return rod('M0 -90 L-32 0 M0 -90 L32 0 M0 -90 V-4', WOOD, 5) + placed(slab(-56, -7, 30, 14, c) + slab(-30, -13, 64, 26, '#5a6fd0', star(2, 0, 9, c)) + slab(32, -17, 18, 34, c), 0, -102, turn=-38)


@thing(CYAN)
def can(c):
    return (rod('M-16 -2 q-24 14 0 30 M18 24 L42 2', c, 5) + slab(-18, -6, 38, 42, c, petals(1, 15, 11, WHITE)) + body(oval(44, 0, 5, 9), STEEL)
            + ''.join(sign(DROP, x, y, 4, GLASS) for x, y in ((54, 16), (48, 30), (60, 36), (52, 52))))


@thing(WARM)
def broom(c):
    return rod('M-90 0 H120', WOOD, 8) + body('M-76 -9 Q-120 -34 -156 -24 L-142 -8 L-160 2 L-142 10 L-152 26 Q-116 32 -76 9Z', c) + slab(-84, -12, 9, 24, RED)


@thing(CYAN)
def pail(c):
    return rod('M-26 -44 Q0 -86 26 -44', STEEL, 2) + body('M-28 -46 H28 L21 0 H-21Z', c) + body('M-4 -48 H24 V-18 H-4Z', WHITE) + ''.join(ball(x, -50, r, WHITE) for x, r in ((-18, 7), (-8, 9)))


@thing()
def rag(c):
    return body('M-6 -6 Q20 -14 44 -4 Q34 14 42 34 Q14 26 -4 36 Q4 14 -6 -6Z', c, line('M4 2 L34 26 M34 2 L6 28', CYAN, 2, 'stroke-dasharray="4 4"'))


@thing(VIOLET)
def bottle(c):
    return glow(0, -24, 60) + slab(-7, -66, 14, 12, WOOD) + body('M-9 -56 H9 V-44 A25 25 0 1 1 -9 -44Z', GLASS, box(-30, -30, 60, 40, 0, c) + star(-7, -16, 8, '#fff6d0') + star(10, -24, 5, '#fff6d0'))


@thing(VIOLET)
def orb(c):
    return glow(0, -34, 80) + body('M-20 2 L-12 -12 H12 L20 2Z', WARM) + ball(0, -34, 27, light(c, .4), star(3, -32, 14, WHITE, points=4, depth=.3)) + gloss('M-18 -38 q2 -12 12 -15', 4, .9)


@thing(RED)
def gift(c):
    return slab(-28, -42, 56, 44, c, box(-5, -44, 10, 48, 0, WARM)) + slab(-32, -50, 64, 12, c, box(-5, -52, 10, 16, 0, WARM)) + pair(body('M0 -52 Q26 -76 24 -54Z', WARM))


@thing(CYAN)
def jack(c):
    return (rod('M0 -44 l12 -8 l-22 -8 l22 -8 l-22 -8 l10 -8', STEEL, 3) + slab(-28, -46, 56, 46, c, star(0, -23, 16, WARM)) + ball(0, -100, 22, CREAM)
            + body('M-18 -114 L4 -150 L18 -114Z', PINK) + singers.glad(0, -103, .34) + circle(0, -99, 4, RED))


@thing('#cfe0ff')
def pillow(c):
    return body('M-48 -56 Q0 -46 48 -56 Q40 -26 48 4 Q0 -6 -48 4 Q-40 -26 -48 -56Z', c, star(-18, -30, 9, WARM) + sign(MOON, 14, -26, 12, WHITE))


@thing(RED)
def yarn(c):
    return line('M14 -4 q30 10 40 -4 t26 2', c, 3) + ball(0, -20, 21, c, line('M-20 -30 Q4 -30 18 -8 M-22 -20 Q-2 -20 10 0 M-8 -40 Q12 -36 22 -20', dark(c, .3), 2))


@thing(NIGHT)
def cloth(c):
    spots = ((-22, -18), (-10, -40), (8, -28), (22, -42))
    return ball(0, -28, 35, WOOD) + circle(0, -28, 29, c) + line('M' + 'L'.join(f'{x} {y}' for x, y in spots), WHITE, 1.4) + ''.join(star(x, y, 6, WARM) for x, y in spots)


@thing()
def weave(c):
    return glow(0, 0, 110, .7) + ''.join(line(f'M-130 {30 + i * 7} Q-70 {-50 + i * 7} 0 {i * 7} T130 {-40 + i * 7}', k, 8) for i, k in enumerate(('#fff6d0', WARM_LIGHT, '#c8f0b0', '#a9ecff', '#ffd0e4')))


@thing(CYAN)
def droplet(c):
    return glow(0, -26, 50, .6) + placed(solid(DROP, c, 3, 4) + gloss('M-12 8 q-1 -8 5 -15', 4, .9), 0, -26, .9)


@thing(COAL)
def tophat(c):
    return placed(rabbit(WHITE), 0, -22, .75) + slab(-22, -36, 44, 38, c, box(-24, -30, 48, 8, 0, RED)) + body(oval(0, -37, 35, 5), c)


@thing()
def sunnydoll(c):
    return line('M0 0 V24', RED, 2) + body('M-7 50 L-24 86 q8 8 16 0 q8 10 16 0 q8 8 16 0 L7 50Z', c) + ball(0, 38, 17, c) + eyes(0, 37, 6, .8) + line('M-8 56 H8', RED, 4)


@thing(WARM)
def sparkler(c):
    return rod('M0 8 V-54', PINK, 2.5) + glow(0, -62, 56, 1) + ''.join(placed(line('M8 0 H22', '#fff6d0', 2) + circle(28, 0, 2, c), 0, -62, turn=i * 36) for i in range(10))


# --- what grows ---

@thing(RED)
def rose(c):
    return rod('M0 12 V-44', GREEN, 3) + sign(LEAF, 11, -26, 9, GREEN) + bloom(0, -54, 18, c)


@thing(RED)
def arch(c):
    spots = [(a, b - 210) for a, b in (toward(-i * 15, 135) for i in range(13))] + [(side * 135, -y) for side in (-1, 1) for y in range(20, 200, 36)]
    return (''.join(circle(x, y, 24, '#3f9a6c') + sign(LEAF, x + 14, y - 14, 11, GREEN) for x, y in spots)
            + ''.join(bloom(x + i % 3 * 6 - 6, y, 14, light(c, i % 3 * .25)) for i, (x, y) in enumerate(spots)))


@thing(WARM)
def sunflower(c):
    return rod('M0 0 V-190', GREEN, 7) + sign(LEAF, 24, -96, 24, GREEN) + sign(LEAF, -24, -56, 24, GREEN, -90) + petals(0, -210, 52, c, '#a8602e', 13) + singers.glad(0, -214, .42, ink=CREAM)


@thing(GREEN)
def bush(c):
    return solid(oval(-52, -26, 40, 32) + oval(52, -26, 40, 32) + oval(0, -42, 50, 44) + oval(0, -14, 70, 20), c, 4, 10) + ''.join(
        petals(x, y, 9, WHITE) for x, y in ((-56, -32), (-10, -58), (22, -24), (60, -36)))


@thing(VIOLET)
def hydrangea(c):
    return sign(LEAF, 34, -14, 22, GREEN, 30) + sign(LEAF, -34, -14, 22, GREEN, -120) + circle(0, -36, 32, dark(c, .2)) + ''.join(
        petals(a, b - 36, 11, light(c, i % 3 * .2), WHITE, 5) for i, (a, b) in enumerate([*(toward(i * 45, 23) for i in range(8)), (0, 0)]))


@thing(PINK)
def lotus(c):
    return body(oval(0, 0, 110, 22), GREEN, line('M0 0 L-90 -8 M0 0 L-50 18 M0 0 L50 18 M0 0 L90 -8', light(GREEN, .5), 2)) + ''.join(
        placed(body('M0 0 Q-18 -22 0 -46 Q18 -22 0 0Z', light(c, abs(turn) / 150)), -92, -4, turn=turn) for turn in (-66, 66, -33, 33, 0))


@thing(GREEN)
def bamboo(c):
    twigs = ''.join(line(f'M0 {y} q{side * 24} -22 {side * 52} -14', c, 2.5) + sign(LEAF, side * 56, y - 24, 13, c, 0 if side > 0 else -90)
                    + slab(side * 34 - 6, y - 12, 13, 32, GAY[i]) for i, (y, side) in enumerate(((-100, 1), (-140, -1), (-180, 1), (-225, -1), (-260, 1))))
    return rod('M0 0 V-300', c, 9) + ''.join(line(f'M-6 {-y} H6', light(c, .6), 3) for y in range(40, 300, 44)) + twigs


@thing('#4fb884')
def oldtree(c):
    crown = ''.join(oval(*spot) for spot in ((-130, -310, 74), (130, -310, 74), (-60, -360, 84), (60, -360, 84), (0, -320, 60)))
    return (solid('M-56 -300 Q-44 -60 -120 4 Q-50 -8 0 6 Q50 -8 120 4 Q44 -60 56 -300Z', '#a8744a', 5, 8, line('M-24 -280 Q-14 -100 -50 -10 M20 -260 Q16 -90 46 -14', BARK, 4))
            + solid(crown, c, 5, 16) + ''.join(glow(x, y, 30) + star(x, y, 9, '#fff6d0') for x, y in ((-140, -290), (-84, -322), (-20, -300), (60, -330), (128, -286))))


@thing(GREEN)
def bough(c):
    return rod('M-200 16 Q-40 -12 170 -4 M110 -6 Q140 -20 150 -50', '#a8744a', 24) + ''.join(
        placed(solid(LEAF, c, 3, 4), x, y, .8, turn) for x, y, turn in ((160, -76, -20), (130, -70, -80), (140, 26, 90), (-110, 34, 150), (-140, -20, -60)))


@thing(RED)
def shroomhouse(c):
    return placed(isles.toadstool(c), scale=1.7) + body('M-14 16 V-28 Q0 -50 14 -28 V16Z', WOOD) + glow(0, -58, 24) + ball(0, -60, 8, '#ffe9a0')


# --- animals ---

@thing(COAL)
def cat(c):
    return (rod('M20 -8 Q50 -8 42 -44', c, 8) + body('M-22 0 Q-28 -44 0 -46 Q28 -44 22 0Z', c) + body('M-28 -62 L-26 -92 L-8 -78 H8 L26 -92 L28 -62 Q28 -38 0 -38 Q-28 -38 -28 -62Z', c)
            + pair(ellipse(11, -60, 6, 7, LEMON) + ellipse(11, -60, 2.6, 5.5, INK) + line('M22 -52 h14 M22 -48 l12 4', WHITE, 1)) + circle(0, -52, 2, PINK) + line('M-14 -37 Q0 -31 14 -37', RED, 4) + circle(0, -31, 4, WARM))


@thing()
def rabbit(c):
    return (pair(body(oval(11, -76, 8, 22), c, ellipse(11, -74, 3.5, 15, '#ffc0d0'))) + body(oval(0, -16, 22, 18), c) + body(oval(0, -42, 25, 21), c) + eyes(0, -42)
            + pair(body(oval(12, -2, 9, 5), c)))


@thing(CYAN)
def bird(c):
    return (line('M-4 0 v-6 M4 0 v-6', BARK, 2) + body('M10 -16 L32 -28 L28 -10Z', dark(c, .15)) + ball(0, -21, 17, c, ellipse(-5, -10, 12, 9, CREAM))
            + shape('M-16 -27 L-25 -23 L-16 -20Z', WARM_DARK, 2) + circle(-8, -26, 2.4, INK) + line('M3 -22 q6 10 12 0', dark(c, .3), 2))


@thing()
def rooster(c):
    return (rod('M-6 0 v-14 M8 0 v-14', WARM, 3) + body('M20 -40 Q40 -90 56 -60 Q60 -36 26 -22Z', '#3f9a8c') + body(oval(-20, -84, 7) + oval(-10, -86, 7), RED)
            + body(oval(0, -34, 31, 24) + oval(-14, -62, 18, 22), c) + body('M-30 -70 L-44 -66 L-32 -62 L-42 -56 L-29 -56Z', WARM) + circle(-20, -68, 2.6, INK)
            + line('M-26 -73 l11 -4 M-2 -38 q12 16 22 0', INK, 2))


@thing('#d98a48')
def squirrel(c):
    return (body('M10 -4 Q56 -6 46 -50 Q66 -64 44 -80 Q14 -84 18 -46Z', light(c, .15)) + body(oval(0, -18, 18, 20), c, ellipse(0, -14, 10, 14, CREAM))
            + pair(body('M6 -58 L16 -74 L19 -52Z', c)) + body(oval(0, -46, 21, 17), c) + eyes(0, -47, 8, .9) + placed(acorn('#c9823f'), 0, -8, .4))


@thing('#7fd46a')
def frog(c):
    return (pair(body(oval(20, -5, 11, 6), c)) + body(oval(0, -20, 25, 20) + oval(-12, -39, 9) + oval(12, -39, 9), c, ellipse(0, -6, 15, 10, CREAM))
            + pair(circle(12, -39, 5.5, WHITE) + circle(12, -39, 3, INK)) + ellipse(0, -24, 6, 5, '#c93f5c'))


@thing('#f0a452')
def snail(c):
    return rod('M-26 -26 l-4 -12 M-20 -26 l3 -12', CREAM, 2) + body('M-32 -20 Q-24 -36 -14 -20 L34 0 H-22 Q-34 -2 -32 -20Z', CREAM) + ball(6, -22, 19, c, line(
        'M6 -22 q6 0 4 6 q-12 6 -14 -6 q4 -16 20 -6', dark(c, .4), 2.5)) + circle(-25, -19, 2, INK)


@thing('#ff8a4d')
def fish(c):
    return body('M14 -14 L36 -30 Q30 -14 36 2Z', light(c, .3)) + body(oval(0, -14, 22, 15), c, line('M4 -30 q8 16 0 32', WHITE, 5)) + circle(-11, -17, 2.6, INK)


@thing('#ff8a4d')
def fishbowl(c):
    return body('M-20 -58 A34 34 0 1 0 20 -58Z', GLASS, box(-40, -46, 80, 50, 0, '#8fdcf8') + placed(fish(c), -4, -12, .75))


@thing('#ffb8e8')
def jellyfish(c):
    return glow(0, -40, 70) + ''.join(line(f'M{x} -34 q-8 12 0 22 t0 24', c, 3.5) for x in (-16, -5, 6, 17)) + body('M-28 -34 Q-28 -72 0 -72 Q28 -72 28 -34 Q0 -26 -28 -34Z', c) + eyes(0, -48)


@thing('#b9845a')
def owl(c):
    return (body('M-28 -72 L-12 -64 H12 L28 -72 Q44 0 0 0 Q-44 0 -28 -72Z', c, ellipse(0, -10, 18, 20, CREAM)) + pair(circle(12, -46, 12, CREAM) + circle(12, -46, 6, INK) + circle(10, -48, 2, WHITE))
            + shape('M-4 -39 H4 L0 -31Z', WARM, 2))


@thing()
def ghost(c):
    return glow(0, -36, 56, .4) + body('M-26 -40 Q-26 -72 0 -72 Q26 -72 26 -40 Q26 -14 40 -2 Q-26 6 -26 -40Z', c) + eyes(0, -48) + ellipse(0, -37, 4, 6, PINK)


@thing(COAL)
def bat(c):
    return pair(body('M8 -20 Q26 -42 46 -24 Q36 -22 34 -12 Q26 -18 20 -8Z', c) + body('M3 -28 L11 -40 L13 -24Z', c)) + ball(0, -18, 14, c) + pair(circle(5, -19, 2.6, LEMON))


@thing(PINK)
def butterfly(c):
    return pair(body(oval(12, -22, 11, 13), c, circle(14, -24, 4, WHITE)) + body(oval(9, -6, 8), light(c))) + line('M0 -26 V-2 M0 -26 l-5 -10 M0 -26 l5 -10', INK, 2.4)


def befriended(name, color):
    """One of the noises, in a good mood for once."""
    def drawn(image):
        return placed(image['body'], -image['pivot'][0] * image['width'], (image['pivot'][1] - 1) * image['height'])

    def limbs(front):
        return ''.join(placed(f'<g transform="scale({-1 if limb.mirrored else 1} 1)">{drawn(limb.image)}</g>', *limb.at) for limb in one.limbs if limb.front == front)
    one = noises.shapes[name](color)
    return limbs(False) + drawn(one.body) + singers.glad(*one.face[:3]) + limbs(True)


# --- large things ---

@thing()
def fire(c):
    return glow(0, -34, 130, 1) + rod('M-34 0 L30 -14 M34 0 L-30 -14', BARK, 11) + sign(FLAME, 0, -42, 40, '#ff7a3d') + sign(FLAME, 0, -32, 25, '#ffd766') + sign(DROP, 0, -22, 11, '#fff6d0')


@thing('#ff9a5c')
def tent(c):
    return body('M-96 0 L0 -140 L96 0Z', c, line('M-60 0 L0 -140 L60 0', CREAM, 10)) + shape('M-32 0 L0 -90 L32 0Z', '#ffe9a0')


@thing(WOOD)
def boat(c):
    return body('M-140 -56 Q-100 -34 0 -34 Q100 -34 140 -56 Q120 22 60 24 H-60 Q-120 22 -140 -56Z', c, line('M-140 -36 Q0 0 140 -36', WARM, 6) + star(0, 4, 12, WARM)) + line(
        'M-150 24 q15 -12 30 0 t30 0 t30 0 t30 0 t30 0 t30 0 t30 0 t30 0 t30 0 t30 0', GLASS, 7)


@thing(CREAM)
def sail(c):
    return rod('M0 0 V-320', WOOD, 7) + body('M-6 -305 Q-150 -220 -170 -70 Q-80 -96 -6 -70Z', c) + body('M8 -290 Q80 -180 70 -70 H8Z', light(CYAN, .5), sign(MOON, 38, -130, 18, WARM)) + body('M0 -322 l40 10 l-40 12Z', RED)


@thing(WARM)
def surfboard(c):
    return body('M-120 -14 Q0 -34 124 -10 Q40 26 -116 10Z', c, line('M-120 -2 H120', RED, 7))


@thing('#3fa4e8')
def wave(c):
    foam = ''.join(circle(x, y, r, WHITE) for x, y, r in ((-150, -262, 22), (-116, -292, 26), (-72, -306, 26), (-28, -300, 24), (8, -280, 20), (26, -252, 14), (52, -270, 6), (48, -228, 5)))
    return solid('M-200 60 V-200 Q-140 -320 -30 -296 Q20 -280 20 -250 Q-90 -270 -84 -130 Q-70 0 200 -30 V60Z', c, 4, 16, line('M-160 -180 Q-150 -20 -20 10 M-124 -210 Q-130 -60 -60 -20', GLASS, 5)) + foam


@thing('#ff9436')
def coach(c):
    wheel = rod(oval(0, 0, 26) + 'M-26 0 H26 M0 -26 V26 M-18 -18 L18 18 M18 -18 L-18 18', WARM, 3)
    return (rod('M0 -170 q0 -26 22 -24', GREEN, 9) + solid(oval(-38, -100, 52, 68) + oval(38, -100, 52, 68) + oval(0, -100, 52, 74), c, 5, 10) + glow(0, -106, 60)
            + body('M-24 -76 V-116 Q0 -150 24 -116 V-76Z', '#ffe9a0') + pair(placed(wheel, 58, -26)))


@thing(COAL)
def cauldron(c):
    return body('M-40 -56 Q-64 0 0 0 Q64 0 40 -56Z', c) + body(oval(0, -58, 45, 10), c) + ellipse(0, -59, 37, 6, '#9af08a') + ''.join(
        circle(x, y, r, '#9af08a', 'opacity=".8"') for x, y, r in ((-14, -70, 8), (12, -86, 6), (-4, -106, 4)))


@thing()
def cloud(c):
    return solid(oval(-64, -4, 40, 26) + oval(64, -4, 40, 26) + oval(-22, -14, 42, 32) + oval(28, -12, 40, 30) + oval(0, 8, 70, 22), c, 0, 8)


@thing(WARM_LIGHT)
def crescent(c):
    return glow(0, -110, 220, .7) + solid('M-40 -262 A140 140 0 1 0 140 -70 A118 118 0 0 1 -40 -262Z', c, 4, 10)


@thing(LEMON)
def fullmoon(c):
    return glow(0, 0, 190, .7) + circle(0, 0, 100, '#fff6d0') + ''.join(circle(x, y, r, '#f7e6ae') for x, y, r in ((-52, -40, 17), (48, -56, 11), (66, 10, 19), (-70, 22, 9)))


@thing()
def sun(c):
    return glow(0, 0, 150) + shape(spiked(62, 46, 12), '#ffb347', 4) + circle(0, 0, 42, '#ffd766') + singers.glad(0, -6, .55)


@thing()
def rainbow(c):
    return ''.join(gradient(f'bow{r}', (.55, k, .92), (1, k, 0)) + line(f'M{-r} 40 V0 A{r} {r} 0 0 1 {r} 0 V40', f'url(#bow{r})', 11)
                   for r, k in zip(range(200, 0, -11), (PINK, '#ffa45c', '#ffe770', MINT, CYAN, '#6f8ff0', VIOLET)))


@thing(PINK)
def firework(c):
    return circle(0, 0, 70, c, 'opacity=".13"') + ''.join(placed(line('M14 0 H30', '#fff6d0', 2) + line('M38 0 H58', c, 3.5) + circle(68, 0, 2.6, light(c, .6)), turn=i * 20) for i in range(18))


@thing(MINT)
def aurora(c):
    return gradient(f'veil{c[1:]}', (0, c, 0), (.7, c, .7), (1, WHITE, .1)) + shape('M-170 -70 Q-80 -160 0 -90 T170 -130 V-20 Q90 70 0 0 T-170 30Z', f'url(#veil{c[1:]})')


@thing(COAL)
def silhouettes(c):
    beast = 'M-26 0 Q-34 -40 -16 -52 Q-34 -110 -14 -108 Q-4 -100 -2 -60 Q6 -112 20 -104 Q28 -90 14 -52 Q50 -40 40 -24 L20 -18 L24 0Z'
    return glow(0, -50, 170, 1) + faded(pair(placed(shape(beast, c, 4), -84, 0, 1.1)), .7)


@thing(WOOD)
def table(c):
    return rod('M-40 0 V-50 M40 0 V-50', c, 8) + body('M-58 -66 H58 L62 -40 q-15 12 -31 0 q-15 12 -31 0 q-15 12 -31 0 q-15 12 -31 0Z', WHITE, line('M-62 -50 H62', PINK, 4))


def borrowed(name, draw, color=WHITE, scale=1.):
    THINGS[name] = lambda c: placed(draw(c), scale=scale), color


for name, draw in (('windmill', isles.windmill), ('palm', isles.palm), ('oak', isles.oak), ('cupcake', isles.cupcake), ('pudding', isles.pudding),
                   ('starlamp', isles.star_lamp)):
    borrowed(name, lambda c, draw=draw: draw())
for name, draw in (('bear', singers.singing_bear), ('piano', singers.singing_piano), ('kettle', singers.singing_kettle), ('daisy', singers.singing_flower)):
    borrowed(name, lambda c, draw=draw: draw(), scale=.5)
for name, draw in (('coral', isles.coral), ('crystals', isles.crystals), ('toadstool', isles.toadstool), ('lollipop', isles.lollipop), ('airship', isles.balloon)):
    borrowed(name, draw, PINK)
borrowed('dragon', lambda c: befriended('dragon', c), '#ff7a66', .7)
borrowed('whale', lambda c: befriended('whale', c), '#56b4f5', .7)
borrowed('shell', lambda c: isles.scallop(0, 0, 1, c), '#ffc0d8', .6)
borrowed('pearl', lambda c: glow(0, -16, 50) + ball(0, -16, 16, c) + gloss('M-9 -18 q1 -7 7 -8', 3, 1), '#fff0fa')
borrowed('snowman', lambda c: scenery.snowman(0, 0))
borrowed('snowball', lambda c: ball(0, -18, 18, c))
borrowed('lighthouse', lambda c: scenery.lighthouse(0, 0), scale=2.6)
borrowed('belfry', lambda c: movie.bell_tower(0, 0))
borrowed('streetlamp', lambda c: movie.street_lamp(0, 0), scale=1.6)
borrowed('isle', lambda c: scenery.island(0, 0, 1, '#8fdc8a', '#b98a6a', scenery.tree(-40, -10) + scenery.house(24, -10)))
borrowed('chest', lambda c: placed(items.chest(True), -32, -60), scale=1.6)
borrowed('jewel', lambda c: glow(0, -26, 50) + placed(items.gem(c), -32, -56), '#ff7aa8')
borrowed('note', lambda c: glow(0, -30, 50) + placed(solid(NOTE, c, 4, 3), 0, -30), WARM)
