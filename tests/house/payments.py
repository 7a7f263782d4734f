"""LostAnswersTest loses the answer to everything that pays or charges: to each request of the client whose reply brings
balances, tickets or rewards, or whose handler at the practice server, with the functions beside it, gives or takes any
or counts up or down what a player has."""
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parents[2]
READS = {'_get_asset', '_guild_mission_list'}  # they change nothing that counts
MONEY = re.compile(r'\b(?:Asset|RewardItem|OffRewards|JumpReward|WeaponItem|\w*Ticket\w*)>|\bRewardList ')
OWNED = r'(?:player|notes)[\w.()>-]*'
DEALS = re.compile(r'\bplayer\.(?:Pay|PayTickets|Give|Grant|GrantBox|OpenBox|TakeBox|TakeWeapon)\('
                   rf'|(?:\+\+|--){OWNED}|\b{OWNED}(?:\+\+|--| [-+]= )')


def read(folder, pattern='*.cpp'):
    return {path: path.read_text() for path in sorted((root / folder).rglob(pattern))}


replies, apis = {}, {}
for text in read('src/net', '*.h').values():
    for name, base, body in re.findall(r'^struct (\w+)(?: : (\w+))? \{\n(.*?)^\};', text, re.M | re.S):
        # What an operation's reply is made of: its own members, and another struct that it is or extends.
        ack = re.search(r'^    struct Ack(?: : ([\w:]+))? \{\n(.*?)^    \}', body, re.M | re.S)
        alias = re.search(r'^    using Ack = ([\w:]+);', body, re.M)
        replies[name] = (ack[1], ack[2]) if ack else (alias[1], '') if alias else (base, body)
        if api := re.search(r'Api = "(\w+)"', body):
            apis[name] = api[1]


def tells_money(name):
    base, members = replies.get((name or '').removesuffix('::Ack'), (None, ''))
    return bool(MONEY.search(members)) or base is not None and tells_money(base)


def deals(body, beside, seen=frozenset()):
    return bool(DEALS.search(body)) or any(deals(beside[name], beside, seen | {name})
                                           for name in re.findall(r'\b(\w+)\(', body)
                                           if name in beside and name not in seen)


sent = set()
for path, text in read('src').items():
    if 'src/net/' not in path.as_posix():
        sent.update(re.findall(r'\w+', text))

rows = set(re.findall(r'"(_\w+)"', (root / 'tests/app/LostAnswersTest.cpp').read_text()))
missing = []
for path, text in read('practice/handlers').items():
    functions = dict(re.findall(r'^\w[^\n;]*?(\w+)\([^;{]*\{\n(.*?)^\}', text, re.M | re.S))
    handlers = re.findall(r'^HANDLE\((\w+)\) \{(\}|\n.*?^\})', text, re.M | re.S)
    if len(handlers) != text.count('HANDLE('):
        missing.append(f'{path.relative_to(root)}: not every HANDLE(...) reads as this test expects')
    for name, body in handlers:
        if name in sent and apis[name] not in rows | READS and (tells_money(name) or deals(body, functions)):
            missing.append(f'{path.relative_to(root)}: {apis[name]} has no row in tests/app/LostAnswersTest.cpp')
sys.exit('\n'.join(missing) or (0 if rows else 'no rows were read'))
