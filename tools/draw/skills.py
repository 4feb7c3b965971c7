"""The icons of skills: a motif in the colours of the character who has the skill."""
from icons import blade, bolt, burst, fist, flake, flame, guard, heart, plus, skull, wing
from pen import *


def anger(colour, light):
    return (
        oval(64, 70, 46, RED, 7)
        + line("M34 54 L56 66 M94 54 L72 66", NIGHT, 10)
        + oval(50, 74, 6, NIGHT)
        + oval(78, 74, 6, NIGHT)
        + line("M46 100 Q64 84 82 100", NIGHT, 8)
        + line("M40 22 Q34 12 42 4 M64 18 Q58 8 66 0 M88 22 Q82 12 90 4", light, 8)
    )


def arch(colour, light):
    return (
        path("M10 112 V60 Q16 14 64 14 Q112 14 118 60 V112 H90 V68 Q86 44 64 44 Q42 44 38 68 V112 Z", colour, 7)
        + path("M50 10 H78 L72 52 H56 Z", light, 7)
        + line("M14 82 H36 M92 82 H114", NIGHT, 5)
    )


def around(colour, light):  # a circular motion
    return stroke("M104 64 A40 40 0 1 1 84 29", colour, 16) + path("M70 6 L112 26 L78 54 Z", light, 7)


def balls(colour, light):
    ways = line("M26 84 Q30 22 64 20 Q100 22 102 84", light, 5)
    return ways + oval(24, 90, 20, colour, 7) + oval(64, 24, 20, light, 7) + oval(104, 90, 20, RED, 7)


def banana(colour, light):
    return (
        path("M56 16 Q46 52 12 76 Q8 94 30 98 Q50 96 60 82 Q66 108 92 114 Q116 112 116 96 Q82 74 74 16 Z", "#FFD02E", 7)
        + path("M62 20 Q62 54 60 78 Q72 56 68 20 Z", "#FFF0A0")
        + box(54, 6, 22, 14, 4, BROWN, 6)
    )


def bandage(colour, light):
    return turned(
        -40, box(2, 40, 124, 48, 24, colour, 7), box(40, 40, 48, 48, 2, light, 5), plus(64, 64, 12, WHITE, 8)
    )


def banner(colour, light):
    return (
        stroke("M24 10 V118", WOOD, 8)
        + path("M26 14 H114 L94 42 L114 70 H26 Z", colour, 7)
        + path(star(58, 43, 18), light)
    )


def bear(colour, light):
    ears = "".join(oval(x, 30, 20, colour, 7) + oval(x, 32, 9, light) for x in (26, 102))
    face = oval(64, 68, 50, colour, 7, height=46) + oval(64, 86, 24, light, 5, height=18)
    return ears + face + oval(44, 60, 6, NIGHT) + oval(84, 60, 6, NIGHT) + oval(64, 78, 9, NIGHT, height=6)


def bell(colour, light):
    return (
        oval(64, 104, 14, WOOD, 7)
        + path("M14 98 Q28 86 28 58 Q30 18 64 18 Q98 18 100 58 Q100 86 114 98 Z", colour, 7)
        + line("M42 62 Q42 36 60 32", light, 8)
        + oval(64, 14, 9, light, 6)
    )


def big_star(colour, light):
    return path(star(64, 68, 58, 0.52), colour, 7) + path(star(62, 64, 30), light)


def bite(colour, light):
    teeth = "M14 24 H114 V52 L100 34 L88 60 L76 34 L64 62 L52 34 L40 60 L28 34 L14 52 Z"
    return path(teeth, WHITE, 7) + turned(180, path(teeth, light, 7))


def book(colour, light):
    return (
        path("M64 28 Q38 10 10 20 V104 Q38 94 64 112 Q90 94 118 104 V20 Q90 10 64 28 Z", colour, 7)
        + path("M58 34 Q38 22 20 28 V92 Q40 86 58 98 Z M70 34 Q90 22 108 28 V92 Q88 86 70 98 Z", PAPER)
        + line("M28 46 L50 52 M28 62 L50 68 M100 46 L78 52 M100 62 L78 68", light, 6)
    )


def boot(colour, light):
    return (
        path("M34 10 H78 V64 Q118 70 120 100 V112 H30 Z", colour, 7)
        + box(28, 8, 56, 20, 6, light, 7)
        + line("M30 104 H118", NIGHT, 7)
        + line("M44 44 V84", light, 6)
    )


def bubbles(colour, light):
    places = ((46, 74, 36), (94, 40, 26), (100, 100, 18), (40, 20, 13))
    return "".join(oval(x, y, r, colour, 7) + oval(x - r * 0.3, y - r * 0.35, r * 0.25, WHITE) for x, y, r in places)


def bulb(colour, light):
    return (
        path("M64 8 Q106 10 106 50 Q104 70 86 86 V96 H42 V86 Q24 70 22 50 Q22 10 64 8 Z", light, 7)
        + line("M50 92 L46 56 L64 68 L82 56 L78 92", colour, 6)
        + box(44, 92, 40, 26, 8, STEEL, 7)
    )


def cactus(colour, light):
    arms = "M24 40 V64 Q24 78 40 78 H60 M104 28 V56 Q104 68 90 68 H66"
    return (
        line(arms, NIGHT, 34)
        + line(arms, colour, 20)
        + box(46, 10, 36, 106, 18, colour, 7)
        + line("M58 30 V38 M70 48 V56 M58 66 V74 M70 84 V92 M24 46 V50 M104 36 V40", light, 6)
    )


def campfire(colour, light):
    logs = "M14 104 L100 82 M28 82 L114 104"
    return line(logs, NIGHT, 26) + line(logs, WOOD, 13) + sized(0.7, flame(colour, light, "#FFF0A0"), to="64 50")


def cards(colour, light):
    def card(degrees, back):
        return group(f"rotate({degrees} 64 118)", box(42, 20, 44, 70, 8, back, 7))

    return card(-28, colour) + card(28, colour) + card(0, WHITE) + sized(0.22, heart(colour, light), to="64 55")


def claws(colour, light):
    marks = (f"M{x} 6 Q{x + 30} 60 {x - 16} 122 Q{x - 6} 60 {x} 6 Z" for x in (30, 66, 102))
    return "".join(path(mark, light, 7) for mark in marks)


def clock(colour, light):
    return (
        oval(64, 64, 54, colour, 7)
        + oval(64, 64, 38, WHITE, 5)
        + line("M64 40 V64 L82 74", NIGHT, 8)
        + line("M64 12 V20 M64 108 V116 M12 64 H20 M108 64 H116", light, 7)
    )


def cloud(colour, light):
    return path(
        "M28 84 Q4 82 6 58 Q12 38 34 42 Q40 12 70 14 Q98 16 100 42 Q124 44 122 66 Q118 84 98 84 Z", colour, 7
    ) + line("M40 56 Q46 30 66 28", light, 7)


def clover(colour, light):
    one = path("M64 62 Q24 44 40 18 Q54 4 64 22 Q74 4 88 18 Q104 44 64 62 Z", GREEN, 6)
    leaves = "".join(turned(a, one) for a in (0, 90, 180, 270))
    return stroke("M66 66 Q82 96 100 116", GREEN, 6) + leaves + oval(64, 64, 7, light)


def club(colour, light):
    return turned(
        42,
        path("M54 122 L38 40 Q34 4 64 4 Q94 4 90 40 L74 122 Z", WOOD, 7),
        line("M38 30 L22 24 M90 30 L106 24 M42 56 L28 56 M86 56 L100 56", NIGHT, 7),
        line("M54 24 Q50 50 58 84", light, 6),
    )


def cog(colour, light):
    teeth = "".join(turned(a, box(51, 4, 26, 26, 6, colour, 7)) for a in range(0, 360, 45))
    return teeth + oval(64, 64, 42, colour, 7) + oval(64, 64, 20, light, 7)


def coin(colour, light):
    return oval(64, 64, 50, colour, 7) + oval(64, 64, 36, light) + path(star(64, 66, 24), colour)


def crowd(colour, light):
    person = oval(64, 40, 20, light, 7) + path("M26 112 Q26 66 64 66 Q102 66 102 112 Z", colour, 7)
    return sized(0.72, person, to="40 58") + sized(0.72, person, to="88 58") + sized(0.84, person, to="64 74")


def cube(colour, light):
    return (
        path("M64 6 L116 34 V92 L64 122 L12 92 V34 Z", light, 7)
        + path("M64 62 L112 36 V90 L64 118 Z", colour)
        + path("M64 62 L16 36 V90 L64 118 Z", lighter(colour, 0.3))
        + line("M16 36 L64 62 L112 36 M64 62 V116", NIGHT, 5)
        + line("M28 60 V80 M92 84 L100 64", WHITE, 6)
    )


def custard(colour, light):
    return (
        path("M18 72 H110 L96 112 H32 Z", "#D99A4A", 7)
        + path("M8 70 Q10 44 40 44 Q34 14 66 12 Q96 16 90 44 Q118 44 120 70 Q92 86 64 74 Q36 86 8 70 Z", PAPER, 7)
        + oval(64, 18, 11, RED, 6)
        + line("M40 86 L44 104 M64 86 V104 M88 86 L84 104", BROWN, 5)
    )


def dagger(colour, light):
    return turned(
        42,
        path("M48 78 V34 L64 2 L80 34 V78 Z", BLADE, 7),
        line("M64 18 V76", GREY, 5),
        box(30, 74, 68, 15, 7, colour, 7),
        box(56, 88, 16, 26, 5, light, 7),
    )


def dice(colour, light):
    dots = "".join(oval(x, y, 9, NIGHT) for x, y in ((40, 40), (88, 40), (64, 64), (40, 88), (88, 88)))
    return turned(-12, box(16, 16, 96, 96, 20, colour, 7), dots)


def double(colour, light):
    cross, two = "M20 52 L48 86 M48 52 L20 86", "M72 44 Q80 22 98 32 Q112 44 98 62 L74 92 H108"
    return line(cross + two, NIGHT, 26) + line(cross, light, 11) + line(two, colour, 11)


def drop(colour, light):
    return path("M64 8 Q112 64 104 88 Q94 120 64 120 Q34 120 24 88 Q16 64 64 8 Z", colour, 7) + line(
        "M42 84 Q42 98 54 104", light, 8
    )


def drum(colour, light):
    return (
        path("M14 44 V90 Q14 114 64 114 Q114 114 114 90 V44 Z", colour, 7)
        + line("M20 58 L42 106 L64 62 L86 106 L108 58", light, 6)
        + oval(64, 44, 50, PAPER, 7, height=18)
        + stroke("M50 36 L18 13 M78 36 L110 13", WOOD, 8)
    )


def eye(colour, light):
    return path("M6 64 Q64 4 122 64 Q64 124 6 64 Z", WHITE, 7) + oval(64, 64, 28, colour, 6) + oval(64, 64, 12, NIGHT)


def feather(colour, light):
    return path("M18 112 Q16 40 106 10 Q118 74 54 90 Z", colour, 7) + line("M12 118 Q40 66 92 26", light, 7)


def fire(colour, light):
    return flame(colour, light, "#FFF6C8")


def fireworks(colour, light):
    return (
        line("M64 76 V122", WOOD, 7)
        + "".join(turned(a, stroke("M64 36 V12", colour if a % 90 else light, 7)) for a in range(0, 360, 45))
        + path(star(64, 64, 20), PALE_GOLD, 6)
    )


def flash(colour, light):
    return burst(colour, light, 12) + oval(64, 64, 14, WHITE)


def foot(colour, light):
    toes = "".join(oval(x, y, r, colour, 6) for x, y, r in ((24, 42, 15), (52, 26, 13), (78, 24, 12), (102, 34, 11)))
    return path("M18 70 Q60 40 112 56 Q116 96 88 108 Q70 124 46 116 Q16 104 18 70 Z", colour, 7) + toes + line(
        "M36 78 Q60 62 92 70", light, 7
    )


def footprints(colour, light):
    def print_(x, y):
        return oval(x, y, 17, colour, 6, height=24) + oval(x, y + 38, 11, colour, 6, height=10)

    return turned(20, print_(40, 64), print_(90, 30)) + line("M104 96 H120 M96 110 H112", light, 6)


def gem(colour, light):
    return (
        path("M34 26 H94 L120 56 L64 116 L8 56 Z", colour, 7)
        + path("M42 56 H86 L64 108 Z M34 30 L18 54 H38 Z", light)
        + line("M12 56 H116 M40 56 L54 28 M88 56 L74 28", NIGHT, 5)
        + path(star(100, 24, 20, 0.35, 4), WHITE, 5)
    )


def ghost(colour, light):
    return (
        path("M18 116 V58 Q20 10 64 10 Q108 10 110 58 V116 L92 100 L78 116 L64 100 L50 116 L36 100 Z", light, 7)
        + oval(48, 56, 8, colour, height=12)
        + oval(80, 56, 8, colour, height=12)
        + oval(64, 82, 8, colour, height=6)
    )


def hammer(colour, light):
    return turned(
        38, box(56, 40, 16, 80, 6, WOOD, 7), box(18, 12, 92, 44, 10, colour, 7), box(26, 18, 76, 12, 5, light)
    )


def horn(colour, light):
    return path("M10 58 L84 46 Q104 40 118 14 V108 Q104 84 84 80 L10 72 Z", colour, 7) + line("M30 62 L82 54", light, 7)


def hourglass(colour, light):
    return (
        path("M28 22 H100 Q98 50 74 64 Q98 78 100 106 H28 Q30 78 54 64 Q30 50 28 22 Z", "#DCEBFF", 7)
        + path("M38 38 H90 Q82 54 64 62 Q46 54 38 38 Z M36 102 Q44 82 64 80 Q84 82 92 102 Z", light)
        + box(18, 6, 92, 18, 7, colour, 7)
        + box(18, 104, 92, 18, 7, colour, 7)
    )


def ice(colour, light):
    return flake(NIGHT, 22) + flake(light, 9)


def lash(colour, light):
    vine = "M18 116 Q24 62 62 66 Q104 68 98 34 Q84 8 62 28"
    leaves = (
        "M36 74 Q14 66 16 42 Q40 46 36 74 Z",
        "M70 68 Q70 96 96 98 Q94 74 70 68 Z",
        "M100 44 Q122 44 124 20 Q102 20 100 44 Z",
    )
    return path(" ".join(leaves), light, 6) + stroke(vine, colour, 11)


def leaf(colour, light):
    return path("M16 112 Q2 34 112 14 Q116 106 44 102 Z", colour, 7) + line("M20 108 Q50 66 92 36 M52 72 V50", light, 7)


def magnet(colour, light):
    return turned(
        -30,
        path("M14 14 H46 V66 Q48 82 64 82 Q80 82 82 66 V14 H114 V66 Q110 114 64 114 Q18 114 14 66 Z", colour, 7),
        path("M14 14 H46 V38 H14 Z M82 14 H114 V38 H82 Z", WHITE, 7),
    )


def mask(colour, light):
    return (
        path("M14 20 Q64 4 114 20 Q120 92 64 120 Q8 92 14 20 Z", colour, 7)
        + path("M28 48 Q44 36 56 52 Q42 62 28 48 Z M100 48 Q84 36 72 52 Q86 62 100 48 Z", WHITE, 5)
        + line("M40 82 Q64 104 88 82", light, 8)
    )


def mend(colour, light):
    return heart(colour, light) + plus(64, 60, 22, WHITE, 14)


def meteor(colour, light):
    return (
        path("M122 6 L84 70 L60 44 Z", light, 6)
        + path("M96 4 L42 40 L60 58 Z M124 34 L70 68 L88 86 Z", "#FF9F1C", 6)
        + oval(44, 82, 37, "#8C6A5A", 7)
        + oval(34, 74, 8, LEATHER)
        + oval(56, 94, 10, LEATHER)
        + oval(34, 100, 5, LEATHER)
    )


def metronome(colour, light):
    return (
        path("M44 10 H84 L108 116 H20 Z", colour, 7)
        + path("M52 26 H76 L86 86 H42 Z", PAPER, 5)
        + line("M64 86 L96 16", NIGHT, 8)
        + box(74, 34, 24, 18, 5, light, 6)
    )


def moon(colour, light):
    return path("M82 10 Q36 24 40 70 Q46 108 100 108 Q70 128 38 108 Q4 82 18 42 Q34 8 82 10 Z", colour, 7) + path(
        star(94, 48, 20), light, 5
    )


def mountain(colour, light):
    return path("M4 112 L46 26 L66 62 L80 40 L124 112 Z", colour, 7) + path("M46 26 L62 56 L46 66 L32 56 Z", light)


def needle(colour, light):
    return (
        line("M16 100 Q60 10 78 74 Q90 112 116 78", NIGHT, 16)
        + line("M16 100 Q60 10 78 74 Q90 112 116 78", light, 6)
        + (turned(45, path("M58 6 H70 L67 112 L64 122 L61 112 Z", colour, 6)))
    )


def note(colour, light):
    return (
        path("M44 22 L108 8 V84 H92 V40 L60 48 V100 H44 Z", colour, 7)
        + oval(40, 102, 20, light, 7, height=16)
        + oval(88, 86, 20, light, 7, height=16)
    )


def palm(colour, light):
    fingers = "".join(box(x, y, 19, 66, 9.5, light, 7) for x, y in ((26, 26), (46, 12), (66, 12), (86, 26)))
    hand = path("M26 66 H105 Q108 118 68 120 Q44 120 32 98 L10 74 Q12 56 28 68 Z", light, 7)
    return fingers + hand + path("M33 62 H98 V76 H33 Z", light) + path(star(68, 90, 17, 0.4, 4), colour)


def paw(colour, light):
    toes = "".join(oval(x, y, 13, light, 6, height=17) for x, y in ((22, 54), (48, 28), (80, 28), (106, 54)))
    return path("M64 56 Q104 70 98 98 Q90 120 64 110 Q38 120 30 98 Q24 70 64 56 Z", colour, 7) + toes


def pennants(colour, light):
    places = ((8, 26, colour), (48, 36, light), (88, 32, colour))
    flags = "".join(path(f"M{x} {y} l30 4 l-18 42 Z", cloth, 6) for x, y, cloth in places)
    return line("M2 20 Q64 48 126 18", NIGHT, 8) + flags + stroke("M30 92 H98 M42 108 H86", light, 5)


def pot(colour, light):
    return (
        path("M24 48 H104 Q104 104 80 110 H48 Q24 104 24 48 Z", "#6B7590", 7)
        + oval(64, 48, 42, colour, 7, height=14)
        + oval(64, 46, 24, light, height=6)
        + line("M36 66 Q38 90 50 98", "#A9B2C8", 7)
    )


def question(colour, light):
    hook = "M36 46 Q38 18 66 18 Q96 20 94 46 Q92 62 70 70 Q64 74 64 86"
    return line(hook, NIGHT, 30) + line(hook, colour, 16) + oval(64, 110, 13, light, 7)


def rain(colour, light):
    drops = "M36 92 L28 112 M64 92 L56 118 M92 92 L84 112"
    return stroke(drops, "#7FD4FF", 7) + group("translate(0 -6)", cloud(colour, light))


def ram(colour, light):
    curl = "M48 30 Q8 20 10 62 Q18 92 40 78 Q50 62 32 58"
    horn = line(curl, NIGHT, 28) + line(curl, light, 15)
    return (
        path("M40 34 Q64 14 88 34 L90 74 Q84 118 64 120 Q44 118 38 74 Z", colour, 7)
        + horn
        + group("translate(128 0) scale(-1 1)", horn)
        + line("M50 64 H56 M72 64 H78 M58 100 H70", NIGHT, 8)
    )


def roar(colour, light):
    teeth = "M22 46 L34 66 L46 42 L58 62 L70 42 L82 62 L94 42 L106 66 L112 46 Z"
    return (
        path("M10 44 Q64 4 118 44 Q122 84 96 106 Q64 122 32 106 Q6 84 10 44 Z", colour, 7)
        + path("M20 48 Q64 20 108 48 Q108 78 90 96 Q64 106 38 96 Q20 78 20 48 Z", "#7A1F2E", 5)
        + path("M40 92 Q64 68 88 92 Q64 104 40 92 Z", "#F2604D")
        + path(teeth, WHITE, 4)
    )


def scales(colour, light):
    dish = "M{0} 80 L{1} 34 L{2} 80 Q{1} 104 {0} 80 Z"
    return (
        stroke("M64 16 V112 M34 112 H94 M26 34 H102", colour, 9)
        + path(dish.format(4, 26, 48), light, 6)
        + path(dish.format(80, 102, 124), light, 6)
    )


def scroll(colour, light):
    return (
        box(24, 22, 80, 88, 4, PAPER, 7)
        + box(10, 8, 108, 24, 12, light, 7)
        + box(10, 98, 108, 24, 12, light, 7)
        + line("M40 48 H88 M40 62 H88 M40 76 H70", colour, 6)
    )


def shaker(colour, light):
    return turned(
        32,
        path("M34 48 H94 L102 118 H26 Z", "#DCEBFF", 7),
        path("M32 84 H96 L100 114 H28 Z", WHITE),
        path("M34 50 Q34 10 64 10 Q94 10 94 50 Z", colour, 7),
        "".join(oval(x, y, 4, NIGHT) for x, y in ((52, 34), (64, 24), (76, 34))),
    )


def shard(colour, light):
    return (
        path("M64 4 L88 40 L78 118 H50 L40 40 Z", light, 7)
        + path("M64 8 L66 114 H76 L84 41 Z", colour)
        + path("M24 54 L40 76 L40 116 H22 L10 80 Z M104 60 L118 84 L106 116 H90 L90 80 Z", colour, 7)
        + line("M54 44 L58 92", WHITE, 6)
    )


def shield(colour, light):
    return guard(colour, light)


def slash(colour, light):
    return path("M6 96 Q6 18 96 8 Q40 40 38 116 Z", light, 7) + blade(42, 1.12)


def smoke(colour, light):
    puffs = ((40, 92, 28), (88, 90, 26), (62, 62, 30), (82, 34, 20), (60, 18, 12))
    return "".join(oval(x, y, r, colour, 7) for x, y, r in puffs) + "".join(
        oval(x, y, r - 5, lighter(colour, 0.2)) for x, y, r in puffs
    )


def snow(colour, light):
    flakes = "".join(sized(0.26, ice(colour, WHITE), to=place) for place in ("34 104", "66 110", "98 104"))
    return group("translate(0 -8)", cloud(colour, light)) + flakes


def spear(colour, light):
    return turned(
        45,
        box(58, 40, 12, 84, 5, WOOD, 7),
        path("M64 -8 L84 26 L64 50 L44 26 Z", BLADE, 7),
        path("M70 54 L104 62 L88 74 L104 88 L70 84 Z", colour, 6),
        line("M64 4 V40", GREY, 5),
    )


def spikes(colour, light):
    return path(star(64, 64, 58, 0.45, 8), colour, 7) + oval(64, 64, 22, light, 6)


def staff(colour, light):
    return turned(
        40,
        box(57, 44, 14, 80, 6, WOOD, 7),
        line("M40 34 Q40 62 64 62 Q88 62 88 34", NIGHT, 20),
        line("M40 34 Q40 62 64 62 Q88 62 88 34", light, 8),
        oval(64, 26, 20, "#6FE0FF", 7),
        oval(58, 20, 6, WHITE),
    )


def sticks(colour, light):
    stick = line("M24 116 L92 26", NIGHT, 22) + line("M24 116 L92 26", colour, 9) + oval(96, 22, 15, light, 7)
    return stick + group("translate(128 0) scale(-1 1)", stick)


def sunrise(colour, light):
    beams = "".join(group(f"rotate({a} 64 92)", stroke("M64 34 V14", light, 8)) for a in (-66, -33, 0, 33, 66))
    return beams + path("M24 92 Q26 50 64 50 Q102 50 104 92 Z", colour, 7) + stroke("M10 104 H118", light, 7)


def swirl(colour, light):
    return stroke("M64 64 Q76 48 90 64 Q98 92 64 98 Q26 98 24 60 Q28 18 72 18 Q116 24 112 72", colour, 14)


def talon(colour, light):
    return path("M24 16 Q86 6 108 56 Q118 92 96 122 Q92 78 58 66 Q26 64 18 44 Z", colour, 7) + line(
        "M38 30 Q78 28 96 70", light, 7
    )


def tear(colour, light):  # broken armour
    return guard(colour, light) + path("M70 2 L48 46 L72 62 L50 122 L86 54 L64 42 L84 6 Z", WHITE, 6)


def totem(colour, light):
    def face(top, back):
        return (
            box(26, top, 76, 40, 7, back, 7)
            + box(40, top + 10, 14, 9, 3, NIGHT)
            + box(74, top + 10, 14, 9, 3, NIGHT)
            + line(f"M46 {top + 29} H82", NIGHT, 5)
        )

    ears = path("M28 50 L2 38 L10 66 Z M100 50 L126 38 L118 66 Z", light, 6)
    return ears + face(4, colour) + face(44, light) + face(84, colour)


def tower(colour, light):
    return path("M28 116 L34 48 H94 L100 116 Z", colour, 7) + path(
        "M20 14 H40 V28 H54 V14 H74 V28 H88 V14 H108 V52 H20 Z", light, 7
    )


def trap(colour, light):
    """An open trap in the grass."""
    jaw = "M8 66 Q10 20 64 18 Q118 20 120 66 L104 48 L96 68 L82 46 L74 66 L64 44 L54 66 L46 46 L32 68 L24 48 Z"
    return (
        group("translate(0 128) scale(1 -1)", path(jaw, STEEL, 7))
        + path(jaw, STEEL, 7)
        + oval(64, 64, 14, colour, 6, height=10)
        + path("M12 118 L22 92 L34 118 Z M94 118 L108 92 L118 118 Z", light, 5)
    )


def trowel(colour, light):
    return turned(
        45,
        path("M64 2 L98 66 Q64 84 30 66 Z", BLADE, 7),
        line("M64 20 V60", GREY, 5),
        line("M64 76 V92", NIGHT, 12),
        box(53, 86, 22, 38, 9, colour, 7),
    )


def wall(colour, light):
    bricks = ((10, 20, 50), (64, 20, 54), (10, 50, 30), (44, 50, 46), (94, 50, 24), (10, 80, 50), (64, 80, 54))
    return "".join(box(x, y, w, 28, 5, colour if i % 2 else light, 7) for i, (x, y, w) in enumerate(bricks))


def wind(colour, light):
    gusts = (
        "M8 46 H76 Q98 44 94 26 Q84 10 70 22",
        "M8 68 H104 Q122 72 116 90 Q104 102 94 90",
        "M8 90 H62 Q78 94 72 108 Q64 116 54 108",
    )
    return stroke(" ".join(gusts), light, 8)


def wolf(colour, light):
    return (
        path("M14 4 L46 30 H82 L114 4 L112 62 L92 92 L64 122 L36 92 L16 62 Z", colour, 7)
        + path("M24 62 L54 72 L64 112 L38 86 Z M104 62 L74 72 L64 112 L90 86 Z", light)
        + path("M34 54 L54 64 L38 66 Z M94 54 L74 64 L90 66 Z", PALE_GOLD, 4)
        + path("M54 106 H74 L64 120 Z", NIGHT)
    )


def wrench(colour, light):
    return turned(
        42,
        path("M52 120 V60 Q24 46 32 10 L50 28 H78 L96 10 Q104 46 76 60 V120 Z", STEEL, 7),
        line("M64 62 V108", light, 7),
    )


# The characters with their two colours and the motif of each skill. No character has a motif twice.
SKILLS = """
ash     #8C8C9C #E0A080  cinder=fire pall=smoke phoenix=wing rise=sunrise wake=flash
chief   #C93A2B #FFC42E  charge=horn comrades=crowd discipline=fist orders=scroll sabre=slash vanguard=shield
dice    #F2604D #FFE27A  double_or_nothing=double full_house=cards last_coin=coin loaded=magnet lucky_streak=clover
                         throw=dice
drum    #F0A02B #FFE27A  beat=drum march=boot overture=note roll=sticks tempo=metronome
ember   #FF7A1F #FFC42E  flare=flash kindling=campfire rage=anger scorch=fire smelter=pot strike=slash
fang    #6B7590 #D5DEF2  bite=bite blood_scent=drop cull=skull hackles=spikes howl=moon maul=claws stalk=paw
flag    #3D63C9 #FFE27A  banner=banner capture=fist closed_ranks=crowd colours=pennants courage=heart pole=spear
                         vengeance=tear
frost   #3D9BE0 #BFEFFF  blizzard=snow brittle=tear deep_freeze=cube hoarfrost=ice ice_road=mountain shard=shard
gale    #2F9E86 #BFF2E2  crosswind=around dance=note gust=wind second_wind=wing tailwind=feather
gear    #B9743A #FFD75E  clockwork=clock contraption=cog discharge=bolt failsafe=shield overhaul=mend wrench=wrench
herald  #C94A8C #FFE27A  fanfare=fireworks home_soil=tower lucky_horn=big_star old_friends=heart rival_tune=note
                         summons=bell trumpet=horn
jester  #8C55E0 #FFC42E  custard=custard juggle=balls prank=mask pratfall=banana slippery=bubbles
judge   #5D4A7A #E8DFC8  acquittal=wing clean_hands=palm contempt=eye gavel=hammer old_feud=tear precedent=book
                         record=scroll sentence=skull verdict=scales
magpie  #3A4A80 #FFE27A  glint=gem hoard=coin keen_eye=eye peck=feather snatch=claws
mend    #E85A7A #FFD0DA  balm=pot diagnosis=eye needle=needle night_watch=moon practice=book salt=shaker
                         stitch=bandage
mirror  #7FA6E8 #EAF3FF  cracks=tear glare=flash poise=shield polish=big_star reversal=around spotless=drop
morph   #A8652F #F1CE94  bear_shape=bear bite=bite calm=leaf claw=talon howl=moon hug=heart instinct=eye
                         own_shape=mask pounce=paw swipe=claws wolf_shape=wolf
ogre    #6FA83E #D9F0A0  club=club frenzy=claws menace=skull roar=roar stomp=foot temper=anger thick_hide=shield
                         thick_skull=ram
sage    #3D63C9 #FFE27A  doubt=swirl foresight=eye insight=bulb lesson=book meteor=meteor recollection=hourglass
                         riddle=question staff=staff
shade   #5A4A90 #C0A0F0  backstab=dagger creep=footprints drain=drop nightfall=moon stab=slash vanish=ghost
storm   #5A4BD0 #FFE04A  charged_air=swirl from_the_blue=flash spark=bolt squall=rain thunder=hammer
thorn   #3E9E3A #B8E88A  barbs=spikes bristle=cactus hedge=wall lash=lash sap=drop snare=trap undergrowth=leaf
totem   #B9743A #FFD08A  ancestors=mask carved_faces=totem chant=note elders=crowd kin=heart slam=fist wrath=anger
wall    #8FA0C4 #D5DEF2  bedrock=mountain keystone=arch mortar=trowel ram=ram shelter=shield stand_firm=tower
                         stubborn=wall
"""


@drawing
def skills():
    for word in SKILLS.split():
        if word.startswith("#"):
            colours.append(word)
        elif "=" in word:
            name, motif = word.split("=")
            assert motif not in used, f"Two skills of {who} look alike: {motif}"
            used.add(motif)
            icon(f"{who}_{name}", globals()[motif](*colours), folder="Skills")
        else:
            who, colours, used = word, [], set()
