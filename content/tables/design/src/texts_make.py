#!/usr/bin/env python3
"""texts_make.py - builds the text tables out of what people wrote.

  in   src/texts_ui/*.txt   the interface's texts (README.txt there tells the form)
       src/texts_start.txt  the start-up texts in the other languages
       texts-*.tsv          texts of the other designers: key, English, Korean
  out  (in content/tables)
       UIText.json, texts/UIText.KO.json   the same keys in the same order
       texts/Tables.KO.json       Korean for columns that hold their text themselves: {table: {row key: {column: text}}}
       texts/InitUICode.json      the application's own start-up texts
"""
import json, pathlib, re
HERE = pathlib.Path(__file__).resolve().parent
DATA = HERE.parent
FILES = 'start names road heroes weapons shop mail_events mine_cave guild raid_duel kingdom_dungeon missions account sleep layouts stories'.split()
FILES += sorted({p.stem for p in (HERE / 'texts_ui').glob('*.txt')} - {*FILES, 'README'})  # new ones follow

TABLES = {p.stem for p in DATA.parent.glob('*.json')}
# Other names of things that have one already (notes-texts.md), and the name to use.
WRONG = {'부길드장': '임원', '행운 동전': '행운의 동전', '점프': '도약', '캐릭터': '영웅', '금화': '골드', '여정': '여행', 'wallet': 'purse', 'account level': 'party level', 'team level': 'party level'}


def clean(text):
    text = text.strip()
    for a, b in (('\\n', '\n'), ('\\s', ' ')): text = text.replace(a, b)
    return text


def own():
    """[(key, English, Korean, notes)] in the order of the files"""
    rows = []
    for name in FILES:
        for line in (HERE / 'texts_ui' / f'{name}.txt').read_text().splitlines():
            if not line.strip() or line.startswith('# '): continue
            key, en, ko, *notes = line.split(' | ')
            if key in {row[0] for row in rows}: raise SystemExit(f'{key} stands there twice')
            rows.append((key.strip(), clean(en), clean(ko), ' | '.join(notes).strip()))
    return rows


def others():
    """what the other designers wrote: texts with a key, and texts that stand in a column"""
    keyed, columns = {}, {}
    for path in sorted(DATA.glob('texts-*.tsv')):
        for line in path.read_text().splitlines()[1:]:
            key, en, ko = (line.split('\t') + ['', ''])[:3]
            if not key: continue
            en, ko = clean(en), clean(ko)
            m = re.fullmatch(r'(\w+)\.(.+)\.(\w+)', key)
            if m and m[1] in TABLES: columns.setdefault(m[1], {}).setdefault(m[2], {})[m[3]] = ko
            else: keyed[key] = (en, ko, path.name)
    return keyed, columns


def texts():
    """{key: (English, Korean, notes)}; where both have a key, the designer of the tables knows better"""
    out = {k: (en, ko, notes) for k, en, ko, notes in own()}
    for k, (en, ko, source) in others()[0].items(): out[k] = (en, ko, out[k][2] if k in out else source)
    return out


def start(all_texts):
    out = {}
    for line in (HERE / 'texts_start.txt').read_text().splitlines():
        if not line or line.startswith('#'): continue
        key, *said = map(clean, line.split(' | '))
        if len(said) == 4:
            en, ko = all_texts[key][:2]
            out |= {f'{key}_{code}': t for code, t in zip(('EN', 'KO', 'JP', 'CS', 'CT', 'TH'), (en, ko, *said))}
        elif not said: out[key], out[f'{key}_KO'] = all_texts[key][:2]
        else: out |= dict(zip((f'{key}_JP', f'{key}_CS', f'{key}_CT', f'{key}_TH', key, f'{key}_KO'), said))
    return out


def write(path, rows):
    path.parent.mkdir(exist_ok=True)
    path.write_text('{"Rows":[\n' + ',\n'.join(json.dumps(r, ensure_ascii=False) for r in rows) + '\n]}\n')


if __name__ == '__main__':
    t = texts(); columns = others()[1]
    said = {**{k: v[0] + v[1] for k, v in t.items()}, **{f'{n}.{i}': ' '.join(c.values()) for n, rows in columns.items() for i, c in rows.items()}}
    wrong = [f'{k}: {w} is called {right}' for k, text in said.items() for w, right in WRONG.items() if w in text]
    if wrong: raise SystemExit('\n'.join(wrong))
    write(DATA.parent / 'UIText.json', [{'Idx': k, 'Text': v[0]} for k, v in t.items()])
    write(DATA.parent / 'texts/UIText.KO.json', [{'Idx': k, 'Text': v[1]} for k, v in t.items()])
    (DATA.parent / 'texts/InitUICode.json').write_text(json.dumps(start(t), ensure_ascii=False, indent=1) + '\n')
    (DATA.parent / 'texts/Tables.KO.json').write_text('{' + ',\n'.join(f'"{n}":{{\n' + ',\n'.join(f' {json.dumps(i)}:{json.dumps(c, ensure_ascii=False)}' for i, c in rows.items()) + '}' for n, rows in columns.items()) + '}\n')
    print(len(t), 'texts;', sum(len(c) for r in columns.values() for c in r.values()), 'Korean columns in', len(columns), 'tables;', len(start(t)), 'start-up texts')
