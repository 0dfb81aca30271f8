"""Colours, shapes and habits that all drawings share. Light falls from above; sizes are units of the 640 wide reference
screen. Shapes are SVG texts, drawn in their order."""
import math

NIGHT, DEEP, DUSK = '#232a63', '#12173a', '#5a4a9c'
PAPER, SHADE, INK, FAINT = '#fff9ee', '#efe2cd', '#3b3566', '#7a7399'
WARM, WARM_LIGHT, WARM_DARK = '#ffc83d', '#ffe08a', '#e0921b'
PINK, CYAN, MINT, VIOLET = '#ff6f9f', '#49cdea', '#5fd39b', '#9a86f2'
CALM, CALM_DARK = '#e9ecff', '#a9b1e6'
OFF, OFF_DARK = '#d5d2dd', '#b0acbd'

drawings = {}


def drawing(function):
    """Makes a function known to `.art` files. It gives what `picture` gives."""
    first = drawings.setdefault(function.__name__, function)
    if first is not function:
        raise NameError(f'the drawing "{function.__name__}" of {function.__module__} is already in {first.__module__}')
    return function


def picture(width, height, body, slices=(0, 0, 0, 0), pivot=(.5, .5), scale=1):
    """Slices are the widths left, bottom, right, top that keep their size; scale counts for pictures outside of an atlas."""
    return {'width': width, 'height': height, 'body': body, 'slices': slices, 'pivot': pivot, 'scale': scale}


# --- colours ---

def mix(color, other, share):
    """A colour between two."""
    parts = [[int(c[i:i + 2], 16) for i in (1, 3, 5)] for c in (color, other)]
    return '#' + ''.join(f'{round(a + (b - a) * share):02x}' for a, b in zip(*parts))


def light(color, share=.35):
    return mix(color, '#ffffff', share)


def dark(color, share=.25):
    return mix(color, INK, share)


def gradient(name, *stops, way='x2="0" y2="1"', kind='linear'):
    """To be used as url(#name); from above to below if no other way is told. A stop is its share, its colour, its opacity."""
    stops = ''.join(f'<stop offset="{share}" stop-color="{color}" stop-opacity="{opacity}"/>' for share, color, opacity in stops)
    return f'<{kind}Gradient id="{name}" {way}>{stops}</{kind}Gradient>'


def fall(name, top, bottom):
    return gradient(name, (0, top, 1), (1, bottom, 1))


# --- shapes ---

def box(x, y, width, height, radius, fill, more=''):
    return f'<rect x="{x:g}" y="{y:g}" width="{width:g}" height="{height:g}" rx="{radius:g}" fill="{fill}" {more}/>'


def circle(x, y, radius, fill, more=''):
    return f'<circle cx="{x:g}" cy="{y:g}" r="{radius:g}" fill="{fill}" {more}/>'


def ellipse(x, y, across, down, fill, more=''):
    return f'<ellipse cx="{x:g}" cy="{y:g}" rx="{across:g}" ry="{down:g}" fill="{fill}" {more}/>'


def shape(path, fill, corners=0, more=''):
    """A filled path; corners above 0 round it off and let it grow by half of that."""
    edge = f'stroke="{fill}" stroke-width="{corners:g}" stroke-linejoin="round"' if corners else ''
    return f'<path d="{path}" fill="{fill}" {edge} {more}/>'


def line(path, color, width, more=''):
    return (f'<path d="{path}" fill="none" stroke="{color}" stroke-width="{width:g}" stroke-linecap="round" '
            f'stroke-linejoin="round" {more}/>')


def star(x, y, radius, fill, turn=-90, points=5, depth=.5):
    """A star with round corners."""
    spots = []
    for i in range(points * 2):
        angle, reach = math.radians(turn + 180 / points * i), radius * .86 * (1 if i % 2 == 0 else depth)
        spots.append(f'{x + reach * math.cos(angle):.2f} {y + reach * math.sin(angle):.2f}')
    return shape('M' + 'L'.join(spots) + 'Z', fill, round(radius * .28, 2))


def rays(x, y, reach, count, fill, opacity, start=0.):
    """Beams of light in all directions."""
    beams = ''
    for i in range(count):
        corners = [2 * math.pi * (i + start + side) / count for side in (-.25, .25)]
        beams += f'M{x:g} {y:g}' + ''.join(f'L{x + reach * math.cos(a):.1f} {y + reach * math.sin(a):.1f}' for a in corners) + 'Z'
    return shape(beams, fill, more=f'opacity="{opacity}"')


FONT = """font-family="'M PLUS 1'" font-weight="700\""""


def writing(x, y, text, size, fill, more=''):
    """Centred on x, standing on y, in the game's font."""
    text = str(text).replace('&', '&amp;').replace('<', '&lt;')
    return f'<text x="{x:g}" y="{y:g}" {FONT} font-size="{size:g}" text-anchor="middle" fill="{fill}" {more}>{text}</text>'


# --- groups ---

def placed(body, x=0, y=0, scale=1, turn=0):
    return f'<g transform="translate({x:g} {y:g}) rotate({turn:g}) scale({scale:g})">{body}</g>'


def within(outline, body, name='inside'):
    """What of the body lies inside of a shape."""
    return f'<clipPath id="{name}">{outline}</clipPath><g clip-path="url(#{name})">{body}</g>'
