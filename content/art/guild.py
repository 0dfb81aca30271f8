"""Emblems of guilds, the stamps of their chat, the captions of their tabs, and their camp."""
import random

from . import controls, figures, glyphs, scenery, singers
from .card_people import drawn_thing, portrayed
from .card_pictures import person
from .card_places import AIRS, HOURS, scenery_of
from .look import *
from .tables import from_table

# The outlines of emblems, in a square of 120.
FIELDS = {
    'shield': 'M60 10 Q82 20 104 18 V60 Q104 94 60 111 Q16 94 16 60 V18 Q38 20 60 10Z',
    'round': 'M60 11 A49 49 0 1 1 59.9 11Z',
    'banner': 'M20 12 H100 V108 L60 92 L20 108Z',
    'flower': 'M60 18 ' + ' '.join(f'A17 17 0 0 1 {60 + 42 * math.sin(i * math.pi / 4):.1f} {60 - 42 * math.cos(i * math.pi / 4):.1f}'
                                   for i in range(1, 9)) + 'Z',
}


@drawing
def emblem(sign, ground, ink, field):
    top, bottom, edge = controls.KINDS[ground]
    outline, color = FIELDS[field], controls.KINDS[ink][0]
    middle = 53 if field == 'banner' else 58
    inside = rays(60, middle, 90, 10, '#fff', .16) + ellipse(44, 14, 60, 26, '#fff', 'opacity=".14"')
    marks = ''.join(placed(glyphs.SIGNS[sign](tone), 30, middle - 30 + drop, 1.25) for tone, drop in ((edge, 3), (color, 0)))
    return picture(120, 120, fall('field', top, bottom) + placed(shape(outline, WARM_DARK, 10), 0, 3) + shape(outline, WARM_LIGHT, 10)
                   + shape(outline, 'url(#field)') + within(shape(outline, '#000'), inside) + line(outline, edge, 2.5) + marks, scale=2)


@drawing
def chat_stamp(name, pose, mood, words, ground=1):
    """One of the six, from the waist up, with what is said written across."""
    c = figures.CAST[name]
    disc = circle(80, 76, 68, '#fff') + circle(80, 76, 64, light(c.hair, .62)) + within(circle(80, 76, 64, '#000'), rays(80, 76, 90, 10, '#fff', .45), 'disc')
    stars = star(17, 30, 10, WARM, -70) + star(146, 22, 7, c.dress, -100) + star(149, 92, 6, WARM)
    person = within(box(0, 0, 160, 140, 0, '#000'), placed(figures.figure(name, pose, mood), 80, 68, .54))
    size, ink = min(30, 144 / len(words)), dark(c.dress, .4)
    caption = placed(writing(0, 0, words, size, '#fff', 'stroke="#fff" stroke-width="10" stroke-linejoin="round"')
                     + writing(0, 0, words, size, ink, f'stroke="{ink}" stroke-width=".8"'), 80, 147, turn=-4)
    return picture(160, 160, (disc if ground else '') + stars + person + caption, scale=2)


@drawing
def stamp_rays():
    return picture(160, 160, circle(80, 80, 72, '#fff') + circle(80, 80, 68, WARM_LIGHT) + rays(80, 80, 68, 10, '#fff', .7)
                   + ''.join(placed(star(0, -70, 9, color), 80, 80, turn=72 * i) for i, color in enumerate((PINK, CYAN, MINT, VIOLET, WARM))), scale=2)


@from_table('M_CHAT_STAMP')
def moving_stamps(row):
    """Their picture stands before turning rays."""
    if row.TYPE == 1:
        yield row.ASSET_PATH, f'{row.ASSET_NAME}.prefab', f'''<object margins="0">
  <image name="Rays" margins="0" image="stamp_rays" touches="false" component="ClipPlayer" clip="stamp_turn"/>
  <image name="Figure" margins="0" image="stamp_{row.ID:03}" touches="false"/>
</object>'''


@drawing
def guild_caption(words, color=INK, size=24):
    width = len(words) * size + 8
    return picture(width, size + 10, writing(width / 2, size + 1, words, size, color))


@drawing
def guild_button(sign, kind):
    top, bottom, edge = controls.KINDS[kind]
    ink = {'warm': '#6b4100', 'calm': DUSK}.get(kind, '#fff')
    return picture(72, 72, fall('face', top, bottom) + circle(36, 39, 31, edge) + circle(36, 34, 31, 'url(#face)')
                   + placed(glyphs.SIGNS[sign](ink), 17, 15, .8))


@drawing
def guild_sign(sign, color):
    return picture(48, 48, glyphs.SIGNS[sign](color))


@drawing
def guild_camp():
    """The six around their fire at night. A low frame shows the lower part, a high one more of the sky."""
    chance, sky = random.Random(3), 120
    view = (singers.LAMP + box(-150, -sky, 300, sky + 1, 0, HOURS['night'][0]) + placed(scenery.stars(500, sky / .6, 24), -150, -sky, .6)
            + scenery_of('meadow', None, 'night', chance)
            + placed(drawn_thing('tent', PINK), -86, 290, .8) + placed(drawn_thing('tent', CYAN), 88, 290, .8)
            + ''.join(AIRS['fireflies'](x, chance.randrange(20, 300), chance.uniform(.45, .8), chance) for x in range(-144, 150, 16))
            + placed(drawn_thing('fullmoon'), 14, 146, .24))
    for name, words in (('Noza', 'sing laugh R:mike @-30,322,.34'), ('Borun', 'dance laugh @30,322,.34'), ('Vyx', 'beat laugh R:tambourine @-80,338,.34'),
                        ('Nirel', 'open smile @80,338,.34'), ('Juv', 'nestle smile M:guitar @-112,366,.36'), ('Sadia', 'sit laugh mirrored R:cup @112,366,.36')):
        who = person(words, name, 1)
        view += ellipse(who.x, who.y + 2, 62 * who.scale, 10 * who.scale, DEEP, 'opacity=".25"') + placed(portrayed(who), who.x, who.y - 190 * who.scale, who.scale)
    view += placed(drawn_thing('fire'), 0, 370, .8)
    return picture(600, 2 * (400 + sky), placed(view, 300, 2 * sky, 2), scale=1.6)
