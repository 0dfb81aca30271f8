"""The small shapes that fly about in quests, and the ways in which they do."""
import random
import zlib

from .glyphs import SIGNS
from .look import *
from .staging import *

WHITE, LEMON = '#ffffff', '#fff3b0'
GAY = (PINK, WARM, CYAN, MINT, VIOLET)

HEART = 'M0 26 Q-30 6 -30 -10 A15.5 15.5 0 0 1 0 -16 A15.5 15.5 0 0 1 30 -10 Q30 6 0 26Z'
NOTE = 'M2 -28 Q8 -18 18 -14 Q28 -8 22 4 Q20 -6 8 -8 V16 C8 30 -22 32 -22 18 C-22 8 -6 4 1 8Z'
TWO_NOTES = ('M-10 -20 L26 -28 V12 C26 24 3 26 3 15 C3 7 14 4 20 6 V-12 L-4 -7 V19 C-4 31 -27 33 -27 22 C-27 14 -16 11 -10 13Z')
FLAME = 'M2 -30 Q6 -14 16 -8 Q16 -14 18 -16 Q28 -2 24 12 A25 22 0 0 1 -24 10 Q-26 -2 -14 -12 Q-12 -6 -8 -6 Q-10 -20 2 -30Z'
DROP = 'M0 -29 Q21 -3 21 9 A21 20 0 0 1 -21 9 Q-21 -3 0 -29Z'
LEAF = 'M-24 24 Q-32 -24 26 -26 Q28 30 -24 24Z'
MOON = 'M6 -27 A27 27 0 1 0 27 8 A22 22 0 0 1 6 -27Z'
BOLT = 'M8 -30 L-20 5 H-3 L-8 30 L20 -7 H3Z'
ARROW = 'M0 -28 L24 0 H10 V26 H-10 V0 H-24Z'
SHARD = 'M0 -30 L14 -6 L0 30 L-14 -6Z'


def dark(color, share=.25):
    """Yellows darken toward brown: toward the ink they would turn muddy."""
    red, green, blue = (int(color[i:i + 2], 16) for i in (1, 3, 5))
    return mix(color, '#a03c14' if red > 220 and green > 150 and green - blue > 60 else INK, share)


def oval(x, y, across, down=None):
    """A path that can be joined with others."""
    down = down or across
    return f'M{x - across:g} {y:g}a{across:g} {down:g} 0 1 1 {2 * across:g} 0a{across:g} {down:g} 0 1 1 {-2 * across:g} 0Z'


def spiked(outer, inner, points, x=0, y=0, turn=-90):
    spots = (toward(turn + 180 / points * i, inner if i % 2 else outer) for i in range(points * 2))
    return 'M' + 'L'.join(f'{x + a:.1f} {y + b:.1f}' for a, b in spots) + 'Z'


STAR = spiked(29, 15, 5, y=2)


def solid(path, color, rim=8, shade=12, marks=''):
    """A round body: a dark rim, light from above, shade below. Marks are painted on it."""
    name = f'{zlib.crc32((path + color + marks).encode()):x}'
    lit = fall(f'l{name}', light(color, .32), color) + placed(shape(path, f'url(#l{name})'), -shade * .35, -shade)
    return (shape(path, dark(color, .6), rim) + within(shape(path, '#000'), shape(path, dark(color, .17), 2) + lit + marks, f'c{name}'))


def gloss(path, width=7, strength=.55):
    return line(path, WHITE, width, f'opacity="{strength}"')


def faded(body, opacity):
    return f'<g opacity="{opacity}">{body}</g>'


def pair(body):
    """It and its mirror image."""
    return body + f'<g transform="scale(-1 1)">{body}</g>'


def emblem(name, size, color=WHITE):
    """A sign around the origin."""
    return placed(SIGNS[name](color), -size / 2, -size / 2, size / 48)


def charm(path, color, size=1):
    """A small shape with a white edge."""
    return around(placed(shape(path, WHITE, 9) + shape(path, color, 2), scale=size), 37 * size)


def badge(name, color):
    return around(circle(0, 0, 54, WHITE) + circle(0, 0, 47, dark(color, .2)) + circle(0, -3, 44, color) + emblem(name, 68), 56)


# White, to be coloured where they are used.
GLOW = around(gradient('g', (0, WHITE, 1), (.35, WHITE, .5), (1, WHITE, 0), way='', kind='radial') + circle(0, 0, 49, 'url(#g)'), 50)
SPARK = around(shape('M0 -30 Q4 -4 30 0 Q4 4 0 30 Q-4 4 -30 0 Q-4 -4 0 -30Z', WHITE), 32)
DOT = around(circle(0, 0, 14, WHITE), 16)
RING = around(circle(0, 0, 92, 'none', f'stroke="{WHITE}" stroke-width="10"'), 100)
STREAK = cutout(shape('M0 0 L70 -7 Q98 0 70 7Z', WHITE), 0, -9, 100, 9)
BANG = around(shape(spiked(94, 46, 9), WHITE, 6), 100)
SWIRL = around(''.join(placed(shape('M-10 -92 A92 92 0 0 1 90 -14 A190 190 0 0 0 -10 -92Z', WHITE, 3), turn=i * 120) for i in range(3)), 100)
THIN_RING = around(circle(0, 0, 95, 'none', f'stroke="{WHITE}" stroke-width="3.5"'), 100) | {'scale': 1.6}
SPIRAL = around(''.join(placed(shape('M0 0 C30 -40 84 -10 70 62 C110 -30 20 -76 0 0Z', WHITE, 2), turn=i * 90) for i in range(4)), 100)
PUFF = around(shape(oval(-18, 6, 20) + oval(0, -8, 24) + oval(20, 6, 19) + oval(0, 12, 20), WHITE), 42, 36)
BUBBLE = around(circle(0, 0, 26, WHITE, 'opacity=".55"') + line(oval(0, 0, 26), WHITE, 5) + gloss('M-15 -6 Q-13 -14 -5 -16', 5, 1), 31)
PAPER_BIT = around(box(-12, -7, 24, 14, 3, WHITE), 14, 9)
SUNBURST = around(gradient('g', (0, WHITE, .9), (1, WHITE, 0), way='gradientUnits="userSpaceOnUse" cx="0" cy="0" r="148"', kind='radial')
                  + rays(0, 0, 150, 12, 'url(#g)', 1), 150)
BEAM = cutout(gradient('g', (0, WHITE, 0), (.7, WHITE, .7), (1, WHITE, .9)) + shape('M-48 -196 H48 V0 A48 20 0 0 1 -48 0Z', 'url(#g)'),
              -50, -200, 50, 22)
SHADOW = around(ellipse(0, 0, 60, 18, DEEP, 'opacity=".28"'), 62, 20)
NOTES = [charm(NOTE, PINK), charm(TWO_NOTES, CYAN), charm(NOTE, WARM), charm(TWO_NOTES, MINT)]
STARS = [charm(STAR, color) for color in (WARM, PINK, WARM, CYAN)]


def flash(image, color, size, at=0., lasts=.3, turn=0, **more):
    """Swells at once and fades."""
    thing = sprite(image, color=color, **more).moves(scale=keys((at, size * .2), (at + lasts, size, 'cubicOut')),
                                                     alpha=keys((0, 0), (at, 1, 'jump'), (at + lasts * .4, 1), (at + lasts, 0)))
    return thing.moves(rotation=keys((at, 0), (at + lasts, turn, 'quadOut'))) if turn else thing


def popping(image, size=1., at=0., until=.8, **more):
    """Springs up, stays a while and shrinks away."""
    return sprite(image, **more).moves(scale=keys((at, 0), (at + .12, size * 1.25, 'quadOut'), (at + .22, size, 'quadInOut'),
                                                  (until - .14, size), (until, 0, 'quadIn')))


def fling(images, count, reach, size, at=0., lasts=.6, drop=0., spin=120, color=WHITE, seed=1):
    """Things that fly apart, slow down and vanish."""
    chance, flung = random.Random(seed * 100 + count), []
    for i in range(count):
        x, y = toward(360 * (i + chance.uniform(-.3, .3)) / count + 20 * seed, reach * chance.uniform(.65, 1))
        large, end = size * chance.uniform(.7, 1.1), at + lasts * chance.uniform(.8, 1)
        middle = at + (end - at) * .6
        flung.append(sprite(images[i % len(images)], color=color).moves(
            pos=keys((at, 0, 0), (middle, x, y, 'cubicOut'), (end, x * 1.08, y * 1.08 - drop, 'quadIn')),
            scale=keys((at, 0), (at + .05, large), (middle, large), (end, 0, 'quadIn')),
            rotation=keys((at, 0), (end, chance.uniform(-spin, spin)))))
    return flung


def streaks(color, count, reach, at=0., lasts=.28):
    """Lines that shoot out from the middle."""
    def streak(i):
        angle, far = 360 * i / count + 13, reach * (1 if i % 2 else .7)
        return sprite(STREAK, color=color, rotation=angle).moves(
            pos=keys((at, *toward(angle, far * .15)), (at + lasts, *toward(angle, far), 'cubicOut')),
            scale=keys((0, 0, 0), (at, far * .7, 1.6, 'jump'), (at + lasts, far * .15, 0, 'quadIn')))
    return [streak(i) for i in range(count)]


def rising(images, count, width, height, size, at=0., lasts=.5, spread=.3, color=WHITE, turn=0):
    """Things that go up one after another; down if the height is below 0."""
    def one(i):
        x, start = width * ((i * .618 + .5) % 1 - .5), at + spread * i / count
        return sprite(images[i % len(images)], color=color, rotation=turn).moves(
            pos=keys((start, x, -height * .4), (start + lasts, x, height * .6, 'quadOut')),
            scale=keys((start, 0), (start + lasts * .3, size * (1 - i % 3 * .17), 'quadOut'), (start + lasts, 0, 'cubicIn')))
    return [one(i) for i in range(count)]


def twinkles(width, height, rate, color=LEMON, size=(.15, .32), **more):
    return particles(SPARK, rate=rate, duration=2, loop=True, life=(.6, 1.1), speed=(.05, .3), direction=(70, 110), area=(width, height),
                     width=size, growth='0, 1, 0', colors=color, covering=True, **more)


def sparks(color, count, speed, at=0., **more):
    return particles([SPARK, DOT], rate=0, duration=at + .1, bursts=f'{at:g} {count}', life=(.3, .65), speed=(speed * .3, speed),
                     direction=(0, 360), gravity=2, width=(.08, .26), growth='1, 1, 0', colors=f'#ffffff, {color}, {color}', **more)


def confetti(at=0., count=9, **more):
    return [particles(PAPER_BIT, rate=0, duration=at + .1, bursts=f'{at:g} {count}', life=(1.2, 1.8), speed=(3, 7.5), direction=(40, 140),
                      gravity=8, width=(.14, .24), turn=(0, 360), spin=(-500, 500), growth='1, 1, 1, 1, 0', colors=color, covering=True,
                      area=(1 + i * .4, .4), **more) for i, color in enumerate(GAY)]
