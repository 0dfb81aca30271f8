"""Things that are won, bought and spent, in colour, 64 units large. Light comes from the upper left: each has a lighter face, a
darker lower side and a small gleam."""
from .look import *

GOLD, GOLD_DARK, GOLD_LIGHT = '#ffc83d', '#d98c1a', '#ffe58f'
WOOD, WOOD_DARK = '#c07a45', '#8e5230'
STEEL, STEEL_DARK = '#dfe6f5', '#9aa6cc'


def face(path, fill):
    return shape(path, fill, 2)


def gleam(path, width=4, strength=.75):
    return line(path, '#fff', width, f'opacity="{strength}"')


def turned(body, degrees):
    return f'<g transform="rotate({degrees} 32 32)">{body}</g>'


def round_piece(inner, edge, rim, mark):
    return (circle(32, 35, 26, edge) + circle(32, 31, 26, rim) + circle(32, 31, 20.5, inner) + star(32, 32, 13, edge)
            + star(32, 30.5, 12, mark) + gleam('M13 24 A20 20 0 0 1 24 12.5'))


def potion(liquid):
    return (face('M26 10 H38 V24 Q54 29 54 43 Q54 58 32 58 Q10 58 10 43 Q10 29 26 24Z', '#e8f3ff')
            + face('M14 42 Q22 37 32 41 T50 41 Q50 55 32 55 Q14 55 14 42Z', liquid)
            + circle(25, 48, 3, light(liquid, .6)) + circle(37, 50, 2, light(liquid, .6)) + box(23, 5, 18, 9, 3, WOOD)
            + box(23, 10, 18, 4, 2, WOOD_DARK)
            + gleam('M17 36 Q20 30 26 28.5'))


def gem(color):
    """Cut like a diamond; each face has its own light."""
    return (face('M18 10 H46 L59 26 L32 57 L5 26Z', color)
            + face('M5 26 H20 L32 57Z', dark(color, .15)) + face('M59 26 H44 L32 57Z', dark(color, .35))
            + face('M18 10 L5 26 H20 L32 10Z', light(color, .55)) + face('M46 10 L59 26 H44 L32 10Z', dark(color, .08))
            + face('M20 26 L32 10 L44 26Z', light(color, .3)) + gleam('M15 21 L20 15'))


def bands(y, height):
    return box(15, y, 6, height, 0, GOLD) + box(43, y, 6, height, 0, GOLD)


def chest(opened):
    body = (face('M8 32 H56 V54 H8Z', WOOD) + box(7, 49, 50, 6, 2, WOOD_DARK) + bands(31, 24)
            + box(7, 29, 50, 5, 2, GOLD_DARK))
    if opened:
        coins = ((22, 28, 7, GOLD), (33, 25, 8, GOLD_LIGHT), (44, 28, 7, GOLD))
        return (face('M10 22 L13 8 H51 L54 22Z', WOOD_DARK) + box(12, 5, 40, 6, 3, WOOD)
                + circle(32, 30, 20, '#fff3b0', 'opacity=".5"') + ''.join(circle(*coin) for coin in coins)
                + star(33, 25, 5, GOLD_DARK) + body)
    lid = face('M8 26 V22 Q8 8 20 8 H44 Q56 8 56 22 V26Z', WOOD) + bands(8, 19) + gleam('M13 19 Q14 13 19 12.5', 3, .5)
    lock = box(26, 25, 12, 15, 4, GOLD_LIGHT) + box(26, 35, 12, 5, 2.5, GOLD_DARK) + box(30.5, 29, 3, 6, 1.5, WOOD_DARK)
    return lid + body + lock


def present(paper, bow):
    return (face('M11 32 H53 V56 H11Z', paper) + face('M11 51 H53 V56 H11Z', dark(paper))
            + box(7, 22, 50, 13, 3, light(paper, .2)) + box(7, 31, 50, 4, 2, dark(paper, .15))
            + box(27, 22, 10, 35, 0, bow)
            + line('M32 21 Q17 23 16 13 Q17 5 24 8 Q30 11 32 21 Q34 11 40 8 Q47 5 48 13 Q47 23 32 21Z', bow, 5.5)
            + gleam('M12 26.5 H20', 3))


def key(color, deep):
    ring = 'M32 5 a12 12 0 1 0 .1 0'
    return turned(line('M32 30 V60 M32 57 H43 M32 48 H41', deep, 8) + placed(line(ring, deep, 8), 0, 2)
                  + line('M32 28 V57 M32 54 H43 M32 45 H41', color, 7) + line(ring, color, 7)
                  + gleam('M21 12 Q23 6 29 4', 3), 45)


def ticket(color):
    outline = 'M5 18 H59 V26 Q53 30.5 59 35 V43 H5 V35 Q11 30.5 5 26Z'
    return turned(placed(face(outline, dark(color)), 0, 4) + face(outline, color)
                  + box(10, 21.5, 32, 18, 4, '#fff', 'opacity=".35"') + star(26, 31, 8, '#fff')
                  + line('M48 22 V24 M48 29.5 V31.5 M48 37 V39', '#fff', 3), -14)


def crown():
    return (face('M9 22 L21 31 L32 12 L43 31 L55 22 L50 50 H14Z', GOLD) + face('M13 43 L51 43 L50 50 H14Z', GOLD_DARK)
            + ''.join(circle(x, y, 4.5, GOLD_LIGHT) for x, y in ((9, 19), (32, 9), (55, 19)))
            + circle(32, 38, 4.5, PINK) + circle(21, 39, 3, CYAN) + circle(43, 39, 3, CYAN) + gleam('M15 30 L17 38', 3))


def sword():
    return turned(face('M32 -6 L39 3 V38 H32Z', STEEL_DARK) + face('M32 -6 L25 3 V38 H32Z', STEEL) + box(28.5, 42, 7, 18, 3, WOOD)
                  + box(17, 37, 30, 8, 4, GOLD) + box(17, 41.5, 30, 3.5, 1.7, GOLD_DARK) + circle(32, 61, 5, GOLD)
                  + gleam('M28.5 6 V26', 2.5, .9), 45)


def note():
    def head(x, y):
        return circle(x, y + 2, 10, '#d9532b') + circle(x, y, 10, '#ff7a4a') + gleam(f'M{x - 6} {y - 1} Q{x - 5} {y - 5} {x - 1} {y - 6}', 3)

    return (line('M25 47 V16 M53 41 V10', '#d9532b', 6) + face('M23 13 L55 6 V19 L23 26Z', '#ff7a4a') + head(18, 48) + head(46, 42)
            + gleam('M29 16 L44 12.7', 3))


def shield():
    return (face('M32 7 Q42 13 54 13 Q55 43 32 58 Q9 43 10 13 Q22 13 32 7Z', GOLD_DARK)
            + face('M32 12 Q41 17 49.5 17.5 Q49.5 41 32 52.5 Q14.5 41 14.5 17.5 Q23 17 32 12Z', '#5f8cf5')
            + face('M32 12 Q41 17 49.5 17.5 Q49.5 41 32 52.5Z', '#4770d8') + star(32, 31, 11, GOLD_LIGHT)
            + gleam('M18 23 Q18 30 20.5 36', 3.5))


def book(color):
    return turned(box(11, 9, 44, 50, 5, dark(color, .4)) + box(14, 12, 39, 44, 2, '#fff4dd') + box(9, 6, 42, 48, 5, color)
                  + box(9, 6, 8, 48, 4, dark(color, .2)) + star(34, 27, 10, GOLD_LIGHT) + line('M26 43 H42', GOLD_LIGHT, 3.5)
                  + gleam('M22 11.5 H33', 3, .5), -8)


def medal():
    return (face('M17 4 H28 L36 26 H25Z', '#5f8cf5') + face('M47 4 H36 L28 26 H39Z', PINK) + circle(32, 43, 18, GOLD_DARK)
            + circle(32, 41, 18, GOLD) + circle(32, 41, 13, GOLD_LIGHT) + star(32, 42, 10, GOLD_DARK))


def heart():
    return (face('M32 57 Q6 40 6 23 A13.5 13.5 0 0 1 32 17 A13.5 13.5 0 0 1 58 23 Q58 40 32 57Z', '#dd3f72')
            + face('M32 52 Q9 37 9 23 A11.5 11.5 0 0 1 32 19 A11.5 11.5 0 0 1 55 23 Q55 37 32 52Z', PINK)
            + gleam('M15 23 Q16 15.5 22 14.5', 4.5))


def bolt():
    return (circle(32, 34, 27, '#2b9e74') + circle(32, 31, 27, MINT) + face('M36 11 L17 35 H30 L27 53 L48 27 H35Z', '#fff9d6')
            + gleam('M11 26 A22 22 0 0 1 22 13', 4))


def cake():
    icing = ('M8 33 Q8 21 32 21 Q56 21 56 33 Q56 40 50 40 Q46 40 45 36 Q43 44 37 43 Q32 42 32 38 Q30 45 23 43 Q18 41 18 36 '
             'Q16 40 12 39 Q8 38 8 33Z')
    return (face('M9 34 Q9 24 32 24 Q55 24 55 34 V50 Q55 58 32 58 Q9 58 9 50Z', '#f6d79b')
            + face('M9 42 Q32 53 55 42 V45 Q32 56 9 45Z', PINK) + face(icing, '#fffaf2') + gleam('M15 29 Q20 25 27 24.5', 3, .9)
            + circle(32, 15, 9, '#f0384f') + line('M32 7 Q33 3 38 3', '#38a072', 3) + gleam('M27 12.5 Q28 10 31 9.5', 3))


def shard(color):
    return (face('M30 5 L47 22 L42 57 L21 59 L13 27Z', color) + face('M30 5 L47 22 L42 57 L30 26Z', dark(color, .2))
            + face('M30 5 L13 27 L30 26Z', light(color, .5)) + face('M30 26 L42 57 L21 59Z', dark(color, .08))
            + gleam('M20 22 L26 14', 3.5))


def thread(color):
    return (face('M15 8 H49 V14 H15Z', WOOD) + face('M15 50 H49 V56 H15Z', WOOD_DARK) + face('M19 16 H45 V48 H19Z', color)
            + line('M19 22 L45 17 M19 29 L45 24 M19 36 L45 31 M19 43 L45 38 M20 49 L45 45', dark(color, .25), 2.5)
            + line('M45 46 Q57 46 56 56 Q55 61 48 60', color, 3) + gleam('M23 18 V44', 3, .45))


def feather(color):
    return (face('M54 7 Q60 30 42 42 Q34 48 20 47 Q14 28 28 16 Q38 8 54 7Z', color)
            + face('M54 7 Q60 30 42 42 Q34 48 20 47Z', dark(color, .18)) + line('M9 57 Q26 36 47 16', '#fff', 3.5)
            + line('M31 33 L28 25 M37 27 L35 18 M30 34 L39 36', '#fff', 2))


ITEMS = {
    'Coin': (round_piece, GOLD, GOLD_DARK, GOLD_LIGHT, '#fff1b8'),
    'Silver': (round_piece, '#cfd8ee', '#8793bd', '#f1f5ff', '#ffffff'),
    'Nozacoin': (round_piece, PINK, '#c93a70', '#ffb3cd', '#fff'), 'Gem_Blue': (gem, '#4fc3f0'), 'Gem_Green': (gem, MINT),
    'Heart': (heart,), 'Stamina': (bolt,), 'Crown': (crown,), 'Medal': (medal,), 'Note': (note,), 'Sword': (sword,), 'Shield': (shield,),
    'Ticket': (ticket, PINK), 'Ticket_Gold': (ticket, '#f5b53a'), 'Ticket_Blue': (ticket, CYAN),
    'Potion_Red': (potion, '#ff5f7e'), 'Potion_Blue': (potion, '#4fa8f5'), 'Potion_Green': (potion, '#4fcf8e'),
    'Chest': (chest, False), 'Chest_Open': (chest, True), 'Key': (key, GOLD, GOLD_DARK), 'Key_Silver': (key, STEEL, STEEL_DARK),
    'Present': (present, '#ff7fa6', GOLD_LIGHT), 'Present_Blue': (present, '#5ec8ea', PAPER),
    'Book': (book, '#8f6fe0'), 'Book_Red': (book, '#ea5a6f'), 'Cake': (cake,),
    'Shard_Red': (shard, '#ff6d6d'), 'Shard_Blue': (shard, '#58b6f3'), 'Shard_Green': (shard, '#62cf8b'),
    'Shard_Gold': (shard, GOLD), 'Shard_Violet': (shard, '#a98cf0'),
    'Thread': (thread, '#58b6f3'), 'Feather': (feather, '#8fd8f5'),
}


@drawing
def item(name, scale=1):
    draw, *colors = ITEMS[name]
    return picture(64, 64, draw(*colors), scale=scale)
