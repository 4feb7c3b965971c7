#!/usr/bin/env python3
"""Checks the rules of ARCHITECTURE.md for folders and features. It fails if
- a file includes one from a higher folder, or from a feature on a higher floor,
- a view calls the service of a feature instead of its facade,
- a member of a class is defined in a file that the class must not include, and no comment at the declaration says where
  ("written in source/…/"),
- a class in a folder called Unused is used by a program or a scene,
- nothing creates a component or asset class outside of these folders, or only code in them sends a message.

Usage: check_includes.py ROOT STAMP   The build runs it. It writes the file STAMP if everything is right
"""
import functools
import pathlib
import re
import sys

LINES = {}  # by folder: all folders that it may include, itself last
# Subfolders of a feature with rules, like the files in the feature's own folder; others contain views.
RULES = ("Models", "Prediction")
UNUSED = "/Unused/"
# Classes that are used by code, but not yet by any of our data: parts of figures, stages and props that are downloaded
# later, and marks for map authors and testers. DebugMessenger needs no object.
UNMADE = {"AutomationDelayer", "CameraProp", "CardBendHelper", "CollectionItemIndexTag", "DebugMessenger",
          "EyeAnimationComponent", "FontFX", "HighlightBehaviourSetup", "NodeDebug", "SetMeshMaterials",
          "SmoothComponent", "WorldTutorialMarker"}
# These messages are never sent, since rewards aren't granted one by one.
UNSENT = {"PrizeRewardsDropMessage", "UIPrizeRewardsDropMessage"}
# Functions that read data of a class; the data themselves may be downloaded later.
READERS = r"As|Fill|Ref|\w*Load\w*"
MAKERS = "Add|AddBehaviour|ConfigAsset|LazyInstantiatedSingleton|MakeOwned|RegisterSingleton|Require|The"
AUTHORED = (".asset", ".clip", ".controller", ".scene", ".template")

INCLUDES = re.compile(r'^[ \t]*#[ \t]*include[ \t]*(["<])([^">\n]+)', re.MULTILINE)
# Matches where a file declares a class and where it defines members of one. A namespace on a single line only declares
# types of others.
PLACES = re.compile(
    r"^namespace(?: [\w:]+)? {\n[^\n{}]*\n}|^(?P<space>namespace(?: [\w:]+)?) {|^(?P<end>}  // namespace)"
    r"|^using (?P<alias>\w+) = (?P<meant>[\w:]+);|^(?:class|struct) (?P<type>\w+)\b(?!::)[^;{]*{"
    r"|^(?!using |extern |template )(?:[^\s#/(}](?:[^\n<(=;{]|<[^\n;{]*>)*?[\s*&])?"
    r"(?P<owner>(?:\w+::)+)(?P<member>~?\w+|operator[^\w\n]+)(?=\(| =|;|{|\[)", re.MULTILINE)


def is_below(path, folder):
    return path == folder or path.startswith(folder + "/")


def read_lines(root):
    """Fills LINES from CMakeLists.txt, where folders and some programs list the folders that they use."""
    text = (root / "CMakeLists.txt").read_text(encoding="utf-8")
    entries = re.findall(r"^add_(folder|program)\(([\w/]+)(?:\s+ON ([^)]+?))?(?=\s+[A-Z]{2}|\))", text, re.MULTILINE)
    for kind, path, names in entries:
        path += ".cpp" if kind == "program" else ""
        LINES[path] = [*{below for name in names.split() for below in LINES.get(name, [name])}, path]
    LINES["app"] = [*LINES["app/start"], "app"]
    line = [below for below in LINES.pop("source")[:-1] if not is_below(below, "source/Features")]
    for path in ("source/Common", "source/Game", "source/Features"):  # each uses only those before it
        LINES[path] = line = [*line, path]


@functools.cache
def allowed(path):
    """Returns the folders that a file may include, or None if CMakeLists.txt doesn't list its folder."""
    return LINES.get(max((folder for folder in LINES if is_below(path, folder)), key=len, default=None))


def read_floors(root):
    """Reads the table in ARCHITECTURE.md. Returns the floor of each feature, where 0 is the highest, and the features
    in bold, which are shared by the floor above them."""
    table = (root / "ARCHITECTURE.md").read_text(encoding="utf-8").split("| floor | features |\n|---|---|\n")[1]
    rows = [row.split("|")[2] for row in table.split("\n\n")[0].splitlines()]
    return ({feature: floor for floor, row in enumerate(rows) for feature in re.findall(r"\w+", row)},
            {feature for row in rows for feature in re.findall(r"\*\*(\w+)\*\*", row)})


def room(path):
    """Returns the feature of a file, or None, and whether the file belongs to its views."""
    parts = path.split("/")
    if parts[:2] != ["source", "Features"]:
        return None, False
    return parts[2], len(parts) > 4 and parts[3] not in RULES


def points_up(path, other, floors, shared):
    """Returns the problem if file `path` includes `other`, or a false value if that is allowed. Views may include all
    features, but those of a shared feature may not include the floor above it."""
    line = allowed(path)
    if not any(is_below(other, known) for known in line):
        return f"{line[-1]} must not know {other}"
    (feature, is_view), (other_feature, other_is_view) = room(path), room(other)
    if not feature or not other_feature:
        return None
    height = floors.get(feature, 0) - floors.get(other_feature, 0)
    if is_view:
        return height == 1 and feature in shared and (
            f"{feature} is shared by the floor above: not even its views may know {other}, let {other_feature} hand it over")
    if other_is_view:
        return f"only views may know a view, {other}"
    return height > 0 and f"{feature} stands below {other_feature}: it must not know {other}"


def past_the_facade(root, living):
    """Yields a problem for each view that calls the service of a feature, unless ARCHITECTURE.md allows it by name."""
    rule = (root / "ARCHITECTURE.md").read_text(encoding="utf-8").split("**Views call facades, not services.**")[1]
    services = {name for path, content in living.items() if room(path)[0]
                for name in re.findall(r"^class (\w+Service(?:Online)?)\b[^;]*{", content, re.MULTILINE)}
    services -= {*re.findall(r"`(\w+)`", rule.split("\n")[0])}
    for path, content in living.items():
        if not room(path)[1] or "Facade." in path:  # a facade that uses views is in their folder
            continue
        for found in re.finditer(r"\b(?:The|Ref)<(\w+)>", content):
            if found[1] in services:
                yield (f"{path}:{content.count(chr(10), 0, found.start()) + 1}: error: views don't call {found[1]}: call "
                       f"the facade of its feature")


def written_above(contents, floors, shared):
    """Yields a problem for each member that is defined in a file that its class must not include."""
    declared, written = {}, []
    for path, content in contents.items():
        spaces, aliases = [], {}
        for found in PLACES.finditer(content):
            if found["space"]:
                spaces.append(found["space"][len("namespace "):])
            elif found["end"]:
                del spaces[-1:]
            elif found["alias"]:
                aliases[found["alias"]] = found["meant"]
            elif found["type"]:
                declared.setdefault("::".join([*filter(None, spaces), found["type"]]), []).append(path)
            elif found["owner"]:
                first, *inner = found["owner"].split("::")[:-1]
                written.append((path, found, [*filter(None, spaces)], [*aliases.get(first, first).split("::"), *inner]))
    for path, found, spaces, owner in written:
        # In the compiler's order, from the inner to the outer namespace.
        names = ("::".join(spaces[:outer] + owner[:inner])
                 for outer in range(len(spaces), -1, -1) for inner in range(1, len(owner) + 1))
        places = next((declared[name] for name in names if name in declared), [path])
        problem = path not in places and all(points_up(place, path, floors, shared) for place in places)
        excuse = f"ritten in {path.rpartition('/')[0]}/"
        if problem and excuse not in contents[places[0]].replace("\n// ", " "):
            yield (f"{path}:{contents[path].count(chr(10), 0, found.start('owner')) + 1}: error: {places[0]} declares "
                   f"{found['owner']}{found['member']} and must not know who writes it: make it a function beside what it "
                   f"speaks of, an event or an entry in a table; or tell there why it is w{excuse}")


def names_in_assets(root):
    """Returns, for each word in the assets, the first place where it occurs."""
    places = {}
    for file in sorted((root / "Assets").rglob("*")):
        if file.suffix not in AUTHORED:
            continue
        path = file.relative_to(root)
        for number, text in enumerate(file.read_text(encoding="utf-8").splitlines(), 1):
            text = re.sub(r'"[Nn]ame": "[^"]*"', "", text)  # an object may have the name of a class
            for name in re.findall(r'"([\w.:]+)"', text):
                for word in re.split(r"[.:]+", name):
                    places.setdefault(word, f"{path}:{number}")
    return places


def made_by_nobody(living, named):
    """Returns a problem for each component and asset class that is never created: no data names it, no code creates it,
    and no class that is created derives from it. Also reports needless entries of UNMADE. `living` is the content of
    all files outside of Unused/ by path, `named` has the words in the assets."""
    places, bases, made, read = {}, {}, set(named), set()
    for path, content in living.items():
        for found in re.finditer(r"^DESCRIBE\(\s*([\w:]+),\s*([\w:]+)", content, re.MULTILINE):
            name, base = (text.split("::")[-1] for text in found.groups())
            places[name] = f"{path}:{content.count(chr(10), 0, found.start()) + 1}"
            bases[name] = base
        for types in re.findall(rf"\b(?:{MAKERS})<([\w:, ]+)>", content):
            made.update(re.findall(r"\w+", types))
        read.update(re.findall(rf"\b(?:{READERS})<(?:\w+::)*(\w+)>", content))
        made.update(re.findall(r'"(\w+)\\?":', content))  # a scene within a text

    def line(name):  # the class and all its base classes
        return [name] + line(bases[name]) if name in bases else [name]

    made |= {name for name in read if "DataAsset" in line(name)}
    alive = {name for one in places if one in made for name in line(one)}
    problems = [f"tools/check_includes.py: error: {name} is made, or gone: it has to leave UNMADE"
                for name in sorted(UNMADE) if name in alive or name not in places]
    alive |= {name for one in UNMADE for name in line(one)}
    return problems + [
        f"{places[name]}: error: no scene, template, asset or code makes {name}: put it where the game misses it, or move "
        f"it into Unused/" for name in places
        if places[name].startswith(("framework/", "sdk/", "source/")) and name not in alive and
        {"Component", "Asset", "DataAsset"} & set(line(name)[1:])]


def sent_by_nobody(living, unused):
    """Returns a problem for each message that only files in Unused/ send, because its listeners, or a part of the
    tutorial, would wait for it forever. Also reports needless entries of UNSENT."""
    def raised(files):
        return {name for content in files for name in re.findall(r"RaiseMessage(?:<[\w:]+>)?\(\s*(\w+)\s*[({]", content)}

    lost = raised(unused) - raised(living.values())
    declared = {name: path for path, content in living.items()
                for name in re.findall(r"^struct (\w+)\b[^;]*{", content, re.MULTILINE) if name in lost}
    return [f"tools/check_includes.py: error: {name} is sent, or gone: it has to leave UNSENT"
            for name in sorted(UNSENT - declared.keys())] + [
        f"{path}: error: only code in Unused/ sends {name}: send it at its moment, or move it there"
        for name, path in declared.items() if name not in UNSENT]


def main():
    root, stamp = pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2])
    read_lines(root)
    top = {folder.split("/")[0] for folder in LINES}
    floors, shared = read_floors(root)
    problems = []
    contents, unused, living, resting = {}, {}, {}, []
    for folder in sorted(top):
        for file in sorted((root / folder).rglob("*")):
            if file.suffix not in (".h", ".cpp"):
                continue
            path = file.relative_to(root).as_posix()
            if allowed(path) is None:
                continue
            content = file.read_text(encoding="utf-8")
            if UNUSED in path:
                resting.append(content)
                unused.update({name: path for name in re.findall(r"\bDESCRIBE\((\w+),(?! void)", content)})
            else:
                living[path] = content
            contents[path] = content
            for found in INCLUDES.finditer(content):
                quote, included = found.groups()
                folder = included.split("/")[0]
                if folder not in top:
                    problem = quote == '"' and folder != "protocol" and f"includes go from the root, {included} doesn't"
                elif UNUSED in included and UNUSED not in path:
                    problem = f"{included} is used now: it has to move out of Unused/"
                else:
                    problem = points_up(path, included, floors, shared)
                if problem:
                    problems.append(f"{path}:{content.count(chr(10), 0, found.start(1)) + 1}: error: {problem}")
    problems += past_the_facade(root, living)
    problems += written_above(contents, floors, shared)
    features = {room(path)[0] for path in living} - {None}
    problems += [f"ARCHITECTURE.md: error: {name} has no floor in the table, or is gone"
                 for name in sorted(features ^ floors.keys())]
    named = names_in_assets(root)
    problems += [f"{named[name]}: error: names {name}: {unused[name]} has to move out of Unused/"
                 for name in unused if name in named]
    problems += made_by_nobody(living, named) + sent_by_nobody(living, resting)
    if problems:
        sys.exit("\n".join(problems))
    stamp.write_text("")


if __name__ == "__main__":
    main()
