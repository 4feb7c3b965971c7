"""The player's home town: its houses, and what is behind and in front of them."""
from pen import *
from places import castle, cloud, longship, tree

FOOT = 400  # y position of a house's base; its centre is at 200


def building(name, *parts):
    save(f"home_items/{name}.svg", (400, 420), *parts)


def wall(x, width, top, colour, edge=7):
    return (
        box(x, top, width, FOOT - top, 8, colour, edge)
        + box(x + 4, FOOT - 22, width - 8, 18, 3, darker(colour, 0.86))
        + box(x + width - 24, top + 6, 20, FOOT - top - 12, 4, darker(colour, 0.92))
    )


def door(x, width=56, height=84, colour=BROWN):
    top = FOOT - height
    return (
        path(f"M{x - width / 2} {FOOT} V{top + 22} Q{x} {top - 22} {x + width / 2} {top + 22} V{FOOT} Z", colour, 6)
        + line(f"M{x} {top + 10} V{FOOT - 4}", darker(colour), 4)
        + oval(x + width / 4, FOOT - height * 0.4, 5, GOLD, 2)
    )


def window(x, y, width=40, height=44, light=PALE_GOLD):
    return (
        box(x - width / 2, y, width, height, 8, light, 6)
        + line(f"M{x} {y + 3} V{y + height - 3} M{x - width / 2 + 3} {y + height / 2} H{x + width / 2 - 3}", NIGHT, 4)
    )


def roof(left, right, top, foot, colour, flat=0.5):
    """`flat` is the width of the ridge, as a part of the roof's width."""
    width = right - left
    inner = width * (1 - flat) / 2
    return (
        path(f"M{left} {foot} L{left + inner} {top} H{right - inner} L{right} {foot} Z", colour, 7)
        + path(f"M{left + 8} {foot - 5} H{right - 8} L{right - 14} {foot - 19} H{left + 14} Z", darker(colour))
        + line(f"M{left + inner + 14} {top + 15} H{right - inner - 40}", lighter(colour, 0.45), 9)
    )


def awning(left, right, top, height, colour, stripes=7):
    step = (right - left) / stripes
    parts = ""
    for i in range(stripes):
        x = left + i * step
        shade = colour if i % 2 == 0 else WHITE
        parts += path(f"M{x} {top} H{x + step} V{top + height} Q{x + step / 2} {top + height + 26} {x} {top + height} Z", shade, 6)
    return parts


def pennant(x, foot, top, colour):
    return line(f"M{x} {foot} V{top}", NIGHT, 8) + path(f"M{x + 2} {top} L{x + 52} {top + 17} L{x + 2} {top + 34} Z", colour, 6)


def battlements(x, width, top, colour, count=4):
    step = width / (2 * count - 1)
    return "".join(box(x + 2 * i * step, top - 24, step, 34, 3, colour, 7) for i in range(count)) + box(
        x, top - 2, width, 22, 3, colour, 7
    )


@drawing
def houses():
    building(
        "alliance",
        pennant(70, 190, 70, BLUE),
        pennant(330, 190, 70, GREEN),
        wall(40, 320, 210, "#E9EEF9"),
        roof(16, 384, 128, 218, DEEP_BLUE, 0.62),
        path("M200 60 L286 150 H114 Z", DEEP_BLUE, 7),
        path("M200 84 L256 142 H144 Z", lighter(DEEP_BLUE, 0.2)),
        oval(200, 124, 17, PALE_GOLD, 6),
        window(92, 264),
        window(308, 264),
        door(200, 78, 106, WOOD),
        "".join(box(x, 262, 24, 138, 5, WHITE, 6) for x in (136, 240)),
    )
    building(
        "battle",
        wall(60, 280, 226, "#F6D9A8"),
        box(34, 140, 74, 260, 8, "#E8C086", 7),
        box(292, 140, 74, 260, 8, "#E8C086", 7),
        path("M22 146 L71 66 L120 146 Z M280 146 L329 66 L378 146 Z", ORANGE, 7),
        path("M30 141 H112 L104 127 H38 Z M288 141 H370 L362 127 H296 Z", darker(ORANGE)),
        battlements(112, 176, 222, "#E8C086"),
        path("M134 400 V300 Q200 216 266 300 V400 Z", LEATHER, 7),
        line("M168 396 V284 M200 396 V270 M232 396 V284 M138 330 H262", darker(LEATHER, 0.7), 7),
        picture("war", 200, 156, 144),
        window(71, 192, 30, 44),
        window(329, 192, 30, 44),
    )
    building(
        "bank",
        wall(44, 312, 190, "#F4F0E4"),
        "".join(
            box(x, 206, 38, 170, 6, WHITE, 6) + box(x + 24, 212, 10, 158, 4, "#D9DEEE") for x in (58, 118, 244, 304)
        ),
        door(200, 66, 118, "#4B5D96"),
        box(28, 372, 344, 30, 6, "#D9DEEE", 7),
        box(26, 174, 348, 34, 6, WHITE, 7),
        path("M18 178 L200 64 L382 178 Z", GOLD, 7),
        path("M66 166 L200 84 L334 166 Z", PALE_GOLD),
        picture("gold", 200, 134, 82),
    )
    building(
        "daily_challenges",
        wall(62, 276, 218, "#FFE9C2"),
        roof(34, 366, 118, 226, RED, 0.56),
        window(106, 264),
        window(294, 264),
        door(200, 62, 92),
        picture("calendar", 200, 168, 122),
    )
    building(
        "event_carousel",
        "".join(box(x, 280, 26, 120, 5, WOOD, 7) for x in (82, 292)),
        box(24, 92, 352, 210, 18, VIOLET, 8),
        box(44, 112, 312, 170, 10, "#CFE6FF", 6),
        path("M48 262 L128 170 L196 240 L250 186 L352 270 V278 H48 Z", "#8CC3EE"),
        oval(292, 156, 20, PALE_GOLD),
        "".join(oval(x, 92, 9, PALE_GOLD, 4) for x in range(48, 360, 50)),
        "".join(oval(x, 302, 9, PALE_GOLD, 4) for x in range(48, 360, 50)),
    )
    building(
        "quazzo_invasion",
        "".join(path(f"M{x} 400 V190 L{x + 20} 160 L{x + 40} 190 V400 Z", WOOD, 6) for x in range(30, 350, 40)),
        line("M34 240 H366 M34 350 H366", darker(WOOD, 0.7), 12),
        box(112, 150, 176, 250, 8, "#C98B4E", 7),
        roof(88, 312, 74, 160, GREEN, 0.44),
        door(200, 74, 104, LEATHER),
        picture("campaign", 200, 220, 112),
        pennant(200, 76, 18, RED),
    )
    building(
        "store",
        wall(52, 296, 180, "#FFE9C2"),
        roof(40, 360, 96, 178, "#D8452F", 0.7),
        box(78, 272, 150, 86, 8, "#BFE6FF", 7),
        picture("gift", 122, 322, 62),
        picture("gems", 184, 324, 54),
        door(288, 64, 122),
        awning(44, 356, 184, 46, RED),
        oval(200, 118, 42, WHITE, 7),
        picture("shop", 200, 116, 62),
    )
    building(
        "wheel",
        path("M120 396 L180 190 H220 L280 396 Z", VIOLET, 8),
        path("M150 388 L190 230 H210 L250 388 Z", lighter(VIOLET, 0.3)),
        box(76, 368, 248, 34, 10, GOLD, 8),
        picture("wheel", 200, 186, 300),
        "".join(oval(float(point(200, 190, 128, a).split()[0]), float(point(200, 190, 128, a).split()[1]), 8, PALE_GOLD, 4) for a in range(0, 360, 45)),
    )
    building(
        "video_ads",
        box(180, 250, 40, 150, 6, STEEL, 7),
        box(130, 372, 140, 30, 10, "#5B6C9C", 7),
        box(68, 112, 264, 178, 24, "#33407A", 8),
        box(90, 134, 220, 134, 14, "#7FD3FF", 6),
        oval(200, 201, 46, WHITE, 7),
        path("M184 174 L232 201 L184 228 Z", RED, 6),
        line("M160 112 L128 62 M240 112 L272 62", NIGHT, 9),
        oval(128, 60, 12, RED, 5),
        oval(272, 60, 12, RED, 5),
    )
    save(
        "Features/Home/no_video.svg",
        (220, 134),
        box(0, 0, 220, 134, 14, "#4A5680"),
        "".join(box(x, y, w, 6, 3, "#7C89B4") for x, y, w in ((20, 24, 70), (120, 24, 44), (34, 50, 30), (90, 50, 96), (18, 78, 60), (104, 78, 36), (166, 78, 34), (40, 106, 110))),
    )
    building(
        "event_campaign",
        path("M40 400 L78 190 H322 L360 400 Z", WHITE, 7),
        "".join(
            path(f"M{78 + i * 35} 190 H{113 + i * 35} L{132.5 + (i - 1) * 45.7:.0f} 396 H{86.8 + (i - 1) * 45.7:.0f} Z", VIOLET)
            for i in (0, 2, 4, 6)
        ),
        line("M40 400 L78 190 H322 L360 400 Z", NIGHT, 7),
        path("M50 204 Q110 160 200 62 Q290 160 350 204 Q200 236 50 204 Z", VIOLET, 7),
        path("M150 118 Q180 92 200 62 Q220 92 250 118 Q240 180 262 217 Q200 224 138 217 Q160 180 150 118 Z", WHITE),
        line("M50 204 Q110 160 200 62 Q290 160 350 204 Q200 236 50 204 Z", NIGHT, 7),
        path("M156 400 Q166 300 200 256 Q234 300 244 400 Z", "#43307E", 7),
        pennant(200, 66, 14, GOLD),
        path(star(200, 160, 34, 0.5), GOLD, 6),
    )
    building(
        "zaph_event",
        path("M36 400 Q30 260 96 196 Q150 110 220 128 Q310 140 336 240 Q376 300 364 400 Z", "#7C88B4", 8),
        path("M96 196 Q150 110 220 128 Q270 138 300 176 Q250 178 220 210 Q150 196 108 250 Z", "#9AA6CE"),
        path("M98 400 Q96 280 200 264 Q304 280 302 400 Z", "#2A2F66", 8),
        oval(164, 336, 15, PALE_GOLD, 5),
        oval(236, 336, 15, PALE_GOLD, 5),
        line("M140 312 L184 326 M260 312 L216 326", NIGHT, 9),
        picture("skull", 204, 186, 104),
        path("M52 396 Q20 330 58 290 Q86 270 94 300 Q70 306 82 340 Q92 372 96 396 Z", "#2FA88E", 6),
        path("M348 396 Q382 340 348 306 Q322 288 312 316 Q334 322 322 350 Q308 376 306 396 Z", "#2FA88E", 6),
    )
    building(
        "zaph_crew",
        group("translate(20,58)", longship()),
        box(20, 316, 360, 84, 22, "#C5D0EC", 8),
        box(28, 372, 344, 20, 8, "#A9B7DC"),
        line("M28 358 H372 M92 324 V356 M176 324 V356 M260 324 V356 M332 324 V356 M60 360 V392 M136 360 V392 M220 360 V392 M300 360 V392", "#8FA0C4", 5),
    )
    building(
        "arena_tournaments",
        path("M20 400 V190 Q200 120 380 190 V400 Z", "#F1DDB4", 8),
        path("M28 206 Q200 138 372 206 V230 Q200 164 28 230 Z", "#DDBE88"),
        "".join(path(f"M{x} {y + 60} V{y + 20} Q{x + 20} {y - 8} {x + 40} {y + 20} V{y + 60} Z", "#5A4330", 5) for x, y in ((44, 230), (102, 216), (258, 216), (316, 230))),
        "".join(path(f"M{x} 400 V336 Q{x + 22} 304 {x + 44} 336 V400 Z", "#5A4330", 5) for x in (42, 100, 256, 314)),
        box(154, 176, 92, 224, 6, "#E9CD98", 7),
        path("M168 400 V330 Q200 286 232 330 V400 Z", LEATHER, 6),
        pennant(60, 182, 96, BLUE),
        pennant(304, 168, 88, RED),
        picture("arena", 200, 236, 104),
    )

    def laboratory(name, cube, colour, side):
        building(
            name,
            wall(70, 260, 236, "#E4EAF8"),
            path("M52 244 Q60 140 200 136 Q340 140 348 244 Z", colour, 7),
            path("M60 238 H340 L337 222 H63 Z", darker(colour)),
            line("M92 186 Q124 160 172 154", lighter(colour, 0.5), 10),
            box(side, 120, 30, 92, 5, STEEL, 6),
            box(side - 5, 110, 40, 18, 5, "#5B6C9C", 6),
            window(114, 284, 46, 46, "#9FE8FF"),
            window(286, 284, 46, 46, "#9FE8FF"),
            door(200, 62, 96, "#4B5D96"),
            picture(cube, 200, 92, 132),
        )

    laboratory("stat_boost", "boost_cube", "#4CAF8E", 286)
    laboratory("stat_boost_v2", "special_boost_cube", "#C65BB0", 84)
    building(
        "alliance_wars",
        box(92, 130, 216, 270, 8, "#A9B6D6", 8),
        box(262, 138, 38, 254, 4, "#93A1C6"),
        "".join(box(x, y, 44, 20, 4, "#97A5C9") for x, y in ((110, 250), (214, 290), (120, 330), (206, 218))),
        box(52, 250, 60, 150, 6, "#97A5C9", 7),
        box(288, 250, 60, 150, 6, "#97A5C9", 7),
        battlements(44, 76, 250, "#A9B6D6", 2),
        battlements(280, 76, 250, "#A9B6D6", 2),
        battlements(76, 248, 132, "#BCC8E4", 4),
        door(200, 76, 108, LEATHER),
        pennant(200, 110, 22, RED),
        picture("war", 200, 212, 106),
    )


@drawing
def surroundings():
    """The left and right edges of the mountains and of the street fit together."""
    backdrop("Features/Home/sky.png", 360, (0, "#3FA4F0"), (0.7, "#BFEBFF"), (1, "#C8F0FF"))
    save(
        "Features/Home/mountains.svg",
        (1600, 700),
        path("M0 330 L160 160 L300 280 L480 110 L700 300 L900 150 L1100 290 L1300 130 L1600 330 V700 H0 Z", "#8CC3EE"),
        path(
            "M480 110 L540 162 L500 178 L470 160 L430 160 Z M1300 130 L1370 176 L1320 186 L1280 166 L1240 174 Z",
            WHITE,
        ),
        cloud(260, 70, 0.9),
        cloud(800, 50, 0.7, 0.7),
        cloud(1120, 80, 1.1),
        path("M0 380 Q200 290 420 370 Q640 260 900 380 Q1150 280 1360 368 Q1500 300 1600 380 V700 H0 Z", "#7CCB6A"),
        path("M0 430 Q200 370 420 420 Q640 350 900 430 Q1150 364 1360 418 Q1500 370 1600 430 V700 H0 Z", "#63B957"),
    )
    save(
        "Features/Home/castle.svg",
        (480, 440),
        castle("translate(240,436) scale(1.04)"),
    )
    save("Features/Home/tree.svg", (190, 220), tree(95, 216, 1))
    save(
        "Features/Home/street.svg",
        (1600, 800),
        path("M0 30 Q200 0 400 14 T800 20 T1200 14 T1600 30 V800 H0 Z", "#86D164"),
        path("M0 150 Q400 134 800 150 T1600 150 V330 Q1200 346 800 330 T0 330 Z", "#F1D9A0"),
        path("M0 150 Q400 134 800 150 T1600 150 V164 Q1200 164 800 164 T0 164 Z", "#DDBF80"),
        path("M0 316 Q400 302 800 316 T1600 316 V330 Q1200 346 800 330 T0 330 Z", "#DDBF80"),
        "".join(
            oval(x, y, r, "#E3C88C", height=r * 0.35)
            for x, y, r in ((160, 220, 26), (380, 280, 34), (700, 210, 40), (940, 286, 50), (1260, 230, 44), (1480, 280, 30))
        ),
        "".join(
            line(f"M{x} {y} q4 -18 8 0 q6 -14 10 2", "#5FAE48", 5)
            for x, y in ((90, 90), (420, 70), (820, 100), (1180, 80), (1500, 96), (210, 420), (560, 390), (900, 440), (1300, 400), (1480, 470), (60, 500), (700, 520))
        ),
    )
