"""Card pictures, drawn from a character, a rank and a number: the number chooses pose, mood and background, so that any amount of
different cards can be had."""
import math
import random

from .figures import CAST, MOODS, POSES, bust, figure
from .glyphs import SIGNS
from .look import *

ATTRIBUTES = {  # sky above and below, and what floats in it
    'fire': ('#ff9a5c', '#ffd98a', '#fff1b8'), 'water': ('#4fb4f0', '#a9e6fb', '#ffffff'), 'wind': ('#58c99a', '#c4f0c0', '#fbffd6'),
    'light': ('#ffc95e', '#fff0b0', '#ffffff'), 'dark': ('#5b48b5', '#b18cf0', '#ffd9f2'),
}
METALS = [('#c98a5a', '#9a5f38'), ('#c98a5a', '#9a5f38'), ('#d5dcee', '#8e99c0'), ('#ffd766', '#d1901f'), ('#ff9dc4', '#c2508a')]
WIDTH, HEIGHT = 150, 200


def background(attribute, chance, rank):
    above, below, bright = ATTRIBUTES[attribute]
    parts = [fall('air', above, below) + box(0, 0, WIDTH, HEIGHT, 0, 'url(#air)')]
    kind = chance.choice(('rays', 'hills', 'bubbles', 'window')) if rank < 5 else 'rays'
    if kind == 'rays':
        count, start = 14, chance.random()
        for i in range(count):
            a, b = ((i + start + s) * 2 * math.pi / count for s in (-.25, .25))
            parts.append(f'<path d="M75 92 L{75 + 190 * math.cos(a):.0f} {92 + 190 * math.sin(a):.0f} L{75 + 190 * math.cos(b):.0f} {92 + 190 * math.sin(b):.0f}Z" fill="{bright}" opacity=".45"/>')
    elif kind == 'hills':
        parts.append(f'<circle cx="{chance.randint(25, 125)}" cy="42" r="20" fill="{bright}" opacity=".85"/>')
        for y, share in ((112, .12), (134, .3)):
            bend = chance.randint(-18, 18)
            parts.append(f'<path d="M0 {y} Q38 {y - 22 - bend} 75 {y} T150 {y - 6} V200 H0Z" fill="{dark(above, share)}"/>')
    elif kind == 'window':
        parts.append(f'<circle cx="75" cy="84" r="62" fill="{bright}" opacity=".5"/><circle cx="75" cy="84" r="50" fill="{bright}" opacity=".45"/>')
    for _ in range(5 + rank * 2):
        x, y, r = chance.randint(8, 142), chance.randint(8, 150), chance.choice((2, 3, 4.5))
        parts.append(f'<circle cx="{x}" cy="{y}" r="{r}" fill="{bright}" opacity=".8"/>' if kind == 'bubbles' or r < 4 else star(x, y, r + 3, bright))
    return ''.join(parts)


@drawing
def attribute(kind, size=48):
    """The sign of an attribute on a stone of its colour."""
    color, sign = {'fire': ('#f5623f', 'Fire'), 'water': ('#3f9df0', 'Water'), 'wind': ('#3fbf7f', 'Leaf'), 'light': ('#f7b52e', 'Sun'), 'dark': ('#8a5be0', 'Moon')}[kind]
    return picture(size, size, f'<g transform="scale({size / 48:g})">{fall("face", light(color, .3), color)}<circle cx="24" cy="24" r="23" fill="#fff"/><circle cx="24" cy="25" r="20" fill="{dark(color, .35)}"/>'
                   f'<circle cx="24" cy="23.500" r="19.500" fill="url(#face)"/><g transform="translate(24 23.500) scale(.66) translate(-24 -24)">{SIGNS[sign]("#fff")}</g></g>')


@drawing
def card(name, rank=3, attribute='light', number=1, scale=1):
    """The whole card with its frame and stars."""
    chance = random.Random(f'{name} {number}')
    metal, edge = METALS[rank - 1]
    pose, mood = chance.choice([p for p in POSES if p not in ('fall', 'sad')]), chance.choice(('calm', 'smile', 'laugh', 'wink', 'shining', 'determined', 'shy'))
    size = .74 if rank < 4 else .8
    stars = ''.join(star(75 + (i - (rank - 1) / 2) * 21, 181, 10.5, '#b06a10') + star(75 + (i - (rank - 1) / 2) * 21, 180, 8.5, WARM) for i in range(rank))
    return picture(WIDTH, HEIGHT, box(0, 0, WIDTH, HEIGHT, 18, edge) + box(0, 0, WIDTH, HEIGHT - 4, 18, metal) + box(5, 5, WIDTH - 10, HEIGHT - 14, 13.5, PAPER)
                   + f'<clipPath id="inside">{box(9, 9, WIDTH - 18, HEIGHT - 46, 10, "#000")}</clipPath><g clip-path="url(#inside)">{background(attribute, chance, rank)}'
                   f'<g transform="translate(75 {92 if rank < 4 else 96}) scale({size})">{figure(name, pose, mood)}</g></g>'
                   + line('M20 11.500 H60', '#fff', 3, 'opacity=".5"') + stars, scale=scale)


@drawing
def thumbnail(name, rank=3, attribute='light', number=1, size=96, scale=1):
    """The card as a small square."""
    chance = random.Random(f'{name} {number}')
    metal, edge = METALS[rank - 1]
    k = size / 96
    mood = chance.choice(('calm', 'smile', 'laugh', 'wink', 'shining', 'determined', 'shy'))
    return picture(size, size, f'<g transform="scale({k:g})">' + box(0, 0, 96, 96, 18, edge) + box(0, 0, 96, 93, 18, metal) + f'<clipPath id="inside">{box(5, 5, 86, 83, 13, "#000")}</clipPath>'
                   f'<g clip-path="url(#inside)"><g transform="translate(-27 -14)">{background(attribute, chance, rank)}</g><g transform="translate(48 56) scale(.5)">{figure(name, "stand", mood)}</g></g></g>', scale=scale)


@drawing
def banner(first, second='', attribute='light', width=520, height=190, scale=1):
    """An announcement with one or two characters on the right; the left is free for words."""
    above, below, bright = ATTRIBUTES[attribute]
    x, y = width * .74, height * .6
    rays = ''
    for i in range(16):
        a, b = ((i + s) * math.pi / 8 for s in (-.25, .25))
        rays += f'<path d="M{x:.0f} {y:.0f} L{x + 520 * math.cos(a):.0f} {y + 520 * math.sin(a):.0f} L{x + 520 * math.cos(b):.0f} {y + 520 * math.sin(b):.0f}Z" fill="{bright}" opacity=".35"/>'
    chance = random.Random(first + second)
    sparks = ''.join(star(chance.uniform(20, width - 20), chance.uniform(14, height - 14), chance.uniform(4, 8), bright) for _ in range(14))
    cast = (f'<g transform="translate({width * .57:.0f} {height * .62:.0f}) scale(.66)">{figure(second, "cheer", "laugh")}</g>' if second else '') + f'<g transform="translate({width * .82:.0f} {height * .58:.0f}) scale(.84)">{figure(first, "wave", "smile")}</g>'
    return picture(width, height, fall('air', above, below) + f'<clipPath id="inside">{box(5, 5, width - 10, height - 10, 19, "#000")}</clipPath>' + box(0, 0, width, height, 24, PAPER)
                   + f'<g clip-path="url(#inside)">{box(0, 0, width, height, 0, "url(#air)")}{rays}{sparks}{cast}</g>', scale=scale)
