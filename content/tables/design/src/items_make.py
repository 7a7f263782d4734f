#!/usr/bin/env python3
"""Items: writes the tables of weapons, boxes, pets and the ArmsShop.

  python3 items_make.py     -> ../../*.json, ../texts-items.tsv, ../art-items.tsv
Things stand in items_things.py, curves in items_curves.py, boxes in items_boxes.py, goods in items_shop.py; items_sim.py plays a month with them.
Other designers add boxes in boxes_*.tsv: id, English, Korean, icon, contents "kind:count:value kind:low~high:value ..."
"""
import json, pathlib, re
from items_things import *
from items_curves import *
import items_boxes as b
import items_shop as shop
here = pathlib.Path(__file__).resolve().parent
TABLES = ("Arms ArmsPassive ArmsLvUp ArmsLvUpReward ArmsMythGain ArmsTranscendence ArmsBox _ArmsBox ArmsBoxDesc ArmsBoxStress ArmsShop ChangeableBox HotDeal "
          "Pets PetsLvUp PetsPassive PetArmsSet PetPoint_Hatch PetPoint_PlanetInfo PetPoint_Release PetPoint_Stage PetReleaseReward "
          "Pet_EggUpgrade Pet_Grade Pet_GradeRatio Pet_Inven Pet_LookRatio").split()
T, TEXT, ART = {n: [] for n in TABLES}, list(b.KEY_TEXTS), []


def add(table, **row):
    """One row; a pair of texts goes into the table in English and into the text file in both languages."""
    key = next(iter(row.values()))
    for c, v in row.items():
        if isinstance(v, tuple):
            TEXT.append((f"{table}.{key}.{c}", *v)); row[c] = v[0]
        elif isinstance(v, float): row[c] = round(v, 5)
        elif isinstance(v, list): row[c] = [round(x, 5) if isinstance(x, float) else x for x in v]
    first = next(iter(row))
    T[table].append({c: v for c, v in row.items() if c == first or v not in (None, "", 0, 0.0, [])})


# ------------------------------------------------------------------ weapons
EQUIP, HAVE, SET = 1, 2, 9999999
TO = {Q_GOLD: PRICE, Q_PRICE: PRICE, H_PRICE: PRICE, Q_TIME: PRICE, KARMA: PRICE, OFFLINE: PRICE, SLEEP: PRICE, START_MAX: GROUP, MANA: GROUP, MANA_FATAL: GROUP}


def gift(arm, stat, when, opens, base, step=0.0, to=UNIT):
    """One stat of one weapon. Growing kinds: base at level 1, the curve does the rest. Others: base and gain a level."""
    n = 1 + sum(r["ArmIdx"] == arm for r in T["ArmsPassive"][-8:])
    later = [base * BAND_GIFT] * 3 if stat in GROWING else [step * 5] * 3
    add("ArmsPassive", ID=arm * 10 + n, ArmIdx=arm, OpenLevel=opens, Type=stat, Target=TO.get(stat, to), EquipPossess=when,
        BaseValue=[float(base)] + [float(x) for x in later], UpgradeValue=[] if stat in GROWING else [float(step)] * 4)


def hero_weapon(hero, n, name):
    kind, arm = hero - 1000, (hero - 1000) * 1000 + n
    grade, real = GRADES[n]
    g, more = GRADE[grade], BEYOND if n == 8 else 1
    pic, holy = f"pc{hero}_{n}", n == 6
    add("Arms", ID=arm, Name=name, Type=kind, Grade=grade, RealGrade=real, Guild=2 * holy, HolySeason=HEROES[hero]["mark"] * holy, Sprite=pic,
        AtlasName="HolyIcon01" if holy else f"Weapon_{hero}", ArmIcon=pic + "_icon", AchivGroup=kind, SelectIconSize=1.0, InfoIconSize=1.0, UpgradeIconSize=1.0)
    ART.append((f"Weapon/PC{hero}/{pic}", f"weapons/{pic}.svg", "in the hand"))
    ART.append((f"Atlas/Common/{'HolyIcon01' if holy else f'Weapon_{hero}'}/{pic}_icon", f"weapons/{pic}_icon.svg", "icon"))
    own, worn, all_ = HEROES[hero]["own"], g["worn"] * more, HEROES[hero]["all"]
    tough = hero in SHIELDS
    plain = lambda s, x=1: [v * g["gift"] * more * x for v in GIFTS[s]]
    gift(arm, ATK, EQUIP, 1, worn * (.8 if tough else 1))
    if holy:
        gift(arm, DEF, EQUIP, 1, worn); gift(arm, MDEF, EQUIP, 1, worn)
    else:
        gift(arm, HP, EQUIP, 1, worn * (1.2 if tough else 1)); gift(arm, DEF, EQUIP, 1, worn * (1.0 if tough else .8))
    if n > 1: gift(arm, own[0], EQUIP, {2: 5, 3: 3}.get(n, 1), *plain(own[0]))
    # what it gives just by being there
    gift(arm, all_, HAVE, 1, g["owned"] * SHARED[all_] * more, to=GROUP)
    if n == 1: gift(arm, KARMA, HAVE, 1, *GIFTS[KARMA])          # the first weapon of all brings karma: without one such source the karma lantern would not count
    if n == 2: gift(arm, Q_GOLD, HAVE, 3, *GIFTS[Q_GOLD])
    if n in (4, 5, 7, 8): gift(arm, own[1], HAVE, 5 if n == 4 else 3, *plain(own[1], .6))
    if holy:
        gift(arm, KARMA, HAVE, 3, .02, .004); gift(arm, RAID_ATK, HAVE, 5, .03, to=GROUP); gift(arm, LEVELS, HAVE, 10, 1, .1, to=GROUP)


def weapons():
    for hero, eight in WEAPONS.items():
        for n, name in enumerate(eight, 1): hero_weapon(hero, n, name)
    for n, (name, gifts) in enumerate(TREASURES, 1):
        arm, pic = 2001000 + n, f"pc3001_{n}"
        add("Arms", ID=arm, Name=name, Type=99, Grade=7, RealGrade=7, Sprite=pic, AtlasName="Weapon_3001", ArmIcon=pic + "_icon", AchivGroup=99, SelectIconSize=1.0, InfoIconSize=1.0, UpgradeIconSize=1.0)
        ART.append((f"Atlas/Common/Weapon_3001/{pic}_icon", f"weapons/{pic}_icon.svg", "icon"))
        for k, (stat, base, step) in enumerate(gifts): gift(arm, stat, HAVE, 1 if k == 0 else 5, base, step)
    for p, (pet, sets) in enumerate(WARDROBE.items()):
        for s, (name, *parts, gifts) in enumerate(sets, 1):
            grade = 93 + (s - 1) // 2
            ids = [(pet - 1000) * 1000 + s * 10 + k for k in (1, 2, 3, 4)]
            for k, (arm, what) in enumerate(zip(ids, parts), 1):
                pic = f"{pet}_{('head', 'face', 'body', 'tool')[k - 1]}_{s}"
                add("Arms", ID=arm, Name=what, Type=98, Grade=grade, RealGrade=grade, HolySeason=p + 1, Sprite=pic, AtlasName=f"Wardrobe_{pet}", ArmIcon=pic, AchivGroup=98, SelectIconSize=1.0, InfoIconSize=1.0, UpgradeIconSize=1.0)
                ART.append((f"Atlas/Common/Wardrobe_{pet}/{pic}", f"weapons/{pic}_large.svg", "icon, cut out of the worn part"))
                gift(arm, PART_STAT[k], EQUIP, 1, GRADE[grade]["worn"] * SHARED[PART_STAT[k]], to=GROUP)       # a head has exactly ONE row: the client adds a set's gifts once for each
            index, set_ids = p * 6 + s, []
            for k, stat in enumerate(gifts, 1):
                worth = SET_GIFTS[stat] * {93: 1, 94: 2, 95: 3.5}[grade] * (2 if k == 4 else 1)
                i = 9900000 + index * 10 + k
                add("ArmsPassive", ID=i, ArmIdx=SET, OpenLevel=1, Type=stat, Target=TO.get(stat, GROUP), EquipPossess=EQUIP, BaseValue=[float(max(1, round(worth)) if stat == LEVELS else worth)])
                set_ids.append(i)
            add("PetArmsSet", Index=index, Name=name, SetArmsHead=ids[0], SetArmsFace=ids[1], SetArmsBody=ids[2], SetArmsArm=ids[3], ActivateLevel=[1, 3, 6, 10], ActivateArmsPassive=set_ids)
            if index > 6: ART.append((f"Atlas/Common/Common Icon/icon_pet_type_01{index:02}", f"icons/icon_pet_type_01{index:02}.svg", "mark of the set; 1 to 6 are drawn in icons/"))
    for k, (en, ko) in enumerate([("No Hat", "모자 없음"), ("Bare Face", "맨얼굴"), ("Own Fur", "원래 털"), ("Empty Paw", "빈 앞발")], 1):
        add("Arms", ID=99000 + k, Name=(en, ko), Type=98, Grade=9, RealGrade=9)
        add("ArmsPassive", ID=990000 + k, ArmIdx=99000 + k, OpenLevel=1, Type=HP, Target=GROUP, EquipPossess=EQUIP, BaseValue=[0.0] * 4)
    for g in (93, 94, 95): ART.append((f"Atlas/Common/Common Icon/weapon_grade_{g}", f"icons/weapon_grade_{g - 90:02}.svg", "same picture"))


SET_GIFTS = {ATK: .03, HP: .04, DEF: .04, MDEF: .04, RAID_ATK: .10, RAID_DEF: .10, CRIT: .01, CPOW: .05, HASTE: .02, SPEED: .03, EVD_CRIT: .01, KARMA: .03, Q_GOLD: .15, LEVELS: .6,
             CAVE_POISON: .03, CAVE_RUN: .3, CAVE_DASH: .05}


def smithy():
    for g, v in GRADE.items():
        add("ArmsLvUp", Grade=g, LvCap=CAPS, ADHPar=POWER, ArmsCost=copies(g) + [0], StoneCost=stones(g) + [0])
    add("ArmsLvUp", Grade=9, LvCap=[1] * 4, ADHPar=[1.0] * 4, ArmsCost=[0], StoneCost=[0])
    T["ArmsLvUp"].sort(key=lambda r: r["Grade"])
    for g, (asset, price, stat, gains) in TRANSCEND.items():
        add("ArmsTranscendence", Grade=g, PriceType=asset, Price=list(price), Type=[stat] * 3, Target=[TO.get(stat, GROUP)] * 3, Parameter=list(gains))
    for i, (g, n) in enumerate(DUST.items(), 1): add("ArmsMythGain", Index=i, Grade=g, IsMaterial=1, GetValue=n)
    i = 0
    for real, unit in {1: 1, 2: 1, 3: 2, 4: 4, 5: 10, 6: 20, 7: 4, 8: 40, 18: 60}.items():      # karma pieces for a round level; the level-up reply carries them
        for level, times in ((5, 1), (10, 3), (15, 6), (20, 10), (25, 20)):
            i += 1; add("ArmsLvUpReward", Index=i, ArmsRealGrade=real, ArmsLv=level, RewardType=b.PIECE, RewardID=0, RewardAmount=unit * times)


# ------------------------------------------------------------------ boxes
BONUS = {1: 0, 2: .10, 3: .25, 4: .50, 5: 1.0}        # box levels: what AccountLv.ArmsboxDesc promises


def grown(draw, bonus):
    """The first row gives way: all others become (1 + bonus) times as likely, as long as a tenth is left for the first."""
    if not bonus or len(draw) < 2: return draw
    more = max(1, min(1 + bonus, 9000 / (10000 - draw[0][2])))
    chances = [round(r[2] * more) for r in draw]
    chances[0] = 10000 - sum(chances[1:])
    return [(k, v, c, lo, hi) for (k, v, _, lo, hi), c in zip(draw, chances)]


REAL = {}


def put_box(i, x, order):
    for lv, bonus in (BONUS if x["levels"] else {1: 0}).items():
        rows = []
        for kind, v, chance, lo, hi in grown(x["draw"], bonus): rows.append((kind, v, chance, lo, hi, x["times"]))
        for kind, v, lo, hi in x["sure"]:
            if kind == b.STONE: lo, hi = round(lo * (1 + bonus)), round(hi * (1 + bonus))
            rows.append((kind, v, 10000, lo, hi, 0))
        main = any(r[0] == b.BOX for r in rows)
        for n, (kind, v, chance, lo, hi, total) in enumerate(rows, 1):
            if kind in (b.ARMS, b.BOX): rarity, cls = v, [x["of"]]
            else: rarity, cls = REAL.get(v, 0) if kind == b.WEAPON else 0, [v]        # the grade picks the picture
            first = kind == b.BOX and main; main = main and not first
            add("ArmsBox", EventID=i * 1000 + lv * 100 + n, BoxID=i, BoxLv=lv, IsMain=int(first), BoxType=x["group"], OpenSequence=order, EventType=kind, Ratio=chance, Rarity=rarity,
                ClassType=cls if cls[0] else [], RewardCountMin=lo, RewardCountMax=hi, RewardCountTotal=total)
    opened = {"treasure_chest": "treasure_chest_open", "reward_box": "reward_box_base", "": x["icon"]}[x["show"]]
    add("ArmsBoxDesc", Idx=i * 10 + 1, BoxID=i, BoxLv=1, BoxLvBonus=int(x["levels"]), Name=x["name"], DisplaySequence=order if x["group"] != 900 else 0, OpenDisplayType={"treasure_chest": "gold_burst", "reward_box": "gem_burst", "": ""}[x["show"]],
        DisplayType=x["show"], OpenEffect=int(bool(x["show"])), Total=x["note"], IconSprite=x["icon"], OpenIconSprite=opened, SmallIconSprite=x["icon"], SmallOpenIconSprite=opened)


def borrowed_boxes():
    """boxes_*.tsv of the others"""
    for f in sorted(here.glob("boxes_*.tsv")):
        for line in f.read_text().splitlines():
            if not line.strip() or line[0] == "#" or not line.split("\t")[0].isdigit(): continue
            i, en, ko, icon, what = line.split("\t")[:5]
            sure = []
            for part in what.split():
                kind, n, *v = part.split(":")
                lo, _, hi = n.partition("~")
                sure.append((int(kind), int(v[0]) if v and v[0] else 0, int(lo), int(hi or lo)))
            b.BOXES[int(i)] = dict(name=(en, ko), icon=icon, draw=[], sure=sure, times=1, group=500, note=None, levels=False, of=0, show="reward_box" if len(sure) > 1 else "")


def boxes():
    people = {r["ID"]: r for r in json.loads((here.parents[1] / "Character.json").read_text())["Rows"]} if (here.parents[1] / "Character.json").exists() else {}
    korean = dict((l.split("\t")[0], l.split("\t")[2]) for l in (here.parent / "texts-fighters.tsv").read_text().splitlines() if l.count("\t") > 1) if (here.parent / "texts-fighters.tsv").exists() else {}
    REAL.update((r["ID"], r["RealGrade"]) for r in T["Arms"])
    borrowed_boxes()
    for i in b.PEOPLE:
        if i in people:
            b.BOXES[i] = dict(name=(people[i]["Name"], korean.get(f"Character.{i}.Name", people[i]["Name"])), icon=people[i].get("CharacterIcon", ""), draw=[], sure=[(b.HERO, i, 1, 1)], times=1, group=1000, note=None, levels=False, of=0, show="")
    # order in the bag: the best box on top (highest DisplaySequence is shown first in battle)
    for order, (i, x) in enumerate(sorted(b.BOXES.items()), 1): put_box(i, x, order)
    for n, (i, (grade, most)) in enumerate(b.PITY.items(), 1): add("ArmsBoxStress", Index=n, BoxID=i, BoxLv=1, OpenSequence=grade, StressValue=1, StressMax=most)
    for n, (kind, v, chance, lo, hi) in enumerate(FORGED, 1):
        add("_ArmsBox", EventID=b.FORGE * 100 + n, BoxID=b.FORGE, BoxLv=1, BoxType=1000, OpenSequence=1, EventType=kind, Ratio=chance, Rarity=v, RewardCountMin=lo, RewardCountMax=hi, RewardCountTotal=int(chance < 10000))
    for n in (1, 2, 3): add("ChangeableBox", Index=n, BoxDefault=430 + n, BoxChanged=433 + n, AssetForOpen=24, AssetAmount={1: 5, 2: 15, 3: 40}[n], ChangedBoxEffect="gem_burst")


FORGED = [(b.ARMS, 8, 9000, 1, 1), (b.ARMS, 18, 1000, 1, 1), (b.PIECE, 0, 10000, 20, 40)]      # the forge never fails; the server narrows the grade to the hero who forges


# ------------------------------------------------------------------ shops
def shops():
    for r in shop.rows(): add("ArmsShop", **r)
    for i, (real, share, price, lo, hi, hours) in enumerate(shop.HOT, 1):
        add("HotDeal", ID=i, Ratio=share, Rarity=real, RealGrade=real, BuyingCash=2, PricePerCount=price, MinCount=lo, MaxCount=hi, Lifetime=hours * 3600)


# ------------------------------------------------------------------ pets that walk along
PET_CAP = {1: 10, 2: 15, 3: 20, 4: 25, 5: 30}
PET_GIFTS = {ATK: .02, HP: .02, DEF: .02, MDEF: .02, CRIT: .005, CPOW: .02, HIT: .01, DOD: .005, HASTE: .01, SPEED: .01, KARMA: .01, Q_TIME: .01, LEVELS: .5}


def pets():
    ids = {s: n for n, s in enumerate(PET_GIFTS, 1)}
    for n, (pet, (name, likes)) in enumerate(PETS.items(), 1):
        add("Pets", ID=pet, Name=name, BasePassiveID=[ids[s] for s in likes], AtlasName="Pet", PetIcon=f"pet_{n:02}", Ani=pet, Pos=1, MOVSPD=4.4, Height=1.0, Width=.9)
        ART.append((f"Atlas/Common/Pet/pet_{n:02}", f"pets/pet_{n:02}.svg", "icon"))
    for s, n in ids.items():
        v = PET_GIFTS[s]
        add("PetsPassive", ID=n, BoxID=[311, 312, 313, 314, 315], Type=s, Target=TO.get(s, GROUP), EquipPossess=EQUIP, BaseMinValue=[v * g for g in (1, 2, 3, 5, 8)], BaseMaxValue=[v * g * 1.5 for g in (1, 2, 3, 5, 8)], UpgradeValue=[v * .1 * g for g in (1, 2, 3, 5, 8)], TargetGroup=GROUP)
    for g, cap in PET_CAP.items():
        add("Pet_Grade", Grade=g, EffectCount=1 + g // 2, LeaderEffect=int(g > 2), LvCap=cap, AddEffectNeedLevel=[5, 10, 20][:1 + g // 2], Name=PET_NAMES_BY_GRADE[g])
        add("PetsLvUp", Grade=g, FoodCost=[int(10 * g * 1.18 ** l) for l in range(cap)], PassiveChangeCost=[0 if l < 4 else g * (1 + l // 5) for l in range(cap)])
        add("PetPoint_Hatch", Grade=g, Point=(1, 2, 5, 15, 50)[g - 1])
    for n, cost in enumerate((100, 200, 400, 800, 1200), 1): add("Pet_Inven", Count=n, OpenDiamondCost=cost)
    for e, odds in enumerate([(8000, 1800, 200, 0, 0), (5500, 3500, 950, 50, 0), (2500, 4500, 2500, 480, 20), (0, 3000, 5000, 1850, 150), (0, 0, 4500, 4500, 1000)]):
        add("Pet_GradeRatio", BoxID=311 + e, Ratio=list(odds))
        add("Pet_EggUpgrade", BaseID=311 + e, BoxID=[min(312 + e, 315)])
        for n, pet in enumerate(PETS): add("Pet_LookRatio", ID=(311 + e) * 100 + n + 1, Ratio=(834, 834, 834, 834, 833, 833, 833, 833, 833, 833, 833, 833)[n], BoxID=311 + e, PetID=pet)
    for map_id, name, who, eggs in ((2, ("Coral Moon", "산호 달"), [8006, 8008, 8007, 8012], [311, 312]), (3, ("Copper Star", "구리 별"), [8003, 8001, 8004, 8010], [312, 313]), (4, ("Teacup Ice", "찻잔 얼음별"), [8002, 8005, 8009, 8011], [313, 314])):
        add("PetPoint_PlanetInfo", ID=map_id, Name=name, GainPet=who, Egg=eggs)
    for l in range(1, 31):
        add("PetPoint_Release", Level=l, Point=[g * l for g in (1, 2, 4, 8, 16)])
        add("PetReleaseReward", Level=l, BoxID=543, ChangeDrugReward=[g * (1 + l // 10) for g in (1, 1, 2, 3, 5)])
    for n, stage in enumerate((50, 100, 150, 200, 300, 400, 500, 700, 1000), 1): add("PetPoint_Stage", Index=n, RebornStage=stage, Point=n * n)


def main():
    weapons(); smithy(); boxes(); shops(); pets()
    for name, rows in T.items():
        if name not in ("Arms", "ArmsShop", "ArmsBox"): rows.sort(key=lambda r: next(iter(r.values())))
        (here.parents[1] / f"{name}.json").write_text('{"Rows":[\n' + ",\n".join(json.dumps(r, ensure_ascii=False) for r in rows) + "\n]}\n")
    def tsv(f, head, rows): (here.parent / f).write_text("\n".join("\t".join(r) for r in [head] + rows) + "\n")
    tsv("texts-items.tsv", ("key", "English", "Korean"), TEXT)
    tsv("art-items.tsv", ("resource", "art file", "how"), ART)
    print({n: len(r) for n, r in T.items()}, len(TEXT), "texts")


if __name__ == "__main__": main()
