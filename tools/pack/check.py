#!/usr/bin/env python3
"""Checks that what belongs together is there: check.py SOURCES SITE MANIFEST. Lists every fault, ends with 1 if any.

- Each text that the sources look up by a whole key, and each that a document's record needs, stands in the tables.
- Each picture that a document names is drawn.
- Each card, hero, pack, rule and dialog that a document names exists.
"""
import base64
import csv
import io
import json
import pathlib
import re
import sys
import zipfile

LOOK_UP = re.compile(r'(?<!\w)L\(\s*"([^"]+)"\s*[,)]')
# Keys of documents whose values are names of pictures.
PICTURES = set('''AfterTextImageName Background BackgroundImage BattleBackground BeforeTextImageName CardImage
    DefaultDefeatTextImageName DefeatTextImageName DisplayImageName FooterImageName Icon IconName Image ImageName
    MapResourceName OverlayImageName SetIcon'''.split())


# Keys whose values are ids, by what they are ids of. No id, or a stand-in for one, is 0 or below.
LINKS = {
    'card': 'BonusCards CardDefId CardDefIds CardIds Cards Deck ExclusiveCardDefId InitialCards PlayerDeck '
            'PredefinedCards UnlockPromoCards',
    'dialog': 'DialogDefId',
    'hero': 'HeroDefId HeroId PlayerHeroOverride RivalHeroId',
    'deck rule': 'DeckRuleDefId DeckRulesForSkirmish',
    'mob': 'MobDefId MobDefs',
    'multipack': 'MultipacksForSale',
    'pack': 'PackDefId PackDefIds PacksForSale TutorialPackDefId',
    'sequence': 'SequenceName',
    'set': 'ExpansionDefId ExpansionId ExpansionsToPullFrom',
}


def read_site(site):
    with zipfile.ZipFile(site / 'data.zip') as archive:
        documents = {name.removesuffix('.json'): json.loads(base64.b64decode(archive.read(name)))
                     for name in archive.namelist()}
    with zipfile.ZipFile(site / 'assets/zip/localizations.zip') as archive:
        table = io.StringIO(archive.read('localizations.id.eng.csv').decode(), newline='')
        return documents, {row['key'] for row in csv.DictReader(table)}


def walk(value, path=''):
    """Every plain value with the keys that lead to it."""
    if isinstance(value, dict):
        for key, item in value.items():
            yield from walk(item, f'{path}/{key}')
    elif isinstance(value, list):
        for item in value:
            yield from walk(item, path)
    else:
        yield path, value


def rewards(value):
    """Every reward that names a thing: {"Type": "card", "DefId": 12, "Amount": 1}."""
    if isinstance(value, dict) and {'Type', 'DefId', 'Amount'} <= set(value):
        yield value
    for item in value.values() if isinstance(value, dict) else value if isinstance(value, list) else ():
        yield from rewards(item)


def numbers(records, key='DefId'):
    return [record[key] for record in records]


def broken_links(documents):
    cards = [card for kind in ('Creature', 'Gear', 'Spell', 'World') for card in documents['cardDefs'][kind]]
    known = {
        'card': numbers(cards), 'dialog': numbers(documents['dialogDefs']['DialogDefs']),
        'hero': numbers(documents['cardDefs']['Hero']), 'deck rule': numbers(documents['deckRules']),
        'mob': numbers(documents['mobDefs']['Mobs']), 'multipack': numbers(documents['packDefs']['MultipackDefs']),
        'pack': numbers(documents['packDefs']['PackDefs']),
        'sequence': numbers(documents['tutorialSequences']['Tutorials'], 'SequenceName'),
        'set': numbers(documents['expansionDefs']['Expansions']),
    }
    kinds = {key: kind for kind, keys in LINKS.items() for key in keys.split()}
    for name, document in documents.items():
        for path, value in walk(document):
            kind = kinds.get(path.rsplit('/', 1)[-1])
            if kind and value not in known[kind] and not (isinstance(value, int) and value <= 0):
                yield f'{name}{path}: no {kind} {value}'
    for reward in rewards(documents['worldMap']):
        if reward['Type'] in known and reward['DefId'] not in known[reward['Type']]:
            yield f"worldMap: no {reward['Type']} {reward['DefId']}"


def needed_texts(documents):
    """Texts by the families of their keys: the client puts these together from a record's id."""
    ids = lambda name, table, key='DefId': numbers(documents[name][table], key)
    families = {
        'achievement_{}_name achievement_{}_description': ids('achievements', 'AchievementDefs'),
        'ad_{}_title ad_{}_description': ids('ads', 'Ads'),
        'advanced_tutorial_{}_name advanced_tutorial_{}_desc': ids('tutorialDefs', 'AdvancedTutorialDefs'),
        'arena_quest_{}_description': ids('ladderQuests', 'Quests', 'QuestType'),
        'deck_rules_{}_name': numbers(documents['deckRules']),
        'essence_{}_name': ids('craftingData', 'EssenceDefs'),
        'expansion_name_{} deck_manager_set_filter_{}': ids('expansionDefs', 'Expansions', 'Name'),
        'multipack_{}_name multipack_{}_details': ids('packDefs', 'MultipackDefs'),
        'pack_{}_name pack_{}_details': ids('packDefs', 'PackDefs'),
        'player_stat_group_{}': ids('displayStats', 'PlayerStatGroupDefs'),
        'hero_stat_group_{}': ids('displayStats', 'HeroStatGroupDefs'),
        'set_{}_name set_{}_description': ids('expansionDefs', 'Expansions'),
        'skirmish_rule_filter_{}': documents['ladderDefs']['DeckRulesForSkirmish'],
        'social_wallpost_{}_title social_wallpost_{}_message social_wallpost_{}_action_text':
            ids('socialData', 'WallpostRewardDefs', 'WallpostType'),
        'stone_{}_name stone_{}_description': ids('craftingData', 'StoneDefs'),
        'tournament_name_{}': [definition['DefId'] for kind in ('Constructed', 'Sealed', 'Draft')
                               for definition in documents['tournaments'][f'{kind}Tournaments']],
        '{}_name {}_desc': ids('storeData', 'Bundles', 'Identifier') + ids('storeData', 'SpecialBundles', 'Identifier'),
        '{}_name': ids('storeData', 'StarterPacks', 'Identifier'),
        'ladder_{}_name ladder_{}_title': range(10),
        'ladder_{}_description': documents['ladderDefs']['DisplayArenas'],
    }
    for family, members in families.items():
        for key in family.split():
            yield from (key.format(member) for member in members)
    for dialog in documents['dialogDefs']['DialogDefs']:
        for place, panel in enumerate(dialog['Dialog']):
            yield f"dialog_{dialog['DefId']}_{place}"
            yield panel.get('ButtonTextOverrideToken', 'dialog_popup_next_button')
    for kind, groups in documents['displayStats'].items():
        owner = 'player' if kind.startswith('Player') else 'hero'
        yield from (f"{owner}_statistic_{stat['StatId'].lower()}" for group in groups for stat in group['Stats'])
    yield from map_texts(documents['worldMap'])


def map_texts(world):
    yield from (f'campaign_defeat_{line}' for line in world['DefaultDefeatText'])
    for world_map in world['Maps']:
        for node in world_map['Nodes']:
            yield f"battle_name_{node['BattleNameId']}"
            yield from (f'campaign_dialog_{node[key]}' for key in ('BeforeTextId', 'AfterTextId') if key in node)
            yield from (f'campaign_defeat_{line}' for line in node.get('DefeatText', []))
            battle = node.get('BattleNode', {})
            if 'ChallengeData' in battle:
                yield f"challenge_node_{world_map['DefId']}_{node['DefId']}_text"
            if 'SurvivalData' in battle:
                number = battle['SurvivalData']['SurvivalDefId']
                yield from (f'survival_{number}_name', f'survival_{number}_description')
            if 'UnlockHeroData' in battle:
                yield f"campaign_hero_unlock_{battle['UnlockHeroData']['HeroDefId']}"


def main(sources, site, manifest):
    documents, texts = read_site(pathlib.Path(site))
    faults = set()
    for path in sorted(pathlib.Path(sources).rglob('*.[ch]*')):
        asked = LOOK_UP.findall(path.read_text(encoding='utf-8'))
        faults |= {f'{path}: no text {key}' for key in asked if key not in texts}
    faults |= {f'no text {key}' for key in needed_texts(documents) if key not in texts} | set(broken_links(documents))
    with open(manifest, encoding='utf-8', newline='') as table:
        pictures = {row['name'] for row in csv.DictReader(table)}
    for name, document in documents.items():
        for path, value in walk(document):
            if path.rsplit('/', 1)[-1] in PICTURES and value and value not in pictures:
                faults.add(f'{name}{path}: no picture {value}')
    print(*sorted(faults), f'{len(texts)} texts, {len(faults)} faults', sep='\n')
    sys.exit(bool(faults))


main(*sys.argv[1:])
