"""The game of hidden gifts: its room, the table, the backs of the cards, and the pictures on cards without a gift."""
from pen import *

FOLDER = "Features/GiftGrab/"
FETCHED = "UI/GiftGrab/"  # the server may replace these pictures


def parcel(colour, ribbon, scale=1, to="64 64"):
    """A wrapped gift in the size of an icon."""
    return sized(
        scale,
        box(20, 54, 88, 62, 10, colour, 7),
        box(12, 36, 104, 28, 8, lighter(colour, 0.2), 7),
        box(54, 40, 20, 74, 0, ribbon),
        path("M64 36 Q34 34 32 18 Q38 4 54 12 Q62 20 64 36 Q66 20 74 12 Q90 4 96 18 Q94 34 64 36 Z", ribbon, 7),
        to=to,
    )


@drawing
def room():
    lamps = "".join(
        line(f"M{x} 0 V{long}", NIGHT, 5) + path(f"M{x - 46} {long + 34} Q{x} {long - 30} {x + 46} {long + 34} Z", GOLD, 6)
        + path(f"M{x - 40} {long + 40} H{x + 40} L{x + 150} 560 H{x - 150} Z", "url(#light)")
        for x, long in ((330, 96), (950, 96))
    )
    stripes = "".join(box(x, 0, 64, 560, 0, "#4B2E93", opacity=0.5) for x in range(0, 1280, 128))
    save(
        FOLDER + "room.svg",
        (1280, 720),
        grad("wall", (0, "#3A2380"), (1, "#7B4FD0")),
        grad("light", (0, PALE_GOLD, 0.4), (1, PALE_GOLD, 0)),
        box(0, 0, 1280, 720, 0, "url(#wall)"),
        stripes,
        box(0, 540, 1280, 180, 0, "#2A1A5E"),
        box(0, 532, 1280, 14, 0, GOLD),
        lamps,
        parcel(RED, GOLD, 1.1, "90 500") + parcel(GREEN, WHITE, 0.8, "190 516"),
        parcel(BLUE, PALE_GOLD, 1.1, "1190 500") + parcel(ORANGE, RED, 0.8, "1090 516"),
    )


@drawing
def table():
    """The cloth is white, because the game colours it."""
    save(FOLDER + "shade.svg", (1180, 140), soft("s", (0, WHITE, 0.7), (1, WHITE, 0)), oval(590, 70, 590, "url(#s)", height=70))
    save(
        FOLDER + "table.svg",
        (1120, 400),
        path("M20 190 V240 Q30 396 560 396 Q1090 396 1100 240 V190 Z", LEATHER, 8),
        oval(560, 196, 540, WOOD, 8, 188),
        oval(560, 192, 512, darker(WOOD), 0, 168),
    )
    save(
        FOLDER + "cloth.svg",
        (1000, 328),
        soft("c", (0, WHITE), (1, "#C4CCDD")),
        oval(500, 164, 496, "url(#c)", 0, 160),
        ring(500, 164, 460, WHITE, 4, 138, 0.5),
    )


@drawing
def cards():
    for name, colour, mark in (
        ("normal", BLUE, parcel(RED, GOLD, 0.74, "88 118")),
        ("jackpot", VIOLET, path(star(88, 118, 54), GOLD, 6)),
        ("super", ORANGE, rays(88, 118, 70, 14, WHITE, 0.5) + path(star(88, 118, 58), RED, 6) + path(star(88, 118, 30), PALE_GOLD)),
    ):
        save(
            (FOLDER if name == "normal" else FETCHED) + f"card_{name}.svg",
            (176, 236),
            box(3, 3, 170, 230, 22, CREAM, 6),
            box(14, 14, 148, 208, 14, colour),
            box(14, 14, 148, 70, 14, lighter(colour, 0.18)),
            ring(88, 118, 62, lighter(colour, 0.45), 4, opacity=0.7),
            "".join(path(star(x, y, 11), lighter(colour, 0.5)) for x in (32, 144) for y in (36, 200)),
            mark,
        )


@drawing
def bust():
    """A parcel that has exploded."""
    save(
        FOLDER + "bust.svg",
        (128, 128),
        path(star(64, 60, 55, 0.66, 11), ORANGE, 6),
        path(star(64, 60, 35, 0.66, 11), PALE_GOLD),
        path("M26 78 L44 70 L54 82 L66 68 L78 82 L88 70 L102 78 V112 Q102 120 94 120 H34 Q26 120 26 112 Z", RED, 7),
        oval(50, 100, 6, NIGHT) + oval(78, 100, 6, NIGHT) + line("M54 112 Q64 104 74 112", NIGHT, 5),
    )


@drawing
def invitations():
    save(
        FETCHED + "cover.svg",
        (624, 352),
        soft("g", (0, "#A070F0"), (1, "#4B2E93"), radius=70),
        box(0, 0, 624, 352, 0, "url(#g)"),
        rays(312, 190, 420, 16, WHITE, 0.14),
        parcel(BLUE, PALE_GOLD, 1.5, "150 226") + parcel(GREEN, WHITE, 1.5, "474 226") + parcel(RED, GOLD, 2.1, "312 190"),
    )
    save(
        FETCHED + "invitation.svg",
        (360, 440),
        soft("g", (0, "#A070F0"), (1, "#4B2E93"), radius=70),
        box(0, 0, 360, 440, 0, "url(#g)"),
        rays(180, 190, 360, 16, WHITE, 0.14),
    )
    save(
        FETCHED + "parcels.svg",
        (360, 200),
        parcel(BLUE, PALE_GOLD, 1, "80 120") + parcel(GREEN, WHITE, 1, "280 120") + parcel(RED, GOLD, 1.3, "180 110"),
    )
