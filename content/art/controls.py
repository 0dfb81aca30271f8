"""Panels, buttons and everything else that screens are put together from. They look like thick cut paper: what stands out has a
lower edge, what is hollow a dark upper one."""
import math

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
    'night': ('#39418a', '#2b3273', '#171c48'),
}
EDGE = 6


def block(width, height, radius, kind, pressed=False):
    """A thing to press: a face on an edge; pressed it has sunk onto it."""
    top, bottom, edge = KINDS[kind]
    sunk = EDGE - 2 if pressed else 0
    face = height - EDGE
    if pressed:
        top, bottom = mix(top, edge, .35), mix(bottom, edge, .2)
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
    top, bottom, edge = KINDS[kind]
    r, sunk = (size - EDGE) / 2, EDGE - 2 if state == 'down' else 0
    if state == 'down':
        top, bottom = mix(top, edge, .35), mix(bottom, edge, .2)
    x, y = size / 2, r + sunk
    inner = r - 7
    return picture(size, size, fall('face', top, bottom) + f'<circle cx="{x}" cy="{r + EDGE}" r="{r}" fill="#d9c9ae"/>'
                   f'<circle cx="{x}" cy="{y}" r="{r}" fill="{PAPER}"/><circle cx="{x}" cy="{y}" r="{inner}" fill="url(#face)"/>'
                   + line(f'M{x - inner * .55:.1f} {y - inner * .62:.1f} A{inner * .83:.1f} {inner * .83:.1f} 0 0 1 {x + inner * .2:.1f} '
                          f'{y - inner * .8:.1f}', '#fff', 4, 'opacity=".6"'))


@drawing
def tab(state='off'):
    """Stands on the upper edge of a panel; the chosen one is of the panel's paper."""
    width, height, radius = 64, 56, 20
    face = {'on': PAPER, 'off': '#b9bde8'}[state]
    shape = f'M0 {height} V{radius} A{radius} {radius} 0 0 1 {radius} 0 H{width - radius} A{radius} {radius} 0 0 1 {width} {radius} V{height}Z'
    gleam = line(f'M{radius} 6.5 H{width - radius}', '#fff', 3, 'opacity=".5"') if state == 'off' else box(radius - 2, 5, width - radius * 2 + 4, 5, 2.5, WARM)
    foot = '' if state == 'on' else f'<path d="M0 {height - 5} H{width} V{height} H0Z" fill="{INK}" opacity=".14"/>'
    return picture(width, height, f'<path d="{shape}" fill="{face}"/>{gleam}{foot}', (radius + 2, 8, radius + 2, radius + 2))


# --- paper ---

@drawing
def panel(kind='paper', radius=28):
    """What windows are made of: paper with a fine seam."""
    face, seam, edge = {'paper': (PAPER, SHADE, '#d3c2a6'), 'night': ('#2b3273', '#454da0', '#171c48')}[kind]
    size = radius * 2 + 16
    return stretched(size, size + EDGE, radius + 2, box(0, EDGE, size, size, radius, edge) + box(0, 0, size, size, radius, face)
                     + box(7.5, 7.5, size - 15, size - 15, radius - 7.5, 'none', f'stroke="{seam}" stroke-width="3"'))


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
    return stretched(size, size, radius, box(half, half, size - width, size - width, radius - half, 'none', f'stroke="{color}" stroke-width="{width}"'), 0)


@drawing
def shadow(blur=12, radius=28):
    """Lies under floating things; it reaches `blur` beyond them on all sides."""
    steps, size = 12, radius * 2 + blur * 2 + 8
    rings = ''.join(box(i, i, size - 2 * i, size - 2 * i, radius + blur - i, DEEP, f'opacity="{.052 * (1 - i / steps / 2):.3f}"') for i in (s * 2 * blur / steps for s in range(steps)))
    return stretched(size, size, radius + blur, rings, 0)


@drawing
def ribbon(kind='pink'):
    """The title of a window: a band whose ends are folded back."""
    top, bottom, edge = KINDS[kind]
    width, height, tail = 176, 68, 30
    ends = ''
    for flip in ('', f'transform="translate({width} 0) scale(-1 1)"'):
        ends += (f'<g {flip}><path d="M2 18 H{tail + 22} V64 H2 L14 41Z" fill="{edge}" stroke="{edge}" stroke-width="4" stroke-linejoin="round"/>'
                 f'<path d="M{tail} 54 H{tail + 20} V64Z" fill="{dark(edge, .45)}"/></g>')
    face = box(tail, 2, width - 2 * tail, 52, 10, 'url(#face)')
    seam = line(f'M{tail + 10} 9 H{width - tail - 10} M{tail + 10} 47 H{width - tail - 10}', '#fff', 2.5, 'opacity=".55"')
    return picture(width, height, fall('face', mix(top, bottom, .45), bottom) + ends + face + seam, (64, 20, 64, 20))


@drawing
def pill(face=PINK, border='#ffffff', height=40, width=4):
    """A small round label: badges, counts, short titles."""
    total = height + 8
    return picture(total, height, box(0, 0, total, height, height / 2, border) + box(width, width, total - 2 * width, height - 2 * width, height / 2 - width, face),
                   (height / 2 + 2, height / 2 - 2, height / 2 + 2, height / 2 - 2))


@drawing
def balloon(face='#ffffff'):
    """Holds what somebody says; `balloon_tail` points to who it is."""
    return plate(face, '#c9cbe8', 26, 5)


@drawing
def balloon_tail(face='#ffffff'):
    """Hangs from the lower edge of a balloon, which covers its upper 5 units."""
    return picture(44, 36, f'<path d="M4 5 H40 Q34 24 14 35 Q17 19 4 5Z" fill="#c9cbe8"/><path d="M4 0 H40 Q34 19 14 30 Q17 14 4 0Z" fill="{face}"/>', pivot=(.5, 1))


@drawing
def heading(color=PINK):
    """The start of a section: a mark and a line that runs on."""
    return picture(60, 40, box(0, 4, 10, 32, 5, color) + line('M20 36.5 H58', SHADE, 3), (24, 8, 6, 8))


@drawing
def divider(color=SHADE):
    """A row of dots, to be tiled."""
    return picture(12, 6, f'<circle cx="6" cy="3" r="2.2" fill="{color}"/>')


# --- measures ---

@drawing
def gauge_back(height=20):
    return picture(height * 2, height, box(0, 0, height * 2, height, height / 2, DEEP) + box(1, 2.5, height * 2 - 2, height - 3.5, height / 2 - 2, '#232a5c'),
                   (height / 2 + 1, 0, height / 2 + 1, 0))


@drawing
def gauge(kind, height=14):
    """What fills a gauge; lies 3 units within its ground."""
    top, bottom, edge = KINDS[kind]
    return picture(height * 2, height, fall('face', top, bottom) + box(0, 0, height * 2, height, height / 2, 'url(#face)')
                   + line(f'M{height / 2} 4 H{height * 1.5}', '#fff', 2.5, 'opacity=".6"'), (height / 2 + 1, 0, height / 2 + 1, 0))


@drawing
def knob(kind='warm', size=52):
    """The handle of a slider."""
    top, bottom, edge = KINDS[kind]
    x, r = size / 2, size / 2 - 3
    return picture(size, size, fall('face', top, bottom) + f'<circle cx="{x}" cy="{x + 3}" r="{r}" fill="{edge}"/><circle cx="{x}" cy="{x - 1}" r="{r}" fill="{PAPER}"/>'
                   f'<circle cx="{x}" cy="{x - 1}" r="{r - 6}" fill="url(#face)"/>' + line(f'M{x - 5} {x - 6} V{x + 4} M{x + 5} {x - 6} V{x + 4}', '#fff', 3.5, 'opacity=".85"'))


@drawing
def scroll_bar(color='#9aa0d8', width=12):
    return picture(width, width * 2, box(0, 0, width, width * 2, width / 2, color), (0, width / 2 + 1, 0, width / 2 + 1))


@drawing
def dot(face='#ffffff', size=18, ring=''):
    """Tells pages apart."""
    return picture(size, size, f'<circle cx="{size / 2}" cy="{size / 2}" r="{size / 2 - 2}" fill="{face}"' + (f' stroke="{ring}" stroke-width="3"' if ring else '') + '/>')


# --- choices ---

@drawing
def check_box(size=48):
    return picture(size, size, box(1, 1, size - 2, size - 2, 13, '#a9a3c9') + box(4, 4, size - 8, size - 8, 10, '#ffffff') + box(4, 4, size - 8, 5, 3, INK, 'opacity=".1"'))


@drawing
def check_mark(size=48):
    return picture(size, size, box(1, 1, size - 2, size - 2, 13, '#38a072') + box(4, 4, size - 8, size - 8, 10, MINT) + line('M14 25 L21.500 32.500 L35 16.500', '#fff', 6))


@drawing
def radio(state='off', size=48):
    x = size / 2
    core = f'<circle cx="{x}" cy="{x}" r="11" fill="{PINK}"/><circle cx="{x - 3.5}" cy="{x - 4}" r="3" fill="#fff" opacity=".7"/>' if state == 'on' else ''
    rim = '' if state == 'on' else f'<circle cx="{x}" cy="{x}" r="{x - 1}" fill="#a9a3c9"/><circle cx="{x}" cy="{x}" r="{x - 4}" fill="#fff"/>'
    return picture(size, size, rim + core)


@drawing
def switch(state='off'):
    """The ground of an on-off switch; `knob` slides on it."""
    top, bottom, edge = KINDS['mint' if state == 'on' else 'off']
    return picture(96, 48, box(0, 0, 96, 48, 24, edge) + box(3, 5, 90, 40, 20, bottom))


# --- marks ---

@drawing
def rarity(state='on', size=32):
    """A star of a card's rank."""
    x = size / 2
    if state == 'off':
        return picture(size, size, star(x, x + 1, x - 1, '#cfcadd') + star(x, x + 1, x - 5.5, '#e6e3ee'))
    return picture(size, size, fall('face', '#ffe991', '#ffb92e') + star(x, x + 1, x - 1, '#c97a12') + star(x, x + .5, x - 4, 'url(#face)')
                   + line(f'M{x - 4} {x - 2} L{x - 1} {x - 6}', '#fff', 2, 'opacity=".8"'))


@drawing
def count(size=64):
    """The round ground of a number that tells how much is waiting."""
    x, r = size / 2, size * .36
    return picture(size, size, fall('face', '#ff7d76', '#f0384f') + f'<circle cx="{x}" cy="{x + 2}" r="{r + 3.5}" fill="{INK}" opacity=".25"/><circle cx="{x}" cy="{x}" r="{r + 3.5}" fill="#fff"/>'
                   f'<circle cx="{x}" cy="{x}" r="{r}" fill="url(#face)"/>' + line(f'M{x - r * .5:.1f} {x - r * .6:.1f} Q{x - r * .1:.1f} {x - r * .86:.1f} {x + r * .3:.1f} {x - r * .74:.1f}', '#fff', 3, 'opacity=".6"'))


@drawing
def word(text, kind='pink', width=84):
    """A small banner with one word: NEW, MAX …"""
    top, bottom, edge = KINDS[kind]
    return picture(width, 36, fall('face', top, bottom) + f'<g transform="rotate(-5 {width / 2} 18)">' + box(2, 4, width - 4, 28, 10, '#fff') + box(5, 7, width - 10, 22, 7.5, 'url(#face)')
                   + writing(width / 2, 25.5, text, 20, '#fff') + '</g>')


@drawing
def waiting(size=96):
    """Turns while something is on its way."""
    x = size / 2
    spots = []
    for i in range(8):
        angle = math.radians(i * 45)
        spots.append(f'<circle cx="{x + 34 * math.cos(angle):.1f}" cy="{x + 34 * math.sin(angle):.1f}" r="{4 + i * .7:.1f}" fill="{mix("#ffffff", WARM, i / 7)}" opacity="{.25 + i * .107:.2f}"/>')
    return picture(size, size, ''.join(spots))


@drawing
def unknown(width=150, height=200):
    """Stands for a picture that is not there."""
    return picture(width, height, fall('face', '#5a62ae', '#3a4189') + box(0, 0, width, height, 18, '#c9cbe8') + box(6, 6, width - 12, height - 12, 13, 'url(#face)')
                   + ''.join(star(width / 2 + a, height / 2 + b, c, '#6c74c0') for a, b, c in ((-44, -66, 12), (42, -50, 8), (-36, 60, 9), (46, 66, 13)))
                   + writing(width / 2, height / 2 + 34, '?', 96, '#fff'))


@drawing
def plain(color, size=8):
    return picture(size, size, f'<path d="M0 0 H{size} V{size} H0Z" fill="{color}"/>')


@drawing
def digit(text, size=24, face='#ffffff', rim=''):
    """A sign of a number, as wide as the others of its kind."""
    text, rim_width = str(text), size * .16 if rim else 0
    width, height, foot = size * (.34 if text in '.,' else .62) + rim_width, size * 1.04 + rim_width, size * .86 + rim_width / 2
    edge = writing(width / 2, foot, text, size, rim, f'stroke="{rim}" stroke-width="{rim_width:g}" stroke-linejoin="round"') if rim else ''
    return picture(round(width * 2) / 2, round(height), edge + writing(width / 2, foot, text, size, face))


# --- light, for particles and behind prizes ---

@drawing
def glow(size=64, color='#ffffff'):
    x = size / 2
    return picture(size, size, f'<radialGradient id="glow"><stop offset="0" stop-color="{color}"/><stop offset=".3" stop-color="{color}" stop-opacity=".6"/>'
                   f'<stop offset="1" stop-color="{color}" stop-opacity="0"/></radialGradient><circle cx="{x}" cy="{x}" r="{x}" fill="url(#glow)"/>')


@drawing
def spark(size=48):
    """A star of light with four long rays."""
    x = size / 2
    return picture(size, size, f'<path d="M{x} 0 Q{x + 2.5} {x - 2.5} {size} {x} Q{x + 2.5} {x + 2.5} {x} {size} Q{x - 2.5} {x + 2.5} 0 {x} Q{x - 2.5} {x - 2.5} {x} 0Z" fill="#fff"/>')


@drawing
def rays(size=256, count=12):
    """Turns slowly behind something precious."""
    x, wedge = size / 2, math.pi / count / 2
    beams = ''.join('M{0} {0} L{1:.1f} {2:.1f} L{3:.1f} {4:.1f}Z'.format(x, *(x + x * f(a + b) for b in (-wedge, wedge) for f in (math.cos, math.sin)))
                    for a in (2 * math.pi * i / count for i in range(count)))
    return picture(size, size, f'<radialGradient id="fade" gradientUnits="userSpaceOnUse" cx="{x}" cy="{x}" r="{x}"><stop offset=".1" stop-color="#fff" stop-opacity=".9"/>'
                   f'<stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient><path d="{beams}" fill="url(#fade)"/>')


@drawing
def confetti(size=20):
    return picture(size, size, box(3, 5, size - 6, size - 10, 2, '#ffffff'))
