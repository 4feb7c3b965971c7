"""Checks that files compile alone. In a batch, a file can use the includes of its neighbours, and nobody notices.

  check_alone.py [FILE…]    after a build; without files, those that the last day's commits have changed, 100 at most
"""
import concurrent.futures
import json
import os
import re
import subprocess
import sys

MOST = 100  # takes 15 seconds; after a large rename, all files would take minutes


def git(*arguments):
    return subprocess.run(['git', *arguments], capture_output=True, text=True, check=True).stdout.split('\n')


def changed_files():
    last = int(git('log', '-1', '--format=%ct')[0])
    return git('log', '--format=', '--name-only', f'--since={last - 24 * 3600}', '--', '*.cpp', '*.h')


def errors_of(row):
    """Returns the compiler's errors for a file, without generating code."""
    command = re.sub(r' -o \S+ -c ', ' -fsyntax-only ', row['command'])
    run = subprocess.run(command, shell=True, cwd=row['directory'], capture_output=True, text=True)
    return run.stderr if run.returncode else ''


with open('build/compile_commands.json', encoding='utf-8') as stream:
    rows = {os.path.relpath(row['file']): row for row in json.load(stream)}
# A changed header is compiled with the .cpp file of the same name.
paths = dict.fromkeys(re.sub(r'\.h$', '.cpp', path) for path in sys.argv[1:] or changed_files())
paths = [path for path in paths if os.path.exists(path)][:MOST]
if unknown := [path for path in paths if path not in rows]:
    sys.exit(f'build/compile_commands.json has no row for {unknown[0]}: build the target compile_commands')
with concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as pool:
    errors = [text for text in pool.map(errors_of, [rows[path] for path in paths]) if text]
print(*errors[:20], sep='\n', end='')
print(f'{len(paths)} files compile alone' if not errors else f'{len(errors)} files need includes of their own')
sys.exit(1 if errors else 0)
