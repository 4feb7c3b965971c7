"""The pictures of campaigns, towers and bosses."""
from pen import *
from places import cloud, house, lighthouse, longship, palm, place, rock, sail, tree, waves

SIZE = (480, 270)
DAY, EVENING, NIGHT_SKY = ("#3FA4F0", "#C8F0FF"), ("#5B4BB8", "#F7A98A"), ("#2B2C6E", "#8A5AA8")
SEA, SNOW, GRASS = ("#3FA9E8", "#1E7CCB"), ("#FFFFFF", "#C4DCF4"), ("#86D164", "#5FAE48")


def summit(x, y, height, colour):
    """A mountain with snow. x and y are the middle of its lower edge."""
    reach = height * 0.8
    return path(f"M{x - reach} {y} L{x} {y - height} L{x + reach} {y} Z", colour) + path(
        f"M{x - reach * 0.34} {y - height * 0.66} L{x} {y - height} L{x + reach * 0.34} {y - height * 0.66} "
        f"L{x + reach * 0.14} {y - height * 0.74} L{x} {y - height * 0.6} L{x - reach * 0.16} {y - height * 0.74} Z",
        WHITE,
    )


def fir(x, y, scale):
    return group(
        f"translate({x},{y}) scale({scale})",
        box(-6, -16, 12, 18, 2, WOOD),
        path("M-40 -12 L0 -76 L40 -12 Z M-32 -52 L0 -106 L32 -52 Z M-22 -86 L0 -130 L22 -86 Z", "#2F7A66"),
        path("M-22 -86 L0 -130 L22 -86 L8 -96 L0 -88 L-10 -96 Z", WHITE),
    )


def stall(x, y, scale, colour):
    stripes = "".join(path(f"M{i} -96 H{i + 20} L{i + 24} -66 H{i} Z", colour) for i in range(-60, 60, 40))
    return group(
        f"translate({x},{y}) scale({scale})",
        line("M-52 0 V-70 M52 0 V-70", WOOD, 9),
        box(-62, -34, 124, 34, 5, "#D49A5C", 5),
        path("M-64 -96 H64 L72 -62 H-72 Z", WHITE, 5),
        stripes,
        "".join(oval(i, -40, 8, c, 3) for i, c in ((-40, RED), (-20, ORANGE), (0, RED), (20, GREEN), (40, ORANGE))),
    )


def stars_above(*places):
    return "".join(path(star(x, y, 6, 0.3, 4), PALE_GOLD) for x, y in places)


@drawing
def campaigns():
    def save_place(name, *parts):
        save(f"UI/Fights/{name}.svg", SIZE, place(*SIZE, *parts))

    save_place(
        "peaks",
        DAY,
        SNOW,
        186,
        cloud(90, 50, 0.5),
        summit(120, 190, 120, "#8CB4DC"),
        summit(390, 190, 130, "#8CB4DC"),
        summit(250, 192, 168, "#6C94C8"),
        line("M250 24 V-4", NIGHT, 5),
        path("M252 2 L284 12 L252 22 Z", RED, 4),
        fir(60, 236, 0.7),
        fir(430, 240, 0.8),
        fir(386, 222, 0.5),
    )
    save_place(
        "snow",
        DAY,
        SNOW,
        170,
        cloud(110, 44, 0.6),
        cloud(400, 60, 0.5),
        path("M0 200 Q120 120 240 138 Q380 124 480 196 V270 H0 Z", "#E8F3FF"),
        fir(50, 196, 0.6),
        fir(440, 204, 0.7),
        oval(240, 208, 44, WHITE, 6),
        oval(240, 142, 32, WHITE, 6),
        oval(229, 136, 5, NIGHT),
        oval(251, 136, 5, NIGHT),
        path("M240 144 L272 152 L240 156 Z", ORANGE, 4),
        path("M212 118 H268 V106 H256 V80 H224 V106 H212 Z", NIGHT),
        line("M206 170 H274", RED, 13),
        oval(340, 226, 16, WHITE, 5),
        oval(366, 232, 13, WHITE, 5),
        oval(130, 236, 14, WHITE, 5),
    )
    # The banner is in the same bundle as its picture.
    for name in "UI/Fights/snowball.svg", "scenes/campaign/banner_north.svg":
        save(name, (128, 128), oval(64, 66, 46, "#DCEBFA"), oval(56, 56, 32, WHITE), ring(64, 66, 46, NIGHT, 7))
    save_place(
        "glacier",
        EVENING,
        ("#CFE6FA", "#7FB4E4"),
        130,
        summit(70, 134, 90, "#7A6CC0"),
        summit(420, 134, 104, "#7A6CC0"),
        path("M120 132 L190 96 L240 120 L300 84 L370 132 L430 270 H40 Z", "#A9D6F6"),
        path("M190 96 L240 120 L210 270 H120 Z", "#DDF1FF"),
        line("M150 190 L190 206 L180 250 M300 120 L286 170 L330 220", "#5F9BD6", 5),
    )
    save_place(
        "market",
        DAY,
        ("#F1D9A0", "#DDBF80"),
        168,
        cloud(240, 40, 0.5),
        house(70, 174, 0.8, "#FFE9C2", DEEP_BLUE),
        house(420, 174, 0.85, "#FFE9C2", "#E0533D"),
        house(246, 170, 0.6, "#FFF6E0", VIOLET),
        stall(140, 244, 0.95, RED),
        stall(336, 248, 1, BLUE),
    )
    save_place(
        "tide",
        EVENING,
        ("#4B8FD8", "#2B5CA8"),
        120,
        oval(120, 112, 34, "#FFE2A0"),
        box(0, 120, 480, 150, 0, "url(#w)"),
        path("M0 232 Q160 190 300 214 Q400 228 480 196 V270 H0 Z", "#F6E0A6"),
        waves([(40, 160, 20), (220, 150, 18), (330, 182, 24), (120, 200, 22)], opacity=0.7),
        palm(410, 214, 0.9),
        rock(300, 232, 0.5),
    )
    save_place(
        "beyond",
        NIGHT_SKY,
        ("#B8D4F2", "#6E9AD0"),
        204,
        stars_above((60, 40), (150, 24), (260, 46), (390, 30), (440, 70)),
        path("M0 210 V96 L60 70 L120 100 L190 64 L260 98 L330 60 L400 94 L480 66 V210 Z", "#8FC4F0"),
        path("M60 70 L120 100 L104 210 H40 Z M190 64 L260 98 L240 210 H176 Z M330 60 L400 94 L384 210 H316 Z", "#C9E8FF"),
        path("M206 210 V168 Q240 132 274 168 V210 Z", "#26306E", 5),
    )
    save_place(
        "school",
        DAY,
        GRASS,
        160,
        cloud(380, 46, 0.6),
        tree(60, 178, 0.6),
        house(240, 190, 1, "#FFE9C2", "#E0533D"),
        tree(430, 190, 0.7),
        path("M0 232 H480 V244 H0 Z", "#D49A5C"),
        line("M30 216 V262 M110 216 V262 M370 216 V262 M450 216 V262", WOOD, 12),
    )


@drawing
def towers():
    def save_tower(name, sky, *parts):
        save(f"UI/Fights/{name}.svg", SIZE, place(*SIZE, sky, ("#3B5FA6", "#1F3570"), 196, *parts))

    save_tower(
        "lighthouse",
        NIGHT_SKY,
        stars_above((50, 40), (120, 80), (410, 36), (350, 90), (440, 120)),
        path("M240 64 L480 20 V120 Z", "#FFE9A0", opacity=0.4),
        rock(240, 216, 1.6, "#5D6C9C"),
        lighthouse(240, 184, 0.8),
        waves([(40, 226, 16), (340, 220, 18), (180, 252, 18)]),
    )
    save_tower(
        "belfry",
        EVENING,
        cloud(90, 60, 0.6, 0.6),
        path("M0 200 Q160 150 300 176 Q400 190 480 160 V270 H0 Z", "#4E7F5A"),
        box(196, 70, 88, 134, 4, "#F1D9C0", 5),
        box(204, 150, 72, 8, 2, "#C79A78"),
        path("M182 74 L240 12 L298 74 Z", RED, 5),
        path("M216 132 V104 Q240 78 264 104 V132 Z", NIGHT),
        path("M226 126 Q230 98 240 98 Q250 98 254 126 Z", GOLD, 3),
        path("M226 204 V182 Q240 166 254 182 V204 Z", LEATHER, 4),
    )


@drawing
def bosses():
    """The bosses, who are at sea."""
    sea = path(
        "M12 274 Q60 240 120 258 Q180 276 240 258 Q300 240 348 274 Q352 296 316 296 H44 Q8 296 12 274 Z", "#2F86D6", 7
    ) + waves([(40, 278, 14), (230, 280, 14)])
    save(
        "UI/Fights/crew.svg",
        (360, 300),
        longship(
            picture("thorn", 84, 160, 104, "Characters"),
            picture("ash", 276, 160, 104, "Characters"),
            picture("ogre", 180, 138, 156, "Characters"),
        ),
        sea,
    )
    save(
        "UI/Fights/ice.svg",
        (360, 300),
        path("M30 270 L58 150 L100 170 L132 76 L180 40 L232 84 L256 150 L306 128 L332 270 Z", "#A9D6F6", 8),
        path("M64 164 L98 182 L84 262 H44 Z M138 82 L180 50 L168 130 L112 190 Z M304 140 L262 162 L276 262 H322 Z", "#E3F4FF"),
        picture("frost", 180, 156, 184, "Characters"),
        path("M84 270 L98 214 L136 226 L186 214 L228 228 L262 212 L280 270 Z", "#C9E8FF", 8),
        sea,
    )


@drawing
def arenas():
    """The backgrounds of the cards of tournaments."""
    for name, colour in (("day", "#CFE6FF"), ("special", "#E6D2FF"), ("locked", "#CDD3E4")):
        save(
            f"UI/Arena/{name}.svg",
            (64, 128),
            grad("g", (0, colour), (1, CREAM if name != "locked" else "#ECEEF5")),
            box(0, 0, 64, 128, 0, "url(#g)"),
        )
