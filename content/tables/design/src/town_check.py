#!/usr/bin/env python3
"""What the reference check cannot see in the town's tables: boxes that are named but missing, pictures nobody drew, banned words that hide in the
game's own texts, shop cards whose numbers read badly, achievements and quests that cannot be finished. `-v` prints every shop card."""
import collections, csv, json, pathlib, re, sys
here = pathlib.Path(__file__).resolve().parent.parent
T = {p.stem: json.loads(p.read_text())['Rows'] for p in here.parent.glob('*.json')}
bad = 0


def no(*a):
    global bad; bad += 1; print(*a)


# ---- boxes
boxes = {r['BoxID'] for r in T['ArmsBox']}
NAMES_BOX = [('ADShop', 'BoxID'), ('Billing', 'ArmsBoxID'), ('BillingReward', 'RewardBoxID'), ('WebEventPost', 'BoxID'), ('StartDash', 'BoxID'), ('DailyQuest', 'RewardBoxID'),
             ('Tutorial', 'Reward'), ('EventCoin', 'IncludedBoxID')]
for t, c in NAMES_BOX:
    for r in T[t]:
        if r.get(c) and r[c] not in boxes: no(t, list(r.values())[0], 'names the unknown box', r[c])
for t, kind, value in ('AccountReward', 'EventType', 'ClassType'), ('CountEventReward', 'RewardType', 'RewardValue'):
    for r in T[t]:
        if r[kind] == 99 and r.get(value) not in boxes: no(t, r['Index'], 'names the unknown box', r.get(value))

# ---- pictures
drawn = set()
for f in [*(pathlib.Path(__file__).resolve().parents[3] / 'art').glob('*/index.tsv')]:
    for l in f.read_text().splitlines(): drawn.add(l.split('\t')[0].rsplit('.', 1)[0])
for f in here.glob('art-*.tsv'):
    for l in f.read_text().splitlines(): drawn.add(l.split('\t')[0].rsplit('/', 1)[-1])
for f in (here.parents[1] / 'art').rglob('*.svg'): drawn.add(f.stem)
PICTURES = [('Shop', 'IconName'), ('ADShop', 'IconSprite'), ('AccountLv', 'IconName'), ('AccountLv', 'BGStyle'), ('AccountLv', 'PvPIconName'), ('Achievement', 'Icon'), ('Tutorial', 'Icon'),
            ('StartDash', 'BannerIcon'), ('RuleBook', 'SubTopicIcon'), ('EventCoinDesc', 'IconShop'), ('EventCoinDesc', 'IconCommon'), ('GlobalZone', 'Icon'), ('GlobalCountry', 'Icon'),
            ('AccountRewardText', 'TitleImage'), ('AccountPackageText', 'TitleImage')]
for t, c in PICTURES:
    lost = sorted({r[c] for r in T[t] if r.get(c) and r[c] not in drawn})
    if lost: no(t, c, 'not drawn:', len(lost), ' '.join(lost[:8]))

# ---- names that the game itself uses must pass its own name check
texts = [(f.name, *(l.split('\t') + ['', ''])[:3]) for f in here.glob('texts-*.tsv') for l in f.read_text().splitlines()[1:]]
for r in T['BanKeyword']:
    w = r['Name'].lower()
    for f, key, en, ko in texts:
        if key.rsplit('.', 1)[-1].endswith('Name') and (w in en.lower().replace(' ', '') or w in ko.replace(' ', '')): no('banned word', r['Name'], 'hides in', f, key, en, ko)

# ---- texts: placeholders alike in both languages, no pair missing
for f, key, en, ko in texts:
    if f != 'texts-town.tsv': continue
    if not en or not ko: no('text', key, 'lacks a language')
    if not key.startswith('DailyQuest.') and set(re.findall(r'\{(\d)', ko)) != set(re.findall(r'\{(\d)', en)): no('text', key, 'shows other values in Korean')
twice = collections.Counter(k for f, k, *_ in texts)
for k, n in twice.items():
    if n > 1: no('key in', n, 'files:', k, [f for f, a, *_ in texts if a == k])

# ---- the shop's cards as the client writes them, at the lowest and the highest level
def value(r, lv):
    v, starts = r.get('RewardInit', 0), r.get('RewardLevel', [])
    for i, start in enumerate(starts):
        if start == 0 or lv < start: break
        end = starts[i + 1] - 1 if i + 1 < len(starts) and starts[i + 1] else 999
        v += r['RewardInc'][i] * (min(end, lv) - start + 1)
    return v


def short(v): return f'{v:.2f}'.removesuffix('.00') if v < 10 else str(int(v + 1e-6))


def card(r, lv):
    t, v, par = r['Description'], value(r, lv), r.get('Rewardpar', [0, 0, 0])
    if r['ID'] == 3: return t.format(round(v, 1), round(par[0] + (lv - 1) * par[1], 1))
    if r['Type'] == 5: return t.replace('{0:P}', short(100 * min(par[0] + lv * par[1], par[2]))).format(f'{v:,.0f}')
    return t.replace('{0:P}', short(v * 100)) if ':P' in t else t.format(short(v))


for r in T['Shop']:
    top = r.get('MaxLevel', 0) or 1
    for lv in sorted({1, top}):
        t = card(r, lv)
        if '{' in t or re.search(r'\d{6}|\.\d\d\d', t): no('shop card', r['ID'], 'reads badly:', t)
        if '-v' in sys.argv: print(f"{r['ID']:3} level {lv:2}: {t}")

# ---- goals that can be reached
for r in T['Achievement']:
    if len(r['AchLevel']) != len(r['Reward']) or len(r['AchLevel']) < r.get('MaxLevel', 0): no('achievement', r['ID'], 'levels and rewards differ in number')
    if r['AchLevel'] != sorted(set(r['AchLevel'])): no('achievement', r['ID'], 'does not climb')
last = 0, 0
for r in sorted(T['StartDash'], key=lambda r: r['MapID']):          # fetched in the order of the file
    if (r['MapID'], r['Stage']) <= last: no('start dash', r['ID'], 'does not climb')
    last = (r['MapID'], r['Stage'])
for r in T['DailyQuestBoard']:
    if len(set(r['QuestList'])) < len(r['QuestList']): no('board', r['Index'], 'asks the same twice')
for lv in range(1, 11):
    if not any(r['ReqLevelMin'] <= lv <= r['ReqLevelMax'] for r in T['DailyQuestBoard']): no('no quest board for party level', lv)
for r in T['LuckyCoin']:
    for c in 'PassiveRateFirst', 'PassiveRateRetry':
        if len(r[c]) != len(r['PassiveID']) or sum(r[c]) != 10000: no('lucky coin', r['Index'], c, 'adds up to', sum(r[c]))
print(bad, 'faults'); sys.exit(bad > 0)
