"""Reads the scripts of `story/` and finds their faults: see docs/story.md."""
import functools
import re
import unicodedata
from types import SimpleNamespace

from . import tables
from .tables import FaultAt

HEADER = 'COMMAND ARG_1 ARG_2 ARG_3 ARG_4 ARG_5 TEXT'.split()
WINDOWS = ['MessageWindow', 'MW_DP', *(f'MW_{kind}_{side}' for kind in ('CS', 'CSN', 'CST') for side in 'LRC')]
LINES, LETTERS, NAME_LETTERS = 3, 18, 9  # that fit a window; that a parameter may bring
VALUES = {'bool': 'true|false', 'int': r'-?\d+', 'text': '.*'}
NUMBER = r'-?\d+(\.\d+)?'
# Their arguments: a kind of parameter that is set, a whole number, or any word.
MESSAGES = {
    'ZT_ChangeBgm': '#', 'ZT_ChangeBgmExt': '# * *', 'ZT_PlaySe': '* *', 'ZT_CheckRead': 'label bool', 'DebugTestLog': '* *', 'DebugLog': '*', 'InputFileld': '',
    **dict.fromkeys(('ZT_CheckAllGetNote', 'ZT_CheckActivePlanet'), 'bool'), **dict.fromkeys(('ZT_GetBgId', 'ZT_GetSceneName', 'ZT_GetUserName'), 'text'),
    **dict.fromkeys(('ZT_GetBgIdExt', 'ZT_GetAreaId', 'ZT_GetStageId', 'ZT_GetQuestId', 'ZT_GetQuestSubId', 'ZT_GetQuestMapId'), 'int'),
    **dict.fromkeys(('ZT_GetClearCountByEventId', 'ZT_CheckKeyByEventId', 'ZT_CheckUnlockByEventId'), 'int # # #'),
}


def read(file):
    lines = [(number, line.split('\t')) for number, line in enumerate(file.read_text().splitlines(), 1) if line.strip() and not line.startswith('# ')]
    if not lines or lines[0][1] != HEADER:
        raise FaultAt(file, lines[0][0] if lines else 1, 'a script begins with ' + ' '.join(HEADER))
    script = SimpleNamespace(file=file, rows=[])
    for number, cells in lines[1:]:
        if len(cells) > len(HEADER):
            raise FaultAt(file, number, 'too many columns')
        command, *args, text = cells + [''] * (len(HEADER) - len(cells))
        script.rows.append(SimpleNamespace(line=number, command=command, args=args, text=text))
    return script


@functools.cache
def library():
    """All scripts by name, and for each label its script and row. Labels and parameters are shared by all."""
    scripts, labels, kinds = {file.stem: read(file) for file in sorted((tables.folder.parent / 'story').glob('*.scenarios'))}, {}, {}
    for script in scripts.values():
        for index, row in enumerate(script.rows):
            name = row.args[0]
            if row.command in ('Sheet', 'Label') and labels.setdefault(name, (script, index)) != (script, index):
                raise FaultAt(script.file, row.line, f'"{name}" is a label of {labels[name][0].file.name} already')
            if row.command == 'Param' and kinds.setdefault(name, row.args[1]) != row.args[1]:
                raise FaultAt(script.file, row.line, f'"{name}" is of the kind {kinds[name]} elsewhere')
    return scripts, labels


def width(line):
    plain = re.sub('<.*?>', '', re.sub('<param=.*?>', '　' * NAME_LETTERS, line))
    return sum(.6 if unicodedata.east_asian_width(letter) in ('Na', 'H') else 1 for letter in plain)


def page_fault(row, params):
    lines = row.text.split('\\n')
    if unknown := [name for name in re.findall('<param=(.*?)>', row.args[0] + row.text) if name not in params]:
        return f'no parameter "{unknown[0]}"'
    if not row.text or any(row.args[1:]):
        return 'the words of a page stand in the column TEXT'
    return (len(lines) > LINES or max(map(width, lines)) > LETTERS) and f'a page has room for {LINES} lines of {LETTERS} letters'


def message_fault(name, args, params):
    if name not in MESSAGES:
        return f'no message "{name}"'
    for wanted, given in zip(MESSAGES[name].split(), args):
        fits = {'*': True, '#': re.fullmatch(VALUES['int'], given), 'label': given in library()[1]}.get(wanted, params.get(given) == wanted)
        if not fits:
            return f'{name} can\'t take "{given}"'


def is_condition(text, params):
    found = re.fullmatch(r'!?(\w+)|(\w+) *(?:[=!<>]=|[<>]) *(.*)', text)
    kind = found and params.get(found[1] or found[2])
    return not text or kind and (found[1] or re.fullmatch(VALUES[kind], found[3]))


def fault(row, params, labels, sounds, objects):
    """What is wrong with a row, if anything."""
    first, second, third, fourth, _ = row.args
    match row.command:
        case '': return page_fault(row, params)
        case 'Param': return not (first and second in VALUES and (not third or re.fullmatch(VALUES[second], third))) and 'a parameter has a name, bool, int or text, and such a value'
        case 'Sheet' | 'Label': return not first and 'no name'
        case 'Window': return first not in WINDOWS and f'no window "{first}"'
        case 'Picture' if first and not first.endswith('.png'): return 'the name of a picture ends in .png'
        case 'Picture': return not all(re.fullmatch(NUMBER, number or '0') for number in (third, fourth)) and 'x and y are numbers'
        case 'Object': return first and first.removesuffix('.prefab') not in objects and f'no object "{first}"'
        case 'Sound' if first not in ('music', 'ambience', 'effect', 'voice'): return f'no kind of sound "{first}"'
        case 'Sound': return second and second.removesuffix('.ogg') not in sounds and f'no sound "{second}"'
        case 'SendMessage': return message_fault(first, row.args[1:], params)
        case 'Jump' if first not in labels: return f'no label "{first}" in this script'
        case 'Jump': return not is_condition(second, params) and f'no condition "{second}"'
        case 'Wait': return not re.fullmatch(NUMBER, first) and 'a wait needs its seconds'
        case 'End' | 'DebugLog': return None
    return f'no command "{row.command}"'


def check_ends(script, labels):
    """From each row some way has to lead to an end."""
    def ways(index):
        row = script.rows[index]
        if row.command == 'Jump':
            return [labels[row.args[0]] + 1] + [index + 1] * bool(row.args[1])
        return [len(script.rows) if row.command in ('End', 'Sheet') else index + 1]
    ending = {len(script.rows)}
    while more := {index for index in range(len(script.rows)) if index not in ending and ending.intersection(ways(index))}:
        ending |= more
    if circle := [row for index, row in enumerate(script.rows) if index not in ending and row.command == 'Jump']:
        raise FaultAt(script.file, circle[-1].line, 'the talk never ends')


def checked(talk, sounds, objects):
    """The script of a row of M_TALK."""
    scripts, all_labels = library()
    script = scripts.get(talk.SCENARIOS_NAME)
    labels = {name: index for name, (owner, index) in all_labels.items() if owner is script}
    if (talk.LABEL_NAME or talk.SHEET_NAME) not in labels:
        raise FaultAt(*talk.place, f'no label "{talk.LABEL_NAME or talk.SHEET_NAME}" in story/{talk.SCENARIOS_NAME}.scenarios')
    params = {row.args[0]: row.args[1] for row in script.rows if row.command == 'Param'}
    for row in script.rows:
        if found := fault(row, params, labels, sounds, objects):
            raise FaultAt(script.file, row.line, found)
    check_ends(script, labels)
    return script
