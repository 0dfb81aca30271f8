"""What avatars wear and hold. Each row of M_AVATAR_ITEM becomes the bundles of its two looks, and icons and previews in the bundle of
its series. A further series, thing or pet is a marked function and its rows: see docs/figures.md."""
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


# --- things to hold, and pets ---

@thing(9301)
def tambourine(is_top):
    rim = WARM if is_top else '#e8735a'
    bells = ''.join(placed(ellipse(0, -34, 9, 5.5, '#fff3c4', 'stroke="#d1901f" stroke-width="2"'), turn=turn) for turn in range(-120, 121, 60))
    return placed(circle(0, 0, 37, dark(rim, .15)) + circle(0, 0, 34, rim) + circle(0, 0, 26, PAPER) + star(0, 0, 16, PINK if is_top else CYAN) + bells,
                  0, -34) + (line('M0 4 Q-14 24 -4 44 M0 4 Q18 20 14 40', PINK, 5) if is_top else '')


@thing(9401)
def star_wand(is_top):
    wings = mirrored(shape('M14 -84 Q46 -112 56 -92 Q48 -88 50 -78 Q34 -68 14 -76Z', '#fff', 3)) if is_top else ''
    return (line('M0 22 V-70', '#d1497a', 10) + line('M-1 22 V-70', PINK, 6) + wings + star(0, -86, 34, WARM_DARK) + star(0, -88, 32, WARM)
            + star(0, -88, 15, '#fff6c9') + placed(bow(0), 0, -52, .9))


@thing(9501)
def cloud_lamb(is_top):
    wool = '#fff0b8' if is_top else '#ffffff'
    puffs = ((-24, -34, 20), (24, -34, 20), (-16, -56, 19), (16, -56, 19), (0, -64, 18), (0, -30, 22))
    return (mirrored(line('M14 -16 V-4', INK, 9)) + ''.join(circle(x, y + 2, r + 1.5, dark(wool, .14)) for x, y, r in puffs)
            + ''.join(circle(x, y, r, wool) for x, y, r in puffs) + mirrored(placed(ellipse(0, 0, 10, 5.5, SKIN_SHADE), 24, -46, turn=20))
            + ellipse(0, -41, 20, 17, SKIN) + mirrored(circle(8, -43, 3.2, LINE) + ellipse(13, -36, 4, 2.5, BLUSH)) + line('M-3 -36 Q0 -33 3 -36', LINE, 2)
            + circle(0, -58, 10, wool) + (shape('M-14 -80 L-17 -100 L-7 -91 L0 -104 L7 -91 L17 -100 L14 -80Z', WARM, 3) if is_top else ''))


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
        return placed(body, 0, 42, .82) if is_pet(row) else placed(placed(body, 0, 42), scale=.68, turn=14)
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
    label = box(5, height - 29, width - 10, 24, 0, rim) + writing(54, height - 10, row.RARE + (' ★' if is_top else ''), 18, '#fff')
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
