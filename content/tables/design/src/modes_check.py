#!/usr/bin/env python3
"""What the reference check cannot see: the rules that the readers of the modes' tables rely on. One line for every fault; silence is good news."""
import collections, pathlib, re
from modes_lib import DATA, load
ART = pathlib.Path(__file__).resolve().parents[3] / "art"
faults = 0


def want(truth, *what):
    global faults
    if not truth:
        faults += 1
        print(*what)


class Tables(dict):
    def __missing__(self, name):
        self[name] = load(name)
        return self[name]


T = Tables()
K = {r["Const"]: r["Value"] for r in T["CONST"]}


def groups(table, column, rows=None):
    out = collections.defaultdict(list)
    for r in rows if rows is not None else T[table]:
        out[r.get(column, 0)].append(r)
    return out


def each(value): return value if isinstance(value, list) else [value]


# ---------------------------------------------------------------- ids that refs-*.txt has no line for
boxes, buffs = {r["BoxID"] for r in T["ArmsBoxDesc"]}, {r["Index"] for r in T["Buff"]}
FREE = {"MineRewardData": ("RewardType", "RewardBoxID"), "MissionReward": ("RewardType", "RewardValue"), "CapsuleAttend": ("EventType", "ClassType")}      # boxes only in rows of kind 99
for table, (kind, column) in FREE.items():
    for r in T[table]:
        want(r[kind] != 99 or all(b in boxes for b in each(r[column])), table, r, "names an unknown box")
for r in T["CompetitionReward"]:
    want(all(k != 99 or b in boxes for k, b in zip(r["RewradType"], r["RewardID"])), "CompetitionReward", r, "names an unknown box")
for table, *columns in (("CaveShop", "BoxID"), ("CaveRank", "RewardBoxID"), ("CaveEvent", "ClearReward"), ("Guild_Raid", "BattleRewardBox", "ClearRewardBox"), ("RaidReward", "RewardBox"), ("PvPReward", "RewardBox"),
                        ("Explore", "RewardBox"), ("SleepRewardBox", "RewardID"), ("DungeonData", "FinalRewardBoxID")):
    for r in T[table]:
        want(all(b in boxes or b == 0 for c in columns for b in each(r.get(c, 0))), table, r, "names an unknown box")
for table, *columns in (("MineLevelInfo", "MobBuff"), ("CavelLevelInfo", "MobBuffID"), ("CaveBuffInfo", "BuffID"), ("Guild_Raid", "TeamBuff", "TeamBuff2")):
    for r in T[table]:
        want(all(b in buffs or b == 0 for c in columns for b in each(r.get(c, 0))), table, r, "names an unknown buff")

# ---------------------------------------------------------------- the mine
info, mobs = T["MineLevelInfo"], groups("MineLevelData", "LevelID")
pool = groups("MineLevelInfo", "LevelGroupID", [r for r in info if not r["IsBonusLevel"]])
want([r["Idx"] for r in T["Mine"]] == list(range(1, int(K["Mine_MaxWave"]) + 1)), "Mine: waves 1 to Mine_MaxWave, without a gap")
for r in T["Mine"]:
    want(pool[r["LevelID"]] if r["IsRandomLevel"] else any(i["Idx"] == r["LevelID"] for i in info), "Mine wave", r["Idx"], "has nobody in it")
    want(int(r["GetGold"]) > 0, "Mine wave", r["Idx"], "pays nothing")
want(any(r["IsBonusLevel"] for r in info), "MineLevelInfo: no bonus wave to roll in")
for r in info:
    want(mobs[r["LevelID"]], "MineLevelInfo", r["Idx"], "has no monsters")
    want(all(m["Timeline"] < K["Mine_WaveLimitTime"] for m in mobs[r["LevelID"]]), "MineLevelInfo", r["Idx"], "has somebody who comes when the wave is over")
want([r["Idx"] for r in T["MineCharEnhance"]] == list(range(1, int(K["Mine_MaxLevel"]))), "MineCharEnhance: a price for every level below Mine_MaxLevel")
want(sum(r["Rate"] for r in T["MineADCapsule"]) == 10000, "MineADCapsule: chances")
want(all(r["Type"] > 2 or r["Value"] in buffs for r in T["MineADCapsule"]), "MineADCapsule: unknown buff")
want(all(sum(r["RewardRate"]) == 10000 and len(r["RewardRate"]) == len(r["RewardBoxID"]) for r in T["MineRewardData"]), "MineRewardData: chances")
for day, rows in groups("MineRewardData", "WhatDay").items():
    want(max(r["WaveRangeMax"] for r in rows) >= K["Mine_MaxWave"], "MineRewardData: day", day, "does not reach the last wave")
want({r["WhatDayCode"] for r in T["MineRewardInfo"]} == set(range(7)), "MineRewardInfo: seven days, from 0 for Sunday")

# ---------------------------------------------------------------- the cave
BOX, FIGHT, BOSS, GAUGE, HEAL, COIN, SHOP, REVIVE, RANDOM, FORK = range(1, 11)
event, tracks, forks = {r["Idx"]: r for r in T["CaveEvent"]}, groups("CaveTrack", "GroupID"), groups("CaveForked", "GroupID")
teams, mobs, coins = groups("CavelLevelInfo", "GroupID"), groups("CavelLevelData", "LevelID"), groups("CaveBuffInfo", "Category")
want([r["Idx"] for r in T["Cave"]] == list(range(1, len(T["Cave"]) + 1)), "Cave: no gap")
want(any(r["Idx"] == 1 for r in T["CaveTrack"]), "CaveTrack: code starts with track 1")
for r in T["Cave"]:
    want(tracks[r["TrackGroupID"]], "Cave", r["Idx"], "has no track")
for g, rows in list(tracks.items()) + list(forks.items()):
    want(sum(r["Rate"] for r in rows) == 10000, "CaveTrack or CaveForked, group", g, "chances")
want(all(len(r["EventList"]) == 10 for r in T["CaveTrack"]), "CaveTrack: ten events each")
for r in T["CaveForked"]:
    want(len(r["CaveEventID"]) == 3 and all(event[e]["EventType"] != FORK for e in r["CaveEventID"]), "CaveForked", r["Idx"], "three ways, none of them a fork again")
for i, r in event.items():
    kind, value = r["EventType"], int(r.get("Value", 0))
    want({BOX: value in boxes, FIGHT: teams[value], BOSS: teams[value], COIN: len(coins[value]) >= 3, FORK: forks[value], GAUGE: r["Value"] > 0, HEAL: r["Value"] > 0, REVIVE: r["Value"] > 0,
          SHOP: any(s["ProductGroupID"] in (0, value) for s in T["CaveShop"]), RANDOM: True}.get(kind), "CaveEvent", i, "leads nowhere")
for r in T["CavelLevelInfo"]:
    want(mobs[r["LevelID"]], "CavelLevelInfo", r["Idx"], "has no monsters")
want(sum(r["Weight"] for r in T["CaveRndEventRate"]) > 0 and all(any(e["EventType"] == r["Idx"] and e["IsRndEventList"] for e in event.values()) for r in T["CaveRndEventRate"]), "CaveRndEventRate: a kind without an event")
want(sum(s["ProductGroupID"] == 0 for s in T["CaveShop"]) >= 3, "CaveShop: three goods at the smallest stall")

# ---------------------------------------------------------------- the tower
mon, arms, prizes = {r["ID"]: r for r in T["Monster"]}, {r["ID"]: r for r in T["Arms"]}, groups("CapsuleKingdomReward", "RewardID")
want([r["Stage"] for r in T["CapsuleKingdom"]] == list(range(1, int(K["Kingdom_FloorMax"]) + 2)), "CapsuleKingdom: a row for every floor and one for the roof")
for r in T["CapsuleKingdom"]:
    want(sorted(p["SlotNO"] for p in prizes[r["Reward"]]) == [1, 2, 3], "CapsuleKingdom", r["Stage"], "needs three capsules")
    want(r["BossTag"] == mon[r["BossID"]].get("Immune", 0), "CapsuleKingdom", r["Stage"], "BossTag is not what he shrugs off")
for r in T["CapsuleKingdomReward"]:
    n = len(r["RewardRate"])
    want(n == len(r["RewardCategory"]) == len(r["RewardDataType"]) == len(r["RewardDataValue"]) and sum(r["RewardRate"]) == 10000, "CapsuleKingdomReward", r["Index"], "lists or chances")
    want(len(r["WhoseWeapon"]) >= 2, "CapsuleKingdomReward", r["Index"], "two owners at least")
    choice = set()
    for kind, what in zip(r["RewardDataType"], r["RewardDataValue"]):
        if kind == 13:
            want(what in arms, "CapsuleKingdomReward", r["Index"], "names an unknown weapon")
        choice |= {what} if kind == 13 else {i for i, a in arms.items() if a["RealGrade"] == what and a["Type"] + 1000 in r["WhoseWeapon"]}
    want(len(choice) >= 5, "CapsuleKingdomReward", r["Index"], "fewer than five different weapons")

# ---------------------------------------------------------------- dungeons
steps = groups("DungeonLevelData", "DungeonLevelSetID")
want(any(all(r["Openday"]) for r in T["DungeonData"]), "DungeonData: one should be open every day")
for r in T["DungeonData"]:
    for first, more in (("FinalRewardRatio", "FinalRewardRatioInc"), ("RewardArmRatio", "RewardArmRatioInc")):
        for level in (1, r["MaxDungeonLevel"]):
            now = [a + b * (level - 1) for a, b in zip(r[first], r[more])]
            want(sum(now) == 10000 and min(now) >= 0, "DungeonData", r["ID"], first, "at level", level, now)
    rows = steps[r["DungeonLevelSetID"]]
    ways = groups("", "Route", [s for s in rows if s["Route"]])
    want(sum(s["Route"] == 0 and s["Stage"] == 1 for s in rows) == 1, "DungeonData", r["ID"], "one first room")
    want(len({tuple(s["Stage"] for s in w) for w in ways.values()}) == 1, "DungeonData", r["ID"], "ways of unequal length")
    want(all(w[-1]["RewardArm"] for w in ways.values()), "DungeonData", r["ID"], "a way without a weapon at its end")
want(all(r["Price"] > 0 for r in T["DungeonHold"]), "DungeonHold: a free draw")

# ---------------------------------------------------------------- the guild
stands, friends = {r["Pos"] for r in T["Spwan"] if r["Group"] == 4}, {r["CharIdx"] for r in T["Active"] if r["Type"] == 3}
healing = {r["Index"] for r in T["Buff"] if r.get("AttributeDetail") == 6 and r["Target"] == 1}
healers = {r["CharIdx"] for r in T["Active"] if set(r["BuffPar"]) & healing}
for grade, rows in groups("Guild_Raid", "RaidGrade").items():
    want([r["RaidLevel"] for r in rows] == [1, 2, 3] and len({r["BossID"] for r in rows}) == 3, "Guild_Raid grade", grade, "three different bosses")
    want(all(r["BossID"] in stands for r in rows), "Guild_Raid grade", grade, "a boss has no place to stand (Spwan group 4)")
    want(not {r["BossID"] for r in rows} & (friends | healers), "Guild_Raid grade", grade, "a boss calls friends or heals himself: with shared health that never ends")
    for r in rows:
        held = sum(b["Ratio"] for b in T["ArmsBox"] if b["BoxID"] == r["ClearRewardBox"] and b["BoxLv"] == 1 and b["EventType"] == 2 and b["Rarity"] == 7)
        want(sum(r["ClearRewardRateHoly"]) == held, "Guild_Raid", r["Index"], "promises another chance of a treasure than his box holds")
want([r["RaidGrade"] for r in T["Guild_Raid"][::3]] == list(range(1, len(T["Guild_Raid"]) // 3 + 1)), "Guild_Raid: no gap")
want([r["CandyID"] for r in T["GuildCandy"]][2] == 7030, "GuildCandy: the third ore belongs to the challenge")
for c in ("Epic", "Legendry", "Artifact"):
    row = [r[c] for r in T["CandyReward"]]
    want(row == sorted(set(row)), "CandyReward", c, "must rise")
want({r["Index"] for r in T["OreChallenge"]} >= set(range(1, len(T["CandyReward"]) + 1)), "OreChallenge: a row for every distance")
icons = groups("GuildIcon", "MainType")
for kind, first in ((1, 1001), (2, 2001), (3, 3001)):
    want([r["ID"] for r in icons[kind]] == list(range(first, first + len(icons[kind]))), "GuildIcon kind", kind, "has a gap: the screen stops there")
want([r["ID"] for r in T["GuildGold"]][3:] == list(range(6, 6 + len(T["GuildGold"]) - 3)), "GuildGold: the donation list starts at 6")
want({a["RealGrade"] for a in arms.values() if a["Type"] < 90} - {8, 18} <= {r["GuildGoldOpt"] for r in T["GuildGold"]}, "GuildGold: a grade that nobody wants")

# ---------------------------------------------------------------- every day
for r in T["SleepRewardBox"] + T["SleepRewardOre"] + T["GuildCandyReward"]:
    want(r["EverynStage"] >= 1, "sleep or ore", r, "divides by zero")
tips = groups("SleepTipRotation", "State")
want(set(tips) == {0, 9}, "SleepTipRotation: states 0 and 9")
for state, rows in tips.items():
    want(sorted({r["GroupID"] for r in rows}) == list(range(1, 1 + len({r["GroupID"] for r in rows}))), "SleepTipRotation", state, "has a gap")
leagues = groups("PvPReward", "League")
for league in {r.get("PvPLeague", 0) for r in T["AccountLv"]} - {0}:
    rows = leagues[league]
    want(rows and rows[0]["RankMin"] == 1 and rows[-1]["RankMax"] == 99999 and all(a["RankMax"] + 1 == b["RankMin"] for a, b in zip(rows, rows[1:])), "PvPReward league", league, "does not pay every rank")
kinds, finds = {r["Type"] for r in T["MissionInfo"]}, groups("MissionReward", "RewardID")
want({r["Type"] for r in T["MissionText"]} == kinds, "MissionText: a text for every errand")
for r in T["Mission"]:
    want(r["Type"] in kinds and len(r["TargetValue"]) == 5 and r["TargetValue"] == sorted(set(r["TargetValue"])) and finds[r["MissionRewardID"]], "Mission", r["Index"], "text, five targets or finds")
want(sum(r["Rate"] for r in T["Mission"]) == 10000, "Mission: chances")
books = groups("CapsuleAttend", "RewardGroup")
want({1, int(K["NewUserRewardGroupId"]), int(K["ReturnUserRewardGroupId"])} == set(books), "CapsuleAttend: the three books")
for book, rows in books.items():
    days = groups("", "RewardDay", rows)
    want(sorted(days) == list(range(1, len(days) + 1)) and all(len(d) == 3 for d in days.values()), "CapsuleAttend", book, "three reels a day, no day missing")
for table in ("MineRank", "CaveRank"):
    want(T[table][-1]["RankType"] == 2 and T[table][-1]["Rank"] >= .99, table, "somebody gets nothing")

# ---------------------------------------------------------------- pictures and texts
drawn = {p.stem for p in ART.rglob("*.svg")}
more = "\n".join(f.read_text() for f in DATA.glob("art-*.tsv"))
PICTURES = [("MineADCapsule", "Icon"), ("MineRank", "MedalIcon"), ("CaveEvent", "SignIcon"), ("CaveEvent", "EffectSkin"), ("CaveBuffInfo", "Icon"), ("CaveBuffInfo", "BuffIcon"), ("CaveRank", "FrameIcon"),
            ("DungeonData", "DungeonThumbnail"), ("Guild_Raid", "CharacterIcon"), ("Goldenbell", "Icon"), ("GuildIcon", "Resources")]
for table, column in PICTURES:
    for name in sorted({r.get(column) or "0" for r in T[table]} - {"0"} - drawn):
        want(re.search(rf"(^|[ /]){re.escape(name)}\t", more, re.M), table, column, name, "is not drawn")
for name in re.findall(r"^[^\t]+\t([^\t]+\.svg)\t", (DATA / "art-modes.tsv").read_text(), re.M):
    want((DATA / name).exists() or (ART / name).exists(), "art-modes.tsv:", name, "does not exist")
texts = {l.split("\t")[0]: l.split("\t") for f in DATA.glob("texts-*.tsv") for l in f.read_text().splitlines()}
screens = {r["Idx"] for r in T["UIText"]}
for table, column in (("MineLevelInfo", "LevelTag"), ("CaveEvent", "Description"), ("DungeonData", "DungeonTip"), ("SleepTipRotation", "RankIcon")):
    for r in T[table]:
        want(all(k in texts or k in screens for k in each(r.get(column, [])) if k), table, r, "text missing")
for k, line in texts.items():
    if k.split(".")[0] in T or k.startswith(("Mine_", "Cave_", "Dungeon_", "Sleep_Tip")):
        want(len(line) == 3 and all(line) and sorted(re.findall(r"\{\d\}", line[1])) == sorted(re.findall(r"\{\d\}", line[2])), "text", k, "English and Korean differ in their places")
print(faults, "faults")
