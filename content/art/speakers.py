"""Who speaks in the guidance of a board, with what it is about: the player's character stands before that."""
from .event_banners import noise
from .figures import bust
from .noises import GLAD_NOTE
from .sky_map import inlaid
from .sparkle import *
from .stages import CHESTS, chest

TOPICS = {'enemy': lambda: placed(noise('puff', 3), 0, 25, .3), 'chest': lambda: placed(chest(*CHESTS[0]), 0, 21, .45),
          'note': lambda: placed(inlaid(GLAD_NOTE), 0, 2, .38)}


@drawing
def speaker(name, mood, topic):
    return picture(128, 128, bust(name, mood, 128)['body'] + circle(94, 94, 34, WHITE) + circle(94, 94, 30, LEMON) + placed(TOPICS[topic](), 94, 94), scale=2)
