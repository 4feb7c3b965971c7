"""The towers that players climb: pieces of wall, one above the other, and the landscape around them."""
from pen import *
from places import cloud, waves

WIDTH, FLOOR, TOP = 256, 120, 208


def atlas(name, pieces):
    """Writes the asset from which the game loads all pieces by their names."""
    sprites = ",\n".join(
        f'  "{piece}": {{ "type": "Sprite", "Name": "{piece}", "Texture": "Assets/scenes/tower/{file}.svg", "Rect": [0, 0, {width}, {height}] }}'
        for piece, (file, width, height) in pieces.items()
    )
    (ASSETS / f"scenes/tower/{name}_stones.asset").write_text(f'{{ "type": "Atlas", "Sprites": {{\n{sprites} }} }}\n')


def window(x, y, glass, edge=5):
    return path(f"M{x - 13} {y + 40} V{y + 12} Q{x - 13} {y} {x} {y} Q{x + 13} {y} {x + 13} {y + 12} V{y + 40} Z", glass, edge)


def ledge(y, colour=STONE):
    return box(16, y, 224, 16, 6, colour, 5) + box(22, y + 3, 212, 5, 2, lighter(colour, 0.7))


def wall(height, colour, *parts):
    light = box(30, 0, 22, height, 0, WHITE, opacity=0.35) + box(190, 0, 36, height, 0, NIGHT, opacity=0.16)
    return box(30, 0, 196, height, 0, colour) + "".join(parts) + light + line(f"M30 0 V{height} M226 0 V{height}", NIGHT, 6)


def entrance(name, colour, ground, *parts):
    save(
        f"scenes/tower/{name}_bottom.svg",
        (WIDTH, FLOOR),
        wall(100, colour, *parts),
        path("M100 102 V52 Q100 26 128 26 Q156 26 156 52 V102 Z", BROWN, 6),
        line("M128 30 V100", LEATHER, 5),
        oval(144, 68, 4, GOLD),
        path("M0 120 V104 Q20 84 60 92 Q128 80 196 92 Q236 84 256 104 V120 Z", ground, 5),
        line("M12 104 Q30 92 62 98 Q126 88 190 98", lighter(ground, 0.4), 6),
    )


def finish(name):
    pieces = {piece: (f"{name}_{piece}", WIDTH, height) for piece, height in (("bottom", FLOOR), ("middle", FLOOR), ("top", TOP))}
    atlas(name, pieces | {sign: (sign, 72, 72) for sign in ("sign", "sign_locked")})


@drawing
def towers():
    glass = "#3B4A8C"  # until somebody has climbed so high
    entrance("lighthouse", "#F3F6FD", "#8C9AC0")
    save(
        "scenes/tower/lighthouse_middle.svg",
        (WIDTH, FLOOR),
        wall(FLOOR, "#F3F6FD", box(30, 52, 196, 68, 0, RED), window(66, 34, glass), window(190, 34, glass)),
        ledge(102),
    )
    save(
        "scenes/tower/lighthouse_top.svg",
        (WIDTH, TOP),
        line("M128 6 V30", NIGHT, 8),
        oval(128, 10, 8, GOLD, 5),
        path("M44 92 Q96 70 128 22 Q160 70 212 92 Z", DEEP_BLUE, 6),
        path("M62 86 Q104 66 126 34 Q118 66 92 86 Z", "#6C8FE8"),
        box(60, 92, 136, 98, 4, "#6A78B4", 6),
        box(66, 98, 124, 26, 3, "#8492C8"),
        line("M94 92 V188 M162 92 V188", NIGHT, 5),
        box(44, 84, 168, 14, 6, STONE, 5),
        line("M22 150 H234 M28 150 V192 M62 150 V192 M194 150 V192 M228 150 V192", NIGHT, 6),
        ledge(190),
    )
    finish("lighthouse")

    sand, band, roof = "#F6DFC2", "#D9834E", "#E0533D"
    courses = line("M44 18 H84 M150 30 H214 M60 82 H110 M168 92 H216", darker(sand, 0.86), 5)
    entrance("belfry", sand, "#7FB069", line("M44 18 H84 M176 30 H214 M44 62 H80 M172 72 H216", darker(sand, 0.86), 5))
    save(
        "scenes/tower/belfry_middle.svg",
        (WIDTH, FLOOR),
        wall(FLOOR, sand, courses, window(66, 34, glass), window(190, 34, glass)),
        ledge(102, "#F0B27A"),
    )
    save(
        "scenes/tower/belfry_top.svg",
        (WIDTH, TOP),
        line("M128 4 V30", NIGHT, 8),
        path("M128 6 H164 L154 15 L164 24 H128 Z", GOLD, 4),
        path("M24 92 L128 22 L232 92 Z", roof, 6),
        path("M48 84 L126 32 L104 84 Z", lighter(roof, 0.3)),
        box(44, 92, 168, 98, 2, sand, 6),
        path("M66 190 V136 Q66 104 128 104 Q190 104 190 136 V190 Z", "#4A4F92", 5),
        path("M84 166 Q90 118 128 116 Q166 118 172 166 Q180 178 180 182 H76 Q76 178 84 166 Z", GOLD, 5),
        line("M98 160 Q102 132 122 126", "#FFF0B0", 7),
        box(34, 84, 188, 14, 6, band, 5),
        ledge(190, "#F0B27A"),
    )
    finish("belfry")


@drawing
def signs():
    def medal(name, rim, face):
        save(
            f"scenes/tower/{name}.svg",
            (72, 72),
            oval(36, 36, 34, NIGHT),
            oval(36, 36, 29.5, darker(rim, 0.75)),
            oval(36, 34.5, 28.5, rim),
            oval(36, 35, 21.5, darker(face)),
            oval(36, 36.5, 20.5, face),
        )

    medal("sign", GOLD, "#F5A623")
    medal("sign_locked", "#A7B2D6", "#8490BC")
    save(
        "Features/Tower/chosen.svg",
        (112, 112),
        ring(56, 56, 41, NIGHT, 15),
        ring(56, 56, 41, PALE_GOLD, 7),
    )


@drawing
def energy():
    """The energy that a battle in a tower costs."""
    save(
        "UI/Fights/torch.svg",
        (128, 128),
        path("M52 62 H76 L70 118 Q64 124 58 118 Z", WOOD, 7),
        line("M60 76 L62 108", lighter(WOOD, 0.4), 5),
        path("M40 54 Q28 26 58 6 Q56 24 70 28 Q74 18 72 12 Q98 34 88 56 Q80 72 64 72 Q48 72 40 54 Z", ORANGE, 7),
        path("M52 56 Q48 40 62 28 Q64 42 74 42 Q80 56 72 62 Q58 68 52 56 Z", PALE_GOLD),
        box(46, 64, 36, 13, 5, STEEL, 6),
    )


@drawing
def lights():
    """The lights on floors that the player has beaten. They cover the wall, centred on the floor's button."""
    halo = soft("h", (0, "#FFE99A", 0.85), (0.35, "#FFD86A", 0.4), (1, "#FFD86A", 0))
    save(
        "scenes/tower/windows.svg",
        (WIDTH, FLOOR),
        halo,
        "".join(oval(x, 60, 44, "url(#h)", height=48) + window(x, 40, PALE_GOLD) + line(f"M{x - 6} 72 V54", "#FFF8DC", 5) for x in (66, 190)),
    )
    save(
        "scenes/tower/beam.svg",
        (2000, 300),
        grad("l", (0, "#FFE99A", 0), (0.44, "#FFE99A", 0.6), (0.5, "#FFF3C0", 0.9), (0.56, "#FFE99A", 0.6), (1, "#FFE99A", 0), across=True),
        soft("h", (0, "#FFF6D0", 0.95), (0.4, "#FFE99A", 0.5), (1, "#FFE99A", 0)),
        path("M0 20 L1000 130 L2000 0 V300 L1000 170 L0 280 Z", "url(#l)"),
        oval(1000, 150, 130, "url(#h)"),
    )


@drawing
def surroundings():
    """They are transparent, so they take the colour of the sky behind them."""
    width = 2000
    save(
        "scenes/tower/shore.svg",
        (width, 460),
        path("M0 250 Q180 120 360 210 Q560 60 800 200 Q1000 130 1180 214 Q1420 40 1660 196 Q1840 130 2000 220 V460 H0 Z", NIGHT, opacity=0.22),
        path("M0 300 Q260 200 520 276 Q900 190 1240 282 Q1600 200 2000 290 V460 H0 Z", NIGHT, opacity=0.3),
        box(0, 330, width, 130, 0, "#26357E"),
        box(0, 330, width, 8, 0, WHITE, opacity=0.3),
        waves([(x, y, r) for x, y, r in ((700, 366, 18), (940, 392, 22), (1210, 372, 20), (1420, 410, 24), (1660, 380, 20), (1880, 420, 24), (120, 390, 20), (420, 424, 22))], opacity=0.4),
    )
    save(
        "scenes/tower/clouds.svg",
        (width, 900),
        "".join(
            cloud(x, y, size, shade)
            for x, y, size, shade in (
                (180, 250, 1.3, 0.2), (620, 120, 0.9, 0.25), (900, 420, 1.9, 0.2), (1260, 210, 1.2, 0.24),
                (1560, 480, 1.7, 0.2), (1840, 160, 1.1, 0.25), (300, 620, 1.8, 0.2), (1150, 700, 2.1, 0.16), (1760, 780, 1.6, 0.2),
            )
        ),
    )
    lights = ((90, 120, 6), (260, 320, 5), (430, 90, 7), (610, 240, 5), (760, 380, 6), (880, 130, 7), (1010, 300, 5), (1130, 70, 6),
              (1300, 400, 5), (1420, 240, 7), (1560, 90, 5), (1700, 340, 6), (1820, 180, 7), (1930, 420, 5), (540, 520, 5), (1210, 560, 5), (1640, 600, 5))
    save(
        "scenes/tower/stars.svg",
        (width, 700),
        path("M1132 30 A52 52 0 1 0 1190 108 A44 44 0 1 1 1132 30 Z", "#FFF0C4"),
        "".join(path(star(x, y, r, 0.35, 4), "#FFF3C8", opacity=0.85) for x, y, r in lights),
    )
