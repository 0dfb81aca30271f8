"""The gacha pages: banners and buttons that follow from the rows of S_GACHA, the stamp sheets, the gauge."""
import functools
import random
import re

from . import card_pictures, costumes
from .card_people import portrayed
from .controls import KINDS, block, digit
from .glyphs import glyph
from .items import item
from .look import *
from .points import point_candy
from .tables import bundled, from_table, row_of, rows

# above, below, the rim of letters
THEMES = {
    'night': ('#1c2160', '#7a4fd0', '#2a1f70'), 'sun': ('#ff8a4d', '#ffd75e', '#b8402a'), 'sky': ('#3aa4f0', '#a8ecff', '#1f5fa8'),
    'violet': ('#5a35b8', '#ff8fd0', '#40208a'), 'pink': ('#ff5f96', '#ffc9a8', '#a82860'), 'mint': ('#1fa890', '#b4f0a8', '#126a60'),
    'fire': ('#b81f3c', '#ff9a3d', '#701028'), 'gold': ('#b8700f', '#ffe07a', '#6a3a08'), 'sea': ('#1f5fc8', '#6ff0e0', '#143c8a'),
    'rainbow': ('#d04fc8', '#5fd8ff', '#56208a'), 'candy': ('#ff7fc0', '#fff0b0', '#b0347c'), 'leaf': ('#3f9f4f', '#e0f08a', '#22602e'),
}
YELL, EVENT, TICKETS = 0, 2, 5  # of GACHA_TYPE


# --- pieces ---

@functools.cache
def card_row(card_id):
    return row_of('M_CARD', CARD_ID=card_id)


@functools.cache
def card_scene(card_id):
    return card_pictures.scene(card_row(card_id))


def apart(body, name):
    """With ids of its own, so that several drawings can share a picture."""
    return re.sub(r'(id="|url\(#|href="#)', rf'\g<1>{name}', body)


def card(card_id, x, y, scale, turn=0, is_near=False, tells_rarity=True):
    seen = card_scene(card_id)
    view = card_pictures.close_up(seen) if is_near else placed(card_pictures.staged(seen), 150, -7)
    face = apart(card_pictures.framed(view, card_row(card_id).RARE, 11, tells_rarity), f'c{card_id}')
    return placed(box(-146, -188, 300, 400, 22, DEEP, 'opacity=".4"') + placed(face, -150, -200), x, y, scale, turn)


def width_of(text):
    """In letters as wide as they are high."""
    return sum(.64 if ord(letter) < 256 else 1 for letter in str(text))


def lettering(x, y, text, size, room, rim, fill='url(#letters)'):
    size = min(size, room / width_of(text))
    edge = lambda color, share: f'stroke="{color}" stroke-width="{size * share:g}" stroke-linejoin="round"'
    return (fall('letters', '#ffffff', '#ffe27a') + writing(x, y + size * .06, text, size, rim, edge(rim, .3))
            + writing(x, y, text, size, rim, edge(rim, .24)) + writing(x, y, text, size, fill))


def band(x, y, text, size, room, color=PINK):
    size = min(size, (room - 44) / width_of(text))
    half, high = width_of(text) * size / 2 + 22, size * .8
    outline = f'M{-half:g} {-high:g} H{half:g} l-10 {high:g} l10 {high:g} H{-half:g} l10 {-high:g}Z'
    return placed(placed(shape(outline, dark(color, .4), 3), 0, 3) + shape(outline, color, 3) + writing(0, size * .36, text, size, '#fff'), x, y)


def stage(theme, width, height, x, y, seed):
    """Beams and sparks around a point."""
    above, below, _ = THEMES[theme]
    chance = random.Random(seed)
    sparks = ''.join(star(chance.uniform(0, width), chance.uniform(0, height), chance.uniform(3, 11), chance.choice(('#fff', '#fff3b0')), points=4, depth=.3)
                     for _ in range(width * height // 5000))
    return (fall('stage', above, below) + box(0, 0, width, height, 0, 'url(#stage)') + rays(x, y, width, 18, '#fff', .16)
            + gradient('halo', (0, '#fff', .75), (1, '#fff', 0), way='', kind='radial') + circle(x, y, height * .7, 'url(#halo)') + sparks)


def rounded(width, height, radius, body, rim=0):
    edge = box(0, 0, width, height, radius, PAPER) if rim else ''
    return picture(width, height, edge + within(box(rim, rim, width - 2 * rim, height - 2 * rim, radius - rim, '#000'), body, 'whole'), scale=1.5)


def icon(name, x, y, size):
    body = point_candy()['body'] if name == 'Candy' else item(name)['body']
    return placed(body, x - size / 2, y - size / 2, size / 64)


def sign(name, x, y, size, color):
    drawn = glyph(name)
    return placed(re.sub(r'"(#fff|#ffffff|white)"', f'"{color}"', drawn['body']), x - size / 2, y - size / 2, size / drawn['width'])


# --- banners ---

def promise(row):
    """What the rates hold out."""
    weights = [int(word) for word in row_of('S_GACHA_RATE', RATE_ID=row.GACHA_RATE_ID).WEIGHTS.split()]
    least = next(rarity for rarity, weight in enumerate(weights) if weight) // 2
    if not least:
        return f'{"SSR" if sum(weights[6:]) else "SR"}が出ることも！'
    sure = f'{("N", "R", "SR", "SSR")[least]}以上確定'
    # A pool that lacks a rarity has other shares than the table.
    return sure if least == 3 or row.ATTRIBUTE_TYPE or row.CARD_TYPE else f'{sure} ・ SSR以上 {100 * sum(weights[6:]) / sum(weights):g}%'


def banner(row, shown):
    """The headline lies where the cards would tell their rarity."""
    rim = THEMES[row.COLOR][2]
    cards = ''.join(card(shown[i], x, y, scale, turn, tells_rarity=False)
                    for i, x, y, scale, turn in ((0, 122, 182, .54, -11), (2, 478, 182, .54, 11), (1, 300, 166, .64, 0)))
    body = (stage(row.COLOR, 600, 400, 300, 170, row.GACHA_ID) + cards + band(300, 30, row.CATCH, 25, 560)
            + lettering(300, 314, row.HEADLINE.replace('/', ''), 58, 550, rim))
    if not row.VOLTAGE:  # there the gauge lies
        body += box(110, 338, 380, 38, 19, rim, 'opacity=".85"') + writing(300, 365, promise(row), 22, '#fff')
    return rounded(600, 400, 20, body)


def pickup(row, card_id):
    rim, shown = THEMES[row.COLOR][2], card_row(card_id)
    title, _, name = shown.CARD_NAME.removeprefix('【').partition('】')
    rarity = card_pictures.METALS[(shown.RARE - 1) // 2][0] + '+' * (shown.RARE % 2 == 0)
    return rounded(600, 400, 20, placed(apart(card_scene(card_id).behind, 'far'), 300, -200, 2) + f'<g opacity=".72">{stage(row.COLOR, 600, 400, 150, 170, card_id)}</g>'
                   + card(card_id, 152, 172, .74, -5) + band(432, 52, 'PICK UP', 28, 260) + lettering(432, 148, rarity, 68, 280, rim)
                   + lettering(432, 204, title, 34, 290, rim, '#fff') + lettering(432, 264, name, 46, 290, rim, '#fff')
                   + writing(432, 308, '同じレア度の中で出やすい！', 19, '#fff', f'stroke="{rim}" stroke-width="5" paint-order="stroke" stroke-linejoin="round"'))


def menu_banner(row, shown):
    rim, (upper, lower) = THEMES[row.COLOR][2], row.HEADLINE.split('/')
    cards = card(shown[0], 404, 104, .32, -13, True) + card(shown[2], 540, 104, .32, 13, True) + card(shown[1], 472, 94, .41, 0, True)
    return rounded(600, 190, 24, stage(row.COLOR, 600, 190, 472, 95, row.GACHA_ID) + cards + lettering(180, 62, upper, 44, 310, rim)
                   + lettering(180, 120, lower, 52, 310, rim) + band(180, 156, row.CATCH, 20, 336, PINK if row.COLOR not in ('pink', 'candy', 'fire') else VIOLET), 5)


@drawing
def link_banner(theme, card_id, title, words):
    who = card_scene(card_id).people[0]
    rim = THEMES[theme][2]
    return rounded(600, 120, 20, stage(theme, 600, 120, 500, 60, card_id) + card_pictures.singers.LAMP + placed(portrayed(who), 500, 66, .56)
                   + lettering(215, 56, title, 38, 380, rim) + lettering(215, 96, words, 22, 380, rim, '#fff'), 4)


# --- buttons ---

@drawing
def draw_button(words, kind, means='', price='', width=280, is_fever=False):
    """Without a price it leaves room for the one that the page writes."""
    middle, rim = width / 2, dark(KINDS[kind][2], .3)
    body = block(width, 112, 26, kind)
    if is_fever:
        body += (gradient('fever', *((i / 4, color, 1) for i, color in enumerate(('#ff6f9f', '#ffc83d', '#5fd39b', '#49cdea', '#9a86f2'))), way='x2="1" y2="1"')
                 + box(2, 2, width - 4, 102, 24, 'url(#fever)', 'stroke="#fff" stroke-width="4"') + star(20, 20, 13, '#fff', points=4, depth=.3)
                 + star(width - 18, 52, 10, '#fff', points=4, depth=.3))
        rim = '#56208a'
    body += lettering(middle, 47, words, 34, width - 30, rim, '#fff')
    half = min(middle - 14, 100)
    body += box(middle - half, 62, half * 2, 34, 17, NIGHT, 'opacity=".82"')
    if means:
        body += icon(means, middle - half + 28, 78, 36)
    if price:
        body += writing(middle + 20 * bool(means), 88, price, min(25, (half * 2 - 64) / width_of(price)), '#fff')
    return picture(width, 112, body, scale=2)


def draw_buttons(row):
    """Name and picture of those that the row's banner shows."""
    means, unit = {YELL: ('Heart', 'pt'), EVENT: ('Candy', '個'), TICKETS: ('Ticket_Gold', '枚')}.get(row.GACHA_TYPE, ('Nozacoin', '枚'))
    is_written = row.GACHA_TYPE == 1 and row.LIMIT_TYPE == 3
    many = {YELL: '最大10回引く', EVENT: '10回引く'}.get(row.GACHA_TYPE, '10+1回引く')
    for times, words, kind, price, hidden_by in ((1, '1回引く', 'cyan', row.SINGLE_PAY_VALUE, 2), (10, many, 'pink', row.N_TIMES_PAY_VALUE, 1)):
        if row.LIMIT_TYPE == hidden_by:
            continue
        name = f'btn_{row.GACHA_ID}_{times}'
        if is_written:
            yield name, draw_button(words, kind, means, width=192)
            yield name + '_f', draw_button(words, kind, means, width=192, is_fever=True)
        elif not price:
            yield name, draw_button(words, 'mint', price='無料')
            yield name + '_used', draw_button(words, 'off', price='また明日' if row.FREE_EVERY else '引きました')
        elif row.GACHA_TYPE == YELL and times > 1:
            yield name, draw_button(words, kind, means, f'1回 {row.SINGLE_PAY_VALUE}{unit}')
        else:
            yield name, draw_button(words, kind, means, f'{"有償 " * bool(row.PURCHASE_TYPE)}{price}{unit}')


@drawing
def step_row(count, step):
    width, body = 560 / count, ''
    for i in range(count):
        color = WARM if i + 1 == step else '#6f78c4' if i + 1 > step else '#3a4288'
        arrow = f'M{i * width + 3:g} 7 h{width - 20:g} l14 17 l-14 17 h{20 - width:g} l12 -17Z'
        body += shape(arrow, color, 4) + writing((i + .5) * width + 4, 32, f'STEP{i + 1}', 22, '#6b4100' if i + 1 == step else '#fff' if i + 1 > step else '#8f97d8')
    return picture(560, 48, body, scale=2)


@from_table('S_GACHA')
def draw_pictures(row):
    for name, drawn in draw_buttons(row):
        yield 'gacha_banner', name, drawn
    if row.STEP_UP_FLAG:
        yield 'gacha', f'step_{row.STEP_MAX_COUNT}_{row.STEP_NO + 1}', step_row(row.STEP_MAX_COUNT, row.STEP_NO + 1)
    if not row.HEADLINE:
        return
    shown = [int(word) for word in row.SHOWN.split()]
    yield 'gacha_banner', f'banner_{row.GACHA_ID}', banner(row, shown)
    for word in str(row.PICKUP).split():
        yield 'gacha_banner', f'pickup_{row.GACHA_ID}_{word}', pickup(row, int(word))
    if row.GACHA_ID == row.PAGE_ID:
        yield 'gacha_menu', f'menu_{row.GACHA_ID}', menu_banner(row, shown)


# --- around the banner ---

@drawing
def banner_frame(has_time=0):
    plate = box(130, 411, 352, 30, 15, DEEP, 'opacity=".7"') if has_time else line('M150 426 H462', '#6f78c4', 4, 'stroke-dasharray="0 14"')
    return picture(612, 452, fall('metal', '#fff3b0', WARM_DARK) + box(5, 5, 602, 402, 21, 'none', 'stroke="url(#metal)" stroke-width="6"') + plate, scale=1.5)


@drawing
def label_button(words, width=120, height=72, face=48, kind='calm'):
    """Its face may be lower than what takes the touch."""
    return picture(width, height, placed(block(width - 4, face, 18, kind) + writing(width / 2 - 2, face / 2 + 5, words, 21 if face < 60 else 25, INK), 2, (height - face) / 2), scale=2)


@drawing
def sign_button(name, kind='pink', words='', size=72):
    _, face, edge = KINDS[kind]
    body = line('M36 34 V38', '#fff', 58) + circle(36, 38, 26.5, edge) + circle(36, 34, 26.5, face)
    if words:
        return picture(72, 72, body + sign(name, 36, 27, 28, '#fff') + writing(36, 52, words, 12, '#fff'), scale=size / 36)
    return picture(72, 72, body + sign(name, 36, 34, 34, '#fff'), scale=2)


@drawing
def scroll_arrow():
    return picture(64, 36, shape('M12 8 H52 L32 28Z', NIGHT, 12) + shape('M12 8 H52 L32 28Z', '#fff', 5), scale=2)


@drawing
def note_pill(words):
    return picture(180, 30, box(8, 2, 164, 26, 13, NIGHT, 'stroke="#b9c0f0" stroke-width="1.5"') + writing(90, 21, words, 16, '#fff'), scale=2)


@drawing
def voltage(part):
    if part == 'fill':
        colors = (CYAN, MINT, WARM, PINK)
        return picture(396, 24, gradient('rise', *((i / 3, color, 1) for i, color in enumerate(colors)), way='x2="1" y2="0"') + box(0, 0, 396, 24, 12, 'url(#rise)')
                       + line('M12 6 H384', '#fff', 3, 'opacity=".55"'), scale=2)
    if part == 'back':
        return picture(560, 44, box(1, 1, 558, 42, 21, NIGHT) + box(150, 10, 396, 24, 12, DEEP), scale=2)
    return picture(560, 44, box(1.5, 1.5, 557, 41, 20.5, 'none', f'stroke="{WARM}" stroke-width="3"') + sign('Music', 26, 22, 24, WARM)
                   + writing(92, 29, 'ボルテージ', 20, WARM_LIGHT), scale=2)


# --- stamp sheets ---

@drawing
def stamp_sheet(words=''):
    holes = ''.join(circle(x, 12, 4, '#e9c9a0') for x in range(40, 540, 32))
    return picture(560, 590, box(0, 6, 560, 584, 28, '#cf4778') + box(0, 0, 560, 584, 28, PINK) + box(8, 8, 544, 568, 21, PAPER) + placed(holes, 0, 6)
                   + box(24, 84, 512, 482, 18, '#fdeccf', 'stroke="#ffb3cb" stroke-width="3" stroke-dasharray="9 7"')
                   + star(46, 52, 18, WARM) + star(514, 52, 18, WARM) + (writing(280, 64, words, 32, '#cf4778') if words else ''), scale=1.5)


@drawing
def sheet_title(words):
    """The page puts the number into the gap."""
    return picture(400, 64, writing(128, 42, words, min(30, 250 / width_of(words)), '#cf4778') + writing(342, 42, '枚目', 28, '#cf4778'), scale=2)


@drawing
def sheet_digit(number):
    return picture(26, 42, writing(13, 34, number, 38, '#e0457b'), scale=2)


@drawing
def sheet_mark(kind):
    if kind == 'empty':
        return picture(150, 150, box(6, 6, 138, 138, 20, '#f6dfba') + star(75, 77, 26, '#fdeccf'), scale=1.5)
    if kind == 'get':
        return picture(176, 176, box(14, 14, 148, 148, 24, 'none', f'stroke="{WARM}" stroke-width="10"') + star(16, 20, 15, WARM, points=4, depth=.3)
                       + star(162, 150, 13, WARM, points=4, depth=.3) + placed(lettering(0, 0, 'GET!', 46, 150, '#cf2f68'), 88, 50, 1, -9), scale=2)
    ring = circle(0, 0, 60, '#fff', 'opacity=".6"') + circle(0, 0, 60, 'none', 'stroke="#e8365f" stroke-width="7"') + circle(0, 0, 50, 'none', 'stroke="#e8365f" stroke-width="2"')
    return picture(140, 140, placed(ring + star(0, -15, 27, '#e8365f') + writing(0, 34, 'GET', 27, '#e8365f'), 70, 70, 1, -14), scale=2)


@drawing
def sheet_complete():
    return picture(600, 300, placed(band(0, 62, 'シート完成！', 34, 400) + lettering(0, 16, 'COMPLETE!', 88, 540, '#cf2f68'), 300, 150, 1, -6), scale=2)


def sheet_cell(goods, is_main):
    kind, number, count = re.fullmatch(r'(\w+?)(?::(\d+))?(?:\*(\d+))?', goods).groups()
    number = int(number or 0)
    if kind == 'item':
        known = row_of('S_ITEM', KIND=kind, ITEM_ID=number)
    if kind == 'card':
        drawn = card(number, 75, 73, .3, 0, True)
    elif kind == 'costume':
        drawn = placed(costumes.icon(row_of('M_AVATAR_ITEM', AVATAR_ITEM_ID=number), False)['body'], 29, 13, .85)
    elif kind == 'item' and isinstance(known.ASSET_NAME, int):  # it stands in the card list
        spirit = card_row(known.ASSET_NAME)
        drawn = placed(card_pictures.framed(placed(card_pictures.spirit(spirit), 150), spirit.RARE, 11), 30, 13, .3)
    else:
        drawn = icon(known.ASSET_NAME if kind == 'item' else {'coin': 'Nozacoin', 'paidCoin': 'Nozacoin', 'gold': 'Coin', 'yell': 'Heart'}[kind], 75, 68, 92)
    body = box(4, 8, 142, 140, 20, WARM_DARK if is_main else '#d9c9ae') + box(4, 4, 142, 140, 20, '#fff3b0' if is_main else '#fff') + drawn
    if count or kind == 'paidCoin':
        body += lettering(75, 134, f'{"有償" * (kind == "paidCoin")}×{int(count or 1):,}', 25, 126, INK, '#fff')
    return picture(150, 150, body + (star(22, 22, 21, '#fff') + star(22, 22, 17, PINK)) * is_main, scale=1.5)


@bundled
def sheet_cells():
    cells = {}
    for row in rows('S_GACHA_SHEET'):
        cells[row.GOODS] = cells.get(row.GOODS) or row.SKIP_TARGET == 1
    for goods, is_main in cells.items():
        yield 'gacha', 'sheet_' + re.sub('[:*]', '_', goods), sheet_cell(goods, is_main)
    for number in range(10):
        yield 'gacha', f'sheetNo_{number}', sheet_digit(number)


# --- what a draw does to the gauge ---

@drawing
def shining_present(name):
    return picture(200, 200, gradient('halo', (0, '#fff', .9), (1, '#fff3b0', 0), way='', kind='radial') + circle(100, 100, 100, 'url(#halo)') + icon(name, 100, 98, 150), scale=2)


@drawing
def headline(words, rim='#56208a'):
    return picture(600, 130, lettering(300, 92, words.replace('_', ' '), 80, 560, rim), scale=2)


@bundled
def voltage_show():
    """The counter's digits, and the presents' places for each number of them."""
    yield 'gacha_animation', 'ZT_SP_Nozafes.atlas', {f'number_{number}': digit(number, 96, '#fff3b0', '#cf2f68') for number in range(10)}
    states = ''
    for count in range(1, 5):
        tracks = ''
        for i in range(4):
            x, at = (i - (count - 1) / 2) * 1.5, .25 + i * .25
            tracks += (f'<active of="{i + 1:02}">0: false</active>' if i >= count else
                       f'<pos of="{i + 1:02}">0: {x:g} 8; {at:g}: {x:g} 8; {at + .45:g}: {x:g} -0.4 quadIn; {at + .65:g}: {x:g} 0.2 quadOut; {at + .85:g}: {x:g} -0.4 quadIn</pos>'
                       f'<scale of="{i + 1:02}">0: 0.5; 2: 0.5; 2.15: 0.72 quadOut; 2.4: 0.56 quadInOut</scale>')
        yield 'gacha_animation', f'ItemGet_{count}.anim', (f'<clip length="3.5">{tracks}<rotation of="Rays">0: 0; 3.5: -90</rotation>'
                                                          '<scale of="Full">0: 0; 0.3: 0.58 quadOut; 0.45: 0.5</scale>'
                                                          '<scale of="Fever">0: 0; 2: 0; 2.2: 0.6 quadOut; 2.35: 0.5</scale></clip>')
        states += f'<state name="Presents{count}" clip="ItemGet_{count}"/>'
    ways = ''.join(f'<to state="Presents{count}" when="cardNum above {count - 1}"/>' for count in (4, 3, 2, 1))
    yield 'gacha_animation', 'ItemGet.animator', f'<animator><int name="cardNum"/><state name="Wait">{ways}</state>{states}</animator>'
