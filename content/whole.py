#!/usr/bin/env python3
"""Prints every text, setting, template, picture, sound, bundle, request, link, deed, good and period that code, tables or boards name
and that does not exist, and the rows that are in each other's way.

    whole.py BUILT      BUILT is the folder that build.py has filled
"""
import re
import sys
import zipfile
from pathlib import Path

PROJECT = Path(__file__).resolve().parent.parent
LITERAL = r'"((?:[^"\\\n]|\\.)*)"'
CHOICE = r'(?:[^"(),;{}=]|\([^()"]*\))+\?\s*("\w*")\s*:\s*("\w*")'  # one of two names
# They look like ids of texts.
WINDOW_NAMES = {'Message_' + name for name in (
    'Cancel', 'CommonConfirmRarity', 'FriendDone', 'NextBoxGacha', 'NGUserFriend', 'Permit', 'QuestLimitNg', 'QuestOneDayLimitNg',
    'RaidDeck_NotExistLeaderCard', 'RemoveFriend')}
UNMADE_BUNDLES = {'raidprefab'}  # for a map that is no single raid's own
LINKS = {('S_NOTICE', 'PAGE'), ('S_SHORT_NEWS', 'SETTING_KEY')}  # beside those called MOVE_VALUE
# The game asks whether they are set.
OPTIONAL_SETTINGS = {'CLIENT_DATA_REFRESH_TRIGGER_DATE', 'NO_STM_USER_LV_LIMIT'}
UNCOUNTED_DEEDS = {'rank', 'visit'}


def table_rows():
    """(table, place, row) for every row of every table."""
    folder = PROJECT / 'content/tables'
    for file in sorted(folder.rglob('*.tsv')):
        lines = [(number, line) for number, line in enumerate(file.read_text().split('\n'), 1) if line and not line.startswith('# ')]
        for number, line in lines[1:]:
            yield file.relative_to(folder).parts[0].removesuffix('.tsv'), f'{file.relative_to(PROJECT)}:{number}', dict(
                zip(lines[0][1].split('\t'), line.split('\t')))


def names_in(archive):
    """As the game finds them: without regard to case, with or without their ending, a sprite with or without its atlas."""
    found = set()
    with zipfile.ZipFile(archive) as files:
        for name in files.namelist():
            found.add(name)
            if name == 'Tiles.prefab':  # each is taken by its name
                found |= set(re.findall(r'name="(Tile_\w+)"', files.read(name).decode()))
            if name.endswith('.atlas'):
                for line in files.read(name).decode().splitlines():
                    sprite = line.split('\t')[0].removesuffix('.png') + '.png'
                    found |= {sprite, f'{name.removesuffix(".atlas")}/{sprite}'}
    return {form.lower() for name in found for form in (name, name.rsplit('.', 1)[0])}


def sources(folder):
    return {file.relative_to(PROJECT): file.read_text() for file in sorted((PROJECT / folder).rglob('*')) if file.suffix in ('.h', '.cpp')}


def address(link):
    """The page that a link leads to, as the server finds it."""
    path, _, query = link.removeprefix('{0}').partition('?')
    part = re.match(r'pn=(\w+)', query)
    return path.removesuffix('.php').removesuffix('index').rstrip('/') + ('/' + part[1] if part else '')


class Content:
    def __init__(self, built):
        self.rows = list(table_rows())
        self.client = sources('src')
        self.resources = names_in(built / 'resources.pack')
        self.bundles = {file.name: names_in(file) for file in (built / 'bundles').iterdir()}
        self.files = {name.split('/')[-1] for names in [self.resources, *self.bundles.values()] for name in names}
        built_in = set(re.findall(r'\{' + LITERAL + ',', self.client[Path('src/core/ZT_CommonText.cpp')]))
        self.texts = self.column('M_TEXT', 'TEXT_ID') | built_in
        self.settings = self.column('M_SETTING', 'SETTING_KEY') | built_in | OPTIONAL_SETTINGS
        self.voices = self.column('M_CHARA_SOUND', 'SE_KEY_NAME')
        self.sounds = self.column('M_SOUND', 'ASSET_NAME')
        self.characters = {name.lower() for name in self.column('M_CHARACTER', 'CHARACTER_NAME')}
        server = ''.join(sources('server').values())
        pages = PROJECT / 'content/pages'
        self.pages = {str(file.relative_to(pages).with_suffix('')) for file in pages.rglob('*.html')} | {
            page for group in re.findall(r'const WebPages \w+\{(.*?)\};', server, re.S) for page in re.findall(LITERAL, group)}
        self.screens = {name for file in ('home/TryLink', 'home/news/News', 'activities/items/ItemList')
                        for name in re.findall(r'(?:\{|== )"(\w+)"', self.client[Path(f'src/{file}.cpp')])}
        # "match.win.{0}" counts for "match.win" and "match", too.
        self.deeds = UNCOUNTED_DEEDS | {
            deed[:end.start()] for call in re.findall(r'Deeds::count\((.*?)\);', server, re.S) for deed in re.findall(LITERAL, call)
            for end in re.finditer(r'\.|$', deed)}
        self.quests = {'-'.join(value for column, value in row.items() if column.endswith('_ID'))
                       for table, _, row in self.rows if table in ('M_QUEST', 'M_EVENT_QUEST')}
        self.goods = {f'{row["KIND"]}:{row.get("ITEM_ID", "")}'.rstrip(':') for table, _, row in self.rows if table == 'S_ITEM'} | {
            f'{kind}:{id}' for kind, ids in (('card', self.column('M_CARD', 'CARD_ID')), ('background', self.column('M_BACKGROUND', 'BG_ID')),
                                             ('costume', self.column('M_AVATAR_ITEM', 'AVATAR_ITEM_ID'))) for id in ids}
        self.periods = self.column('S_PERIOD', 'NAME')
        self.routes = {route.split('/')[-1] for route in re.findall(r'\{"([\w/]+API)",', server)}

    def column(self, table, name):
        return {row.get(name, '') for of, _, row in self.rows if of == table}

    def has_file(self, name):
        return all(name.replace('{0}', character).lower().split('/')[-1] in self.files for character in self.characters)

    def has_sound(self, name):
        """For those that are played without naming their bundle."""
        return all(name.replace('{0}', character) in self.sounds for character in self.characters)

    def has_resource(self, path):
        return path.lower() in self.resources or any(name.startswith(path.lower()) for name in self.resources)

    def has_scene(self, name):
        return self.has_resource(name if '/' in name else 'Scenes/' + name)

    def has_bundle(self, name):
        return name.lower() in self.bundles

    def has_bundles(self, beginning):
        return beginning in UNMADE_BUNDLES or any(name.startswith(beginning) for name in self.bundles)

    def has_link(self, value):
        return value.startswith('http') or address(value) in self.pages or self.screens.issuperset(value.split(','))

    def has_deed(self, name):
        verb, _, quest = name.partition(' ')
        if verb == 'cleared':
            return quest in self.quests
        number = re.fullmatch(r'(?:quest|event)\.\w+\.([\d.]+)', name)  # of an island, an event, or a part of them
        return re.sub(r'\.[\d.]+$', '.{0}', name) in self.deeds and (
            not number or any(f'{quest}-'.startswith(number[1].replace('.', '-') + '-') for quest in self.quests))

    def has_date(self, value):
        """An end of a period is one, too."""
        end = re.fullmatch(r'@(\w+)\.(?:start|end)', value)
        return end[1] in self.periods if end else re.fullmatch(r'\d{4}-\d\d-\d\d \d\d:\d\d:\d\d', value)

    def unknown_goods(self, value):
        return [good for good in re.split(r'\s*,\s*', value) if re.sub(r'\*\d+$', '', good) not in self.goods]


def missing_in_code(content):
    whole = LITERAL + r'\s*[,)};:]'  # not the beginning of a longer name
    rules = [
        ('text', r'(?:ZT_CommonText::|[^:.>\w])Get\(' + whole, content.texts.__contains__),
        ('text', r'"((?:Message|Dialog_Mess|Dialog_Title)_\w*[A-Za-z0-9])"\s*[,)};:]', (content.texts | WINDOW_NAMES).__contains__),
        ('setting', r'(?:ZT_CommonSetting::Get|\b(?:settingInt|settingFloat|numberSetting|isSwitchedOn))\(' + whole, content.settings.__contains__),
        ('template', r'"((?:Graphics|Widgets|Scenes)/[\w/ .]*)"', content.has_resource),
        ('template', r'(?<![:\w])instantiate\(' + whole, content.has_resource),
        ('template', r'(?:PREFAB\w*PATH|PATH\w*PREFAB|[pP]refabPath|prefabs)\)? \+ ' + whole, content.has_file),
        ('template', r'AssetBundleMng::instantiate\([^,()]+, ' + whole, content.has_file),
        ('window', r'addLoadPrefab\([^,]+, ' + whole, content.has_file),
        ('scene', r'(?:Scene::load|changeScene)\(' + whole, content.has_scene),
        ('asset', r'(?:load|loadAll|loadLater)<\w+>\(' + whole, content.has_file),
        ('picture', r'(?<!\+ )"(\w+\.(?:png|prefab|anim))"', content.has_file),
        ('picture', r'(?:UiParts::sprite\(|(?:getSprite|setup_assetBundle)\([^,()]+, )' + whole, content.has_file),
        ('sound', r'(?:loadPlaySE|loadPlayBGM|loadAudioClip\w*|playSE|playBGM|playEffect)\(' + whole, content.has_file),
        ('row of M_SOUND for', r'loadPlaySE\(' + LITERAL + r'\)', content.has_sound),
        ('voice', r'loadPlayChara\w+\(' + whole, lambda key: key in content.voices or content.has_sound(key)),
        ('bundle', r'(?:ZT_ApiAssetMng::load|getAssetBundle|AssetBundleMng::instantiate)\(' + whole, content.has_bundle),
        ('bundle', r'(?:AssetPath|[bB]undle|ASSET(?:BUNDLE)?_PATH\w*)(?:\[\])? = "([a-z]\w*[a-z0-9])"', content.has_bundles),
        ('bundle', r'(?:loadPlay\w+|UiParts::sprite)\([^,()]+, ' + whole, content.has_bundle),
        ('request', r'(?<!\+ )(?<!send\()(?<!call\()(?<!\? )(?<!Key =)"([A-Z]\w+API)"', content.routes.__contains__),
    ]
    lists = [
        ('scene', r'sSceneName\[\] = \{[^}]*\}', LITERAL, content.has_scene),
        ('text', r'setCaptions\([^;]*;', r'\{[^{}]*?,\s*"(\w+)"\}', content.texts.__contains__),
        ('bundle', r'undles\b\(?\{[^{}]*\}', LITERAL, content.has_bundle),
    ]
    for file, text in content.client.items():
        if file.parts[1] == 'gallery':
            continue
        for number, line in enumerate(text.split('\n'), 1):
            if '"' in line and not line.lstrip().startswith(('//', '#')):
                for form in {re.sub(CHOICE, r'\1', line), re.sub(CHOICE, r'\2', line)}:
                    for kind, pattern, exists in rules:
                        yield from (f'{file}:{number}: no {kind} {name}' for name in re.findall(pattern, form) if name and not exists(name))
        for kind, pattern, item, exists in lists:
            for found in re.finditer(pattern, text):
                number = text.count('\n', 0, found.start()) + 1
                yield from (f'{file}:{number}: no {kind} {name}' for name in re.findall(item, found[0]) if not exists(name))


def missing_in_tables(content):
    for table, place, row in content.rows:
        for column, value in row.items():
            if not value:
                continue
            if column.endswith('_PATH'):
                if not content.has_bundle(value) and not content.has_bundle(value + '_s') and not content.has_resource(value):
                    yield f'{place}: no bundle {value}'
            elif column.endswith('MOVE_VALUE') or re.match(r'\{0\}\w+/', value) or (table, column) in LINKS:
                if not content.has_link(value):
                    yield f'{place}: no page {value}'
            elif column.endswith('SE_NAME'):
                if not content.has_sound(value):
                    yield f'{place}: no row of M_SOUND for {value}'
            elif column == 'MEASURE':
                if not content.has_deed(value):
                    yield f'{place}: no deed {value}'
            elif column in ('PERIOD', 'FREE_EVERY'):
                if value not in content.periods:
                    yield f'{place}: no period {value}'
            elif column.endswith('_DATE') or value.startswith('@'):
                if not content.has_date(value):
                    yield f'{place}: no period or date {value}'
            elif re.fullmatch(r'GOODS?|PRICE|REWARD|BONUS|LAST_BLOW', column) or re.match(r'[A-Za-z]+[:*]\d', value):
                yield from (f'{place}: no good {good}' for good in content.unknown_goods(value))
            elif re.search(r'(ASSET|FILE|SOUND|ICON|IMAGE)_NAME$|(^|_)SE$|^(EFFECT|PICTURE|LOOK)$', column) and not any(
                    content.has_file(value + part) for part in ('', '_0', '_1', '_Base')):  # of songs, noises, motions
                yield f'{place}: no {column} {value}'


def missing_in_boards(content):
    for file in sorted((PROJECT / 'content/boards').rglob('*.board')):
        for number, line in enumerate(file.read_text().split('\n'), 1):
            if line.startswith('reward '):
                yield from (f'{file.relative_to(PROJECT)}:{number}: no good {good}' for good in content.unknown_goods(line[7:].strip()))


def misplaced_rows(content):
    books, quests, last = {}, set(), None
    for table, place, row in content.rows:
        if row.get('BOOK_ID', '0') != '0':
            other = books.setdefault((table, row['BOOK_ID']), place)
            if other != place:
                yield f'{place}: {other} has the BOOK_ID {row["BOOK_ID"]} already'
        if table == 'M_QUEST':  # the server offers one board of those that follow each other
            quest = row['AREA_ID'], row['STAGE_ID'], row['QUEST_ID']
            if quest != last and quest in quests:
                yield f'{place}: the other rows of this quest stand further above'
            quests.add(last := quest)


if __name__ == '__main__':
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    everything = Content(Path(sys.argv[1]))
    faults = list(dict.fromkeys([*missing_in_code(everything), *missing_in_tables(everything), *missing_in_boards(everything),
                                 *misplaced_rows(everything)]))
    sys.exit('\n'.join(faults) or None)
