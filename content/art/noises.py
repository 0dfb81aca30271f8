"""The enemies: noises that sulk because nobody listens to them. Beaten, each turns into a happy note.

A shape is drawn standing on the origin, in the colour of its attribute. Its bundle enemy_SHAPE holds SHAPE_1 to SHAPE_5 for the
battle, and the same with _Map for the board."""
import dataclasses

from .sparkle import *
from .tables import bundled

COLORS = ('#ff7a66', '#56b4f5', '#62d08a', '#ffcf4d', '#9676e0')  # of the attributes 1 to 5
CREAM, BRASS, WOOD, TONGUE, MAW = '#fff6e4', '#ffc83d', '#c98a55', '#ff8fa8', '#7a2448'
BEAT = 1.6  # seconds of all that a standing noise does
shapes = {}


@dataclasses.dataclass
class Limb:
    """Drawn around its joint, which lies at `at` of the body; swings between two angles so many times a beat."""
    image: dict
    at: tuple
    angles: tuple = (-8, 8)
    times: int = 1
    front: bool = False
    mirrored: bool = False


@dataclasses.dataclass
class Noise:
    body: dict
    face: tuple  # x, y, size, temper
    limbs: tuple = ()
    gait: str = 'breathe'
    shadow: int = 0  # its width, if not the body's

    def bounds(self):
        """Left, top, right and bottom, limbs included."""
        parts = [(0, 0, self.body, False)] + [(*limb.at, limb.image, limb.mirrored) for limb in self.limbs]
        def left(x, image, mirrored):
            return x - (1 - image['pivot'][0] if mirrored else image['pivot'][0]) * image['width']
        lefts = [left(x, image, mirrored) for x, _, image, mirrored in parts]
        tops = [y + (image['pivot'][1] - 1) * image['height'] for _, y, image, _ in parts]
        return (min(lefts), min(tops), max(x + part[2]['width'] for x, part in zip(lefts, parts)),
                max(y + part[2]['height'] for y, part in zip(tops, parts)))


def noise(function):
    shapes[function.__name__] = function
    return function


def both_sides(image, x, y, angles=(-8, 8), times=1, front=False):
    return Limb(image, (x, y), angles, times, front), Limb(image, (-x, y), tuple(-a for a in angles), times, front, True)


def feet(color, x=36):
    return pair(solid(oval(x, -10, 25, 13), dark(color, .25), 7, 4))


def crown(x, y, size=1., turn=0):
    return placed(solid('M-44 0 L-54 -54 L-26 -32 L0 -66 L26 -32 L54 -54 L44 0Z', BRASS, 8, 8) + circle(0, -18, 8, PINK)
                  + pair(circle(26, -14, 5, CYAN) + circle(54, -56, 7, LEMON)) + circle(0, -68, 8, LEMON), x, y, size, turn)


def fist(color, reach=44, size=20):
    return cutout(line(f'M0 0 L{reach} -8', dark(color, .6), size * .8) + solid(oval(reach, -10, size), color, 7, 6),
                  -14, -size - 16, reach + size + 6, size + 4)


# --- faces ---

MOUTHS = {
    'pout': line('M-11 33 Q0 21 11 33', INK, 5.5) + shape('M4 29 L11 33 L6 40Z', WHITE, 2),
    'grin': shape('M-24 24 Q0 32 26 20 Q20 46 0 46 Q-18 44 -24 24Z', WHITE, more=f'stroke="{INK}" stroke-width="4" stroke-linejoin="round"')
            + line('M-8 29 V43 M9 28 V43', INK, 2.5),
    'tongue': shape('M-3 30 H17 V42 A10 10 0 0 1 -3 42Z', TONGUE, more=f'stroke="{MAW}" stroke-width="3"') + line('M-16 27 Q2 35 21 26', INK, 5),
    'smirk': line('M-16 27 q8 11 16 1 q8 10 16 -1', INK, 5), 'wobble': line('M-16 34 q5 -8 11 0 t11 0 t11 0', INK, 5),
    'whistle': line('M-4 23 q14 3 3 9 q12 6 -3 10', INK, 4.5), 'none': '',
}
# How far the lids slant (below 0: sadly) and droop, where the eyes look, and the mouth.
TEMPERS = {'cross': (11, 0, -4, 'pout'), 'wild': (15, 0, 0, 'grin'), 'cheeky': (7, -5, 5, 'tongue'), 'smug': (2, 5, 6, 'smirk'),
           'glum': (-5, 8, 0, 'wobble'), 'aloof': (1, 5, -7, 'whistle'), 'dull': (2, 8, 0, 'pout'), 'stern': (12, 0, 0, 'none'),
           'proud': (3, 6, -4, 'none')}


def face(mood, temper):
    slant, droop, glance, mouth = TEMPERS[temper]
    eye = ellipse(27, 0, 17, 19, WHITE, f'stroke="{INK}" stroke-width="4"')
    blush = pair(ellipse(50, 23, 12, 7, '#ff5f8a', 'opacity=".5"'))

    def glare(slant, droop, glance):
        inner, outer = droop - 12 + slant * .7, droop - 12 - slant * .5
        pupils = ''.join(circle(x + glance, 4, 10, INK) + circle(x + glance - 3, 1, 3.2, WHITE) for x in (-27, 27))
        return (within(shape(f'M-50 {outer:g} L0 {inner:g} L50 {outer:g} V30 H-50Z', '#000'), pair(eye) + pupils)
                + pair(line(f'M9 {inner * .82 + outer * .18:g} L46 {outer:g}', INK, 6.5)))
    eyes, open_mouth = {
        'Sulk': (glare(slant, droop, glance), MOUTHS[mouth]),
        'Blink': (pair(line('M12 4 Q27 12 43 0', INK, 6)), MOUTHS[mouth]),
        'Shout': (glare(16, -2, 0), shape('M-22 24 Q0 15 22 24 Q20 52 0 52 Q-20 52 -22 24Z', MAW, 4) + ellipse(0, 45, 11, 6, TONGUE)
                  + pair(shape('M8 20 L17 22 L13 31Z', WHITE, 2))),
        'Hurt': (pair(line('M42 -13 L14 1 L42 13', INK, 7)), ellipse(0, 34, 12, 14, MAW) + ellipse(0, 41, 7, 5, TONGUE)),
        'Tired': (pair(eye + circle(26, 2, 11, INK) + circle(23, -2, 4.5, WHITE) + line('M12 -30 L44 -20', INK, 6)
                       + ellipse(36, 19, 10, 6, '#a9ecff')), MOUTHS['wobble']),
    }[mood]
    return around(blush + eyes + ('' if mouth == 'none' else open_mouth), 68, 58)


MOODS = ('Sulk', 'Blink', 'Shout', 'Hurt', 'Tired')
GLAD_NOTE = around(placed(shape(NOTE, WHITE, 7) + shape(NOTE, WARM, 2) + line('M-16 18 q2.5 -4 5 0 M-5 16 q2.5 -4 5 0 M-10 22 q3 3 6 -1', INK, 1.6),
                          scale=2), 70)


# --- the small ones ---

@noise
def puff(c):
    """Plain and weak: all huff."""
    fluff = oval(0, -82, 72, 64) + ''.join(oval(x, y - 82, 29) for x, y in (toward(i * 40 + 30, 52) for i in range(9)))
    steam = cutout(solid(oval(14, -16, 13) + oval(32, -30, 17) + oval(16, -38, 12), WHITE, 5, 5), -6, -56, 56, 4)
    return Noise(cutout(feet(c) + solid(fluff, c) + gloss('M-56 -122 Q-48 -144 -26 -144'), -92, -172, 92, 8), (0, -86, .95, 'cross'),
                 both_sides(steam, 58, -142, (-14, 12), 2))


@noise
def spike(c):
    """Hits hard."""
    body = solid(spiked(108, 62, 11, y=-104), dark(c, .2)) + solid(oval(0, -100, 68), c, 0) + gloss('M-48 -128 Q-38 -152 -14 -156')
    return Noise(cutout(feet(c) + body, -114, -220, 114, 8), (0, -104, .92, 'wild'), both_sides(fist('#f04a5e', 26, 27), 54, -48, (-10, 36), 2, True), 'hop')


@noise
def shell(c):
    """Hard to hurt."""
    plates = line('M-28 -176 L-40 -140 L-20 -112 H20 L40 -140 L28 -176 M-40 -140 L-90 -146 M40 -140 L90 -146', '#7f8ab8', 6)
    helmet = (solid('M-100 -104 Q-96 -186 0 -186 Q96 -186 100 -104Z', '#c3cdea', marks=plates) + gloss('M-70 -146 Q-56 -168 -34 -172')
              + solid('M-104 -116 H104 Q112 -104 104 -94 H-104 Q-112 -104 -104 -116Z', dark(c, .1), 7, 5)
              + ''.join(circle(x, -105, 4.5, CREAM) for x in range(-80, 81, 40)))
    guard = around(solid('M0 -42 Q18 -32 36 -32 Q38 22 0 44 Q-38 22 -36 -32 Q-18 -32 0 -42Z', '#c3cdea') + star(0, 0, 20, dark(c, .1)), 44, 50)
    return Noise(cutout(feet(c, 46) + solid(oval(0, -70, 82, 60), c) + helmet, -116, -194, 116, 8), (-6, -64, .8, 'dull'), [Limb(guard, (76, -42), front=True)])


@noise
def bat(c):
    """Quick: strikes first."""
    wing = cutout(solid('M0 -6 Q30 -70 84 -50 Q72 -30 80 -6 Q60 -14 52 14 Q34 0 20 26 Q10 16 0 20Z', dark(c, .25),
                        marks=line('M6 0 L78 -48 M6 2 L76 -8 M6 4 L50 10', light(c, .2), 3.5)), -8, -64, 92, 34)
    ears = pair(solid('M14 -160 L52 -208 Q66 -170 52 -140Z', c) + shape('M32 -162 L50 -188 Q55 -170 49 -154Z', TONGUE, 2))
    return Noise(cutout(ears + pair(line('M18 -62 V-46', dark(c, .6), 11)) + solid(oval(0, -112, 62, 56), c) + gloss('M-42 -138 Q-32 -156 -14 -158'),
                        -72, -216, 72, -36), (0, -114, .8, 'cheeky'), both_sides(wing, 42, -114, (-26, 24), 4), 'hover')


@noise
def shroom(c):
    """Poisons."""
    spots = ''.join(ellipse(x, y, r, r * .8, '#f3d9ff') for x, y, r in ((-56, -150, 19), (8, -182, 22), (62, -142, 16), (0, -132, 11)))
    ooze = solid('M-84 -112 H80 V-92 a9 9 0 0 1 -18 0 V-100 H-56 V-76 a10 10 0 0 1 -20 0Z', '#b565e8', 6, 4)
    cap = solid('M-102 -122 Q-90 -208 0 -208 Q90 -208 102 -122 Q104 -104 0 -104 Q-104 -104 -102 -122Z', c, marks=spots)
    fume = cutout(solid(oval(10, -24, 13) + oval(26, -54, 8), '#c88af0', 5, 4), -8, -68, 40, -4)
    return Noise(cutout(solid('M-46 -116 H46 Q80 -4 40 -4 H-40 Q-80 -4 -46 -116Z', CREAM) + ooze + cap, -110, -216, 110, 4), (0, -64, .72, 'glum'),
                 both_sides(fume, 76, -166, (-20, 14)), 'sway')


@noise
def snow(c):
    """Freezes."""
    icicles = ''.join(placed(solid('M0 -66 L15 -40 L10 0 H-10 L-15 -40Z', '#9be6ff', 6, 4), x, -166, size, x) for x, size in ((-32, .8), (32, .8), (0, 1)))
    frosty = light(c, .72)
    scarf = solid('M-60 -92 Q0 -70 60 -92 L62 -72 Q50 -64 44 -63 L52 -24 L26 -20 L22 -58 Q-24 -54 -62 -72Z', c, 7, 6)
    twig = cutout(line('M0 0 L40 -22 M24 -13 L28 -34', '#8a5a3a', 8) + solid(oval(44, -26, 13), c, 6, 4), -6, -46, 64, 8)
    return Noise(cutout(icicles + solid(oval(0, -52, 72, 50), frosty) + solid(oval(0, -128, 64, 54), frosty) + circle(-8, -34, 7, c) + scarf,
                        -80, -238, 80, 4), (0, -134, .78, 'glum'), both_sides(twig, 62, -62, (-5, 5), 6), 'shiver')


@noise
def ghost(c):
    """Brings darkness."""
    sheet = 'M-72 -130 A72 76 0 0 1 72 -130 Q72 -80 92 -46 Q66 -28 52 -52 Q36 -18 14 -48 Q-6 -18 -26 -50 Q-50 -22 -74 -44 Q-66 -80 -72 -130Z'
    mask = shape('M-80 -160 Q0 -140 80 -160 V-116 Q40 -102 0 -118 Q-40 -102 -80 -116Z', '#4a3f86', more='opacity=".75"')
    wisp = cutout(placed(solid(FLAME, '#4a3f86', 6, 6) + placed(shape(FLAME, VIOLET), 0, 9, .5), 30, -44, .9), 0, -78, 60, -14)
    return Noise(cutout(solid('M-6 -196 Q0 -232 36 -226 Q18 -216 26 -194Z', light(c, .2)) + solid(sheet, light(c, .2), marks=mask)
                        + gloss('M-48 -170 Q-36 -192 -12 -194'), -84, -236, 100, -22), (0, -132, .86, 'cheeky'), both_sides(wisp, 62, -96, (-22, 12)), 'hover')


@noise
def bell(c):
    """Heals its side."""
    hem = box(-100, -72, 200, 14, 0, CREAM)
    body = (line(oval(0, -196, 15), dark(BRASS, .3), 9) + solid('M-88 -52 Q-60 -76 -62 -126 A62 60 0 0 1 62 -126 Q60 -76 88 -52 Q0 -30 -88 -52Z', c, marks=hem)
            + placed(shape(HEART, WHITE, 8) + shape(HEART, PINK), 0, -170, .6) + gloss('M-48 -140 Q-44 -162 -28 -170'))
    wing = cutout(solid('M0 0 Q14 -52 62 -48 Q60 -34 48 -28 Q54 -16 36 -10 Q34 4 0 10Z', WHITE, 6, 6), -6, -56, 70, 16)
    clapper = cutout(solid(oval(0, 34, 18), BRASS, 7, 6), -24, 10, 24, 58)
    return Noise(cutout(body, -98, -218, 98, -34), (0, -118, .78, 'smug'), [Limb(clapper, (0, -68), (-34, 34)), *both_sides(wing, 56, -122, (-14, 16), 3)], 'hover')


@noise
def horn(c):
    """Cheers its side on."""
    funnel = (solid('M-16 0 Q-18 -50 -58 -78 H58 Q18 -50 16 0Z', BRASS) + solid(oval(0, -80, 60, 20), BRASS, 7, 3) + ellipse(0, -80, 46, 12, '#9c5a1a')
              + gloss('M-24 -52 Q-12 -36 -8 -14', 5))
    flag = cutout(line('M0 0 L34 -84', '#8a5a3a', 7) + solid('M34 -84 L74 -56 L22 -50Z', PINK, 6, 4) + solid(oval(4, -8, 14), c, 6, 4), -16, -92, 82, 12)
    return Noise(cutout(feet(c) + solid(oval(0, -72, 72, 64), c) + gloss('M-52 -98 Q-42 -120 -20 -124'), -80, -144, 80, 8), (0, -76, .86, 'aloof'),
                 [Limb(cutout(funnel, -68, -108, 68, 8), (-14, -124), (22, 6), 2), Limb(flag, (66, -50), (-6, 24), 2, True)], 'hop')


@noise
def clock(c):
    """Makes cards wait."""
    gong = cutout(line('M0 0 V-20', dark(c, .6), 9) + solid('M-36 -18 A36 34 0 0 1 36 -18Z', BRASS, 7, 7) + circle(0, -56, 7, dark(BRASS, .4)), -42, -66, 42, 6)
    dial = (circle(0, -94, 64, dark(c, .4)) + circle(0, -93, 61, CREAM) + ''.join(circle(x, y - 93, 3.5, dark(c)) for x, y in (toward(i * 30, 53) for i in range(12)))
            + line('M0 -108 V-138 M0 -108 L17 -124', dark(c, .3), 6))
    return Noise(cutout(pair(line('M40 -36 L58 -6', dark(c, .6), 15)) + solid(oval(0, -94, 80), c) + dial, -88, -182, 88, 6), (0, -88, .72, 'cross'),
                 both_sides(gong, 40, -158, (-38, -24), 8), 'sway')


@noise
def drum(c):
    """Strikes again and again, and strikes back."""
    hoop = lambda y: line(f'M-78 {y} Q0 {y + 30} 78 {y}', dark(BRASS, .5), 17) + line(f'M-78 {y} Q0 {y + 30} 78 {y}', BRASS, 10)
    body = (solid('M-76 -140 H76 Q92 -84 76 -30 Q0 0 -76 -30Z', c, marks=pair(line('M80 -130 L62 -84 L80 -36', CREAM, 5)))
            + solid(oval(0, -142, 76, 24), CREAM, 7, 3) + hoop(-136) + hoop(-32))
    stick = cutout(line('M0 0 L8 -78', '#8a5a3a', 9) + solid(oval(9, -84, 17), '#ff6a7a', 6, 5) + solid(oval(0, 0, 15), c, 6, 4), -20, -108, 32, 20)
    return Noise(cutout(feet(c, 44) + body, -92, -172, 92, 8), (0, -84, .78, 'wild'),
                 [Limb(stick, (90, -104), (-10, 44), 4, True), Limb(stick, (-90, -104), (-44, 10), 4, True, True)], 'hop')


@noise
def mimic(c):
    """Looks like treasure."""
    straps = pair(box(52, -200, 18, 400, 0, BRASS))
    teeth = lambda y, way: ''.join(shape(f'M{x - 11} {y} h22 l-11 {way * 20}Z', WHITE, 3) for x in range(-66, 67, 33))
    body = (box(-78, -126, 156, 70, 12, MAW) + teeth(-66, -1) + solid('M-88 -68 H88 L80 -4 H-80Z', dark(c, .1), marks=straps + box(-90, -70, 180, 12, 0, BRASS))
            + solid('M-14 -84 Q14 -96 38 -82 Q46 -30 16 -28 Q-16 -30 -14 -84Z', TONGUE, 6, 6) + line('M13 -78 V-52', '#e0607f', 4) + teeth(-116, 1)
            + solid('M-90 -116 V-146 Q-88 -198 -44 -198 H44 Q88 -198 90 -146 V-116Z', c, marks=straps + box(-92, -128, 184, 12, 0, BRASS)))
    return Noise(cutout(body, -98, -206, 98, 4), (0, -166, .66, 'stern'), gait='hop')


# --- the great ones ---

@noise
def cloudking(c):
    puffs = oval(0, -170, 140, 104) + ''.join(oval(*spot) for spot in ((-120, -140, 58), (120, -140, 58), (-84, -224, 58), (84, -224, 58), (0, -244, 66),
                                                                       (-62, -92, 52), (62, -92, 52)))
    beard = solid(oval(0, -78, 40, 36) + oval(-40, -96, 30) + oval(40, -96, 30), WHITE, 7, 9)
    whiskers = pair(solid('M4 -140 Q40 -158 62 -134 Q80 -126 96 -146 Q92 -104 52 -110 Q24 -114 4 -140Z', WHITE, 7, 7))
    bolt = cutout(placed(solid(BOLT, WARM, 3.5, 4), 34, -62, 2.4, 12) + solid(oval(22, -10, 28), c, 8, 8), -22, -142, 92, 26)
    little_drum = lambda x, y: solid(oval(x, y, 27), '#f0705a', 7, 5) + circle(x, y, 18, CREAM) + placed(shape(BOLT, WARM_DARK), x, y, .45)
    drums = cutout(line('M-176 0 A176 176 0 0 1 176 0', dark(BRASS, .3), 10) + ''.join(little_drum(*toward(a, 176)) for a in (-155, -122, -58, -25)),
                   -196, -190, 196, 8)
    return Noise(cutout(solid(puffs, c, 10, 22) + gloss('M-118 -236 Q-106 -266 -76 -266', 10) + crown(0, -288, 1.1, -6) + beard + whiskers, -186, -376, 186, -34),
                 (0, -190, 1.45, 'stern'), [Limb(drums, (0, -176), (-5, 5)), *both_sides(bolt, 128, -84, (-12, 8), 2, True)], 'hover')


@noise
def octopus(c):
    def arm(path, cups):
        return line(path, dark(c, .6), 46) + line(path, c, 37) + ''.join(circle(x, y, 7, light(c, .65)) for x, y in cups)
    high = cutout(arm('M0 0 Q84 10 90 -60 Q92 -116 58 -112', ((50, 4), (80, -18), (94, -56), (88, -94))), -26, -140, 118, 28)
    low = cutout(arm('M0 0 Q20 58 70 50 Q104 42 92 16', ((22, 42), (54, 56), (88, 46))), -26, -26, 124, 78)
    hat = (solid('M-142 -246 Q-112 -262 -90 -316 Q0 -376 90 -316 Q112 -262 142 -246 Q0 -284 -142 -246Z', '#3f3a7c', 9)
           + line('M-132 -252 Q0 -290 132 -252', BRASS, 8) + placed(line('M-34 -22 L34 22 M34 -22 L-34 22', WHITE, 7) + shape(NOTE, '#3f3a7c', 12) + shape(NOTE, WHITE), 0, -312, .9))
    freckles = ''.join(circle(x, y, r, light(c, .4)) for x, y, r in ((84, -220, 13), (100, -190, 8), (-92, -206, 10)))
    neckcloth = solid('M-84 -84 Q0 -56 84 -84 Q60 -50 16 -46 L0 -22 L-16 -46 Q-60 -50 -84 -84Z', WHITE, 7, 6)
    return Noise(cutout(solid(oval(0, -176, 122, 112), c, 10, 22, freckles) + neckcloth + hat, -150, -356, 150, -14), (0, -172, 1.5, 'wild'),
                 [*both_sides(high, 84, -92, (-10, 10)), *both_sides(low, 68, -76, (10, -4), 2), *both_sides(low, 14, -72, (-12, -2))])


@noise
def owl(c):
    feathers = ''.join(line(f'M{x - 13} {y} q13 18 26 0', dark(c, .1), 5) for x, y in ((-40, -96), (0, -96), (40, -96), (-20, -66), (20, -66)))
    body = solid('M-116 -320 Q-70 -304 -50 -288 Q0 -300 50 -288 Q70 -304 116 -320 Q112 -270 116 -230 Q146 -20 0 -16 Q-146 -20 -116 -230 Q-112 -270 -116 -320Z',
                 c, 10, 22, ellipse(0, -70, 82, 72, light(c, .7)) + feathers + shape(oval(-46, -208, 60) + oval(46, -208, 60), light(c, .8)))
    pearls = ''.join(circle(x, -128 - x * x / 300, 8, WHITE) for x in range(-90, 91, 18)) + placed(solid(MOON, BRASS, 6, 4), 0, -112, .8)
    wing = cutout(solid('M0 -20 Q70 -70 112 -50 Q116 -10 100 6 Q108 44 80 52 Q82 90 52 92 Q44 126 14 112 Q-12 60 0 -20Z', dark(c, .3), 9, 14,
                        ''.join(star(x, y, r, LEMON) for x, y, r in ((76, -24, 13), (46, 20, 9), (74, 26, 6), (32, 74, 11)))), -12, -64, 122, 126)
    return Noise(cutout(pair(solid(oval(44, -12, 30, 13), BRASS, 7, 4)) + body + pearls + crown(0, -286, .85), -134, -358, 134, 8), (0, -210, 1.5, 'proud'),
                 [*both_sides(wing, 90, -176, (-10, 12)), Limb(around(solid('M0 -14 L13 -2 L0 18 L-13 -2Z', BRASS, 6, 4), 20, 24), (0, -190), (0, 0), front=True)])


@noise
def dragon(c):
    wing = cutout(solid('M0 0 Q20 -120 120 -130 Q104 -96 122 -60 Q92 -66 86 -24 Q58 -40 44 8Z', dark(c, .28), 9,
                        marks=line('M8 -4 L116 -126 M10 -2 L116 -62 M12 0 L84 -28', light(c, .2), 4)), -8, -138, 130, 16)
    tail = cutout(solid('M0 -30 Q70 -10 92 -70 Q110 30 0 22Z', c, 9) + placed(solid(FLAME, '#ff8a3d', 5, 6), 94, -88), -8, -124, 126, 30)
    belly = ellipse(0, -64, 62, 62, CREAM) + line('M-56 -88 H56 M-60 -60 H60 M-50 -32 H50', '#ecd3a4', 5)
    horns = pair(solid('M44 -292 Q60 -340 100 -352 Q96 -310 84 -272Z', CREAM, 8, 8)) + solid('M-22 -300 L0 -338 L22 -300Z', BRASS)
    return Noise(cutout(horns + solid(oval(0, -88, 98, 82), c, 10, 18, belly) + pair(solid(oval(66, -16, 40, 19), c, 9, 6)) + solid(oval(0, -222, 116, 88), c, 10, 18)
                        + gloss('M-88 -254 Q-72 -288 -36 -294', 10), -126, -360, 126, 10), (0, -228, 1.4, 'cross'),
                 [*both_sides(wing, 76, -130, (-14, 8), 2), Limb(tail, (80, -40)), *both_sides(fist(c, 24, 24), 72, -110, (-20, 14), 2, True)])


@noise
def whale(c):
    belly = ellipse(0, -30, 170, 74, CREAM) + ''.join(line(f'M{x} -96 Q{x * 1.1} -60 {x * .8} -30', '#e4cfae', 5) for x in range(-100, 101, 40))
    fin = cutout(solid('M0 -22 Q56 -20 72 34 Q20 44 0 20Z', dark(c, .15), 9), -8, -30, 80, 46)
    tail = cutout(solid('M-20 0 Q10 -40 4 -76 Q-40 -84 -44 -126 Q0 -126 22 -100 Q42 -130 84 -122 Q76 -80 40 -74 Q52 -10 20 36Z', dark(c, .1), 9), -52, -134, 92, 44)
    spout = cutout(solid('M-8 0 Q-10 -46 -34 -50 A22 22 0 1 1 -16 -80 A24 24 0 0 1 22 -80 A22 22 0 1 1 36 -50 Q10 -46 8 0Z', '#a9ecff', 7, 8), -64, -104, 68, 6)
    return Noise(cutout(solid('M-160 -130 Q-160 -274 0 -274 Q160 -274 160 -130 Q156 -30 0 -30 Q-156 -30 -160 -130Z', c, 10, 20, belly)
                        + gloss('M-124 -196 Q-104 -242 -56 -250', 11) + crown(-84, -250, .7, -24), -168, -320, 168, -22), (0, -170, 1.55, 'aloof'),
                 [Limb(tail, (118, -190), (-18, -2)), Limb(spout, (0, -268), (-7, 7), 2), *both_sides(fin, 134, -100, (-14, 18))], 'hover')


STEEL = '#c3cdea'


def robot_trunk(c, more=''):
    speakers = pair(circle(46, -92, 34, INK) + circle(46, -92, 24, DUSK) + circle(46, -92, 10, BRASS))
    head = solid('M-100 -306 H100 Q116 -306 116 -290 V-176 Q116 -160 100 -160 H-100 Q-116 -160 -116 -176 V-290 Q-116 -306 -100 -306Z', c, 10, 14)
    aerial = cutout(line('M0 0 V-40', dark(STEEL, .6), 9) + solid(oval(0, -48, 15), '#ff5470', 7, 5), -22, -70, 22, 6)
    return Noise(cutout(more + pair(solid('M22 -44 H84 L94 -4 H16Z', STEEL, 9, 8)) + solid('M-92 -156 H92 L100 -38 H-100Z', dark(c, .12), 10, 12, speakers)
                        + pair(solid('M112 -262 H134 V-204 H112Z', STEEL)) + head + box(-96, -288, 192, 112, 18, dark(c, .5)) + box(-91, -283, 182, 102, 14, '#e2fbff'),
                        -142, -314, 142, 4), (0, -244, 1.15, 'wild'), both_sides(aerial, 44, -304, (-26, -10), 4))


def hose(path, width):
    return line(path, dark(STEEL, .6), width) + line(path, STEEL, width - 9, f'stroke-dasharray="1 {width / 2 + 1:g}"')


@noise
def robot(c):
    claw = cutout(hose('M0 0 Q56 0 62 -50', 28) + solid('M62 -44 A36 36 0 0 1 42 -112 L54 -82 H72 L84 -112 A36 36 0 0 1 62 -44Z', BRASS, 8, 7), -18, -120, 108, 18)
    trunk = robot_trunk(c)
    return dataclasses.replace(trunk, limbs=[*both_sides(claw, 96, -112, (-18, 8), 2), *trunk.limbs], gait='hop')


def robot_parts(c):
    """In a raid it fights as three, each with its depth. A hose ends behind the trunk, however near the screen's shape puts them."""
    def arm(side):
        pincer = cutout(solid('M-6 14 Q74 4 62 -72 Q54 -108 14 -122 L22 -88 L6 -78 L20 -60 L2 -48 Q14 -24 -6 -16Z', BRASS, 9, 10), -16, -132, 78, 24)
        wrist = (solid('M-44 -172 H44 L52 -140 H-52Z', STEEL, 8, 6) + solid('M-48 -150 H48 Q68 -150 68 -130 V-56 Q68 -36 48 -36 H-48 Q-68 -36 -68 -56 V-130 Q-68 -150 -48 -150Z', c, 9, 12)
                 + box(-58, -138, 116, 80, 14, dark(c, .5)) + box(-54, -134, 108, 72, 11, '#e2fbff'))
        reach = -side * 200
        return Noise(cutout(hose(f'M0 -70 C{-side * 90} -14 {-side * 104} -104 {reach} -104', 38) + wrist, min(reach - 22, -78), -182, max(reach + 22, 78), 0),
                     (0, -108, .72, 'stern'), both_sides(pincer, 12, -168, (-20, 4), 2), shadow=130)
    return {'left': (arm(-1), 40), 'core': (robot_trunk(c, pair(solid(oval(98, -104, 32), BRASS, 8, 8))), 20), 'right': (arm(1), 40)}


@noise
def cake(c):
    def tier(half, top, bottom):
        drips = f'M{-half - 4} {top - 6} H{half + 4} V{top + 14}' + ''.join(f'q{-half / 6:g} {44 if i % 2 else 26} {-(half + 4) / 3:g} 0' for i in range(6)) + 'Z'
        return solid(f'M{-half} {top} H{half} V{bottom} Q0 {bottom + 22} {-half} {bottom}Z', c, 10, 12) + solid(drips, CREAM, 7, 6)
    berries = ''.join(solid(f'M{x - 16} {y} Q{x - 16} {y - 30} {x} {y - 36} Q{x + 16} {y - 30} {x + 16} {y}Z', '#ff5470', 6, 6)
                      for x, y in ((-118, -190), (118, -190), (-58, -278), (58, -278)))
    candle = cutout(solid('M-9 0 V-46 H9 V0Z', CYAN, 6, 2) + placed(solid(FLAME, '#ffa23d', 6, 6), 0, -68, .7), -24, -96, 24, 6)
    fork = cutout(line('M24 30 L44 -110 M24 -150 L22 -116 Q44 -96 66 -110 L74 -144 M49 -148 L44 -110', '#8793bd', 10) + solid(oval(28, -4, 24), CREAM, 8, 6), -4, -158, 82, 38)
    return Noise(cutout(solid(oval(0, -18, 172, 22), WHITE, 8, 7) + tier(84, -272, -190) + tier(140, -184, -30) + berries, -180, -322, 180, 12), (0, -108, 1.3, 'cheeky'),
                 [Limb(candle, (0, -276), (-6, 6), 2), *both_sides(fork, 124, -86, (-10, 8), 2, True)])


# --- how they move ---

GAITS = {
    'breathe': {'scale': swing((1, 1), (1.05, .94), BEAT, 2)},
    'sway': {'rotation': swing(-5, 5, BEAT), 'scale': swing((1, 1), (1.03, .96), BEAT, 2)},
    'hover': {'pos': swing((0, 0), (0, .16), BEAT), 'rotation': keys((0, 0), (.4, 3, 'quadOut'), (1.2, -3, 'quadInOut'), (BEAT, 0, 'quadIn'))},
    'shiver': {'pos': swing((-.018, 0), (.018, 0), BEAT, 12)},
    'hop': {'pos': '0: 0 0; .2: 0 0; .4: 0 .16 quadOut; .6: 0 0 quadIn; 1: 0 0; 1.2: 0 .16 quadOut; 1.4: 0 0 quadIn; 1.6: 0 0',
            'scale': '0: 1 1; .15: 1.07 .92; .32: .96 1.05; .58: 1 1; .66: 1.06 .93; .8: 1 1; .95: 1.07 .92; 1.12: .96 1.05; 1.38: 1 1; 1.46: 1.06 .93; 1.6: 1 1'},
}
RULES = '''<trigger name="Attack"/><trigger name="Damage"/><trigger name="Death"/><float name="Hp" value="1"/>
<state name="Enter" clip="@Enter">{0}<to state="Stand"/></state>
<state name="Stand" clip="@Stand">{0}<to state="Tired" when="Hp below 0.3"/></state>
<state name="Tired" clip="@Tired" speed="0.6">{0}<to state="Stand" when="Hp above 0.3"/></state>
<state name="Attack" clip="@Attack">{0}<to state="Stand" fade="0.1"/></state>
<state name="Hit" clip="@Hit">{0}<to state="Stand" when="end and Hp above 0" fade="0.1"/></state>
<state name="Fall" clip="@Fall"/>
<any><to state="Fall" when="Death"/></any>'''.format('<to state="Hit" when="Damage"/><to state="Attack" when="Attack"/>')


def wearing(mood):
    return {name: {'active': f'0: {spelled(name == mood)}'} for name in MOODS}


def standing(one, mood):
    tracks = {'Gait': GAITS[one.gait]} | wearing(mood)
    tracks |= {f'Limb{i}': {'rotation': swing(*limb.angles, BEAT, limb.times)} for i, limb in enumerate(one.limbs)}
    if mood == 'Sulk':
        tracks |= {'Sulk': {'active': '0: true; 1.3: false; 1.42: true'}, 'Blink': {'active': '0: false; 1.3: true; 1.42: false'}}
    return clip(tracks, BEAT, loop=True)


def figure(one, size, y, depth=0):
    def limbs(front):
        return [sprite(limb.image, name=f'Limb{i}', pos=(limb.at[0] / 100, -limb.at[1] / 100), flip_x=limb.mirrored, rotation=limb.angles[0])
                for i, limb in enumerate(one.limbs) if limb.front == front]
    x, down, large, temper = one.face
    faces = [sprite(face(mood, temper), name=mood, pos=(x / 100, -down / 100), scale=large, active=mood == 'Sulk') for mood in MOODS]
    shadow = sprite(SHADOW, name='Shadow', scale=(one.shadow or one.body['width']) / 150)
    return group(shadow, group(group(limbs(False), sprite(one.body, name='Body'), faces, limbs(True), name='Gait'), name='Act'),
                 pos=(0, y, depth), scale=(size, size, 1))


def battle_model(one, color, great, depth):
    end = 1.1 if great else .3  # of its tumbling
    tumble = swing(-9, 9, end, 6) if great else '0: 0; .3: -25'
    bliss = group(flash(GLOW, LEMON, 4, 0, .5), fling([PUFF], 8, 1.2, 1.3, lasts=.5, spin=40, color=light(color, .6)), fling(STARS, 6, 1.7, .6, seed=2),
                  popping(GLAD_NOTE, 1, 0, .62).moves(pos='0: 0 0; .62: 0 1.1 quadOut', rotation=swing(-14, 14, .62, 2)),
                  name='Bliss', active=False, pos=(0, .9 if great else .1), scale=1.7 if great else 1).plays()
    hidden = {'Shadow': {'active': f'0: true; {end}: false'}, 'Bliss': {'active': f'0: false; {end}: true'}}
    stings = {'Body': {'color': '0: #ff7a8a; .08: #ffffff; .14: #ff9aa6; .3: #ffffff'}}
    return group(group(figure(one, 1., -.8, depth), bliss, name='PositionSizeChange')).obeys(
        RULES, Stand=standing(one, 'Sulk'), Tired=standing(one, 'Tired'),
        Enter=clip(wearing('Shout') | {'Act': {'pos': '0: 0 1.6; .22: 0 0 quadIn', 'scale': '0: .2 .4; .2: .9 1.15; .3: 1.2 .78 quadOut; .5: 1 1 quadInOut'}}, .8),
        Attack=clip(wearing('Shout') | {'Act': {'pos': '0: 0 0; .07: 0 .25 quadOut; .17: 0 -.45 quadIn; .32: 0 -.4; .55: 0 0 quadInOut',
                                                'scale': '0: 1 1; .07: .88 1.14; .17: 1.32 1.24; .32: 1.28 1.28; .55: 1 1 quadInOut'}}),
        Hit=clip(wearing('Hurt') | stings | {'Act': {'scale': '0: 1.25 .74; .12: .88 1.14 quadOut; .26: 1.06 .95 quadInOut; .4: 1 1 quadInOut',
                                                     'rotation': '0: 0; .1: -11 quadOut; .4: 0 quadInOut'}}, .52),
        Fall=clip(wearing('Hurt') | hidden | {'Act': {'rotation': tumble, 'scale': keys((0, 1, 1), (end - .16, 1.12, .86), (end - .03, 1.25, 1.3, 'quadIn'), (end, 0, 0))}},
                  end + .65))


def board_model(one, great):
    return group(group(figure(one, .62 if great else .78, -.5), name='PositionSizeChange')).obeys(
        '<state name="Stand" clip="@Stand"/>', Stand=standing(one, 'Sulk'))


@bundled
def enemies():
    for name, draw in shapes.items():
        kit = Kit(f'enemy_{name}', 1.3)
        for attribute, color in enumerate(COLORS, 1):
            one = draw(color)
            great = one.body['height'] > 280
            # A great one stands behind its helpers; the game flattens all depth to a hundredth.
            kit.template(f'{name}_{attribute}', battle_model(one, color, great, 20 if great else 0))
            kit.template(f'{name}_{attribute}_Map', board_model(one, great))
            for part, (piece, depth) in (robot_parts(color) if draw is robot else {}).items():
                kit.template(f'{name}_{part}_{attribute}', battle_model(piece, color, part == 'core', depth))
        yield from kit
