"""The clips of all runners. Those on the scooter are in rides.py.

The game moves the runner along, up and down, and to the sides; a clip gives the move its weight. From behind, each must be
known by its outline: run small and busy, jump wide, slide flat with both soles showing.
"""
import math

from figure import PACK, clip, pose
from motion import mirrored
from rides import rides


def loop(keys):
    """Closes it."""
    return keys + [(1, keys[0][1])]


def twice(keys):
    """Half a loop, then the same on the other side."""
    return loop(keys + [(time + 0.5, mirrored(turns)) for time, turns in keys])


def other(keys):
    return [(time, mirrored(turns)) for time, turns in keys]


# ---------------------------------------------------------------- run

# The right foot lands, takes the weight, pushes off, flies; then the same on the left.
STEP = pose((-0.05, 4, -10), (10, 16, -3), (-10, -6, 2), 0.04, (-50, 20, 12), (45, 75, 25), (60, 50, -25), (-45, 100, -25), 0.02)
RUN = twice([
    (0.00, STEP),
    (0.08, pose((-0.07, 6, -8), (15, 12, -6), (-4, -4, 5), -0.14, (-40, 66, -27), (15, 115, 25), (45, 60, -20), (-30, 95, -20), -0.03)),
    (0.22, pose((0.07, 6, 4), (12, -4, -4), (-10, 1, 3), -0.02, (30, 20, 8), (-55, 90, 10), (0, 80, -15), (0, 80, -15), -0.015)),
    (0.36, pose((0.15, 4, 10), (9, -14, 0), (-13, 5, 0), 0.12, (50, 45, 25), (-75, 70, 0), (-40, 95, -15), (50, 60, -15), 0.02)),
])

UP, AHEAD, JOY = (-174, 0, -38), (-172, 0, -50), (-150, 8, 20)  # an arm along the head, over the nose, beside the head
SQUAT = pose((-0.12, 10, 0), (20, 0, 0), (-10, 0, 0), -0.12, (-55, 95, -35), (-45, 95, -35), (60, 20, -10), (60, 20, -10))

# ---------------------------------------------------------------- jump

FLOAT = pose((0.10, 4, 6), (10, -8, 2), (-8, 6, 4), 0.02, (-95, 70, 10, 20), (45, 60, 35, 12), (-25, 15, 62), (-15, 20, 55))
JUMP_RISE = [
    (0.0, SQUAT),
    (0.4, pose((0.10, 0, 0), (0, 0, 0), (-14, 0, 0), 0.16, (25, 10, 40), (-60, 80, 20), (-125, 15, 15), (-125, 15, 15), -0.04)),
    (1.0, FLOAT),
]
JUMP_FLOAT = twice([
    (0.00, FLOAT),
    (0.25, pose((0.13, 3, 0), (6, 0, 0), (-4, 0, 0), 0.05, (-40, 90, 30, 16), (-40, 85, 30, 16), (-20, 10, 76), (-20, 10, 76))),
])
JUMP_LAND = [
    (0.00, pose((0.04, 0, 0), (4, 0, 0), (6, 0, 0), 0.10, (-35, 20, 5), (-10, 35, 15), (-30, 20, 85), (-30, 20, 85), 0.04)),
    (0.35, pose((-0.15, 10, 0), (22, 0, 0), (2, 0, 0), -0.18, (-56, 100, -40), (-45, 95, -40), (10, 35, 25), (10, 35, 25), -0.04)),
    (1.00, STEP),
]

# With springs under the boots: a somersault, then a star high above all.
STAR = pose((0.10, -6, 0), (-6, 0, 0), (-10, 0, 0), 0.06, (-8, 8, 30, 48), (-8, 8, 30, 48), (-5, 8, 92), (-5, 8, 92))
SPRING_RISE = [
    (0.00, SQUAT),
    (0.16, pose((0.10, 0, 0), (-4, 0, 0), (-14, 0, 0), 0.20, (10, 5, 40), (10, 5, 40), UP, UP)),
    (0.40, pose((0.05, 30, 0), (40, 0, 0), (25, 0, 0), -0.05, (-105, 125, 20), (-105, 125, 20), (-50, 80, -20), (-50, 80, -20), body=(110, 0, 0))),
    (0.65, pose((0.05, 30, 0), (40, 0, 0), (25, 0, 0), -0.05, (-105, 125, 20), (-105, 125, 20), (-50, 80, -20), (-50, 80, -20), body=(290, 0, 0))),
    (1.00, {**STAR, "Body": dict(pitch=360)}),
]
SPRING_FLOAT = loop([
    (0.00, STAR),
    (0.25, pose((0.10, -4, 8), (-6, 6, 5), (-10, 0, 4), 0.03, (-20, 12, 30, 42), (4, 8, 30, 50), (-5, 8, 80), (-5, 8, 104))),
    (0.50, pose((0.12, -6, 0), (-6, 0, 0), (-12, 0, 0), 0.08, (-8, 8, 30, 52), (-8, 8, 30, 52), (-5, 8, 88), (-5, 8, 88))),
    (0.75, pose((0.10, -4, -8), (-6, -6, -5), (-10, 0, -4), 0.03, (4, 8, 30, 50), (-20, 12, 30, 42), (-5, 8, 104), (-5, 8, 80))),
])
SPRING_LAND = [
    (0.00, pose((0.06, 0, 0), (0, 0, 0), (8, 0, 0), 0.14, (-12, 12, 10, 20), (-12, 12, 10, 20), (-40, 10, 110), (-40, 10, 110))),
    (0.28, pose((-0.22, 14, 0), (34, 0, 0), (-6, 0, 0), -0.24, (-75, 125, -50, 18), (-75, 125, -50, 18), (20, 20, 35), (20, 20, 35), -0.05)),
    (0.55, pose((0.06, 4, 0), (6, 0, 0), (-12, 0, 0), 0.12, (10, 15, 20), (-40, 60, 10), (-20, 60, 20), (-20, 60, 20), 0.03)),
    (1.00, STEP),
]

QUICK_LAND = [  # feet first, thin as a pencil
    (0.0, pose((0.05, 0, 0), (0, 0, 0), (0, 0, 0), 0.05, (-70, 100, 20), (-70, 100, 20), (-60, 60, 40), (-60, 60, 40))),
    (0.4, pose((0.06, -4, 0), (-4, 0, 0), (14, 0, 0), 0.22, (-6, 2, 55), (-6, 2, 55), (10, 4, -30), (10, 4, -30), 0.05)),
    (1.0, pose((0.06, -4, 0), (-4, 0, 0), (16, 0, 0), 0.26, (-6, 2, 60), (-6, 2, 60), (10, 4, -30), (10, 4, -30), 0.06)),
]
BALL = dict(hips=(0, 30, 0), spine=(42, 0, 0), head=(30, 0, 0), right_leg=(-115, 130, 10), left_leg=(-115, 130, 10), right_arm=(-55, 95, -25),
            left_arm=(-55, 95, -25), squint=0.5)
QUICK_ROLL = [
    (0.00, SQUAT),
    (0.20, pose(**BALL, body=(90, 0, 0), at=(0, -0.42, 0), stretch=-0.1)),
    (0.50, pose(**BALL, body=(210, 0, 0), at=(0, -0.42, 0), stretch=-0.1)),
    (0.78, pose((-0.10, 20, 0), (30, 0, 0), (0, 0, 0), 0, (-80, 110, -20), (-70, 110, -20), (-30, 70, 0), (-30, 70, 0), body=(338, 0, 0), at=(0, -0.16, 0))),
    (1.00, {**STEP, "Body": dict(pitch=360)}),
]

# ---------------------------------------------------------------- slide, lanes, bumps

# A dive onto the belly: soles to the player, the sign of the back on top, all of it lower than 1.
FLAT = pose((-0.28, 78, 0), (4, 0, 0), (-46, 0, 0), -0.20, (8, 8, 40), (2, 14, 40), (-130, 10, 25), (-130, 10, 25), PACK)
SLIDE = [
    (0.00, pose((-0.02, 14, 0), (16, 0, 0), (-20, 0, 0), 0.06, (-30, 50, 0), (35, 60, 20), (-60, 40, 10), (-60, 40, 10))),
    (0.18, FLAT),
    (0.32, pose((-0.27, 76, 0), (2, 0, 0), (-46, 0, 4), -0.14, (4, 25, 40), (10, 6, 40), (-125, 10, 32), (-125, 10, 32), PACK)),
    (0.50, pose((-0.28, 78, 3), (4, 0, 0), (-46, 0, -4), -0.18, (10, 6, 40), (2, 28, 40), (-130, 10, 28), (-130, 10, 28), PACK)),
    (0.76, FLAT),
    (0.87, pose((-0.12, 44, 0), (8, 3, 0), (-32, 0, 0), 0.02, (-30, 75, 10), (15, 50, 20), (-60, 40, 10), (-75, 40, 10))),
    (1.00, pose((-0.04, 12, 0), (14, 6, 0), (-14, 0, 0), 0.08, (-55, 80, 0), (20, 60, 20), (30, 50, -10), (-20, 70, -10))),
]

# The right leg pushes and stays behind, the body leans into the new lane.
LANE_LEFT = [
    (0.00, pose((-0.10, 8, -8), (12, -8, 10), (-6, -4, -12), -0.10, (-20, 70, -30, 18), (10, 60, 10), (20, 40, 30), (-20, 60, 0))),
    (0.35, pose((0.10, 4, -14), (8, -10, 14), (-8, -8, -6), 0.10, (6, 6, 35, 52), (-70, 95, 15, 6), (-10, 10, 84), (-30, 60, 10), body=(0, 0, 14))),
    (0.72, pose((0.02, 6, -4), (10, 0, -2), (-6, 0, 8), 0.04, (-20, 60, 20, 12), (-40, 30, 0, 6), (0, 40, 40), (10, 40, 40), body=(0, 0, 2))),
    (1.00, mirrored(STEP)),
]
AIR_LEFT = [
    (0.00, FLOAT),
    (0.40, pose((0.10, 0, 0), (4, 0, 8), (-6, 0, 10), 0.06, (-30, 20, 30, 40), (-75, 100, 20, 10), (-10, 5, 105), (-20, 10, 30), body=(0, -10, 42))),
    (0.75, pose((0.10, 2, 4), (6, 0, -2), (-6, 0, -6), 0.02, (-50, 80, 25, 18), (-20, 70, 30, 14), (-15, 10, 70), (-15, 10, 70), body=(0, 0, 8))),
    (1.00, mirrored(FLOAT)),
]
BUMP_LEFT = [  # off something on the left
    (0.00, pose((0.02, 4, 10), (6, 10, 14), (0, 10, 22), -0.16, (-40, 60, 0), (-20, 60, 10, 10), (-40, 40, 60), (-70, 110, 30), squint=0.8, body=(0, 0, 6))),
    (0.30, pose((0.10, 0, 24), (-6, 18, -14), (-4, 10, -26), 0.10, (-30, 90, 20, 20), (0, 15, 30, 42), (-30, 10, 88), (-50, 20, 96), squint=0.8, body=(0, 10, -24))),
    (0.65, pose((-0.12, 10, 6), (16, 4, 4), (0, 0, 14), -0.12, (-50, 90, -30, 10), (-20, 70, -20, 20), (10, 30, 55), (-10, 30, 65), squint=0.3, body=(0, 4, -6))),
    (1.00, STEP),
]

# Out of the way: a kick all round, the leg wide out.
HIT = [
    (0.00, pose((-0.10, 8, -30), (16, -24, 0), (-8, 30, 0), -0.10, (-40, 80, -20), (-50, 85, -20), (30, 60, 20), (-40, 90, 0))),
    (0.25, pose((0.14, 0, 0), (0, 0, 22), (-6, 0, -10), 0.10, (-20, 0, 10, 88), (-8, 30, 30, -4), (-10, 20, 60), (-10, 20, 70), body=(0, -110, 0), laugh=0.8)),
    (0.60, pose((0.12, 0, 0), (2, 0, 20), (-6, 0, -10), 0.06, (-20, 0, 10, 86), (-10, 40, 30, -4), (-10, 20, 50), (-10, 20, 80), body=(0, -270, 0), laugh=0.8)),
    (1.00, {**STEP, "Body": dict(yaw=-360)}),
]


def on_wall(right):
    """The same steps, leaning away from a wall; arms wide for balance."""
    keys = []
    for time, turns in RUN:
        turns = {bone: dict(turn) for bone, turn in turns.items()}
        turns["Body"] |= dict(roll=48 if right else -48, x=-0.12 if right else 0.12)
        turns["Head"]["roll"] += -22 if right else 22
        turns["UpperArm_L" if right else "UpperArm_R"] |= dict(pitch=-10, roll=-70 if right else 70)
        keys.append((time, turns))
    return keys


# ---------------------------------------------------------------- crash, and after

# Round and round like a top, then down; the face turns to the player.
SIT = dict(hips=(-0.36, -12, 0), right_leg=(-82, 14, -10, 24), left_leg=(-82, 14, -10, 24), right_arm=(18, 10, 12), left_arm=(18, 10, 12), squint=0.35)
SPIN = [
    (0.00, pose((0.02, -10, 0), (-16, 0, 0), (24, 0, 0), -0.22, (-50, 30, 10), (-30, 30, 10), (-80, 10, 40), (-80, 10, 40), squint=0.9)),
    (0.14, pose((0.14, -16, 0), (-14, 0, 0), (-16, 0, 0), 0.12, (-40, 20, 20, 20), (-10, 40, 20, 20), (-30, 5, 90), (-30, 5, 90), squint=0.9, body=(0, 100, 0))),
    (0.40, pose((0.02, -4, 0), (-4, 0, 10), (-4, 0, 16), 0.04, (-10, 30, 0, 16), (-10, 30, 0, 10), (0, 5, 88), (0, 5, 88), squint=0.5, body=(0, 330, 0))),
    (0.62, pose((-0.06, -4, 0), (4, 0, -12), (0, 0, -20), -0.04, (-30, 50, -14, 10), (-20, 50, -14, 16), (0, 10, 70), (0, 10, 60), squint=0.4, stars=0.3, body=(0, 480, 0))),
    (0.84, pose(**SIT | dict(hips=(-0.38, -8, 0)), spine=(22, 0, 0), head=(16, 0, 0), stretch=-0.16, stars=0.9, body=(0, 540, 0))),
    (1.00, pose(**SIT, spine=(12, 0, 6), head=(4, 0, 10), stars=1, body=(0, 540, 0))),
]


def dizzy(t):
    """The head goes round."""
    a = math.radians(360 * t)
    return pose(**SIT, spine=(12 + 5 * math.sin(a), 0, 6 * math.cos(a)), head=(4 + 12 * math.sin(a), 0, 14 * math.cos(a)), stars=1,
                body=(0, 180, 0), laugh=0.4)


STUN = loop([(i / 8, dizzy(i / 8)) for i in range(8)])
BACK_TO_GAME = [
    (0.00, dizzy(0)),
    (0.14, pose(**SIT | dict(squint=0.9), spine=(14, -10, 0), head=(6, -34, 0), stars=0.4, body=(0, 180, 0))),
    (0.28, pose(**SIT | dict(squint=0.9), spine=(14, 10, 0), head=(6, 34, 0), body=(0, 180, 0))),
    (0.42, pose((-0.28, 20, 0), (30, 0, 0), (-10, 0, 0), -0.14, (-95, 120, -20), (-95, 120, -20), (50, 20, 10), (50, 20, 10), body=(0, 180, 0))),
    (0.62, pose((0.14, 0, 0), (-6, 0, 0), (-14, 0, 0), 0.18, (10, 20, 40, 10), (-60, 90, 20, 10), (-140, 10, 30), (-140, 10, 30), body=(0, 270, 0), at=(0, 0.45, 0), laugh=1)),
    (0.84, pose((-0.12, 8, 0), (20, 0, 0), (-6, 0, 0), -0.16, (-55, 95, -35), (-45, 95, -35), (20, 40, 20), (20, 40, 20), body=(0, 360, 0))),
    (1.00, {**STEP, "Body": dict(yaw=360)}),
]
END = [  # over it goes: flat on the back, the soles say it all
    (0.00, dizzy(0)),
    (0.14, pose(**SIT, spine=(26, 0, 0), head=(20, 0, 0), stretch=-0.08, stars=0.8, body=(0, 180, 0))),
    (0.36, pose((-0.30, -70, 0), (-6, 0, 0), (-6, 0, 0), 0.08, (-85, 10, 0, 18), (-85, 10, 0, 18), (-90, 10, 40), (-90, 10, 40), squint=0.9, body=(0, 180, 0))),
    (0.50, pose((-0.34, -86, 0), (0, 0, 0), (40, 0, 0), -0.12, (-70, 20, 0, 28), (-60, 20, 0, 28), (-20, 10, 55), (-20, 10, 55), squint=0.95, body=(0, 180, 0))),
    (0.64, pose((-0.34, -84, 0), (0, 0, 0), (30, 0, 0), 0.03, (22, 8, -8, 26), (14, 14, -8, 26), (0, 5, 62), (0, 5, 62), squint=0.95, body=(0, 180, 0))),
    (0.82, pose((-0.34, -84, 0), (-3, 0, 0), (34, 0, 0), 0.02, (26, 4, -8, 28), (26, 4, -8, 28), (0, 5, 58), (0, 5, 58), squint=0.95, laugh=0.5, body=(0, 180, 0))),
    (1.00, pose((-0.34, -84, 0), (0, 0, 0), (32, 0, 0), -0.04, (26, 4, -8, 30), (26, 4, -8, 30), (0, 5, 56), (0, 5, 56), squint=0.95, body=(0, 180, 0))),
]

# ---------------------------------------------------------------- menu

STAND = dict(right_stand=(0.13, 0.0, 10), left_stand=(-0.13, 0.0, -10))
REST = pose((-0.02, 0, 0), (2, 0, 0), (0, 0, 0), 0.0, right_arm=(4, 18, -18), left_arm=(4, 18, -18), **STAND)
IDLE = loop([
    (0.00, REST),
    (0.25, pose((-0.035, 0, 4, 2), (4, 2, -4), (-2, 8, 7), -0.02, right_arm=(8, 24, -12), left_arm=(2, 20, -16), at=(0.03, 0, 0), **STAND)),
    (0.50, pose((-0.018, 0, 0), (0, 0, 0), (2, 0, 0), 0.03, right_arm=(2, 14, -10), left_arm=(2, 14, -10), **STAND)),
    (0.75, pose((-0.035, 0, -4, -2), (4, -2, 4), (-2, -8, -7), -0.02, right_arm=(2, 20, -16), left_arm=(8, 24, -12), at=(-0.03, 0, 0), **STAND)),
])


def wave(time, lift):
    return (time, pose((-0.02, 0, -6, -3), (0, -4, 6), (-4, 4, 10), 0.02, right_arm=(-150 + lift, 10, 10 + lift), left_arm=(4, 30, -8), at=(-0.04, 0, 0), laugh=1, squint=0.25, **STAND))


FIDGET = [
    (0.00, REST),
    (0.10, pose((-0.10, 0, 0), (14, 0, 0), (4, 0, 0), -0.12, right_arm=(20, 20, -10), left_arm=(20, 20, -10), **STAND)),
    (0.20, pose((0.10, 0, 0), (-4, 0, 0), (-8, 0, 0), 0.16, (-10, 20, 40, 16), (-10, 20, 40, 16), (-20, 10, 95), (-20, 10, 95), at=(0, 0.28, 0), laugh=1)),
    (0.30, pose((-0.11, 0, 0), (14, 0, 0), (0, 0, 0), -0.14, right_arm=(0, 20, 30), left_arm=(0, 20, 30), laugh=0.6, **STAND)),
    wave(0.42, 0), wave(0.50, 45), wave(0.58, 0), wave(0.66, 45), wave(0.74, 5),
    (0.88, pose((-0.04, 0, 2), (4, 0, 0), (0, 0, -3), -0.03, right_arm=(4, 24, -6), left_arm=(4, 22, -16), **STAND)),
    (1.00, REST),
]
WALK = twice([
    (0.00, pose((-0.02, 2, -8), (4, 10, -3), (-4, -4, 3), 0.0, (-32, 8, 6), (28, 20, 16), (30, 20, -14), (-30, 30, -14))),
    (0.25, pose((0.03, 2, 0), (4, 0, 3), (-4, 0, -3), 0.03, (0, 4, 0), (-20, 55, 10), (0, 20, -14), (0, 25, -14))),
])
PREPARE = twice([  # on the spot, on its toes
    (0.00, pose((-0.09, 10, -8), (20, 10, -4), (-16, -6, 2), -0.06, (-62, 80, -10), (-16, 50, -24), (40, 70, -10), (-50, 95, -10))),
    (0.25, pose((-0.03, 8, 0), (16, 0, 0), (-14, 0, 0), 0.05, (-45, 75, 0), (-45, 75, 0), (0, 85, 0), (0, 85, 0))),
])

# ---------------------------------------------------------------- hero flight

LURK = pose((-0.14, 20, 0), (30, 0, 0), (10, 0, 0), -0.06, (-95, 125, 10), (-95, 125, 10), (-60, 110, -10), (-60, 110, -10), squint=0.8)
INTO_CANNON = [
    (0.00, STEP),
    (0.20, SQUAT),
    (0.45, pose((0.12, 0, 0), (-6, 0, 0), (-12, 0, 0), 0.18, (15, 10, 40), (-70, 90, 20), UP, UP, at=(0, 1.0, 0), laugh=1)),
    (0.72, pose((0.05, 20, 0), (30, 0, 0), (20, 0, 0), 0, (-105, 120, 20), (-105, 120, 20), (-60, 80, 0), (-60, 80, 0), at=(0, 0.9, 0), squint=0.5)),
    (1.00, LURK),
]
IN_CANNON = loop([(i / 8, {**LURK, "Body": dict(x=(-0.02, 0.02)[i % 2], y=(0, 0.012)[i // 2 % 2], roll=(-2, 2)[i % 2])}) for i in range(8)])
FLY = pose((0, 0, 0), (2, 0, 0), (-58, 0, 0), 0.06, (4, 6, 50, 4), (8, 16, 50, 4), AHEAD, (20, 60, -10), PACK, body=(72, 0, 0), at=(0, 0.12, 0))
TO_CAMERA = [
    (0.00, LURK),
    (0.18, pose((0.08, 0, 0), (-4, 0, 0), (-10, 0, 0), 0.28, (0, 0, 60), (0, 0, 60), UP, UP, at=(0, 0.8, 0), squint=0.5)),
    (0.60, pose((0.06, 0, 0), (-4, 0, 0), (-20, 0, 0), 0.16, (6, 4, 55), (-10, 20, 55), UP, UP, body=(-8, 360, 0), at=(0, 4.2, -0.6), laugh=1)),
    (1.00, pose((0.04, 0, 0), (0, 0, 0), (-30, 0, 0), 0.08, (4, 8, 50), (-20, 50, 50), AHEAD, (-40, 60, 0), body=(20, 720, 0), at=(0, 8.5, -1.0), laugh=1)),
]
TO_PIVOT = [
    (0.00, pose((0.04, 0, 0), (0, 0, 0), (-20, 0, 0), 0.1, (4, 8, 50), (4, 20, 50), UP, UP, body=(130, 0, 0), at=(0, 6, -3.5))),
    (0.45, pose((0.04, 0, 0), (0, 0, 0), (-36, 0, 0), 0.16, (4, 4, 55), (4, 4, 55), UP, UP, body=(118, 0, 0), at=(0, 1.4, -0.8))),
    (0.75, pose((0, 0, 0), (-12, 0, 0), (-56, 0, 0), -0.06, (24, 20, 50, 10), (24, 30, 50, 10), AHEAD, (-40, 30, 30), PACK, body=(60, 0, 0), at=(0, -0.16, 0))),
    (1.00, FLY),
]
FLY_LOOP = loop([
    (0.00, FLY),
    (0.25, pose((0, 0, 3), (4, 0, 4), (-58, 0, 5), 0.03, (10, 14, 50, 6), (2, 8, 50, 4), AHEAD, (20, 64, -8), PACK, body=(71, 0, 4), at=(0.03, 0.16, 0))),
    (0.50, pose((0, 0, 0), (6, 0, 0), (-60, 0, 0), 0.07, (8, 16, 50, 4), (4, 6, 50, 4), AHEAD, (22, 60, -12), PACK, body=(74, 0, 0), at=(0, 0.12, 0))),
    (0.75, pose((0, 0, -3), (4, 0, -4), (-58, 0, -5), 0.03, (2, 8, 50, 4), (10, 14, 50, 6), AHEAD, (20, 64, -8), PACK, body=(71, 0, -4), at=(-0.03, 0.16, 0))),
])


def fly_over(side):
    """Once round the long axis; -1: to the left."""
    def rolled(turns, angle, **more):
        # Body turns about y last, so a roll about the way one flies is the head's own yaw: it goes to the hips.
        return {**turns, "Hips": turns["Hips"] | dict(yaw=angle), **more}
    wide = pose((0, 0, 0), (0, 0, 0), (-56, 0, 0), 0.02, (4, 10, 50, 24), (4, 10, 50, 24), (-80, 0, 60), (-80, 0, 60), PACK, body=(72, 0, 0), at=(0, 0.12, 0))
    return [(0, FLY), (0.3, rolled(wide, 100 * side)), (0.65, rolled(wide, 270 * side)), (1, rolled(FLY, 360 * side))]


TOUCHED = dict(right_stand=(0.22, 0.10, 14), left_stand=(-0.20, -0.22, -20, 0, 44), left_arm=(30, 20, 70), right_hold=(0.30, 0.14, 0.34))
HERO_LANDING = [
    (0.00, pose((0.04, 0, 0), (-4, 0, 0), (14, 0, 0), 0.18, (-10, 6, 40), (-10, 30, 40), (-150, 5, 40), (-150, 5, 40), at=(0, 9, 0))),
    (0.25, pose((0.04, 0, 0), (-4, 0, 0), (16, 0, 0), 0.22, (-10, 6, 40), (-14, 40, 40), (-155, 5, 40), (-155, 5, 40), at=(0, 5.6, 0))),
    (0.42, pose((0.04, 0, 0), (-4, 0, 0), (18, 0, 0), 0.26, (-16, 8, 20), (-16, 30, 20), (-165, 5, 30), (-165, 5, 30), at=(0, 1.9, 0))),
    (0.50, pose((-0.05, 6, 0), (6, 0, 0), (10, 0, 0), 0.05, (-40, 60, -20), (-20, 60, -20), (-120, 5, 60), (-100, 5, 70), at=(0, 0, 0))),
    (0.60, pose((-0.24, 24, 0), (30, 10, 0), (14, -10, 0), -0.26, squint=0.9, **TOUCHED)),
    (0.80, pose((-0.20, 20, 0), (24, 10, 0), (8, -8, 0), -0.02, squint=0.5, **TOUCHED)),
    (1.00, pose((-0.21, 21, 0), (25, 10, 0), (0, -6, 0), -0.04, **TOUCHED)),
]
HERO_RISE = [
    (0.00, pose((-0.21, 21, 0), (25, 10, 0), (0, -6, 0), -0.04, **TOUCHED)),
    (0.30, pose((-0.10, 12, 0), (18, 0, 0), (-20, 0, 0), 0.06, (-50, 80, -20), (10, 50, 10), (30, 40, 10), (20, 40, 30))),
    (0.65, pose((0.08, 6, 8), (10, -10, 0), (-12, 4, 0), 0.10, (40, 40, 25), (-70, 80, 10), (-40, 90, 0), (50, 60, 0), laugh=0.6)),
    (1.00, STEP),
]

# ---------------------------------------------------------------- joy; the face is turned to the player

TO_PLAYER = (0, 180, 0)
CHEER = pose((-0.02, -4, 0), (-6, 0, 0), (-8, 0, 0), 0.06, right_arm=JOY, left_arm=JOY, laugh=1, squint=0.2, body=TO_PLAYER, **STAND)
VICTORY = [
    (0.00, STEP),
    (0.14, pose((-0.16, 14, -30), (24, -10, 0), (-6, -10, 0), -0.14, (-60, 105, -40), (-60, 105, -40), (50, 30, 0), (50, 30, 0), body=(0, 30, 0))),
    (0.32, pose((0.12, 0, 0), (-6, 0, 0), (-10, 0, 0), 0.16, (-10, 30, 40, 24), (-60, 100, 20, 20), JOY, JOY, body=(0, 300, 0), at=(0, 0.75, 0), laugh=1)),
    (0.46, pose((0.10, -6, 0), (-10, 0, 0), (-10, 0, 0), 0.10, (-20, 60, 30, 30), (-20, 60, 30, 30), JOY, JOY, body=(0, 520, 0), at=(0, 0.7, 0), laugh=1)),
    (0.62, pose((-0.15, 10, 0), (18, 0, 0), (2, 0, 0), -0.18, right_arm=(0, 30, 40), left_arm=(0, 30, 40), laugh=0.6, squint=0.5, body=(0, 540, 0), **STAND)),
    (0.78, {**CHEER, "Body": dict(yaw=540, y=0.02)}),
    (1.00, {**CHEER, "Body": dict(yaw=540)}),
]
DANCE = twice([  # a hip to the side, a fist to the sky
    (0.000, pose((-0.06, 0, -10, -8), (4, -8, 10), (-4, 6, 8), -0.06, right_arm=(-140, 30, 10), left_arm=(20, 100, -10), at=(0.08, 0, 0), laugh=1, squint=0.2, **STAND)),
    (0.125, pose((-0.13, 4, -6, -4), (10, -4, 4), (2, 4, 2), -0.08, right_arm=(-20, 70, 70), left_arm=(10, 90, 0), at=(0.05, 0, 0), laugh=1, **STAND)),
    (0.250, pose((-0.05, 0, -10, -9), (4, -8, 12), (-4, 6, 10), 0.03, right_arm=(-156, 0, 16), left_arm=(20, 100, -10), at=(0.10, 0, 0), laugh=1, squint=0.2, **STAND)),
    (0.375, pose((-0.14, 4, 0), (12, 0, 0), (4, 0, 0), -0.08, right_arm=(-20, 80, 50), left_arm=(-20, 80, 50), laugh=0.7, **STAND)),
])
THROWN = [  # up in the air, legs and arms everywhere
    (0.00, pose((-0.15, 10, 0), (20, 0, 0), (-6, 0, 0), -0.14, right_arm=(50, 20, 0), left_arm=(50, 20, 0), body=TO_PLAYER, **STAND)),
    (0.25, pose((0.10, -10, 0), (-10, 0, 0), (-14, 0, 0), 0.18, (-10, 20, 40, 20), (-10, 20, 40, 20), JOY, JOY, body=(-10, 180, 0), at=(0, 0.9, 0), laugh=1)),
    (0.50, pose((0.06, 0, 0), (-8, 0, 0), (-8, 0, 0), 0.02, (-60, 60, 20, 36), (-30, 20, 20, 40), (-20, 20, 90), (-20, 20, 60), body=(-80, 180, 20), at=(0, 1.3, 0), laugh=1)),
    (0.72, pose((0.06, 0, 0), (-4, 0, 0), (0, 0, 0), 0.08, (-10, 20, 10, 16), (-30, 50, 10, 16), (-20, 10, 100), (-20, 10, 100), body=(0, 180, 0), at=(0, 0.5, 0), laugh=1)),
    (0.86, pose((-0.16, 10, 0), (20, 0, 0), (2, 0, 0), -0.18, right_arm=(0, 30, 30), left_arm=(0, 30, 30), squint=0.5, body=TO_PLAYER, **STAND)),
    (1.00, CHEER),
]
TWIST = twice([  # knees one way, shoulders the other, deep and up again
    (0.00, pose((-0.05, 0, 34), (4, -50, 0), (-4, 20, 4), 0.02, right_arm=(-40, 80, 10), left_arm=(40, 60, 10), laugh=1, right_stand=(0.13, 0, 34, 0, 14), left_stand=(-0.13, 0, 34, 0, 14))),
    (0.25, pose((-0.16, 6, 0), (12, 0, 0), (0, 0, 0), -0.06, right_arm=(0, 80, 20), left_arm=(0, 80, 20), laugh=1, squint=0.3, right_stand=(0.13, 0, 0, 0, 20), left_stand=(-0.13, 0, 0, 0, 20))),
])

FOUND = pose((-0.03, -4, 0), (-8, 0, 0), (-14, 0, 0), 0.04, right_arm=JOY, left_arm=JOY, laugh=1, squint=0.2, body=TO_PLAYER, **STAND)
FIND = [
    (0.00, STEP),
    (0.22, pose((-0.10, 8, 0), (20, 0, 0), (10, 0, 0), -0.06, right_arm=(-30, 60, -20), left_arm=(-30, 60, -20), body=(0, 120, 0), **STAND)),
    (0.50, pose((-0.20, 16, 0), (34, 0, 0), (4, 0, 0), -0.10, right_arm=(-40, 20, -20), left_arm=(-40, 20, -20), body=TO_PLAYER, **STAND)),
    (0.76, pose((0.02, -6, 0), (-12, 0, 0), (-16, 0, 0), 0.14, right_arm=(-156, 0, 24), left_arm=(-156, 0, 24), laugh=1, body=TO_PLAYER, **STAND)),
    (1.00, FOUND),
]
SHOW = twice([
    (0.00, pose((-0.04, -4, 0, -5), (-8, 0, 7), (-12, 0, 5), 0.02, right_arm=(-150, 14, 24), left_arm=(-150, 6, 20), at=(0.05, 0, 0), laugh=1, squint=0.2, **STAND)),
    (0.25, pose((-0.09, 0, 0), (-2, 0, 0), (-10, 0, 0), -0.05, right_arm=(-140, 30, 22), left_arm=(-140, 30, 22), laugh=0.6, **STAND)),
])
SIP = dict(left_hold=(-0.06, 0.10, 0.42), right_arm=(10, 40, -6), **STAND)
DRINK = loop([
    (0.00, pose((-0.02, -6, 0), (-10, 0, 0), (-22, 0, 4), 0.00, squint=0.8, **SIP)),
    (0.25, pose((-0.03, -7, 0), (-12, 0, 0), (-25, 0, 4), 0.06, squint=0.9, **SIP)),
    (0.50, pose((-0.02, -6, 0), (-10, 0, 0), (-22, 0, 4), -0.03, squint=0.8, **SIP)),
    (0.75, pose((-0.03, -7, 0), (-12, 0, 0), (-25, 0, 4), 0.06, squint=0.9, **SIP)),
])
AHA = pose((-0.02, 0, 0), (-4, 0, 4), (-6, 0, 6), 0.05, right_arm=JOY, left_arm=(14, 60, -4), laugh=1, body=TO_PLAYER, **STAND)
THINK = dict(right_hold=(0.09, -0.02, 0.38), left_arm=(-40, 100, -36), body=TO_PLAYER, **STAND)
IDEA = [
    (0.00, STEP),
    (0.20, pose((-0.05, 4, 0), (8, 0, 0), (10, -8, -8), -0.04, **THINK)),
    (0.50, pose((-0.03, 2, 0), (6, 0, 4), (6, 10, 12), 0.0, squint=0.4, **THINK)),
    (0.64, pose((-0.10, 6, 0), (12, 0, 0), (6, 0, 0), -0.10, **THINK)),
    (0.78, pose((0.01, -2, 0), (-8, 0, 4), (-12, 0, 6), 0.16, right_arm=(-158, 0, 20), left_arm=(14, 60, 10), laugh=1, body=TO_PLAYER, **STAND)),
    (1.00, AHA),
]
KNOWN = {**AHA, "Body": {}}
KNOWS = loop([
    (0.00, KNOWN),
    (0.25, pose((-0.05, 2, 0, -3), (2, 0, 6), (6, 0, 8), -0.04, right_arm=(-130, 40, 10), left_arm=(14, 60, -4), laugh=0.6, at=(0.03, 0, 0), **STAND)),
    (0.50, KNOWN),
    (0.75, pose((-0.05, 2, 0, 3), (2, 0, 0), (6, 0, -4), -0.04, right_arm=(-130, 40, 10), left_arm=(14, 60, -4), laugh=0.6, at=(-0.03, 0, 0), **STAND)),
])

# ---------------------------------------------------------------- hanging on to something above

HANG = dict(right_arm=JOY, left_arm=JOY)
GRAB = [
    (0.00, SQUAT),
    (0.35, pose((0.12, 0, 0), (-4, 0, 0), (-16, 0, 0), 0.18, (20, 10, 40), (-50, 80, 20), at=(0, 0.9, 0), **HANG)),
    (0.60, pose((0, -20, 0), (-6, 0, 0), (-10, 0, 0), -0.08, (-50, 30, 30), (-40, 30, 30), at=(0, 1.25, 0), body=(-14, 0, 0), **HANG)),
    (1.00, pose((0, 4, 0), (0, 0, 0), (-6, 0, 0), 0.04, (-4, 24, 30), (4, 34, 30), at=(0, 1.2, 0), body=(2, 0, 0), **HANG)),
]
SWING = loop([
    (0.00, pose((0, 4, 0), (0, 0, 0), (-6, 0, 0), 0.04, (-4, 24, 30), (4, 34, 30), at=(0, 1.2, 0), body=(2, 0, 0), **HANG)),
    (0.25, pose((0, 16, 0), (6, 0, 0), (-12, 0, 0), 0.02, (26, 30, 30), (-20, 60, 30), at=(0, 1.22, 0.06), body=(10, 0, 3), **HANG)),
    (0.50, pose((0, 0, 0), (0, 0, 0), (-6, 0, 0), 0.04, (4, 34, 30), (-4, 24, 30), at=(0, 1.2, 0), body=(-2, 0, 0), **HANG)),
    (0.75, pose((0, -16, 0), (-6, 0, 0), (0, 0, 0), 0.02, (-50, 50, 30), (10, 40, 30), at=(0, 1.22, -0.06), body=(-10, 0, -3), **HANG)),
])
LET_GO = [
    (0.00, pose((0, 4, 0), (0, 0, 0), (-6, 0, 0), 0.04, (-4, 24, 30), (4, 34, 30), at=(0, 1.2, 0), body=(2, 0, 0), **HANG)),
    (0.35, pose((0.06, 0, 0), (0, 0, 0), (10, 0, 0), 0.14, (-40, 50, 20, 16), (-10, 60, 20, 16), (-100, 10, 60), (-60, 10, 90), at=(0, 0.85, 0), squint=0.3, laugh=1)),
    (0.62, pose((-0.16, 10, 0), (22, 0, 0), (0, 0, 0), -0.2, (-60, 105, -40), (-55, 105, -40), (10, 30, 40), (10, 30, 40))),
    (1.00, STEP),
]


def drinking():
    """Two steps of the run while the left hand is at the mouth."""
    keys = []
    for lap in (0, 1):
        for time, turns in RUN[:-1]:
            turns = {bone: dict(turn) for bone, turn in turns.items()}
            t = (lap + time) / 2
            share = min(1, t / 0.2, (1 - t) / 0.2)
            sip = pose(left_arm=(-74, 116, -32))
            for bone in ("UpperArm_L", "LowerArm_L"):
                turns[bone] = {key: turns[bone].get(key, 0) * (1 - share) + value * share for key, value in sip[bone].items()}
            turns["Head"]["pitch"] -= 18 * share
            turns["Eyes"]["squint"] = 0.8 * share
            keys.append((t, turns))
    return keys + [(1, STEP)]


def clips():
    runs = {
        "Run_Loop": clip(0.5, RUN, 1, loop=True, soft=0.3),
        "Jump_Phase_1": clip(0.24, JUMP_RISE, 1),
        "Jump_Phase_2": clip(0.6, JUMP_FLOAT, 1, loop=True),
        "Jump_Phase_3": clip(0.28, JUMP_LAND, 0.5),
        "Hi_Jump_Phase_1": clip(0.5, SPRING_RISE, 2, ground=False),
        "Hi_Jump_Phase_2": clip(0.8, SPRING_FLOAT, 2, loop=True),
        "Hi_Jump_Phase_3": clip(0.4, SPRING_LAND, 1),
        "Change_Lane_L": clip(0.3, LANE_LEFT, 1),
        "Change_Lane_R": clip(0.3, other(LANE_LEFT), 1),
        "Change_Lane_Air_L": clip(0.34, AIR_LEFT, 1),
        "Change_Lane_Air_R": clip(0.34, other(AIR_LEFT), 1),
        "Side_Collision_L": clip(0.45, BUMP_LEFT, 1),
        "Side_Collision_R": clip(0.45, other(BUMP_LEFT), 1),
        "Death_Phase_1_Spin": clip(0.95, SPIN, 3),
        "Death_Phase_2_Stun_Loop": clip(1.6, STUN, 0.5, loop=True),
        "Death_Phase_3_B_To_Game": clip(1.0, BACK_TO_GAME, 2),
        "Death_Phase_3_End": clip(1.5, END, 1, blinks=()),
        "Slide": clip(0.6, SLIDE, 2, soft=0.3),
        "Hit": clip(0.5, HIT, 2),
        "MM_Idle_Loop": clip(3.2, IDLE, 1, loop=True, blinks=(0.12, 0.62, 0.68)),
        "MM_Fidget": clip(2.6, FIDGET, 3, blinks=(0.92,)),
        "MM_Move_To_Position": clip(0.7, WALK, 0.5, loop=True),
        "MM_Prepare_Loop": clip(0.44, PREPARE, 1, loop=True),
        "Quick_Land": clip(0.22, QUICK_LAND, 1, ground=False),
        "Quick_Roll": clip(0.4, QUICK_ROLL, 1, ground="stays"),
        "SHL_Part_1_Phase_1_Into_Cannon": clip(0.7, INTO_CANNON, 1),
        "SHL_Part_1_Phase_2_In_the_Cannon": clip(0.4, IN_CANNON, 1, loop=True),
        "SHL_Part_2_Phase_1_Fly_to_Camera": clip(1.0, TO_CAMERA, 5, ground=False, soft=0.3),
        "SHL_Part_2_Phase_2_Drop_to_World_Pivot": clip(1.0, TO_PIVOT, 4, ground=False, soft=0.3),
        "SHL_Part_2_Phase_3_Fly_Loop": clip(1.0, FLY_LOOP, 4, loop=True, ground=False),
        "SHL_Part_2_Phase_3_Lane_Change_L": clip(0.6, fly_over(-1), 3, ground=False),
        "SHL_Part_2_Phase_3_Lane_Change_R": clip(0.6, fly_over(1), 3, ground=False),
        "SHL_Part_3_Phase_1_Landing": clip(1.0, HERO_LANDING, 3, soft=0.5),
        "SHL_Part_3_Phase_2_Landing": clip(0.5, HERO_RISE, 1),
        "Wall_Run_L": clip(0.5, on_wall(False), 1, loop=True, soft=0.3, ground=False),
        "Wall_Run_R": clip(0.5, on_wall(True), 1, loop=True, soft=0.3, ground=False),
        "Comp_Mission_General_Phase_1": clip(1.7, VICTORY, 4),
        "Comp_Mission_General_Phase_2_Dance_Loop": clip(2.0, DANCE, 2, loop=True, facing=180),
        "Comp_Mission_Item_Phase_1": clip(1.1, FIND, 1),
        "Comp_Mission_Item_Phase_2_Loop": clip(1.4, SHOW, 1, loop=True, facing=180),
        "Comp_Mission_Item_Phase_2_Drink_Loop": clip(1.2, DRINK, 0.5, loop=True, facing=180, holds_on="Head"),
        "Comp_Mission_Idea_Phase_1": clip(1.5, IDEA, 1, holds_on="Head"),
        "Comp_Mission_Idea_Phase_2_Loop": clip(1.8, KNOWS, 1, loop=True, facing=180, blinks=(0.4,)),
        "Mission_1_Phase_1": clip(0.8, GRAB, 1),
        "Mission_1_Phase_2_Hang_Loop": clip(1.4, SWING, 1, loop=True, ground=False),
        "Mission_1_Phase_3_Fall": clip(0.8, LET_GO, 1),
        "Drink_Water": clip(1.0, drinking(), 2, soft=0.3),
        "Complete_Mission_Phase_1_Airings": clip(1.4, THROWN, 3),
        "Complete_Mission_Phase_2_Dance_Loop": clip(1.0, TWIST, 1, loop=True, facing=180),
    }
    return {"Super_Zuz_" + name: channels for name, channels in runs.items()} | rides()
