"""Card pictures, drawn from a character, a rank and a number: the number chooses pose, mood and background, so that any amount of
different cards can be had."""
import random

from .figures import POSES, figure
from .glyphs import SIGNS
from .look import *

# sky above and below, what floats in it, the sign and its stone
ATTRIBUTES = {
    'fire': ('#ff9a5c', '#ffd98a', '#fff1b8', 'Fire', '#f5623f'),
    'water': ('#4fb4f0', '#a9e6fb', '#ffffff', 'Water', '#3f9df0'),
    'wind': ('#58c99a', '#c4f0c0', '#fbffd6', 'Leaf', '#3fbf7f'),
    'light': ('#ffc95e', '#fff0b0', '#ffffff', 'Sun', '#f7b52e'),
    'dark': ('#5b48b5', '#b18cf0', '#ffd9f2', 'Moon', '#8a5be0'),
}
FRAMES = [('#c98a5a', '#9a5f38'), ('#c98a5a', '#9a5f38'), ('#d5dcee', '#8e99c0'), ('#ffd766', '#d1901f'), ('#ff9dc4', '#c2508a')]
CARD_POSES = [pose for pose in POSES if pose not in ('fall', 'sad')]
CARD_MOODS = ['calm', 'smile', 'laugh', 'wink', 'shining', 'determined', 'shy']
WIDTH, HEIGHT = 150, 200


def background(attribute, chance, rank):
    above, below, bright, *_ = ATTRIBUTES[attribute]
    parts = fall('air', above, below) + box(0, 0, WIDTH, HEIGHT, 0, 'url(#air)')
    kind = chance.choice(('rays', 'hills', 'bubbles', 'window')) if rank < 5 else 'rays'
    if kind == 'rays':
        parts += rays(75, 92, 190, 14, bright, .45, chance.random())
    elif kind == 'hills':
        parts += circle(chance.randint(25, 125), 42, 20, bright, 'opacity=".85"')
        for y, share in ((112, .12), (134, .3)):
            parts += shape(f'M0 {y} Q38 {y - 22 - chance.randint(-18, 18)} 75 {y} T150 {y - 6} V200 H0Z', dark(above, share))
    elif kind == 'window':
        parts += circle(75, 84, 62, bright, 'opacity=".5"') + circle(75, 84, 50, bright, 'opacity=".45"')
    for _ in range(5 + rank * 2):
        x, y, r = chance.randint(8, 142), chance.randint(8, 150), chance.choice((2, 3, 4.5))
        parts += circle(x, y, r, bright, 'opacity=".8"') if kind == 'bubbles' or r < 4 else star(x, y, r + 3, bright)
    return parts


@drawing
def card(name, rank=3, attribute='light', number=1, scale=1):
    """The whole card with its frame and stars."""
    chance = random.Random(f'{name} {number}')
    metal, edge = FRAMES[rank - 1]
    person = figure(name, chance.choice(CARD_POSES), chance.choice(CARD_MOODS))
    scene = background(attribute, chance, rank) + placed(person, 75, 92 if rank < 4 else 96, .74 if rank < 4 else .8)
    paper = (box(0, 0, WIDTH, HEIGHT, 18, edge) + box(0, 0, WIDTH, HEIGHT - 4, 18, metal)
             + box(5, 5, WIDTH - 10, HEIGHT - 14, 13.5, PAPER))
    stars = ''
    for i in range(rank):
        x = 75 + (i - (rank - 1) / 2) * 21
        stars += star(x, 181, 10.5, '#b06a10') + star(x, 180, 8.5, WARM)
    return picture(WIDTH, HEIGHT, paper + within(box(9, 9, WIDTH - 18, HEIGHT - 46, 10, '#000'), scene) + stars, scale=scale)


@drawing
def thumbnail(name, rank=3, attribute='light', number=1, size=96, scale=1):
    """The card as a small square."""
    chance = random.Random(f'{name} {number}')
    metal, edge = FRAMES[rank - 1]
    person = figure(name, 'stand', chance.choice(CARD_MOODS))
    scene = placed(background(attribute, chance, rank), -27, -14) + placed(person, 48, 56, .5)
    body = box(0, 0, 96, 96, 18, edge) + box(0, 0, 96, 93, 18, metal) + within(box(5, 5, 86, 83, 13, '#000'), scene)
    return picture(size, size, placed(body, scale=size / 96), scale=scale)


@drawing
def attribute(kind, size=48):
    """The sign of an attribute on a stone of its colour."""
    *_, sign, color = ATTRIBUTES[kind]
    stone = (fall('face', light(color, .3), color) + circle(24, 24, 23, '#fff') + circle(24, 25, 20, dark(color, .35))
             + circle(24, 23.5, 19.5, 'url(#face)'))
    return picture(size, size, placed(stone + placed(SIGNS[sign]('#fff'), 8.2, 7.7, .66), scale=size / 48))


@drawing
def banner(first, second='', attribute='light', width=520, height=190, title='', words='', scale=1, between=0):
    """An announcement with one or two characters on the right; the left is free for words, or has them already. With "between" the
    words have a character on either side, so that a banner whose edge alone is seen has none cut."""
    above, below, bright, *_ = ATTRIBUTES[attribute]
    chance, unit = random.Random(first + second), height / 190
    scene = fall('air', above, below) + box(0, 0, width, height, 0, 'url(#air)')
    scene += rays(width * .74, height * .6, width, 16, bright, .35)
    for _ in range(14):
        scene += star(chance.uniform(20, width - 20), chance.uniform(14, height - 14), chance.uniform(4, 8), bright)
    if second:
        scene += placed(figure(second, 'cheer', 'laugh'), 68 * unit if between else width - 224 * unit, height * .62, .66 * unit)
    scene += placed(figure(first, 'wave', 'smile'), width - (72 if between else 94) * unit, height * .58, (.7 if between else .84) * unit)
    middle = width / 2 if between else (width - (300 if second else 180) * unit) / 2
    for text, foot, size in ((title, .5, 58), (words, .79, 32)):
        rim = f'stroke="#5a3a8c" stroke-width="{size * unit * .2:g}" stroke-linejoin="round"'
        for fill, edge in (('none', rim), ('#fff', '')):
            scene += writing(middle, height * foot, text, size * unit, fill, edge)
    return picture(width, height, box(0, 0, width, height, 24 * unit, PAPER)
                   + within(box(5, 5, width - 10, height - 10, 24 * unit - 5, '#000'), scene), scale=scale)
