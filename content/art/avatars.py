"""The cast as jointed figures that can be dressed and animated. What is worn comes as sheets: one for the head, one for the body, one
for a thing in a hand or a pet. In each sheet every drawing has the same place whoever wears it, so all share their meshes. Places are
those of figures.py: the head is centred on 0,0, the feet stand at y 190."""
import dataclasses

from .figures import *

GROUND, UNITS = 190, 100  # y of the feet; so many make one unit of the world

makers = {}


def figure_files(function):
    """Makes a function known to `.figure` files. It gets the file's path without ending, and yields names with a text or a picture."""
    makers[function.__name__] = function
    return function


# --- sheets ---

@dataclasses.dataclass
class Outfit:
    """One character's dress, each piece an SVG text within its cell of SHEETS. Hair that is None is her own."""
    hair_back: str = None
    hair_front: str = None
    hat: str = ''      # and pins and ribbons: before the hair
    clothes: str = ''  # from shoulders to hem
    back: str = ''     # the inside of a skirt, a tail: behind the legs
    collar: str = ''   # before clothes and arms
    cloak: str = ''    # or wings: behind all of the body
    arm: str = bare_arm('M0 0 V50', 0, 50)  # hangs from 0,0, the elbow at y 25, the hand at y 50
    sleeve: str = ''                        # over the arm
    leg: str = ''                           # the right one, hangs from 0,0, the knee at y 20, the sole at y 52


def inside_of_skirt(color):
    return ellipse(0, 146, 50, 11, dark(color, .45))


def own_outfit(name):
    """What she sets out in."""
    c = CAST[name]
    return Outfit(hat=PINS[name](c), clothes=CLOTHES[name](c), back='' if name == 'Borun' else inside_of_skirt(c.dress),
                  sleeve=sleeve(name, 'M0 0 V14', 1), leg=bare_leg(name, 1))


EYES = ['open', 'closed', 'happy', 'wink', 'shining', 'wide', 'half', 'tight', 'dizzy']


def both_eyes(name, kind):
    if kind == 'dizzy':
        return both(lambda side: placed(line('M0 0 a3 3 0 0 1 6 0 a7 7 0 0 1 -14 0 a11 11 0 0 1 22 0 a14 14 0 0 1 -14 13', LINE, 4), side * 27 - 2, 12))
    left, right = ('open', 'happy') if kind == 'wink' else (kind, kind)
    return eye(CAST[name], -27, left) + eye(CAST[name], 27, right)


def heart(x, y, size, fill):
    return placed(shape('M0 9 C-16 -2 -9 -14 0 -6 C9 -14 16 -2 0 9Z', fill, 2), x, y, size / 11)


def note(x, y, size, fill):
    return placed(ellipse(-5, 10, 8, 6.5, fill) + line('M1 9 V-14 Q5 -7 12 -5', fill, 4.5), x, y, size / 16)


def twinkle(x, y, size, fill):
    return star(x, y, size, fill, points=4, depth=.3)


def cross(x, y, size, fill):
    return line(f'M{x - size} {y} H{x + size} M{x} {y - size} V{y + size}', fill, size * .8)


def rimmed(draw):
    """`draw` gets a function for its colours: the sign stands out from any ground."""
    rim = ''.join(placed(draw(lambda color: '#ffffff'), 3 * math.cos(i * math.pi / 4), 3 * math.sin(i * math.pi / 4)) for i in range(8))
    return rim + draw(lambda color: color)


# What pops up beside the head, and tells a motion even where the figure is small.
SIGNS_OF_MOOD = {
    'notes': rimmed(lambda c: note(-16, 12, 21, c(PINK)) + note(20, -14, 17, c(CYAN))),
    'hearts': rimmed(lambda c: heart(-10, 12, 22, c(PINK)) + heart(24, -20, 13, c('#ff9dc4'))),
    'sparkle': rimmed(lambda c: twinkle(-8, 6, 30, c(WARM)) + twinkle(26, -22, 14, c(WARM)) + twinkle(26, 26, 10, c(CYAN))),
    'sweat': rimmed(lambda c: ''.join(placed(shape('M0 -11 Q8 0 8 5 A8 8 0 0 1 -8 5 Q-8 0 0 -11Z', c('#4fbdf0')), x, y, 1.25, turn)
                                      for x, y, turn in ((-16, -18, 195), (14, -6, 230), (18, 26, 275)))),
    'stars': rimmed(lambda c: star(-18, 14, 17, c(WARM), -70) + star(18, -16, 20, c(WARM), -100) + star(24, 24, 10, c(PINK))),
    'sleep': rimmed(lambda c: circle(-26, 28, 6, c('#a9c8ff')) + circle(-10, 14, 9, c('#a9c8ff')) + circle(16, -12, 22, c('#a9c8ff')))
    + line('M3 -18 Q6 -26 14 -27', '#fff', 4),
    'thought': circle(-30, 32, 5, '#fff') + circle(-19, 21, 8, '#fff') + ellipse(6, -10, 35, 25, '#fff')
    + ''.join(circle(x, -10, 5, FAINT) for x in (-10, 6, 22)),
    'alarm': rimmed(lambda c: placed(shape('M-8 -30 H8 L3 10 H-3Z', c('#ff5a5f'), 5) + circle(0, 27, 7.5, c('#ff5a5f')), turn=14)),
    'heal': rimmed(lambda c: cross(-12, 10, 15, c(MINT)) + cross(22, -20, 10, c(MINT)) + twinkle(26, 24, 10, c(WARM))),
}

# Of each sheet: name, left, top, right, bottom, and what a character with an outfit has there.
SHEETS = {
    'Head': [
        ('hair_long', -132, -126, 132, 136, lambda name, worn: BACK_HAIR[name](CAST[name]) if worn.hair_back is None else worn.hair_back),
        ('wear_hat', -122, -180, 122, 82, lambda name, worn: worn.hat),
        ('hair_front', -106, -126, 106, 76, lambda name, worn: fringe(name) if worn.hair_front is None else worn.hair_front),
        ('base_head', -72, -60, 72, 76, lambda name, _: bare_face(name)),
        *((f'eye_{kind}', -50, -14, 50, 36, lambda name, _, kind=kind: both_eyes(name, kind)) for kind in EYES),
        *((f'eyebrow_{kind}', -44, -34, 44, 4, lambda name, _, kind=kind: brows(CAST[name], kind)) for kind in BROWS),
        *((f'mouth_{kind}', -20, 28, 20, 60, lambda name, _, kind=kind: MOUTHS[kind]) for kind in MOUTHS),
    ],
    'Body': [
        ('cloak', -140, 10, 140, 196, lambda _, worn: worn.cloak),
        ('clothes', -90, 52, 90, 192, lambda _, worn: neck() + worn.clothes),
        ('back', -100, 96, 100, 192, lambda _, worn: worn.back),
        ('collar', -70, 44, 70, 140, lambda _, worn: worn.collar),
        ('arm', -20, -14, 20, 68, lambda _, worn: worn.arm),
        ('sleeve', -26, -22, 26, 60, lambda _, worn: worn.sleeve),
        ('leg', -26, -12, 30, 56, lambda _, worn: worn.leg),
    ],
    'Item': [('item', -80, -160, 80, 70, lambda _, thing: thing + circle(0, 0, 10.5, SKIN_SHADE) + circle(0, -.5, 9.5, SKIN))],  # gripped at 0,0
    'Pet': [('pet', -70, -130, 70, 10, lambda _, pet: pet)],  # stands on 0,0
    'Signs': [(f'sign_{kind}', -46, -46, 46, 46, lambda *_, sign=sign: sign) for kind, sign in SIGNS_OF_MOOD.items()],
}
WIDEST, GAP, FINENESS = 512, 2, 1.5  # of a sheet; between its drawings; its pixels for a unit


def arranged(cells):
    """The width and height of a sheet, and the place of each drawing on it: in rows, in their order."""
    places, x, y, row, width = {}, 0, 0, 0, 0
    for name, left, top, right, bottom, _ in cells:
        if x + right - left > WIDEST:
            x, y, row = 0, y + row + GAP, 0
        places[name] = x, y
        x, row = x + right - left + GAP, max(row, bottom - top)
        width = max(width, x - GAP)
    return width, y + row, places


def sheet(kind, name=None, worn=None):
    width, height, places = arranged(SHEETS[kind])
    body = ''
    for cell, left, top, right, bottom, draw in SHEETS[kind]:
        x, y = places[cell]
        w, h = right - left, bottom - top
        body += f'<svg x="{x}" y="{y}" width="{w}" height="{h}" viewBox="{left} {top} {w} {h}">{draw(name, worn)}</svg>'
    return picture(width, height, body, scale=FINENESS)


def piece(cell, name=None, worn=None):
    """One drawing of the sheets, at its place on the figure."""
    return next(draw for cells in SHEETS.values() for known, *_, draw in cells if known == cell)(name, worn)


@drawing
def mood_signs():
    return sheet('Signs')


@drawing
def ground_shadow():
    """A unit wide and high."""
    shade = gradient('shade', (0, DEEP, .42), (.62, DEEP, .34), (1, DEEP, 0), way='', kind='radial')
    return picture(UNITS, UNITS, shade + circle(UNITS / 2, UNITS / 2, UNITS / 2, 'url(#shade)'))


# --- how bones pull ---

def ramp(value, start, end):
    """0 up to the start, 1 from the end on, smooth between them."""
    share = min(max((value - start) / (end - start), 0), 1)
    return share * share * (3 - 2 * share)


def hair_pull(x, y):
    """Pigtails and long hair swing, what lies on the head does not."""
    swing = max(ramp(abs(x), 66, 112), ramp(y, 30, 120))
    right = ramp(x, -40, 40)
    return {'head': 1 - swing, 'hair_L': swing * (1 - right), 'hair_R': swing * right}


def clothes_pull(x, y):
    """The hem follows the legs a little."""
    low, hem = ramp(y, 108, 136), ramp(y, 130, 170) * .4
    right = ramp(x, -30, 30)
    return {'upper': 1 - low, 'lower': low - hem, 'leg_L': hem * (1 - right), 'leg_R': hem * right}


def limb_pull(top, bottom, joint):
    """Bends softly around a joint."""
    def pull(x, y):
        low = ramp(y, joint - 9, joint + 9)
        return {top: 1 - low, bottom: low}
    return pull


# --- rigs ---

SIDES = {'L': -1, 'R': 1}
ELBOW, WRIST, KNEE = SHOULDER[1] + UPPER, SHOULDER[1] + UPPER + LOWER, HIP[1] + 20
PET_PLACE, SIGN_PLACE = (128, GROUND), (100, -84)
ARM_ORDERS = {'behind': 20, 'before': 44, 'over': 57}  # of the body, the body, the head; a sleeve is one further

# Where each joint lies. The rigs give them their names.
JOINTS = {'root': (0, GROUND), 'upper': (0, 126), 'lower': (0, 140), 'head': (0, 66), 'face': (0, 20), 'mouth': (0, 20), 'pet': PET_PLACE}
for letter, side in SIDES.items():
    JOINTS |= {f'shoulder_{letter}': (side * 20, 84), f'arm_{letter}': (side * SHOULDER[0], SHOULDER[1]),
               f'elbow_{letter}': (side * SHOULDER[0], ELBOW), f'hand_{letter}': (side * SHOULDER[0], WRIST),
               f'leg_{letter}': (side * HIP[0], HIP[1]), f'knee_{letter}': (side * HIP[0], KNEE), f'hair_{letter}': (side * 50, -36)}


@dataclasses.dataclass
class Part:
    """Its path tells where it hangs. Without a pull it is as stiff as the bone above it."""
    path: str
    order: int
    sheet: str
    frames: list            # one mesh for each, of which one is shown: a cell, or several parted by blanks, the last in front
    pull: object = None     # x, y -> joints and their weights
    at: tuple = (0, 0)      # where the drawing's 0,0 lies
    side: int = 1           # -1: mirrored
    cut: tuple = (0, 1)     # the share of the drawing's height that it takes, from above
    grid: tuple = (1, 1)    # columns and rows
    place: tuple = None     # of its object, if not that of the one above it
    frame: int = 0          # shown at first; -1: none


@dataclasses.dataclass
class Rig:
    bones: dict   # the path of each joint that it has; the root may be the figure itself
    parts: list
    scale: float  # screens are laid out for figures a good 4 units high

    def place(self, path):
        """Of a bone or part."""
        part = next((part for part in self.parts if part.path == path), None)
        joint = next((joint for joint, known in self.bones.items() if known == path), None)
        if joint or not path:
            return JOINTS[joint or 'root']
        return part and part.place or self.place(path.rpartition('/')[0])

    def offset(self, path):
        """From the object above it, in units of the world."""
        (x, y), (x0, y0) = self.place(path), self.place(path.rpartition('/')[0])
        return (x - x0) / UNITS, (y0 - y) / UNITS


def kinds(name, sheet='Head'):
    return [cell for cell, *_ in SHEETS[sheet] if cell.startswith(name + '_')]


def sign_part(above):
    """Below a part of the head, so that it is hidden with her."""
    return Part(above + '/sign', 70, 'Signs', kinds('sign', 'Signs'), at=SIGN_PLACE, place=SIGN_PLACE, frame=-1)


def arm_part(path, order, cells, letter):
    return Part(path, order, 'Body', [cells], limb_pull(f'arm_{letter}', f'elbow_{letter}', ELBOW), JOINTS[f'arm_{letter}'], SIDES[letter],
                grid=(2, 14))


def leg_part(path, letter, cut):
    return Part(path, 30, 'Body', ['leg'], limb_pull(f'leg_{letter}', f'knee_{letter}', KNEE), JOINTS[f'leg_{letter}'], SIDES[letter], cut,
                (2, round(12 * (cut[1] - cut[0]))))


def item_part(path, letter):
    return Part(path, 59, 'Item', ['item'], at=JOINTS[f'hand_{letter}'], side=SIDES[letter])


def present_rig():
    head = 'Bone/BodyUpper/Base_Head'
    bones = {'root': 'Bone', 'lower': 'Bone/BodyLower', 'upper': 'Bone/BodyUpper', 'head': head, 'face': head + '/Face', 'pet': 'Pet'}
    parts = [
        Part('Mesh/hair_long', 0, 'Head', ['hair_long'], hair_pull, grid=(12, 10)),
        Part('Bone/BodyUpper/wear_cloak', 5, 'Body', ['cloak']),
        Part('Bone/BodyLower/bodylower_away', 10, 'Body', ['back']),
        Part('Mesh/bodyupper', 40, 'Body', ['clothes'], clothes_pull, cut=(0, .5), grid=(6, 5)),
        Part('Mesh/bodylower_near', 41, 'Body', ['clothes'], clothes_pull, cut=(.5, 1), grid=(6, 6)),
        Part('Bone/BodyUpper/wear_collar', 46, 'Body', ['collar']),
        Part('Mesh/base_head', 50, 'Head', ['base_head'], lambda x, y: {'head': 1}),
        Part(head + '/Face/mouth', 51, 'Head', kinds('mouth')),
        Part(head + '/Face/eye', 52, 'Head', kinds('eye')),
        Part(head + '/hair_front', 53, 'Head', ['hair_front']),
        Part(head + '/Face/eyebrow', 54, 'Head', kinds('eyebrow')),
        Part(head + '/wear_hat', 55, 'Head', ['wear_hat']),
        Part('Pet/pet', 65, 'Pet', ['pet'], at=PET_PLACE),
        sign_part(head + '/hair_front'),
    ]
    for letter in SIDES:
        shoulder, leg, small = 'Bone/BodyUpper/Shoulder_' + letter, 'Bone/BodyLower/Leg_top_' + letter, letter.lower()
        arm = f'{shoulder}/Arm_top_{letter}'
        hand = f'{arm}/Arm_bottom_{letter}/Hand_{letter}'
        bones |= {f'shoulder_{letter}': shoulder, f'arm_{letter}': arm, f'elbow_{letter}': f'{arm}/Arm_bottom_{letter}', f'hand_{letter}': hand,
                  f'leg_{letter}': leg, f'knee_{letter}': f'{leg}/Leg_bottom_{letter}', f'hair_{letter}': f'{head}/Hair_{letter}'}
        parts += [arm_part('Mesh/arm_bottom_' + small, 20, 'arm', letter), arm_part('Mesh/arm_top_' + small, 21, 'sleeve', letter),
                  leg_part('Mesh/leg_top_' + small, letter, (0, .5)), leg_part('Mesh/leg_bottom_' + small, letter, (.5, 1)),
                  item_part(f'{hand}/item_{small}', letter)]
    return Rig(bones, parts, 1.5)


# The older rig has an object for each of its few expressions. The first kind is the one that it is drawn with, the others it stands in for.
OLDER_FACE = {
    'eye': {'kao_joint/Eye_Normal': 'open shining', 'kao_joint/Eye_Close': 'closed', 'kao_joint/Eye_Kyaa': 'tight dizzy',
            'kao_joint/Eye_Kyoton': 'wide', 'kao_joint/Eye_Niko': 'happy wink', 'kao_joint/Eye_Oko': 'half'},
    'eyebrow': {'EyeBrow_Normal': 'calm up', 'EyeBrow_Kiri': 'angry', 'EyeBrow_shobon': 'sad'},
    'mouth': {'kuchi_joint/Mouth_Nikkori': 'smile cat grin', 'kuchi_joint/Mouth_Anguri': 'cry teeth', 'kuchi_joint/Mouth_Oko': 'frown flat',
              'kuchi_joint/Mouth_Open': 'laugh', 'kuchi_joint/Mouth_Pokaan': 'oh'},
}


def older_rig():
    head = 'kosi_joint/kubi_joint'
    bones = {'root': '', 'upper': 'kosi_joint', 'lower': 'undertop_joint', 'head': head, 'face': head + '/kao_joint',
             'mouth': head + '/kuchi_joint', 'pet': 'Pet'}
    parts = [
        Part(head + '/BHair_All', 50, 'Head', ['base_head hair_front wear_hat']),
        Part(head + '/BHair_All/BHair_Back', 0, 'Head', ['hair_long']),
        Part('undertop_joint/ABoddyLower_Away', 10, 'Body', ['cloak back']),
        Part('kosi_joint/ABoddy_Upper', 40, 'Body', ['clothes collar'], clothes_pull, grid=(6, 10)),
        Part('Pet', 65, 'Pet', ['pet'], at=PET_PLACE),
        sign_part(head + '/BHair_All'),
        *(Part(f'{head}/{path}', 52, 'Head', [f'{feature}_{shown.split()[0]}'], frame=-min(number, 1))
          for feature, objects in OLDER_FACE.items() for number, (path, shown) in enumerate(objects.items())),
    ]
    for letter in SIDES:
        arm, leg = f'kosi_joint/arm{letter}_joint1', f'undertop_joint/leg{letter}_joint1'
        hand = f'{arm}/arm{letter}_joint2/arm{letter}_joint3'
        bones |= {f'arm_{letter}': arm, f'elbow_{letter}': f'{arm}/arm{letter}_joint2', f'hand_{letter}': hand, f'leg_{letter}': leg,
                  f'knee_{letter}': f'{leg}/leg{letter}_joint2'}
        parts += [arm_part(f'AArm{letter}T', 20, 'arm sleeve', letter), leg_part(f'ALeg{letter}T', letter, (0, 1)),
                  item_part(f'{hand}/Item{letter}', letter)]
    return Rig(bones, parts, 1.63)


PRESENT, OLDER = present_rig(), older_rig()


# --- files ---

def in_world(x, y):
    return x / UNITS, (GROUND - y) / UNITS


def words(*values):
    return ' '.join(value if isinstance(value, str) else f'{round(value, 4) + 0:g}' for value in values)


def last_name(path):
    return path.rpartition('/')[2]


def mesh(rig, part, cells):
    """The text of a mesh file: a grid over each drawing."""
    width, height, places = arranged(SHEETS[part.sheet])
    columns, rows = part.grid
    hung = in_world(*rig.place(part.path))
    joints, points, triangles = [], [], []
    for cell in cells.split():
        _, left, top, right, bottom, _ = next(row for row in SHEETS[part.sheet] if row[0] == cell)
        for row in range(rows):
            for column in range(columns):
                first = len(points) + row * (columns + 1) + column
                below = first + columns + 1
                triangles += [words(below, first, first + 1), words(below, first + 1, below + 1)]
        for row in range(rows + 1):
            down = (bottom - top) * (part.cut[0] + (part.cut[1] - part.cut[0]) * row / rows)
            for column in range(columns + 1):
                across = (right - left) * column / columns
                x, y = part.at[0] + part.side * (left + across), part.at[1] + top + down
                share = (places[cell][0] + across) / width, 1 - (places[cell][1] + down) / height
                place = in_world(x, y)
                if not part.pull:
                    points.append(words(place[0] - hung[0], place[1] - hung[1], *share))
                    continue
                pulls = [(joint, weight) for joint, weight in part.pull(x, y).items() if weight > .004]
                joints += [joint for joint, _ in pulls if joint not in joints]
                points.append(words(*place, *share, *(value for joint, weight in pulls for value in (joints.index(joint), weight))))
    bones = [words(last_name(rig.bones[joint]), *in_world(*JOINTS[joint])) for joint in joints]
    return '\n'.join([words('mesh', len(bones), len(points), len(triangles)), *bones, *points, *triangles]) + '\n'


def mesh_name(part, cells):
    return last_name(part.path) if len(part.frames) == 1 else cells


def bones_and_parts(rig, folder):
    """What lies within a figure's element; the meshes and the sheets of head and body lie in the folder."""
    parts = {part.path: part for part in rig.parts}
    paths = sorted({path[:end] for path in [*rig.bones.values(), *parts] for end in range(1, len(path) + 1) if path[end:end + 1] in ('', '/')})
    images = {'Head': f'{folder}/Head', 'Body': f'{folder}/Body', 'Signs': 'Graphics/Common/Texture/Avatar_Signs'}

    def elements(above):
        return ''.join(element(path) for path in paths if path.rpartition('/')[0] == above)

    def element(path):
        part, tag = parts.get(path), 'part' if path in parts else 'bone'
        attributes = f'name="{last_name(path)}" pos="{words(*rig.offset(path))}"'
        if part:
            meshes = ', '.join(f'{folder}/{mesh_name(part, cells)}' for cells in part.frames)
            attributes += f' order="{part.order}" mesh="{meshes}" frame="{part.frame}"'
            attributes += f' image="{images[part.sheet]}"' if part.sheet in images else ''
        return f'<{tag} {attributes}>\n{elements(path)}</{tag}>\n'
    return elements('')


def meshes_and_sheets(rig, folder, name):
    own = last_name(folder)
    for part in rig.parts:
        for cells in part.frames:
            yield f'{own}/{mesh_name(part, cells)}.mesh', mesh(rig, part, cells)
    for kind in ('Head', 'Body'):
        yield f'{own}/{kind}', sheet(kind, name, own_outfit(name))


@figure_files
def cast(folder, name):
    """Someone in her own dress, with empty hands."""
    rig = dataclasses.replace(PRESENT, parts=[part for part in PRESENT.parts if part.sheet in ('Head', 'Body')])
    yield last_name(folder) + '.prefab', f'<figure>\n{bones_and_parts(rig, folder)}</figure>\n'
    yield from meshes_and_sheets(rig, folder, name)


@figure_files
def avatar(folder, which):
    """The template that screens dress: of the "present" or the "older" rig."""
    rig, component = {'present': (PRESENT, 'ZT_AvatarV2'), 'older': (OLDER, 'ZT_AvatarV1')}[which]
    yield last_name(folder) + '.prefab', (
        f'<object component="{component}">\n'
        '<sprite name="Shadow" pos="0 0 0.02" scale="2.75 0.73 1" image="Graphics/Common/Texture/Avatar_Shadow"/>\n'
        f'<figure name="Avatar" scale="{rig.scale} {rig.scale} 1" component="Animator ZT_AvatarReset">\n{bones_and_parts(rig, folder)}</figure>\n'
        '</object>\n')
    yield from meshes_and_sheets(rig, folder, 'Noza')
