"""Generates the client's C++ from the schema files.

python3 protocol/generator OUTPUT   writes a header and a source for each schema file. Unchanged files keep their dates.
"""
import pathlib
import sys

import endpoints
import records
import schema


def write(path, text):
    if not path.exists() or path.read_text(encoding="utf-8") != text:
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(text, encoding="utf-8")


def main():
    output = pathlib.Path(sys.argv[1])
    try:
        schemas = schema.read_all(pathlib.Path(__file__).parent.parent)
    except schema.SchemaError as error:
        sys.exit(str(error))
    for name, file in schemas.items():
        writer = endpoints if file.services else records
        write(output / f"{name}.h", writer.header(file))
        write(output / f"{name}.cpp", writer.source(file))
    write(output / "operations.h", endpoints.OPERATIONS)
    write(output / "operations.cpp", endpoints.operations_source(schemas.values()))


if __name__ == "__main__":
    main()
