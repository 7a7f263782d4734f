#!/usr/bin/env python3
"""Fighters: writes the tables of heroes, helper, battle pets, their skills and everything that flies, glows and sounds.

  python3 fighters.py          -> ../../*.json, ../texts-fighters.tsv, ../anims-fighters.tsv, ../art-fighters.tsv
The people stand in fighters_heroes.py, monsters' tricks in fighters_monsters.py, effects and sounds in fighters_stage.py.
"""
import csv, json, pathlib
from fighters_heroes import *
import fighters_monsters, fighters_stage
here = pathlib.Path(__file__).resolve().parent
tables = here.parents[1]
MAX_LEVEL = 60              # highest skill level; the same number as the highest grade, since a grade opens one level
ENCORE = .7                 # force of the encore against the rage skill it repeats
T = {n: [] for n in 'Character Ani parts Helper Active Passive Standby SkillMove SkillLvUp Buff Dispell Effects Projectile Sound Costume Costume_Ability CharSeal MythArmsSkill'.split()}
TEXT, ART = [], []          # (key, English, Korean); (resource, art file, how)


def add(table, **row):
    """One row; pairs of texts go into the table in English and into the text file in both languages."""
    key = next(iter(row.values()))
    for c, v in list(row.items()):
        if isinstance(v, tuple):
            if v[1]: TEXT.append((f'{table}.{key}.{c}', *v))
            row[c] = v[0]
        elif isinstance(v, float):
            row[c] = round(v, 4)
        elif isinstance(v, list):
            row[c] = [round(x, 4) if isinstance(x, float) else x for x in v]
    T[table].append({c: v for c, v in row.items() if v not in (None, '', 0, 0.0, []) or c == next(iter(row))})


def table(name):
    f = tables / f'{name}.json'
    return json.loads(f.read_text())['Rows'] if f.exists() else []


CONST = {r['Const']: r['Value'] for r in table('CONST')}
MANA = CONST.get('Stat_Mana_Default', 10)


# ------------------------------------------------------------------ what skills leave on people
def put_buffs(index, rows):
    for n, b in enumerate(rows, 1):
        chance, longer, trigger, bonus = b.get('chance'), b.get('longer', (0, 0)), b.get('trigger', (0, 0)), b.get('bonus', (0, 0, 0))
        color, alpha = b.get('flash', ('', 0))
        add('Buff', SeqNo=index * 10 + n, Index=index, Dispellable=b.get('fixed', 1), AttributeMain=b.get('attr', UP), AttributeDetail=b.get('detail', 0),
            GameMode=b.get('mode', 0), Type=b['kind'], When=b['when'], Target=b['who'], StatType=b['stat'], ApplyCalc=b['calc'], ApplyValue=b['value'],
            Immune=b.get('immune', 0), ApplyTime=b['sec'], ApplyTimeBonusTerm=longer[0], ApplyTimeBonus=longer[1], ApplyLevel=b['more'],
            ValueBonusStat=bonus[0], ValueBonusStatRatio=bonus[1], ValueBonusStatCalcType=bonus[2], Period=b.get('period', 0),
            RateDefault=chance[0] if chance else -1, RateLevel=chance[1] if chance else -1, BuffGroup=b.get('group', 0), Trigger=trigger[0], TriggerValue=trigger[1],
            Overlap=b.get('stack', 0), FillColor=color, FillAlpha=alpha, Effect=b.get('effect', 0), Icon=b.get('icon', ''), FloatingText=b.get('say'))


def put_dispel(group, rows):
    for n, d in enumerate(rows, 1):
        add('Dispell', Index=group * 10 + n, GroupID=group, When=d['when'], Dodgeable=d['dodge'], Target=d['who'], DispelledMain=d['main'], DispelledDetail=d['detail'],
            RateDefault=d['rate'], RatebonusTerm=d['term'], RateBonus=d['step'], Effect=d['effect'])


def put_shot(idx, p, force=1.0):
    """A thing that flies. -> its Projectile Idx"""
    kind, par = 0, [0]
    if p.get('buffs'): put_buffs(idx, p['buffs']); kind, par = 2, [idx]
    if p.get('push'): kind, par = p['push'][0], [p['push'][1]]
    area = p.get('area')
    t = p['fly']
    range_type = 1 if not area or t in (5, 6) else 2 if p.get('splash') else 3     # 5 and 6 use the area themselves
    add('Projectile', Idx=idx, Prefab='Projectile/' + p['pic'], Type=t, Pass=p.get('through', 0), PosX=p.get('x', .6), PosY=p.get('y', 0 if t == 2 else 1.1),
        PosZ=0 if t == 6 else -5, Height=p.get('top', 0), Velocity=p['v'], Buff=kind, BuffPar=par, Dispell=p.get('off', 0), Parameter=p.get('par', [0]),
        ParamBonusTerm=p.get('further', (0, 0))[0], ParamBonus=p.get('further', (0, 0))[1], RangeType=range_type, RangeValue=list(area or (0, 0)),
        AtkRate=p['rate'] * force, DamagedEffect=p.get('fx', 0), AttackEffect=p.get('land', 0), DamagedSound='Sound/' + p['snd'] if p.get('snd') else '')
    return idx


# ------------------------------------------------------------------ skills
TYPE = {'near': 1, 'shoot': 2, 'call': 3, 'leap': 4, 'bless': 5, 'heal': 5, 'jump': 5, 'retreat': 6, 'dash': 7, 'wake': 8}
REACH = {'near': 1, 'leap': 12, 'dash': 7, 'shoot': 6}


def put_skill(owner, k, sid, name=None, icon='', text=None, force=1.0, karma=0, grow=None, price=None):
    """One Active row with all that hangs on it. `price` = (open grade, ladder offset) of skills that are bought with karma."""
    do, seq = k['do'], k['seq']
    area, splash = k.get('area'), k.get('splash')
    target_dead_ok = do in ('bless', 'heal', 'jump', 'retreat', 'wake', 'call', 'dash') or area
    par = list(k.get('par', [1 if do == 'heal' else splash or k.get('sec', 0)]))
    kind, bpar = 0, [0]
    if k.get('buffs'): put_buffs(sid, k['buffs']); kind, bpar = 2, [sid]
    if k.get('push'): kind, bpar = k['push'][0], [k['push'][1]]
    if k.get('idle_stun'): kind = 4
    if k.get('dispel'): put_dispel(sid, k['dispel'])
    value = k.get('grow', .06 if grow is None else grow)
    if do in ('near', 'leap'): events = [round(h * force, 3) for h in k['hits']]
    elif do == 'shoot':
        events, made = [], {}
        for p in k['shots']:
            same = repr(p)
            if same not in made: made[same] = put_shot(sid * 10 + len(made) + 1, {**p, 'splash': splash}, force)
            events.append(made[same])
    elif do == 'call': events = [k['who']]
    elif do == 'retreat': events = [0]
    elif do == 'dash':
        r, events, value = k['run'], [sid], 0
        left = {}
        for n, when in enumerate(('hitbuff', 'endbuff')):
            if r.get(when): left[when] = sid * 10 + 8 + n; put_buffs(left[when], r[when])
        add('SkillMove', Index=sid, AniIdx=seq, Pivot=r['pivot'], Modx=r['x'], MoveSpeed=r['speed'], SkillAniDist=r['near'], ReachMoveTime=r['last'],
            HitTargetEffect=r['fx'], HitAtkRatio=r['hit'] * force - r['per'], HitAtkRatioPerLevel=r['per'], HitBonusStatCalcType=1, HitBuffID=left.get('hitbuff', 0),
            EndTargetAreaFront=r['area'][0], EndTargetAreaEnd=r['area'][1], EndTargetEffect=r['endfx'], EndAtkRatio=r['end'] * force - r['per'], EndAtkRatioPerLevel=r['per'],
            EndBonusStatCalcType=1, EndBuffID=left.get('endbuff', 0), EnableInRaid=r['raid'])
    else: events = [1] * k.get('times', 1)
    b = k.get('bonus', (0, 0, 0))
    if b[1] == 'mana': b = (b[0], 1 / MANA, b[2])      # the default mana multiplies by one
    open_, offset = price or (0, 0)
    dist = k.get('dist', REACH.get(do, 12))
    add('Active', ID=sid, CharIdx=owner, SeqNo=seq, IsKarmaSkill=karma, OpenGrade=open_, UnableMod=k.get('ban'), Name=name or k['name'], SkillIcon=icon, IsSkill=int(seq > 1),
        Property=k.get('kind', 1), AirGround=k.get('air', 3), Type=TYPE[do], Detect=40.0, KeyEvent=events, Parameter=par, Buff=kind, BuffPar=bpar, Dispell=sid if k.get('dispel') else 0,
        Distance=float(dist), Distance2=dist + 2.0, RangeType=3 if target_dead_ok and not splash else 2 if splash and do != 'shoot' else 1, RangeValue=list(area or (0, 0)),
        Target=k.get('prefer'), TargetDistOrder=2 if k.get('far') else 0, DamagedEffect=k.get('fx', 0) if do in ('near', 'leap') else k.get('hitfx', 0),
        Description=text or k.get('text'), ValueLevel=value, ValueBonusStat=b[0], ValueBonusStatRatio=b[1], ValueBonusStatCalcType=b[2],
        MaxLevel=MAX_LEVEL if price else 1, PriceGroup=1, StartPrice=offset, StartGrade=open_ - 1 if price else 0, SkillCastHPRate=k.get('angry', 0), MultiSummon=k.get('many', 1) if do == 'call' else 0)
    if k.get('snd'): add('Sound', Idx=sid * 10 + 1, Skill=sid, Name='sound', Resource='Sound/' + k['snd'])
    if k.get('show'):                                       # appears with the blow: at 0 before the user, 2 on the target; monsters are drawn facing left
        art, at, *x = k['show']
        add('Effects', Idx=sid * 10 + 1, Skill=sid, Name='hit', Prefab='Effects/Skill/' + art, IsChild=at, PosX=float(x[0]) if x else 0, PosZ=-.5, RotationY=0 if owner in STATS else 1)
    return sid


def hero_skill_id(hero, seq): return hero * 100 + seq


def icon_name(hero, i): return f'pc{hero}_{i}' if isinstance(i, int) else i


def put_hero_skills(hero):
    skills = list(SKILLS[hero])
    rage = next(k for k in skills if k['seq'] == 5)
    for k in skills:
        put_skill(hero, k, hero_skill_id(hero, k['seq']), icon=icon_name(hero, k['icon']), price=(k['open'], max(0, k['open'] - 1)))
    encore = {**rage, 'seq': 7}
    put_skill(hero, encore, hero_skill_id(hero, 7), name=('Encore: ' + rage['name'][0], '앙코르: ' + rage['name'][1]), icon=icon_name(hero, rage['icon']),
              text=('Once more, without the rage. ' + rage['text'][0], '분노 없이 한 번 더. ' + rage['text'][1]), force=ENCORE, price=(8, 7))
    # what the two mythic weapons make of the first skill: stronger, and it grows with the weapon
    first = next(k for k in skills if k['seq'] == 2)
    for n, (seq, title, force) in enumerate(((8, ('Mythic: ', '신화: '), 1.5), (9, ('Beyond: ', '신화 너머: '), 2.0))):
        after = hero_skill_id(hero, seq)
        k = {**first, 'seq': seq, 'buffs': [{**b, 'value': lift(b, force)} for b in first.get('buffs', [])]}
        put_skill(hero, k, after, name=tuple(a + b for a, b in zip(title, first['name'])), icon=icon_name(hero, first['icon']), text=first['text'], force=force, karma=1, grow=.03)
        add('MythArmsSkill', Index=hero * 10 + n, CharID=hero, ArmsID=(hero - 1000) * 1000 + 7 + n, SeqNoBefore=2, SeqNoAfter=seq, ActiveIDBefore=hero_skill_id(hero, 2), ActiveIDAfter=after)


def lift(b, force):
    """A stronger blessing or curse: 1.2 becomes 1.3 at force 1.5, 0.8 becomes 0.7."""
    return round(1 + (b['value'] - 1) * force, 3) if b['calc'] == 1 else b['value']


# ------------------------------------------------------------------ passives
SAYS = {  # stat: (English, Korean, is it a share?), {t} = whose
    HP: ('Health', '체력', 1), DELAY: ('Attack speed', '공격 속도', 1), ATK: ('Attack', '공격력', 1), DEF: ('Defence', '방어력', 1), MDEF: ('Magic defence', '마법 방어력', 1), CRIT: ('Critical chance', '치명타 확률', 1),
    CPOW: ('Critical power', '치명타 위력', 1), HIT: ('Accuracy', '명중률', 1), DOD: ('Dodge', '회피율', 1), SPEED: ('Walking speed', '이동 속도', 1), 27: ('Protection from critical hits', '치명타 저항', 1),
    LEVEL: ('Extra levels', '추가 레벨', 0), 10: ("Gold of Gribble's errands", '그리블 심부름 골드', 1), 11: ("Discount on Gribble's levels", '그리블 레벨업 할인', 1), 12: ("Discount on heroes' levels", '영웅 레벨업 할인', 1),
    13: ('Seconds saved on every errand', '심부름 시간 단축(초)', 0), 14: ('Karma of a return', '귀환 카르마', 1), 17: ('Grains a time for the hourglass', '한 번에 차는 모래알', 0), 18: ('Chance that the hourglass fills', '모래시계가 찰 확률', 1),
    20: ('Longest jump, in stages', '최대 도약 스테이지', 0), 38: ('Chance to catch a soul', '영혼을 얻을 확률', 1), 39: ('Souls a time', '한 번에 얻는 영혼', 0), 41: ('Farthest head start, in stages', '앞선 출발 최대 스테이지', 0),
    42: ('Dragon pepper saved at a head start', '앞선 출발에서 아끼는 용 고추', 0), 43: ('Mana of single drops', '빛 한 방울의 마나', 0), 44: ('Mana of the whole umbrella', '우산 전체의 마나', 0)}
GROWING = {HP, ATK, DEF, MDEF}
STAT_ICON = {HP: 'icon_stat_health', ATK: 'icon_stat_attack', DEF: 'icon_stat_armour', DELAY: 'icon_stat_attack_speed', MDEF: 'icon_stat_magic_armour', CRIT: 'icon_stat_critical', CPOW: 'icon_stat_critical_power', HIT: 'icon_stat_hit',
             DOD: 'icon_stat_dodge', SPEED: 'icon_stat_speed', LEVEL: 'icon_shop_buff_10', 10: 'icon_gold_02', 11: 'icon_shop_buff_12', 12: 'icon_shop_buff_12', 13: 'icon_stat_cooldown', 14: 'icon_spirit_01',
             17: 'icon_timer', 18: 'icon_timer', 20: 'icon_arrow_right', 38: 'icon_stat_hit', 39: 'icon_stat_hit', 41: 'icon_home', 42: 'icon_dragon_food_01', 43: 'icon_stat_magic_armour', 44: 'icon_stat_magic_armour', 27: 'icon_stat_critical'}
MANA_STATS = (43, 44)


def put_passive(pid, owner, p, icon, open_=0, group=2, seal=False, offset=0, free=False, most=MAX_LEVEL):
    """free: no grade is asked for the next level"""
    name, stat, to, a, b = p
    en, ko, share = SAYS[stat]
    if stat in MANA_STATS: a += MANA                     # the stat counts from the default on
    hole = '{0:P}%' if share else '{0}'
    plain = to == PRICE or not share and stat != LEVEL or stat in (18, 38)
    who = ('', '') if plain else ('Own ', '자신의 ') if to == UNIT else ('Everybody: ', '모두의 ')
    text = (who[0] + (en[0].lower() + en[1:] if who[0] else en) + f' +{hole}', who[1] + ko + f' +{hole}')
    add('Passive', ID=pid, CharIdx=owner, Category=int(seal), OpenGrade=open_, Name=name, SkillIcon=icon, Type=stat, Target=to, Parameter=[float(a), float(b or 0)],
        Description=text, MaxLevel=most, PriceGroup=group, StartPrice=offset, StartGrade=-1 if seal or free else max(0, open_ - 1))


def put_passives():
    for hero in STATS:
        for n, (p, open_) in enumerate(zip(PASSIVES[hero], (0, 2, 4, 6, 10))):
            icon = icon_name(hero, 6) if n == 0 else STAT_ICON[p[1]] if n < 4 else 'icon_spirit_02' if STATS[hero][13] == 1 else 'icon_spirit_03'
            put_passive(hero * 100 + 51 + n, hero, p, icon, open_, group=4 if n == 4 else 3 if p[2] != UNIT else 2, seal=n == 4, offset=max(0, open_ - 1) if n < 4 else 0)
    for n, (p, (open_, offset, most)) in enumerate(zip(PASSIVES[3001], GRIBBLE)):
        put_passive(300151 + n, 3001, p, GRIBBLE_ICON[n], open_, group=3, offset=offset, free=True, most=most)
    for n, p in enumerate(LUCKY, 1):
        put_passive(9100 + n, 0, p, STAT_ICON[p[1]], most=1)


# ------------------------------------------------------------------ help from the wings
def put_wings():
    for hero in STATS:
        kind, a, b = WINGS.get(hero, (2, .08, .008))
        seq = WINGS_SKILL.get(hero, 4)
        k = next(x for x in SKILLS[hero] if x['seq'] == seq)
        support = next(x for x in SKILLS[hero] if x['icon'] == 4)
        text = {1: ('While waiting in the wings: finds a weapon stone on {0:P}% of all stages.', '무대 뒤에서 기다리는 동안 스테이지의 {0:P}%에서 강화석을 찾아요.'),
                2: ('While waiting in the wings: may run in and use {0}. Chance a stage:', '무대 뒤에서 기다리다가 달려 나와 {0} 사용. 스테이지당 확률:'),
                3: ('While waiting in the wings: uses {0} all the same.', '무대 뒤에서 기다리는 동안에도 {0} 사용.')}[kind]
        open_ = k['open']
        add('Standby', Index=hero * 100 + 61, CharIdx=hero, OpenGrade=open_, Name=('From the wings: ' + support['name'][0], '무대 뒤에서: ' + support['name'][1]), Description=text,
            SkillIcon=icon_name(hero, 4), Type=kind, SkillID=hero_skill_id(hero, seq), Parameter=[float(a), float(b)], MaxLevel=30, PriceGroup=2, StartPrice=max(1, open_ - 1), StartGrade=max(0, open_ - 1))


# ------------------------------------------------------------------ people
def face(hero):
    """Portrait group. Code shows Tavikoo as sprite 0501, so he and Tempest change places."""
    return {1004: '05', 1005: '04', 3001: '15'}.get(hero, '99' if hero > 9000 else f'{hero - 1000:02}')


def portrait(hero, n): return f'hero_{face(hero)}_{n:02}'


def put_people():
    for hero, (en, ko, hp, atk, df, mdf, delay, least, speed, most, crit, cpow, dod, seal, (stage, returns), gems) in STATS.items():
        seqs = [k['seq'] for k in SKILLS[hero]]
        order = [x for x in (6, 1, 1, 1, 2, 1, 1, 3, 1, 2, 1, 4, 7) if x in seqs or x == 7]
        if hero == 1008: order = [10 if x == 3 else x for x in order]      # 3 is the soul skill, which waits for a full drum
        h, w = SIZE.get(hero, USUAL_SIZE)
        if returns: when = (f'Joins from stage {{0}}, after {returns} return{"s" * (returns > 1)}', f'{returns}번 귀환한 뒤 {{0}}스테이지부터 합류')
        else: when = ('Joins from stage {0}', '{0}스테이지부터 합류')
        TEXT.append((f'CHAR_CONCEPT_{hero}', *ABOUT[hero][0]))
        add('Character', ID=hero, Name=(en, ko), UnitType=hero - 1000, Attribute=seal, Height=h, Width=w, CharacterIcon=portrait(hero, 1), CharacterIconClose=portrait(hero, 1) + '_close',
            Weapon=f'Weapon/PC{hero}', AirGround=2 if hero in FLIES else 1, Type1=200 if SKILLS[hero][0]['do'] == 'shoot' or SKILLS[hero][0].get('dist', 1) > 3 else 100, Type2=2 if hero in HUGE else 1, Ani=hero, Pos=hero - 1000,
            RunSound='' if hero in FLIES else 'Sound/step_soft_' + str(hero % 3 + 1), HP=float(hp), ATK=float(atk), DEF=float(df), MDEF=float(mdf), CRIT=crit, CPOW=cpow, HIT=1.0, DOD=dod,
            ATTDELAY=delay, MOVSPD=speed, HPinc=1.03, ATTinc=1.03, DEFinc=1.03, MaxATTDELAY=least, MaxMOVSPD=float(most), BeginSkill=OPENS_WITH.get(hero, 0), MineSkill=5, RageSkill=5, SkillSeq=order,
            DefaultArmsID=(hero - 1000) * 1000 + 1, IsSale=int(hero != 1001), SaleImg=portrait(hero, 1) + '_sale', SaleConditionStage=stage, SaleConditionReborn=returns, PriceCash=gems,
            UISaleCondition=when, CharStory=ABOUT[hero][1], CharConcept=f'CHAR_CONCEPT_{hero}', Skin='base')
        put_hero_skills(hero)
        ART.append((f'PC/PC{hero}', f'heroes/{hero}/rig.txt', 'skeleton of the parts in that folder, skin "base"'))
        ART.append((f'Atlas/Character/Character_Atlas_{face(hero)}/{portrait(hero, 1)}', f'heroes/{hero}/portrait.svg',
                    f'also {face(hero)}01 in Atlas/Common/Common Character; _close = the same, larger and with face_joy; _sale = the whole figure in pose cheer'))
    pets = {9990: ('Tuffet', '터핏', 0), 9991: ('Pendle', '펜들', 30), 9992: ('Nubbin', '너빈', 60)}
    for n, (pet, (en, ko, stage)) in enumerate(pets.items(), 1):
        TEXT.append((f'CHAR_CONCEPT_{pet}', *ABOUT[pet][0]))
        icon = f'pet_99_{n:02}'
        add('Character', ID=pet, Name=(en, ko), UnitType=98, Attribute=1, Height=1.8, Width=1.2, CharacterIcon=icon, CharacterIconClose=icon + '_close', AirGround=1, Type1=100, Type2=1, Ani=pet, Pos=1,
            RunSound='Sound/step_soft_3', HP=100.0, ATK=10.0, DEF=1.0, MDEF=1.0, HIT=1.0, ATTDELAY=1.0, MOVSPD=4.4, HPinc=1.03, ATTinc=1.03, DEFinc=1.03, MaxATTDELAY=.2, MaxMOVSPD=9.0,
            IsSale=int(n > 1), SaleImg=icon + '_sale', SaleConditionStage=stage, UISaleCondition=('Joins from stage {0}', '{0}스테이지부터 합류'), CharStory=ABOUT[pet][1], CharConcept=f'CHAR_CONCEPT_{pet}')
        ART.append((f'PC/PC{pet}', f'pets/{pet}/rig.txt', 'skeleton; worn parts are the skins of table parts'))
        ART.append((f'Atlas/Character/Character_Atlas_99/{icon}', f'icons/icon_tabmenu_01{35 + 3 * (n - 1)}.svg', f'head of the pet; also 99{n:02} in Atlas/Common/Common Character'))
    TEXT.append(('CHAR_CONCEPT_3001', *ABOUT[3001][0]))
    add('Helper', ID=3001, Name=('Gribble', '그리블'), UnitType=99, CharacterIcon=portrait(3001, 1), CharacterIconClose=portrait(3001, 1) + '_close', Ani=3001, Pos=1, MOVSPD=4.2, Height=1.9, Width=1.0,
        UISaleCondition=('Joins from stage {0}', '{0}스테이지부터 합류'), CharConcept='CHAR_CONCEPT_3001', Skin='base')
    ART.append(('PC/PC3001', 'heroes/3001/rig.txt', 'skeleton, skin "base"'))
    ART.append((f'Atlas/Character/Character_Atlas_15/{portrait(3001, 1)}', 'heroes/3001/portrait.svg', 'also 1501 in Atlas/Common/Common Character'))


# ------------------------------------------------------------------ how they move
def hero_ani(hero):
    """Element n - 1 of each list belongs to the skill of sequence number n."""
    by = {k['seq']: k for k in SKILLS[hero]}
    by[7], by[8], by[9] = by[5], by[2], by[2]
    n = range(1, max(by) + 1)
    get = lambda f, none='': [f(by[i]) if i in by else none for i in n]
    trim = lambda v, z: v[:max([i + 1 for i, x in enumerate(v) if x != z] or [0])]
    casts = get(lambda k: k.get('cast', 'dash_ready' if k['do'] == 'dash' else ''))
    loops = get(lambda k: k['loop'][0] if 'loop' in k else 'dash' if k['do'] == 'dash' else '')
    counts = get(lambda k: k['loop'][1] if 'loop' in k else 0, 0)
    add('Ani', Idx=hero, Prefab=f'PC/PC{hero}', Scale=.9, Idle='idle', Run='run', Damaged='hit', Die='fall', Die2='fall_far', Back='flung', Yattack=by[1].get('up', ''),
        Skills=get(lambda k: k['ani'], 'strike1'), Casts=trim(casts, ''), Loops=trim(loops, ''), LoopCount=trim(counts, 0), Stun='dizzy', Dance='dance')


def put_anis():
    for hero in STATS: hero_ani(hero)
    # Who only comes along is small, and hides nobody who fights.
    # Skills: 1 the bonus dance, 2 a tap, 3 the dance of a period package (its events "dia" pay, "dia_end" ends it)
    add('Ani', Idx=3001, Prefab='PC/PC3001', Scale=.78, Idle='idle', Run='run', Damaged='hit', Die='run_away', Die2='run_away', Back='flung', Skills=['dance', 'tap', 'dance_gems'], Stun='dizzy', Dance='dance')
    for pet in (9990, 9991, 9992):
        add('Ani', Idx=pet, Prefab=f'PC/PC{pet}', Scale=.55, Idle='idle_1', Run='run_1', Damaged='hit', Die='run_1', Die2='run_1', Back='flung', Skills=['dance'], Stun='dizzy', Dance='dance')
    for n in range(1, 13):
        add('Ani', Idx=8000 + n, Prefab=f'Pet/pet_{n:02}', Scale=.75, Idle='idle', Run='run', Damaged='hit', Die='run_away', Die2='run_away', Skills=['dance'], Dance='dance')
        ART.append((f'Pet/pet_{n:02}', f'pets/pet_{n:02}.svg', 'one piece: bobs, hops, turns'))


# ------------------------------------------------------------------ clothes, gear, seals, prices
def put_costumes():
    for hero, two in COSTUMES.items():
        for n, (name, text, asset, price, sale, use, opt, swap) in enumerate(two, 1):
            cid, icon = hero * 100 + n, portrait(hero, n + 1)
            window = ('2026-12-20 00:00:00', '2027-02-28 23:59:59') if sale == 2 else ('', '')
            add('Costume', CostumeID=cid, CostumeGID=cid, Character=hero, CostumeIndex=n, Name=name, Desc=text, PriceType=asset, Price=price, CharacterIcon=icon, CharacterIconClose=icon + '_close',
                SkinName=f'c{n}', CharacterBigIconPath='Atlas/Common/Common Character', CharacterBigIcon=f'{face(hero)}{n + 1:02}', SaleImg=icon + '_sale', Saleperiod=sale, SaleStart=window[0], SaleEnd=window[1],
                UseperiodType=use, UseperiodOpt=opt, CostumeFX='spark' if price >= 900 else '0')
            stat = (ATK, HP, DEF)[hero % 3]
            if n == 1: bonus = [(ATK, UNIT, .1)]
            elif hero == 3001: bonus = [(10, GROUP, .1)]
            else: bonus = [(stat, GROUP, .03), (CPOW, UNIT, .1)]
            if hero == 3001 and n == 1: bonus = [(10, PRICE, .1)]
            if hero == 3001 and n == 2: bonus = [(14, PRICE, .05)]
            for m, (st, to, v) in enumerate(bonus, 1):
                add('Costume_Ability', Index=cid * 10 + m, CostumeID=cid, Type=st, Target=to, Parameter=v)
            ART.append((f'PC/PC{hero} skin c{n}', 'the hero\'s own parts', 'exchange papers: ' + swap))


GEAR = ('head', 'face', 'body', 'tool')


def put_parts():
    """What battle pets wear: weapon (pet - 1000) x 1000 + set x 10 + slot shows the skin of that name; 99001..99004 are the bare slots."""
    for slot, what in enumerate(GEAR, 1):
        add('parts', Idx=slot, ArmsID=99000 + slot, Parts=slot, Type=1, Skin=f'bare_{what}')
    for p, pet in enumerate((9990, 9991, 9992)):
        for s in range(1, 7):
            for slot, what in enumerate(GEAR, 1):
                skin = f'{pet}_{what}_{s}'
                add('parts', Idx=(p * 6 + s) * 10 + slot, ArmsID=(pet - 1000) * 1000 + s * 10 + slot, Parts=slot, Type=1, Skin=skin)
                ART.append((f'PC/PC9990..9992 skin {skin}', f'pets/{pet}/{what}_{s}.svg', 'fits all three pets'))


def skill_price(level):
    """Karma of a step: 20 at first, level 10 of one skill about 1,500 in sum; later it climbs more gently."""
    return 20 * 1.5 ** min(level - 1, 9) * 1.3 ** max(0, min(level - 10, 20)) * 1.2 ** max(0, level - 30)


def put_prices():
    nice = lambda x: int(round(x, 2 - len(str(int(x))))) if x >= 100 else int(round(x))
    for lv in range(0, 2 * MAX_LEVEL + 12):
        c = skill_price(max(1, lv))
        add('SkillLvUp', Level=lv, Cost=[nice(c * f) for f in (1, .8, 1.6, 8)], TransSeal=1 + lv // 3)


ALWAYS, MISSION, ACHIEVEMENT = 0, 1, 2                    # what opens a profile picture


def put_seals():
    """Profile pictures: met, beaten, worn. The numbers of missions and achievements stand in ids-town.txt."""
    n = 0
    def seal(group, group_name, place, icon, art, name, text, need=ALWAYS, what=0):
        nonlocal n; n += 1
        add('CharSeal', Index=n, GroupID=group, SealID=place, Icon=icon, GroupName=group_name if place == 0 else '', SealName=name, SealDesc=text, ReqCheckData=need, ReqDataID=what, ReqDataLevel=int(need == ACHIEVEMENT))
        ART.append((f'Atlas/Common/User Profile/{icon}', art, 'in a round leather ring'))
    who = [3001] + list(STATS)
    folder = lambda h: f'heroes/{h}/portrait.svg'
    names = {h: v[:2] for h, v in STATS.items()} | {3001: ('Gribble', '그리블')}
    for place, h in enumerate(who):                       # who has practised a little has earned a picture
        seal(1, ('The Troupe', '유랑 극단'), place, f'profile_{h}', folder(h), names[h], ABOUT[h][0], *(() if h in (3001, 1001) else (ACHIEVEMENT, h - 500)))
    for place, (pet, pair) in enumerate({9990: ('Tuffet', '터핏'), 9991: ('Pendle', '펜들'), 9992: ('Nubbin', '너빈')}.items()):
        seal(2, ('Good Company', '좋은 친구들'), place, f'profile_{pet}', f'icons/icon_tabmenu_01{35 + 3 * place}.svg', pair, ABOUT[pet][1])
    for place, (art, (pair, text, mission)) in enumerate(fighters_monsters.BOSS_SAYS.items()):
        seal(3, ("The Snuffer's Folk", '촛불끄개 일당'), place, f'profile_{art}', f'monsters/{art}_icon.svg', pair, text, MISSION, mission)
    place = 0
    for h in who[1:] + [3001]:
        for c, (name, text, *_, swap) in enumerate(COSTUMES[h], 1):
            seal(4, ('The Wardrobe', '분장실'), place, f'profile_{h}_{c}', f'{folder(h)}, exchange papers: {swap}', name, text, ACHIEVEMENT, (929 if h == 3001 else 901 + 2 * (h - 1001)) + c - 1); place += 1


def main():
    put_people()
    put_passives(); put_wings(); put_anis(); put_costumes(); put_parts(); put_prices(); put_seals()
    fighters_monsters.put(add, put_skill, table, ART)
    fighters_stage.put(add, put_buffs, ART)
    put_dispel(7900, [take_off(FOE, UP, when=3, rate=3000, dodge=1, effect=202)])      # the ledger owl takes back what was given
    for name, rows in T.items():
        key = next(iter(rows[0])) if rows else ''
        if name not in ('CharSeal', 'Standby', 'parts'): rows.sort(key=lambda r: r[key])
        (tables / f'{name}.json').write_text('{"Rows":[\n' + ',\n'.join(json.dumps(r, ensure_ascii=False) for r in rows) + '\n]}\n')
    out = here.parent
    def tsv(f, head, rows):
        with open(out / f, 'w', newline='') as h:
            w = csv.writer(h, delimiter='\t', lineterminator='\n', quoting=csv.QUOTE_NONE, quotechar=None); w.writerow(head); w.writerows(rows)
    tsv('texts-fighters.tsv', ('key', 'English', 'Korean'), TEXT)
    tsv('art-fighters.tsv', ('resource', 'art file', 'how'), ART)
    tsv('anims-fighters.tsv', ('who', 'animation', 'seconds', 'loop', 'poses', 'events'), fighters_stage.ANIMATIONS)
    print({n: len(r) for n, r in T.items()}, len(TEXT), 'texts')


if __name__ == '__main__':
    main()
