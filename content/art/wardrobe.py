"""What lies around the costumes: materials, the marks on cells, the portraits of the six, and the curtain of the stage."""
from . import items
from .avatars import *
from .costumes import ICON

# plain, silver, gold, rainbow: face, shade, ground
GRADES = [('#d9a273', '#a66f45', '#f6e7d5'), ('#cfd8ee', '#8793bd', '#e9eeff'), (WARM, WARM_DARK, '#fff1c2'), ('#ff9dd2', '#a06be0', '#f3e2ff')]
RAINBOW = gradient('rainbow', *((i / 4, color, 1) for i, color in enumerate(('#ff8fb5', WARM, MINT, CYAN, VIOLET))), way='x2="1" y2="1"')


def scissors(face, shade):
    half = shape('M32 36 L17 6 Q26 8 37 32Z', '#eef2ff', 2) + line('M18 7 L32 36 L37 43', '#9aa6cc', 2.5)
    half += circle(43, 50, 8.5, 'none', f'stroke="{shade}" stroke-width="7"') + circle(43, 49, 8.5, 'none', f'stroke="{face}" stroke-width="5"')
    return half + f'<g transform="translate(64 0) scale(-1 1)">{half}</g>' + circle(32, 33, 3.5, shade)


def soul(face, shade):
    flame = 'M34 4 Q34 16 46 24 Q56 32 52 45 Q47 59 32 59 Q14 59 12 42 Q11 31 20 22 Q21 29 25 30 Q22 14 34 4Z'
    return shape(flame, shade, 3) + placed(shape(flame, face), 3.2, 3, .9) + note(33, 42, 13, '#fff')


@drawing
def material(grade, kind):
    """Both from 1: scissors, thread, magic stone, shining stone, soul."""
    face, shade, ground = GRADES[grade - 1]
    body = (scissors(face, shade), items.thread(face), items.shard(face), items.gem(face), soul(face, shade))[kind - 1]
    plate = RAINBOW + box(0, 0, 96, 96, 18, 'url(#rainbow)' if grade == 4 else shade) + box(5, 5, 86, 86, 14, ground)
    return picture(96, 96, plate + placed(body, 12, 8, 1.12) + ''.join(star(48 + 14 * (i - (grade - 1) / 2), 83, 7, shade) for i in range(grade)), scale=1.5)


@drawing
def rank_note(kind, is_double=0):
    """What a character's rank asks for; kind from 1."""
    color = (MINT, '#ff6d6d', '#58b6f3', WARM, VIOLET)[kind - 1]
    sign = (note(35, 51, 21, '#fff') + note(60, 42, 21, '#fff')) if is_double else note(48, 46, 30, '#fff')
    ball = star(48, 51, 44, dark(color), points=8, depth=.8) + star(48, 47, 44, color, points=8, depth=.8) if is_double else circle(48, 51, 41, dark(color)) + circle(48, 47, 41, color)
    return picture(96, 96, ball + sign + items.gleam('M19 38 Q22 24 34 18'), scale=1.5)


@drawing
def costume_cell(kind, scale=1.5):
    """In the place of an icon: "secret", "empty", or over it "chosen"."""
    width, height = ICON
    if kind == 'chosen':
        body = (box(3.5, 3.5, width - 7, height - 7, 10.5, 'none', f'stroke="{PINK}" stroke-width="7"')
                + box(8, 8, width - 16, height - 16, 8, 'none', 'stroke="#fff" stroke-width="3"')
                + box(0, 114, 30, 30, 12, PINK))
    elif kind == 'empty':
        body = (box(2, 2, width - 4, height - 4, 13, '#f3e8d5', 'stroke="#dccdb2" stroke-width="4" stroke-dasharray="10 7"')
                + line('M47 56 A7 7 0 1 1 54 63 V69 L24 90 H84 L54 69', '#cdbc9d', 5))
    else:
        body = box(0, 0, width, height, 14, DUSK) + box(5, 5, width - 10, height - 10, 10, NIGHT) + placed(dress(DUSK, DUSK), 54, 4, .62) + writing(54, 92, '?', 44, CALM_DARK)
    return picture(width, height, body, scale=scale)


@drawing
def padlock(scale=1.5):
    return picture(48, 48, circle(24, 24, 23, '#fff') + circle(24, 24, 20, DUSK) + line('M17 23 V19 A7 7 0 0 1 31 19 V23', '#fff', 4)
                   + box(13, 22, 22, 16, 4, WARM) + circle(24, 29, 3, DUSK), scale=scale)


@drawing
def cell_word(text, color, scale=1.5):
    return picture(60, 25, box(0, 0, 60, 25, 12.5, '#fff') + box(2, 2, 56, 21, 10.5, color) + writing(30, 18.5, text, 15, '#fff'), scale=scale)


@drawing
def character_tile(name):
    """Her portrait where one of the six is chosen."""
    c = CAST[name]
    inner = box(5, 5, 130, 130, 18, light(c.hair, .55))
    person = circle(70, 66, 52, light(c.hair, .75)) + placed(CLOTHES[name](c) + portrait(name, 'smile'), 70, 70, .62)
    return picture(140, 140, box(0, 0, 140, 140, 22, '#fff') + inner + within(inner, person), scale=1.5)


@drawing
def curtain_half():
    """The left one."""
    pleats = ''.join(box(x, 0, 50, 520, 25, 'url(#pleat)') for x in range(0, 300, 50))
    stars = ''.join(star(25 + 50 * (i % 6), 110 + 90 * (i // 6) + 40 * (i % 2), 11, WARM_LIGHT) for i in range(24))
    cloth = gradient('pleat', (0, '#b8325e', 1), (.45, '#f0608d', 1), (1, '#c93a68', 1), way='x2="1" y2="0"')
    return picture(300, 520, cloth + box(0, 0, 300, 495, 0, '#b8325e') + pleats + stars + box(0, 470, 300, 12, 0, WARM))


@drawing
def curtain_top():
    swags = ''.join(ellipse(x, 20, 66, 50, WARM) + ellipse(x, 14, 64, 48, '#c93a68') for x in range(70, 600, 125))
    return picture(640, 76, within(box(0, 10, 640, 66, 0, '#000'), swags) + box(0, 0, 640, 18, 9, WARM_DARK) + box(0, 0, 640, 13, 6.5, WARM))
