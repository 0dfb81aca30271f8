"""The points of events, as item lists and rewards show them."""
from .items import face, gleam, turned
from .look import *


@drawing
def point_candy():
    wrapper = face('M20 32 L4 21 Q8 32 4 43Z', WARM) + face('M44 32 L60 21 Q56 32 60 43Z', WARM)
    sweet = circle(32, 34, 16, '#d9548a') + circle(32, 31, 16, PINK) + line('M23 22 L30 43 M33 19 L40 40', '#fff', 4)
    return picture(64, 64, turned(wrapper + sweet, -18))


@drawing
def point_star():
    return picture(64, 64, star(32, 36, 27, '#2f93c4') + star(32, 33, 27, CYAN) + gleam('M21 29 L28 27 L31 19'))
