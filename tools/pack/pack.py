#!/usr/bin/env python3
"""Packs the game's content into the archives that the client loads: pack.py DATA SITE."""
import base64
import json
import pathlib
import sys

import archives
import campaign
import cards
import texts
from tables import Content


def deck_rules(content):
    document = content.document('deckRules')
    return [document['Every'] | rules for rules in document['Rules']]


# Documents that come from tables, wholly or in part. Any other is a file in documents/.
FROM_TABLES = {'cardDefs': cards.card_defs, 'deckRules': deck_rules, 'mobDefs': campaign.mob_defs,
               'worldMap': campaign.world_map}


def data_archive(content):
    names = {path.stem for path in (content.folder / 'documents').glob('*.json')} | set(FROM_TABLES)
    for name in names:
        document = FROM_TABLES[name](content) if name in FROM_TABLES else content.document(name)
        yield name + '.json', base64.b64encode(json.dumps(document, separators=(',', ':')).encode('ascii'))


def main(data, site):
    content = Content(pathlib.Path(data))
    site = pathlib.Path(site)
    archives.write(site / 'data.zip', data_archive(content))
    archives.write(site / 'assets/zip/localizations.zip', [('localizations.id.eng.csv', texts.text_table(content))])


main(*sys.argv[1:])
