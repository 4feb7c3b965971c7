"""The icons for the levels of a boost. Higher levels have more corners."""
from icons import burst
from pen import *


@drawing
def boosts():
    for level, colour in enumerate((STEEL, "#3FB84A", BLUE, VIOLET, ORANGE), 1):
        arrow = path("M64 32 L92 64 H76 V92 H52 V64 H36 Z", WHITE, 6)
        icon(f"level_boost_{level}", burst(colour, darker(colour), 4 + 2 * level, 58, 0.78), arrow, folder="Boosts")
