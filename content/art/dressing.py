"""The fitting room, and the pages where a character is chosen and grows: stage, tabs, buttons and the signs of the five bonuses."""
from .controls import KINDS, block, round_button
from .glyphs import SIGNS
from .look import *

BROWN = '#6b4100'
# sign, kind of button, name
BONUSES = {'HP': ('Heart', 'mint', 'HP'), 'ATK': ('Music', 'red', '歌唱力'), 'DEF': ('Shield', 'blue', '防御力'), 'GP': ('Coin', 'warm', 'GP'),
           'EXP': ('Star', 'violet', '経験値')}
TONES = KINDS | {'red': ('#ff9c96', '#ff6d6d', '#cc4550'), 'blue': ('#8fd0fa', '#58b6f3', '#3585c4')}


def sign(name, x, y, size, color='#ffffff'):
    return placed(SIGNS[name](color), x - size / 2, y - size / 2, size / 48)


def rimmed(x, y, text, size, rim):
    return writing(x, y, text, size, rim, f'stroke="{rim}" stroke-width="{size * .26:g}" stroke-linejoin="round"') + writing(x, y, text, size, '#fff')


# --- stages ---

@drawing
def podium():
    """She stands 60 above its middle."""
    def tier(y, across, down, height, top, side):
        return ellipse(200, y + height, across, down, side) + box(200 - across, y, across * 2, height, 0, side) + ellipse(200, y, across, down, top)
    lamps = ''.join(circle(200 + 138 * math.sin(a * .33), 76 + 30 * math.cos(a * .33), 4.5, '#fff6cf') for a in range(-4, 5))
    return picture(400, 240, ellipse(200, 112, 196, 44, DEEP, 'opacity=".22"') + tier(86, 176, 40, 14, WARM_LIGHT, WARM_DARK)
                   + tier(60, 146, 32, 26, PAPER, '#e8558a') + lamps + ellipse(200, 60, 126, 25, 'none', f'stroke="{SHADE}" stroke-width="3"'), scale=1.5)


@drawing
def fitting_room():
    """A mirror with lamps on a round carpet; she stands 62 above its lower edge."""
    arch = 'M50 330 V160 A130 130 0 0 1 310 160 V330Z'
    spots = [(180 - 130 * math.cos(i * math.pi / 8), 160 - 130 * math.sin(i * math.pi / 8)) for i in range(9)] + [(x, y) for x in (50, 310) for y in (212, 264)]
    lamps = ''.join(circle(x, y, 15, '#fff', 'opacity=".3"') + circle(x, y, 8, '#fffbe6') for x, y in spots)
    shine = within(shape(arch, '#000'), shape('M20 220 L230 10 H280 L20 270Z M20 295 L305 10 H320 L20 310Z', '#fff', more='opacity=".4"'))
    carpet = (ellipse(180, 342, 176, 36, '#b8325e') + ellipse(180, 335, 176, 36, '#f0608d') + ellipse(180, 335, 156, 28, PAPER)
              + ellipse(180, 335, 143, 23, 'none', f'stroke="{PINK}" stroke-width="3" stroke-dasharray="8 7"'))
    return picture(360, 400, fall('glass', '#cdeefc', '#f3e9ff') + shape(arch, 'url(#glass)') + shine + line(arch, WARM_DARK, 24) + line(arch, WARM, 17)
                   + lamps + carpet, scale=1.5)


# --- to press ---

@drawing
def side_arrow(way):
    """Way: 1 to the right, -1 to the left."""
    outline = 'M-10 -25 L15 0 L-10 25'
    arrow = placed(line(outline, INK, 26, 'opacity=".25"'), 0, 4) + line(outline, '#fff', 26) + line(outline, 'url(#face)', 15)
    return picture(72, 96, fall('face', WARM_LIGHT, '#ffb92e') + f'<g transform="translate(36 46) scale({way} 1)">{arrow}</g>', scale=1.5)


@drawing
def word_button(text, kind, width, height=80, icon=''):
    color = {'warm': BROWN, 'off': '#8e8a9e'}.get(kind, '#ffffff')
    middle, x = (height - 6) / 2, width / 2 + (20 if icon else 0)
    words = rimmed(x, middle + 11, text, 30, KINDS[kind][2]) if color == '#ffffff' else writing(x, middle + 11, text, 30, color)
    return picture(width, height, block(width, height, middle, kind) + words + (sign(icon, x - len(text) * 15 - 28, middle + 1, 38, color) if icon else ''), scale=1.5)


@drawing
def large_round_button():
    return round_button('warm', 132) | {'scale': 1.5}


@drawing
def look_switch(kind):
    return picture(84, 84, round_button(kind)['body'] + sign('Exchange', 42, 39, 44), scale=1.5)


@drawing
def part_tab(part, state):
    hand = shape('M-9 14 L-16 2 Q-15 -3 -10 1 L-8 3 V-12 Q-5.5 -15 -3.5 -12 V-15 Q-1 -18 1.5 -15 V-13 Q4 -16 6.5 -13 V-9 Q9 -12 11 -9 V6 Q11 11 8 14Z', '{0}', 2)
    text, mark = {'head': ('あたま', sign('Crown', 0, 0, 36, '{0}')), 'body': ('ふく', sign('Costume', 0, 0, 36, '{0}')), 'ItemR': ('右手', hand),
                  'ItemL': ('左手', f'<g transform="scale(-1 1)">{hand}</g>')}[part]
    outline = 'M0 72 V28 A20 20 0 0 1 20 8 H130 A20 20 0 0 1 150 28 V72Z'
    if state == 'on':
        body = shape(outline, PAPER) + box(20, 13, 110, 5, 2.5, WARM)
    else:
        body = shape(outline, '#b9bde8') + line('M20 14.5 H130', '#fff', 3, 'opacity=".5"') + box(0, 67, 150, 5, 0, INK, 'opacity=".14"')
    left = 75 - (len(text) * 24 + 42) / 2
    return picture(150, 72, body + placed(mark.replace('{0}', PINK if state == 'on' else DUSK), left + 18, 43)
                   + writing(left + 42 + len(text) * 12, 52, text, 24, INK if state == 'on' else DUSK), scale=1.5)


@drawing
def chosen_ring():
    """Around the face of her who is in view."""
    return picture(96, 96, circle(48, 48, 42, 'none', 'stroke="#fff" stroke-width="10"') + circle(48, 48, 42, 'none', f'stroke="{WARM}" stroke-width="6"')
                   + circle(78, 78, 17, '#fff') + circle(78, 78, 14, MINT) + line('M71 78 L76 83.5 L85 73', '#fff', 4.5), scale=1.5)


@drawing
def leader_tag():
    return picture(92, 30, box(0, 0, 92, 30, 15, '#fff') + box(2.5, 2.5, 87, 25, 12.5, PINK) + writing(46, 21.5, 'リーダー', 17, '#fff'), scale=1.5)


# --- ranks ---

@drawing
def bonus_icon(bonus, size):
    name, kind, _ = BONUSES[bonus]
    top, bottom, edge = TONES[kind]
    face = circle(24, 25, 23, edge) + circle(24, 23, 22, 'url(#face)') + sign(name, 24, 23, 29)
    return picture(size, size, fall('face', top, bottom) + placed(face, scale=size / 48), scale=1.5)


@drawing
def bonus_button(bonus, state):
    """State: "grey" while a material lacks, "plus" when it can be raised, "max" when it has been."""
    name, kind, text = BONUSES[bonus]
    top, bottom, edge = TONES[{'grey': 'off', 'max': 'paper'}.get(state, kind)]
    body = (fall('face', top, bottom) + box(4, 16, 104, 100, 24, edge) + box(4, 10, 104, 100, 24, '#fff') + box(8, 14, 96, 92, 20, 'url(#face)')
            + sign(name, 56, 47, 48, TONES[kind][1] if state == 'max' else '#ffffff'))
    if state == 'max':
        body += writing(56, 96, text, 22, INK) + box(52, 0, 60, 26, 13, '#fff') + box(54.5, 2.5, 55, 21, 10.5, PINK) + writing(82, 19, 'MAX', 16, '#fff')
    else:
        body += rimmed(56, 96, text, 22, dark(edge, .25))
    if state == 'plus':
        body += circle(94, 18, 18, '#fff') + circle(94, 18, 15, PINK) + line('M87 18 H101 M94 11 V25', '#fff', 5)
    return picture(112, 116, body, scale=1.5)


@drawing
def rank_medal():
    """Its number stands 8 above its middle."""
    tails = ''.join(shape(f'M{70 + s * 8} 100 L{70 + s * 16} 154 L{70 + s * 30} 140 L{70 + s * 48} 146 L{70 + s * 36} 92Z', '#cf4778', 4) for s in (-1, 1))
    return picture(140, 160, fall('face', WARM_LIGHT, '#ffb92e') + tails + star(70, 69, 66, WARM_DARK, points=14, depth=.86)
                   + star(70, 65, 66, 'url(#face)', points=14, depth=.86) + circle(70, 65, 47, '#fff') + circle(70, 65, 43, NIGHT)
                   + writing(70, 46, 'RANK', 17, WARM_LIGHT), scale=1.5)


@drawing
def rise_arrow():
    return picture(32, 28, shape('M4 10 H16 V4 L28 14 L16 24 V18 H4Z', '#b9b2d6', 3), scale=1.5)
