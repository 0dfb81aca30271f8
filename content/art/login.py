"""The login sheets. Their rewards are painted from S_LOGIN_REWARD; the windows lay numbers and stamps over the same cells."""
import random

from .brand import mascot
from .figures import figure
from .items import item
from .look import *
from .tables import bundled, rows

SHARP = 2
SIGNS = {'coin': 'Nozacoin', 'paidCoin': 'Nozacoin', 'gold': 'Coin', 'yell': 'Heart', 'stamina': 'Potion_Green', 'item:800': 'Medal',
         'item:701': 'Ticket', 'item:702': 'Ticket_Gold', 'item:760': 'Ticket_Blue'}


def sharp(width, height, body, **more):
    return picture(width, height, body, scale=SHARP, **more)


def rimmed(x, y, text, size, fill, rim):
    return writing(x, y, text, size, 'none', f'stroke="{rim}" stroke-width="{size * .24:g}" stroke-linejoin="round"') + writing(x, y, text, size, fill)


def days(sheet):
    """For each day its goods, as sign and count."""
    return [[(SIGNS[name], int(count or 1)) for name, _, count in (good.strip().partition('*') for good in row.GOODS.split(','))]
            for row in rows('S_LOGIN_REWARD') if row.SHEET == sheet]


def cell(x, y, width, height, goods, color, lit, head, size):
    body = box(x, y + 3, width, height, 16, WARM_DARK if lit else SHADE) + box(x, y, width, height, 16, '#fff3c4' if lit else '#ffffff')
    inside = rays(width / 2, height * .55, width, 12, '#ffffff', .8) if lit else ''
    body += placed(within(box(0, 0, width, height, 16, '#000'), inside + box(0, 0, width, head, 0, WARM_DARK if lit else color), f'cell{x}_{y}'), x, y)
    body += writing(x + width / 2 + 8, y + head * .76, '日目', head * .58, '#fff')
    for i, (sign, count) in enumerate(goods):
        middle = x + width * (i + .5) / len(goods)
        body += placed(item(sign)['body'], middle - size / 2, y + head + (height - head - size) * .16, size / 64)
        body += writing(middle, y + height - size * .14, f'×{count:,}', max(size * .29, 15), INK)
    return body


def seven_days(sheet, color, today):
    """Four days above, three below, the last one twice as wide."""
    return sharp(560, 340, ''.join(cell(17 + i % 4 * 134, 17 + i // 4 * 158, 258 if i == 6 else 124, 148, goods, color, i + 1 == today, 32, 76)
                                   for i, goods in enumerate(days(sheet))))


def thirty_days():
    return sharp(560, 560, box(0, 0, 560, 560, 24, PAPER) + ''.join(
        cell(13 + i % 6 * 90, 12 + i // 6 * 108, 84, 100, goods, PINK if i % 6 == 5 else VIOLET, False, 24, 50) for i, goods in enumerate(days('pass'))))


def poster(above, below, rim, title='', words='', guest=''):
    """What a sheet lies on."""
    chance = random.Random(title)
    scene = fall('air', above, below) + box(0, 0, 620, 1040, 0, 'url(#air)') + rays(310, 110, 1100, 22, '#ffffff', .1)
    for _ in range(46):
        spark = star(chance.uniform(16, 604), chance.uniform(16, 1024), chance.uniform(3, 9), WARM_LIGHT, chance.uniform(0, 72))
        scene += f'<g opacity=".3">{spark}</g>'  # words stand on them
    if guest:
        scene += placed(figure(guest, 'wave', 'laugh'), 516, 268, .78)
    scene += rimmed(310, 112, title, 60, '#fff', rim) + rimmed(310, 164, words, 26, '#fff', rim)
    return picture(620, 1040, box(0, 0, 620, 1040, 40, PAPER) + within(box(6, 6, 608, 1028, 34, '#000'), scene), scale=1.5)


def stamp(color):
    face = circle(-11, 0, 3.6, '#fff') + circle(11, 0, 3.6, '#fff') + line('M-7 9 Q0 16 7 9', '#fff', 3.4)
    ring = circle(0, 0, 50, '#ffffff', f'fill-opacity=".72" stroke="{color}" stroke-width="6"')
    ring += circle(0, 0, 42, 'none', f'stroke="{color}" stroke-width="2.4" stroke-dasharray="1 6" stroke-linecap="round"')
    return sharp(110, 110, placed(ring + star(0, 2, 38, color, depth=.6) + face, 55, 55, turn=-12))


def guide(mood, sparks):
    return sharp(160, 160, mascot(mood)['body'] + ''.join(star(x, y, 9, PINK, points=4) for x, y in sparks))


@bundled
def login_sheets():
    yield 'uiparts02', 'background', poster(NIGHT, DUSK, DEEP)
    yield 'uiparts02', 'login_title', sharp(560, 100, star(30, 52, 24, WARM) + star(530, 52, 24, WARM) + rimmed(280, 72, 'ログインボーナス', 54, '#fff', '#cf4778'))
    yield 'uiparts02', 'sheet_bonus_title', sharp(400, 48, box(0, 0, 400, 48, 24, WARM) + writing(200, 33, '今月の累計ボーナス', 25, '#6b4100'))
    yield 'uiparts02', 'login_sheet_bg', picture(560, 310, box(0, 0, 560, 310, 24, PAPER))
    yield 'uiparts02', 'LoginBonus_Stamp', stamp('#ff4f87')
    for day in range(1, 8):
        yield 'uiparts02', f'login_sheet_{day}', seven_days('week', VIOLET, day)

    for sheet, color, look in (('rookie', '#35b9da', ('#49b8ea', '#a6e9dc', '#2468b4', 'はじめてボーナス', '旅のはじめの7日間、毎日プレゼント！', 'Noza')),
                               ('comeback', PINK, ('#ff8fb0', '#ffd9a0', '#cf4778', 'おかえりボーナス', 'また会えたお祝いに、7日間プレゼント！', 'Nirel'))):
        bundle = f'{sheet}_bonus'
        yield bundle, 'background', poster(*look)
        yield bundle, 'LoginBonus_Stamp', stamp('#ff4f87')
        yield bundle, 'Zurerer_Happy', guide('joy', ())
        yield bundle, 'Zurerer_Fan', guide('smile', ((14, 36), (146, 140), (150, 52)))
        for day in range(1, 8):
            yield bundle, f'sheet_{day}', seven_days(sheet, color, day)

    yield 'payment_login_bonus', 'background', poster(DEEP, '#7a5fd0', '#b9770e', 'ほしぞらパス', '30日間、毎日ごほうび')
    yield 'payment_login_bonus', 'sheet', thirty_days()
    yield 'payment_login_bonus', 'Zantrapass_Stamp_on', stamp('#f0a010')
    yield 'payment_login_bonus', 'Zantrapass_Stamp_off', sharp(110, 110, circle(55, 55, 50, 'none', f'stroke="{CALM_DARK}" stroke-width="2" stroke-dasharray="2 8" opacity=".5"'))
