"""The game's tables, for the drawings that follow from their rows."""
import functools
from pathlib import Path
from types import SimpleNamespace

OWN = folder = Path(__file__).resolve().parent.parent / 'tables'
makers = []


class FaultAt(Exception):
    """A fault that a maker has found in another file than its table: the file, the line, and what is wrong."""


def from_table(table):
    """Marks a function that is called with each row of the table and yields what the bundles hold for it: the bundle's name,
    a name within it, and a picture or the text of a file."""
    def note(function):
        makers.append((table, function))
        return function
    return note


def bundled(function):
    """Marks a function that yields the same, once and without a row."""
    return from_table(None)(function)


def calls():
    """Each call of a maker: the file and line to blame for a fault, the maker, its arguments."""
    for table, maker in makers:
        if table:
            yield from ((row.place, maker, [row]) for row in rows(table))
        elif folder.resolve() == OWN:  # other content has only what its own rows ask for
            yield (maker.__code__.co_filename, maker.__code__.co_firstlineno), maker, []


@functools.cache
def rows(table):
    """Each has the columns of its file as fields, whole numbers as such, and its `place`: file and line."""
    found = []
    for file in [*folder.glob(f'{table}.tsv'), *sorted(folder.glob(f'{table}/*.tsv'))]:
        lines = [(number, line.split('\t')) for number, line in enumerate(file.read_text().splitlines(), 1)
                 if line.strip() and not line.startswith('#')]
        for number, cells in lines[1:]:
            names = lines[0][1]
            values = [int(cell) if cell.removeprefix('-').isdecimal() else cell for cell in cells] + [''] * len(names)
            found.append(SimpleNamespace(**dict(zip(names, values)), place=(file, number)))
    return found


def row_of(table, **values):
    """The first row with these values in its columns."""
    for row in rows(table):
        if all(getattr(row, column) == value for column, value in values.items()):
            return row
    raise LookupError(f'{table} has no row with ' + ', '.join(f'{column} {value}' for column, value in values.items()))


def drawing_of(row, drawings, file):
    """What the file draws for the SHAPE of this row."""
    if row.SHAPE not in drawings:
        raise FaultAt(*row.place, f'art/{file} has no drawing "{row.SHAPE}"')
    return drawings[row.SHAPE]
