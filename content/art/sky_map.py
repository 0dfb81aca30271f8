"""The map of the islands in the night sky: the sky, the layers between, the islands, and how one is born.

The map measures in units of the screen around the camera's place of rest; an island is drawn around the middle of its ground."""
import random

from .brand import mascot
from .controls import block
from .isles import WOOD, aurora, coral, crystals, flower, oak, palm, scallop, star_lamp, toadstool, tuft
from .scenery import cloud, house, island, lighthouse, moon, stars
from .sparkle import *
from .tables import bundled, rows

UNITS = 113.6  # of the screen in one of the world
PLACES = ((-128, -150, 1), (128, 128, 1), (410, -130, 1), (860, 190, .72), (1032, -30, .6), (912, -236, .52))  # x, y, size
MIST = '#8d84d8'


def halo(name, x, y, across, down, color, strength):
    return gradient(name, (0, color, strength), (.5, color, strength * .4), (1, color, 0), way='', kind='radial') + ellipse(x, y, across, down, f'url(#{name})')


def inlaid(image):
    """A picture as a part of another, around its pivot."""
    return placed(image['body'], -image['pivot'][0] * image['width'], (image['pivot'][1] - 1) * image['height'])


def lettering(x, y, text, size, fill, rim, more=''):
    return writing(x, y, text, size, rim, f'stroke="{rim}" stroke-width="{size * .24:g}" stroke-linejoin="round" {more}') + writing(x, y, text, size, fill, more)


# --- the sky ---

@drawing
def map_sky(width=860, height=1430):
    chance = random.Random(11)
    air = gradient('sky', (0, '#0b0f30', 1), (.35, '#1b2160', 1), (.62, '#3d3a94', 1), (.8, '#8555b0', 1), (.92, '#e585b0', 1))
    milk = ''.join(halo(f'milk{i}', 60 + i * 125, 900 - i * 105, 250, 150, color, .3) for i, color in enumerate((PINK, VIOLET, CYAN, VIOLET, CYAN, VIOLET, PINK)))
    dust = ''.join(circle(x, 950 - x * .84 + chance.gauss(0, 70), chance.uniform(.6, 1.5), WHITE, f'opacity="{chance.uniform(.2, .8):.2f}"')
                   for x in (chance.uniform(0, width) for _ in range(520)))
    return picture(width, height, air + box(0, 0, width, height, 0, 'url(#sky)') + faded(placed(aurora('#5fffc0', 560), scale=.7), .4)
                   + milk + dust + stars(width, height * .85, 150))


@drawing
def map_moon():
    return around(placed(moon(0, 0), scale=.72), 125)


def cloud_row(color, rim, seed, width=900):
    """Puffs whose tops catch the moonlight. Rows join at their ends."""
    chance = random.Random(seed)
    puffs = [(x, chance.uniform(0, 34), chance.uniform(48, 82)) for x in range(0, width, 90)]
    puffs = [(x + shift, y, r) for x, y, r in puffs for shift in (-width, 0, width)]
    body = (''.join(circle(x, y, r, rim) for x, y, r in puffs) + ''.join(circle(x - 5, y + 7, r, color) for x, y, r in puffs)
            + box(0, 40, width, 200, 0, color))
    return cutout(body, 0, -90, width, 130) | {'scale': .8}


def cloud_sea(color, rim, seed, y, z):
    row = cloud_row(color, rim, seed)
    return [sprite(row, pos=(x * 8.97 - 10 - seed, y, z)) for x in range(4)] + [
        sprite(around(box(-20, -20, 40, 40, 0, color), 8), pos=(3, y - 3.2, z), scale=(220, 25, 1))]


def constellation(*spots):
    body = line('M' + 'L'.join(f'{x} {y}' for x, y in spots), '#c9c4ff', 2, 'opacity=".4"')
    return around(body + ''.join(circle(x, y, 9, LEMON, 'opacity=".18"') + star(x, y, 6, LEMON) for x, y in spots), 110)


def depths():
    """All that lies between sky and map, in units of the world."""
    def far_island(x, y, size, top):
        dim = mix(DUSK, '#7d76d0', size)
        shadow = f'<filter id="dim"><feFlood flood-color="{dim}" flood-opacity=".72"/><feComposite in2="SourceGraphic" operator="atop"/></filter>'
        image = cutout(shadow + f'<g filter="url(#dim)">{island(0, 0, 1, MINT, DUSK, top)}</g>', -110, -120, 110, 104)
        return sprite(image, scale=size).moves(pos=swing((x, y, 3), (x, y + .08, 3), 8)).plays(loop=True)
    wisp = cutout(cloud(0, 0, 1.6, 1, WHITE), -8, -80, 258, 26)
    falling = sprite(STREAK, color=LEMON, rotation=205, scale=(1.5, .4, 1)).moves(
        pos=keys((2, 1.6, 4.6, 5), (2.8, -2.4, 2.7, 5)), alpha=keys((2, 0), (2.2, .9), (2.5, .9), (2.8, 0))).plays(7, loop=True)
    far = group(sprite(constellation((-70, 50), (-34, 62), (-20, 30), (-16, -60), (30, -40), (46, -6)), pos=(1.7, -1.5, 5)),
                sprite(constellation((-90, 10), (-50, -30), (0, -6), (44, -46), (90, -10)), pos=(3.6, .6, 5)),
                falling, twinkles(12, 8, 9, size=(.1, .26), pos=(.5, 1, 5)), cloud_sea('#a468b4', '#f0a6c8', 1, -3, 4.5),
                component='Parallax', share=-1)
    return group(far, far_island(-2.1, .55, .42, house(-20, -12) + placed(oak(), 40, -12, .5)), far_island(1.7, -1.9, .34, house(0, -12, 1.3)),
                 far_island(3.9, 2.2, .5, placed(oak(), -30, -12, .6) + house(36, -10)), far_island(5.4, -.6, .3, placed(palm(), 0, -12, .6)),
                 [sprite(wisp, color=MIST, alpha=.2, scale=size).moves(pos=swing((x, y, 2), (x + .7, y, 2), 14 + i * 3)).plays(loop=True)
                  for i, (x, y, size) in enumerate(((-3.4, -.4, 1), (.6, -.9, .8), (2.6, 2.9, .7), (4.4, .4, 1.1), (-1, 2.4, .6)))],
                 cloud_sea('#7c55a8', '#c58ccf', 2, -3.5, 1.5), cloud_sea('#574596', '#9480d4', 3, -4.1, 1), name='AreaEffect_01', scale=UNITS)


# --- islands ---

ROCK = ('M-140 12 Q-136 48 -110 62 L-98 92 Q-88 104 -76 88 L-58 104 Q-44 136 -22 140 L-6 172 Q4 184 14 166 L28 132 Q52 126 62 98 '
        'L80 108 Q92 112 96 92 L106 64 Q134 50 140 12Z')
GROUND = 'M-146 6 Q-142 -34 -70 -46 Q0 -58 70 -46 Q142 -34 146 6 Q140 42 70 52 Q0 62 -70 52 Q-140 42 -146 6Z'
LIP = ('M-146 6 Q-150 44 -124 42 Q-116 66 -92 56 Q-76 80 -52 66 Q-30 88 -8 70 Q16 88 38 68 Q62 82 78 60 Q104 68 116 44 Q148 44 146 6Z')


def land(top, side, glow, marks='', veins=''):
    strata = line('M-130 70 Q-60 104 0 96 T130 72 M-70 122 Q0 140 70 116', dark(side, .3), 5, 'opacity=".5"')
    facet = shape('M14 180 L34 60 H150 V180Z', dark(side, .5), more='opacity=".35"')
    pebbles = ''.join(placed(solid('M-16 -8 Q0 -14 16 -8 L2 20Z', side, 6, 3), x, y, size) for x, y, size in ((-128, 112, .8), (124, 128, .6), (-70, 158, .5)))
    return (halo('glow', 0, 0, 200, 200, glow, .5) + pebbles + solid(ROCK, side, 7, 6, strata + facet + veins)
            + shape(LIP, dark(top, .6), 7) + shape(GROUND, dark(top, .6), 7) + shape(LIP, dark(top, .2))
            + fall('ground', light(top, .35), top) + within(shape(GROUND, '#000'), shape(GROUND, 'url(#ground)') + marks, 'ground_marks'))


def waterfall(x, y, width, color):
    return (gradient('water', (0, color, 1), (.6, light(color), .8), (1, WHITE, 0))
            + shape(f'M{x} {y} q{width / 2} -2 {width} -6 q6 10 6 30 V196 h{-width - 2} V{y + 30} q0 -20 -4 -30Z', 'url(#water)')
            + line(f'M{x + 10} {y + 16} v34 M{x + width - 3} {y + 36} v40', WHITE, 3, 'opacity=".7"'))


def meadow_island():
    marks = (line('M-30 -8 Q-10 14 -44 28 Q-64 38 -50 62', '#f3e6c0', 17) + ellipse(66, 14, 40, 15, '#3fa8d8') + ellipse(66, 16, 36, 12, '#7fdcf5')
             + line('M72 20 Q84 34 80 56', '#7fdcf5', 22))
    tower = (solid('M-38 10 L-24 -90 H24 L38 10 Q0 22 -38 10Z', '#fff0d4', 6, 6) + solid('M-32 -88 L0 -128 L32 -88Z', '#ff7a7a', 6, 5)
             + box(-11, -20, 22, 34, 10, WOOD) + circle(0, -46, 8, WARM))
    return (land('#86d96c', '#c08a58', '#b8ffb0', marks) + waterfall(68, 53, 24, '#7fdcf5')
            + solid(oval(20, -34, 74, 30), '#6fcf78', 6, 5) + placed(oak(), -100, -10, .56) + placed(oak(), 104, -16, .42) + house(54, -30, .95)
            + placed(tower, -24, -18, .92) + line('M-128 24 L-78 38 M-122 16 V32 M-104 21 V38 M-86 26 V43', PAPER, 4)
            + ''.join(flower(x, y, color, .75) for x, y, color in ((-6, 38, WHITE), (16, 22, '#ffb3cd'), (30, 44, WHITE), (122, 12, '#ffb3cd'), (-74, 10, LEMON)))
            + tuft(-18, 52, '#58b858'))


def coast_island():
    lagoon = (ellipse(-8, 24, 88, 30, WHITE) + fall('lagoon', '#7ff0e8', '#28b4e0') + ellipse(-8, 25, 83, 26, 'url(#lagoon)') + line('M-50 34 Q-58 46 -56 60', '#3fc4e4', 34)
              + line('M-56 18 q8 -7 16 0 t16 0 M4 34 q8 -7 16 0 t16 0', WHITE, 3, 'opacity=".8"'))
    boat = solid('M-20 0 H20 L12 11 H-12Z', '#ff7a7a', 4, 2) + solid('M0 -4 V-36 L20 -4Z', PAPER, 4, 1)
    tower = (solid('M-24 6 L-15 -92 H15 L24 6 Q0 14 -24 6Z', PAPER, 6, 4, shape('M-30 -14 V-36 H30 V-14Z M-30 -58 V-78 H30 V-58Z', '#ff6f6f'))
             + solid('M-12 -116 H12 V-94 H-12Z', '#ffe58f', 6, 1) + solid('M-20 -116 L0 -136 L20 -116Z', '#ff6f6f', 6, 3) + box(-22, -96, 44, 8, 4, INK))
    shells = scallop(40, 104, .2, PAPER) + star(-92, 76, 10, LEMON) + star(2, 128, 8, LEMON)
    return (land('#ffe3a0', '#f0957f', '#8fe8ff', lagoon, shells) + waterfall(-72, 54, 32, '#3fc4e4') + solid(oval(66, -26, 46, 20), '#b4bcd4', 6, 6)
            + placed(tower, 66, -32, .95) + placed(palm(), -88, -12, .8) + placed(palm(), -30, -26, .55) + placed(coral(), 116, 12, .44)
            + scallop(88, 44, .3, '#c9b0ff') + placed(solid(STAR, '#ff8a6a', 5, 4), -116, 20, .42, 18) + placed(boat, 16, 12, .9))


def crystal_island():
    marks = (halo('pool', 0, 14, 100, 40, '#bff6ff', .9) + line('M-88 24 L-44 40 L0 28 L44 44 L92 22', '#efeaff', 2.5)
             + ''.join(star(x, y, 8, LEMON) for x, y in ((-88, 24), (-44, 40), (0, 28), (44, 44), (92, 22))))
    hanging = ''.join(placed(crystals(color), x, y, size, turn) for color, x, y, size, turn in (('#7fe3f5', -66, 92, .36, 205), ('#ffb0e8', 52, 104, .3, 155)))
    return (land('#a99af5', '#5546b0', '#c0a8ff', marks, ''.join(star(x, y, 5, '#bff6ff') for x, y in ((-20, 110), (10, 144), (90, 76), (-108, 64)))) + hanging
            + halo('shine', 0, -80, 110, 110, '#bff6ff', .7) + placed(crystals('#ffb0e8'), 62, -20, .55) + placed(crystals('#7fe3f5'), -4, -14, 1.02)
            + placed(toadstool('#f07ad0'), -96, 2, .55) + placed(toadstool('#ffb060'), -62, 16, .28) + placed(star_lamp(), 108, 14, .6))


def sleeping_island():
    """Any that is not open yet, tucked into clouds."""
    dim = '#4d4a9a'
    puffs = ''.join(oval(x, y, r) for x, y, r in ((-104, 4, 36), (-58, -26, 48), (6, -44, 56), (68, -20, 46), (108, 8, 34), (56, 20, 40), (-4, 22, 44), (-60, 22, 38)))
    return (halo('glow', 0, 20, 180, 170, VIOLET, .25) + placed(solid(ROCK, dim, 7, 8) + solid(GROUND, dim, 7, 4), 0, 10, .84) + solid(puffs, '#9a92e0', 6, 12)
            + gloss('M-30 -68 Q-16 -88 8 -88', 7, .35) + ''.join(writing(x, y, 'z', size, '#d9d4ff') for x, y, size in ((92, -70, 24), (112, -92, 32))))


def part(image, *children, **attributes):
    """A drawing on a canvas, standing on its origin."""
    return Thing('image', children, {'image': image, 'size': (image['width'], image['height']), 'pivot': image['pivot'], 'touches': False} | attributes)


def spot(*children, **attributes):
    return group(*children, size=(0, 0), **attributes)


def glint(x, y, at, color=WHITE):
    return part(SPARK, pos=(x, y), color=color).moves(scale=keys((at, 0), (at + .3, .55, 'quadOut'), (at + .8, 0, 'quadIn')))


def song_rising():
    def note(i):
        x, at = (-96, 44, 110, -40)[i], i * 1.1
        return part(NOTES[i]).moves(pos=keys((at, x, 40), (at + 2.4, x + 22, 170, 'quadOut')), rotation=keys((at, -14), (at + 2.4, 14)),
                                    scale=keys((at, 0), (at + .5, .42, 'quadOut'), (at + 1.9, .42), (at + 2.4, 0, 'quadIn')))
    return spot([note(i) for i in range(4)]).plays(6, loop=True)


def sails():
    blades = ''.join(placed(line('M0 0 V-62', dark(WOOD), 5) + solid('M3 -64 H22 V-18 H3Z', PAPER, 4, 2), turn=i * 90) for i in range(4))
    return part(around(blades + circle(0, 0, 7, WARM_DARK), 72), pos=(-24, 100)).loops(rotation=keys((0, 0), (7, -360)))


def beacon():
    beam = cutout(gradient('b', (0, LEMON, .9), (1, LEMON, 0), way='x2="1"') + shape('M0 -5 L190 -42 V42 L0 5Z', 'url(#b)'), 0, -44, 190, 44)
    return part(beam, pos=(66, 132)).loops(scale=swing((-1, 1, 1), (1, 1, 1), 6))


def glints():
    return spot([glint(x, y, i * .45) for i, (x, y) in enumerate(((-8, 158), (50, 84), (-52, 70), (14, 60), (76, 78), (-70, -120)))]).plays(3.2, loop=True)


ISLANDS = ((meadow_island, sails, MINT), (coast_island, beacon, CYAN), (crystal_island, glints, VIOLET))


def name_plate(area, color):
    return around(box(-128, -19, 256, 46, 22, dark(color, .5)) + box(-128, -23, 256, 46, 22, PAPER) + circle(-105, 0, 17, dark(color, .12))
                  + writing(-105, 8, area.AREA_ID, 22, WHITE) + writing(14, 9.5, area.NAME, 26, INK), 130, 29)


def guide():
    sign = box(-44, 30, 88, 30, 15, WHITE) + shape('M-10 56 L0 72 L10 56Z', WHITE, 4) + box(-41, 33, 82, 24, 12, PINK) + writing(0, 52, 'NEXT', 19, WHITE)
    return cutout(placed(inlaid(mascot('joy')), 0, 32, .56) + sign, -50, -54, 50, 76)


def seal():
    tails = pair(solid('M6 20 L30 16 L38 52 L24 46 L14 56Z', PINK, 4, 2))
    return around(tails + solid(spiked(40, 35, 16), WARM, 5, 4) + circle(0, 0, 30, 'none', f'stroke="{WHITE}" stroke-width="2"') + star(0, -14, 10, WHITE)
                  + lettering(0, 13, 'CLEAR', 17, WHITE, '#b86a10'), 60)


def label(name, *children, **attributes):
    return Thing('text', (*children, Thing('Outline', (), {'color': DEEP, 'distance': (2, 2)})), {'name': name, 'touches': False} | attributes)


def zone(area, color):
    """Below an island: its name, a mark for each of its notes, and how many of them are home."""
    if not area:
        plate = around(box(-126, -27, 252, 54, 27, '#4d4a9a'), 130, 30)
        return spot(part(plate, pos=(0, -156)), label('Notes', pos=(0, -156), size=(240, 50), font_size=34, color='#d9d4ff'), name='AreaZone')
    count = sum(quest.NOTE_APPEAR for quest in rows('M_QUEST') if quest.AREA_ID == area.AREA_ID)
    marks = [part(note_mark(), name=f'Note{i + 1}', pos=((i - (count - 1) / 2) * 13 - 6, 24)) for i in range(count)]
    tray = around(box(-128, -30, 256, 66, 18, DEEP, 'opacity=".72"'), 130, 38)
    nameless = around(box(-126, -21, 252, 42, 21, '#4d4a9a') + writing(0, 9, '？？？', 24, '#c4bcf8'), 130, 24)
    return spot(part(tray, pos=(0, -184)), part(nameless, pos=(0, -140)), part(name_plate(area, color), name='AreaImage', pos=(0, -140)),
                label('Notes', marks, pos=(0, -202), size=(240, 30), font_size=20),
                part(NOTES[2], name='NotesImage', pos=(-96, -202), size=(28, 28), keep_aspect=True),
                label('AreaLabel', pos=(0, -140), size=(240, 40), font_size=24),
                Thing('image', (), {'name': 'Status', 'pos': (-112, -112), 'size': (96, 36), 'touches': False}), name='AreaZone')


def slot(number, x, y, size):
    area = next((area for area in rows('M_AREA') if area.AREA_ID == number), None)
    _, life, color = ISLANDS[number - 1] if area else (None, list, None)
    drift = 4 + number * .7
    icon = Thing('image', [spot(life(), song_rising() if area else [], name='Life')], {'name': 'Icon', 'size': (400, 400), 'touches': False})
    lock = around(circle(0, 0, 36, DEEP, 'opacity=".55"') + emblem('Lock', 46, LEMON), 38)
    ring = part(THIN_RING, color=LEMON, pos=(0, -4)).moves(scale=keys((0, 1.2, .5, 1), (1.4, 2.1, .9, 1, 'quadOut')), alpha=keys((0, 0), (.2, .9), (1.4, 0)))
    perch = {1: (70, 140), 2: (-10, 172)}.get(number, (-96, 150))
    hop = part(guide()).moves(pos=swing(perch, (perch[0], perch[1] + 16), 1.4))
    return Thing('button', [
        Thing('image', (), {'name': 'Asleep', 'image': '00.png', 'size': (400, 400), 'active': False, 'touches': False}),
        icon.loops(pos=swing((0, -5), (0, 5), drift)), zone(area, color), part(lock, name='Lock', pos=(0, 8)),
        part(seal(), name='Clear', pos=(-112, -72), rotation=12, scale=.85), spot(ring, hop, name='Next').plays(1.4, loop=True),
        Thing('button', (), {'name': 'MusicDetailBtn', 'image': song_button(), 'pos': (134, -190), 'size': (72, 72), 'component': 'PressEffect'}),
    ], {'name': f'QuestAreaContent_{number}', 'pos': (x, y), 'size': (280, 320), 'scale': size, 'look': 'none',
        'component': 'ClipPlayer', 'clip': 'PlanetsBirth', 'clips': 'PlanetsBirth, PlanetsBirth2', 'automatic': False})


def way():
    """Stars that lead from each island to the next; a light runs along them."""
    steps = []
    for (x1, y1, _), (x2, y2, _), bend in zip(PLACES, PLACES[1:], (-120, 150, -110, 60, 60)):
        length = math.hypot(x2 - x1, y2 - y1)
        count = round(length / 30)
        for i in range(2, count - 1):
            t = i / count
            aside = bend * 4 * t * (1 - t) / length
            steps.append((x1 + (x2 - x1) * t - (y2 - y1) * aside, y1 + (y2 - y1) * t + (x2 - x1) * aside))
    pebble = around(halo('g', 0, 0, 18, 18, LEMON, .6) + star(0, 0, 8, LEMON), 18)
    return spot([part(pebble, pos=place).moves(scale=keys((i * .08, .7), (i * .08 + .25, 1.4), (i * .08 + .7, .7)))
                 for i, place in enumerate(steps)], name='Way').plays(len(steps) * .08 + .8, loop=True)


# --- a birth ---

LANDING = .75  # seconds until the star has fallen into the clouds


def birth_clip(swell):
    shiver = [(i * .05 + .25, (-1) ** i * 2.5) for i in range(9)]
    def late(at):
        return {'scale': keys((0, 0), (at, 0), (at + .18, 1.12, 'quadOut'), (at + .3, 1, 'quadInOut'))}
    return clip({'Asleep': {'active': keys((0, True), (LANDING + .3, False)), 'rotation': keys((0, 0), *shiver, (LANDING, 0)),
                            'scale': keys((LANDING, 1), (LANDING + .3, 1.5, 'quadOut')), 'alpha': keys((LANDING, 1), (LANDING + .3, 0))},
                 'Icon': {'scale': keys((0, 0), (LANDING, 0), (LANDING + .35, swell, 'cubicOut'), (LANDING + .6, .96, 'quadInOut'), (LANDING + .8, 1, 'quadInOut'))},
                 'AreaZone': late(1.45), 'MusicDetailBtn': late(1.6), 'QuestTwiceIcon': late(1.75), 'Next': late(1.9)})


def birth_effect(*more):
    comet = sprite(charm(STAR, WARM), sprite(GLOW, color=LEMON, scale=2.4), trail(time=.35, width=.3, color=LEMON)).moves(
        pos=keys((.15, 3.4, 5.6), (LANDING, 0, 0, 'quadIn')), rotation=keys((0, 0), (LANDING, 400)), scale=keys((0, 0), (.15, 1, 'jump'), (LANDING, 1), (LANDING + .05, 0)))
    return group(comet, flash(SUNBURST, LEMON, 3, LANDING, 1.1, 40, material='ShaderParticle'), flash(GLOW, WHITE, 8, LANDING, .5),
                 flash(THIN_RING, LEMON, 3.2, LANDING, .7), flash(THIN_RING, CYAN, 2.6, LANDING + .18, .7),
                 fling([PUFF], 12, 2.5, 1.5, LANDING, .9, spin=40, color='#c4bcf8'), fling(NOTES + STARS, 14, 2.6, .7, LANDING + .1, 1.5, drop=.4, seed=2),
                 sparks(WARM, 40, 7, LANDING), *more, scale=UNITS).plays(3)


SOUNDS = {
    'SE_Area_1': 'voice flute volume 0.6\n  G5:0.07 C6 E6 G6:0.3\nvoice brush volume 0.4\n  C7:0.3',
    'SE_Area_2': 'voice steel volume 0.7 ring 0.5\n  F5:0.08 A5 C6 F6:0.3\nvoice brush volume 0.5\n  C6:0.15 C7:0.3',
    'SE_Area_3': 'voice bell volume 0.7 ring 0.6\n  A5:0.07 E6 B6 E7:0.4*0.6',
}
BIRTH_SOUND = f'''volume 0.7
reverb 0.3
voice flute volume 0.3
  -:0.15 G7>G5:0.6
voice drum volume 0.8 at {LANDING}
  C3:0.4
voice harp volume 0.7 pan -0.2 at {LANDING}
  C4:0.06 G4 C5 E5 G5 C6 E6 G6:0.8
voice pad volume 0.5 at {LANDING}
  C4+G4+E5:1.4
voice bell volume 0.6 pan 0.3 at 1.45
  G5:0.15 C6 E6 C6+G6+C7:0.9
'''


@bundled
def area_map():
    kit = Kit('areaprefab', 2)
    banks = (cloud_row('#3c3480', '#7468c0', 4), -470), (cloud_row('#322b6c', '#5d53a8', 5), -570)
    bank = [part(row, pos=(-700 + i * 897, y)) for row, y in banks for i in range(3)] + [
        Thing('image', (), {'color': '#322b6c', 'pos': (400, -890), 'size': (2400, 400), 'touches': False})]
    kit.template('AreaMap', group(depths(), bank, way(), [slot(i, *place) for i, place in enumerate(PLACES, 1)], anchors=(0, 0), size=(640, 640)))
    yield from kit
    for number, draw in enumerate((sleeping_island, *(one[0] for one in ISLANDS))):
        yield 'areaprefab', f'{number:02}', around(draw(), 200) | {'scale': 2}
    yield 'areaprefab', 'PlanetsBirth.anim', birth_clip(1.3)
    yield 'areaprefab', 'PlanetsBirth2.anim', birth_clip(1.16)
    for name, voices in SOUNDS.items():
        yield 'areaprefab', f'{name}.sound', f'volume 0.5\nreverb 0.15\n{voices}\n'

    kit = Kit('areaeffect')
    kit.template('PlanetsBirth', birth_effect(confetti(LANDING + .2)))
    kit.template('PlanetsBirth3', birth_effect())
    yield from kit
    yield 'areaeffect', 'SE_Area_Birth.sound', BIRTH_SOUND


# --- the page's controls ---

@drawing
def song_button():
    return around(circle(0, 2, 26, dark(VIOLET, .5)) + circle(0, 0, 26, WHITE) + circle(0, 0, 22.5, VIOLET) + emblem('Music', 30), 36) | {'scale': 2}


@drawing
def status_word(word):
    return around(box(-46, -16, 92, 32, 16, WHITE) + box(-43, -13, 86, 26, 13, PINK) + writing(0, 7, word, 19, WHITE), 48, 18) | {'scale': 2}


@drawing
def note_mark(state='away'):
    return around(star(0, 0, 7.5, WARM) if state == 'home' else circle(0, 0, 3, '#7a74b8'), 8) | {'scale': 2}


@drawing
def map_arrow():
    path = 'M-12 -24 L14 0 L-12 24'
    return around(line(path, NIGHT, 22) + line(path, WHITE, 17) + line(path, WARM, 10), 32, 40) | {'scale': 2}


@drawing
def mode_button(kind, sign, text):
    ink = WHITE if kind == 'pink' else '#6b4100'
    return picture(200, 72, placed(block(188, 60, 18, kind) + placed(emblem(sign, 32, ink), 32, 27) + writing(114, 36, text, 25, ink), 6, 6), scale=2)


@drawing
def remainder():
    return picture(40, 34, box(0, 0, 40, 34, 17, DEEP, 'opacity=".72"'), slices=(18, 0, 18, 0))


@drawing
def record():
    grooves = ''.join(circle(0, 0, r, 'none', 'stroke="#5a5494" stroke-width="1.5"') for r in (40, 48, 56, 64))
    return around(circle(0, 0, 72, INK) + grooves + gloss('M-52 -28 A60 60 0 0 1 -20 -56 M52 28 A60 60 0 0 1 20 56', 6, .35) + circle(0, 0, 30, PINK) + emblem('Music', 38), 75)
