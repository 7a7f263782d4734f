"""How the server opens a box: the reference for whoever writes it, and what items_sim.py plays with. Reads only the tables."""
import json, pathlib, random
tables = pathlib.Path(__file__).resolve().parents[2]
rows = lambda name: json.loads((tables / f"{name}.json").read_text())["Rows"]
ARMS, HERO, WEAPON, BOX = 2, 6, 13, 99


class Boxes:
    def __init__(self, rng=None):
        self.rng = rng or random.Random(1)
        self.content, self.by_grade, self.pity, self.unlucky = {}, {}, {}, {}
        for r in rows("ArmsBox"): self.content.setdefault(r["BoxID"], {}).setdefault(r["BoxLv"], []).append(r)
        for a in rows("Arms"):
            for kind in (0, a["Type"]): self.by_grade.setdefault((a["RealGrade"], kind), []).append(a["ID"])
        for r in rows("ArmsBoxStress"): self.pity[r["BoxID"]] = (r["OpenSequence"], r["StressMax"])     # the grade promised, and after how many boxes

    def open(self, box, level=1):
        """-> [(reward type, id, count)]; weapons always leave as type 2, since that is the kind the screens can show."""
        entries = self.content[box].get(level) or self.content[box][1]
        sure = [r for r in entries if r["Ratio"] >= 10000]
        draw = [r for r in entries if r["Ratio"] < 10000]
        out = [x for r in sure for x in self.take(r, level)]
        got = set()
        for n in range(max(1, draw[0].get("RewardCountTotal", 1)) if draw else 0):
            r = self.rng.choices(draw, [d["Ratio"] for d in draw])[0]
            if n == 0 and box in self.pity and self.unlucky.get(box, 0) >= self.pity[box][1] - 1:
                r = next((d for d in draw if d.get("Rarity") == self.pity[box][0]), r)
            got.add(r.get("Rarity", 0) if r["EventType"] == ARMS else 0)
            out += self.take(r, level)
        if box in self.pity: self.unlucky[box] = 0 if self.pity[box][0] in got else self.unlucky.get(box, 0) + 1
        return out

    def take(self, r, level):
        n = self.rng.randint(r["RewardCountMin"], r["RewardCountMax"])
        one = (r.get("ClassType") or [0])[0]
        if r["EventType"] == ARMS: return [(ARMS, self.rng.choice(self.by_grade[r["Rarity"], one]), 1) for _ in range(n)]
        if r["EventType"] == WEAPON: return [(ARMS, one, n)]
        if r["EventType"] == BOX: return [(BOX, r["Rarity"], n)]
        return [(r["EventType"], one, n)]
