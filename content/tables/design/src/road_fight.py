"""A fight of the road reduced to one line of units: they walk, strike, heal and fall in steps of 0.1 s.

Heroes and monsters fight with the rotations of the real tables (Character, Monster, Active, Projectile, Buff, SkillMove).
Overkill, walking, reach and areas count; flight times, knock-backs and blessings do not.
"""
import json, pathlib
TABLES = pathlib.Path(__file__).resolve().parents[2]
PARTY = [1001, 1003, 1007, 1006, 1011]                 # whom a player meets, in this order
JOIN = {1001: 0, 1003: 5, 1007: 15, 1006: 25, 1011: 40}   # ... and after which stage
STEP = 0.1
PROOF = {1: (1, 11), 2: (2, 12), 10: (10, 11, 12), 11: (11,), 12: (12,)}      # Monster.Immune: which damage it shrugs off
SKILL_TIME = {0: 0.5, 1: 0.9}                          # length of the animation of a basic attack and of a real skill


def load(name):
    return json.loads((TABLES / f"{name}.json").read_text())["Rows"]


class Act:
    """One action of a rotation: what it does to the target, to those beside it, and to its own side."""
    __slots__ = "time rate others near far heal heal_all ground kind".split()

    def __init__(self):
        self.time = self.rate = self.others = self.near = self.far = self.heal = self.heal_all = 0.0


class Skills:
    """Rotations by unit id and grade, read once."""
    def __init__(self):
        self.active = {}
        for r in load("Active"):
            self.active.setdefault(r["CharIdx"], {})[r["SeqNo"]] = r
        self.shots = {r["Idx"]: r for r in load("Projectile")}
        self.moves = {r["Index"]: r for r in load("SkillMove")}
        self.buffs = {}
        for r in load("Buff"):
            self.buffs.setdefault(r["Index"], []).append(r)

    def act(self, r):
        a, kind, keys = Act(), r["Type"], [k for k in r["KeyEvent"] if k > 0]
        a.time, a.ground, a.kind = SKILL_TIME[r.get("IsSkill", 0)], r["AirGround"] == 1, r["Property"]
        area = lambda kind, values, splash: (splash if kind == 2 else 1.0, *values[:2]) if kind in (2, 3) else (0.0, 0, 0)
        if kind in (1, 4):                             # strikes
            a.rate = sum(keys)
            share, a.near, a.far = area(r["RangeType"], r["RangeValue"], r["Parameter"][0])
            a.others = a.rate * share
        elif kind == 2:                                # throws
            for k in keys:
                p = self.shots[int(k)]
                a.rate += p["AtkRate"]
                share, near, far = area(p["RangeType"], p["RangeValue"], (p["Parameter"] or [0])[0] or 0.6)
                a.others, a.near, a.far = a.others + p["AtkRate"] * share, min(a.near, near), max(a.far, far)
        elif kind == 7:                                # runs through the line
            m = self.moves[int(keys[0])]
            a.rate = a.others = m["HitAtkRatio"] + m["EndAtkRatio"]
            a.near, a.far = -3, 3
        for b in self.buffs.get(int(r["BuffPar"][0]) if r.get("Buff") == 2 else 0, []):
            if b["Type"] == 1 and b.get("StatType") == 1 and b.get("AttributeDetail") == 6:     # heals
                if b["Target"] == 2:
                    a.heal_all += b["ApplyValue"] - 1
                else:
                    a.heal += b["ApplyValue"] - 1
        return a

    def rotation(self, row, grade=0):
        skills = self.active.get(row["ID"], {})
        return [self.act(skills[s]) for s in row["SkillSeq"] if s in skills and skills[s].get("OpenGrade", 0) <= grade]


class Unit:
    __slots__ = "x hp full atk armour proof delay speed reach half flies acts turn wait".split()

    def __init__(self, row, x, factor, acts, reach):
        self.x, self.hp = x, row["HP"] * factor
        dfn, mdef = row["DEF"] * factor, row["MDEF"] * factor
        self.armour, self.proof = {1: dfn, 11: dfn, 2: mdef, 12: mdef}, PROOF.get(row.get("Immune", 0), ())
        self.atk = row["ATK"] * factor * (1 + row["CRIT"] * (row["CPOW"] - 1))
        self.full, self.delay, self.speed, self.half = self.hp, row["ATTDELAY"], row["MOVSPD"], row["Width"] / 2
        self.reach, self.flies, self.acts, self.turn, self.wait = reach + self.half, row["AirGround"] == 2, acts, 0, 0.2


def turn(u, own, foes):
    """One unit's turn: find the nearest foe, walk to it or use the next skill."""
    target = min(foes, key=lambda f: abs(f.x - u.x))
    gap = target.x - u.x
    if abs(gap) >= u.reach + target.half:
        u.x += u.speed * STEP if gap > 0 else -u.speed * STEP
        return
    a = u.acts[u.turn % len(u.acts)]
    u.turn += 1
    u.wait = a.time + u.delay
    if a.heal or a.heal_all:
        weak = min(own, key=lambda h: h.hp)
        for h in own:
            h.hp = min(h.full, h.hp + h.full * (a.heal_all + (a.heal if h is weak else 0)))
    if a.rate:
        for f in list(foes):
            rate = a.rate if f is target else a.others if a.others and a.near <= abs(f.x - u.x) - abs(gap) <= a.far else 0
            if rate and not (a.ground and f.flies):
                f.hp -= 1.0 if a.kind in f.proof else max(1.0, u.atk * rate - f.armour.get(a.kind, 0))
                if f.hp <= 0:
                    foes.remove(f)


def fight(heroes, monsters, limit=58.0):
    """-> (won, seconds, share of the party's health left)"""
    t, full = 0.0, sum(h.full for h in heroes)
    while t < limit:
        t += STEP
        for side, other in ((heroes, monsters), (monsters, heroes)):
            for u in list(side):
                u.wait -= STEP
                if u.wait <= 0 and other:
                    turn(u, side, other)
        if not heroes:
            return False, t, 0.0
        if not monsters:
            return True, t, sum(h.hp for h in heroes) / full
    return False, t, 0.0


class Field:
    """Everything a fight needs: rows, places, rotations. heroes(...) and monsters(...) make fresh units."""
    def __init__(self, monsters, spots):
        self.mon, self.skills = {r["ID"]: r for r in monsters}, Skills()
        self.spots = {g: {s["Pos"]: s["PosX"] for s in reversed(spots) if s["Group"] == g} for g in (1, 2)}
        self.hero = {r["ID"]: r for r in load("Character") if r["ID"] < 9000}
        self.cache = {}

    def acts(self, row, grade=0):
        key = row["ID"], grade
        if key not in self.cache:
            self.cache[key] = self.skills.rotation(row, grade)
        return self.cache[key]

    def reach(self, row):
        return self.skills.active[row["ID"]][1]["Distance"]

    def heroes(self, ids, factor, grade=lambda i: 0, skill=1.0):
        """factor(id): everything that multiplies HP, ATK and DEF."""
        out = []
        for i in ids:
            r = self.hero[i]
            u = Unit(r, self.spots[1][r["Pos"]], factor(i), self.acts(r, grade(i)), self.reach(r))
            u.atk *= skill
            out.append(u)
        return out

    def monsters(self, design, level):
        out = []
        for n, (i, pos) in enumerate(zip(design["ID"], design["POS"])):
            r = self.mon[i]
            u = Unit(r, self.spots[2][pos] + 0.2 * (n % 2), r["HPinc"] ** (level - 1), self.acts(r), self.reach(r))
            u.wait = 0.3 + 0.1 * n
            out.append(u)
        return out
