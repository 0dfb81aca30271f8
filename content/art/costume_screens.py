"""The pictures of the costume menu, and what the screens of the costume box lay around the costumes."""
from .card_screens import sign
from .costumes import SERIES, still
from .look import *


def dressed(name, series, is_top):
    outfit = SERIES[series](name, is_top)
    return still(name, outfit, outfit)


@drawing
def menu_model(name, series, is_top=0, size=.54):
    """Looks over the band of a menu's tile."""
    return picture(150, 150, circle(75, 84, 64, '#fff', 'opacity=".3"') + placed(dressed(name, series, is_top), 75, 136 - 100 * size, size))


@drawing
def menu_parade():
    """Three in their finest, for the tile that leads to trying on."""
    row = (('Juv', 2, 62, 100, .46), ('Vyx', 2, 258, 100, .46), ('Noza', 3, 160, 96, .52))
    lights = ''.join(star(x, y, r, '#fff') for x, y, r in ((14, 26, 9), (104, 16, 7), (222, 20, 9), (308, 34, 7)))
    return picture(320, 200, ellipse(160, 186, 156, 11, WARM_DARK, 'opacity=".45"') + lights
                   + ''.join(placed(dressed(name, series, 1), x, y, scale) for name, series, x, y, scale in row))


@drawing
def lock_button(is_shut):
    face, color = (DUSK, WARM) if is_shut else (CALM, '#6a639c')
    return picture(72, 72, circle(36, 36, 35, '#fff') + circle(36, 36, 31, face) + sign('Lock' if is_shut else 'Unlock', 36, 35, 42, color))


@drawing
def costume_plinth():
    """What a costume is shown on."""
    return picture(360, 84, ellipse(180, 50, 176, 32, '#5a4a9c') + ellipse(180, 38, 176, 32, '#b9aef5') + ellipse(180, 36, 160, 26, '#e9e4ff')
                   + ''.join(circle(180 + x, 76 - (x / 52) ** 2 * 1.7, 3.5, WARM) for x in range(-130, 131, 52)))
