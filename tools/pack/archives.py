"""Writes zip archives that are the same bytes for the same content."""
import zipfile


def write(path, entries, packed=True):
    """`entries` are pairs of a name and its bytes."""
    path.parent.mkdir(parents=True, exist_ok=True)
    with zipfile.ZipFile(path, 'w') as archive:
        for name, content in sorted(entries):
            entry = zipfile.ZipInfo(name)                  # with a fixed date
            entry.external_attr = 0o644 << 16
            archive.writestr(entry, content, zipfile.ZIP_DEFLATED if packed else zipfile.ZIP_STORED)
