"""What the documents link to exists, and so does each class, function, file and folder that they name in backticks."""
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parents[2]
CODE = ('.h', '.cpp', '.py', '.cmake', '.json', '.tsv', '.xml', '.fbs', '.txt', '.journey')
NAME = re.compile(r'`([A-Za-z_]\w*(?:::\w+)*|\w+(?:/[\w.-]+)+/?)(?:\(\))?`')

paths, folders, words = [], set(), set()
for top in ('src', 'practice', 'tests', 'tools', 'bench', 'cmake', 'content', 'docs'):
    for path in (root / top).rglob('*'):
        paths.append(f'/{path.relative_to(root).as_posix()}/')
        if path.is_dir():
            folders.update((top, path.name))
        elif path.suffix in CODE:
            words.update(re.findall(r'\w+', path.read_text(errors='ignore')))
places = '\n'.join(paths)


def exists(name):
    if '/' in name and name.split('/')[0] not in folders:
        return True  # a resource, a node, or a file of the player
    if '/' not in name and words.issuperset(name.split('::')):
        return True
    return re.search(f'/{re.escape(name.rstrip("/"))}[/.]', places)


faults, count = [], 0
for document in (root / 'README.md', *sorted((root / 'docs').glob('*.md'))):
    text = re.sub(r'```.*?```', lambda block: '\n' * block[0].count('\n'), document.read_text(), flags=re.S)
    for number, line in enumerate(text.splitlines(), 1):
        links = re.findall(r'\]\(([^)#:]+)[)#]', re.sub(r'`[^`]*`', '', line))
        names = NAME.findall(line)
        count += len(names)
        gone = [link for link in links if not (document.parent / link).exists()]
        gone += [name for name in names if not exists(name)]
        faults += [f'{document.relative_to(root)}:{number}: {name} does not exist' for name in gone]
sys.exit('\n'.join(faults) or (0 if count else 'no names were read'))
