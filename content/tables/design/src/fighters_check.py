#!/usr/bin/env python3
"""Do the fighters' tables mean what the battle reads? References that lie in vectors, animations and their events, pictures and sounds,
prices of every level, numbers in every description, both languages; and does every kind of thing occur at least once?"""
import json, pathlib, re, sys
import fighters_stage, fighters_heroes
here = pathlib.Path(__file__).resolve().parent
art = (pathlib.Path(__file__).resolve().parents[3] / 'art')
def rows(n):
    f = here.parents[1] / f'{n}.json'
    return json.loads(f.read_text())['Rows'] if f.exists() else []
def by(n, k): return {r[k]: r for r in rows(n)}
bad = []
def want(ok, *what):
    if not ok: bad.append(' '.join(map(str, what)))
A, B, D, P, M, E = rows('Active'), rows('Buff'), rows('Dispell'), by('Projectile', 'Idx'), by('Monster', 'ID'), by('Effects', 'Idx')
ani, move, ladder, sounds, chars = by('Ani', 'Idx'), by('SkillMove', 'Index'), by('SkillLvUp', 'Level'), rows('Sound'), by('Character', 'ID')
groups, off = {}, {}
for b in B: groups.setdefault(b['Index'], []).append(b)
for d in D: off.setdefault(d['GroupID'], []).append(d)
unit = lambda i: chars.get(i) or M.get(i)

# ---- animations: name -> number of blows
blows = {}
for who, names, sec, loop, pose, ev in fighters_stage.ANIMATIONS:
    for n in names.split(): blows[n] = max(blows.get(n, 0), len(re.findall(r' hit\b', ev)))
for i, a in ani.items():
    names = [a.get(c) for c in ('Idle', 'Run', 'Damaged', 'Die', 'Die2', 'Back', 'Yattack', 'Stun', 'Dance')] + a.get('Skills', []) + a.get('Casts', []) + a.get('Loops', [])
    for n in names: want(not n or n in blows, 'Ani', i, 'no animation', n)

for s in A:
    i, t, ev, u = s['ID'], s['Type'], s['KeyEvent'], unit(s['CharIdx'])
    want(u, i, 'belongs to nobody'); a = ani[u['Ani']]; name = a['Skills'][s['SeqNo'] - 1] if len(a['Skills']) >= s['SeqNo'] else None
    want(name, i, 'has no animation')
    if t in (1, 2, 4): want(blows.get(name, 0) == len(ev) or ev == [0], i, s.get('Name'), name, 'has', blows.get(name), 'blows, wants', len(ev))
    if t == 2: [want(int(e) in P, i, 'throws', e) for e in ev]
    if t == 3: want(int(ev[0]) in M and s.get('MultiSummon'), i, 'calls', ev)
    if t in (4, 6): want(len(a.get('Casts', [])) >= s['SeqNo'] and a['Casts'][s['SeqNo'] - 1], i, 'needs a cast')
    if t == 7: want(int(ev[0]) in move and a['Loops'][s['SeqNo'] - 1], i, 'runs nowhere')
    if s.get('Buff') == 2: want(int(s['BuffPar'][0]) in groups, i, 'buff', s['BuffPar'])
    if s.get('Dispell'): want(s['Dispell'] in off, i, 'dispel')
    want(not s.get('DamagedEffect') or s['DamagedEffect'] in E, i, 'effect')
for i, p in P.items():
    if p.get('Buff') == 2: want(int(p['BuffPar'][0]) in groups, 'shot', i, 'buff')
    want(not p.get('Dispell') or p['Dispell'] in off, 'shot', i, 'dispel')
    for c in ('DamagedEffect', 'AttackEffect'): want(not p.get(c) or p[c] in E, 'shot', i, c)
    if p['Type'] in (2, 5) or p.get('Pass'): want(p['Parameter'][0] > 0, 'shot', i, 'goes nowhere')
for u in list(chars.values()) + list(M.values()):
    have = {s['SeqNo'] for s in A if s['CharIdx'] == u['ID']}
    for q in u.get('SkillSeq', []) + [u.get(c, 0) for c in ('BeginSkill', 'MineSkill', 'RageSkill')]: want(not q or q in have, u['ID'], 'lacks skill', q)

# ---- a mythic weapon never makes a skill worse: its skill begins at least where the plain one ends
def force(s, L):
    """Its blow, or what it blesses with, at a level."""
    if s['Type'] == 7: r = move[int(s['KeyEvent'][0])]; return r['EndAtkRatio'] + L * r['EndAtkRatioPerLevel']
    if s['Type'] == 5: b = groups[int(s['BuffPar'][0])][0]; return b['ApplyValue'] + (L - 1) * b.get('ApplyLevel', 0)
    return (P[int(s['KeyEvent'][0])]['AtkRate'] if s['Type'] == 2 else s['KeyEvent'][0]) * (1 + L * s['ValueLevel'])
skill = {s['ID']: s for s in A}
for r in rows('MythArmsSkill'):
    plain, mythic = skill[r['ActiveIDBefore']], skill[r['ActiveIDAfter']]
    want(force(mythic, 1) >= force(plain, plain['MaxLevel']), mythic['Name'], 'is weaker than', plain['Name'])

# ---- prices of every level, and the numbers in the texts
for t, start in (('Active', 1), ('Passive', 0), ('Standby', 0)):
    for s in rows(t):
        if t == 'Active' and (s['CharIdx'] not in chars or s.get('IsKarmaSkill')): continue
        begin = s.get('StartGrade', 0); begin = 0 if t == 'Passive' and begin == -1 else begin
        for lv in range(s['MaxLevel'] - begin):
            k = lv + s.get('StartPrice', 0)
            want(max(k, start) in ladder and s['PriceGroup'] <= len(ladder[max(k, start)]['Cost']), t, s.get('ID', s.get('Index')), 'level', lv, 'has no price')
def shown(s, key, n, i, L):
    """The number the skill card writes for one placeholder."""
    p, vl, t = L - 1, s.get('ValueLevel', 0), s['Type']
    key, _, arg = key.partition('.')
    if arg == 'Len': return sum(e > 0 for e in s['KeyEvent'])
    if key == 'KeyEvent':
        v = s['KeyEvent'][int(arg)]
        if t == 2: v = P[int(v)]['AtkRate']
        return ((p * vl + 1) if t == 3 else (v + p * vl) if t == 5 else v * (p * vl + 1)) * 100
    if key == 'Apply_Value':
        g = groups[int((P[int(s['KeyEvent'][0])] if t == 2 else s)['BuffPar'][0])][i if t == 2 else 0]
        a = g.get('ApplyValue', 0) + p * g.get('ApplyLevel', 0)
        return a * 100 - 100 if g.get('ApplyCalc') in (1, 3) else a
    if key == 'Apply_Time':
        g = groups[int(s['BuffPar'][0])][0]; return g['ApplyTime'] if t == 5 else 0
    if key in ('SkillMove_Hit', 'SkillMove_End'):
        m, w = move[int(s['KeyEvent'][0])], key[10:]; return (m[w + 'AtkRatio'] + L * m.get(w + 'AtkRatioPerLevel', 0)) * 100
    if key == 'DispellRate': d = off[s['Dispell']][int(arg)]; return 100 if d['RateDefault'] < 0 else (d['RateDefault'] + (L // d['RatebonusTerm'] if d.get('RatebonusTerm') else 0) * d.get('RateBonus', 0)) * .01
    if key == 'Parameter': return (s['Parameter'][int(arg)] + L * vl) * 100
    return 0
WORDS = {50: 'half', 33: 'a third', 30: 'three in ten', 25: 'quarter', 20: 'a fifth', 10: 'a tenth'}
def growing(s):
    """The first per cents of what a skill leaves on people, where they grow with its level."""
    t, ev = s['Type'], s['KeyEvent']
    left = [s] if s.get('Buff') == 2 else [P[int(e)] for e in ev if P[int(e)].get('Buff') == 2] if t == 2 else []
    for b in (b for x in left for b in groups[int(x['BuffPar'][0])]):
        if b.get('ApplyLevel'): yield round(abs(b['ApplyValue'] - (b['ApplyCalc'] == 1)) * 100)
        if b.get('RateLevel', 0) > 0: yield b['RateDefault'] // 100
cards = {}
for s in A:
    if s['CharIdx'] not in chars: continue
    text = s['Description']
    for n in growing(s):
        if f'{n}%' in text or WORDS.get(n, '%%') in text: want('at least' in text, s['ID'], s['Name'], 'says', n, 'per cent at every level')
    for i, m in enumerate(re.findall(r'{[^}]*}', text)):
        v = shown(s, m[2:-1], None, i, 1)
        want(v >= 1, s['ID'], s['Name'], 'shows', v, 'for', m)
        text = text.replace(m, f'{v:.0f}')
    cards[s['ID']] = text
for l in (here.parent / 'texts-fighters.tsv').read_text().splitlines()[1:]:
    k, en, ko = l.split('\t')
    want(re.search('[가-힣]', ko), k, 'is not Korean:', ko)
    want(sorted(set(re.findall(r'{[^}]*}', en))) == sorted(set(re.findall(r'{[^}]*}', ko))), k, 'placeholders differ')

# ---- pictures and sounds
have = {p.stem for d in ('skills', 'icons', 'fx', 'pets') for p in (art / d).glob('*.*')}
clips = {p.stem for p in (art.parent / 'sounds').glob('*.ogg')}
for t in ('Active', 'Passive', 'Standby'):
    for s in rows(t): want(not s.get('SkillIcon') or s['SkillIcon'] in have, t, s.get('ID'), 'no picture', s.get('SkillIcon'))
for b in B: want(not b.get('Icon') or b['Icon'] in have, 'buff icon', b.get('Icon')); want(not b.get('Effect') or b['Effect'] in E, 'buff', b['SeqNo'], 'effect')
for e in E.values(): want(e['Prefab'].split('/')[-1] in have, 'effect', e['Idx'], e['Prefab'])
missing = sorted({s['Resource'].split('/')[-1] for s in sounds} - clips)
made = {'frog', 'great_arrow', 'flower_pot', 'light_drop', 'stork_bundle'}
for p in P.values(): want(p['Prefab'].split('/')[-1] in have | made, 'projectile', p['Prefab'])
for i in list(range(10001, 10043)) + [20018]: want(any(s['Idx'] == i for s in sounds), 'sound', i)
for i in (803, 6026, *range(8003, 8012), 8043, 8112, 8113, 8114, 9108, 9109, *range(500001, 500007)): want(i in E, 'effect', i)

# ---- every kind at least once
def kinds(what, got, wanted): want(not set(wanted) - set(got), what, 'never occurs:', sorted(set(wanted) - set(got)))
col = lambda t, c: {r.get(c, 0) for r in t}
kinds('skill type', col(A, 'Type'), range(1, 9)); kinds('skill range', col(A, 'RangeType'), (1, 2, 3)); kinds('side effect', col(A, 'Buff') | col(P.values(), 'Buff'), range(5))
kinds('damage type', col(A, 'Property'), (1, 2, 10, 11, 12)); kinds('air or ground', col(A, 'AirGround'), (1, 2, 3)); kinds('farthest target', col(A, 'TargetDistOrder'), (0, 2)); kinds('bonus stat', col(A, 'ValueBonusStatCalcType'), (0, 1, 2))
kinds('mythic skill', col(A, 'IsKarmaSkill'), (0, 1)); kinds('preferred targets', {bool(s.get('Target')) for s in A}, (0, 1)); kinds('forbidden modes', {bool(s.get('UnableMod')) for s in A}, (0, 1))
kinds('flight', col(P.values(), 'Type'), range(1, 8)); kinds('piercing', {(p['Type'], p.get('Pass', 0)) for p in P.values()}, ((3, 0), (3, 1), (2, 1))); kinds('shot range', col(P.values(), 'RangeType'), (1, 2, 3)); kinds('shot side effect', col(P.values(), 'Buff'), (0, 1, 2, 3)); kinds('shot dispel', {bool(p.get('Dispell')) for p in P.values()}, (0, 1))
kinds('buff type', col(B, 'Type'), range(1, 6)); kinds('buff moment', col(B, 'When'), (0, 1, 3, 4)); kinds('buff target', col(B, 'Target'), (1, 2, 4)); kinds('buff sum', col(B, 'ApplyCalc'), (0, 1, 2)); kinds('immunity', col(B, 'Immune'), (0, 1, 2, 9, 10, 11, 12)); kinds('trigger', col(B, 'Trigger'), (0, 1, 2))
kinds('buff bonus', col(B, 'ValueBonusStatCalcType'), (0, 1, 2)); kinds('buff end', {b['ApplyTime'] if b['ApplyTime'] < 0 else 1 for b in B}, (-2, -1, 1)); kinds('overlap', col(B, 'Overlap'), (0, 1)); kinds('chance', {b['RateDefault'] >= 0 for b in B}, (0, 1)); kinds('longer', {bool(b.get('ApplyTimeBonus')) for b in B}, (0, 1)); kinds('period', {bool(b.get('Period')) for b in B}, (0, 1)); kinds('buff of one mode', {bool(b.get('GameMode')) for b in B}, (0, 1))
kinds('dispel moment', col(D, 'When'), (1, 3, 4)); kinds('dispel target', col(D, 'Target'), (1, 2, 4)); kinds('dispel what', col(D, 'DispelledMain'), (0, 1, 2, 9)); kinds('dispel detail', {bool(d.get('DispelledDetail')) for d in D}, (0, 1)); kinds('dodgeable', col(D, 'Dodgeable'), (0, 1))
kinds('stand-by', col(rows('Standby'), 'Type'), (1, 2, 3)); kinds('dash pivot', col(move.values(), 'Pivot'), (0, 1)); kinds('effect place', col(E.values(), 'IsChild'), (0, 1, 2, 3)); kinds('passive target', col(rows('Passive'), 'Target'), (1, 2, 3)); kinds('seal passive', col(rows('Passive'), 'Category'), (0, 1))
kinds('costume sale', col(rows('Costume'), 'Saleperiod'), (1, 2)); kinds('costume use', col(rows('Costume'), 'UseperiodType'), (0, 1)); kinds('seal condition', col(rows('CharSeal'), 'ReqCheckData'), (0, 1, 2))

# ---- what others count on and what I count on
for kind, t in ((1, 'Tutorial'), (2, 'Achievement')):
    if rows(t):
        known = {r.get('Index' if kind == 1 else 'ID') for r in rows(t)}
        for s in rows('CharSeal'): want(s.get('ReqCheckData') != kind or s['ReqDataID'] in known, 'profile picture', s['SealName'], 'waits for', t, s.get('ReqDataID'))
modes = {b['Index'] for b in B}
for t, c in (('CavelLevelInfo', 'MobBuffID'), ('CaveBuffInfo', 'BuffID'), ('MineLevelInfo', 'MobBuff')):
    for r in rows(t):
        for v in r[c] if isinstance(r.get(c), list) else [r.get(c, 0)]: want(not v or v in modes, t, 'wants buff', v)

if '-v' in sys.argv:
    for i, t in cards.items(): print(i, t)
print(*bad[:60], sep='\n'); print(len(bad), 'faults;', 'clips not there yet:' if missing else 'all clips there', *missing)
sys.exit(bool(bad))
