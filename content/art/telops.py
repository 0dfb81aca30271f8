"""The captions and cut-ins that sweep over a quest, and what flashes when a timing circle is stopped.

All are laid out on a screen of 6.4 x 11.36 units. The name of a skill is written from 0.7 below the middle downward, behind
them: who comes with a name leaves that free."""
from .brand import mascot
from .items import key
from .sparkle import *
from .tables import bundled

# The game scales some captions like the canvas, the others like cards in the world.
ON_CANVAS, IN_WORLD = 100, 1.923
GOLD, ROSE, SKY = (LEMON, '#ffb52e', '#9c4a1a'), ('#ffd6e6', '#ff5f96', '#8c1f58'), ('#e0faff', '#3fbdf0', '#1f4a9c')
GREEN, PLUM, RED = ('#eaffd6', '#4fd08e', '#1c6a58'), ('#eee6ff', '#9a86f2', INK), ('#ffd9a8', '#ff4a4a', '#5c1030')
ASH = ('#dfe2f5', '#8088bd', '#2a2850')
RAINBOW = (ROSE, GOLD, GREEN, SKY, PLUM)
NARROW = {'!': .42, 'I': .42, ' ': .3, 'W': 1.04, 'M': .92, 'N': .8, 'O': .8, 'G': .78, 'E': .66, 'F': .64, 'L': .62, 'S': .66, 'T': .68}


def advance(letter):
    return NARROW.get(letter, .72 if letter.isascii() else .8 if letter in 'ァィゥェォッャュョっ' else .97)


def lettering(text, size, colors, x=0, y=0):
    """Thick letters in two rims, centred on the place."""
    top, bottom, rim = colors
    def layer(fill, width, down=0):
        return writing(x, y + size * .37 + down, text, size, fill, f'stroke="{fill}" stroke-width="{width * size:g}" stroke-linejoin="round"')
    paint = gradient(f't{bottom[1:]}', (.25, top, 1), (.75, bottom, 1))
    if size < 60:  # two rims would clog small letters
        return paint + layer(rim, .22, size * .04) + layer(rim, .22) + layer(top, .02)
    return paint + layer(WHITE, .27, size * .03) + layer(rim, .16, size * .04) + layer(rim, .16) + layer(f'url(#t{bottom[1:]})', .035)


def phrase(text, size, colors):
    return around(lettering(text, size, colors), round(size * (sum(map(advance, text)) / 2 + .5)), round(size * .72))


def letters(text, size, colors, motion, y=0., arch=0.):
    """Each letter by itself; `motion` gives its tracks from its number and its place."""
    x, found = -sum(map(advance, text)) * size * .53 / 100, []
    for i, letter in enumerate(text):
        half = advance(letter) * size * .53 / 100
        look = colors[i % len(colors)] if colors is RAINBOW else colors
        x += half
        found.append(sprite(around(lettering(letter, size, look), round(size * .7)), rotation=-x * arch * 110,
                            pos=(x, y - arch * x * x)).moves(**motion(i, x, y - arch * x * x)))
        x += half
    return found


def bouncing(at, until, gap=.045):
    def motion(i, x, y):
        start, hop = at + i * gap, at + .55 + i * gap
        tracks = {'scale': keys((start, 0), (start + .13, 1.35, 'quadOut'), (start + .25, 1, 'quadInOut'), (until - .18, 1), (until, 0, 'cubicIn'))}
        if hop + .4 < until:
            tracks['pos'] = keys((hop, x, y), (hop + .13, x, y + .22, 'quadOut'), (hop + .28, x, y, 'quadIn'))
        return tracks
    return motion


def slamming(at, until, gap=.035):
    def motion(i, x, y):
        start = at + i * gap
        return {'scale': keys((0, 0), (start, 2.6, 'jump'), (start + .1, .92, 'quadIn'), (start + .16, 1), (until - .12, 1, 1), (until, 1.5, 0, 'quadIn')),
                'alpha': keys((start, 0), (start + .07, 1))}
    return motion


def drooping(at, until, gap=.08):
    def motion(i, x, y):
        start = at + i * gap
        return {'pos': keys((start, x, y + 3), (start + .3, x, y, 'quadIn'), (start + .4, x, y + .18, 'quadOut'), (start + .5, x, y, 'quadIn'),
                            (until - .3, x, y - .06), (until, x, y - .7, 'quadIn')),
                'rotation': keys((start + .5, 0), (start + .8, (-13, 8, -5, 15)[i % 4], 'quadInOut')),
                'alpha': keys((start, 0), (start + .15, 1), (until - .3, 1), (until, 0))}
    return motion


def band(color, height, until, y=0., tilt=0, edge=WHITE):
    """A strip across the screen that opens and closes."""
    strip = around(fall('b', dark(color, .3), color) + box(-10, -46, 20, 92, 0, 'url(#b)', 'opacity=".93"')
                   + box(-10, -48, 20, 2.5, 0, edge) + box(-10, 45.5, 20, 2.5, 0, edge), 10, 50) | {'scale': 2}
    return sprite(strip, pos=(0, y), rotation=tilt).moves(
        scale=keys((0, 60, 0), (.16, 60, height, 'cubicOut'), (until - .14, 60, height), (until, 60, 0, 'cubicIn')))


def speed_lines(height, until, y=0., tilt=0, color='#ffffff90'):
    return group(particles(around(ellipse(0, 0, 60, 2.2, WHITE), 62, 4), rate=45, duration=until - .4, life=.38, speed=(20, 28), direction=0, area=(1, height * .9), width=(1, 2.4),
                           colors=color, pos=(-4.6, 0)), pos=(0, y), rotation=tilt)


def passing(image, until, y=0., side=-1, **more):
    """Comes in from one side, lingers and leaves by the other."""
    return sprite(image, **more).moves(pos=keys((0, side * 8, y), (.22, side * .15, y, 'cubicOut'), (until - .18, -side * .15, y),
                                                (until, -side * 8, y, 'cubicIn')))


def halo(color, size, until, y=0.):
    return sprite(SUNBURST, color=color, pos=(0, y)).moves(
        scale=keys((0, 0), (.3, size, 'cubicOut'), (until - .25, size), (until, 0, 'cubicIn')), rotation=keys((0, 0), (until, -35 * until)))


def guide(mood, until, y, at=.1, size=1.):
    star = mascot(mood) | {'pivot': (.5, .5)}
    return popping(star, size, at, until, pos=(0, y)).moves(rotation=swing(-9, 9, until, 2))


def telop(scale, length, *parts, events=(), lift=0.):
    return group(group(*parts, name='Cutin', pos=(0, lift * scale), scale=(scale, scale, 1))).plays(length, events=events, animator=True)


def triumph(scale, text, size, colors, until, *more, lift=0.):
    return telop(scale, until, halo(LEMON, 2.2, until, 1.2), flash(THIN_RING, WHITE, 3.4, .1, .5, pos=(0, 1.2)),
                 group(fling(STARS + NOTES, 14, 3.2, .8, .15, 1.2, .6), pos=(0, 1.2)), *more,
                 letters(text, size, colors, bouncing(.1, until), 1.2, .04), confetti(.2, pos=(0, 1.2)), lift=lift)


def sorrow(scale, text, size, until, events=()):
    rain = particles(charm(DROP, '#8fb4f0'), rate=16, duration=until - .9, life=.7, speed=(3, 4), direction=-90, area=(6, .4), width=(.14, .22),
                     growth='1, 1, 0', covering=True, pos=(0, 2.2))
    return telop(scale, until, band('#2c2c66', 2.4, until, .9, edge='#8088bd'), rain, letters(text, size, ASH, drooping(.1, until), .9),
                 guide('sleep', until, 2.55, .5, .9), events=events)


def news(scale, color, colors, text, sign, until=1.5):
    return telop(scale, until, band(color, 1.4, until, 2.2), halo(LEMON, 1, until, 3.3), popping(sign, 1, .1, until, pos=(0, 3.3)),
                 letters(text, 50, colors, bouncing(.1, until, .03), 2.15), group(fling([SPARK], 10, 1.8, .6, .15, color=LEMON), pos=(0, 3.3)), lift=-4.8)


def skill_call(color, colors, text, sign, until=1.2):
    circle_of_signs = around(line(oval(0, 0, 140), WHITE, 5) + line(oval(0, 0, 104), WHITE, 3) + line(spiked(104, 56, 6), WHITE, 3)
                             + ''.join(placed(placed(shape(NOTE if i % 2 else STAR, WHITE), 0, -122, .42), turn=i * 30) for i in range(12)), 146)
    wheel = popping(circle_of_signs, 1.35, .03, until, pos=(0, 1.6), color=light(color, .6)).moves(rotation=keys((0, 0), (until, -120, 'quadOut')))
    return telop(IN_WORLD, until, band(color, 2.7, until, 1.15, 4), speed_lines(2.6, until, 1.15, 4), wheel,
                 popping(badge(sign, color), 1.15, .1, until, pos=(0, 1.75)), letters(text, 72, colors, slamming(.12, until), .55),
                 group(fling(STARS, 10, 2.8, .6, .15, .8), pos=(0, 1.6)))


def card_cutin(until=1.05):
    """The game puts the card's picture, or one of the two below, into Cutin/Card."""
    return telop(IN_WORLD, until, band('#5b48b5', 3.3, until, 1.3, 5, WARM_LIGHT), speed_lines(3.2, until, 1.3, 5),
                 halo(LEMON, 1.5, until, 1.4), passing(GLOW, until, 1.4, 1, name='Card'),
                 group(fling([SPARK] + STARS[:1], 10, 3, .6, .18, .7), pos=(0, 1.4)))


def announcement(first, second, colors, burst):
    jags = shape(spiked(150, 112, 14), burst, 8) + shape(spiked(124, 96, 14), light(burst, .3), 8)
    return around(f'<g transform="scale(1.9 1)">{jags}</g>'
                  + placed(lettering(first, 68, colors, 0, -52) + lettering(second, 98, colors, 0, 42), turn=-5), 310, 165)


def boss_warning(until=1.9):
    tape = around(box(-480, -20, 960, 40, 0, '#2a1030') + ''.join(shape(f'M{x} -20 h32 l-22 40 h-32Z', WARM) for x in range(-480, 520, 64)), 480, 20)
    def running(y, way):
        return sprite(tape).moves(pos=keys((0, -way * .5, y), (until, way * .5, y)),
                                  scale=keys((0, 1.2, 0), (.15, 1.2, 1), (until - .15, 1.2, 1), (until, 1.2, 0)))
    alarm = band('#c0264a', 2.7, until, 1).moves(color=swing('#ffffff', '#a06a8a', until, 3))
    return telop(IN_WORLD, until, alarm, running(2.4, 1), running(-.4, -1), passing(phrase('WARNING', 50, GOLD), until, 1.75),
                 group(streaks(WARM, 14, 4, .55, .4), pos=(0, .65)), letters('ボスバトル', 108, RED, slamming(.3, until, .07), .65), lift=-1.2)


def battle_start(until=1.15):
    swords = [sprite(around(emblem('Sword', 190, WARM_LIGHT), 96), flip_x=side > 0).moves(
        pos=keys((0, side * 5, .6), (.22, 0, 2.1, 'quadIn')), scale=keys((until - .15, 1), (until, 0, 'quadIn'))) for side in (-1, 1)]
    return telop(IN_WORLD, until, band('#f0563f', 1.9, until, 1, 6), speed_lines(1.9, until, 1, 6), swords,
                 group(flash(BANG, WHITE, 1.3, .22, .25), streaks(LEMON, 10, 2.2, .22), pos=(0, 2.1)),
                 group(letters('バトルスタート', 80, GOLD, slamming(.12, until)), pos=(0, .95), rotation=6), lift=-1.3)


def deck_light():
    """A light runs along the deck, and the cards are there."""
    comet = group(sprite(GLOW, color=LEMON, scale=(3.4, 2.6, 1)), sprite(SPARK, scale=2.4),
                  particles(SPARK, rate=70, duration=.55, life=(.2, .35), speed=(.3, 2), direction=(40, 140), area=(.4, 1.8), width=(.15, .4),
                            growth='1, 0', colors=LEMON, detached=True))
    return telop(ON_CANVAS, .9, comet.moves(pos='0: -6.5 -4.1; .6: 6.5 -4.1', active='0: true; .88: false'), events=[(.4, 'DeckEffectComplete')])


def judgement(text, colors, size):
    """Between the circle that was stopped and the marks of the enemy above it; the outer ones stand near the edge of the screen."""
    word = popping(phrase(text, min(40, 240 // len(text)), colors), size, 0, .85).moves(pos='0: 0 -.6; .3: 0 -.26 cubicOut; .85: 0 -.18')
    return group(group(flash(GLOW, colors[1], 2.2 * size, lasts=.5), fling([SPARK], round(size * size * 7), size * 1.1, .45, color=colors[0]), word,
                       scale=(IN_WORLD, IN_WORLD, 1))).plays()


def symbol_burst(path, color, grade):
    size = .75 + grade * .25
    parts = [flash(RING, light(color), size * 1.15, i * .1, .4) for i in range(grade + 1)]
    parts += [flash(charm(path, color, 2), WHITE, size * 1.2, 0, .45), *fling([charm(path, color)], 4 + grade * 4, size * 1.3, .5, lasts=.65)]
    return group(group([flash(SUNBURST, LEMON, 1.1, 0, .6, 60)] if grade == 2 else [], parts, scale=(IN_WORLD, IN_WORLD, 1))).plays()


@bundled
def board_telops():
    kit = Kit('quest', atlas='Telops')
    rider = sprite(mascot('joy'), scale=.85).moves(pos='0: -6 1.9; .4: -2.1 2.25 cubicOut; 1.25: -1.9 2.3; 1.6: 6 3.4 cubicIn', rotation=swing(-14, 6, 1.6, 3))
    kit.template('start', telop(ON_CANVAS, 1.6, band('#35b3e6', 1.9, 1.6, 1.5, 4), speed_lines(1.8, 1.6, 1.5, 4), rider,
                                passing(phrase('クエスト', 48, SKY), 1.6, 2.5), group(fling(NOTES, 8, 3, .7, .3, .9), pos=(0, 1.5)),
                                group(letters('スタート!', 108, GOLD, bouncing(.15, 1.55)), pos=(0, 1.4), rotation=4), lift=1.9))
    kit.template('clear', triumph(ON_CANVAS, 'クリア!', 140, GOLD, 2.4, guide('joy', 2.4, 2.6, .4), lift=1.7))
    kit.template('complete', triumph(ON_CANVAS, 'コンプリート!', 86, RAINBOW, 2.9, guide('joy', 2.9, 2.4, .4),
                                     popping(phrase('音符をぜんぶ あつめた!', 38, ROSE), 1, .7, 2.9, pos=(0, .35)), confetti(1, pos=(0, 1.2)), lift=1.7))
    kit.template('gameover', sorrow(ON_CANVAS, 'ゲームオーバー', 80, 2.6))
    kit.template('friend', news(ON_CANVAS, '#3fbf8f', GREEN, 'フレンドと であった!', badge('Friend', '#3fbf8f')))
    kit.template('music_levelup', news(ON_CANVAS, PINK, ROSE, 'うたが ふえた!', badge('Music', PINK)))
    kit.template('unlock_key', news(IN_WORLD, '#f5a62e', GOLD, 'カギが あらわれた!', around(placed(key(WARM, WARM_DARK), -64, -64, 2), 72)))
    return kit


@bundled
def battle_telops():
    kit = Kit('battle_prefabs', atlas='Telops')
    kit.template('cutin_battlestart', battle_start())
    kit.template('cutin_bossbattlestart', boss_warning())
    kit.template('deck_light_2', deck_light())
    kit.template('cutin_carddeck_2', telop(ON_CANVAS, .8, band('#35b3e6', .7, .8, -1.5), group(passing(phrase('カードを えらぼう!', 40, SKY), .8, -1.5), pos=(.3, 0))))
    kit.template('cutinstartattack', telop(IN_WORLD, .7, band(PINK, 1.4, .7, -.3, 6), speed_lines(1.4, .7, -.3, 6),
                                           group(letters('アタック!', 96, GOLD, slamming(.04, .7, .025)), pos=(0, -.3), rotation=6), lift=-1.15))
    kit.template('cutin_magicalskill', skill_call('#b055e0', ROSE, 'マジカルスキル', 'Star'))
    kit.template('cutin_friendskill', skill_call('#2fae8a', GREEN, 'フレンドスキル', 'Friend'))
    kit.template('skillcutin', card_cutin())
    kit.template('PERFECT', telop(IN_WORLD, 1.1, halo(LEMON, 1.7, 1.1, 1.9), group(fling(STARS, 14, 3, .7, .1, .9, .4), pos=(0, 1.9)),
                                  letters('PERFECT!', 100, RAINBOW, bouncing(0, 1.1, .03), 1.95, .035)))
    kit.template('cutin_winLose_win', triumph(IN_WORLD, 'WIN!', 170, GOLD, 1.8, popping(badge('Crown', '#f5ae2a'), 1, .35, 1.8, pos=(0, 2.75))))
    kit.template('cutin_winLose_lose', sorrow(IN_WORLD, 'LOSE', 150, 1.9, [(.4, 'shakeCamera_s(0.3)')]))
    kit.template('touchmessage', sprite(phrase('タッチしてね', 96, GOLD)).loops(alpha=swing(1, .75, 1.2)))
    kit.files['Cutin_SkillCombo'] = announcement('スキル', 'コンボ!', GOLD, PINK)
    kit.files['Cutin_FirstAttack'] = announcement('てきの', '先制攻撃!', RED, '#4a2a7c')
    for name, colors, size in (('OK', SKY, .9), ('NICE', GREEN, 1.), ('PERFECT', GOLD, 1.05)):
        kit.template(f'TrailGauge_{name}', judgement(name, colors, size))
    for name, path, color in (('Star', STAR, WARM), ('Note', NOTE, CYAN), ('Heart', HEART, PINK)):
        for grade, letter in enumerate('SML'):
            kit.template(f'{name}_{letter}', symbol_burst(path, color, grade))
    return kit
