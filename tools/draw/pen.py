"""What all pictures share: a palette, a dark outline, and a few shapes. Each shape is a piece of SVG."""
import math
import pathlib
import re
import struct
import zlib
from io import StringIO

from svgelements import SVG, Shape  # the Debian package python3-svgelements

ASSETS = pathlib.Path(__file__).resolve().parents[2] / "Assets"

# There is no black: NIGHT is used for all outlines.
NIGHT, WHITE, CREAM, PAPER = "#1B2250", "#FFFFFF", "#FFF6E0", "#FFF2D0"
GOLD, PALE_GOLD, ORANGE, RED, VIOLET = "#FFC42E", "#FFE27A", "#FFB52B", "#F2453A", "#8C55E0"
BLUE, DEEP_BLUE, GREEN, LIME = "#3D8BF0", "#3D63C9", "#3FC46A", "#7BE04F"
STEEL, STONE, BLADE, GREY = "#8FA0C4", "#C5D0EC", "#DDE7F7", "#9FB0CC"
WOOD, BROWN, LEATHER = "#A8652F", "#8A4F22", "#6A3E1C"


def _mixed(colour, change):
    return "#" + "".join(f"{int(change(int(colour[i:i + 2], 16))):02X}" for i in (1, 3, 5))


def darker(colour, share=0.78):
    return _mixed(colour, lambda part: part * share)


def lighter(colour, share=0.45):
    return _mixed(colour, lambda part: part + (255 - part) * share)


# ---- Shapes: `edge` is the width of the outline, 7 in an icon; 0: none


def _rest(edge, edge_colour, opacity, ends=""):
    outline = f' stroke="{edge_colour}" stroke-width="{edge}"{ends}' if edge else ""
    return outline + (f' opacity="{opacity}"' if opacity else "") + "/>"


def path(lines, colour, edge=0, opacity=None, edge_colour=NIGHT):
    ends = ' stroke-linejoin="round" stroke-linecap="round"'
    return f'<path d="{lines}" fill="{colour}"' + _rest(edge, edge_colour, opacity, ends)


def line(lines, colour, width, opacity=None):
    return path(lines, "none", width, opacity, colour)


def stroke(lines, colour, width=9, edge=NIGHT):
    """A line with an outline."""
    return line(lines, edge, width + 13) + line(lines, colour, width)


def oval(x, y, radius, colour, edge=0, height=None, opacity=None, edge_colour=NIGHT):
    return f'<ellipse cx="{x}" cy="{y}" rx="{radius}" ry="{height or radius}" fill="{colour}"' + _rest(
        edge, edge_colour, opacity
    )


def ring(x, y, radius, colour, width, height=None, opacity=None):
    return oval(x, y, radius, "none", width, height, opacity, colour)


def box(x, y, width, height, corner, colour, edge=0, opacity=None, edge_colour=NIGHT):
    place = f'x="{x}" y="{y}" width="{width}" height="{height}" rx="{corner}" ry="{corner}"'
    return f'<rect {place} fill="{colour}"' + _rest(edge, edge_colour, opacity)


def group(transform, *parts):
    return f'<g transform="{transform}">' + "".join(parts) + "</g>"


def sized(scale, *parts, to="64 64"):
    """Scales the parts of an icon about its middle, and moves the middle to `to`."""
    return group(f"translate({to}) scale({scale}) translate(-64 -64)", *parts)


def turned(degrees, *parts):
    return group(f"rotate({degrees} 64 64)", *parts)


def point(x, y, radius, degrees):
    return f"{x + radius * math.cos(math.radians(degrees)):.1f} {y + radius * math.sin(math.radians(degrees)):.1f}"


def star(x, y, radius, inner=0.5, points=5, turn=-90):
    """The path of a star. `inner` is the radius of its notches, as a part of `radius`."""
    corners = []
    for i in range(2 * points):
        reach = radius if i % 2 == 0 else radius * inner
        corners.append(point(x, y, reach, turn + i * 180 / points).replace(" ", ","))
    return "M" + " L".join(corners) + " Z"


def rays(x, y, radius, count, colour, opacity=None):
    step = 360 / count
    beams = (
        f"M{x} {y} L{point(x, y, radius, step * (i - 0.25))} L{point(x, y, radius, step * (i + 0.25))} Z"
        for i in range(count)
    )
    return path(" ".join(beams), colour, opacity=opacity)


# ---- Gradients: give them a name, then fill with "url(#name)". Keep the percentages: the game's parser needs them.


def _stops(stops):
    text = ""
    for at, colour, *opacity in stops:
        text += f'<stop offset="{at}" stop-color="{colour}"' + "".join(f' stop-opacity="{a}"' for a in opacity) + "/>"
    return text


def grad(name, *stops, across=False):
    """A linear gradient. Each stop is a position, a colour and optionally an opacity."""
    end = 'x2="100%" y2="0%"' if across else 'x2="0%" y2="100%"'
    return f'<linearGradient id="{name}" x1="0%" y1="0%" {end}>{_stops(stops)}</linearGradient>'


def soft(name, *stops, radius=50):
    return f'<radialGradient id="{name}" cx="50%" cy="50%" r="{radius}%">{_stops(stops)}</radialGradient>'


# ---- The size of a drawing


def reach(*parts):
    """Returns the left, top, right and bottom edge of a drawing, including outlines."""
    drawing = SVG.parse(StringIO('<svg xmlns="http://www.w3.org/2000/svg">' + "".join(parts) + "</svg>"))
    boxes = [shape.bbox(with_stroke=True) for shape in drawing.elements() if isinstance(shape, Shape)]
    return [outermost(side) for outermost, side in zip((min, min, max, max), zip(*filter(None, boxes)))]


def fitted(size, *parts):
    """Scales and moves a drawing if it exceeds the margin of a square picture, which is 4 of 128."""
    left, top, right, bottom = reach(*parts)
    margin, middle = size / 32, size / 2
    if min(left, top) >= margin and max(right, bottom) <= size - margin:
        return "".join(parts)
    scale = min(1, (size - 2 * margin) / max(right - left, bottom - top))

    def start(low, high):
        low, high = (middle + (side - middle) * scale for side in (low, high))
        return middle * (1 - scale) + max(0, margin - low) - max(0, high - size + margin)

    return group(f"translate({start(left, right):.2f} {start(top, bottom):.2f}) scale({scale:.4f})", *parts)


# ---- Files

drawings = []  # functions that draw the pictures
written = []


def drawing(draw):
    drawings.append(draw)
    return draw


def save(name, size, *parts, left=0):
    """`left` is the width of the part to the left of x = 0."""
    width, height = size
    # Except regions, which are views without an outline.
    if name.startswith("UI/Icons/") and not name.startswith("UI/Icons/Regions/"):
        sides = reach(*parts)
        if min(sides[:2]) < 1 or sides[2] > width - 1 or sides[3] > height - 1:
            raise SystemExit(f"{name} is cut off by its own edge: it reaches from {sides[:2]} to {sides[2:]}")
    file = ASSETS / name
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" '
        f'viewBox="{-left} 0 {width} {height}">\n{"".join(parts)}\n</svg>\n'
    )
    written.append(name)


def backdrop(name, height, *stops):
    """Saves a vertical gradient as a narrow PNG, which the game stretches. An SVG would be calculated for each
    pixel."""
    width, rows = 64, b""
    for y in range(height):
        at = y / (height - 1)
        (start, above), (end, below) = next(pair for pair in zip(stops, stops[1:]) if at <= pair[1][0])
        share = (at - start) / (end - start)
        mixed = (int(above[i : i + 2], 16) * (1 - share) + int(below[i : i + 2], 16) * share for i in (1, 3, 5))
        rows += b"\0" + bytes([*map(round, mixed), 255]) * width

    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))

    header = chunk(b"IHDR", struct.pack(">IIBBBBB", width, height, 8, 6, 0, 0, 0))
    pixels = chunk(b"IDAT", zlib.compress(rows, 9))
    (ASSETS / name).write_bytes(b"\x89PNG\r\n\x1a\n" + header + pixels + chunk(b"IEND", b""))
    written.append(name)


def icon(name, *parts, folder="Materials"):
    """Saves an icon of 128 by 128. The game finds the picture of an item by the item's name."""
    save(f"UI/Icons/{folder}/{name}.svg", (128, 128), fitted(128, *parts))
    return "".join(parts)


def picture(name, x, y, size, folder="Materials"):
    """Puts an icon on another picture, with its middle at x and y."""
    text = (ASSETS / f"UI/Icons/{folder}/{name}.svg").read_text()
    inside = re.search(r"<svg[^>]*>(.*)</svg>", text, re.S).group(1)
    inside = re.sub(r'(id="|#)([a-z]\w*)(?=["\)])', rf"\1{name}_\2", inside)
    return group(f"translate({x - size / 2},{y - size / 2}) scale({size / 128})", inside)
