"""Buttons, panels and gauges that lie before the board and the battle."""
from .controls import KINDS, round_button, stretched
from .glyphs import SIGNS
from .look import *

FAST = shape('M8 12 L22 24 L8 36Z M26 12 L40 24 L26 36Z', '#fff', 5)


@drawing
def hud_button(kind, sign, caption='', size=84):
    """A round button with a sign and, on a band across its foot, what it stands for."""
    button, middle = round_button(kind, size), size / 2
    mark = FAST if sign == 'Fast' else SIGNS[sign]('#fff')
    scale = size / 84 * (.74 if caption else .84)
    body = button['body'] + placed(mark, middle - 24 * scale, middle - (9 if caption else 3) - 24 * scale, scale)
    if caption:
        body += (box(4, size - 27, size - 8, 26, 13, PAPER) + box(6.5, size - 24.5, size - 13, 21, 10.5, dark(KINDS[kind][2], .3))
                 + writing(middle, size - 8, caption, 16, '#fff'))
    return picture(size, size, body)


@drawing
def hud_tray(radius=30):
    """Rises from the lower edge of the screen and holds the deck."""
    width, height = radius * 2 + 16, radius + 60
    body = (fall('night', '#343c8c', NIGHT) + box(0, 0, width, height + radius, radius, PAPER)
            + box(4, 4, width - 8, height + radius, radius - 4, 'url(#night)'))
    return picture(width, height, body, (radius + 2, 2, radius + 2, radius + 2))


@drawing
def hud_gauge_ground(height=38):
    radius = height / 2
    body = box(0, 0, height + 8, height, radius, PAPER) + box(3, 3, height + 2, height - 6, radius - 3, DEEP)
    return picture(height + 8, height, body, (radius + 2, radius - 1, radius + 2, radius - 1))


@drawing
def hud_gauge(height=26):
    """It is squeezed as hit points go, so it has no ends of its own: a mask rounds it off."""
    return picture(16, height, fall('life', '#8ef0b9', '#35b578') + box(0, 0, 16, height, 0, 'url(#life)')
                   + box(0, 3, 16, 4, 0, '#fff', 'opacity=".45"'), (2, 0, 2, 0))


@drawing
def hud_gauge_mask(height=26):
    return picture(height + 8, height, box(0, 0, height + 8, height, height / 2, '#fff'), (height / 2 + 2, 0, height / 2 + 2, 0))


@drawing
def hud_strip(radius=22):
    size = radius * 2 + 4
    return stretched(size, size, radius - 2, box(0, 0, size, size, radius, DEEP, 'opacity=".72"'), 0)


@drawing
def unknown_enemy():
    """A dark lump with glowing eyes, for an enemy whose own picture is missing."""
    lump = 'M14 104 Q2 52 30 26 L34 6 L50 18 Q60 15 70 18 L86 6 L90 26 Q118 52 106 104 Q60 118 14 104Z'
    eyes = ''.join(ellipse(x, 58, 9, 12, WARM_LIGHT) + ellipse(x - 2, 60, 4, 6, DEEP) for x in (42, 78))
    return picture(120, 120, fall('lump', DUSK, NIGHT) + shape(lump, PAPER, 8) + shape(lump, 'url(#lump)') + eyes
                   + line('M50 86 Q60 78 70 86', WARM_LIGHT, 4), scale=1.4)
