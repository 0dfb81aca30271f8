"""The night sky over the islands, and what stands in it."""
import random

from .look import *


def stars(width, height, count, seed=7):
    chance, out = random.Random(seed), ''
    for i in range(count):
        x, y = chance.uniform(0, width), chance.uniform(0, height)
        strength = 1 - .7 * y / height
        if i % 11 == 0:
            out += star(x, y, chance.uniform(5, 8), mix('#fff3b8', DUSK, .4 - .4 * strength), chance.uniform(-110, -70))
        else:
            out += circle(x, y, chance.choice((1, 1.4, 2, 2.6)), '#fff', f'opacity="{chance.uniform(.3, .9) * strength:.2f}"')
    return out


def cloud(x, y, scale, opacity):
    outline = 'M0 0 Q-4 -22 20 -24 Q30 -46 58 -38 Q78 -58 104 -38 Q132 -42 136 -20 Q158 -18 156 0 Q150 10 128 7 Q106 15 82 8 Q56 17 30 8 Q8 11 0 0Z'
    return placed(shape(outline, '#8d84d8', more=f'opacity="{opacity}"'), x, y, scale)


def tree(x, y, scale=1, leaf='#6fd39a'):
    return placed(box(-4, -22, 8, 24, 3, '#8a5a3a') + circle(0, -38, 22, dark(leaf, .15)) + circle(-4, -42, 19, leaf)
                  + line('M-16 -48 Q-12 -56 -4 -57', '#fff', 4, 'opacity=".4"'), x, y, scale)


def house(x, y, scale=1, roof=PINK):
    return placed(box(-20, -28, 40, 30, 3, PAPER) + shape('M-28 -26 L0 -52 L28 -26Z', roof, 5)
                  + box(-6, -16, 12, 18, 5, '#8a5a3a') + circle(12, -14, 4.5, '#ffd766'), x, y, scale)


def lighthouse(x, y, scale=1):
    beam = gradient('beam', (0, '#fff3b0', .55), (1, '#fff3b0', 0), way='x1="1" x2="0"')
    return placed(beam + shape('M0 -64 L-150 -104 L-150 -36Z', 'url(#beam)') + shape('M-12 0 L-8 -56 H8 L12 0Z', PAPER)
                  + shape('M-11 -14 L-10 -28 H10 L11 -14Z M-9 -42 L-8 -54 H8 L9 -42Z', '#ff6f6f')
                  + box(-9, -70, 18, 15, 3, '#ffe58f') + shape('M-13 -68 L0 -82 L13 -68Z', '#ff6f6f', 3), x, y, scale)


def island(x, y, scale, grass, rock, top):
    """A piece of land that floats, and what stands on it."""
    ground = ('M-98 0 Q-92 -18 -56 -18 Q-20 -32 16 -22 Q70 -24 98 0 Q94 18 72 14 Q60 28 44 16 Q24 30 6 17 Q-14 30 -32 16 '
              'Q-52 28 -66 14 Q-94 18 -98 0Z')
    return placed(shape('M-92 6 Q-70 34 -48 40 Q-40 70 -14 84 Q-2 104 10 82 Q36 72 44 44 Q74 34 92 6Z', rock)
                  + shape('M10 82 Q36 72 44 44 Q74 34 92 6 L20 12Z', dark(rock)) + shape(ground, grass)
                  + line('M-84 -4 Q-60 -14 -30 -15 Q10 -24 60 -14', '#fff', 5, 'opacity=".25"') + top, x, y, scale)


def moon(x, y):
    halo = gradient('halo', (.3, '#a9a2f0', .4), (1, '#a9a2f0', 0), way='', kind='radial')
    return halo + placed(circle(0, 0, 170, 'url(#halo)') + shape('M14 -62 A64 64 0 1 0 62 22 A54 54 0 0 1 14 -62Z', '#fff3c9')
                         + ''.join(circle(*spot, '#f3dfa2') for spot in ((-30, 6, 8), (-8, 38, 5.5), (-38, -18, 4))), x, y)


def heaven(width, height):
    """The sky alone: darker above, with a milky way across and the moon in the upper right of the middle 640 x 1136."""
    sky = gradient('sky', (0, DEEP, 1), (.5, NIGHT, 1), (.8, DUSK, 1), (1, '#8a5fb0', 1))
    milk = gradient('milk', (.3, '#7a72d8', 0), (.5, '#7a72d8', .3), (.7, '#7a72d8', 0), way='x1=".2" y1=".1" x2=".75" y2=".62"')
    return (sky + milk + box(0, 0, width, height, 0, 'url(#sky)') + box(0, 0, width, height, 0, 'url(#milk)')
            + stars(width, height * .85, width * height // 7000) + moon(width / 2 + 178, height / 2 - 420))


# Pictures that fill the screen are larger than the 640 x 1136 that is always seen: taller phones and tablets show more of them.

@drawing
def night_sky(width=860, height=1430, scale=1.5):
    """Stars, the moon, and clouds toward the bottom."""
    places = ((-.02, .7, 1.3, .16), (.6, .77, 1.7, .16), (.14, .85, 2.2, .2), (.72, .92, 2.4, .22), (-.12, .97, 2.6, .24),
              (.4, 1.01, 2.6, .24))
    clouds = ''.join(cloud(width * x, height * y, size, opacity) for x, y, size, opacity in places)
    return picture(width, height, heaven(width, height) + clouds, scale=scale)


def meadow():
    """The hill that the cast stands on."""
    flowers = ((150, 1010, PINK), (176, 1030, '#fff'), (470, 1000, '#fff'), (500, 1026, WARM), (60, 1060, WARM),
               (585, 1068, PINK), (300, 1090, '#fff'), (-40, 1120, PINK), (690, 1130, '#fff'), (120, 1190, WARM),
               (420, 1210, PINK))
    grass = 'M-8 0 Q-7 -9 -11 -14 M0 0 V-17 M8 0 Q7 -9 11 -14'
    tufts = ((230, 1000), (430, 1052), (110, 1096), (545, 1120), (350, 1140), (220, 1220), (500, 1250))
    return (shape('M-140 1060 C60 800 580 790 780 1050 V1600 H-140Z', '#3d8f86')
            + shape('M-140 1110 C70 850 570 840 780 1100 V1600 H-140Z', '#57b59a')
            + house(496, 918, 1.35) + tree(66, 966, 1.8) + tree(596, 966, 2, '#8fdc9c')
            + line('M176 938 Q250 906 340 903', '#fff', 7, 'opacity=".18"')
            + ''.join(placed(line(grass, '#3f9c84', 4), x, y) for x, y in tufts)
            + ''.join(circle(x, y, 5, color) + circle(x, y, 2, '#fff9d6') for x, y, color in flowers))


@drawing
def islands(width=860, height=1430, scale=1.5):
    """The home of the cast: a green hill among floating islands."""
    far = (cloud(-60, 560, 1.4, .2) + cloud(430, 600, 1.6, .22)
           + island(106, 470, .72, '#4a9c94', DUSK, tree(-40, -14, .8) + house(20, -16, .9, CYAN))
           + island(556, 400, .8, '#4a9c94', DUSK, lighthouse(30, -18, .9) + tree(-44, -14, .7))
           + island(300, 330, .4, '#437f92', '#51459a', tree(0, -16, 1)) + cloud(120, 700, 2, .2))
    middle = placed(far + placed(meadow(), 0, -170), (width - 640) / 2, (height - 1136) / 2)
    return picture(width, height, heaven(width, height) + middle, scale=scale)
