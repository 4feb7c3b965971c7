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

ALLOWED = {}  # by folder: all folders that it may include, itself last
# Subfolders of a feature with rules, like the files in the feature's own folder; others contain views.
RULES = ("Models", "Prediction")
UNUSED = "/Unused/"
# Classes that are used by code, but not yet by any of our data: parts of figures, stages and props that are downloaded
# later, and marks for map authors and testers. DebugMessenger needs no object.
NEVER_CREATED = {"AutomationDelayer", "CameraProp", "CardBendHelper", "CollectionItemIndexTag", "DebugMessenger",
                 "EyeAnimationComponent", "FontFX", "HighlightBehaviourSetup", "NodeDebug", "SetMeshMaterials",
                 "SmoothComponent", "WorldTutorialMarker"}
# These messages are never sent, since rewards aren't granted one by one.
NEVER_SENT = {"PrizeRewardsDropMessage", "UIPrizeRewardsDropMessage"}
# Functions that read data of a class; the data themselves may be downloaded later.
READERS = r"As|Fill|Ref|\w*Load\w*"
CREATORS = "Add|AddBehaviour|ConfigAsset|LazyInstantiatedSingleton|MakeOwned|RegisterSingleton|Require|The"
AUTHORED = (".asset", ".clip", ".controller", ".scene", ".template")

INCLUDES = re.compile(r'^[ \t]*#[ \t]*include[ \t]*(["<])([^">\n]+)', re.MULTILINE)
# Matches where a file declares a class and where it defines members of one. A namespace on a single line only declares
# types of others.
DEFINITIONS = re.compile(
    r"^namespace(?: [\w:]+)? {\n[^\n{}]*\n}|^(?P<space>namespace(?: [\w:]+)?) {|^(?P<end>}  // namespace)"
    r"|^using (?P<alias>\w+) = (?P<meant>[\w:]+);|^(?:class|struct) (?P<type>\w+)\b(?!::)[^;{]*{"
    r"|^(?!using |extern |template )(?:[^\s#/(}](?:[^\n<(=;{]|<[^\n;{]*>)*?[\s*&])?"
    r"(?P<owner>(?:\w+::)+)(?P<member>~?\w+|operator[^\w\n]+)(?=\(| =|;|{|\[)", re.MULTILINE)


def is_below(path, folder):
    return path == folder or path.startswith(folder + "/")


def read_folders(root):
    """Fills ALLOWED from CMakeLists.txt, where folders and some programs list the folders that they use."""
    text = (root / "CMakeLists.txt").read_text(encoding="utf-8")
    entries = re.findall(r"^add_(folder|program)\(([\w/]+)(?:\s+ON ([^)]+?))?(?=\s+[A-Z]{2}|\))", text, re.MULTILINE)
    for kind, path, names in entries:
        path += ".cpp" if kind == "program" else ""
        ALLOWED[path] = [*{below for name in names.split() for below in ALLOWED.get(name, [name])}, path]
    ALLOWED["app"] = [*ALLOWED["app/start"], "app"]
    folders = [below for below in ALLOWED.pop("source")[:-1] if not is_below(below, "source/Features")]
    for path in ("source/Common", "source/Game", "source/Features"):  # each uses only those before it
        ALLOWED[path] = folders = [*folders, path]


@functools.cache
def allowed(path):
    """Returns the folders that a file may include, or None if CMakeLists.txt doesn't list its folder."""
    return ALLOWED.get(max((folder for folder in ALLOWED if is_below(path, folder)), key=len, default=None))


def read_floors(root):
    """Reads the table in ARCHITECTURE.md. Returns the floor of each feature, where 0 is the highest, and the features
    in bold, which are shared by the floor above them."""
    table = (root / "ARCHITECTURE.md").read_text(encoding="utf-8").split("| floor | features |\n|---|---|\n")[1]
    rows = [row.split("|")[2] for row in table.split("\n\n")[0].splitlines()]
    return ({feature: floor for floor, row in enumerate(rows) for feature in re.findall(r"\w+", row)},
            {feature for row in rows for feature in re.findall(r"\*\*(\w+)\*\*", row)})


def feature_of(path):
    """Returns the feature of a file, or None, and whether the file belongs to its views."""
    parts = path.split("/")
    if parts[:2] != ["source", "Features"]:
        return None, False
    return parts[2], len(parts) > 4 and parts[3] not in RULES


def include_problem(path, other, floors, shared):
    """Returns the problem if file `path` includes `other`, or a false value if that is allowed. Views may include all
    features, but those of a shared feature may not include the floor above it."""
    folders = allowed(path)
    if not any(is_below(other, folder) for folder in folders):
        return f"{folders[-1]} must not include {other}"
    (feature, is_view), (other_feature, other_is_view) = feature_of(path), feature_of(other)
    if not feature or not other_feature:
        return None
    height = floors.get(feature, 0) - floors.get(other_feature, 0)
    if is_view:
        return height == 1 and feature in shared and (
            f"{feature} is shared by the floor above, so not even its views may include {other}: let {other_feature} "
            "provide what they need")
    if other_is_view:
        return f"only views may include a view, {other}"
    return height > 0 and f"{feature} is on a lower floor than {other_feature}, so it must not include {other}"


def service_calls(root, used):
    """Yields a problem for each view that calls the service of a feature, unless ARCHITECTURE.md allows it by name."""
    rule = (root / "ARCHITECTURE.md").read_text(encoding="utf-8").split("**Views call facades, not services.**")[1]
    services = {name for path, content in used.items() if feature_of(path)[0]
                for name in re.findall(r"^class (\w+Service(?:Online)?)\b[^;]*{", content, re.MULTILINE)}
    services -= {*re.findall(r"`(\w+)`", rule.split("\n")[0])}
    for path, content in used.items():
        if not feature_of(path)[1] or "Facade." in path:  # a facade that uses views is in their folder
            continue
        for found in re.finditer(r"\b(?:The|Ref)<(\w+)>", content):
            if found[1] in services:
                yield (f"{path}:{content.count(chr(10), 0, found.start()) + 1}: error: views don't call {found[1]}: call "
                       f"the facade of its feature")


def definition_problems(contents, floors, shared):
    """Yields a problem for each member that is defined in a file that its class must not include."""
    declared, written = {}, []
    for path, content in contents.items():
        spaces, aliases = [], {}
        for found in DEFINITIONS.finditer(content):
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
        problem = path not in places and all(include_problem(place, path, floors, shared) for place in places)
        excuse = f"ritten in {path.rpartition('/')[0]}/"
        if problem and excuse not in contents[places[0]].replace("\n// ", " "):
            yield (f"{path}:{contents[path].count(chr(10), 0, found.start('owner')) + 1}: error: {places[0]} declares "
                   f"{found['owner']}{found['member']}, but must not include the folder that defines it: use an event, an "
                   f"entry in a table or a function of that folder, or explain at the declaration why it is w{excuse}")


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


def never_created(used, named):
    """Returns a problem for each component and asset class that is never created: no data names it, no code creates it,
    and no class that is created derives from it. Also reports needless entries of NEVER_CREATED. `used` is the content
    of all files outside of Unused/ by path, `named` has the words in the assets."""
    places, bases, made, read = {}, {}, set(named), set()
    for path, content in used.items():
        for found in re.finditer(r"^DESCRIBE\(\s*([\w:]+),\s*([\w:]+)", content, re.MULTILINE):
            name, base = (text.split("::")[-1] for text in found.groups())
            places[name] = f"{path}:{content.count(chr(10), 0, found.start()) + 1}"
            bases[name] = base
        for types in re.findall(rf"\b(?:{CREATORS})<([\w:, ]+)>", content):
            made.update(re.findall(r"\w+", types))
        read.update(re.findall(rf"\b(?:{READERS})<(?:\w+::)*(\w+)>", content))
        made.update(re.findall(r'"(\w+)\\?":', content))  # a scene within a text

    def with_bases(name):  # the class and all its base classes
        return [name] + with_bases(bases[name]) if name in bases else [name]

    made |= {name for name in read if "DataAsset" in with_bases(name)}
    alive = {name for one in places if one in made for name in with_bases(one)}
    problems = [f"tools/check_includes.py: error: {name} is created, or no longer exists: remove it from NEVER_CREATED"
                for name in sorted(NEVER_CREATED) if name in alive or name not in places]
    alive |= {name for one in NEVER_CREATED for name in with_bases(one)}
    return problems + [
        f"{places[name]}: error: no scene, template, asset or code creates {name}: use it where it is missing, or move it "
        f"to Unused/" for name in places
        if places[name].startswith(("framework/", "sdk/", "source/")) and name not in alive and
        {"Component", "Asset", "DataAsset"} & set(with_bases(name)[1:])]


def never_sent(used, unused):
    """Returns a problem for each message that only files in Unused/ send, because its listeners, or a part of the
    tutorial, would wait for it forever. Also reports needless entries of NEVER_SENT."""
    def raised(files):
        return {name for content in files for name in re.findall(r"RaiseMessage(?:<[\w:]+>)?\(\s*(\w+)\s*[({]", content)}

    lost = raised(unused) - raised(used.values())
    declared = {name: path for path, content in used.items()
                for name in re.findall(r"^struct (\w+)\b[^;]*{", content, re.MULTILINE) if name in lost}
    return [f"tools/check_includes.py: error: {name} is sent now, or no longer exists: remove it from NEVER_SENT"
            for name in sorted(NEVER_SENT - declared.keys())] + [
        f"{path}: error: only code in Unused/ sends {name}: send it where it is due, or move it there, too"
        for name, path in declared.items() if name not in NEVER_SENT]


def main():
    root, stamp = pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2])
    read_folders(root)
    top = {folder.split("/")[0] for folder in ALLOWED}
    floors, shared = read_floors(root)
    problems = []
    contents, unused, used, unused_contents = {}, {}, {}, []
    for folder in sorted(top):
        for file in sorted((root / folder).rglob("*")):
            if file.suffix not in (".h", ".cpp"):
                continue
            path = file.relative_to(root).as_posix()
            if allowed(path) is None:
                continue
            content = file.read_text(encoding="utf-8")
            if UNUSED in path:
                unused_contents.append(content)
                unused.update({name: path for name in re.findall(r"\bDESCRIBE\((\w+),(?! void)", content)})
            else:
                used[path] = content
            contents[path] = content
            for found in INCLUDES.finditer(content):
                quote, included = found.groups()
                folder = included.split("/")[0]
                if folder not in top:
                    problem = quote == '"' and folder != "protocol" and f"{included} doesn't start at the root"
                elif UNUSED in included and UNUSED not in path:
                    problem = f"{included} is used now: move it out of Unused/"
                else:
                    problem = include_problem(path, included, floors, shared)
                if problem:
                    problems.append(f"{path}:{content.count(chr(10), 0, found.start(1)) + 1}: error: {problem}")
    problems += service_calls(root, used)
    problems += definition_problems(contents, floors, shared)
    features = {feature_of(path)[0] for path in used} - {None}
    problems += [f"ARCHITECTURE.md: error: {name} is missing in the table of floors, or no longer exists"
                 for name in sorted(features ^ floors.keys())]
    named = names_in_assets(root)
    problems += [f"{named[name]}: error: {name} is used now: move {unused[name]} out of Unused/"
                 for name in unused if name in named]
    problems += never_created(used, named) + never_sent(used, unused_contents)
    if problems:
        sys.exit("\n".join(problems))
    stamp.write_text("")


if __name__ == "__main__":
    main()
