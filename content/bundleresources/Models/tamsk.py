"""Tamsk, a snowball with a bobble hat and a scarf, and a snow crystal on the back. The bobble itself is in accessories.glb."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from figure import *

WOOL, WOOL_LOW = "petal", mix("petal", "grape", 0.35)


def head():
    snow = blob([(0, 1.26, 0, 0.36)], 5)
    snow.triangles = snow.triangles[(snow.points[snow.triangles][:, :, 1] < 1.45).any(axis=1)]  # the rest is under the hat
    brim = lathe([(0.33, -0.07), (0.385, -0.05), (0.39, 0.05), (0.32, 0.08)], 14)
    cap = lathe([(0.335, 0), (0.325, 0.11), (0.25, 0.22), (0.12, 0.28), (0, 0.29)], 12).move(0, 0.03)
    hat = (brim.paint("paper") + cap.paint(WOOL_LOW, WOOL)).turn(roll=5).move(0, 1.43)
    scarf = lathe([(0.19, -0.05), (0.27, -0.03), (0.27, 0.05), (0.19, 0.07)], 10).move(0, 0.95).paint(WOOL_LOW, WOOL)
    tail = limb([(-0.19, 0.94, 0.14), (-0.24, 0.80, 0.24), (-0.25, 0.62, 0.27)], [0.05, 0.06, 0.065], 6).scale(1, 1, 0.9)
    return softly(snow.paint(mix("sky", "paper", 0.35), "paper"), 1.4, 1.7, 0.4) + softly(hat, 1.4, 1.85) + face(0.035) \
        + (scarf + tail.paint(WOOL_LOW, WOOL)).bind("Spine")


def crystal():
    star = 0
    for i in range(6):
        ray = sweep([(0, 0, 0), (0, 0.25, 0)], [0.028, 0.028], 4, 1)
        fork = sweep([(-0.075, 0.21, 0), (0, 0.14, 0), (0.075, 0.21, 0)], [0.022] * 3, 4, 1)
        star += (ray + fork).turn(roll=60 * i)
    return star.paint("paper")


save(*figure("tamsk", "Tamsk", head(), crystal(), mix("ocean", "ink", 0.35), mix("mint", "ocean", 0.5), WOOL, mix("sky", "paper", 0.6), mix("ocean", "ink", 0.2)))
