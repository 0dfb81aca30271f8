"""The cast as it appears on cards: more poses, dresses and hats than the plain figures have, and things in the hands."""
import dataclasses
import re

from . import figures
from .card_things import *
from .costumes import SERIES, cape
from .figures import CAST, MOODS, SKIN, Pose, bow, dress, frill

# An arm that is `before` the body holds in the middle; one that is `over` the head holds at the mouth.
POSES = figures.POSES | {
    'show': Pose((40, -20), (72, 40), (0, 6), nod=-5), 'proud': Pose((58, -118), (84, 30), (8, 8), nod=4, before='left'),
    'hug': Pose((10, -34), (10, -34), nod=6, before='both'), 'offer': Pose((10, -34), (10, -34), (0, 16), lean=-4, nod=-5, before='both'),
    'open': Pose((78, 26), (78, 26), (2, 2), nod=-4), 'raise': Pose((50, -10), (108, 16), (4, 14), lean=-3, nod=-6),
    'run': Pose((70, -90), (76, 50), (44, -10), lean=9, nod=-4, lift=8), 'stroll': Pose((48, -10), (68, 34), (20, -10), lean=3, nod=4),
    'jump': Pose((112, 14), (112, 14), (14, 52), lean=-6, nod=7, lift=24), 'dance': Pose((66, -14), (108, 18), (58, -6), lean=-9, nod=9, lift=3),
    'sing': Pose((20, -125), (88, 14), (0, 8), lean=-2, nod=-7, before='left'), 'fly': Pose((80, -10), (104, 14), (34, -18), lean=13, nod=-8, lift=16),
    'sit': Pose((30, -10), (70, 44), (62, 62), nod=5, lift=-24), 'nestle': Pose((10, -34), (10, -34), (62, 62), nod=-8, lift=-24, before='both'),
    'doze': Pose((30, -20), (30, -20), (66, 56), lean=-9, nod=-13, lift=-24), 'beat': Pose((98, 34), (70, 30), (20, 20), lean=3, nod=-6),
    'blow': Pose((44, -16), (74, 84), (4, 14), lean=-5, nod=-5, over='right'), 'ride': Pose((84, -6), (96, 10), (26, 26), lean=-8, nod=8),
}
HELD_BEHIND = {'kite', 'dandelion', 'balloons'}
HELD_LEVEL = {'trumpet', 'lamp', 'can', 'sunnydoll', 'cake', 'cup', 'ice', 'rice', 'bird', 'tophat', 'pudding', 'bread', 'candle', 'fishbowl', 'honey'}


@dataclasses.dataclass
class Dress:
    clothes: str
    sleeve: str           # its colour
    is_long: bool = False
    cloak: str = ''
    boots: str = ''       # their colour; without, her own shoes


def trousers(color, down=158):
    return shape(f'M-36 118 H36 L38 {down} H5 L0 142 L-5 {down} H-38Z', color, 3)


def shirt(color):
    return shape('M-31 64 Q0 78 31 64 L43 132 Q0 144 -43 132Z', color, 3)


def buttons(color, *heights):
    return ''.join(circle(0, y, 3.6, color) for y in heights)


def gown(c, name):
    skirt = 'M-30 104 Q-78 124 -88 178 Q0 200 88 178 Q78 124 30 104Z'
    hem = ''.join(circle(x, 188 - x * x / 720, 9, WHITE) for x in range(-84, 85, 14))
    return Dress(hem + solid(skirt, light(c, .6), 3, 4) + pair(solid('M0 106 H30 Q78 124 86 168 Q30 176 0 106Z', c, 3, 5) + star(52, 150, 7, LEMON) + star(34, 130, 4.5, WHITE))
                 + shape('M-31 64 Q0 78 31 64 L30 108 Q0 118 -30 108Z', c, 3) + line('M-30 108 Q0 118 30 108', WARM, 5) + frill(28, 66, WHITE) + bloom(0, 112, 9, light(c, .3)), light(c, .6))


DRESSES = {
    'own': lambda c, name: Dress(figures.CLOTHES[name](CAST[name]), '#6a55c4' if name == 'Sadia' else CAST[name].dress),
    'gown': gown,
    'yukata': lambda c, name: Dress(
        shape('M-31 64 Q0 78 31 64 L46 170 Q0 180 -46 170Z', c, 3) + ''.join(petals(x, y, 9, WHITE, count=5) for x, y in ((-26, 146), (20, 158), (26, 136), (-22, 90)))
        + line('M-20 70 L6 102 M20 70 L-2 96', WHITE, 5) + box(-39, 103, 78, 21, 4, WARM) + line('M-38 113 H38', RED, 3), c, True, pair(shape('M10 112 Q66 76 72 104 Q76 140 10 118Z', WARM_DARK, 4))),
    'band': lambda c, name: Dress(
        shape('M-38 120 H38 L56 152 Q0 170 -56 152Z', WHITE, 3) + shirt(c) + line('M-13 90 H13 M-13 103 H13 M-13 116 H13 M-42 131 Q0 143 42 131', WARM, 3.5)
        + pair(''.join(circle(14, y, 4, WARM) for y in (90, 103, 116))), c, True, boots=WHITE),
    'raincoat': lambda c, name: Dress(dress(c, dark(c, .1)) + buttons(WHITE, 98, 116, 134) + pair(box(22, 118, 18, 15, 4, light(c, .5)) + shape('M0 78 L30 64 L32 88Z', light(c, .5), 4)), c, True, boots=c),
    'apron': lambda c, name: Dress(dress(c, c) + shape('M-18 84 H18 L22 108 L40 146 Q0 162 -40 146 L-22 108Z', WHITE, 4) + line('M-18 86 L-24 68 M18 86 L24 68 M-40 108 Q0 116 40 108', WHITE, 5)
                                   + sign(HEART, 0, 134, 10, c), c),
    'pajamas': lambda c, name: Dress(trousers(c, 170) + shirt(c) + ''.join(star(x, y, 6, WHITE) for x, y in ((-24, 100), (22, 116), (-20, 126), (24, 92), (-22, 156), (22, 154)))
                                     + buttons(WHITE, 94, 110, 126) + pair(shape('M0 78 L28 66 L22 88Z', WHITE, 3)), c, True),
    'coat': lambda c, name: Dress(dress(c, c) + ''.join(circle(x, 156 - x * x / 330, 9, WHITE) for x in range(-56, 57, 14)) + buttons(WHITE, 108, 126)
                                  + line('M-28 74 Q0 94 28 74 M18 84 L24 112', CREAM, 15), c, True, boots=BARK),
    'sailor': lambda c, name: Dress(trousers(c) + shirt(WHITE) + line('M-38 112 Q0 122 38 112 M-40 124 Q0 134 40 124', c, 4) + shape('M-33 65 Q0 80 33 65 L36 84 L0 102 L-36 84Z', c, 3) + bow(100), WHITE),
    'robe': lambda c, name: Dress(shape('M-31 64 Q0 78 31 64 L62 166 Q0 182 -62 166Z', c, 3) + line('M-60 160 Q0 176 60 160 M0 90 V168', WARM, 4) + pair(star(30, 138, 8, WARM_LIGHT)) + bow(86),
                                  c, True, cape(dark(c, .4), light(c, .35))),
    'idol': lambda c, name: Dress(frill(62, 140, WHITE) + dress(c, c) + frill(56, 130, light(c, .6)) + frill(46, 112, WHITE) + line('M-36 106 Q0 118 36 106', WARM, 6) + bow(86) + star(0, 112, 10, WARM),
                                  WHITE, cloak=pair(shape('M10 112 Q80 84 84 112 Q80 136 10 122Z', light(c, .3), 4)), boots=dark(c, .15)),
    'summer': lambda c, name: Dress(dress(c, WHITE) + ''.join(circle(x, y, 4, WHITE) for x, y in ((-30, 122), (-8, 130), (16, 122), (36, 128), (-16, 104), (12, 100))) + frill(28, 66, WHITE), WHITE),
    'happi': lambda c, name: Dress(trousers(WHITE, 152) + shirt(WHITE) + pair(shape('M12 70 L31 64 L48 142 L14 146Z', c, 3) + line('M13 72 V144', COAL, 7) + sign(FLAME, 33, 130, 9, WHITE))
                                   + line('M-39 114 Q0 122 39 114', WARM, 7), c),
    'scout': lambda c, name: Dress(trousers(dark(c, .3)) + shirt(c) + pair(box(12, 98, 18, 16, 3, dark(c, .15))) + line('M-40 126 Q0 136 40 126', BARK, 7) + shape('M-26 68 Q0 84 26 68 L0 100Z', RED, 4), c, boots=BARK),
    'overalls': lambda c, name: Dress(shirt(CREAM) + trousers(c, 162) + box(-22, 94, 44, 34, 5, c) + pair(line('M17 96 L23 70', c, 7) + circle(16, 100, 3.5, WARM)) + box(-10, 108, 20, 14, 4, light(c)), CREAM, boots=BARK),
    'suit': lambda c, name: Dress(trousers(dark(c, .3), 164) + shirt(c) + shape('M-18 70 H18 L0 116Z', WHITE) + bow(84) + buttons(WARM, 120, 131), c, True, cape(dark(c, .3), RED), COAL),
    'fairy': lambda c, name: Dress(''.join(placed(solid('M0 0 Q-24 34 0 66 Q24 34 0 0Z', light(c, i % 2 * .5), 2, 3), turn / -2.2, 104, turn=turn) for i, turn in ((0, -42), (0, 42), (1, -21), (1, 21), (0, 0)))
                                   + shape('M-31 64 Q0 78 31 64 L30 108 Q0 118 -30 108Z', c, 3) + line('M-30 108 Q0 118 30 108', GREEN, 6) + petals(0, 110, 11, WHITE), light(c, .6)),
}


HATS = {
    'straw': lambda c: body(oval(0, -54, 106, 22), '#f7dc96') + body('M-58 -58 Q-56 -112 0 -112 Q56 -112 58 -58 Q0 -44 -58 -58Z', '#f7dc96', line('M-60 -66 Q0 -52 60 -66', c, 12)),
    'chef': lambda c: body(oval(-36, -104, 28) + oval(36, -104, 28) + oval(0, -116, 32), WHITE) + body('M-48 -92 H48 L52 -56 Q0 -68 -52 -56Z', WHITE, line('M-54 -64 Q0 -76 54 -64', c, 5)),
    'witch': lambda c: body(oval(0, -58, 106, 20), c) + body('M-54 -62 Q-30 -130 10 -156 Q50 -160 66 -130 Q40 -138 32 -126 L54 -62 Q0 -48 -54 -62Z', c, line('M-54 -70 Q0 -56 54 -70', WARM, 10)) + star(68, -124, 11, WARM),
    'nightcap': lambda c: body('M-68 -48 Q-50 -124 30 -112 Q90 -100 100 -40 Q80 -62 66 -48Z', c, star(-10, -88, 9, WHITE) + star(44, -86, 7, WHITE)) + rod('M-68 -44 Q0 -74 68 -44', WHITE, 13) + ball(100, -32, 12, WHITE),
    'crown': lambda c: noises.crown(0, -72, .72, -6),
    'tiara': lambda c: body('M-44 -64 L-38 -88 L-20 -78 L0 -106 L20 -78 L38 -88 L44 -64 Q0 -80 -44 -64Z', WARM_LIGHT) + ball(0, -84, 6, c) + pair(ball(38, -90, 3.5, WHITE)),
    'wreath': lambda c: ''.join(sign(LEAF, a + 9, b * .8 - 18, 10, GREEN) + petals(a, b * .8 - 12, 14, (light(c, .2), WHITE)[i % 2], count=5) for i, (a, b) in enumerate(toward(-156 + i * 22, 72) for i in range(7))),
    'beret': lambda c: placed(rod('M0 -30 v-9', c, 5) + body('M-56 8 Q-90 -24 0 -32 Q86 -24 56 8 Q0 -8 -56 8Z', c), -10, -68, turn=-10),
    'knit': lambda c: ball(0, -112, 16, WHITE) + body('M-70 -46 Q-64 -104 0 -104 Q64 -104 70 -46Z', c, line('M-60 -76 l15 -10 l15 8 l15 -12 l15 10 l15 -10 l15 12 l15 -8 l15 10', WHITE, 4)) + rod('M-68 -44 Q0 -68 68 -44', WHITE, 15),
    'cap': lambda c: body('M-58 -62 Q-84 -104 0 -106 Q84 -104 58 -62Z', WHITE) + body('M-60 -70 Q0 -86 60 -70 V-54 Q0 -68 -60 -54Z', c) + star(0, -84, 11, WARM),
    'pirate': lambda c: body('M-100 -48 Q-76 -62 -60 -102 Q0 -140 60 -102 Q76 -62 100 -48 Q0 -76 -100 -48Z', COAL, line('M-100 -54 Q0 -82 100 -54', WARM, 6)) + sign(HEART, 0, -96, 15, WHITE),
    'shako': lambda c: SERIES[3]('Noza', False).hat.replace(CAST['Noza'].dress, c),
    'silk': lambda c: placed(body(oval(0, 0, 64, 12), c) + body('M-38 -2 L-44 -62 Q0 -72 44 -62 L38 -2 Q0 6 -38 -2Z', c, line('M-44 -14 Q0 -4 44 -14', RED, 12)) + star(26, -12, 10, WARM), 8, -72, turn=9),
    'helmet': lambda c: body('M-90 -40 Q-72 -52 -68 -62 Q-56 -110 0 -110 Q56 -110 68 -62 Q72 -52 90 -40 Q0 -66 -90 -40Z', c, line('M-70 -60 Q0 -80 70 -60', BARK, 7)) + glow(0, -80, 36) + ball(0, -80, 12, '#fff6d0'),
    'bunny': lambda c: pair(placed(body(oval(0, -38, 15, 40), WHITE, ellipse(0, -36, 7, 28, '#ffc0d0')), 26, -72, turn=12)),
    'horns': lambda c: pair(body('M24 -74 Q30 -100 50 -112 Q56 -86 48 -62Z', c)),
    'ribbon': lambda c: placed(pair(body('M0 0 Q34 -36 44 -18 Q50 16 0 0Z', c)) + ball(0, -2, 8, c), 0, -80, turn=-8),
    'glasses': lambda c: pair(line(oval(28, 12, 22), BARK, 3)) + line('M-6 10 Q0 6 6 10', BARK, 3),
    'phones': lambda c: rod('M-76 0 Q-80 -88 0 -88 Q80 -88 76 0', COAL, 7) + pair(body(oval(76, 10, 13, 24), c)),
    'sheet': lambda c: body('M-96 70 Q-110 -104 0 -104 Q110 -104 96 70 Q70 60 64 -4 Q0 -56 -64 -4 Q-70 60 -96 70Z', WHITE) + eyes(0, -68, 12, 1.9),
    'mask': lambda c: placed(body('M-26 -8 L-24 -40 L-8 -24 H8 L24 -40 L26 -8 Q22 20 0 28 Q-22 20 -26 -8Z', WHITE) + pair(line('M6 -2 q7 -7 14 -3 M12 10 l9 -2 M19 -30 v10', RED, 3)) + circle(0, 19, 3, INK), -58, -58, turn=-24),
    'tuft': lambda c: ball(0, -92, 22, CAST['Noza'].hair) + line('M6 -114 q6 -16 20 -12 M-8 -112 q-8 -12 -18 -8', CAST['Noza'].hair_shade, 4),
    'halo': lambda c: glow(0, -106, 56) + line(oval(0, -106, 40, 9), '#fff6d0', 6),
}
WINGS = {
    'wings': lambda c: pair(''.join(placed(body('M0 0 Q50 -30 128 -6 Q70 26 0 0Z', light(c, .95 - i * .1)), 24, 96, 1.2 - i * .13, -48 + i * 19) for i in (3, 2, 1, 0))),
    'gauze': lambda c: pair(faded(body('M20 96 Q90 -40 166 -10 Q170 80 20 100 Q140 100 124 166 Q60 176 20 100Z', light(c, .65), line('M20 96 L146 8 M20 100 L112 152', WHITE, 3)), .85)),
    'batwings': lambda c: pair(body('M20 100 Q70 20 150 36 Q130 62 140 92 Q112 84 102 118 Q76 100 56 128Z', dark(c, .5))),
}


@dataclasses.dataclass
class Person:
    name: str
    pose: str = 'stand'
    mood: str = 'smile'
    dress: tuple = ('own', '')                                  # with its colour, as hats, wings and held things
    extras: list = dataclasses.field(default_factory=list)      # hats and wings
    held: dict = dataclasses.field(default_factory=dict)        # by L, R, or M for both hands
    x: float = 0
    y: float = 350
    scale: float = 1
    is_mirrored: bool = False


def drawn_thing(name, color=''):
    draw, usual = THINGS[name]
    return draw(color or usual)


def carried(name, color):
    """Its light is dimmed, or it would wash out the face."""
    return drawn_thing(name, color).replace('fill="url(#lamp)"', 'fill="url(#lamp)" fill-opacity=".4"')


def arm(worn, side, raised, bent):
    """Its drawing and the place of the hand."""
    x, y = side * figures.SHOULDER[0], figures.SHOULDER[1]
    (down, out), (further_down, further_out) = toward(raised, 27), toward(raised + bent, 27)
    elbow = x + side * out, y + down
    hand = elbow[0] + side * further_out, elbow[1] + further_down
    whole = f'M{x} {y} Q{elbow[0]:.1f} {elbow[1]:.1f} {hand[0]:.1f} {hand[1]:.1f}'
    covered = whole if worn.is_long else f'M{x} {y} l{side * out * .5:.1f} {down * .5:.1f}'
    width = 20 if worn.is_long else 23
    return figures.bare_arm(whole, *hand) + line(covered, dark(worn.sleeve, .22), width + 3) + line(covered, worn.sleeve, width), hand


def leg(name, worn, side, swing):
    boot = shape('M-11 20 H11 L12 36 Q23 42 20 52 H-13Z', worn.boots, 3) + line('M-11 20 H11', dark(worn.boots, .2), 5) if worn.boots else ''
    drawn = line('M0 0 V24', SKIN, 18) + f'<g transform="scale({side} 1)">{boot}</g>' if boot else figures.bare_leg(name, side)
    return placed(drawn, side * figures.HIP[0], figures.HIP[1], turn=-side * swing)


def head(name, mood, glance):
    """The features lie a little to one side, so that it seems turned."""
    c, (left, right, _, mouth, _) = CAST[name], MOODS[mood]
    left, right = ('open' if eye == 'wide' else eye for eye in (left, right))  # a stare is no portrait
    return figures.bare_face(name) + placed(figures.eye(c, -27, left) + figures.eye(c, 27, right) + figures.MOUTHS[mouth], glance) + figures.front_hair(name, mood)


def rimmed(drawn, color):
    """With an edge that sets it off from any place."""
    flat = re.sub(r'<circle[^>]*url\(#lamp\)[^>]*>|<(\w+Gradient|clipPath|text).*?</\1>|<g opacity.*?</g>', '', drawn)
    flat = re.sub(r'(?<=fill=")url\(#\w+\)|(?<=")#[0-9a-f]{3,6}', color, flat)
    flat = re.sub(r'stroke-width="([\d.]+)"', lambda found: f'stroke-width="{float(found[1]) + 6:g}"', flat)
    return f'<g stroke="{color}" stroke-width="6" stroke-linejoin="round">{flat}</g>{drawn}'


def portrayed(who, rim=WHITE):
    """The head lies around the origin, the feet stand at y 190."""
    name, pose, color = who.name, POSES[who.pose], who.dress[1] or CAST[who.name].dress
    worn = DRESSES[who.dress[0]](color, name)
    behind, before, held_behind, in_hands = '', '', '', ''
    for side, key, which, angles in ((-1, 'L', 'left', pose.left), (1, 'R', 'right', pose.right)):
        drawn, (x, y) = arm(worn, side, *angles)
        hand = circle(x, y, 10.5, figures.SKIN_SHADE) + circle(x, y - .5, 9.5, SKIN)
        held = ''
        if key in who.held:
            kind = who.held[key][0]
            held = placed(f'<g transform="scale({side} 1)">{carried(*who.held[key])}</g>', x + side * 6 * (kind in HELD_LEVEL), y - 3, turn=0 if kind in HELD_LEVEL else side * 12)
            if kind in HELD_BEHIND:
                held_behind, held = held_behind + held, ''
        if pose.before in (which, 'both') or pose.over == which:
            before += drawn
        else:
            behind += drawn
        in_hands += held + hand
    middle = placed(carried(*who.held['M']), 0, 142) if 'M' in who.held else ''

    def extras(stock):
        return ''.join(stock[kind](own or color) for kind, own in who.extras if kind in stock)

    def nodding(part):
        return f'<g transform="rotate({pose.nod:g} 0 66)">{part}</g>'
    figure = (nodding(figures.BACK_HAIR[name](CAST[name])) + worn.cloak + behind + leg(name, worn, -1, pose.legs[0]) + leg(name, worn, 1, pose.legs[1]) + figures.neck()
              + worn.clothes + before + nodding(head(name, who.mood, 5 if 'R' in who.held else 0) + extras(HATS)) + middle + in_hands)
    return (f'<g transform="scale({-1 if who.is_mirrored else 1} 1) translate(0 {-pose.lift:g}) rotate({pose.lean:g} 0 150)">'
            f'{extras(WINGS)}{held_behind}{rimmed(figure, rim)}</g>')
