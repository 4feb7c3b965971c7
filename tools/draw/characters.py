"""Characters: their movable parts, a portrait of the same parts, and the template that combines them."""
from pen import *

SKIN = {
    "pale": "#FFD9B8",
    "tan": "#F0B27C",
    "brown": "#B5713F",
    "green": "#8CCB5A",
    "blue": "#9FDCF5",
    "grey": "#A9B2C8",
    "violet": "#C0A0F0",
    "wood": "#D49A5C",
}

# ---- Hair, hats and horns, in two parts: behind the head and in front of it


def flame(colour):
    back = path(
        "M30 104 Q10 70 34 52 Q26 30 50 30 Q50 6 80 14 Q104 -4 116 24 Q146 22 142 52 Q166 66 150 104 Z", colour, 6
    )
    front = path(
        "M40 78 Q42 44 70 52 Q80 34 100 48 Q126 40 138 74 Q122 62 110 68 Q96 56 84 70 Q66 60 40 78 Z", colour, 6
    ) + line("M62 38 Q70 22 86 24 M104 30 Q118 26 126 42", "#FFD04A", 8)
    return back, front


def ice(colour):
    back = path("M32 100 L14 62 L38 56 L36 22 L66 36 L88 4 L108 34 L140 20 L140 56 L164 64 L148 100 Z", colour, 6)
    front = path(
        "M40 76 L52 46 L72 62 L90 44 L106 62 L128 48 L138 76 L118 66 L104 78 L88 66 L70 78 L58 68 Z", colour, 6
    ) + line("M52 40 L62 48 M88 20 L96 36", "#9FDCF5", 6)
    return back, front


def swept(colour):
    back = path("M150 96 Q164 30 100 20 Q40 10 14 48 Q28 46 30 54 Q10 70 14 96 Q24 86 34 98 Z", colour, 6)
    front = path("M142 78 Q136 50 112 46 Q70 40 40 78 Q36 50 60 36 Q110 18 142 54 Z", colour, 6) + line(
        "M60 36 Q90 24 120 38", lighter(colour), 7
    )
    return back, front


def spikes(colour):
    back = path(
        "M34 96 L8 80 L32 66 L12 40 L44 44 L44 12 L74 30 L96 0 L110 30 L142 14 L138 46 L168 48 L148 72 L158 96 Z",
        colour,
        6,
    )
    front = path(
        "M40 78 L50 50 L68 64 L80 44 L98 62 L114 46 L140 76 Q120 62 104 72 Q84 62 70 74 Q56 68 40 78 Z", colour, 6
    )
    return back, front


def leaves(colour):
    back = "".join(
        group(f"rotate({a} 90 92)", path("M90 4 Q112 26 90 52 Q68 26 90 4 Z", colour, 6))
        for a in (-75, -50, -25, 0, 25, 50, 75)
    )
    front = "".join(
        group(f"rotate({a} 90 92)", path("M90 26 Q106 42 90 62 Q74 42 90 26 Z", lighter(colour, 0.25), 5))
        for a in (-40, -13, 14, 41)
    )
    return back, front


def hood(colour):
    back = path("M24 130 Q6 20 92 10 Q172 20 160 130 Z", colour, 6)
    front = path(
        "M24 130 Q6 20 92 10 Q172 20 160 130 Q146 130 144 112 Q150 50 96 46 Q40 48 44 112 Q40 132 24 130 Z",
        colour,
        6,
    ) + line("M38 70 Q46 34 86 26", lighter(colour, 0.3), 7)
    return back, front


def wizard(colour):
    front = (
        path("M12 66 Q40 46 60 46 Q72 4 118 -6 Q134 2 120 14 Q128 30 130 48 Q156 54 170 68 Q92 84 12 66 Z", colour, 6)
        + path("M54 50 Q92 62 132 50 L130 40 Q94 50 58 40 Z", GOLD, 5)
        + path(star(100, 24, 10, 0.5), PALE_GOLD)
    )
    return "", front


def puff(colour):
    back = "".join(
        oval(x, y, r, colour, 6)
        for x, y, r in ((42, 52, 26), (68, 32, 28), (104, 28, 28), (134, 48, 27), (146, 80, 20), (32, 84, 20))
    ) + oval(90, 62, 48, colour)
    front = path("M40 78 Q50 50 88 50 Q128 50 140 78 Q112 62 90 64 Q64 62 40 78 Z", colour, 6) + box(
        34, 56, 112, 14, 7, RED, 5
    )
    return back, front


def crown(colour):
    back = path("M34 110 Q20 40 92 34 Q164 40 150 110 Z", "#6A3A1C", 6)
    front = (
        path("M40 78 Q48 52 90 52 Q134 52 142 78 Q116 64 90 68 Q62 64 40 78 Z", "#6A3A1C", 6)
        + path("M44 54 L36 8 L64 28 L90 0 L116 28 L146 8 L138 54 Q90 42 44 54 Z", colour, 6)
        + oval(90, 34, 8, RED, 4)
    )
    return back, front


def helmet(colour):
    front = (
        path("M28 84 Q22 18 92 14 Q160 18 154 84 L140 90 Q142 66 112 66 L104 96 L94 66 Q48 62 44 92 Z", colour, 6)
        + line("M44 50 Q56 28 84 26", lighter(colour, 0.6), 8)
        + path("M92 14 Q96 -12 60 -6 Q72 2 70 18 Z", RED, 5)
        + oval(42, 76, 4, NIGHT)
        + oval(144, 72, 4, NIGHT)
    )
    return "", front


def horns(colour):
    back = path("M40 60 Q4 54 10 10 Q30 30 62 36 Z", colour, 6) + path(
        "M144 60 Q180 54 174 10 Q154 30 122 36 Z", colour, 6
    )
    front = path("M72 42 Q90 18 108 42 Q90 50 72 42 Z", "#4A2A1A", 5)
    return back, front


def ears(colour):
    back = (
        path("M38 74 L18 6 L78 38 Z", colour, 6)
        + path("M34 54 L28 22 L56 38 Z", "#F0A0A0")
        + path("M146 74 L166 6 L106 38 Z", colour, 6)
        + path("M150 54 L156 22 L128 38 Z", "#F0A0A0")
    )
    front = path("M40 80 Q44 46 92 44 Q140 46 144 80 L128 66 L118 76 L104 60 L92 72 L80 60 L66 76 L58 66 Z", colour, 6)
    return back, front


def jester(colour):
    back = path("M40 84 Q-2 70 6 14 Q34 6 70 40 Z", colour, 6) + path("M140 84 Q182 70 174 14 Q146 6 110 40 Z", BLUE, 6)
    front = path("M36 80 Q40 34 90 30 Q140 34 146 80 L124 66 L108 82 L91 66 L74 82 L58 66 Z", RED, 6)
    return back, front + oval(12, 16, 9, GOLD, 5) + oval(168, 16, 9, GOLD, 5)


def wig(colour):
    curls = ((34, 70), (28, 96), (32, 122), (150, 70), (156, 96), (152, 122))
    back = "".join(oval(x, y, 18, colour, 6) for x, y in curls)
    front = path("M34 80 Q30 18 92 14 Q154 18 150 80 Q130 56 92 56 Q54 56 34 80 Z", colour, 6)
    return back, front + line("M56 40 Q74 28 90 28 M60 54 Q92 40 124 54", darker(colour), 6)


def goggles(colour):
    front = path("M38 76 Q40 22 92 18 Q144 22 146 76 Q120 56 92 58 Q62 56 38 76 Z", colour, 6)
    strap = box(34, 44, 116, 14, 7, BROWN, 5)
    glass = "".join(
        oval(x, 50, 19, "#BFE6FF", 6) + line(f"M{x - 9} 46 Q{x - 5} 40 {x + 1} 39", WHITE, 5) for x in (70, 114)
    )
    return "", front + strap + glass


def plume(colour):
    feather = path("M110 34 Q120 -16 168 4 Q176 44 128 54 Z", WHITE, 6) + line("M118 44 Q138 14 160 14", colour, 5)
    hat = path("M10 70 Q30 46 56 48 Q58 14 92 14 Q128 14 130 48 Q156 48 172 70 Q92 88 10 70 Z", colour, 6)
    return feather, hat + path("M56 50 Q92 62 130 50 L129 40 Q92 50 57 40 Z", GOLD, 5)


def cap(colour):
    back = path("M36 106 Q24 60 60 44 H126 Q158 60 148 106 Z", "#4A2A1A", 6)
    crown = path("M30 62 Q30 16 92 14 Q152 16 154 58 Q92 46 30 62 Z", colour, 6)
    peak = path("M84 56 Q140 44 176 70 Q130 74 88 72 Z", darker(colour), 6)
    return back, crown + peak + oval(92, 16, 7, GOLD, 4)


def scarf(colour):
    back = path("M26 128 Q10 24 92 14 Q172 24 158 128 Z", colour, 6)
    front = path("M34 84 Q38 20 92 16 Q146 20 150 84 Q124 54 92 54 Q60 54 34 84 Z", colour, 6)
    return back, front + line("M92 22 V46 M80 34 H104", RED, 9)


def feathers(colour):
    plumes = (
        path("M90 4 Q110 30 90 62 Q70 30 90 4 Z", WHITE if a % 20 else colour, 6) for a in (-70, -50, -25, 0, 25, 50)
    )
    back = "".join(group(f"rotate({a} 90 92)", plume) for a, plume in zip((-60, -36, -12, 12, 36, 60), plumes))
    front = path("M36 84 Q40 40 92 40 Q142 40 148 84 Q132 62 106 62 L94 78 L82 62 Q56 62 36 84 Z", colour, 6)
    return back, front


def carved(colour):
    back = path("M30 60 L20 8 L60 26 L92 -4 L124 26 L164 8 L154 60 Z", colour, 6)
    marks = line("M50 60 H134 M70 44 L92 30 L114 44", RED, 8)
    return back, path("M34 78 L40 36 H144 L150 78 L120 64 H64 Z", colour, 6) + marks


# ---- Other body parts


def head(skin, hair, colour, is_angry):
    back, front = hair(colour)
    skin_colour = SKIN[skin]
    shadow = path("M36 100 Q40 146 92 145 Q140 144 147 104 Q130 134 92 132 Q52 132 36 100 Z", darker(skin_colour, 0.86))
    eyes = ""
    for x, radius in ((82, 12.5), (122, 11.5)):
        eyes += oval(x, 96, radius, PALE_GOLD if hair == hood else WHITE, 4.5, height=16)
        eyes += oval(x + 3.5, 98, 6, NIGHT, height=8.5) + oval(x + 5.5, 94.5, 2.3, WHITE)
    frown, rise = (84, 76) if is_angry else (75, 79)
    brow_colour = NIGHT if hair in (ice, horns, wig, scarf, feathers) else darker(colour, 0.5)
    brows = line(f"M66 {rise} Q80 72 94 {frown} M112 {frown} Q124 72 136 {rise}", brow_colour, 7)
    if is_angry:
        mouth = path("M88 124 Q104 134 122 121 Q106 127 88 124 Z", WHITE, 5)
    else:
        mouth = line("M90 124 Q104 132 118 122", NIGHT, 5)
    if hair == horns:
        mouth += path("M92 126 L96 114 L102 127 Z M112 125 L117 113 L121 122 Z", WHITE, 3.5)
    cheeks = oval(64, 116, 8, "#F2604D", height=5, opacity=0.35) + oval(139, 112, 6, "#F2604D", height=5, opacity=0.35)
    return back + oval(92, 96, 58, skin_colour, 6, height=52) + shadow + eyes + brows + mouth + cheeks + front


def body(cloth):
    return (
        path("M22 14 Q48 4 74 14 Q92 50 84 74 Q48 88 12 74 Q4 50 22 14 Z", cloth, 6)
        + path("M14 60 Q12 72 15 72 Q48 84 81 72 Q86 62 84 54 Q48 74 14 60 Z", darker(cloth))
        + path("M12 54 Q48 70 84 54 L84 64 Q48 80 12 64 Z", LEATHER, 4)
        + box(40, 55, 18, 17, 4, GOLD, 4)
        + line("M30 16 Q26 30 26 42", lighter(cloth, 0.35), 6)
    )


def bust(cloth):
    """The part of a character below the chin. It is round, to fit into a portrait."""
    return path("M34 112 Q36 100 50 98 H80 Q92 100 95 112 Q64 138 34 112 Z", cloth, 5) + line(
        "M44 108 L44 113", lighter(cloth, 0.35), 5
    )


def weapon(kind):
    if kind == "sword":
        return (
            path("M40 100 V26 L50 6 L60 26 V100 Z", BLADE, 6)
            + line("M50 18 V98", GREY, 5)
            + box(24, 96, 52, 13, 6, GOLD, 6)
            + box(43, 108, 14, 26, 5, BROWN, 6)
        )
    if kind == "dagger":
        return (
            path("M40 100 Q36 60 54 40 Q64 70 60 100 Z", BLADE, 6)
            + box(30, 96, 40, 12, 6, VIOLET, 6)
            + box(43, 107, 14, 24, 5, "#4A2A1A", 6)
        )
    if kind == "staff":
        return (
            box(44, 30, 12, 126, 6, "#9A5F2E", 6)
            + oval(50, 24, 18, "#6FE0FF", 6)
            + oval(45, 18, 6, WHITE)
            + line("M32 38 Q50 54 68 38", NIGHT, 12)
            + line("M32 38 Q50 54 68 38", GOLD, 5)
        )
    if kind == "bow":
        return (
            line("M44 8 Q96 76 44 146", NIGHT, 17)
            + line("M44 8 Q96 76 44 146", "#B9743A", 7)
            + line("M44 8 L44 146", "#F3E3C0", 3)
            + line("M20 77 H90 L80 69 M90 77 L80 85", NIGHT, 5)
        )
    if kind == "hammer":
        return (
            box(44, 30, 12, 112, 5, "#9A5F2E", 6)
            + box(14, 10, 72, 42, 9, STEEL, 6)
            + box(20, 15, 60, 12, 5, "#D5DEF2")
            + line("M52 20 L42 34 H54 L48 46", "#FFE04A", 6)
        )
    if kind == "shield":
        return (
            path("M50 20 L92 32 Q94 102 50 132 Q6 102 8 32 Z", "#5D8BE8", 7)
            + path("M50 32 L80 41 Q80 94 50 117 Z", DEEP_BLUE)
            + path(star(50, 72, 18, 0.5), GOLD, 5)
        )
    if kind == "club":
        return (
            path("M44 140 L34 40 Q30 8 52 8 Q74 8 68 40 L58 140 Z", WOOD, 6)
            + line("M34 30 L22 24 L34 42 M68 30 L80 24 L67 44 M50 8 L50 -2", NIGHT, 6)
            + line("M44 24 Q40 50 46 80", "#D49A5C", 6)
        )
    if kind == "drum":
        return group("rotate(35 50 70)", box(46, 20, 9, 96, 4, "#F3E3C0", 5), oval(50, 20, 10, RED, 5))
    if kind == "banner":
        return (
            box(45, 10, 10, 146, 5, "#9A5F2E", 6)
            + path("M54 16 H98 L86 36 L98 56 H54 Z", RED, 6)
            + path(star(70, 37, 11), PALE_GOLD)
        )
    if kind == "wrench":
        return path("M42 120 V62 Q18 50 24 20 L40 34 H60 L76 20 Q82 50 58 62 V120 Z", STEEL, 6) + line(
            "M50 70 V112", "#D5DEF2", 6
        )
    if kind == "trumpet":
        return path("M42 124 L44 60 Q40 36 14 20 Q50 2 86 20 Q60 36 56 60 L58 124 Z", GOLD, 6) + oval(
            50, 20, 34, "#F09E1B", 5, height=9
        )
    if kind == "needle":
        return path("M46 10 H54 L58 104 L50 150 L42 104 Z", BLADE, 6) + line("M50 24 Q88 50 56 92", RED, 5)
    if kind == "mirror":
        return (
            box(44, 84, 12, 60, 5, GOLD, 6)
            + oval(50, 48, 36, GOLD, 6, height=44)
            + oval(50, 48, 26, "#CFE8FF", 5, height=33)
        )


# ---- The characters: family, skin, hair and its colour, clothes, weapon, and whether they look angry

CAST = {
    "ash": ("element", "grey", flame, "#8C8C9C", "#4A4A5C", "staff", False),
    "chief": ("court", "tan", crown, GOLD, "#B8322A", "sword", True),
    "dice": ("craft", "brown", cap, "#F2604D", "#8A3A5C", "dagger", False),
    "drum": ("court", "brown", puff, "#4A2A1A", "#F0A02B", "drum", False),
    "ember": ("element", "tan", flame, "#FF7A1F", "#C93A2B", "sword", True),
    "fang": ("wild", "grey", ears, "#6B7590", "#4A5270", "dagger", True),
    "flag": ("court", "pale", swept, "#E0533D", DEEP_BLUE, "banner", True),
    "frost": ("element", "blue", ice, "#E8FAFF", "#3D7BE0", "staff", False),
    "gale": ("element", "pale", swept, "#52C9A8", "#2F9E86", "bow", False),
    "gear": ("craft", "tan", goggles, "#C98F3A", "#5D6C92", "wrench", False),
    "herald": ("court", "pale", plume, "#C94A8C", "#7A3A8A", "trumpet", False),
    "jester": ("court", "pale", jester, VIOLET, GREEN, "club", False),
    "judge": ("court", "pale", wig, "#F3EFE4", "#3A2C66", "hammer", True),
    "magpie": ("wild", "pale", feathers, "#2C3566", "#2C3566", "dagger", False),
    "mend": ("craft", "brown", scarf, WHITE, "#E85A7A", "needle", False),
    "mirror": ("craft", "violet", hood, "#8FB8E8", "#7A8AC0", "mirror", False),
    "morph": ("wild", "tan", ears, "#A8652F", "#6A8A3A", "club", True),
    "ogre": ("wild", "green", horns, "#F3E3C0", "#7A4A24", "club", True),
    "sage": ("craft", "pale", wizard, DEEP_BLUE, DEEP_BLUE, "staff", False),
    "shade": ("element", "violet", hood, "#3A2C66", "#2C2250", "dagger", True),
    "storm": ("element", "tan", spikes, "#FFE04A", "#5A4BD0", "hammer", True),
    "thorn": ("wild", "green", leaves, "#3E9E3A", "#7A4A24", "bow", True),
    "totem": ("wild", "wood", carved, "#8A4F22", "#C9743A", "club", True),
    "wall": ("craft", "grey", helmet, STEEL, "#5D6C92", "shield", True),
}
LARGE = {"ogre": 1.18, "totem": 1.12, "wall": 1.06}


def template(name, folder, weapon_kind):
    """The character's figure in the game: a copy of character.template with its own pictures."""

    def part(label, picture, more=""):
        return f'{{ "name": "{label}", "SpriteRenderer": {{ "Sprite": "{folder}/{picture}.svg" }}{more} }}'

    is_gripped_in_the_middle = weapon_kind in ("bow", "shield")
    turn = {"bow": -8, "shield": 0}.get(weapon_kind, -38)
    grip = ',\n                "at": [0, 0, 0]' if is_gripped_in_the_middle else ""
    scale = f'"scale": {[LARGE[name]] * 3}, ' if name in LARGE else ""
    # Stored with an offset, to test models that aren't at the origin.
    place = '"at": [3, 2, 0], ' if name == "ember" else ""
    arm = (
        f'{{ "name": "Arm", "children": [{{ "name": "Hand", "turn": [0, 0, {turn}], "children": [\n              '
        + part("Weapon", "weapon", grip)
        + ",\n              "
        + part("Fist", "hand")
        + " ] }] }"
    )
    torso = ",\n            ".join((part("Body", "body"), part("Head", "head"), part("HandBack", "hand"), arm))
    pose = ",\n        ".join(
        (
            part("FootLeft", "foot"),
            part("FootRight", "foot"),
            f'{{ "name": "Torso", "children": [\n            {torso}\n        ] }}',
        )
    )
    return (
        '{ "type": "Template", "copy": "Assets/characters/character.template", "name": "' + name + f'", {place}"children": [\n'
        f'    {{ "name": "Size", {scale}"children": [{{ "name": "Pose", "children": [\n        {pose} ] }}] }} ] }}\n'
    )


@drawing
def cast():
    for name, (family, skin, hair, colour, cloth, weapon_kind, is_angry) in CAST.items():
        folder = f"characters/{family}/{name}"
        face = head(skin, hair, colour, is_angry)
        trunk = body(cloth)
        hand = oval(20, 20, 14, SKIN[skin], 6) + line("M12 26 Q20 32 28 26", darker(SKIN[skin], 0.82), 4)
        foot = path("M6 26 Q4 6 24 6 Q48 8 50 26 Z", darker(cloth, 0.6), 6)
        save(f"{folder}/head.svg", (184, 160), group("translate(0,12)", face))
        save(f"{folder}/body.svg", (96, 88), trunk)
        save(f"{folder}/weapon.svg", (100, 160), weapon(weapon_kind))
        save(f"{folder}/hand.svg", (40, 40), hand)
        save(f"{folder}/foot.svg", (56, 32), foot)
        icon(name, bust(cloth), group("translate(0,11) scale(.7)", face), folder="Characters")
        prefab = ASSETS / folder / "prefabs" / f"{name}_1.template"
        prefab.parent.mkdir(exist_ok=True)
        prefab.write_text(template(name, f"Assets/{folder}", weapon_kind))
