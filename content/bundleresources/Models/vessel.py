"""For the flight of the hero: the rocket that a runner rides on, and the place from which it starts."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *


def rocket():
    """Points up, its seat in the middle at 0; hangs on the runner's bone "feichuan"."""
    hull = lathe([(0, -1.0), (0.2, -0.98), (0.34, -0.7), (0.4, -0.2), (0.36, 0.3), (0.22, 0.7), (0, 0.95)], 12).paint(mix("sky", "paper", 0.6), "paper")
    hull.colours[hull.points[:, 1] > 0.35, :3] = colour("grape")
    band = lathe([(0.405, -0.35), (0.415, -0.2), (0.405, -0.05)], 12).paint("ocean")
    nozzle = lathe([(0.26, -1.12), (0.18, -0.94)], 10).paint("ink")
    fins = sum(solid([(x, y, z) for x, y in ((0.3, -0.3), (0.3, -0.85), (0.72, -1.15), (0.68, -0.75)) for z in (-0.05, 0.05)], 0.045).turn(yaw=yaw) for yaw in (0, 120, 240))
    glass = lathe([(0.15, 0), (0, 0.05)], 10).turn(pitch=-90).move(0, 0.12, -0.38).paint("ocean", "sky") + lathe([(0.14, -0.02), (0.2, 0.0), (0.14, 0.05)], 10).turn(pitch=-90).move(0, 0.12, -0.36).paint("sun")
    return hull + band + nozzle + fins.paint(mix("grape", "ink", 0.2), "grape") + glass


def pad():
    """A trampoline of cloud in a golden hoop: run into it. 1.7 wide."""
    cloud = sum(blob([(0.72 * math.cos(a), 0.16, 0.72 * math.sin(a), 0.24)], 2) for a in np.radians(range(0, 360, 45)))
    skin = lathe([(0.72, 0.3), (0.35, 0.27), (0, 0.25)], 14).paint("ocean", "sky")
    hoop = lathe([(0.72, 0.24), (0.8, 0.3), (0.72, 0.36), (0.66, 0.3)], 16, 100).paint(mix("sun", "coral", 0.2), mix("sun", "paper", 0.3))
    arrow = Shape([(x, 0.33, z) for x, z in ((-0.3, -0.1), (0, 0.3), (0.3, -0.1), (0.3, -0.32), (0, 0.06), (-0.3, -0.32))], [(0, 1, 0)] * 6, [(0, 1, 5), (1, 4, 5), (1, 2, 3), (1, 3, 4)])
    return cloud.above(0).paint(mix("sky", "paper", 0.55), "paper") + skin + hoop + arrow.paint("paper")


save("vessel", {"rocket": rocket().shade(0.4, 0.3, ground=False), "pad": pad()})
