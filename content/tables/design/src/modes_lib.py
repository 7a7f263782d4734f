"""What all generators of the modes share: writing tables, collecting texts, and the checks that keep a reader from tripping."""
import json, pathlib
DATA = pathlib.Path(__file__).resolve().parent.parent
TEXTS, REFS, PICTURES = [], [], []
HEROES = list(range(1001, 1015))


def write(name, rows):
    (DATA.parent / f"{name}.json").write_text('{"Rows":[\n' + ",\n".join(json.dumps(r, ensure_ascii=False) for r in rows) + "\n]}\n")


def load(name):
    return json.loads((DATA.parent / f"{name}.json").read_text())["Rows"]


def show(table, key, column, en, ko):
    """A text the client shows as it stands in the table: English goes into the table, both into the text file."""
    TEXTS.append((f"{table}.{key}.{column}", en, ko))
    return en


def key(name, en, ko):
    """A text the client looks up: the key goes into the table."""
    if (name, en, ko) not in TEXTS:
        TEXTS.append((name, en, ko))
    return name


def drawn(resource, file, how):
    """A resource that is not simply the art file of the same name (-> ../art-modes.tsv)."""
    PICTURES.append((resource, file, how))


def ref(*lines):
    REFS.extend(lines)


def odds(*parts, total=10000):
    """Chances that are drawn from must sum up; say so where they are written."""
    assert sum(parts) == total, f"chances {parts} sum up to {sum(parts)}"
    return list(parts)


def curve(points, x):
    """A line through (x, y) points, straight between them, its last slope going on."""
    for (a, ya), (b, yb) in zip(points, points[1:]):
        if x <= b or (b, yb) == points[-1]:
            return ya + (yb - ya) * (x - a) / (b - a)


def nice(x, digits=2):
    """Round to so many leading digits, as numbers on a sign."""
    x = int(round(x))
    n = max(0, len(str(abs(x))) - digits)
    return int(round(x / 10 ** n)) * 10 ** n
