"""The cape. 0 is the place at the neck where the game hangs it; it turns with the head, so its clips turn it back."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *
from glb import FRAME_RATE

BONES = {"Cape_1": (None, (0, 0, -0.10)), "Cape_2": ("Cape_1", (0, -0.22, -0.32)), "Cape_3": ("Cape_2", (0, -0.48, -0.36))}


def cloth():
    """Over the backpack and down to the knees, with soft folds."""
    rows = [(0.03, -0.05, 0.17), (0.11, -0.20, 0.24), (0.10, -0.36, 0.28), (-0.10, -0.44, 0.32), (-0.34, -0.43, 0.35), (-0.56, -0.41, 0.39), (-0.77, -0.39, 0.43)]
    columns = 9
    points, normals = [], []
    for i, (y, z, half) in enumerate(rows):
        for x in np.linspace(-1, 1, columns):
            fold = 0.022 * i / 6 * math.cos(x * 3 * math.pi)
            points.append((x * half, y, z + 0.10 * x * x + fold))
            normals.append((x * 0.45 + 0.25 * i / 6 * math.sin(x * 3 * math.pi), 0.8 if i < 2 else 0.15, -1))
    triangles = [t for i in range(len(rows) - 1) for j in range(columns - 1) for a in [i * columns + j]
                 for t in ((a, a + 1, a + columns), (a + 1, a + columns + 1, a + columns))]
    outside = Shape(points, normals, triangles).paint(mix("petal", "grape", 0.35), "petal")
    inside = Shape(np.array(points) + (0, 0, 0.012), -np.array(normals), triangles).paint(mix("grape", "ink", 0.2), "grape")
    shape = outside + inside
    down = -shape.points[:, 1]
    shape.weights = {"Cape_1": np.clip((0.34 - down) / 0.2, 0, 1), "Cape_3": np.clip((down - 0.36) / 0.25, 0, 1)}
    shape.weights["Cape_2"] = 1 - shape.weights["Cape_1"] - shape.weights["Cape_3"]
    collar = sweep([(0.16 * math.cos(a), 0.02, 0.1 + 0.16 * math.sin(a)) for a in np.radians(range(0, 361, 45))], [0.045] * 9, 6, 1, round_ends=False)
    clasp = lathe([(0.06, 0), (0, 0.04)], 8).turn(pitch=90).move(0, 0.0, 0.3)
    return shape + (collar.paint("sun") + clasp.paint("sun")).bind("Cape_1")


def flutter(seconds, lifted, wave, beats=1):
    """Lifted: degrees of each bone; wave: how much they swing, one after the other."""
    times = np.linspace(0, 1, round(seconds * FRAME_RATE) + 1)
    return {(bone, "rotation"): np.array([quaternion(turning(pitch=lift + swing * math.sin(2 * math.pi * (beats * t - 0.18 * i)),
                                                             roll=swing * 0.25 * math.sin(2 * math.pi * (beats * t - 0.18 * i) + 1))) for t in times])
            for i, (bone, lift, swing) in enumerate(zip(BONES, lifted, wave))}


save("cape", {"Cape": cloth()}, BONES, {
    "Cape_Idle": flutter(3.2, (0, 0, 0), (1.5, 3, 5)),
    "Cape_Run": flutter(0.5, (22, 18, 12), (4, 7, 13)),
    "Cape_Jump": flutter(0.6, (30, 22, 18), (3, 7, 12)),
    "Cape_Glide": flutter(0.8, (48, 16, 6), (3, 5, 10)),
    "Cape_Slide": flutter(0.3, (44, 6, 4), (2, 4, 9)),
    "Cape_Fly": flutter(0.4, (62, 8, 4), (2, 5, 11)),
})
