#!/usr/bin/env python3
"""Town: the shop, what is sold for money, events, goals, lessons, rule books, countries, languages.

  town_make.py      -> ../../*.json (one row a line), ../texts-town.tsv, ../art-town.tsv
The contents stand as plain data in town_shop.py, town_events.py, town_goals.py, town_rules.py and town_words.py.
town_sim.py counts what a day brings a player who pays nothing, and how long the daily quests take.
"""
import json
import town_events, town_goals, town_rules, town_shop, town_words
from town_lib import ART, T, TEXT, here, tables


def tsv(name, head, rows):
    (here.parent / name).write_text('\n'.join('\t'.join(str(x).replace('\n', '\\n') for x in r) for r in [head, *rows]) + '\n')


for part in (town_shop, town_events, town_goals, town_rules, town_words): part.build()
for name, rows in T.items():
    (tables / f'{name}.json').write_text('{"Rows":[\n' + ',\n'.join(json.dumps(r, ensure_ascii=False) for r in rows) + '\n]}\n')
assert len({k for k, *_ in TEXT}) == len(TEXT), [k for k, *_ in TEXT if [x[0] for x in TEXT].count(k) > 1][:5]
tsv('texts-town.tsv', ('key', 'English', 'Korean'), TEXT)
tsv('art-town.tsv', ('resource', 'art', 'how'), ART)
print({n: len(r) for n, r in T.items()}, len(TEXT), 'texts')
