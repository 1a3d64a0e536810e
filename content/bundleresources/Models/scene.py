"""Draws the street as a run may show it: to judge a new piece among the others.

/usr/bin/python3 scene.py street.png    a look at it
/usr/bin/python3 scene.py               draws the site's pictures anew: what one sees through a gateway, and in the menu
"""
import sys

from view import CONTENT, FOLDER, Model, Picture, np, os


def scene(path, width=1080, height=1920, runner=True, **values):
    street, pickups, dovrin = (Model(os.path.join(FOLDER, name + ".glb")) for name in ("street", "pickups", "runner"))
    picture = Picture()
    gold = np.array([[(255, 201, 60), (255, 224, 144), (255, 159, 75)]]) / 255  # as in textures/coins.svg
    pieces = {name: model.corners(name, texture=gold ** 2.2 if name == "coin" else None) for model in (street, pickups) for name in model.meshes}

    def shade(x, y, z, width, length):
        picture.add(pieces["shadow"], x, y + 0.012, z, size=(width, 1, length), layer="shadows")

    def put(name, x, z, width, length, tall=0.5, yaw=None, y=None):
        """With its shadow, which falls away from the sun."""
        y = (0.3 if abs(x) > 5 else 0.17 if abs(x) > 3 else 0) if y is None else y
        picture.add(pieces[name], x, y, z, (180 if x < -3 else 0) if yaw is None else yaw)
        shade(x + tall * 0.5, y, z + tall * 0.7, width, length)

    grounds = ["ground_lawn"] * 3 + ["ground_square"] * 3 + ["ground_lawn"] * 2 + ["ground_crossing"] + ["ground_lawn"] * 3 + ["ground_canal"] * 6
    for step in range(-1, 26):
        for x, name in ((-2, "lane_left"), (0, "lane_middle"), (2, "lane_puddle" if step in (1, 9) else "lane_right")):
            picture.add(pieces[name], x, 0, step * 6)
        picture.add(pieces[grounds[step % len(grounds)]], 0, 0, step * 6)

    for name, x, z, wide, long, tall in (
            ("cottage_rose", 8.4, 5, 3.2, 4, 3), ("bakery", 8.6, 13, 3, 3.4, 2.2), ("townhouse", 8.2, 21, 3, 3, 3), ("windmill", 10.5, 30, 2.4, 2.4, 4),
            ("townhouse_mint", -7.8, 6, 3, 3, 3), ("cottage", -8.4, 14, 3.2, 4, 3), ("clock_tower", -9, 24.5, 1.8, 1.8, 5), ("cottage_rose", -8.4, 33, 3.2, 4, 3),
            ("cottage", 8.4, 38, 3.2, 4, 3), ("townhouse_mint", 8.2, 62, 3, 3, 3), ("townhouse", -8.2, 42, 3, 3, 3),
            ("tree", 6.3, 9.4, 1.7, 1.6, 2.6), ("tree_blossom", 6.4, 25.5, 1.7, 1.6, 2.6), ("tree", -6.4, 10, 1.7, 1.6, 2.6), ("tree_blossom", -6.4, 18.5, 1.7, 1.6, 2.6),
            ("tree", -6.4, 38, 1.7, 1.6, 2.6), ("tree_blossom", 6.3, 34, 1.7, 1.6, 2.6), ("bush", 5.7, 2, 0.6, 0.9, 0.5), ("hedge", -5.7, 2.4, 0.5, 1.2, 0.5),
            ("hedge", -5.7, 5, 0.5, 1.2, 0.5), ("fence", 5.4, 36, 0.3, 1.2, 0.4), ("fence", 5.4, 38, 0.3, 1.2, 0.4), ("flower_box", 5.0, 11.5, 0.5, 0.8, 0.4),
            ("flower_box", 5.0, 14.5, 0.5, 0.8, 0.4), ("cafe", 5.4, 18, 1.2, 1.2, 0.8), ("fountain", -5.2, 28, 1.4, 1.4, 0.5), ("lamp", 3.9, 16, 0.3, 0.3, 0.5),
            ("lamp", -3.9, 8, 0.3, 0.3, 0.5), ("lamp", 3.9, 40, 0.3, 0.3, 0.5), ("bench", -4.6, 12.5, 0.6, 1.2, 0.5), ("letter_box", 4.3, 7, 0.4, 0.4, 0.5),
            ("pinwheel_post", -4.2, 17, 0.3, 0.3, 0.5), ("puff", 4.6, 31, 0.8, 1.0, 0.4), ("barrier", -2, 10, 1.2, 0.9, 0.5), ("crate", 0, 20, 1.2, 0.9, 0.5),
            ("van", 2, 27, 1.2, 2.2, 0.8), ("gate_2", -2, 33, 2.4, 0.5, 0.5), ("tram", -2, 46, 1.4, 5, 0.8)):
        put(name, x, z, wide, long, tall)
    picture.add(pieces["sails"], 10.5 - 1.75 + 1.75, 0.3 + 4.35, 30, 0)
    picture.add(pieces["pinwheel"], -4.2, 1.92, 17)
    picture.add(pieces["balloon"], -15, 17, 70)
    for z in (18, 42, 66):
        picture.add(pieces["flags"], 0, 0, z)
    for i in range(10):
        z = 8 + i * 1.75
        picture.add(pieces["coin"], 0, 0.62 + max(0, 1.5 - ((z - 20) / 4.2) ** 2), z, i * 17 - 20)
        shade(0, 0, z, 0.4, 0.3)
    picture.add(pieces["magnet"], 2, 0.9, 14, 15)
    shade(2, 0, 14, 0.5, 0.35)
    if runner:
        picture.add(dovrin.corners("Dovrin", "Super_Zuz_Run_Loop", 0.19), 0, 0, 1.2)
        shade(0, 0, 1.2, 0.5, 0.45)
    picture.add(pieces["sky"], 0, -14, 118, layer="backdrop")
    picture.save(path, width, height, **{"eye": (0, 3.75, -4.0), "target": (0, 1.75, 6)} | values)


if __name__ == "__main__":
    if len(sys.argv) > 1:
        scene(sys.argv[1])
    else:
        for picture in "textures/portal images/MiniScene_MiniTown.png", "Sprites/View_MiniTown.png":
            scene(os.path.join(CONTENT, "mainmenures", picture), 512, 512, False, eye=(0.6, 3.0, -1.5), target=(0.2, 2.3, 8), view=50)
