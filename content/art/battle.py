"""What a card battle shows around its cards and enemies: timing circles, statuses, gauges and the countdown."""
from . import glyphs
from .controls import block, stretched
from .sparkle import *
from .tables import bundled
from .telops import GOLD, IN_WORLD, RED, SKY, lettering

# --- timing circles ---

RING_RADIUS = 78
# Degrees to both sides of the top, in the colours of the words that a stop there earns.
ZONES = ((90, '#3fbdf0'), (45, '#4fd08e'), (20, WARM))
SYMBOLS = {'Star': (STAR, WARM), 'Note': (NOTE, CYAN), 'Heart': (HEART, PINK)}


def on_ring(degrees, radius=RING_RADIUS):
    return f'{radius * math.sin(math.radians(degrees)):.2f} {-radius * math.cos(math.radians(degrees)):.2f}'


def arc(start, end, color, width, more=''):
    return (f'<path d="M{on_ring(start)} A{RING_RADIUS} {RING_RADIUS} 0 0 1 {on_ring(end)}" fill="none" stroke="{color}" '
            f'stroke-width="{width:g}" {more}/>')


@drawing
def timing_circle(number):
    def ring(color, width):
        return circle(0, 0, RING_RADIUS, 'none', f'stroke="{color}" stroke-width="{width}"')
    crown = on_ring(-20, 96), on_ring(20, 96), on_ring(20, 60), on_ring(-20, 60)
    best = shape('M{} A96 96 0 0 1 {} L{} A60 60 0 0 0 {}Z'.format(*crown), 'url(#best)', more='stroke="#fff" stroke-width="4" stroke-linejoin="round"')
    return around(fall('best', LEMON, '#ffb52e') + circle(0, 0, RING_RADIUS, DEEP, 'opacity=".72"') + ring(PAPER, 26) + ring('#474c8f', 20)
                  + ''.join(arc(-reach, reach, color, 20) for reach, color in ZONES) + best
                  + shape('M-12 -118 H12 L0 -103Z', WHITE, 9) + shape('M-12 -118 H12 L0 -103Z', '#ffb52e', 3)
                  + lettering(str(number), 62, SKY, y=2), 100, 126)


@drawing
def circle_trail():
    """The tail of the symbol, which stands at the top and runs clockwise."""
    return around(''.join(arc(-4 * i - 4.3, -4 * i, WHITE, 20 - i * .75, f'opacity="{.95 * (1 - i / 22) ** 1.4:.2f}"') for i in range(22)), 92)


@drawing
def circle_symbol(name, size):
    path, color = SYMBOLS[name]
    sign = charm(path, color, 1)
    body = placed(sign['body'], -sign['width'] / 2, -sign['height'] / 2)
    return around(circle(0, 0, size / 2, dark(color, .45)) + circle(0, 0, size / 2 - 3, WHITE)
                  + placed(body, scale=size * .92 / sign['width']), size // 2 + 1)


# --- statuses ---

SKULL = glyphs.cut(glyphs.all_of(glyphs.disc(24, 21, 16), glyphs.slab(15, 28, 18, 14, 4)), glyphs.disc(17, 22, 4.6), glyphs.disc(31, 22, 4.6),
                   glyphs.path('M21 42 V36 M27 42 V36', 2))
FLAKE = glyphs.all_of(*(glyphs.moved(glyphs.path('M24 5 V43 M18 8 L24 14 L30 8 M18 40 L24 34 L30 40', 4), turn=turn) for turn in (0, 60, 120)))
STATUS_SIGNS = glyphs.SIGNS | {
    'Skull': SKULL,
    'Flake': FLAKE,
    'Bubbles': glyphs.all_of(glyphs.disc(19, 29, 12), glyphs.disc(36, 16, 7), glyphs.disc(19, 9, 4.5), glyphs.disc(38, 35, 4)),
    'Shut': glyphs.path('M6 19 Q24 36 42 19 M12 26 L8 33 M24 29 V38 M36 26 L40 33', 5),
    'Spiral': glyphs.path('M24 24 Q29 21 29 27 Q28 33 21 31 Q14 28 17 20 Q21 11 31 15 Q41 21 37 31 Q32 42 19 40 Q8 36 7 25', 4.5),
}
STATUS_MARKS = {
    'up': lambda: shape('M0 -7 L7 1 H3 V7 H-3 V1 H-7Z', INK, 4) + shape('M0 -7 L7 1 H3 V7 H-3 V1 H-7Z', LEMON),
    'down': lambda: placed(shape('M0 -7 L7 1 H3 V7 H-3 V1 H-7Z', INK, 4) + shape('M0 -7 L7 1 H3 V7 H-3 V1 H-7Z', '#bff0ff'), turn=180),
    'cross': lambda: line('M-5 -5 L5 5 M5 -5 L-5 5', WHITE, 7) + line('M-5 -5 L5 5 M5 -5 L-5 5', '#f0384e', 3.5),
    'guard': lambda: shape('M0 -7 Q3 -5 6 -5 Q7 4 0 8 Q-7 4 -6 -5 Q-3 -5 0 -7Z', INK, 4) + shape('M0 -7 Q3 -5 6 -5 Q7 4 0 8 Q-7 4 -6 -5 Q-3 -5 0 -7Z', LEMON),
}


@drawing
def status_icon(sign, color, mark=''):
    """What helps its bearer is warm or green, what harms him cold or violet."""
    shift = 2 if mark else 0
    return picture(32, 32, fall('face', light(color, .2), dark(color, .15)) + box(0, 0, 32, 32, 9, WHITE) + box(2, 2, 28, 28, 7, 'url(#face)')
                   + placed(STATUS_SIGNS[sign](WHITE), 4 - shift, 4 - shift, .5) + (placed(STATUS_MARKS[mark](), 23, 23) if mark else ''))


# --- around the enemies ---

@drawing
def skill_pip(state):
    gem = 'M12 3 L19 10 L12 17 L5 10Z'
    lit = shape(gem, '#ff8a3c', 1) + shape('M12 5 L16 9 H8Z', LEMON)
    return picture(24, 20, shape(gem, PAPER, 5) + (lit if state == 'on' else shape(gem, DEEP, 1)))


@drawing
def anger():
    """An enemy that attacks in this turn."""
    return around(star(0, 0, 33, WHITE, points=9, depth=.72) + star(0, 0, 28, '#f0384e', points=9, depth=.72)
                  + line('M0 -13 V3', WHITE, 8) + circle(0, 13.5, 4.5, WHITE), 35)


@drawing
def target_ring():
    corner = 'M-34 -88 A94 94 0 0 1 34 -88'
    def marks(color, width):
        return ''.join(placed(line(corner, color, width) + shape('M-8 -90 H8 L0 -74Z', color, width - 3), turn=turn) for turn in (45, 135, 225, 315))
    return around(marks(WHITE, 13) + marks('#f0384e', 7), 100)


@drawing
def battle_hurt():
    """Flares up at the sides of the screen when the party is hit."""
    stops = ''.join(f'<stop offset="{at}" stop-color="#ff2a4d" stop-opacity="{share}"/>'
                    for at, share in ((0, .9), (.1, .5), (.3, .12), (.7, .12), (.9, .5), (1, .9)))
    return picture(160, 8, f'<linearGradient id="hurt">{stops}</linearGradient>' + box(0, 0, 160, 8, 0, 'url(#hurt)'))


# --- on the cards ---

@drawing
def deck_badge(text, color):
    return picture(80, 24, box(0, 0, 80, 24, 12, WHITE) + box(2, 2, 76, 20, 10, color) + writing(40, 17.5, text, 15, WHITE))


@drawing
def card_aura():
    """Behind a card whose skill is ready."""
    return around('<filter id="soft" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="5"/></filter>'
                  + box(-63, -81, 126, 162, 18, '#ffb52e', 'filter="url(#soft)"') + box(-59, -77, 118, 154, 15, LEMON), 78, 96)


@drawing
def skill_ready():
    return around(lettering('SKILL', 26, GOLD), 50, 18)


# --- the window of the costume's skills ---

@drawing
def skill_row():
    return stretched(64, 70, 22, block(64, 70, 22, 'violet'))


@drawing
def close_button():
    return picture(76, 82, block(76, 82, 38, 'calm') + placed(glyphs.CROSS(INK), 14, 14))


# --- the countdown ---

SECONDS_TO_SET = 5  # after each card


def countdown():
    def number(n):
        return sprite(around(lettering(str(n), 60, RED if n <= 2 else SKY), 40), name=f'Digit{n}', active=n == SECONDS_TO_SET, order=2)

    beats = keys(*(step for second in range(SECONDS_TO_SET) for step in ((second, 1.3, 'jump'), (second + .25, 1, 'quadOut'))))
    counting = {f'Digit{n}': {'active': keys((0, False), (SECONDS_TO_SET - n, True), (SECONDS_TO_SET - n + 1, False))
                              if n < SECONDS_TO_SET else keys((0, True), (1, False))} for n in range(1, SECONDS_TO_SET + 1)}
    bubble = group(group(sprite(around(circle(0, 0, 42, PAPER) + circle(0, 0, 37, NIGHT), 44), order=1),
                         [number(n) for n in range(1, SECONDS_TO_SET + 1)], name='Clock'), name='Bubble').obeys(
        '''<trigger name="CardSet02"/><trigger name="CardSet03"/><trigger name="CardSetHalfway"/>
           <state name="First" clip="@Count"><to state="Second" when="CardSet02"/><to state="Done"/></state>
           <state name="Second" clip="@Count"><to state="Done"/></state>
           <state name="Done" clip="@Done"/>
           <any><to state="Done" when="CardSet03"/><to state="Done" when="CardSetHalfway"/></any>''',
        Count=clip(counting | {'Clock': {'scale': beats}}, SECONDS_TO_SET, events=[(SECONDS_TO_SET, 'timeOver')]),
        Done=clip({'Clock': {'scale': '0: 0; .1: 0'}}))
    return group(group(group(group(bubble, name='Number'), name='Object', pos=(-2.55, -1.46)), name='Position_Size', scale=(IN_WORLD, IN_WORLD, 1)))


@bundled
def battle_countdown():
    kit = Kit('battle_prefabs', atlas='Countdown')
    kit.template('Countdown_Animation', countdown())
    return kit
