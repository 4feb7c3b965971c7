"""The pieces of the UI kit. Parts that the game colours are white. Most pieces are sliced, see kit.asset."""
from pen import *


def disc(shade, colour):
    return oval(20, 20, 19, WHITE) + oval(20, 20, 16, shade) + oval(20, 19, 15, colour)


@drawing
def kit():
    save(
        "UI/Kit/panel.svg",
        (64, 64),
        box(2, 2, 60, 60, 18, NIGHT),
        box(6, 6, 52, 52, 14, "#D9C7A0"),
        box(6, 6, 52, 48, 14, CREAM),
    )
    save(
        "UI/Kit/panel_blue.svg",
        (64, 64),
        box(2, 2, 60, 60, 18, NIGHT),
        box(6, 6, 52, 52, 14, "#27408F"),
        box(6, 6, 52, 48, 14, DEEP_BLUE),
    )
    save("UI/Kit/inset.svg", (48, 48), box(0, 0, 48, 48, 12, "#E3D3AE"), box(0, 3, 48, 45, 12, "#F0E3C4"))
    save(
        "UI/Kit/row.svg",
        (64, 64),
        box(1, 1, 62, 62, 15, "#C9B48A"),
        box(1, 1, 62, 58, 15, WHITE),
        box(4, 4, 56, 52, 12, "#FFFBF0"),
    )
    save(
        "UI/Kit/button.svg",
        (64, 64),
        box(1, 1, 62, 62, 18, "#2F2F38"),
        box(5, 5, 54, 54, 14, "#A2A2A2"),
        box(5, 5, 54, 47, 14, "#E4E4E4"),
        box(8, 8, 48, 20, 11, WHITE),
    )
    save(
        "UI/Kit/tab.svg",
        (64, 56),
        path("M4 56 V22 Q4 4 22 4 H42 Q60 4 60 22 V56 Z", WHITE),
        line("M4 56 V22 Q4 4 22 4 H42 Q60 4 60 22 V56", NIGHT, 4),
    )
    save(
        "UI/Kit/chip.svg",
        (48, 40),
        box(0, 0, 48, 40, 20, NIGHT, opacity=0.8),
        box(3, 3, 42, 34, 17, "#0F1434", opacity=0.55),
    )
    save("UI/Kit/badge.svg", (40, 40), disc("#B8261F", RED))
    save(
        "UI/Kit/badge_ready.svg",
        (40, 40),
        disc("#3E9426", "#5CCB3C"),
        path("M18.3 12 H21.7 L21.2 22.3 H18.8 Z", WHITE),
        oval(20, 26, 2, WHITE),
    )
    save("UI/Kit/bar.svg", (32, 24), box(0, 0, 32, 24, 12, NIGHT), box(3, 3, 26, 18, 9, "#0E1333"))
    save(
        "UI/Kit/fill.svg",
        (32, 16),
        box(0, 0, 32, 16, 8, "#D0D0D0"),
        box(0, 0, 32, 12, 6, "#F0F0F0"),
        box(4, 2, 24, 4, 2, WHITE),
    )
    save(
        "UI/Kit/frame.svg",
        (96, 96),
        box(1, 1, 94, 94, 20, NIGHT),
        box(5, 5, 86, 86, 16, "#C6C6C6"),
        box(5, 5, 86, 80, 16, WHITE),
        box(11, 11, 74, 74, 11, "#8C8C96"),
        box(11, 15, 74, 70, 11, "#A8A8B4"),
    )
    bowl = oval(48, 48, 36, "#6E7694"), oval(48, 50, 34.5, "#8F98BA")
    plain = oval(48, 48, 47, NIGHT), oval(48, 48, 43, "#C6C6C6"), oval(48, 46, 42, WHITE)
    save("UI/Kit/disc.svg", (96, 96), *plain, *bowl)

    # A character's disc from the second evolution on: the rim becomes richer with each level.
    def studs(count, radius):
        places = (point(48, 48, 39.5, (i + 0.5) * 360 / count).split() for i in range(count))
        return "".join(oval(x, y, radius, WHITE, 3.5) for x, y in places)

    def rim(lines):
        return path(lines, WHITE, 8) + path(lines, "#C6C6C6") + oval(48, 47, 39, WHITE)

    def petals(count):
        corners = [point(48, 48, 37, (i + 0.5) * 360 / count) for i in range(count)]
        return f"M{corners[-1]} " + " ".join(f"A17 17 0 0 1 {corner}" for corner in corners) + " Z"

    save("UI/Kit/disc_2.svg", (96, 96), *plain, *bowl, studs(4, 6))
    save("UI/Kit/disc_3.svg", (96, 96), rim(petals(8)), *bowl)
    save("UI/Kit/disc_4.svg", (96, 96), rim(star(48, 48, 44, 0.86, 12)), *bowl)
    save("UI/Kit/disc_5.svg", (96, 96), rim(star(48, 48, 44, 0.84, 12)), *bowl, studs(12, 4))
    for name, front, light, ends in (
        ("ribbon", "#E98A1F", "#FFB23A", "#A9541A"),
        ("ribbon_lost", "#66709C", "#8791BA", "#454E78"),
    ):
        save(
            f"UI/Kit/{name}.svg",
            (160, 72),
            path("M4 20 H40 V64 H4 L18 42 Z", ends, 5),
            path("M156 20 H120 V64 H156 L142 42 Z", ends, 5),
            box(22, 4, 116, 52, 12, front, 5),
            box(25, 7, 110, 22, 9, light),
        )
    for n, c, d in (("star", "#FFC933", "#FFE58A"), ("star_off", "#59618C", "#6C75A3")):
        save(f"UI/Kit/{n}.svg", (40, 40), path(star(20, 21.5, 16, 0.52), c, 5), path(star(19, 20, 8, 0.5), d))
    save(
        "UI/Kit/shadow.svg",
        (128, 40),
        oval(64, 20, 62, "#0A0F2A", height=18, opacity=0.16),
        oval(64, 20, 52, "#0A0F2A", height=14, opacity=0.22),
    )
    save(
        "UI/Kit/glow.svg",
        (128, 128),
        soft("g", (0, WHITE, 0.8), (0.4, WHITE, 0.45), (1, WHITE, 0)),
        box(0, 0, 128, 128, 0, "url(#g)"),
    )
    save("UI/Kit/touch.svg", (96, 96), oval(48, 48, 40, WHITE, opacity=0.25), ring(48, 48, 40, WHITE, 8))
    save("UI/Kit/sticker.svg", (72, 40), path("M4 4 H68 L58 20 L68 36 H4 Z", WHITE, 5))
    save(
        "UI/Kit/rays.svg",
        (512, 512),
        soft("g", (0, WHITE, 0.9), (0.35, WHITE, 0.5), (1, WHITE, 0)),
        rays(256, 256, 256, 12, "url(#g)"),
    )
    save(
        "UI/Kit/feast.svg",
        (1280, 720),
        soft("g", (0, "#7C6BEE", 1), (0.5, "#4A49C4", 1), (1, "#26307F", 1), radius=64),
        box(0, 0, 1280, 720, 0, "url(#g)"),
        rays(640, 330, 900, 14, WHITE, 0.05),
    )


@drawing
def battle():
    save(
        "UI/Kit/slot.svg",
        (64, 64),
        box(1, 1, 62, 62, 17, NIGHT, opacity=0.55),
        box(4.5, 4.5, 55, 55, 13.5, "none", 3, opacity=0.55, edge_colour="#B9CBFF"),
    )
    save(
        "UI/Kit/tile.svg",
        (48, 48),
        box(1, 1, 46, 46, 13, NIGHT),
        box(5, 5, 38, 38, 9, "#BDBDBD"),
        box(5, 5, 38, 34, 9, WHITE),
    )
    save("UI/Kit/cooldown.svg", (96, 96), oval(48, 50, 34.5, "#0E1333", opacity=0.72))
    save(
        "UI/Kit/podium.svg",
        (320, 112),
        oval(160, 62, 156, NIGHT, height=48),
        oval(160, 60, 151, "#9C9CA8", height=43),
        oval(160, 50, 154, NIGHT, height=46),
        oval(160, 49, 149, "#E2E2E8", height=41.5),
        oval(160, 47, 124, WHITE, height=33),
    )
    save(
        "UI/Kit/target.svg",
        (192, 80),
        oval(96, 40, 84, WHITE, height=30, opacity=0.22),
        "".join(
            ring(96, 40, r, c, w, height=r * 0.36) for r, c, w in ((84, NIGHT, 15), (84, WHITE, 8), (66, WHITE, 3))
        ),
    )

    def spot(i, a, b):
        return (i * a * 37 + i * i * b) % 1000 / 1000

    save(
        "UI/Kit/confetti.svg",
        (1280, 720),
        "".join(
            group(
                f"translate({12 + spot(i, 7, 13) * 1256:.0f} {12 + spot(i, 11, 29) ** 1.5 * 600:.0f}) rotate({i * 47 % 180})",
                box(-8, -5, 16, 10, 3, (RED, "#FFC933", BLUE, "#5CCB3C", "#B16CFF", "#FF8A3C")[i % 6], 2.5),
            )
            for i in range(1, 90)
        ),
    )
    for name, a, b, c in (
        ("star_big", GOLD, PALE_GOLD, "#E8941A"),
        ("star_big_promoted", "#A558FF", "#D6B0FF", "#8A45D8"),
        ("star_big_off", "#3E4676", "#4B5488", "#343B66"),
    ):
        save(
            f"UI/Kit/{name}.svg",
            (160, 160),
            path(star(80, 90, 66, 0.54), darker(c, 0.9), 14),
            path(star(80, 84, 66, 0.54), a, 9),
            path(star(80, 84, 44, 0.54), b),
            path(star(80, 88, 30, 0.54), a),
        )


@drawing
def signs():
    save("UI/Kit/dot.svg", (32, 32), oval(16, 16, 13, WHITE, 4))
    save("UI/Kit/outline.svg", (64, 64), box(3, 3, 58, 58, 15, "none", 6, edge_colour=WHITE))
    save(
        "UI/Kit/tail.svg",
        (48, 48),
        path("M6 0 H42 V10 Q32 32 8 42 Q14 28 6 10 Z", WHITE),
        line("M4 10 Q14 28 8 42 Q34 32 44 10", NIGHT, 4),
    )
    save(
        "UI/Kit/shade.svg",
        (32, 72),
        grad("d", (0, NIGHT, 0), (1, NIGHT, 0.85)),
        box(0, 0, 32, 72, 0, "url(#d)"),
    )

    save(
        "UI/Kit/medal.svg",
        (64, 64),
        oval(32, 32, 30, NIGHT),
        oval(32, 32, 26, "#B4B4B4"),
        oval(32, 30.5, 25, WHITE),
        oval(32, 31, 19, "#C9C9C9"),
        oval(32, 32.5, 18, "#DFDFDF"),
    )
    save("UI/Kit/level.svg", (40, 40), disc("#1B2F7A", "#3158C8"))
    save(
        "UI/Kit/switch.svg",
        (72, 40),
        box(0, 0, 72, 40, 20, NIGHT),
        box(4, 4, 64, 32, 16, "#B9BCC8"),
        box(4, 8, 64, 28, 14, "#DADCE4"),
    )
    save(
        "UI/Kit/arrow.svg",
        (128, 112),
        path("M10 38 H58 V10 L118 56 L58 102 V74 H10 Z", NIGHT, 16),
        path("M10 38 H58 V10 L118 56 L58 102 V74 H10 Z", "#FF9F1C"),
        path("M10 38 H58 V10 L118 56 H10 Z", "#FFD02E"),
        line("M18 48 H66 V30", "#FFF3B8", 7),
    )


@drawing
def wheel():
    """The wheel's wedges rotate about their lower end and are 36 degrees wide."""
    arc = f"L{point(80, 254, 250, -108)} A250 250 0 0 1 {point(80, 254, 250, -72)} Z"
    save(
        "Features/Gacha/slice.svg",
        (160, 256),
        path("M80 254 " + arc, WHITE, 4),
        line(f"M{point(80, 254, 238, -106)} A238 238 0 0 1 {point(80, 254, 238, -74)}", "#D8D8E0", 8),
    )
    bulbs = "".join(
        oval(*point(300, 300, 269, 18 * i + 9).split(), 9, WHITE if i % 2 else PALE_GOLD, 4) for i in range(20)
    )

    def hoop(radius, colour, width):
        return ring(300, 300, radius, colour, width)

    save(
        "Features/Gacha/rim.svg",
        (600, 600),
        hoop(268, NIGHT, 52),
        hoop(268, "#E98A1F", 40),
        hoop(271, GOLD, 34),
        hoop(281, PALE_GOLD, 5),
        bulbs,
    )
    save(
        "Features/Gacha/hub.svg",
        (128, 128),
        oval(64, 64, 58, NIGHT),
        oval(64, 66, 51, "#E98A1F"),
        oval(64, 62, 50, GOLD),
        oval(64, 63, 38, RED, 6),
        path(star(64, 64, 24, 0.5), WHITE),
    )
    save(
        "Features/Gacha/pointer.svg",
        (96, 112),
        path("M48 106 L14 48 Q4 8 48 8 Q92 8 82 48 Z", RED, 8),
        line("M24 42 Q22 20 44 18", "#FF9A8C", 7),
        oval(48, 44, 13, WHITE, 5),
    )
