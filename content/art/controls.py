"""Panels, buttons and everything else that screens are put together from. They look like thick cut paper: what stands out has a
lower edge, what is hollow a dark upper one."""
from .look import *

# face above and below, edge
KINDS = {
    'warm': (WARM_LIGHT, WARM, WARM_DARK),
    'calm': ('#f6f7ff', '#dde2ff', CALM_DARK),
    'off': ('#e0dde8', OFF, OFF_DARK),
    'pink': ('#ff9dbd', PINK, '#cf4778'),
    'cyan': ('#86e0f4', CYAN, '#2b9cbd'),
    'mint': ('#93e6bd', MINT, '#38a072'),
    'violet': ('#bcaefa', VIOLET, '#6a55c4'),
    'paper': ('#ffffff', PAPER, '#d9c9ae'),
    'blue': ('#4496dc', '#1f74bf', '#0d4f8c'),
    'night': ('#39418a', '#2b3273', '#171c48'),
}
EDGE = 6


def faces(kind, pressed=False):
    """Colours of the face above and below and of the edge; a pressed face is darker."""
    top, bottom, edge = KINDS[kind]
    return (mix(top, edge, .35), mix(bottom, edge, .2), edge) if pressed else (top, bottom, edge)


def block(width, height, radius, kind, pressed=False):
    """A thing to press: a face on an edge; pressed it has sunk onto it."""
    top, bottom, edge = faces(kind, pressed)
    sunk, face = EDGE - 2 if pressed else 0, height - EDGE
    gleam = '' if pressed else line(f'M{radius * .8:g} 7.5 H{width - radius * .8:g}', '#fff', 4, 'opacity=".6"')
    return (fall('face', top, bottom) + box(0, sunk + EDGE, width, face - sunk, radius, edge)
            + box(0, sunk, width, face, radius, 'url(#face)') + gleam)


def stretched(width, height, radius, body, low=EDGE):
    """A picture whose corners keep their size; the lower ones hold the edge too."""
    return picture(width, height, body, (radius + 2, radius + 2 + low, radius + 2, radius + 2))


# --- to press ---

@drawing
def button(kind, radius=36, state='up'):
    """A button of any size; the gleam on its face runs from corner to corner."""
    width, height = radius * 2 + 16, radius * 2 + 16 + EDGE
    return stretched(width, height, radius, block(width, height, radius, kind, state == 'down'))


@drawing
def round_button(kind, size=84, state='up'):
    """A round one in a paper ring, for a sign of 48 units."""
    top, bottom, _ = faces(kind, state == 'down')
    middle, radius = size / 2, (size - EDGE) / 2
    inner = radius - 7
    face = (circle(0, 0, radius, PAPER) + circle(0, 0, inner, 'url(#face)')
            + placed(line('M-.55 -.62 A.83 .83 0 0 1 .2 -.8', '#fff', 4 / inner, 'opacity=".6"'), scale=inner))
    return picture(size, size, fall('face', top, bottom) + circle(middle, radius + EDGE, radius, '#d9c9ae')
                   + placed(face, middle, radius + (EDGE - 2 if state == 'down' else 0)))


@drawing
def tab(state='off', face=PAPER):
    """Stands on the upper edge of a panel; the chosen one has the panel's color."""
    width, height, r = 64, 56, 20
    outline = f'M0 {height} V{r} A{r} {r} 0 0 1 {r} 0 H{width - r} A{r} {r} 0 0 1 {width} {r} V{height}Z'
    if state == 'on':
        body = shape(outline, face) + box(r - 2, 5, width - r * 2 + 4, 5, 2.5, WARM)
    else:
        body = (shape(outline, '#b9bde8') + line(f'M{r} 6.5 H{width - r}', '#fff', 3, 'opacity=".5"')
                + box(0, height - 5, width, 5, 0, INK, 'opacity=".14"'))
    return picture(width, height, body, (r + 2, 8, r + 2, r + 2))


# --- paper ---

@drawing
def panel(kind='paper', radius=28):
    """What windows are made of: paper with a fine seam, which leaves room for a star in each corner."""
    face, seam, sign, edge = {'paper': (PAPER, SHADE, '#f3cf7c', '#d3c2a6'), 'night': ('#2b3273', '#454da0', '#6f78cc', '#171c48')}[kind]
    size, near, bend = radius * 2 + 16, 8, 33
    far, turn = size - near, size - bend
    border = (f'M{bend} {near} H{turn} A25 25 0 0 0 {far} {bend} V{turn} A25 25 0 0 0 {turn} {far}'
              f' H{bend} A25 25 0 0 0 {near} {turn} V{bend} A25 25 0 0 0 {bend} {near}Z')
    stars = ''.join(star(x, y, 7, sign) for x in (17, size - 17) for y in (17, size - 17))
    return stretched(size, size + EDGE, bend, box(0, EDGE, size, size, radius, edge) + box(0, 0, size, size, radius, face)
                     + line(border, seam, 3) + stars)


@drawing
def plate(face=PAPER, edge='#d9c9ae', radius=16, low=4):
    """A plain sheet: rows of lists, footers, small labels."""
    size = radius * 2 + 8
    under = box(0, low, size, size, radius, edge) if low else ''
    return stretched(size, size + low, radius, under + box(0, 0, size, size, radius, face), low)


@drawing
def hollow(face='#f3e8d5', shade='#dccdb2', radius=16):
    """A sunk field: lists, text fields, the ground of gauges."""
    size = radius * 2 + 8
    return stretched(size, size, radius, box(0, 0, size, size, radius, shade) + box(0, 3, size, size - 3, radius - 1, face), 0)


@drawing
def frame(color=WARM, width=6, radius=18):
    """A border around something chosen; its middle is open."""
    size, half = radius * 2 + 12, width / 2
    border = box(half, half, size - width, size - width, radius - half, 'none', f'stroke="{color}" stroke-width="{width}"')
    return stretched(size, size, radius, border, 0)


@drawing
def shadow(blur=12, radius=28):
    """Lies under floating things; it reaches `blur` beyond them on all sides."""
    steps, size, rings = 12, radius * 2 + blur * 2 + 8, ''
    for step in range(steps):
        inset = step * 2 * blur / steps
        opacity = .052 * (1 - inset / steps / 2)
        rings += box(inset, inset, size - 2 * inset, size - 2 * inset, radius + blur - inset, DEEP, f'opacity="{opacity:.3f}"')
    return stretched(size, size, radius + blur, rings, 0)


@drawing
def ribbon(kind='pink'):
    """The title of a window: a band whose ends are folded back."""
    top, bottom, edge = KINDS[kind]
    width, height, tail = 176, 68, 30
    ends = ''
    for flip in ('', f'transform="translate({width} 0) scale(-1 1)"'):
        ends += (f'<g {flip}>' + shape(f'M2 18 H{tail + 22} V64 H2 L14 41Z', edge, 4)
                 + shape(f'M{tail} 54 H{tail + 20} V64Z', dark(edge, .45)) + '</g>')
    face = box(tail, 2, width - 2 * tail, 52, 10, 'url(#face)')
    seam = line(f'M{tail + 10} 9 H{width - tail - 10} M{tail + 10} 47 H{width - tail - 10}', '#fff', 2.5, 'opacity=".55"')
    return picture(width, height, fall('face', mix(top, bottom, .45), bottom) + ends + face + seam, (64, 20, 64, 20))


@drawing
def pill(face=PINK, border='#ffffff', height=40, width=4):
    """A small round label: badges, counts, short titles."""
    total = height + 8
    return picture(total, height, box(0, 0, total, height, height / 2, border)
                   + box(width, width, total - 2 * width, height - 2 * width, height / 2 - width, face),
                   (height / 2 + 2, height / 2 - 2, height / 2 + 2, height / 2 - 2))


@drawing
def balloon(face='#ffffff'):
    """Holds what somebody says; `balloon_tail` points to who it is."""
    return plate(face, '#c9cbe8', 26, 5)


@drawing
def balloon_tail(face='#ffffff'):
    """Hangs from the lower edge of a balloon, which covers its upper 5 units."""
    outline = 'M4 0 H40 Q34 19 14 30 Q17 14 4 0Z'
    return picture(44, 36, placed(shape(outline, '#c9cbe8'), 0, 5) + shape(outline, face), pivot=(.5, 1))


@drawing
def heading(color=PINK):
    """The start of a section: a mark and a line that runs on."""
    return picture(60, 40, box(0, 4, 10, 32, 5, color) + line('M20 36.5 H58', SHADE, 3), (24, 8, 6, 8))


@drawing
def divider(color=SHADE):
    """A row of dots, to be tiled."""
    return picture(12, 6, circle(6, 3, 2.2, color))


# --- measures ---

@drawing
def gauge_back(height=20):
    return picture(height * 2, height, box(0, 0, height * 2, height, height / 2, DEEP)
                   + box(1, 2.5, height * 2 - 2, height - 3.5, height / 2 - 2, '#232a5c'),
                   (height / 2 + 1, 0, height / 2 + 1, 0))


@drawing
def gauge(kind, height=14):
    """What fills a gauge; lies 3 units within its ground."""
    top, bottom, _ = KINDS[kind]
    side = height / 2 + 1
    return picture(height * 2, height, fall('face', top, bottom) + box(0, 0, height * 2, height, height / 2, 'url(#face)')
                   + line(f'M{height / 2} 4 H{height * 1.5}', '#fff', 2.5, 'opacity=".6"'), (side, 0, side, 0))


@drawing
def knob(kind='warm', size=52):
    """The handle of a slider."""
    top, bottom, edge = KINDS[kind]
    radius = size / 2 - 3
    face = (circle(0, 4, radius, edge) + circle(0, 0, radius, PAPER) + circle(0, 0, radius - 6, 'url(#face)')
            + line('M-5 -5 V5 M5 -5 V5', '#fff', 3.5, 'opacity=".85"'))
    return picture(size, size, fall('face', top, bottom) + placed(face, size / 2, size / 2 - 1))


@drawing
def scroll_bar(color='#9aa0d8', width=12):
    return picture(width, width * 2, box(0, 0, width, width * 2, width / 2, color), (0, width / 2 + 1, 0, width / 2 + 1))


@drawing
def dot(face='#ffffff', size=18, ring='none'):
    """Tells pages apart."""
    return picture(size, size, circle(size / 2, size / 2, size / 2 - 2, face, f'stroke="{ring}" stroke-width="3"'))


# --- choices ---

@drawing
def check_box(size=48):
    return picture(size, size, box(1, 1, size - 2, size - 2, 13, '#a9a3c9') + box(4, 4, size - 8, size - 8, 10, '#ffffff')
                   + box(4, 4, size - 8, 5, 3, INK, 'opacity=".1"'))


@drawing
def check_mark(size=48):
    return picture(size, size, box(1, 1, size - 2, size - 2, 13, '#38a072') + box(4, 4, size - 8, size - 8, 10, MINT)
                   + line('M14 25 L21.5 32.5 L35 16.5', '#fff', 6))


@drawing
def radio(state='off', size=48):
    middle = size / 2
    if state == 'on':
        return picture(size, size, circle(middle, middle, 11, PINK) + circle(middle - 3.5, middle - 4, 3, '#fff', 'opacity=".7"'))
    return picture(size, size, circle(middle, middle, middle - 1, '#a9a3c9') + circle(middle, middle, middle - 4, '#fff'))


@drawing
def switch(state='off'):
    """The ground of an on-off switch; a dot slides on it."""
    _, face, edge = KINDS['mint' if state == 'on' else 'off']
    return picture(96, 48, box(0, 0, 96, 48, 24, edge) + box(3, 5, 90, 40, 20, face))


# --- marks ---

@drawing
def rarity(state='on', size=32):
    """A star of a card's rank."""
    x = size / 2
    if state == 'off':
        return picture(size, size, star(x, x + 1, x - 1, '#cfcadd') + star(x, x + 1, x - 5.5, '#e6e3ee'))
    return picture(size, size, fall('face', '#ffe991', '#ffb92e') + star(x, x + 1, x - 1, '#c97a12')
                   + star(x, x + .5, x - 4, 'url(#face)')
                   + line(f'M{x - 4} {x - 2} L{x - 1} {x - 6}', '#fff', 2, 'opacity=".8"'))


@drawing
def count(size=64):
    """The round ground of a number that tells how much is waiting."""
    radius = size * .36
    gleam = line('M-.5 -.6 Q-.1 -.86 .3 -.74', '#fff', 3 / radius, 'opacity=".6"')
    face = (circle(0, 2, radius + 3.5, INK, 'opacity=".25"') + circle(0, 0, radius + 3.5, '#fff')
            + circle(0, 0, radius, 'url(#face)') + placed(gleam, scale=radius))
    return picture(size, size, fall('face', '#ff7d76', '#f0384f') + placed(face, size / 2, size / 2))


@drawing
def word(text, kind='pink', width=84):
    """A small banner with one word: NEW, MAX …"""
    top, bottom, _ = KINDS[kind]
    label = (box(2 - width / 2, -14, width - 4, 28, 10, '#fff') + box(5 - width / 2, -11, width - 10, 22, 7.5, 'url(#face)')
             + writing(0, 7.5, text, 20, '#fff'))
    return picture(width, 36, fall('face', top, bottom) + placed(label, width / 2, 18, turn=-5))


@drawing
def waiting(size=96):
    """Turns while something is on its way."""
    spots = ''
    for i in range(8):
        spot = circle(34, 0, 4 + i * .7, mix('#ffffff', WARM, i / 7), f'opacity="{.25 + i * .107:.2f}"')
        spots += placed(spot, size / 2, size / 2, turn=i * 45)
    return picture(size, size, spots)


@drawing
def unknown(width=150, height=200):
    """Stands for a picture that is not there."""
    spots = ((-44, -66, 12), (42, -50, 8), (-36, 60, 9), (46, 66, 13))
    return picture(width, height, fall('face', '#5a62ae', '#3a4189') + box(0, 0, width, height, 18, '#c9cbe8')
                   + box(6, 6, width - 12, height - 12, 13, 'url(#face)')
                   + ''.join(star(width / 2 + x, height / 2 + y, radius, '#6c74c0') for x, y, radius in spots)
                   + writing(width / 2, height / 2 + 34, '?', 96, '#fff'))


@drawing
def plain(color, size=8):
    return picture(size, size, box(0, 0, size, size, 0, color))


@drawing
def digit(text, size=24, face='#ffffff', rim=''):
    """A sign of a number, as wide as the others of its kind."""
    text, rim_width = str(text), size * .16 if rim else 0
    width, height, foot = size * (.34 if text in '.,' else .62) + rim_width, size * 1.04 + rim_width, size * .86 + rim_width / 2
    edge = (writing(width / 2, foot, text, size, rim, f'stroke="{rim}" stroke-width="{rim_width:g}" stroke-linejoin="round"')
            if rim else '')
    return picture(round(width * 2) / 2, round(height), edge + writing(width / 2, foot, text, size, face))


# --- light, for particles and behind prizes ---

@drawing
def glow(size=64, color='#ffffff'):
    fade = gradient('glow', (0, color, 1), (.3, color, .6), (1, color, 0), way='', kind='radial')
    return picture(size, size, fade + circle(size / 2, size / 2, size / 2, 'url(#glow)'))


@drawing
def spark(size=48):
    """A star of light with four long rays."""
    return picture(size, size, placed(shape('M24 0 Q26.5 21.5 48 24 Q26.5 26.5 24 48 Q21.5 26.5 0 24 Q21.5 21.5 24 0Z', '#fff'),
                                      scale=size / 48))


@drawing
def beams(size=256, count=12):
    """Turn slowly behind something precious."""
    middle = size / 2
    way = f'gradientUnits="userSpaceOnUse" cx="{middle}" cy="{middle}" r="{middle}"'
    fade = gradient('fade', (.1, '#fff', .9), (1, '#fff', 0), way=way, kind='radial')
    return picture(size, size, fade + rays(middle, middle, middle, count, 'url(#fade)', 1))


@drawing
def pointer(kind='warm', size=60):
    """A plump arrow whose tip shows where to tap."""
    top, bottom, edge = KINDS[kind]
    outline = 'M20 8 H40 Q44 8 44 12 V28 H52 Q58 28 54 33 L34 55 Q30 59 26 55 L6 33 Q2 28 8 28 H16 V12 Q16 8 20 8Z'
    body = (line(outline, INK, 9, 'opacity=".25" transform="translate(0 2)"') + line(outline, '#fff', 8) + shape(outline, 'url(#face)')
            + line('M22 13.5 H38', '#fff', 3.5, 'opacity=".7"') + line('M13 33 L30 52 L47 33', edge, 3, 'opacity=".45"'))
    return picture(size, size + 4, fall('face', top, bottom) + body)


@drawing
def confetti(size=20):
    return picture(size, size, box(3, 5, size - 6, size - 10, 2, '#ffffff'))
