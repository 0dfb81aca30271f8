"""What flashes when the eggs of a draw and the chests of a box open, and what stands around a card that is met for the first time."""
from .comets import CLASSES, RAINBOW_ARC, SHEET, SPECTRUM, WHITE_STAR, component, firework, painted, turning
from .scenery import cloud, stars
from .sparkle import *
from .tables import bundled
from .telops import GOLD, RAINBOW, ROSE, SKY, letters, phrase

SILVER = (WHITE, '#aab6e6', '#464e8c')
CARD_SHEET = around(box(-75, -100, 150, 200, 11, WHITE), 75, 100)
BACKLIGHTS = {'R': ('#7fb0f5', '#2b3f9e'), 'SR': ('#ffd75e', '#f0782e')}


@drawing
def reveal_staves():
    """Two staves climb through the night; the eggs stand on them as their notes."""
    body = (gradient('sky', (0, DEEP, 1), (.5, '#2f2f80', 1), (1, '#8a55a8', 1)) + box(0, 0, 860, 1430, 0, 'url(#sky)')
            + gradient('lamp', (0, '#9a86f2', .5), (1, '#9a86f2', 0), way='', kind='radial') + circle(430, 680, 520, 'url(#lamp)') + stars(860, 1300, 170, 5))
    for y in (108, -121):
        middle = 715 - y - 60
        staff = box(-520, -62, 1040, 124, 0, '#cfc4ff', 'opacity=".1"') + ''.join(line(f'M-520 {i * 26}H520', '#fff3c4', 2.5, 'opacity=".55"') for i in range(-2, 3))
        body += placed(staff, 430, middle, turn=-math.degrees(math.atan2(30, 123)))
    for i, (x, y) in enumerate(((160, 400), (250, 350), (690, 1060), (150, 1040), (330, 985), (60, 470), (800, 990))):
        body += placed(shape(TWO_NOTES if i % 2 else NOTE, GAY[i % 5], 2, 'opacity=".4"'), x, y, .8 + i % 3 * .2, i * 13 % 40 - 20)
    body += ''.join(cloud(x, y, size, .24, '#d9c4f5') for x, y, size in ((-40, 1220, 2.4), (520, 1180, 2.2), (200, 1330, 3), (600, 1400, 2.8), (-60, 1440, 2.8)))
    return picture(860, 1430, body)


@drawing
def caption(text, size=60, look='gold', scale=2):
    return phrase(text, size, {'gold': GOLD, 'rose': ROSE, 'sky': SKY}[look]) | {'scale': scale}


@drawing
def card_shine(kind):
    """The rim around the small picture of a rare card."""
    paint = (gradient('rim', *((i / 5, color, 1) for i, color in enumerate(SPECTRUM)), way='x2="1" y2="1"') if kind == 'SSR'
             else fall('rim', LEMON, WARM))
    rims = ''.join(box(12, 12, 108, 144, 8, 'none', f'stroke="url(#rim)" stroke-width="{width}" opacity="{opacity}"') for width, opacity in ((20, .14), (12, .3), (5, 1)))
    return picture(132, 168, paint + rims + shape(spiked(13, 3.5, 4, 118, 14), WHITE, 1) + shape(spiked(10, 3, 4, 13, 154), WHITE, 1))


def on_canvas(*parts, name, order=5):
    """Its parts are named below it, measure in world units and lie before the page."""
    return painted(group(*parts, name=name, scale=(100, 100, 1)).plays(), sorting_layer='FG', layer=9, order=order)


def gathering(color, count, reach, until):
    """Sparks that are drawn into the middle."""
    def one(i):
        start = until * .5 * i / count
        return sprite(SPARK, color=color).moves(pos=keys((start, *toward(i * 137.5, reach)), (start + until * .5, 0, 0, 'quadIn')),
                                                scale=keys((start, 0), (start + until * .2, .42), (start + until * .5, 0, 'cubicIn')))
    return [one(i) for i in range(count)]


def swelling(size, until):
    return sprite(GLOW).moves(scale=keys((0, 0, 0), (until, size, size * 1.2, 'quadIn'), (until + .25, size * 1.3, size * 1.5)), alpha=keys((0, .3), (until, 1), (until + .25, 0)))


def egg_flash():
    """The card is there after 0.8 seconds, and the flash gone after 1.3."""
    def more(name, *parts):
        return group(component('GachaSoundEffectComponent'), *parts, name=f'{name}_Burst', active=False).plays(1.3, events=[(.55, f'playEffect(SE-Egg_{CLASSES[name][0]})')])
    gold = more('SR', gathering(WARM, 8, 1.5, .75), flash(SUNBURST, WARM, 1.5, .76, .52, 40), fling(STARS, 9, 1.5, .45, .78, .5))
    rainbow = more('SSR', [group(gathering(color, 3, 2.1, .75), rotation=i * 60) for i, color in enumerate(SPECTRUM)],
                   flash(SUNBURST, WHITE, 2.6, .74, .55, 60), [flash(THIN_RING, color, 1.3 + i * .28, .76, .5) for i, color in enumerate(SPECTRUM)],
                   fling(STARS + NOTES, 14, 2.3, .55, .78, .5))
    return on_canvas(gathering(LEMON, 8, 1, .75), swelling(2.5, .8), flash(THIN_RING, WHITE, 1.1, .78, .35), streaks(WHITE, 8, 1.1, .78), gold, rainbow,
                     name='Effect_ItemGet')


def chest_flash(special):
    if not special:
        return on_canvas(swelling(1.7, .28), fling([SPARK], 6, .8, .35, .26, .24, color=LEMON), name='Effect_ItemGet')
    return on_canvas(gathering(WARM, 12, 1.4, .65), swelling(2.8, .66), flash(SUNBURST, WARM, 1.5, .5, .4, 50), flash(THIN_RING, WHITE, 1.4, .62, .28),
                     fling(STARS, 10, 1.5, .45, .6, .3), name='Effect_ItemGet')


def large_card():
    """The game gives Picture its sprite, one unit high."""
    blank = lambda name, **more: Thing('sprite', (), {'name': name} | more)
    card = group(blank('Picture', order=1), blank('AttributeGacha', pos=(-.335, .46), scale=.26, order=2),
                 sprite(CARD_SHEET, scale=.5, order=3).moves(alpha=keys((0, .9), (.35, 0))), name='Card').moves(
        scale=keys((0, 5.76), (.14, 6.7, 'quadOut'), (.34, 6.4, 'quadInOut')))
    new = group(sprite(phrase('NEW!', 62, ROSE)).loops(scale=swing(1, 1.1, .9)), pos=(1.85, 3.1), rotation=-12).moves(
        scale=keys((.25, 0), (.4, 1.3, 'quadOut'), (.52, 1)))
    return on_canvas(sprite(GLOW, color='#bfb0ff', scale=(9, 11), order=-9), flash(THIN_RING, WHITE, 6, lasts=.6, order=-1), card, new,
                     twinkles(6, 7.6, 7), name='PopedDummyCard')


def color_wheel():
    fade = gradient('g', (.66, WHITE, 1), (1, '#000000', 1), way='', kind='radial') + '<mask id="m">' + circle(0, 0, 150, 'url(#g)') + '</mask>'
    wedges = ''.join(placed(shape('M0 0 L160 -44 V44Z', tint), turn=i * 30) for i, tint in enumerate(SPECTRUM * 2))
    return around(f'{fade}<g mask="url(#m)">{wedges}</g>', 150)


def backlight(inner, outer):
    """It covers the darkened page: a thin light over that would look muddy."""
    return around(gradient('g', (.2, inner, 1), (.62, outer, .95), (1, outer, 0), way='', kind='radial') + circle(0, 0, 200, 'url(#g)'), 200)


def crown(colors, seconds):
    """A ring of stars that goes round the card."""
    jewels = [sprite(charm(STAR, colors[i % len(colors)]), pos=toward(20 * i, 3.9), scale=1 if i % 2 else .65) for i in range(18)]
    return group(sprite(THIN_RING, scale=4.1), *jewels).loops(rotation=keys((0, 0), (seconds, -360)))


def rarity_show(rare):
    """Each rarity has all that those below it have, and more."""
    name = ('R', 'SR', 'SSR')[(rare - 3) // 2]
    color, look = {'R': ('#bcd0ff', SILVER), 'SR': (LEMON, GOLD), 'SSR': (WHITE, RAINBOW)}[name]
    def drop(i, x, y):
        at = .3 + i * .09
        return {'scale': keys((0, 0), (at, 3, 'jump'), (at + .14, .9, 'quadIn'), (at + .24, 1)), 'alpha': keys((at, 0), (at + .08, 1))}
    behind = [turning(SUNBURST, 22, color=color, scale=3.9 + rare * .4, alpha=.9)]
    before = [streaks(color, 14, 5.5, lasts=.5), letters(name + '+' * (1 - rare % 2), 84 + rare * 5, look, drop, 4.2, .03)]
    if rare >= 4:
        before += [twinkles(6.2, 9.5, 8, color, (.2, .45))]
        before += [fling([WHITE_STAR, SPARK], 16, 4.4, .6, lasts=1, color=color)]
    if rare >= 5:
        behind += [particles(STARS + NOTES, rate=rare * 2, loop=True, life=(1.8, 2.6), speed=(2, 3.2), direction=(0, 360), area=(2, 3), width=(.3, .55),
                             growth='1, 1, 1, 0', spin=(-90, 90), covering=True)]
        before += [flash(RING, color, 7, .05, .7), twinkles(5, 6.6, rare * 1.5, WHITE, (.25, .6))]
    if name != 'SSR':
        behind = [sprite(backlight(*BACKLIGHTS[name]), scale=5)] + behind
    if rare == 6:
        behind += [turning(SUNBURST, -13, color=WHITE, scale=4.6), crown([LEMON, WHITE], 24)]
    if rare >= 6:
        before += confetti(.3, 12, pos=(0, 1.5))
    if rare >= 7:
        behind = [turning(color_wheel(), -12, scale=6.2)] + behind
        before += [sprite(SHEET, scale=150).moves(alpha=keys((0, .85), (.45, 0)))]
        before += [firework(tint, .3 + i * .37, pos=(2.4 * (-1) ** i, (4.2, 3.4, -3, -2.2, 1, 4.8)[i]), loop=True) for i, tint in enumerate(SPECTRUM[:3 if rare == 7 else 6])]
    if rare == 8:
        behind += [sprite(RAINBOW_ARC, pos=(0, 1.6)).moves(scale=keys((.2, 0), (.9, 2, 'cubicOut'))), crown(SPECTRUM, 14)]
        before += [particles(PAPER_BIT, rate=3, loop=True, life=5, speed=(2.2, 3), direction=(255, 285), area=(7, .2), pos=(0, 7), width=(.14, .22), turn=(0, 360),
                             spin=(-300, 300), colors=tint, covering=True) for tint in SPECTRUM]
    opening = group(*behind).moves(scale=keys((0, .2), (.4, 1, 'cubicOut')))
    return group(on_canvas(painted(opening, order=-5), *before, name='Show'))


@bundled
def reveal_effects():
    kit, folder = Kit(None, 1.3, 'Graphics/Gacha/Reveal'), 'Graphics/Gacha/Prefab/'
    kit.template(folder + 'Effect_ItemGet', egg_flash())
    kit.template(folder + 'Effect_BoxItemGet', chest_flash(False))
    kit.template(folder + 'Effect_BoxItemGetSpecial', chest_flash(True))
    kit.template(folder + 'PopedDummyCard', large_card())
    for rare, name in enumerate(('R', 'R+', 'SR', 'SR+', 'SSR', 'SSR+'), 3):
        kit.template(f'{folder}Cardget/Cardget_{name}', rarity_show(rare))
    yield from kit
