#!/usr/bin/env python3
"""Packs content: `resources/` into the built-in resources, each folder of `bundles/` into an asset bundle.

How files become assets is told in README.md. Every picture and sound is kept under a hash of what it was made from, so that
only what has changed is made anew. Faults are printed as "file:line: what is wrong" and nothing is packed."""
import argparse
import dataclasses
import hashlib
import json
import os
import re
import subprocess
import sys
import time
import zipfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path
from xml.etree import ElementTree

HERE = Path(__file__).resolve().parent
ATLAS_SCALE = 2   # pixels that make one unit of the reference screen
ATLAS_WIDTH = 2048
GAP = 2           # pixels between the sprites of an atlas
XML = {'.prefab', '.anim', '.animator', '.xml'}
STORED = {'.png', '.jpg', '.ogg', '.wav', '.otf', '.ttf'}  # are compressed already, and are to be read quickly


class Fault(Exception):
    def __init__(self, file, line, message):
        super().__init__(f'{os.path.relpath(file)}:{line}: {message}')


@dataclasses.dataclass
class Picture:
    """One picture to be drawn: an SVG text without its outer element, sizes in units."""
    name: str
    width: float
    height: float
    body: str
    slices: tuple = (0, 0, 0, 0)  # left, bottom, right, top
    pivot: tuple = (.5, .5)
    scale: float = 1


@dataclasses.dataclass
class Item:
    """A file of an archive: lies at `file`, which `make` writes first if it is not there yet."""
    name: str
    file: Path
    make: object = None


class Builder:
    def __init__(self, source, output, sounds):
        self.source, self.output, self.sounds = source, output, sounds
        self.made = output / 'made'
        self.made.mkdir(parents=True, exist_ok=True)
        self.sounds_hash = hashlib.sha1(sounds.read_bytes()).hexdigest()

    # --- from files to items ---

    def items(self, folder):
        """All that a folder gives, in a steady order."""
        found = []
        for path in sorted(folder.iterdir(), key=lambda path: path.name):
            if path.name.startswith('.'):
                continue
            if path.suffix == '.atlas' and path.is_dir():
                found += self.atlas(path)
            elif path.is_dir():
                found += [dataclasses.replace(item, name=f'{path.name}/{item.name}') for item in self.items(path)]
            elif path.suffix in ('.svg', '.art'):
                found += [self.drawn(picture) for picture in pictures(path)]
            elif path.suffix in ('.sound', '.song'):
                found += self.sound(path)
            elif path.suffix == '.figure':
                found += self.figure(path)
            else:
                check(path)
                found.append(Item(path.name, path))
        return found

    def sound(self, path):
        """One file; of a song that grows, one for each level: NAME_0, NAME_1 …"""
        text = path.read_text()
        levels = re.search(r'^levels (\d+)', text, re.MULTILINE)
        if not levels:
            return [self.played(path, path.stem, text, 1)]
        return [self.played(path, f'{path.stem}_{level}', text, level + 1) for level in range(int(levels[1]))]

    def played(self, path, name, text, level):
        return self.item(name + '.ogg', f'{level} {self.sounds_hash} {text}', lambda file: run([self.sounds, path, file, str(level)], path))

    def figure(self, path):
        """The template of a jointed figure, and a folder with its meshes and its costume."""
        import art
        name = path.read_text().strip()
        if name not in art.figures.CAST:
            raise Fault(path, 1, f'nobody is called "{name}"')
        place = path.with_suffix('').relative_to(self.source).parts
        files, sheets = art.avatars.avatar(name, '/'.join(place[1 if place[0] == 'resources' else 2:]))
        items = [self.item(file, text, lambda to, text=text: to.write_text(text)) for file, text in files.items()]
        return items + [self.drawn(Picture(f'{path.stem}/{sheet}', **drawing)) for sheet, drawing in sheets.items()]

    def drawn(self, picture):
        size = round(picture.width * picture.scale), round(picture.height * picture.scale)
        return self.picture(picture.name + '.png', *size, nested(picture, 0, 0, picture.scale))

    def atlas(self, folder):
        """One picture of all pictures in the folder, and the table that tells where each lies."""
        found = [picture for path in sorted(folder.iterdir()) if path.suffix in ('.svg', '.art') for picture in pictures(path)]
        width, height, places = arrange([(round(p.width * ATLAS_SCALE), round(p.height * ATLAS_SCALE)) for p in found])
        body, table = [], []
        for picture, (x, y, w, h) in sorted(zip(found, places), key=lambda pair: pair[0].name):
            body.append(nested(picture, x, y, ATLAS_SCALE))
            slices = [round(value * ATLAS_SCALE) for value in picture.slices]
            columns = picture.name + '.png', x, y, w, h, *slices, *picture.pivot, ATLAS_SCALE
            table.append('\t'.join(str(value) for value in columns))
        text = '\n'.join(table) + '\n'
        return [self.picture(folder.stem + '.png', width, height, ''.join(body)),
                self.item(folder.stem + '.atlas', text, lambda file: file.write_text(text))]

    def picture(self, name, width, height, body):
        svg = whole(width, height, body)
        return self.item(name, svg, lambda file: run(['rsvg-convert', '--unlimited', '-o', file], name, svg))

    def item(self, name, source, make):
        key = hashlib.sha1(source.encode()).hexdigest()
        return Item(name, self.made / (key + Path(name).suffix), make)

    # --- from items to archives ---

    def make(self, items):
        """Draws and plays all that is not there yet, on all cores."""
        missing = {item.file: item for item in items if item.make and not item.file.exists()}

        def one(item):
            unfinished = item.file.with_suffix('.new' + item.file.suffix)
            item.make(unfinished)
            unfinished.rename(item.file)
        with ThreadPoolExecutor(os.cpu_count()) as workers:
            for done in [workers.submit(one, item) for item in missing.values()]:
                done.result()

    def pack(self, file, items):
        """Writes the archive if its bytes would change; tells whether it did."""
        unfinished = file.with_name(file.name + '.new')
        file.parent.mkdir(parents=True, exist_ok=True)
        with zipfile.ZipFile(unfinished, 'w') as archive:
            for item in items:
                info = zipfile.ZipInfo(item.name)  # without a date: equal content gives equal bytes
                info.compress_type = zipfile.ZIP_STORED if Path(item.name).suffix in STORED else zipfile.ZIP_DEFLATED
                archive.writestr(info, item.file.read_bytes())
        if file.exists() and file.read_bytes() == unfinished.read_bytes():
            unfinished.unlink()
            return False
        unfinished.rename(file)
        return True


def check(path):
    if path.suffix not in XML:
        return
    try:
        ElementTree.parse(path)
    except ElementTree.ParseError as error:
        raise Fault(path, error.position[0], error) from None


def run(command, source, text=None):
    done = subprocess.run(command, input=text, capture_output=True, text=True)
    if done.returncode:
        raise Fault(source, 1, done.stderr.strip()) if text else SystemExit(done.stderr.strip())


def pictures(path):
    return [svg_picture(path)] if path.suffix == '.svg' else listed_pictures(path)


def svg_picture(path):
    """A drawing in a file of its own."""
    text = path.read_text()
    try:
        root = ElementTree.fromstring(text)
        numbers = lambda name, otherwise: tuple(float(value) for value in root.get(name, otherwise).split())
        left, top, width, height = numbers('viewBox', f'0 0 {root.get("width")} {root.get("height")}')
        slices, pivot = numbers('data-slices', '0 0 0 0'), numbers('data-pivot', '.5 .5')
    except ElementTree.ParseError as error:
        raise Fault(path, error.position[0], error) from None
    except ValueError as error:
        raise Fault(path, 1, f'no size, slices or pivot of numbers: {error}') from None
    start = re.search(r'<svg\b[^>]*>', text)
    spaces = ' '.join(re.findall(r'xmlns:\w+="[^"]*"', start[0]))
    body = f'<g {spaces} transform="translate({-left} {-top})">{text[start.end():text.rindex("</svg>")]}</g>'
    return Picture(path.stem, width, height, body, slices, pivot)


def listed_pictures(path):
    """A list of drawings that the modules in `art/` make, one a line: name, drawing, arguments."""
    import art
    found = []
    for number, line in enumerate(path.read_text().splitlines(), 1):
        words = re.split(r'(?:^|\s)#(?=\s|$)', line)[0].split()  # "#ffffff" is no remark
        if not words:
            continue
        try:
            found.append(Picture(words[0], **art.draw(words[1:])))
        except art.Unknown as error:
            raise Fault(path, number, error) from None
    return found


def nested(picture, x, y, scale):
    """The picture at its place within a larger one; its ids are made its own."""
    mark = re.sub(r'\W', '_', picture.name) + '-'
    body = re.sub(r'''(\bid=["']|url\(#|href=["']#)''', lambda match: match[1] + mark, picture.body)
    width, height = picture.width, picture.height
    return (f'<svg x="{x}" y="{y}" width="{width * scale:g}" height="{height * scale:g}" viewBox="0 0 {width:g} {height:g}">'
            f'{body}</svg>')


def whole(width, height, body, scale=1):
    return ('<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" '
            f'width="{width * scale:g}" height="{height * scale:g}" viewBox="0 0 {width} {height}">{body}</svg>')


def arrange(sizes):
    """Puts rectangles in rows, the highest first. Gives the width and height of the whole and a place for each."""
    places, x, y, row, right = [None] * len(sizes), 0, 0, 0, 0
    for index in sorted(range(len(sizes)), key=lambda index: (-sizes[index][1], -sizes[index][0], index)):
        width, height = sizes[index]
        if x and x + width > ATLAS_WIDTH:
            x, y, row = 0, y + row + GAP, 0
        places[index] = (x, y, width, height)
        right, row, x = max(right, x + width), max(row, height), x + width + GAP
    return right, y + row, places


def stamps(files):
    return {str(file): [file.stat().st_mtime_ns, file.stat().st_size] for file in files}


def main():
    arguments = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    arguments.add_argument('source', type=Path)
    arguments.add_argument('output', type=Path)
    arguments.add_argument('--sounds', type=Path, required=True, help='the program that plays recipes into files')
    arguments.add_argument('--add', action='append', default=[], metavar='NAME=FILE', help='a further built-in resource')
    options = arguments.parse_args()
    added = [Item(*pair) for pair in ((name, Path(file)) for name, file in (text.split('=', 1) for text in options.add))]
    output = options.output.resolve()
    state_file = output / 'state.json'
    state = json.loads(state_file.read_text()) if state_file.exists() else {}

    tools = [options.sounds, HERE / 'build.py', *sorted((HERE / 'art').glob('*.py'))]
    packages = {'resources.pack': options.source / 'resources'}
    packages |= {f'bundles/{folder.name}': folder for folder in sorted((options.source / 'bundles').glob('*/'))}
    common = [*tools, *(item.file for item in added)]
    seen = {name: stamps(common + [file for file in sorted(folder.rglob('*')) if file.is_file()])
            for name, folder in packages.items()}
    changed = [name for name in packages if state.get(name, {}).get('seen') != seen[name] or not (output / name).exists()]
    if not changed and state.keys() == packages.keys():
        return

    sys.pycache_prefix = str(output / 'python')
    sys.path.insert(0, str(HERE))
    builder = Builder(options.source, output, options.sounds.resolve())
    items = {name: builder.items(packages[name]) + (added if name == 'resources.pack' else []) for name in changed}
    builder.make([item for package in items.values() for item in package])
    for name in changed:
        before = state.get(name, {}).get('version', 0)
        version = max(before + 1, int(time.time())) if builder.pack(output / name, items[name]) or not before else before
        state[name] = {'seen': seen[name], 'version': version, 'made': [item.file.name for item in items[name] if item.make]}
    tidy(builder, state, packages)
    with open(output / 'bundles.tsv', 'w') as table:
        for name in packages:
            if name.startswith('bundles/'):
                print(Path(name).name, name, state[name]['version'], (output / name).stat().st_size, sep='\t', file=table)
    state_file.write_text(json.dumps(state))


def tidy(builder, state, packages):
    """Removes what no archive holds any more."""
    for name in state.keys() - packages.keys():
        (builder.output / name).unlink(missing_ok=True)
        del state[name]
    used = {file for package in state.values() for file in package['made']}
    for file in builder.made.iterdir():
        if file.name not in used:
            file.unlink()


if __name__ == '__main__':
    try:
        main()
    except Fault as fault:
        sys.exit(str(fault))
