#!/usr/bin/env python3
"""What the reference check cannot see: do boxes open into real things, do chances add up as the screens compute them, does every box that anybody names exist?"""
import collections, json, pathlib, sys
here = pathlib.Path(__file__).resolve().parent.parent
T = {p.stem: json.loads(p.read_text())["Rows"] for p in here.parent.glob("*.json")}
bad = 0


def no(*a):
    global bad; bad += 1; print(*a)


arms = {r["ID"]: r for r in T["Arms"]}
desc = {r["BoxID"]: r for r in T["ArmsBoxDesc"]}
box = collections.defaultdict(lambda: collections.defaultdict(list))
for r in T["ArmsBox"]: box[r["BoxID"]][r["BoxLv"]].append(r)
people = {r["ID"] for t in ("Character", "Helper") for r in T.get(t, [])}
shop, costume = {r["ID"] for r in T.get("Shop", [])}, {r["CostumeID"] for r in T.get("Costume", [])}

# ---- contents
for b, levels in box.items():
    if b not in desc: no("box", b, "has no description")
    if 1 not in levels: no("box", b, "has no level 1")
    for lv, rows in levels.items():
        chance = sum(r["Ratio"] for r in rows if r["Ratio"] < 10000)
        if chance not in (0, 10000): no("box", b, "level", lv, "chances add up to", chance / 100, "%")
        if len({r["BoxType"] for r in rows}) > 1: no("box", b, "has several kinds of counter")
        for r in rows:
            k, one = r["EventType"], (r.get("ClassType") or [0])[0]
            if not 1 <= r["RewardCountMin"] <= r["RewardCountMax"]: no("box", b, "counts", r)
            if k == 2 and not any(a["RealGrade"] == r["Rarity"] and one in (0, a["Type"]) for a in arms.values()): no("box", b, "has a grade without weapons", r["Rarity"], one)
            if k == 13 and one not in arms or k in (6, 7) and one not in people or k == 12 and one not in costume or k == 11 and shop and one not in shop: no("box", b, "holds something that does not exist:", k, one)
            if k == 99 and r.get("Rarity") not in box: no("box", b, "holds the unknown box", r.get("Rarity"))
            if k in (3, 7, 19, 20, 21, 22, 26) or 42 < k < 99: no("box", b, desc.get(b, {}).get("Name"), "- the box screens cannot show reward kind", k)
for b in desc:
    if b not in box: no("box", b, "is described but empty")


def inside(b, seen=()):
    if b in seen: no("box", b, "contains itself"); return
    for r in box[b][1]:
        if r["EventType"] == 99 and r["Rarity"] in box: inside(r["Rarity"], seen + (b,))
for b in list(box): inside(b)

# ---- weapons
gifts = collections.defaultdict(list)
for r in T["ArmsPassive"]: gifts[r["ArmIdx"]].append(r)
NAMED = {1: {1, 2, 3, 4, 5, 6, 7, 8, 9, 16, 17, 18, 19, 20, 24, 25, 26, 27, 28, *range(29, 35), 38, 39, 103, *range(1001, 1007), 2001},
         2: {1, 2, 3, 4, 5, 6, 7, 8, 9, 16, 21, 22, 23, 27, 28, *range(29, 35), 37, 40, 41, 42, 43, 44, 103, *range(1001, 1007), *range(2001, 2005)}, 3: {10, 11, 12, 13, 14, 15, 35, 36}}
for r in T["ArmsPassive"]:
    if r["ArmIdx"] != 9999999 and r["ArmIdx"] not in arms: no("gift", r["ID"], "belongs to no weapon")
    if r["Type"] not in NAMED[r["Target"]]: no("gift", r["ID"], "has no name on the screens:", r["Type"], "for", r["Target"])
lv = {r["Grade"]: r for r in T["ArmsLvUp"]}
for i, a in arms.items():
    mine = gifts[i]
    if not mine: no("weapon", i, "gives nothing"); continue
    if not any(r["OpenLevel"] == 1 for r in mine): no("weapon", i, "gives nothing at level 1")
    if a["Grade"] != 6 and any(r["OpenLevel"] > 1 for r in mine): no("weapon", i, "is sold with a gift that is still closed: only holy ones say when theirs open")
    for when in (1, 2):
        if sum(r["EquipPossess"] == when for r in mine) > 4: no("weapon", i, "has more than four lines")
    cap = lv[a["Grade"]]["LvCap"]
    if len(lv[a["Grade"]]["ArmsCost"]) < cap[-1] or len(lv[a["Grade"]]["StoneCost"]) < cap[-1]: no("grade", a["Grade"], "lacks prices")
    if max(r["OpenLevel"] for r in mine) > cap[0]: no("weapon", i, "opens a gift above its first cap")
heads = {r["SetArmsHead"] for r in T["PetArmsSet"]}
for h in heads:
    if len(gifts[h]) != 1: no("head", h, "must have exactly one gift: the client counts a set's gifts once for each")
used = collections.Counter(r[c] for r in T["PetArmsSet"] for c in ("SetArmsHead", "SetArmsFace", "SetArmsBody", "SetArmsArm"))
if used and used.most_common(1)[0][1] > 1: no("a part in two sets", used.most_common(1))
part = {r["ArmsID"]: r["Parts"] for r in T.get("parts", [])}
for r in T["PetArmsSet"]:
    for n, c in enumerate(("SetArmsHead", "SetArmsFace", "SetArmsBody", "SetArmsArm"), 1):
        if part and part.get(r[c]) != n: no("part", r[c], "sits in slot", part.get(r[c]), "not", n)
types = {r["UnitType"] for t in ("Character", "Helper") for r in T.get(t, [])}
for a in arms.values():
    if types and a["Type"] not in types: no("weapon", a["ID"], "belongs to nobody")

art = here.parents[1] / "art/weapons/index.tsv"          # names follow the drawings
if art.exists():
    drawn = {l.split("\t")[0][:-4]: l.split("\t")[3] for l in art.read_text().splitlines()[1:] if l.startswith("pc") and "_icon" not in l.split("\t")[0]}
    for a in arms.values():
        if a.get("Sprite", "").startswith("pc") and drawn.get(a["Sprite"]) != a["Name"]: no("weapon", a["ID"], a["Name"], "is drawn as", drawn.get(a["Sprite"]))

# ---- shops
for r in T["ArmsShop"]:
    kind = r.get("Type", 0)
    if kind in (0, 3) and r["BoxID"] not in box or kind == 1 and r["BoxID"] not in arms or kind == 2 and (r["BoxID"] not in people or r["BoxID"] not in box): no("offer", r["Index"], "sells nothing real")
    if r["MaxPrice"] < r["Price"]: no("offer", r["Index"], "would become free")
    if r.get("CharCondition") and people and r["CharCondition"] not in people: no("offer", r["Index"], "for an unknown hero")
for r in T["ChangeableBox"]:
    if r["BoxDefault"] not in box or r["BoxChanged"] not in box or box[r["BoxDefault"]][1][0]["BoxType"] != 900: no("seal", r)
pets = {r["Grade"]: r for r in T["Pet_Grade"]}
for r in T["PetsLvUp"]:
    if not len(r["FoodCost"]) == len(r["PassiveChangeCost"]) == pets[r["Grade"]]["LvCap"]: no("pet grade", r["Grade"])

# ---- who names boxes and weapons that are not there? (other designers' tables)
NAMES = {"Billing": ["ArmsBoxID"], "ADShop": ["BoxID"], "CaveShop": ["BoxID"], "CaveRank": ["RewardBoxID"], "CaveEvent": ["ClearReward"], "DailyQuest": ["RewardBoxID"], "DailyQuestBoard": ["RewardBoxID"], "Guild_Raid": ["BattleRewardBox", "ClearRewardBox"],
         "RaidReward": ["RewardBox"], "PvPReward": ["RewardBox"], "Explore": ["RewardBox"], "Tutorial": ["Reward"], "DungeonData": ["FinalRewardBoxID"], "MapReward": ["BoxID"], "MapReward2": ["RewardBoxID"],
         "MineRank": ["RewardBoxID"], "MineRewardInfo": ["RewardBoxID"], "MineRewardData": ["RewardBoxID"], "SleepRewardBox": ["RewardID"], "BillingReward": ["RewardBoxID"], "StartDash": ["BoxID", "RewardBoxID"], "StageReward": ["BoxID"], "StageReward2": ["RewardBoxID"]}
for t, cols in NAMES.items():
    for r in T.get(t, []):
        if r.get("RewardType", 99) != 99 and t.startswith("Mine"): continue
        for c in cols:
            for v in (r.get(c, 0) if isinstance(r.get(c, 0), list) else [r.get(c, 0)]):
                if isinstance(v, int) and v > 0 and v not in box: no(t, next(iter(r.values())), c, "names the unknown box", v)
print(f"{len(box)} boxes, {len(arms)} weapons, {len(T['ArmsShop'])} offers: {bad} faults"); sys.exit(bad > 0)
