"""Four chests that open: chest_good.glb, chest_better.glb, chest_best.glb and chest_mystery.glb. Their front looks at -z."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *
from glb import FRAME_RATE
from motion import flow

BONES = {"Chest": (None, (0, 0, 0)), "Lid": ("Chest", (0, 0.5, 0.36))}


def chest(low, high, band, lock, sign=0):
    base = solid([(x * w, y, z * 0.36) for y, w in ((0, 0.5), (0.5, 0.55)) for x in (-1, 1) for z in (-1, 1)], 0.06).paint(low, mix(low, high, 0.5))
    inside = solid([(x * 0.46, y, z * 0.28) for y in (0.35, 0.52) for x in (-1, 1) for z in (-1, 1)], 0.03).paint(mix(low, "shade", 0.5))
    gold = blob([(0, 0.42, 0, 0.2), (0.22, 0.40, 0.03, 0.16), (-0.22, 0.40, 0, 0.17), (0.08, 0.44, -0.12, 0.12)], 3, 0.03).above(0.4).paint(mix("sun", "coral", 0.2), mix("sun", "paper", 0.3))
    section = [(math.cos(a) * 0.4, math.sin(a) * 0.33) for a in np.radians(range(0, 181, 30))]
    lid = solid([(x * 0.57, 0.5 + y, z) for x in (-1, 1) for z, y in section], 0.05).paint(mix(low, high, 0.5), high)
    straps = sum(solid([(x + d, 0.5 + y * 1.06, z * 1.06) for d in (-0.07, 0.07) for z, y in section], 0.025).above(0.515) for x in (-0.33, 0.33))
    feet = sum(solid([(x + d, y, z * 0.4) for d in (-0.07, 0.07) for y in (0.02, 0.49) for z in (-1, 1)], 0.025) for x in (-0.32, 0.32))
    plate = solid([(x * 0.13, y, z) for x in (-1, 1) for y in (0.40, 0.66) for z in (-0.47, -0.38)], 0.03).paint(lock) \
        + lathe([(0.04, 0), (0, 0.02)], 6).turn(pitch=-90).scale(1, 1.4).move(0, 0.52, -0.475).paint("ink")
    return (base + inside + gold + feet.paint(band)).bind("Chest") + (lid + straps.paint(band) + plate + sign).bind("Lid")


def sparks(paint):
    """Little discs on the lid."""
    return sum(lathe([(size, 0), (0, 0.03)], 8).turn(pitch=-90 + 48).move(x, 0.5 + y, -z).paint(paint)
               for x, y, z, size in ((-0.1, 0.27, 0.29, 0.07), (0.12, 0.2, 0.35, 0.05), (0.02, 0.33, 0.2, 0.045)))


def moved(seconds, keys, loop=False):
    """Keys: time, and for the chest height, tilt and stretch, for the lid how far it is open."""
    path = flow([(time, {"Chest": dict(y=y, roll=roll, stretch=stretch), "Lid": dict(pitch=lid)}) for time, y, roll, stretch, lid in keys], loop)
    poses = [path(t) for t in np.linspace(0, 1, round(seconds * FRAME_RATE) + 1)]
    tall = np.array([1 + pose["Chest"]["stretch"] for pose in poses])
    return {("Chest", "translation"): np.array([(0, pose["Chest"]["y"], 0) for pose in poses]),
            ("Chest", "rotation"): np.array([quaternion(turning(roll=pose["Chest"]["roll"])) for pose in poses]),
            ("Chest", "scale"): np.stack([tall ** -0.5, tall, tall ** -0.5], axis=1),
            ("Lid", "rotation"): np.array([quaternion(turning(pitch=max(pose["Lid"]["pitch"], 0))) for pose in poses])}


CLIPS = {
    "Chest_Idle": moved(1.6, [(0, 0, 0, 0, 0), (0.1, 0, 2.5, 0.02, 2), (0.2, 0, -2.5, -0.02, 0), (0.3, 0, 1.5, 0.01, 1), (0.4, 0, 0, 0, 0), (0.7, 0, 0, 0.012, 0), (1, 0, 0, 0, 0)], True),
    "Chest_Open": moved(1.4, [(0, 0, 0, 0, 0), (0.18, 0, 3, -0.14, 0), (0.26, 0, -3, -0.18, 0), (0.38, 0.34, 0, 0.16, 4), (0.5, 0, 0, -0.2, 20), (0.6, 0, 0, 0.12, 118),
                              (0.7, 0, 0, -0.04, 96), (0.78, 0, 0, 0.01, 108), (1, 0, 0, 0, 105)]),
}
KINDS = {
    "good": chest(mix("wood", "grape", 0.3), mix("wood", "sand", 0.25), "sun", "sun"),
    "better": chest(mix("ocean", "grape", 0.35), mix("sky", "ocean", 0.4), "paper", "sun"),
    "best": chest(mix("grape", "ink", 0.2), mix("grape", "petal", 0.35), "sun", mix("sun", "paper", 0.5), sparks(mix("sun", "paper", 0.5))),
    "mystery": chest("ink", mix("ink", "grape", 0.6), "petal", "mint", sparks("mint")),
}
for kind, shape in KINDS.items():
    save("chest_" + kind, {"chest_" + kind: shape.shade(0.45, 0.3)}, BONES, CLIPS)
