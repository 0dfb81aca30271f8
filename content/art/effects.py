"""What is seen when somebody acts in a battle: a start at the actor, something that flies, and its landing. The table M_EFFECT
puts these parts together. None lasts longer than a second."""
from .sparkle import *
from .tables import bundled

POISON, GLOOM, ICE, NOISE = '#b565e8', '#4a3f86', '#9be6ff', '#ff5470'
ZIGZAG = 'M-28 8 L-16 -20 L-4 2 L8 -26 L16 -2 L28 -14 L20 22 L8 8 L-2 26 L-14 6Z'
CROSS = 'M-8 -24 H8 V-8 H24 V8 H8 V24 H-8 V8 H-24 V-8 H-8Z'

ELEMENTS = {  # its colour, its lighter one, its shape
    'Fire': ('#ff6a3d', WARM, FLAME), 'Water': ('#3fa8f5', '#a9ecff', DROP), 'Wind': ('#3fcf84', '#d2f78a', LEAF),
    'Light': (WARM, LEMON, STAR), 'Dark': ('#9a62f0', '#f0a8ff', MOON), 'Song': (PINK, WARM_LIGHT, NOTE),
    'Noise': (NOISE, '#b48cff', ZIGZAG),
}
GIFTS = {  # what flies to the target of a skill that does no damage
    'Heal': (MINT, '#e0ffd8', HEART), 'Power': ('#ff8a4a', WARM_LIGHT, ARROW), 'Poison': (POISON, '#e6b3ff', DROP),
    'Ice': ('#5cc8f5', WHITE, SHARD), 'Gloom': (DUSK, VIOLET, MOON),
}


def once(*parts):
    return group(*parts).plays()


def cast(color, pale, path):
    return once(flash(GLOW, pale, 1.7, lasts=.25), flash(RING, pale, .9, lasts=.3), fling([SPARK], 6, .9, .55, lasts=.4, color=pale))


def shot(color, pale, path, size=1.):
    head = sprite(charm(path, color, 1.5), scale=size * .75).loops(rotation='0: -16; .1: 16 quadInOut; .2: -16 quadInOut')
    dust = particles([SPARK, charm(path, pale)], rate=50, duration=1, loop=True, life=(.15, .3), speed=(.3, 1.2), direction=(0, 360),
                     width=(.18, .36), growth='1, 0', spin=(-200, 200), detached=True, covering=True)
    return group(trail(time=.2, width=.75 * size, color=color), trail(time=.14, width=.3 * size, color=WHITE), dust,
                 sprite(GLOW, color=color, scale=1.8 * size), head)


def blow(color, pale, path, size=1., at=0.):
    """The flash of a hit and what splinters off."""
    bits = [charm(path, color), charm(path, pale)]
    return [flash(GLOW, color, 2.5 * size, at, .3), flash(RING, pale, 1.25 * size, at, .38),
            flash(BANG, color, 1.05 * size, at, .24, 20), flash(BANG, dark(color, .35), .7 * size, at, .17, -25),  # the damage stands on it
            *streaks(WHITE, 8, 1.4 * size, at), *fling(bits, round(7 * size), 1.35 * size, .6, at, .6, .35), sparks(pale, 12, 4 * size, at)]


def flourish(element, color, pale, path, size):
    """What tells the elements apart."""
    bits = [charm(path, color, 1.5), charm(path, pale, 1.5)]
    if element == 'Fire':
        return rising(bits, round(8 * size), 1.5 * size, 2.2 * size, .85 * size, .04)
    if element == 'Water':
        ripples = group([flash(RING, pale, 1.5 * size, i * .12, .5) for i in range(3)], pos=(0, -.5), scale=(1, .35, 1))
        return [ripples, particles(bits + [BUBBLE], rate=0, duration=.1, bursts=f'0 {round(14 * size)}', life=(.6, .85), speed=(3.5, 6.5),
                                   direction=(60, 120), gravity=14, width=(.25, .5), growth='1, 1, 0', covering=True)]
    if element == 'Wind':
        return [group(flash(SWIRL, pale if i % 2 else color, size * (.8 + i * .25), i * .06, .6, -620), pos=(0, (i * .4 - .5) * size),
                      scale=(1, .45, 1)) for i in range(4)]
    if element == 'Light':
        beam = sprite(BEAM, pos=(0, -.7), color=LEMON).moves(scale=keys((0, 0, 2.6), (.08, 1.5 * size, 2.6), (.55, 0, 2.6, 'cubicIn')))
        return [flash(SUNBURST, LEMON, 1.3 * size, 0, .7, 50), beam]
    if element == 'Dark':
        hole = sprite(DOT, color='#1c1240').moves(scale=keys((0, 0), (.15, 6 * size, 'cubicOut'), (.55, 0, 'cubicIn')))
        return [hole, flash(SPIRAL, color, 1.4 * size, 0, .65, 500), flash(SWIRL, pale, .9 * size, .05, .55, 700)]
    if element == 'Song':
        waves = [flash(RING, tint, 1.3 * size, .08 + i * .12, .4) for i, tint in enumerate((color, pale))]
        return waves + fling(NOTES, 8, 1.6 * size, .75, .1, .8, spin=40, seed=2)
    return fling(bits, 6, 1.1 * size, .7 * size, .06, .55, spin=60, seed=2)


def aura(color, sign, bits, height=1.7, turn=0, tint=WHITE):
    """A ring at the feet, things that rise or sink, and the sign of what has happened, below the text that tells how much."""
    rings = group([flash(RING, light(color), .95, i * .15, .5) for i in range(2)], pos=(0, -.5), scale=(1, .35, 1))
    beam = sprite(BEAM, pos=(0, -.5), color=color).moves(scale='0: 1.4 0; .3: 1.4 1 cubicOut', alpha='0: .8; .4: .7; .8: 0')
    return [rings, beam, *rising(bits, 7, 1.5, height, .55, turn=turn, color=tint), popping(badge(sign, color), .52, .05, .75, pos=(0, -.3))]


def fumes(color, sign, size=1.):
    """Thin enough to show whom they hide: they may lie on all cards at once."""
    return [*fling([PUFF], 6, .55 * size, .8 * size, lasts=.8, drop=-.2, spin=40, color=color + '99'),
            *rising([BUBBLE], 7, 1.5 * size, 1.8, .6, .1, color=light(color, .5)), popping(sign, .62 * size, .08, .8, pos=(0, -.2))]


def barrier(color):
    six = 'M' + 'L'.join(spelled(toward(30 + i * 60, 88)) for i in range(6)) + 'Z'
    wall = around(shape(six, color, more='opacity=".45"') + line(six, WHITE, 8) + placed(line(six, light(color), 5), scale=.78)
                  + emblem('Shield', 80), 96)
    return [flash(RING, color, 1.4, .1, .45), popping(wall, .9, 0, .8), sparks(color, 12, 3, .1)]


def frost():
    crystal = cutout(solid('M0 -130 L26 -92 L18 0 H-18 L-26 -92Z', ICE, 5) + shape('M0 -126 L22 -92 L14 -4 H0Z', WHITE, more='opacity=".5"'),
                     -32, -136, 32, 6)
    spires = [popping(crystal, 1.05 - abs(i) * .2, abs(i) * .05, .85, pos=(i * .14, -.6), rotation=-i * 13) for i in (-2, 2, -1, 1, 0)]
    return [flash(GLOW, ICE, 3.2, lasts=.7), *spires, *fling([SPARK], 9, 1.4, .5, .1)]


def dizziness():
    def circling(i):
        spots = [(step * .075, *(a * b for a, b in zip(toward(i * 120 + step * 45), (.75, .25)))) for step in range(13)]
        return group(popping(STARS[i], .55, 0, .9)).moves(pos=keys(*spots))
    return [flash(SWIRL, WARM_LIGHT, .9, 0, .8, -600), popping(badge('Help', '#f5a03a'), .6, .05, .85),
            group([circling(i) for i in range(3)], pos=(0, .5))]


def clock_face(color, way):
    dial = around(circle(0, 0, 66, WHITE) + circle(0, 0, 59, color) + circle(0, 0, 48, PAPER)
                  + ''.join(circle(*toward(i * 30, 40), 3, color) for i in range(12)), 68)
    def hand(length, turns):
        return sprite(cutout(line(f'M0 0 V{-length}', INK, 8), -6, -44, 6, 6)).moves(rotation=f'0: 0; .8: {-way * turns} cubicInOut')
    face = popping(dial, .8, 0, .9)
    face.children = [hand(36, 720), hand(24, 120)]
    return [flash(SWIRL, light(color), 1.05, 0, .8, -way * 500), face, sparks(color, 10, 3)]


def landings():
    skull = (shape(oval(0, -6, 38, 33) + 'M-20 10 H20 V38 H-20Z', WHITE, 6) + pair(ellipse(16, -4, 10, 12, '#6a2f9c'))
             + line('M-7 28 V38 M7 28 V38', '#6a2f9c', 4))
    up = lambda color: [charm(ARROW, color)]
    return {
        'Heal': aura(MINT, 'Heart', [charm(CROSS, MINT), charm(HEART, PINK), SPARK]),
        'HealAll': [flash(SUNBURST, '#c8ffd8', 1.1, 0, .8, 60), *aura(MINT, 'Heart', [charm(HEART, PINK), charm(CROSS, MINT)], 2.4)],
        'Power': aura('#ff7a4a', 'Sword', up('#ff7a4a')), 'Guard': aura('#4f8df5', 'Shield', up('#4f8df5')),
        'Weak': aura('#7a6cc8', 'Down', up('#7a6cc8'), -1.7, 180), 'Point': aura('#f5ae2a', 'Star', STARS[::2]),
        'Drain': aura(FAINT, 'Star', [charm(STAR, FAINT)], -1.7), 'Haste': clock_face(CYAN, 1), 'Slow': clock_face(DUSK, -1),
        'Release': [flash(GLOW, WHITE, 3, lasts=.5), flash(RING, CYAN, 1.3, lasts=.5), *fling([BUBBLE, SPARK], 12, 1.3, .7, lasts=.85, drop=-.3)],
        'Barrier': barrier(CYAN), 'Counter': [flash(SWIRL, WARM, 1.1, 0, .7, 540), popping(badge('Exchange', '#f0763a'), .75)],
        'Poison': fumes(POISON, around(skull, 46), .85), 'DeadlyPoison': fumes('#8a1f8f', around(skull, 46), 1.25), 'Freeze': frost(),
        'Darkness': fumes('#241c4e', badge('Eye', GLOOM), .9), 'Confusion': dizziness(),
        'Seal': [flash(RING, NOISE, 1.2, .1, .4), *streaks(NOISE, 8, 1.2, .1), popping(badge('Lock', NOISE), .85)],
        'Score': [flash(GLOW, WARM, 1.6), *fling(STARS[::2], 5, .6, .35, lasts=.4)],
    }


@bundled
def battle_effects():
    kit = Kit('battle_effect_001')
    for name, look in (ELEMENTS | GIFTS).items():
        kit.template(f'Cast_{name}', cast(*look))
        kit.template(f'Shot_{name}', shot(*look))
    for name, look in ELEMENTS.items():
        kit.template(f'Shot_{name}_Large', shot(*look, 1.7))
        kit.template(f'Hit_{name}', once(blow(*look, .85)))
        kit.template(f'Strike_{name}', once(flourish(name, *look, .9), blow(*look)))
        if name != 'Noise':
            kit.template(f'Burst_{name}', once(flourish(name, *look, 1.4), blow(*look, 1.35), flash(THIN_RING, WHITE, 1.9, .3, .35)))
    # This one may fall on ten cards at once: small, and twice instead.
    noise = ELEMENTS['Noise']
    kit.template('Burst_Noise', once(blow(*noise, .9), blow(*noise, .75, .3), flourish('Noise', *noise, 1)))
    kit.template('Shot_Score', shot(*ELEMENTS['Light'], .5))
    for name, parts in landings().items():
        kit.template(f'Land_{name}', once(parts))
    return kit
