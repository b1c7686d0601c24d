"""Card sets, and the packs in which they are sold."""
from shorthand import written_out

BANNERS = {'blue': '0x2F74C8', 'green': '0x3C9A34', 'orange': '0xDD7415', 'purple': '0x8144B8', 'red': '0xC22F26',
           'brown': '0x7A5034', 'amber': '0xB8741C', 'grey': '0x6B6672'}
DATES = {'HypeStartDateUtc': 'hype', 'PresaleDateUtc': 'presale', 'LaunchDateUtc': 'launch'}


def sold_sets(content):
    return [row for row in content.table('sets') if row['sold'] == '1']


def multipacks(content):
    """A few packs, and a box of many, for every set in the shop: the standard pack's number and 1, and 2."""
    kinds = content.document('packDefs')['MultipackDefs']
    for row in sold_sets(content):
        for place, kind in enumerate(kinds, 1):
            yield {'DefId': int(row['pack']) + place, 'Enabled': True, 'Image': kind['Image'].format_map(row),
                   'PackDefIds': [int(row['pack'])] * kind['Count'], 'ExpansionId': int(row['id']),
                   'Price1': -1, 'Price2': -1, 'UseFixedPrice': False, 'IsBox': kind['IsBox']}


def expansion_defs(content):
    packs, bundles = pack_defs(content)['PackDefs'], list(multipacks(content))
    presales = content.document('expansionDefs')['PresaleBundles']
    sets = []
    for row in content.table('sets'):
        number, shown, sold = int(row['id']), row['shown'] == '1', row['sold'] == '1'
        definition = {
            'DefId': number, 'Name': row['name'], 'DisplayNew': False, 'ShowInCollection': shown,
            'ShowInDeckManager': shown, 'GrantToBetaPlayers': shown, 'ShowInPackStore': sold, 'ShowInSingleStore': sold,
            'ShowInDynamicMarket': sold, 'DynamicallyPriceGems': sold, 'ShowInDeckManagerUnowned': sold}
        definition |= {date: row[column] for date, column in DATES.items() if row[column]}
        if row['name'] in presales:
            definition['PresaleBundle'] = presales[row['name']]
        if sold:                                           # in the shop's order: the standard pack is the last one
            offered = [pack for pack in packs if pack['ExpansionId'] == number and pack['CardChances']]
            definition['PacksForSale'] = sorted(pack['DefId'] for pack in offered)
            definition['MultipacksForSale'] = [                # no box of the core set: its row has room for four tiles
                bundle['DefId'] for bundle in bundles if bundle['ExpansionId'] == number and not (bundle['IsBox'] and number == 0)]
        sets.append(definition)
    dated = sorted((row for row in sets if 'LaunchDateUtc' in row), key=lambda row: row['LaunchDateUtc'])
    for row in dated[-2:]:                                 # the set that is to come, and the newest until then
        row['DisplayNew'] = True
    return {'Expansions': sets}


def pack_defs(content):
    document = written_out(content.document('packDefs'))
    common, _ = document.pop('EverySet'), document.pop('Texts')
    for row in sold_sets(content):
        number = int(row['id'])
        document['PackDefs'].append(common | {
            'DefId': int(row['pack']), 'Image': f"packframe_{row['pack']}", 'BannerColour': BANNERS[row['colour']],
            'ExpansionId': number, 'ExpansionsToPullFrom': [number]})
    document['MultipackDefs'] = list(multipacks(content))
    return document


def pack_texts(content, texts):
    """Names and details of the packs that every set has, made from the set's own name."""
    patterns = content.document('packDefs')['Texts']
    for row in sold_sets(content):
        number, words = int(row['pack']), {'set': texts[f"expansion_name_{row['name']}"]}
        for end, pattern in patterns['pack'].items():
            yield f'pack_{number}_{end}', pattern.format_map(words)
        for place, kind in enumerate(patterns['multipack'], 1):
            for end, pattern in kind.items():
                yield f'multipack_{number + place}_{end}', pattern.format_map(words)
