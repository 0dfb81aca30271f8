"""What the screens of cards lay around and on top of them: backs, marks, frames, and the pictures of the menu."""
from .cards import ATTRIBUTES
from .controls import KINDS
from .figures import figure
from .glyphs import SIGNS
from .look import *

WIDE, HIGH = 108, 144


def sign(name, x, y, size, color='#fff'):
    return placed(SIGNS[name](color), x - size / 2, y - size / 2, size / 48)


def sized(body, width, scale=1):
    """Something drawn as large as a cell, in another width."""
    return picture(width, round(width * HIGH / WIDE), placed(body, scale=width / WIDE), scale=scale)


@drawing
def card_back(width=WIDE, mark='', scale=1):
    """A card face down; with a mark, one that is still a secret."""
    stars = ''.join(star(x, y, r, '#6c74c0') for x, y, r in ((24, 26, 7), (84, 34, 5), (28, 114, 5), (82, 118, 8)))
    middle = writing(54, 92, mark, 56, '#8f97dc') if mark else circle(54, 72, 25, 'none', 'stroke="#8f97dc" stroke-width="3"') + star(54, 73, 17, '#8f97dc')
    return sized(fall('face', '#414894', '#2b3273') + box(0, 0, WIDE, HIGH, 13, '#6c74c0') + box(3.5, 3.5, WIDE - 7, HIGH - 7, 10, 'url(#face)')
                 + stars + middle, width, scale)


@drawing
def card_slot(width=WIDE, face='#12173a', line_color='#8f97dc', mark='Card', scale=2):
    """Where a card could lie."""
    seam = f'stroke="{line_color}" stroke-width="3" stroke-dasharray="9 7" stroke-linecap="round"'
    return sized(box(1, 1, WIDE - 2, HIGH - 2, 13, face, 'opacity=".45"') + box(3, 3, WIDE - 6, HIGH - 6, 11, 'none', seam)
                 + (sign(mark, 54, 72, 40, line_color) if mark in SIGNS else ''), width, scale)


@drawing
def card_remove():
    """Takes the card out of a deck's slot."""
    return sized(box(0, 0, WIDE, HIGH, 13, CALM_DARK) + box(0, 0, WIDE, HIGH - 5, 13, CALM) + circle(54, 54, 28, PINK)
                 + sign('Minus', 54, 54, 36) + writing(54, 118, 'はずす', 23, INK), WIDE)


@drawing
def card_frame(kind='warm', number=1, width=WIDE):
    """Around a chosen card, with a corner for its number. Without one it leaves the rarity's letter free."""
    _, color, edge = KINDS[kind]
    if not number:
        return sized(box(2, 2, WIDE - 4, HIGH - 4, 6, 'none', f'stroke="{color}" stroke-width="4"'), width, 2)
    return sized(box(0, 0, WIDE, HIGH, 8, color, 'opacity=".3"')
                 + box(3.5, 3.5, WIDE - 7, HIGH - 7, 4.5, 'none', f'stroke="{color}" stroke-width="7"')
                 + box(8, 8, WIDE - 16, HIGH - 16, 7, 'none', 'stroke="#fff" stroke-width="2"')
                 + shape('M0 110 H20 Q34 110 34 124 V144 H8 Q0 144 0 136Z', edge)
                 + circle(54, 50, 20, '#fff') + circle(54, 50, 17, color) + sign('Check', 54, 50, 24), width, 2)


@drawing
def card_tag(text, kind='pink', width=60, height=25):
    """A word on a card's corner."""
    top, bottom, edge = KINDS[kind]
    size = min(height * .6, (width - 10) / (len(text) * (.72 if text.isascii() else 1)))
    return picture(width, height, box(0, 0, width, height, height / 2.6, '#fff') + box(2, 2, width - 4, height - 4, height / 2.6 - 2, edge)
                   + writing(width / 2, height / 2 + size * .37, text, size, '#fff'), scale=3)


@drawing
def card_badge(text, kind='warm'):
    """A small burst that says why a card counts more."""
    _, color, edge = KINDS[kind]
    return picture(35, 35, star(17.5, 17.5, 18, '#fff', points=10, depth=.85) + star(17.5, 17.5, 15.5, edge, points=10, depth=.85)
                   + writing(17.5, 22, text, 12, '#fff'), scale=3)


@drawing
def card_favorite(size=48, scale=1):
    return picture(size, size, placed(circle(20, 25, 15, '#fff') + circle(20, 25, 12.5, PINK) + sign('Heart', 20, 25.5, 18)
                                      if size <= 48 else circle(24, 24, 23, '#fff') + circle(24, 24, 20, PINK) + sign('Heart', 24, 25, 28),
                                      scale=size / 48), scale=scale)


@drawing
def filter_ring(size=96):
    """Around a face that a filter lets through."""
    middle = size / 2
    return picture(size, size, circle(middle, middle, middle - 4, 'none', f'stroke="{WARM}" stroke-width="7"')
                   + circle(size - 16, size - 16, 16, '#fff') + circle(size - 16, size - 16, 13, '#38a072') + sign('Check', size - 16, size - 16, 19))


@drawing
def round_sign(name, color=VIOLET, size=88):
    middle = size / 2
    face = sign(name, middle, middle, size * .58) if name in SIGNS else writing(middle, middle + size * .17, name, size * .46, '#fff')
    return picture(size, size, fall('face', light(color, .3), color) + circle(middle, middle, middle, '#fff')
                   + circle(middle, middle, middle - 4, 'url(#face)') + face)


@drawing
def menu_figure(name, pose, mood):
    """Looks over the band of a menu's tile."""
    return picture(150, 150, circle(75, 84, 64, '#fff', 'opacity=".3"') + placed(figure(name, pose, mood), 75, 79, .62))


@drawing
def hand_card(name, attribute, pose='wave', mood='smile'):
    """A card that stands for all cards."""
    above, below, bright, *_ = ATTRIBUTES[attribute]
    scene = fall('air', above, below) + box(0, 0, WIDE, HIGH, 0, 'url(#air)') + rays(54, 70, 140, 12, bright, .45) + placed(figure(name, pose, mood), 54, 72, .56)
    return sized(box(0, 0, WIDE, HIGH, 13, '#d9c9ae') + box(0, 0, WIDE, HIGH - 3, 13, '#fff')
                 + within(box(6, 6, WIDE - 12, HIGH - 15, 8, '#000'), scene), 117)
