"""The scooter, as the runners ride it: hands at 0.92, feet at 0.21."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *
from glb import FRAME_RATE

BONES = {
    "Frame": (None, (0, 0.13, 0)),
    "Steer": ("Frame", (0, 0.13, 0.52)),
    "Deck": ("Frame", (0, 0.13, 0.44)),
    "WheelFront": ("Steer", (0, 0.13, 0.52)),
    "WheelBack": ("Deck", (0, 0.13, -0.50)),
}


def wheel(bone):
    tyre = lathe([(0.05, -0.05), (0.13, -0.045), (0.13, 0.045), (0.05, 0.05)], 12).paint("ink")
    hub = lathe([(0, -0.06), (0.055, -0.055), (0.055, 0.055), (0, 0.06)], 6).paint("petal")
    spot = box(0.03, 0.14, 0.05, 0.01).move(0.03, 0.02).paint("petal") + box(0.03, 0.14, 0.05, 0.01).move(-0.03, 0.02).paint("petal")
    return ((tyre + hub).turn(roll=90) + spot.scale(1.6, 0.7, 1).move(0, 0.01)).move(*BONES[bone][1]).bind(bone)


def deck():
    board = solid([(x * w, y, z) for z, w in ((-0.46, 0.10), (-0.36, 0.15), (0.30, 0.15), (0.42, 0.08)) for x in (-1, 1) for y in (0.13, 0.21)], 0.035)
    mat = solid([(x, y, z) for z in (-0.34, 0.28) for x in (-0.10, 0.10) for y in (0.17, 0.22)], 0.012).above(0.19)
    guard = limb([(0, 0.18, -0.40), (0, 0.31, -0.46), (0, 0.28, -0.64)], [0.05, 0.05, 0.03], 6)
    return (board.paint(mix("mint", "ocean", 0.35), "mint") + mat.paint("paper") + guard.paint("mint")).bind("Deck")


def steer():
    stem = limb([(0, 0.16, 0.50), (0, 0.36, 0.44), (0, 0.92, 0.28)], [0.05, 0.05, 0.04], 8).paint("paper", "mint")
    bar = limb([(-0.30, 0.94, 0.25), (-0.12, 0.92, 0.28), (0.12, 0.92, 0.28), (0.30, 0.94, 0.25)], [0.03] * 4, 6).paint("paper")
    grip = limb([(0.17, 0.925, 0.27), (0.32, 0.942, 0.247)], [0.045, 0.045], 6).paint("grape")
    lamp = lathe([(0, -0.05), (0.07, -0.03), (0.08, 0.03), (0, 0.05)], 8).turn(pitch=90).move(0, 0.74, 0.39).paint("petal")
    return (stem + bar + grip + grip.mirror() + lamp).bind("Steer")


def turned(seconds, **turns):
    """The channels of a clip: how far each bone has turned at a time from 0 to 1."""
    times = np.linspace(0, 1, round(seconds * FRAME_RATE) + 1)
    return {(bone, "rotation"): np.array([quaternion(turning(*turns.get(bone, lambda t: (0, 0, 0))(t))) for t in times]) for bone in BONES}


def rolling(laps):
    return {"WheelFront": lambda t: (360 * laps * t, 0, 0), "WheelBack": lambda t: (360 * laps * t, 0, 0)}


def soft(t):
    return t * t * (3 - 2 * t)


shape = deck() + steer() + wheel("WheelFront") + wheel("WheelBack")
save("scooter", {"Scooter": shape.shade(0.4, 0.2, ground=False)}, BONES, {
    "Scooter_Drive": turned(0.4, **rolling(1)),
    "Scooter_Whip": turned(0.8, Deck=lambda t: (0, 360 * soft(t), 0), **rolling(2)),  # the deck once round the stem
    "Scooter_Bar": turned(0.8, Steer=lambda t: (0, 720 * soft(t), 0), **rolling(2)),  # the bar twice round itself
})
