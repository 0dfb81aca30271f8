"""The raid's map: a stormy sky, four islands with a boss on each, and the pictures of its windows.

The map measures in units of the screen around its middle; an island is drawn around the middle of its ground."""
from . import controls
from .isles import coral, cupcake, lollipop, palm
from .noises import COLORS, GLAD_NOTE, face, figure, shapes, standing
from .raid_places import PLACES as ARENAS, gear, volcano
from .scenery import cloud, stars
from .sky_map import UNITS, cloud_row, halo, inlaid, label, land, lettering, part, seal, spot
from .sparkle import *
from .stages import chest
from .tables import bundled, drawing_of, rows
from .tunes import MINOR, Song

BUNDLE = 'raid_1'
SPOTS = ((-152, -196), (156, -62), (-152, 104), (152, 226))
MAP_LAYER = 12


@drawing
def raid_sky(width=860, height=1430):
    air = gradient('sky', (0, '#140c2e', 1), (.25, '#3a1650', 1), (.5, '#4a2470', 1), (.75, '#2c2c7c', 1), (1, '#171c4c', 1))
    storm = ''.join(cloud(x, y, size, .28, '#1a1040') for x, y, size in ((40, 430, 2.2), (560, 700, 2), (-30, 860, 1.8), (520, 1010, 2.4)))
    return picture(width, height, air + box(0, 0, width, height, 0, 'url(#sky)') + halo('ember', 590, 420, 420, 380, '#ff7a5a', .55)
                   + rays(590, 420, 1100, 16, '#ffb066', .05) + stars(width, height, 130) + storm)


# --- the controls ---

@drawing
def raid_tray(width, height):
    return picture(width, height, box(1.5, 1.5, width - 3, height - 3, 24, DEEP, 'fill-opacity=".8" stroke="#8f7fe0" stroke-width="3"'), scale=2)


@drawing
def raid_button(kind, sign, size=68):
    face_ = placed(inlaid(controls.round_button(kind, 84)) + placed(emblem(sign, 46, '#6b4100' if kind == 'warm' else WHITE), 0, -3), scale=size / 84)
    return around(face_, 36) | {'scale': 2}


@drawing
def raid_star(state):
    lit = star(0, 1, 19, WARM_DARK) + star(0, 0, 17, WARM) + star(-1, -2, 8, WARM_LIGHT)
    return around(lit if state == 'on' else star(0, 1, 16, '#dccdb2'), 19) | {'scale': 2}


@drawing
def raid_square(state):
    color = LEMON if state == 'on' else '#6e709c'
    glow = halo('lit', 0, 0, 84, 34, LEMON, .8) if state == 'on' else ''
    return around(glow + ellipse(0, 0, 66, 21, color, 'opacity=".3"') + ellipse(0, 0, 66, 21, 'none', f'stroke="{color}" stroke-width="4"'), 84, 34) | {'scale': 2}


@drawing
def raid_road(state):
    def step(i):
        x, y = (i - 2.5) * 27, 9 * math.sin(i * 1.26)
        if state == 'off':
            return circle(x, y, 6, '#8f86c8', 'opacity=".7"')
        return circle(x, y, 15, LEMON, 'opacity=".22"') + star(x, y, 11, WARM, -90 + i * 20)
    return around(''.join(step(i) for i in range(6)), 90, 28) | {'scale': 2}


@drawing
def raid_map_gauge(state):
    if state == 'off':
        return picture(224, 22, box(1, 1, 222, 20, 10, NIGHT, 'stroke="#8f7fe0" stroke-width="2"'), scale=2)
    return picture(218, 16, fall('hp', '#ff9a7a', '#f0456e') + box(0, 0, 218, 16, 8, 'url(#hp)'), scale=2)


@drawing
def raid_number():
    """What a boss's place on the road is written on."""
    return around(circle(0, 0, 18, DEEP, 'stroke="#8f7fe0" stroke-width="3"'), 20) | {'scale': 2}


@drawing
def raid_seal():
    return seal()


@drawing
def raid_chest():
    return around(placed(chest('#c8386a', WARM), 0, 22, .52), 34, 30) | {'scale': 2}


@drawing
def raid_heading(sign, text, color):
    size = min(22, 154 / len(text))
    return picture(220, 42, box(0, 0, 220, 42, 21, color) + placed(emblem(sign, 30), 30, 21) + writing(126, 21 + size * .37, text, size, WHITE), scale=2)


@drawing
def raid_gauge(state):
    if state == 'off':
        return picture(500, 40, box(0, 0, 500, 40, 20, DEEP), scale=2)
    return picture(492, 32, fall('hp', '#ff9a7a', '#f0456e') + box(0, 0, 492, 32, 16, 'url(#hp)') + box(14, 4, 464, 7, 3.5, WHITE, 'opacity=".35"'), scale=2)


@drawing
def raid_victory():
    shine = within(ellipse(0, 0, 250, 98, '#000'), halo('shine', 0, 0, 250, 98, WARM, .8) + rays(0, 0, 260, 18, PAPER, .6))
    bits = ''.join(star(x, y, size, color, x) for x, y, size, color in (
        (-222, -50, 15, PINK), (-120, -74, 11, CYAN), (128, -72, 13, MINT), (226, -40, 11, VIOLET), (-196, 68, 10, MINT), (200, 68, 14, PINK)))
    notes = placed(inlaid(GLAD_NOTE), -196, 8, .72, -12) + placed(inlaid(GLAD_NOTE), 200, 8, .72, 12)
    words = lettering(0, 46, '討伐成功!', 62, WARM_LIGHT, '#c2560e')
    return around(shine + bits + notes + placed(emblem('Crown', 66, WARM_DARK), 0, -52) + words, 250, 98) | {'scale': 2}


@drawing
def raid_paper():
    """As all windows are made, in one piece and half as large."""
    seam = box(3.75, 3.75, 112.5, 112.5, 10.25, 'none', f'stroke="{SHADE}" stroke-width="1.5"')
    return picture(120, 123, box(0, 3, 120, 120, 14, '#d3c2a6') + box(0, 0, 120, 120, 14, PAPER) + seam, scale=2)


def title():
    plate = 'M-146 -44 H146 L134 4 L146 52 H-146 L-134 4Z'
    crest = solid('M0 -70 Q20 -60 40 -62 V-36 Q40 -14 0 -2 Q-40 -14 -40 -36 V-62 Q-20 -60 0 -70Z', WARM, 5, 4) + placed(emblem('Raid', 38, '#8a2a4a'), 0, -40)
    return around(placed(shape(plate, WARM_LIGHT, 10) + solid(plate, '#c8386a', 3, 8), 0, 10) + crest + pair(star(66, -22, 9, LEMON) + star(96, -20, 6, LEMON))
                  + lettering(0, 42, 'ギルドレイド', 41, WHITE, '#5a1440'), 158, 74) | {'scale': 2}


# --- the bosses ---

def portrait(boss, one):
    """Roaring, on the stage where it is fought."""
    def limbs(front):
        return ''.join(placed(f'<g transform="scale({-1 if limb.mirrored else 1} 1)">{inlaid(limb.image)}</g>', *limb.at, turn=-limb.angles[0])
                       for limb in one.limbs if limb.front == front)
    x, y, size, temper = one.face
    body = limbs(False) + inlaid(one.body) + placed(inlaid(face('Sulk', temper)), x, y, size) + limbs(True)
    scene = drawing_of(boss, ARENAS, 'raid_places.py')()['body'] + ellipse(430, 504, 150, 30, DEEP, 'opacity=".3"') + placed(body, 430, 506)
    return picture(500, 300, within(box(0, 0, 500, 300, 22, '#000'), placed(scene, 250 - 430 * .64, -66, .64), 'frame'), scale=2)


ISLANDS = {
    'cake': lambda: land('#ffc4d8', '#c98a55', PINK) + placed(lollipop(CYAN), -112, 0, .62) + placed(cupcake(), 112, 8, .52),
    'whale': lambda: land('#6fd8f0', '#4f7cc8', CYAN, line('M-110 20 q10 -9 20 0 t20 0 M70 30 q10 -9 20 0 t20 0', WHITE, 4))
                     + placed(palm(), -116, 0, .66) + placed(coral(), 116, 12, .5),
    'robot': lambda: gear(-116, -26, 34, '#8f9cc8') + gear(122, -16, 25, '#d9a84a') + land('#a9b6d8', '#56618c', MINT, '', gear(-30, 108, 20, '#8f9cc8')),
    'dragon': lambda: land('#b8705e', '#5e2a48', '#ff8a4a', '', line('M-60 70 L-40 100 L-48 122 M40 74 L26 110 L34 128', '#ff8a4a', 6))
                      + volcano(-108, 4, .3) + volcano(116, 10, .22),
}


def on_map(thing, order):
    """Sprites are no part of the canvas: they are told its layers, and their turn."""
    if thing.element == 'sprite':
        order.append(thing)
        thing.attributes |= {'layer': MAP_LAYER, 'sorting_layer': 'Quest', 'order': len(order)}
    for child in thing.children:
        on_map(child, order)
    return thing


def blank(name, *children, **attributes):
    """The page gives it its picture."""
    return Thing('image', children, {'name': name, 'touches': False} | attributes)


def zone():
    tray = around(box(-126, -36, 252, 72, 20, DEEP, f'fill-opacity=".88" stroke="{WARM}" stroke-width="3"'), 130, 40)
    gauge = Thing('slider', [blank('Background', margins=0), group(blank('Fill', anchors='fill'), name='Fill Area', margins=3)],
                  {'name': 'Hp', 'pos': (0, -17), 'size': (224, 22), 'fill': 'Fill', 'look': 'none'})
    return spot(part(tray), blank('Attribute', pos=(-98, 14), size=(30, 30)),
                label('BossLabel', pos=(16, 14), size=(196, 30), font_size=21, best_fit=(14, 21), wrap=False), gauge, name='BossZone', pos=(0, -72))


def station(boss, one):
    x, y = SPOTS[boss.ORDER_NO - 1]
    side = 1 if x > 0 else -1
    isle = cutout(placed(drawing_of(boss, ISLANDS, 'raid_map.py')(), scale=.72), -146, -146, 146, 146)
    enemy = group(on_map(figure(one, 1., 0), []), name='Enemy', pos=(0, -4), scale=46).obeys(
        '<state name="Stand" clip="@Stand"/>', Stand=standing(one, 'Sulk'))
    glad = part(GLAD_NOTE, pos=(-30, 62), scale=.8).loops(pos=swing((-30, 56), (-30, 72), 1.6), rotation=swing(-8, 8, 1.6))
    combo = label('Combo', pos=(-side * 196, 64), size=(190, 44), font_size=30, color=WARM_LIGHT, rotation=8, wrap=False)
    arrow = part(controls.pointer() | {'scale': 2}, name='Arrow', rotation=45 * side, scale=.8).loops(pos=swing((-side * 102, 122), (-side * 114, 134), .9))
    return Thing('button', [
        part(isle), blank('Square', size=(168, 68)), enemy,
        blank('Icon', label('Text', text=str(boss.ORDER_NO), size=(40, 40), font_size=22), pos=(side * 108, -12), size=(40, 40)),
        spot(glad, blank('ChestBox', pos=(-40, 4), size=(68, 60)), blank('Seal', pos=(48, 30), size=(120, 120), rotation=-10), name='Clear'),
        zone(), combo, arrow,
    ], {'name': f'Boss_{boss.ORDER_NO}', 'pos': (x, y), 'pivot': (.5, .5), 'size': (260, 300), 'look': 'none'})


def road(number):
    (x1, y1), (x2, y2) = SPOTS[number - 1:number + 1]
    return blank(f'Road_{number}', pos=((x1 + x2) / 2, (y1 + y2) / 2 - 6), size=(180, 56), rotation=math.degrees(math.atan2(y2 - y1, x2 - x1)))


def weather():
    """Between sky and map, in units of the world."""
    wisp = cutout(cloud(0, 0, 1.6, 1, WHITE), -8, -80, 258, 26)
    drifting = [sprite(wisp, color='#b48ae0', alpha=.2, scale=size).moves(pos=swing((x, y, 2), (x + .6, y, 2), 11 + i * 3)).plays(loop=True)
                for i, (x, y, size) in enumerate(((-3.6, 2.6, 1), (.4, -2.2, 1.1), (-3.4, -.5, .7), (1, 1, .8)))]
    sea = [sprite(cloud_row(color, rim, seed), pos=(-4.5, y, z)) for color, rim, seed, y, z in (('#4a3a94', '#8a6ad0', 2, -3.1, 1.5), ('#352c78', '#6a5cb8', 3, -3.7, 1))]
    return group(twinkles(7, 9, 8, size=(.1, .24), pos=(0, .5, 5)), drifting, sea, name='AreaEffect_01', scale=UNITS)


SONG = Song(
    52, 108, 4, '1 1 6 7 1 1 4 5 6 7 3 1 4 5 1 1',
    "1:1.5 1:0.5 5:2 | 4:0.5 5 6:1 5:2 | 6:1.5 6:0.5 1':2 | 7:1 2' 7 4 | 1:1.5 1:0.5 5:1 1' | 2':0.5 3' 2':1 1':2 | 1':1 6 4 6 | 5:3 -:1 | "
    "6:1 1' 3':2 | 2':1 7 4':2 | 3':1.5 2':0.5 7:1 5 | 1':3 -:1 | 4:1 6 1' 6 | 5:1 7 2' 7 | 1':1.5 5:0.5 3:1 5 | 1:3 -:1 |",
    'horn', "1:1 5:0.5 5 1':1 5", '1:1.5 1:0.5 5,:2', 'A2>A1:1 E3:0.5*0.5 E3*0.4 A2>A1:1 E3*0.6', '-:1 C8*0.5 - C8:0.5*0.5 C8*0.3', MINOR)


@bundled
def raid_map():
    bosses = [(boss, drawing_of(boss, shapes, 'noises.py')(COLORS[boss.ATTRIBUTE - 1])) for boss in rows('S_RAID_BOSS')]
    kit = Kit(BUNDLE, 1.4)
    kit.template('RaidMap', group(weather(), [road(number) for number in range(1, len(bosses))], [station(*one) for one in reversed(bosses)],
                                  anchors=(0, 0), size=(640, 640)))
    yield from kit
    yield BUNDLE, 'title', title()
    yield BUNDLE, 'BGM_RaidMap.song', SONG.recipe()
    for boss, one in bosses:
        yield BUNDLE, f'portrait_{boss.SHAPE}', portrait(boss, one)
