"""What stands in the menu."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *
from track import heaven


def stand():
    """For who is chosen: 1.32 round, 0.16 high."""
    edge = lathe([(1.2, 0), (1.32, 0.03), (1.32, 0.11), (1.25, 0.16), (1.0, 0.16)], 32).paint(mix("kerb", "grape", 0.2), "paper")
    rings = sum(lathe([(outer, 0.162), (inner, 0.162)], 32).paint(paint) for outer, inner, paint in
                ((1.02, 0.88, mix("sky", "ocean", 0.35)), (0.88, 0.82, "paper"), (0.82, 0.0, mix("sky", "ocean", 0.35))))
    return edge + rings


def small_stand():
    """For those who wait behind: 0.8 round, 0.12 high."""
    edge = lathe([(0.74, 0), (0.8, 0.03), (0.8, 0.08), (0.76, 0.12), (0.62, 0.12)], 20).paint(mix("kerb", "grape", 0.2), "paper")
    return edge + lathe([(0.64, 0.122), (0.0, 0.122)], 20).paint(mix("grape", "paper", 0.35))


def meadow():
    """From the town to the hills, 300 wide and 70 deep."""
    green, haze = mix("mint", "paper", 0.5), mix("sky", "paper", 0.55)
    return heaven((0, mix(green, "grass", 0.25)), (25, green), (70, haze)).turn(pitch=90)


save("menu", {"stand": stand(), "small_stand": small_stand(), "meadow": meadow()})
