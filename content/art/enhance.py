"""What is seen and heard when a card grows, and the choices of the automatic formation. The effects stand on the middle of a card
of 330 x 440."""
from .card_screens import round_sign
from .figures import bust
from .items import item
from .sparkle import *
from .tables import bundled
from .telops import GOLD, RAINBOW, SKY, bouncing, letters
from .tunes import SINGERS, pitch, run, sound

IMPACT = 1.  # seconds until the materials have reached the card
CARD_LIGHT = around(box(-165, -220, 330, 440, 36, WHITE), 168, 223)


# --- the formation window ---

def dimmed(made):
    grey = '<filter id="grey"><feColorMatrix type="saturate" values=".1"/></filter>'
    return made | {'body': f'{grey}<g filter="url(#grey)" opacity=".45">{made["body"]}</g>'}


def key_plate(thing, chosen):
    face, edge = (WARM_LIGHT, WARM_DARK) if chosen else (WHITE, '#dcd6ea')
    icon = item(thing) if chosen else dimmed(item(thing))
    return picture(172, 84, box(0, 4, 172, 80, 18, edge) + box(0, 0, 172, 80, 18, face) + placed(icon['body'], 14, 14, .8))


@bundled
def formation_icons():
    faces = {name: bust(name, 'smile', 88) for name in ('Noza', 'Juv', 'Vyx', 'Nirel', 'Borun', 'Sadia')} | {'Unit': round_sign('Friend', PINK)}
    pairs = {name: (face, dimmed(face)) for name, face in faces.items()}
    pairs |= {name: (key_plate(thing, True), key_plate(thing, False)) for name, thing in (('atk', 'Note'), ('def', 'Shield'), ('hp', 'Heart'))}
    for name, (on, off) in pairs.items():
        yield 'uiparts', f'Deck_Icon_{name}_on', on | {'scale': 2}
        yield 'uiparts', f'Deck_Icon_{name}_off', off | {'scale': 2}


# --- effects ---

def gathering(count, until):
    """Notes and stars come in on a spiral, ever faster."""
    def one(i):
        start, angle = until * .4 * i / count, i * 137.5
        way = [(start + (until - start) * step / 8, *toward(angle + 26 * step, 3.6 * (1 - (step / 8) ** 2))) for step in range(9)]
        return sprite((NOTES + STARS)[i * 3 % 8], order=5).moves(
            pos=keys(*way), scale=keys((start, 0), (start + .15, 1, 'quadOut'), (until - .12, .8), (until, 0)),
            rotation=keys((start, -25), (until, 60)))
    return [one(i) for i in range(count)]


def lit_card(*alphas):
    return sprite(CARD_LIGHT, color='#fffbe6', order=2).moves(alpha=keys(*alphas))


def in_front(things, order):
    for thing in things:
        thing.attributes['order'] = order
    return things


def enhancing(grade):
    word, look, color = (('成功！', SKY, CYAN), ('大成功！', GOLD, WARM), ('超大成功！', RAINBOW, PINK))[grade]
    parts = gathering(10 + 6 * grade, IMPACT) + [
        lit_card((0, 0), (IMPACT, .95, 'quadIn'), (IMPACT + .5, 0, 'quadOut')),
        sprite(THIN_RING, color=color, order=3).moves(scale=keys((0, 4.5), (IMPACT, .2, 'quadIn')),
                                                      alpha=keys((0, 0), (.4, .9), (IMPACT, 1), (IMPACT + .02, 0))),
        flash(SUNBURST, light(color, .6), 3.4 + grade, IMPACT, 1. + .3 * grade, turn=50, order=3),
        flash(GLOW, WHITE, 10 + 4 * grade, IMPACT, .4, order=4),
        *(flash(THIN_RING, GAY[i] if grade == 2 else light(color), 4.2, IMPACT + .13 * i, .6, order=4) for i in range(1 + 2 * grade)),
        *in_front(streaks(light(color, .6), 12 + 4 * grade, 3.2, IMPACT, .45), 4),
        *in_front(fling(STARS + NOTES, 10 + 7 * grade, 3., 1., IMPACT, 1.3, drop=.5), 5),
        *in_front(rising([SPARK], 10 + 6 * grade, 4.6, 3.6, .9, IMPACT + .2, .8, 1., LEMON), 5),
        group(in_front(letters(word, 104, look, bouncing(IMPACT + .08, 2.95, .07), arch=.04), 8), pos=(0, -1.45)),
    ]
    for i, at in enumerate((IMPACT, IMPACT + .45)[:grade]):
        parts += confetti(at, 12, order=6, pos=(0, i - .5))
    return group(*parts, scale=100).plays(length=3)


def stepping(word, look, color):
    """For each level and each limit break; the next may follow at once."""
    return group(
        lit_card((0, .55), (.35, 0, 'quadOut')), flash(THIN_RING, light(color), 3.2, 0, .45, order=3),
        *in_front(rising(STARS + [SPARK], 10, 4.2, 3.4, .7, 0, .4, .2), 5),
        group(in_front(letters(word, 64, look, bouncing(0, .6, .02), arch=.03), 8), pos=(0, -1.55)), scale=100).plays(length=.6)


def changing():
    """The card is hidden from 0.5 to 1.7 seconds: its light turns in its place."""
    turns = [(.5 + 1.2 * (i / 8) ** .7, .04 if i % 2 else 1, 1, 'quadInOut') for i in range(9)]
    return group(
        lit_card((0, 0), (.45, 1, 'quadIn'), (1.75, 1), (2.3, 0, 'quadOut')).moves(scale=keys(*turns)),
        sprite(SUNBURST, color=LEMON, order=1).moves(scale=keys((0, 0), (1.7, 3.4), (2.4, 5)), rotation=keys((0, 0), (2.4, 260, 'quadIn')),
                                                     alpha=keys((0, 1), (1.7, 1), (2.4, 0))),
        gathering(18, 1.7), flash(GLOW, WHITE, 18, 1.7, .5, order=4),
        [flash(THIN_RING, GAY[i], 4.4, 1.7 + .1 * i, .6, order=4) for i in range(3)],
        in_front(fling(STARS, 18, 3.1, 1., 1.7, 1.2, drop=.5), 5), confetti(1.7, 10, order=6), scale=100).plays(length=3.6)


@bundled
def enhance_effects():
    kit = Kit('uiparts', atlas='Enhance')
    for grade, size in enumerate('SML'):
        kit.template(f'Effect_Enhance_{size}', enhancing(grade))
    kit.template('Effect_LevelUp', stepping('レベルアップ！', SKY, CYAN))
    kit.template('Effect_LimitBreak', stepping('限界突破！', GOLD, WARM))
    kit.template('LimitBreak_Change', changing())
    return kit


# --- sounds ---

def sung(syllables, voice, wait):
    key, vowel, pace = voice
    return f'{vowel} = -:{wait} ' + ' '.join(f'{pitch(key + a)}>{pitch(key + b)}:{length * pace:.3f} -:0.04' for a, b, length in syllables)


CLIMB = f'harp volume 0.5 = {run(60, (0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24, 26, 28, 31, 33, 36), IMPACT / 16)}'
CHIME = f'bell ring 0.8 = -:{IMPACT} C6+E6+G6:0.3'
FANFARE = f'horn volume 0.7 = -:{IMPACT} C5+E5:0.1 C5+E5 D5+F5 E5+G5+C6:0.7', f'drum ring 2 = -:{IMPACT} G3>C2:0.3'
CHEER = ((2, 4, .09), (7, 7, .09), (9, 12, .26))


@bundled
def enhance_sounds():
    for singer, voice in SINGERS.items():
        bundle = f'card_voice_{singer}'
        yield bundle, f'{singer}_synthesis_success.sound', sound(.55, CLIMB, CHIME, sung(((4, 7, .12), (7, 9, .3)), voice, IMPACT + .3), reverb=.2)
        yield bundle, f'{singer}_synthesis_great_success.sound', sound(
            .65, CLIMB, CHIME, *FANFARE, sung(((0, 4, .1), (7, 7, .1), (7, 7, .1), (9, 14, .42)), voice, IMPACT + .6), reverb=.25)
        yield bundle, f'{singer}_lv_up.sound', sound(.5, sung(CHEER, voice, .05))
        yield bundle, f'{singer}_departure.sound', sound(.5, sung(((4, 7, .08), (9, 14, .18)), voice, 0))
    yield 'card_sound', 'noza_voice_008.sound', sound(.5, sung(CHEER, SINGERS['noza'], .05))
    yield 'card_sound', 'CardMix_LevelUp.sound', sound(.4, f'bell ring 0.3 = {run(84, (0, 4, 7, 12), .05)}')
    yield 'card_sound', 'CardMix_Result.sound', sound(.45, 'harp = C5:0.07 E5 G5 C6+E6:0.4', 'bell volume 0.4 = -:0.75 G6:0.1 A6 B6 C7:0.3', reverb=.25)
    yield 'card_sound', 'LimitBreak_Step.sound', sound(.5, 'drum = -:0.35 C4>C2:0.15', 'bell ring 0.5 = G5:0.12 A5 B5 D6+G6:0.2', reverb=.2)
    yield 'card_sound', 'LimitBreak_Change.sound', sound(
        .6, f'harp volume 0.5 = {run(55, range(0, 40, 2), .085)}', 'horn volume 0.7 = -:1.7 D5+F#5+A5+D6:0.8', 'bell = -:1.7 D6+A6+D7:0.4',
        'drum ring 2 = -:1.7 G3>C2:0.3', reverb=.3)
