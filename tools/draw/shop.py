"""The backgrounds of goods in the shop: rays on a colour, and flames for the best offers."""
from pen import *

WIDTH, HEIGHT = 260, 352


def background(name, colour, *parts):
    save(
        f"UI/Materials/Shop_bgs/shop_background_{name}.svg",
        (WIDTH, HEIGHT),
        soft("light", (0, lighter(colour, 0.5)), (1, colour), radius=70),
        box(0, 0, WIDTH, HEIGHT, 0, "url(#light)"),
        rays(WIDTH / 2, HEIGHT / 2, 280, 14, WHITE, 0.2),
        *parts,
    )


def flames(colour):
    """Three rows of flames along the lower edge."""

    def row(height, shade, shift):
        tips = "".join(f" Q{x + 6} {HEIGHT - height * 0.5} {x + 26} {HEIGHT - height - (x // 52 % 2) * 22} Q{x + 30} {HEIGHT - height * 0.6} {x + 52} {HEIGHT - 20}" for x in range(-52 + shift, WIDTH, 52))
        return path(f"M{-52 + shift} {HEIGHT} V{HEIGHT - 20}{tips} V{HEIGHT} Z", shade)

    return row(120, darker(colour, 0.86), 0) + row(80, lighter(colour, 0.3), 26) + row(44, lighter(colour, 0.65), 0)


@drawing
def backgrounds():
    background("blue_01", "#4FA8FF")
    background("violet_01", "#B16CFF")
    background("green_01", "#5CCB3C")
    background("orange_03", ORANGE)
    background("flames_green_02", "#3FC46A", flames("#3FC46A"))
    background("flames_purple_02", VIOLET, flames(VIOLET))


@drawing
def sale():
    save(
        "UI/Badges/sale.svg",
        (96, 96),
        path(star(48, 48, 45, 0.84, 12), RED, 5),
        oval(48, 48, 32, lighter(RED, 0.15)),
    )


@drawing
def pieces():
    # The frame covers the edge of a card's picture, so that its corners are round at any size.
    hole = "M15 1 Q1 1 1 15 V49 Q1 63 15 63 H49 Q63 63 63 49 V15 Q63 1 49 1 Z"
    lip = "M1 45 V49 Q1 63 15 63 H49 Q63 63 63 49 V45 Q63 59 49 59 H15 Q1 59 1 45 Z"
    save("Features/Store/window.svg", (64, 64), path(f"M0 0 H64 V64 H0 Z {hole}", CREAM), path(lip, NIGHT, opacity=0.25))
    for name, colour in (("money", ORANGE), ("goods", "#5CCB3C")):  # buttons of the first store
        save(
            f"Features/Store/{name}.svg",
            (64, 64),
            box(1, 1, 62, 62, 18, NIGHT),
            box(5, 5, 54, 54, 14, darker(colour, 0.7)),
            box(5, 5, 54, 47, 14, darker(colour, 0.92)),
            box(8, 8, 48, 20, 11, colour),
        )
    save("Features/Store/holder.svg", (64, 64), box(2, 2, 60, 60, 16, NIGHT, opacity=0.25))
    sprites = ",\n".join(
        f'  "{name}": {{ "type": "Sprite", "Name": "{name}", "Texture": "Assets/Features/Store/{name}.svg", '
        f'"Rect": [0, 0, 64, 64], "Border": [22, 26, 22, 22] }}'
        for name in ("window", "money", "goods", "holder")
    )
    (ASSETS / "Features/Store/store.asset").write_text(f'{{ "type": "Atlas", "Sprites": {{\n{sprites} }} }}\n')


@drawing
def offers():
    save("Features/LiveOps/fade.svg", (32, 72), grad("d", (0, WHITE, 0), (1, WHITE, 1)), box(0, 0, 32, 72, 0, "url(#d)"))
