"""The house that the player mends, piece by piece. All pieces stand where they belong; its door looks at -x, a gable at -z."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from track import *

WALL, ROOF, WOOD = soft("sand", 0.2), soft("ocean", 0.2), mix("wood", "sand", 0.2)
HOLE = mix("road", "shade", 0.45)
NOTHING = Shape(np.zeros((3, 3)), [(0, 0, -1)] * 3, [(0, 1, 2)])


def openings(door, pane):
    """What fills the door and the windows: the same places, again and again."""
    wall = door.move(z=-2) + (pane(0.9, 1.05).move(-1.45, 0.85) + pane(0.9, 1.05).move(1.45, 0.85)).move(z=-2)
    gable = pane(0.95, 1.05).move(-0.95, 0.85) + pane(0.95, 1.05).move(0.95, 0.85) + pane(0.75, 0.75).move(0, 2.7)
    return wall.turn(yaw=90) + gable.move(z=-2.3)


def half_roof(side):
    roof = solid([(side * x, y + h, z) for x, y in ((-0.12, 4.45), (2.6, 1.95)) for h in (0, 0.42) for z in (-2.8, 2.8)], 0.16)
    return roof.paint(mix(ROOF, "grape", 0.3), ROOF)


def walls():
    """As the player finds them: half a roof, holes, and beams where the other half is missing."""
    house = solid(spread((-2, 2), (0, 2.5), (-2.3, 2.3)) + [(0, 4.4, -2.3), (0, 4.4, 2.3)], 0.12).above(0).paint(WALL)
    def hole(width, height):
        return quad(spread((0.06 - width / 2, width / 2 - 0.06), (0.06, height - 0.06), (-0.02,))).paint(HOLE)
    house += openings(hole(1.0, 1.75), hole)
    house += sum(solid([(x * -1, y + h, z + d) for x, y in ((0, 4.4), (2.3, 2.2)) for h in (0, 0.14) for d in (-0.07, 0.07)], 0.03)
                 for z in (-2.2, -1.1, 0, 1.1, 2.2)).paint(WOOD)
    return house + half_roof(1)


def board(width, height, tilt):
    return solid(spread((-width / 2, width / 2), (0, height), (-0.06, 0.02)), 0.03).turn(roll=tilt).paint(mix("wood", "grape", 0.15), WOOD)


def junk():
    """What lies about before anybody has tidied up."""
    heap = sum(board(1.9, 0.22, tilt).turn(yaw=yaw).move(x, y, z) for tilt, yaw, x, y, z in ((4, 60, -3.4, 0.04, -0.4), (-6, 110, -3.5, 0.22, 0.1), (12, 85, -3.2, 0.36, -0.2)))
    boxes = box(0.8, 0.7, 0.8, 0.06).turn(yaw=25).move(-3.5, 0, -2.3).paint(mix("wood", "grape", 0.1), WOOD) \
        + box(0.55, 0.5, 0.55, 0.06).turn(yaw=-15).move(-3.4, 0.7, -2.3).paint(soft("coral", 0.2))
    weeds = sum(blob([(0, 0.12, 0, 0.26), (0.2, 0.1, 0.1, 0.2)], 3, 0.03).above(0).scale(1, 1.5, 1).move(x, 0, z)
                for x, z in ((-2.7, 1.6), (-1.2, -3.2), (0.9, -3.0), (-3.6, 1.9))).paint(mix("grass", "wood", 0.4), "grass")
    return heap + boxes + weeds


def path():
    """Stones that lead to the door, a mat, and a letter box."""
    stones = sum(lathe([(size, 0), (size * 0.9, 0.06), (0, 0.07)], 9).scale(1, 1, 0.8).move(x, 0, z)
                 for x, z, size in ((-2.9, 0, 0.5), (-3.9, 0.25, 0.46), (-4.9, 0.05, 0.5), (-5.8, -0.4, 0.44), (-6.6, -1.0, 0.5))).paint("kerb", "paper")
    return stones + box(0.5, 0.05, 0.95, 0.02).move(-2.35, 0.01, 0).paint(soft("coral", 0.15))


def barrel():
    pipe = limb([(-2.16, 2.1, -2.42), (-2.16, 1.0, -2.42)], [0.07, 0.07], 6).paint(mix("road", "paper", 0.4))
    tun = lathe([(0.34, 0), (0.46, 0.45), (0.36, 0.95), (0.3, 0.95), (0.3, 0.85), (0, 0.85)], 12).paint(mix("wood", "grape", 0.15), WOOD)
    hoops = sum(lathe([(r, y), (r + 0.02, y + 0.04), (r, y + 0.08)], 12) for r, y in ((0.415, 0.2), (0.425, 0.64))).paint(IRON)
    water = lathe([(0.3, 0.88), (0, 0.88)], 12).paint(mix("sky", "paper", 0.2))
    return pipe + (tun + hoops + water).move(-2.2, 0, -2.75)


def chimney():
    return box(0.72, 2.5, 0.72, 0.06).move(1.0, 3.2, 1.1).above(3.4).paint(soft("petal", 0.3)) + box(0.9, 0.2, 0.9, 0.06).move(1.0, 5.6, 1.1).paint("kerb")


def lanterns():
    """One on each side of the door."""
    def lantern():
        arm = limb([(0, 0.3, 0.1), (0, 0.36, -0.25)], [0.03, 0.03], 5).paint(IRON)
        glass = lathe([(0.09, -0.18), (0.13, 0), (0.1, 0.14)], 6).move(0, 0.1, -0.25).paint("sun", mix("sun", "paper", 0.5))
        return arm + glass + lathe([(0.15, 0), (0, 0.12)], 6).move(0, 0.24, -0.25).paint(IRON)
    return (lantern().move(-0.75, 1.5, -2) + lantern().move(0.75, 1.5, -2)).turn(yaw=90)


def vane():
    """Turns about its pole, which stands at 0."""
    arrow = plate([(-0.7, -0.05), (0.4, -0.05), (0.4, 0.05), (-0.7, 0.05)], 0.025, 0.01) + plate([(0.35, -0.18), (0.7, 0), (0.35, 0.18)], 0.03, 0.01)
    cloud = blob([(0, 1.12, 0, 0.2), (0.22, 1.06, 0, 0.15), (-0.22, 1.06, 0, 0.16)], 4, 0.03).scale(1, 1, 0.5).paint(mix("sky", "paper", 0.5), "paper")
    return limb([(0, 0, 0), (0, 1.0, 0)], [0.035, 0.03], 5).paint(IRON) + arrow.move(0, 0.8).paint("sun") + cloud


def telescope():
    legs = sum(limb([(0, 1.1, 0), (0.5 * math.cos(a), 0, 0.5 * math.sin(a))], [0.04, 0.04], 5) for a in np.radians((90, 210, 330))).paint(WOOD)
    tube = lathe([(0.1, -0.5), (0.1, 0.1), (0.14, 0.1), (0.14, 0.6), (0.11, 0.6), (0.11, 0.5), (0, 0.5)], 10).paint("grape", soft("grape", 0.1))
    rings = sum(lathe([(r, y), (r + 0.02, y + 0.03), (r, y + 0.06)], 10) for r, y in ((0.14, 0.12), (0.14, 0.5), (0.1, -0.45))).paint("sun")
    return legs + (tube + rings).turn(pitch=-45, yaw=-30).move(0, 1.25)


def mill_pole():
    return limb([(0, 0, 0), (0, 4.6, 0)], [0.16, 0.1], 8).above(0).paint("kerb", "paper") + ball(0.2, 0).move(0, 4.65).paint("kerb")


def rotor():
    """Three blades about z."""
    blade = solid([(-0.05, 0.1, 0), (0.14, 0.35, 0), (0.05, 1.9, 0), (-0.05, 1.9, 0), (-0.05, 0.1, 0.05), (0.05, 1.9, 0.05)], 0.02).paint("paper")
    return sum(blade.turn(roll=120 * i) for i in range(3)) + ball(0.16, 0).paint("petal")


def lights():
    """Lamps along the eaves, and light behind every pane."""
    def glow(width, height):
        return quad(spread((0.1 - width / 2, width / 2 - 0.1), (0.1, height - 0.1), (-0.085,))).paint("sun", mix("sun", "paper", 0.6))
    bulbs, wire = 0, []
    for i, z in enumerate(np.linspace(-2.7, 2.7, 10)):
        at = (-2.72, 2.0 - 0.12 * (i % 2), z)
        wire.append(at)
        bulbs += ball(0.1, 0, 8).move(at[0], at[1] - 0.1, z).paint(("sun", "petal", "mint", "sky")[i % 4])
    for i, t in enumerate(np.linspace(0.08, 0.92, 9)):
        x, y = -2.6 + 5.2 * t, 2.0 + 2.5 * (1 - abs(2 * t - 1))
        bulbs += ball(0.1, 0, 8).move(x, y - 0.16, -2.86).paint(("petal", "mint", "sky", "sun")[i % 4])
    return openings(NOTHING, glow) + bulbs + sweep(wire, [0.02] * 10, 4, 1).paint(IRON)


def meadow():
    """A lawn with soft hills behind it, 160 wide. The house stands at 0."""
    rows = []
    for z in np.linspace(-14, 60, 16):
        rows.append([(x, 0 if z < 8 else (z - 8) ** 1.25 * 0.045 * (1 + 0.35 * math.sin(x * 0.07 + z * 0.05)), z) for x in np.linspace(-80, 80, 25)])
    lawn = sheet(rows)
    far = np.clip((lawn.points[:, 2] - 6) / 54, 0, 1)
    lawn.colours[:, :3] = [mix(mix("grass", "sun", 0.12), mix("sky", "mint", 0.35), share) for share in far]
    return lawn


door = inset(1.0, 1.75, 0.08, 0.08).paint(soft("mint", 0.1)) + ball(0.06, 0).move(0.34, 0.85, -0.12).paint("sun")
save("house", {
    "walls": walls().shade(0.35, 1.2), "junk": junk().shade(0.4, 0.4), "path": path(), "roof": half_roof(-1),
    "windows": openings(NOTHING, window), "door": (door.move(z=-2)).turn(yaw=90), "barrel": barrel().shade(0.35, 0.4), "chimney": chimney().shade(0.3, 0.6, ground=False),
    "lanterns": lanterns(), "vane": vane(), "telescope": telescope(), "mill_pole": mill_pole(), "rotor": rotor(), "lights": lights(), "meadow": meadow(),
})
