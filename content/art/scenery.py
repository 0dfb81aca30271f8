"""The night sky over the islands, and what stands in it."""
import random

from .look import *


def stars(width, height, count, seed=7):
    chance, out = random.Random(seed), []
    for i in range(count):
        x, y = chance.uniform(0, width), chance.uniform(0, height)
        fade = 1 - .7 * y / height
        if i % 11 == 0:
            out.append(f'<g opacity="{.6 + .4 * fade:.2f}">{star(x, y, chance.uniform(5, 8), "#fff3b8", chance.uniform(-110, -70))}</g>')
        else:
            out.append(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{chance.choice((1, 1.4, 2, 2.6))}" fill="#fff" opacity="{chance.uniform(.3, .9) * fade:.2f}"/>')
    return ''.join(out)


def cloud(x, y, scale, opacity):
    return (f'<path d="M0 0 Q-4 -22 20 -24 Q30 -46 58 -38 Q78 -58 104 -38 Q132 -42 136 -20 Q158 -18 156 0Z" transform="translate({x} {y}) scale({scale})" fill="#8d84d8" opacity="{opacity}"/>')


def island(x, y, scale, grass='#57b59a', rock='#6a5aa8', top=''):
    """A piece of land that floats."""
    return (f'<g transform="translate({x} {y}) scale({scale})"><path d="M-92 6 Q-70 34 -48 40 Q-40 70 -14 84 Q-2 104 10 82 Q36 72 44 44 Q74 34 92 6Z" fill="{rock}"/>'
            f'<path d="M10 82 Q36 72 44 44 Q74 34 92 6 L20 12Z" fill="{dark(rock, .25)}"/><path d="M-98 0 Q-92 -18 -56 -18 Q-20 -32 16 -22 Q70 -24 98 0 Q94 18 72 14 Q60 28 44 16 Q24 30 6 17 Q-14 30 -32 16 Q-52 28 -66 14 Q-94 18 -98 0Z" fill="{grass}"/>'
            f'<path d="M-84 -4 Q-60 -14 -30 -15 Q10 -24 60 -14" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".25"/>{top}</g>')


def tree(x, y, scale=1, leaf='#6fd39a'):
    return (f'<g transform="translate({x} {y}) scale({scale})">' + box(-4, -22, 8, 24, 3, '#8a5a3a') + f'<circle cx="0" cy="-38" r="22" fill="{dark(leaf, .15)}"/><circle cx="-4" cy="-42" r="19" fill="{leaf}"/>'
            + line('M-16 -48 Q-12 -56 -4 -57', '#fff', 4, 'opacity=".4"') + '</g>')


def house(x, y, scale=1, roof='#ff6f9f'):
    return (f'<g transform="translate({x} {y}) scale({scale})">' + box(-20, -28, 40, 30, 3, PAPER) + f'<path d="M-28 -26 L0 -52 L28 -26Z" fill="{roof}" stroke="{roof}" stroke-width="5" stroke-linejoin="round"/>'
            + box(-6, -16, 12, 18, 5, '#8a5a3a') + '<circle cx="12" cy="-14" r="4.500" fill="#ffd766"/></g>')


def lighthouse(x, y, scale=1):
    return (f'<g transform="translate({x} {y}) scale({scale})"><linearGradient id="beam" x1="1" x2="0"><stop offset="0" stop-color="#fff3b0" stop-opacity=".55"/><stop offset="1" stop-color="#fff3b0" stop-opacity="0"/></linearGradient><path d="M0 -64 L-150 -104 L-150 -36Z" fill="url(#beam)"/><path d="M-12 0 L-8 -56 H8 L12 0Z" fill="{PAPER}"/><path d="M-11 -14 L-10 -28 H10 L11 -14Z M-9 -42 L-8 -54 H8 L9 -42Z" fill="#ff6f6f"/>'
            + box(-9, -70, 18, 15, 3, '#ffe58f') + '<path d="M-13 -68 L0 -82 L13 -68Z" fill="#ff6f6f" stroke="#ff6f6f" stroke-width="3" stroke-linejoin="round"/></g>')


def heaven(width, height):
    """The sky alone: darker above, with a milky way across and the moon in the upper right of the middle 640 x 1136."""
    x, y = width / 2 + 178, height / 2 - 420
    return (f'<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="{DEEP}"/><stop offset=".5" stop-color="{NIGHT}"/><stop offset=".8" stop-color="{DUSK}"/>'
            f'<stop offset="1" stop-color="#8a5fb0"/></linearGradient><linearGradient id="milk" x1=".2" y1=".1" x2=".75" y2=".62"><stop offset=".3" stop-color="#7a72d8" stop-opacity="0"/>'
            f'<stop offset=".5" stop-color="#7a72d8" stop-opacity=".3"/><stop offset=".7" stop-color="#7a72d8" stop-opacity="0"/></linearGradient>'
            f'<radialGradient id="halo"><stop offset=".3" stop-color="#a9a2f0" stop-opacity=".4"/><stop offset="1" stop-color="#a9a2f0" stop-opacity="0"/></radialGradient>'
            f'<rect width="{width}" height="{height}" fill="url(#sky)"/><rect width="{width}" height="{height}" fill="url(#milk)"/>{stars(width, height * .85, int(width * height / 7000))}'
            f'<circle cx="{x}" cy="{y}" r="170" fill="url(#halo)"/><path d="M{x + 14} {y - 62} A64 64 0 1 0 {x + 62} {y + 22} A54 54 0 0 1 {x + 14} {y - 62}Z" fill="#fff3c9"/>'
            f'<circle cx="{x - 30}" cy="{y + 6}" r="8" fill="#f3dfa2"/><circle cx="{x - 8}" cy="{y + 38}" r="5.500" fill="#f3dfa2"/><circle cx="{x - 38}" cy="{y - 18}" r="4" fill="#f3dfa2"/>')


# Pictures that fill the screen are larger than the 640 x 1136 that is always seen: taller phones and tablets show more of them.

@drawing
def night_sky(width=860, height=1430, scale=1.5):
    """Stars, the moon, and clouds toward the bottom."""
    clouds = ''.join(cloud(width * x, height * y, k, o) for x, y, k, o in
                     ((-.02, .7, 1.3, .16), (.6, .77, 1.7, .16), (.14, .85, 2.2, .2), (.72, .92, 2.4, .22), (-.12, .97, 2.6, .24), (.4, 1.01, 2.6, .24)))
    return picture(width, height, heaven(width, height) + clouds, scale=scale)


@drawing
def islands(width=860, height=1430, scale=1.5):
    """The home of the cast: a green hill among floating islands."""
    far = (island(106, 470, .72, '#4a9c94', '#5a4a9c', tree(-40, -14, .8) + house(20, -16, .9, CYAN)) + island(556, 400, .8, '#4a9c94', '#5a4a9c', lighthouse(30, -18, .9) + tree(-44, -14, .7))
           + island(300, 330, .4, '#437f92', '#51459a', tree(0, -16, 1)))
    flowers = ''.join(f'<circle cx="{x}" cy="{y}" r="5" fill="{c}"/><circle cx="{x}" cy="{y}" r="2" fill="#fff9d6"/>' for x, y, c in
                      ((150, 1010, PINK), (176, 1030, '#fff'), (470, 1000, '#fff'), (500, 1026, WARM), (60, 1060, WARM), (585, 1068, PINK), (300, 1090, '#fff'), (-40, 1120, PINK), (690, 1130, '#fff')))
    tufts = ''.join(line(f'M{x - 8} {y} Q{x - 7} {y - 9} {x - 11} {y - 14} M{x} {y} V{y - 17} M{x + 8} {y} Q{x + 7} {y - 9} {x + 11} {y - 14}', '#3f9c84', 4) for x, y in ((230, 1000), (430, 1052), (110, 1096), (545, 1120), (350, 1140)))
    near = ('<path d="M-140 1060 C60 800 580 790 780 1050 V1600 H-140Z" fill="#3d8f86"/><path d="M-140 1110 C70 850 570 840 780 1100 V1600 H-140Z" fill="#57b59a"/>'
            + house(496, 918, 1.35) + tree(66, 966, 1.8) + tree(596, 966, 2, '#8fdc9c') + line('M176 938 Q250 906 340 903', '#fff', 7, 'opacity=".18"') + tufts + flowers)
    return picture(width, height, f'{heaven(width, height)}<g transform="translate({(width - 640) / 2} {(height - 1136) / 2})">{cloud(-60, 560, 1.4, .2)}{cloud(430, 600, 1.6, .22)}{far}{cloud(120, 700, 2, .2)}<g transform="translate(0 -170)">{near}</g></g>', scale=scale)
