"""White signs of 48 units, to be coloured by whoever shows them. Their strokes are 5 wide, their corners round, and what lies
behind is fainter and parted by a gap."""
import math
import zlib

from .look import drawing, picture

# A shape is a function of a colour and of how much wider it is to be: the same shape is drawn and cut out of others.


def area(path, round=3):
    return lambda color, more=0: (f'<path d="{path}" fill="{color}" stroke="{color}" stroke-width="{round + more:g}" '
                                  'stroke-linejoin="round" stroke-linecap="round"/>')


def path(path, width=5):
    return lambda color, more=0: (f'<path d="{path}" fill="none" stroke="{color}" stroke-width="{width + more:g}" '
                                  'stroke-linejoin="round" stroke-linecap="round"/>')


def disc(x, y, radius):
    return lambda color, more=0: f'<circle cx="{x:g}" cy="{y:g}" r="{radius + more / 2:g}" fill="{color}"/>'


def ring(x, y, radius, width=5):
    return lambda color, more=0: (f'<circle cx="{x:g}" cy="{y:g}" r="{radius:g}" fill="none" stroke="{color}" '
                                  f'stroke-width="{width + more:g}"/>')


def slab(x, y, width, height, radius=3):
    return lambda color, more=0: (f'<rect x="{x - more / 2:g}" y="{y - more / 2:g}" width="{width + more:g}" '
                                  f'height="{height + more:g}" rx="{radius + more / 2:g}" fill="{color}"/>')


def star(x, y, radius, points=5, depth=.5, turn=-90):
    spots = []
    for i in range(points * 2):
        angle, reach = math.radians(turn + 180 / points * i), radius * .86 * (1 if i % 2 == 0 else depth)
        spots.append(f'{x + reach * math.cos(angle):.2f} {y + reach * math.sin(angle):.2f}')
    return area('M' + 'L'.join(spots) + 'Z', radius * .28)


def all_of(*shapes):
    return lambda color, more=0: ''.join(shape(color, more) for shape in shapes)


def moved(shape, x=0, y=0, turn=0, scale=1, mirror=False):
    place = (f'translate({24 + x:g} {24 + y:g}) rotate({turn:g}) scale({-scale if mirror else scale:g} {scale:g}) '
             'translate(-24 -24)')
    return lambda color, more=0: f'<g transform="{place}">{shape(color, more / scale)}</g>'


def faint(shape):
    return lambda color, more=0: shape(color, more) if color == HOLE else f'<g opacity=".6">{shape(color, more)}</g>'


HOLE = '#000'


def cut(shape, *holes, gap=0):
    """The shape without what the holes cover."""
    def draw(color, more=0):
        if color == HOLE:
            return shape(color, more)
        covered = all_of(*holes)(HOLE, gap * 2)
        name = f'm{zlib.crc32(covered.encode()):x}'
        return (f'<mask id="{name}" maskUnits="userSpaceOnUse" x="-48" y="-48" width="144" height="144">'
                f'<rect x="-48" y="-48" width="144" height="144" fill="#fff"/>{covered}</mask>'
                f'<g mask="url(#{name})">{shape(color, more)}</g>')
    return draw


def over(front, back, gap=2.5):
    """The front, and what can be seen of the back around it."""
    return all_of(cut(back, front, gap=gap), front)


def gear(x, y, radius, teeth=8):
    spots = []
    for i in range(teeth):
        for share, reach in ((-.32, .76), (-.2, 1), (.2, 1), (.32, .76)):
            angle = 2 * math.pi * (i + share) / teeth
            spots.append(f'{x + radius * reach * math.cos(angle):.2f} {y + radius * reach * math.sin(angle):.2f}')
    return area('M' + 'L'.join(spots) + 'Z')


def person(x, y, scale=1):
    return moved(all_of(disc(24, 15, 8), area('M11 39 Q11 27.5 24 27.5 Q37 27.5 37 39 Q37 40 36 40 H12 Q11 40 11 39Z', 2)), x, y,
                 0, scale)


CHEVRON = path('M29 11 L16 24 L29 37', 6.5)
ARROW = all_of(path('M9 24 H37', 6), path('M26 12 L38 24 L26 36', 6))
SWORD = moved(all_of(area('M24 0 L28 5 V29 H20 V5Z', 2), path('M14 33 H34', 4.5), path('M24 35 V45', 5)), turn=45)
HEART = area('M24 40 Q7 28 7 17.5 A8.7 8.7 0 0 1 24 14 A8.7 8.7 0 0 1 41 17.5 Q41 28 24 40Z')
BOLT = area('M27 5 L11 27 H22 L20 43 L37 20 H26Z')
DROP = area('M24 6 Q38 22 38 30 A14 13 0 0 1 10 30 Q10 22 24 6Z')
CHECK = path('M10 25 L20 35 L38 14', 6.5)
CROSS = path('M13 13 L35 35 M35 13 L13 35', 6.5)
SHIELD = area('M24 6 Q32 11 40 11 Q41 33 24 42 Q7 33 8 11 Q16 11 24 6Z')
CROWN = area('M8 15 L16 23 L24 10 L32 23 L40 15 L36.5 36 H11.5Z')
BUBBLE = area('M10 9 H38 Q41 9 41 12 V30 Q41 33 38 33 H25 L16 41 V33 H10 Q7 33 7 30 V12 Q7 9 10 9Z')
NOTE_PAGE = area('M12 7 H36 Q38 7 38 9 V39 Q38 41 36 41 H12 Q10 41 10 39 V9 Q10 7 12 7Z')
CARD = slab(14, 8, 22, 31, 4)
SPEAKER = area('M7 19 H14 L24 10 V38 L14 29 H7Z')
LOCK = cut(slab(9, 21, 30, 21, 5), disc(24, 30, 3.5), path('M24 30 V35', 3.5))
TURNS = all_of(path('M38 20 A15 15 0 0 0 11 17'), area('M9 8 L10 20 L21 16Z', 3))

SIGNS = {
    # places
    'Home': cut(area('M24 8 L42 24 H37 V40 H11 V24 H6Z'), area('M20.5 45 V32 Q20.5 28.5 24 28.5 Q27.5 28.5 27.5 32 V45Z', 1)),
    'HomeSetting': over(cut(gear(34, 33, 12), disc(34, 33, 3.8)), area('M21 7 L39 23 H34 V39 H8 V23 H3Z'), 2),
    'HomeSettingOpen': over(cut(gear(29, 29, 15), disc(29, 29, 5)), area('M21 7 L39 23 H34 V39 H8 V23 H3Z'), 2),
    'Quest': all_of(path('M13 7 V42'), cut(area('M19 9 Q27 5 33 9 T42 9 L38 18 L42 27 Q36 30 30 26 T19 27Z'), star(29, 17.5, 6))),
    'Card': over(moved(cut(CARD, star(25, 23, 7.5)), 2, 1, 10), faint(moved(CARD, -4, 0, -14))),
    'Gacha': all_of(ring(24, 18, 12.5, 4.5), disc(19, 20, 4), disc(28, 22, 4), disc(24.5, 13, 3.5),
                    over(all_of(cut(area('M14 33 H34 L37 42 H11Z'), disc(24, 37, 3)), disc(24, 37, 1.2)), path('M14 32 H34', 2))),
    'Guild': all_of(path('M9 8 H39'), cut(area('M13 12 H35 V39 L24 32 L13 39Z'), star(24, 21, 7))),
    'Shop': all_of(area('M10 8 H38 L42 19 H6Z'), cut(faint(area('M10 25 H38 V40 H10Z')), slab(27, 29, 7, 14, 1)),
                   disc(11, 20, 4.5), disc(19.7, 20, 4.5), disc(28.3, 20, 4.5), disc(37, 20, 4.5)),
    'Map': cut(area('M7 12 L18 8 L30 12 L41 8 V36 L30 40 L18 36 L7 40Z'), path('M18 9 V35 M30 13 V39', 2.5)),
    'Explore': cut(disc(24, 24, 18.5), area('M33 15 L27 27 L15 33 L21 21Z', 2)),
    'Raid': cut(area('M7 7 Q12 10 16 12 Q24 8.5 32 12 Q36 10 41 7 Q42 16 38 21 Q40 31 33 36 L31 41 H17 L15 36 Q8 31 10 21 Q6 16 '
                     '7 7Z'),
                area('M15 21 L21 25 Q17 29 15 25Z', 1.5), area('M33 21 L27 25 Q31 29 33 25Z', 1.5),
                path('M20 41 V36 M24 42 V36 M28 41 V36', 2)),
    'Battle': over(SWORD, moved(SWORD, mirror=True), 1.8),
    'World': cut(disc(24, 24, 18.5), path('M6 24 H42 M24 5 V43 M24 5.5 Q6 24 24 42.5 Q42 24 24 5.5', 2.5)),

    # things to open
    'Present': all_of(cut(area('M9 27 H39 V41 H9Z'), slab(21, 20, 6, 30, 0)), cut(area('M7 17 H41 V23 H7Z'),
                                                                                  slab(21, 10, 6, 20, 0)),
                      path('M24 15 Q14 16 13.5 10.5 Q14 5 19 7 Q23 9 24 15 Q25 9 29 7 Q34 5 34.5 10.5 Q34 16 24 15Z', 3.5)),
    'Mission': cut(all_of(slab(9, 9, 30, 33, 5), slab(17, 5, 14, 9, 4)), path('M15 22 L18 25 L23 19 M15 33 L18 36 L23 30', 3),
                   path('M28 23 H33 M28 34 H33', 3),
                   path('M16 14.5 H32', 2)),
    'News': all_of(area('M8 20 H16 L33 10 V38 L16 29 H8Z'), faint(area('M13 33 H19 L21.5 41 H16Z')),
                   path('M39 18 Q43 24 39 30', 4)),
    'Settings': cut(gear(24, 24, 19.5), disc(24, 24, 6)),
    'Friend': over(person(5, 2, .95), faint(person(-9, -2, .8)), 2),
    'Profile': person(0, 0),
    'Chat': cut(BUBBLE, disc(16, 21, 2.8), disc(24, 21, 2.8), disc(32, 21, 2.8)),
    'Mail': cut(area('M8 11 H40 V37 H8Z', 5), path('M9 14 L24 27 L39 14', 3)),
    'Bell': all_of(area('M24 7 Q35 8 35 20 Q35 29 39 33 H9 Q13 29 13 20 Q13 8 24 7Z'), path('M20 40 Q24 43.5 28 40', 4)),
    'Story': cut(area('M24 13 Q16 8 6 10 V36 Q16 34 24 39 Q32 34 42 36 V10 Q32 8 24 13Z'), path('M24 14 V38', 2.5),
                 path('M12 18 L18 19 M12 25 L18 26 M36 18 L30 19 M36 25 L30 26', 2.5)),
    'Calendar': cut(all_of(slab(7, 10, 34, 32, 5), path('M16 7 V12 M32 7 V12', 4.5)), path('M8 19.5 H40', 2.5),
                    star(24, 31, 7.5)),
    'Ranking': all_of(area('M18.5 20 H29.5 V40 H18.5Z'), faint(area('M8 28 H14 V40 H8Z')), faint(area('M34 32 H40 V40 H34Z')),
                      star(24, 10, 6.5)),
    'Notes': cut(NOTE_PAGE, path('M17 16 H31 M17 24 H31 M17 32 H26', 3)),
    'Bag': cut(all_of(area('M11 21 Q11 13 24 13 Q37 13 37 21 V38 Q37 41 34 41 H14 Q11 41 11 38Z'),
                      path('M18 12 Q18 6.5 24 6.5 Q30 6.5 30 12', 4)),
               path('M10 26 H38', 2.5), slab(20, 23.5, 8, 8, 2)),
    'Deck': over(moved(slab(15, 10, 20, 29, 4), 5, 1, 14), all_of(over(faint(moved(slab(15, 10, 20, 29, 4), -1, -1, 0)),
                                                                   faint(moved(slab(15, 10, 20, 29, 4), -7, 1, -14)), 1.8)), 1.8),

    # money and treasure
    'Heart': HEART,
    'Stamina': BOLT,
    'Coin': cut(disc(24, 24, 18.5), ring(24, 24, 14, 2), star(24, 24.5, 8.5)),
    'Ticket': cut(moved(area('M6 14 H42 V21 Q38 24 42 27 V34 H6 V27 Q10 24 6 21Z'), turn=-18),
                  moved(all_of(star(20, 24, 6.5), path('M33 15 V17 M33 22 V25 M33 30 V32', 2.5)), turn=-18)),
    'Key': all_of(ring(16, 16, 8, 6), path('M22 22 L38 38 M33 33 L38 28 M27.5 27.5 L32 23', 5)),
    'Treasure': all_of(cut(area('M8 20 V17 Q8 9 16 9 H32 Q40 9 40 17 V20Z'), path('M16 7 V22 M32 7 V22', 2.5)),
                       cut(area('M8 26 H40 V39 H8Z'), path('M16 20 V44 M32 20 V44', 2.5), slab(19.5, 20, 9, 12, 2)),
                       slab(21.5, 22, 5, 8, 2)),
    'Potion': cut(all_of(area('M20 10 H28 V18 Q38 22 38 31 Q38 41 24 41 Q10 41 10 31 Q10 22 20 18Z'), path('M18 7.5 H30', 5)),
                  path('M14 28 Q19 24.5 24 28 T34 28', 2.8), disc(20, 34, 2), disc(27, 33, 1.6)),
    'Medal': over(cut(disc(24, 30, 12.5), star(24, 30, 7.5)), faint(area('M13 6 H21 L27 20 H19Z M35 6 H27 L21 20 H29Z', 2)), 1.5),
    'Crown': all_of(CROWN, disc(8, 13, 3), disc(24, 8, 3.2), disc(40, 13, 3), path('M12 41 H36', 4)),
    'Tag': cut(moved(area('M10 24 L19 14 H39 V34 H19Z', 4), turn=-45, x=1, y=1), moved(disc(18, 24, 3), turn=-45, x=1, y=1)),

    # for battles
    'Sword': SWORD,
    'Shield': cut(SHIELD, path('M24 7 V41', 2.5)),
    'Strengthen': all_of(path('M12 24 L24 12 L36 24', 6.5), faint(path('M12 38 L24 26 L36 38', 6.5))),
    'Bomb': all_of(disc(21, 28, 14), path('M31 18 L34 15 Q37 12 40 15', 4), star(41, 8.5, 5, 4, .45)),
    'Fire': cut(area('M25 5 Q27 13 34 19 Q39 24 38 30 Q37 42 24 42 Q11 42 10 30 Q10 22 17 15 Q18 20 21 21 Q21 12 25 5Z'),
                area('M24 27 Q31 33 29 37 Q27 40 24 40 Q21 40 19 37 Q18 33 24 27Z', 1)),
    'Water': cut(DROP, path('M16.5 30 Q17 35.5 22 37', 3)),
    'Leaf': cut(area('M8 36 Q4 12 40 8 Q42 40 16 39 Q11 39 8 36Z'), path('M5 43 Q14 28 29 20', 2.8)),
    'Sun': all_of(disc(24, 24, 9.5),
                  path(' '.join(f'M{24 + 15.5 * math.cos(a):.1f} {24 + 15.5 * math.sin(a):.1f} L{24 + 18.5 * math.cos(a):.1f} '
                                f'{24 + 18.5 * math.sin(a):.1f}' for a in [i * math.pi / 4 for i in range(8)]), 4.5)),
    'Moon': area('M28 7 A18 18 0 1 0 41 31 A15.5 15.5 0 0 1 28 7Z'),

    # the player's things
    'Costume': cut(area('M17 8 L20 8 Q24 13 28 8 L31 8 L33 17 L29 21 L38 38 Q24 43 10 38 L19 21 L15 17Z'),
                   path('M18.5 22.5 H29.5', 2.5)),
    'Camera': cut(all_of(slab(6, 13, 36, 27, 6), area('M18 13 L20 9 H28 L30 13Z')), ring(24, 26, 7.5, 3), disc(36, 19, 1.8)),
    'Music': all_of(path('M18 35 V12 L37 8 V31', 4.5), disc(13.5, 35, 6), disc(32.5, 31, 6)),
    'Sound': all_of(SPEAKER, path('M30 18 Q34 24 30 30', 4), path('M36 12 Q44 24 36 36', 4)),
    'Silent': all_of(SPEAKER, path('M31 19 L41 29 M41 19 L31 29', 4.5)),
    'Edit': over(moved(all_of(area('M20 5 H28 V11 H20Z', 2), area('M20 16 H28 V34 L24 42 L20 34Z', 2)), 3, -2, 45),
                 faint(path('M8 41 H24', 4)), 1),
    'Trash': all_of(path('M9 13 H39 M19 8 H29', 4.5), cut(area('M12 19 H36 L34 41 H14Z'), path('M20 24 V36 M28 24 V36', 3))),
    'Phone': cut(slab(13, 5, 22, 38, 5), slab(16.5, 11, 15, 23, 1.5), disc(24, 38.5, 1.8)),
    'Vibrate': all_of(cut(moved(slab(15, 7, 18, 34, 4), turn=0), slab(18.5, 12, 11, 20, 1), disc(24, 36.5, 1.6)),
                      path('M8 17 V31 M40 17 V31', 4)),
    'Eye': cut(area('M5 24 Q14 11 24 11 Q34 11 43 24 Q34 37 24 37 Q14 37 5 24Z', 2), ring(24, 24, 7, 3)),

    # what buttons do
    'Back': all_of(area('M7 19 L20 8 V30Z'), path('M19 19 H30 Q39 19 39 28 Q39 37 30 37 H18', 6)),
    'Close': CROSS,
    'Check': CHECK,
    'Plus': path('M24 10 V38 M10 24 H38', 6.5),
    'Minus': path('M10 24 H38', 6.5),
    'Left': CHEVRON,
    'Right': moved(CHEVRON, mirror=True),
    'Up': moved(CHEVRON, turn=90),
    'Down': moved(CHEVRON, turn=-90),
    'Next': ARROW,
    'Search': all_of(ring(20, 20, 11.5, 5.5), path('M29.5 29.5 L40 40', 7)),
    'Sort': all_of(path('M15 39 V12', 5), path('M7 18 L15 10 L23 18', 5), faint(path('M33 9 V36', 5)),
                   faint(path('M25 30 L33 38 L41 30', 5))),
    'Filter': area('M8 9 H40 L28.5 24 V35 L19.5 40 V24Z', 4),
    'List': all_of(disc(10, 13, 3.3), disc(10, 24, 3.3), disc(10, 35, 3.3), path('M19 13 H39 M19 24 H39 M19 35 H39', 5)),
    'Grid': all_of(slab(7, 7, 15, 15, 4), slab(26, 7, 15, 15, 4), slab(7, 26, 15, 15, 4), slab(26, 26, 15, 15, 4)),
    'Lock': all_of(LOCK, path('M16 21 V15 A8 8 0 0 1 32 15 V21', 5)),
    'Unlock': all_of(LOCK, path('M16 21 V13 A8 8 0 0 1 31 10', 5)),
    'Exchange': all_of(path('M9 17 H35', 5), path('M28 9 L37 17 L28 25', 5), faint(path('M39 33 H13', 5)),
                       faint(path('M20 25 L11 33 L20 41', 5))),
    'Reload': all_of(TURNS, moved(TURNS, turn=180)),
    'Download': all_of(path('M24 7 V28', 6), path('M14 20 L24 30 L34 20', 6), path('M8 33 V40 H40 V33', 5)),
    'Share': all_of(path('M14 24 L34 12 M14 24 L34 36', 3.5), disc(13, 24, 6.5), disc(35, 11.5, 6.5), disc(35, 36.5, 6.5)),
    'Leave': all_of(path('M24 8 H11 V40 H24', 5), path('M20 24 H39 M32 15 L41 24 L32 33', 5)),
    'Play': area('M15 9 L38 24 L15 39Z', 5),
    'Pause': all_of(slab(11, 9, 9, 30, 3), slab(28, 9, 9, 30, 3)),
    'Skip': all_of(area('M8 12 L22 24 L8 36Z', 4), area('M24 12 L38 24 L24 36Z', 4), path('M42 11 V37', 4)),

    # what there is to know
    'Help': all_of(path('M15 17 Q15 8 24 8 Q33 8 33 16 Q33 21 28 23.5 Q24 25.5 24 30', 6), disc(24, 39.5, 3.8)),
    'Info': all_of(disc(24, 10.5, 4), path('M19 22 H24 V38 M18 38 H30', 5.5)),
    'Warning': cut(area('M24 8 L42 39 H6Z', 5), path('M24 19 V27', 4.5), disc(24, 34, 2.7)),
    'Clock': cut(disc(24, 24, 18.5), path('M24 13 V25 L32 29', 4)),
    'Hourglass': cut(all_of(area('M13 10 H35 Q35 19 27 24 Q35 29 35 38 H13 Q13 29 21 24 Q13 19 13 10Z'),
                            path('M11 8 H37 M11 40 H37', 4.5)),
                     area('M18 15 H30 Q28 20 24 21 Q20 20 18 15Z', 0), area('M18 35 Q20 31 24 30 Q28 31 30 35Z', 0)),
    'Star': star(24, 25.5, 20),
}

@drawing
def glyph(name):
    return picture(48, 48, SIGNS[name]('#fff'))
