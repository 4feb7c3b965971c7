"""Combines up to twelve .cpp files into a batch that is compiled as one file, which reads the headers and instantiates
their templates only once. The files of a batch are near each other, and their own names don't clash.

  batches.py FILE.cmake    run in the project's root; writes FILE.cmake only if it changes, and FILE.cmake.d for ninja

An edited file leaves its batch, so that from then on it is compiled alone. After an edit of a header, so do the files
that include it, unless they are too many. A new build folder begins with full batches.
"""
import os
import re
import sys

SIZE = 12
FEW = 100  # if more files are affected, as after a pull, they stay in their batches, which is faster
FOLDERS = ('app', 'client', 'engine', 'framework', 'sdk', 'source', 'tests')
TOKEN = re.compile(r'''//[^\n]*|/\*.*?\*/|^[ \t]*\#(?:\\\n|[^\n])*|'(?:\\.|[^'\\\n])*'|\d[\w.']*
                       |(?P<text>R"(\w*)\(.*?\)\2"|"(?:\\.|[^"\\\n])*")|(?P<token>->|::|[A-Za-z_]\w*|[^\s\w])''',
                   re.S | re.M | re.X)


class File:
    """The names that a file, or a batch of files, defines for itself, and all words in it.

    `names` has constants, functions and types. `aliases` has each alias with its definition, since two files may have
    the same one. `opened` are the namespaces of its `using namespace`: a batch needs the same ones in all its files.
    """

    def __init__(self, text):
        self.names, self.aliases, self.opened, self.words = set(), {}, set(), set()
        tokens = []
        for match in TOKEN.finditer(text):
            token = match['token'] or match['text'] and '""'
            if not token:
                self.names.update(re.findall(r'^\s*#\s*define\s+(\w+)', match.group()))
                continue
            if token[0].isidentifier() and not (tokens and tokens[-1] in ('.', '->', '::')):
                self.words.add(token)
            tokens.append(token)
        self._read(tokens)

    def _read(self, tokens):
        spaces = []  # the open namespaces; True if unnamed
        depth = 0  # of braces, except those of namespaces
        statement = []
        for token, following in zip(tokens, tokens[1:] + ['']):
            if depth:
                depth += (token == '{') - (token == '}')
                if depth or following in (';', ',', '{', ')', '.', '('):
                    continue
                self._declare(statement, any(spaces))
            elif token == '{' and statement[:1] != ['namespace']:
                depth = 1
                statement.append(token)
                continue
            elif token == '{':
                spaces.append(len(statement) == 1)
            elif token == '}':
                spaces.pop()
            elif token == ';':
                self._declare(statement, any(spaces))
            else:
                statement.append(token)
                continue
            statement = []

    def _declare(self, tokens, is_hidden):
        if tokens[:1] == ['template']:
            depth = 0
            for i, token in enumerate(tokens):
                depth += (token == '<') - (token == '>')
                if token == '>' and depth == 0:
                    tokens = tokens[i + 1:]
                    break
        if tokens[:1] == ['using'] and tokens[1] in ('namespace', 'enum'):
            self.opened.add(''.join(tokens[2:]))
        elif tokens[:1] in (['using'], ['namespace']):
            name = tokens[1] if '=' in tokens else tokens[-1]
            self.words.add(name)
            self.aliases[name] = ''.join(tokens)
        elif tokens[:1] and tokens[0] in ('struct', 'class', 'enum', 'union'):
            name, *rest = [token for token in tokens[1:] if token != 'class'] or ['']
            if rest[:1] != ['::']:
                self.names.add(name)
        elif is_hidden or {'static', 'const', 'constexpr', 'inline'} & set(tokens[:2]):
            depth = 0
            for before, token in zip(tokens, tokens[1:] + [';']):
                depth += (before == '<') - (before == '>')
                if depth == 0 and token in ('(', '=', '{', '[', ';'):
                    if before != tokens[0]:  # otherwise it is a macro
                        self.names.add(before)
                    break

    def fits(self, other):
        """Returns True if both can be in one batch: neither uses a name that the other one defines differently."""
        return self.opened == other.opened and not (self._clashes_with(other) or other._clashes_with(self))

    def _clashes_with(self, other):
        own = self.names | {name for name, means in self.aliases.items() if other.aliases.get(name) != means}
        return not own.isdisjoint(other.words)

    def add(self, other):
        self.names |= other.names
        self.aliases |= other.aliases
        self.words |= other.words


def add_to_batch(file, paths, batches):
    """Adds files to the first batch that they fit into, or to a new one."""
    for batch, others in batches:
        if len(others) + len(paths) <= SIZE and batch.fits(file):
            batch.add(file)
            others.extend(paths)
            return
    batches.append((file, paths))


def make_batches():
    """Combines the files of each folder first, then the small batches of neighbouring folders. Tests are combined only
    within a folder, since each such folder is a program."""
    result = []
    for top in FOLDERS:
        near = {}
        for folder, below, names in os.walk(top):
            below.sort()
            batches = []
            for path in sorted(f'{folder}/{name}' for name in names if name.endswith('.cpp')):
                with open(path, encoding='utf-8') as stream:
                    add_to_batch(File(stream.read()), [path], batches)
            place = near.setdefault(folder if top == 'tests' else 'Unused' if '/Unused' in folder else
                                    '/'.join(folder.split('/')[:2]), [])
            for file, paths in sorted(batches, key=lambda batch: -len(batch[1])):
                add_to_batch(file, paths, place)
        result += [paths for batches in near.values() for _, paths in batches]
    return result


def find_files(ending):
    return [f'{folder}/{name}' for top in FOLDERS for folder, _, names in os.walk(top)
            for name in names if name.endswith(ending)]


def files_including(headers):
    """Returns the files that include one of the headers, directly or through other headers."""
    readers = {}
    for path in find_files(('.cpp', '.h')):
        with open(path, encoding='utf-8') as stream:
            for header in re.findall(r'^#include "(.*)"', stream.read(), re.M):
                readers.setdefault(header, set()).add(path)
    found, left = set(), set(headers)
    while left:
        left = set().union(*(readers.get(header, ()) for header in left)) - found
        found |= left
    return found


def read_batches(result):
    """Returns the batches of the last run by their numbers."""
    with open(result, encoding='utf-8') as stream:
        found = re.findall(r'\((.*) PROPERTIES UNITY_GROUP (\d+)\)', stream.read())
    return {number: paths.split() for paths, number in found}


def without_edited(batches, last_run):
    """Removes the files from their batches that were deleted or edited since the last run."""
    def is_edited(path):
        return os.path.getmtime(path) >= last_run

    readers = files_including(path for path in find_files('.h') if is_edited(path))
    readers &= set(sum(batches.values(), []))
    if len(readers) > FEW:
        readers = set()
    return {number: [path for path in paths if os.path.exists(path) and not is_edited(path) and path not in readers]
            for number, paths in batches.items()}


def write(path, text):
    with open(path, 'w', encoding='utf-8') as stream:
        stream.write(text)


def main(result):
    watched = result + '.d'  # tells ninja which files to watch; its date shows which files are newer
    if os.path.exists(result) and os.path.exists(watched):
        old = read_batches(result)
        new = without_edited(old, os.path.getmtime(watched))
    else:
        old = None
        new = dict(enumerate(make_batches()))
    new = {number: paths for number, paths in new.items() if len(paths) > 1}
    if new != old:
        write(result, ''.join(f'set_source_files_properties({" ".join(paths)} PROPERTIES UNITY_GROUP {number})\n'
                              for number, paths in new.items()))
    paths = [result] + [os.path.abspath(path) for path in find_files('.h') + sum(new.values(), [])]
    result, *watching = [path.replace(' ', r'\ ') for path in paths]
    write(watched, f'{result}: {" ".join(watching)}')


main(sys.argv[1])
