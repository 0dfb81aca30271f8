"""Where and when a card plays. A scene reaches from x -150 to 150 and from y 0 down to 400; feet stand at about y 350. A place is
drawn in daylight before an empty sky, and takes on the colour of the hour."""
from . import isles, movie, scenery
from .card_things import *

# the sky from above to below, the colour of the air and how much of it things take on
HOURS = {
    'day': ('#4aaef5', '#9fdcff', '#eafaff', WHITE, 0), 'dawn': ('#8f9cf0', '#ffc6d6', '#fff0b8', '#ffc0a8', .14),
    'sunset': ('#8a5fc0', '#ff8f70', '#ffdf80', '#e8683c', .26), 'dusk': ('#353a94', '#9a62c0', '#ffa8a0', '#54388f', .36),
    'night': ('#12174a', '#2c3590', '#6a5ac0', '#1e2470', .52), 'grey': ('#7f93c0', '#b4c6e0', '#e2ecf4', '#7f9ac8', .2),
    'gold': ('#ffb84d', '#ffe08a', '#fffbe0', '#ffd870', .18), 'blaze': ('#6a1f58', '#e8483c', '#ffc24d', '#a82a38', .4),
}
PLACES = {}


def place(color, indoors=False):
    return lambda function: PLACES.setdefault(function.__name__, (function, color, indoors))[0]


def band(top, above, below, bottom=400):
    name = f'band{above[1:]}{below[1:]}'
    return fall(name, above, below) + box(-150, top, 300, bottom - top, 0, f'url(#{name})')


def hill(y, rise, color, tilt=0):
    name = f'hill{color[1:]}'
    return fall(name, light(color, .18), dark(color, .12)) + shape(f'M-150 {y + tilt} Q-70 {y - rise} 0 {y - rise * .3:g} T150 {y - tilt} V400 H-150Z', f'url(#{name})')


def strewn(chance, count, top, bottom, draw):
    """From far to near; `draw` gets x, y and a size that grows with nearness."""
    spots = sorted((chance.uniform(top, bottom), (i + chance.random()) / count * 300 - 150) for i in range(count))
    return ''.join(draw(round(x, 1), round(y, 1), round(.5 + .7 * (y - top) / (bottom - top), 2)) for y, x in spots)


def sky(hour, chance):
    above, middle, below, *_ = HOURS[hour]
    out = gradient('sky', (0, above, 1), (.42, middle, 1), (.7, below, 1)) + box(-150, 0, 300, 400, 0, 'url(#sky)')
    if hour in ('night', 'dusk'):
        return out + placed(scenery.stars(500, 480, 110, chance.random()), -150, 0, .6)
    if hour in ('dawn', 'sunset'):
        x = chance.choice((-105, 105))
        out += glow(x, 205, 170, 1) + circle(x, 205, 26, '#fff6d0')
    return out + strewn(chance, 4, 30, 170, lambda x, y, size: scenery.cloud(x - 50, y, 1.1 - size * .55, .75, light(middle, .75)))


def grass(chance, color, top=290):
    return strewn(chance, 14, top, 398, lambda x, y, size: placed(isles.tuft(0, 0, dark(color, .18)), x, y, size * .6))


def ripples(chance, top, bottom=400):
    return strewn(chance, 22, top + 6, bottom, lambda x, y, size: line(f'M{x} {y} h{size * 20:g}', WHITE, size * 2, 'opacity=".55"'))


def peaks(y, color, cap=WHITE):
    return ''.join(placed(shape('M-110 0 L0 -130 L110 0Z', color, 6) + shape('M0 -130 L110 0 H24Z', dark(color, .12))
                          + shape('M0 -131 L32 -93 L14 -99 L2 -84 L-12 -99 L-32 -93Z', cap, 5), x, y, size) for x, size in ((10, .8), (-105, 1.1), (115, .95)))


def houses(chance, y, size):
    return placed(''.join(movie.dwelling(x, 0, 52, chance.randint(50, 96), chance.choice(movie.ROOFS), chance, chance.choice(('#fff0dc', '#ffe0d8', '#e4ecff')))
                          for x in range(-232, 240, 58)), 0, y, size)


def paving(top, color):
    stones = ''.join(box(x + row % 2 * (14 + row * 3), top + 4 + row * (10 + row * 1.7), 22 + row * 6, 7 + row * 2.8, 5, light(color, .3), 'opacity=".6"')
                     for row in range(7) for x in range(-190, 150, 27 + row * 6))
    return band(top, color, dark(color, .12)) + stones


def boards(top, color):
    return band(top, dark(color, .1), color) + line(''.join(f'M{x} {top} L{x * 1.9:g} 400' for x in range(-150, 151, 30)), dark(color, .25), 1.2)


def garland(y, draw):
    return line(f'M-150 {y} Q0 {y + 60} 150 {y}', CREAM, 1.5) + ''.join(draw(x, y + 30 - x * x / 750, i) for i, x in enumerate(range(-135, 150, 30)))


def wall(color, x=-78):
    """With a window that the sky looks through."""
    window = f'M{x - 46} 196 V92 A46 46 0 0 1 {x + 46} 92 V196Z'
    stripes = ''.join(box(left, 204, 9, 90, 0, light(color, .3)) for left in range(-146, 150, 20))
    return (shape(f'M-150 0 H150 V300 H-150Z {window}', color, more='fill-rule="evenodd"') + stripes + line(f'{window} M{x} 46 V196 M{x - 46} 120 h92', CREAM, 5)
            + box(-150, 198, 300, 7, 0, CREAM) + box(-150, 284, 300, 10, 0, CREAM))


@place('#86d672')
def meadow(c, chance):
    return (hill(240, 50, mix(c, '#9fd0f0', .5), chance.randint(-20, 20)) + strewn(chance, 5, 238, 252, lambda x, y, size: scenery.tree(x, y, size * .6))
            + hill(282, 30, c, chance.randint(-16, 16)) + grass(chance, c)
            + strewn(chance, 12, 300, 398, lambda x, y, size: isles.flower(x, y, chance.choice((WHITE, WHITE, '#ffc0d8')), size * .55)))


@place(PINK)
def flowers(c, chance):
    return (hill(230, 40, '#a8dcb0', 12) + hill(262, 14, '#62bf72') + strewn(chance, 70, 262, 400, lambda x, y, size: petals(
        x, y, size ** 2 * 10, light(c, chance.choice((0, .2, .55))), '#a8602e' if c == WARM else LEMON)))


@place('#58c080')
def forest(c, chance):
    def trees(spots, trunk, leaves, foot, width):
        return ''.join(shape(f'M{x - width} 0 Q{x - width * .6} {foot - 30} {x - width * 1.8} {foot} H{x + width * 1.8} Q{x + width * .6} {foot - 30} {x + width} 0Z', trunk) for x in spots) + strewn(
            chance, 15, -10, 425 - foot * 1.21, lambda x, y, size: circle(x, y + 4, 36, dark(leaves, .12)) + circle(x - 3, y - 2, 33, leaves))
    ground = mix(c, '#b0dc78', .55)
    return (box(-150, 0, 300, 400, 0, light(c, .6), 'opacity=".45"') + box(-150, 255, 300, 40, 0, light(c, .35)) + strewn(chance, 10, 235, 260, lambda x, y, size: circle(x, y, 34, light(c, .35)))
            + trees((-84, -32, 38, 88), mix(BARK, light(c, .6), .6), light(c, .3), 288, 7) + hill(280, 14, ground) + trees((-136, 138), '#9a6a48', c, 318, 17) + grass(chance, ground)
            + strewn(chance, 16, 300, 398, lambda x, y, size: sign(LEAF, x, y, size * 6, c, x * 7)))


@place('#e8cdb0')
def town(c, chance):
    return faded(houses(chance, 225, .7), .55) + houses(chance, 280, 1.15) + paving(280, c) + garland(24, lambda x, y, i: shape(f'M{x - 9} {y} h18 l-9 20Z', GAY[i % 5], 2))


@place('#c8607c')
def roofs(c, chance):
    tiles = ''.join(line(f'M{-160 + row % 2 * 14} {y} ' + 'q14 16 28 0 ' * 12, dark(c, .25), 2) for row, y in enumerate(range(350, 400, 15)))
    return houses(chance, 312, .66) + houses(chance, 360, .9) + band(340, c, dark(c)) + tiles + box(-150, 334, 300, 11, 0, light(c, .25))


@place('#ffe6ae')
def beach(c, chance):
    shore = 'M-150 300 Q-90 280 -30 296 T150 284'
    return (band(212, '#2f9ce8', '#8ff0e8', 320) + ripples(chance, 212, 280) + line(shore, WHITE, 14) + shape(shore + ' V400 H-150Z', c)
            + strewn(chance, 7, 320, 395, lambda x, y, size: star(x, y, size * 6, chance.choice(('#ffa890', WHITE)), x)))


@place('#3a9ce8')
def sea(c, chance):
    return band(236, light(c, .35), dark(c, .2)) + ripples(chance, 236) + ripples(chance, 236)


@place('#3ab4e8')
def depths(c, chance):
    weed = strewn(chance, 9, 330, 350, lambda x, y, size: line(f'M{x} {y} q-14 -24 0 -44 t0 -44 t0 {-size * 30:g}', mix(c, MINT, .6), 7))
    shoal = strewn(chance, 14, 40, 200, lambda x, y, size: faded(placed(shape(oval(0, 0, 9, 5) + 'M6 0 l10 -6 v12Z', WHITE), x, y, size), .3))
    return (band(0, light(c, .45), dark(c, .5)) + rays(-30, -70, 480, 26, WHITE, .12) + shoal + weed + hill(345, 24, mix(c, CREAM, .55))
            + placed(isles.coral(), -128, 368, .7) + placed(isles.coral('#ffb060'), 130, 376, .55))


@place('#6fd0f0')
def pond(c, chance):
    reeds = ''.join(line(f'M{x} 400 q2 -50 {x / 22:g} -{70 + x % 30}', '#4fa86c', 3) + ellipse(x + x / 22, 324 - x % 30, 3.5, 11, BARK) for x in (-142, -131, -118, 122, 134, 143))
    return (hill(224, 44, '#9fd4b8', -10) + strewn(chance, 9, 236, 246, lambda x, y, size: scenery.tree(x, y, size)) + band(244, light(c, .4), c) + ripples(chance, 244)
            + strewn(chance, 5, 262, 330, lambda x, y, size: ellipse(x, y, size * 18, size * 5, GREEN)) + reeds)


@place('#6fd0f0')
def bank(c, chance):
    return pond(c, chance) + hill(338, 26, '#86d672', 10) + grass(chance, '#86d672', 352)


@place('#f4f8ff')
def snowfield(c, chance):
    return (peaks(262, '#a8bcec') + hill(268, 18, '#dfeaff') + ''.join(scenery.fir(x, y, size) for x, y, size in ((-84, 272, .45), (92, 274, .5), (-130, 300, .95), (136, 304, .85)))
            + hill(312, 18, c, 6))


@place('#b4ecff')
def rink(c, chance):
    return snowfield('#f4f8ff', chance) + ellipse(0, 362, 190, 58, c) + line('M-110 372 C-40 320 120 340 70 372 S-70 380 -20 350', WHITE, 2)


@place('#8fa8dc')
def mountains(c, chance):
    return (peaks(280, c) + strewn(chance, 5, 272, 296, lambda x, y, size: scenery.cloud(x - 60, y, .8, .9, WHITE)) + band(290, WHITE, light(c, .4))
            + solid('M-120 410 L-100 346 Q0 318 104 346 L128 410Z', '#b9927a', 3, 8, shape('M-130 310 H130 V356 Q60 376 0 364 T-130 362Z', '#86d672')))


@place('#f7cd84')
def desert(c, chance):
    pyramid = shape('M-60 0 L0 -76 L60 0Z', '#f0b870') + shape('M0 -76 L60 0 H16Z', '#cf9058')
    return (band(246, dark(c, .15), c) + placed(pyramid, -96, 254) + placed(pyramid, 110, 250, .7) + hill(256, 22, dark(c, .08), -8) + hill(306, 44, c, 16)
            + strewn(chance, 9, 320, 396, lambda x, y, size: line(f'M{x} {y} q12 -5 26 0', dark(c, .2), 1.5)))


@place(WHITE)
def heavens(c, chance):
    return ''.join(box(-150, y + 10, 300, 100, 0, tone) + strewn(chance, 8, y, y + 18, lambda x, y, size: circle(x, y, 30 + size * 6, tone))
                   for y, tone in ((310, mix(c, '#b8ccff', .55)), (345, mix(c, '#d4e0ff', .5)), (385, c)))


@place(VIOLET)
def galaxy(c, chance):
    mists = ''.join(gradient(f'mist{i}', (0, k, .6), (1, k, 0), way='', kind='radial') + circle(x, y, 170, f'url(#mist{i})')
                    for i, (x, y, k) in enumerate(((-110, 330, c), (110, 90, PINK), (60, 300, CYAN))))
    planet = circle(0, 0, 17, '#ffc890') + line('M-16 -4 C-60 12 50 20 17 -3', CREAM, 3)
    return mists + placed(scenery.stars(500, 900, 190, chance.random()), -150, 0, .6) + placed(planet, -108, 74, turn=-18)


@place('#ffd9c8', indoors=True)
def room(c, chance):
    frames = ''.join(slab(x, y, 34, 40, WOOD, box(x + 4, y + 4, 26, 32, 0, CREAM) + sign(path, x + 17, y + 20, 10, k)) for x, y, path, k in ((62, 52, NOTE, VIOLET), (104, 96, HEART, PINK)))
    drapes = placed(pair(shape('M20 36 H60 V204 H44 Q52 130 20 36Z', dark(c, .25), 3)) + rod('M-64 36 H64', WOOD, 3), -78)
    return wall(c) + drapes + frames + boards(294, '#dcae7c') + ellipse(0, 354, 128, 32, light(c, .4)) + line(oval(0, 354, 116, 26), dark(c, .15), 3, 'stroke-dasharray="6 7"')


@place('#fff0cc', indoors=True)
def kitchen(c, chance):
    shelves = ''.join(''.join(slab(x, y - 26, 20, 26, chance.choice(GAY), box(x, y - 18, 20, 10, 0, CREAM)) + box(x + 2, y - 32, 16, 6, 2, BARK) for x in range(30, 140, 29))
                      + box(20, y, 130, 6, 2, WOOD) for y in (70, 132))
    tiles = ''.join(box(x + row % 2 * 30, 294 + row * 22, 30, 22, 0, dark(c, .16)) for row in range(5) for x in range(-150, 150, 60))
    return wall(c) + shelves + band(294, CREAM, WHITE) + tiles


@place('#9a6a48', indoors=True)
def library(c, chance):
    def row(y):
        return ''.join(box(x, y - height, 11, height, 1.5, mix(chance.choice(GAY + (RED, CREAM)), c, .4)) + box(x + 2, y - height + 6, 7, 2.5, 0, WARM_LIGHT)
                       for x in range(-150, 150, 12) for height in [chance.randint(30, 46)] if chance.random() < .9) + box(-150, y, 300, 8, 0, c)
    return band(0, dark(c, .6), dark(c, .4)) + ''.join(row(y) for y in range(54, 300, 58)) + pair(box(84, 0, 9, 294, 0, c)) + boards(294, '#c08a5c') + glow(0, 170, 170, .55)


@place('#d8406c', indoors=True)
def stage(c, chance):
    drape = shape('M150 0 H84 Q96 150 138 214 Q120 260 122 310 H150Z', c) + line('M108 0 Q114 130 142 206 M130 0 Q132 120 146 200', dark(c, .25), 4) + line('M132 214 h18', WARM, 6)
    beams = pair(shape('M120 0 L-90 350 H70Z', '#fff6d0', more='opacity=".16"'))
    return (band(0, dark(mix(c, NIGHT, .7), .3), mix(c, VIOLET, .6)) + rays(0, 210, 300, 18, WHITE, .07) + boards(300, '#e0a870') + beams + ellipse(0, 352, 104, 24, '#fff6d0', 'opacity=".5"') + pair(drape)
            + ''.join(ellipse(x, 0, 36, 34, WARM) + ellipse(x, -3, 36, 33, c) for x in range(-120, 150, 60)) + ''.join(glow(x, 300, 20, 1) + circle(x, 300, 3.5, '#fff6d0') for x in range(-105, 120, 30)))


@place('#d8c8f4', indoors=True)
def hall(c, chance):
    windows = ''.join(f'M{x - 34} 262 V96 A34 40 0 0 1 {x + 34} 96 V262Z' for x in (-100, 0, 100))
    tiles = ''.join(shape(f'M{x * near:g} {y} l{22 * near:g} {7 * near:g} l{-22 * near:g} {7 * near:g} l{-22 * near:g} {-7 * near:g}Z', dark(c, .2))
                    for y, near in ((292, 1), (308, 1.3), (329, 1.7), (356, 2.2)) for x in range(-176, 177, 44))
    candles = line('M0 0 V34 M-44 24 Q-30 50 0 34 Q30 50 44 24', WARM, 3) + ''.join(glow(x, 16, 26, 1) + ellipse(x, 17, 3, 6, '#fff6d0') for x in (-44, -20, 20, 44))
    return (shape(f'M-150 0 H150 V292 H-150Z {windows}', c, more='fill-rule="evenodd"') + line(windows, WARM_LIGHT, 4) + line('M-100 58 V262 M0 58 V262 M100 58 V262 M-134 150 h68 m32 0 h68 m32 0 h68', WARM_LIGHT, 1.5)
            + band(290, light(c, .5), c) + tiles + candles)


@place('#c8b0a0')
def fair(c, chance):
    def stall(x, k):
        return (box(x - 46, 200, 92, 90, 0, BARK) + box(x - 40, 206, 80, 46, 0, '#ffe9a0') + ''.join(circle(x + i * 17, 246, 6, GAY[i]) for i in range(-2, 3))
                + ''.join(box(x - 52 + i * 13, 176, 13, 34, 5, WHITE if i % 2 else k) for i in range(8)) + glow(x, 230, 76, .6))

    def lit(x, y, i):
        return glow(x, y + 12, 26, .9) + ellipse(x, y + 12, 9, 11, ('#ffb347', '#fff3c4')[i % 2]) + box(x - 4, y - 1, 8, 3, 1, RED) + box(x - 4, y + 22, 8, 3, 1, RED)
    return strewn(chance, 9, 200, 240, lambda x, y, size: circle(x, y, 44, '#4f9a80')) + paving(280, c) + stall(-104, RED) + stall(104, '#4f7df0') + garland(18, lit) + garland(84, lit)


@place('#6a58b0', indoors=True)
def cave(c, chance):
    teeth = strewn(chance, 12, 30, 96, lambda x, y, size: shape(f'M{x - 20} 0 L{x} {y} L{x + 20} 0Z', dark(c, .6), 5))
    return (band(0, dark(c, .6), dark(c, .3)) + ellipse(0, 230, 128, 170, c) + ellipse(0, 250, 88, 130, light(c, .18)) + teeth + hill(312, 16, dark(c, .2))
            + ''.join(glow(x, y - 30, 60, .5) + placed(isles.crystals(k), x, y, size) for x, y, size, k in ((-122, 320, .7, CYAN), (126, 312, .55, PINK))))


@place('#b87860', indoors=True)
def smithy(c, chance):
    bricks = ''.join(box(x + row % 2 * 20, row * 21, 37, 18, 3, mix(c, chance.choice((CREAM, COAL)), chance.random() * .2)) for row in range(14) for x in range(-170, 150, 40))
    return band(0, dark(c, .45), dark(c, .3)) + bricks + body('M-146 294 V200 A50 50 0 0 1 -46 200 V294Z', COAL) + placed(fire(c), -96, 290, 1.1) + paving(294, '#9a8890')


@place('#ffc0d8')
def sweets(c, chance):
    return (hill(246, 70, '#fff0d8', 14) + placed(isles.lollipop(MINT), -112, 270, .7) + placed(isles.cupcake(), 116, 272, .6) + hill(288, 22, '#a8683f') + hill(300, 22, c)
            + strewn(chance, 36, 310, 398, lambda x, y, size: placed(box(-5, -1.6, 10, 3.2, 1.6, chance.choice((WHITE, CYAN, WARM, MINT))), x, y, size, x * 9)))


def scenery_of(name, color, hour, chance):
    draw, usual, indoors = PLACES[name]
    *_, air, share = HOURS[hour]
    return sky(hour, chance) + movie.toned(draw(color or usual, chance), air, share * (.6 if indoors else 1))


# What the air is full of: each gets x, y, a size and the dice.
AIRS = {
    'rain': lambda x, y, size, chance: ''.join(line(f'M{x + a} {y + b} l-4 {size * 16:g}', WHITE, 1.4, 'opacity=".65"') for a, b in ((0, 0), (23, 37))),
    'snow': lambda x, y, size, chance: circle(x, y, size * 3.4, WHITE, 'opacity=".9"') + circle(x + 19, y + 31, size * 1.8, WHITE),
    'petals': lambda x, y, size, chance: sign(DROP, x, y, size * 6.5, chance.choice(('#ffc0d8', '#ffe4ee', '#ff9cc0')), chance.randrange(360)),
    'leaves': lambda x, y, size, chance: sign(LEAF, x, y, size * 7, chance.choice(('#b8ec84', '#7fd88a')), chance.randrange(360)),
    'maple': lambda x, y, size, chance: star(x, y, size * 8, chance.choice((RED, '#ff9436', WARM)), chance.randrange(72), depth=.42),
    'notes': lambda x, y, size, chance: placed(shape(path := chance.choice((NOTE, TWO_NOTES)), WHITE, 9) + shape(path, chance.choice(GAY)), x, y, size * .3, chance.randint(-20, 20)),
    'bubbles': lambda x, y, size, chance: circle(x, y, size * size * 8, WHITE, f'fill-opacity=".18" stroke="{WHITE}" stroke-opacity=".7"') + circle(x - size * 3, y - size * 3, size * 1.5, WHITE),
    'fireflies': lambda x, y, size, chance: glow(x, y, size * 15, .9) + circle(x, y, size * 2, '#f6ffb0'),
    'confetti': lambda x, y, size, chance: placed(box(-4, -2, 8, 4, 1, chance.choice(GAY)), x, y, size * 1.1, chance.randrange(180)),
    'stars': lambda x, y, size, chance: glow(x, y, size * 13, .6) + star(x, y, size * 6, '#fff3b0', chance.randrange(72)),
    'sparkles': lambda x, y, size, chance: star(x, y, size * 7, WHITE, points=4, depth=.22),
    'embers': lambda x, y, size, chance: glow(x, y, size * 9, .8) + sign(FLAME, x, y, size * 4, '#ffd766', 15),
    'hearts': lambda x, y, size, chance: sign(HEART, x, y, size * 7, chance.choice((PINK, '#ffc0d8')), chance.randint(-25, 25)),
    'mist': lambda x, y, size, chance: box(x - 60, y * .6 + 160, 120, size * 14, 9, WHITE, 'opacity=".16"'),
    'wind': lambda x, y, size, chance: placed(line('M-30 0 H10 q12 0 10 -9 q-4 -7 -10 -1', WHITE, 1.8, 'opacity=".7"'), x, y, size),
}
