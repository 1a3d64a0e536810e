"""The clips on the scooter: riding, and three stunts for each runner.

The scooter hangs on the bone "Vehicle", so it goes along; what turns in itself has its own clips in scooter.glb.
"""
from figure import PACK, clip, pose
from motion import mirrored

BAR, DECK = dict(right_hold=(0.22, 0.92, 0.26), left_hold=(-0.22, 0.92, 0.26)), 0.21
FEET = dict(right_stand=(0.03, -0.22, 8, DECK), left_stand=(-0.03, 0.10, -4, DECK))
UP, WIDE, JOY = (-174, 0, -38), (-8, 5, 82), (-150, 8, 20)

DRIVE = pose((0.14, 10, 0), (14, 0, 0), (-16, 0, 0), 0.0, **BAR, **FEET)
LOW = pose((0.03, 22, 0), (24, 0, 0), (-28, 0, 0), -0.10, **BAR, **FEET)
AIR = pose((0.10, 16, 0), (18, 0, 0), (-20, 0, 0), 0.04, **BAR, **FEET)


def loop(keys):
    return keys + [(1, keys[0][1])]


def trick(*keys):
    """From the bar to the bar, with the legs drawn up."""
    return [(0, AIR), *keys, (1, {**AIR, "Body": {key: round(keys[-1][1]["Body"].get(key, 0) / 360) * 360 for key in ("pitch", "yaw", "roll")}})]


DRIVING = loop([
    (0.00, DRIVE),
    (0.25, pose((0.11, 12, 2, 2), (16, 0, 3), (-18, 0, 3), -0.03, **BAR, **FEET, board=(0, 0, 2))),
    (0.50, pose((0.15, 10, 0), (13, 0, 0), (-16, 0, 0), 0.02, **BAR, **FEET)),
    (0.75, pose((0.11, 12, -2, -2), (16, 0, -3), (-18, 0, -3), -0.03, **BAR, **FEET, board=(0, 0, -2))),
])
KICK = [
    (0.00, DRIVE),
    (0.28, pose((0.04, 14, 6), (20, 0, 0), (-20, 0, 0), -0.08, **BAR, left_stand=FEET["left_stand"], right_stand=(0.26, 0.16, 6, 0.0))),
    (0.50, pose((0.06, 16, -6), (20, 0, 0), (-22, 0, 0), 0.02, **BAR, left_stand=FEET["left_stand"], right_stand=(0.26, -0.34, 6, 0.0, 30))),
    (0.72, pose((0.16, 14, -6), (16, 0, 0), (-20, 0, 0), 0.06, **BAR, left_stand=FEET["left_stand"], right_stand=(0.22, -0.52, 6, 0.28, 60))),
    (1.00, DRIVE),
]
RISE = [
    (0.00, LOW),
    (0.45, pose((0.22, 2, 0), (0, 0, 0), (-14, 0, 0), 0.16, **BAR, **FEET, board=(-22, 0, 0))),
    (1.00, AIR),
]
HOVER = loop([
    (0.00, AIR),
    (0.25, pose((0.12, 14, 3), (16, 0, 4), (-20, 0, 4), 0.02, **BAR, **FEET, board=(0, -8, 6))),
    (0.50, AIR),
    (0.75, pose((0.12, 14, -3), (16, 0, -4), (-20, 0, -4), 0.02, **BAR, **FEET, board=(0, 8, -6))),
])
DROP = [
    (0.00, AIR),
    (0.40, LOW),
    (0.70, pose((0.17, 8, 0), (10, 0, 0), (-14, 0, 0), 0.08, **BAR, **FEET)),
    (1.00, DRIVE),
]
TURN_LEFT = [
    (0.00, DRIVE),
    (0.45, pose((0.05, 16, -6), (20, -8, -4), (-20, -8, -12), -0.04, **BAR, **FEET, body=(0, -12, 24), at=(-0.08, 0, 0))),
    (1.00, DRIVE),
]

STUNTS = {
    # round the long axis; one kick left, one right, one with both; arms wide as wings
    "Log_Roll": trick((0.25, {**LOW, "Body": dict(roll=60)}), (0.70, {**LOW, "Body": dict(roll=320)}), (0.85, {**AIR, "Body": dict(roll=360)})),
    "Triple_Threat": trick(
        (0.20, pose((0.30, 6, 0, 14), (8, 0, 10), (-14, 0, 10), 0.06, (-20, 0, 10, 80), **BAR, left_stand=FEET["left_stand"])),
        (0.45, pose((0.30, 6, 0, -14), (8, 0, -10), (-14, 0, -10), 0.06, left_leg=(-20, 0, 10, 80), **BAR, right_stand=FEET["right_stand"])),
        (0.72, pose((0.42, 10, 0), (16, 0, 0), (-20, 0, 0), 0.12, (-50, 0, 10, 78), (-50, 0, 10, 78), **BAR))),
    "Soaring_Eagle": trick(
        (0.28, pose((0.42, 66, 0), (6, 0, 0), (-56, 0, 0), 0.08, (8, 10, 50, 10), (8, 10, 50, 10), WIDE, WIDE, pack=PACK, board=(-10, 0, 0))),
        (0.50, pose((0.48, 70, 0), (4, 0, 6), (-58, 0, 6), 0.04, (4, 4, 50, 14), (12, 16, 50, 14), (-8, 5, 92), (-8, 5, 70), pack=PACK, board=(-10, 0, 0), laugh=1)),
        (0.74, pose((0.46, 68, 0), (4, 0, -6), (-58, 0, -6), 0.04, (12, 16, 50, 14), (4, 4, 50, 14), (-8, 5, 70), (-8, 5, 92), pack=PACK, board=(-10, 0, 0), laugh=1))),
    # a wave to all; the scooter whirls over the head; tall, and the world below
    "Hail": trick(
        (0.25, pose((0.20, 0, -150), (-4, 0, 0), (-8, -10, 0), 0.06, right_arm=JOY, left_arm=(10, 80, -6), laugh=1, board=(0, 0, 0), **FEET)),
        (0.45, pose((0.20, 0, -150), (-4, 0, 6), (-8, -20, 8), 0.02, right_arm=(-105, 10, 55), left_arm=(10, 80, -6), laugh=1, **FEET)),
        (0.65, pose((0.20, 0, -150), (-4, 0, 0), (-8, -10, 0), 0.06, right_arm=JOY, left_arm=(10, 80, -6), laugh=1, **FEET))),
    "Rotor": trick(
        (0.25, pose((0.10, 0, 0), (-4, 0, 0), (-10, 0, 0), 0.10, (-10, 20, 40, 20), (-10, 20, 40, 20), JOY, JOY, ride=(0, 1.75, 0), board=(0, 120, 0), laugh=1)),
        (0.50, pose((0.10, 0, 0), (-4, 0, 0), (-10, 0, 0), 0.04, (-30, 50, 30, 10), (-10, 20, 40, 20), JOY, JOY, ride=(0, 1.85, 0), board=(0, 480, 0), laugh=1)),
        (0.74, pose((0.10, 0, 0), (-4, 0, 0), (-10, 0, 0), 0.10, (-10, 20, 40, 20), (-30, 50, 30, 10), JOY, JOY, ride=(0, 1.75, 0), board=(0, 840, 0), laugh=1)),
        (0.90, {**AIR, "Vehicle": dict(yaw=1080)})),
    "Queen": trick(
        (0.28, pose((0.24, -8, 0), (-12, 0, 0), (-16, 0, 0), 0.12, right_arm=(-5, 5, 88), left_arm=(-5, 5, 88), board=(-14, 0, 0), **FEET)),
        (0.72, pose((0.24, -10, 0), (-14, 0, 0), (-20, 0, 0), 0.08, right_arm=(10, 5, 92), left_arm=(10, 5, 92), board=(-18, 0, 0), squint=0.8, **FEET))),
    # lies back; the scooter flies round the waist; a star over a somersaulting scooter
    "Chill": trick(
        (0.28, pose((0.05, -62, 0), (-8, 0, 0), (30, 0, 0), 0.0, (-50, 30, 0, 8), (-70, 80, 0, 4), (-140, 120, 0), (-140, 120, 0), squint=0.6)),
        (0.74, pose((0.05, -66, 0), (-8, 0, 0), (32, 0, 4), 0.0, (-60, 70, 0, 4), (-44, 20, 0, 8), (-140, 120, 0), (-140, 120, 0), squint=0.7))),
    "Orbit": trick(
        (0.25, pose((0.10, 0, 0), (6, -30, 0), (-8, 0, 0), 0.06, (-20, 40, 30, 20), (-20, 40, 30, 20), WIDE, (-60, 20, 50), ride=(0.75, 0.6, 0.2), board=(0, 90, 90))),
        (0.42, pose((0.10, 0, 0), (6, 20, 0), (-8, 0, 0), 0.02, (-20, 40, 30, 24), (-20, 40, 30, 24), WIDE, WIDE, ride=(0, 0.6, 0.85), board=(0, 0, 90))),
        (0.58, pose((0.10, 0, 0), (6, 30, 0), (-8, 0, 0), 0.06, (-20, 40, 30, 20), (-20, 40, 30, 20), (-60, 20, 50), WIDE, ride=(-0.75, 0.6, 0.2), board=(0, -90, 90))),
        (0.74, pose((0.10, 0, 0), (0, 0, 0), (-8, 0, 0), 0.02, (-20, 40, 30, 24), (-20, 40, 30, 24), WIDE, WIDE, ride=(0, 0.4, -0.7), board=(0, -180, 60))),
        (0.90, {**AIR, "Vehicle": dict(yaw=-360)})),
    "Star": trick(
        (0.25, pose((0.35, -4, 0), (-4, 0, 0), (-8, 0, 0), 0.10, (-8, 8, 30, 44), (-8, 8, 30, 44), WIDE, WIDE, ride=(0, -0.3, 0), board=(-90, 0, 0), laugh=1)),
        (0.50, pose((0.42, -4, 0), (-4, 0, 0), (-8, 0, 0), 0.04, (-8, 8, 30, 52), (-8, 8, 30, 52), (-8, 5, 92), (-8, 5, 92), ride=(0, -0.35, 0), board=(-200, 0, 0), laugh=1)),
        (0.75, pose((0.35, -4, 0), (-4, 0, 0), (-8, 0, 0), 0.10, (-8, 8, 30, 40), (-8, 8, 30, 40), WIDE, WIDE, ride=(0, -0.2, 0), board=(-320, 0, 0), laugh=1)),
        (0.90, {**AIR, "Vehicle": dict(pitch=-360)})),
    # flat behind the bar; the scooter flies off and comes back; over and over
    "Low": trick(
        (0.28, pose((0.36, 70, 0), (2, 0, 0), (-58, 0, 0), 0.06, (6, 4, 55, 4), (6, 4, 55, 4), pack=PACK, **BAR)),
        (0.74, pose((0.38, 72, 0), (2, 0, 0), (-58, 0, 0), 0.03, (4, 6, 55, 8), (4, 6, 55, 8), pack=PACK, **BAR))),
    "Boomerang": trick(
        (0.20, pose((0.10, 10, -20), (10, -40, 0), (-10, 30, 0), 0.0, (-30, 60, 20, 14), (-30, 60, 20, 14), (20, 10, 70), (-30, 30, 40), ride=(0.6, 0.7, -0.1), board=(0, 60, 80))),
        (0.45, pose((0.10, 4, 20), (4, 40, 0), (-8, -20, 0), 0.10, (-40, 50, 20, 20), (10, 40, 30, 14), (-100, 0, 20), (10, 20, 60), ride=(0.8, 1.0, 3.2), board=(0, 420, 80), laugh=1)),
        (0.72, pose((0.10, 4, 0), (0, 0, 0), (-10, 0, 0), 0.06, (-20, 40, 20, 20), (-20, 40, 20, 20), (-80, 0, 50), (-80, 0, 50), ride=(-0.5, 0.6, 1.0), board=(0, 860, 40), laugh=1)),
        (0.90, {**AIR, "Vehicle": dict(yaw=1080)})),
    "Tumble": trick((0.20, {**LOW, "Body": dict(pitch=80)}), (0.75, {**LOW, "Body": dict(pitch=640)}), (0.90, {**AIR, "Body": dict(pitch=720)})),
    # up on the back wheel like a rider's horse; steep as a rocket; on the hands
    "Rearing": trick(
        (0.28, pose((0.14, 0, 0), (6, 0, 0), (6, 0, 0), 0.06, right_arm=(-120, 10, 30), left_hold=BAR["left_hold"], body=(-42, 0, 0), laugh=1, **FEET)),
        (0.50, pose((0.14, 0, 0), (6, 0, 8), (6, 0, 8), 0.02, right_arm=(-90, 10, 60), left_hold=BAR["left_hold"], body=(-48, 0, 0), laugh=1, **FEET)),
        (0.74, pose((0.14, 0, 0), (6, 0, 0), (6, 0, 0), 0.06, right_arm=(-130, 10, 30), left_hold=BAR["left_hold"], body=(-42, 0, 0), laugh=1, **FEET))),
    "Rocket": trick(
        (0.25, {**LOW, "Body": dict(pitch=-80, y=0.3)}),
        (0.50, {**LOW, "Body": dict(pitch=-84, y=0.9, roll=180)}),
        (0.76, {**LOW, "Body": dict(pitch=-60, y=0.5, roll=360)})),
    "Handstand": trick(
        (0.30, pose((0.92, 165, 0), (8, 0, 0), (-24, 0, 0), 0.04, (0, 10, 50, 20), (0, 10, 50, 20), **BAR, laugh=1)),
        (0.50, pose((0.98, 176, 0), (4, 0, 0), (-28, 0, 0), 0.04, (-30, 20, 50, 34), (30, 20, 50, 34), **BAR, laugh=1)),
        (0.72, pose((0.92, 165, 0), (8, 0, 0), (-24, 0, 0), 0.04, (30, 20, 50, 20), (-30, 20, 50, 20), **BAR, laugh=1))),
}


def rides():
    def ride(*most, **more):
        return clip(*most, rides=True, ground=False, **more)
    clips = {
        "Vehicle_Scooter_Drive": ride(0.8, DRIVING, 1.5, loop=True),
        "Vehicle_Scooter_Kick": ride(0.5, KICK, 1),
        "Vehicle_Scooter_Jump_Phase_1": ride(0.3, RISE, 1),
        "Vehicle_Scooter_Jump_Phase_2": ride(0.8, HOVER, 2, loop=True),
        "Vehicle_Scooter_Jump_Phase_3": ride(0.3, DROP, 1),
        "Vehicle_Scooter_Turn_L": ride(0.35, TURN_LEFT, 1),
        "Vehicle_Scooter_Turn_R": ride(0.35, [(time, mirrored(turns)) for time, turns in TURN_LEFT], 1),
    }
    stunts = {"Stunt_" + name: ride(1.0, keys, 3) for name, keys in STUNTS.items()}
    places = {f"Stunt{i}": clip for i, clip in enumerate(list(stunts.values())[:3])}  # an override puts others there
    return {"Super_Zuz_" + name: channels for name, channels in clips.items()} | places | stunts
