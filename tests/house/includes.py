"""Reads every #include of the client and fails on one that points up a floor, or closes a circle of features."""
import graphlib
import pathlib
import re
import sys

FLOORS = {'engine': 0, 'core': 1, 'tables': 2, 'net': 3, 'model': 4, 'platform': 4, 'battle': 5, 'ui': 6, 'modes': 7,
          'screens': 8, 'app': 9}
SOURCES = pathlib.Path(__file__).resolve().parents[2] / 'src'


def fault(source, included):
    folder = included.split('/')[0]
    if folder == 'practice':
        return None if source == 'app/main.cpp' else 'only main() knows the practice server'
    if folder not in FLOORS or '..' in included:
        return 'write it from src/, as "floor/folder/File.h"'
    return 'points up' if FLOORS[folder] > FLOORS[source.split('/')[0]] else None


def circle(uses):
    """The features of `screens` use each other in one order; returns what breaks it."""
    try:
        graphlib.TopologicalSorter(uses).prepare()
    except graphlib.CycleError as error:
        loop = error.args[1]
        return ['screens/ has a circle; what two features share belongs in screens/common or ui/panels/links:',
                *(f'    {user} uses {used} in {uses[user][used]}' for used, user in zip(loop, loop[1:]))]
    return []


def main():
    faults, count, uses = [], 0, {}
    for path in sorted(p for p in SOURCES.rglob('*') if p.suffix in ('.h', '.cpp', '.inc')):
        source = path.relative_to(SOURCES).as_posix()
        for number, line in enumerate(path.read_text().splitlines(), 1):
            if match := re.match(r'\s*#\s*include\s+"(.+?)"', line):
                count += 1
                if why := fault(source, match[1]):
                    faults.append(f'src/{source}:{number}: {match[1]}: {why}')
                user, used = source.split('/'), match[1].split('/')
                if user[0] == used[0] == 'screens' and user[1] != used[1]:
                    uses.setdefault(user[1], {})[used[1]] = f'src/{source}:{number}'
    faults += circle(uses)
    print('\n'.join(faults) or f'{count} includes, none points up or in a circle')
    return 1 if faults or not count else 0


sys.exit(main())
