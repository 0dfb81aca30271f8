"""The pictures of the cards. A row of S_CARD_PICTURE tells a card's scene (see the remarks there); its rarity adds light and frame."""
import dataclasses
import re

from .card_people import CAST, DRESSES, HATS, MOODS, POSES, WINGS, Person, drawn_thing, portrayed
from .card_places import AIRS, HOURS, PLACES, scenery_of
from .card_things import *
from .tables import FaultAt, from_table, row_of

WIDTH, HEIGHT = 300, 400
COLORS = {'red': RED, 'orange': '#ff9a4d', 'yellow': WARM, 'lime': '#a8dc6a', 'green': '#4fb884', 'mint': '#a8ecd0', 'sky': '#a8dcff', 'cyan': CYAN,
          'blue': '#4f7df0', 'navy': '#3a4498', 'violet': VIOLET, 'lilac': '#d8c8ff', 'plum': '#8a3f9c', 'pink': PINK, 'rose': '#ffb8d4', 'wine': '#b8305c',
          'white': '#ffffff', 'cream': '#fff0cc', 'sand': '#dcc08a', 'brown': '#a8744a', 'black': COAL, '': ''}
TINTS = {1: '#ff7a5c', 2: '#4fb4f0', 3: '#58c99a', 4: '#ffc94a', 5: '#9a70e8'}  # of the attributes
# Two rarities share a name and a metal; the second has a plus and ornaments.
METALS = (('N', ('#e8b88a', '#b87c50', '#d9a070'), '#7a4a2c'), ('R', ('#f4f8ff', '#a0aed8', '#e4ecff', '#8e9cc8'), '#4f5a94'),
          ('SR', ('#fff3b0', '#f0b030', '#ffe890', '#d9901f', '#ffdf70'), '#96560c'), ('SSR', ('#ff9cc8', '#ffe070', '#8ff0c0', '#7fd4ff', '#c0a0ff', '#ff9cc8'), '#7a3aa8'))
WORD = re.compile(r'(?P<mark>[LRM]:|[!^])?(?P<name>\w*)(?:\.(?P<color>\w+))?(?:@(?P<at>[-\d.,]+))?')


@dataclasses.dataclass
class Scene:
    behind: str
    people: list
    before: str


def parts(word):
    """mark, name, colour and numbers of `R:umbrella.pink` or `!drum@20,380,1.2`."""
    found = WORD.fullmatch(word)
    if not found:
        raise ValueError(f'what is "{word}"?')
    return found['mark'] or '', found['name'], COLORS[found['color'] or ''], [float(number) for number in (found['at'] or '').split(',') if number]


def check(told):
    """Blames the row that tells a scene for a word that names nothing."""
    people = {*CAST, *MOODS, *POSES, *DRESSES, *HATS, *WINGS, 'mirrored', ''}
    for stock, words in ((PLACES, [told.PLACE]), (HOURS, [told.HOUR]), (AIRS, told.AIR.split()), (THINGS, told.THINGS.split()),
                         (people, getattr(told, 'WHO', '').replace('/', ' ').split())):
        for word in words:
            try:
                mark, name, *_ = parts(word)
                is_known = name in (THINGS if mark in ('L:', 'R:', 'M:') else stock)
            except (LookupError, ValueError):
                is_known = False
            if not is_known:
                raise FaultAt(*told.place, f'what is "{word}"?')


def person(words, name, scale):
    who = Person(name, scale=scale)
    for word in words.split():
        mark, kind, color, numbers = parts(word)
        if mark:
            who.held[mark[0]] = kind, color
        elif numbers:
            who.x, who.y, who.scale = numbers + [who.x, who.y, who.scale][len(numbers):]
        elif kind in DRESSES:
            who.dress = kind, color
        elif kind in HATS or kind in WINGS:
            who.extras.append((kind, color))
        elif kind == 'mirrored':
            who.is_mirrored = True
        else:
            field = next((field for field, stock in (('name', CAST), ('mood', MOODS), ('pose', POSES)) if kind in stock), None)
            if not field:
                raise ValueError(f'what is "{word}"?')
            setattr(who, field, kind)
    return who


def head_of(who):
    return who.x, who.y - (190 + POSES[who.pose].lift) * who.scale


def melody(tint):
    """A stave that winds through the rarest cards."""
    staves = ''.join(line(f'M-160 {300 + i * 5} C-40 {370 + i * 6} 190 {270 + i * 5} 120 {170 + i * 3} S60 {40 + i * 5} 160 {20 + i * 6}', '#fff6d0', .9) for i in range(5))
    return faded(staves, .7) + ''.join(glow(x, y, 20) + sign(NOTE, x, y, 10, light(tint, .7), 10) for x, y in ((-122, 322), (112, 270), (132, 212), (100, 122), (118, 48)))


def scene(card):
    told = row_of('S_CARD_PICTURE', CARD_ID=card.CARD_ID)
    check(told)
    rarity, tint, chance = card.RARE, TINTS[card.ATTRIBUTE_TYPE], random.Random(card.CARD_ID)
    casts = told.WHO.split('/')
    scale = {1: (.94, .88, .82, .76)[(rarity - 1) // 2], 2: .68, 3: .54}[len(casts)]
    people = [person(words, [*CAST, ''][min(card.TYPE, 7) - 1], scale) for words in casts]
    _, place, color, _ = parts(told.PLACE)
    behind, before = singers.LAMP + scenery_of(place, color, told.HOUR, chance), ''
    y = head_of(people[0])[1] + 30
    if rarity <= 2:
        behind += box(-150, 0, WIDTH, HEIGHT, 0, light(tint, .75), 'opacity=".16"')
    if rarity >= 5:
        behind += gradient('aura', (0, light(tint, .85), .75), (1, light(tint, .4), 0), way='', kind='radial') + circle(0, y, 160, 'url(#aura)')
    if rarity >= 7:
        behind += rays(0, y, 340, 20, '#fff6d0', .09, chance.random())
    for word in told.THINGS.split():
        mark, name, color, numbers = parts(word)
        x, y, size, turn = numbers + [0, 350, 1, 0][len(numbers):]
        drawn = placed(drawn_thing(name, color), x, y, size * .8, turn)
        if mark == '!' or (mark != '^' and y > people[0].y):
            before += drawn
        else:
            behind += drawn
    if rarity >= 7:
        behind += melody(tint)
    for air in told.AIR.split() + ['sparkles'] * (rarity >= 6):
        count = (5 + rarity * 2) * (2 if air in ('rain', 'snow') else 1)
        for i in range(count):
            x, y = round((i + chance.random()) / count * 300 - 150), chance.randrange(10, 385)
            is_near = i % 3 == 0 and all(abs(x - who.x) > 112 * who.scale for who in people)  # the figures stay free
            drawn = AIRS[air](x, y, round(chance.uniform(.6, 1) + .35 * is_near, 2), chance)
            behind, before = (behind, before + drawn) if is_near else (behind + drawn, before)
    shadows = ''.join(ellipse(who.x, who.y + 2, 62 * who.scale, 10 * who.scale, DEEP, 'opacity=".2"') for who in people
                      if who.y >= 345 and place not in ('heavens', 'galaxy', 'sea', 'pond'))
    return Scene(behind + shadows, people, before)


def staged(seen):
    return seen.behind + ''.join(placed(portrayed(who), who.x, who.y - 190 * who.scale, who.scale) for who in seen.people) + seen.before


def framed(view, rarity, edge, tells_rarity=True):
    """The view within the frame of its rarity. The card's name stands beside every picture that is large enough for it."""
    name, colors, deep = METALS[(rarity - 1) // 2]
    is_plus = rarity % 2 == 0
    metal = gradient('metal', *((i / (len(colors) - 1), color, 1) for i, color in enumerate(colors)), way='gradientUnits="userSpaceOnUse" x2="300" y2="400"')
    inner = (edge, edge, WIDTH - 2 * edge, HEIGHT - 2 * edge, 22 - edge)
    out = metal + within(box(2, 2, WIDTH - 4, HEIGHT - 4, 20, '#000'), view, 'card')
    out += box(edge / 2, edge / 2, WIDTH - edge, HEIGHT - edge, 22 - edge / 2, 'none', f'stroke="url(#metal)" stroke-width="{edge}"')
    out += box(.6, .6, WIDTH - 1.2, HEIGHT - 1.2, 21.5, 'none', f'stroke="{deep}" stroke-width="1.2"') + box(*inner, 'none', f'stroke="{WHITE}" stroke-width="{edge / 5:g}"')
    if is_plus or rarity > 6:
        curls = line('M12 44 Q26 46 24 34 M44 12 Q46 26 34 24 M12 62 q8 -4 6 -12 M62 12 q-4 8 -12 6', colors[1 if rarity > 6 else 0], 2.5) if rarity > 4 else ''
        corner = curls + shape('M6 38 Q4 4 38 6 Q20 18 6 38Z', colors[1], 2) + star(17, 17, 9 + rarity / 2, deep, points=4) + star(17, 17, 7 + rarity / 2, WHITE, points=4)
        out += placed(pair(placed(corner, -150) + f'<g transform="translate(-150 400) scale(1 -1)">{corner}</g>'), 150)
    if not tells_rarity: return out
    name += '+' * is_plus
    size = 50 if len(name) < 4 else 42  # the level stands beside it
    return out + outlined(16 + len(name) * size * .36, 382, name, size, light(colors[0], .3), deep)


def outlined(x, y, text, size, color, rim):
    return writing(x, y, text, size, rim, f'stroke="{rim}" stroke-width="{size * .26:g}" stroke-linejoin="round"') + writing(x, y, text, size, color)


def close_up(seen):
    """Faces and what the hands hold."""
    who, (x, y) = seen.people[0], head_of(seen.people[0])
    if len(seen.people) > 1:
        width, x, y = 238, 0, HEIGHT
    else:
        width = 262 if abs(x) > 36 else max(236 * who.scale, 196)  # who stands aside has company
        x = x * .45 + ('R' in who.held and 'L' not in who.held) * (-14 if who.is_mirrored else 14)
    left = min(max(x - width / 2, -150), 150 - width)
    top = min(max(y - width * .56, 0), HEIGHT - width * 4 / 3)
    return placed(placed(staged(seen), -left, -top), scale=WIDTH / width)


def cut_in(seen):
    """A strip of the place, slanted as the band that it passes on; the figures rise out of it."""
    strip, size = 'M0 86 L600 34 V329 L0 381Z', (1.24, 1.04, .9)[len(seen.people) - 1]
    ends = gradient('ends', (0, WHITE, 0), (.16, WHITE, 1), (.84, WHITE, 1), (1, WHITE, 0), way='x2="1" y2="0"')
    people = ''.join(placed(portrayed(who), 300 + who.x * 2.1, 180 + POSES[who.pose].lift * size, size) for who in seen.people)
    return picture(600, 400, f'{ends}<mask id="strip">{shape(strip, "url(#ends)")}</mask><g mask="url(#strip)">{placed(seen.behind, 300, -150, 2)}</g>'
                   + within(shape('M0 0 H600 V329 L0 381Z', '#000'), people, 'rise'))


def spirit(card):
    """A material: a small round star. An angel breaks limits, a metal one strengthens, a golden one is for selling."""
    chance = random.Random(card.CARD_ID)
    place, color, air = {1: ('heavens', '#ffd0e8', 'hearts'), 2: ('cave', '#c5d2f0', 'sparkles'), 3: ('desert', WARM, 'stars')}[card.CARD_CATEGORY]
    is_angel = card.CARD_CATEGORY == 1
    rarity = card.RARE if is_angel else next((value for word, value in (('ハイ', 4), ('キング', 5), ('ゴッド', 7)) if card.CARD_NAME.startswith(word)), 3)
    hour = ('day', 'dawn', 'sunset', 'night')[rarity % 4]
    size = .55 + rarity * .06
    rank = rarity - (4 if is_angel else 2)
    drawn = (placed(WINGS['wings'](color), 0, -70) if is_angel or rarity > 6 else '') + solid(spiked(108, 76, 5), color, 12, 14) + gloss('M-50 -34 Q-34 -56 -18 -62', 9) + eyes(0, 0, 9, 3)
    drawn += ('', placed(HATS['ribbon'](PINK), 40, 10), noises.crown(0, -84, .9), noises.crown(0, -84, 1.1) + placed(HATS['halo'](WARM), 0, -70))[min(rank, 4) - 1]
    return (singers.LAMP + scenery_of(place, '', hour, chance) + rays(0, 220, 300, 14, WHITE, .03 * rarity) + glow(0, 220, 150)
            + ''.join(AIRS[air](x, chance.randrange(20, 360), 1, chance) for x in range(-135, 150, 24)) + placed(drawn, 0, 226, size))


@from_table('M_CARD')
def card_pictures(card):
    """Small for cells, large for the detail, and the cut-in of its skill."""
    name, path = str(card.ASSET_NAME), card.ASSET_PATH
    if card.CARD_CATEGORY:
        whole = near = placed(spirit(card), 150)
    else:
        seen = scene(card)
        whole, near = placed(staged(seen), 150, -7), close_up(seen)
        yield f'{path}_cutin', name, cut_in(seen)
    yield f'{path}_s', name, picture(WIDTH, HEIGHT, framed(near, card.RARE, 11), scale=.64)
    yield f'{path}_m', name, picture(WIDTH, HEIGHT, framed(whole, card.RARE, 7), scale=2.2)
