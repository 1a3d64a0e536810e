"""The wing that a boot wears while its runner jumps high: hangs at the right ankle and points to the right."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *
from glb import FRAME_RATE

BONES = {"Wing": (None, (0.10, 0.16, -0.03)), "Tip": ("Wing", (0.24, 0.24, -0.05))}


def feathers():
    wing = 0
    for far, up in ((1.3, 0.07), (1.05, -0.03), (0.8, -0.11)):
        feather = sweep([(0, 0, 0), (0.14 * far, 0.10 * far + up * 0.4, -0.03), (0.30 * far, 0.17 * far + up, -0.06)], [0.05, 0.065, 0.025], 6, 2, 0.5)
        wing += feather.move(*BONES["Wing"][1])
    tip = np.clip((wing.points[:, 0] - 0.18) / 0.14, 0, 1)
    wing = wing.paint(mix("sky", "paper", 0.4), "paper")
    wing.weights = {"Wing": 1 - tip, "Tip": tip}
    return wing


def beat(seconds, angle):
    """Angle: of the wing at a time from 0 to 1. The tip comes late."""
    times = np.linspace(0, 1, round(seconds * FRAME_RATE) + 1)
    return {("Wing", "rotation"): np.array([quaternion(turning(roll=angle(t))) for t in times]),
            ("Tip", "rotation"): np.array([quaternion(turning(roll=0.7 * (angle(t - 0.08) - angle(t)) + 4)) for t in times])}


save("wing", {"Wing": feathers()}, BONES, {
    "Wing_Rest": beat(0.8, lambda t: 8 * math.sin(2 * math.pi * t)),
    "Wing_Jump": beat(0.3, lambda t: -55 * math.sin(2 * math.pi * t)),   # down, then up: it lifts
    "Wing_Glide": beat(0.5, lambda t: 20 + 10 * math.sin(2 * math.pi * t)),
    "Wing_Land": beat(0.4, lambda t: 45 * (1 - min(max(t, 0), 1)) ** 2),
})
