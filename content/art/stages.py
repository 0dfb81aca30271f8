"""Boards: the bundle of each stage (table S_STAGE_LOOK), and the marks and things that all boards share.

Tiles are diamonds 2.8 apart across and 1.9 down. Whoever stands on one has its feet on the origin."""
from . import items, singers
from .brand import mascot
from .isles import LANDS, SKY_HEIGHT, SKY_WIDTH, WOOD, far_isle, flower
from .scenery import cloud
from .sparkle import *
from .tables import bundled, from_table

TOP = 'M-120 -10 L-16 -78 Q0 -88 16 -78 L120 -10 Q134 0 120 10 L16 78 Q0 88 -16 78 L-120 10 Q-134 0 -120 -10Z'
LINKS = {'Red': ('#ff5f78', HEART), 'Blue': ('#3f9df0', DROP), 'Yellow': ('#ffbe2e', STAR)}  # told apart by shape too
STONE = '#e4e0f2'


def flat(body, turn=0):
    """Painted on the ground."""
    return f'<g transform="scale(1 .66) rotate({turn})">{body}</g>'


def lying(thing, size=1.):
    return group(thing, scale=(size, size * .66, 1))


def slab(top, side, trim=''):
    wall = 'M-127 0 H127 V26 Q127 32 120 36 L16 104 Q0 114 -16 104 L-120 36 Q-127 32 -127 26Z'
    hem = ''.join(circle(x, 86 - abs(x) * .655, 11, dark(top, .2)) for x in range(-110, 111, 22))
    crag = (shape('M-112 36 L-84 96 L-62 92 L-36 138 L-18 132 L0 164 L26 128 L44 132 L66 90 L86 92 L112 36Z', dark(side, .34), 6)
            + shape('M0 100 V164 L26 128 L44 132 L66 90 L86 92 L112 36Z', dark(side, .5), 6))
    return cutout(crag + within(shape(wall, '#000'), shape(wall, side) + box(0, 0, 130, 120, 0, dark(side, .22))
                         + line('M-130 30 L0 114 L130 30', dark(side, .42), 9) + hem)
                  + fall('top', light(top, .25), top) + shape(TOP, 'url(#top)') + placed(line(TOP, WHITE, 4, 'opacity=".45"'), scale=.965) + trim,
                  -130, -86, 130, 170)


def shadow(across=62):
    return ellipse(0, 12, across, across * .4, DEEP, 'opacity=".2"')


def disc(color, radius=74, body=''):
    return around(flat(circle(0, 9, radius, dark(color, .4)) + circle(0, 0, radius, WHITE) + circle(0, 0, radius - 7, color) + body), radius + 3, radius * .66 + 10)


def bobbing(image, y, size=1., **more):
    return sprite(image, pos=(0, y), scale=size, **more).loops(pos=swing((0, y), (0, y + .12), 1.6))


# --- the sky ---

def sky(land, hour):
    """What travels with the camera. The far things pass by more slowly than the board."""
    painted, cloud_color, haze = land['hours'][hour]
    puff = cutout(cloud(-78, 20, 1, 1, WHITE), -84, -34, 84, 36) | {'scale': 1.5}
    def passing(image, x, y, share, **more):
        return sprite(image, pos=(x, y, 7), component='Parallax', share=share, span=17, **more)
    clouds = [passing(puff, x, y, .06, drift=-.1 * size, scale=size, color=cloud_color + 'c8') for x, y, size in ((-3, 9.4, 1.3), (2.6, 7.9, .9), (7.5, 8.9, 1.5))]
    isles = [passing(far_isle(land, i % 3), x, y, .12 + size * .16, scale=size, color=haze + alpha)
             for i, (x, y, size, alpha) in enumerate(((.6, 8.5, .62, 'e0'), (-3.2, 5.2, .5, 'a0'), (5.6, 7.9, .5, 'c0'), (3, 2.6, .7, '90'), (-7, 8.2, .7, 'e0'), (8, 4.4, .6, '90')))]
    motes = particles(list(land['motes']), rate=1.6, duration=4, loop=True, life=(4, 6), speed=(.3, .7), direction=(140, 200), area=(12, 13), width=(.16, .3),
                      growth='0, 1, 1, 1, 0', turn=(0, 360), spin=(-50, 50), covering=True, detached=True, pos=(1, 4, 6), component='Parallax', share=0)
    # Its mirror images above and below fill the longest screens.
    heaven = [sprite(picture(SKY_WIDTH, SKY_HEIGHT, painted, scale=.57), pos=(0, 3.5 + at * (SKY_HEIGHT - 2) / 100, 8 + abs(at) / 10), flip_y=at != 0, component='Parallax', share=0)
              for at in (0, 1, -1)]
    return heaven, land.get('weather', {}).get(hour, []), clouds, isles, motes


def cloud_bank(color):
    """Lies still below the board, from its start to beyond the longest one's goal."""
    puff = cutout(cloud(-78, 20, 1, 1, WHITE), -84, -34, 84, 36) | {'scale': 1.5}
    return group([sprite(puff, pos=(i * 3.7 - 4, (-.6, .9, -1.2)[i % 3], 1), scale=1.5 + i % 2 * .5, color=color + '90', flip_x=i % 2 == 0) for i in range(28)])


# --- tiles ---

def spring(color, turn, large):
    """Throws who lands on it the way its arrow points."""
    arrow = placed(shape(ARROW, dark(color, .45), 9) + shape(ARROW, WHITE, 3), scale=1.7)
    if large:
        arrow = placed(arrow, 0, 16, .78) + placed(line('M-30 0 L0 -26 L30 0', dark(color, .45), 20) + line('M-30 0 L0 -26 L30 0', WHITE, 12), 0, -30)
    coil = around(''.join(line(f'M-46 {y} Q0 {y + 26} 46 {y}', '#8793bd', 8) for y in (14, 4)) , 54, 36)
    return [sprite(coil, pos=(0, -.2)), sprite(disc(color, 82 if large else 72, placed(arrow, turn=turn))).loops(pos=swing((0, .06), (0, .14), .8))]


def chevrons(turn):
    one = around(line('M-38 16 L0 -16 L38 16', '#2f8fe0', 24) + line('M-38 16 L0 -16 L38 16', WHITE, 14), 52, 30)
    def nth(i):
        return sprite(one, pos=(0, i * .4 - .38)).moves(alpha=keys(*((step * .2, 1 if step % 3 == i else .5) for step in range(4))))
    return lying(group([nth(i) for i in range(3)], rotation=-turn).plays(loop=True))


def thorns(color, spots, size):
    thorn = lambda x, y: placed(ellipse(0, 3, 20, 9, DEEP, 'opacity=".3"') + solid('M-16 0 L0 -42 L16 0 Q0 10 -16 0Z', color, 5, 3) + gloss('M-6 -6 L-1 -24', 3, .8), x, y, size)
    return ''.join(thorn(x, y) for x, y in spots)


def tile_set(land):
    top, side = land['ground']
    ground = [slab(top, side, trim) for trim in land['trims']]
    def on(name, floor, *things):
        return sprite(floor, *things, name=name)
    tiles = [on(f'Tile{i or ""}', floor) for i, floor in enumerate(ground)]
    tiles += [on(f'Tile_Obstacle{i or ""}', slab(dark(top, .22), side), sprite(cutout(shadow() + thing, -92, -180, 96, 42)))
              for i, thing in enumerate(land['obstacles'])]
    sign = (shadow(26) + solid('M-7 -50 H7 V14 H-7Z', WOOD, 5, 1) + solid('M-46 -112 H46 V-44 H-46Z', '#f0c88a', 9, 6) + circle(0, -78, 25, '#3f9df0')
            + writing(0, -64, '?', 40, WHITE))
    tiles.append(on('Tile_SignBoard', ground[0], sprite(cutout(sign, -54, -120, 54, 26), pos=(.55, .12), rotation=-5)))
    turning = sprite(around(emblem('Reload', 140), 72)).loops(rotation='0: 0; 3: -360')
    tiles.append(on('Tile_Reverse', slab('#c070e8', side, flat(circle(0, 0, 76, '#8f44c4'))), lying(turning)))
    few, many = ((0, -22), (-44, 8), (44, 8), (0, 36)), ((0, -30), (-38, -8), (38, -8), (-76, 12), (76, 12), (0, 14), (-36, 36), (36, 36), (0, 58))
    for variant, color in (('', STONE), ('1', '#b565e8')):
        tiles.append(on(f'Tile_Damage{variant}', slab('#ffab66', side, thorns(color, few, .9))))
        tiles.append(on(f'Tile_Damage_Large{variant}', slab('#f0505f', side, thorns(color, many, 1.15))))
    for way, turn in (('Upper', 45), ('Lower', 135)):
        tiles.append(on(f'Tile_Increase_{way}', slab('#8fe0fa', '#5aa8e0', gloss('M-92 -4 L-56 -28 M62 24 L84 10', 5, .8)), chevrons(turn)))
        for size in ('', '_Large'):
            tiles.append(on(f'Tile_Jump_{way}{size}', ground[0], spring('#ff9a2e', turn, size)))
            tiles.append(on(f'Tile_Back_Jump_{way}{size}', ground[0], spring('#7a62d8', -turn, size)))
    spring_water = flat(circle(0, 0, 78, WHITE) + circle(0, 0, 68, '#7fe8c4') + line(oval(0, 0, 44), WHITE, 4, 'opacity=".6"'))
    tiles.append(on('Tile_Recovery', slab(top, side, spring_water + ''.join(flower(x, y, '#ffb3cd') for x, y in ((-92, 0), (92, 0), (0, 60))))))
    return group(tiles)


# --- gimmicks ---

def two_states(name, tracks, length, events=()):
    """The clip that leads to On or Off."""
    shown = {state: {'active': f'0: {spelled(state == name)}'} for state in ('On', 'Off')}
    return clip(shown | tracks, length, events=events)


ON_AND_OFF = '''<trigger name="On"/><trigger name="Off"/><state name="Rest"/><state name="On" clip="@On"/><state name="Off" clip="@Off"/>
<any><to state="On" when="On"/><to state="Off" when="Off"/></any>'''


def cheer(color, y):
    return group(flash(RING, light(color), 1.3, lasts=.45), fling(STARS, 8, 1.2, .45), name='Cheer', pos=(0, y), active=False).plays()


def door(color, sign):
    way = 'M-66 14 V-110 A66 66 0 0 1 66 -110 V14'
    arch = cutout(line(way, dark(STONE, .6), 31) + line(way, STONE, 23) + line(way, color, 23, 'stroke-dasharray="1 52"')
                  + pair(solid('M48 2 H84 V26 H48Z', STONE, 7, 5)) + placed(shape(sign, WHITE, 12) + shape(sign, color), 0, -178, .8), -92, -210, 92, 34)
    wings = cutout(solid('M-58 14 V-110 A58 58 0 0 1 58 -110 V14Z', color, 4, 6, line('M-29 -170 V14 M0 -170 V14 M29 -170 V14', dark(color, .25), 4))
                   + circle(0, -68, 35, dark(color, .45)) + placed(shape(sign, WHITE), 0, -68, .85), -62, -174, 62, 20)
    glimmer = twinkles(1, 1.4, 3, pos=(0, .7))
    opening = {'Off': {'active': '0: true; .4: false', 'scale': '0: 1 1; .1: 1.04 1.05; .4: 1 0 cubicIn'}, 'Cheer': {'active': '0: false; .3: true; 1: false'}}
    closing = {'Off': {'active': '0: true', 'scale': '0: 1 0; .18: 1 1.08 quadOut; .3: 1 1'}, 'Cheer': {'active': '0: false'}}
    return group(sprite(wings, name='Off'), group(glimmer, name='On', active=False), sprite(arch), cheer(color, .7)).obeys(
        ON_AND_OFF, On=two_states('On', opening, 1), Off=two_states('Off', closing, .3, [(.18, 'shakeCamera_s(0.2)')]))


def switch(color, sign):
    def button(height, paint):
        wall = shape(f'M-56 {-height} V0 A56 37 0 0 0 56 0 V{-height}Z', dark(paint, .35))
        return cutout(wall + placed(flat(circle(0, 0, 56, paint) + placed(shape(sign, WHITE), scale=1.3)), 0, -height), -60, -70, 60, 42)
    def press(name):
        return two_states(name, {name: {'active': '0: true', 'scale': '0: 1.25 .7; .12: .92 1.12; .24: 1 1'}, 'Cheer': {'active': '0: false; .03: true; .7: false'}},
                          .7, [(0, 'playSe(Sound_Switch)')])
    return group(sprite(disc('#8f96c4', 80)), sprite(button(26, color), name='Off'),
                 sprite(button(4, light(color, .3)), twinkles(1.4, .8, 4), name='On', active=False), cheer(color, .1)).obeys(ON_AND_OFF, On=press('On'), Off=press('Off'))


def break_tile(land):
    top, side = (mix(color, '#b0a8a8', .55) for color in land['ground'])
    cracks = line('M-6 -80 L10 -40 L-14 -8 L16 24 L-2 80 M-14 -8 L-58 -2 L-76 -26 M10 -40 L52 -30 M16 24 L62 12 L96 22 M-58 -2 L-52 40', dark(side, .55), 5)
    crumb = around(solid('M-24 -10 L4 -20 L26 -4 L14 18 L-14 16Z', side, 5, 6), 32, 26)
    remains = [sprite(crumb, pos=at, scale=size, alpha=.75) for at, size in (((-.6, -.1), .6), ((.5, .1), .45), ((.1, -.5), .5))]
    rubble = particles(crumb, rate=0, duration=.4, bursts='.3 14', life=(.5, .8), speed=(.5, 2), direction=(0, 180), gravity=12, area=(2, 1.1), width=(.3, .7),
                       growth='1, 1, 0', spin=(-200, 200), covering=True, name='Rubble', active=False)
    breaking = {'Off': {'active': '0: true; .32: false', 'pos': swing((0, 0), (.06, -.03), .32, 4)}, 'On': {'active': '0: false; .32: true'}, 'Rubble': {'active': '0: true'}}
    return group(sprite(slab(top, side, cracks), name='Off'), group(remains, name='On', active=False), rubble).obeys(
        '<trigger name="Break"/><state name="Rest"><to state="Break" when="Break"/></state><state name="Break" clip="@Break"/>',
        Break=clip(breaking, 1.2, events=[(.25, 'playSe(Sound_Break)')]))


def whirlpool(color):
    whirl = sprite(SPIRAL, scale=.78, color=light(color, .7)).loops(rotation='0: 0; 1.2: -360')
    return [sprite(disc(color, 82, circle(0, 0, 52, dark(color, .35)))), lying(whirl),
            sprite(BEAM, color=light(color, .3), scale=(1.45, .7, 1)).loops(alpha=swing(.25, .6, 1.6)), twinkles(1.4, 1, 4, pos=(0, .5))]


def landing_place(color):
    return sprite(disc(light(color, .55), 74, line(oval(0, 0, 52), color, 8, 'stroke-dasharray="14 18"') + star(0, 0, 30, color)))


def fountain(images, count, **more):
    return particles(images, rate=0, duration=.1, bursts=f'0 {count}', life=(.7, 1.1), speed=(3, 6), direction=(55, 125), gravity=8, area=(1, .4),
                     width=(.25, .5), growth='.5, 1, 1, 0', spin=(-160, 160), covering=True, **more)


def played_in_front(*parts, length):
    """A gimmick's Anim. Tiles are flattened to a tenth in depth."""
    return group(*parts, name='Anim', pos=(0, 0, -15)).plays(length, animator=True)


def traps(side):
    def warning(sign):
        return sprite(slab('#5c5488', side, placed(line(TOP, WARM, 11, 'stroke-dasharray="16 26"'), scale=.82) + flat(sign)))
    lightning = cutout(solid('M-10 -420 H44 L8 -270 H50 L4 -130 H36 L0 0 L-12 -100 H-44 L-14 -230 H-52Z', '#ffe14d', 10, 4), -60, -428, 60, 8)
    strike = sprite(lightning).moves(alpha='0: 1; .08: .2; .14: 1; .22: .3; .28: 1; .45: 0')
    yield 'Trap_Thunder', group(warning(placed(shape(BOLT, WARM, 3), scale=2)), played_in_front(
        strike, group(flash(BANG, LEMON, 1.3), streaks(WHITE, 10, 1.6), fling([charm(BOLT, WARM)], 7, 1.4, .6), pos=(0, .5)), length=.7))
    stone = solid(spiked(62, 55, 5), '#a8a4bd', 9, 14) + gloss('M-36 -14 Q-28 -36 -8 -40')
    rock = sprite(around(stone, 70)).moves(pos='0: 0 5; .14: 0 2 quadIn; .4: .8 2.7 quadOut; .75: 1.7 -.6 quadIn', rotation='.14: 0; .75: -260', alpha='.6: 1; .75: 0')
    yield 'Trap_Rock', group(warning(placed(stone, scale=.8)), played_in_front(
        rock, group(flash(BANG, WHITE, 1, .14), fling(STARS, 7, 1.3, .5, .14), pos=(0, 1.7)), length=.8))


def delights(land):
    top, side = land['ground']
    petals = [around(flower(0, 0, color, 2.6), 32) for color in (WHITE, '#ffb3cd', '#c9b0ff')]
    bed = ''.join(flower(x, y * .64, (WHITE, '#ff9dc0', '#c9b0ff')[i % 3], 1.25) for i, (x, y) in enumerate(toward(a, 72) for a in range(0, 360, 30)))
    yield 'Effect_Flowers', sprite(slab(top, side, bed), fountain(petals, 22, name='Effect', pos=(0, .3, -15)))
    ivory = flat(placed(box(-62, -62, 124, 124, 10, WHITE) + line('M-31 -60 V60 M0 -60 V60 M31 -60 V60', CALM_DARK, 3)
                        + ''.join(box(x - 9, -62, 18, 70, 4, INK) for x in (-31, 0, 31)), turn=45))
    yield 'Effect_Notes', sprite(slab(top, side, ivory), fountain(NOTES, 14, name='Effect', pos=(0, .3, -15)))
    shells = [group(flash(GLOW, color, 3, at, .5), streaks(color, 14, 1.2, at, .5), fling([SPARK], 12, 1.3, .4, at, .7, .3, color=light(color)), pos=place)
              for at, color, place in ((0, PINK, (-1, 2.6)), (.2, WARM, (1.2, 3)), (.4, CYAN, (.1, 2.2)))]
    yield 'Effect_Fireworks', sprite(slab(top, side, flat(circle(0, 0, 72, NIGHT) + rays(0, 0, 62, 10, WARM, 1) + circle(0, 0, 18, PINK))), played_in_front(shells, length=1.15))


def neighbours():
    talk = around(solid(oval(0, 0, 34, 25) + 'M-16 14 H4 L-16 36Z', WHITE, 5, 4) + ''.join(circle(x, -1, 4.5, INK) for x in (-15, 0, 15)), 40)
    def standing(figure, height):
        return group(sprite(SHADOW, scale=.8), figure.loops(scale=swing((1, 1), (1.04, .95), 1.4)), group(bobbing(talk, height + .2), pos=(.42, 0)), pos=(.5, .05))
    yield 'Npc_Star', group(standing(group(bobbing(mascot(), .2, .85)), 1.3))
    for name, size in (('cat', .56), ('bear', .48), ('kettle', .54), ('flower', .48)):
        draw, width, height = singers.THINGS[name]
        body = cutout(singers.LAMP + placed(draw(), scale=size), -round(width * size / 2), -round(height * size), round(width * size / 2), 10)
        yield f'Npc_{name.title()}', group(standing(sprite(body), height * size / 100 - .1))


def goal(color):
    checks = within(circle(0, 0, 73, '#000'), placed(''.join(box(x * 30, y * 30, 30, 30, 0, color) for x in range(-3, 3) for y in range(-3, 3) if (x + y) % 2), turn=45))
    pole = cutout(solid('M-5 -200 H5 V4 H-5Z', PAPER, 5, 1) + placed(solid(STAR, WARM, 6, 5), 0, -212, .7), -26, -240, 26, 10)
    flag = cutout(solid('M0 -34 Q30 -46 58 -34 T118 -34 L104 0 L118 34 Q88 46 58 34 T0 34Z', color, 6, 5) + writing(53, 10, 'GOAL', 29, WHITE), -6, -48, 126, 48)
    return [sprite(disc(WHITE, 80, checks)), sprite(flag, pos=(.62, 1.62)).loops(scale=swing((1, 1), (.9, 1.05), 1.1), rotation=swing(2, -4, 1.1)),
            sprite(pole, pos=(.6, .1)), twinkles(2, 2, 4, pos=(.2, 1))]


@from_table('S_STAGE_LOOK')
def stage(row):
    kit, land = Kit(row.RESOURCES_PATH), LANDS[row.LAND]
    for hour, (_, cloud_color, _) in enumerate(land['hours']):
        for ending in (f'_{hour + 1}', *([''] if hour == 0 else [])):
            kit.template(f'Backgrounds{ending}', cloud_bank(cloud_color))
            kit.template(f'InCameraObject{ending}', group(*sky(land, hour)))
    kit.template('Tiles', tile_set(land))
    floor = slab(*land['ground'], land['trims'][0])
    for name, (color, sign) in LINKS.items():
        kit.template(f'Door_{name}', door(color, sign))
        kit.template(f'Switch_{name}', switch(color, sign))
        kit.template(f'Warp_In_{name}', sprite(floor, whirlpool(color)))
        column = sprite(BEAM, color=light(color, .4)).moves(scale='0: 0 2; .12: 1.7 1.8 quadOut; .6: 0 2.4 cubicIn')
        kit.template(f'Warp_Out_{name}', sprite(floor, landing_place(color), fountain([charm(STAR, color), SPARK], 12, name='Effect', pos=(0, .2, -15)),
                                                played_in_front(column, length=.6)))
    kit.template('BreakTile', break_tile(land))
    kit.template('Goal_Boss', sprite(floor, sprite(SUNBURST, color=LEMON, pos=(0, .8)).loops(rotation='0: 0; 4: -90'), goal('#8a5be0')))
    for name, thing in (*traps(land['ground'][1]), *delights(land), *neighbours()):
        kit.template(name, thing)
    return kit


# --- what all boards share ---

CHESTS = (('#c9824a', '#8f5a38'), ('#c3cdea', '#7f8ab8'), ('#ffc83d', '#f0563f'), (PINK, LEMON), (CYAN, WHITE), (MINT, LEMON), (VIOLET, WARM),
          ('#f0505f', WARM), ('#4a3f86', '#7fe3f5'))  # by rank: the box and its bands
FLOORS = {'Attack': ('#ff7a4a', 'Sword'), 'Defense': ('#4f8df5', 'Shield'), 'Heal': ('#3fc48e', 'Heart'), 'Point': ('#f5ae2a', 'Star'), 'Time': ('#2fb8d8', 'Clock'),
          'Poison': ('#9a44cc', 'Potion'), 'Weak': ('#6c6898', 'Down'), 'Freeze': ('#6aa8d8', 'Water'), 'Dark': ('#2c2458', 'Moon')}


def chest(color, band):
    """Stands on the origin, 110 wide."""
    straps = pair(box(27, -100, 13, 110, 0, band))
    return (solid('M-50 -46 H50 L46 0 H-46Z', dark(color, .08), 7, 6, straps) + solid('M-52 -46 V-60 Q-50 -90 -24 -90 H24 Q50 -90 52 -60 V-46Z', color, 7, 6, straps)
            + solid('M-12 -58 H12 V-36 Q0 -24 -12 -36Z', LEMON, 5, 3) + line('M0 -49 V-40', INK, 5) + gloss('M-18 -78 H10', 5))


def coin(face, mark):
    return solid(oval(0, 0, 38), face, 7, 5) + line(oval(0, -1, 28), dark(face, .2), 3) + star(0, 1, 21, dark(face, .25)) + star(0, -1, 20, mark) + gloss('M-28 -12 Q-22 -27 -9 -30', 5, .9)


def on_tile(body, across=66, up=130, down=130):
    """Its origin is the ground. Quest_MapItem shows it at three quarters of its size."""
    return cutout(ellipse(0, 4, 40, 14, DEEP, 'opacity=".22"') + body, -across, -up, across, down) | {'scale': 1.5}


def prize(image, color):
    return group(sprite(SHADOW, scale=.65), sprite(SUNBURST, color=color, pos=(0, .68), scale=.6).loops(rotation='0: 0; 3: -90'), bobbing(image, .62), twinkles(1, 1, 3, pos=(0, .7)))


def skill_floor(color, sign):
    column = sprite(BEAM, color=light(color, .3), scale=0, name='Column')
    token = sprite(badge(sign, color), scale=0, name='Token')
    acting = clip({'Column': {'scale': '0: 1.7 0; .25: 1.7 1.4 cubicOut; .7: 0 1.8 cubicIn'},
                   'Token': {'pos': '0: 0 .4; .5: 0 2.5 cubicOut', 'scale': '0: 0; .2: .8 quadOut; .65: .8; .8: 0'}})
    effect = group(column, token, name='SkillEffect', pos=(0, 0, -15)).obeys(
        '<trigger name="Play"/><state name="Rest"/><state name="Play" clip="@Play"/><any><to state="Play" when="Play"/></any>', Play=acting)
    return group(sprite(disc(color, 82, emblem(sign, 112))), lying(sprite(RING, color=light(color)).loops(scale='0: .8; 1.4: 1.05 quadOut', alpha='0: 1; 1.4: 0')), effect)


def way_arrow(name, up):
    arrow = around(placed(shape(ARROW, '#b5541c', 17) + shape(ARROW, WHITE, 12) + fall('a', LEMON, '#ffa51f') + shape(ARROW, 'url(#a)', 2), scale=1.45), 58)
    near, far = (1.08, up * .73 - .12), (1.3, up * .88 - .12)
    return group(sprite(arrow, pos=near, rotation=-90 + up * 34).loops(pos=swing(near, far, .7)), name=name)


def battle_backdrop():
    """Dims the sky, so that what flies is seen, and sets the enemies on a lit stage."""
    veil = gradient('veil', (0, DEEP, .5), (.3, NIGHT, .3), (.5, NIGHT, .62), (1, DEEP, .9))
    beam = gradient('beam', (0, LEMON, .26), (1, LEMON, 0))
    lamps = ''.join(circle(x, 358 + y * .16, 4, LEMON) for x, y in (toward(angle, 306) for angle in range(20, 161, 10)))
    boards = (fall('boards', '#b79ad8', '#ffe9d0') + shape('M-312 340 V364 A312 52 0 0 0 312 364 V340Z', '#7a3f8f') + ellipse(0, 340, 312, 52, 'url(#boards)')
              + line(oval(0, 340, 310, 51), WARM_LIGHT, 4) + ellipse(0, 341, 236, 35, WHITE, 'opacity=".3"') + lamps)
    lights = pair(shape('M-330 -10 H-270 L150 400 H-170Z', 'url(#beam)'))
    return picture(640, 1136, veil + beam + box(0, 0, 640, 1136, 0, 'url(#veil)') + placed(boards + lights, 320))


@bundled
def board_things():
    kit = Kit('quest', atlas='Things')
    note = placed(shape(TWO_NOTES, WHITE, 11) + solid(TWO_NOTES, PINK, 4, 3) + gloss('M-21 20 Q-19 16 -15 16 M9 13 Q11 9 15 9', 2.5, .9), 0, -68, 1.6)
    kit.files |= {'Tex_Item_Gp': on_tile(placed(coin(WARM, LEMON), 0, -54), 46, 101, 20), 'Quest_Coin_Silver_Texture': on_tile(placed(coin('#c3cdea', WHITE), 0, -50, .88)),
                  'Tex_Item_Note': on_tile(note), 'Tex_Item_Treasure': on_tile(placed(chest(*CHESTS[0]), 0, 12)), 'Battle_Backdrop': battle_backdrop()}
    for rank, colors in enumerate(CHESTS, 1):
        kit.files[f'Chest_m_{rank}'] = on_tile(placed(chest(*colors), 0, 12))
        kit.files[f'Chest_l_{rank}'] = around(placed(chest(*colors), 0, 32, .7), 42, 38)
        kit.files[f'Chest_s_{rank}'] = around(placed(chest(*colors), 0, 25, .56), 32)
    kit.template('Quest_MapItem', sprite('Tex_Item_Gp', twinkles(1.5, 1.5, 1.5, WHITE, (.3, .5), pos=(0, .9))).loops(scale=swing((.78, .75), (.74, .82), 1.1)))
    kit.template('Battle_DropItem', sprite('Chest_l_1', twinkles(.8, .7, 5)))
    kit.template('Tex_Item_UnlockKey', prize(around(placed(items.key(WARM, WARM_DARK), -54, -54, 1.7), 62), LEMON))
    wrapper = pair(solid('M22 0 L52 -22 Q44 0 52 22Z', WARM, 6, 4))
    kit.template('EventPoint_Candy', prize(around(placed(wrapper + solid(oval(0, 0, 31, 27), PINK, 6, 6, line('M-22 -30 L-6 30 M4 -30 L20 30', WHITE, 7)), turn=-18), 60, 46), WHITE))
    kit.template('EventPoint_Star', prize(around(placed(solid(STAR, CYAN, 6, 4) + gloss('M-12 -4 L-4 -6 L0 -14', 3, .9), scale=1.45), 52), WHITE))
    kit.template('quest_mark_start', sprite(disc('#3f9df0', 74), sprite(around(writing(0, 11, 'START', 30, WHITE), 56, 18))))
    kit.template('quest_mark_goal', group(goal('#ff5f78')))
    hearts = [charm(HEART, PINK), charm(HEART, MINT), SPARK]
    kit.template('Quest_Mark_Recovery', particles(hearts, group(bobbing(charm(HEART, PINK, 1.2), -.45), pos=(0, 0, 9)), automatic=False, rate=24, duration=.6, life=(.6, .9), speed=(1, 2), direction=90,
                                                  area=(1.8, 1.4), width=(.25, .5), growth='0, 1, 1, 0', covering=True))
    kit.template('Tile_Warp', group(whirlpool(VIOLET)))
    kit.template('Quest_Mark_WarpOut', group(landing_place(VIOLET), fountain([charm(STAR, VIOLET), SPARK], 14, automatic=False, pos=(0, .2, -15))))
    kit.template('Quest_Player_Arrow', group(way_arrow('Player_Arrow_Upper', 1), way_arrow('Player_Arrow_Lower', -1)))
    for name, look in FLOORS.items():
        kit.template(f'Floor_{name}', skill_floor(*look))
    return kit
