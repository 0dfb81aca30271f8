"""What avatars wear and hold. Each row of M_AVATAR_ITEM becomes the bundles of its two looks, and icons and previews in the bundle of
its series. A further series is a marked function and its rows, as are the things and pets of belongings.py: see docs/figures.md."""
from .avatars import *
from .tables import from_table

SERIES, THINGS = {}, {}


def series(series_id):
    """Marks a function that gets a character's name and whether the look of the highest rank is wanted, and gives her Outfit."""
    return lambda function: SERIES.setdefault(series_id, function)


def thing(*item_ids):
    """Marks the drawing of something to hold, or of a pet. It gets whether the look of the highest rank is wanted."""
    return lambda function: [THINGS.setdefault(item_id, function) for item_id in item_ids][0]


# --- pieces that many dresses have ---

def short_sleeve(color):
    return line('M0 0 V14', dark(color, .12), 26) + line('M-.5 -.8 V13', color, 23)


def long_sleeve(color, cuff):
    return line('M0 0 V33', dark(color, .12), 24) + line('M-.5 -.8 V32', color, 21) + box(-13, 34, 26, 9, 4, cuff)


def boot(color, rim):
    return (line('M0 0 V20', SKIN_SHADE, 20) + line('M-1.5 0 V20', SKIN, 16) + shape('M-10 22 H10 L12 38 Q23 42 20 51 H-12Z', color, 3)
            + box(-13, 18, 26, 8, 4, rim))


def cape(color, lining):
    return shape('M-34 66 Q-70 110 -84 168 Q0 186 84 168 Q70 110 34 66Z', color, 4) + shape('M-30 76 Q-60 116 -72 163 Q0 178 72 163 Q60 116 30 76Z', lining)


def little_crown():
    """Stands on 0,0."""
    points = 'M-14 0 L-17 -20 L-7 -11 L0 -24 L7 -11 L17 -20 L14 0Z'
    return shape(points, WARM_DARK, 6) + shape(points, WARM, 3)


# --- series ---

@series(1)
def setting_out(name, is_top):
    outfit, c = own_outfit(name), CAST[name]
    if is_top:
        outfit.hat += ''.join(star(x, y, 11, WARM_DARK) + star(x, y - 1.5, 10, WARM_LIGHT) for x, y in ((-42, -70), (-22, -80), (26, -80)))
        outfit.cloak = cape(dark(c.dress, .3), c.accent)
        outfit.collar = both(lambda side: circle(side * 27, 77, 7, WARM_DARK) + circle(side * 27, 76, 5.5, WARM))
    return outfit


@series(2)
def star_festival(name, is_top):
    c = CAST[name]
    cloth, band = ('#fff6e6', c.dress) if is_top else (mix(c.dress, NIGHT, .62), WARM)
    stars = ''.join(star(x, y, size, WARM if is_top else c.hair) for x, y, size in ((-26, 140, 9), (22, 150, 7), (-4, 160, 5), (32, 132, 5)))
    mask = star(0, 2, 40, WARM_DARK) + star(0, 0, 38, WARM) + mirrored(circle(9, -1, 3, LINE)) + line('M-5 7 Q0 12 5 7', LINE, 2.5)
    return Outfit(
        hat=placed(mask, -58, -62, 1.15 if is_top else 1, -18) + line('M-84 -34 V6', '#ff5a5f', 4) + circle(-84, 10, 7, band),
        clothes=shape('M-31 64 Q0 78 31 64 L48 166 Q0 176 -48 166Z', cloth, 3) + stars + line('M-20 70 L6 102 M20 70 L-2 96', '#fff' if not is_top else band, 6)
        + shape('M-37 102 Q0 110 37 102 L40 122 Q0 130 -40 122Z', band, 2) + line('M-38 113 Q0 121 38 113', '#ff5a5f', 3),
        cloak=mirrored(shape('M10 112 Q70 70 78 104 Q84 140 10 118Z', dark(band, .1), 4) + (shape('M20 118 Q80 140 92 180 L64 176Z', band, 4) if is_top else '')),
        sleeve=shape('M-11 -6 Q0 -16 11 -6 L20 38 Q0 44 -18 38Z', cloth, 4) + line('M-18 38 Q0 44 20 38', band, 4),
        leg=line('M0 0 V40', SKIN, 18) + box(-13, 38, 30, 9, 4, '#fff') + box(-14, 45, 33, 7, 3, LEATHER) + line('M-6 44 L2 37 L10 44', '#ff5a5f', 3.5))


@series(3)
def marching_band(name, is_top):
    c = CAST[name]
    coat, other = ('#ffffff', c.dress) if is_top else (c.dress, '#ffffff')
    shako = (shape('M-44 -62 L-52 -128 Q0 -142 52 -128 L44 -62 Q0 -74 -44 -62Z', coat, 4) + line('M-51 -124 Q0 -138 51 -124 M-44 -70 Q0 -82 44 -70', WARM, 7)
             + shape('M-50 -60 Q0 -78 50 -60 Q0 -44 -50 -60Z', INK, 4) + star(0, -102, 17, WARM)
             + shape('M0 -134 Q-20 -158 0 -174 Q20 -158 0 -134Z', PINK if is_top else '#fff', 4))
    return Outfit(
        hat=placed(shako, turn=-7),
        clothes=shape('M-38 120 H38 L58 150 Q0 170 -58 150Z', other, 3) + folds(other) + line('M-56 148 Q0 167 56 148', WARM, 4)
        + shape('M-31 64 Q0 78 31 64 L42 128 L8 134 L0 124 L-8 134 L-42 128Z', coat, 3)
        + ''.join(line(f'M-13 {y} H13', WARM, 3.5) + mirrored(circle(14, y, 4, WARM)) for y in (90, 102, 114)),
        back=inside_of_skirt(other), cloak=cape(c.dress, dark(c.dress, .35)) if is_top else '',
        collar=mirrored(box(24, 66, 26, 9, 4.5, WARM) + line('M34 75 V82 M41 75 V83 M48 74 V81', WARM_DARK, 3.5)),
        arm=line('M0 0 V50', SKIN, 16) + circle(0, 50, 10.5, '#fff'), sleeve=long_sleeve(coat, WARM), leg=boot(INK if not is_top else '#fff', WARM))


@series(4)
def old_days(name, is_top):
    """For the older rig."""
    c = CAST[name]
    smock, cap = (light(c.hair, .55), '#ffffff') if is_top else ('#9fd4f5', '#ffd84d')
    return Outfit(
        hat=shape('M-66 -46 Q-66 -104 0 -104 Q66 -104 66 -46Z', cap, 4) + line('M-66 -52 Q0 -68 66 -52', c.dress, 10)
        + shape('M-92 -34 Q0 -78 92 -34 Q0 -52 -92 -34Z', dark(cap, .1), 9) + (star(46, -64, 16, WARM) if is_top else ''),
        clothes=dress(smock, smock) + box(14, 116, 24, 20, 6, '#fff') + line('M28 70 L-34 128', '#ffd84d', 6) + box(-54, 120, 32, 26, 8, '#ffc83d')
        + heart(16, 100, 8, c.dress),
        back=inside_of_skirt(smock), collar=mirrored(shape('M0 74 Q14 70 28 66 Q34 90 12 90 Q2 88 0 74Z', '#fff', 2)),
        sleeve=long_sleeve(smock, '#fff'), leg=bare_leg(name, 1))


def beast_eyes(y=-68, apart=26):
    return mirrored(circle(apart, y, 6, LINE) + circle(apart - 2, y - 2, 2, '#fff'))


def tail(path, color, width):
    return line(path, dark(color, .15), width + 3) + line(path, color, width)


# Who is which animal: its fur, that of the highest rank, and of each fur what lies behind the hood, what on it, and its tail.
BEASTS = {
    'Noza': ('#b9794a', '#fff3dc', lambda fur: (
        mirrored(circle(62, -84, 28, dark(fur, .15)) + circle(62, -85, 25, fur) + circle(62, -85, 14, '#ffd9b0')),
        beast_eyes(apart=32) + ellipse(0, -62, 19, 14, '#ffe9c9') + ellipse(0, -67, 7, 5, LINE) + line('M-7 -57 Q0 -52 0 -62 Q0 -52 7 -57', LINE, 2),
        circle(56, 148, 15, dark(fur, .1)))),
    'Juv': ('#4a6fd6', '#bfe6ff', lambda fur: (
        line('M0 -92 Q-2 -116 -18 -118 M2 -92 Q8 -112 22 -112', fur, 9),
        mirrored(circle(30, -68, 13, '#fff')) + beast_eyes(apart=29) + shape('M-22 -56 Q0 -76 22 -56 Q0 -34 -22 -56Z', WARM_DARK, 3)
        + shape('M-22 -57 Q0 -76 22 -57 Q0 -46 -22 -57Z', WARM, 3),
        shape('M30 140 L78 168 L30 170Z', dark(fur, .15), 6))),
    'Vyx': ('#7a6bb0', '#ffe3f0', lambda fur: (
        mirrored(shape('M24 -88 L76 -130 L84 -52Z', dark(fur, .1), 9) + shape('M44 -86 L70 -110 L74 -68Z', '#ff9dc4', 4)),
        mirrored(ellipse(28, -68, 10, 8, WARM) + ellipse(28, -68, 3, 7, LINE) + line('M52 -58 L70 -62 M55 -50 L73 -49', '#ff9dc4', 3))
        + shape('M-5 -62 H5 L0 -56Z', PINK, 3),
        tail('M30 152 Q84 168 80 134 Q76 112 90 108', fur, 12))),
    'Nirel': ('#7ccb52', '#ffe27a', lambda fur: (
        mirrored(circle(46, -94, 30, dark(fur, .15)) + circle(46, -95, 27, fur)),
        mirrored(circle(46, -97, 19, '#fff') + circle(44, -96, 10, LINE) + circle(41, -100, 3.5, '#fff') + ellipse(56, -58, 10, 6, BLUSH))
        + line('M-30 -68 Q0 -50 30 -68', dark(fur, .5), 4), '')),
    'Borun': ('#2fae9a', '#f2564f', lambda fur: (
        ''.join(placed(shape('M-17 -84 L0 -122 L17 -84Z', WARM, 6), 0, -8, turn=turn) for turn in (-60, -30, 0, 30, 60)),
        mirrored(circle(34, -72, 11, '#fff') + circle(8, -60, 2.5, dark(fur, .5))) + beast_eyes(-72, 33)
        + ''.join(placed(shape('M-7 -58 H7 L0 -46Z', '#fff', 3), 0, 14, turn=turn) for turn in (-36, -18, 0, 18, 36)),
        shape('M58 138 L66 120 L74 138Z M76 136 L80 116 L90 128Z', WARM, 4) + shape('M30 126 Q66 148 96 120 Q92 172 30 170Z', dark(fur, .1), 4))),
    'Sadia': ('#ffffff', '#ffb9d5', lambda fur: (
        mirrored(placed(ellipse(0, -46, 22, 48, dark(fur, .15)) + ellipse(0, -46, 19.5, 45.5, fur) + ellipse(0, -44, 9, 32, '#ff9dc4'), 32, -82, turn=12)),
        mirrored(circle(26, -68, 6, '#e0457b') + circle(24, -70, 2, '#fff')) + line('M-8 -56 Q-2 -51 0 -60 Q2 -51 8 -56', '#e0457b', 2.5),
        circle(56, 148, 18, dark(fur, .15)) + circle(56, 147, 16, fur))),
}


@series(5)
def animal_suits(name, is_top):
    plain, rare, features = BEASTS[name]
    fur = rare if is_top else plain
    edge, pale = dark(fur, .15), light(fur, .75) if fur != '#ffffff' else '#ffe3f0'
    ears, looks, behind = features(fur)
    opening = 'M-65 14 A65 58 0 1 0 65 14 A65 58 0 1 0 -65 14Z'
    hood = shape('M-90 -8 A90 87 0 1 0 90 -8 A90 87 0 1 0 -90 -8Z' + opening, fur, more=f'fill-rule="evenodd" stroke="{edge}" stroke-width="3"')
    suit = 'M-31 64 Q0 76 31 64 Q56 110 50 146 Q44 166 0 164 Q-44 166 -50 146 Q-56 110 -31 64Z'
    paw = circle(0, 50, 13, edge) + circle(0, 50, 11.5, fur) + circle(0, 51, 5.5, '#ff9dc4')
    return Outfit(
        hair_back=None if name in ('Nirel', 'Sadia') else '',
        hat=ears + hood + line(opening, pale, 6) + looks + (placed(little_crown(), 0, -92, 1.25) if is_top else ''),
        clothes=shape(suit, edge, 5) + shape(suit, fur, 1) + ellipse(0, 126, 30, 30, pale) + (star(0, 130, 17, WARM) if is_top else ''),
        collar=line('M-26 80 Q0 96 26 80', '#ff5a5f', 7) + circle(0, 94, 9, WARM_DARK) + circle(0, 93, 8, WARM) + line('M0 95 V100', WARM_DARK, 2.5),
        back=behind, cloak=cape('#e8455f', '#a92f4e') if is_top else '', arm=paw,
        sleeve=line('M0 0 V31', edge, 27) + line('M0 0 V31', fur, 24),
        leg=line('M0 4 V34', edge, 29) + line('M0 4 V34', fur, 26) + ellipse(4, 43, 19, 10, WARM_DARK if name == 'Juv' else edge)
        + ellipse(4, 42, 17.5, 8.5, WARM if name == 'Juv' else pale))


def feathered_wings(color, size):
    feathers = ''.join(placed(shape(feather, dark(color, .18), 5) + shape(feather, color, 1), turn=turn, scale=reach)
                       for feather in ['M0 0 Q50 -22 104 0 Q56 20 0 0Z'] for turn, reach in ((22, .74), (2, .9), (-18, 1.04), (-38, 1.14)))
    return mirrored(placed(feathers, 24, 108, size))


@series(6)
def starry_diva(name, is_top):
    c = CAST[name]
    silk, under = ('#fffaf0', c.hair) if is_top else (dark(c.dress, .15), light(c.hair, .7))
    glove = dark(c.dress, .35)
    skirt = 'M-28 104 Q-72 118 -82 166 Q0 186 82 166 Q72 118 28 104Z'
    lace = ''.join(circle(x, 176 - x * x / 600, 9.5, '#fff') for x in range(-78, 79, 13))
    tiara = 'M-50 -60 L-58 -104 L-28 -86 L0 -128 L28 -86 L58 -104 L50 -60 Q0 -82 -50 -60Z'
    veil = (shape('M-50 -76 Q-122 -40 -122 110 Q-96 132 -62 116 H62 Q96 132 122 110 Q122 -40 50 -76Z', light(c.hair, .8), 4, 'opacity=".8"')
            + mirrored(twinkle(104, 60, 10, WARM) + twinkle(98, 100, 7, WARM)))
    halo = ''.join(placed(star(0, -158, 15 - abs(turn) / 12, WARM), 0, 0, turn=turn) for turn in (-42, -21, 0, 21, 42)) if is_top else ''
    return Outfit(
        hair_back=veil + BACK_HAIR[name](c),
        hat=halo + shape(tiara, WARM_DARK, 8) + shape(tiara, WARM_LIGHT if is_top else WARM, 3) + star(0, -92, 16, '#fff') + star(0, -92, 12, c.dress)
        + circle(0, -130, 7, '#fff') + mirrored(circle(58, -106, 6, '#fff') + circle(36, -78, 5, c.dress) + line('M70 28 V44', WARM, 2.5) + star(70, 52, 10, WARM)),
        clothes=lace + shape(skirt, under, 3) + line('M-20 130 L-26 168 M0 130 V170 M20 130 L26 168', dark(under, .12), 3)
        + mirrored(shape('M0 106 H28 Q72 118 82 158 Q30 170 0 106Z', silk, 3) + line('M1 110 Q30 170 82 159', WARM, 4) + star(52, 144, 9, WARM) + twinkle(34, 126, 6, WARM))
        + shape('M-31 64 Q0 78 31 64 L28 108 Q0 118 -28 108Z', silk, 3) + line('M-28 108 Q0 118 28 108', WARM, 6) + star(0, 112, 12, c.dress),
        collar=line('M-30 72 Q0 94 30 72', '#fff', 9) + star(0, 87, 9, WARM), cloak=feathered_wings(WARM_LIGHT if is_top else '#ffffff', 1.06 if is_top else .9),
        arm=line('M0 0 V30', SKIN, 16) + line('M0 30 V50', glove, 17) + circle(0, 50, 10.5, glove) + line('M-8 25 H8', WARM, 4),
        sleeve=circle(0, 2, 17, dark(under, .12)) + circle(0, 1, 15.5, under), leg=boot(WARM, '#fff'))


# --- still pictures ---

def still_head(name, worn, front=True):
    cells = ('base_head', 'mouth_grin', 'eye_open', 'hair_front', 'eyebrow_calm', 'wear_hat') if front else ('hair_long',)
    return ''.join(piece(cell, name, worn) for cell in cells)


def still_body(worn):
    arms = mirrored(placed(worn.arm + worn.sleeve, *SHOULDER, turn=-36))
    return worn.cloak + worn.back + arms + mirrored(placed(worn.leg, *HIP)) + neck() + worn.clothes + worn.collar


def still(name, head, body):
    """She stands in two outfits, as the rig would show her."""
    return still_head(name, head, front=False) + still_body(body) + still_head(name, head)


@drawing
def dressed(name, series_id, is_top=0, scale=1):
    worn = SERIES[series_id](name, is_top)
    return picture(290, 380, placed(still(name, worn, worn), 145, 182), pivot=(.5, .02), scale=scale)


HEAD, CLOTHES_TYPE, LEFT_HAND = 1, 2, 3
RARITIES = {'N': ('#c98a5a', '#fdeedd'), 'R': ('#8e99c0', '#e6ecff'), 'SR': ('#e0a21b', '#fff1c2'), 'SSR': ('#e0609c', '#ffe0ef')}
ICON, PREVIEW = (108, 144), (360, 400)


def wearer(row):
    return list(CAST)[row.TARGET_SET_ID - 1]


def is_pet(row):
    return row.AVATAR_ITEM_TYPE > LEFT_HAND and row.SP_TYPE == 1


def shown(row, is_top):
    """The item alone around 0,0, within about 100 by 110."""
    kind = row.AVATAR_ITEM_TYPE
    if kind > CLOTHES_TYPE:
        body = THINGS[row.AVATAR_ITEM_ID](is_top)
        return placed(body, 0, 42, .82) if is_pet(row) else placed(placed(body, -12, 48), scale=.62, turn=8)
    name = wearer(row)
    worn = SERIES[row.SERIES_ID](name, is_top)
    if kind == HEAD:
        return placed(still_head(name, worn, front=False) + still_head(name, worn), 0, 14, .41)
    return placed(still_body(worn), 0, -76, .62)


def icon(row, is_top):
    width, height = ICON
    rim, ground = RARITIES.get(row.RARE, RARITIES['SSR'])
    inner = box(5, 5, width - 10, height - 10, 10, ground)
    shine = rays(54, 66, 110, 10, light(rim, .45), .6) if is_top else circle(54, 66, 42, light(rim, .6))
    words = row.RARE + (' ★' if is_top else '')
    label = box(5, height - 29, width - 10, 24, 0, rim) + writing(max(54, 37 + 5 * len(words)), height - 12, words, 17, '#fff')  # beside the corner of "chosen"
    return picture(width, height, box(0, 0, width, height, 14, rim) + inner + within(inner, shine + placed(shown(row, is_top), 54, 62) + label), scale=1.5)


def preview(row, is_top):
    """Head and clothes on her who can wear them, with the other half of her own dress."""
    width, height = PREVIEW
    kind = row.AVATAR_ITEM_TYPE
    if kind > CLOTHES_TYPE:
        return picture(width, height, placed(shown(row, is_top), width / 2, height / 2, 2.8))
    name = wearer(row)
    worn, own = SERIES[row.SERIES_ID](name, is_top), own_outfit(name)
    body = still(name, *((worn, own) if kind == HEAD else (own, worn)))
    return picture(width, height, placed(ellipse(0, GROUND, 84, 13, DEEP, 'opacity=".2"') + body, width / 2, 188))


@from_table('M_AVATAR_ITEM')
def costume_bundles(row):
    kind, item_id = row.AVATAR_ITEM_TYPE, row.AVATAR_ITEM_ID
    for is_top, path in enumerate((row.ASSET_PATH, row.MAX_RANK_ASSET_PATH)):
        if kind <= CLOTHES_TYPE:
            name, which = wearer(row), 'Head' if kind == HEAD else 'Body'
            drawn = sheet(which, name, SERIES[row.SERIES_ID](name, is_top))
            yield path, which.lower(), drawn  # for the older rig, which one piece of the version 0 is enough to bring
            if row.VERSION:
                yield path + '_1', which.lower(), drawn
        elif is_pet(row):
            yield path, 'pet', sheet('Pet', worn=THINGS[item_id](is_top))
        else:
            yield path, 'Item_L' if kind == LEFT_HAND else 'Item_R', sheet('Item', worn=THINGS[item_id](is_top))
        rank = '_Max' if is_top else ''
        yield row.ICON_ASSET_PATH, f'{item_id}{rank}_Icon', icon(row, is_top)
        yield row.ICON_ASSET_PATH, f'{item_id}{rank}_Preview', preview(row, is_top)
