"""What guilds sell, and what tournaments pay."""
from shorthand import written_out


def guild_data(content):
    """Guilds sell the cards of their own set and of the armoury, at a price by rarity and under conditions in turn."""
    document = content.document('guildData')
    terms = document['GuildStoreCards']
    document['GuildStoreCards'] = offers = []
    for name, conditions in terms['UnlockFunctions'].items():
        cards = [card for card in content.cards.values() if card['set'] == name]
        for place, card in enumerate(cards):
            offers.append({
                'CardDefId': int(card['id']), 'Enabled': True, 'UnlockFunction': conditions[place % len(conditions)],
                'Price1': 0, 'PriceHonour': terms['PriceHonour'][card['rarity']],
                'Price2': terms['Price2'][card['rarity']]})
    return document


def tournaments(content):
    """Prizes are written as a number for each rank, from the winner on: packs of the newest set, or credits."""
    document = written_out(content.document('tournaments'))
    for table in document['PayoutDefs']:
        kind, rounds = table.pop('Type'), table.pop('Rounds')
        table['RoundPayouts'] = [
            {'NumberOfRounds': int(number), 'RankPayouts': [
                {'Rank': rank, 'PayoutType': kind, 'PayoutData': [0] * amount if kind == 'PACKS' else amount}
                for rank, amount in enumerate(amounts, 1)]}
            for number, amounts in rounds.items()]
    return document
