"""Screens show a refusal as a text key, so every result that the practice server can give needs a text."""
import json
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parents[2]
texts = {row["Idx"] for row in json.loads((root / "content/tables/UIText.json").read_text())["Rows"]}
codes = [(path.relative_to(root), code)
         for path in sorted((root / "practice").rglob("*.*")) if path.suffix in (".cpp", ".h")
         for code in re.findall(r'"(__\w+)"', path.read_text())]
missing = [f"{path}: {code} has no text" for path, code in codes if code not in texts]
sys.exit("\n".join(missing) or (0 if codes else "no results were read"))
