"""The show of a draw: the six wait by the lake, the star with the night cap opens a ring in the sky, and a comet falls for each card.
Each lands as an egg of light; the rarer its card, the more comes with it.

All stands on a screen of 6.4 x 11.36 units and reaches out to 8.6 x 14.3."""
import random

from .brand import mascot
from .figures import CAST, figure
from .movie import cast_behind
from .scenery import cloud, house, island, lighthouse, moon, stars, tree
from .sparkle import *
from .tables import bundled

SPECTRUM = ('#ff7a9c', '#ffb05a', '#ffe66e', '#7be6a0', '#62cdf5', '#a992ff')
# class of rarities: the name of its egg, its colour, the size of its comet
CLASSES = {'N': ('Blue', '#5cbcff', .7), 'R': ('Silver', '#dfe6ff', .85), 'SR': ('Gold', '#ffc83d', 1.15), 'SSR': ('Rainbow', '#ff9ad5', 1.5)}
FIRST_COMET, COMET_GAP, FLIGHT = 2.55, .2, .85
LANDINGS = [(0, -.85), (-1.55, -2.1), (1.55, -2.1), (-2.1, -.85), (2.1, -.85), (-.52, -2.1), (1.05, -.85), (-2.58, -2.1), (2.58, -2.1),
            (-1.05, -.85), (.52, -2.1)]


def painted(thing, **attributes):
    """Gives these attributes to all that is drawn on and below a thing and does not have them yet."""
    for one in thing if isinstance(thing, list) else [thing]:
        if one.element in ('sprite', 'particles', 'trail'):
            one.attributes = attributes | one.attributes
        painted(one.children, **attributes)
    return thing


def component(name):
    return Thing(name, (), {})


def later(at, *things, **attributes):
    """What is in it, particles and clips of their own too, begins at this time."""
    return group(*things, active=False, **attributes).moves(active=keys((0, False), (at, True)))


def turning(image, seconds, **attributes):
    return sprite(image, **attributes).loops(rotation=keys((0, 0), (abs(seconds), math.copysign(360, -seconds))))


def spectrum(name, way='x2="1" y2="1"'):
    return gradient(name, *((.1 + .16 * i, color, 1) for i, color in enumerate(SPECTRUM)), way=way)


# --- the pictures ---

@drawing
def light_egg(kind, scale=2):
    """108 x 144, with a note in it."""
    color = {name: color for name, color, _ in CLASSES.values()}[kind]
    shell = 'M0 -54 C26 -54 41 -12 41 13 A41 41 0 0 1 -41 13 C-41 -12 -26 -54 0 -54Z'
    paint = spectrum('shell') if kind == 'Rainbow' else fall('shell', light(color, .6), '#93a0cf' if kind == 'Silver' else dark(color, .12))
    halo = gradient('halo', (.6, light(color, .3), .75), (1, color, 0), way='', kind='radial') + ellipse(0, 0, 54, 71, 'url(#halo)')
    ink = {'Blue': '#2f6fc4', 'Silver': '#6672ab', 'Gold': '#c2701a', 'Rainbow': '#b0479c'}[kind]
    note = TWO_NOTES if kind in ('Gold', 'Rainbow') else NOTE
    glints = {'Blue': (), 'Silver': ((33, -34, 9),), 'Gold': ((35, -38, 13), (-38, 38, 9)), 'Rainbow': ((35, -40, 16), (-38, 40, 12), (-34, -44, 8), (42, 40, 7))}
    body = (paint + halo + shape(shell, WHITE, 7) + shape(shell, 'url(#shell)') + gloss('M-28 -8 Q-24 -32 -10 -42', 7, .8)
            + placed(shape(note, ink, 8) + shape(note, WHITE, 1), 0, 8, .8)
            + ''.join(shape(spiked(size, size * .28, 4, x, y), WHITE, 1) for x, y, size in glints[kind]))
    return picture(108, 144, placed(body, 54, 72), scale=scale)


@drawing
def draw_sky(number):
    """1 the blue hour, 2 evening, 3 deep night, 4 a night with northern lights and the guide among the stars."""
    width, height = 860, 1700
    stops = {1: ('#1d2a78', '#3f62c8', '#8fc4f0'), 2: ('#3a2f86', '#d4609a', '#ffc27a'), 3: ('#070a26', '#1b1f5e', '#53409c'),
             4: ('#0a0630', '#2a1670', '#8a3fa8')}[number]
    body = gradient('sky', (0, stops[0], 1), (.42, stops[1], 1), (.66, stops[2], 1)) + box(0, 0, width, height, 0, 'url(#sky)')
    if number >= 3:
        milk = ''.join(ellipse(0, 0, 800, 20 + i * 9, '#b9a8ff', 'opacity=".02"') for i in range(18))
        body += placed(milk + placed(stars(1200, 150, 260, 3), -600, -75), 430, 600, turn=-38)
    if number == 4:
        for i, color in enumerate(('#5ff0c0', '#62cdf5', '#ff8ad0')):
            y = 520 + i * 170
            edge = f'M-20 {y + 60} C180 {y - 130} 330 {y + 130} 520 {y} S780 {y - 110} 880 {y - 60}'
            body += ''.join(placed(line(edge, color, 26, f'opacity="{.3 * (1 - step / 12) ** 2:.3f}"'), 0, -step * 15) for step in range(12))
        spots = [toward(-90 + 36 * i, 52 if i % 2 else 98) for i in range(10)]
        body += placed(line('M' + 'L'.join(f'{x:.0f} {y:.0f}' for x, y in spots) + 'Z', LEMON, 2.5, 'opacity=".6"')
                       + line('M-28 0 Q-20 -10 -12 0 M12 0 Q20 -10 28 0 M-10 18 Q0 28 10 18', LEMON, 3.5)
                       + ''.join(star(x, y, 9, LEMON) for x, y in spots), 232, 640, turn=-14)
    body += stars(width, 1050, (70, 40, 300, 320)[number - 1], number)
    if number == 2:
        body += (gradient('sun', (0, '#fff3c4', 1), (.2, '#ffd27a', .7), (1, '#ffb877', 0), way='', kind='radial')
                 + circle(560, 990, 380, 'url(#sun)') + circle(560, 990, 66, '#fff6d6'))
    if number >= 3:
        body += moon(660, 560)
    tint, strength = {1: ('#cfe2ff', .3), 2: ('#ffd0b8', .5)}.get(number, ('#8d84d8', .2))
    body += ''.join(cloud(x, y, size, strength, tint) for x, y, size in ((20, 780, 1.7), (590, 720, 1.3), (420, 900, 2), (-30, 960, 2.2), (640, 380, 1.5), (60, 330, 1.2)))
    return picture(width, height, body)


@drawing
def draw_town(number):
    """The far shore below the islands; in 2 it is night, and all lamps are lit."""
    lit, chance = number == 2, random.Random(4)
    far, near, grass = ('#34307c', '#211f5c', '#3d7f8c') if lit else ('#6a78c4', '#47509f', '#5fb0a4')
    body = (island(190, 130, .62, grass, far, tree(-40, -14, .8) + house(20, -16, .9, CYAN))
            + island(690, 170, .5, grass, far, lighthouse(30, -18, .9) + tree(-44, -14, .7))
            + shape('M0 330 Q120 270 260 320 T560 312 T860 300 V420 H0Z', far))
    for x in range(-10, 860, 40):
        wide, high = chance.randint(30, 42), chance.randint(28, 66) + (46 if x in (310, 590) else 0)
        body += shape(f'M{x} 420 V{406 - high} l{wide / 2:g} -18 l{wide / 2:g} 18 V420Z', near, 3)
        for y in range(412 - high, 398, 17):
            for side in (.22, .6):
                if chance.random() < (.8 if lit else .22):
                    body += (circle(x + wide * side + 3, y + 4, 9, WARM, 'opacity=".16"') if lit else '') + box(x + wide * side, y, 6, 9, 2, '#ffe08a')
    return picture(860, 420, body, scale=1.25)


@drawing
def draw_shore(number):
    """The lake, as smooth as glass, and the meadow before it."""
    lit, chance = number == 2, random.Random(9)
    water, back, front = (('#4a3f9c', '#141850'), '#27616e', '#35827c') if lit else (('#8fb4ec', '#34479c'), '#3d8f86', '#57b59a')
    body = fall('water', *water) + box(0, 0, 860, 400, 0, 'url(#water)') + box(0, 0, 860, 22, 0, NIGHT, 'opacity=".3"')
    for _ in range(60):
        x, y = chance.uniform(0, 860), chance.uniform(0, 1) ** 2 * 300 + 8
        body += line(f'M{x:.0f} {y:.0f}h{10 + y * .22:.0f}', '#ffe08a' if lit and y < 110 else WHITE, 2 + y / 110, f'opacity="{.5 - y / 850:.2f}"')
    body += shape('M0 330 Q200 290 430 322 T860 310 V760 H0Z', back) + shape('M0 410 Q430 320 860 410 V760 H0Z', front)
    for _ in range(46):
        x, y = chance.uniform(0, 860), chance.uniform(410, 740)
        color = chance.choice((PINK, WHITE, WARM))
        body += (circle(x, y, 13, color, 'opacity=".2"') if lit else '') + circle(x, y, 5, color) + circle(x, y, 2, '#fff9d6')
    return picture(860, 760, body, scale=1.25)


TAIL = cutout(gradient('t', (0, WHITE, 0), (.6, WHITE, .55), (1, WHITE, 1), way='') + shape('M-300 0 L0 -27 A27 27 0 0 1 0 27Z', 'url(#t)'), -300, -30, 30, 30)
RAINBOW_TAIL = cutout(''.join(gradient(f't{i}', (0, color, 0), (.5, color, .9), (1, light(color), 1), way='')
                              + shape(f'M-340 {(i - 3) * 15} L0 {(i - 3) * 8} v8.5 L-340 {(i - 2) * 15}Z', f'url(#t{i})') for i, color in enumerate(SPECTRUM)),
                      -340, -48, 4, 48)
RAINBOW_ARC = cutout(''.join(gradient(f'a{i}', (0, color, .8), (.6, color, .55), (1, color, 0))
                             + f'<path d="M{-r} 0 A{r} {r} 0 0 1 {r} 0" fill="none" stroke="url(#a{i})" stroke-width="9.5"/>'
                             for i, color in enumerate(SPECTRUM) for r in [190 - i * 9]), -198, -198, 198, 0)
SHEET = around(box(-6, -6, 12, 12, 0, WHITE), 6)
WHITE_STAR = around(shape(STAR, WHITE, 5), 34)


def firework(color, at, **more):
    return particles([SPARK, DOT], rate=0, duration=at + .1, bursts=f'{at:g} 34', life=(.8, 1.1), speed=(1.3, 1.9), direction=(0, 360), gravity=.9,
                     width=(.09, .18), growth='1, 1, .8, 0', colors=f'#ffffff, {color}, {color}', tail=.22, **more)


# --- a comet ---

def comet_head(name):
    _, color, size = CLASSES[name]
    tail = sprite(RAINBOW_TAIL, scale=(1.2, 1)) if name == 'SSR' else sprite(TAIL, color=color, scale=(1.15, 1.2))
    dust = particles(STARS if name == 'SSR' else [SPARK, WHITE_STAR], rate={'N': 14, 'R': 26, 'SR': 50, 'SSR': 60}[name], duration=FLIGHT, life=(.35, .7),
                     speed=(.1, .9), direction=(0, 360), area=(.3, .3), width=(.1, .26), growth='1, 1, 0', spin=(-200, 200), detached=True,
                     colors=WHITE if name == 'SSR' else f'#ffffff, {color}', covering=True)
    return [dust, group(tail, sprite(TAIL, scale=(.7, .5)), sprite(GLOW, color=color, scale=1.9), turning(WHITE_STAR, .6, scale=.95), scale=size)]


def splash(name, side):
    """What goes up where a comet has come down, and the egg that stays."""
    kind, color, size = CLASSES[name]
    grand, parts = name in ('SR', 'SSR'), []
    if grand:
        parts += [sprite(BEAM, color=light(color, .2), pos=(0, .35), material='ShaderParticle').moves(scale=keys((0, .2, 0), (.2, size, 4.4, 'cubicOut'), (1.2, .5, 4.6)), alpha=keys((.4, .9), (1.2, .2))),
                  turning(SUNBURST, 7, color=light(color), scale=size * .7), group(fling(STARS, 9, 1.3 * size, .42, lasts=.9, drop=.4)),
                  twinkles(1.2, 1.5, 9)]
    parts += [group(flash(RING, light(color), size * 1.3, lasts=.7), flash(THIN_RING, WHITE, size * 1.9, .12, .9), pos=(0, -.5), scale=(1, .3)),
              sprite(GLOW, color=color, pos=(0, -.62), scale=(1.3, .4)), flash(GLOW, WHITE, size * 3.4, lasts=.4), sparks(color, int(16 * size), 3.4 * size),
              group(group(sprite(light_egg(kind, 1))).loops(pos=swing((0, 0), (0, .09), 1.3))).moves(
                  scale=keys((0, 0), (.16, 1.2, 'quadOut'), (.32, .92, 'quadInOut')))]
    if name == 'R':
        parts += streaks(WHITE, 8, 1.1)
    if name == 'SSR':
        parts += confetti(.05, 7) + [firework(color, .15 + i * .17, pos=(x * 2.1 - side, y), order=2)
                                     for i, (color, x, y) in enumerate(zip(SPECTRUM, (-1, 1, 0, .7, -.8), (4.2, 4.8, 5.8, 3.4, 5.6)))]
    return group(*parts).plays(1.3)


def comet(number, name):
    start, (x, y) = FIRST_COMET + number * COMET_GAP, LANDINGS[number]
    landing, far = start + FLIGHT, (x + 4.6, y + 9.6)
    head = group(*comet_head(name), rotation=math.degrees(math.atan2(y - far[1], x - far[0])), active=False).moves(
        active=keys((0, False), (start, True), (landing, False)), pos=keys((start, *far), (landing, x, y)))
    parts = [head, later(landing, splash(name, x), pos=(x, y))]
    events = [(round(start + .2, 2), 'playEffect(SE-Comet)')] if number % 2 == 0 else []
    if name in ('SR', 'SSR'):
        events += [(round(landing, 2), f'playEffect(SE-Comet_{CLASSES[name][0]})')]
    if name == 'SSR':
        parts += [sprite(RAINBOW_ARC, pos=(0, -.2), order=2).moves(scale=keys((landing, 0), (landing + .6, 2.15, 'cubicOut'))),
                  sprite(SHEET, scale=150, order=9).moves(alpha=keys((0, 0), (landing, .6, 'jump'), (landing + .3, 0)))]
    whole = group(component('GachaSoundEffectComponent'), *parts, name=name, active=False).plays(round(landing + .7, 2), events=events)
    return painted(whole, order=6 if y > -1.5 else 7)


# --- the stage ---

def star_ring():
    jewels = [sprite(charm(STAR, SPECTRUM[i % 6]), pos=toward(30 * i, 1.75), scale=.55 if i % 2 else .75) for i in range(12)]
    return group(sprite(GLOW, color='#bfb0ff', scale=7), turning(SUNBURST, -12, color=LEMON, scale=2.2), sprite(THIN_RING, scale=1.84),
                 turning(SWIRL, 1.5, scale=1.5, alpha=.55), group(*jewels).loops(rotation=keys((0, 0), (3.5, -360))),
                 twinkles(4.5, 4.5, 16), name='Halo', scale=0)


def watchers():
    def one(i, name):
        x = (i - 2.5) * 1.04
        def person(body):
            return cutout(placed(body, 0, -190 * .62, .62), -102, -215, 102, 8)
        hop = keys((0, 0, 0), (.02 + i % 3 * .07, 0, 0), (.2 + i % 3 * .07, 0, .3, 'quadOut'), (.38 + i % 3 * .07, 0, 0, 'quadIn'), (.56, 0, 0))
        pos = (x, -5.15 + .03 * x * x + i % 2 * .16)
        return (group(sprite(person(cast_behind(name))).loops(rotation=swing(-2, 2, 1.4 + i * .13)), pos=pos),
                group(sprite(person(figure(name, 'cheer' if i % 2 else 'wave', 'laugh' if i % 3 else 'shining'))).loops(pos=hop), pos=pos))
    behind, cheering = zip(*(one(i, name) for i, name in enumerate(('Nirel', 'Juv', 'Noza', 'Vyx', 'Borun', 'Sadia'))))
    return group(group(*behind, name='Waiting'), group(*cheering, name='Cheering', active=False), name='Cast')


def direction(count):
    """The clip of the whole, for so many comets."""
    last = FIRST_COMET + (count - 1) * COMET_GAP + FLIGHT
    end = last + 1.9
    def look_up(rest, way):
        return {'pos': keys((.6, 0, rest), (1.35, 0, rest - way, 'cubicInOut'), (2.1, 0, rest - way), (2.9, 0, rest, 'cubicInOut'))}
    tracks = {
        'Sky': look_up(1.3, 2.6), 'Town': look_up(0, 4.4), 'Shore': look_up(0, 4.4), 'Cast': look_up(0, 6.5),
        'Guide': {'pos': keys((0, 0, -2.3), (.5, 0, -2.55, 'quadInOut'), (1.3, 0, .9, 'cubicOut'), (2.1, 0, .9), (2.9, 0, 4, 'cubicInOut')),
                  'scale': keys((0, .9, .9), (.5, 1.1, .7, 'quadInOut'), (.65, .8, 1.2), (1.3, 1.25, 1.25), (2.1, 1.25, 1.25), (2.9, .7, .7, 'cubicInOut'))},
        'Star': {'rotation': keys((.55, 0), (1.35, -720, 'cubicOut'))},
        'Halo': {'pos': keys((2.1, 0, .9), (2.9, 0, 4, 'cubicInOut')),
                 'scale': keys((1.15, 0), (1.6, 1.3, 'cubicOut'), (1.95, 1.05, 'quadInOut'), (2.1, 1.45, 'cubicOut'), (2.9, .55, 'cubicInOut'))},
        'Call': {'active': keys((0, False), (2, True))},
        'Waiting': {'active': keys((0, True), (last + .15, False))}, 'Cheering': {'active': keys((0, False), (last + .15, True))},
        'Dawn': {'scale': keys((end - .7, 0), (end, 34, 'cubicIn'))},
        'Curtain': {'color': keys((0, DEEP), (1, WHITE, 'jump')), 'alpha': keys((0, 1), (.35, 0), (end - .3, 0), (end - .05, 1))}}
    events = [(0, 'turnOnCollider'), (.5, 'startToPlayHaloSound'), (2, 'makeActiveBackgroundCluster'), (2.9, 'fadeOutHaloSound'),
              *((FIRST_COMET + i * COMET_GAP + FLIGHT, 'playCometLandingSound') for i in range(count)), (last + .3, 'playSound'),
              (end - .8, 'playEffect(SE-Finale)'), (end - .1, 'readyToPrepareResultScene'), (end, 'AnimationEnded')]
    return clip(tracks, round(end, 2), events=sorted((round(at, 2), call) for at, call in events))


def stage():
    def backdrop(name, part, y, order, scale=1.):
        return group(Thing('sprite', (), {'name': name, 'pos': (0, y), 'order': order, 'scale': scale}), name=part)
    shower = particles(TAIL, rate=9, loop=True, life=(.5, .8), speed=(6, 9), direction=244, turn=244, area=(9, 4), width=(.7, 1.5), pos=(1.5, 5.5),
                       colors='#ffffff00, #ffffffa0, #ffffff00')
    guide = group(particles(STARS + NOTES, rate=26, duration=1.4, life=(.5, .9), speed=(.4, 1.4), direction=(200, 340), width=(.18, .36), growth='1, 1, 0',
                            spin=(-160, 160), detached=True, covering=True), sprite(mascot('joy') | {'pivot': (.5, .45)}, name='Star'), name='Guide', pos=(0, -2.3))
    call = group(group(flash(THIN_RING, WHITE, 6, lasts=.7), flash(GLOW, LEMON, 12, lasts=.5), streaks(LEMON, 14, 4.2, lasts=.45),
                       fling(NOTES + STARS, 14, 3.4, .6, lasts=.8)).plays(1), name='Call', pos=(0, .9), active=False)
    counts = {'Single': 1, 'Few': 5, 'Many': len(LANDINGS)}
    rules = ('<int name="cardNum"/><state name="Wait"><to state="Many" when="cardNum above 5"/><to state="Few" when="cardNum above 1"/>'
             '<to state="Single" when="cardNum is 1"/></state>' + ''.join(f'<state name="{name}" clip="@{name}"/>' for name in counts))
    scene = group(
        component('ZT_GachaAnimEvent'), component('GachaSoundEffectComponent'),
        Thing('camera', (), {'name': '_Main Camera', 'pos': (0, 0, -10), 'size': 5.68, 'depth': 1.5, 'layers': 10, 'clears': True}),
        backdrop('GachaBackground', 'Sky', 0, 0), painted(group(shower, twinkles(7, 6, 14, pos=(0, 3)), name='BackgroundCluster', active=False), order=1),
        backdrop('NightView', 'Town', 1.8, 4, .8), backdrop('Glass_Background', 'Shore', -4.05, 5, .8),
        painted(star_ring(), order=3), painted([call, guide], order=6),
        group(group(name='Comet_Gold'), name='Gacha_Animation_01x10'), painted(watchers(), order=8),
        sprite(GLOW, name='Dawn', pos=(0, -1.2), scale=0, order=10), sprite(SHEET, name='Curtain', color=DEEP, scale=150, order=11),
        name='Scene').obeys(rules, **{name: direction(count) for name, count in counts.items()})
    return painted(scene, layer=10)


@bundled
def draw_show():
    kit = Kit(None, 1.3, 'Graphics/Gacha/Show')
    skip = Thing('include', (), {'template': 'Graphics/Gacha/Prefab/SkipButton', 'name': 'SkipButton', 'interactable': False,
                                 'on_click': 'Scene.AnimationSkipButtonOnClick'})
    screen = Thing('canvas', (Thing('image', (), {'name': 'Shield', 'margins': -240, 'alpha': 0}), skip),
                   {'name': 'Screen', 'camera': '_Main Camera', 'sorting_layer': 'TELOP'})
    kit.template('Graphics/Home/Prefab/Gacha', group(component('Gacha'), group(stage(), screen, name='Content', active=False), name='Gacha'))
    for number in range(len(LANDINGS)):  # each by itself: together they take too long to read for one frame
        classes = group(*(comet(number, name) for name in CLASSES), name=f'Comet{number}')
        kit.template(f'Graphics/Gacha/Prefab/Comet{number}', painted(classes, layer=10))
    yield from kit
