"""Panels, buttons and everything else that screens are put together from. All have a lower edge, as if cut from thick paper."""
from .look import *

# face above and below, edge
KINDS = {
    'warm': (WARM_LIGHT, WARM, WARM_DARK),
    'calm': ('#f4f6ff', '#dfe4ff', CALM_DARK),
    'off': ('#dedbe6', OFF, OFF_DARK),
    'pink': ('#ff9dbd', PINK, '#d1497a'),
    'cyan': ('#8fe3f5', CYAN, '#2a9fc0'),
    'mint': ('#96e6bf', MINT, '#38a574'),
}
EDGE = 6


def slab(width, height, radius, kind, pressed=False):
    """A thing to press: a face on an edge; pressed it has sunk onto it."""
    top, bottom, edge = KINDS[kind]
    sunk = EDGE - 2 if pressed else 0
    if pressed:
        top, bottom = dark(top, .08), dark(bottom, .08)
    face = height - EDGE
    shine = line(f'M{radius} {sunk + 7} H{width - radius}', '#fff', 4, 'opacity=".55"') if not pressed else ''
    return (fall('face', top, bottom) + box(0, sunk + EDGE, width, face - sunk, radius, edge)
            + box(0, sunk, width, face, radius, 'url(#face)') + shine)


@drawing
def button(kind, height=84, state='up'):
    """A wide button, to be stretched; its ends are round."""
    radius = (height - EDGE) / 2
    width = height + 24
    return picture(width, height, slab(width, height, radius, kind, state == 'down'), (radius + 4, height / 2 - 2, radius + 4, height / 2 - 2))


@drawing
def panel(face=PAPER, edge=SHADE, radius=28):
    """The paper that windows are made of."""
    size = radius * 2 + 24
    body = (box(0, EDGE, size, size - EDGE, radius, dark(edge, .12)) + box(0, 0, size, size - EDGE, radius, face)
            + box(7.5, 7.5, size - 15, size - EDGE - 15, radius - 7, 'none', f'stroke="{edge}" stroke-width="3"'))
    return picture(size, size, body, (radius + 6, radius + 6 + EDGE, radius + 6, radius + 6))
