"""Things that are won, bought and spent, in colour, 64 units large. Light comes from the upper left: each has a lighter face, a
darker lower side and a small gleam."""
from .look import *

GOLD, GOLD_DARK, GOLD_LIGHT = '#ffc83d', '#d98c1a', '#ffe58f'
WOOD, WOOD_DARK = '#c07a45', '#8e5230'
STEEL, STEEL_DARK = '#dfe6f5', '#9aa6cc'


def shape(path, fill, more=''):
    return f'<path d="{path}" fill="{fill}" stroke="{fill}" stroke-width="2" stroke-linejoin="round" {more}/>'


def disc(x, y, radius, fill, more=''):
    return f'<circle cx="{x:g}" cy="{y:g}" r="{radius:g}" fill="{fill}" {more}/>'


def gleam(path, width=4, strength=.75):
    return line(path, '#fff', width, f'opacity="{strength}"')


def round_piece(face, edge, rim, mark):
    return disc(32, 35, 26, edge) + disc(32, 31, 26, rim) + disc(32, 31, 20.5, face) + mark + gleam('M13 24 A20 20 0 0 1 24 12.500')


def potion(liquid):
    return (shape('M26 10 H38 V24 Q54 29 54 43 Q54 58 32 58 Q10 58 10 43 Q10 29 26 24Z', '#e8f3ff') + shape('M14 42 Q22 37 32 41 T50 41 Q50 55 32 55 Q14 55 14 42Z', liquid)
            + disc(25, 48, 3, light(liquid, .6)) + disc(37, 50, 2, light(liquid, .6)) + box(23, 5, 18, 9, 3, WOOD) + box(23, 10, 18, 4, 2, WOOD_DARK)
            + gleam('M17 36 Q20 30 26 28.500'))


def gem(color):
    deep, pale = dark(color, .35), light(color, .55)
    return (shape('M18 10 H46 L59 26 L32 57 L5 26Z', color) + shape('M5 26 H20 L32 57Z', dark(color, .15)) + shape('M59 26 H44 L32 57Z', deep)
            + shape('M18 10 L5 26 H20 L32 10Z', pale) + shape('M46 10 L59 26 H44 L32 10Z', dark(color, .08)) + shape('M20 26 L32 10 L44 26Z', light(color, .3))
            + gleam('M15 21 L20 15'))


def chest(opened):
    lid = (shape('M8 26 V22 Q8 8 20 8 H44 Q56 8 56 22 V26Z', WOOD) + box(15, 8, 6, 19, 0, GOLD) + box(43, 8, 6, 19, 0, GOLD) + gleam('M13 19 Q14 13 19 12.500', 3, .5))
    body = shape('M8 32 H56 V54 H8Z', WOOD) + box(7, 49, 50, 6, 2, WOOD_DARK) + box(15, 31, 6, 24, 0, GOLD) + box(43, 31, 6, 24, 0, GOLD) + box(7, 29, 50, 5, 2, GOLD_DARK)
    lock = box(26, 25, 12, 15, 4, GOLD_LIGHT) + box(26, 35, 12, 5, 2.5, GOLD_DARK) + box(30.5, 29, 3, 6, 1.5, WOOD_DARK)
    if not opened:
        return lid + body + lock
    shine = disc(32, 30, 20, '#fff3b0', 'opacity=".5"') + disc(22, 28, 7, GOLD) + disc(33, 25, 8, GOLD_LIGHT) + disc(44, 28, 7, GOLD) + star(33, 25, 5, GOLD_DARK)
    return shape('M10 22 L13 8 H51 L54 22Z', WOOD_DARK) + box(12, 5, 40, 6, 3, WOOD) + shine + body


def present(paper, bow):
    return (shape('M11 32 H53 V56 H11Z', paper) + shape('M11 51 H53 V56 H11Z', dark(paper)) + box(7, 22, 50, 13, 3, light(paper, .2)) + box(7, 31, 50, 4, 2, dark(paper, .15))
            + box(27, 22, 10, 35, 0, bow) + line('M32 21 Q17 23 16 13 Q17 5 24 8 Q30 11 32 21 Q34 11 40 8 Q47 5 48 13 Q47 23 32 21Z', bow, 5.5) + gleam('M12 26.500 H20', 3))


def key(color, deep):
    return ('<g transform="rotate(45 32 32)">' + line('M32 30 V60 M32 57 H43 M32 48 H41', deep, 8) + line('M32 28 V57 M32 54 H43 M32 45 H41', color, 7)
            + f'<circle cx="32" cy="17" r="12" fill="none" stroke="{deep}" stroke-width="8"/><circle cx="32" cy="15" r="12" fill="none" stroke="{color}" stroke-width="7"/>'
            + gleam('M21 12 Q23 6 29 4', 3) + '</g>')


def ticket(color):
    return (f'<g transform="rotate(-14 32 32)">' + shape('M5 22 H59 V30 Q53 34.500 59 39 V47 H5 V39 Q11 34.500 5 30Z', dark(color)) + shape('M5 18 H59 V26 Q53 30.500 59 35 V43 H5 V35 Q11 30.500 5 26Z', color)
            + box(10, 21.5, 32, 18, 4, '#fff', 'opacity=".35"') + star(26, 31, 8, '#fff') + line('M48 22 V24 M48 29.500 V31.500 M48 37 V39', '#fff', 3) + '</g>')


def crown():
    return (shape('M9 22 L21 31 L32 12 L43 31 L55 22 L50 50 H14Z', GOLD) + shape('M13 43 L51 43 L50 50 H14Z', GOLD_DARK) + ''.join(disc(x, y, 4.5, GOLD_LIGHT) for x, y in ((9, 19), (32, 9), (55, 19)))
            + disc(32, 38, 4.5, PINK) + disc(21, 39, 3, CYAN) + disc(43, 39, 3, CYAN) + gleam('M15 30 L17 38', 3))


def sword():
    return ('<g transform="rotate(45 32 32)">' + shape('M32 -6 L39 3 V38 H32Z', STEEL_DARK) + shape('M32 -6 L25 3 V38 H32Z', STEEL) + box(28.500, 42, 7, 18, 3, WOOD) + box(17, 37, 30, 8, 4, GOLD)
            + box(17, 41.500, 30, 3.500, 1.700, GOLD_DARK) + disc(32, 61, 5, GOLD) + gleam('M28.500 6 V26', 2.500, .9) + '</g>')


def shield():
    return (shape('M32 7 Q42 13 54 13 Q55 43 32 58 Q9 43 10 13 Q22 13 32 7Z', GOLD_DARK) + shape('M32 12 Q41 17 49.500 17.500 Q49.500 41 32 52.500 Q14.500 41 14.500 17.500 Q23 17 32 12Z', '#5f8cf5')
            + shape('M32 12 Q41 17 49.500 17.500 Q49.500 41 32 52.500Z', '#4770d8') + star(32, 31, 11, GOLD_LIGHT) + gleam('M18 23 Q18 30 20.500 36', 3.5))


def book(color):
    return ('<g transform="rotate(-8 32 32)">' + box(11, 9, 44, 50, 5, dark(color, .4)) + box(14, 12, 39, 44, 2, '#fff4dd') + box(9, 6, 42, 48, 5, color) + box(9, 6, 8, 48, 4, dark(color, .2))
            + star(34, 27, 10, GOLD_LIGHT) + line('M26 43 H42', GOLD_LIGHT, 3.5) + gleam('M22 11.500 H33', 3, .5) + '</g>')


def medal():
    return shape('M17 4 H28 L36 26 H25Z', '#5f8cf5') + shape('M47 4 H36 L28 26 H39Z', PINK) + disc(32, 43, 18, GOLD_DARK) + disc(32, 41, 18, GOLD) + disc(32, 41, 13, GOLD_LIGHT) + star(32, 42, 10, GOLD_DARK)


def heart():
    return shape('M32 57 Q6 40 6 23 A13.500 13.500 0 0 1 32 17 A13.500 13.500 0 0 1 58 23 Q58 40 32 57Z', '#dd3f72') + shape('M32 52 Q9 37 9 23 A11.500 11.500 0 0 1 32 19 A11.500 11.500 0 0 1 55 23 Q55 37 32 52Z', PINK) + gleam('M15 23 Q16 15.500 22 14.500', 4.5)


def bolt():
    return disc(32, 34, 27, '#2b9e74') + disc(32, 31, 27, MINT) + shape('M36 11 L17 35 H30 L27 53 L48 27 H35Z', '#fff9d6') + gleam('M11 26 A22 22 0 0 1 22 13', 4)


def cake():
    return (shape('M9 34 Q9 24 32 24 Q55 24 55 34 V50 Q55 58 32 58 Q9 58 9 50Z', '#f6d79b') + shape('M9 42 Q32 53 55 42 V45 Q32 56 9 45Z', PINK) + shape('M8 33 Q8 21 32 21 Q56 21 56 33 Q56 40 50 40 Q46 40 45 36 Q43 44 37 43 Q32 42 32 38 Q30 45 23 43 Q18 41 18 36 Q16 40 12 39 Q8 38 8 33Z', '#fffaf2')
            + disc(32, 15, 9, '#f0384f') + line('M32 7 Q33 3 38 3', '#38a072', 3) + gleam('M27 12.500 Q28 10 31 9.500', 3) + gleam('M15 29 Q20 25 27 24.500', 3, .9))


def shard(color):
    return shape('M30 5 L47 22 L42 57 L21 59 L13 27Z', color) + shape('M30 5 L47 22 L42 57 L30 26Z', dark(color, .2)) + shape('M30 5 L13 27 L30 26Z', light(color, .5)) + shape('M30 26 L42 57 L21 59Z', dark(color, .08)) + gleam('M20 22 L26 14', 3.5)


def thread(color):
    return (shape('M15 8 H49 V14 H15Z', WOOD) + shape('M15 50 H49 V56 H15Z', WOOD_DARK) + shape('M19 16 H45 V48 H19Z', color) + line('M19 22 L45 17 M19 29 L45 24 M19 36 L45 31 M19 43 L45 38 M20 49 L45 45', dark(color, .25), 2.5)
            + line('M45 46 Q57 46 56 56 Q55 61 48 60', color, 3) + gleam('M23 18 V44', 3, .45))


def feather(color):
    return (shape('M54 7 Q60 30 42 42 Q34 48 20 47 Q14 28 28 16 Q38 8 54 7Z', color) + shape('M54 7 Q60 30 42 42 Q34 48 20 47Z', dark(color, .18)) + line('M9 57 Q26 36 47 16', '#fff', 3.5) + line('M31 33 L28 25 M37 27 L35 18 M30 34 L39 36', '#fff', 2))


ITEMS = {
    'Coin': lambda: round_piece(GOLD, GOLD_DARK, GOLD_LIGHT, star(32, 32, 13, GOLD_DARK) + star(32, 30.5, 12, '#fff1b8')),
    'Silver': lambda: round_piece('#cfd8ee', '#8793bd', '#f1f5ff', star(32, 32, 13, '#8793bd') + star(32, 30.5, 12, '#ffffff')),
    'Gem': lambda: gem('#ff7aa8'), 'Gem_Blue': lambda: gem('#4fc3f0'), 'Gem_Green': lambda: gem('#5fd39b'),
    'Heart': heart, 'Stamina': bolt, 'Ticket': lambda: ticket(PINK), 'Ticket_Gold': lambda: ticket('#f5b53a'), 'Ticket_Blue': lambda: ticket(CYAN),
    'Potion_Red': lambda: potion('#ff5f7e'), 'Potion_Blue': lambda: potion('#4fa8f5'), 'Potion_Green': lambda: potion('#4fcf8e'),
    'Chest': lambda: chest(False), 'Chest_Open': lambda: chest(True), 'Key': lambda: key(GOLD, GOLD_DARK), 'Key_Silver': lambda: key(STEEL, STEEL_DARK),
    'Present': lambda: present('#ff7fa6', '#ffe58f'), 'Present_Blue': lambda: present('#5ec8ea', '#fff9ee'),
    'Crown': crown, 'Medal': medal, 'Sword': sword, 'Shield': shield, 'Book': lambda: book('#8f6fe0'), 'Book_Red': lambda: book('#ea5a6f'),
    'Cake': cake, 'Shard_Red': lambda: shard('#ff6d6d'), 'Shard_Blue': lambda: shard('#58b6f3'), 'Shard_Green': lambda: shard('#62cf8b'), 'Shard_Gold': lambda: shard('#ffc83d'), 'Shard_Violet': lambda: shard('#a98cf0'),
    'Thread': lambda: thread('#ff9dbd'), 'Feather': lambda: feather('#8fd8f5'),
}


@drawing
def item(name):
    return picture(64, 64, ITEMS[name]())
