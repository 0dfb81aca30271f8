"""Where the guilds' bosses are fought, and the song of that. The boss stands at (430, 420), the circles turn below it."""
from .look import *
from .scenery import cloud, stars
from .tables import bundled
from .tunes import MINOR, Song

WIDTH, HEIGHT = 860, 1430


def arena(above, middle, glow, ground, behind, before=''):
    """A sky that is brightest behind the boss, and a round stage for it."""
    halo = gradient('halo', (0, glow, .75), (1, glow, 0), way='', kind='radial')
    stage = (shape('M90 570 Q130 700 300 740 Q380 850 450 760 Q700 730 770 570Z', dark(ground, .55))
             + ellipse(430, 582, 345, 84, dark(ground, .3)) + ellipse(430, 566, 345, 80, ground)
             + ellipse(430, 566, 280, 58, 'none', f'stroke="{light(ground)}" stroke-width="5" stroke-dasharray="26 18" opacity=".6"'))
    sky = gradient('sky', (0, above, 1), (.4, middle, 1), (.7, above, 1), (1, DEEP, 1)) + box(0, 0, WIDTH, HEIGHT, 0, 'url(#sky)')
    return picture(WIDTH, HEIGHT, halo + sky + stars(WIDTH, 1100, 90) + rays(430, 420, 1000, 14, glow, .07)
                   + circle(430, 420, 380, 'url(#halo)') + placed(behind + stage, 0, -70) + before)


def clouds(color):
    return ''.join(cloud(x, y, scale, .5, color) for x, y, scale in ((20, 760, 1.9), (560, 800, 2), (250, 930, 1.6)))


def volcano(x, y, scale):
    return placed(shape('M-150 0 L-36 -230 H36 L150 0Z', '#5e2a48', 14)
                  + shape('M-36 -230 H36 L56 -186 Q34 -150 22 -188 Q4 -120 -12 -186 Q-36 -156 -54 -190Z', '#ff8a4a', 10), x, y, scale)


def gear(x, y, radius, color):
    teeth = ''.join(placed(box(-radius * .16, -radius * 1.22, radius * .32, radius * .4, 5, color), x, y, turn=turn) for turn in range(0, 360, 36))
    return teeth + circle(x, y, radius * .68, 'none', f'stroke="{color}" stroke-width="{radius * .64:g}"')


def lollipop(x, y, scale, color):
    return placed(box(-6, -200, 12, 200, 6, PAPER) + circle(0, -230, 62, color)
                  + line('M0 -230 a10 10 0 0 1 20 0 a20 20 0 0 1 -40 0 a32 32 0 0 1 64 0 a44 44 0 0 1 -88 0', PAPER, 8), x, y, scale)


def waves(y, color):
    return shape(f'M-20 {y}' + ' q45 -44 90 0' * 10 + f'V{HEIGHT}H-20Z', color, more='opacity=".55"')


def bubbles():
    spots = (150, 330, 22), (190, 260, 12), (700, 300, 28), (660, 400, 13), (730, 470, 17), (130, 470, 14)
    return ''.join(circle(*spot, '#bff1ff', 'fill-opacity=".15" stroke="#bff1ff" stroke-opacity=".6" stroke-width="3"') for spot in spots)


PLACES = {
    'dragon': lambda: arena('#2c1740', '#8c3a4e', '#ffb066', '#8a5560', volcano(170, 600, 1.25) + volcano(700, 600, 1), clouds('#7a3f68')),
    'whale': lambda: arena('#0f2456', '#1f6fa8', '#9eeaff', '#58b7d0', bubbles() + waves(540, '#1b5c9c'), waves(720, '#174a8a') + waves(860, '#12356e')),
    'robot': lambda: arena('#171d3c', '#3f5680', '#9ff0d2', '#7583a8', gear(140, 400, 100, '#34436c') + gear(720, 330, 76, '#34436c')
                           + gear(690, 500, 56, '#2b375e'), gear(130, 860, 84, '#2b375e') + gear(740, 900, 110, '#2b375e')),
    'cake': lambda: arena('#43225e', '#b05a9c', '#ffd9ea', '#f0b8c8', lollipop(150, 600, 1.05, PINK) + lollipop(712, 590, .85, CYAN), clouds('#c07ab8')),
}
SONG = Song(
    50, 164, 4, '1 1 6 7 1 1 4 5 6 7 1 3 4 6 5 5',
    "1:1.5 5:0.5 5:1 4:0.5 5 | 1':1.5 7:0.5 5:2 | 6:1 1' 3':1.5 2':0.5 | 2':1 7 4:2 | 1:1.5 5:0.5 5:1 4:0.5 5 | 3':1.5 2':0.5 1':2 | "
    "4':1 3':0.5 2' 1':1 6 | 5:3 -:1 | 6:0.5 6 1':1 3' 1' | 7:0.5 7 2':1 4' 2' | 5':1.5 4':0.5 3':1 1' | 3':3 -:1 | "
    "4':1 1' 6 1' | 3':1.5 1':0.5 6:2 | 5:0.5 7 2':1 5' 4' | 2':2 7:1 5 |",
    'horn', "1:0.5 5 1' 5 1 5 3' 5", "1:0.75 1 1:0.5 1':1 5:0.5 1", 'A2>A1:0.75 A2>A1 E3:0.5*0.7 A2>A1 A2>A1 E3*0.8 E3*0.6', 'C8:0.5*0.5 C8 ' * 4, MINOR)


@bundled
def raid_places():
    for boss, draw in PLACES.items():
        yield f'raid_bg_{boss}', 'Sky', draw()
        yield f'raid_bg_{boss}', 'raid_bg.prefab', f'<image name="RaidBg" size="{WIDTH} {HEIGHT}" image="Sky" touches="false"/>'
    yield 'bgm_raid', 'BGM_Raid.song', SONG.recipe()
