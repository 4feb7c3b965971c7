"""The icons of the settings and of linked accounts."""
from pen import *


@drawing
def settings():
    icon(
        "pencil",
        group(
            "rotate(45 64 64)",
            box(46, 4, 36, 22, 8, "#FF8FA3", 7),
            box(46, 22, 36, 60, 1, GOLD, 7),
            path("M46 82 H82 L64 122 Z", PAPER, 7),
            path("M57 108 H71 L64 122 Z", NIGHT),
            line("M57 28 V78", "#FFE89A", 6),
        ),
    )

    def speaker(x):
        return path(f"M{x} 46 H{x + 24} L{x + 54} 18 V110 L{x + 24} 82 H{x} Z", WHITE, 7)

    icon("sound", speaker(8), stroke("M80 44 Q92 64 80 84", LIME), stroke("M96 28 Q118 64 96 100", LIME))
    icon(
        "music",
        line("M46 96 V28 L104 16 V84", NIGHT, 24),
        oval(34, 98, 18, VIOLET, 7, height=14),
        oval(92, 86, 18, VIOLET, 7, height=14),
        line("M46 96 V28 L104 16 V84", VIOLET, 10),
    )
    icon(
        "bell",
        oval(64, 106, 14, "#E98A1F", 7),
        path("M64 10 Q98 14 98 54 Q98 80 114 98 H14 Q30 80 30 54 Q30 14 64 10 Z", GOLD, 7),
        line("M46 34 Q40 44 41 62", "#FFE89A", 8),
    )
    icon(
        "controller",
        path("M34 32 H94 Q114 32 120 82 Q124 110 104 106 Q94 102 86 88 H42 Q34 102 24 106 Q4 110 8 82 Q14 32 34 32 Z", GREEN, 7),
        line("M42 46 V70 M30 58 H54", NIGHT, 9),
        oval(84, 66, 7, RED, 4),
        oval(98, 52, 7, GOLD, 4),
    )
    icon(
        "feather",
        path("M18 112 Q20 40 112 12 Q120 84 44 94 Z", ORANGE, 7),
        line("M14 118 Q44 66 92 34", NIGHT, 6),
        line("M50 78 L78 78 M64 60 L90 58", "#FFD08A", 6),
    )
    icon(
        "camera",
        path("M42 32 L50 18 H78 L86 32 Z", VIOLET, 7),
        box(10, 30, 108, 78, 16, VIOLET, 7),
        oval(64, 69, 28, WHITE, 7),
        oval(64, 69, 15, BLUE, 5),
        oval(100, 48, 6, GOLD),
    )
