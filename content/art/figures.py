"""The cast. A figure is put together from parts that hang on joints, so that it can take poses, show moods, change clothes and be
cut up for animation. Its head is centred on 0,0 with a radius of 70, its feet stand at about y 190; it is some 200 wide."""
import dataclasses
import math

from .look import *

SKIN, SKIN_SHADE, BLUSH, LINE = '#ffe3cf', '#f5bfa6', '#ff9c93', '#3b3058'


@dataclasses.dataclass(frozen=True)
class Character:
    hair: str
    hair_shade: str
    dress: str
    accent: str


CAST = {
    'Noza': Character('#ffc94a', '#eea62c', '#ff8a5c', '#fff0b8'),
    'Juv': Character('#55cdee', '#2fa9d2', '#4f7df0', '#ffffff'),
    'Vyx': Character('#ff7fae', '#e85a90', '#a458d6', '#ffd1e3'),
    'Nirel': Character('#6fd39a', '#45b079', '#f4b93f', '#f7f3a8'),
    'Borun': Character('#f5805a', '#d95f3b', '#3fb7a5', '#fff4c2'),
    'Sadia': Character('#9a86f2', '#7762d6', '#f06c9b', '#fff4c2'),
}

# --- hair ---

def both(draw):
    """The same on the left and on the right; `draw` gets -1 and 1."""
    return draw(-1) + draw(1)


def mirrored(body):
    """The drawing of the right side on both."""
    return body + f'<g transform="scale(-1 1)">{body}</g>'


BACK_HAIR = {
    'Noza': lambda c: both(lambda side: (
        circle(side * 64, -50, 31, c.hair_shade) + circle(side * 66, -55, 25, c.hair)
        + line(f'M{side * 66 - 12} -58 Q{side * 66 - 8} -70 {side * 66 + 4} -71', '#fff', 5, 'opacity=".5"'))),
    'Juv': lambda c: shape('M-74 -10 Q-94 62 -52 76 Q-30 82 -20 70 L20 70 Q30 82 52 76 Q94 62 74 -10Z', c.hair_shade),
    'Vyx': lambda c: mirrored(
        shape('M58 -34 Q130 -42 114 78 Q104 70 98 72 Q92 84 84 82 Q88 50 66 8Z', c.hair)
        + shape('M62 -18 Q106 0 112 76 Q104 70 98 72 Q92 84 84 82 Q88 50 66 8Z', c.hair_shade)),
    'Nirel': lambda c: (
        shape('M-76 -8 Q-100 30 -80 60 Q-98 88 -70 116 Q-40 130 0 118 Q40 130 70 116 Q98 88 80 60 Q100 30 76 -8Z', c.hair_shade)
        + mirrored(line('M70 40 Q60 70 72 92 M48 80 Q44 100 50 112', dark(c.hair_shade, .12), 4))),
    'Borun': lambda c: shape(
        'M-80 18 L-96 -12 L-78 -20 L-86 -58 L-56 -54 L-44 -92 L-16 -74 L6 -104 L26 -74 L56 -86 L58 -52 L88 -52 L78 -20 L96 -8 '
        'L80 18Z', c.hair_shade, 6),
    'Sadia': lambda c: (
        shape('M-78 -10 L-84 112 Q-62 124 -40 108 L40 108 Q62 124 84 112 L78 -10Z', c.hair_shade)
        + mirrored(line('M64 40 L68 108', dark(c.hair_shade, .12), 4))),
}
FRINGE = {
    'Noza': 'M-74 -2 Q-72 -78 0 -78 Q72 -78 74 -2 Q56 -14 50 -34 Q20 -18 -8 -40 Q-30 -16 -54 -28 Q-60 -10 -74 -2Z',
    'Juv': 'M-76 16 Q-82 -80 0 -80 Q82 -80 76 16 Q62 6 58 -22 Q0 -30 -58 -22 Q-62 6 -76 16Z',
    'Vyx': 'M-74 6 Q-76 -80 0 -80 Q76 -80 74 6 Q58 -8 54 -30 L26 -16 L18 -38 L-6 -14 L-20 -38 L-40 -16 L-54 -32 Q-58 -8 -74 6Z',
    'Nirel': 'M-76 14 Q-80 -80 0 -80 Q80 -80 76 14 Q60 0 62 -22 Q34 -16 10 -48 Q-16 -14 -58 -20 Q-62 0 -76 14Z',
    'Borun': 'M-74 0 Q-72 -76 0 -76 Q72 -76 74 0 L58 -30 L46 -12 L30 -40 L12 -16 L-4 -44 L-22 -16 L-36 -40 L-52 -12 L-58 -30Z',
    'Sadia': 'M-76 40 Q-84 -80 0 -80 Q84 -80 76 40 Q68 44 60 40 L58 -24 Q0 -32 -58 -24 L-60 40 Q-68 44 -76 40Z',
}
STRANDS = {
    'Noza': 'M-8 -40 Q-4 -58 6 -68 M-54 -28 Q-52 -44 -42 -56',
    'Juv': 'M-22 -27 Q-22 -46 -14 -60 M22 -27 Q22 -44 16 -56',
    'Vyx': 'M-20 -38 L-17 -52 M18 -38 L16 -54',
    'Nirel': 'M10 -48 Q10 -62 4 -72 M40 -25 Q30 -36 24 -48',
    'Borun': 'M-4 -44 L-2 -54 M30 -40 L27 -50',
    'Sadia': 'M-28 -27 V-50 M0 -29 V-52 M28 -27 V-50',
}
MOON = 'M0 0 a21 21 0 1 0 26 -20 a16 16 0 1 1 -26 20Z'
PINS = {
    'Noza': lambda c: star(48, -44, 17, '#e0921b') + star(48, -46, 15, c.accent),
    'Juv': lambda c: (
        shape('M-4 -74 Q-10 -112 28 -118 Q12 -100 16 -76Z', c.hair, 4)
        + line('M3 -82 Q3 -99 14 -107', '#fff', 4, 'opacity=".5"')),
    'Vyx': lambda c: both(lambda side: (
        circle(side * 61, -32, 13, c.hair_shade) + circle(side * 61, -35, 12, c.accent)
        + circle(side * 61 - 4, -39, 3.5, '#fff'))),
    'Nirel': lambda c: (
        shape('M40 -57 Q62 -89 88 -70 Q74 -42 40 -57Z', '#8fc46a') + shape('M40 -60 Q62 -90 86 -72 Q72 -46 40 -60Z', c.accent)
        + line('M45 -60 L75 -71', '#8fc46a', 3.5)),
    'Borun': lambda c: (
        shape('M-72 -18 Q0 -50 72 -18 L71 -36 Q0 -68 -71 -36Z', c.accent)
        + shape('M-72 -18 Q0 -50 72 -18 L72 -23 Q0 -55 -72 -23Z', '#e5cf8b') + star(0, -47, 9, c.hair)),
    'Sadia': lambda c: placed(shape(MOON, '#5b48b5'), -58, -45) + placed(shape(MOON, c.accent), -58, -50),
}

# --- face ---


def eye(character, x, kind):
    """One eye, x from the middle of the face."""
    side = 1 if x > 0 else -1
    if kind == 'happy':
        return line(f'M{x - 12} 17 Q{x} 1 {x + 12} 17', LINE, 5.5)
    if kind == 'closed':
        return line(f'M{x - 12} 12 Q{x} 23 {x + 12} 12', LINE, 5) + line(f'M{x + side * 12} 12 L{x + side * 16} 9', LINE, 3.5)
    if kind == 'tight':
        return line(f'M{x + side * 10} 3 L{x - side * 8} 12 L{x + side * 10} 21', LINE, 5.5)
    if kind == 'wide':
        return (ellipse(x, 12, 13, 17, '#fff', more=f'stroke="{LINE}" stroke-width="4.5"') + circle(x, 13, 5.5, LINE))
    deep, glow = dark(character.hair_shade, .72), light(character.hair, .25)
    shine = star(x - 3, 7, 7.5, '#fff6c9') if kind == 'shining' else circle(x - 4, 5.5, 5, '#fff')
    ball = (ellipse(x, 12, 11.5, 16.5, deep) + ellipse(x, 18.5, 8.5, 9.5, character.hair_shade) + ellipse(x, 22, 6, 5.5, glow)
            + shine + circle(x + 4.5, 20, 2.5, '#fff'))
    lash = line(f'M{x - side * 11} 1.5 Q{x} -9 {x + side * 13} 3 L{x + side * 16.5} 1', LINE, 4)
    if kind == 'half':
        return ball + shape(f'M{x - 15} -8 H{x + 15} V8 H{x - 15}Z', SKIN) + line(f'M{x - 13} 8 H{x + 13}', LINE, 4.5)
    return ball + lash


# height, how far they fall toward the nose, bend
BROWS = {'calm': (-17, 0, -1), 'up': (-23, 0, -2), 'angry': (-14, 7, 0), 'sad': (-18, -7, 0)}


def brows(character, kind):
    height, lower, bend = BROWS[kind]
    color = character.hair_shade if kind == 'calm' else dark(character.hair_shade, .35)
    return mirrored(line(f'M37 {height - lower / 2 + 1} Q28 {height - 4 + bend} 18 {height + lower}', color, 4.5))


MOUTHS = {
    'smile': line('M-9 37 Q0 45 9 37', '#b23a55', 4.5),
    'grin': shape('M-10 35 Q0 38 10 35 Q8 47 0 47 Q-8 47 -10 35Z', '#c93f5c',
                  more='stroke="#b23a55" stroke-width="3" stroke-linejoin="round"'),
    'laugh': shape('M-15 33 Q0 36 15 33 Q14 54 0 54 Q-14 54 -15 33Z', '#a92f4e', 3)
    + shape('M-9 49 Q0 41 9 49 Q5 54 0 54 Q-5 54 -9 49Z', '#ff8fa0')
    + shape('M-12 34.5 Q0 37.5 12 34.5 L11 38.5 Q0 41 -11 38.5Z', '#fff'),
    'oh': ellipse(0, 42, 6, 8, '#a92f4e') + ellipse(0, 46, 4, 3, '#ff8fa0'),
    'frown': line('M-9 43 Q0 34 9 43', '#b23a55', 4.5),
    'cat': line('M-12 36 Q-7 44 0 37.5 Q7 44 12 36', '#b23a55', 4),
    'flat': line('M-7 40 H7', '#b23a55', 4.5),
    'cry': shape('M-13 49 Q-11 34 0 34 Q11 34 13 49 Q0 44 -13 49Z', '#a92f4e', 3),
    'teeth': '<rect x="-12" y="34" width="24" height="12" rx="5" fill="#fff" stroke="#b23a55" stroke-width="3.5"/>'
    + line('M-11 40 H11', '#b23a55', 2.5),
}
DROP = shape('M0 -11 Q8 0 8 5 A8 8 0 0 1 -8 5 Q-8 0 0 -11Z', '#7fd6f7') + circle(-2.5, 3, 2.2, '#fff')
EXTRAS = {
    'tears': both(lambda side: placed(DROP, side * 40, 40)),
    'sweat': placed(DROP, 57, -22, 1.2),
    'blush': both(lambda side: placed(line('M-8 4 L-4 -3 M0 4 L4 -3 M8 4 L12 -3', '#f26a75', 3), side * 44 - 2, 32)),
    'vein': line('M44 -60 Q52 -56 50 -48 M64 -60 Q56 -56 58 -48 M44 -38 Q52 -42 50 -48 M64 -38 Q56 -42 58 -48', '#e8455f', 4.5),
    'sleep': writing(76, -66, 'z', 34, '#fff') + writing(96, -92, 'z', 24, '#fff'),
    '': '',
}
# left eye, right eye, brows, mouth, more
MOODS = {
    'calm': ('open', 'open', 'calm', 'smile', ''),
    'smile': ('open', 'open', 'calm', 'grin', ''),
    'laugh': ('happy', 'happy', 'up', 'laugh', ''),
    'blink': ('closed', 'closed', 'calm', 'grin', ''),
    'wink': ('open', 'happy', 'up', 'cat', ''),
    'shining': ('shining', 'shining', 'up', 'laugh', ''),
    'surprise': ('wide', 'wide', 'up', 'oh', 'sweat'),
    'angry': ('open', 'open', 'angry', 'frown', 'vein'),
    'determined': ('open', 'open', 'angry', 'grin', ''),
    'sad': ('open', 'open', 'sad', 'frown', ''),
    'cry': ('closed', 'closed', 'sad', 'cry', 'tears'),
    'shy': ('open', 'open', 'sad', 'cat', 'blush'),
    'sleep': ('closed', 'closed', 'calm', 'oh', 'sleep'),
    'hurt': ('tight', 'tight', 'sad', 'teeth', ''),
    'bored': ('half', 'half', 'calm', 'flat', ''),
}


def bare_face(name):
    """Skin, with the shadow that the fringe throws."""
    skin = ellipse(0, 8, 68, 64, SKIN)
    return (skin + within(skin, placed(shape(FRINGE[name], SKIN_SHADE, more='opacity=".75"'), 0, 7), 'face')
            + both(lambda side: ellipse(side * 45, 32, 11.5, 7, BLUSH, 'opacity=".6"')))


def face(name, mood='calm'):
    c = CAST[name]
    left, right, _, mouth, _ = MOODS[mood]
    return bare_face(name) + eye(c, -27, left) + eye(c, 27, right) + MOUTHS[mouth]


def fringe(name):
    c = CAST[name]
    return (shape(FRINGE[name], c.hair, 3) + line(STRANDS[name], c.hair_shade, 3.5)
            + line('M-50 -50 Q-28 -70 6 -68', '#fff', 7, 'opacity=".55"'))


def front_hair(name, mood='calm'):
    c = CAST[name]
    return fringe(name) + PINS[name](c) + brows(c, MOODS[mood][2]) + EXTRAS[MOODS[mood][4]]


# --- clothes ---

LEAF, LEATHER = '#8fc46a', '#8a5a3a'


def dress(color, hem):
    return (shape('M-31 64 Q0 78 31 64 L60 146 Q0 168 -60 146Z', color, 3)
            + shape('M-55 132 Q0 152 55 132 L60 146 Q0 168 -60 146Z', hem, 3))


def folds(color):
    return mirrored(line('M20 112 L30 150', dark(color, .18), 3.5))


def bow(y):
    return mirrored(shape(f'M0 {y} L17 {y - 9} V{y + 11}Z', PINK, 4)) + circle(0, y + 1, 5, '#d1497a')


def frill(width, y, color):
    """A strip with a wavy lower edge."""
    wave = (width + 4) / 5
    waves = ''.join(f'q{-wave:.1f} 12 {-2 * wave:.1f} {rise}' for rise in (3, 3, 0, -3, -3))
    return shape(f'M{-width} {y} Q0 {y + 19} {width} {y} L{width + 4} {y + 13} {waves}Z', color)


CLOTHES = {
    'Noza': lambda c: (
        dress(c.dress, light(c.dress, .5)) + folds(c.dress) + shape('M-27 67 L0 90 L27 67 L15 106 L0 91 L-15 106Z', '#fff', 3)
        + star(0, 94, 10, '#c97a12') + star(0, 92.5, 9, WARM)),
    'Juv': lambda c: (
        dress(c.dress, c.dress) + folds(c.dress) + line('M-56 135 Q0 155 56 135 M-58 143 Q0 163 58 143', '#fff', 3)
        + shape('M-33 65 Q0 80 33 65 L38 96 L0 108 L-38 96Z', '#fff', 3) + line('M-32 92 L0 102 L32 92', c.dress, 3) + bow(98)),
    'Vyx': lambda c: (
        dress(c.dress, light(c.dress, .3)) + frill(54, 133, c.accent) + frill(46, 112, light(c.dress, .45))
        + line('M-38 100 Q0 114 38 100', c.accent, 9) + bow(108) + shape('M-24 69 Q0 96 24 69', '#fff')),
    'Nirel': lambda c: (
        ''.join(placed(shape('M0 0 Q16 12 2 36 Q-14 18 0 0Z', LEAF), x, 128) for x in (-44, -22, 0, 22, 44))
        + shape('M-31 64 Q0 78 31 64 L56 136 L42 146 L28 139 L14 150 L0 141 L-14 150 L-28 139 L-42 146 L-56 136Z', c.dress, 3)
        + line('M-39 104 Q0 118 39 104', LEATHER, 7) + circle(0, 111, 7, '#fff0a8')
        + shape('M-27 66 Q0 92 27 66 L31 76 Q0 104 -31 76Z', LEAF)),
    'Borun': lambda c: (
        shape('M-36 118 H36 L38 154 Q20 160 4 154 L0 140 L-4 154 Q-20 160 -38 154Z', '#5b5aa8', 3)
        + shape('M-31 64 Q0 78 31 64 L42 130 Q0 144 -42 130Z', c.dress, 3)
        + line('M-40 118 Q0 132 40 118', LEATHER, 8) + box(-8, 118, 16, 14, 4, WARM)
        + shape('M-34 64 Q0 92 34 64 Q38 76 30 82 Q0 100 -30 82 Q-38 76 -34 64Z', '#ff6b5e')
        + shape('M14 84 L34 80 L38 112 L22 110Z', '#e04e48', 3)),
    'Sadia': lambda c: (
        shape('M-31 64 Q0 78 31 64 Q42 118 66 158 Q0 178 -66 158 Q-42 118 -31 64Z', c.dress, 3)
        + shape('M0 76 L20 162 Q0 166 -20 162Z', '#ffd9e6') + line('M-62 152 Q0 172 62 152', '#ffe9a8', 4.5)
        + shape('M-28 66 Q0 94 28 66 L34 84 Q0 108 -34 84Z', '#6a55c4') + placed(shape(MOON, '#fff0a8'), -6, 95, .48)),
}
SHOES = {'Noza': '#b5473a', 'Juv': '#2f3f92', 'Vyx': '#7a3aa8', 'Nirel': '#8a5a3a', 'Borun': '#8a4a34', 'Sadia': '#6a55c4'}

# --- limbs and poses ---

SHOULDER, HIP = (35, 83), (20, 140)
UPPER, LOWER = 25, 25  # lengths of the arm's halves


def bare_arm(path, hand_x, hand_y):
    return line(path, SKIN_SHADE, 18) + line(path, SKIN, 16) + circle(hand_x, hand_y, 10, SKIN)


def sleeve(name, path, side):
    color = '#6a55c4' if name == 'Sadia' else CAST[name].dress
    return line(path, dark(color, .12), 26) + placed(line(path, color, 23), -side * .5, -.8)


def arm(name, side, raised, bent):
    """Angles in degrees: raised 0 hangs down, 90 points outward; bent turns the lower half further."""
    x, y = side * SHOULDER[0], SHOULDER[1]
    a, b = math.radians(raised), math.radians(raised + bent)
    ex, ey = x + side * UPPER * math.sin(a), y + UPPER * math.cos(a)
    hx, hy = ex + side * LOWER * math.sin(b), ey + LOWER * math.cos(b)
    whole = f'M{x} {y} Q{ex:.1f} {ey:.1f} {hx:.1f} {hy:.1f}'
    upper = f'M{x} {y} L{x + (ex - x) * .55:.1f} {y + (ey - y) * .55:.1f}'
    return bare_arm(whole, hx, hy) + sleeve(name, upper, side)


def bare_leg(name, side):
    """With sock and shoe, hanging from 0,0."""
    shoe = 'M-13 34 H13 Q20 52 14 52 H-14 Q-20 52 -13 34Z'
    return (line('M0 0 V32', SKIN_SHADE, 20) + line('M-1.5 0 V32', SKIN, 16) + line('M0 26 V32', '#fff', 20)
            + placed(shape(shoe, SHOES[name]) + line('M-7 40 H1', '#fff', 3, 'opacity=".5"'), side * 3))


def leg(name, side, swing=0):
    return placed(bare_leg(name, side), side * HIP[0], HIP[1], turn=-side * swing)


def neck():
    return shape('M-12 60 H12 V76 H-12Z', SKIN_SHADE)


@dataclasses.dataclass(frozen=True)
class Pose:
    left: tuple = (46, -14)  # arms: raised, bent
    right: tuple = (46, -14)
    legs: tuple = (0, 0)
    lean: float = 0          # of the whole figure
    nod: float = 0           # of the head
    lift: float = 0          # above the ground
    before: str = ''         # arms in front of the body: "left", "right", "both"
    over: str = ''           # and of the head


POSES = {
    'stand': Pose(),
    'wave': Pose(right=(88, 78), nod=3),
    'cheer': Pose((128, 20), (128, 20), (6, 6), lift=12),
    'point': Pose((20, -70), (95, 4), nod=-3, before='left'),
    'think': Pose((44, -110), (52, 158), nod=5, before='left', over='right'),
    'hips': Pose((58, -118), (58, -118), before='both'),
    'walk': Pose((62, -16), (30, 20), (18, -14), lean=3),
    'fight': Pose((70, -60), (100, -20), (14, 14), lean=-5, nod=3),
    'fall': Pose((120, -30), (75, 40), (20, 4), lean=-10, nod=-6, lift=6),
    'sad': Pose((38, -22), (38, -22), nod=8),
}


def head(name, mood='calm'):
    return face(name, mood) + front_hair(name, mood)


def figure(name, pose='stand', mood='calm'):
    """The whole character, standing at y 190."""
    p = POSES[pose]
    arms = {'left': arm(name, -1, *p.left), 'right': arm(name, 1, *p.right)}
    before = [side for side in arms if p.before in (side, 'both')]
    behind = [side for side in arms if side not in before and side != p.over]
    turn = f'rotate({p.nod:g} 0 66)'
    return (f'<g transform="translate(0 {-p.lift:g}) rotate({p.lean:g} 0 190)">'
            f'<g transform="{turn}">{BACK_HAIR[name](CAST[name])}</g>'
            + ''.join(arms[side] for side in behind) + leg(name, -1, p.legs[0]) + leg(name, 1, p.legs[1])
            + neck() + CLOTHES[name](CAST[name]) + ''.join(arms[side] for side in before)
            + f'<g transform="{turn}">{head(name, mood)}</g>{arms.get(p.over, "")}</g>')


def portrait(name, mood='calm'):
    """Head and hair alone."""
    return BACK_HAIR[name](CAST[name]) + head(name, mood)


@drawing
def character(name, pose='stand', mood='calm', scale=1):
    return picture(320, 340, placed(figure(name, pose, mood), 160, 142), pivot=(.5, .03), scale=scale)


@drawing
def bust(name, mood='calm', size=96, scale=1):
    """Head and shoulders in a circle of its colour."""
    c, r = CAST[name], size / 2
    person = placed(CLOTHES[name](c) + portrait(name, mood), r, r * 1.03, size / 216)
    ground = circle(r, r, r, PAPER) + circle(r, r, r - 4, light(c.hair, .45))
    return picture(size, size, ground + within(circle(r, r, r - 4, '#000'), person), scale=scale)


# For animation the figure is cut at its joints: where each part lies, and the joint that it turns around.
PARTS = {
    'back': ((-132, -126, 132, 136), (0, 66)),
    'head': ((-106, -126, 106, 76), (0, 66)),
    'body': ((-78, 52, 78, 182), (0, 150)),
    'arm_left': ((-64, 66, -16, 148), (-SHOULDER[0], SHOULDER[1])),
    'arm_right': ((16, 66, 64, 148), SHOULDER),
    'leg_left': ((-44, 128, -2, 196), (-HIP[0], HIP[1])),
    'leg_right': ((2, 128, 44, 196), HIP),
}


@drawing
def part(name, which, mood='calm'):
    """One part of a figure, its pivot on the joint."""
    (left, top, right, bottom), (x, y) = PARTS[which]
    width, height = right - left, bottom - top
    kind, _, side = which.partition('_')
    side = -1 if side == 'left' else 1
    body = {'back': lambda: BACK_HAIR[name](CAST[name]), 'head': lambda: head(name, mood),
            'body': lambda: CLOTHES[name](CAST[name]), 'arm': lambda: arm(name, side, 6, -4),
            'leg': lambda: leg(name, side)}[kind]()
    pivot = round((x - left) / width, 4), round((bottom - y) / height, 4)
    return picture(width, height, placed(body, -left, -top), pivot=pivot)
