"""Places: the backgrounds of screens, and the objects on maps."""
from pen import *


def castle(place):
    return group(
        place,
        box(-150, -150, 300, 150, 4, "#DDE4F5", 5),
        box(-190, -220, 70, 220, 4, STONE, 5),
        box(120, -220, 70, 220, 4, STONE, 5),
        box(-50, -250, 100, 150, 4, "#E9EEF9", 5),
        path(
            "M-200 -216 L-155 -300 L-110 -216 Z M110 -216 L155 -300 L200 -216 Z M-64 -246 L0 -350 L64 -246 Z",
            DEEP_BLUE,
            5,
        ),
        path("M-34 0 V-60 Q0 -100 34 -60 V0 Z", LEATHER, 5),
        box(-12, -210, 24, 40, 10, NIGHT),
        path("M0 -350 V-390 L40 -378 L0 -364", RED, 4),
    )


def scattered(motif):
    """Repeats a motif over a whole screen, with every other column shifted."""
    return "".join(motif(x, y) for x in range(60, 1300, 160) for y in range(50 + x // 160 % 2 * 70, 760, 140))


def tree(x, y, scale, colour="#4FAF4A"):
    return group(
        f"translate({x},{y}) scale({scale})",
        path("M-10 0 Q-6 -40 -12 -70 H12 Q6 -40 10 0 Z", "#8A5530"),
        path(
            "M0 -210 Q62 -200 56 -150 Q92 -120 62 -84 Q30 -54 0 -66 Q-30 -54 -62 -84 Q-92 -120 -56 -150 Q-62 -200 0 -210 Z",
            colour,
        ),
        path(
            "M0 -66 Q-30 -54 -62 -84 Q-84 -108 -70 -130 Q-50 -90 0 -92 Q44 -92 70 -122 Q84 -108 62 -84 Q30 -54 0 -66 Z",
            darker(colour, 0.86),
        ),
        line("M-36 -168 Q-24 -190 0 -194", lighter(colour, 0.4), 9),
    )


def cloud(x, y, scale, opacity=0.9):
    return group(
        f"translate({x},{y}) scale({scale})",
        path(
            "M-90 30 Q-120 28 -112 0 Q-100 -24 -70 -14 Q-56 -58 -8 -46 Q28 -66 52 -30 Q96 -36 98 4 Q102 30 76 30 Z",
            WHITE,
            opacity=opacity,
        ),
    )


def house(x, y, scale, wall, roof, sign=""):
    return group(
        f"translate({x},{y}) scale({scale})",
        box(-70, -110, 140, 112, 6, wall, 5),
        box(-66, -12, 132, 12, 2, darker(wall, 0.85)),
        box(-18, -62, 36, 62, 16, BROWN, 5),
        box(-56, -86, 28, 30, 5, PALE_GOLD, 4),
        box(28, -86, 28, 30, 5, PALE_GOLD, 4),
        path("M-88 -100 L-52 -176 H52 L88 -100 Z", roof, 5),
        path("M-82 -108 H82 L78 -118 H-78 Z", darker(roof)),
        line("M-44 -166 H30", lighter(roof, 0.4), 7),
        sign,
    )


@drawing
def places():
    def sky(above, below):
        return grad("s", (0, above), (1, below))

    def hills(y, colour, height):
        return path(
            f"M0 {y} Q200 {y - height} 420 {y - 10} Q640 {y - height * 1.3} 900 {y} Q1150 {y - height * 1.1} 1360 {y - 12} Q1500 {y - height} 1600 {y} V900 H0 Z",
            colour,
        )

    def wide(*parts):  # continues the picture beyond the edges on wide screens
        return group("translate(-200,0) scale(1.25,1)", *parts)

    save(
        "scenes/home/town.svg",
        (2000, 900),
        sky("#3FA4F0", "#C8F0FF"),
        box(-200, 0, 2000, 900, 0, "url(#s)"),
        cloud(-90, 200, 0.9),
        cloud(1640, 230, 0.9),
        cloud(260, 150, 1.1),
        cloud(1240, 120, 1.3),
        cloud(800, 90, 0.7, 0.7),
        wide(
            path(
                "M0 470 L160 300 L300 420 L480 250 L700 440 L900 290 L1100 430 L1300 270 L1600 460 V900 H0 Z", "#8CC3EE"
            ),
            path(
                "M480 250 L540 302 L500 318 L470 300 L430 300 Z M1300 270 L1370 316 L1320 326 L1280 306 L1240 314 Z",
                WHITE,
            ),
            hills(500, "#7CCB6A", 90),
            hills(560, "#63B957", 60),
        ),
        tree(-110, 590, 1, "#5DBB50"),
        tree(1720, 590, 1, "#5DBB50"),
        castle("translate(800,548) scale(.92)"),
        tree(120, 600, 1.1),
        tree(500, 560, 0.8, "#5DBB50"),
        tree(1130, 565, 0.85, "#5DBB50"),
        tree(1500, 610, 1.2),
        house(300, 610, 1.05, "#FFE9C2", "#E0533D"),
        house(1320, 615, 1.05, "#FFE9C2", VIOLET),
        wide(path("M0 600 Q400 560 800 572 Q1200 560 1600 600 V900 H0 Z", "#86D164")),
        path("M610 572 Q560 700 300 900 H1300 Q1040 700 990 572 Z", "#F1D9A0"),
        path(
            "M610 572 Q560 700 300 900 H350 Q590 700 640 572 Z M990 572 Q1040 700 1300 900 H1250 Q1010 700 960 572 Z",
            "#DDBF80",
        ),
        "".join(
            oval(x, y, r, "#E3C88C", height=r * 0.35)
            for x, y, r in ((760, 640, 26), (880, 690, 34), (700, 740, 40), (940, 800, 50), (760, 840, 44))
        ),
        "".join(
            line(f"M{x} {y} q4 -18 8 0 q6 -14 10 2", "#5FAE48", 5)
            for x, y in (
                (90, 700),
                (210, 780),
                (420, 660),
                (1180, 670),
                (1360, 760),
                (1500, 700),
                (60, 850),
                (1480, 860),
            )
        ),
        left=200,
    )

    save(
        "Features/BattleView/forest_back.svg",
        (1600, 640),
        sky("#2E7FD0", "#BDEBFF"),
        box(0, 0, 1600, 640, 0, "url(#s)"),
        cloud(300, 120, 1),
        cloud(1180, 90, 1.2),
        path("M0 420 L220 230 L420 400 L640 210 L860 390 L1080 240 L1330 400 L1600 260 V640 H0 Z", "#7DB4E6"),
        hills(450, "#4F9E78", 80),
        "".join(
            tree(x, 560, 1.15 + 0.25 * (x // 90 % 3), ("#3E8F5A", "#48A05C", "#378452")[x // 90 % 3])
            for x in range(40, 1640, 112)
        ),
        path("M0 545 Q400 520 800 532 Q1200 520 1600 545 V640 H0 Z", "#5DB04E"),
    )
    save(
        "Features/BattleView/forest_floor.svg",
        (1600, 800),
        grad("g", (0, "#5DB04E"), (1, "#8AD662")),
        box(0, 0, 1600, 800, 0, "url(#g)"),
        oval(800, 400, 690, "#6FBF50", height=330),
        oval(800, 396, 660, "#E9D29A", height=306),
        oval(800, 396, 630, "#F3E0AE", height=286),
        ring(800, 396, 300, "#E2C788", 14, height=136),
        line("M800 60 V250 M800 542 V732 M200 396 H480 M1120 396 H1400", "#E2C788", 14),
        path(star(800, 396, 110, 0.5), "#E2C788"),
        "".join(
            oval(x, y, r, "#DCC084", height=r * 0.5)
            for x, y, r in ((420, 250, 30), (560, 580, 40), (1100, 210, 26), (1220, 560, 34), (930, 640, 22))
        ),
    )
    save(
        "UI/Kit/backdrop.svg",
        (1280, 720),
        grad("b", (0, "#4E8BE8"), (1, "#2B4FAE")),
        box(0, 0, 1280, 720, 0, "url(#b)"),
        scattered(lambda x, y: path(star(x, y, 34, 0.5), WHITE, opacity=0.05)),
    )


@drawing
def backgrounds():
    """They are light grey, because the game gives each of them a vertical gradient."""

    def background(name, *parts):
        save(f"Features/Home/background_{name}.svg", (1280, 720), box(0, 0, 1280, 720, 0, "#F0F0F0"), *parts)

    def snowflake(x, y):
        lines = ""
        for turn in range(30, 390, 60):
            lines += f"M{x} {y} L{point(x, y, 34, turn)} "
            lines += f"M{point(x, y, 30, turn - 18)} L{point(x, y, 20, turn)} L{point(x, y, 30, turn + 18)} "
        return line(lines, WHITE, 6, opacity=0.55)

    def sun(x, y):
        rays_of_it = path(star(x, y, 38, 0.66, points=12), WHITE, opacity=0.4)
        return rays_of_it + oval(x, y, 19, "#F0F0F0") + oval(x, y, 15, WHITE)

    background("common", scattered(lambda x, y: path(star(x, y, 34, 0.5), WHITE, opacity=0.6)))
    background(
        "north",
        scattered(snowflake),
        path("M0 720 V590 L150 470 L290 600 L430 500 L640 660 L820 520 L960 620 L1130 450 L1280 580 V720 Z", "#E2E2E2"),
        path("M150 470 L214 529 L176 522 L150 546 L122 520 L94 515 Z", WHITE),
        path("M1130 450 L1196 508 L1160 502 L1130 530 L1098 500 L1060 520 Z", WHITE),
        path("M0 720 V670 Q320 600 640 674 T1280 650 V720 Z", WHITE, opacity=0.7),
    )
    background(
        "south",
        scattered(sun),
        path("M0 720 V600 Q210 500 470 596 T960 580 T1280 560 V720 Z", "#E4E4E4"),
        path("M0 720 V668 Q260 590 560 662 T1280 640 V720 Z", WHITE, opacity=0.6),
    )
    background(
        "event",
        rays(640, 300, 900, 16, WHITE, opacity=0.5),
        scattered(lambda x, y: path(star(x, y, 16, 0.5), WHITE)),
    )


def waves(places, color=WHITE, opacity=0.5):
    return "".join(
        line(
            f"M{x} {y} q{size} {-size * 0.45:.0f} {2 * size} 0 q{size} {-size * 0.45:.0f} {2 * size} 0",
            color,
            max(3, size * 0.22),
            opacity=opacity,
        )
        for x, y, size in places
    )


def longship(*crew, sail="#F2604D", stripe=CREAM):
    """A ship, 360 wide and 286 high. The crew stands in front of the sail."""
    colours = ((90, BLUE), (150, RED), (210, BLUE), (270, RED))
    return (
        line("M180 200 V14", NIGHT, 18)
        + line("M180 200 V14", WOOD, 6)
        + path("M66 26 H294 Q270 90 294 154 H66 Q90 90 66 26 Z", sail, 8)
        + path("M146 30 H214 Q206 90 214 150 H146 Q154 90 146 30 Z", stripe)
        + "".join(crew)
        + path("M14 184 Q30 204 60 206 H300 Q330 204 346 184 Q342 286 262 286 H98 Q18 286 14 184 Z", WOOD, 8)
        + line("M40 226 H320 M58 250 H302", darker(WOOD), 6)
        + "".join(oval(x, 216, 19, colour, 6) + oval(x, 216, 6, GOLD) for x, colour in colours)
    )


def sail(x, y, scale, colour="#F2453A"):
    return group(
        f"translate({x},{y}) scale({scale})",
        line("M-4 -112 V-20", NIGHT, 9),
        path("M2 -108 Q62 -78 66 -30 H2 Z", WHITE, 5),
        path("M-10 -92 Q-46 -64 -50 -30 H-10 Z", colour, 5),
        path("M-70 -22 H76 Q66 14 40 16 H-40 Q-62 12 -70 -22 Z", WOOD, 5),
        path("M-64 -14 H70 L67 -4 H-59 Z", "#D49A5C"),
    )


def lighthouse(x, y, scale):
    return group(
        f"translate({x},{y}) scale({scale})",
        path("M-34 0 L-24 -150 H24 L34 0 Z", WHITE, 5),
        path("M-31.5 -36 L-29 -74 H29 L31.5 -36 Z M-26.5 -112 L-24 -148 H24 L26.5 -112 Z", RED),
        line("M-34 0 L-24 -150 H24 L34 0 Z", NIGHT, 5),
        box(-32, -162, 64, 14, 5, STONE, 5),
        box(-18, -196, 36, 36, 4, PALE_GOLD, 5),
        line("M0 -196 V-162", NIGHT, 4),
        path("M-28 -194 L0 -226 L28 -194 Z", DEEP_BLUE, 5),
    )


def palm(x, y, scale):
    def leaf(degrees, colour):
        return group(f"rotate({degrees})", path("M0 0 Q30 -26 66 -2 Q34 -6 0 8 Z", colour))

    return group(
        f"translate({x},{y}) scale({scale})",
        path("M-6 0 Q4 -60 -2 -112 L10 -112 Q18 -60 10 0 Z", "#B9743A"),
        group(
            "translate(4,-112)",
            leaf(20, "#3E9E3A"),
            group("scale(-1,1)", leaf(20, "#3E9E3A")),
            leaf(-16, "#5DB04E"),
            group("scale(-1,1)", leaf(-16, "#5DB04E")),
            leaf(-62, "#4FAF4A"),
        ),
    )


def rock(x, y, scale, colour="#8C9AC0"):
    return group(
        f"translate({x},{y}) scale({scale})",
        path("M-60 0 L-44 -46 L-14 -70 L22 -58 L52 -28 L64 0 Z", colour),
        path("M-44 -46 L-14 -70 L22 -58 L-4 -34 L-30 -22 Z", lighter(colour, 0.35)),
    )


def place(width, height, sky, sea, horizon, *things):
    return (
        grad("s", (0, sky[0]), (1, sky[1]))
        + grad("w", (0, sea[0]), (1, sea[1]))
        + box(0, 0, width, horizon + 4, 0, "url(#s)")
        + box(0, horizon, width, height - horizon, 0, "url(#w)")
        + "".join(things)
    )


@drawing
def coast():
    day = ("#3FA4F0", "#C8F0FF")
    evening = ("#5B4BB8", "#F7A98A")
    storm = ("#2E3F78", "#7E93C8")
    blue = ("#3FA9E8", "#1E7CCB")
    deep = ("#2F86D6", "#1C4FA0")
    dark = ("#3B5FA6", "#1F3570")
    sand = "#F6E0A6"
    size = (480, 270)
    save(
        "UI/Icons/Regions/harbour.svg",
        size,
        place(
            *size,
            day,
            blue,
            150,
            cloud(110, 56, 0.55),
            cloud(380, 44, 0.45),
            path("M250 152 Q330 96 480 110 V152 Z", "#7CCB6A"),
            house(330, 152, 0.5, "#FFE9C2", "#E0533D"),
            house(414, 148, 0.55, "#FFE9C2", VIOLET),
            lighthouse(256, 160, 0.62),
            path("M210 170 Q300 146 480 150 V270 H330 Q300 200 210 170 Z", sand),
            waves([(30, 190, 14), (120, 214, 16), (20, 240, 18), (230, 246, 18)]),
            path("M150 214 H330 V228 H150 Z", WOOD, 4),
            line("M166 228 V252 M210 228 V252 M254 228 V252", NIGHT, 8),
            sail(84, 172, 0.52),
        ),
    )
    save(
        "UI/Icons/Regions/open_sea.svg",
        size,
        place(
            *size,
            day,
            deep,
            120,
            cloud(230, 44, 0.5),
            cloud(430, 36, 0.5),
            path("M0 124 Q50 92 110 96 Q160 100 200 124 Z", "#7CCB6A"),
            palm(96, 104, 0.5),
            waves([(30, 160, 12), (380, 156, 12), (20, 220, 18), (330, 232, 20), (150, 250, 18)]),
            sail(330, 176, 1.05, ORANGE),
        ),
    )
    save(
        "UI/Icons/Regions/reef.svg",
        size,
        place(
            *size,
            evening,
            dark,
            136,
            oval(360, 120, 40, "#FFE2A0"),
            box(0, 136, 480, 134, 0, "url(#w)"),
            line("M330 150 H390 M318 164 H402 M336 178 H384", "#FFD9A0", 6, opacity=0.7),
            rock(110, 170, 1.1, "#5D6C9C"),
            rock(214, 190, 0.8, "#5D6C9C"),
            rock(420, 214, 1.2, "#4A5888"),
            waves([(20, 206, 14), (150, 226, 18), (290, 238, 18)]),
            sail(290, 186, 0.5),
        ),
    )
    save(
        "UI/Icons/Regions/storm.svg",
        size,
        place(
            *size,
            storm,
            dark,
            146,
            cloud(120, 60, 0.9, 0.5),
            cloud(330, 54, 1.1, 0.45),
            path("M300 70 L266 116 H290 L276 152 L326 104 H300 L316 70 Z", "#FFE04A", 5),
            rock(400, 190, 1.1, "#4A5888"),
            waves([(20, 180, 20), (180, 206, 22), (40, 240, 24), (300, 244, 22)], opacity=0.6),
            sail(150, 212, 0.8, VIOLET),
        ),
    )
    w, h = (1280, 720)
    save(
        "scenes/campaign/coast.svg",
        (w, h),
        place(
            w,
            h,
            ("#2F8FE6", "#A6E0FB"),
            ("#3FA9E8", "#1F6FC4"),
            300,
            cloud(360, 120, 0.9, 0.75),
            cloud(820, 84, 1.1, 0.6),
            cloud(1160, 170, 0.8, 0.7),
            path("M0 304 Q160 214 330 262 Q420 284 500 304 Z", "#7CCB6A"),
            path("M660 304 Q760 262 880 284 Q1120 230 1280 248 V304 Z", "#7CCB6A"),
            waves(
                [
                    (560, 340, 16),
                    (700, 372, 20),
                    (420, 392, 20),
                    (980, 386, 22),
                    (240, 440, 26),
                    (820, 450, 26),
                    (540, 500, 28),
                    (1080, 520, 30),
                ],
                opacity=0.35,
            ),
            path("M0 560 Q300 500 640 590 Q960 670 1280 600 V720 H0 Z", sand),
            path(
                "M0 548 Q300 488 640 578 Q960 658 1280 588 V604 Q960 674 640 594 Q300 504 0 564 Z",
                WHITE,
                opacity=0.7,
            ),
        ),
    )
