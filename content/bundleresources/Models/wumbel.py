"""Wumbel, a whirlwind in a green coat, with a whirl on the back."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from figure import *


def head():
    """Rings that get wider to the top, each a little off the middle."""
    rows = [(0.0, 0.94), (0.17, 0.95), (0.20, 1.00), (0.235, 1.02), (0.29, 1.08), (0.27, 1.12), (0.325, 1.16), (0.36, 1.24), (0.325, 1.30), (0.40, 1.35),
            (0.445, 1.43), (0.40, 1.49), (0.48, 1.54), (0.54, 1.62), (0.52, 1.69), (0.44, 1.71), (0.32, 1.66), (0, 1.62)]
    wind = lathe(rows, 14, 75)
    swirl = (wind.points[:, 1] - 1.2) * 9
    wind.points[:, 0] += 0.035 * np.sin(swirl)
    wind.points[:, 2] += 0.025 * np.cos(swirl) - 0.02
    wind = wind.paint("grape", mix("grape", "paper", 0.35))
    inside = (wind.points[:, 1] > 1.6) & (np.hypot(wind.points[:, 0], wind.points[:, 2]) < 0.48)
    wind.colours[inside, :3] = mix("grape", "paper", 0.7)
    leaf = solid([(0, 0, -0.1), (0.045, 0, 0), (-0.045, 0, 0), (0, 0, 0.1), (0, 0.02, 0)], 0.01)
    leaves = leaf.turn(20, 40, 30).move(0.50, 1.30, -0.10).paint("grass") + leaf.turn(-20, 110, -30).move(-0.42, 1.16, -0.16).paint("mint") \
        + leaf.turn(30, 200, 20).move(-0.15, 1.86, 0.05).paint("grass")
    return softly(wind, 1.2, 1.7) + softly(leaves, 1.0, 1.7) + face(0.05)


def whirl():
    arms = button(0, 0, 0, 0.05, 0.05, 0.04, 8).turn(yaw=180).paint("paper")
    for i in range(2):
        curl = [(0.24 * t * math.cos(5.2 * t), 0.24 * t * math.sin(5.2 * t), 0) for t in (0.12, 0.35, 0.55, 0.75, 0.92, 1.05)]
        arms += limb(curl, [0.03, 0.036, 0.04, 0.042, 0.036, 0.02], 6).turn(roll=180 * i).paint("paper")
    return arms


save(*figure("wumbel", "Wumbel", head(), whirl(), mix("mint", "ocean", 0.4), mix("grass", "mint", 0.55), "sand", mix("grape", "paper", 0.45), mix("grape", "ink", 0.15)))
