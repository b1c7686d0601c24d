"""What the documents in data/documents/ leave out because it repeats.

- {"Every": {...}, "Each": [...]}: a list, or an object, of records that share the values of Every unless they name
  their own.
- "Portals": {"Price": 5}: the same price on every portal, under the keys that the client asks for.
- "Seasons": [["10-20", "11-03"]]: a sale that comes back every year, from noon to noon.
"""
PORTALS = 'armor dotcom kongregate newgrounds facebook yahoo miniclip ipad zevu china_web steam'.split()
YEARS = range(2024, 2041)


def written_out(value):
    if isinstance(value, list):
        return [written_out(item) for item in value]
    if not isinstance(value, dict):
        return value
    if 'Every' in value:
        return shared(value['Every'], value['Each'])
    record = {key: written_out(item) for key, item in value.items() if key not in ('Portals', 'Seasons')}
    for kind, price in value.get('Portals', {}).items():
        record |= {f'{kind}_portal_{portal}': price for portal in PORTALS}
    if 'Seasons' in value:
        sales = [(f'{year}-{first} 12:00', f'{year + (last < first)}-{last} 12:00')    # some last into the new year
                 for year in YEARS for first, last in value['Seasons']]
        record['SaleStartTimes'], record['SaleEndTimes'] = map(list, zip(*sales))
    return record


def shared(every, each):
    if isinstance(each, dict):
        return {key: written_out(every | record) for key, record in each.items()}
    return [written_out(every | record) for record in each]
