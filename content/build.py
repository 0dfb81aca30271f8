#!/usr/bin/env python3
"""Packs content: `resources/` into the built-in resources, each folder of `bundles/` into an asset bundle, and further bundles
from the rows of `tables/`.

How files become assets is told in README.md. Every picture and sound is kept under a hash of what it was made from, so that
only what has changed is made anew. Faults are printed as "file:line: what is wrong" and nothing is packed."""
import argparse
import contextlib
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
KEPT_SECONDS = 24 * 3600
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
    def __init__(self, source, made, sounds):
        self.source, self.made, self.sounds = source, made, sounds
        self.made.mkdir(parents=True, exist_ok=True)
        self.sounds_hash = digest(file.read_bytes() for file in sorted((HERE / 'sound').iterdir()))

    # --- from files to items ---

    def items(self, folder):
        """All that a folder gives, in a steady order."""
        found = []
        for path in sorted(folder.iterdir(), key=lambda path: path.name):
            if path.name.startswith('.'):
                continue
            if path.suffix == '.atlas' and path.is_dir():
                drawn = [picture for file in sorted(path.iterdir()) if file.suffix in ('.svg', '.art') for picture in pictures(file)]
                found += self.atlas(path.stem, [dataclasses.replace(picture, scale=ATLAS_SCALE) for picture in drawn])
            elif path.is_dir():
                found += [dataclasses.replace(item, name=f'{path.name}/{item.name}') for item in self.items(path)]
            elif path.suffix in ('.svg', '.art'):
                found += [self.drawn(picture) for picture in pictures(path)]
            elif path.suffix in ('.sound', '.song'):
                found += self.sound(path.stem, path.read_text(), path)
            elif path.suffix == '.figure':
                found += self.figure(path)
            else:
                check(path)
                found.append(Item(path.name, path))
        return found

    def from_tables(self):
        """All that the makers in `art/` give, by bundle."""
        import art
        art.tables.folder = self.source / 'tables'
        found = {}
        for place, maker, arguments in art.tables.calls():
            try:
                for bundle, name, made in maker(*arguments):
                    package = f'bundles/{bundle.lower()}' if bundle else 'resources.pack'
                    found.setdefault(package, {}).update((item.name, item) for item in self.given(name, made))
            except (LookupError, ValueError, TypeError, AttributeError, ElementTree.ParseError) as error:
                raise Fault(*place, f'{maker.__name__}: {error!r}') from None
            except art.tables.FaultAt as error:
                raise Fault(*error.args) from None
        return {bundle: list(items.values()) for bundle, items in found.items()}

    def given(self, name, made):
        stem, ending = os.path.splitext(name)
        if ending == '.atlas':
            return self.atlas(stem, [Picture(sprite, **drawing) for sprite, drawing in made.items()])
        if ending in ('.sound', '.song'):
            return self.sound(stem, made)
        return [self.written(name, made) if isinstance(made, str) else self.drawn(Picture(name, **made))]

    def written(self, name, text):
        if Path(name).suffix in XML:
            ElementTree.fromstring(text)
        return self.item(name, text, lambda file: file.write_text(text))

    def sound(self, name, text, path=None):
        """One file; of a song that grows, one for each level: NAME_0, NAME_1 …"""
        levels = re.search(r'^levels (\d+)', text, re.MULTILINE)
        if not levels:
            return [self.played(path, name, text, 1)]
        return [self.played(path, f'{name}_{level}', text, level + 1) for level in range(int(levels[1]))]

    def played(self, path, name, text, level):
        def play(file):
            run([self.sounds, path or '/dev/stdin', file, str(level)], name, None if path else text)
        return self.item(name + '.ogg', f'{level} {self.sounds_hash} {text}', play)

    def figure(self, path):
        """A jointed figure, or the motions of one: whatever the function that the file names makes."""
        import art
        name, *arguments = path.read_text().split() or ['']
        place = path.with_suffix('').relative_to(self.source).parts
        try:
            files = list(art.avatars.makers[name]('/'.join(place[2 if place[0] == 'bundles' else 1:]), *arguments))
        except (KeyError, TypeError) as error:
            raise Fault(path, 1, f'{name}: {error!r}') from None
        return [self.written(file, made) if isinstance(made, str) else self.drawn(Picture(file, **made)) for file, made in files]

    def drawn(self, picture):
        size = round(picture.width * picture.scale), round(picture.height * picture.scale)
        return self.picture(picture.name + '.png', *size, nested(picture, 0, 0, picture.scale))

    def atlas(self, name, found):
        """One picture of all these, and the table that tells where each lies."""
        width, height, places = arrange([(round(p.width * p.scale), round(p.height * p.scale)) for p in found])
        body, table = [], []
        for picture, (x, y, w, h) in sorted(zip(found, places), key=lambda pair: pair[0].name):
            body.append(nested(picture, x, y, picture.scale))
            slices = [round(value * picture.scale) for value in picture.slices]
            columns = picture.name + '.png', x, y, w, h, *slices, *picture.pivot, picture.scale
            table.append('\t'.join(str(value) for value in columns))
        text = '\n'.join(table) + '\n'
        return [self.picture(name + '.png', width, height, ''.join(body)), self.written(name + '.atlas', text)]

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
            unfinished = item.file.with_suffix(f'.{os.getpid()}{item.file.suffix}')
            item.make(unfinished)
            unfinished.rename(item.file)
        with ThreadPoolExecutor(os.cpu_count()) as workers:
            for done in [workers.submit(one, item) for item in missing.values()]:
                done.result()


def pack(file, items):
    unfinished = file.with_name(file.name + '.new')
    file.parent.mkdir(parents=True, exist_ok=True)
    with zipfile.ZipFile(unfinished, 'w') as archive:
        for item in items:
            info = zipfile.ZipInfo(item.name)  # without a date: equal content gives equal bytes
            info.compress_type = zipfile.ZIP_STORED if Path(item.name).suffix in STORED else zipfile.ZIP_DEFLATED
            archive.writestr(info, item.file.read_bytes())
    unfinished.rename(file)


def digest(parts):
    return hashlib.sha1(b'\0'.join(parts)).hexdigest()


def mark(items):
    """A number that tells one content of an archive from another, on any machine. What is made has its hash for a name."""
    parts = (part for item in items for part in (item.name.encode(), item.file.name.encode() if item.make else item.file.read_bytes()))
    return int(digest(parts)[:7], 16) + 1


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


def stamp(*places):
    """Changes whenever one of these files, or of those in these folders, does."""
    files = [file for place in places for file in (sorted(place.rglob('*')) if place.is_dir() else [place]) if file.is_file()]
    return digest(f'{file} {file.stat().st_mtime_ns} {file.stat().st_size}'.encode() for file in files)


def main():
    arguments = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    arguments.add_argument('source', type=Path)
    arguments.add_argument('output', type=Path)
    arguments.add_argument('--sounds', type=Path, required=True, help='the program that plays recipes into files')
    arguments.add_argument('--made', type=Path, help='where pictures and sounds are kept; builds may share it')
    arguments.add_argument('--gallery', action='store_true', help='adds gallery/ to the built-in resources')
    arguments.add_argument('--add', action='append', default=[], metavar='NAME=FILE', help='a further built-in resource')
    options = arguments.parse_args()
    added = [Item(*pair) for pair in ((name, Path(file)) for name, file in (text.split('=', 1) for text in options.add))]
    source, output = options.source, options.output.resolve()
    state_file = output / 'packed.json'
    state = json.loads(state_file.read_text()) if state_file.exists() else {'seen': '', 'marks': {}}
    built_in = [source / 'resources', *([source / 'gallery'] if options.gallery else [])]
    seen = stamp(HERE / 'build.py', *sorted((HERE / 'art').glob('*.py')), HERE / 'sound', *(item.file for item in added),
                 *built_in, source / 'bundles', source / 'story', source / 'tables')
    if seen == state['seen'] and all((output / name).exists() for name in state['marks']):
        return

    sys.pycache_prefix = str(output / 'python')
    sys.path.insert(0, str(HERE))
    builder = Builder(source, options.made or output / 'made', options.sounds.resolve())
    packages = {'resources.pack': [item for folder in built_in for item in builder.items(folder)] + added}
    packages |= {f'bundles/{folder.name}': builder.items(folder) for folder in sorted((source / 'bundles').glob('*/'))}
    for name, items in builder.from_tables().items():
        packages.setdefault(name, []).extend(items)

    marks = {name: mark(items) for name, items in packages.items()}
    changed = [name for name in packages if state['marks'].get(name) != marks[name] or not (output / name).exists()]
    builder.make([item for name in changed for item in packages[name]])
    for name in changed:
        pack(output / name, packages[name])
    for name in state['marks'].keys() - marks.keys():
        (output / name).unlink(missing_ok=True)
    tidy(builder.made, {item.file for items in packages.values() for item in items})
    with open(output / 'bundles.tsv', 'w') as table:
        for name in sorted(packages.keys() - {'resources.pack'}):
            print(name.removeprefix('bundles/'), name, marks[name], (output / name).stat().st_size, sep='\t', file=table)
    state_file.write_text(json.dumps({'seen': seen, 'marks': marks}))


def tidy(made, used):
    """Removes what no archive holds any more, unless it is so new that another build may want it."""
    for file in made.iterdir():
        with contextlib.suppress(FileNotFoundError):
            if file not in used and file.stat().st_mtime < time.time() - KEPT_SECONDS:
                file.unlink()


if __name__ == '__main__':
    try:
        main()
    except Fault as fault:
        sys.exit(str(fault))
