#!/usr/bin/env python3
"""Lets the standard Thrift compiler make C++ of the schema files, and lists its records beside ours for the tests.

Usage: standard_code.py SCHEMAS OUTPUT   what has not changed keeps its time
"""
import concurrent.futures
import pathlib
import subprocess
import sys
import tempfile

schemas, output = pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2])
sys.path.insert(0, str(schemas / "generator"))
import records  # noqa: E402
import schema  # noqa: E402


def compile_schema(file, folder):
    options = "no_ostream_operators,no_default_operators"
    run = subprocess.run(["thrift", "-nowarn", "-I", schemas, "-out", folder, "--gen", f"cpp:{options}", file.path],
                         capture_output=True, text=True)
    if run.returncode:
        sys.exit(f"{file.path}: error: {run.stdout}{run.stderr}")


def order_of_keys(file):
    """Records that are a map's keys need an order in the standard code: any will do for a map of one."""
    keys = {type.arguments[0].definition for record in file.records for field in record.members
            for type in field.type.each() if type.name == "map" and type.arguments[0].definition}
    return "".join(f"namespace quib::protocol::{file.name} {{\n"
                   f"inline bool operator<(const {key.name}&, const {key.name}&) {{ return false; }}\n}}\n"
                   for key in keys if key.kind == "struct" and key.schema is file)


def registry(files):
    """One line per record: our table, and the standard code that reads and writes the same record."""
    lines = [f"    {{&Quib::Client::{records.qualified(record)}::Own, Pass<quib::protocol::{name}::{record.name}>}},\n"
             for name, file in files for record in file.records]
    includes = "".join(f'#include "protocol/{name}.h"\n#include "standard/{name}_types.h"\n' for name, file in files)
    return (f'{includes}#include "tests/client/StandardRecords.h"\n\n'
            "const std::vector<StandardRecord>& StandardRecords() {\n"
            f"  static const std::vector<StandardRecord> all{{\n{''.join(lines)}  }};\n  return all;\n}}\n")


def main():
    files = [(name, file) for name, file in schema.read_all(schemas).items() if not file.services]
    with tempfile.TemporaryDirectory() as folder, concurrent.futures.ThreadPoolExecutor() as pool:
        list(pool.map(lambda file: compile_schema(file[1], folder), files))
        made = {path.name: path.read_text() for path in pathlib.Path(folder).iterdir() if "_types." in path.name}
    for name, file in files:
        made[f"{name}_types.h"] += order_of_keys(file)
    made["registry.cpp"] = registry(files)
    output.mkdir(parents=True, exist_ok=True)
    for name, text in made.items():
        path = output / name
        if not path.exists() or path.read_text() != text:
            path.write_text(text)


main()
