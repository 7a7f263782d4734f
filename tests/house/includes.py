"""Reads every #include of the client and fails on one that points up a floor."""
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


def main():
    faults, count = [], 0
    for path in sorted(p for p in SOURCES.rglob('*') if p.suffix in ('.h', '.cpp', '.inc')):
        source = path.relative_to(SOURCES).as_posix()
        for number, line in enumerate(path.read_text().splitlines(), 1):
            if match := re.match(r'\s*#\s*include\s+"(.+?)"', line):
                count += 1
                if why := fault(source, match[1]):
                    faults.append(f'src/{source}:{number}: {match[1]}: {why}')
    print('\n'.join(faults) or f'{count} includes, none points up')
    return 1 if faults or not count else 0


sys.exit(main())
