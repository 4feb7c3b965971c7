#!/usr/bin/env python3
"""Prints every public property binding that its class's DESCRIBE line forgets: no screen would find it by name.

Usage: described_bindings.py FOLDER
"""
import pathlib
import re
import sys

IGNORED = re.compile(r'//[^\n]*|/\*.*?\*/|"(?:\\.|[^"\\\n])*"|^[ \t]*#[^\n]*', re.S | re.M)
CLASS = re.compile(r"^(?:template\s*<.*>\s*)?(?:class|struct)\s+(\w+)(?:\s+final)?\s*(?::(.*))?$", re.S)
BINDING = re.compile(r"^(?:\w+::)*PropertyBinding\s*<")
DESCRIBE = re.compile(r"\bDESCRIBE\(\s*(?:\w+::)*(\w+)\s*,([^()]*)\)")


class Class:
    def __init__(self):
        self.bases, self.bindings, self.described, self.is_template = set(), [], None, False


def binding_names(statement):
    """The fields of `PropertyBinding<std::vector<int>> A, B`; none for references and operations."""
    depth = 0
    for end, letter in enumerate(statement):
        depth += (letter == "<") - (letter == ">")
        if letter == ">" and depth == 0:
            names = re.sub(r"\{[^}]*\}|=[^,]*", "", statement[end + 1:]).split(",")
            return [name.strip() for name in names if re.fullmatch(r"\s*\w+\s*", name)]
    return []


def read_classes(code, place, classes):
    scopes = []  # (class or None, is public, the statement that it interrupts)
    statement = ""
    for piece in re.split(r"([{};:])", IGNORED.sub("", code)):
        owner, is_public, _ = scopes[-1] if scopes else (None, False, "")
        text = statement.strip()
        if piece == "{":
            head = CLASS.match(text)
            known = classes.setdefault(head[1], Class()) if head else None
            if head:
                known.is_template = text.startswith("template")
            if head and head[2]:
                known.bases.update(re.findall(r"\w+", head[2]))
            scopes.append((known, text.find("struct") >= 0, text))
            statement = ""
        elif piece == "}" and scopes:
            interrupted = scopes.pop()[2]
            statement = interrupted + "{}" if BINDING.match(interrupted) else ""
        elif piece == ";":
            if owner and is_public and BINDING.match(text):
                owner.bindings += [(name, place) for name in binding_names(text)]
            statement = ""
        elif piece == ":" and text in ("public", "protected", "private"):
            scopes[-1] = (owner, text == "public", scopes[-1][2])
            statement = ""
        else:
            statement += piece


def bindings_of(name, classes):
    """Its own and those of bases that can't be described themselves, as templates."""
    known = classes.get(name)
    if not known:
        return []
    inherited = [base for base in known.bases if base in classes and classes[base].described is None]
    return known.bindings + [binding for base in inherited for binding in bindings_of(base, classes)]


def main():
    classes = {}
    files = [file for file in sorted(pathlib.Path(sys.argv[1]).rglob("*")) if file.suffix in (".h", ".cpp")]
    for file in files:
        code = file.read_text(encoding="utf-8")
        if "PropertyBinding" in code or "ViewModel" in code:
            read_classes(code, file, classes)
        for name, members in DESCRIBE.findall(code):
            known = classes.setdefault(name, Class())
            known.described = (known.described or set()) | set(re.findall(r"\w+", members))
    covered = {base for known in classes.values() for base in known.bases}
    for name, known in classes.items():
        if known.described is None and (name in covered or known.is_template):
            continue  # those who derive from it answer for it
        for binding, place in bindings_of(name, classes):
            if binding not in (known.described or ()):
                print(f"{place}: {name} doesn't describe {binding}")


if __name__ == "__main__":
    main()
