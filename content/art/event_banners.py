"""The pictures of the events, the banners above them, and the small icons that tell what a quest holds."""
import random

from . import noises
from .figures import figure
from .isles import balloon, cupcake, lollipop, pudding
from .items import item
from .sky_map import halo, inlaid, lettering
from .sparkle import *
from .tables import bundled, drawing_of, from_table, rows

WIDTH, HEIGHT = 600, 170
WEEKDAYS = ('#f0604c', '#8a72e0', '#f07a3c', '#38a4e8', '#3cb878', '#e8a020', '#b0764c')  # from Sunday


def noise(name, attribute, mood='Sulk'):
    """Standing still on the origin."""
    one = noises.shapes[name](noises.COLORS[attribute - 1])
    def limbs(front):
        return ''.join(placed(f'<g transform="scale({-1 if limb.mirrored else 1} 1)">{inlaid(limb.image)}</g>', *limb.at)
                       for limb in one.limbs if limb.front == front)
    x, y, size, temper = one.face
    return limbs(False) + inlaid(one.body) + placed(inlaid(noises.face(mood, temper)), x, y, size) + limbs(True)


def thing(name, x, y, size=1., turn=0):
    return placed(inlaid(item(name)), x, y, size, turn)


def person(name, x, pose='cheer', mood='laugh', size=.62):
    return placed(figure(name, pose, mood), x, 88, size)


def flags():
    return line('M0 2 Q300 40 600 2', WHITE, 2) + ''.join(
        shape(f'M{x - 11} {y:.0f} h22 l-11 20Z', GAY[i % 5], 2) for i, x in enumerate(range(20, 600, 31)) for y in [21 - (x - 300) ** 2 / 4740])


def spotlights(*colors):
    return ''.join(shape(f'M{360 + i * 110} -10 L{330 + i * 50} 175 h170Z', color, more='opacity=".28"') for i, color in enumerate(colors))


def carnival(event):
    return '#ff7fb4', '#ffc98f', 'ストーリーと交換所', (
        flags() + placed(balloon(CYAN), 570, 84, .36) + placed(lollipop(VIOLET), 392, 168, .8, -12) + person('Vyx', 478) + placed(cupcake(), 556, 168, .62))


def gold_day(event):
    chance, color = random.Random(event.DAY_TYPE), WEEKDAYS[event.DAY_TYPE]
    rain = ''.join(thing('Coin', 380 + i * 24, chance.uniform(16, 120), chance.uniform(.35, .6), chance.uniform(-30, 30)) for i in range(9))
    heap = ''.join(thing('Coin', x, y, .8) for y, start, count in ((140, 402, 5), (162, 384, 7)) for x in range(start, start + count * 34, 34))
    return color, light(color, .45), '曜日クエスト', rain + person(('Noza', 'Sadia', 'Vyx', 'Juv', 'Nirel', 'Noza', 'Borun')[event.DAY_TYPE], 476, mood='shining') + heap


def contest(event):
    return '#3050c8', '#58c8f0', 'スコアアタック', (
        spotlights(LEMON, WHITE, PINK) + placed(noise('horn', 4, 'Shout'), 548, 150, .5) + person('Noza', 440, 'wave') + thing('Crown', 548, 36, .8, 14)
        + placed(inlaid(NOTES[0]), 372, 96, .5, -14))


def treasure_hunt(event):
    return '#12a08c', '#a8e878', 'スペシャル', (
        person('Nirel', 528, 'point', 'shining') + thing('Chest_Open', 420, 116, 1.7, -6)
        + thing('Nozacoin', 392, 46, .6, -16) + thing('Gem_Blue', 436, 30, .55, 12) + thing('Gem_Green', 352, 136, .5, -20))


def giant(event):
    return '#38184c', '#e0483c', 'レイドボス', (
        placed(shape(BOLT, LEMON, 2), 366, 48, 1.1, -10) + placed(shape(BOLT, LEMON, 2), 574, 40, .8, 20) + placed(noise('dragon', 1, 'Shout'), 474, 196, .56))


def tower(event):
    tiers = ''.join(placed(solid(f'M{-w} -36 H{w} V0 H{-w}Z', color, 6, 4, line(f'M{-w} -34' + ' q8 16 16 0' * (w // 8 + 1), WHITE, 8)), 446, y)
                    for w, y, color in ((72, 172, '#c08050'), (56, 134, '#ff9dbd'), (40, 96, '#ffd970')))
    return '#6a58d8', '#f5a8d8', 'ステップアップ', tiers + placed(pudding(), 446, 54, .36) + star(446, 20, 13, LEMON) + person('Borun', 548, 'fight', 'determined', .5)


def concert(event):
    curtain = ''.join(ellipse(x, 0, 34, 15, '#a01c48') + line(f'M{x - 30} 7 Q{x} 23 {x + 30} 7', WARM, 2.5) for x in range(30, 600, 60))
    return '#701c58', '#e8608c', 'デッキ制限', spotlights(LEMON, CYAN, LEMON) + curtain + person('Juv', 432, 'wave', 'wink', .56) + person('Noza', 532, size=.56)


def vault(event):
    door = solid('M-66 90 V0 A66 66 0 0 1 66 0 V90Z', '#8a92b8', 7, 4) + solid('M-50 90 V0 A50 50 0 0 1 50 0 V90Z', '#b9804f', 5, 3, line('M-18 -50 V90 M18 -50 V90', '#8a5a3a', 3))
    keyhole = solid(oval(0, 14, 24), WARM, 5, 3) + circle(0, 8, 7, INK) + shape('M0 8 L-7 28 H7Z', INK)
    return '#1c2c64', '#4888b8', 'カギあけ', placed(door + keyhole, 500, 84) + halo('key', 404, 84, 70, 70, LEMON, .8) + thing('Key', 404, 84, 1.5, -10)


def kettle_tale(event):
    kettle = (line('M-36 -62 Q0 -122 36 -62', INK, 8) + solid('M-44 -34 L-80 -66 L-68 -74 L-34 -56Z', '#8fd0e8', 6, 2)
              + solid('M-36 -68 H36 Q66 -30 52 0 H-52 Q-66 -30 -36 -68Z', '#8fd0e8', 7, 8) + ellipse(0, -68, 32, 7, INK)
              + pair(circle(18, -36, 5, INK) + ellipse(32, -24, 8, 5, PINK)) + line('M-7 -18 Q0 -26 7 -18', INK, 4))
    return '#e88838', '#ffe0a0', 'エピソード', placed(kettle, 424, 152, .9) + lettering(462, 48, '?', 40, WHITE, '#a85a20') + person('Sadia', 530, 'think', 'calm', .58)


# By the kind of event: two colours, a word for the kind, and the scene.
SCENES = {1: gold_day, 2: contest, 4: carnival, 5: treasure_hunt, 6: giant, 7: tower, 8: concert, 9: vault, 10: kettle_tale}


def framed(width, height, deep, bright, body):
    chance = random.Random(deep)
    air = (gradient('air', (0, deep, 1), (1, bright, 1), way='x2="1" y2=".5"') + box(0, 0, width, height, 0, 'url(#air)') + rays(width * .79, height * .55, width, 14, WHITE, .13)
           + halo('light', width * .79, height * .55, 150, 130, WHITE, .5)
           + ''.join(star(chance.uniform(10, width), chance.uniform(8, height), chance.uniform(3, 7), light(bright, .5)) for _ in range(18)))
    return (box(0, 4, width, height - 4, 24, dark(deep, .6)) + box(0, 0, width, height - 4, 24, PAPER)
            + within(box(4, 4, width - 8, height - 12, 20, '#000'), air + body, 'frame'))


def from_left(x, y, text, size, fill, rim):
    return lettering(x, y, text, size, fill, rim).replace('"middle"', '"start"')


@from_table('M_EVENT')
def event_banner(event):
    deep, bright, kind, scene = SCENES[event.EVENT_TYPE](event)
    rim = dark(deep, .62)
    tag = box(18, 14, len(kind) * 16 + 22, 25, 12.5, PAPER) + writing(29 + len(kind) * 8, 32.5, kind, 16, dark(deep, .3))
    words = from_left(20, 94, event.TITLE, min(44, 350 / len(event.TITLE)), WHITE, rim)  # its page tells the rest above the banner
    yield event.RESOURCES_IMG_PATH, event.RESOURCES_IMG_FILE_NAME, picture(WIDTH, HEIGHT, framed(WIDTH, HEIGHT, deep, bright, scene + tag + words), scale=1.7)


@bundled
def quest_banners():
    """The row shows the middle 120 of their height."""
    for name, deep, bright, title, words, scene in (
            ('events', PINK, WARM, 'イベント開催中！', '毎日ちがうクエスト', placed(lollipop(CYAN), 440, 130, .7, -14) + placed(figure('Vyx', 'wave', 'laugh'), 524, 66, .5)),
            ('exchange', '#8a62e0', '#ffa8d0', 'イベント交換所', 'キャンディと交換', thing('Present', 450, 62, 1.3, -10) + thing('Ticket_Gold', 532, 56, 1.2, 14)),
            ('missions', '#2090c8', '#80e8c8', 'ミッションに挑戦', 'コインをもらおう', thing('Medal', 450, 58, 1.2, -10) + placed(figure('Juv', 'cheer', 'smile'), 530, 66, .5))):
        rim = dark(deep, .62)
        body = scene + from_left(26, 52, title, 44, WHITE, rim) + from_left(28, 97, words, 38, LEMON, rim)
        yield 'banner', f'quest_banner_{name}', picture(640, 140, placed(framed(600, 116, deep, bright, body), 20, 12), scale=1.5)


@bundled
def quest_contents():
    def icon(body):
        return picture(80, 80, body, scale=1.6)
    for enemy in rows('S_ENEMY'):
        left, top, right, bottom = drawing_of(enemy, noises.shapes, 'noises.py')(WHITE).bounds()
        size = 78 / max(right - left, bottom - top)
        for attribute, word in enumerate(('red', 'blue', 'green', 'yellow', 'black'), 1):
            drawn = placed(noise(enemy.SHAPE, attribute), 40 - (left + right) / 2 * size, 79 - bottom * size, size)
            yield 'questselect', f'quest_enemy_{enemy.SHAPE}_{word}', icon(drawn)
    for kind, name in (('gold', 'Coin'), ('coin', 'Nozacoin'), ('yell', 'Heart'), ('item', 'Potion_Red'), ('material', 'Shard_Blue'), ('point', 'Cake')):
        yield 'questselect', f'quest_drop_{kind}', icon(thing(name, 40, 40, 1.1))
    for kind, sign, color in (('card', 'Card', CYAN), ('costume', 'Costume', VIOLET)):
        yield 'questselect', f'quest_drop_{kind}', icon(placed(inlaid(badge(sign, color)), 40, 40, .64))
