"""Battles: their backgrounds, projectiles and hit effects."""
from pen import *
from places import cloud, house, palm, rock, sail, waves


def effect(name, size, *parts):
    save(f"particles/battle/{name}.svg", size, *parts)


@drawing
def effects():
    square = (128, 128)
    effect(
        "spark",
        square,
        path(star(64, 64, 60, 0.45, points=8, turn=-80), "#FF9F1C", 5),
        path(star(64, 64, 44, 0.45, points=8, turn=-80), "#FFE04A"),
        path(star(64, 64, 26, 0.5, points=8, turn=-80), WHITE),
    )
    effect("ring", square, ring(64, 64, 54, WHITE, 10), ring(64, 64, 46, "#FFE27A", 5, opacity=0.8))
    effect(
        "dust",
        square,
        path("M18 82 Q6 60 28 52 Q30 26 58 32 Q80 14 96 40 Q122 46 112 72 Q110 96 84 92 Q60 106 44 92 Q24 98 18 82 Z", "#F3E7CF", 5),
        line("M40 54 Q46 42 60 44", WHITE, 7),
    )
    effect(
        "flame",
        square,
        path("M64 8 Q70 36 92 50 Q112 74 96 100 Q82 122 62 120 Q36 118 30 92 Q26 70 42 54 Q46 66 54 66 Q50 36 64 8 Z", "#FF7A1F", 5),
        path("M66 56 Q84 76 82 94 Q78 112 62 112 Q46 110 46 92 Q48 80 58 76 Q66 72 66 56 Z", "#FFD93B"),
    )
    arms = "".join(group(f"rotate({turn} 64 64)", path("M58 64 V16 L64 8 L70 16 V64 Z M64 34 L46 20 M64 34 L82 20", "#BFEFFF", 4)) for turn in range(0, 360, 60))
    effect("flake", square, arms, oval(64, 64, 12, WHITE, 4))
    effect("plus", square, path("M48 14 H80 V48 H114 V80 H80 V114 H48 V80 H14 V48 H48 Z", "#5CE04A", 6), line("M56 24 V54 H26", "#C8FFB0", 7))
    for name, colour in (("up", "#5CCB3C"), ("down", "#F2453A")):
        arrow = path("M64 10 L112 60 H84 V116 H44 V60 H16 Z", colour, 6) + line("M52 62 V104", lighter(colour), 8)
        effect(name, square, arrow if name == "up" else group("rotate(180 64 64)", arrow))
    effect(
        "bubble",
        (256, 256),
        soft("b", (0, "#FFFFFF", 0), (0.72, "#7FD8FF", 0.12), (1, "#5FB8FF", 0.75)),
        oval(128, 128, 120, "url(#b)"),
        ring(128, 128, 120, WHITE, 6, opacity=0.9),
        line("M52 100 Q66 56 110 42", WHITE, 12, opacity=0.9),
    )
    effect("star", square, path(star(64, 68, 56, 0.5), GOLD, 7), line("M44 58 L58 54 L62 38", PALE_GOLD, 7))
    effect("anger", square, stroke("M20 46 Q46 46 46 20 M82 20 Q82 46 108 46 M108 82 Q82 82 82 108 M46 108 Q46 82 20 82", "#F2453A", 12))
    effect("silence", square, oval(64, 64, 50, WHITE, 7), line("M40 44 L88 84 M88 44 L40 84", "#F2453A", 14))
    effect("sound", square, stroke("M38 26 Q70 64 38 102", WHITE, 9), stroke("M66 10 Q112 64 66 118", WHITE, 9))
    effect("sparkle", square, path(star(64, 64, 60, 0.22, points=4, turn=-90), WHITE), path(star(64, 64, 34, 0.3, points=4, turn=-90), PALE_GOLD))
    effect("pennant", square, box(26, 8, 10, 114, 5, WOOD, 5), path("M36 14 H114 L94 40 L114 66 H36 Z", RED, 6), path(star(66, 40, 16), PALE_GOLD))


@drawing
def fog():
    puffs = ((150, 120, 140, 90), (300, 100, 170, 96), (450, 124, 150, 86), (240, 140, 180, 70), (380, 146, 180, 66))
    effect(
        "fog",
        (600, 240),
        soft("f", (0, "#E8E4FF", 0.75), (0.55, "#CFC8F4", 0.45), (1, "#B8B0E8", 0)),
        "".join(oval(x, y, width, "url(#f)", height=height) for x, y, width, height in puffs),
    )


@drawing
def shots():
    """Projectiles, which fly to the right."""
    size = (128, 96)
    effect("shot_orb", size, line("M8 48 H60 M18 28 H54 M18 68 H54", "#8FE0FF", 8, opacity=0.8), oval(84, 48, 34, "#3D8BF0", 6), oval(78, 42, 16, "#BFEFFF"))
    effect("shot_arrow", size, line("M14 48 H96", NIGHT, 16), line("M14 48 H96", WOOD, 7), path("M88 28 L124 48 L88 68 Z", BLADE, 6), path("M6 30 H30 L40 48 L30 66 H6 L16 48 Z", RED, 5))
    effect(
        "shot_fireball",
        size,
        path("M4 30 Q40 36 58 16 Q112 6 120 48 Q112 90 58 80 Q40 62 4 68 Q26 50 4 30 Z", "#FF7A1F", 6),
        path("M40 44 Q64 40 72 30 Q104 28 106 48 Q102 70 72 66 Q62 54 40 54 Z", "#FFD93B"),
    )
    effect("shot_ice", size, path("M6 48 L42 24 L122 48 L42 72 Z", "#9FDCF5", 6), path("M18 48 L46 34 L104 48 Z", WHITE))
    dots = "".join(oval(x, y, 6, NIGHT) for x, y in ((48, 30), (80, 30), (64, 48), (48, 66), (80, 66)))
    effect("shot_dice", size, group("rotate(-14 64 48)", box(26, 10, 76, 76, 16, WHITE, 6), dots))
    effect("shot_knife", size, path("M52 34 H104 Q124 44 124 56 H52 Z", BLADE, 6), box(10, 34, 46, 22, 9, VIOLET, 6), line("M60 42 H100", WHITE, 5))
    effect("shot_note", size, stroke("M52 66 V18 L96 10 V58", WHITE, 9), oval(42, 70, 17, WHITE, 6, height=13), oval(86, 62, 17, WHITE, 6, height=13))
    effect("shot_pie", size, path("M18 46 H110 L98 82 H30 Z", "#D49A5C", 6), path("M12 48 Q10 30 32 32 Q40 8 66 18 Q92 6 98 32 Q120 32 116 48 Z", "#FFF6E0", 6), oval(66, 18, 9, RED, 4))
    effect("shot_bolt", size, path("M6 40 L62 12 L54 38 L122 34 L60 88 L70 58 Z", "#FFE04A", 6), line("M26 38 L50 26", WHITE, 7))


def floor(name, ground, rim, sand, mark, *things):
    """The ground below the fighters, seen from above. Its lower edge is the nearest."""
    save(
        f"scenes/vadov/{name}_floor.svg",
        (1600, 800),
        grad("g", (0, ground[0]), (1, ground[1])),
        box(0, 0, 1600, 800, 0, "url(#g)"),
        oval(800, 400, 690, darker(ground[0], 0.92), height=330),
        oval(800, 396, 660, rim, height=306),
        oval(800, 396, 630, sand, height=286),
        ring(800, 396, 300, mark, 14, height=136),
        line("M800 60 V250 M800 542 V732 M200 396 H480 M1120 396 H1400", mark, 14),
        *things,
    )


def pine(x, y, scale, colour="#2F7A66"):
    tiers = ((72, -110), (58, -164), (42, -214))
    branches = (
        path(f"M{-w} {top + 78} Q{-w * 0.4:.0f} {top + 40} 0 {top} Q{w * 0.4:.0f} {top + 40} {w} {top + 78} Q0 {top + 100} {-w} {top + 78} Z", shade)
        for (w, top), shade in zip(tiers, (darker(colour, 0.88), colour, lighter(colour, 0.12)))
    )
    snow = path("M-22 -178 Q-8 -196 0 -214 Q8 -196 22 -178 Q10 -168 2 -180 Q-8 -164 -22 -178 Z", WHITE)
    drifts = line("M-62 -36 Q-40 -28 -24 -30 M56 -36 Q44 -30 34 -30 M-48 -90 Q-34 -82 -22 -84 M46 -90 Q36 -84 26 -84", WHITE, 9)
    return group(f"translate({x},{y}) scale({scale})", box(-9, -36, 18, 40, 3, "#7A4A2A"), *branches, snow, drifts)


@drawing
def ground():
    """Continues the ground towards the player on tall screens. Each region colours it."""
    save("Features/BattleView/ground.svg", (100, 100), box(0, 0, 100, 100, 0, WHITE))


@drawing
def regions():
    size = (1600, 640)
    peaks = "M0 430 L170 250 L300 360 L470 190 L650 350 L800 230 L960 360 L1130 170 L1330 340 L1460 240 L1600 380 V640 H0 Z"
    caps = (
        "M470 190 L540 262 L504 254 L476 284 L442 250 L404 256 Z M1130 170 L1206 248 L1170 240 L1138 272 L1100 238 L1058 246 Z "
        "M170 250 L220 300 L190 294 L164 318 L124 298 Z M800 230 L856 282 L822 274 L796 300 L752 278 Z"
    )
    save(
        "scenes/vadov/north_back.svg",
        size,
        grad("s", (0, "#5B7FD6"), (1, "#D8EEFF")),
        box(0, 0, *size, 0, "url(#s)"),
        path("M120 190 Q420 90 760 166 T1500 130 Q1100 200 760 220 T120 190 Z", "#7FF0C8", opacity=0.35),
        path("M60 250 Q520 150 900 210 T1560 190 Q1240 260 900 256 T60 250 Z", "#B8A0FF", opacity=0.3),
        path(peaks, "#8FA8DE"),
        path(caps, WHITE),
        path("M0 470 Q220 400 430 450 Q660 500 880 440 Q1160 390 1600 470 V640 H0 Z", "#DCE9FB"),
        "".join(pine(x, 560, 0.8 + 0.24 * (x // 84 % 3), ("#3A8A74", "#2F7A66", "#3F917B")[x // 84 % 3]) for x in range(20, 1640, 84)),
        path("M0 545 Q400 520 800 532 Q1200 520 1600 545 V640 H0 Z", "#EEF6FF"),
    )
    cracks = line("M420 250 L470 290 L440 330 M1180 560 L1130 520 L1170 490 M980 210 L1030 240", "#9FC8EC", 8)
    floor("north", ("#E6F1FF", "#FFFFFF"), "#A8CDF0", "#D6EBFF", "#A4CBEE", cracks, path(star(800, 396, 104, 0.3, points=6, turn=-90), "#A4CBEE"))
    save(
        "scenes/vadov/south_back.svg",
        size,
        grad("s", (0, "#2E9BE8"), (0.7, "#BFEBFF"), (1, "#FFF0C8")),
        grad("w", (0, "#2F9FD8"), (1, "#58D0DC")),
        box(0, 0, *size, 0, "url(#s)"),
        oval(1080, 240, 50, "#FFF2B0"),
        ring(1080, 240, 68, "#FFF2B0", 10, opacity=0.5),
        cloud(430, 230, 1.1),
        cloud(800, 200, 0.7),
        path("M0 402 Q160 320 330 372 L420 402 Z M1120 402 Q1290 300 1450 352 L1600 332 V402 Z", "#6FB8A0"),
        box(0, 398, 1600, 150, 0, "url(#w)"),
        waves([(120, 440, 18), (420, 470, 22), (700, 430, 16), (940, 476, 24), (1240, 446, 18), (1440, 486, 22)], opacity=0.6),
        sail(560, 430, 1.1, ORANGE),
        sail(1010, 416, 0.75, VIOLET),
        rock(860, 466, 0.8, "#A88C7C"),
        "".join(palm(x, 566, s) for x, s in ((110, 2.2), (330, 1.7), (1270, 1.9), (1490, 2.3))),
        path("M0 545 Q400 520 800 532 Q1200 520 1600 545 V640 H0 Z", "#F6DE9C"),
    )
    planks = "".join(line(f"M{x} 470 q8 -10 16 0 q8 10 16 0", "#D9B56C", 6) for x in (330, 520, 1010, 1210))
    floor("south", ("#F6DE9C", "#FFE9B4"), "#C98F55", "#E2B277", "#C98F55", planks, path(star(800, 396, 104, 0.45, points=5), "#C98F55"))


@drawing
def belfry():
    """High above the roofs at sunset, between the arches of a bell tower."""
    size = (1600, 640)

    def arch(x, width=196, top=330, foot=466):  # drawn in the opposite direction to the wall, which makes it a hole
        return f"M{x} {foot} V{top} Q{x} {top - 112} {x + width / 2} {top - 112} Q{x + width} {top - 112} {x + width} {top} V{foot} Z"

    arches = range(22, 1600, 272)
    wall = "M0 0 V640 H1600 V0 Z " + " ".join(arch(x) for x in arches)
    stones = ((214, 244), (226, 290), (214, 336), (226, 382), (214, 428))
    save(
        "scenes/vadov/belfry_back.svg",
        size,
        grad("s", (0.2, "#5A3FA8"), (0.5, "#F0709A"), (0.72, "#FFC07A")),
        box(0, 0, *size, 0, "url(#s)"),
        oval(664, 400, 60, "#FFF0B8"),
        cloud(420, 330, 0.6, 0.4),
        cloud(1150, 310, 0.7, 0.4),
        path("M0 470 L190 380 L360 450 L560 370 L760 456 L960 390 L1180 460 L1400 376 L1600 460 V640 H0 Z", "#A05AA0"),
        *(house(x, 502 + x % 3 * 5, 0.42, "#E8B0A0", (VIOLET, RED, DEEP_BLUE)[x // 60 % 3]) for x in range(30, 1600, 66)),
        path(wall, "#7A84B8", 7),
        *(line(arch(x - 9, 214, 326, 472).replace(" Z", ""), "#A9B4DE", 13) for x in arches),
        *(line(arch(x), NIGHT, 6) for x in arches),
        *(box(x + left, top, 32, 16, 4, "#6A74A8") for x in (-250, *arches) for left, top in stones),
        box(0, 466, 1600, 24, 0, "#A9B4DE", 6),
        box(0, 490, 1600, 150, 0, "#6A74A8"),
        # Visible only on high screens.
        *(stroke(f"M{x - 38} 186 L{x + 98} 20 L{x + 234} 186", BROWN, 16) for x in arches),
        box(0, 176, 1600, 30, 0, WOOD, 6),
        box(0, 180, 1600, 8, 0, lighter(WOOD, 0.3)),
    )
    save(
        "scenes/vadov/bell.svg",
        (140, 240),
        stroke("M70 10 V100", LEATHER, 6),
        oval(70, 212, 15, LEATHER, 6),
        path("M54 96 H86 Q112 110 112 154 Q114 186 130 204 H10 Q26 186 28 154 Q28 110 54 96 Z", GOLD, 7),
        path("M92 102 Q108 116 108 154 Q110 184 122 200 H98 Q92 178 92 154 Z", darker(GOLD, 0.84)),
        line("M46 120 Q42 132 42 154", PALE_GOLD, 8),
        line("M24 186 H116", darker(GOLD, 0.7), 6),
    )
    tiles = line("M330 250 L480 330 M1270 250 L1120 330 M330 545 L480 466 M1270 545 L1120 466", "#8A94C4", 9)
    floor("belfry", ("#6A74A8", "#8C96C8"), "#A9B4DE", "#7A84B8", "#A9B4DE", tiles, path(star(800, 396, 104, 0.36, points=8), "#FFC42E"))


@drawing
def drum_island():
    """The island with the arena's drum: a volcano above a warm bay, in the evening."""
    size = (1600, 640)

    def drum(x, y, scale):
        return group(
            f"translate({x} {y}) scale({scale})",
            path("M-62 -96 H62 Q74 -48 50 0 H-50 Q-74 -48 -62 -96 Z", "#C9543A", 7),
            path("M-60 -80 L-36 -14 L-14 -80 L8 -14 L32 -80 L50 -14", "none", 5, edge_colour=PALE_GOLD),
            oval(0, -96, 63, CREAM, 7, height=19),
            oval(0, -96, 26, "#F1CE94", height=8),
        )

    def torch(x, y):
        return stroke(f"M{x} {y} V{y - 176}", WOOD, 10) + path(f"M{x - 22} {y - 206} H{x + 22} L{x + 12} {y - 168} H{x - 12} Z", LEATHER, 6)

    lava = "M1050 286 Q1064 320 1040 350 Q1026 380 1058 404 L1080 404 Q1056 376 1074 350 Q1094 320 1082 286 Z"
    smoke = "M1024 276 Q976 250 1010 220 Q1000 180 1052 184 Q1084 146 1136 180 Q1180 190 1164 228 Q1150 258 1108 276 Z"
    save(
        "scenes/vadov/island_back.svg",
        size,
        grad("s", (0.2, "#2B2F8E"), (0.45, "#A04FB0"), (0.62, "#FF9A6A")),
        grad("w", (0, "#FF9A8A"), (0.2, "#7A5AC0"), (0.6, "#3A4AA8")),
        soft("l", (0, "#FFE08A", 0.9), (1, "#FF9A4A", 0)),
        box(0, 0, *size, 0, "url(#s)"),
        oval(1066, 280, 180, "url(#l)"),
        path(smoke, "#5A3A86", opacity=0.75),
        path("M760 412 Q910 390 1006 286 Q1064 266 1126 286 Q1220 390 1390 412 Z", "#4A3278"),
        path("M1006 286 Q1064 266 1126 286 L1110 302 Q1064 286 1022 302 Z", "#FFB04A"),
        path(lava, "#FF7A3A"),
        path("M0 404 Q160 352 360 388 Q460 396 520 412 H0 Z", "#5F3F8C"),
        box(0, 404, 1600, 236, 0, "url(#w)"),
        "".join(line(f"M{1066 - w} {y} H{1066 + w}", "#FFC08A", 7, 0.6) for y, w in ((414, 90), (430, 60), (450, 110))),
        waves([(160, 440, 18), (420, 466, 20), (740, 436, 16), (1240, 460, 20), (1420, 440, 18)], "#FFC0C8", 0.5),
        "".join(palm(x, 516, s) for x, s in ((90, 2.3), (300, 1.8), (1350, 1.8), (1530, 2.4))),
        path("M0 490 Q400 474 800 480 Q1200 474 1600 490 V640 H0 Z", "#6FA86A"),
        drum(550, 492, 1),
        drum(676, 488, 0.74),
        *(torch(x, 500) for x in (430, 940, 1220)),
    )
    corners = ((a / 48 * math.tau, 0.9 if a % 2 else 1) for a in range(48))
    zigzag = "M" + " L".join(f"{800 + 480 * r * math.cos(a):.0f} {396 + 222 * r * math.sin(a):.0f}" for a, r in corners) + " Z"
    floor("island", ("#6FA86A", "#86BE72"), "#9A5A44", "#D99A6A", "#B8704C", line(zigzag, "#B8704C", 9), oval(800, 396, 92, "#F1CE94", 12, height=46, edge_colour="#9A5A44"))


@drawing
def moods():
    """Pictures that cover a region during a mood, behind the fighters. Only their middle is visible on every screen."""

    def mood(name, *parts):
        save(f"scenes/vadov/moods/{name}.svg", (1600, 900), *parts)

    # The tint of the whole scene while this is active
    for name, colour in (("day", WHITE), ("cave", "#E6E8F6"), ("red_sky", "#FFC4A8"), ("thunder", "#B0B8E8"), ("thunder_after", "#CCD2F4")):
        save(f"scenes/vadov/moods/{name}_colours.svg", (4, 4), box(0, 0, 4, 4, 0, colour))

    rocks = "M0 0 H1600 V900 H1440 Q1500 700 1390 600 Q1430 440 1330 360 Q1340 250 1240 210"
    spikes = "L1204 300 L1160 196 L1104 262 L1060 186 L1010 236 L960 172 L880 214 L820 168 L760 246 L700 176 L640 224 L590 182 L520 286 L460 194 L410 250 L360 206"
    mouth = "Q250 250 270 360 Q170 440 210 600 Q100 700 160 900 H0 Z"
    crystals = ((262, 520, 20, "#4FB8E8"), (296, 530, 13, "#7FE0FF"), (1340, 520, 20, "#4FB8E8"), (1306, 530, 13, "#7FE0FF"))
    horizon = 478
    boulders = "M0 478 V330 L260 300 L350 410 L420 360 L500 440 L590 404 L680 462 L760 444 L830 478 Z M900 478 L980 424 L1060 456 L1150 372 L1230 430 L1330 310 L1600 340 V478 Z"
    mood(
        "cave",
        grad("c", (0, "#35327C"), (1, "#6468C4")),
        grad("f", (0, "#2B2C6E", 0.42), (1, "#1D1A45", 0.16)),
        box(0, 0, 1600, horizon, 0, "url(#c)"),
        path(boulders, "#4A4AA2"),
        box(0, horizon, 1600, 900 - horizon, 0, "url(#f)"),
        path(f"{rocks} {spikes} {mouth}", "#2A2556"),
        "".join(path(f"M{x - w} {y} L{x} {y - 3.4 * w:.0f} L{x + w} {y} L{x + w // 2} {y + w} H{x - w // 2} Z", colour, 5) for x, y, w, colour in crystals),
    )
    streaks = ((420, 250, 260, 26), (1130, 220, 300, 30), (760, 330, 220, 20), (1330, 380, 200, 18), (250, 400, 190, 16))
    mood(
        "red_sky",
        grad("r", (0, "#7A1230", 0.9), (0.36, "#E2402E", 0.78), (0.54, "#FF9A3C", 0.6), (0.62, "#C2402A", 0.34), (1, "#7A1230", 0.42)),
        box(0, 0, 1600, 900, 0, "url(#r)"),
        "".join(oval(x, y, width, "#5A0E2C", height=height, opacity=0.55) for x, y, width, height in streaks),
    )
    puffs = [(x, y + 22 * (x // 130 % 2), 84 + 16 * (x // 130 % 3), colour) for y, colour in ((196, "#56639F"), (160, "#39437F")) for x in range(40, 1640, 130)]
    mood(
        "thunder",
        grad("t", (0, "#141A48", 0.9), (0.5, "#3A4A94", 0.7), (1, "#141A48", 0.5)),
        box(0, 0, 1600, 900, 0, "url(#t)"),
        "".join(oval(x, y, width, colour, height=64) for x, y, width, colour in puffs),
        box(0, 0, 1600, 150, 0, "#39437F"),
        path("M560 260 L500 372 L548 366 L508 470 L610 342 L560 350 L604 260 Z M1120 250 L1080 340 L1116 334 L1090 416 L1166 312 L1128 318 L1156 250 Z", "#FFF2A8"),
    )


@drawing
def plain_fighter():
    """A wooden dummy, which stands in for fighters without a model."""

    def part(name, size, *parts):
        save(f"BuiltIn/vadov/plain_fighter/{name}.svg", size, *parts)

    oak, pale = "#D9A566", "#F0CB94"
    face = oval(78, 100, 7, NIGHT) + oval(118, 100, 7, NIGHT) + line("M84 124 H112", NIGHT, 6)
    grain = line("M58 128 Q70 142 92 144", darker(oak), 5)
    part("head", (184, 160), oval(92, 108, 56, oak, 6, height=50), line("M62 78 Q74 66 92 66", pale, 8), grain, face)
    trunk = path("M22 14 Q48 4 74 14 Q92 50 84 74 Q48 88 12 74 Q4 50 22 14 Z", oak, 6)
    part("body", (96, 88), trunk, ring(48, 52, 17, RED, 6), oval(48, 52, 6, RED), line("M30 16 Q26 28 26 38", pale, 6))
    part("hand", (40, 40), oval(20, 20, 14, pale, 6))
    part("foot", (56, 32), path("M6 26 Q4 6 24 6 Q48 8 50 26 Z", darker(oak), 6))


@drawing
def totem():
    """A stone lion. It holds the picture of what is special about a stage."""
    save(
        "Battle/Totems/lion.svg",
        (200, 300),
        box(22, 262, 156, 34, 10, "#8FA0C4", 7),
        box(42, 112, 116, 156, 12, "#A9B7DC", 7),
        box(132, 120, 18, 140, 4, "#8FA0C4"),
        box(54, 142, 92, 92, 10, "#2A2F66", 6),
        path("M100 6 L122 24 L152 22 L156 52 L176 74 L156 96 L150 124 L122 122 L100 138 L78 122 L50 124 L44 96 L24 74 L44 52 L48 22 L78 24 Z", GOLD, 7),
        oval(100, 74, 42, "#D7E0F5", 6),
        oval(84, 66, 6, NIGHT),
        oval(116, 66, 6, NIGHT),
        path("M90 82 H110 L100 94 Z", NIGHT),
        line("M100 92 V100 M100 100 Q90 108 82 100 M100 100 Q110 108 118 100", NIGHT, 5),
    )
    save(
        "Battle/Totems/war.svg",
        (200, 300),
        box(22, 262, 156, 34, 10, STEEL, 7),
        box(91, 28, 18, 236, 6, WOOD, 7),
        oval(100, 20, 15, GOLD, 6),
        path("M40 62 H160 V196 L100 230 L40 196 Z", VIOLET, 7),
        line("M54 84 V188 L100 214 L146 188 V84", "#B48AF0", 5),
        stroke("M74 172 L126 100 M126 172 L74 100", BLADE, 8),
        stroke("M66 152 L92 172 M134 152 L108 172", GOLD, 7),
        box(28, 50, 144, 20, 9, BROWN, 7),
        path("M64 262 L74 236 H126 L136 262 Z", STONE, 7),
    )
