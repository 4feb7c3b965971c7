"""The characters' mission: the vault that they fill, and the curtain in front of their stage."""
from pen import *
from places import castle, cloud, lighthouse, palm, sail, tree, waves


@drawing
def vault():
    """A safe with a window that shows how full it is."""
    coins = [(x, 90 - 12 * row) for row in range(4) for x in range(38 + row % 2 * 6, 92, 13)]
    for state, count in enumerate((0, 5, 10, 14, len(coins))):
        sparks = path(star(100, 30, 15, 0.4, 4), WHITE) + path(star(32, 36, 10, 0.4, 4), WHITE) if state == 4 else ""
        save(
            f"Features/Missions/vault_{state}.svg",
            (128, 128),
            box(22, 104, 22, 18, 5, STEEL, 7) + box(84, 104, 22, 18, 5, STEEL, 7),
            box(10, 10, 108, 102, 18, BLUE, 7),
            box(17, 17, 94, 30, 12, lighter(BLUE, 0.3)),
            box(24, 26, 80, 72, 12, darker(DEEP_BLUE, 0.45), 6),
            "".join(oval(x, y, 8, GOLD, 3) for x, y in reversed(coins[:count])),
            path("M34 34 H58 L36 66 Q32 68 32 62 V38 Q32 34 34 34 Z", WHITE, opacity=0.22),
            oval(111, 62, 9, GOLD, 6),
            sparks,
        )


@drawing
def curtain():
    """The left half. The game mirrors it for the right one."""
    folds = "".join(
        path(f"M{x} 0 H{x + 34} Q{x + 26} 360 {x + 34} 720 H{x} Q{x + 10} 360 {x} 0 Z", colour)
        for x in range(0, 400, 68)
        for colour in (darker(RED, 0.82),)
    )
    save(
        "Features/Missions/curtain.svg",
        (400, 720),
        box(0, 0, 400, 720, 0, RED),
        folds,
        box(384, 0, 16, 720, 0, GOLD),
        box(0, 0, 400, 34, 0, darker(RED, 0.6)),
        "".join(path(f"M{x} 30 H{x + 80} Q{x + 40} 92 {x} 30 Z", GOLD, 6) for x in range(0, 400, 80)),
    )


def scenery(name, above, below, *parts):
    """A background of the stage. Its middle, 1280 wide, is visible on every screen, and the ground begins at 400."""
    sky = grad("s", (0, above), (1, below)) + box(-240, 0, 1760, 420, 0, "url(#s)")
    save(f"Features/Missions/{name}.svg", (1760, 800), sky, *parts, left=240)


def tufts(colour, *places):
    return "".join(line(f"M{x} {y} q4 -18 8 0 q6 -14 10 2", colour, 5) for x, y in places)


@drawing
def stages():
    scenery(
        "stage_meadow",
        "#3FA4F0",
        "#C8F0FF",
        cloud(140, 150, 1),
        cloud(880, 110, 1.2),
        cloud(-120, 90, 0.8),
        cloud(1400, 170, 0.9),
        path("M-240 410 L-60 250 L120 380 L330 220 L560 390 L800 260 L1010 380 L1220 230 L1520 410 Z", "#8CC3EE"),
        path("M-240 400 Q60 320 380 380 Q700 310 1040 376 Q1300 320 1520 400 V460 H-240 Z", "#7CCB6A"),
        castle("translate(1010,372) scale(.42)"),
        "".join(tree(x, 420, 0.8 + x % 3 * 0.12, "#5DBB50" if x % 2 else "#4FAF4A") for x in (-190, -61, 58, 305, 1183, 1314, 1430)),
        path("M-240 410 Q640 380 1520 410 V800 H-240 Z", "#86D164"),
        path("M-240 560 Q300 470 760 520 T1520 470 V590 Q1100 600 760 640 T-240 700 Z", "#F1D9A0"),
        tufts("#5FAE48", (40, 470), (260, 450), (540, 460), (900, 450), (1180, 455), (90, 740), (700, 720), (1120, 680)),
    )
    scenery(
        "stage_coast",
        "#FF9E6B",
        "#FFE3A8",
        oval(420, 330, 92, "#FFF3C4"),
        oval(420, 330, 140, "#FFF3C4", opacity=0.3),
        cloud(120, 130, 1, 0.7),
        cloud(980, 110, 1.2, 0.7),
        box(-240, 330, 1760, 130, 0, "#2F9CC4"),
        waves(((-150, 360, 14), (90, 380, 18), (400, 362, 16), (640, 385, 18), (860, 358, 13), (1300, 380, 18)), WHITE, 0.5),
        sail(700, 366, 0.6),
        path("M980 372 Q1060 320 1180 336 Q1290 330 1350 372 Z", "#6E8F6A"),
        lighthouse(1140, 340, 0.8),
        path("M-240 420 Q300 380 700 410 T1520 400 V800 H-240 Z", "#FFFFFF", opacity=0.7),
        path("M-240 432 Q300 392 700 422 T1520 412 V800 H-240 Z", "#F6D593"),
        path("M-240 620 Q400 560 900 620 T1520 590 V800 H-240 Z", "#EBC47C"),
        palm(-110, 460, 1.1),
        palm(50, 440, 0.9),
        palm(1290, 450, 1.1),
        palm(1440, 470, 1.2),
        "".join(oval(x, y, r, "#E3B76B", height=r * 0.4) for x, y, r in ((200, 500, 26), (620, 470, 20), (980, 540, 30), (360, 700, 34))),
    )
    save(
        "Features/Missions/stage_night.svg",
        (1280, 720),
        soft("n", (0, "#2A2F78"), (1, "#0E1236")),
        box(0, 0, 1280, 720, 0, "url(#n)", opacity=0.66),
    )


@drawing
def camp():
    """The objects on the stage. Each stands on the lower edge of its picture."""

    def piece(name, width, height, *parts):
        save(f"Features/Missions/{name}.svg", (width, height), *parts)

    piece(
        "tent",
        280,
        200,
        path("M10 194 L120 20 H196 L270 194 Z", RED, 7),
        path("M120 20 H196 L270 194 H196 Z", darker(RED)),
        path("M66 194 L122 80 L158 194 Z", darker(RED, 0.4), 6),
        path("M122 80 L158 194 H176 L126 66 Z", CREAM, 5),
        line("M40 160 L114 40", lighter(RED), 8),
        line("M10 194 L120 20 H196 L270 194 Z", NIGHT, 7),
        line("M196 20 V4", NIGHT, 8),
    )
    piece(
        "hearth",
        150,
        60,
        stroke("M30 42 L118 22", WOOD, 12),
        stroke("M30 22 L118 42", BROWN, 12),
        "".join(oval(x, 48, 14, STEEL, 5, height=9) for x in (20, 48, 76, 104, 130)),
    )
    piece(
        "flames",
        110,
        130,
        path("M54 6 Q62 40 88 58 Q108 92 78 118 Q54 130 30 118 Q4 96 20 62 Q30 70 34 76 Q36 36 54 6 Z", "#FF7A1F", 6),
        path("M56 52 Q60 74 74 84 Q82 104 66 114 Q54 120 42 114 Q28 102 38 84 Q46 88 48 90 Q48 66 56 52 Z", GOLD),
    )
    piece(
        "wagon",
        270,
        190,
        path("M30 96 Q26 12 130 10 Q236 12 232 96 Z", CREAM, 7),
        line("M84 92 Q82 30 104 14 M178 92 Q180 30 158 14", darker(CREAM), 6),
        box(22, 92, 220, 46, 6, WOOD, 7),
        line("M34 108 H230", lighter(WOOD), 6),
        "".join(oval(x, 146, 36, BROWN, 7) + oval(x, 146, 22, darker(CREAM), 5) + oval(x, 146, 8, BROWN, 4) for x in (70, 196)),
    )
    piece(
        "crates",
        170,
        170,
        box(6, 80, 84, 84, 6, WOOD, 7),
        box(86, 92, 76, 72, 6, BROWN, 7),
        box(40, 10, 76, 74, 6, lighter(WOOD, 0.2), 7),
        line("M18 92 L78 152 M52 22 L104 72 M98 104 L150 152", darker(WOOD, 0.7), 7),
    )
    piece(
        "signpost",
        140,
        190,
        stroke("M70 180 V16", WOOD, 14),
        path("M18 28 H104 L128 50 L104 72 H18 Z", PALE_GOLD, 7),
        path("M122 84 H40 L14 104 L40 124 H122 Z", lighter(WOOD), 7),
        line("M34 50 H92 M52 104 H106", NIGHT, 6),
    )
    piece(
        "banner",
        120,
        260,
        stroke("M24 250 V12", STEEL, 10),
        path("M30 26 H108 V168 L69 138 L30 168 Z", BLUE, 7),
        path(star(69, 80, 28, 0.5), GOLD),
    )


@drawing
def falling():
    """The objects that fall on the heads of characters who leave."""

    def thing(name, *parts):
        save(f"Features/Missions/{name}.svg", (150, 150), *parts)

    thing(
        "anvil",
        path("M10 40 H140 V62 Q110 68 100 84 V108 H122 V144 H28 V108 H50 V84 Q40 66 10 62 Z", STEEL, 7),
        line("M22 50 H128", lighter(STEEL), 7),
    )
    thing(
        "barrel",
        path("M30 8 H120 Q146 76 120 144 H30 Q4 76 30 8 Z", WOOD, 7),
        line("M60 14 Q48 76 60 138 M92 14 Q104 76 92 138", darker(WOOD), 5),
        line("M20 42 H130 M20 110 H130", STEEL, 10),
    )
    thing(
        "pumpkin",
        path("M70 30 Q66 12 84 6 L92 14 Q82 20 84 32 Z", "#4FAF4A", 6),
        oval(75, 88, 66, "#FF8A1F", 7, height=55),
        line("M75 36 V140 M48 42 Q26 88 48 134 M102 42 Q124 88 102 134", darker("#FF8A1F"), 6),
        line("M26 66 Q32 54 42 50", lighter("#FF8A1F"), 7),
    )
    thing(
        "snowball",
        oval(75, 76, 67, "#EAF4FF", 7),
        path("M20 96 Q60 132 120 116 Q92 146 60 138 Q30 126 20 96 Z", "#B9D3F2"),
        oval(52, 50, 14, WHITE, height=9),
    )
