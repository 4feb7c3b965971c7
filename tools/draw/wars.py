"""Alliance wars: the islands and what stands on them, the badges of buffs, and the signs in the log."""
from icons import FLAME, HEART, SHIELD, WING
from places import cloud, palm, rock, tree, waves
from pen import *

SHORE = [
    (220, 250), (360, 120), (560, 150), (700, 90), (880, 140), (1080, 110), (1230, 260),
    (1270, 420), (1190, 520), (1280, 660), (1180, 830), (980, 900), (820, 860), (660, 920),
    (460, 890), (260, 840), (130, 690), (200, 540), (120, 400),
]
GROUNDS = {
    "wood": (
        [(250, 270), (370, 160), (560, 190), (690, 150), (690, 480), (400, 490), (230, 500), (160, 400)],
        "#63B957",
    ),
    "snow": (
        [(710, 150), (880, 180), (1060, 150), (1190, 280), (1220, 420), (1130, 490), (900, 480), (700, 470)],
        "#DCEBFA",
    ),
    "rocks": ([(240, 540), (420, 500), (690, 510), (690, 880), (470, 840), (280, 800), (170, 690)], "#B98AD8"),
    "sand": (
        [(710, 510), (940, 500), (1150, 550), (1230, 670), (1140, 800), (970, 850), (820, 810), (700, 850)],
        "#F2C572",
    ),
}


def blob(points, grow=0, cx=700, cy=500):
    corners = [
        (
            (x - cx) * (1 + grow / max(1, math.hypot(x - cx, y - cy))) + cx,
            (y - cy) * (1 + grow / max(1, math.hypot(x - cx, y - cy))) + cy,
        )
        for x, y in points
    ]

    def middle(a, b):
        return ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2)

    lines = "M%.0f %.0f " % middle(corners[-1], corners[0])
    for i, a in enumerate(corners):
        lines += "Q%.0f %.0f %.0f %.0f " % (*a, *middle(a, corners[(i + 1) % len(corners)]))
    return lines + "Z"


def island(grounds=()):
    """A shore with its ground."""
    return [
        path(blob(SHORE, 70), "#8FDCF7", opacity=0.5),
        path(blob(SHORE, 34), "#C9F1FC", opacity=0.7),
        group("translate(0,26)", path(blob(SHORE, 8), "#B98F52")),
        path(blob(SHORE, 8), "#F6E0A6"),
        *grounds,
    ]


def meadow(x=700, y=492):
    """The meadow in the middle, above all grounds."""
    return [
        oval(x, y + 4, 236, WHITE, height=186, opacity=0.55),
        oval(x, y, 222, "#86D164", height=174),
        oval(x, y, 150, "#9BE07A", height=116),
    ]


@drawing
def war():
    swell = [(x + y // 50 % 2 * 60, y, 13) for y in range(30, 500, 50) for x in range(20, 800, 120)]
    for name in ("sea", "shore.sea"):
        save(
            f"scenes/war/{name}.svg",
            (800, 500),
            grad("w", (0, "#5CC3F2"), (1, "#1F7FD0")),
            box(0, 0, 800, 500, 0, "url(#w)"),
            waves(swell, opacity=0.35),
        )
    save(
        "scenes/war/sky.svg",
        (1600, 400),
        grad("s", (0, "#2F8FE6"), (1, "#D8F3FF")),
        box(0, 0, 1600, 400, 0, "url(#s)"),
        cloud(200, 250, 1, 0.9),
        cloud(640, 190, 1.3, 0.8),
        cloud(1060, 270, 0.9, 0.9),
        cloud(1440, 210, 1.2, 0.8),
    )

    save("Features/AllianceWars/cloud.svg", (240, 110), cloud(120, 64, 1))

    grounds = [path(blob(corners), colour) for corners, colour in GROUNDS.values()]
    save("scenes/war/island.svg", (1400, 1000), *island(grounds), *meadow())
    save(
        "scenes/war/pennant.svg",
        (72, 56),
        path("M6 6 H66 L52 27 L66 48 H6 Z", WHITE, 6),
        path("M10 38 H58 L62 45 H10 Z", "#C4C4CE"),
    )

    def pole(x, y):
        return line(f"M{x} {y} V{y + 60}", NIGHT, 13) + line(f"M{x} {y} V{y + 60}", "#D49A5C", 5)

    save(
        "scenes/war/tower.svg",
        (160, 190),
        pole(80, 6),
        path("M40 182 L46 92 H114 L120 182 Q80 194 40 182 Z", "#9AA9CF", 6),
        path("M48 176 L53 96 H66 L62 180 Z", STONE),
        path("M30 60 H50 V72 H70 V60 H90 V72 H110 V60 H130 V98 Q80 110 30 98 Z", STONE, 6),
        path("M66 184 V158 Q66 142 80 142 Q94 142 94 158 V184 Z", LEATHER, 5),
        box(73, 114, 14, 18, 6, NIGHT),
    )
    save(
        "scenes/war/cannon.svg",
        (180, 150),
        pole(134, 8),
        path("M24 140 L34 88 H146 L156 140 Q90 154 24 140 Z", "#B98F6A", 6),
        path("M38 92 H142 L145 108 H35 Z", "#DDB98E"),
        group(
            "rotate(-18 84 70)",
            box(44, 48, 104, 40, 18, "#5D6C92", 6),
            box(52, 54, 86, 10, 5, STEEL),
            box(136, 42, 18, 52, 7, "#7A89B0", 6),
        ),
        oval(78, 96, 22, BROWN, 6),
        oval(78, 96, 7, GOLD, 4),
    )
    save(
        "scenes/war/ship.svg",
        (260, 240),
        line("M128 14 V170", NIGHT, 13),
        line("M128 14 V170", "#D49A5C", 5),
        path("M16 160 Q128 176 244 150 Q236 216 190 226 H74 Q30 214 16 160 Z", WOOD, 6),
        path("M22 170 Q128 186 240 162 L236 178 Q128 202 28 186 Z", "#D49A5C"),
        oval(88, 204, 8, NIGHT),
        oval(128, 207, 8, NIGHT),
        oval(168, 204, 8, NIGHT),
    )
    save(
        "scenes/war/sail.svg",
        (150, 132),
        path("M12 18 Q74 4 138 18 Q156 74 138 122 Q74 110 12 122 Q32 74 12 18 Z", WHITE, 6),
        path("M18 98 Q74 88 145 98 L137 118 Q74 106 17 118 Z", "#C4C4CE"),
    )
    save(
        "scenes/war/sail_furled.svg",
        (150, 44),
        line("M10 12 H140", NIGHT, 13),
        line("M10 12 H140", "#D49A5C", 5),
        path("M18 12 Q75 4 132 12 Q136 26 124 30 Q75 42 26 30 Q14 26 18 12 Z", WHITE, 6),
        path("M26 24 Q75 34 124 24 L121 28 Q75 38 29 28 Z", "#C4C4CE"),
        line("M46 10 V33 M75 9 V36 M104 10 V33", "#A8652F", 5),
    )
    save(
        "scenes/war/ruin.svg",
        (160, 160),
        line("M92 8 V110", NIGHT, 13),
        line("M92 8 V110", "#D49A5C", 5),
        group(
            "translate(0,50)",
            path("M30 100 L36 52 L54 58 L60 36 L78 62 L96 50 L104 72 L122 66 L130 100 Q80 112 30 100 Z", "#7A86AE", 6),
            path("M42 94 L46 60 L54 64 L56 94 Z", "#9AA9CF"),
            box(8, 84, 30, 20, 5, "#8C99C0", 5),
            box(122, 86, 28, 18, 5, "#8C99C0", 5),
        ),
    )
    fir = (
        path("M46 156 V130 H64 V156 Z", "#8A5530")
        + path("M55 8 L92 66 H76 L102 110 H80 L106 140 H4 L30 110 H8 L34 66 H18 Z", "#7FA9C8")
        + path("M55 8 L76 42 Q56 50 40 32 Z M34 66 H76 L88 88 Q56 94 24 84 Z", WHITE)
    )
    for names, size, plant in (
        ("tree terrain_wood.tree", (120, 150), tree(60, 146, 0.66)),
        ("fir terrain_snow.fir", (110, 160), fir),
        ("rock terrain_rocks.rock", (130, 80), rock(64, 78, 1, "#8A6BB0")),
        ("palm terrain_sand.palm", (140, 150), palm(66, 146, 1)),
    ):
        for name in names.split():  # one of them includes its ground
            save(f"scenes/war/{name}.svg", size, plant)


@drawing
def islands():
    """The island of a war, as a shore and one ground for each zone, and the small pictures of the maps."""
    save("scenes/war/shore.svg", (1400, 1000), *island())
    save("scenes/war/shore.meadow.svg", (480, 384), *meadow(240, 188))
    for name, (corners, colour) in GROUNDS.items():
        left, top = min(x for x, y in corners), min(y for x, y in corners)
        size = (max(x for x, y in corners) - left, max(y for x, y in corners) - top)
        save(f"scenes/war/terrain_{name}.svg", size, group(f"translate({-left},{-top})", path(blob(corners), colour)))

    def small(x, y, scale):
        return group(f"translate({x},{y}) scale({scale}) translate(-700 -500)", *island(grounds), *meadow())

    def keep(x, y, scale):
        return group(
            f"translate({x},{y}) scale({scale}) translate(-80 -182)",
            path("M40 182 L46 92 H114 L120 182 Q80 194 40 182 Z", "#9AA9CF", 6),
            path("M30 60 H50 V72 H70 V60 H90 V72 H110 V60 H130 V98 Q80 110 30 98 Z", STONE, 6),
            line("M80 60 V14", NIGHT, 8),
            path("M80 12 H124 L112 27 L124 42 H80 Z", RED, 6),
        )

    grounds = [path(blob(corners), colour) for corners, colour in GROUNDS.values()]
    sea = grad("w", (0, "#5CC3F2"), (1, "#1F7FD0")) + box(4, 4, 248, 192, 26, "url(#w)", 7)
    save("alliance_war/maps/isles.svg", (256, 200), sea, small(128, 108, 0.13), keep(128, 116, 0.42))
    save(
        "alliance_war/maps/cliffs.svg",
        (256, 200),
        sea,
        small(124, 106, 0.165),
        rock(76, 92, 0.45, "#8A6BB0"),
        rock(168, 146, 0.45, "#8A6BB0"),
        keep(98, 106, 0.42),
        keep(156, 122, 0.42),
    )
    save(
        "alliance_war/maps/crown.svg",
        (256, 200),
        sea,
        small(128, 106, 0.19),
        keep(72, 98, 0.42),
        keep(186, 98, 0.42),
        keep(128, 130, 0.62),
    )


@drawing
def buffs():
    """Orange badges are for attackers, violet ones for the defenders of a node."""

    def badge(name, colour, sign):
        save(
            f"alliance_war/buffs/{name}.svg",
            (96, 96),
            oval(48, 48, 44, colour, 6),
            oval(48, 48, 34, darker(colour, 0.8)),
            path("M14 40 Q20 14 48 12 Q76 14 82 40 Q64 22 48 22 Q32 22 14 40 Z", lighter(colour, 0.45)),
            group("translate(48 49) scale(.42) translate(-64 -64)", sign),
        )

    sword = (
        path("M64 4 L80 24 V82 H48 V24 Z", WHITE, 9)
        + box(32, 82, 64, 17, 6, WHITE, 9)
        + box(55, 99, 18, 26, 6, WHITE, 9)
    )
    badge("edge", ORANGE, turned(40, sword))
    badge("heart", ORANGE, path(HEART, WHITE, 9))
    badge("shell", ORANGE, path(SHIELD, WHITE, 9))
    badge("feet", ORANGE, path(WING, WHITE, 9))
    gusts = "M12 46 H82 Q102 44 98 26 Q90 12 76 22 M12 70 H100 Q122 74 114 94 Q102 106 90 94"
    badge("wind", VIOLET, line(gusts, NIGHT, 25) + line(gusts, WHITE, 12))
    badge("fire", VIOLET, path(FLAME, "#FFD93B", 9))
    arm = "M64 8 V120 M48 18 L64 34 L80 18 M48 110 L64 94 L80 110"
    flake = "".join(turned(t, line(arm, NIGHT, 23)) for t in (0, 60, 120))
    badge("frost", VIOLET, flake + "".join(turned(t, line(arm, "#BFE6FF", 10)) for t in (0, 60, 120)))
    stone = path("M8 108 L26 44 L62 18 L100 38 L120 108 Z", STONE, 9)
    badge("stone", VIOLET, stone + path("M62 18 L100 38 L78 62 Z", WHITE))
    crown = "M64 4 Q100 8 100 38 Q124 56 104 80 Q84 98 64 88 Q44 98 24 80 Q4 56 28 38 Q28 8 64 4 Z"
    badge("oak", VIOLET, path("M54 122 V84 H74 V122 Z", "#C98F5A", 8) + path(crown, LIME, 9))
    beams = "".join(turned(t, line("M64 4 V22", NIGHT, 23) + line("M64 4 V22", GOLD, 11)) for t in range(0, 360, 45))
    badge("sun", VIOLET, beams + oval(64, 64, 32, GOLD, 9))


@drawing
def log():
    """The signs are in one bundle, together with the asset that names them."""

    def sign(name, *parts):
        save(f"alliance_war/assets/war_log_icons.{name}.svg", (128, 128), *parts)

    sign(
        "unlock",
        line("M40 60 V40 Q40 14 64 14 Q88 14 90 34", NIGHT, 25),
        line("M40 60 V40 Q40 14 64 14 Q88 14 90 34", STEEL, 12),
        box(22, 56, 84, 64, 14, GOLD, 7),
        oval(64, 82, 9, NIGHT),
        line("M64 84 V102", NIGHT, 9),
    )
    sign(
        "cleared",
        line("M40 14 V114", NIGHT, 21),
        line("M40 14 V114", "#D49A5C", 9),
        path("M46 16 H112 L96 38 L112 60 H46 Z", STEEL, 7),
        line("M74 78 L110 114 M110 78 L74 114", NIGHT, 25),
        line("M74 78 L110 114 M110 78 L74 114", RED, 12),
    )
    sign(
        "cannon",
        group(
            "rotate(-22 64 60)",
            box(20, 40, 90, 40, 18, "#5D6C92", 7),
            box(28, 46, 74, 10, 5, STEEL),
            box(100, 34, 18, 52, 7, "#7A89B0", 7),
        ),
        oval(50, 92, 25, BROWN, 7),
        oval(50, 92, 8, GOLD, 4),
    )
    sign(
        "donation",
        oval(64, 40, 32, GOLD, 7),
        oval(64, 40, 20, PALE_GOLD),
        path(
            "M8 84 H34 L58 92 Q74 94 72 102 H48 M34 84 L70 98 Q96 88 116 82 Q124 88 112 98 L74 120 H34 L8 114 Z",
            "#F5C9A0",
            7,
        ),
    )
    sign(
        "milestone",
        line("M34 14 V114", NIGHT, 21),
        line("M34 14 V114", "#D49A5C", 9),
        path("M40 14 H114 V74 H40 Z", GREEN, 7),
        path(star(77, 45, 23, 0.5), WHITE, 5),
    )


@drawing
def energy():
    """The energy that a battle in a war costs."""
    save(
        "UI/Fights/horn.svg",
        (128, 128),
        path("M12 88 Q4 100 14 108 Q70 122 100 84 Q114 64 116 36 L76 16 Q78 48 62 66 Q44 86 12 88 Z", "#FFE3B0", 7),
        line("M24 100 Q66 106 90 78 Q102 62 104 42", "#D9A45C", 7),
        stroke("M40 84 L46 108", GOLD, 6),
        stroke("M70 58 L94 82", GOLD, 6),
        path("M70 10 Q98 10 122 34 L114 46 Q92 24 66 24 Z", GOLD, 7),
    )
