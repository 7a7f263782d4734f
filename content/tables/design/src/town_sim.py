#!/usr/bin/env python3
"""Counts what the tables of the town mean for a player. Prints the tables of notes-town.md.

  town_sim.py          minutes of every quest board, diamonds of a free player by day, what lanterns cost and give back, how long a duel lasts
"""
import json, pathlib, sys
here = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(here))
import town_goals as goals
load = lambda n: json.loads((here.parents[1] / f'{n}.json').read_text())['Rows']
# ROAD's timetable (notes-road.md): day -> party level with which the day starts, and best stage in the evening; a day is two hours of play, the rest offline
PARTY = {1: 1, 2: 4, 4: 5, 7: 6, 14: 7, 30: 9, 60: 10}
BEST = {1: 319, 3: 449, 7: 559, 14: 649, 30: 819, 60: 909}
STAGES_AN_HOUR, HOURS = 380, 2
GLANCE = .3                                                      # minutes to find the right screen and take the reward


def party(day): return max(v for d, v in PARTY.items() if d <= day)


def diamonds_in(box, boxes, n=1):
    """Free diamonds a box holds for certain, boxes inside counted, too."""
    return sum(n * (diamonds_in(r['Rarity'], boxes, r['RewardCountMin']) if r['EventType'] == 99 else r['RewardCountMin'])
               for r in boxes.get(box, []) if r['Ratio'] >= 10000 and r['EventType'] in (4, 40, 99))


def boards():
    quests = {r['Index']: r for r in load('DailyQuest')}
    print('\nquest boards: minutes for the goal of the last line, quickest first')
    for b in load('DailyQuestBoard'):
        rows = [quests[i] for i in b['QuestList']]
        need = next(r['ReqValue'] for r in rows if r['Type'] == 99)
        each = sorted(GLANCE + goals.MINUTES[r['Type']] * r['ReqValue'] for r in rows if r['Type'] != 99)
        print(f"  party {b['ReqLevelMin']}-{b['ReqLevelMax']}: {need} of {len(each)} quests, {sum(each[:need]):.1f} min; everything {sum(each):.1f} min")


def achieved(day):
    """Diamonds of achievements a steady player has by then, counting what two hours a day bring by themselves."""
    stages = STAGES_AN_HOUR * HOURS * day
    done = {(1, 2): stages / 5, (1, 3): stages / 10, (2, 1): stages, (2, 2): day * 1, (3, 0): day * 5, (4, 0): day * 20}
    total = 0
    for r in load('Achievement'):
        if r['RewardType'] != 40 or r['Type'] == 9: continue
        if r['Type'] == 6: value = {1: 2, 3: 6, 7: 10, 14: 15, 30: 22, 60: 30}.get(day, 2) if r['Type2'] in (1001, 1003, 1007, 1006, 1011) else 0
        else: value = done.get((r['Type'], r.get('Type2', 0)), 0) if r.get('MapID', 0) < 2 else 0
        total += sum(g for goal, g in zip(r['AchLevel'], r['Reward']) if goal <= value)
    return total


def purse():
    boxes = {}
    for r in load('ArmsBox'):
        if r.get('BoxLv', 1) == 1: boxes.setdefault(r['BoxID'], []).append({'EventType': 0, 'Ratio': 0, 'Rarity': 0, 'RewardCountMin': 0, **r})
    const = {r['Const']: r.get('Value', 0) for r in load('CONST')}
    quests = {r['Index']: r for r in load('DailyQuest')}
    def board(day):
        fits = [b for b in load('DailyQuestBoard') if b['ReqLevelMin'] <= party(day) <= b['ReqLevelMax']]
        return sum(sum(diamonds_in(quests[i]['RewardBoxID'], boxes, quests[i]['RewardBoxCount']) for i in b['QuestList']) for b in fits) / len(fits)
    lessons = lambda day: sum(diamonds_in(r['Reward'], boxes) for r in load('Tutorial') if r['MapID'] == 1 and r['RewardConditionStage'] <= BEST[day] and r.get('RewardConditionReborn', 0) <= day * 5)
    dash = lambda day: sum(diamonds_in(r['BoxID'], boxes) for r in load('StartDash') if r['MapID'] == 1 and r['Stage'] <= BEST[day])
    print('\ndiamonds of a player who pays nothing and watches no film: a day | so far (quests, bonus boxes at 3/4 of the limit, lessons, start dash, achievements)')
    so_far, last = 0.0, 0
    for day in BEST:
        daily = sum(board(d) + .75 * const['STAGE_BOX_CASH_LIMIT'] for d in range(last + 1, day + 1))
        so_far += daily; last = day
        print(f'  day {day:3}: {board(day) + .75 * const["STAGE_BOX_CASH_LIMIT"]:4.0f} | {so_far + lessons(day) + dash(day) + achieved(day):6.0f}   = {so_far:.0f} daily + {lessons(day)} lessons + {dash(day)} dash + {achieved(day)} achievements')


def lanterns():
    rows = [r for r in load('Shop') if r['ID'] <= 8]
    price = lambda r, l: min(r['PriceInit'] + l * r['PriceInc'], r['MaxPrice'])
    print('\nlanterns, all eight to level: ' + ', '.join(f'{n}: {sum(price(r, l) for r in rows for l in range(n))}' for n in (2, 4, 8, 10, 20)) + ' diamonds')
    d = next(r for r in rows if r['Type'] == 5)
    print('dancing lantern pays itself back after ' + ', '.join(f'{price(d, l) / d["RewardInc"][0]:.0f} days (level {l + 1})' for l in (0, 4, 9, 19)))


def duels():
    import road_fight as f
    field = f.Field(f.load('Monster'), f.load('Spwan'))
    print('\na duel of the same five heroes against each other, seconds, by league (haste: what weapons and passives have added by then)')
    grades = {1: 4, 2: 6, 3: 8, 4: 10, 5: 14, 6: 20, 7: 24, 8: 30}
    out = []
    for r in load('AccountLv'):
        if not r.get('PvPLeague'): continue
        league, haste = r['PvPLeague'], r['PvPLeague'] * .12
        sides = []
        for mirror in (1, -1):
            side = field.heroes(f.PARTY, lambda i: 1.0, lambda i: grades[league], 1 + .1 * league)
            for u in side:
                u.x *= mirror; u.hp *= r['PvPHPadjust']; u.full = u.hp; u.delay /= 1 + haste
            sides.append(side)
        won, t, _left = f.fight(*sides, limit=120)
        out.append(f'{league}: {t:.0f}')
    print('  ' + ', '.join(out))


if __name__ == '__main__':
    boards(); purse(); lanterns(); duels()
