"""The game's own signs: its name, and the mascot that keeps players company while they wait."""
from .look import *


@drawing
def mascot(mood='smile', size=160):
    """A small fallen star with a night cap, 160 units large."""
    eyes = {
        'smile': circle(62, 92, 7, INK) + circle(98, 92, 7, INK) + circle(64, 89, 2.4, '#fff') + circle(100, 89, 2.4, '#fff'),
        'joy': line('M54 94 Q62 84 70 94 M90 94 Q98 84 106 94', INK, 5),
        'sleep': line('M54 92 Q62 98 70 92 M90 92 Q98 98 106 92', INK, 5),
    }[mood]
    mouth = {'smile': line('M74 104 Q80 110 86 104', INK, 4), 'joy': shape('M70 102 Q80 120 90 102Z', '#c8435f', 3),
             'sleep': ellipse(80, 108, 4, 5, INK)}[mood]
    body = (star(80, 92, 70, WARM_DARK, points=5, depth=.62) + star(80, 88, 70, WARM, points=5, depth=.62)
            + shape('M50 62 Q62 48 80 44', 'none') + line('M46 74 Q54 58 68 52', '#fff', 7, 'opacity=".55"')
            + circle(50, 104, 8, PINK, 'opacity=".55"') + circle(110, 104, 8, PINK, 'opacity=".55"'))
    rim = '#d9cdf5'  # sets the white fur off from paper
    cap = (shape('M48 50 Q64 8 120 22 Q104 26 110 50 Q80 38 48 50Z', VIOLET, 4) + line('M46 54 Q80 41 112 54', rim, 14)
           + line('M46 53 Q80 40 112 53', '#ffffff', 10) + circle(123, 25, 12, rim) + circle(123, 24, 10, '#ffffff') + line('M62 36 Q72 22 88 21', '#fff', 4, 'opacity=".4"'))
    return picture(160, 160, body + eyes + mouth + cap, pivot=(.5, .1), scale=1)


@drawing
def logo(width=600, height=260):
    """The name before a fan of cards, among stars."""
    cards = ''.join(placed(box(-44, -66, 88, 128, 12, PAPER) + box(-37, -59, 74, 114, 8, color) + star(0, -2, 24, light(color, .7)),
                           300 + x, 112 + abs(x) * .16, 1, x * .34)
                    for x, color in ((-112, CYAN), (112, MINT), (-58, PINK), (58, VIOLET), (0, WARM)))
    sparks = ''.join(star(x, y, size, color) for x, y, size, color in (
        (70, 112, 20, WARM), (104, 64, 11, PAPER), (530, 112, 20, WARM), (498, 62, 11, PAPER), (40, 160, 9, PINK), (562, 160, 9, CYAN)))
    name = writing(300, 226, 'RINGDECK', 92, PAPER, f'stroke="{NIGHT}" stroke-width="22" stroke-linejoin="round" letter-spacing="2"')
    name += writing(300, 226, 'RINGDECK', 92, 'url(#letters)', 'letter-spacing="2"')
    return picture(width, height, fall('letters', '#ffffff', '#ffe08a') + cards + sparks + name, scale=1.5)


@drawing
def icon():
    """Of the game's window: three cards before the night, still told apart when it is 16 pixels large."""
    cards = ''.join(placed(box(-25, -36, 50, 72, 8, PAPER) + box(-20, -31, 40, 62, 5, color), 64 + x, 66 + abs(x) * .14, 1, x * .8)
                    for x, color in ((-25, CYAN), (25, PINK), (0, VIOLET)))
    return picture(128, 128, fall('night', DUSK, NIGHT) + box(2, 2, 124, 124, 28, 'url(#night)') + cards
                   + star(64, 68, 27, WARM_DARK) + star(64, 66, 27, WARM))
