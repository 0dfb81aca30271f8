"""What a draw sounds like. All is in D major, so that whatever falls together with the song agrees with it."""
from .tables import bundled
from .tunes import CRASH, SINGERS, THUD, WHOOSH, Song, call, fanfare, run, sound

WISH = Song(
    62, 116, 4, '1 5 6 3 4 1 2 5 4 5 3 6 2 5 1 1',
    "3:1 5:0.5 1' 3':2 | 2':1 7:0.5 5 2':2 | 1':1 6:0.5 1' 3':1 1' | 7:1.5 5:0.5 3:2 | 4:0.5 6 1' 4' 3':1 1' | 5:1 1' 3':2 | 2':1 1':0.5 6 4:1 6 | 5:2 -:1 5:0.5 7 | "
    "1':1.5 6:0.5 4':2 | 2':1.5 7:0.5 5':2 | 3':1 2':0.5 3' 5':1 7 | 1':1 3' 6:2 | 4':1 3':0.5 2' 6:1 1' | 7:1 2' 5':1 4' | 3':1.5 2':0.5 1':2 | -:2 5:1 4 |",
    'bell', "1:0.5 5 1' 3' 5' 3' 1' 5", "1:1.5 1:0.5 5:1 1'", 'A2>A1:2*0.7 A2>A1:1.5*0.6 A2>A1:0.5*0.4', '-:0.5 C8*0.5 ' * 4)
MAJOR_RUN = (0, 4, 7, 12, 16, 19, 24)
LADDER = (0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24, 26, 28, 31)

DRAW_SOUNDS = {
    # The guide leaps, the ring opens and calls after a second and a half.
    'SE-G01_4416': sound(.6, 'flute volume 0.5 = D4>D6:0.4', f'harp ring 0.6 at 0.2 = {run(62, LADDER, .09)}', 'ooh volume 0.3 at 0.6 = D4+A4:0.45 E4+A4+C#5',
                         'bell ring 1.2 at 1.5 = D5+A5+D6+F#6:0.5', 'aah volume 0.35 at 1.5 = D5+F#5+A5:1', 'brush volume 0.3 ring 6 at 1.5 = C8:0.1', reverb=.35),
    'SE-Comet': sound(.26, 'flute = A6>D5:0.6', 'brush volume 0.7 ring 4 = C8:0.12*0.4 G7*0.6 D7 A6 E6*0.7', reverb=.3),
    '0627SE-B61m_4416': sound(.45, 'drum ring 1 = D3>D2:0.12', 'flute volume 0.4 = A4>A5:0.06', 'bell volume 0.6 ring 0.35 = -:0.04 D6+A6:0.1', reverb=.3),
    'SE-Comet_Gold': sound(.55, THUD, f'bell ring 0.6 = {run(81, (0, 5, 9, 12, 17), .06)}', 'horn volume 0.3 = D4+F#4+A4:0.5', reverb=.3),
    'SE-Comet_Rainbow': sound(.72, 'drum ring 2.4 = D3>D1:0.3', CRASH, f'bell ring 0.7 = {run(74, LADDER, .045)}', 'aah volume 0.45 = D5+F#5+A5+D6:1.2',
                              'drum volume 0.4 ring 0.6 at 0.3 = A3:0.17 F3 B3 G3 A3', reverb=.35),
    'SE-Finale': sound(.5, f'harp ring 0.6 = {run(62, LADDER, .05)}', WHOOSH, 'bell volume 0.7 ring 1 at 0.7 = D6+A6+D7:0.3', reverb=.35),
    'SE-Egg_Gold': sound(.45, f'bell ring 0.5 = {run(81, (0, 2, 5, 7, 9), .05)} D6+A6:0.2', reverb=.3),
    'SE-Egg_Rainbow': sound(.6, f'bell ring 0.6 = {run(74, LADDER[:10], .025)} D6+F#6+D7:0.3', 'aah volume 0.35 at 0.25 = D5+A5:0.6', 'drum at 0.25 = D3>D2:0.2', reverb=.3),
    # A new card: it flies for 0.8 seconds, then stands there.
    'SE-G03A-0929_4416': sound(.5, f'harp ring 0.5 at 0.2 = {run(62, MAJOR_RUN[:5], .12)}', 'bell ring 0.7 at 0.8 = F#5+D6:0.4', reverb=.25),
    'SE-G03-0928_4416': sound(.56, f'harp ring 0.5 = {run(62, LADDER[:10], .07)}', 'bell ring 0.7 at 0.7 = A5:0.1 D6+F#6:0.2 E6:0.1 D6+A6:0.4',
                              'flute volume 0.35 at 0.8 = F#5:0.2 E5:0.1 A5:0.5', reverb=.28),
    'SE-G05-0928_4416': fanfare('-:0.44 A4:0.12 A4 A4 D5:0.3 A4:0.12 D5 F#5 A5:0.9', '-:0.8 D3+A3+F#4:0.66 D3+D4+F#4+A4',
                                f'bell volume 0.3 ring 0.4 = {run(74, LADDER[:10], .07)}', 'drum at 0.8 = D3>D2:0.66 D3>D2', 'brush volume 0.3 ring 5 at 0.8 = C7:0.1'),
    'SE-G06-0928_4416': fanfare('-:0.44 A4:0.12 B4 C#5 D5+F#5:0.36 A4:0.12 D5 F#5 D5+G5:0.24 B5 E5+A5 C#6 F#5+A5+D6:1.5', '-:0.8 D3+A3+F#4:0.72 G3+B3+D4:0.48 A3+C#4+E4 D3+A3+D4+F#4',
                                'drum volume 0.6 = ' + 'A2:0.06*0.5 ' * 13 + 'D3>D1:0.72 G2>G1:0.48 A2>A1 D3>D1', 'brush volume 0.35 ring 6 at 0.8 = C7:1.68 C7',
                                'aah volume 0.4 at 0.8 = D5+A5:0.72 D5+B5:0.48 E5+C#6 F#5+A5+D6:1.6', f'bell volume 0.3 ring 0.6 at 2.5 = {run(74, LADDER, .06)}'),
}
CHEERS = {'gacha_success': ((4, 9, .12), (7, 7, .1), (9, 14, .4)), 'gacha_success_2': ((0, 7, .22), (9, 9, .09), (7, 7, .09), (9, 9, .09), (12, 16, .36))}


@bundled
def draw_sounds():
    yield 'gacha', 'BGM_Gacha.song', WISH.recipe()
    for name, recipe in DRAW_SOUNDS.items():
        yield 'gacha', f'{name}.sound', recipe
    for singer, voice in SINGERS.items():
        for name, syllables in CHEERS.items():
            yield 'gacha', f'{singer}_{name}.sound', call(syllables, *voice)
