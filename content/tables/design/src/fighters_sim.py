#!/usr/bin/env python3
"""What a player feels: damage, healing and rage of every hero, and how far karma carries skills and passives. Prints the tables of notes-fighters.md."""
import json, pathlib
import fighters_stage
from fighters_heroes import STATS, ATK, HP, GROUP, UNIT, ME, PARTY
JUMP = 100404           # Tavikoo's, once a stage: no part of the rotation
here = pathlib.Path(__file__).resolve().parent
rows = lambda n: json.loads((here.parents[1] / f'{n}.json').read_text())['Rows']
A = {(s['CharIdx'], s['SeqNo']): s for s in rows('Active')}
P = {p['Idx']: p for p in rows('Projectile')}
move = {m['Index']: m for m in rows('SkillMove')}
ani, C, M = {a['Idx']: a for a in rows('Ani')}, {c['ID']: c for c in rows('Character')}, {m['ID']: m for m in rows('Monster')}
groups = {}
for b in rows('Buff'): groups.setdefault(b['Index'], []).append(b)
LONG = {n: sec for w, names, sec, *_ in fighters_stage.ANIMATIONS if w not in ('monster', 'boss') for n in names.split()}


def rate(s, level, crowd):
    """Attack multiples of one use, on `crowd` enemies standing close together."""
    grow, t = 1 + (level - 1) * s.get('ValueLevel', 0), s['Type']
    others = {1: 0, 2: s['Parameter'][0] * (crowd - 1), 3: crowd - 1}
    if t in (1, 4): return sum(s['KeyEvent']) * grow * (1 + others[s['RangeType']])
    if t == 2:
        sum_ = 0
        for e in s['KeyEvent']:
            p = P[int(e)]; through = p.get('Pass') or p['Type'] == 6
            sum_ += p['AtkRate'] * (crowd if through else 1 + others[p['RangeType']])
        return sum_ * grow
    if t == 7: m = move[int(s['KeyEvent'][0])]; return sum((m[w + 'AtkRatio'] + level * m.get(w + 'AtkRatioPerLevel', 0)) * crowd for w in ('Hit', 'End'))
    return 0


def length(hero, s):
    a, n = ani[hero], s['SeqNo'] - 1
    get = lambda c: a[c][n] if len(a.get(c, [])) > n else ''
    loops = a['LoopCount'][n] if len(a.get('LoopCount', [])) > n else 0
    return LONG.get(get('Skills'), .5) + LONG.get(get('Casts'), 0) + LONG.get(get('Loops'), 0) * loops


def heal(s):
    """Share of one hero's health that a use gives back (party skills: to each)."""
    if s.get('Buff') != 2: return 0
    g = [b for b in groups[int(s['BuffPar'][0])] if b.get('StatType') == HP and b.get('ApplyCalc') == 1 and b['ApplyTime'] < 5]
    return sum((b['ApplyValue'] - 1) for b in g) * sum(e > 0 for e in s['KeyEvent'])


def dps(hero, grade, crowd, level=1):
    """-> (damage a second in attack multiples, health share a second, how much harder it makes each friend hit)"""
    c = C[hero]; t = d = h = own = gift = 0
    for q in c['SkillSeq'] * 3:
        s = A[hero, q]
        if s.get('OpenGrade', 0) > grade or s['ID'] == JUMP: continue
        t += length(hero, s) + max(c['MaxATTDELAY'], c['ATTDELAY'])
        d += rate(s, level if q > 1 else 1, crowd); h += heal(s)
        if s['Type'] == 3: m = M[int(s['KeyEvent'][0])]; d += m['ATK'] / c['ATK'] / (m['ATTDELAY'] + .5) * min(s['Parameter'][0], 12)
        for b in groups[int(s['BuffPar'][0])] if s.get('Buff') == 2 else ():
            if b.get('StatType') == ATK and b.get('ApplyCalc') == 1 and b['Target'] in (ME, PARTY) and not b.get('GameMode'):
                v = (b['ApplyValue'] - 1) * b['ApplyTime']; own += v; gift += v * (b['Target'] == PARTY)
    return d / t * (1 + own / t), h / t, gift / t


def karma_plan():
    """40 % of all karma buys skills: two thirds for the heroes (cheapest step first), a third for Gribble's sacks (most gold for the karma first)."""
    ladder, grades = {r['Level']: r for r in rows('SkillLvUp')}, [int(r['Cost']) for r in sorted(rows('Reborn'), key=lambda r: r['Grade'])]
    passive, par = rows('Passive'), 1.3
    cost = lambda s, lv: ladder[max(1, lv + s.get('StartPrice', 0))]['Cost'][s['PriceGroup'] - 1]
    val = lambda p, n: 0 if n < 1 else p['Parameter'][0] * n ** par if p['Type'] in (1, 2, 3, 103) else p['Parameter'][0] + p['Parameter'][1] * (n - 1)
    print('\n| when | karma so far | heroes | grade | skill level | own attack | party attack | Gribble\'s gold |\n|---|---|---|---|---|---|---|---|')
    for when, karma, heroes in (('minute 45', 1_000, 5), ('day 1', 6_500, 5), ('day 3', 54_000, 7), ('day 30', 2_600_000, 10)):
        def grade(purse):
            g = 0
            for x in grades:
                if purse < x: break
                purse -= x; g += 1
            return g
        g, gg = grade(karma * .6 / (heroes + .5)), grade(karma * .3 / (heroes + .5))
        who = [1001, 1003, 1007, 1006, 1011, 1004, 1002, 1005, 1009, 1010][:heroes]
        owned = {}
        def buy(purse, shop, g, worth):
            for s in shop: owned[s['ID']] = int(not s.get('OpenGrade'))
            while True:
                can = []
                for s in shop:
                    lv, start = owned[s['ID']], s.get('StartGrade', 0)
                    if s.get('OpenGrade', 0) <= g and lv < s['MaxLevel'] - max(0, start) and (start == -1 or lv + start < g) and cost(s, lv) <= purse: can.append((cost(s, lv) / worth(s, lv), s['ID'], cost(s, lv)))
                if not can: return
                _, i, c = min(can); purse -= c; owned[i] += 1
        mine = [p for p in passive if p.get('CharIdx') in who and not p.get('Category')]
        act = [s for s in A.values() if s['CharIdx'] in who and not s.get('IsKarmaSkill') and s['SeqNo'] > 1]
        sacks = [p for p in passive if p.get('CharIdx') == 3001 and p['Type'] == 10]
        buy(karma * .4 * 2 / 3, act + mine, g, lambda s, lv: 1)
        buy(karma * .4 / 3, sacks, gg, lambda s, lv: val(s, lv + 1) - val(s, lv))
        own = sum(val(p, owned[p['ID']]) for p in mine if p['Type'] == ATK and p['Target'] == UNIT) / heroes
        all_ = sum(val(p, owned[p['ID']]) for p in mine if p['Type'] == ATK and p['Target'] == GROUP)
        seals = sum(val(p, max(1, (g - 9) * .7)) for p in passive if p.get('CharIdx') in who and p.get('Category') and p['Type'] == ATK) if g >= 10 else 0
        gold, lv = sum(val(p, owned[p['ID']]) for p in sacks), [owned[s['ID']] for s in act if s.get('OpenGrade', 0) <= g]
        print(f"| {when} | {karma:,} | {heroes} | {g} | {sum(lv) / len(lv):.1f} | +{own * 100:.0f} % | +{(all_ + seals) * 100:.0f} % | +{gold * 100:.0f} % |")


def main():
    print('| hero | 1 foe | 4 foes | grade 3 | grade 8 | gift | rage | heals/s |\n|---|---|---|---|---|---|---|---|')
    for h, st in STATS.items():
        c = C[h]; f = c['ATK'] * (1 + c['CRIT'] * (c['CPOW'] - 1))
        one, many, g3, g8 = dps(h, 0, 1), dps(h, 0, 4), dps(h, 3, 1, 3), dps(h, 8, 1, 8)
        r = A[h, 5]; rage = rate(r, 1, 4) / (length(h, r) + c['ATTDELAY']) * 2.1
        print(f"| {c['Name']} | {one[0] * f:.0f} | {many[0] * f:.0f} | x{g3[0] / one[0]:.2f} | x{g8[0] / one[0]:.2f} | {g8[2] * 400:.0f} % | x{rage / many[0]:.0f} | {one[1] * 100:.1f} % |")
    karma_plan()


if __name__ == '__main__':
    main()
