"""The townspeople, and the things around them that have a song of their own. All stand on y 0, in the light of day."""
from .figures import BLUSH, FRINGE, SKIN, SKIN_SHADE, Character, bare_arm, both, dress, folds, mirrored
from .look import *

LAMP = gradient('lamp', (0, '#fff3c4', 1), (.3, '#ffd766', .5), (1, '#ffb347', 0), way='', kind='radial')


def shine(x, y, radius, opacity=.6):
    """Soft lamplight; the picture has to begin with LAMP."""
    return circle(x, y, radius, 'url(#lamp)', f'opacity="{opacity}"')


# --- people ---

TOWNSPEOPLE = {  # hair, its shade, clothes, accent, the cut of the hair
    'man': (Character('#8a5a3c', '#6f452c', '#5fa8d8', '#fffdf6'), 'Borun'),
    'boy': (Character('#c9774a', '#a85c36', '#5fbf98', '#ff6b5e'), 'Noza'),
    'mother': (Character('#b0623f', '#8f4a2e', '#e8709c', '#ffd9e6'), 'Juv'),
    'father': (Character('#5c5088', '#463c6e', '#5f7fe0', '#dfe6ff'), 'Nirel'),
    'child': (Character('#f0b45a', '#d6953c', '#f48a5c', '#fff0b8'), 'Vyx'),
}


def arm(color, side, raised, bent):
    """As those of the cast: raised 0 hangs down, 90 points outward; bent turns the lower half further."""
    x, y = side * 35, 83
    a, b = math.radians(raised), math.radians(raised + bent)
    ex, ey = x + side * 25 * math.sin(a), y + 25 * math.cos(a)
    hx, hy = ex + side * 25 * math.sin(b), ey + 25 * math.cos(b)
    upper = f'M{x} {y} L{x + (ex - x) * .55:.1f} {y + (ey - y) * .55:.1f}'
    return (bare_arm(f'M{x} {y} Q{ex:.1f} {ey:.1f} {hx:.1f} {hy:.1f}', hx, hy)
            + line(upper, dark(color, .12), 26) + line(upper, color, 23))


def legs(shoes):
    return both(lambda side: placed(line('M0 0 V32', SKIN_SHADE, 20) + line('M-1 0 V32', SKIN, 16) + line('M0 26 V32', '#fff', 20)
                                    + shape('M-13 34 H13 Q20 52 14 52 H-14 Q-20 52 -13 34Z', shoes), side * 20, 140))


def clothes(name, c):
    if name in ('mother', 'child'):
        return dress(c.dress, light(c.dress, .4)) + folds(c.dress)
    return (shape('M-36 118 H36 L38 156 Q20 162 4 156 L0 142 L-4 156 Q-20 162 -38 156Z', dark(c.dress, .55), 3)
            + shape('M-31 64 Q0 78 31 64 L43 130 Q0 144 -43 130Z', c.dress, 3)
            + line('M-40 122 Q0 136 40 122', light(c.dress, .4), 6))


def hat(name, c):
    """What each of the townspeople wears, seen from both sides."""
    return {
        'man': shape('M-50 -62 Q-86 -112 -40 -126 Q-22 -154 6 -138 Q42 -152 50 -122 Q84 -104 50 -62Z', c.accent, 4)
        + shape('M-52 -74 Q0 -90 52 -74 L50 -50 Q0 -66 -50 -50Z', '#e6dfd2', 3),
        'boy': shape('M-72 -34 Q-70 -92 0 -92 Q70 -92 72 -34 Q0 -62 -72 -34Z', c.accent, 4) + circle(0, -93, 8, '#fff'),
        'mother': circle(0, -88, 27, c.hair_shade) + circle(0, -92, 24, c.hair),
        'father': '',
        'child': both(lambda side: circle(side * 62, -50, 24, c.hair_shade) + circle(side * 63, -53, 20, c.hair)
                      + circle(side * 48, -42, 8, PINK)),
    }[name]


def back_of_head(hair, shade):
    return (ellipse(0, 0, 75, 76, shade)
            + shape('M-75 0 A75 76 0 0 1 75 0 Q74 34 52 48 Q44 30 34 50 Q18 32 0 54 Q-18 32 -34 50 Q-44 30 -52 48 Q-74 34 -75 0Z',
                    hair)
            + line('M-50 -44 Q-30 -66 2 -66', '#ffffff', 7, 'opacity=".45"')
            + line('M0 -58 Q-8 -30 -2 -8 M22 -54 Q30 -34 26 -14', shade, 3.5))


def watching(name, raised=8):
    """One of the townspeople from behind, the right arm raised so far."""
    c, _ = TOWNSPEOPLE[name]
    return (arm(c.dress, -1, 12, -6) + arm(c.dress, 1, raised, -4) + legs(dark(c.dress, .5)) + clothes(name, c)
            + both(lambda side: ellipse(side * 73, 8, 9, 13, SKIN_SHADE)) + back_of_head(c.hair, c.hair_shade) + hat(name, c))


def glad(x, y, size=1, mouth='#a92f4e', ink='#3b3058'):
    """The face of all that sings."""
    return placed(both(lambda side: line(f'M{side * 27 - 11} 6 Q{side * 27} -10 {side * 27 + 11} 6', ink, 6)
                       + ellipse(side * 44, 22, 10, 6.5, '#ff8f8f', 'opacity=".7"'))
                  + shape('M-13 16 Q0 12 13 16 Q14 42 0 42 Q-14 42 -13 16Z', mouth, 3)
                  + ellipse(0, 35, 8, 5, '#ff8fa0'), x, y, size)


def singer(name):
    """One of the townspeople, facing us with open arms."""
    c, cut = TOWNSPEOPLE[name]
    more = {'man': both(lambda side: shape(f'M0 30 Q{side * 16} 20 {side * 30} 34 Q{side * 14} 40 0 34Z', c.hair_shade, 3)),
            'father': both(lambda side: f'<circle cx="{side * 27}" cy="10" r="17" fill="none" stroke="#fff" stroke-width="4"/>')
            + line('M-10 8 Q0 4 10 8', '#fff', 4)}
    apron = shape('M-26 84 H26 L40 150 Q0 164 -40 150Z', '#fffdf6', 3) if name == 'man' else ''
    head = ellipse(0, 8, 68, 64, SKIN) + both(lambda side: ellipse(side * 45, 32, 11, 7, BLUSH, 'opacity=".6"'))
    return (ellipse(0, 0, 77, 77, c.hair_shade) + arm(c.dress, -1, 96, 40) + arm(c.dress, 1, 96, 40) + legs(dark(c.dress, .5))
            + clothes(name, c) + apron
            + head + glad(0, 12, .95) + more.get(name, '') + shape(FRINGE[cut], c.hair, 3)
            + line('M-50 -50 Q-28 -70 6 -68', '#fff', 7, 'opacity=".5"') + hat(name, c))


def shade(x, y, across):
    """What the light leaves dark on the ground."""
    return ellipse(x, y, across, across * .13, '#101a40', 'opacity=".3"')


def standing(body, width, height, scale=1):
    """A picture of something that stands on y 0."""
    return picture(width, height, LAMP + placed(shade(0, -2, width * .36) + body, width / 2, height - 14), pivot=(.5, 0),
                   scale=scale)


def person(body, x=0, size=1, y=0):
    return placed(shade(0, 192, 56) + body, x, y - 190 * size, size)


def cat_behind():
    fur, shade = '#f0c89a', '#d6a472'
    return (line('M46 -10 Q104 -14 96 -66 Q92 -84 78 -80', shade, 17) + shape('M-50 0 Q-62 -92 0 -96 Q62 -92 50 0Z', fur, 6)
            + mirrored(shape('M14 -146 L52 -176 L52 -128Z', fur, 8)) + ellipse(0, -118, 56, 46, fur)
            + line('M0 -150 V-136 M-14 -148 V-138 M14 -148 V-138 M-18 -60 H18 M-22 -42 H22', shade, 6))


# --- the things that sing ---

def singing_tree():
    crown = ((-86, -262, 74), (84, -256, 78), (-52, -340, 76), (56, -338, 74), (0, -272, 104), (0, -390, 60))
    fruit = ((-104, -300), (-20, -404), (78, -366), (112, -244), (-74, -214), (36, -196))
    return (shape('M-30 -190 Q-22 -60 -62 0 Q-30 -10 -12 -2 Q0 -8 14 -2 Q34 -10 62 0 Q22 -60 30 -190Z', '#8a5a3a', 4)
            + line('M-10 -150 Q-8 -70 -22 -24 M12 -120 Q12 -60 20 -30', '#6f452c', 5)
            + ''.join(circle(x, y + 7, r, '#45a07a') for x, y, r in crown)
            + ''.join(circle(x, y - 3, r - 4, '#5fc492') for x, y, r in crown)
            + ''.join(line(f'M{x - 40} {y - 26} Q{x - 26} {y - 52} {x + 4} {y - 54}', '#ffffff', 7, 'opacity=".28"')
                      for x, y, _ in crown[:4])
            + ''.join(shine(x, y, 34, .8) + star(x, y, 13, WARM) for x, y in fruit) + glad(0, -282, 1.15))


def singing_pot():
    """A stew that has boiled over with joy."""
    return (both(lambda side: line(f'M{side * 86} -104 Q{side * 120} -100 {side * 106} -66', '#8a5a3a', 13))
            + shape('M-92 -122 Q-112 -6 -46 -4 H46 Q112 -6 92 -122Z', '#f07a52', 8)
            + shape('M40 -122 H92 Q112 -6 46 -4 H14 Q74 -20 62 -122Z', '#d9623e', 4)
            + line('M-74 -96 Q-82 -50 -62 -28', '#ffffff', 8, 'opacity=".4"') + box(-102, -136, 204, 20, 10, '#ffb08a')
            + placed(shape('M-90 -6 Q-82 -48 0 -50 Q82 -48 90 -6Z', '#f07a52', 6) + circle(0, -60, 13, '#8a5a3a')
                     + line('M-60 -24 Q-40 -38 -14 -40', '#ffffff', 7, 'opacity=".4"'),
                     10, -146, turn=7) + glad(-6, -74, .95))


def singing_flower():
    petals = ''.join(placed(ellipse(0, -58, 31, 40, '#ff8fb4') + ellipse(0, -64, 18, 26, '#ffb3cd'), 0, -214, turn=i * 45)
                     for i in range(8))
    return (line('M0 -150 Q-12 -70 0 0', '#45a07a', 13) + shape('M-4 -40 Q-70 -40 -84 -92 Q-22 -96 -4 -40Z', '#5fc492', 4)
            + shape('M0 -64 Q60 -70 72 -120 Q14 -118 0 -64Z', '#5fc492', 4)
            + line('M-8 -44 Q-44 -60 -66 -80 M6 -70 Q36 -88 56 -108', '#45a07a', 4)
            + petals + circle(0, -212, 52, '#e8a02e') + circle(0, -215, 50, '#ffd15c') + glad(0, -224, .78))


def singing_cat():
    fur, shade, pale = '#f7cf9f', '#dba876', '#fff4e4'
    return (line('M52 -16 Q118 -18 104 -84 Q100 -100 84 -96', shade, 20) + shape('M-56 0 Q-70 -110 0 -112 Q70 -110 56 0Z', fur, 8)
            + ellipse(0, -44, 34, 46, pale) + both(lambda side: ellipse(side * 24, -3, 20, 12, pale))
            + mirrored(shape('M16 -186 L62 -222 L64 -160Z', fur, 10) + shape('M30 -186 L56 -206 L56 -170Z', '#ffb0b0', 3))
            + ellipse(0, -142, 72, 58, fur)
            + line('M0 -192 V-174 M-17 -188 V-175 M17 -188 V-175', shade, 7) + ellipse(0, -118, 32, 22, pale)
            + line('M-50 -128 L-84 -134 M-50 -118 L-84 -114 M50 -128 L84 -134 M50 -118 L84 -114', '#ffffff', 3.5, 'opacity=".8"')
            + glad(0, -148, .95) + shape('M-6 -135 H6 L0 -128Z', '#e8708f', 3) + line('M-34 -92 Q0 -76 34 -92', '#ff6b5e', 12)
            + circle(0, -78, 10, WARM))


def singing_bear():
    fur, shade, pale = '#b07a52', '#8f5f3e', '#f0d2ae'
    return (both(lambda side: line(f'M{side * 62} -150 Q{side * 118} -160 {side * 126} -214', shade, 40)
                 + line(f'M{side * 62} -154 Q{side * 116} -164 {side * 124} -214', fur, 34)
                 + ellipse(side * 36, -12, 34, 20, shade))
            + ellipse(0, -90, 84, 92, shade) + ellipse(0, -94, 81, 88, fur) + ellipse(0, -80, 52, 58, pale)
            + both(lambda side: circle(side * 62, -284, 27, fur) + circle(side * 62, -282, 14, '#f0a890'))
            + ellipse(0, -224, 86, 74, fur)
            + ellipse(0, -200, 40, 32, pale) + line('M-62 -166 Q0 -136 62 -166', '#3fb7a5', 22)
            + shape('M30 -156 L62 -150 L58 -92 L34 -98Z', '#3fb7a5', 6)
            + glad(0, -226, 1.1) + ellipse(0, -214, 11, 8, '#4a3040')
            + line('M-58 -262 Q-40 -284 -8 -288', '#ffffff', 8, 'opacity=".35"'))


def singing_kettle():
    body, shade = '#6fd3b8', '#48ac94'
    return (line('M-62 -120 Q-70 -216 0 -216 Q70 -216 62 -120', '#8a5a3a', 14) + line('M70 -66 Q112 -74 116 -128', shade, 28)
            + line('M70 -70 Q108 -78 113 -126', body, 20)
            + shape('M-84 -76 Q-84 -142 0 -142 Q84 -142 84 -76 Q84 -4 40 -4 H-40 Q-84 -4 -84 -76Z', body, 6)
            + shape('M46 -130 Q84 -120 84 -76 Q84 -4 40 -4 H6 Q64 -24 62 -76 Q62 -112 46 -130Z', shade, 3)
            + shape('M-42 -138 Q0 -164 42 -138Z', shade, 8) + circle(0, -162, 10, WARM)
            + line('M-64 -100 Q-58 -122 -34 -128', '#ffffff', 8, 'opacity=".55"')
            + ''.join(circle(x, y, 5, '#ffffff', 'opacity=".6"') for x, y in ((-60, -30), (-40, -16), (56, -34), (34, -18)))
            + glad(-6, -78, .95))


def singing_cup():
    return (ellipse(0, -10, 106, 18, '#e0d6ee') + ellipse(0, -15, 104, 16, '#fffdf6')
            + line('M68 -94 Q118 -98 104 -58 Q94 -34 58 -40', '#e0d6ee', 14)
            + shape('M-78 -116 Q-78 -18 -32 -18 H32 Q78 -18 78 -116Z', '#fffdf6', 6)
            + shape('M44 -116 H78 Q78 -18 32 -18 H8 Q52 -36 44 -116Z', '#ebe0f4', 3)
            + ellipse(0, -117, 78, 17, '#ebe0f4') + ellipse(0, -115, 68, 12, '#c98a52')
            + ''.join(star(x, y, 8, color)
                      for x, y, color in ((-58, -92, PINK), (-48, -42, CYAN), (60, -92, WARM), (46, -44, MINT)))
            + ''.join(line(f'M{x} -140 q-14 -16 0 -32 q14 -16 0 -32', '#ffffff', 8, 'opacity=".45"') for x in (-24, 20))
            + glad(0, -76, .85))


def singing_piano():
    wood, shade = '#8f7fe0', '#7062c4'
    white = ''.join(box(-111 + i * 18.5, -104, 17, 28, 3, '#fffdf6') for i in range(12))
    black = ''.join(box(-98 + i * 18.5, -104, 9, 16, 2, '#3b3566') for i in range(11) if i % 7 not in (2, 6))
    return (box(-116, -252, 232, 250, 14, shade) + box(-112, -250, 216, 244, 12, wood)
            + box(-126, -264, 252, 22, 9, light(wood, .2)) + box(-92, -228, 184, 104, 12, light(wood, .14))
            + box(-126, -108, 252, 40, 9, shade) + white + black
            + both(lambda side: box(side * 108 - 10, -72, 20, 72, 6, light(wood, .2)))
            + box(-82, -56, 164, 46, 8, shade) + both(lambda side: circle(side * 14, -16, 7, WARM))
            + both(lambda side: box(side * 72 - 7, -300, 14, 34, 4, '#fffdf6') + shine(side * 72, -314, 34, .9)
                   + ellipse(side * 72, -310, 5, 10, WARM)) + glad(0, -182, 1.1))


def singing_organ():
    wood, shade, metal = '#c4764c', '#a05a38', '#f4c860'
    pipes = ''
    for i, height in enumerate((120, 156, 186, 212, 186, 156, 120)):
        x = (i - 3) * 35
        pipes += (box(x - 14, -166 - height, 28, height + 10, 12, dark(metal, .22))
                  + box(x - 14, -166 - height, 21, height + 10, 10, metal)
                  + box(x - 9, -160 - height, 5, height - 20, 2.5, '#fff6cf')
                  + shape(f'M{x - 8} -196 L{x} -216 L{x + 8} -196Z', '#7a4a3a', 3))
    white = ''.join(box(-93 + i * 17, -82, 15.5, 20, 3, '#fffdf6') for i in range(11))
    black = ''.join(box(-82 + i * 17, -82, 8, 11, 2, '#3b3566') for i in range(10) if i % 7 not in (2, 6))
    return (pipes + box(-132, -178, 264, 178, 14, shade) + box(-128, -176, 248, 170, 12, wood)
            + box(-142, -190, 284, 22, 9, light(wood, .25))
            + box(-112, -86, 224, 32, 8, shade) + white + black + box(-70, -42, 140, 36, 8, shade) + star(0, -398, 22, WARM)
            + glad(0, -130, 1))


def family_home():
    wall, roof = '#ffeedd', '#e8708f'
    tiles = ''.join(line(f'M{-150 + row * 22} {-188 - row * 34} H{150 - row * 22}', dark(roof, .16), 5) for row in range(4))
    window = ''.join(shine(x, -118, 64, .8) + box(x - 25, -146, 50, 54, 12, '#fffdf6') + box(x - 19, -140, 38, 42, 8, '#ffe9a0')
                     + line(f'M{x} -140 V-98 M{x - 19} -119 H{x + 19}', '#fffdf6', 5)
                     for x in (-88, 88))
    return (box(70, -322, 34, 84, 5, '#c98a62') + box(64, -328, 46, 14, 5, '#a86c48') + box(-134, -186, 268, 190, 6, wall)
            + box(94, -186, 40, 190, 6, dark(wall, .1))
            + shape('M-172 -174 L-66 -322 H66 L172 -174Z', roof, 14) + tiles + window + shine(0, -60, 116, .7)
            + shape('M-36 2 V-84 Q-36 -122 0 -122 Q36 -122 36 -84 V2Z', '#ffe9a0', 3)
            + shape('M36 2 V-84 Q36 -106 24 -116 L62 -100 V14Z', '#a86c48', 3)
            + circle(0, -232, 20, '#fffdf6') + circle(0, -232, 14, '#ffe9a0'))


THINGS = {  # what sings, and the size of its picture
    'tree': (singing_tree, 360, 470), 'pot': (singing_pot, 270, 240), 'flower': (singing_flower, 220, 330),
    'cat': (singing_cat, 260, 245), 'bear': (singing_bear, 300, 335), 'kettle': (singing_kettle, 260, 245),
    'cup': (singing_cup, 250, 235), 'piano': (singing_piano, 270, 360), 'organ': (singing_organ, 300, 445),
    'home': (family_home, 360, 355),
}


@drawing
def movie_singer(name, scale=1.4):
    """A thing, an animal or one of the townspeople, in song."""
    if name in TOWNSPEOPLE:
        return picture(260, 360, placed(person(singer(name)), 130, 346), pivot=(.5, 0), scale=scale)
    draw, width, height = THINGS[name]
    return standing(draw(), width, height, scale)


