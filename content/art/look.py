"""Colours, shapes and habits that all drawings share. Light falls from above; sizes are units of the 640 wide reference screen."""
import math

NIGHT, DEEP, DUSK = '#232a63', '#12173a', '#5a4a9c'
PAPER, SHADE, INK, FAINT = '#fff9ee', '#efe2cd', '#3b3566', '#7a7399'
WARM, WARM_LIGHT, WARM_DARK = '#ffc83d', '#ffe08a', '#e0921b'
PINK, CYAN, MINT, VIOLET = '#ff6f9f', '#49cdea', '#5fd39b', '#9a86f2'
CALM, CALM_DARK = '#e9ecff', '#a9b1e6'
OFF, OFF_DARK = '#d5d2dd', '#b0acbd'
FONT = """font-family="'M PLUS 1'" font-weight="700\""""

drawings = {}


def drawing(function):
    """Makes a function known to `.art` files. It gives what `picture` gives."""
    drawings[function.__name__] = function
    return function


def picture(width, height, body, slices=(0, 0, 0, 0), pivot=(.5, .5), scale=1):
    """Slices are the widths left, bottom, right, top that keep their size; scale counts for pictures outside of an atlas."""
    return {'width': width, 'height': height, 'body': body, 'slices': slices, 'pivot': pivot, 'scale': scale}


def value(text):
    try:
        return float(text) if '.' in text else int(text)
    except ValueError:
        return text


def mix(color, other, share):
    """A colour between two."""
    parts = [[int(c[i:i + 2], 16) for i in (1, 3, 5)] for c in (color, other)]
    return '#' + ''.join(f'{round(a + (b - a) * share):02x}' for a, b in zip(*parts))


def light(color, share=.35):
    return mix(color, '#ffffff', share)


def dark(color, share=.25):
    return mix(color, INK, share)


def box(x, y, width, height, radius, fill, more=''):
    return f'<rect x="{x:g}" y="{y:g}" width="{width:g}" height="{height:g}" rx="{radius:g}" fill="{fill}" {more}/>'


def line(path, color, width, more=''):
    return f'<path d="{path}" fill="none" stroke="{color}" stroke-width="{width:g}" stroke-linecap="round" stroke-linejoin="round" {more}/>'


def writing(x, y, text, size, fill, more=''):
    """Centred on x, standing on y, in the game's font."""
    text = str(text).replace('&', '&amp;').replace('<', '&lt;')
    return (f'<text x="{x:g}" y="{y:g}" {FONT} font-size="{size:g}" text-anchor="middle" '
            f'fill="{fill}" {more}>{text}</text>')


def fall(name, top, bottom):
    """A gradient from top to bottom, to be used as url(#name)."""
    return (f'<linearGradient id="{name}" x2="0" y2="1"><stop offset="0" stop-color="{top}"/>'
            f'<stop offset="1" stop-color="{bottom}"/></linearGradient>')


def star(x, y, radius, fill, turn=-90, points=5, depth=.5):
    """A star with round corners."""
    spots = []
    for i in range(points * 2):
        angle, reach = math.radians(turn + 180 / points * i), radius * .86 * (1 if i % 2 == 0 else depth)
        spots.append(f'{x + reach * math.cos(angle):.2f},{y + reach * math.sin(angle):.2f}')
    return (f'<polygon points="{" ".join(spots)}" fill="{fill}" stroke="{fill}" stroke-width="{radius * .28:.2f}" '
            'stroke-linejoin="round"/>')
