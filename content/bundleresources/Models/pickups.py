"""What lies on the track to be taken: gold, and turning. Each is seen from -z and turns about y, its middle at 0."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

GOLD, GOLD_LOW = mix("sun", "paper", 0.3), mix("sun", "coral", 0.3)


def ring(thing, radius=0.56):
    """What gives a power floats in a golden ring."""
    hoop = lathe([(radius - 0.07, 0), (radius, -0.07), (radius + 0.07, 0), (radius, 0.07), (radius - 0.07, 0)], 14, 100).turn(pitch=90)
    return thing.shade(0.35, 0.25, ground=False) + hoop.paint(GOLD_LOW, GOLD)


def magnet():
    bow = sweep([(-0.24, 0.04, 0), (-0.22, -0.14, 0), (0, -0.3, 0), (0.22, -0.14, 0), (0.24, 0.04, 0)], [0.105] * 5, 8, 2, round_ends=False)
    tip = lathe([(0, 0), (0.115, 0), (0.115, 0.2), (0.08, 0.23), (0, 0.23)], 8).paint("paper")
    return (bow.paint(mix("grape", "ink", 0.2), "grape") + tip.move(-0.24, 0.04) + tip.move(0.24, 0.04)).turn(roll=-25).move(0.02, 0.03)


def money(size=1.0):
    """A plain coin."""
    disc = lathe([(0, -0.04), (0.24, -0.04), (0.27, -0.07), (0.34, -0.05), (0.34, 0.05), (0.27, 0.07), (0.24, 0.04), (0, 0.04)], 10, 30)
    disc = disc.paint("sun")
    disc.colours[np.hypot(disc.points[:, 0], disc.points[:, 2]) > 0.25, :3] = mix("sun", "paper", 0.45)
    return disc.turn(pitch=90).scale(size, size, size)


def double_coins():
    return money(0.85).move(-0.13, 0.12, 0.07) + money(0.85).move(0.13, -0.12, -0.07)


def feathers():
    """A wing that points to -x."""
    return sum(sweep([(0, 0, 0), (-0.12 * far, 0.10 * far + up * 0.4, 0), (-0.26 * far, 0.16 * far + up, 0)], [0.05, 0.06, 0.025], 5, 1, 0.6)
               for far, up in ((1.25, 0.06), (1.05, -0.04), (0.8, -0.12)))


def wing_shoe():
    """Jumps higher."""
    boot = blob([(-0.13, 0.12, 0, 0.14), (-0.13, 0.26, 0, 0.12), (0.07, 0.07, 0, 0.14), (0.18, 0.06, 0, 0.12)], 3, 0.03).scale(1, 1, 0.85).above(-0.01)
    boot.points[:, 1] = np.clip(boot.points[:, 1], 0, 0.33)
    sole = solid([(x, y, z) for x in (-0.26, 0.31) for y in (-0.07, 0.03) for z in (-0.12, 0.12)], 0.04).paint("paper")
    return (boot.paint(mix("mint", "ocean", 0.35), "mint") + sole + feathers().move(-0.1, 0.14, -0.15).paint(mix("sky", "paper", 0.5), "paper")).move(0.06, -0.12)


def glasses():
    """Sees through the runner's own eyes."""
    rim = lathe([(0.13, 0), (0.17, -0.045), (0.21, 0), (0.17, 0.045), (0.13, 0)], 10, 100).turn(pitch=90).paint("ink")
    glass = lathe([(0, -0.03), (0.15, 0), (0, 0.03)], 10).turn(pitch=-90).paint("ocean", mix("sky", "paper", 0.4))
    bridge = sweep([(-0.06, 0.03, 0), (0, 0.06, 0), (0.06, 0.03, 0)], [0.035] * 3, 5, 1).paint("ink")
    return (rim + glass).move(-0.21) + (rim + glass).move(0.21) + bridge


def star(size=0.3, low="grape", high=mix("grape", "petal", 0.5)):
    corners = [(r * size * math.sin(a), r * size * math.cos(a), 0) for r, a in zip([1.0, 0.55] * 5, np.arange(10) * math.pi / 5)]
    rim = [(x, y, z) for z in (-0.05, 0.05) for x, y, _ in corners]
    body = Shape(rim + [(0, 0, -0.16), (0, 0, 0.16)], [(x, y, z * 6) for x, y, z in rim] + [(0, 0, -1), (0, 0, 1)],
                 [t for i in range(10) for j in [(i + 1) % 10] for t in ((i, j, 20), (i + 10, j + 10, 21), (i, j, i + 10), (j, j + 10, i + 10))])
    return body.paint(low, high)


def comet():
    """All powers at once."""
    tail = sum(sweep([(0.05, 0.02 + y, 0), (-0.2, -0.16 + y, 0.02), (-0.36, -0.32 + y * 2.2, 0)], [0.07, 0.05, 0.015], 5, 1).paint(paint)
               for y, paint in ((-0.09, "petal"), (0, mix("sun", "paper", 0.3)), (0.09, "sky")))
    return tail + star().move(0.12, 0.1)


def mitten():
    """Takes one blow."""
    hand = blob([(0.03, 0.12, 0, 0.19), (0.05, 0.20, 0, 0.17)], 3, 0.03).scale(1, 1, 0.7)
    thumb = limb([(-0.08, 0.0, 0), (-0.22, 0.13, -0.02)], [0.08, 0.075], 6)
    cuff = lathe([(0.12, -0.07), (0.2, -0.05), (0.2, 0.05), (0.14, 0.07)], 9).move(0.02, -0.11).paint("paper")
    return (hand + thumb).paint(mix("grape", "ink", 0.15), mix("grape", "petal", 0.25)) + cuff


def bolt():
    """Energy."""
    outline = [(0.12, 0.46), (-0.24, 0.0), (-0.03, -0.02), (-0.14, -0.46), (0.26, 0.1), (0.05, 0.1), (0.2, 0.42)]
    rim = [(x * 0.9, y * 0.9, z) for z in (-0.09, 0.09) for x, y in outline]
    flat = [(x * 0.72, y * 0.78, z) for z in (-0.13, 0.13) for x, y in outline]
    sides = len(outline)
    faces = [(0, 1, 6), (1, 2, 6), (2, 5, 6), (2, 3, 5), (3, 4, 5)]
    strips = [t for i in range(sides) for j in [(i + 1) % sides] for a, b in ((0, 7), (0, 14), (7, 21)) for t in ((i + a, j + a, i + b), (j + a, j + b, i + b))]
    body = Shape(rim + flat, [(x, y, z * 2) for x, y, z in rim] + [(x * 0.4, y * 0.4, z * 8) for x, y, z in flat],
                 strips + [tuple(k + side for k in face) for face in faces for side in (14, 21)])
    return body.paint("ocean", mix("sky", "paper", 0.3))


def letter():
    """A tile for the letter that the game writes on it, at z -0.1."""
    frame = solid([(x, y, z) for x in (-0.42, 0.42) for y in (-0.42, 0.42) for z in (-0.09, 0.09)], 0.07).paint(GOLD_LOW, GOLD)
    face = solid([(x, y, z) for x in (-0.33, 0.33) for y in (-0.33, 0.33) for z in (-0.1, 0.1)], 0.02).paint("paper")
    return frame + face


# ---------------------------------------------------------------- what missions ask for

def bottle():
    """Fresh water. Held by its middle."""
    glass = lathe([(0, -0.24), (0.12, -0.23), (0.13, -0.18), (0.13, 0.06), (0.055, 0.17), (0.055, 0.24)], 9).paint(mix("ocean", "sky", 0.4), mix("sky", "paper", 0.3))
    cap = lathe([(0.07, 0.22), (0.07, 0.3), (0, 0.31)], 8, 30).paint("grape")
    band = lathe([(0.137, -0.12), (0.137, 0.0)], 9).paint("paper")
    return glass + cap + band


def balloon():
    skin = lathe([(0.02, -0.3), (0.14, -0.2), (0.26, 0.02), (0.21, 0.22), (0, 0.31)], 10).paint(mix("petal", "grape", 0.35), "petal")
    string = sweep([(0, -0.3, 0), (0.03, -0.42, 0), (-0.03, -0.54, 0)], [0.025] * 3, 4, 1).paint("paper")
    return skin + lathe([(0.05, -0.36), (0, -0.28)], 6).paint("petal") + string


def plan():
    """A rolled plan with a ribbon."""
    roll = lathe([(0.05, -0.36), (0.12, -0.36), (0.12, 0.36), (0.05, 0.36)], 9, 30).paint(mix("kerb", "sand", 0.4), "paper")
    band = lathe([(0.135, -0.07), (0.135, 0.07)], 9).paint("grape")
    return (roll + band).turn(roll=-40)


def vane():
    """Shows the wind."""
    post = sweep([(0, -0.42, 0), (0, 0.12, 0)], [0.04, 0.035], 5, 1).paint("ink")
    rod = sweep([(-0.3, 0.1, 0), (0.3, 0.1, 0)], [0.04, 0.04], 5, 1)
    tip = solid([(x, y, z) for x, y in ((-0.46, 0.1), (-0.24, 0.29), (-0.24, -0.09)) for z in (-0.045, 0.045)], 0.03)
    tail = sum(solid([(x, 0.1 + y * side, z) for x, y in ((0.2, 0), (0.36, 0), (0.46, 0.18), (0.3, 0.18)) for z in (-0.04, 0.04)], 0.025) for side in (-1, 1))
    return post + (rod + tip + tail).paint(mix("mint", "ocean", 0.4), "mint") + lathe([(0, 0.12), (0.07, 0.2), (0, 0.28)], 6).paint("paper")


def umbrella():
    shade = lathe([(0.44, 0.0), (0.42, 0.06), (0.26, 0.22), (0, 0.3)], 8).paint(mix("grape", "ink", 0.1), mix("grape", "petal", 0.3))
    stick = sweep([(0, 0.32, 0), (0, -0.3, 0), (0.05, -0.4, 0), (0.12, -0.34, 0)], [0.03] * 4, 5, 2).paint(mix("wood", "sand", 0.2))
    return (shade + stick).turn(roll=-18)


# ---------------------------------------------------------------- across all lanes

def arch():
    """Where energy is given: stands on the kerbs, its middle on the middle lane."""
    posts = sum(limb([(x, 0.1, 0), (x, 3.2, 0)], [0.16, 0.13], 8) + lathe([(0.34, 0), (0.3, 0.22), (0.16, 0.3)], 8).move(x, 0.12) for x in (-3.3, 3.3))
    beam = sweep([(-3.3, 3.2, 0), (-1.8, 3.75, 0), (0, 3.95, 0), (1.8, 3.75, 0), (3.3, 3.2, 0)], [0.16, 0.2, 0.22, 0.2, 0.16], 8, 2)
    knobs = sum(blob([(x, y, 0, 0.27)], 2) for x, y in ((-3.3, 3.2), (3.3, 3.2)))
    return posts.paint(mix("ocean", "grape", 0.4), mix("sky", "ocean", 0.3)) + beam.paint(mix("sky", "ocean", 0.3), mix("sky", "paper", 0.3)) + knobs.paint("paper")


def curtain():
    """Streamers of light between the posts, clear at their ends; they go when the runner has passed."""
    stripes = 0
    for i, x in enumerate(np.linspace(-2.85, 2.85, 13)):
        top = 3.8 - 0.055 * x * x
        band = Shape([(x + d, y, 0) for y in (0.5, 1.6, top) for d in (-0.16, 0.16)], [(0, 0, -1)] * 6, [(0, 1, 2), (1, 3, 2), (2, 3, 4), (3, 5, 4)])
        band = band.paint("ocean" if i % 2 else "sky")
        band.colours[:, 3] = [0, 0, 0.45, 0.45, 0.85, 0.85]
        stripes += band
    return stripes


def gateway():
    """The rim of a way to another place, 3.4 high."""
    rim = sweep([(1.65 * math.cos(a), 1.7 + 1.65 * math.sin(a), 0) for a in np.linspace(-math.pi / 2, 1.5 * math.pi, 13)], [0.2] * 13, 7, 2, round_ends=False)
    knobs = sum(blob([(0, 0, 0, 0.32)], 2).move(1.65 * math.cos(a), 1.7 + 1.65 * math.sin(a)) for a in np.radians((-90, -18, 54, 126, 198)))
    return rim.paint(mix("grape", "ink", 0.2), mix("grape", "petal", 0.3)) + knobs.paint(mix("sky", "paper", 0.6), "paper")


def view():
    """What is seen through it: a texture."""
    disc = lathe([(1, 0), (0, 0)], 24).turn(pitch=-90).scale(1.62, 1.62, 1)
    return disc.map().move(0, 1.7)


save("pickups", {
    "magnet": ring(magnet()), "double_coins": ring(double_coins(), 0.6), "wing_shoe": ring(wing_shoe()), "glasses": ring(glasses()), "comet": ring(comet()),
    "mitten": ring(mitten()), "energy": bolt(), "letter": letter(), "bottle": bottle(), "balloon": balloon(), "plan": plan(), "vane": vane(), "umbrella": umbrella(),
    "arch": arch(), "curtain": curtain(), "gateway": gateway(), "gateway_view": view(),
})
