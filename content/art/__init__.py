"""The drawings of the game. Each is a function marked with `drawing`; a line of an `.art` file calls it by name."""
import importlib
import inspect
import pkgutil

from . import look

for module in pkgutil.iter_modules(__path__):
    importlib.import_module(f'.{module.name}', __name__)


class Unknown(Exception):
    """A drawing or an argument that does not exist."""


def value(text):
    try:
        return float(text) if '.' in text else int(text)
    except ValueError:
        return text


def draw(words):
    """What one line of an `.art` file asks for: a drawing's name, then its arguments, also as name=value."""
    name, *arguments = words
    function = look.drawings.get(name)
    if not function:
        raise Unknown(f'no drawing "{name}"')
    plain = [value(word) for word in arguments if '=' not in word]
    named = {key: value(text) for key, text in (word.split('=', 1) for word in arguments if '=' in word)}
    try:
        inspect.signature(function).bind(*plain, **named)
        return function(*plain, **named)
    except (TypeError, KeyError) as error:
        raise Unknown(f'drawing "{name}": {error}') from error
