"""The stage page: each island seen from close by with the places of its quests, the scenery of events, the boss's cut-in and the
key that opens a quest. Things on the page stand in units from the middle of the screen with y upward, drawings with y downward."""
import random

from . import isles, items, story
from .scenery import cloud, house, island, lighthouse, moon
from .sparkle import *
from .staging import Kit, Thing
from .tables import bundled, from_table, row_of, rows

TONES = {'pink': PINK, 'mint': MINT, 'violet': VIOLET, 'cyan': CYAN, 'warm': WARM}


def image(drawn, *children, **attributes):
    size = {'size': (drawn['width'], drawn['height']), 'pivot': drawn['pivot']}
    return Thing('image', children, {'image': drawn, 'touches': False} | size | attributes)


def holder(*children, **attributes):
    return group(*children, size=(0, 0), **attributes)


# --- signs ---

@drawing
def quest_tag(word, tone):
    color = TONES[tone]
    return picture(92, 34, box(0, 0, 92, 34, 17, WHITE) + box(3, 3, 86, 28, 14, dark(color, .2)) + box(3, 3, 86, 25, 12.5, color)
                   + writing(46, 23.5, word, 19, WHITE, f'stroke="{dark(color, .4)}" stroke-width="3" paint-order="stroke"'))


@drawing
def found_note(found=1):
    return picture(64, 64, placed(solid(NOTE, WARM, 6, 4) if found else shape(NOTE, OFF_DARK, 4), 31, 32, .92))


@drawing
def missing_chest():
    gray = '<filter id="gray"><feColorMatrix type="saturate" values="0"/></filter>'
    return picture(64, 64, f'{gray}<g filter="url(#gray)" opacity=".5">{items.chest(False)}</g>')


@drawing
def empty_find():
    return picture(64, 64, circle(32, 32, 7, dark(SHADE, .12)), scale=2)


SHACKLE = line('M-22 0 V-22 A22 22 0 0 1 22 -22 V0', INK, 18) + line('M-22 0 V-22 A22 22 0 0 1 22 -22 V0', '#dfe4f6', 11)
LOCK_BODY = (solid('M-32 -10 H32 Q40 -10 40 -2 V38 Q40 46 32 46 H-32 Q-40 46 -40 38 V-2 Q-40 -10 -32 -10Z', '#f5b53a', 7, 6)
             + circle(0, 12, 9, INK) + shape('M-4 14 H4 L6 33 H-6Z', INK, 2) + gloss('M-30 18 V2 H-18', 5))


@drawing
def quest_padlock():
    return picture(96, 108, placed(SHACKLE + LOCK_BODY, 48, 54))


@drawing
def twice_badge(word, tone):
    color = TONES[tone]
    edge = f'stroke="{dark(color, .55)}" stroke-width="6" stroke-linejoin="round" paint-order="stroke"'
    burst = f'<g transform="translate(66 46) scale(1.42 1)">{shape(spiked(42, 35, 14), WHITE, 6) + shape(spiked(40, 33, 14), color, 2)}</g>'
    return picture(132, 92, burst + writing(66, 38, word, 19, WHITE, edge) + writing(66, 71, '2倍', 32, LEMON, edge), scale=2)


@drawing
def event_ticket():
    stripes = ''.join(line(f'M{x} 170 l90 -180', WHITE, 14, 'opacity=".25"') for x in range(-90, 150, 36))
    stub = within(box(4, 4, 596, 152, 24, '#000'), fall('stub', '#ffa9c6', PINK) + box(0, 0, 146, 160, 0, 'url(#stub)') + stripes.join(('<svg width="146" height="160">', '</svg>'))
                  + faded(placed(isles.lollipop(CYAN), 548, 150, .9, 16) + placed(isles.cupcake(), 452, 176, .7, -8), .13))
    return picture(604, 166, box(4, 10, 596, 153, 24, DEEP, 'opacity=".3"') + box(4, 4, 596, 152, 24, PAPER) + stub
                   + ''.join(circle(146, y, 4.5, PAPER) for y in range(14, 156, 16)) + circle(76, 78, 36, WHITE, 'opacity=".9"')
                   + placed(solid(TWO_NOTES, WARM, 6, 4), 75, 77, .85))


# --- an island ---

PLACES = ((-168, -188), (138, -128), (-128, 28), (128, 138), (-176, 268))  # of its four quests and its story
LOWER = 'M-304 150 C-318 40 -230 10 -120 20 C0 0 180 -10 270 30 C330 70 318 170 260 226 C190 290 60 300 -40 306 C-180 320 -292 270 -304 150Z'
UPPER = 'M-270 -30 C-286 -110 -190 -132 -90 -140 C-30 -226 120 -246 226 -210 C306 -176 304 -80 250 -36 C180 14 60 0 -10 44 C-90 90 -256 76 -270 -30Z'
ROAD = 'M-168 188 C-70 232 50 200 138 128 C150 84 70 92 40 70 M14 22 C-20 -10 -70 -10 -128 -28 C-90 -100 30 -90 128 -138'


def cliff(outline, depth, color):
    return ''.join(placed(shape(outline, mix(color, dark(color, .4), step / depth)), 0, step) for step in range(depth, 0, -4))


def underside(color):
    chance = random.Random(2)
    cones = ((-204, 220, 78, 200), (196, 190, 84, 220), (-110, 280, 120, 230), (104, 260, 120, 250), (0, 290, 110, 300))
    out = ''
    for x, y, half, drop in cones:
        out += shape(f'M{x - half} {y} Q{x - half * .6} {y + drop * .6} {x} {y + drop} Q{x + half * .6} {y + drop * .6} {x + half} {y}Z', dark(color, .42), 14)
        out += shape(f'M{x + 12} {y} L{x} {y + drop} Q{x + half * .6} {y + drop * .6} {x + half} {y}Z', dark(color, .56), 6)
        out += ''.join(ellipse(x + chance.uniform(-.4, .1) * half, y + chance.uniform(.35, .6) * drop, 12, 6, dark(color, .28)) for _ in range(2))
    return out


def terrace(outline, top, side, depth, name, marks=''):
    lit = fall(f'{name}lit', light(top, .28), top) + shape(outline, f'url(#{name}lit)')
    return (cliff(outline, depth, side) + placed(shape(outline, dark(top, .22), 8), 0, 7) + shape(outline, light(top, .5), 8)
            + within(shape(outline, '#000'), placed(lit, 0, 4) + marks, name))


def pond(x, y, across, color):
    return (ellipse(x, y, across + 7, across * .46 + 6, WHITE, 'opacity=".55"') + ellipse(x, y, across, across * .46, dark(color, .15))
            + ellipse(x, y + 4, across - 4, across * .46 - 5, color) + gloss(f'M{x - across * .5} {y} q10 -7 20 0 t20 0', 4, .8))


def fence(x, y, count, rise):
    posts = ''.join(line(f'M{x + i * 22} {y + i * rise} v-24', PAPER, 7) for i in range(count))
    return line(f'M{x} {y - 13} l{(count - 1) * 22} {(count - 1) * rise}', SHADE, 5) + posts


def standing(*things):
    """Each a drawing, x, y and size; the nearer cover the farther."""
    return ''.join(placed(ellipse(0, 10, 58, 17, DEEP, 'opacity=".16"') + drawn, x, y, size) for drawn, x, y, size in sorted(things, key=lambda thing: thing[2]))


ISLES = {
    'meadow': {
        'boss': 'cloudking', 'road': '#f6e7bd', 'lamp': '#ffe9a0',
        'low': pond(30, 262, 62, '#6fd0f0') + ''.join(line(f'M{196 + i * 13} {44 + i * 3} l-24 44', '#e9c75a', 8) for i in range(7)),
        'things': fence(-44, 126, 4, -3) + standing(
            (isles.windmill(), -8, -150, 1), (isles.oak(), -236, -46, .62), (isles.oak(), -196, -96, .5), (isles.oak(), 268, 132, .66),
            (house(0, 8, 2.2), -256, 140, .62), (house(0, 8, 2.2, CYAN), -70, 130, .5), (isles.oak(), 236, 196, .44),
            (isles.boulder('#b4bcd4'), 250, -70, .42), (isles.oak(), 128, 268, .4))},
    'coast': {
        'boss': 'octopus', 'road': '#dba56b', 'lamp': '#c8f4ff',
        'low': pond(60, 282, 150, '#58d6e4') + pond(262, 62, 56, '#58d6e4'),
        'things': standing(
            (lighthouse(0, 8, 2.1), -8, -150, .95), (isles.palm(), -240, -40, .72), (isles.palm(), -196, -100, .54), (isles.palm(), 261, 146, .74),
            (isles.coral(), -262, 150, .6), (isles.scallop(0, 8, 1.2, '#c9b0ff'), -56, 134, .44), (isles.coral('#ffa94d'), 226, 206, .42),
            (isles.scallop(0, 8, 1.2, '#ffc4dd'), 252, -68, .42), (solid('M-50 -14 H50 Q36 16 0 16 Q-36 16 -50 -14Z', '#ff7a7a', 6, 4)
                                                                    + solid('M0 -20 V-92 L44 -24Z', PAPER, 5, 3), 44, 268, .56))},
    'night': {
        'boss': 'owl', 'road': '#e6dcff', 'lamp': '#b8f0ff',
        'low': pond(34, 262, 70, '#3a3fa0') + ''.join(star(x, y, 6, LEMON) for x, y in ((6, 268), (48, 254), (70, 270))),
        'things': standing(
            (isles.crystals('#7fe3f5'), -8, -156, 1.05), (isles.toadstool('#f07ad0'), -236, -44, .6), (isles.star_lamp(), -190, -100, .58),
            (isles.crystals('#ffb0e8'), 268, 134, .68), (isles.toadstool('#7fa8ff'), -260, 146, .54), (isles.star_lamp(), -50, 140, .56),
            (isles.toadstool('#f07ad0'), 232, 200, .36), (isles.crystals('#ffe08a'), 252, -70, .4), (isles.crystals('#7fe3f5'), 140, 266, .3))},
}


def isle_picture(name):
    land, isle = isles.LANDS[name], ISLES[name]
    top, side = land['ground']

    def trims(*spots):
        return ''.join(placed(land['trims'][i % 2], x, y, .72) for i, (x, y) in enumerate(spots))
    road = line(ROAD, dark(isle['road'], .16), 38) + line(ROAD, isle['road'], 31) + line(ROAD, WHITE, 6, 'stroke-dasharray="1 19" opacity=".8"')
    stairs = ''.join(box(4 + i * 5 - 20, 20 + i * 11, 58, 14, 5, mix(isle['road'], dark(side, .2), i % 2 * .22), f'stroke="{dark(side, .25)}" stroke-width="2"') for i in range(5))
    lower = terrace(LOWER, top, side, 40, 'lower', isle['low'] + trims((-220, 110), (-90, 270), (200, 80), (10, 160), (190, 236), (-250, 226)) + road)
    upper = terrace(UPPER, light(top, .1), side, 36, 'upper', trims((-200, 10), (120, -40), (60, -190), (200, -90), (-60, -100), (30, -30)) + road)
    return cutout(underside(side) + lower + upper + stairs + isle['things'], -326, -330, 326, 610)


def islet(name):
    top, side = isles.LANDS[name]['ground']
    return cutout(island(0, 10, 1.05, top, side, ''), -108, -30, 108, 112)


def pad(color, sign):
    ring = ellipse(0, 12, 68, 34, DEEP, 'opacity=".22"') + ellipse(0, 7, 63, 31, dark(CALM_DARK, .1)) + ellipse(0, 0, 63, 31, WHITE)
    return around(ring + fall('pad', light(color, .4), color) + ellipse(0, 0, 53, 24, 'url(#pad)')
                  + f'<g transform="scale(1 .55)">{shape(sign, WHITE, 3, "opacity=%r" % ".85")}</g>', 72, 50)


def next_sign(side):
    """It stands to the right (1) or left (-1) of the singer, and its tail points at her."""
    bubble = 'M-52 -48 H52 V-14 H-24 L-46 2 L-42 -14 H-52Z'
    return cutout(f'<g transform="scale({side} 1)">{shape(bubble, WHITE, 16) + shape(bubble, PINK, 9)}</g>' + writing(0, -22, 'つぎはここ', 20, WHITE), -62, -58, 62, 12)


def stage_row(area, number):
    side = -1 if number == 4 else 1  # the boss looks over the right edge there
    mark = image(next_sign(side), name='Next', pos=(side * 100, 56), active=False).loops(pos=swing((side * 100, 56), (side * 100, 66), 1))
    told = {'name': f'Stage_{number}', 'AreaId.text': f'{area}-{number}'}
    if number == 5:
        told = {'name': 'Stage_EX', 'AreaId.text': 'おはなし', 'AreaId.pos': (0, -56), 'Plate.pos': (0, -56), 'Plate.size': (130, 40)}
    return Thing('include', [mark], {'template': 'Graphics/Home/Prefab/QuestStageContent', 'pos': PLACES[number - 1]} | told)


def sky(body):
    """The middle of a land's sky. Its soft shapes need few pixels."""
    return picture(860, 1430, placed(body, -210, -105), scale=.5)


def high_sky(name, is_night, is_clear):
    hours = isles.LANDS[name]['hours']
    if name == 'night':
        return hours[((0, 2), (1, 0))[is_clear][is_night]][0] + (isles.fireworks() if is_clear and is_night else '')
    if is_night and is_clear:
        return isles.dusk(DEEP, NIGHT, DUSK) + moon(860, 360) + isles.cloud_sea(('#4f448f', '#433a80', '#362f6c'))
    if is_night:
        return hours[2][0]
    top = '#3d9ff0' if name == 'meadow' else '#1fb0e8'
    return (isles.day(top, '#8fd6fa', '#d9f6ff', y=-420) + (isles.rainbow(640, 900, 520, .55) if is_clear else '')
            + (isles.cloud_sea(('#c9ecfb', '#dff4fd', '#f4fbff')) if name == 'meadow' else isles.sea('#55d8dc', '#1478c8', 760)))


def drifting(drawn, x, y, reach, seconds, **more):
    return image(drawn, pos=(x, y), **more).loops(pos=swing((x, y), (x + reach[0], y + reach[1]), seconds))


def motes(drawings, count, seed, rise=150):
    chance, out = random.Random(seed), []
    for i in range(count):
        x, y, lasts = chance.uniform(-290, 290), chance.uniform(-260, 260), chance.uniform(4, 8)
        out.append(image(drawings[i % len(drawings)], pos=(x, y), scale=chance.uniform(.3, .5), alpha=0).loops(
            pos=keys((0, x, y), (lasts, x + chance.uniform(-50, 50), y + rise)), rotation=swing(-16, 16, lasts, 2),
            alpha=keys((0, 0), (lasts * .25, .9), (lasts * .7, .9), (lasts, 0))))
    return out


def boss_picture(name, mood):
    return cutout(story.guest(ISLES[name]['boss'], mood), -260, -440, 260, 30)


CLOUD = cutout(cloud(0, 0, 1, .85, WHITE), -8, -54, 164, 18)


def stage_content(area, name):
    isle, land, skies, sights, airs = isle_picture(name), isles.LANDS[name], [], [], []
    for variant in range(4):
        is_night, is_clear = variant % 2, variant // 2
        tint = ('#b4b4e6' if name != 'night' else '#d4ccf4') if is_night else WHITE
        veil = '#8d84d8' if is_night or name == 'night' else WHITE
        shown = {'name': str(variant), 'active': variant == 0}
        skies.append(holder(image(sky(high_sky(name, is_night, is_clear))), drifting(CLOUD, -380, 130, (50, 0), 17, color=veil),
                            drifting(CLOUD, 130, 300, (-60, 0), 23, color=veil, scale=1.2), **shown))
        boss = boss_picture(name, 'glad' if is_clear else 'sulk') | {'scale': .4}
        lamps = [image(GLOW, pos=spot, color=ISLES[name]['lamp'], scale=2.6, alpha=.4) for spot in PLACES[:4]] if is_night else []
        sights.append(holder(image(isle, color=tint), image(islet(name), pos=PLACES[4], color=tint), lamps,
                             drifting(boss, 222, 176, (0, 10), 2.4, scale=.4), **shown))
        airs.append(holder(motes(NOTES if is_clear else land['motes'], 12 if is_clear else 7, variant), **shown))
    pads = [image(pad(color, sign), pos=spot) for spot, (color, sign) in zip(PLACES, [(CYAN, NOTE)] * 3 + [('#ff6a6a', BOLT), (WARM, STAR)])]
    return holder(holder(skies, name='BackGround'), holder(sights, name='Object'), holder(pads, name='Pads'), holder(airs, name='Effects'),
                  holder([stage_row(area, number) for number in range(1, 6)], name='Stage'))


def land_of(area):
    return row_of('S_STAGE_LOOK', RESOURCES_PATH=area.RESOURCES_BGM_PATH).LAND


@from_table('M_AREA')
def stage_bundle(area):
    kit = Kit(f'stage_{area.AREA_ID:02}', 1.6)
    kit.template('StageSelectContent', stage_content(area.AREA_ID, land_of(area)))
    yield from kit


# --- events ---

@bundled
def event_sceneries():
    kit, land = Kit('questselect', 1.6, 'Scenery'), isles.LANDS['sweets']
    for number, (heaven, veil, tint) in enumerate(land['hours']):
        far = [drifting(isles.far_isle(land, i), x, y, (0, 14), 5 + i, scale=size, color=tint)
               for i, (x, y, size) in enumerate(((-190, -350, 1.15), (170, -150, 1), (-130, -40, .7)))]
        kit.template(f'EventScenery_{number}', holder(image(sky(heaven)), far, drifting(CLOUD, 60, -300, (60, 0), 15, color=veil),
                                                      motes(land['motes'], 9, number)))
    yield from kit


@bundled
def key_unlock():
    """A key flies into the padlock of a row; when it turns, the lock springs open and falls away."""
    key = around(placed(items.key(items.GOLD, items.GOLD_DARK), -48, -48, 1.5), 50)
    rays_ = [image(charm(STAR, color), name=f'Star{i}', scale=0) for i, color in enumerate(GAY * 2)]
    comes = clip({'Key': {'pos': keys((0, 330, 120), (.5, 110, 60, 'cubicOut'), (.8, 26, -34, 'quadIn')), 'rotation': keys((0, -300), (.6, 0, 'cubicOut')),
                          'scale': keys((0, 0), (.3, 1.5), (.8, 1))},
                  'Lock': {'scale': keys((0, 1), (.5, 1.25, 'cubicOut'))}}, .85, events=[(.8, 'UnlockPlaySound')])
    opens = {'Key': {'pos': keys((0, 26, -34)), 'rotation': keys((0, 0), (.35, -80, 'quadInOut')), 'scale': keys((0, 1), (.45, 1), (.6, 0))},
             'Shackle': {'pos': keys((.38, 0, 0), (.48, 0, 22, 'cubicOut')), 'rotation': keys((.42, 0), (.6, 24, 'cubicOut'))},
             'Lock': {'scale': keys((0, 1.25), (.38, 1.2), (.48, 1.5, 'cubicOut'), (.9, 1.35), (1.25, 0, 'quadIn'))},
             'Light': {'scale': keys((.38, 0), (.8, 1.5, 'cubicOut')), 'rotation': keys((0, 0), (1.3, 60)), 'alpha': keys((.8, 1), (1.3, 0))}}
    for i in range(len(rays_)):
        opens[f'Star{i}'] = {'pos': keys((.4, 0, 0), (1.1, *toward(i * 36, 110 + i % 2 * 50), 'cubicOut')),
                             'scale': keys((.4, 0), (.5, .6), (1, .5), (1.3, 0)), 'rotation': keys((.4, 0), (1.3, 200))}
    rules = '<trigger name="Unlock"/><state name="Come" clip="@Come"><to state="Open" when="Unlock"/></state><state name="Open" clip="@Open"/>'
    lock = holder(image(around(SHACKLE, 56), name='Shackle'), image(around(LOCK_BODY, 56)), name='Lock')
    kit = Kit('uiparts', 2, 'KeyUnlock')
    kit.template('Quest_Key_Unlock', holder(image(SUNBURST, name='Light', color=WARM, scale=0), rays_, lock, image(key, name='Key', scale=0)).obeys(
        rules, Come=comes, Open=clip(opens, 1.35, events=[(.4, 'UnlockChangeBackground'), (1.35, 'UnlockKeyAnimation')])))
    yield from kit


# --- the boss ---

@bundled
def boss_cut_in():
    """The page shows the one of "Boss_1", "Boss_2" … that belongs to its island."""
    edge = f'stroke="{DEEP}" stroke-width="12" stroke-linejoin="round" paint-order="stroke"'
    hazard = ''.join(shape(f'M{x} {y} h26 l-16 22 h-26Z', WARM) for x in range(-520, 540, 52) for y in (-190, 168))
    band = around(fall('band', '#5a1848', '#d8385c') + box(-520, -190, 1040, 380, 0, DEEP) + box(-520, -168, 1040, 336, 0, 'url(#band)') + hazard
                  + within(box(-520, -168, 1040, 336, 0, '#000'), rays(150, 0, 800, 16, WHITE, .1)), 520, 190) | {'scale': .7}
    words = around(writing(0, -14, 'ボス', 96, LEMON, edge) + writing(0, 66, 'あらわる！', 60, WHITE, edge), 170, 110)
    bosses = [image(boss_picture(land_of(area), 'shout'), name=f'Boss_{area.AREA_ID}', active=False) for area in rows('M_AREA')]
    cut_in = holder(
        Thing('image', (), {'size': (1400, 2000), 'color': DEEP, 'alpha': 0, 'touches': False}).moves(alpha=keys((0, 0), (.15, .55), (1.6, .55), (1.9, 0))),
        image(band, rotation=7).moves(scale=keys((0, 1, 0), (.18, 1, 1, 'cubicOut'), (1.65, 1, 1), (1.85, 1, 0, 'quadIn'))),
        holder(bosses, scale=.95).moves(pos=keys((.08, 700, -110), (.36, 160, -150, 'cubicOut'), (1.6, 136, -154), (1.85, -760, -250, 'quadIn'))),
        image(words, pos=(-150, -14), rotation=7).moves(scale=keys((0, 0), (.3, 3, 'jump'), (.46, 1, 'quadIn'), (.54, 1.1), (.62, 1), (1.6, 1), (1.76, 0))))
    kit = Kit('stageeffect', 1.3)
    kit.template('Cutin_BossAppearStart', cut_in.plays(2))
    yield from kit
