"""Gives each file of a batch a row of its own in compile_commands.json, where editors and clang-tidy look for it.

  compile_commands.py compile_commands.json
"""
import json
import os
import re
import sys


def rows_of(row):
    if '/Unity/unity_' not in row['file']:
        return [row]
    with open(row['file'], encoding='utf-8') as batch:
        paths = re.findall(r'#include "(.*)"', batch.read())
    return [row | {'file': path, 'command': row['command'].replace(row['file'], path)} for path in paths]


with open(sys.argv[1], encoding='utf-8') as stream:
    rows = [each for row in json.load(stream) for each in rows_of(row)]
with open(sys.argv[1] + '.new', 'w', encoding='utf-8') as stream:  # keeps the old file complete if the disk is full
    json.dump(rows, stream, indent=1)
os.replace(stream.name, sys.argv[1])
