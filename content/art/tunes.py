"""The songs and sounds of quests, as recipes (see README.md).

A song is written once, in the steps of its scale: 1 to 7, with ' for the octave above and , for the one below. Its accompaniment
follows from its chords, and its boss hears the same tune in minor and in a hurry."""
import dataclasses
import re
from pathlib import Path

from .tables import bundled, from_table

MAJOR, MINOR = (0, 2, 4, 5, 7, 9, 11), (0, 2, 3, 5, 7, 8, 10)
NAMES = 'C C# D D# E F F# G G# A A# B'.split()


def pitch(number):
    return f'{NAMES[number % 12]}{number // 12 - 1}'


@dataclasses.dataclass
class Song:
    key: int  # its first step, 60 being the middle C
    tempo: int
    bar: int
    chords: str  # the step that each bar's chord stands on
    tune: str
    lead: str
    strum: str  # a bar of the accompaniment, in steps from the chord's root
    walk: str  # and of the bass
    beat: str
    swish: str
    scale: tuple = MAJOR

    def notes(self, text, octave=0, shift=0):
        def spell(match):
            step = int(match[1]) - 1 + shift + 7 * (match[2].count("'") - match[2].count(','))
            return pitch(self.key + 12 * (octave + step // 7) + self.scale[step % 7])
        return re.sub(r"(?<![:*.\d])([1-7])([',]*)", spell, text)

    def along(self, pattern, octave):
        """The pattern on each bar's chord; the high chords are taken an octave lower."""
        return ' '.join(self.notes(pattern, octave, (int(step) + 2) % 7 - 3) + ' |' for step in self.chords.split())

    def recipe(self, levels=1):
        bars, joins = len(self.chords.split()), lambda level: f'from {min(level, levels)}'
        voices = (
            (f'{self.lead} volume {.5 if self.lead in ("wood", "bell") else .3}', self.notes(self.tune, 1)),
            ('harp volume 0.2 pan -0.35 ring 0.7', self.along(self.strum, 0)),
            ('bass volume 0.3', self.along(self.walk, -1 if self.key < 60 else -2)),
            (f'drum volume 0.26 {joins(2)}', f'{self.beat} | ' * bars),
            (f'brush volume 0.08 pan 0.3 {joins(2)}', f'{self.swish} | ' * bars),
            (f'pad volume 0.06 pan 0.3 {joins(3)}', self.along(f"3+5+1':{self.bar}", 0)),
            (f'bell volume 0.13 pan 0.45 ring 0.6 {joins(3)}', self.along(f"-:{self.bar - 1.5} 3:0.5 5 1'", 1)),
            (f'ooh volume 0.17 pan -0.2 {joins(4)}', self.along(f'3:{self.bar - 1} 5:1', 0)),
            (f'aah volume 0.16 pan 0.15 {joins(5)}', self.notes(self.tune, 0)),
            (f'bell volume 0.1 pan -0.4 ring 0.4 {joins(5)}', self.notes(self.tune, 2)))
        head = f'tempo {self.tempo}\nbar {self.bar}\nvolume 0.55\nreverb 0.17\nloop\n' + (f'levels {levels}\n' if levels > 1 else '')
        return head + ''.join(f'voice {voice}\n{notes}\n' for voice, notes in voices)

    def for_boss(self):
        three = self.bar == 3
        return dataclasses.replace(
            self, scale=MINOR, tempo=round(self.tempo * 1.22), lead='horn', chords=self.chords.replace('2', '4'),
            strum="1:0.5 5 1' 5 3' 5" + ('' if three else " 1' 5"), walk="1:0.5 1 1' 1 1 5" + ('' if three else " 1' 5"),
            beat='A2>A1:1 E3:0.5*0.7 A2>A1 E3:1*0.7' + ('' if three else ' E3:0.5*0.8 E3*0.6'), swish='C8:0.5*0.5 C8 ' * self.bar)


SONGS = {
    'meadow': Song(
        55, 116, 4, '1 5 6 4 1 5 4 1 4 5 3 6 4 2 5 1',
        "3:1 5:0.5 6 5:1 1' | 7:1 5:0.5 6 5:2 | 6:1 1':0.5 2' 3':1 1' | 2':0.5 1' 6:1 4:2 | 3:1 5:0.5 6 5:1 3' | 2':1 7:0.5 1' 2':2 | "
        "1':1 6:0.5 1' 4':1 2' | 1':3 -:1 | 6:1.5 1':0.5 4':1 3' | 2':1.5 7:0.5 5:2 | 5:1 7:0.5 2' 3':1 2' | 1':1.5 7:0.5 6:2 | "
        "4:0.5 6 1':1 4' 3' | 2':0.5 3' 4':1 6:2 | 5:1 7 2':0.5 3' 2':1 | 1':3 -:1 |",
        'flute', "1:0.5 5 1' 5 3' 5 1' 5", '1:1.5 1:0.5 5:1 5,', 'A2>A1:1 E3*0.4 A2>A1 E3:0.5*0.4 E3*0.3', '-:0.5 C8 - C8 - C8 C8*0.5 C8'),
    'coast': Song(
        53, 112, 4, '1 4 5 1 1 4 5 1 6 3 4 1 2 5 5 1',
        "5:0.75 5 3':0.5 -:0.5 1' 5:1 | 6:0.75 6 4':0.5 -:0.5 1' 6:1 | 7:0.5 2' - 5' 4' 2' 7:1 | 1':0.75 3' 5:0.5 -:2 | "
        "5:0.75 5 3':0.5 -:0.5 1' 5':1 | 6':0.75 4' 1':0.5 -:0.5 6 1':1 | 2':0.5 2' - 7 5 6 7:1 | 1':0.75 1' 1':0.5 -:2 | "
        "3':1.5 1':0.5 6:1 1' | 7:1.5 5:0.5 3':2 | 4':0.75 3' 1':0.5 6:1 1' | 5':1.5 3':0.5 1':2 | "
        "2':0.5 4' - 6' 4' 2' 6:1 | 7:0.75 2' 5':0.5 -:2 | 5':0.5 4' 2' 7 5 6 7:1 | 1':0.75 5 1':0.5 -:2 |",
        'steel', "-:0.5 3+5+1' - 3+5+1'*0.6 -:0.75 3+5+1' 3+5+1':0.5*0.6", '1:1.5 3:0.5 5:1.5 5,:0.5', 'G2>G1:0.75 D4*0.4 A3:0.5*0.5 G2>G1:1 D4:0.5*0.4 A3*0.5',
        'A7:0.5 A7:0.25*0.4 A7*0.5 ' * 4),
    'night': Song(
        63, 104, 3, '6 4 1 5 6 4 5 5 4 5 3 6 2 3 4 5 4 5 1 1',
        "3:2 6:1 | 1':1.5 7:0.5 6:1 | 5:2 3:1 | 2:3 | 3:1 6 7 | 1':1.5 2':0.5 1':1 | 7:2 5:1 | 2':3 | 1':2 6:1 | 7:1 1' 2' | 3':2 7:1 | 1':1.5 7:0.5 6:1 | "
        "4:1 6 2' | 7:2 5:1 | 6:1 1' 4' | 2':3 | 1':1.5 6:0.5 4:1 | 5:1 6 7 | 1':3 | -:1 5 4 |",
        'bell', "1:0.5 5 1' 3' 1' 5", '1:2 5:1', 'G2>G1:1*0.7 -:2', '-:1 E8*0.7 E8*0.5'),
    'sweets': Song(
        60, 132, 4, '1 1 2 5 5 5 1 1 4 4 1 6 2 5 1 1',
        "3:0.5 4 5:1 5 5 | 1':0.5 7 1':1 5:2 | 2:0.5 3 4:1 4 4 | 7:0.5 6 7:1 5:2 | 2':0.5 1' 7 6 5:1 7 | 2':1 4' 2':2 | 3':0.5 2' 1' 5 3:1 5 | 1':2 -:2 | "
        "6:1 6:0.5 1' 4':1 1' | 6:0.5 5 4 5 6:2 | 5:1 5:0.5 1' 3':1 1' | 6:0.5 7 1' 2' 3':2 | 4':1 2' 6 2' | 7:0.5 1' 2':1 5 7 | 1':1 3':0.5 2' 1':1 5 | 1':1 - 1' - |",
        'wood', "-:1 3+5+1' - 3+5+1'", '1:0.6 -:1.4 5,:0.6 -:1.4', 'A2>A1:1 G3*0.4 A2>A1 G3*0.4', '-:1 C8 - C8:0.5 C8*0.6'),
}
BATTLE = Song(
    57, 152, 4, '1 6 7 1 1 6 7 5 4 7 3 6 4 5 1 1 6 7 1 1',
    "1:0.5 1 5:1 4:0.5 5 1':1 | 1':1.5 6:0.5 3:2 | 7,:0.5 2 4:1 7 4 | 5:3 -:1 | 1:0.5 1 5:1 4:0.5 5 1':1 | 3':1.5 2':0.5 1':2 | 2':1 7 4 7 | 5:2 7:1 2' | "
    "1':1.5 6:0.5 4:1 6 | 7:1.5 1':0.5 2':2 | 3':1 2':0.5 1' 7:1 5 | 6:1 1' 3':2 | 4':1 3':0.5 2' 1':1 6 | 7:1 2' 5':2 | 3':1 2':0.5 3' 1':2 | -:2 1:0.5 2 3 5 | "
    "6:1.5 1':0.5 3':2 | 2':1.5 7:0.5 4':2 | 3':0.5 2' 1':3 | -:4 |",
    'horn', "1:0.5 5 1' 5 3' 5 1' 5", "1:0.5 1 1' 1 1 1 1' 5", 'A2>A1:1 E3*0.7 A2>A1:0.5 A2>A1 E3:1*0.7', 'C8:0.5*0.5 C8 ' * 4, MINOR)


def sound(volume, *voices, reverb=.12):
    """Each voice is its settings, " = " and its notes; lengths are seconds."""
    return f'volume {volume}\nreverb {reverb}\n' + ''.join('voice {}\n{}\n'.format(*voice.split(' = ')) for voice in voices)


def run(start, steps, length):
    return ' '.join(f'{pitch(start + step)}:{length}' for step in steps)


THUD, CRASH, WHOOSH = 'drum ring 1.2 = A3>A1:0.14', 'brush volume 0.5 ring 3.5 = C7:0.1', 'brush volume 0.5 ring 1.5 = C6:0.05*0.3 G6*0.6 D7 A7*0.5'
UP, DOWN = (0, 4, 7, 12, 16, 19), (12, 9, 6, 3, 0)

STAGE_SOUNDS = {
    'Sound_Jump': sound(.3, 'flute = G4>E5:0.07', 'wood volume 0.6 = C5:0.05', reverb=.03),
    'Sound_LargeJump': sound(.5, 'flute = G3>C4:0.06 C4>C6:0.3', 'wood = C4:0.1'),
    'Sound_Increase': sound(.4, WHOOSH, f'bell volume 0.4 ring 0.25 = {run(84, (0, 2, 4, 7, 9), .04)}'),
    'Sound_SmallDamage': sound(.55, THUD, 'horn volume 0.4 = E5>A4:0.16'),
    'Sound_LargeDamage': sound(.7, THUD, CRASH, 'horn volume 0.5 = C5+F#5:0.08 B4>C4:0.3'),
    'Sound_Recovery': sound(.5, f'harp ring 0.5 = {run(72, UP, .07)}', 'ooh volume 0.3 = -:0.2 E5+G5:0.5', reverb=.25),
    'Sound_Warp': sound(.45, 'flute = C5>G5:0.1 E5>C6 G5>E6 C6>C7:0.3', f'bell volume 0.4 ring 0.3 = {run(84, range(0, 14, 2), .06)}', reverb=.3),
    'Sound_WarpOut': sound(.45, 'flute = C7>C5:0.18', 'bell ring 0.4 = -:0.16 C6+G6:0.2', reverb=.25),
    'Sound_Effect': sound(.45, f'bell ring 0.35 = {run(79, (0, 5, 9, 12, 9, 17), .07)}', reverb=.25),
    'Sound_Switch': sound(.5, 'wood = G4:0.07 D5:0.1', 'bell volume 0.5 ring 0.4 = -:0.2 G5:0.09 B5 D6'),
    'Sound_Break': sound(.5, 'drum ring 0.6 = E3:0.06 C3 D3*0.7 A2*0.6 F2*0.5', 'brush volume 0.6 ring 2 = C5:0.08 G4 D4'),
}


def fanfare(tune, chords, *more):
    return sound(.6, f'horn = {tune}', f'bell volume 0.4 ring 0.5 pan 0.3 = {tune}', f'harp volume 0.5 pan -0.3 ring 0.7 = {chords}', *more, reverb=.2)


def burst(*voices):
    return sound(.75, 'drum ring 2.2 = G3>C1:0.3', CRASH, *voices, reverb=.22)


ELEMENT_VOICES = {
    'fire': ('brush ring 3 = C4:0.04 G4 D5*0.8 A5*0.6 C5*0.5',), 'water': ('flute volume 0.5 = C5>C6:0.05 G4>G5 E5>E6 A5>A6*0.6', 'brush volume 0.4 ring 2.5 = G6:0.1'),
    'wind': (WHOOSH, 'flute volume 0.3 = G5>D7:0.12 D7>A5:0.2'), 'light': ('bell volume 0.6 ring 0.4 = E6+B6:0.05 G#6+E7',),
    'dark': ('horn volume 0.4 = D#4>A3+A4>D#4:0.3', 'bell volume 0.3 ring 0.4 = F#5+C6:0.1'), 'song': ('harp volume 0.7 ring 0.4 = C5+E5:0.05 G5+C6',),
    'noise': ('horn volume 0.4 = F3+F#3+C4:0.14',),
}
SOUNDS = {
    'se_start': fanfare('A4:0.1 A4 A4 E5:0.3 D5:0.1 E5:0.4', 'A2+E3:0.3 A3+C4+E4:0.4 A3+E4+A4', THUD),
    'se_start_boss': sound(.65, 'horn = A3>D#4:0.3 A3>D#4 A3>D#4 D3+A3+D#4:0.7', 'drum ring 1.6 = A2>A1:0.3 A2>A1 A2>A1 A2>D1', 'brush volume 0.4 ring 5 = -:0.9 C7:0.1', reverb=.25),
    'se_end_win': fanfare('G4:0.11 C5 E5 G5:0.22 E5:0.11 A5:0.22 B5 C6:0.6', 'C3+G3:0.33 C4+E4 F3+A3+C4:0.22 G3+B3+D4 C3+G3+E4:0.6'),
    'se_end_lose': sound(.5, 'horn = G4:0.3 F#4 F4 E4>D#4:0.8', 'harp volume 0.5 ring 0.7 = C3+D#4:0.3 B2+D4 A#2+C#4 A2+C4', reverb=.2),
    'se_quest_start': fanfare('C5:0.13 E5 G5 A5:0.26 G5:0.13 C6:0.5', 'C4+E4:0.39 F3+C4+F4 C4+E4+G4'),
    'se_quest_goal': fanfare('C5:0.12 C5 C5 E5:0.24 G5 F5:0.12 A5 C6 B5:0.24 D6 C6:0.8', 'C3+E4:0.36 C4+G4:0.48 F3+A4:0.36 G3+B4:0.48 C3+G3+E4+C5',
                             f'bell volume 0.25 ring 0.4 at 1.7 = {run(84, UP, .06)}'),
    'se_get_note': sound(.55, f'bell ring 0.5 = {run(79, (0, 4, 7, 12), .08)}', 'aah volume 0.4 = -:0.24 G5+B5:0.45', reverb=.25),
    'se_friend_encounter': sound(.5, 'flute = E5:0.12 G5 C6:0.2 -:0.06 A5:0.12 C6:0.3', 'harp volume 0.6 ring 0.6 = C4+G4:0.5 F4+A4'),
    'se_pop_unlock_key': sound(.5, f'bell ring 0.4 = {run(79, (0, 2, 4, 6, 8, 10, 12), .07)}', 'pad volume 0.3 = G4+B4+D5:0.7', reverb=.3),
    'se_get_unlock_key': fanfare('D5:0.1 F#5 A5 D6:0.45', 'A3:0.3 D4+F#4+A4'),
    'se_cutin_skill': sound(.55, WHOOSH, f'harp ring 0.5 = {run(69, (0, 4, 7, 11, 12, 16, 19, 24), .04)}', 'aah volume 0.3 = -:0.25 A4+E5:0.5', reverb=.25),
    'se_skill_combo': fanfare('E5:0.08 G5 B5 F#5 A5 C#6 E6:0.35', 'E3+B3:0.24 F#3+C#4 A3+E4+A4', WHOOSH),
    'se_gauge_perfect': sound(.6, f'bell ring 0.5 = {run(84, (0, 4, 7, 12, 7, 12, 16), .06)}', 'aah volume 0.3 = -:0.15 C5+E5+G5:0.55', reverb=.25),
    'se_get_coin': sound(.4, 'bell ring 0.3 = B5:0.07 E6:0.2'), 'se_get_point': sound(.42, 'bell ring 0.3 = G5:0.05 C6 A6:0.2', 'wood = C5:0.1'),
    'se_floor_good': sound(.5, f'harp ring 0.5 = {run(67, UP, .05)}'), 'se_floor_bad': sound(.5, f'horn = {run(55, DOWN, .07)}'),
    # The better a circle is stopped, the higher and fuller it rings.
    **{f'se_gauge_level_{level}': sound(.36 + level * .03, f'wood = {pitch(57 + level * 2)}:0.1') for level in (1, 2, 3)},
    **{f'se_gauge_level_{level}': sound(.36 + level * .03, 'wood = C5:0.1', f'bell ring 0.35 = {run(start, UP[:count], .045)}')
       for level, start, count in ((4, 72, 1), (5, 74, 2), (6, 77, 2), (7, 79, 3), (8, 84, 4))},
    'se_shot': sound(.3, 'flute = C5>G6:0.16', WHOOSH), 'se_shot_enemy': sound(.35, 'horn = G4>C3:0.2', WHOOSH),
    'se_cast': sound(.38, f'bell ring 0.25 = {run(81, (0, 5, 7, 12), .04)}', WHOOSH),
    **{f'se_hit_{name}': sound(.6, THUD, 'brush volume 0.6 = C6:0.05', *voices) for name, voices in ELEMENT_VOICES.items()},
    **{f'se_burst_{name}': burst(*voices) for name, voices in ELEMENT_VOICES.items()},
    'se_heal': STAGE_SOUNDS['Sound_Recovery'], 'se_buff': sound(.45, 'horn = C4>G4:0.1 E4>C5 G4>E5:0.2', 'bell volume 0.5 ring 0.3 = -:0.25 G6:0.1'),
    'se_debuff': sound(.45, 'horn = E5>A4:0.12 C5>F4 A4>C4:0.25'), 'se_point': sound(.42, f'bell ring 0.25 = {run(88, (0, 3, 8, 12), .05)}'),
    'se_clock': sound(.45, 'wood = E6:0.09 A5 E6:0.07 A5 E6:0.05 A5', 'bell volume 0.6 ring 0.4 = -:0.45 A6:0.1'),
    'se_release': sound(.4, 'flute = G5>G6:0.06 C6>C7 E6>E7', 'bell volume 0.5 ring 0.4 = -:0.15 C7:0.1', reverb=.3),
    'se_barrier': sound(.5, 'bell ring 0.5 = D5+A5+E6+F6:0.1', 'wood = D6:0.1', reverb=.3),
    'se_poison': sound(.45, 'flute = C3>G3:0.08 D#3>A#3 A2>F#3 F3>C4 B2>F3:0.14'),
    'se_freeze': sound(.45, f'bell ring 0.2 = {run(96, (7, 2, 6, 0, 4, -1), .04)}', 'brush volume 0.5 ring 3 = C8:0.1', reverb=.3),
    'se_darkness': sound(.45, 'ooh = A3>D3+D#4>G#3:0.55', 'brush volume 0.4 ring 4 = C3:0.1', reverb=.3),
    'se_confusion': sound(.4, 'flute = C6>G5:0.1 G5>B5 B5>F5 F5>A5 A5>D5:0.16'), 'se_seal': sound(.5, 'wood = C5:0.08 F4', 'drum = -:0.08 E3>E2:0.1', 'bell volume 0.3 ring 0.3 = -:0.08 F5+F#5'),
    'se_score': sound(.22, 'bell ring 0.15 = A6:0.04 D7'),
}

SINGERS = {'noza': (72, 'aah', 1), 'juv': (70, 'ooh', 1.15), 'vyx': (75, 'eee', .85), 'nirel': (68, 'ooh', 1.3), 'borun': (65, 'aah', .9), 'sadia': (67, 'eee', 1.25)}
CALLS = {  # syllables: half tones from and to, seconds
    'battle_start': ((0, 2, .1), (4, 4, .1), (5, 9, .26)), 'battle_win': ((4, 7, .12), (4, 4, .1), (9, 12, .36)), 'battle_lose': ((5, 3, .2), (2, -5, .5)),
    'stage_clear': ((0, 0, .11), (4, 4, .11), (7, 7, .11), (9, 12, .42)), 'rank_up': ((2, 4, .1), (7, 7, .1), (7, 7, .1), (10, 12, .3)),
    'pvp_start': ((0, 0, .09), (0, 0, .09), (7, 7, .12), (7, 12, .3)), 'pvp_finish': ((12, 9, .14), (7, 7, .1), (4, 4, .1), (5, 7, .34)),
    'costume_change': ((7, 9, .1), (4, 4, .09), (7, 7, .09), (11, 14, .3)),
}


def call(syllables, key, vowel, pace):
    """Begins a little late, since a jingle sounds at the same time."""
    notes = ' '.join(f'{pitch(key + start)}>{pitch(key + end)}:{length * pace:.3f} -:0.04' for start, end, length in syllables)
    return sound(.5, f'{vowel} = -:0.25 {notes}')


@from_table('S_STAGE_LOOK')
def stage_sounds(row):
    for name, recipe in STAGE_SOUNDS.items():
        yield row.RESOURCES_PATH, f'{name}.sound', recipe
    yield row.MUSIC_PATH, 'Music.song', SONGS[row.LAND].recipe(levels=5)
    yield row.MUSIC_PATH, 'Music_5.song', SONGS[row.LAND].for_boss().recipe()


@bundled
def battle_sounds():
    for name, recipe in SOUNDS.items():
        yield 'quest_sound', f'{name}.sound', recipe
    for singer, voice in SINGERS.items():
        for name, syllables in CALLS.items():
            yield f'quest_voice_{singer}', f'{singer}_{name}.sound', call(syllables, *voice)
    yield 'bgm_battle', 'BGM_Battle.song', BATTLE.recipe()
    yield 'bgm_boss', 'BGM_Boss.song', dataclasses.replace(BATTLE.for_boss(), key=53, tempo=160).recipe()


@bundled
def shared_songs():
    """Those that are looked for in a second place, or under a second name."""
    content = Path(__file__).resolve().parent.parent
    for name, file in (('Mornavel_Master1', 'resources/Sound/Mornavel_Master1'), ('Kelvaro_Song_Master1', 'resources/Sound/Kelvaro_Song_Master1'),
                       ('MyRoom_DefaultBGM_0', 'bundles/bgm_001/MyRoom_DefaultBGM')):
        yield 'bgm_001', f'{name}.song', (content / f'{file}.song').read_text()
