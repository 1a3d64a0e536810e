"""What stands in the menu, and the hand that shows where to touch."""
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


def hand():
    """A white glove that points up, its fingertip at 0; the palm looks at -z."""
    finger = limb([(0, -0.12, 0), (0, -0.5, 0)], [0.12, 0.13], 8)
    fist = blob([(0.1, -0.62, 0, 0.26), (0.24, -0.58, 0, 0.2), (0.02, -0.74, 0, 0.24), (0.2, -0.76, 0, 0.22)], 4, 0.03).scale(1, 1, 0.7)
    thumb = limb([(-0.12, -0.78, -0.05), (-0.22, -0.56, -0.08)], [0.11, 0.1], 7)
    folds = sum(limb([(x, -0.46, -0.1), (x, -0.6, -0.19)], [0.1, 0.1], 6) for x in (0.2, 0.36))
    cuff = lathe([(0.16, -0.08), (0.27, -0.06), (0.27, 0.06), (0.18, 0.08)], 12).move(0.1, -1.0).paint("grape")
    return (finger + fist + thumb + folds).paint(mix("sky", "paper", 0.5), "paper").shade(0.5, 0.25, ground=False) + cuff


def rainbow():
    """Stands on the ground, 5.4 wide."""
    bows = 0
    for i, paint in enumerate(("petal", mix("sun", "petal", 0.15), "mint", "ocean", "grape")):
        radius = 2.6 - 0.23 * i
        path = [(radius * math.cos(a), radius * math.sin(a), 0) for a in np.linspace(0, math.pi, 9)]
        bows += sweep(path, [0.125] * 9, 6, 2, round_ends=False).paint(mix(paint, "paper", 0.12))
    return bows


def clouds():
    """A bank of clouds to stand before or behind, 7 wide, flat below."""
    bank = sum(blob([(-0.75, 0.3, 0, 0.6), (0, 0.6, 0.05, 0.8), (0.8, 0.3, 0, 0.62), (0.15, 0.25, -0.4, 0.6)], 5, 0.05).scale(*size).move(x, 0, z)
               for x, z, size in ((-2.2, 0.1, (1, 1, 1)), (0.0, -0.1, (0.95, 0.8, 0.9)), (2.2, 0.15, (-1.05, 1.12, 1))))
    bank.points[:, 1] = np.where(bank.points[:, 1] < 0, bank.points[:, 1] * 0.25, bank.points[:, 1])
    return bank.paint(mix("sky", "paper", 0.45), "paper").shade(0.35, 0.6, ground=False)


def meadow():
    """From the town to the hills, 300 wide and 70 deep."""
    green, haze = mix("mint", "paper", 0.5), mix("sky", "paper", 0.55)
    return heaven((0, mix(green, "grass", 0.25)), (25, green), (70, haze)).turn(pitch=90)


save("menu", {"stand": stand(), "small_stand": small_stand(), "hand": hand(), "rainbow": rainbow(), "clouds": clouds(), "meadow": meadow()})
