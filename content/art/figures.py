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

BACK_HAIR = {
    'Noza': lambda c: ''.join(f'<circle cx="{x * 64}" cy="-50" r="31" fill="{c.hair_shade}"/><circle cx="{x * 66}" cy="-55" r="25" fill="{c.hair}"/>'
                              + line(f'M{x * 66 - 12} -58 Q{x * 66 - 8} -70 {x * 66 + 4} -71', '#fff', 5, 'opacity=".5"') for x in (-1, 1)),
    'Juv': lambda c: f'<path d="M-74 -10 Q-94 62 -52 76 Q-30 82 -20 70 L20 70 Q30 82 52 76 Q94 62 74 -10Z" fill="{c.hair_shade}"/>',
    'Vyx': lambda c: ''.join(f'<g transform="scale({x} 1)"><path d="M58 -34 Q130 -42 114 78 Q104 70 98 72 Q92 84 84 82 Q88 50 66 8Z" fill="{c.hair}"/>'
                             f'<path d="M62 -18 Q106 0 112 76 Q104 70 98 72 Q92 84 84 82 Q88 50 66 8Z" fill="{c.hair_shade}"/></g>' for x in (-1, 1)),
    'Nirel': lambda c: f'<path d="M-76 -8 Q-100 30 -80 60 Q-98 88 -70 116 Q-40 130 0 118 Q40 130 70 116 Q98 88 80 60 Q100 30 76 -8Z" fill="{c.hair_shade}"/>'
                       + line('M-70 40 Q-60 70 -72 92 M70 40 Q60 70 72 92 M-48 80 Q-44 100 -50 112 M48 80 Q44 100 50 112', dark(c.hair_shade, .12), 4),
    'Borun': lambda c: f'<path d="M-80 18 L-96 -12 L-78 -20 L-86 -58 L-56 -54 L-44 -92 L-16 -74 L6 -104 L26 -74 L56 -86 L58 -52 L88 -52 L78 -20 L96 -8 L80 18Z" '
                       f'fill="{c.hair_shade}" stroke="{c.hair_shade}" stroke-width="6" stroke-linejoin="round"/>',
    'Sadia': lambda c: f'<path d="M-78 -10 L-84 112 Q-62 124 -40 108 L40 108 Q62 124 84 112 L78 -10Z" fill="{c.hair_shade}"/>'
                       + line('M-64 40 L-68 108 M64 40 L68 108', dark(c.hair_shade, .12), 4),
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
PINS = {
    'Noza': lambda c: star(48, -44, 17, '#e0921b') + star(48, -46, 15, c.accent),
    'Juv': lambda c: f'<path d="M-4 -74 Q-10 -112 28 -118 Q12 -100 16 -76Z" fill="{c.hair}" stroke="{c.hair}" stroke-width="4" stroke-linejoin="round"/>' + line('M3 -82 Q3 -99 14 -107', '#fff', 4, 'opacity=".5"'),
    'Vyx': lambda c: ''.join(f'<circle cx="{x}" cy="-32" r="13" fill="{c.hair_shade}"/><circle cx="{x}" cy="-35" r="12" fill="{c.accent}"/><circle cx="{x - 4}" cy="-39" r="3.500" fill="#fff"/>' for x in (-61, 61)),
    'Nirel': lambda c: f'<path d="M40 -57 Q62 -89 88 -70 Q74 -42 40 -57Z" fill="#8fc46a"/><path d="M40 -60 Q62 -90 86 -72 Q72 -46 40 -60Z" fill="{c.accent}"/>' + line('M45 -60 L75 -71', '#8fc46a', 3.5),
    'Borun': lambda c: f'<path d="M-72 -18 Q0 -50 72 -18 L71 -36 Q0 -68 -71 -36Z" fill="{c.accent}"/><path d="M-72 -18 Q0 -50 72 -18 L72 -23 Q0 -55 -72 -23Z" fill="#e5cf8b"/>' + star(0, -47, 9, '#f5805a'),
    'Sadia': lambda c: f'<path d="M-58 -48 a21 21 0 1 0 26 -20 a16 16 0 1 1 -26 20Z" fill="#5b48b5" transform="translate(0 3)"/><path d="M-58 -50 a21 21 0 1 0 26 -20 a16 16 0 1 1 -26 20Z" fill="{c.accent}"/>',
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
        return (f'<ellipse cx="{x}" cy="12" rx="13" ry="17" fill="#fff" stroke="{LINE}" stroke-width="4.500"/><circle cx="{x}" cy="13" r="5.500" fill="{LINE}"/>')
    deep, glow = dark(character.hair_shade, .72), light(character.hair, .25)
    shine = star(x - 3, 7, 7.5, '#fff6c9') if kind == 'shining' else f'<circle cx="{x - 4}" cy="5.500" r="5" fill="#fff"/>'
    ball = (f'<ellipse cx="{x}" cy="12" rx="11.500" ry="16.500" fill="{deep}"/><ellipse cx="{x}" cy="18.500" rx="8.500" ry="9.500" fill="{character.hair_shade}"/>'
            f'<ellipse cx="{x}" cy="22" rx="6" ry="5.500" fill="{glow}"/>{shine}<circle cx="{x + 4.500}" cy="20" r="2.500" fill="#fff"/>')
    lash = line(f'M{x - side * 11} 1.500 Q{x} -9 {x + side * 13} 3 L{x + side * 16.5} 1', LINE, 4)
    if kind == 'half':
        return ball + f'<path d="M{x - 15} -8 H{x + 15} V8 H{x - 15}Z" fill="{SKIN}"/>' + line(f'M{x - 13} 8 H{x + 13}', LINE, 4.5)
    return ball + lash


BROWS = {'calm': (-17, 0, -1), 'up': (-23, 0, -2), 'angry': (-14, 7, 0), 'sad': (-18, -7, 0)}  # height, fall toward the nose, bend


def brows(character, kind):
    height, fall_, bend = BROWS[kind]
    return ''.join(line(f'M{s * 37} {height - fall_ / 2 + 1} Q{s * 28} {height - 4 + bend} {s * 18} {height + fall_}', character.hair_shade if kind == 'calm' else dark(character.hair_shade, .35), 4.5) for s in (-1, 1))


MOUTHS = {
    'smile': line('M-9 37 Q0 45 9 37', '#b23a55', 4.5),
    'grin': '<path d="M-10 35 Q0 38 10 35 Q8 47 0 47 Q-8 47 -10 35Z" fill="#c93f5c" stroke="#b23a55" stroke-width="3" stroke-linejoin="round"/>',
    'laugh': '<path d="M-15 33 Q0 36 15 33 Q14 54 0 54 Q-14 54 -15 33Z" fill="#a92f4e" stroke="#a92f4e" stroke-width="3" stroke-linejoin="round"/>'
             '<path d="M-9 49 Q0 41 9 49 Q5 54 0 54 Q-5 54 -9 49Z" fill="#ff8fa0"/><path d="M-12 34.500 Q0 37.500 12 34.500 L11 38.500 Q0 41 -11 38.500Z" fill="#fff"/>',
    'oh': '<ellipse cx="0" cy="42" rx="6" ry="8" fill="#a92f4e"/><ellipse cx="0" cy="46" rx="4" ry="3" fill="#ff8fa0"/>',
    'frown': line('M-9 43 Q0 34 9 43', '#b23a55', 4.5),
    'cat': line('M-12 36 Q-7 44 0 37.500 Q7 44 12 36', '#b23a55', 4),
    'flat': line('M-7 40 H7', '#b23a55', 4.5),
    'cry': '<path d="M-13 49 Q-11 34 0 34 Q11 34 13 49 Q0 44 -13 49Z" fill="#a92f4e" stroke="#a92f4e" stroke-width="3" stroke-linejoin="round"/>',
    'teeth': '<rect x="-12" y="34" width="24" height="12" rx="5" fill="#fff" stroke="#b23a55" stroke-width="3.500"/>' + line('M-11 40 H11', '#b23a55', 2.5),
}
DROP = 'M0 -11 Q8 0 8 5 A8 8 0 0 1 -8 5 Q-8 0 0 -11Z'
EXTRAS = {
    'tears': ''.join(f'<path d="{DROP}" transform="translate({x} 40)" fill="#7fd6f7"/><circle cx="{x - 2.500}" cy="43" r="2.200" fill="#fff"/>' for x in (-40, 40)),
    'sweat': f'<path d="{DROP}" transform="translate(57 -22) scale(1.200)" fill="#7fd6f7"/><circle cx="54" cy="-17" r="2.800" fill="#fff"/>',
    'blush': ''.join(line(f'M{x - 8} 36 L{x - 4} 29 M{x} 36 L{x + 4} 29 M{x + 8} 36 L{x + 12} 29', '#f26a75', 3) for x in (-46, 42)),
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


def face(name, mood='calm'):
    """Skin, eyes and mouth, with the shadow that the fringe throws."""
    c = CAST[name]
    left, right, brow, mouth, extra = MOODS[mood]
    return (f'<ellipse cx="0" cy="8" rx="68" ry="64" fill="{SKIN}"/><clipPath id="face"><ellipse cx="0" cy="8" rx="68" ry="64"/></clipPath>'
            f'<g clip-path="url(#face)"><path d="{FRINGE[name]}" transform="translate(0 7)" fill="{SKIN_SHADE}" opacity=".75"/></g>'
            + ''.join(f'<ellipse cx="{x}" cy="32" rx="11.500" ry="7" fill="{BLUSH}" opacity=".6"/>' for x in (-45, 45))
            + eye(c, -27, left) + eye(c, 27, right) + MOUTHS[mouth])


def front_hair(name, mood='calm'):
    c = CAST[name]
    return (f'<path d="{FRINGE[name]}" fill="{c.hair}" stroke="{c.hair}" stroke-width="3" stroke-linejoin="round"/>' + line(STRANDS[name], c.hair_shade, 3.5)
            + line('M-50 -50 Q-28 -70 6 -68', '#fff', 7, 'opacity=".55"') + PINS[name](c) + brows(c, MOODS[mood][2]) + EXTRAS[MOODS[mood][4]])


# --- clothes ---

DRESS = 'M-31 64 Q0 78 31 64 L60 146 Q0 168 -60 146Z'


def emblem(c):
    return star(0, 94, 10, '#c97a12') + star(0, 92.5, 9, WARM)


def dress(color, hem, folds='M-20 112 L-30 150 M20 112 L30 150'):
    return (f'<path d="{DRESS}" fill="{color}" stroke="{color}" stroke-width="3" stroke-linejoin="round"/><path d="M-55 132 Q0 152 55 132 L60 146 Q0 168 -60 146Z" fill="{hem}" stroke="{hem}" '
            f'stroke-width="3" stroke-linejoin="round"/>' + line(folds, dark(color, .18), 3.5))


CLOTHES = {
    'Noza': lambda c: dress(c.dress, light(c.dress, .5)) + '<path d="M-27 67 L0 90 L27 67 L15 106 L0 91 L-15 106Z" fill="#fff" stroke="#fff" stroke-width="3" stroke-linejoin="round"/>' + emblem(c),
    'Juv': lambda c: dress(c.dress, c.dress) + line('M-56 135 Q0 155 56 135 M-58 143 Q0 163 58 143', '#fff', 3) + '<path d="M-33 65 Q0 80 33 65 L38 96 L0 108 L-38 96Z" fill="#fff" stroke="#fff" stroke-width="3" stroke-linejoin="round"/>'
                     + line('M-32 92 L0 102 L32 92', c.dress, 3) + '<path d="M0 98 L-17 90 V110Z M0 98 L17 90 V110Z" fill="#ff6f9f" stroke="#ff6f9f" stroke-width="4" stroke-linejoin="round"/><circle cx="0" cy="99" r="5" fill="#d1497a"/>',
    'Vyx': lambda c: dress(c.dress, light(c.dress, .3), '') + ''.join(f'<path d="M{-w} {y} Q0 {y + 19} {w} {y} L{w + 4} {y + 13} ' + ' '.join(f'q{-(w + 4) / 5:.1f} 12 {-(w + 4) / 2.5:.1f} {3 if i < 2 else -3 if i > 2 else 0}' for i in range(5)) + f'Z" fill="{f}"/>' for w, y, f in ((54, 133, c.accent), (46, 112, light(c.dress, .45))))
                     + line('M-38 100 Q0 114 38 100', c.accent, 9) + f'<path d="M0 108 L-18 98 V120Z M0 108 L18 98 V120Z" fill="#ff6f9f" stroke="#ff6f9f" stroke-width="4" stroke-linejoin="round"/><circle cx="0" cy="109" r="5" fill="#d1497a"/>'
                     + '<path d="M-24 69 Q0 96 24 69" fill="#fff"/>',
    'Nirel': lambda c: ''.join(f'<path d="M{x} 128 Q{x + 16} 140 {x + 2} 164 Q{x - 14} 146 {x} 128Z" fill="#8fc46a"/>' for x in (-44, -22, 0, 22, 44)) + f'<path d="M-31 64 Q0 78 31 64 L56 136 L42 146 L28 139 L14 150 L0 141 L-14 150 L-28 139 L-42 146 L-56 136Z" fill="{c.dress}" stroke="{c.dress}" stroke-width="3" stroke-linejoin="round"/>'
                       + line('M-39 104 Q0 118 39 104', '#8a5a3a', 7) + '<circle cx="0" cy="111" r="7" fill="#fff0a8"/><path d="M-27 66 Q0 92 27 66 L31 76 Q0 104 -31 76Z" fill="#8fc46a"/>',
    'Borun': lambda c: f'<path d="M-36 118 H36 L38 154 Q20 160 4 154 L0 140 L-4 154 Q-20 160 -38 154Z" fill="#5b5aa8" stroke="#5b5aa8" stroke-width="3" stroke-linejoin="round"/><path d="M-31 64 Q0 78 31 64 L42 130 Q0 144 -42 130Z" fill="{c.dress}" stroke="{c.dress}" stroke-width="3" stroke-linejoin="round"/>'
                       + line('M-40 118 Q0 132 40 118', '#8a5a3a', 8) + '<rect x="-8" y="118" width="16" height="14" rx="4" fill="#ffc83d"/>' + '<path d="M-34 64 Q0 92 34 64 Q38 76 30 82 Q0 100 -30 82 Q-38 76 -34 64Z" fill="#ff6b5e"/><path d="M14 84 L34 80 L38 112 L22 110Z" fill="#e04e48" stroke="#e04e48" stroke-width="3" stroke-linejoin="round"/>',
    'Sadia': lambda c: f'<path d="M-31 64 Q0 78 31 64 Q42 118 66 158 Q0 178 -66 158 Q-42 118 -31 64Z" fill="{c.dress}" stroke="{c.dress}" stroke-width="3" stroke-linejoin="round"/><path d="M0 76 L20 162 Q0 166 -20 162Z" fill="#ffd9e6"/>'
                       + line('M-62 152 Q0 172 62 152', '#ffe9a8', 4.5) + '<path d="M-28 66 Q0 94 28 66 L34 84 Q0 108 -34 84Z" fill="#6a55c4"/>' + '<path d="M-7 92 a10 10 0 1 0 12 -9 a8 8 0 1 1 -12 9Z" fill="#fff0a8" transform="translate(1 3)"/>',
}
SHOES = {'Noza': '#b5473a', 'Juv': '#2f3f92', 'Vyx': '#7a3aa8', 'Nirel': '#8a5a3a', 'Borun': '#8a4a34', 'Sadia': '#6a55c4'}

# --- limbs and poses ---

SHOULDER, HIP = (35, 83), (20, 140)
UPPER, LOWER = 25, 25  # lengths of the arm's halves


def arm(name, side, raised, bent):
    """Angles in degrees: raised 0 hangs down, 90 points outward; bent turns the lower half further."""
    c = CAST[name]
    sleeve = '#6a55c4' if name == 'Sadia' else c.dress
    x, y = side * SHOULDER[0], SHOULDER[1]
    a, b = math.radians(raised), math.radians(raised + bent)
    ex, ey = x + side * UPPER * math.sin(a), y + UPPER * math.cos(a)
    hx, hy = ex + side * LOWER * math.sin(b), ey + LOWER * math.cos(b)
    mx, my = x + (ex - x) * .55, y + (ey - y) * .55
    return (line(f'M{x} {y} Q{ex:.1f} {ey:.1f} {hx:.1f} {hy:.1f}', SKIN_SHADE, 18) + line(f'M{x} {y} Q{ex:.1f} {ey:.1f} {hx:.1f} {hy:.1f}', SKIN, 16)
            + f'<circle cx="{hx:.1f}" cy="{hy:.1f}" r="10" fill="{SKIN}"/>' + line(f'M{x} {y} L{mx:.1f} {my:.1f}', dark(sleeve, .12), 26) + line(f'M{x} {y} L{mx - side:.1f} {my - 1.5:.1f}', sleeve, 23))


def leg(name, side, swing=0):
    x, y = side * HIP[0], HIP[1]
    shoe = SHOES[name]
    return (f'<g transform="rotate({-side * swing:g} {x} {y})">' + line(f'M{x} {y} V172', SKIN_SHADE, 20) + line(f'M{x - 1.5} {y} V172', SKIN, 16) + line(f'M{x} 166 V172', '#fff', 20)
            + f'<path d="M{x - 13 + side * 2} 174 H{x + 13 + side * 2} Q{x + 20 + side * 4} 192 {x + 12 + side * 4} 192 H{x - 12 + side * 4} Q{x - 20 + side * 4} 192 {x - 13 + side * 2} 174Z" fill="{shoe}"/>'
            + line(f'M{x - 7 + side * 2} 180 H{x + 1 + side * 2}', '#fff', 3, 'opacity=".5"') + '</g>')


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
    return (f'<g transform="translate(0 {-p.lift:g}) rotate({p.lean:g} 0 190)"><g transform="{turn}">{BACK_HAIR[name](CAST[name])}</g>'
            + ''.join(arms[side] for side in behind) + leg(name, -1, p.legs[0]) + leg(name, 1, p.legs[1])
            + f'<path d="M-12 60 H12 V76 H-12Z" fill="{SKIN_SHADE}"/>' + CLOTHES[name](CAST[name]) + ''.join(arms[side] for side in before) + f'<g transform="{turn}">{head(name, mood)}</g>{arms.get(p.over, "")}</g>')


def portrait(name, mood='calm'):
    """Head and hair alone."""
    return BACK_HAIR[name](CAST[name]) + head(name, mood)


@drawing
def character(name, pose='stand', mood='calm', scale=1):
    return picture(320, 340, f'<g transform="translate(160 142)">{figure(name, pose, mood)}</g>', pivot=(.5, .03), scale=scale)


@drawing
def bust(name, mood='calm', size=96, scale=1):
    """A head in a circle of its colour."""
    c, r = CAST[name], size / 2
    return picture(size, size, f'<clipPath id="round"><circle cx="{r}" cy="{r}" r="{r - 4}"/></clipPath><circle cx="{r}" cy="{r}" r="{r}" fill="{PAPER}"/><circle cx="{r}" cy="{r}" r="{r - 4}" fill="{light(c.hair, .45)}"/>'
                   f'<g clip-path="url(#round)"><g transform="translate({r} {r * 1.16:.1f}) scale({size / 196:.4f})">{CLOTHES[name](c)}{portrait(name, mood)}</g></g>', scale=scale)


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
    body = {'back': lambda: BACK_HAIR[name](CAST[name]), 'head': lambda: head(name, mood), 'body': lambda: CLOTHES[name](CAST[name]),
            'arm_left': lambda: arm(name, -1, 6, -4), 'arm_right': lambda: arm(name, 1, 6, -4), 'leg_left': lambda: leg(name, -1), 'leg_right': lambda: leg(name, 1)}[which]()
    width, height = right - left, bottom - top
    return picture(width, height, f'<g transform="translate({-left} {-top})">{body}</g>', pivot=(round((x - left) / width, 4), round((bottom - y) / height, 4)))
