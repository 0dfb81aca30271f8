"""Missions, exchange and explorations: banners that show a stretch of a card's place, and the signs of the pages."""
import random

from . import card_places, controls, figures, glyphs, singers
from .look import *


def lettered(x, y, text, size, rim=INK):
    return writing(x, y, text, size, rim, f'stroke="{rim}" stroke-width="{size * .24:g}" stroke-linejoin="round"') + writing(x, y, text, size, '#fff')


def landscape(place, hour, top):
    """The band of a place that begins at `top`. A place is half as wide as a banner, so it is shown at twice its size."""
    return singers.LAMP + placed(card_places.scenery_of(place, None, hour, random.Random(place)), 290, -2 * top, 2)


def rounded(width, height, body):
    return within(box(0, 0, width, height, 18, '#000'), body, 'rounded')


@drawing
def group_banner(place, hour, who, title, words, thing, top):
    """`thing` is the drawing of what the group is about, or an item's name."""
    width, height = 590, 190
    sign = drawings[thing]() if thing in drawings else drawings['item'](thing)
    scene = (landscape(place, hour, top)
             + placed(figures.figure(who, 'cheer', 'laugh'), 496, 104, .66)
             + circle(62, 70, 40, PAPER) + placed(sign['body'], 32, 40, .94)
             + lettered(256, 70, title, min(40, 280 // len(title))) + lettered(256, 110, words, 21))
    return picture(width, height, box(0, 0, width, height, 23, PAPER) + placed(rounded(width - 10, height - 10, scene), 5, 5), scale=1.5)


@drawing
def explore_view(place, hour, who, top):
    width, height = 566, 170
    scene = landscape(place, hour, top) + placed(figures.figure(who, 'walk', 'smile'), 478, 70, .48)
    return picture(width, height, rounded(width, height, scene), scale=1.5)


@drawing
def explore_title(name, finds):
    return picture(380, 100, lettered(190, 48, name, 42) + lettered(190, 86, finds, 22), scale=2)


@drawing
def explore_button(kind, steps):
    """The more stars, the longer the way."""
    width, height = 180, 96
    marks = ''.join(star(20, 45 + (i - (steps - 1) / 2) * 20, 9, '#fff') for i in range(steps))
    return picture(width, height, controls.block(width, height, 22, kind) + marks, scale=2)


@drawing
def explore_start(words):
    width, height = 400, 112
    sign = placed(glyphs.SIGNS['Explore']('#6b4100'), 120, 24, 56 / 48)
    return picture(width, height, controls.block(width, height, 36, 'warm') + sign + writing(238, 66, words, 42, '#6b4100'), scale=2)


@drawing
def explore_time(words=''):
    """What stands at the button of my page: how long it still takes, which the page writes, or that it is over."""
    width, height = 150, 44
    label = box(0, 0, width, height, height / 2, '#fff') + box(4, 4, width - 8, height - 8, height / 2 - 4, PINK)
    return picture(width, height, label + writing(width / 2, 29, words, 20, '#fff'), scale=2)


@drawing
def sized_plate(width, height, face=PAPER, edge='#d9c9ae', radius=26):
    """Outside of an atlas a picture has no slices, so it is drawn as large as it is shown."""
    return picture(width, height, box(0, 5, width, height - 5, radius, edge) + box(0, 0, width, height - 5, radius, face), scale=1.5)


@drawing
def cleared_stamp():
    seal = (star(0, 0, 50, PINK, points=14, depth=.86) + circle(0, 0, 36, 'none', 'stroke="#fff" stroke-width="2.5"')
            + writing(0, 8, '達成!', 23, '#fff'))
    return picture(104, 104, placed(seal, 52, 52, 1, -12), scale=2)
