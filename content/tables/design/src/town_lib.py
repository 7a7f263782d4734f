"""What the parts of the town share: reading tables, collecting rows and texts.

A pair (English, Korean) as a value goes into the table in English; both go into texts-town.tsv under Table.key.Column.
Texts that the client looks up by key are written with text(key, English, Korean) and stand in the same file under that key.
Numbers that ROAD owns (CONST) are read when this runs, so that no card promises what the game does not do: run it again after CONST changed.
"""
import json, pathlib
here = pathlib.Path(__file__).resolve().parent
tables = here.parents[1]
T, TEXT, ART = {}, [], []       # rows by table; (key, English, Korean); (resource, art file, how)


def table(name):
    f = tables / f'{name}.json'
    return json.loads(f.read_text())['Rows'] if f.exists() else []


CONST = {r['Const']: r.get('Value', 0) for r in table('CONST')}


def const(name, otherwise):
    """A constant as a number that reads well in a text: 2, not 2.0"""
    v = CONST.get(name, otherwise)
    return int(v) if v == int(v) else round(v, 3)


def add(name, **row):
    """One row. Zeros and empty texts stay out, the key never does."""
    key = next(iter(row))
    for c, v in row.items():
        if isinstance(v, tuple):
            if v[1]: TEXT.append((f'{name}.{row[key]}.{c}', *v))
            row[c] = v[0]
        elif isinstance(v, float): row[c] = round(v, 4)
        elif isinstance(v, list): row[c] = [round(x, 4) if isinstance(x, float) else x for x in v]
    T.setdefault(name, []).append({c: v for c, v in row.items() if c == key or v not in (None, '', 0, 0.0, [])})


def text(key, en, ko):
    TEXT.append((key, en, ko))
    return key


_icons = {}
def box_icon(box):
    """Sprite of a box, as ITEMS drew it."""
    if not _icons:
        for r in table('ArmsBoxDesc'): _icons.setdefault(r['BoxID'], r.get('IconSprite', ''))
        for f in here.glob('boxes_*.tsv'):
            for l in f.read_text().splitlines():
                p = l.split('\t')
                if p[0].isdigit(): _icons.setdefault(int(p[0]), p[3])
    return _icons.get(box, 'icon_reward_01')
