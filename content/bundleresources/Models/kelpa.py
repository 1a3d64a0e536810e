"""Kelpa, a wave in a pink raincoat, with a lifebelt on the back."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from figure import *


def head():
    """Rises and curls over to one side, with foam along the crest."""
    curl = [(0.03, 1.08, 0), (0.01, 1.22, 0), (-0.06, 1.42, -0.01), (-0.10, 1.60, -0.02), (-0.03, 1.75, -0.02), (0.12, 1.80, -0.02),
            (0.25, 1.74, -0.01), (0.31, 1.64, 0)]
    water = sweep(curl, [0.33, 0.355, 0.31, 0.24, 0.17, 0.115, 0.075, 0.035], 14, 2)
    water.points[:, 1] = np.maximum(water.points[:, 1], 0.96)
    water = water.paint(mix("ocean", "grape", 0.12), mix("sky", "ocean", 0.25))
    crest = (water.normals @ unit((-0.75, 0.6, 0)) > 0.55) & (water.points[:, 1] > 1.3)
    water.colours[crest, :3] = mix("sky", "paper", 0.5)
    foam = 0
    for x, y, size in ((-0.345, 1.42, 0.085), (-0.33, 1.60, 0.10), (-0.20, 1.78, 0.11), (-0.01, 1.90, 0.10), (0.19, 1.86, 0.085)):
        foam += blob([(x, y, -0.02, size)], 2)
    splash = lathe([(0.24, -0.05), (0.37, -0.03), (0.40, 0.03), (0.34, 0.08)], 20)
    splash.points *= 1 + 0.09 * np.sin(np.arctan2(splash.points[:, 2], splash.points[:, 0]) * 10)[:, None] * (1, 0.5, 1)
    return softly(water, 1.25, 1.8) + softly(foam.paint(mix("sky", "paper", 0.6), "paper"), 1.25, 1.8) \
        + splash.scale(0.93, 0.8, 0.9).move(0, 0.965).paint(mix("sky", "paper", 0.6), "paper").bind("Head") + face(0.045)


def lifebelt():
    belt = 0
    for i in range(8):
        part = [(0.185 * math.cos(a), 0.185 * math.sin(a), 0) for a in np.radians((45 * i - 23, 45 * i, 45 * i + 23))]
        belt += sweep(part, [0.066] * 3, 7, 1, round_ends=False).paint("paper" if i % 2 else "ocean")
    return belt


save(*figure("kelpa", "Kelpa", head(), lifebelt(), mix("petal", "grape", 0.4), "petal", "paper", mix("sky", "ocean", 0.35), mix("petal", "grape", 0.55)))
