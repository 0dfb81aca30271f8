"""The cast as jointed figures that can be dressed and animated. A costume is two sheets, one for the head and one for the body. In
each sheet every drawing has the same place whoever wears it, so all share their meshes. Places are those of figures.py: the head
is centred on 0,0, the feet stand at y 190."""
import dataclasses

from .figures import *

GROUND, UNITS = 190, 100  # y of the feet; so many make one unit of the world

# --- costumes ---

EYES = [('open', 'open'), ('closed', 'closed'), ('happy', 'happy'), ('open', 'happy'), ('shining', 'shining'), ('wide', 'wide'),
        ('half', 'half'), ('tight', 'tight')]


def both_eyes(name, kinds):
    return eye(CAST[name], -27, kinds[0]) + eye(CAST[name], 27, kinds[1])


def back_of_skirt(name):
    return '' if name == 'Borun' else ellipse(0, 146, 50, 11, dark(CAST[name].dress, .45))


# Of each sheet: name, left, top, right, bottom, drawing.
SHEETS = {
    'Head': [
        ('hair_long', -132, -126, 132, 136, lambda name: BACK_HAIR[name](CAST[name])),
        ('hair_front', -106, -126, 106, 76, fringe),
        ('wear_hat', -106, -126, 106, 76, lambda name: PINS[name](CAST[name])),
        ('base_head', -72, -60, 72, 76, bare_face),
        *((f'eye_{i}', -50, -14, 50, 36, lambda name, kinds=kinds: both_eyes(name, kinds)) for i, kinds in enumerate(EYES)),
        *((f'eyebrow_{i}', -44, -34, 44, 4, lambda name, kind=kind: brows(CAST[name], kind)) for i, kind in enumerate(BROWS)),
        *((f'mouth_{i}', -20, 28, 20, 60, lambda name, kind=kind: MOUTHS[kind]) for i, kind in enumerate(MOUTHS)),
    ],
    'Body': [
        ('clothes', -78, 52, 78, 182, lambda name: neck() + CLOTHES[name](CAST[name])),
        ('back', -60, 130, 60, 162, back_of_skirt),
        ('arm', -16, -14, 16, 66, lambda name: bare_arm('M0 0 V50', 0, 50)),
        ('sleeve', -16, -16, 16, 32, lambda name: sleeve(name, 'M0 0 V14', 1)),
        ('leg', -24, -12, 28, 56, lambda name: bare_leg(name, 1)),
    ],
}
WIDEST, GAP = 512, 2  # of a sheet; between its drawings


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


@drawing
def costume(name, sheet, scale=2):
    """What someone wears: "Head" or "Body"."""
    width, height, places = arranged(SHEETS[sheet])
    body = ''
    for cell, left, top, right, bottom, draw in SHEETS[sheet]:
        x, y = places[cell]
        w, h = right - left, bottom - top
        body += f'<svg x="{x}" y="{y}" width="{w}" height="{h}" viewBox="{left} {top} {w} {h}">{draw(name)}</svg>'
    return picture(width, height, body, scale=scale)


# --- bones ---

def limbs(side, letter):
    x, shoulder, hip = side * SHOULDER[0], 'Bone/BodyUpper/Shoulder_' + letter, 'Bone/BodyLower/Leg_top_' + letter
    arm_top = f'{shoulder}/Arm_top_{letter}'
    return {shoulder: (side * 20, 84), arm_top: (x, SHOULDER[1]), f'{arm_top}/Arm_bottom_{letter}': (x, SHOULDER[1] + UPPER),
            f'{arm_top}/Arm_bottom_{letter}/Hand_{letter}': (x, SHOULDER[1] + UPPER + LOWER),
            hip: (side * HIP[0], HIP[1]), f'{hip}/Leg_bottom_{letter}': (side * HIP[0], HIP[1] + 20)}


HEAD = 'Bone/BodyUpper/Base_Head'
BONES = {
    'Bone': (0, GROUND), 'Bone/BodyLower': (0, 140), 'Bone/BodyUpper': (0, 126), **limbs(-1, 'L'), **limbs(1, 'R'),
    HEAD: (0, 66), HEAD + '/Face': (0, 20), HEAD + '/Hair_L': (-50, -36), HEAD + '/Hair_R': (50, -36), 'Mesh': (0, GROUND),
}


def ramp(value, start, end):
    """0 up to the start, 1 from the end on, smooth between them."""
    share = min(max((value - start) / (end - start), 0), 1)
    return share * share * (3 - 2 * share)


def hair_pull(x, y):
    """Pigtails and long hair swing, what lies on the head does not."""
    swing = max(ramp(abs(x), 66, 112), ramp(y, 30, 120))
    right = ramp(x, -40, 40)
    return {'Base_Head': 1 - swing, 'Hair_L': swing * (1 - right), 'Hair_R': swing * right}


def clothes_pull(x, y):
    """The hem follows the legs a little."""
    low, hem = ramp(y, 108, 136), ramp(y, 130, 170) * .4
    right = ramp(x, -30, 30)
    return {'BodyUpper': 1 - low, 'BodyLower': low - hem, 'Leg_top_L': hem * (1 - right), 'Leg_top_R': hem * right}


def limb_pull(top, bottom, joint):
    """Bends softly around a joint."""
    def pull(x, y):
        low = ramp(y, joint - 9, joint + 9)
        return {top: 1 - low, bottom: low}
    return pull


# --- parts ---

@dataclasses.dataclass
class Part:
    """Its path tells where it hangs. Without a pull it is as stiff as the bone above it."""
    path: str
    order: int
    sheet: str
    cells: list             # one mesh for each; one of them is shown
    pull: object = None     # x, y -> bones and their weights
    at: tuple = (0, 0)      # where the drawing's 0,0 lies
    side: int = 1           # -1: mirrored
    cut: tuple = (0, 1)     # the share of the drawing's height that it takes, from above
    grid: tuple = (1, 1)    # columns and rows


def limb_parts(side, letter):
    shoulder, hip, knee = (side * SHOULDER[0], SHOULDER[1]), (side * HIP[0], HIP[1]), HIP[1] + 20
    arm = limb_pull('Arm_top_' + letter, 'Arm_bottom_' + letter, SHOULDER[1] + UPPER)
    leg = limb_pull('Leg_top_' + letter, 'Leg_bottom_' + letter, knee)
    small = letter.lower()
    return [Part('Mesh/arm_bottom_' + small, 20, 'Body', ['arm'], arm, shoulder, side, grid=(2, 12)),
            Part('Mesh/arm_top_' + small, 21, 'Body', ['sleeve'], arm, shoulder, side, grid=(2, 6)),
            Part('Mesh/leg_top_' + small, 30, 'Body', ['leg'], leg, hip, side, (0, .5), (2, 6)),
            Part('Mesh/leg_bottom_' + small, 30, 'Body', ['leg'], leg, hip, side, (.5, 1), (2, 4))]


def kinds(name):
    return [cell for cell, *_ in SHEETS['Head'] if cell.startswith(name + '_')]


PARTS_OF_AVATAR = [
    Part('Mesh/hair_long', 0, 'Head', ['hair_long'], hair_pull, grid=(14, 12)),
    Part('Bone/BodyLower/bodylower_away', 10, 'Body', ['back']),
    *limb_parts(-1, 'L'), *limb_parts(1, 'R'),
    Part('Mesh/bodyupper', 40, 'Body', ['clothes'], clothes_pull, cut=(0, .5), grid=(6, 5)),
    Part('Mesh/bodylower_near', 41, 'Body', ['clothes'], clothes_pull, cut=(.5, 1), grid=(6, 6)),
    Part('Mesh/base_head', 50, 'Head', ['base_head'], lambda x, y: {'Base_Head': 1}),
    Part(HEAD + '/Face/mouth', 51, 'Head', kinds('mouth')),
    Part(HEAD + '/Face/eye', 52, 'Head', kinds('eye')),
    Part(HEAD + '/hair_front', 53, 'Head', ['hair_front']),
    Part(HEAD + '/wear_hat', 54, 'Head', ['wear_hat']),
    Part(HEAD + '/Face/eyebrow', 55, 'Head', kinds('eyebrow')),
]


def in_world(x, y):
    return x / UNITS, (GROUND - y) / UNITS


def words(*values):
    return ' '.join(value if isinstance(value, str) else f'{round(value, 4):g}' for value in values)


def mesh(part, cell):
    """The text of a mesh file: a grid over one drawing."""
    width, height, places = arranged(SHEETS[part.sheet])
    _, left, top, right, bottom, _ = next(row for row in SHEETS[part.sheet] if row[0] == cell)
    columns, rows = part.grid
    hung = in_world(*BONES[part.path.rpartition('/')[0]])
    bones, points = [], []
    for row in range(rows + 1):
        down = part.cut[0] + (part.cut[1] - part.cut[0]) * row / rows
        for column in range(columns + 1):
            across = column / columns
            x, y = part.at[0] + part.side * (left + (right - left) * across), part.at[1] + top + (bottom - top) * down
            u, v = (places[cell][0] + (right - left) * across) / width, 1 - (places[cell][1] + (bottom - top) * down) / height
            place = in_world(x, y)
            if not part.pull:
                points.append(words(place[0] - hung[0], place[1] - hung[1], u, v))
                continue
            pulls = [(bone, weight) for bone, weight in part.pull(x, y).items() if weight > .004]
            bones += [bone for bone, _ in pulls if bone not in bones]
            points.append(words(*place, u, v, *(value for bone, weight in pulls for value in (bones.index(bone), weight))))
    triangles = []
    for row in range(rows):
        for column in range(columns):
            first = row * (columns + 1) + column
            below = first + columns + 1
            triangles += [words(below, first, first + 1), words(below, first + 1, below + 1)]
    rest = {path.rpartition('/')[2]: place for path, place in BONES.items()}
    bones = [words(bone, *in_world(*rest[bone])) for bone in bones]
    return '\n'.join([words('mesh', len(bones), len(points), len(triangles)), *bones, *points, *triangles]) + '\n'


def template(folder):
    """The tree of bones and parts; the meshes and sheets lie in the folder."""
    parts = {part.path: part for part in PARTS_OF_AVATAR}

    def element(path, above):
        indent = '  ' * (path.count('/') + 1)
        name, part = path.rpartition('/')[2], parts.get(path)
        here = above if part else BONES[path]
        (x, y), (x0, y0) = in_world(*here), in_world(*above)
        place = f' pos="{words(x - x0, y - y0)}"' if here != above else ''
        if part:
            meshes = ', '.join(f'{folder}/{name if len(part.cells) == 1 else cell}' for cell in part.cells)
            return f'{indent}<part name="{name}"{place} order="{part.order}" image="{folder}/{part.sheet}" mesh="{meshes}"/>\n'
        inner = ''.join(element(child, here) for child in [*BONES, *parts] if child.rpartition('/')[0] == path)
        return f'{indent}<bone name="{name}"{place}>\n{inner}{indent}</bone>\n' if inner else f'{indent}<bone name="{name}"{place}/>\n'
    return '<figure>\n' + ''.join(element(path, (0, GROUND)) for path in BONES if '/' not in path) + '</figure>\n'


def avatar(name, folder):
    """The files of a figure in someone's costume: texts by their names, and the two sheets."""
    files = {folder.rpartition('/')[2] + '.prefab': template(folder)}
    for part in PARTS_OF_AVATAR:
        own = part.path.rpartition('/')[2]
        for cell in part.cells:
            files[f'{folder.rpartition("/")[2]}/{own if len(part.cells) == 1 else cell}.mesh'] = mesh(part, cell)
    return files, {sheet: costume(name, sheet) for sheet in SHEETS}
