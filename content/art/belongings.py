"""What avatars hold, gripped at 0,0, and their pets. The face is to the left of a thing, so what is wide leans to the right."""
from .costumes import *

RED, TIMBER = '#ff5a5f', '#d09a5e'


def edged(path, color):
    return shape(path, dark(color, .25), 6) + shape(path, color, 2)


def orb(x, y, radius, color):
    return circle(x, y, radius + 2, dark(color, .25)) + circle(x, y, radius, color)


def handle(path, color, width=6):
    return line(path, dark(color, .3), width + 4) + line(path, color, width)


def glints(*places):
    return ''.join(twinkle(x, y, 11, '#fff6c9') + twinkle(x, y, 7, WARM) for x, y in places)


def small_face(x, y, apart=8):
    return placed(mirrored(circle(apart, 0, 3.2, LINE) + ellipse(apart + 6, 7, 4, 2.5, BLUSH)) + line('M-3 6 Q0 9 3 6', LINE, 2), x, y)


# --- for the left hand ---

@thing(9301)
def tambourine(is_top):
    rim = WARM if is_top else '#e8735a'
    bells = ''.join(placed(ellipse(0, -34, 9, 5.5, '#fff3c4', 'stroke="#d1901f" stroke-width="2"'), turn=turn) for turn in range(-120, 121, 60))
    return placed(circle(0, 0, 37, dark(rim, .15)) + circle(0, 0, 34, rim) + circle(0, 0, 26, PAPER) + star(0, 0, 16, PINK if is_top else CYAN) + bells,
                  0, -34) + (line('M0 4 Q-14 24 -4 44 M0 4 Q18 20 14 40', PINK, 5) if is_top else '')


@thing(9302)
def bubble_ring(is_top):
    def bubble(x, y, r, tint):
        return (circle(x, y, r, light(tint, .5), f'fill-opacity=".6" stroke="{tint}" stroke-width="3"')
                + line(f'M{x - r * .6:g} {y - r * .1:g} Q{x - r * .55:g} {y - r * .55:g} {x - r * .1:g} {y - r * .6:g}', '#fff', 3.5))
    color = WARM if is_top else '#4f7df0'
    tints = (PINK, MINT, VIOLET) if is_top else (CYAN,) * 3
    return (handle('M0 20 V-44', color) + bubble(0, -66, 22, CYAN) + handle('M0 -44 a22 22 0 1 1 .1 0', color, 5) + bubble(40, -104, 25, tints[0])
            + bubble(0, -118, 12, tints[1]) + bubble(50, -58, 11, tints[2]) + (star(40, -103, 14, WARM) if is_top else ''))


@thing(9303)
def bouquet(is_top):
    def flower(x, y, color):
        return star(x, y, 23, dark(color, .2), points=6, depth=.8) + star(x, y - 1, 21, color, points=6, depth=.72) + circle(x, y - 1, 7, '#fff3c4')
    colors = (RED, VIOLET, WARM, CYAN, PINK) if is_top else (PINK, '#ffffff', WARM)
    places = ((-14, -66), (28, -64), (8, -90), (46, -92), (18, -120))
    leaves = ''.join(placed(edged('M0 0 Q-18 -26 0 -50 Q18 -26 0 0Z', LEAF), 6, -50, turn=turn) for turn in (-62, -24, 40, 76))
    return (leaves + edged('M-5 24 L-30 -52 Q6 -38 44 -52 L5 24Z', '#ffd1e3' if is_top else '#fff0d0')
            + ''.join(flower(x, y, color) for (x, y), color in reversed(list(zip(places, colors)))) + placed(bow(0), 3, -20, 1.2))


@thing(9304)
def alarm_bell(is_top):
    color = WARM if is_top else '#ff6d6d'
    bells = mirrored(placed(edged('M-15 0 A15 15 0 0 1 15 0Z', '#ffffff' if is_top else WARM), 23, -33, turn=36))
    wings = mirrored(edged('M28 -4 Q52 -30 62 -12 Q54 -8 56 2 Q42 14 28 8Z', '#ffffff')) if is_top else ''
    dial = circle(0, 0, 25, PAPER) + line('M0 -17 V0 L11 7', INK, 4) + ''.join(placed(circle(0, -20, 2, color), turn=turn) for turn in (90, 180, 270))
    return handle('M0 18 L6 -30', TIMBER) + placed(wings + bells + orb(0, 0, 32, color) + dial, 12, -60, turn=10)


@thing(9305)
def bright_lamp(is_top):
    frame = WARM if is_top else '#8a7ad8'
    lamp = (circle(0, 0, 36, '#fff3b0', 'opacity=".45"') + edged('M-17 -20 H17 L22 20 H-22Z', '#ffe9a0') + star(0, 1, 15, PINK if is_top else WARM_DARK)
            + edged('M-24 -20 Q0 -46 24 -20Z', frame) + box(-26, 19, 52, 9, 4, frame))
    return handle('M0 22 V-96 Q2 -126 26 -124 Q42 -122 42 -102', frame, 5) + placed(lamp, 42, -68) + (glints((62, -122), (66, -22)) if is_top else '')


@thing(9306)
def ice_cream(is_top):
    scoops = ((4, -48, '#ff9dc4'), (10, -78, '#9fe8c8'), (17, -107, '#fff0b8'))[:2 + is_top]
    x, y, _ = scoops[-1]
    return (edged('M0 24 L-20 -36 H26Z', '#eab56a') + line('M-14 -24 L10 -8 M-2 -32 L16 -20 M18 -28 L-8 -10', '#c98a45', 2.5)
            + ''.join(orb(x, y, 23, color) + line(f'M{x - 14} {y - 4} q2 -9 10 -11', '#fff', 4) for x, y, color in scoops)
            + (star(x + 5, y - 30, 15, WARM) if is_top else orb(x + 4, y - 28, 7, RED)))


# --- for the right hand ---

@thing(9401)
def star_wand(is_top):
    wings = mirrored(shape('M14 -84 Q46 -112 56 -92 Q48 -88 50 -78 Q34 -68 14 -76Z', '#fff', 3)) if is_top else ''
    return (line('M0 22 V-70', '#d1497a', 10) + line('M-1 22 V-70', PINK, 6) + wings + star(0, -86, 34, WARM_DARK) + star(0, -88, 32, WARM)
            + star(0, -88, 15, '#fff6c9') + placed(bow(0), 0, -52, .9))


@thing(9402)
def flame_ribbon(is_top):
    outer, inner = ('#5a8cff', '#c9f0ff') if is_top else (RED, WARM)
    whirl = 'M4 -64 Q-8 -112 34 -118 Q72 -116 62 -88 Q50 -70 38 -84 Q34 -100 54 -92 Q78 -70 52 -46 Q30 -26 52 -10 Q68 2 56 22'
    flame = 'M0 14 Q-22 10 -15 -12 Q-10 -6 -7 -8 Q-10 -24 4 -34 Q4 -20 14 -10 Q22 10 0 14Z'
    return (line(whirl, outer, 14) + line(whirl, inner, 5) + handle('M0 20 L4 -62', '#ffffff', 4) + placed(edged(flame, outer) + placed(shape(flame, inner), 0, 5, .55), 4, -70)
            + (glints((10, -134), (26, -44)) if is_top else ''))


@thing(9403)
def cheering_flag(is_top):
    cloth = 'M6 -122 Q26 -134 44 -122 Q60 -112 73 -120 V-62 Q60 -54 44 -64 Q26 -76 4 -64Z'
    fringe = line('M6 -62 Q26 -74 44 -62 Q60 -52 73 -60', WARM, 9) if is_top else ''
    return (fringe + edged(cloth, RED if is_top else '#4f7df0') + (star(40, -94, 21, WARM) if is_top else note(40, -93, 19, '#fff'))
            + handle('M0 26 L5 -128', WARM if is_top else TIMBER) + orb(5, -133, 7, WARM))


@thing(9404)
def parasol(is_top):
    colors = (PINK, WARM, MINT, CYAN) if is_top else (CYAN, '#ffffff') * 2
    panels = ''.join(edged(f'M0 -44 Q{x * .95:g} -38 {x} 0 Q{x + 12} -10 {x + 24} 0 Q{(x + 24) * .95:g} -38 0 -44Z', color) for x, color in zip(range(-48, 25, 24), colors))
    return placed(handle('M-14 18 Q-12 30 -4 27 Q0 25 0 16 V-140', TIMBER, 5) + placed(panels + (star(0, -50, 12, WARM) if is_top else ''), 0, -92), turn=16)


@thing(9405)
def slumber_staff(is_top):
    cloud = '#ffe0ef' if is_top else '#ffffff'
    puffs = ((-10, -78, 17), (36, -78, 17), (13, -76, 20), (2, -96, 17), (25, -97, 18))
    cap = edged('M-8 -106 Q14 -146 52 -132 Q62 -126 62 -108 Q52 -118 42 -104Z', WARM if is_top else DUSK) + orb(62, -104, 7, '#ffffff')
    hung = ''.join(line(f'M{x} -66 V{y}', WARM, 2) + star(x, y, 9, WARM) for x, y in ((26, -40), (46, -30))[:1 + is_top])
    return (handle('M0 24 L8 -64', VIOLET) + hung + ''.join(circle(x, y, r + 2, dark(cloud, .2)) for x, y, r in puffs) + ''.join(circle(x, y, r, cloud) for x, y, r in puffs)
            + cap + line('M-3 -84 q5 5 10 0 M20 -84 q5 5 10 0', LINE, 2.5) + ellipse(13, -74, 3, 4, '#b23a55'))


@thing(9406)
def moon_bow(is_top):
    color = WARM if is_top else '#cfd8ff'
    arrow = line('M-26 -28 H54', '#fff', 4) + star(58, -28, 16, PINK if is_top else WARM) + edged('M-26 -28 l-10 -9 h16 l8 9 l-8 9 h-16Z', VIOLET)
    return placed(line('M-24 -112 V56', '#fff', 2) + edged('M-24 -112 Q100 -28 -24 56 Q48 -28 -24 -112Z', color) + arrow + star(-24, -112, 11, WARM) + star(-24, 56, 11, WARM)
                  + (glints((36, -92), (40, 30)) if is_top else ''), -16, -4, .95, -10)


# --- pets ---

@thing(9501)
def cloud_lamb(is_top):
    wool = '#fff0b8' if is_top else '#ffffff'
    puffs = ((-24, -34, 20), (24, -34, 20), (-16, -56, 19), (16, -56, 19), (0, -64, 18), (0, -30, 22))
    return (mirrored(line('M14 -16 V-4', INK, 9)) + ''.join(circle(x, y + 2, r + 1.5, dark(wool, .14)) for x, y, r in puffs)
            + ''.join(circle(x, y, r, wool) for x, y, r in puffs) + mirrored(placed(ellipse(0, 0, 10, 5.5, SKIN_SHADE), 24, -46, turn=20))
            + ellipse(0, -41, 20, 17, SKIN) + mirrored(circle(8, -43, 3.2, LINE) + ellipse(13, -36, 4, 2.5, BLUSH)) + line('M-3 -36 Q0 -33 3 -36', LINE, 2)
            + circle(0, -58, 10, wool) + (placed(little_crown(), 0, -80) if is_top else ''))


@thing(9502)
def singing_chick(is_top):
    down = '#9fdcff' if is_top else '#ffdf5e'
    plume = ''.join(placed(edged('M0 0 Q-10 -24 0 -44 Q10 -24 0 0Z', color), 22, -24, turn=turn) for turn, color in ((24, PINK), (50, WARM), (76, MINT))) if is_top else ''
    return (plume + mirrored(line('M11 -12 V-2 H19', WARM_DARK, 5) + placed(edged('M0 0 Q22 -16 24 -2 Q16 14 0 12Z', down), 26, -42)) + line('M0 -70 Q-2 -84 -10 -86 M2 -70 Q6 -82 13 -82', dark(down, .2), 5)
            + orb(0, -40, 31, down) + mirrored(circle(13, -47, 3.8, LINE) + ellipse(20, -37, 5, 3, BLUSH)) + shape('M-7 -41 L0 -46 L7 -41 L0 -34Z', '#ff8a3c', 3)
            + placed(bow(0), 0, -20, .7) + note(-36, -90, 14, PINK))


@thing(9503)
def little_dragon(is_top):
    hide, wing = ('#fff6e6', WARM) if is_top else (VIOLET, PINK)
    return (mirrored(placed(edged('M0 0 Q10 -34 44 -34 Q34 -22 40 -10 Q28 -12 26 2 Q14 -4 0 10Z', wing), 18, -44, 1.1 if is_top else .9))
            + handle('M16 -14 Q44 -6 48 -22', hide, 8) + star(51, -28, 12, WARM) + orb(0, -26, 22, hide) + ellipse(0, -22, 13, 15, '#fff0b8')
            + mirrored(orb(16, -7, 7, hide) + edged('M10 -90 Q14 -106 24 -110 Q28 -96 24 -82Z', WARM)) + orb(0, -66, 28, hide) + small_face(0, -66, 12)
            + star(0, -82, 7, wing))
