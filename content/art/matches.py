"""Matches: the stage with its lights and its crowd, the six who sing on it, the captions and sounds, and the parts of menu and result."""
from .controls import KINDS, block
from .scenery import stars
from .telops import *
from .tunes import THUD, WHOOSH, fanfare, run, sound

OWN, OTHER = CYAN, PINK  # the colours of the sides


def sign_of(name, size, color, x, y):
    return placed(emblem(name, size, color), x, y)


# --- menu and result ---

@drawing
def match_title():
    stripes = shape('M66 22 H262 L246 92 H50Z', OWN, 10) + shape('M278 22 H474 L458 92 H262Z', OTHER, 10)
    glints = ''.join(star(x, y, r, color) for x, y, r, color in ((56, 26, 17, WARM), (472, 86, 14, WARM), (490, 30, 8, WHITE), (30, 78, 8, WHITE)))
    return picture(520, 112, stripes + glints + lettering('ライブ対戦', 64, GOLD, 262, 54))


@drawing
def match_point(state):
    if state == 'off':
        return picture(52, 56, placed(shape(STAR, '#ffffff', 8, 'opacity=".25"') + shape(STAR, '#2b2458', 2), 26, 27, .72))
    return picture(52, 56, placed(solid(STAR, WARM), 26, 27, .72))


@drawing
def match_label(text, kind, width, height=32):
    top, bottom, _ = KINDS[kind]
    size = height * .62
    return picture(width, height, fall('face', mix(top, bottom, .5), dark(bottom, .12)) + box(0, 0, width, height, height / 2, 'url(#face)')
                   + writing(width / 2, height / 2 + size * .37, text, size, '#6b4100' if kind == 'warm' else WHITE))


@drawing
def match_caption(text, width):
    return picture(width, 26, writing(width / 2, 20, text, 17, FAINT))


@drawing
def match_button(text, kind, sign):
    ink = '#6b4100' if kind == 'warm' else INK
    return picture(168, 72, block(168, 72, 22, kind) + sign_of(sign, 28, ink, 27, 33) + writing(103, 41, text, 21, ink))


@drawing
def match_issue(won):
    """A draw has the picture of a loss, so that one must not say which it was."""
    def guide_at(mood, x, y):
        return placed(mascot(mood)['body'], x - 88, y - 88, 1.1)
    if won == 'no':
        return picture(480, 290, ellipse(240, 182, 110, 14, SHADE) + guide_at('sleep', 240, 100) + lettering('ざんねん…', 62, PLUM, 244, 236))
    glory = gradient('glory', (.2, WARM, .75), (1, WARM, 0), way='gradientUnits="userSpaceOnUse" cx="240" cy="140" r="150"', kind='radial')
    bits = ''.join(placed(solid(path, color), x, y, size, turn) for path, color, x, y, size, turn in (
        (NOTE, PINK, 96, 92, .9, -14), (TWO_NOTES, CYAN, 388, 84, .9, 12), (STAR, MINT, 48, 168, .55, -10), (STAR, VIOLET, 436, 164, .55, 16)))
    return picture(480, 290, glory + rays(240, 140, 150, 14, 'url(#glory)', 1) + bits + guide_at('joy', 240, 96) + lettering('WIN!', 104, GOLD, 240, 222))


# --- the stage ---

def curtain():
    folds = ''.join(line(f'M{x} 0 Q{x + 6} 500 {x * .62:g} 1010', '#5d1d52', 9, 'opacity=".5"') for x in (40, 84, 126))
    return fall('cloth', '#a02f6c', '#61205c') + shape('M0 0 H172 Q176 560 104 1020 H0Z', 'url(#cloth)') + folds


def live_stage(width=860, height=1430):
    """Its floor begins at 985. The singers bring the light in which they stand."""
    wall = gradient('wall', (0, DEEP, 1), (.4, '#33297a', 1), (.69, '#7448a8', 1)) + box(0, 0, width, height, 0, 'url(#wall)')
    rings = ''.join(circle(430, 620, r, 'none', f'stroke="{WHITE}" stroke-width="{w}" opacity=".08"') for r, w in ((150, 26), (235, 14), (320, 8)))
    bulbs = ''.join(circle(430 + x, 620 + y, 5, WARM_LIGHT, 'opacity=".7"') for x, y in (toward(a, 112) for a in range(0, 360, 20)))
    floor = (fall('floor', '#c98fd8', '#6a4aa8') + box(0, 985, width, 230, 0, 'url(#floor)') + box(0, 980, width, 9, 0, '#ffd9ea')
             + ''.join(line(f'M{430 + i * 74} 990 L{430 + i * 128} 1215', '#4b3490', 3, 'opacity=".3"') for i in range(-6, 7))
             + box(0, 1200, width, 14, 0, WARM_LIGHT) + box(0, 1214, width, 216, 0, '#1a1648'))
    cloth = curtain() + f'<g transform="translate({width} 0) scale(-1 1)">{curtain()}</g>'
    valance = shape('M0 0 V130' + ' q53.75 70 107.5 0' * 8 + 'V0Z', '#b23a78') + line('M0 130' + ' q53.75 70 107.5 0' * 8, WARM, 6)
    return picture(width, height, wall + stars(width, 900, 70) + rays(430, 620, 900, 16, WHITE, .035) + rings + bulbs
                   + star(430, 624, 86, '#8d72d8') + floor + cloth + valance, scale=1.25)


@drawing
def match_beam():
    """Hangs from its lamp; white, to be coloured."""
    fading = gradient('beam', (0, WHITE, .55), (1, WHITE, 0))
    return picture(220, 900, fading + shape('M100 0 H120 L218 900 H2Z', 'url(#beam)'), pivot=(.5, 1), scale=.25)


@drawing
def match_pool(side):
    return picture(256, 60, ellipse(128, 30, 128, 30, light(OWN if side == 'own' else OTHER, .5), 'opacity=".6"'))


@drawing
def match_crowd(seed):
    """Fans from behind, each with a light."""
    chance, fans = random.Random(seed), ''
    for x in range(20 + seed * 36, 860, 74):
        y, color, lean = 96 + chance.randint(0, 16), chance.choice((OWN, light(OWN)) if x < 430 else (OTHER, light(OTHER))), chance.randint(-24, 24)
        stick = line('M0 0 V-44', color, 20, 'opacity=".25"') + line('M0 0 V-44', color, 9) + line('M0 -4 V-42', WHITE, 3)
        body = '#110e36' if seed else '#241e5e'
        fans += (placed(stick + line('M0 4 V30', body, 11), x + 26, y - 30, turn=lean) + circle(x, y, 25, body) + box(x - 38, y + 18, 76, 90, 28, body))
    return picture(860, 190, fans, scale=.6)


@drawing
def match_banner(side):
    color = {'own': OWN, 'other': OTHER}[side]
    outline = 'M-10 8 H262 L244 60 H-10Z'
    return picture(272, 68, shape(outline, WHITE, 12) + fall('face', color, dark(color, .3)) + shape(outline, color, 5) + shape(outline, 'url(#face)'))


@drawing
def match_word(text, size, colors):
    return phrase(text, size, {'gold': GOLD, 'ash': ASH}[colors])


def speed_button(kind, text, count):
    ink = '#6b4100' if kind == 'warm' else INK
    arrows = ''.join(shape(f'M{x} 22 l17 12 -17 12Z', ink, 4) for x in ((32,), (23, 43))[count - 1])
    return picture(156, 76, block(156, 76, 26, kind) + arrows + writing(104, 44, text, 26, ink), scale=2)


def match_start(until=1.7):
    def side(color, way, y):
        strip = around(shape('M-440 -60 H440 L410 60 H-470Z', color) + box(-440, -60, 880, 6, 0, WHITE) + box(-470, 54, 880, 6, 0, WHITE), 472, 62)
        return passing(strip | {'scale': .6}, until, y, way, rotation=6)
    return telop(ON_CANVAS, until, side(OWN, -1, 1.32), side(OTHER, 1, .1), speed_lines(2.2, until, .7, 6), flash(THIN_RING, WHITE, 3.4, .3, .5, pos=(0, .7)),
                 letters('LIVE', 96, GOLD, slamming(.2, until), 1.34), letters('START!', 104, GOLD, slamming(.4, until), .1),
                 group(fling(STARS + NOTES, 14, 3.2, .7, .45, 1), pos=(0, .7)))


APPLAUSE = 'brush volume 0.35 ring 0.6 = ' + ' '.join(f'{"CEGA"[i * 7 % 4]}{6 + i % 2}:{.03 + i * 13 % 5 / 100:.2f}*{1 - i / 32:.2f}' for i in range(30))
SOUNDS = {
    'start': fanfare('C5:0.1 C5 G5:0.2 F5:0.1 G5 C6:0.5', 'C3+G3:0.4 F3+A3:0.2 C4+E4+G4', WHOOSH, APPLAUSE),
    'critical': sound(.6, THUD, f'bell ring 0.4 = {run(88, (0, 7, 12), .04)}'),
    'down': sound(.55, 'drum ring 1.4 = A2>D1:0.3', 'horn volume 0.6 = E5>A4:0.12 B4>E3:0.3'),
    'finish': fanfare('G5:0.12 E5 G5 C6:0.6', 'G3+B3:0.36 C3+G3+E4', APPLAUSE),
}


@bundled
def match_things():
    kit = Kit('pvp')
    kit.template('Cutin_PvpStart', match_start())
    kit.template('Cutin_PvpFinish', triumph(ON_CANVAS, 'FINISH!', 112, GOLD, 1.6))
    kit.files |= {'live_background': live_stage(), 'speed_button': speed_button('calm', 'ふつう', 1), 'speed2_button_on': speed_button('warm', 'はやい', 2)}
    kit.files |= {f'se_match_{name}.sound': recipe for name, recipe in SOUNDS.items()}
    return kit
