#!/usr/bin/env python3
"""Writes the tables of the road into content/tables (one row a line) and their texts into ../texts-road.tsv.

Needs Character, Active, Projectile, Buff and SkillMove there: every stage's monster level is found by fighting it (road_fight.py).
"""
import json
import road_curves as c, road_monsters, road_stages, road_story as story
from road_const import CONST
from road_fight import Field, JOIN, PARTY, TABLES, fight
from road_world import PLANETS, PLANET_BOSSES, all_monsters

texts = []                                  # (key, English, Korean); a key Table.Row.Column replaces that cell in the Korean tables


def write(name, rows):
    (TABLES / f"{name}.json").write_text('{"Rows":[\n' + ",\n".join(json.dumps(r, ensure_ascii=False) for r in rows) + "\n]}\n")


def text(table, key, column, pair):
    texts.append((f"{table}.{key}.{column}", *pair))
    return pair[0]


def level_plus(field, stage, design, needed, ids):
    """The monster level, minus the stage number, at which these heroes win with level `needed` and lose above."""
    low, high = 1, 10 * stage + 90
    while low < high:
        mid = (low + high + 1) // 2
        won, _t, _h = fight(field.heroes(ids, lambda i: c.HERO_GROWTH ** (needed - 1)), field.monsters(design, mid))
        low, high = (mid, high) if won else (low, mid - 1)
    return low - stage


def stage_rows(field, line_ups, needed, ids, backdrop, key=lambda s: s):
    """line_ups: stage -> (ID, POS); needed, ids, backdrop and key are asked for every stage -> rows of LevelDesign and of StageData"""
    design = [dict(LevelID=key(s), ID=who, POS=pos) for s, (who, pos) in line_ups.items()]
    data = [dict(Stage=s, LevelID=d["LevelID"], LevelPlus=level_plus(field, s, d, needed(s), ids(s)), MapID=backdrop(s)) for s, d in zip(line_ups, design)]
    return design, data


def party(stage):
    """Who walks with a new player by then."""
    return [i for i in PARTY if JOIN[i] < stage]


class Scenes:
    """Collects what is said: a scene becomes a DialogueID and its lines."""
    def __init__(self):
        self.rows = []

    def add(self, number, lines):
        free = 0
        for n, (second, who, en, ko) in enumerate(lines, 1):
            second = max(second, free)  # a bubble that opens beside another is lifted far above its speaker
            free = second + 3
            idx = number * 10 + n
            r = dict(Idx=idx, DialogueID=number, Time=second)
            r.update(dict(CharacterID=who) if who < 2000 or who == 3001 else dict(MonsterID=who, MonsterNumber=1))
            self.rows.append(dict(r, Dialogue=text("Dialogue", idx, "Dialogue", (en, ko))))
        return number


def reward_rows(scenes):
    out = []
    events = {(1, s, n): e for (s, n), e in story.ROAD.items()} | story.PLANET
    for number, ((m, s, n), e) in enumerate(events.items(), 1):
        r = dict(ID=m * 1000000 + s * 100 + n + 1, MapID=m, Stage=s, BoxID=e.get("box", 0), Reborn=n, ImageID=e.get("image", 0))
        out.append(dict(r, DialogueID=scenes.add(number, e["say"]) if "say" in e else 0))
    return out


# Boxes that return every run: (map, first, last, every, box, runs a day). Wood, copper, silver, gold; planets are richer in one of them
BOXES = [(1, 3, 1000, 20, 101, 4), (1, 10, 1000, 50, 102, 4), (1, 50, 1000, 150, 103, 4), (1, 100, 1000, 300, 104, 2),
         (2, 5, 150, 10, 101, 3), (2, 8, 150, 10, 102, 3), (3, 5, 150, 10, 102, 3), (3, 28, 150, 30, 103, 3), (4, 5, 150, 10, 102, 3), (4, 48, 150, 50, 104, 3)]
# StageBG: id -> backdrop (files of art/set/places); 11 and up are asked for by the client's modes
BACKDROPS = {1: "lanternvale", 2: "mothwood", 3: "clockmarsh", 4: "paperpeaks", 5: "curtaincity", 6: "coralmoon", 7: "copperstar", 8: "teacupice",
             11: "duelstage", 12: "dungeon", 13: "dungeon", 14: "mine", 15: "tower", 22: "raidarena", 23: "tower", 24: "mine", 25: "raidarena", 26: "cave"}
# ContentPrice: kind -> (Max, RecoverType, RecoverTime, InitTime, Price, PriceInc, PriceMax, BuyMax); type 2 refills at InitTime o'clock
PRICES = {1: (5, 2, 0, 0, 20, 10, 100, 10),      # dungeon keys
          2: (5, 0, 3600, 0, 20, 10, 100, 10),   # duel tickets
          3: (1, 2, 0, 0, 50, 50, 200, 4),       # weapon transcendence
          4: (0, 2, 0, 0, 20, 20, 100, 10),      # ... another list of weapons
          5: (1, 2, 0, 0, 30, 0, 30, 1),         # sleep
          6: (3, 2, 0, 0, 30, 30, 150, 3),       # raid
          7: (0, 2, 0, 0, 10, 10, 50, 5),        # attendance, rolled again: everybody, newcomers, those who return
          9: (0, 2, 0, 0, 10, 10, 50, 5), 10: (0, 2, 0, 0, 10, 10, 50, 5),
          8: (3, 0, 7200, 0, 30, 20, 150, 5),    # map fuel
          11: (3, 2, 0, 0, 20, 20, 100, 5),      # mission resets
          12: (2, 2, 0, 0, 40, 20, 120, 3), 13: (2, 2, 0, 0, 30, 30, 150, 3),   # mine tickets, mine revivals
          14: (2, 2, 0, 0, 40, 20, 120, 3)}      # cave tickets


def main():
    monsters = road_monsters.rows()
    write("Monster", monsters)
    for i, m in sorted(all_monsters().items()):
        text("Monster", i, "Name", m["names"])
    spots = [dict(Idx=i, Group=g, Pos=p, PosX=x, PosY=y, PosZ=z) for i, (g, p, x, y, z) in sorted(road_stages.SPOTS.items())]
    write("Spwan", spots)
    field = Field(monsters, spots)

    # ---- the story road
    road = road_stages.story()
    region = {key: n for n, (key, _last) in enumerate(c.REGIONS, 1)}
    design, data = stage_rows(field, {s: v[1:] for s, v in road.items()}, c.needed_level, party,
                              lambda s: road_stages.backdrop(s, region[road[s][0]]))
    write("LevelDesign_1", design + [dict(LevelID=k, ID=i, POS=p) for k, (i, p) in road_stages.dungeon().items()])
    write("StageData_1", data)
    health, rows = 0, []
    for s in road:                          # the health a party has that can win the stage: how far it gets while the phone sleeps
        total = sum(field.hero[i]["HP"] for i in party(s)) * c.HERO_GROWTH ** (c.needed_level(s) - 1)
        health = max(health, c.nice(total * c.HP_COMPARE, 4))
        rows.append(dict(Idx=s, TotalHp=str(health)))
    write("StageHp", rows)

    # ---- planets: short and steep. Map 2 has LevelDesign_2; maps 3 and 4 share LevelDesign_3
    designs = {2: [], 3: []}
    for m, p in PLANETS.items():
        bosses = [i for i, b in PLANET_BOSSES.items() if b[0] == m]
        d, data = stage_rows(field, road_stages.planet(m, c.PLANET_STAGES, bosses), lambda s: c.needed_level(int(s * c.PLANET_STEP) + 1),
                             lambda s: PARTY, lambda s: m + 4, lambda s: m * 1000 + s)
        designs[p["LevelDesign"]] += d
        write(f"StageData_{m}", data)
    write("LevelDesign_2", designs[2])
    write("LevelDesign_3", designs[3])

    # ---- what is said, shown and found
    scenes = Scenes()
    write("MapReward", reward_rows(scenes))
    talk = [scenes.add(1000 + n, lines) for n, lines in enumerate(story.SMALL_TALK, 1)]
    write("Dialogue", scenes.rows)
    write("RandDialogue", [dict(Idx=n, DialogueID=d) for n, d in enumerate(talk, 1)])
    write("StillImage", [dict(Idx=i, ImageID=i, ResourceName=f, PrefabPath=f"UI/Still/{f}", Sustain=t, Clickable=1) for i, (f, t, _what) in story.STILLS.items()])
    write("MapReward2", [dict(ID=n, MapID=m, StageMin=a, StageMax=b, EverynStage=e, RewardBoxID=[box], RewardRatio=[10000], DayRebornLimit=day)
                         for n, (m, a, b, e, box, day) in enumerate(BOXES, 1)])

    # ---- maps
    open_at = {1: (1, 0, 0), 2: (3, 1, 1), 3: (5, 1, 5), 4: (7, 1, 10)}           # party level, map whose returns count, how many
    rows = []
    for m, t in story.MAPS.items():
        lv, ret_map, returns = open_at[m]
        r = dict(MapID=m, ContentsType=1, Name=text("MapData", m, "Name", t["name"]), Desc=text("MapData", m, "Desc", t["desc"]), Sleepable=1, Reservable=1,
                 EXPCouponAble=1, Jumpable=int(m == 1), WarpLenShare=int(m == 1), SoulFormula=int(m > 1), EnterCost=int(m > 1), Order=m, ReqPartyLv=lv)
        r.update(ReqRebornMap=ret_map, ReqRebornCount=returns) if returns else None
        r.update(LoadLevelDesign=str(PLANETS[m]["LevelDesign"]) if m > 1 else "1", MinStageForReborn=c.RETURN_STAGE if m == 1 else 30,
                 MobInfoDesc=text("MapData", m, "MobInfoDesc", t["mobs"]), RewardDesc=text("MapData", m, "RewardDesc", t["drop"]), SuitableCharID=story.SUITABLE[m])
        rows.append(r)
    write("MapData", rows)
    write("Planet", [dict(Index=m, RequiredGachaWorldLevel=need) for m, need in ((2, 5), (3, 15), (4, 30))])
    write("StageBG", [dict(MapID=i, MapPrefab=name) for i, name in BACKDROPS.items()])
    write("StageRanking", [dict(Index=n, RankMin=a, RankMax=b, RankIcon=f"medal_stage_0{n}") for n, (a, b) in enumerate([(1, 1), (2, 2), (3, 3), (4, 10), (11, 100)], 1)])

    # ---- money
    write("QuestRef", [dict(Lvl=l, QuestCost=str(c.level_cost(l)), LvlUpCost=str(c.level_cost(l)), QuestReward=str(c.quest_reward(l)), CoolTime=c.QUEST_COOL)
                       for l in range(1, c.QUEST_ROWS + 1)])
    write("Reborn", [dict(Grade=g, Cost=str(c.grade_cost(g)), TransSeal=c.grade_seals(g), KarmaInitPrice=min(300, 10 * g)) for g in range(1, c.GRADES + 1)])
    write("ContentPrice", [dict(Index=i, Max=p[0], RecoverType=p[1], RecoverTime=p[2], InitTime=p[3], PriceType=2, Price=p[4], PriceInc=p[5], PriceMax=p[6], BuyMax=p[7])
                           for i, p in sorted(PRICES.items())])
    write("CONST", [dict(Const=k, Value=v) for k, v in sorted(CONST.items(), key=lambda kv: kv[0].lower())])

    # ---- loaded by the client, read by nothing: one row each, so that the table exists
    for name, row in {"LevelDesign": dict(LevelID=1), "StageData": dict(Stage=1), "StageReward": dict(ID=1), "StageReward2": dict(ID=1), "Quest": dict(ID=1),
                      "PlanetStageData": dict(ID=1), "PlanetLevelDesign": dict(LevelID=1), "PlanetStageReward": dict(ID=1), "PlanetStageReward2": dict(ID=1)}.items():
        write(name, [row])
    (TABLES / "design/texts-road.tsv").write_text("key\tEnglish\tKorean\n" + "".join("\t".join(t) + "\n" for t in texts))


if __name__ == "__main__":
    main()
