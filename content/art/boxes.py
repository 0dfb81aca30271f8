"""The box gachas' chests and banners, and the pieces of the two lotteries."""
from .figures import figure
from .scenery import stars
from .sparkle import *
from .stages import chest
from .telops import GOLD, ROSE, lettering

CHEST_COLORS = {1: ('#c9824a', '#8f5a38'), 2: ('#c3cdea', '#7f8ab8'), 3: ('#ffc83d', '#f0563f')}
# The name, a line about it, the sky, the letters, the chest, who stands by.
BOXES = {10001: ('星くずの宝箱', '引くほど目玉に近づく！', ('#26307c', '#7a4fb8'), GOLD, (VIOLET, WARM), 'Sadia'),
         10002: ('おめかしトランク', '衣装がそろう、3つのトランク', ('#1f7f96', '#5fd39b'), ROSE, (PINK, LEMON), 'Vyx')}


@drawing
def box_chest(rank):
    halo = gradient('halo', (.3, LEMON, .9), (1, WARM, 0), way='', kind='radial') + ellipse(54, 76, 54, 64, 'url(#halo)') if rank == 3 else ''
    glints = ''.join(shape(spiked(size, size * .28, 4, x, y), WHITE, 1) for x, y, size in ((92, 34, 11), (14, 44, 8), (56, 18, 7))[:(rank - 1) * 2])
    return picture(108, 144, halo + ellipse(54, 116, 46, 9, DEEP, 'opacity=".3"') + placed(chest(*CHEST_COLORS[rank]), 54, 114, .86) + glints, scale=2)


@drawing
def box_banner(number, width=600, height=170):
    title, words, sky, letters, colors, who = BOXES[number]
    middle = height / 2
    treasures = ''.join(placed(shape(path, WHITE, 9) + shape(path, color, 2), 78 + x, middle + y, .42, x)
                        for path, color, x, y in ((STAR, WARM, -44, -44), (NOTE, PINK, 0, -58), (STAR, CYAN, 42, -46)))
    scene = (fall('sky', *sky) + box(0, 0, width, height, 0, 'url(#sky)') + rays(78, middle, 520, 14, WHITE, .12) + stars(width, height, 40, number)
             + placed(chest(*colors), 78, middle + 62, .98) + treasures + placed(figure(who, 'cheer', 'laugh'), width - 64, middle - 8, .52)
             + lettering(title, min(60, 336 // len(title)), letters, 308, middle - 20) + box(158, middle + 24, 300, 36, 18, DEEP, 'opacity=".55"')
             + writing(308, middle + 49, words, 20, WHITE))
    outline = box(3, 3, width - 6, height - 6, 22, '#000')
    return picture(width, height, box(0, 0, width, height, 25, WHITE) + within(outline, scene, 'banner'), scale=1.6)


@drawing
def ladder_road():
    return picture(16, 48, box(0, 0, 16, 48, 8, '#c9a56a') + box(2, 2, 10, 44, 5, LEMON), slices=(0, 12, 0, 12))


@drawing
def ladder_rung():
    return picture(48, 32, box(0, 8, 48, 18, 9, '#a9b1e6') + box(0, 7, 48, 14, 7, WHITE), slices=(14, 0, 14, 0))


@drawing
def scratch_cover():
    foil = gradient('foil', (0, '#f1f5ff', 1), (.45, '#b9c3e6', 1), (.55, '#e6ebfb', 1), (1, '#9aa5d2', 1), way='x2="1" y2="1"')
    return picture(112, 112, foil + box(0, 0, 112, 112, 18, '#7f8ab8') + box(2, 2, 108, 106, 16, 'url(#foil)')
                   + star(56, 60, 32, '#8f9acb') + star(56, 57, 32, WHITE))
