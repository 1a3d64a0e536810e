"""Dovrin, the first runner: a small cloud in a blue coat, who carries a pinwheel on the back. With the clips of all runners."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from figure import *
from moves import clips

COAT, COAT_LOW = mix("ocean", "grape", 0.15), mix("ocean", "grape", 0.5)
CLOUD, CLOUD_LOW = "paper", mix("sky", "paper", 0.45)


def head():
    cloud = blob([(0, 1.22, 0.02, 0.30), (0.31, 1.15, 0, 0.21), (-0.31, 1.15, 0, 0.21), (0.20, 1.42, -0.03, 0.21),
                  (-0.12, 1.48, 0.02, 0.25), (0.04, 1.21, -0.19, 0.21)], 7, 0.015)
    below = cloud.points[:, 1] < 1
    cloud.points[below, 1] = 1 + (cloud.points[below, 1] - 1) / 2  # clouds are flat below
    return softly(cloud.paint(CLOUD_LOW, CLOUD), 1.25, 1.7) + face()


def pinwheel():
    wheel = button(0, 0, 0, 0.055, 0.055, 0.04, 10).turn(yaw=180).paint("sun")
    for i in range(4):
        vane = solid([(x, y, z) for z in (-0.01, 0.01) for x, y in ((0, 0), (0, 0.29), (0.12, 0.22), (0.15, 0.10))], 0.01)
        wheel += vane.paint("petal" if i % 2 else "paper").turn(yaw=-16).turn(roll=90 * i)
    return wheel


save(*figure("runner", "Dovrin", head(), pinwheel(), COAT_LOW, COAT, "grape", mix(CLOUD_LOW, CLOUD, 0.6), "grape"), clips())
