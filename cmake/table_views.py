#!/usr/bin/env python3
"""table_views.py SCHEMAS OUT - writes the C++ side of the design tables from their schemas.

  OUT/rows/CName.h      the row view of one table
  OUT/Reader.h          TBL::Reader, one keyed map per table; it only declares the row views
  OUT/ReaderFields.inc  the initialisers of its fields
  OUT/Schemas.inc       the columns of every table, for the verifier, the builder and the printer

A file is written only when its text changes, so that nothing compiles again without cause.
"""
import pathlib
import re
import sys

NOTICE = '// Written by cmake/table_views.py from src/tables/schema.\n'
TYPES = {  # schema type: (C++ type, TBL::Kind)
    'int': ('int', 'INT'),
    'long': ('int64_t', 'LONG'),
    'float': ('float', 'FLOAT'),
    'double': ('double', 'DOUBLE'),
    'bool': ('bool', 'BOOL'),
    'string': ('std::string', 'STRING'),
}


def read_columns(path):
    """[(name, type, is a vector)] in slot order"""
    text = re.sub(r'//.*', '', path.read_text(encoding='utf-8'))
    body = re.search(r'table C%s \{(.*?)\}' % path.stem, text, re.S)[1]
    columns = []
    for field in filter(str.strip, body.split(';')):
        match = re.fullmatch(r'\s*(\w+)\s*:\s*(\[?)(\w+)\]?\s*', field)
        if not match or match[3] not in TYPES:
            sys.exit(f'{path.name}: "{field.strip()}" is no plain column')
        columns.append((match[1], match[3], bool(match[2])))
    return columns


def read_list(path, columns):
    """{table: key type} in the order of the list"""
    tables = {}
    for line in path.read_text(encoding='utf-8').splitlines():
        if line and not line.startswith('#'):
            name, key, key_type = line.split()
            if columns[name][0] != (key, key_type, False):
                sys.exit(f'{path.name}: the first column of {name} is not {key}:{key_type}')
            tables[name] = key_type
    return tables


def view_owner(name, columns):
    """Numbered tables with equal columns (StageData_1, StageData_2) share one row view: that of the first."""
    stem = re.sub(r'_\d+$', '', name)
    return next(n for n in sorted(columns) if re.sub(r'_\d+$', '', n) == stem and columns[n] == columns[name])


def accessors(slot, name, kind, vector):
    cpp = TYPES[kind][0]
    if vector:
        return [f'{cpp} {name}(int j) const {{ return ReadElement<{cpp}>({slot}, j); }}',
                f'int {name}Length() const {{ return ReadLength({slot}); }}',
                f'std::vector<{cpp}> {name}() const {{ return ReadVector<{cpp}>({slot}); }}',
                f'void Copy{name}(std::vector<{cpp}>& to) const {{ ReadInto({slot}, to); }}']
    lines = [f'{cpp} {name}() const {{ return Read<{cpp}>({slot}); }}']
    if kind == 'string':
        lines.append(f'std::string_view {name}View() const {{ return Read<std::string_view>({slot}); }}')
        lines.append(f'bool Has{name}() const {{ return Holds({slot}); }}')
    return lines


def row_header(name, columns):
    owner = view_owner(name, columns)
    if owner != name:
        include, body = f'tables/rows/C{owner}.h', f'using C{name} = C{owner};\n'
    else:
        lines = [f'C{name}() = default;', f'explicit C{name}(Row row) : Row(row) {{}}']
        lines += [line for slot, column in enumerate(columns[name]) for line in accessors(slot, *column)]
        include = 'tables/store/Row.h'
        body = f'struct C{name} : Row {{\n' + ''.join(f'  {line}\n' for line in lines) + '};\n'
    return f'{NOTICE}#pragma once\n\n#include "{include}"\n\nnamespace TBL::Data {{\n{body}}}\n'


def reader_header(tables, columns):
    owners = {name: view_owner(name, columns) for name in tables}
    views = ''.join(f'struct C{n};\n' if o == n else f'using C{n} = C{o};\n' for n, o in owners.items())
    maps = ''.join(f'using {n} = {"TextMap" if key == "string" else "IntMap"}<Data::C{n}>;\n' for n, key in tables.items())
    fields = ''.join(f'  const TBL::{n}& {n};\n' for n in tables)
    return f'''{NOTICE}#pragma once

#include "tables/store/Map.h"

namespace TBL {{

namespace Data {{
{views}}}

{maps}
class Version;

// The keyed map of every table. Throws when a table is missing or has a key twice.
class Reader {{
  std::vector<std::shared_ptr<const void>> maps;

 public:
  explicit Reader(const Version& version);

{fields}}};

}}
'''


def reader_fields(tables):
    return NOTICE + ',\n'.join(f'{n}(Keep<TBL::{n}>(maps, version, "{n}"))' for n in tables) + '\n'


def schemas(tables, columns):
    def column(name, kind, vector):
        return f'{{"{name}", Kind::{TYPES[kind][1]}, {str(vector).lower()}}}'

    lists = ''.join(f'constexpr Column columnsOf{n}[] = {{{", ".join(column(*c) for c in columns[n])}}};\n' for n in tables)
    return NOTICE + lists + 'constexpr Schema schemas[] = {\n' + ''.join(f'  {{"{n}", columnsOf{n}}},\n' for n in tables) + '};\n'


def main(folder, out):
    columns = {path.stem: read_columns(path) for path in folder.glob('*.fbs')}
    tables = read_list(folder / 'tables.txt', columns)
    files = {out / 'rows' / f'C{name}.h': row_header(name, columns) for name in columns}
    files[out / 'Reader.h'] = reader_header(tables, columns)
    files[out / 'ReaderFields.inc'] = reader_fields(tables)
    files[out / 'Schemas.inc'] = schemas(tables, columns)

    (out / 'rows').mkdir(parents=True, exist_ok=True)
    for stale in set((out / 'rows').iterdir()) - set(files):
        stale.unlink()
    for path, text in files.items():
        if not path.exists() or path.read_text() != text:
            path.write_text(text)


if __name__ == '__main__':
    main(*map(pathlib.Path, sys.argv[1:]))
