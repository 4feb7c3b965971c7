"""Draws all pictures of the game: python3 tools/draw

The resulting SVG files are stored in Assets, so a build doesn't need this program. The Debian package
python3-svgelements measures the icons, and one that would be cut off at its edge is refused. To see the pictures:
./run look look_icons, look_skills, look_houses or look_characters.
"""
import json

import pen
# Each module registers its drawings.
import battle, boosts, characters, fights, gifts, icons, kit, missions, opening, places, settings, shop, skills, splash, tower, town, wars


def sheet(name, width, height, cells):
    """Writes a scene to Assets/Samples/look that shows pictures side by side."""
    objects = ",\n      ".join(cells)
    text = (
        '{ "type": "Scene", "objects": [\n'
        '  { "name": "Canvas", "Canvas": { "ReferenceSize": [1280, 720], "Match": -1 }, "children": [\n'
        '    { "name": "Sheet", "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [0, 0] },\n'
        f'      "Image": {{ "Color": "#5F86DC" }}, "GridGroup": {{ "CellSize": [{width}, {height}], "Alignment": "MiddleCenter" }}, "children": [\n'
        f"      {objects} ] }} ] }} ] }}\n"
    )
    json.loads(text)
    (pen.ASSETS / f"Samples/look/{name}.scene").write_text(text)


def picture(path):
    return f'{{ "name": "{path.stem}", "Image": {{ "Sprite": "{path.relative_to(pen.ASSETS.parent)}", "KeepsAspect": true }} }}'


def figure(name, family):
    template = f"Assets/characters/{family}/{name}/prefabs/{name}_1.template"
    place = '"at": [0, -90, 0], "turn": [0, 90, 0], "scale": [76, 76, 76]'
    return f'{{ "name": "Place", "UiRect": {{}}, "children": [{{ "copy": "{template}", {place} }}] }}'


for draw in pen.drawings:
    draw()
folders = sorted(folder for folder in (pen.ASSETS / "UI/Icons").iterdir() if folder.name != "Skills")
sheet("look_icons", 60, 60, [picture(file) for folder in folders for file in sorted(folder.glob("*.svg"))])
sheet("look_skills", 70, 70, [picture(file) for file in sorted((pen.ASSETS / "UI/Icons/Skills").glob("*.svg"))])
sheet("look_fights", 300, 190, [picture(file) for file in sorted((pen.ASSETS / "UI/Fights").glob("*.svg"))])
sheet("look_houses", 244, 230, [picture(file) for file in sorted((pen.ASSETS / "home_items").glob("*.svg"))])
sheet("look_characters", 155, 220, [figure(name, who[0]) for name, who in characters.CAST.items()])
print(len(pen.written), "pictures")
