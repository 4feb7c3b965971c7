"""The loading picture: the heroes at sunrise."""
from characters import CAST, LARGE, SKIN, body, head, weapon
from pen import *
from places import cloud


def hero(name, x, y, size, arm=38, reach=0, side=1, load=""):
    """`arm` is the direction of the weapon, where 0 is up, and `reach` is how high the hero holds it. With `side` -1
    the hero looks to the left. `load` is something 90 wide that the hero carries instead of the weapon."""
    _, skin, hair, colour, cloth, kind, is_angry = CAST[name]
    size *= LARGE.get(name, 1)

    def foot(left, down):
        return group(f"translate({left} {down})", path("M6 26 Q4 6 24 6 Q48 8 50 26 Z", darker(cloth, 0.6), 6))

    def hand(left, down):
        shade = line(f"M{left - 8} {down + 6} q8 6 16 2", darker(SKIN[skin], 0.82), 4)
        return oval(left, down, 14, SKIN[skin], 6) + shade

    out, up = 60 + reach * 0.2, -56 - reach
    grip = "translate(-50 -80)" if kind in ("bow", "shield") else "translate(-45 -110) scale(.9)"
    held = group(f"translate({out} {up}) rotate({arm})", group(grip, weapon(kind)))
    if load:
        before = (load, hand(-48, -50), hand(52, -50))
    else:
        before = (hand(-50, -60), *((hand(out, up), held) if kind == "shield" else (held, hand(out, up))))
    return group(
        f"translate({x} {y}) scale({size * side} {size})",
        oval(2, 0, 66, NIGHT, height=15, opacity=0.3),
        foot(-50, -32),
        foot(-2, -29),
        group("translate(-46 -104)", body(cloth)),
        group("translate(-90 -212)", head(skin, hair, colour, is_angry)),
        *before,
    )


def castle(x, y, scale, wall, roof):
    return group(
        f"translate({x} {y}) scale({scale})",
        box(-150, -150, 300, 170, 4, wall),
        box(-190, -220, 70, 240, 4, lighter(wall, 0.12)),
        box(120, -220, 70, 240, 4, lighter(wall, 0.12)),
        box(-50, -250, 100, 150, 4, lighter(wall, 0.2)),
        path("M-200 -216 L-155 -300 L-110 -216 Z M110 -216 L155 -300 L200 -216 Z M-64 -246 L0 -350 L64 -246 Z", roof),
        "".join(box(left, top, 16, 28, 8, PALE_GOLD) for left, top in ((-163, -170), (147, -170), (-8, -210))),
        line("M0 -346 V-390", roof, 5),
        path("M0 -392 L44 -378 L0 -364", RED),
    )


@drawing
def splash():
    """Covers every screen: wide ones show more at the sides, narrow ones more at the top and bottom. Texts are at the
    bottom. Drawing it delays the start of the game, so it contains no large shapes that others cover."""
    sky = ((0, "#2C3E9C"), (0.3, "#7A5CCB"), (0.5, "#FF9A6A"), (0.6, "#FFD98A"), (1, "#FFD98A"))
    backdrop("Features/Start/sunrise.png", 480, *sky)
    save(
        "Features/Start/loading.svg",
        (1600, 960),
        grad("g", (0, "#5DB04E"), (0.3, "#3B8F52"), (0.75, "#1B3A5E"), (1, "#1B2A56")),
        soft("l", (0, "#FFF3C0", 1), (0.3, "#FFE08A", 0.75), (1, "#FFE08A", 0)),
        rays(800, 420, 1100, 16, "#FFE9A8", 0.16),
        oval(800, 400, 430, "url(#l)"),
        cloud(250, 250, 1.3, 0.35),
        cloud(1330, 210, 1.5, 0.35),
        cloud(560, 150, 0.8, 0.25),
        cloud(1060, 130, 0.7, 0.25),
        path("M0 520 L180 330 L330 460 L520 300 L700 500 L930 350 L1120 490 L1300 320 L1600 520 V620 H0 Z", "#9A6BB8"),
        path("M0 550 Q260 440 520 540 Q800 460 1100 540 Q1360 450 1600 550 V620 H0 Z", "#6C5AA8"),
        castle(330, 520, 0.72, "#7C68BC", "#4A3F96"),
        castle(1300, 510, 0.5, "#7C68BC", "#4A3F96"),
        path("M0 600 Q400 510 800 520 Q1200 510 1600 600 V960 H0 Z", "url(#g)"),
        *(hero(*who) for who in HEROES),
    )
    save(
        "Features/Start/bomb.svg",
        (128, 128),
        line("M76 34 Q84 14 104 20", NIGHT, 15),
        line("M76 34 Q84 14 104 20", "#F1CE94", 5),
        oval(60, 76, 44, "#3D4A86", 7),
        path("M24 88 Q40 112 70 108 Q92 104 98 84 Q96 116 60 117 Q28 114 24 88 Z", "#2A3260"),
        turned(24, box(50, 22, 32, 20, 5, STEEL, 6)),
        line("M34 66 Q38 48 54 44", "#9FB0E8", 8),
        path(star(62, 80, 17), GOLD),
    )
    save(
        "Features/Start/spark.svg",
        (96, 96),
        path(star(48, 48, 44, 0.42, 8), "#FF9F1C", 4),
        path(star(48, 48, 30, 0.45, 8, turn=-70), "#FFE27A"),
        oval(48, 48, 9, WHITE),
    )


# The characters, from the back to the front.
HEROES = (
    ("totem", 284, 624, 1.1, 24, 0, -1),
    ("wall", 1306, 624, 1.15, 0),
    ("frost", 440, 592, 1.2, 12, 0, -1),
    ("thorn", 1162, 592, 1.2, 8),
    ("ember", 604, 652, 1.45, 4, 66, -1),
    ("storm", 998, 652, 1.45, 4, 70),
    ("chief", 800, 680, 1.7, 16, 64),
)
