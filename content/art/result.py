"""The screen after a quest: a bright morning, the six who cheer, chests, and the caption of a new level."""
from .figures import figure
from .stages import CHESTS, chest
from .tables import bundled
from .telops import *


@drawing
def result_sky(width=860, height=1430):
    """All soft, so few pixels do."""
    sky = gradient('sky', (0, '#3f8fe8', 1), (.3, '#86d0f7', 1), (.62, '#ffd9ea', 1), (1, '#ffe9b8', 1))
    return picture(width, height, sky + box(0, 0, width, height, 0, 'url(#sky)'), scale=.25)


@drawing
def result_clouds(width=860, height=500):
    """The bank at the foot of the screen."""
    def bank(y, color, start):
        return ''.join(circle(start + i * 118, y + (i * 37) % 46, 84 + (i * 23) % 26, color) for i in range(9)) + box(0, y, width, height - y, 0, color)
    return picture(width, height, bank(120, '#ffe3ef', -60) + bank(200, '#fffaf2', -10), scale=1.2)


@drawing
def result_words(text, size, colors='gold'):
    return phrase(text, size, {'gold': GOLD, 'rose': ROSE}[colors])


@drawing
def result_figure(name, pose='cheer', mood='laugh'):
    return picture(208, 187, placed(figure(name, pose, mood), 104, 82, .55), pivot=(.5, .03))


@drawing
def result_bit(kind):
    """White, to be coloured where they fly."""
    return {'paper': PAPER_BIT, 'ring': RING}[kind]


@bundled
def result_things():
    kit = Kit('quest', atlas='Result')
    for rank, colors in enumerate(CHESTS, 1):
        kit.files[f'Chest_xl_{rank}'] = around(placed(chest(*colors), 0, 37, .82), 49, 44) | {'scale': 2}
    until = 1.9
    font = group(band('#ff5f96', 1.5, until, edge=LEMON), halo(LEMON, 1.9, until), flash(THIN_RING, WHITE, 3.2, .05, .5),
                 fling(STARS + NOTES, 14, 3, .7, .1, 1.1, .5), letters('レベルアップ!', 82, RAINBOW, bouncing(.05, until), 0, .02), confetti(.1),
                 name='Font', scale=(ON_CANVAS, ON_CANVAS, 1)).plays(until)
    kit.template('Levelup', group(font))
    return kit
