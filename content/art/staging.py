"""Templates that are put together from drawings, together with the clips that move them.

A `Thing` is an element of a template. Its attributes are those of docs/templates.md with `_` for `-`; an image is a picture,
which `Kit` gathers in the bundle's atlas. Pictures are drawn in pixels with y downward, things stand in world units (100 pixels)
with y upward."""
import math

from .look import picture


def cutout(body, left, top, right, bottom):
    """A picture of what lies between these bounds; its pivot is the drawing's origin."""
    width, height = right - left, bottom - top
    return picture(width, height, f'<g transform="translate({-left:g} {-top:g})">{body}</g>', pivot=(-left / width, bottom / height))


def around(body, across, down=None):
    return cutout(body, -across, -(down or across), across, down or across)


def toward(degrees, reach=1.):
    return reach * math.cos(math.radians(degrees)), reach * math.sin(math.radians(degrees))


def spelled(value):
    if isinstance(value, bool):
        return str(value).lower()
    if isinstance(value, tuple):
        return ' '.join(spelled(part) for part in value)
    return f'{round(value, 3):g}' if isinstance(value, float) else str(value)


def keys(*steps):
    """The text of a track; a step is a time, a value and, if wanted, the easing on the way to it."""
    return '; '.join(f'{spelled(step[0])}: {spelled(step[1:])}' for step in steps)


def swing(one, other, seconds, times=1):
    """There and back again, softly."""
    return keys(*((seconds * i / (2 * times), other if i % 2 else one, 'quadInOut') for i in range(2 * times + 1)))


def clip(tracks, length=None, loop=False, events=()):
    """Tracks are {object: {attribute: keys}}, events pairs of a time and a call."""
    lines = [f'<{kind} of="{name}">{text}</{kind}>' for name, moves in tracks.items() for kind, text in moves.items()]
    lines += [f'<event at="{at}" call="{call}"/>' for at, call in events]
    return f'<clip loop="{spelled(loop)}"' + (f' length="{length}"' if length else '') + '>\n' + '\n'.join(lines) + '\n</clip>'


class Thing:
    def __init__(self, element, children, attributes):
        self.element, self.attributes = element, attributes
        self.children = [one for child in children for one in (child if isinstance(child, list) else [child])]
        self.tracks, self.player, self.rules = {}, None, None

    def moves(self, **tracks):
        """Its tracks in the clip of the nearest thing around it that `plays`."""
        self.tracks |= tracks
        return self

    def plays(self, length=None, loop=False, events=(), animator=False):
        """Plays what moves on and below it whenever it is shown; by an animator where the game waits for the end."""
        self.player = {'length': length, 'loop': loop, 'events': events}
        self.rules = '<state name="Play" clip="@Play"/>' if animator else None
        self.clips = {}
        return self

    def loops(self, **tracks):
        return self.moves(**tracks).plays(loop=True)

    def obeys(self, rules, **clips):
        """Gets an animator. The rules name each clip as "@Name"."""
        self.rules, self.clips = rules, clips
        return self


def group(*children, **attributes):
    return Thing('object', children, attributes)


def sprite(image, *children, **attributes):
    return Thing('sprite', children, {'image': image} | attributes)


def particles(image, *children, covering=False, **attributes):
    return Thing('particles', children, {'image': image} | ({'material': 'SpriteDefault'} if covering else {}) | attributes)


def trail(**attributes):
    return Thing('trail', (), attributes)


class Kit:
    """The files of one bundle. `sharpness` is the pixels that its atlas spends on one pixel of a drawing."""

    def __init__(self, bundle, sharpness=1.4, atlas='Art'):
        self.bundle, self.sharpness, self.atlas = bundle, sharpness, atlas
        self.files, self.names, self.clips = {}, {}, {}

    def __iter__(self):
        return ((self.bundle, name, made) for name, made in self.files.items())

    def template(self, name, thing):
        self.count = 0
        self.files[f'{name}.prefab'] = self.element(thing, {})

    def image(self, image):
        if isinstance(image, list):
            return ', '.join(self.image(one) for one in image)
        if isinstance(image, str):
            return image
        key = image['body'], image['width'], image['height']
        if key not in self.names:
            number = str(len(self.names))
            atlas = self.atlas + (number if image['height'] > 1000 else '')  # a sky has one to itself
            self.files.setdefault(f'{atlas}.atlas', {})[number] = image | {'scale': image['scale'] * self.sharpness}
            self.names[key] = f'{atlas}/{number}.png'
        return self.names[key]

    def motion(self, text, ending):
        """Equal clips and rules are kept once."""
        name = self.clips.setdefault(text, f'{self.atlas}Motion/{len(self.clips)}')
        self.files[name + ending] = text
        return name

    def element(self, thing, tracks):
        attributes = dict(thing.attributes)
        if 'image' in attributes:
            attributes['image'] = self.image(attributes['image'])
        if thing.player:
            tracks = {}
        if thing.tracks and not thing.player and 'name' not in attributes:
            self.count += 1
            attributes['name'] = f'Part{self.count}'
        if thing.tracks:
            tracks['' if thing.player else attributes['name']] = thing.tracks
        inner = ''.join(self.element(child, tracks) for child in thing.children)
        if thing.rules:
            rules, clips = thing.rules, thing.clips | ({'Play': clip(tracks, **thing.player)} if thing.player else {})
            for name, text in clips.items():
                rules = rules.replace(f'"@{name}"', f'"{self.motion(text, ".anim")}"')
            attributes |= {'component': 'Animator', 'graph': self.motion(f'<animator>{rules}</animator>', '.animator')}
        elif thing.player:
            attributes |= {'component': 'ClipPlayer', 'clip': self.motion(clip(tracks, **thing.player), '.anim')}
        listed = ''.join(f' {name.replace("_", "-")}="{spelled(value)}"' for name, value in attributes.items())
        return f'<{thing.element}{listed}>{inner}</{thing.element}>\n'
