"""All that talks show and sound. A script names its pictures, and the build draws them into the bundle of its part: see docs/story.md."""
import dataclasses
import functools
import re

from . import brand, scripts, tables, tunes
from .card_people import CAST, POSES, drawn_thing, portrayed, rimmed
from .card_pictures import check, parts, person
from .card_places import AIRS, scenery_of
from .card_things import *
from .staging import Kit, group, particles
from .tables import bundled, from_table, rows

PIXELS = 1.6   # for a unit, as the stage takes them
FEET = 262     # units below the middle of the screen
SIZE = 1.36    # of a figure on cards, on the stage


# --- places and figures ---

def place_picture(told):
    """Fills any screen. The ground goes on downward as its own mirror image, and sinks into the dark there."""
    check(told)
    _, name, color, _ = parts(told.PLACE)
    chance = random.Random(told.NAME)
    seen = scenery_of(name, color, told.HOUR, chance)
    ground = within(box(-150, 250, 300, 150, 0, '#000'), seen, 'ground')
    for word in told.THINGS.split():
        _, thing, color, numbers = parts(word)
        x, y, size, turn = numbers + [0, 350, 1, 0][len(numbers):]
        seen += placed(drawn_thing(thing, color), x, y, size * .8, turn)
    for air in told.AIR.split():
        seen += ''.join(AIRS[air](x, chance.randrange(20, 330), round(chance.uniform(.45, .8), 2), chance) for x in range(-144, 150, 6 if air == 'rain' else 16))
    dusk = gradient('dusk', (0, VIOLET, 0), (.4, DUSK, .55), (1, NIGHT, .96)) + box(-150, 345, 300, 160, 0, 'url(#dusk)')
    body = singers.LAMP + f'<g transform="translate(0 799) scale(1 -1)">{ground}</g>' + within(box(-150, 0, 300, 400, 0, '#000'), seen, 'place') + dusk
    return picture(860, 1430, placed(body, 430, 0, 860 / 300), scale=PIXELS)


GLAD = re.search(r'^<g[^>]*>(.*)</g>$', singers.glad(0, 0))[1]
CHEEKS = pair(ellipse(44, 22, 10, 6.5, '#ff8f8f', 'opacity=".7"'))
DOTS = pair(ellipse(27, 2, 7, 9, INK)) + circle(-25, -1, 2.6, WHITE) + circle(29, -1, 2.6, WHITE) + CHEEKS
GUEST_FACES = {
    'glad': GLAD, 'calm': DOTS + line('M-11 22 Q0 33 11 22', INK, 5),
    'sad': DOTS + pair(line('M16 -20 L38 -12', INK, 5) + sign(DROP, 40, 22, 11, '#8fdcff')) + line('M-11 31 Q0 20 11 31', INK, 5),
}
NEIGHBOURS = {'cat': 1.35, 'bear': 1.25, 'kettle': 1.3, 'flower': 1.25}
NOISES = {'cloudking': (3, .95), 'octopus': (1, .95), 'owl': (4, 1), 'cake': (0, .95), 'puff': (2, 1.2), 'drum': (0, 1.5)}  # attribute, size


def guest(name, mood):
    """Stands on the origin, in units."""
    if name == 'star':
        return glow(0, -380, 160, .7) + placed(rimmed(brand.mascot(mood)['body'], WHITE), -112, -500, 1.4)
    if name in NEIGHBOURS:
        return placed(singers.THINGS[name][0]().replace(GLAD, GUEST_FACES[mood]), scale=NEIGHBOURS[name])
    attribute, size = NOISES[name]
    color = noises.COLORS[attribute]
    face = GLAD if mood == 'glad' else placed(noises.face(mood.title(), noises.shapes[name](color).face[3])['body'], -68, -58)
    return placed(befriended(name, color).replace(GLAD, face), 0, -24, size)


def one_of_the_six(name, words):
    hands = 'M:' if {'hug', 'offer'} & set(words) else 'R:'
    things = THINGS.keys() - POSES.keys()  # whoever waves holds no wave of the sea
    who = person(' '.join(hands + word if word in things else word for word in words), name, 1)
    return placed(portrayed(who), 0, -190 * SIZE, SIZE)


def figure_picture(name, *words):
    """Its middle is that of the screen, when it stands on the ground."""
    drawn = one_of_the_six(name.title(), words) if name.title() in CAST else guest(name, *words)
    return picture(460, 580, singers.LAMP + placed(ellipse(0, 0, 92, 15, DEEP, 'opacity=".22"') + drawn, 230, 290 + FEET), scale=PIXELS)


@functools.cache
def named_picture(name):
    places = {row.NAME: row for row in rows('S_STORY_PLACE')}
    if name in places:
        return place_picture(places[name])
    if name.split('_')[0] not in {'star', *NEIGHBOURS, *NOISES, *map(str.lower, CAST)}:
        raise LookupError('it is neither a place nor a figure')
    return figure_picture(*name.split('_'))


# --- what fills the air ---

def airs():
    def layer(*things):
        return group(*things, scale=100)
    return {
        'Notes': layer(particles(NOTES, covering=True, rate=5, duration=1, bursts='0 2', loop=True, life=(2.5, 4), speed=(.8, 1.4), direction=(75, 105), area=(8, 1),
                                 width=(.35, .6), growth='0, 1, 1, 1, 0', spin=(-25, 25), pos=(0, 1.4), order=1)),
        'Sparkles': layer(particles(SPARK, rate=12, duration=1, loop=True, life=(1, 2), speed=(0, .2), direction=(0, 360), area=(8, 9), width=(.2, .5),
                                    growth='0, 1, 0', color=LEMON, pos=(0, 1.5), order=1)),
        'Confetti': layer(particles([charm(STAR, color) for color in GAY], covering=True, rate=10, duration=1, loop=True, life=(4, 5), speed=(1.6, 2.6),
                                    direction=(255, 285), area=(9, 2), width=(.18, .34), growth='1, 1, 1, 0', spin=(-160, 160), pos=(0, 6.5), order=1)),
    }


# --- sounds ---

UTTERANCES = {  # syllables, as in tunes.CALLS
    'glad': ((2, 4, .09), (7, 9, .18)), 'oh': ((2, 10, .2),), 'down': ((4, 2, .14), (0, -3, .28)), 'go': ((0, 0, .08), (5, 7, .2)),
    'song': ((0, 0, .26), (4, 4, .26), (7, 7, .26), (9, 9, .26), (7, 7, .7)),
}
LULLABY = dataclasses.replace(tunes.SONGS['night'], key=60, tempo=88)
SOUNDS = {
    'music_lullaby': LULLABY.recipe(levels=2).replace('levels 2\n', '').replace('from 2', ''),
    'air_wind': 'volume 0.14\nreverb 0.5\nloop\nvoice brush ring 26\nC4:1*0.4 E4*0.7 G4 E4*0.7 D4*0.5 C4*0.3\n',
    'air_waves': 'volume 0.18\nreverb 0.5\nloop\nvoice brush ring 40\nC4:0.4*0.2 E4*0.4 A4*0.7 E5:1.2 A4:0.8*0.4 C4:1.8*0.2\n',
    'se_chime': tunes.SOUNDS['se_pop_unlock_key'], 'se_fanfare': tunes.SOUNDS['se_quest_goal'], 'se_thunder': tunes.SOUNDS['se_burst_noise'],
    'se_bump': tunes.sound(.5, tunes.THUD, 'flute volume 0.5 = -:0.08 C5>G5:0.1 G5>E5:0.16'),
    'se_drum': tunes.sound(.6, 'drum ring 1.4 = A2>A1:0.24 E3:0.12 A2>A1:0.24 A2>A1:0.4'),
    'se_whistle': tunes.sound(.4, 'flute = G5>E6:0.25 E6>G6:0.7'), 'se_cymbal': tunes.sound(.45, 'brush ring 6 = C7:0.25 C7:0.5', 'bell volume 0.3 = F#6+G6:0.25 F#6+G6'),
    **{f'{singer}_{name}': tunes.call(syllables, *voice).replace('-:0.25 ', '').replace('volume 0.5', 'volume 0.35')
       for singer, voice in tunes.SINGERS.items() for name, syllables in UTTERANCES.items()},
}


# --- windows and buttons ---

def sharp(width, height, body):
    return picture(width, height, body, scale=2)


def sheet(path, fill, edge, marks=''):
    """A window of 640 x 280 with its shadow."""
    return sharp(640, 280, placed(shape(path, DEEP, 10, 'opacity=".35"'), 0, 7) + shape(path, edge, 10) + shape(path, fill) + marks)


def rounded(radius):
    return f'M{24 + radius} 36 H{616 - radius} q{radius} 0 {radius} {radius} V{256 - radius} q0 {radius} -{radius} {radius} H{24 + radius} q-{radius} 0 -{radius} -{radius} V{36 + radius} q0 -{radius} {radius} -{radius}Z'


def rim_points(count):
    """Evenly around a window, each with the direction that leads outward."""
    spots = [toward(i / 2) for i in range(720)]
    spots = [(math.copysign(abs(x) ** .36, x) * 284, math.copysign(abs(y) ** .5, y) * 100) for x, y in spots]
    way = [0]
    for one, other in zip(spots, spots[1:] + spots[:1]):
        way.append(way[-1] + math.dist(one, other))
    for i in range(count):
        reached = way[-1] * i / count
        at = max(n for n in range(720) if way[n] <= reached)
        (x, y), (far_x, far_y) = spots[at], spots[(at + 1) % 720]
        length = way[at + 1] - way[at]
        share = (reached - way[at]) / length
        yield 320 + x + (far_x - x) * share, 144 + y + (far_y - y) * share, (far_y - y) / length, (x - far_x) / length


def shout(edge, seed):
    chance = random.Random(seed)
    corners = [(x + across * reach, y + down * reach) for i, (x, y, across, down) in enumerate(rim_points(56)) for reach in [chance.uniform(14, 27) if i % 2 else -2]]
    return sheet('M' + 'L'.join(f'{x:.1f} {y:.1f}' for x, y in corners) + 'Z', '#fffdf0', edge)


def thought(x):
    spots = [(round(x), round(y)) for x, y, _, _ in rim_points(22)]
    cloud = f'M{spots[0][0]} {spots[0][1]}' + ''.join(f'A38 38 0 0 1 {x} {y}' for x, y in spots[1:] + spots[:1]) + 'Z'
    bubbles = ''.join(circle(x + aside, y, radius, '#f1eeff', f'stroke="{CALM_DARK}" stroke-width="4"') for aside, y, radius in ((0, 30, 12), ((x - 320) / 4, 9, 6)))
    return sheet(cloud, '#f1eeff', CALM_DARK, bubbles)


def tail(tip):
    """Its foot covers the window's edge."""
    return sharp(64, 54, line(f'M10 45.5 Q{tip + 12} 28 {tip} 6 Q{tip / 2 + 28} 20 54 45.5', WARM, 5) + shape(f'M9 54 L13 45 Q{tip + 15} 28 {tip + 3} 11 Q{tip / 2 + 26} 22 51 46 L56 54Z', PAPER))


def pill(width, label, icon, fill=NIGHT, ink=WHITE):
    return sharp(width, 72, box(3, 8, width - 6, 56, 28, fill, f'fill-opacity=".86" stroke="{WHITE}" stroke-width="3"')
                 + placed(emblem(icon, 28, ink), 34, 36) + writing(width / 2 + 17, 44, label, 22, ink))


def menu_pictures():
    night = within(box(8, 8, 584, 858, 36, '#000'), fall('night', NIGHT, DUSK) + shape('M0 0 H600 V150 Q300 186 0 150Z', 'url(#night)') + scenery.stars(600, 150, 40)
                   + placed(brand.mascot('sleep')['body'], 2, 58, .55, -10))
    return {
        'area_bg': sharp(600, 880, box(2, 8, 596, 870, 42, '#cbb899') + box(2, 2, 596, 870, 42, PAPER) + placed(emblem('Story', 110, SHADE), 300, 421) + night),
        'back_btn': sharp(260, 84, box(2, 8, 256, 74, 37, CALM_DARK) + box(2, 2, 256, 73, 36, CALM)),
        'btn': sharp(530, 92, box(2, 8, 526, 82, 24, SHADE) + box(2, 2, 526, 82, 24, WHITE, f'stroke="{SHADE}" stroke-width="3"') + placed(emblem('Story', 40, VIOLET), 46, 43)),
        'btn_mark': sharp(48, 48, circle(24, 25.5, 22, WARM_DARK) + circle(24, 23, 22, WARM) + shape('M19 14 L34 23 L19 32Z', WHITE, 4)),
    }


def window_pictures():
    stitches = box(36, 48, 568, 196, 14, 'none', f'stroke="{VIOLET}" stroke-opacity=".45" stroke-width="2.5" stroke-dasharray="2 9" stroke-linecap="round"')
    return {
        'txt_area_base': sheet(rounded(24), PAPER, VIOLET, stitches + star(50, 62, 13, WARM) + star(72, 56, 7, PINK)),
        'txt_area': sheet(rounded(48), PAPER, WARM), 'txt_area_fuki': tail(8), 'txt_area_fuki2': tail(28),
        'txt_area_hari1': shout('#ff8a4d', 1), 'txt_area_hari2': shout(PINK, 2), 'txt_area_dream1': thought(270), 'txt_area_dream2': thought(356),
        'txt_mark': sharp(36, 36, shape('M8 12 H28 L18 27Z', WARM_DARK, 7) + shape('M8 10 H28 L18 25Z', WARM, 6)),
        'circle': picture(100, 100, circle(50, 50, 49, WHITE)),
        'skip_btn': pill(168, 'スキップ', 'Skip'), 'log_btn': pill(136, 'ログ', 'List'),
        'auto_btn': pill(152, 'オート', 'Play'), 'auto_btn_on': pill(152, 'オート', 'Pause', WARM, INK),
    }


@bundled
def common_bundle():
    kit = Kit('talvekcommon')
    for name, thing in airs().items():
        kit.template(name, thing)
    yield from kit
    yield from (('talvekcommon', name, drawn) for name, drawn in (window_pictures() | menu_pictures()).items())
    yield from (('talvek_common', name, drawn) for name, drawn in menu_pictures().items())
    yield from (('talvekcommon', f'{name}.sound', recipe) for name, recipe in SOUNDS.items())
    yield 'talvekcommon', 'IconBrPage.anim', '<clip loop="true"><pos ease="quadInOut">0: 0 3; 0.45: 0 -5; 0.9: 0 3</pos></clip>'


def part_bundle(talk):
    if talk.SCENE_TYPE in (2, 3, 4, 12, 13, 14):
        return f'talvek{"quest" if talk.SCENE_TYPE < 12 else "event"}{talk.AREA_ID:03}'
    return {1: 'talvekhome', 5: 'talvekgacha', 6: 'talvekext'}.get(talk.SCENE_TYPE, 'talvekcommon')


@from_table('M_TALK')
def talk_bundles(talk):
    script = scripts.checked(talk, sounds=SOUNDS, objects=airs())
    yield talk.ASSET_PATH, script.file.name, script.file.read_text()
    for row in script.rows:
        if row.command != 'Picture' or not row.args[0]:
            continue
        name = row.args[0].removesuffix('.png')
        try:
            yield part_bundle(talk), name, named_picture(name)
        except (LookupError, ValueError, TypeError) as error:
            raise tables.FaultAt(script.file, row.line, f'no picture "{name}": {error}') from None
