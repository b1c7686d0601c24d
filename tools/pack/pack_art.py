#!/usr/bin/env python3
"""Packs pictures, clips and sounds where the client asks for them: pack_art.py SITE MANIFEST...

A manifest lists files, each with its pack: `initial` or a number for an archive, a folder of the site for a file that
the client fetches by itself. What only goes into other files, as the parts of clips do, has a pack that is neither.
"""
import collections
import csv
import os
import pathlib
import shutil
import sys

import archives

PACKS = ['initial', *map(str, range(1, 17))]               # the client asks for each of them


def main(site, *manifests):
    site = pathlib.Path(site)
    packs = collections.defaultdict(list)
    for manifest in map(pathlib.Path, manifests):
        with open(manifest, encoding='utf-8', newline='') as table:
            for row in csv.DictReader(table):
                packs[row['pack']].append(manifest.parent / row['file'])
    for pack in PACKS:
        entries = [(file.name, file.read_bytes()) for file in packs[pack]]
        archives.write(site / f'assets/zip/assets_{pack}.zip', entries, packed=False)      # pictures are packed already
    folders = {site / pack: files for pack, files in packs.items() if '/' in pack}
    for folder in folders:
        shutil.rmtree(folder, ignore_errors=True)
    for folder, files in folders.items():
        folder.mkdir(parents=True, exist_ok=True)
        for file in files:
            os.link(file, folder / file.name)


main(*sys.argv[1:])
