"""What heroes cost, and the ten stars that each of them can earn."""
from tables import settings

STARS = 10
COUNTERS = [f'HERO_SPECIFIC_{number}' for number in range(1, 6)]
RIVALS = {'LIGHT': 'DARK', 'DARK': 'LIGHT', 'MYSTICAL': 'ELEMENTAL', 'ELEMENTAL': 'MYSTICAL', 'ANCIENT': 'ALCHEMY',
          'ALCHEMY': 'ANCIENT', 'NONE': 'NONE'}


def store_data(content):
    document = content.document('heroStoreData')
    prices = document.pop('PriceOfTier')
    given = {row['hero'] for row in content.table('campaign_1')}
    document['Prices'] = [
        {'HeroDefId': number, 'UnlocksInCampaign': hero['id'] in given, 'ShowNewFlag': False} | prices[hero['tier']]
        for number, hero in content.heroes.items()]
    return document


def word(faction):
    return 'unaligned' if faction == 'NONE' else faction.capitalize()


def stars_of(hero, number, table):
    """The stars that all can earn, those for this hero and its abilities, then feats, which go round from hero to
    hero. A feat counts in a counter that none of the hero's abilities writes."""
    known = {'all', hero['id'], hero['ability1'], hero['ability2'], hero['ability3']} - {''}
    own = [row for row in table if row['for'] in known]
    feats = [row for row in table if row['for'] == 'feat']
    free = [counter for counter in COUNTERS if not any(counter in row['statistic'].split() for row in own)]
    chosen = [row for row in own if row['value']][:STARS]
    start = 3 * number
    for place in range(STARS - len(chosen)):
        chosen.append(feats[(start + place) % len(feats)] | {'statistic': free[place]})
    names = {'faction': hero['faction'], 'rival': RIVALS[hero['faction']]}
    words = {'Faction': word(names['faction']), 'Rival': word(names['rival'])}
    return [row | {'statistic': row['statistic'].format_map(names), 'text': row['text'].format_map(words)}
            for row in chosen]


def all_stars(content):
    table = content.table('hero_stars')
    return {hero['id']: stars_of(hero, number, table) for number, hero in enumerate(content.heroes.values())}


def star_defs(content):
    document = content.document('heroStars')
    document['HeroStars'] = [
        {'HeroDefId': int(hero), 'Stars': [
            {'DefId': number, 'StatName': star['statistic'], 'Value': int(star['value']),
             'Params': settings(star['parameters']) or None} for number, star in enumerate(stars, 1)]}
        for hero, stars in all_stars(content).items()]
    return document


def star_texts(content):
    for hero, stars in all_stars(content).items():
        for number, star in enumerate(stars, 1):
            yield f'hero_achievement_{hero}_{number}_name', star['name']
            yield f'hero_achievements_{hero}_{number}_desc', star['text']
