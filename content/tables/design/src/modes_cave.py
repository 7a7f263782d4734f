"""The caves: one long walk with one lamp of health. Nothing heals by itself, the mist takes a little every second, and every ten metres something is there.
The only mode in which the player decides on the way, and the only one that dresses and feeds the battle pets.
Tables: Cave, CaveTrack, CaveEvent, CaveForked, CaveRndEventRate, CavelLevelInfo, CavelLevelData, CaveShop, CaveBuffInfo, CaveBanCharacter, CaveRank.
"""
from modes_lib import *
from modes_mine import ART

# ---------------------------------------------------------------- the curves (modes_sim.py shows what they do)
CAVES = 120                                     # of 100 m each. A cave without a row ends the run as a defeat, so there are more than anybody will see
MONSTERS = [(1, 48), (4, 84), (7, 150), (9, 213), (11, 280), (13, 358), (16, 430), (30, 800), (120, 3000)]    # cave -> level of its monsters
BOSS = 4                                        # a boss has so many levels more
MIST = [(1, .0025), (4, .0045), (8, .0065), (13, .009), (20, .014), (120, .03)]       # cave -> share of health lost each second on the way


# ---------------------------------------------------------------- what lives there: five depths, each with its own company. "name count, name count"; ! angry, * with stolen brass
DEPTHS = {  # first cave: (fights, bosses)
    1:  (["snuffer 3", "keyrat 3, snuffer 1", "umbrabat 2, snuffer 2"], ["2311", "snuffer* 1, keyrat 2"]),
    3:  (["threadspider 4", "sootmole 2, snuffer! 2", "umbrabat 3, keyrat 2", "candlecrab 2, wickmoth 2"], ["2315", "2313", "umbrabat* 1, umbrabat 2"]),
    6:  (["inkblot 2, threadspider! 2", "clocksnail 1, moonfish 2", "needlehog! 3", "bottleimp 3, candlecrab! 1"], ["2317", "2316", "2314"]),
    9:  (["cupboardbeetle 2, inkblot 1", "waxghost 3, needlehog! 1", "bellurchin! 3", "clocksnail! 1, umbrabat! 2"], ["2318", "2319", "2302"]),
    13: (["stoveboar 2, waxghost 1", "bucketknight 2, kiteray 2", "curtainwraith 2, bellurchin! 2", "cupboardbeetle! 2, waxghost! 1"], ["2320", "2321", "2322", "2305"]),
}
MOODS = {6: [[], [], [7002]], 9: [[], [7001], [7003]], 13: [[7002], [7001], [7008], [7004]]}   # from this depth on some of them come with a buff (Buff.Index)

# ---------------------------------------------------------------- things on the way. letter: (kind, value, skin of the pick-up, sign at a fork, what the sign says)
BOX, FIGHT, CHIEF, GAUGE, HEAL, COIN, SHOP, REVIVE, RANDOM, FORK = range(1, 11)
THINGS = {
    "w": (BOX, 101, "cave_box", "icon_box_wood", ("A box, lost by somebody in a hurry", "누가 급히 가다 흘린 상자")),
    "x": (BOX, 404, "cave_crate", "icon_box_copper", ("A crate that smells of mushrooms", "버섯 냄새 나는 궤짝")),
    "e": (BOX, 311, "cave_egg", "egg_1", ("A nest, still warm", "아직 따뜻한 둥지")),
    "E": (BOX, 313, "cave_egg", "egg_3", ("A nest that ticks", "째깍거리는 둥지")),
    "g": (GAUGE, .2, "cave_ember", "icon_buff05", ("Loose embers for tired feet", "지친 발을 위한 불씨")),
    "G": (GAUGE, .5, "cave_ember", "icon_buff05", ("A whole heap of embers", "수북이 쌓인 불씨")),
    "h": (HEAL, .15, "cave_soup", "icon_buff10", ("A pot of soup, nobody near", "주인 없는 수프 냄비")),
    "H": (HEAL, .35, "cave_soup", "icon_buff10", ("A warm spring with clean towels", "깨끗한 수건이 있는 온천")),
    "p": (COIN, 1, "cave_coin", "icon_luckycoin_03", ("Glimmick, with a coin for everybody", "모두에게 줄 동전을 든 글리믹")),
    "m": (COIN, 2, "cave_coin", "icon_luckycoin_04", ("Glimmick, with a coin for one", "한 사람에게 줄 동전을 든 글리믹")),
    "c": (COIN, 3, "cave_coin", "icon_luckycoin_05", ("Glimmick, selling walking advice", "걷는 요령을 파는 글리믹")),
    "s": (SHOP, 1, "cave_stall", "icon_menu_shop", ("A stall with a very small keeper", "아주 작은 주인이 있는 노점")),
    "S": (SHOP, 2, "cave_stall", "icon_menu_shop", ("The stall again. How did he get here?", "아까 그 노점. 어떻게 왔지?")),
    "r": (REVIVE, .4, "cave_feather", "icon_minedefense_0606", ("A feather that hums", "흥얼거리는 깃털")),
    "?": (RANDOM, 0, "cave_question", "icon_question01", ("It is dark there. It giggles.", "저쪽은 깜깜해요. 킥킥거려요.")),
}
SKINS = {"cave_box": "icons/icon_box_wood.svg", "cave_crate": "icons/icon_box_copper.svg", "cave_egg": "pets/egg_1.svg", "cave_ember": "icons/icon_buff05.svg", "cave_soup": "icons/icon_buff10.svg",
         "cave_coin": "icons/icon_luckycoin_03.svg", "cave_stall": "icons/icon_menu_shop.svg", "cave_feather": "icons/icon_minedefense_0606.svg", "cave_question": "icons/icon_question01.svg"}
GUARDED = ("Somebody asleep on a crate", "궤짝 위에서 자는 누군가")      # a fight with a crate under it; only at forks
LAIR = ("Big footprints, one way only", "한 방향으로만 난 큰 발자국")    # a captain with an egg; only at forks
SURPRISES = {"w": BOX, "g": GAUGE, "h": HEAL, "p": COIN, "s": SHOP, "r": REVIVE}         # what giggles in the dark
SURPRISE_RATE = {BOX: 2500, FIGHT: 2500, GAUGE: 1500, HEAL: 1500, COIN: 1500, SHOP: 500}  # never empty, never another riddle

# ---------------------------------------------------------------- tracks: ten letters, one every ten metres. b fight, B boss, f fork. The boss stands at the end
TRACKS = {  # first cave of the depth: (letters, chance)
    1:  [("gbwhbpgbgB", 10000)],                # the first hundred metres are always these: each thing once, nothing to lose
    2:  [("gbwfbhpbgB", 4000), ("bgfbwhgbcB", 3000), ("gbpbfhbwgB", 3000)],
    3:  [("bgwfbhbpgB", 3000), ("gb?bfhbwbB", 3000), ("bpbgfbhwgB", 2500), ("gbmbsfhbbB", 1500)],
    6:  [("bfgbwbh?bB", 3000), ("gbbcfbHbwB", 3000), ("bmbgfbhbwB", 2500), ("b?bsfbhbrB", 1500)],
    9:  [("bbfgbxhbpB", 3000), ("gb?bfbHbeB", 3000), ("bmbbfghbxB", 2500), ("bcbSfbhbrB", 1500)],
    13: [("bbfbxgHbmB", 3000), ("b?bbfbHbeB", 3000), ("bpbbfGhbEB", 2500), ("bcbSfbHbrB", 1500)],
}
# at a fork, three ways (the screen keeps old buttons, so never two): G guarded crate, L lair; the rest as above
FORKS = {1: [("Whg", 4000), ("Wpx", 3000), ("?hm", 3000)], 2: [("WLH", 3500), ("?cG", 2500), ("Lhs", 2000), ("Wmr", 2000)], 3: [("LWH", 3500), ("?mG", 2500), ("LrS", 2000), ("Wpe", 2000)]}
FORK_OF = {1: 1, 2: 1, 3: 1, 6: 2, 9: 2, 13: 3}

# ---------------------------------------------------------------- the stall: group 0 is always there; box, price in diamonds, weight
STALL = {0: [(404, 25, 40), (543, 20, 30), (311, 15, 30), (511, 15, 25)], 1: [(312, 30, 25), (538, 40, 10)], 2: [(313, 90, 20), (522, 45, 15), (314, 250, 5)]}

# ---------------------------------------------------------------- boosters before the walk (ids fixed by the client) and Glimmick's coins on it
BOOSTERS = {101: (("Mist Scarf", "안개 목도리"), ("The mist bites a third less.", "안개가 3분의 1 덜 아파요."), "icon_cave_booster_01", 20),
            201: (("Spring Boots", "용수철 장화"), ("{0} m/s faster, hardly any bouncing.", "초속 {0}m 빨라져요. 거의 안 튀어요."), "icon_cave_booster_02", 30),
            301: (("Second Sack", "두 번째 자루"), ("{0}% more pet stones at the end of the walk.", "탐험이 끝나면 펫 강화석을 {0}% 더 받아요."), "icon_cave_booster_03", 30)}
COINS = {   # category 1 for everybody, 2 for one, 3 how to walk: (Buff.Index, text, icon)
    1: [(7301, ("Everybody hits 15% harder.", "모두의 공격력이 15% 올라요."), "icon_buff01"), (7302, ("One more coat for everybody: 20% more defence.", "모두 외투 한 벌 더. 방어력이 20% 올라요."), "icon_buff03"),
        (7303, ("Breakfast for everybody: 15% more health.", "모두 아침을 먹었어요. 체력이 15% 올라요."), "icon_buff10"), (7304, ("Everybody learns where it hurts: 8% more critical hits.", "모두 급소를 배워요. 치명타 확률이 8% 올라요."), "icon_buff08")],
    2: [(7321, ("One of you hits 50% harder.", "한 사람의 공격력이 50% 올라요."), "icon_buff01"), (7322, ("One of you gets a very good coat: 60% more defence.", "한 사람에게 아주 좋은 외투를. 방어력이 60% 올라요."), "icon_buff03"),
        (7323, ("One of you had two breakfasts: 50% more health.", "한 사람이 아침을 두 번 먹었어요. 체력이 50% 올라요."), "icon_buff10"), (7324, ("A very good eye for one of you: 25% more critical hits.", "한 사람의 눈이 번쩍. 치명타 확률이 25% 올라요."), "icon_buff08")],
    3: [(7305, ("Breathe through the scarf: the mist bites a fifth less.", "목도리로 숨쉬기. 안개가 5분의 1 덜 아파요."), "icon_buff12"), (7306, ("Longer steps, for as long as the legs agree.", "보폭 늘리기. 다리가 허락하는 만큼 빨라져요."), "icon_buff05"),
        (7307, ("Feed the embers: the dash fills 30% faster.", "불씨 돌보기. 질주가 30% 빨리 차요."), "icon_buff05"), (7308, ("Run with the wind: the dash lasts a third longer.", "바람 타기. 질주가 3분의 1 더 오래가요."), "icon_buff05")],
}

RANKS = [(("1st", "1위"), 1, "frame_cave_01", 315, 1), (("2nd", "2위"), 2, "frame_cave_02", 314, 2), (("3rd", "3위"), 3, "frame_cave_03", 314, 1), (("4th to 10th", "4~10위"), 10, "0", 313, 1), (("11th to 50th", "11~50위"), 50, "0", 312, 2),
         (("51st to 100th", "51~100위"), 100, "0", 312, 1), (("Top 10%", "상위 10%"), .1, "0", 311, 3), (("Top 30%", "상위 30%"), .3, "0", 311, 2), (("Top 60%", "상위 60%"), .6, "0", 311, 1), (("Everybody else", "그 밖의 모두"), .99, "0", 311, 1)]
# who has to stay at home, by day of the week from Sunday (the server picks the row). Never anybody of the first five: a new party is small enough
STAY_HOME = [[], [1002, 1012], [1004, 1009], [1005, 1014], [1008, 1010], [1013, 1002], [1009, 1012]]


def depth(cave, table): return max(d for d in table if d <= cave)


def company(text):
    """"inkblot 2, keyrat! 1" or a monster's id -> [(monster, Spwan row)]"""
    if text.isdigit():
        return [(int(text), 209)]
    out, walk, throw, fly = [], [201, 202, 203, 204], [205, 206], [207, 208]
    for part in text.split(", "):
        name, n = part.split()
        no, manner = ART[name.strip("!*")]
        row = fly if manner == "flyer" else walk if manner == "melee" else throw
        for i in range(int(n)):
            out.append((2000 + no * 10 + (3 if "*" in name else 2 if "!" in name else 1), row[0]))
            row.append(row.pop(0))
    return out


def make():
    write("Cave", [dict(Idx=c, TrackGroupID=depth(c, TRACKS), PoisonDMG=round(curve(MIST, c), 5), MonsterLevel=round(curve(MONSTERS, c)), BossLevel=round(curve(MONSTERS, c)) + BOSS)
                   for c in range(1, CAVES + 1)])
    assert {t[2] for t in THINGS.values()} == set(SKINS)
    for skin, file in SKINS.items():
        drawn(f"Effects/Common/Battle/eff_GetCandy_Idle + _Get, skin {skin}", file, "Idle: bobs, as the mimic's skins Candy01 to 03 do; Get: jumps up, turns to confetti")
    drawn("Background/Stage_07_CaveSign", "places/cave_sign.svg", "the signpost at a fork, 2.2 units high")
    # ---- companies: group = first cave of the depth x 10 + 1 (fights) or 2 (bosses)
    info, data = [], []
    for d, pair in DEPTHS.items():
        for kind, teams in enumerate(pair, 1):
            for n, text in enumerate(teams):
                level = (d * 10 + kind) * 10 + n + 1
                mood = MOODS.get(d, [[]])[n % len(MOODS.get(d, [[]]))] if kind == 1 else []
                info.append(dict(Idx=level, GroupID=d * 10 + kind, LevelID=level, MobBuffID=mood))
                data += [dict(Idx=level * 10 + i, LevelID=level, MonsterID=m, PosID=p) for i, (m, p) in enumerate(company(text), 1)]
    write("CavelLevelInfo", info)
    write("CavelLevelData", data)
    # ---- events
    events, number = [], {}
    for n, (letter, (kind, value, skin, sign, text)) in enumerate(THINGS.items(), 1):
        number[letter] = idx = kind * 100 + n
        events.append(dict(Idx=idx, EventType=kind, Description=key(f"Cave_Event_{idx}", *text), EffectSkin=skin, SignIcon=sign, Value=value, IsRndEventList=int(letter in SURPRISES)))
    for d in DEPTHS:
        egg = (311, 311, 312, 313, 314)[list(DEPTHS).index(d)]
        for letter, kind, group, prize, sign in (("b", FIGHT, 1, 0, None), ("W", FIGHT, 1, 404, ("guarded", GUARDED, "icon_boss_02")), ("B", CHIEF, 2, 404, None), ("L", CHIEF, 2, egg, ("lair", LAIR, "icon_boss_03"))):
            number[letter, d] = idx = kind * 1000 + d * 10 + "bWBL".index(letter)
            at_fork = dict(Description=key(f"Cave_Event_{sign[0]}", *sign[1]), SignIcon=sign[2]) if sign else {}
            events.append(dict(Idx=idx, EventType=kind, **at_fork, Value=d * 10 + group, ClearReward=prize, IsRndEventList=int(letter == "b")))
    for g in FORKS:
        for d in DEPTHS:                        # a fork's fights must fit the depth it lies in
            number["f", g, d] = idx = FORK * 1000 + g * 100 + d
            events.append(dict(Idx=idx, EventType=FORK, Value=g * 100 + d))
    event = lambda letter, d: number.get(letter) or number[letter, d]
    tracks, forks = [], []
    for first, table in TRACKS.items():
        d = depth(first, DEPTHS)
        odds(*(rate for _l, rate in table))
        for n, (letters, rate) in enumerate(table):
            assert len(letters) == 10 and letters[-1] == "B", letters
            tracks.append(dict(Idx=1 if first == 1 else first * 10 + n, GroupID=first, Rate=rate, EventList=[number["f", FORK_OF[first], d] if l == "f" else event(l, d) for l in letters]))
    for g, table in FORKS.items():
        odds(*(rate for _l, rate in table))
        for d in DEPTHS:
            for n, (letters, rate) in enumerate(table):
                assert len(letters) == 3 and "f" not in letters, letters
                forks.append(dict(Idx=(g * 100 + d) * 10 + n, GroupID=g * 100 + d, CaveEventID=[event(l, d) for l in letters], Rate=rate))
    used = {v for t in tracks for v in t["EventList"]}
    forks = [f for f in forks if any(e["Idx"] in used and e["Value"] == f["GroupID"] and e["EventType"] == FORK for e in events)]
    events = [e for e in events if e["EventType"] != FORK or e["Idx"] in used]
    write("CaveEvent", sorted(events, key=lambda e: e["Idx"]))
    write("CaveTrack", tracks)
    write("CaveForked", forks)
    odds(*SURPRISE_RATE.values())
    assert all(any(e["EventType"] == k and e["IsRndEventList"] for e in events) for k in SURPRISE_RATE)
    write("CaveRndEventRate", [dict(Idx=k, Weight=w) for k, w in SURPRISE_RATE.items()])
    # ---- stall, boosters, coins, ranks
    write("CaveShop", [dict(Idx=g * 100 + n, ProductGroupID=g, BoxID=b, Cost=c, Weight=w) for g, rows in STALL.items() for n, (b, c, w) in enumerate(rows, 1)])
    rows = [dict(Idx=i, Category=0, Name=show("CaveBuffInfo", i, "Name", *n), Desc=show("CaveBuffInfo", i, "Desc", *t), Icon=icon, Cost=c, BuffIcon=icon) for i, (n, t, icon, c) in BOOSTERS.items()]
    for cat, coins in COINS.items():
        assert len(coins) >= 3                  # three are offered, all different
        for n, (buff, text, icon) in enumerate(coins, 1):
            i = 1000 + cat * 10 + n
            rows.append(dict(Idx=i, Category=cat, Desc=show("CaveBuffInfo", i, "Desc", *text), Icon=icon, TargetCharacter=int(cat == 2), BuffID=buff, BuffIcon=icon))
    write("CaveBuffInfo", rows)
    write("CaveRank", [dict(Index=i, ShowText=show("CaveRank", i, "ShowText", *t), RankType=1 if r >= 1 else 2, Rank=r, FrameIcon=f, RewardBoxID=b, RewardRate=n) for i, (t, r, f, b, n) in enumerate(RANKS, 1)])
    write("CaveBanCharacter", [dict(Index=i, CharacterID=h) for i, h in enumerate(STAY_HOME, 1)])
    ref("CavelLevelData.MonsterID -> Monster", "CavelLevelData.PosID -> Spwan", "CaveTrack.EventList -> CaveEvent", "CaveForked.CaveEventID -> CaveEvent", "CaveBanCharacter.CharacterID -> Character")
