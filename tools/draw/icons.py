"""Icons, 128 wide and high. To add one, call icon(). ./run look look_icons shows them all."""
import json

from pen import *

# ---- Parts shared by several icons

WING = (
    "M14 100 Q10 40 46 24 Q80 10 118 14 Q112 36 92 44 Q106 44 106 48 Q98 66 78 68 Q90 70 90 74 "
    "Q78 92 54 92 Q40 94 36 112 Z"
)
HEART = "M64 114 Q8 74 10 42 Q14 12 42 14 Q58 16 64 32 Q70 16 86 14 Q114 12 118 42 Q120 74 64 114 Z"
FLAME = "M66 8 Q74 32 94 48 Q114 68 104 94 Q92 120 64 120 Q34 120 24 94 Q16 70 34 50 Q38 62 46 64 Q44 34 66 8 Z"
SHIELD = "M64 8 L112 24 Q114 86 64 120 Q14 86 16 24 Z"


def blade(degrees, scale=1):
    return group(
        f"rotate({degrees} 64 64) translate(64 64) scale({scale}) translate(-64 -64)",
        path("M54 84 V24 L64 6 L74 24 V84 Z", BLADE, 7),
        line("M64 16 V82", GREY, 5),
        box(38, 80, 52, 14, 6, GOLD, 7),
        box(57, 93, 14, 26, 5, BROWN, 7),
    )


def guard(colour, shade, sign=""):
    return (
        path(SHIELD, colour, 7)
        + path("M64 20 L100 32 Q100 80 64 106 Z", shade)
        + sign
    )


def flame(outer, middle, inner):
    return (
        path(FLAME, outer, 7)
        + path(
            "M66 44 Q70 60 84 74 Q92 92 82 106 Q74 114 64 114 Q50 114 44 102 Q40 86 52 74 Q56 82 60 82 Q58 62 66 44 Z",
            middle,
        )
        + path("M64 84 Q76 96 70 108 Q64 114 58 108 Q52 98 64 84 Z", inner)
    )


def burst(colour, light, points=10, radius=56, inner=0.62):
    return path(star(64, 64, radius, inner, points), colour, 7) + path(
        star(64, 64, radius * 0.56, inner, points), light
    )


def wing(colour, light):
    return path(WING, colour, 7) + path("M28 94 Q28 52 58 36 Q78 28 98 24 Q84 36 66 42 Q44 54 40 86 Z", light)


def heart(colour, light, scale=1):
    return sized(
        scale,
        path(HEART, colour, 7),
        line("M28 46 Q30 30 44 30", light, 8),
    )


def flake(colour, width=9):
    return "".join(turned(t, line("M64 64 V14 M50 22 L64 36 L78 22", colour, width)) for t in range(0, 360, 60))


def bolt(colour, light):
    return path("M74 8 L22 72 H56 L46 120 L106 50 H70 L86 8 Z", colour, 7) + path("M76 14 L34 66 H50 L72 14 Z", light)


def rings(*colours):
    return "".join(oval(64, 64, r, c, 0 if i else 7) for i, (r, c) in enumerate(zip((52, 38, 25, 12), colours)))


def flask(colour):
    return (
        box(48, 8, 32, 18, 5, "#B9743A", 7)
        + path("M52 26 H76 V42 L112 96 Q116 118 92 118 H36 Q12 118 16 96 L52 42 Z", "#DCEBFF", 7)
        + path("M32 82 Q48 72 64 80 Q82 88 96 80 L106 98 Q108 112 92 112 H36 Q20 112 22 98 Z", colour)
        + oval(48, 98, 6, lighter(colour))
        + oval(74, 102, 5, lighter(colour))
        + oval(66, 62, 4, lighter(colour))
        + line("M50 58 L34 82", WHITE, 6)
    )


def plus(x, y, reach, colour, width=13):
    return line(f"M{x - reach} {y} H{x + reach} M{x} {y - reach} V{y + reach}", colour, width)


def coin(x, y, radius, sign, edge=7):
    return (
        oval(x, y + radius * 0.11, radius, "#C77B12", edge)
        + oval(x, y, radius, GOLD, edge)
        + oval(x, y, radius * 0.68, "#F09E1B")
        + oval(x + 1, y + 1.5, radius * 0.62, "#FFD75E")
        + sign
    )


def fist(colour, light):
    fingers = "".join(box(24 + 20 * i, 20, 22, 44, 10, light, 7) for i in range(4))
    return (
        path("M22 58 Q18 34 34 32 H96 Q110 34 108 54 V84 Q106 112 76 114 H52 Q24 110 22 80 Z", colour, 7)
        + fingers
        + box(16, 58, 56, 26, 12, light, 7)
    )


def skull(colour, light):
    return (
        path("M22 62 Q18 12 64 12 Q110 12 106 62 Q104 84 90 88 V108 H38 V88 Q24 84 22 62 Z", light, 7)
        + oval(46, 62, 13, colour, 5)
        + oval(82, 62, 13, colour, 5)
        + path("M64 76 L56 88 H72 Z", NIGHT)
    )


# ---- Items and related icons


@drawing
def materials():
    icon("gold", coin(64, 60, 46, path(star(64, 62, 20), "#F09E1B")), line("M32 44 Q42 26 60 24", "#FFF0B0", 7))
    icon(
        "gems",
        path("M36 24 H92 L116 54 L64 112 L12 54 Z", "#2FA8F0", 7),
        path("M36 24 L12 54 H40 Z", "#7FD4FF"),
        path("M36 24 H92 L84 54 H42 Z", "#B7EBFF"),
        path("M92 24 L116 54 H84 Z", "#4DBDF7"),
        path("M42 54 H84 L64 112 Z", "#56C4FA"),
        path("M84 54 H116 L64 112 Z", "#1C85D0"),
        line("M36 24 H92 L116 54 L64 112 L12 54 Z", NIGHT, 7),
    )
    icon("campaign_energy", bolt("#FFD02E", "#FFF0A0"))
    icon(
        "trophies",
        line("M30 24 H10 Q10 60 42 66", NIGHT, 16),
        line("M98 24 H118 Q118 60 86 66", NIGHT, 16),
        line("M30 24 H10 Q10 60 42 66", "#E39A1C", 5),
        line("M98 24 H118 Q118 60 86 66", "#E39A1C", 5),
        box(54, 70, 20, 26, 2, "#D98A16", 7),
        box(34, 94, 60, 22, 7, "#7A4AC9", 7),
        path("M28 12 H100 Q102 78 64 82 Q26 78 28 12 Z", GOLD, 7),
        path("M38 18 H52 Q50 56 58 72 Q38 66 38 18 Z", "#FFE89A"),
        path(star(68, 42, 15, 0.5), "#E8941A"),
    )

    def crate(colour, band, lock):
        return (
            box(12, 50, 104, 62, 8, darker(colour), 7)
            + box(16, 54, 96, 18, 3, colour)
            + path("M12 54 Q12 16 34 16 H94 Q116 16 116 54 Z", colour, 7)
            + line("M20 48 Q20 24 36 24 H92 Q106 24 108 40", lighter(colour), 6)
            + box(12, 46, 104, 14, 4, band, 5)
            + line("M32 18 V110 M96 18 V110", band, 11)
            + box(48, 40, 32, 36, 8, lock, 7)
            + oval(64, 54, 5, NIGHT)
            + box(61, 54, 6, 12, 2, NIGHT)
        )

    wooden = crate("#C27B3E", BROWN, "#D9DEEA")
    icon("crate_wood", wooden)
    save("BuiltIn/crates/crash_crate.svg", (128, 128), wooden)  # used for all crates without a picture
    icon("crate_gold", crate(VIOLET, GOLD, PALE_GOLD))

    def potion(colour, scale):
        return sized(
            scale,
            box(50, 8, 28, 20, 5, "#B9743A", 7),
            path("M50 26 H78 V50 Q110 62 106 92 Q102 118 64 118 Q26 118 22 92 Q18 62 50 50 Z", "#DCEBFF", 7),
            path("M28 76 Q46 68 64 76 Q84 84 101 76 Q106 112 64 112 Q24 112 28 76 Z", colour),
            oval(50, 94, 6, lighter(colour)),
            oval(72, 100, 4, lighter(colour)),
            oval(80, 88, 5, lighter(colour)),
            line("M38 64 Q32 72 32 82", WHITE, 6),
        )

    icon("potion_small", potion(GREEN, 0.86))
    icon("potion_large", potion("#E04FA8", 1))

    def tick(colour):
        return turned(
            -18,
            path("M10 36 H118 V54 A11 11 0 0 0 118 76 V94 H10 V76 A11 11 0 0 0 10 54 Z", colour, 7),
            line("M40 40 V90", darker(colour), 5),
            path(star(78, 66, 18, 0.5), WHITE),
            line("M18 42 H34 M48 42 H110", lighter(colour), 5),
        )

    icon("ticket", tick("#F2604D"))
    icon("golden_ticket", tick(ORANGE))
    icon(
        "wood",
        turned(
            -20,
            box(14, 42, 92, 44, 22, WOOD, 7),
            line("M30 56 H78 M44 70 H88", "#7C451C", 5),
            oval(98, 64, 16, "#F1CE94", 7, height=22),
            oval(98, 64, 7, "#D9A862", height=11),
        ),
    )

    def bar(x, y):
        return group(
            f"translate({x} {y})",
            path("M14 8 H58 L70 42 H2 Z", STEEL, 7),
            path("M18 12 H54 L57 20 H15 Z", "#EEF4FF"),
            line("M12 26 L9 36", "#C8D5EA", 6),
        )

    icon("iron", bar(28, 16), bar(-4, 62), bar(58, 62))
    icon(
        "war_coins",
        coin(64, 60, 46, ""),
        sized(0.42, line("M30 20 L98 88 M98 20 L30 88 M20 84 L44 108 M108 84 L84 108", "#A85F0C", 15), to="64 62"),
    )
    for credit, colour in (("", LIME), ("_fine", BLUE), ("_superior", VIOLET)):
        icon(f"promotion_credit{credit}", coin(64, 60, 46, ""), path("M64 26 L94 60 H78 V90 H50 V60 H34 Z", colour, 7))
    icon(
        "chance",
        turned(
            -12,
            box(16, 16, 96, 96, 22, "#6C3AC4", 7),
            box(20, 20, 88, 78, 18, "#9B63F0"),
            *(oval(x, y, 10, WHITE) for x, y in ((40, 40), (88, 40), (64, 61), (40, 82), (88, 82))),
        ),
    )
    icon(
        "masks",
        path("M14 26 Q40 14 64 26 Q88 14 114 26 Q118 88 64 114 Q10 88 14 26 Z", VIOLET, 7),
        path("M30 52 Q44 40 56 54 Q44 64 30 52 Z M98 52 Q84 40 72 54 Q84 64 98 52 Z", WHITE, 5),
        line("M40 80 Q64 98 88 80", NIGHT, 7),
        line("M22 34 Q40 24 56 32", "#C6A3FF", 6),
    )
    icon(
        "chat",
        path(
            "M24 14 H104 Q120 14 120 32 V74 Q120 92 104 92 H66 L38 116 V92 H24 Q8 92 8 74 V32 Q8 14 24 14 Z", WHITE, 7
        ),
        oval(38, 54, 8, BLUE),
        oval(64, 54, 8, BLUE),
        oval(90, 54, 8, BLUE),
    )
    icon(
        "mail",
        box(10, 26, 108, 78, 12, PAPER, 7),
        line("M14 34 L64 74 L114 34", "#D9B877", 7),
        line("M12 32 L64 72 L116 32", NIGHT, 5),
        oval(64, 76, 15, RED, 5),
        path(star(64, 77, 8, 0.5), "#FFD0C8"),
    )
    icon(
        "shop",
        box(20, 52, 88, 60, 6, "#F3DFB4", 7),
        box(30, 66, 30, 46, 4, BROWN, 5),
        box(70, 66, 28, 24, 4, "#8FD6FF", 5),
        path(
            "M14 18 H114 L122 48 Q122 62 108 62 Q94 62 93 50 Q92 62 78.5 62 Q65 62 64 50 Q63 62 49.5 62 Q36 62 35 50 Q34 62 20 62 Q6 62 6 48 Z",
            RED,
            7,
        ),
        path("M38 21 H58 L61 50 Q60 58 50 58 Q39 58 38 48 Z M90 21 H110 L118 48 Q117 58 108 58 Q97 58 96 48 Z", WHITE),
    )

    def sword(degrees):
        return turned(
            degrees,
            path("M56 84 V22 L64 6 L72 22 V84 Z", BLADE, 7),
            line("M64 14 V82", GREY, 5),
            box(38, 80, 52, 13, 6, GOLD, 7),
            box(57, 92, 14, 22, 5, BROWN, 7),
            oval(64, 117, 7, GOLD, 5),
        )

    war = icon("war", sword(-42), sword(42))
    icon("asset_icon_find_resources_alliancewars", war, folder="find_resources")
    icon(
        "tower",
        path("M34 116 L40 48 H88 L94 116 Z", "#9AA9CF", 7),
        path("M26 20 H42 V30 H56 V20 H72 V30 H86 V20 H102 V50 H26 Z", STONE, 7),
        path("M54 116 V92 Q54 80 64 80 Q74 80 74 92 V116 Z", LEATHER, 6),
        box(58, 56, 12, 16, 5, NIGHT),
        path("M64 20 V2 L88 8 L64 16", RED, 5),
    )
    teeth = "".join(turned(a, box(53, 4, 22, 24, 6, STEEL, 7)) for a in range(0, 360, 45))
    gadget = icon(
        "gadget",
        teeth,
        oval(64, 64, 42, STEEL, 7),
        "".join(turned(a, box(56.5, 10, 15, 26, 3, STEEL)) for a in range(0, 360, 45)),
        line("M34 56 Q42 36 62 34", "#D5DEF2", 7),
        oval(64, 64, 18, GOLD, 7),
    )
    icon("settings", gadget)
    arena = icon(
        "arena",
        path("M64 8 L112 22 Q114 88 64 120 Q14 88 16 22 Z", "#E9EEF9", 7),
        path("M64 20 L100 30 Q100 82 64 106 Z", BLUE),
        path("M64 20 L28 30 Q28 82 64 106 Z", RED),
        path(star(64, 60, 22, 0.5), "#FFD02E", 6),
    )
    icon("asset_icon_find_resources_arena", arena, folder="find_resources")
    icon(
        "campaign",
        path("M8 30 L44 16 L84 30 L120 16 V96 L84 110 L44 96 L8 110 Z", "#F6E3B0", 7),
        line("M44 16 V96 M84 30 V110", "#D9B877", 5),
        line("M22 88 Q40 60 60 74 Q78 86 92 56", RED, 7),
        line("M84 34 L104 54 M104 34 L84 54", "#B8261F", 9),
    )
    icon(
        "quest",
        box(26, 14, 76, 100, 8, PAPER, 7),
        line("M42 44 H86 M42 62 H86 M42 80 H70", "#D9B877", 7),
        box(18, 8, 92, 20, 10, "#E7C788", 7),
        box(18, 100, 92, 20, 10, "#E7C788", 7),
    )
    icon(
        "gift",
        box(18, 52, 92, 62, 7, "#F2604D", 7),
        box(54, 52, 20, 62, 1, "#FFD02E"),
        box(10, 34, 108, 26, 7, "#FF7D68", 7),
        box(52, 36, 24, 22, 1, PALE_GOLD),
        path("M64 34 Q30 36 32 16 Q44 2 64 34 Q84 2 96 16 Q98 36 64 34 Z", "#FFD02E", 7),
    )
    icon(
        "lock",
        line("M38 60 V42 Q38 14 64 14 Q90 14 90 42 V60", NIGHT, 24),
        line("M38 60 V42 Q38 14 64 14 Q90 14 90 42 V60", STONE, 11),
        box(22, 54, 84, 62, 14, GOLD, 7),
        line("M32 64 H96", "#FFE89A", 7),
        oval(64, 80, 9, NIGHT),
        box(60, 82, 8, 20, 3, NIGHT),
    )
    icon("clock", oval(64, 64, 52, BLUE, 7), oval(64, 64, 38, WHITE, 5), line("M64 40 V66 L80 76", NIGHT, 9))
    icon("heart", heart(RED, "#FFB0A6"))
    for name in ("xp", "account_xp"):
        icon(name, path(star(64, 68, 56, 0.55), "#4FC3F7", 7), path(star(60, 62, 26), "#B7EBFF"))
    icon(
        "calendar",
        box(14, 22, 100, 94, 12, WHITE, 7),
        path("M14 52 V34 Q14 22 26 22 H102 Q114 22 114 34 V52 Z", RED, 7),
        line("M38 10 V32 M90 10 V32", NIGHT, 12),
        "".join(
            box(28 + 27 * i, 62 + 25 * j, 18, 16, 4, GOLD if (i, j) == (1, 1) else "#C9D3EC")
            for i in range(3)
            for j in range(2)
        ),
    )
    icon(
        "friends",
        oval(88, 46, 20, "#FFCF9E", 7),
        path("M54 112 Q54 72 88 72 Q122 72 122 112 Z", GREEN, 7),
        oval(46, 42, 24, "#F0B27C", 7),
        path("M6 116 Q6 74 46 74 Q86 74 86 116 Z", BLUE, 7),
    )
    icon(
        "collection",
        group("rotate(-12 50 70)", box(16, 28, 60, 84, 9, VIOLET, 7)),
        group(
            "rotate(8 74 66)",
            box(46, 18, 64, 92, 9, PAPER, 7),
            box(54, 26, 48, 50, 6, "#8FD6FF"),
            oval(78, 52, 15, ORANGE),
            line("M58 88 H98", "#D9B877", 8),
        ),
    )
    icon(
        "wheel",
        oval(64, 64, 54, GOLD, 7),
        "".join(
            path(
                f"M64 64 L{point(64, 64, 42, a)} A42 42 0 0 1 {point(64, 64, 42, a + 45)} Z",
                c,
            )
            for a, c in zip(range(0, 360, 45), [RED, WHITE, BLUE, WHITE, GREEN, WHITE, VIOLET, WHITE])
        ),
        oval(64, 64, 13, GOLD, 6),
        path("M50 4 H78 L64 30 Z", RED, 6),
    )
    icon("info", oval(64, 64, 50, BLUE, 7), box(56, 54, 16, 42, 5, WHITE), oval(64, 36, 10, WHITE))
    icon("close", line("M34 34 L94 94 M94 34 L34 94", NIGHT, 34), line("M34 34 L94 94 M94 34 L34 94", WHITE, 19))
    icon("plus", line("M64 26 V102 M26 64 H102", NIGHT, 36), line("M64 26 V102 M26 64 H102", LIME, 21))
    icon("check", line("M22 66 L52 96 L108 34", NIGHT, 32), line("M22 66 L52 96 L108 34", LIME, 18))
    icon("back", line("M80 20 L36 64 L80 108", NIGHT, 36), line("M80 20 L36 64 L80 108", WHITE, 20))
    atom_north = icon(
        "atom_north",
        "".join(turned(a, ring(64, 64, 52, NIGHT, 18, height=20)) for a in (0, 60, 120)),
        "".join(turned(a, ring(64, 64, 52, "#5AA8FF", 7, height=20)) for a in (0, 60, 120)),
        oval(64, 64, 16, BLUE, 6),
    )
    icon("atom_south", atom_north.replace(BLUE, "#FF7A1F").replace("#5AA8FF", "#FFB04A"))

    def cube(colour):
        return (
            path("M64 10 L114 36 V90 L64 118 L14 90 V36 Z", colour, 7)
            + path("M64 14 L108 37 L64 60 L20 37 Z", lighter(colour))
            + path("M64 62 L110 40 V88 L64 112 Z", darker(colour))
            + line("M64 62 V116 M64 62 L16 37 M64 62 L112 37", NIGHT, 5)
        )

    icon("boost_cube", cube(GREEN))
    icon("special_boost_cube", cube("#E04FA8"))


@drawing
def goods():
    icon("evolution_stuff", burst(VIOLET, "#C6A3FF", 8, 58, 0.7), path(star(64, 64, 26), PALE_GOLD, 5))
    icon("energy_arena", bolt("#FF7A5C", "#FFD0C4"))

    pile = ((42, 40, 22), (84, 36, 22), (22, 76, 19), (106, 74, 19), (64, 64, 24), (40, 98, 22), (88, 98, 22))
    icon("gold_pile", *(coin(x, y, r, path(star(x, y + 1, r * 0.4), "#F09E1B"), 6) for x, y, r in pile))

    def gem(x, y, scale):
        return group(
            f"translate({x} {y}) scale({scale})",
            path("M-28 -40 H28 L52 -10 L0 48 L-52 -10 Z", "#2FA8F0", 8 / scale**0.5),
            path("M-22 -35 H22 L18 -12 H-18 Z", "#B7EBFF"),
            path("M-27 -35 L-44 -12 H-22 Z", "#7FD4FF"),
            path("M-18 -8 H18 L0 38 Z", "#56C4FA"),
            path("M22 -8 H44 L6 34 Z", "#1C85D0"),
        )

    icon("gems_pile", gem(64, 34, 0.62) + gem(30, 64, 0.54) + gem(98, 64, 0.54) + gem(64, 88, 0.74))

    def opened(colour, band, lock):
        return (
            path("M16 60 L22 16 Q24 8 34 8 H94 Q104 8 106 16 L112 60 Z", colour, 7)
            + path("M28 56 L32 24 Q33 18 40 18 H88 Q95 18 96 24 L100 56 Z", darker(colour, 0.5))
            + line("M36 8 L32 24 M92 8 L96 24", band, 9)
            + oval(64, 58, 44, PALE_GOLD, height=15)
            + oval(64, 56, 30, WHITE, height=9)
            + box(10, 60, 108, 56, 8, darker(colour), 7)
            + box(14, 64, 100, 18, 3, colour)
            + line("M30 62 V114 M98 62 V114", band, 11)
            + box(48, 54, 32, 32, 8, lock, 7)
            + oval(64, 66, 5, NIGHT)
            + box(61, 66, 6, 11, 2, NIGHT)
        )

    icon("crate_wood_open", opened("#C27B3E", BROWN, "#D9DEEA"))
    icon("crate_gold_open", opened(VIOLET, GOLD, PALE_GOLD))
    icon(
        "video",
        box(8, 22, 112, 84, 18, VIOLET, 7)
        + box(16, 28, 96, 30, 10, "#A97BEF")
        + path("M50 42 L88 64 L50 86 Z", WHITE, 7),
    )
    icon(
        "piece",
        path(
            "M22 44 H46 Q38 14 62 14 Q86 14 78 44 H106 V70 Q126 62 126 84 Q126 104 106 96 V118 H22 V92 Q46 100 46 80 Q46 62 22 70 Z",
            "#52C96F",
            7,
        )
        + line("M32 54 H54 M88 54 H96", "#A5E8B2", 7),
    )
    icon(
        "crown",
        path("M16 104 L6 34 L38 58 L64 16 L90 58 L122 34 L112 104 Z", GOLD, 7)
        + path("M22 92 H106 L104 100 H24 Z", "#E98A1F")
        + oval(64, 76, 9, RED, 5)
        + oval(36, 80, 6, BLUE, 4)
        + oval(92, 80, 6, BLUE, 4)
        + line("M20 52 L26 82", "#FFE89A", 6),
    )
    icon(
        "refresh",
        line("M100 44 A42 42 0 1 0 106 72", NIGHT, 34)
        + path("M108 14 V52 H70 Z", NIGHT, 20)
        + line("M100 44 A42 42 0 1 0 106 72", WHITE, 17)
        + path("M108 16 V52 H72 Z", WHITE, 5, edge_colour=WHITE),
    )


@drawing
def buttons():
    def glass(inside):
        return (
            line("M86 86 L114 114", NIGHT, 28)
            + line("M86 86 L114 114", "#B9743A", 15)
            + oval(54, 54, 42, "#BFE9FF", 8)
            + line("M28 50 Q32 30 52 27", WHITE, 8)
            + inside
        )

    icon("zoom_out", glass(line("M34 54 H74", NIGHT, 12)))
    icon("zoom_in", glass(line("M34 54 H74 M54 34 V74", NIGHT, 12)))
    icon("favorite", path(star(64, 70, 58, 0.5), GOLD, 7), path(star(60, 66, 30, 0.5), "#FFE89A"))
    icon("favorite_off", path(star(64, 70, 58, 0.5), "#59618C", 7))
    icon(
        "find",
        line("M82 82 L112 112", NIGHT, 32),
        line("M82 82 L112 112", ORANGE, 18),
        oval(54, 54, 38, "#BFE6FF", 9),
        line("M34 50 Q38 34 54 32", WHITE, 8),
    )
    icon("filter", path("M10 16 H118 L78 66 V104 L50 116 V66 Z", WHITE, 7))
    icon(
        "sort",
        stroke("M36 104 V26 M16 46 L36 24 L56 46", WHITE, 12),
        stroke("M92 24 V102 M72 82 L92 104 L112 82", WHITE, 12),
    )
    icon(
        "recycle",
        "".join(
            turned(a, stroke("M30 84 A40 40 0 0 1 50 30", LIME, 13), path("M38 12 L76 24 L48 52 Z", LIME, 7))
            for a in (0, 120, 240)
        ),
    )
    icon(
        "swap",
        stroke("M20 44 H100 M80 22 L104 44 L80 66", WHITE, 12),
        stroke("M108 88 H28 M48 66 L24 88 L48 110", "#FFE04A", 12),
    )
    icon("up", path("M64 12 L112 66 H84 V114 H44 V66 H16 Z", LIME, 8), path("M64 24 L88 52 H40 Z", "#C4F5A8"))
    icon("minus", line("M28 64 H100", NIGHT, 36), line("M28 64 H100", WHITE, 21))
    icon("next", line("M48 20 L92 64 L48 108", NIGHT, 36), line("M48 20 L92 64 L48 108", WHITE, 20))
    icon(
        "home",
        path("M26 58 H102 V112 H26 Z", WHITE, 9),
        line("M12 64 L64 18 L116 64", NIGHT, 30),
        line("M12 64 L64 18 L116 64", WHITE, 14),
        path("M52 112 V88 Q52 76 64 76 Q76 76 76 88 V112 Z", NIGHT),
    )
    icon(
        "ship",
        path("M58 84 V12 Q104 36 104 76 Q80 70 58 84 Z", WHITE, 8),
        path("M48 80 V30 Q24 48 20 78 Q36 72 48 80 Z", WHITE, 8),
        path("M10 90 H118 Q110 118 88 118 H40 Q18 118 10 90 Z", WHITE, 8),
    )
    icon("pause", box(26, 20, 30, 88, 9, WHITE, 8), box(72, 20, 30, 88, 9, WHITE, 8))
    icon("fast", path("M12 22 L62 64 L12 106 Z", WHITE, 9), path("M62 22 L114 64 L62 106 Z", WHITE, 9))
    icon(
        "auto",
        stroke("M26 74 A40 40 0 1 1 64 106", WHITE, 12),
        path("M6 58 L46 58 L26 88 Z", WHITE, 8),
        path("M54 46 L86 66 L54 86 Z", WHITE, 6),
    )
    icon(
        "trash",
        path("M28 40 H100 L92 116 H36 Z", WHITE, 7),
        box(16, 24, 96, 18, 7, WHITE, 7),
        box(48, 10, 32, 16, 6, WHITE, 7),
        line("M50 58 L52 100 M78 58 L76 100", GREY, 7),
    )
    icon("save", path("M30 10 H98 V116 L64 88 L30 116 Z", GOLD, 7), path(star(64, 50, 20, 0.5), WHITE))
    icon(
        "team",
        oval(30, 48, 16, "#FFCF9E", 7),
        oval(98, 48, 16, "#F0B27C", 7),
        path("M6 108 Q6 70 30 70 Q54 70 54 108 Z", GREEN, 7),
        path("M74 108 Q74 70 98 70 Q122 70 122 108 Z", "#F2604D", 7),
        oval(64, 38, 21, "#FFD9B8", 7),
        path("M30 116 Q30 66 64 66 Q98 66 98 116 Z", BLUE, 7),
    )
    icon("potion_huge", flask(BLUE))
    icon("potion_golden", flask(ORANGE))
    icon("skull", skull(NIGHT, WHITE))


# ---- Characters: their values, tags and states, and what they wear


@drawing
def stats():
    icon("attack", blade(45), folder="Stats")
    icon("defense", guard("#7FB2FF", BLUE), folder="Stats")
    icon("health", heart(RED, "#FFB0A6"), folder="Stats")
    icon("speed", wing("#EAF3FF", "#A9D4FF"), folder="Stats")
    icon("power", fist(ORANGE, "#FFC95C"), folder="Stats")
    icon("piercing", guard("#9AA9CF", "#7687B3"), blade(45, 0.98), folder="Stats")
    icon("critical_damage", burst("#FF5A3C", "#FFD93B"), folder="Stats")
    icon("critical_defense", guard("#7FB2FF", BLUE, path(star(64, 62, 30, 0.55, 8), "#FFD93B", 6)), folder="Stats")
    icon("debuff_resistance", guard("#6FD55A", "#3FA83A", plus(64, 62, 20, WHITE, 14)), folder="Stats")
    icon("debuff_accuracy", rings(RED, WHITE, RED, WHITE), folder="Stats")


@drawing
def tags():
    def badge(colour, sign):
        return (
            path("M64 6 L114 34 V94 L64 122 L14 94 V34 Z", colour, 7)
            + path("M64 14 L106 38 V62 Q64 44 22 62 V38 Z", lighter(colour, 0.28))
            + sign
        )

    icon("tag_archetype_attacker", badge(RED, sized(0.62, blade(-45), blade(45))), folder="Tags")
    icon("tag_archetype_defender", badge(BLUE, sized(0.56, guard(WHITE, "#C9D9F5"), to="64 66")), folder="Tags")
    icon("tag_archetype_support", badge("#3FB84A", sized(0.56, heart(WHITE, "#C9F0CF"), to="64 66")), folder="Tags")
    icon("group_theme_star_of_the_day", badge(VIOLET, path(star(64, 66, 34), "#FFD93B", 6)), folder="Tags")
    icon(
        "group_region_north",
        badge(
            "#4FB4F0",
            path("M28 92 L56 46 L70 66 L80 54 L102 92 Z", WHITE, 6) + path("M56 46 L66 62 L56 70 L46 62 Z", "#BFE6FF"),
        ),
        folder="Tags",
    )
    icon(
        "group_region_south",
        badge(
            "#F09A2E",
            oval(64, 66, 20, "#FFE04A", 6)
            + "".join(group(f"rotate({t} 64 66)", line("M64 38 V30", WHITE, 7)) for t in range(0, 360, 45)),
        ),
        folder="Tags",
    )


@drawing
def buffs():
    """White icons. The game puts them on a tile whose colour says whether the buff helps."""
    up = path("M92 60 L114 60 L103 36 Z", WHITE, 6, edge_colour=WHITE) + line("M103 60 V92", WHITE, 11)
    down = group("rotate(180 103 64)", up)

    def small(b):
        return group("translate(46 64) scale(.82) translate(-64 -64)", b)

    w_sword = path("M64 10 L76 26 V80 H52 V26 Z", WHITE) + box(36, 82, 56, 13, 5, WHITE) + box(57, 95, 14, 24, 5, WHITE)
    w_guard, w_wing, w_heart, w_flame = (path(lines, WHITE) for lines in (SHIELD, WING, HEART, FLAME))
    icon("attack_up", small(w_sword), up, folder="Buffs")
    icon("attack_down", small(w_sword), down, folder="Buffs")
    icon("defense_up", small(w_guard), up, folder="Buffs")
    icon("defense_down", small(w_guard), down, folder="Buffs")
    icon("speed_up", small(w_wing), up, folder="Buffs")
    icon("speed_down", small(w_wing), down, folder="Buffs")
    icon("heal_over_time", w_heart, plus(64, 58, 20, "#3FA83A", 15), folder="Buffs")
    icon("damage_over_time", w_flame, folder="Buffs")
    icon("frozen", flake(WHITE, 12), folder="Buffs")
    icon(
        "taunt",
        path("M18 46 H44 L92 16 V112 L44 82 H18 Z", WHITE),
        line("M106 44 Q118 64 106 84", WHITE, 10),
        folder="Buffs",
    )
    icon(
        "stun",
        line("M64 64 Q72 52 82 62 Q90 80 68 86 Q42 88 38 62 Q40 32 72 32 Q106 36 106 72", WHITE, 13),
        path(star(30, 28, 16, 0.5), WHITE),
        path(star(102, 104, 16, 0.5), WHITE),
        folder="Buffs",
    )
    icon(
        "hidden",
        path("M10 64 Q64 14 118 64 Q64 114 10 64 Z", WHITE),
        oval(64, 64, 18, "#2A3260"),
        line("M22 106 L106 22", "#2A3260", 20),
        line("M22 106 L106 22", WHITE, 9),
        folder="Buffs",
    )
    icon("friendship", w_heart, path(star(64, 60, 22, 0.5), "#E04FA8"), folder="Buffs")
    icon("rivalry", turned(45, w_sword), turned(-45, w_sword), folder="Buffs")

    ink = "#2A3260"
    check = line("M86 92 L98 106 L118 78", ink, 24) + line("M86 92 L98 106 L118 78", WHITE, 12)
    cross = line("M88 80 L116 108 M116 80 L88 108", ink, 24) + line("M88 80 L116 108 M116 80 L88 108", WHITE, 12)
    w_burst = path(star(64, 64, 58, 0.6, 8), WHITE)
    w_rings = oval(64, 64, 54, WHITE) + oval(64, 64, 38, ink) + oval(64, 64, 24, WHITE) + oval(64, 64, 9, ink)
    w_back = line("M96 108 V62 Q96 34 64 34 H46", WHITE, 18) + path("M52 4 V64 L10 34 Z", WHITE)
    w_step = path("M14 18 H44 L80 64 L44 110 H14 L50 64 Z M62 18 H84 L118 64 L84 110 H62 L98 64 Z", WHITE)
    w_cure = w_guard + plus(64, 60, 24, ink, 17)
    for name, sign in {
        "counter_chance": w_back,
        "critical_chance": w_burst,
        "dodge_chance": w_step,
        "piercing": w_guard + line("M70 4 L48 42 L80 62 L52 92 L64 122", ink, 13),
        "critical_damage": w_burst + path("M72 30 L44 70 H62 L54 98 L86 56 H68 Z", ink),
        "critical_defense": w_guard + path(star(64, 62, 34, 0.55, 8), ink),
        "debuff_resistance": w_cure,
        "debuff_accuracy": w_rings,
        "healing": plus(56, 64, 34, WHITE, 30),
        "recovery": w_heart,
        "damage": path("M76 4 L18 74 H56 L42 124 L112 48 H70 L92 4 Z", WHITE),
        "damage_resistance": path("M4 22 H104 V106 H4 Z", WHITE)
        + line("M4 50 H104 M4 78 H104 M54 22 V50 M30 50 V78 M78 50 V78 M54 78 V106", ink, 9),
    }.items():
        icon(f"{name}_up", small(sign), up, folder="Buffs")
        icon(f"{name}_down", small(sign), down, folder="Buffs")
    for name, sign in {
        "counter": w_back,
        "critical": w_burst,
        "dodge": w_step,
        "debuff_resistance": w_cure,
        "debuff_accuracy": w_rings,
    }.items():
        icon(f"sure_{name}", small(sign), check, folder="Buffs")
        icon(f"deny_{name}", small(sign), cross, folder="Buffs")
    icon(
        "silence",
        path("M14 14 H114 V88 H66 L38 118 V88 H14 Z", WHITE),
        line("M46 34 L82 68 M82 34 L46 68", ink, 13),
        folder="Buffs",
    )
    icon(
        "chilly",
        path("M64 6 Q106 62 104 84 Q100 120 64 120 Q28 120 24 84 Q22 62 64 6 Z", WHITE),
        group("translate(30 46) scale(.53)", flake(ink, 15)),
        folder="Buffs",
    )
    icon(
        "has_revived",
        oval(64, 36, 30, WHITE),
        oval(64, 36, 13, ink),
        line("M64 62 V118 M28 82 H100", WHITE, 20),
        folder="Buffs",
    )
    weight = path("M40 34 Q40 8 64 8 Q88 8 88 34 H102 L120 118 H8 L26 34 Z", WHITE)
    icon("sturdy", weight, oval(64, 34, 10, ink), folder="Buffs")
    icon("shocked", path("M76 4 L18 74 H56 L42 124 L112 48 H70 L92 4 Z", WHITE), folder="Buffs")
    bubble = line("M64 10 A54 54 0 1 1 63 10 Z", WHITE, 13) + line("M32 56 Q36 36 54 32", WHITE, 10)
    icon("damage_immunity", bubble, path(star(66, 70, 26, 0.5), WHITE), folder="Buffs")
    spark = path("M76 12 L42 70 H62 L52 118 L92 56 H72 Z", WHITE, 7, edge_colour=ink)
    icon("ignore_damage_immunity", bubble, spark, folder="Buffs")
    icon("nemesis", w_heart, line("M66 24 L48 50 L76 66 L58 98", ink, 13), folder="Buffs")
    icon("assist", small(w_sword), plus(100, 84, 19, ink, 26), plus(100, 84, 19, WHITE, 13), folder="Buffs")
    icon("boss", path("M14 104 L4 32 L38 58 L64 14 L90 58 L124 32 L114 104 Z", WHITE), folder="Buffs")
    question = line("M36 42 Q36 14 64 14 Q94 14 94 40 Q94 56 76 64 Q64 70 64 86", WHITE, 19)
    icon("unknown", question, oval(64, 112, 11, WHITE), folder="Buffs")


@drawing
def gadgets():
    """Their names are those of the gadgets' sets."""

    def cog(colour, sign):
        return (
            "".join(turned(degrees, box(52, 3, 24, 26, 7, colour, 7)) for degrees in range(0, 360, 60))
            + oval(64, 64, 46, colour, 7)
            + "".join(turned(degrees, box(55.5, 10, 17, 28, 3, colour)) for degrees in range(0, 360, 60))
            + oval(64, 64, 33, NIGHT, opacity=0.28)
            + sized(0.5, sign)
        )

    icon("set_guard", cog("#7FA6E8", guard(WHITE, "#C9D9F5")), folder="Gadgets")
    icon("set_storm", cog("#8C6BE8", bolt("#FFE04A", "#FFF6B0")), folder="Gadgets")
    icon("set_fury", cog("#F0704A", flame("#FF7A1F", "#FFD93B", "#FFF0A0")), folder="Gadgets")
    icon("set_swift", cog("#4FC3C8", wing(WHITE, "#BFEFF2")), folder="Gadgets")
    icon("set_spring", cog("#6CC45A", heart("#FF6B8A", "#FFD0DA")), folder="Gadgets")
    icon("set_hunter", cog("#B98A5A", rings(RED, WHITE, RED, WHITE)), folder="Gadgets")

    for rarity, colour in (("common", "#BFC9E0"), ("rare", "#4FA8FF"), ("epic", "#B16CFF")):
        save(
            f"UI/Icons/Gadgets/frame_{rarity}.svg",
            (96, 96),
            box(1, 1, 94, 94, 20, NIGHT),
            box(5, 5, 86, 86, 16, darker(colour)),
            box(5, 5, 86, 80, 16, colour),
            box(11, 11, 74, 74, 11, darker(colour, 0.55)),
            box(11, 15, 74, 70, 11, darker(colour, 0.66)),
        )
    icon(
        "random",
        oval(64, 64, 56, BLUE, 7),
        line("M46 52 Q46 32 64 32 Q84 32 84 50 Q84 62 64 68 V78", WHITE, 13),
        oval(64, 96, 8, WHITE),
        folder="Stats",
    )


# ---- Alliances and leagues


@drawing
def flags():
    save(
        "UI/Icons/Flags/flag.svg",
        (96, 112),
        path("M8 10 H88 V84 L48 106 L8 84 Z", WHITE, 7),
        path("M12 78 V82 L48 102 L84 82 V72 L48 92 Z", "#C4C4CE"),
        path("M12 13 H84 V22 H12 Z", "#DADAE2"),
    )
    emblems = {
        "owl": path("M12 12 Q32 22 52 12 Q58 36 50 48 Q32 62 14 48 Q6 36 12 12 Z", WHITE, 5)
        + oval(23, 31, 8, NIGHT)
        + oval(41, 31, 8, NIGHT)
        + oval(24, 30, 3, WHITE)
        + oval(42, 30, 3, WHITE)
        + path("M28 40 H36 L32 47 Z", ORANGE, 2.5),
        "wave": path("M6 44 Q10 14 38 14 Q56 16 54 30 Q44 22 38 32 Q36 44 58 44 V52 H6 Z", WHITE, 5),
        "bolt": path("M38 4 L12 36 H28 L22 60 L52 24 H35 L44 4 Z", WHITE, 5),
        "star": path(star(32, 34, 26, 0.5), WHITE, 5),
        "lion": path(star(32, 32, 29, 0.8, points=11), ORANGE, 4)
        + path("M17 26 Q17 15 32 15 Q47 15 47 26 Q48 42 39 48 Q32 53 25 48 Q16 42 17 26 Z", WHITE, 4)
        + oval(25, 29, 3, NIGHT)
        + oval(39, 29, 3, NIGHT)
        + path("M27 37 H37 L32 43 Z", NIGHT, 2),
        "anchor": line("M32 18 V54 M20 26 H44 M10 38 Q12 56 32 56 Q52 56 54 38", NIGHT, 15)
        + ring(32, 12, 7, NIGHT, 13)
        + line("M32 18 V54 M20 26 H44 M10 38 Q12 56 32 56 Q52 56 54 38", WHITE, 6)
        + ring(32, 12, 7, WHITE, 5),
    }
    for name, body in emblems.items():
        body = fitted(64, body)
        save(f"UI/Icons/Flags/{name}.svg", (64, 64), body)
        save(f"UI/Textures/Alliance/flag_source.{name}.svg", (64, 64), body)  # all choices are in one bundle
        save(f"UI/Textures/Alliance/flag_source.{name}_small.svg", (32, 32), group("scale(.5)", body))
    for palette in sorted((ASSETS / "UI/Textures/Alliance").glob("flag_palettes.*.asset")):
        cloth, shade, light, *_ = json.loads(palette.read_text())["Colors"]  # the same flag on its button
        save(
            f"UI/Textures/Alliance/{palette.stem}.svg",
            (96, 96),
            oval(48, 48, 42, cloth, 6),
            path("M9 58 A40 40 0 0 0 87 58 Z", shade),
            oval(48, 30, 12, light, height=7),
        )


@drawing
def roles():
    shield = "M32 4 L58 12 Q60 44 32 60 Q4 44 6 12 Z"
    crown = path("M14 42 L10 18 L23 28 L32 14 L41 28 L54 18 L50 42 Z", WHITE, 4)
    for name, color, sign in (
        ("leader", ORANGE, crown),
        ("coleader", ORANGE, path(star(32, 33, 17, 0.5), WHITE, 4)),
        ("officer", STEEL, path(star(32, 33, 17, 0.5), WHITE, 4)),
        ("member", "#C98F5A", line("M18 26 L32 38 L46 26", NIGHT, 13) + line("M18 26 L32 38 L46 26", WHITE, 6)),
    ):
        save(
            f"UI/Icons/Roles/{name}.svg",
            (64, 64),
            path(shield, color, 5),
            path("M32 9 L53 15.5 Q54 24 52.5 31 L32 31 Z", lighter(color, 0.3)),
            sign,
        )


@drawing
def leagues():
    shield = "M100 34 L156 50 Q158 128 100 164 Q42 128 44 50 Z"

    def laurel(colour):
        branch = "M100 172 Q34 164 26 84 M100 172 Q166 164 174 84"

        def leaf(degrees):
            return path("M100 184 Q122 166 102 142 Q80 164 100 184 Z", colour, 5)

        return (
            line(branch, NIGHT, 14)
            + line(branch, colour, 5)
            + "".join(
                group(f"rotate({side * degrees} 100 92)", leaf(degrees))
                for side in (1, -1)
                for degrees in (26, 52, 78, 104)
            )
        )

    def wings(colour):
        return "".join(
            group(
                place,
                path(
                    "M146 62 Q176 30 196 26 Q196 50 184 60 Q194 62 190 76 Q182 86 172 86 Q178 94 168 102 Q156 106 148 100 Z",
                    colour,
                    6,
                ),
            )
            for place in ("", "translate(200,0) scale(-1,1)")
        )

    crown = path("M68 40 L62 4 L84 18 L100 -2 L116 18 L138 4 L132 40 Q100 30 68 40 Z", GOLD, 6) + oval(
        100, 24, 5, RED, 3
    )
    for name, color, back, top in (
        ("paper", "#E8DFC8", "", ""),
        ("wooden", "#B9743A", "", ""),
        ("bronze", "#D98A50", "", ""),
        ("silver", "#BCC8E2", laurel(STEEL), ""),
        ("golden", ORANGE, wings("#FFE9A8") + laurel("#FF9F1C"), crown),
    ):
        save(
            f"UI/Icons/Leagues/{name}.svg",
            (200, 200),
            group(
                "translate(0,14)",
                back,
                path(shield, color, 8),
                path("M100 44 L148 57 Q150 92 134 118 L100 100 Z", lighter(color, 0.35)),
                path("M100 44 L52 57 Q50 92 66 118 L100 100 Z", lighter(color, 0.15)),
                path(star(100, 96, 34, 0.52), WHITE, 6),
                top,
            ),
        )
