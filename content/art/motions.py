"""How avatars move. A motion is a function from the time to a pose; the clips of both rigs are worked out from it, with swinging hair
and with things in the hands kept upright. Lengths are pixels of the drawings, upward; angles are degrees."""
import dataclasses
import math

from .avatars import *


@dataclasses.dataclass(frozen=True)
class Stance:
    x: float = 0
    y: float = 0          # above the ground
    turn: float = 0       # of all of her, to the left, around her middle
    rock: float = 0       # the same around her feet
    tall: float = 1       # squashed or stretched
    spin: float = 0       # around herself
    size: float = 1
    sink: float = 0       # of the upper body
    lean: float = 0
    hips: float = 0
    nod: float = 0
    droop: float = 0      # of the head
    look: tuple = (0, 0)  # where the face is turned
    left: tuple = (36, -12)  # arms: raised outward, the lower half bent further
    right: tuple = (36, -12)
    left_leg: tuple = (0, 0, 0)  # swung outward, the lower half bent further, lifted
    right_leg: tuple = (0, 0, 0)
    face: str = 'open calm smile'  # eyes, brows, mouth
    arms: str = 'behind behind'    # see ARM_ORDERS
    sign: str = ''


HAPPY, JOY, STARRY, WINK = 'happy up grin', 'happy up laugh', 'shining up laugh', 'wink up cat'
BOLD, HURT, STARTLED, CALM_FACE = 'open angry grin', 'tight sad teeth', 'wide up oh', 'closed calm smile'
UP, OUT, HIPS, CLASPED, FIST = (128, 10), (88, 4), (52, -104), (-8, -108), (30, 112)
TUCKED, APART = (-6, -34, 5), (16, 0, 0)


def between(one, other, share):
    if isinstance(one, tuple):
        return tuple(between(a, b, share) for a, b in zip(one, other))
    return (one if share < .5 else other) if isinstance(one, str) else one + (other - one) * share


def keys(t, *pairs):
    """Times and values in turn; smooth from one to the next."""
    times, values = pairs[::2], pairs[1::2]
    for i in range(1, len(times)):
        if t < times[i]:
            return between(values[i - 1], values[i], ramp(t, times[i - 1], times[i]))
    return values[-1]


def steps(t, first, *pairs):
    """A value, then times and what holds from each on."""
    return next((value for time, value in reversed(list(zip(pairs[::2], pairs[1::2]))) if t >= time), first)


def wave(t, period):
    return math.sin(2 * math.pi * t / period)


def hops(t, period):
    return abs(math.sin(math.pi * t / period))


def leap(t, start, end):
    """0 on the ground, 1 at the top."""
    share = (t - start) / (end - start)
    return max(4 * share * (1 - share), 0)


def pair(arm=None, leg=None):
    """The same on both sides."""
    return {**({'left': arm, 'right': arm} if arm else {}), **({'left_leg': leg, 'right_leg': leg} if leg else {})}


@dataclasses.dataclass
class Motion:
    pose: object
    length: float
    ease: tuple  # the seconds in which it comes out of the plain stance, and goes back into it
    end: str     # "stand", "hold" or "loop"

    def at(self, t):
        t = t % self.length if self.end == 'loop' else min(max(t, 0), self.length)
        share = min(ramp(t, 0, self.ease[0]) if self.ease[0] else 1, ramp(self.length - t, 0, self.ease[1]) if self.ease[1] else 1)
        pose, plain = self.pose(t), Stance()
        steady = ('spin', 'turn', 'face', 'arms', 'sign')
        return dataclasses.replace(pose, **{name: between(getattr(plain, name), value, share) for name, value in vars(pose).items()
                                            if name not in steady})


MOTIONS = {}


def motion(name, length, ease=(.2, .25), end='stand'):
    def note_it(pose):
        MOTIONS[name] = Motion(pose, length, ease if end == 'stand' else (ease[0], 0) if end == 'hold' else (0, 0), end)
        return pose
    return note_it


# --- standing: each in her own way ---

def standing(breath, sway, arms=(36, -12), mouth='smile', bounce=0, blinks=(1.7, 3.4)):
    def pose(t):
        eyes = 'closed' if any(0 <= t - blink < .13 for blink in blinks) else 'open'
        air = wave(t, breath)
        return Stance(sink=1.4 * air, tall=1 - .012 * air, y=bounce * max(wave(t, breath / 2), 0), lean=sway * .5 * wave(t, 4),
                      nod=sway * wave(t - .3, 4), look=(2.5 * wave(t, 4) ** 3, 0), face=f'{eyes} calm {mouth}',
                      **pair((arms[0] + 3 * air, arms[1] - 3 * air)))
    return Motion(pose, 4, (0, 0), 'loop')


MOTIONS['Stand'] = standing(2, 2.5)
STANDS = {
    'Noza': standing(4 / 3, 3, (42, -10), 'grin', 1.5, (1.2, 3.1)),
    'Juv': standing(2, 3.5, (36, -8), 'smile', 0, (2.3,)),
    'Vyx': standing(2, 4.5, (44, 8), 'cat', 0, (.8, 1.1, 3.3)),
    'Nirel': standing(4, 3, (38, -16), 'smile', 0, (1.9, 2.02)),
    'Borun': standing(4 / 3, 1.5, (48, -34), 'grin', 0, (2.7,)),
    'Sadia': standing(4, 1.5, (40, -6), 'smile', 0, (.6, 3.6)),
}


# --- on the board ---

@motion('Reset', .05, (0, 0))
def reset(t):
    return Stance()


@motion('Jump', .25, (.06, .06))
def jump(t):
    """The board lifts her; she only stretches and pulls her legs in."""
    return Stance(tall=keys(t, 0, .9, .09, 1.08, .19, 1.02, .25, .9), turn=-6 * leap(t, 0, .25), look=(6, 2), face='open up grin',
                  left=(74, -20), right=(112, 20), left_leg=(26, 30, 3), right_leg=(22, -40, 7))


@motion('Skate', .3, (.07, .05))
def skate(t):
    return Stance(rock=9 + 3 * wave(t, .3), tall=.95, lean=4, nod=-7, left=(104 + 16 * wave(t, .3), 18), right=(84 - 16 * wave(t, .3), 10),
                  left_leg=(4, 0, 0), right_leg=(34, 0, 2), face=STARTLED, sign='sweat')


@motion('MoveTile', .5, (.08, .08))
def move_tile(t):
    step = wave(t, .5)
    return Stance(y=7 * hops(t, .25), lean=-4, nod=2 * step, look=(7, 0), left=(44 + 24 * step, -24), right=(44 - 24 * step, -24),
                  left_leg=(-20 * step, 0, 8 * max(step, 0)), right_leg=(-20 * step, 0, 8 * max(-step, 0)), face='open calm grin')


@motion('Damage', .7, (.05, .2))
def damage(t):
    return Stance(x=-16 * leap(t, 0, .7) + 4 * wave(t, .1) * (t < .3), y=18 * leap(t, 0, .28), turn=16 * leap(t, 0, .45), nod=8,
                  tall=keys(t, .2, 1.05, .32, .84, .55, 1), left=keys(t, .2, (122, -20), .45, (50, -30)), right=keys(t, .2, (104, 40), .45, (50, -30)),
                  right_leg=keys(t, .2, (36, -10, 4), .32, (8, 0, 0)), face=HURT, sign='stars')


@motion('Confusion', 1.6)
def confusion(t):
    round_about = wave(t, .8)
    return Stance(x=-9 * round_about, rock=9 * round_about, lean=5 * wave(t - .12, .8), nod=11 * wave(t - .22, .8), sink=3,
                  look=(4 * wave(t, .4), 3 * wave(t - .1, .4)), left=(58 + 22 * round_about, -34), right=(58 - 22 * round_about, -34),
                  left_leg=(6, 0, 6 * max(-round_about, 0)), right_leg=(6, 0, 6 * max(round_about, 0)), face='dizzy sad cry', sign='stars')


@motion('Reverse', .9, (.1, .2))
def reverse(t):
    return Stance(spin=keys(t, 0, 0, .6, 720), y=22 * leap(t, 0, .6), nod=9 * wave(t, .3) * (t > .6), tall=keys(t, .55, 1.04, .66, .9, .85, 1),
                  face=steps(t, STARTLED, .45, 'dizzy sad oh'), sign=steps(t, 'alarm', .45, 'stars'), **pair(OUT, (10, 0, 0)))


@motion('Recovery', 1, (.15, .2))
def recovery(t):
    return Stance(y=26 * leap(t, .3, .85), tall=keys(t, 0, 1, .25, .88, .45, 1.1, .8, 1, .88, .94), droop=keys(t, .25, 4, .45, -2),
                  look=(0, keys(t, .25, -4, .45, 5)), face=steps(t, CALM_FACE, .33, JOY), arms=steps(t, 'before before', .36, 'behind behind'),
                  sign='heal', **pair(keys(t, .25, CLASPED, .48, UP)))


@motion('QuestStart', 1.25, (.15, .2))
def quest_start(t):
    return Stance(y=34 * leap(t, .32, .74), tall=keys(t, 0, 1, .26, .84, .42, 1.1, .7, 1, .8, .9, .95, 1), lean=keys(t, .26, -5, .45, 7),
                  nod=keys(t, .26, -4, .45, 7), look=(5, keys(t, .26, -3, .45, 4)), left=HIPS, right=keys(t, .26, FIST, .44, (146, 8)),
                  left_leg=between((6, 0, 0), (14, 50, 6), leap(t, .32, .74)), right_leg=(6, 0, 0), arms='before over',
                  face=steps(t, BOLD, .34, 'open angry laugh', .85, WINK), sign=steps(t, '', .4, 'sparkle'))


@motion('QuestGoal', 1.4, end='loop')
def quest_goal(t):
    """She goes on cheering: the board waits for the end of the first round."""
    air = leap(t % .7, .1, .62)
    return Stance(y=48 * air, turn=(9 if t < .7 else -9) * air, tall=keys(t % .7, 0, .84, .2, 1.1, .5, 1.02, .7, .84), face=JOY if t < .7 else STARRY,
                  sign='sparkle', **pair(between((70, 60), UP, air), between((0, 0, 0), (22, 24, 3), air)))


@motion('FriendEncounter', 1.7, end='hold')
def friend_encounter(t):
    """Steps aside, waves, leaps and is gone."""
    return Stance(x=keys(t, 0, 0, .25, -150), y=10 * hops(t, .4) * (t < .8) + 150 * ramp(t, 1.05, 1.7), tall=keys(t, .8, 1, 1.02, .82, 1.2, 1.14),
                  size=keys(t, 1.25, 1, 1.7, 0), spin=keys(t, 1.05, 0, 1.7, 720), nod=keys(t, .8, 7, 1, 0), left=keys(t, 1, (40, -12), 1.2, UP),
                  right=keys(t, .8, (112, 34 + 30 * wave(t, .3)), 1, (40, -12), 1.2, UP), arms='behind over', face=steps(t, JOY, .8, WINK),
                  sign=steps(t, 'hearts', 1, 'sparkle'))


@motion('JumpShort', .7, (.1, .12))
def jump_short(t):
    air = leap(t, .16, .52)
    return Stance(y=34 * air, tall=keys(t, 0, 1, .13, .86, .26, 1.08, .5, 1, .57, .9), face=HAPPY,
                  **pair(between((24, -8), (84, 16), air), between((0, 0, 0), TUCKED, air)))


@motion('JumpLarge', 1.35, (.15, .2))
def jump_large(t):
    air = leap(t, .32, 1)
    return Stance(y=112 * air, turn=keys(t, .42, 0, .92, -360), tall=keys(t, 0, 1, .28, .76, .4, 1.16, .6, .95, .96, 1.06, 1.06, .8, 1.25, 1),
                  face=steps(t, 'tight angry flat', .32, JOY), sign=steps(t, '', 1, 'sparkle'),
                  **pair(keys(t, .28, (16, -10), .42, UP, .65, (60, -40), 1, (118, 10)), between((0, 0, 0), TUCKED, air)))


# --- at home ---

@motion('WaveHand', 1.4)
def wave_hand(t):
    return Stance(lean=5, nod=7 + 2 * wave(t, .36), rock=2, y=4 * hops(t, .36), left=(46, 14), right=(112, 30 + 34 * wave(t, .36)),
                  right_leg=(14, 16, 3), arms='behind over', face=JOY)


@motion('Skip', 2.4)
def skip(t):
    """To one side, to the other, and home."""
    step, air = wave(t, .8), hops(t, .4)
    return Stance(x=46 * wave(t, 2.4), y=20 * air, tall=.93 + .12 * air, rock=-5 * wave(t + .6, 2.4), nod=6 * step,
                  look=(8 * wave(t + .6, 2.4), 1), left=(66 + 42 * step, 10), right=(66 - 42 * step, 10),
                  left_leg=between((0, 0, 0), (30, -64, 9), max(-step, 0)), right_leg=between((0, 0, 0), (30, -64, 9), max(step, 0)),
                  face=HAPPY, sign='notes')


@motion('Snooze', 3.8, (.5, .3))
def snooze(t):
    sag = keys(t, 0, 0, 1.1, .8, 1.35, .35, 2.7, 1.15, 2.82, -.15, 3.2, 0)
    return Stance(nod=-15 * sag, lean=-7 * sag, rock=-3 * sag, droop=7 * sag, sink=3 * sag, look=(0, -6 * sag), y=18 * leap(t, 2.75, 3.05),
                  face=steps(t, 'half calm flat', .5, 'closed calm oh', 2.75, STARTLED, 3.3, 'happy sad cat'),
                  sign=steps(t, '', .6, 'sleep', 2.75, 'alarm', 3.4, ''), **pair(keys(t, 2.7, (20, -8), 2.85, (100, 24), 3.3, (40, -12))))


@motion('Excitement', 1.6)
def excitement(t):
    air = hops(t, .27)
    return Stance(y=15 * air, tall=.93 + .12 * air, nod=4 * wave(t, .54), face=STARRY, arms='before before', sign='sparkle',
                  **pair((28 + 26 * air, 108), between((0, 0, 0), TUCKED, air * .6)))


@motion('GoodHumor', 2.4, (.3, .3))
def good_humor(t):
    side = wave(t, 1.2)
    return Stance(x=-7 * side, rock=6 * side, hips=-7 * side, lean=3 * side, nod=8 * wave(t - .12, 1.2), sink=2.5 * hops(t, .6), look=(-4 * side, 1),
                  left=(52 + 14 * side, 34), right=(52 - 14 * side, 34), left_leg=(18 * max(-side, 0), 0, 0), right_leg=(18 * max(side, 0), 0, 0),
                  face='happy up cat', sign='notes')


@motion('Panic', 1.7, (.12, .25))
def panic(t):
    run, flap = wave(t, .85), wave(t, .2)
    return Stance(x=26 * run, y=6 * hops(t, .1), rock=-7 * wave(t + .21, .85), look=(9 * wave(t + .21, .85), 0), left=(104 + 34 * flap, 20),
                  right=(104 - 34 * flap, 20), left_leg=(8, 0, 10 * max(flap, 0)), right_leg=(8, 0, 10 * max(-flap, 0)),
                  face=steps(t, 'wide sad cry', .85, 'tight sad cry'), sign='sweat')


@motion('Onedari', 2.2, (.3, .3))
def onedari(t):
    side = wave(t, 1.1)
    return Stance(tall=.96, sink=3, lean=4 * side, hips=-8 * side, nod=11 * wave(t - .1, 1.1), look=(0, 4), right_leg=(12, 46, 4), left_leg=(-5, 0, 0),
                  face=steps(t, 'shining sad cat', 1.6, 'wink sad cat'), arms='before before', sign='hearts', **pair(CLASPED))


@motion('Sing', 3.2, (.3, .3))
def sing(t):
    high = ramp(t, 2, 2.3)
    mouth = 'laugh' if t > 2.1 else ('oh', 'laugh', 'grin', 'oh', 'laugh')[int(t / .22) % 5]
    return Stance(rock=4 * wave(t, 1.6) * (1 - high), nod=7 * wave(t - .15, 1.6) * (1 - high), tall=1 + .02 * wave(t, .8) + .06 * high, y=5 * high,
                  look=(0, 3 + 3 * high), left=between((4, -100), (112, 16), high), right=(76 + 20 * wave(t, 1.6) + 30 * high, 22),
                  face=f'{"happy" if t > 2.1 else "closed"} up {mouth}', arms=steps(t, 'before behind', 2.15, 'behind behind'), sign='notes')


@motion('Guts', 1.4, (.15, .25))
def guts(t):
    pump = keys(t, .15, 0, .35, 1, .5, .25, .68, 1)
    return Stance(tall=1.06 - .15 * pump + .09 * ramp(t, .7, .9), lean=5 * pump, nod=4, left=HIPS, right=between((136, 10), (66, 104), pump),
                  face=steps(t, 'tight angry teeth', .66, 'open angry laugh'), arms='before over', sign=steps(t, '', .66, 'sparkle'), **pair(leg=APART))


@motion('Applause', 2, (.2, .25))
def applause(t):
    apart = hops(t, .3)
    return Stance(y=6 * hops(t, .6), nod=5 * wave(t, 1.2), sink=1.5 * apart, face=JOY, arms='before before', sign='sparkle',
                  **pair((-14 + 40 * apart, -84 + 8 * apart)))


@motion('Thinking', 2.8, (.35, .25))
def thinking(t):
    idea = ramp(t, 1.95, 2.1)
    return Stance(nod=keys(t, .8, -11, 1.2, 10, 1.9, 10, 2.1, 0), look=keys(t, .8, (6, 4), 1.2, (-6, 4), 1.9, (-6, 4), 2.1, (0, 1)),
                  y=16 * leap(t, 2, 2.35), left=(6, -84), right=between((-22, -122), (108, 56), idea),
                  right_leg=(8, 0, 4 * hops(t, .35) * (1 - idea)), face=steps(t, 'half sad flat', 1, 'closed sad frown', 2, STARRY),
                  arms='before over', sign=steps(t, 'thought', 2, 'alarm'))


# --- on the costume stage ---

@motion('CostumeChange', 1.7)
def costume_change(t):
    """Looks down at herself on either side, and likes it."""
    side = keys(t, .15, 1, .45, 1, .65, -1, .95, -1, 1.15, 0)
    return Stance(nod=10 * side, lean=4 * side, look=(-8 * side, -6 * abs(side)), y=20 * leap(t, 1.1, 1.45), left=(62 + 24 * side, 20),
                  right=(62 - 24 * side, 20), left_leg=(20 * max(side, 0), 0, 0), right_leg=(20 * max(-side, 0), 0, 0),
                  face=steps(t, 'open up oh', 1.05, JOY), sign=steps(t, '', 1.05, 'sparkle'))


@motion('CostumeChange2', 1.8)
def costume_change_2(t):
    """A twirl and a pose."""
    posed = ramp(t, .7, .9)
    return Stance(spin=keys(t, .1, 0, .75, 360), y=24 * leap(t, .1, .75), lean=7 * posed, nod=9 * posed, hips=-5 * posed,
                  tall=keys(t, .7, 1.04, .8, .92, .95, 1), left=between(OUT, HIPS, posed), right=between(OUT, (104, 66), posed),
                  right_leg=between((0, 0, 0), (24, 44, 5), posed), face=steps(t, HAPPY, .8, 'wink up laugh'),
                  arms=steps(t, 'behind behind', .8, 'before over'), sign=steps(t, '', .8, 'hearts'))


@motion('Sp', 1.2)
def bow_down(t):
    """Stands in for the special motion until one is put in its place."""
    return Stance(tall=.9, sink=5, droop=9, look=(0, -9), face=CALM_FACE, **pair((56, 22), (-8, 0, 0)))


# --- special motions, which certain costumes bring ---

@motion('SP_Dance', 3.2)
def festival_dance(t):
    side = keys(t % 1.6, 0, -1, .25, 1, .8, 1, 1.05, -1)
    return Stance(x=20 * side, y=9 * hops(t, .4), lean=-7 * side, nod=-8 * side, look=(7 * side, 3), spin=keys(t, 2.4, 0, 2.95, 360),
                  left=between((128, 30), (10, -100), (side + 1) / 2), right=between((10, -100), (128, 30), (side + 1) / 2),
                  left_leg=(22 * max(side, 0), 20 * max(side, 0), 0), right_leg=(22 * max(-side, 0), 20 * max(-side, 0), 0),
                  face=steps(t, HAPPY, 1.6, JOY), arms='before before', sign='sparkle')


@motion('SP_March', 3.2)
def march(t):
    step = wave(t, .8)
    return Stance(x=30 * wave(t, 3.2), y=5 * hops(t, .4), nod=3 * step, look=(7 * wave(t + .8, 3.2), 2), left=HIPS, right=(104 + 26 * wave(t, .4), 34),
                  left_leg=between((0, 0, 0), (38, -56, 11), max(step, 0)), right_leg=between((0, 0, 0), (38, -56, 11), max(-step, 0)),
                  face=steps(t, BOLD, 2.4, WINK), arms='before over', sign='notes')


# --- from poses to clips ---

MOMENTS = 30   # of a second at which a pose is taken
MIDDLE = 120   # of her body, above the ground
LAG = .12      # seconds by which the hair follows


def tilt_of_thing(raised, bent):
    """What she holds leans outward, the more the nearer her hand is to her face."""
    hand = SHOULDER[0] + UPPER * math.sin(math.radians(raised)) + LOWER * math.sin(math.radians(raised + bent))
    return min(max((104 - hand) * .7, 12), 66) + 16 * ramp(raised + bent, 90, 150)


def bone_tracks(rig, move, t):
    """What each bone is to be at that time: joint and track -> numbers."""
    pose, before = move.at(t), move.at(t - LAG)
    angle, whole = math.radians(pose.turn), rig.scale if not rig.bones['root'] else 1
    facing = math.cos(math.radians(pose.spin))
    found = {
        ('root', 'pos'): ((pose.x + MIDDLE * math.sin(angle)) * whole / UNITS, (pose.y + MIDDLE * (1 - math.cos(angle))) * whole / UNITS),
        ('root', 'rotation'): (pose.turn + pose.rock,),
        ('root', 'scale'): (whole * pose.size * math.copysign(abs(facing) ** .6, facing) / pose.tall ** .7, whole * pose.size * pose.tall),
        ('upper', 'rotation'): (pose.lean,), ('lower', 'rotation'): (pose.hips,), ('head', 'rotation'): (pose.nod,),
    }
    moved = {'upper': (0, -pose.sink), 'head': (0, -pose.droop), 'face': pose.look, 'mouth': pose.look}
    tilt, tilt_before = (p.rock + p.lean + p.nod for p in (pose, before))
    flare = min(max((before.y - pose.y) * .6, -5), 15)
    sway = min(max((tilt_before - tilt) * .8 - tilt * .35 + (before.x - pose.x) * .5, -12), 12)
    for (letter, side), (raised, bent), (swung, kneeling, lifted) in zip(SIDES.items(), (pose.left, pose.right), (pose.left_leg, pose.right_leg)):
        found |= {(f'arm_{letter}', 'rotation'): (side * raised,), (f'elbow_{letter}', 'rotation'): (side * bent,),
                  (f'hand_{letter}', 'rotation'): (-side * (raised + bent + tilt_of_thing(raised, bent)),),
                  (f'leg_{letter}', 'rotation'): (side * swung,), (f'knee_{letter}', 'rotation'): (side * kneeling,),
                  (f'hair_{letter}', 'rotation'): (side * flare + sway,)}
        moved |= {f'elbow_{letter}': (0, -11 * ramp(raised, 70, 135)), f'leg_{letter}': (0, lifted)}  # raised arms reach past the large head
    for joint, (x, y) in moved.items():
        if joint in rig.bones:
            rest = rig.offset(rig.bones[joint])
            found[joint, 'pos'] = rest[0] + x / UNITS, rest[1] + y / UNITS
    return {(last_name(rig.bones[joint]), track): value for (joint, track), value in found.items() if joint in rig.bones}


def arm_tracks(rig, pose):
    found = {}
    for letter, where in zip(SIDES, pose.arms.split()):
        names = [f'AArm{letter}T'] if rig is OLDER else [f'arm_bottom_{letter.lower()}', f'arm_top_{letter.lower()}']
        found |= {(name, 'order'): ARM_ORDERS[where] + i for i, name in enumerate(names)}
    return found


def face_tracks(rig, pose):
    found = {('sign', 'frame'): list(SIGNS_OF_MOOD).index(pose.sign) if pose.sign else -1}
    for feature, kind in zip(('eye', 'eyebrow', 'mouth'), pose.face.split()):
        if rig is OLDER:
            found |= {(last_name(path), 'frame'): 0 if kind in shown.split() else -1 for path, shown in OLDER_FACE[feature].items()}
        else:
            found[feature, 'frame'] = kinds(feature).index(f'{feature}_{kind}')
    return found


def thinned(samples, tolerance):
    """Only those times and values that a straight line between the others would miss."""
    if len(samples) < 3:
        return samples
    (start, first), (end, last) = samples[0], samples[-1]
    misses = [max(abs(a - b) for a, b in zip(value, between(first, last, (time - start) / (end - start)))) for time, value in samples]
    worst = misses.index(max(misses))
    if misses[worst] <= tolerance:
        return [samples[0], samples[-1]]
    return thinned(samples[:worst + 1], tolerance)[:-1] + thinned(samples[worst:], tolerance)


def track(name, kind, found):
    of = f' of="{name}"' if name else ''
    return f'<{kind}{of}>' + '; '.join(f'{words(time)}: {words(*value)}' for time, value in found) + f'</{kind}>\n'


def clip(rig, move, clears=(), body=True, face=True):
    """Every clip names all that any moves, so that nothing is left over from the one before. `clears`: times, and switches that go off."""
    count = max(round(move.length * MOMENTS), 1)
    times = [move.length * i / count for i in range(count + 1)]
    poses = [move.at(t) for t in times]
    bones = [bone_tracks(rig, move, t) if body else {} for t in times]
    if face:
        for t, pose, found in zip(times, poses, bones):
            found['sign', 'scale'] = (1 + .12 * wave(t, move.length / math.ceil(move.length / .5)) * bool(pose.sign),)
    switched = [(arm_tracks(rig, pose) if body else {}) | (face_tracks(rig, pose) if face else {}) for pose in poses]
    text = f'<clip length="{move.length}" loop="{str(move.end == "loop").lower()}">\n'
    for key in bones[0]:
        text += track(*key, thinned([(t, found[key]) for t, found in zip(times, bones)], .35 if key[1] == 'rotation' else .003))
    for key in switched[0]:
        text += track(*key, [(t, (found[key],)) for i, (t, found) in enumerate(zip(times, switched)) if i == 0 or found[key] != switched[i - 1][key]])
    return text + ''.join(f'<event at="{time}" call="clearTrigger({switch})"/>\n' for time, switch in clears) + '</clip>\n'


def pet_clip(rig):
    """It hops beside her, whatever she does."""
    x, y = rig.offset(rig.bones['pet'])
    times = [i / 20 for i in range(41)]
    return ('<clip length="2" loop="true">\n' + track('Pet', 'pos', [(t, (x, y + .14 * leap(t % 1, .15, .65))) for t in times])
            + track('Pet', 'scale', [(t, (1 / tall, tall)) for t in times for tall in [keys(t % 1, 0, 1, .12, .9, .25, 1.06, .62, 1, .72, .92, .9, 1)]])
            + track('Pet', 'rotation', [(t, (5 * wave(t, 2),)) for t in times]) + '</clip>\n')


STATES = [name for name in MOTIONS if not name.startswith('SP_')]
ORDER_OF_SWITCHES = ('Reset Stand Jump Damage Confusion QuestStart MoveTile WaveHand Skip Snooze Excitement GoodHumor JumpShort Skate QuestGoal Reverse '
                     'FriendEncounter Panic Onedari Sing CostumeChange Guts CostumeChange2 Applause Thinking JumpLarge Recovery Sp').split()


def state_clip(rig, name, move):
    """Nobody takes a switch back, so each motion does that itself as it begins. "Sp" stays on while its face is to be shown."""
    return clip(rig, move, [(0, name), (0, 'Sp')])


def special_clips(name, move):
    yield f'{name}_Base.anim', clip(PRESENT, move, [(move.length, 'Sp')], face=False)
    yield f'{name}_Face.anim', clip(PRESENT, move, body=False)


def controller(clips, special_face=None):
    """`clips`: the path of each state's clip, and of the pet's."""
    text = '<animator>\n' + ''.join(f'<bool name="{name}"/>\n' for name in ORDER_OF_SWITCHES) + '<float name="MoveSpeed"/>\n'
    for name in STATES:
        leads = '<to state="Stand" fade="0.12"/>' if MOTIONS[name].end == 'stand' else ''
        leads += '<to state="MoveTile" when="MoveSpeed above 0"/>' if name == 'Stand' else ''
        text += f'<state name="{name}" clip="{clips[name]}">{leads}</state>\n'
    text += '<any>\n' + ''.join(f'<to state="{name}" when="{name}" fade="0.06"/>\n' for name in ORDER_OF_SWITCHES) + '</any>\n'
    if special_face:
        text += ('<layer><state name="NoFace"><to state="SpFace" when="Sp"/></state>'
                 f'<state name="SpFace" clip="{special_face}"><to state="NoFace" when="not Sp"/></state></layer>\n')
    return text + f'<layer><state name="Pet" clip="{clips["Pet"]}"/></layer>\n</animator>\n'


@figure_files
def present_motions(folder):
    """A controller for each character, and the special motions."""
    shared = {name: f'{folder}/{name}' for name in [*STATES, 'Pet']} | {'Sp': 'AvSp_Dummy_Base'}
    for name, move in MOTIONS.items():
        if name == 'Sp' or name not in STATES:
            yield from special_clips('AvSp_Dummy' if name == 'Sp' else name, move)
        elif name != 'Stand':
            yield f'{last_name(folder)}/{name}.anim', state_clip(PRESENT, name, move)
    yield f'{last_name(folder)}/Pet.anim', pet_clip(PRESENT)
    for name, move in STANDS.items():
        yield f'{last_name(folder)}/Stand_{name}.anim', state_clip(PRESENT, 'Stand', move)
        yield f'{name}Anim_Ctrl.animator', controller(shared | {'Stand': f'{folder}/Stand_{name}'}, 'AvSp_Dummy_Face')


@figure_files
def older_motions(folder):
    for name in STATES:
        yield f'{last_name(folder)}/{name}.anim', state_clip(OLDER, name, MOTIONS[name])
    yield f'{last_name(folder)}/Pet.anim', pet_clip(OLDER)
    yield f'{last_name(folder)}.animator', controller({name: f'{folder}/{name}' for name in [*STATES, 'Pet']})
