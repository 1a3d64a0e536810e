"""What runners wear, so that it suits every head: it stands before the face or floats over it.

The bobble belongs to Tamsk's hat, and makes room for what floats there.

0 is the place at the neck where the game hangs it, 0.95 above the ground; the mask hangs in the middle of the head. The cape
is in cape.py.
"""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

NECK, FLOATS = (0, 0.95, -0.10), 1.98


def worn(shape):
    x, y, z = NECK
    return shape.move(-x, -y, -z)


def lamp():
    """Hangs from a bent wire that grows out of the head. It shines at the player, who sees it from behind."""
    wire = sweep([(-0.05, 1.5, -0.05), (-0.22, 1.92, -0.06), (-0.16, 2.24, -0.06), (0.03, 2.33, -0.08), (0.12, 2.2, -0.14)], [0.035] * 5, 6, 2).paint("ink")
    hood = lathe([(0.22, 0), (0.23, 0.03), (0.16, 0.13), (0.06, 0.18), (0, 0.19)], 10).paint(mix("grape", "ink", 0.2), "grape")
    bulb = lathe([(0, -0.23), (0.11, -0.19), (0.17, -0.08), (0.16, 0.03)], 10).paint(mix("sun", "paper", 0.3))
    return wire + (hood + bulb).turn(pitch=22).move(0.12, 2.04, -0.21)


def glasses(glass, frame):
    def lens(x):
        rim = solid([(x + a * 0.13, 1.2 + b, z) for a in (-1, 1) for b in (-0.1, 0.09) for z in (-0.025, 0.025)], 0.03).paint(frame)
        pane = solid([(x + a * 0.1, 1.2 + b, z) for a in (-1, 1) for b in (-0.07, 0.06) for z in (-0.032, 0.032)], 0.02).paint(glass, mix(glass, "paper", 0.25))
        return (rim + pane).move(z=0.385)
    bridge = box(0.1, 0.05, 0.04, 0.015).move(0, 1.21, 0.385).paint(frame)
    arms = sum(sweep([(x * 0.26, 1.24, 0.38), (x * 0.36, 1.24, 0.22), (x * 0.38, 1.22, 0.0)], [0.022] * 3, 4, 1) for x in (-1, 1)).paint(frame)
    return lens(-0.145) + lens(0.145) + bridge + arms


def visor():
    """Goes round the whole face."""
    angles = np.radians(np.linspace(-62, 62, 11))
    band = 0
    for low, high, deep, paints in ((1.08, 1.33, 0.40, ("paper", "paper")), (1.12, 1.29, 0.408, ("grape", "ocean"))):
        rows = [(deep * math.sin(a), y, deep * math.cos(a)) for a in angles for y in (low, high)]
        band += Shape(rows, [(x, 0, z) for x, _, z in rows], [t for i in range(0, 20, 2) for t in ((i, i + 1, i + 2), (i + 1, i + 3, i + 2))]).paint(*paints)
    back = band.scale(1, 1, 1)
    back.normals, back.triangles = -back.normals, back.triangles[:, ::-1]
    return (band + back).move(z=0.035)  # before the eyes of all


def crown():
    ring = lathe([(0.15, -0.03), (0.2, -0.03), (0.21, 0.04), (0.16, 0.05)], 10).paint(mix("sun", "coral", 0.25), "sun")
    points = sum(solid([(x, y, z) for x, y in ((-0.06, 0), (0.06, 0), (0, 0.17)) for z in (-0.02, 0.02)], 0.018).move(z=-0.185).turn(yaw=72 * i) for i in range(5))
    gems = sum(lathe([(0.035, 0), (0, 0.03)], 6).turn(pitch=-90).move(0, 0.005, -0.205).turn(yaw=72 * i + 36) for i in range(5))
    return (ring + points.paint("sun", mix("sun", "paper", 0.5)) + gems.paint("petal")).turn(roll=8).move(0, FLOATS)


def mask():
    """Round the mouth; 0 is the middle of the head."""
    cup = lathe([(0.2, -0.06), (0.17, 0.06), (0.1, 0.12), (0, 0.13)], 10).turn(pitch=90).scale(1, 0.75).move(0, 1.08, 0.34).paint(mix("mint", "ocean", 0.5), "mint")
    filters = sum(lathe([(0.07, -0.03), (0.075, 0.05), (0, 0.06)], 8).turn(pitch=90).turn(yaw=40 * side).move(0.15 * side, 1.05, 0.40) for side in (-1, 1))
    return (cup + filters.paint("ink")).move(0, -1.15)


def fire():
    flame = 0
    for x, z, tall, paint in ((0, 0, 0.34, "coral"), (0.09, 0.03, 0.22, "sun"), (-0.09, -0.02, 0.24, "sun"), (0, -0.09, 0.18, "sun")):
        flame += sweep([(x, 0, z), (x * 1.3, tall * 0.45, z), (x * 0.7 + 0.03, tall, z)], [0.085, 0.07, 0.012], 7, 2).paint(mix(paint, "sun", 0.3), mix(paint, "sun", 0.8))
    return flame.move(0, FLOATS - 0.08)


def earth():
    clod = blob([(0, 0, 0, 0.13), (0.08, -0.01, 0.02, 0.09), (-0.08, 0, -0.02, 0.09)], 2).scale(1, 0.7).paint(mix("wood", "grape", 0.2), "grass")
    leaves = sum(sweep([(0, 0.05, 0), (0.07 * s, 0.18, 0), (0.2 * s, 0.24, 0)], [0.02, 0.06, 0.012], 6, 2, 0.4) for s in (-1, 1))
    return (clod + leaves.paint("mint", mix("grass", "paper", 0.2))).move(0, FLOATS)


def ice():
    def crystal(tall, wide):
        return solid([(wide * math.cos(a), y, wide * math.sin(a)) for a in np.radians(range(0, 360, 72)) for y in (0.04, tall * 0.7)] + [(0, 0, 0), (0, tall, 0)], 0.012)
    return (crystal(0.36, 0.08) + crystal(0.25, 0.055).turn(roll=-28).move(0.06) + crystal(0.25, 0.055).turn(roll=28).move(-0.06)).paint("sky", "paper").move(0, FLOATS - 0.08)


def wind():
    """Rings that get wider to the top."""
    rings = 0
    for height, radius in ((-0.08, 0.07), (0.02, 0.13), (0.13, 0.2)):
        rings += sweep([(radius * math.cos(a), height + 0.012 * a, radius * math.sin(a)) for a in np.linspace(height * 20, height * 20 + 5.2, 7)], [0.012, 0.03, 0.035, 0.035, 0.035, 0.03, 0.012], 5, 2)
    return rings.paint(mix("sky", "paper", 0.4), "paper").move(0, FLOATS)


def stars():
    ring = 0
    for i, paint in enumerate(("sun", "petal", "sky", "mint", "grape")):
        corners = [(r * math.sin(a), r * math.cos(a), 0) for r, a in zip([0.1, 0.05] * 5, np.arange(10) * math.pi / 5)]
        star = Shape(corners + [(0, 0, -0.04), (0, 0, 0.04)], corners + [(0, 0, -1), (0, 0, 1)], [(k, (k + 1) % 10, middle) for k in range(10) for middle in (10, 11)])
        ring += star.paint(paint).move(z=-0.27).turn(yaw=72 * i)
    return ring.turn(pitch=-8).move(0, FLOATS)


def bobble():
    return blob([(0, 0.40, 0, 0.13)], 2).paint(mix("sky", "paper", 0.7), "paper").turn(roll=5).move(0, 1.43)  # as the hat


save("accessories", {
    "Light_Helmet": worn(lamp()), "Sunglasses": worn(glasses("grape", "ink")), "Gas_Mask": mask(), "Crown": worn(crown()), "Aeon_Visor": worn(visor()),
    "Fire_Zuz": worn(fire()), "Earth_Zuz": worn(earth()), "Ice_Zuz": worn(ice()), "Wind_Zuz": worn(wind()), "Zuzzle_X": worn(stars()),
    "Bobble": worn(bobble()),
})
