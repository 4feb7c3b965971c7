"""Icons of skills: a motif in the colours of the character who has them."""
from icons import blade, bolt, burst, flake, flame, guard, heart, plus, rings, wing
from pen import *


def around(colour, light):  # what goes round
    return stroke("M104 64 A40 40 0 1 1 84 29", colour, 16) + path("M70 6 L112 26 L78 54 Z", light, 7)


def bite(colour, light):
    teeth = "M14 24 H114 V52 L100 34 L88 60 L76 34 L64 62 L52 34 L40 60 L28 34 L14 52 Z"
    return path(teeth, WHITE, 7) + turned(180, path(teeth, light, 7))


def book(colour, light):
    return (
        path("M64 28 Q38 10 10 20 V104 Q38 94 64 112 Q90 94 118 104 V20 Q90 10 64 28 Z", colour, 7)
        + path("M58 34 Q38 22 20 28 V92 Q40 86 58 98 Z M70 34 Q90 22 108 28 V92 Q88 86 70 98 Z", PAPER)
        + line("M28 46 L50 52 M28 62 L50 68 M100 46 L78 52 M100 62 L78 68", light, 6)
    )


def campfire(colour, light):
    logs = "M14 104 L100 82 M28 82 L114 104"
    return line(logs, NIGHT, 26) + line(logs, WOOD, 13) + sized(0.7, flame(colour, light, "#FFF0A0"), to="64 50")


def anger(colour, light):
    return (
        oval(64, 70, 46, RED, 7)
        + line("M34 54 L56 66 M94 54 L72 66", NIGHT, 10)
        + oval(50, 74, 6, NIGHT)
        + oval(78, 74, 6, NIGHT)
        + line("M46 100 Q64 84 82 100", NIGHT, 8)
        + line("M40 22 Q34 12 42 4 M64 18 Q58 8 66 0 M88 22 Q82 12 90 4", light, 8)
    )


def pot(colour, light):
    return (
        path("M24 48 H104 Q104 104 80 110 H48 Q24 104 24 48 Z", "#6B7590", 7)
        + oval(64, 48, 42, colour, 7, height=14)
        + oval(64, 46, 24, light, height=6)
        + line("M36 66 Q38 90 50 98", "#A9B2C8", 7)
    )


def claws(colour, light):
    return "".join(path(f"M{x} 10 Q{x + 26} 60 {x - 10} 118 Q{x + 4} 60 {x} 10 Z", colour, 7) for x in (28, 62, 96))


def coin(colour, light):
    return oval(64, 64, 50, colour, 7) + oval(64, 64, 36, light) + path(star(64, 66, 24), colour)


def crowd(colour, light):
    person = oval(64, 40, 20, light, 7) + path("M26 112 Q26 66 64 66 Q102 66 102 112 Z", colour, 7)
    return sized(0.72, person, to="40 58") + sized(0.72, person, to="88 58") + sized(0.84, person, to="64 74")


def crown(colour, light):
    return path("M16 104 L6 34 L38 58 L64 16 L90 58 L122 34 L112 104 Z", colour, 7) + oval(64, 78, 10, light, 5)


def dice(colour, light):
    dots = "".join(oval(x, y, 9, NIGHT) for x, y in ((40, 40), (88, 40), (64, 64), (40, 88), (88, 88)))
    return turned(-12, box(16, 16, 96, 96, 20, colour, 7), dots)


def drop(colour, light):
    return path("M64 8 Q112 64 104 88 Q94 120 64 120 Q34 120 24 88 Q16 64 64 8 Z", colour, 7) + line(
        "M42 84 Q42 98 54 104", light, 8
    )


def drum(colour, light):
    return (
        path("M14 44 V90 Q14 114 64 114 Q114 114 114 90 V44 Z", colour, 7)
        + line("M20 58 L42 106 L64 62 L86 106 L108 58", light, 6)
        + oval(64, 44, 50, PAPER, 7, height=18)
        + stroke("M50 36 L18 8 M78 36 L110 8", WOOD, 8)
    )


def eye(colour, light):
    return path("M6 64 Q64 4 122 64 Q64 124 6 64 Z", WHITE, 7) + oval(64, 64, 28, colour, 6) + oval(64, 64, 12, NIGHT)


def feather(colour, light):
    return path("M18 112 Q16 40 106 10 Q118 74 54 90 Z", colour, 7) + line("M12 118 Q40 66 92 26", light, 7)


def fist(colour, light):
    fingers = "".join(box(24 + 20 * i, 20, 22, 44, 10, light, 7) for i in range(4))
    return path("M22 58 H108 V84 Q106 112 76 114 H52 Q24 110 22 80 Z", colour, 7) + fingers


def banner(colour, light):
    return (
        stroke("M24 10 V118", WOOD, 8)
        + path("M26 14 H114 L94 42 L114 70 H26 Z", colour, 7)
        + path(star(58, 43, 18), light)
    )


def hammer(colour, light):
    return turned(
        38, box(56, 40, 16, 80, 6, WOOD, 7), box(18, 12, 92, 44, 10, colour, 7), box(26, 18, 76, 12, 5, light)
    )


def horn(colour, light):
    return path("M10 58 L84 46 Q104 40 118 14 V108 Q104 84 84 80 L10 72 Z", colour, 7) + line("M30 62 L82 54", light, 7)


def leaf(colour, light):
    return path("M16 112 Q2 34 112 14 Q116 106 44 102 Z", colour, 7) + line("M20 108 Q50 66 92 36 M52 72 V50", light, 7)


def mask(colour, light):
    return (
        path("M14 20 Q64 4 114 20 Q120 92 64 120 Q8 92 14 20 Z", colour, 7)
        + path("M28 48 Q44 36 56 52 Q42 62 28 48 Z M100 48 Q84 36 72 52 Q86 62 100 48 Z", WHITE, 5)
        + line("M40 82 Q64 104 88 82", light, 8)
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


def paw(colour, light):
    toes = "".join(oval(x, y, 13, light, 6, height=17) for x, y in ((22, 54), (48, 28), (80, 28), (106, 54)))
    return path("M64 56 Q104 70 98 98 Q90 120 64 110 Q38 120 30 98 Q24 70 64 56 Z", colour, 7) + toes


def scales(colour, light):
    dish = "M{0} 80 L{1} 34 L{2} 80 Q{1} 104 {0} 80 Z"
    return (
        stroke("M64 16 V112 M34 112 H94 M26 34 H102", colour, 9)
        + path(dish.format(4, 26, 48), light, 6)
        + path(dish.format(80, 102, 124), light, 6)
    )


def skull(colour, light):
    face = "M22 62 Q18 12 64 12 Q110 12 106 62 Q104 84 90 88 V108 H38 V88 Q24 84 22 62 Z"
    return (
        path(face, light, 7)
        + oval(46, 62, 13, colour, 5)
        + oval(82, 62, 13, colour, 5)
        + path("M64 76 L56 88 H72 Z", NIGHT)
    )


def slash(colour, light):
    return path("M6 96 Q6 18 96 8 Q40 40 38 116 Z", light, 7) + blade(42, 1.12)


def spikes(colour, light):
    return path(star(64, 64, 58, 0.45, 8), colour, 7) + oval(64, 64, 22, light, 6)


def swirl(colour, light):
    return stroke("M64 64 Q76 48 90 64 Q98 92 64 98 Q26 98 24 60 Q28 18 72 18 Q116 24 112 72", colour, 14)


def tear(colour, light):  # armour that breaks
    return guard(colour, light) + path("M70 2 L48 46 L72 62 L50 122 L86 54 L64 42 L84 6 Z", WHITE, 6)


def tower(colour, light):
    return path("M28 116 L34 48 H94 L100 116 Z", colour, 7) + path(
        "M20 14 H40 V28 H54 V14 H74 V28 H88 V14 H108 V52 H20 Z", light, 7
    )


def wall(colour, light):
    bricks = ((10, 20, 50), (64, 20, 54), (10, 50, 30), (44, 50, 46), (94, 50, 24), (10, 80, 50), (64, 80, 54))
    return "".join(box(x, y, w, 28, 5, colour if i % 2 else light, 7) for i, (x, y, w) in enumerate(bricks))


def fire(colour, light):
    return flame(colour, light, "#FFF6C8")


def flash(colour, light):
    return burst(colour, light, 12) + oval(64, 64, 14, WHITE)


def ice(colour, light):
    return flake(NIGHT, 22) + flake(light, 9)


def aim(colour, light):
    return rings(colour, WHITE, colour, light)


def mend(colour, light):
    return heart(colour, light) + plus(64, 60, 22, WHITE, 14)


def star_(colour, light):
    return path(star(64, 68, 58, 0.52), colour, 7) + path(star(62, 64, 30), light)


def shield(colour, light):
    return guard(colour, light)


# Who: his colours; skill: its motif.
SKILLS = {
    "ash": ("#8C8C9C #E0A080", dict(cinder=fire, pall=swirl, phoenix=wing, rise=star_, wake=flash)),
    "chief": (
        "#C93A2B #FFC42E",
        dict(charge=horn, comrades=crowd, discipline=fist, orders=banner, sabre=slash, vanguard=shield),
    ),
    "dice": (
        "#F2604D #FFE27A",
        dict(double_or_nothing=dice, full_house=crowd, last_coin=coin, loaded=aim, lucky_streak=star_, throw=dice),
    ),
    "drum": ("#F0A02B #FFE27A", dict(beat=drum, march=banner, overture=note, roll=around, tempo=wing)),
    "ember": (
        "#FF7A1F #FFC42E",
        dict(flare=flash, kindling=campfire, rage=anger, scorch=fire, smelter=pot, strike=slash),
    ),
    "fang": (
        "#6B7590 #D5DEF2",
        dict(bite=bite, blood_scent=drop, cull=skull, hackles=spikes, howl=moon, maul=claws, stalk=paw),
    ),
    "flag": (
        "#3D63C9 #FFE27A",
        dict(
            banner=banner, capture=fist, closed_ranks=crowd, colours=banner, courage=heart, pole=slash, vengeance=tear
        ),
    ),
    "frost": (
        "#3D9BE0 #BFEFFF",
        dict(blizzard=swirl, brittle=tear, deep_freeze=ice, hoarfrost=ice, ice_road=mountain, shard=spikes),
    ),
    "gale": ("#2F9E86 #BFF2E2", dict(crosswind=around, dance=note, gust=swirl, second_wind=wing, tailwind=feather)),
    "gear": (
        "#B9743A #FFD75E",
        dict(clockwork=around, contraption=spikes, discharge=bolt, failsafe=shield, overhaul=mend, wrench=hammer),
    ),
    "herald": (
        "#C94A8C #FFE27A",
        dict(
            fanfare=horn,
            home_soil=tower,
            lucky_horn=star_,
            old_friends=heart,
            rival_tune=note,
            summons=crowd,
            trumpet=horn,
        ),
    ),
    "jester": ("#8C55E0 #FFC42E", dict(custard=pot, juggle=aim, prank=mask, pratfall=swirl, slippery=around)),
    "judge": (
        "#5D4A7A #E8DFC8",
        dict(
            acquittal=wing,
            clean_hands=mend,
            contempt=eye,
            gavel=hammer,
            old_feud=tear,
            precedent=book,
            record=book,
            sentence=skull,
            verdict=scales,
        ),
    ),
    "magpie": ("#3A4A80 #FFE27A", dict(glint=star_, hoard=coin, keen_eye=eye, peck=feather, snatch=claws)),
    "mend": (
        "#E85A7A #FFD0DA",
        dict(balm=pot, diagnosis=eye, needle=needle, night_watch=moon, practice=book, salt=spikes, stitch=mend),
    ),
    "mirror": (
        "#7FA6E8 #EAF3FF",
        dict(cracks=tear, glare=flash, poise=shield, polish=star_, reversal=around, spotless=drop),
    ),
    "morph": (
        "#A8652F #F1CE94",
        dict(
            bear_shape=paw,
            bite=bite,
            calm=moon,
            claw=claws,
            howl=moon,
            hug=heart,
            instinct=eye,
            own_shape=mask,
            pounce=paw,
            swipe=claws,
            wolf_shape=bite,
        ),
    ),
    "ogre": (
        "#6FA83E #D9F0A0",
        dict(
            club=hammer,
            frenzy=claws,
            menace=skull,
            roar=horn,
            stomp=mountain,
            temper=anger,
            thick_hide=shield,
            thick_skull=skull,
        ),
    ),
    "sage": (
        "#3D63C9 #FFE27A",
        dict(
            doubt=swirl,
            foresight=eye,
            insight=star_,
            lesson=book,
            meteor=fire,
            recollection=around,
            riddle=mask,
            staff=spikes,
        ),
    ),
    "shade": ("#5A4A90 #C0A0F0", dict(backstab=slash, creep=paw, drain=drop, nightfall=moon, stab=slash, vanish=eye)),
    "storm": ("#5A4BD0 #FFE04A", dict(charged_air=swirl, from_the_blue=flash, spark=bolt, squall=drop, thunder=hammer)),
    "thorn": (
        "#3E9E3A #B8E88A",
        dict(barbs=spikes, bristle=spikes, hedge=wall, lash=around, sap=drop, snare=swirl, undergrowth=leaf),
    ),
    "totem": (
        "#B9743A #FFD08A",
        dict(ancestors=mask, carved_faces=mask, chant=note, elders=crowd, kin=heart, slam=fist, wrath=anger),
    ),
    "wall": (
        "#8FA0C4 #D5DEF2",
        dict(
            bedrock=mountain, keystone=tower, mortar=wall, ram=hammer, shelter=shield, stand_firm=tower, stubborn=wall
        ),
    ),
}


@drawing
def skills():
    for who, (colours, motifs) in SKILLS.items():
        for name, motif in motifs.items():
            icon(f"{who}_{name}", motif(*colours.split()), folder="Skills")
