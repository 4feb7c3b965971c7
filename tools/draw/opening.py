"""The story before the tutorial: the town by the sea, by day and in the night when the crates were stolen."""
import re

from pen import *
from places import castle, house, lighthouse, longship, tree, waves
from splash import hero

SIZE = (1800, 960)  # large enough for all screens; the middle 1280x720 are always visible
QUAY = 624  # upper edge of the planks


def at_night(*parts):
    """Changes the colours to moonlight, except for the yellow of lit windows."""

    def shade(colour):
        if colour[0] == PALE_GOLD:
            return PALE_GOLD
        red, green, blue = (int(colour[0][i : i + 2], 16) for i in (1, 3, 5))
        return f"#{int(red * 0.34 + 12):02X}{int(green * 0.37 + 14):02X}{int(blue * 0.52 + 44):02X}"

    return re.sub("#[0-9A-F]{6}", shade, "".join(parts))


def crate(x, y, scale=1, turn=0):
    """y is the lower edge."""
    return group(
        f"translate({x} {y}) scale({scale}) rotate({turn})",
        box(-46, -80, 92, 80, 7, WOOD, 7),
        box(-33, -67, 66, 54, 3, lighter(WOOD, 0.3), 4),
        line("M-30 -16 L30 -64", darker(WOOD), 11),
        path(star(0, -40, 17), GOLD, 4),
    )


def land():
    """The castle on its hill, and the town between it and the water."""
    roofs = (
        (1090, 476, 0.5, VIOLET), (1210, 462, 0.5, RED), (1452, 470, 0.52, BLUE), (1576, 486, 0.55, RED), (1700, 500, 0.58, VIOLET), (1830, 514, 0.6, BLUE),
        (1040, 552, 0.66, BLUE), (1166, 540, 0.68, ORANGE), (1420, 548, 0.72, VIOLET), (1568, 566, 0.76, ORANGE), (1720, 584, 0.8, RED),
        (1100, 622, 0.86, RED), (1470, 624, 0.9, RED), (1640, 630, 0.94, BLUE), (1824, 636, 0.98, ORANGE),
    )  # fmt: skip
    way = "M1292 350 H1340 Q1336 392 1362 420 Q1392 456 1340 496 Q1290 540 1330 590 L1350 660 H1220 Q1196 560 1262 500 Q1314 456 1296 420 Q1280 390 1292 350 Z"
    return (
        path("M1060 430 Q1130 330 1240 328 H1400 Q1500 330 1570 390 Q1680 420 1900 400 V640 H1060 Z", "#6CC05E"),
        *(tree(x, y, size, "#4FAF4A") for x, y, size in ((1128, 400, 0.46), (1172, 378, 0.56), (1478, 380, 0.6), (1532, 404, 0.5))),
        castle("translate(1316,354) scale(.54)"),
        path("M860 480 Q1010 452 1110 404 Q1200 352 1316 350 Q1450 352 1540 420 Q1660 450 1900 440 V700 H780 Q800 520 860 480 Z", "#86D164"),
        path("M860 482 Q930 470 990 500 Q1060 560 1030 640 H740 Q770 520 860 482 Z", "#F6E0A6"),
        path(way, "#F1D9A0"),
        *(tree(x, y, size) for x, y, size in ((986, 506, 0.5), (1384, 470, 0.46), (1640, 480, 0.5))),
        *(house(x, y, size, "#FFE9C2", roof) for x, y, size, roof in roofs),
    )  # fmt: skip


def quay():
    planks = (f"M{900 + (x - 900) * 0.8:.0f} {QUAY + 18} L{900 + (x - 900) * 1.7:.0f} 960" for x in range(-300, 2200, 120))
    nails = ((210, 668), (496, 658), (700, 740), (1010, 668), (1280, 740), (1590, 668), (860, 800), (430, 860), (1500, 880))
    return (
        box(-20, QUAY, 1840, 400, 0, "#D9A266", 7),
        box(0, QUAY + 4, 1800, 13, 0, "#F0C48C"),
        line(" ".join(planks), "#B47C44", 6),
        "".join(oval(x, y, 5, "#8F5C2E") for x, y in nails),
    )


def scene(sky, *above, light):
    """`light` is the colour of the reflection of the sun or the moon on the water."""
    rows = ((428, 60), (444, 38), (462, 74), (482, 48), (506, 92), (532, 60), (562, 110), (594, 74))
    return (
        grad("s", *sky),
        grad("w", (0, "#8FDDF6"), (0.25, "#3FA9E8"), (1, "#1E7CCB")),
        box(0, 0, 1800, 430, 0, "url(#s)"),
        *above,
        path("M0 424 L150 330 L270 400 L420 300 L600 410 L720 352 L880 424 Z", "#9CCBEF"),
        box(0, 418, 1800, 542, 0, "url(#w)"),
        "".join(line(f"M{700 - w + y % 3 * 12} {y} H{700 + w - y % 5 * 9}", light, 7, 0.55) for y, w in rows),
        path("M0 436 Q120 380 262 400 Q360 410 420 446 Q200 470 0 462 Z", "#7CCB6A"),
        path("M0 462 Q200 470 420 446 Q450 452 440 460 Q220 488 0 480 Z", "#F6E0A6"),
        lighthouse(330, 414, 0.9),
        tree(96, 424, 0.6, "#5DBB50"),
        group("translate(-60 0)", *land()),
    )


def part(name, size, *parts):
    save(f"Features/Tutorial/{name}.svg", size, *parts)


@drawing
def town():
    morning = (
        soft("l", (0, "#FFF6C8", 1), (0.2, "#FFF0B0", 0.8), (1, "#FFF0B0", 0)),
        rays(700, 330, 1900, 18, WHITE, 0.12),
        oval(700, 330, 330, "url(#l)"),
        oval(700, 330, 46, "#FFF9DC"),
    )
    part("day", SIZE, *scene(((0, "#2F8FE6"), (0.75, "#A8E2FB"), (1, "#FFF3D0")), *morning, light="#FFF6C8"))
    stars = ((x * 173 % 1800, 20 + x * 97 % 300, 2 + x % 3, 0.4 + x % 4 * 0.2) for x in range(60))
    evening = (
        soft("l", (0, PALE_GOLD, 0.6), (1, PALE_GOLD, 0)),
        "".join(oval(x, y, size, PALE_GOLD, opacity=light) for x, y, size, light in stars),
        oval(700, 230, 190, "url(#l)"),
    )
    craters = "".join(oval(x, y, size, "#F0DC9C") for x, y, size in ((682, 214, 11), (716, 246, 15), (722, 208, 7)))
    windows = "".join(box(x, y, 9, 17, 4, PALE_GOLD) for x, y in ((1168, 268), (1335, 268), (1251, 244)))
    night = at_night(*scene(((0, "#10226A"), (1, "#7A7AE0")), *evening, light=PALE_GOLD))
    part("night", SIZE, night, oval(700, 230, 56, "#FFF3C4"), craters, windows)


@drawing
def harbour():
    """The moving objects in front of the town."""
    part("quay", (1800, 344), group(f"translate(0 {4 - QUAY})", *quay()))
    part("crates", (240, 230), crate(60, 206, 1.1), crate(172, 218, 1.1), crate(116, 120, 1.1, 4))
    part("ship", (380, 300), group("translate(10 6)", longship()))
    skull = picture("skull", 180, 92, 104)
    part("thieves_ship", (380, 300), group("translate(10 6)", longship(skull, sail="#4A3C7C", stripe="#5D4E96")))
    part("waves", (640, 150), waves([(x + y % 3 * 50, y, 13) for y in range(20, 150, 32) for x in range(10, 480, 150)]))
    part("gull", (64, 28), line("M4 20 Q18 2 32 18 Q46 2 60 20", WHITE, 6))
    light = grad("b", (0, "#FFF3C4", 0.75), (1, "#FFF3C4", 0), across=True)
    part("beam", (620, 180), light, path("M0 84 L620 0 V180 L0 96 Z", "url(#b)"))


@drawing
def people():
    """Each person stands in the middle of the picture, 12 above its lower edge."""
    poses = {
        "chief": {"arm": 16, "reach": 64},
        "wall": {"arm": 0},
        "mend": {"arm": 20},
        "shade": {"arm": 30, "reach": 20, "side": -1},
    }
    loot = {"load": crate(2, -12, 0.76), "side": -1}
    for name in ("chief", "wall", "mend", "shade", "jester", "magpie", "fang"):
        part(name, (300, 300), hero(name, 150, 288, 1, **poses.get(name, loot)))

