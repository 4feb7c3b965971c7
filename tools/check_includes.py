#!/usr/bin/env python3
"""Fails when an include points up: lower folders know nothing of higher ones.
Folders named Unused hold what no program and no scene uses: it fails, too, when something there has come into use.

Usage: check_includes.py ROOT STAMP   (the build runs it; the stamp tells it when all was well)
"""
import pathlib
import re
import sys

# Each folder may include itself and what stands before it in its line.
LINES = [
    ["engine/core", "engine/files"],
    ["engine/core", "engine/device"],
    ["engine/core", "engine/files", "engine/device", "engine/net"],
    ["engine/core", "engine/scene"],
    ["engine/core", "engine/files", "engine/device", "engine/scene", "engine/assets"],
    ["engine/core", "engine/files", "engine/device", "engine/scene", "engine/assets", "engine/render"],
    ["engine/core", "engine/device", "engine/scene", "engine/assets", "engine/animation"],
    ["engine/core", "engine/device", "engine/scene", "engine/assets", "engine/audio"],
    ["engine/core", "engine/device", "engine/scene", "engine/assets", "engine/physics"],
    ["engine/core", "engine/files", "engine/device", "engine/scene", "engine/assets", "engine/render",
     "engine/animation", "engine/audio", "engine/physics", "engine/ui"],
    ["engine", "framework"],
    ["engine", "framework", "client"],
    ["engine/core", "source/Battle"],
    ["engine/core", "source/Features/Missions/Prediction"],
    ["engine", "framework", "client", "sdk", "source/Battle", "source/Common"],
    ["engine", "framework", "client", "sdk", "source/Battle", "source/Common", "source/Game"],
    ["engine", "framework", "client", "sdk", "source"],  # the features
    ["engine", "sdk"],
    ["engine", "framework", "client", "sdk", "source", "app"],
    ["engine", "framework", "client", "sdk", "source", "app/start"],
    ["engine", "framework", "client", "sdk", "source", "app/start", "app/client.cpp"],  # players get nothing of the samples
]
UNUSED = "/Unused/"
AUTHORED = (".asset", ".clip", ".controller", ".scene", ".template")


def is_below(path, folder):
    return path == folder or path.startswith(folder + "/")


def allowed(path):
    """What the file may include; None for files that no line names."""
    best = None
    for line in LINES:
        if is_below(path, line[-1]) and (best is None or len(line[-1]) > len(best[-1])):
            best = line
    return best


def named_in_assets(root, unused):
    """A problem for each place where an asset names one of these classes; `unused` has the file of each."""
    problems = []
    for file in sorted((root / "Assets").rglob("*")):
        if file.suffix not in AUTHORED:
            continue
        for number, text in enumerate(file.read_text(encoding="utf-8").splitlines(), 1):
            for name in re.findall(r'"([\w.:]+)"', text):
                for word in unused.keys() & re.split(r"[.:]+", name):
                    problems.append(f"{file.relative_to(root)}:{number}: error: names {word}: "
                                    f"{unused[word]} has to move out of Unused/")
    return problems


def main():
    root, stamp = pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2])
    top = {line[-1].split("/")[0] for line in LINES}
    problems = []
    unused = {}
    for folder in sorted(top):
        for file in sorted((root / folder).rglob("*")):
            if file.suffix not in (".h", ".cpp"):
                continue
            path = file.relative_to(root).as_posix()
            line = allowed(path)
            if line is None:
                continue
            content = file.read_text(encoding="utf-8")
            if UNUSED in path:
                unused.update({name: path for name in re.findall(r"\bDESCRIBE\((?:\w+::)*(\w+)", content)})
            for number, text in enumerate(content.splitlines(), 1):
                found = re.match(r'\s*#include "([^"]+)"', text)
                if not found or found[1].split("/")[0] not in top:
                    continue
                if not any(is_below(found[1], known) for known in line):
                    problems.append(f"{path}:{number}: error: {line[-1]} must not know {found[1]}")
                elif UNUSED in found[1] and UNUSED not in path:
                    problems.append(f"{path}:{number}: error: {found[1]} is used now: it has to move out of Unused/")
    problems += named_in_assets(root, unused)
    if problems:
        sys.exit("\n".join(problems))
    stamp.write_text("")


if __name__ == "__main__":
    main()
