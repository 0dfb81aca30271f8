#!/usr/bin/env python3
"""Shows drawings side by side on the colours of the game: sheet.py LIST.art OUTPUT.png [SCALE [WORD]]
Only those with the word in their line, if one is given."""
import subprocess
import sys
import tempfile
from pathlib import Path

from build import listed_pictures, nested, whole

GAP, WIDTH, BAND = 12, 900, 16


def main(source, output, scale=1, word=''):
    with tempfile.TemporaryDirectory() as folder:
        chosen = Path(folder) / 'chosen.art'
        chosen.write_text('\n'.join(line for line in Path(source).read_text().splitlines() if word in line))
        pictures = listed_pictures(chosen)
    x, y, row, body = GAP, GAP, 0, []
    for picture in pictures:
        if x + picture.width > WIDTH and x > GAP:
            x, y, row = GAP, y + row + GAP + BAND, 0
        body.append(nested(picture, x, y, 1))
        body.append(f'<text x="{x}" y="{y + picture.height + 12}" font-size="9" fill="#fff">{picture.name}</text>')
        x, row = x + max(picture.width, 50) + GAP, max(row, picture.height)
    height = y + row + GAP + BAND
    body.insert(0, f'<rect width="{WIDTH}" height="{height}" fill="#232a63"/>')
    svg = whole(WIDTH, height, ''.join(body), scale)
    subprocess.run(['rsvg-convert', '--unlimited', '-o', output], input=svg, text=True, check=True)


main(sys.argv[1], sys.argv[2], *(float(text) for text in sys.argv[3:4]), *sys.argv[4:])
