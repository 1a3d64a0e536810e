"""What all runners share: bones, body, and how a pose becomes a clip."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *
from glb import FRAME_RATE
from motion import Skeleton, blend, flow, late

# Bones stand upright at rest. The last ones move nothing: things hang there, which the game turns by itself; they are
# turned the other way.
BONES = {
    "Body": (None, (0, 0.92, 0)),
    "Hips": ("Body", (0, 0.54, 0)),
    "Spine": ("Hips", (0, 0.60, 0)),
    "Head": ("Spine", (0, 0.94, 0.02)),
    "Top": ("Head", (0, 1.25, 0)),        # of the head: soft, comes late
    "Eyes": ("Head", (0, 1.20, 0.31)),
    "Laugh": ("Head", (0, 1.12, 0.20)),   # an open mouth, at rest inside the head
    "Stars": ("Head", (0, 1.25, 0)),      # of who ran into something: tiny and inside the head
    "Backpack": ("Spine", (0, 0.78, -0.18)),
    "Pinwheel": ("Backpack", (0, 0.78, -0.36)),
    "UpperArm_R": ("Spine", (0.18, 0.86, 0)),
    "LowerArm_R": ("UpperArm_R", (0.30, 0.75, 0)),
    "Hand_R": ("LowerArm_R", (0.41, 0.64, 0)),
    "UpperLeg_R": ("Hips", (0.11, 0.50, 0)),
    "LowerLeg_R": ("UpperLeg_R", (0.12, 0.31, 0.01)),
    "Foot_R": ("LowerLeg_R", (0.12, 0.12, 0)),
    "ItemHighJump_R": ("Foot_R", (0.12, 0, 0), turning(roll=90)),
    "RightHand": ("Hand_R", (0.485, 0.565, 0)),
}
for bone, (parent, (x, y, z), *turn) in list(BONES.items()):
    if bone.endswith("_R"):
        BONES[bone[:-1] + "L"] = (parent.replace("_R", "_L"), (-x, y, z), *turn)
BONES |= {
    "LeftHand": ("Hand_L", (-0.485, 0.565, 0)),
    "BackpackBone": ("Backpack", (0, 0.78, -0.36)),
    "CapeParent": ("Head", (0, 0.95, -0.10), turning(roll=-90)),  # of all that is worn but masks
    "GasMaskParent": ("Head", (0, 1.15, 0), turning(roll=-90)),
    "SwordParent": ("Backpack", (0, 0.78, -0.36), turning(0, 90, 90).T),
    "GunParent": ("Backpack", (0, 0.78, -0.36), turning(0, 90, 90).T),
    "Gun": ("Backpack", (0, 0.78, -0.36)),
    "feichuan": ("Body", (0, 0.92, 0)),
    "Vehicle": ("Body", (0, 0, 0)),
    "VehicleParent": ("Vehicle", (0, 0, 0), turning(90, 90, 90).T),
}
SKELETON = Skeleton({bone: (parent, joint) for bone, (parent, joint, *turn) in BONES.items() if not turn})

HIDDEN = 0.09  # how far the open mouth comes forward


# ---------------------------------------------------------------- body

def chain(*bones):
    return [BONES[bone][1] for bone in bones]


def button(x, y, z, width, height, depth, sides=14):
    """A flat dome that looks forward."""
    return lathe([(1, 0), (0.75, 0.65), (0, 1)], sides).turn(pitch=90).scale(width, height, depth).move(x, y, z)


def softly(shape, low, high, most=1.0):
    """Bound to the head, and from one height to another more and more to its soft top."""
    other = shape.bind("Head")
    share = np.clip((shape.points[:, 1] - low) / (high - low), 0, 1) ** 1.5 * most
    other.weights = {"Head": 1 - share, "Top": share}
    return other


def face(forward=0.0, cheek="petal"):
    """Eyes, cheeks and mouth, for a head that is 0.31 deep there; forward: more than that."""
    eye = button(0.125, 1.20, 0.312, 0.05, 0.085, 0.02, 12).paint("ink") + button(0.14, 1.235, 0.324, 0.018, 0.026, 0.014, 6).paint("paper")
    blush = button(0.225, 1.105, 0.24, 0.05, 0.032, 0.02, 7).paint(cheek)
    smile = limb([(-0.035, 1.125, 0.31), (0, 1.11, 0.315), (0.035, 1.125, 0.31)], [0.009] * 3, 3).paint("ink")
    mouth = button(0, 1.13, 0.312, 0.062, 0.075, 0.014, 12)
    mouth.points[:, 1] = np.minimum(mouth.points[:, 1], 1.135)
    tongue = button(0, 1.077, 0.322, 0.035, 0.025, 0.008, 6).paint("petal")
    parts = (eye + eye.mirror()).bind("Eyes") + (blush + blush.mirror()).bind("Head") + smile.bind("Head") \
        + (mouth.paint("ink") + tongue).move(z=-HIDDEN).bind("Laugh")
    return parts.move(z=forward)


def stars():
    """They circle above every head, also one as wide as a whirlwind's."""
    ring = 0
    for turn in range(3):
        corners = [(r * math.sin(a), r * math.cos(a), 0) for r, a in zip([0.13, 0.06] * 5, np.arange(10) * math.pi / 5)]
        star = Shape(corners + [(0, 0, -0.04), (0, 0, 0.04)], corners + [(0, 0, -1), (0, 0, 1)],
                     [(i, (i + 1) % 10, middle) for i in range(10) for middle in (10, 11)])
        ring += star.move(z=-0.5).turn(yaw=120 * turn)
    return ring.move(0, 0.8).scale(0.05, 0.05, 0.05).move(0, BONES["Stars"][1][1]).paint("petal").bind("Stars")


def coat(low, high, strap, depth=0.88):
    shape = lathe([(0, 0.46), (0.20, 0.45), (0.255, 0.49), (0.26, 0.56), (0.235, 0.70), (0.19, 0.85), (0.12, 0.94), (0, 0.97)], 12)
    band = limb([(0.12, 0.90, -0.14), (0.135, 0.92, 0.12), (0.15, 0.62, 0.215)], [0.03] * 3, 3).paint(strap)
    return (shape.scale(z=depth).paint(low, high) + band + band.mirror()).bind("Spine")


def arm(low, high, cuff, skin):
    sleeve = limb(chain("UpperArm_R", "LowerArm_R", "Hand_R"), [0.09, 0.085, 0.09], 7, ["UpperArm_R", "LowerArm_R"])
    x, y, z = BONES["Hand_R"][1]
    ring = lathe([(0.08, -0.035), (0.115, -0.03), (0.125, 0.03), (0.08, 0.035)], 8).turn(roll=-135).move(x + 0.025, y - 0.025, z)
    hand = blob([(0, 0, 0, 0.105)], 2).move(x + 0.075, y - 0.075, z).paint(skin)
    return sleeve.paint(low, high) + ring.paint(cuff).bind("LowerArm_R") + hand.bind("Hand_R")


def leg(low=mix("sun", "coral", 0.15), high="sun", trousers="ink"):
    cloth = limb(chain("UpperLeg_R", "LowerLeg_R", "Foot_R"), [0.10, 0.08, 0.07], 7, ["UpperLeg_R", "LowerLeg_R"]).paint(trousers)
    x = BONES["Foot_R"][1][0]
    shaft = lathe([(0.08, 0.08), (0.10, 0.22), (0.125, 0.23), (0.125, 0.28), (0.07, 0.28)], 8).move(x).paint(high).bind("LowerLeg_R")
    foot = blob([(x, 0.10, -0.03, 0.11), (x + 0.01, 0.095, 0.13, 0.125)], 3, 0.03).paint(low, high)
    foot.points[:, 1] = np.maximum(foot.points[:, 1], 0)
    foot.colours[foot.points[:, 1] < 0.03, :3] = colour("paper")  # soles flash at each step
    return cloth + shaft + foot.bind("Foot_R")


def backpack(low, high, sides=14):
    disc = lathe([(0.17, -0.09), (0.235, -0.05), (0.245, 0.02), (0.22, 0.07), (0, 0.08)], sides).turn(pitch=-90)
    return disc.move(0, 0.78, -0.24).paint(low, high).bind("Backpack")


def figure(name, title, head, sign, coat_low, coat_high, trim, skin, pack, boots=("sun", "sun")):
    """A whole runner in a file of its own. Clips are those of runner.glb."""
    sides = arm(coat_low, coat_high, trim, skin) + leg(mix(boots[0], "coral", 0.15), boots[1])
    body = head + coat(coat_low, coat_high, trim) + sides + sides.mirror() + backpack(mix(pack, "ink", 0.35), pack)
    body = body.shade(0.6, 0.3, ground=False, without="Eyes")
    return name, {title: body + sign.move(*BONES["Pinwheel"][1]).bind("Pinwheel") + stars()}, BONES


# ---------------------------------------------------------------- poses

PACK = -0.24  # down the back of who bends his head far to see ahead


def pose(hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), stretch=0.0, right_leg=(0, 0, 0), left_leg=(0, 0, 0),
         right_arm=(0, 0, 0), left_arm=(0, 0, 0), pack=0.0, body=(0, 0, 0), at=(0, 0, 0), right_stand=None, left_stand=None,
         right_hold=None, left_hold=None, squint=0.0, laugh=0.0, stars=0.0, ride=(0, 0, 0), board=(0, 0, 0)):
    """A pose from what one thinks in.

    hips: height, pitch, yaw, roll. spine, head: pitch, yaw, roll. Legs: hip, knee, ankle, outward. Arms: swing, elbow,
    lift, inward. body: pitch, yaw and roll about the middle; at: where that is, from its place at rest.
    A foot that stands, as the body faces: x, z, yaw, height, tiptoe; a hand that holds something: x, y, z. ride, board: place of a vehicle
    (x, y, z), and pitch, yaw, roll.
    """
    turns = {"Hips": dict(zip(("y", "pitch", "yaw", "roll"), hips)), "Spine": dict(zip(("pitch", "yaw", "roll"), spine)),
             "Head": dict(zip(("pitch", "yaw", "roll"), head), stretch=stretch), "Backpack": dict(y=pack),
             "Body": dict(zip(("pitch", "yaw", "roll", "x", "y", "z"), (*body, *at))), "Eyes": dict(squint=squint),
             "Laugh": dict(z=laugh * HIDDEN), "Stars": dict(swell=stars),
             "Vehicle": dict(zip(("x", "y", "z", "pitch", "yaw", "roll"), (*ride, *board)))}
    for side, outward, leg, arm, stand, hold in (("_R", 1, right_leg, right_arm, right_stand, right_hold),
                                                 ("_L", -1, left_leg, left_arm, left_stand, left_hold)):
        hip, knee, ankle, out = (*leg, 0)[:4]
        swing, elbow, lift, inward = (*arm, 0)[:4]
        turns |= {"UpperLeg" + side: dict(pitch=hip, roll=outward * out), "LowerLeg" + side: dict(pitch=knee),
                  "Foot" + side: dict(pitch=ankle, roll=-outward * out * 0.5),
                  "UpperArm" + side: dict(pitch=swing, roll=outward * lift, yaw=-outward * inward),
                  "LowerArm" + side: dict(pitch=-elbow)}
        if stand:
            turns["Stand" + side] = dict(zip(("x", "z", "yaw", "y", "pitch"), (*stand, 0, 0, 0)), on=1)
        if hold:
            turns["Hold" + side] = dict(zip("xyz", hold), on=1)
    return turns


# Balls that may touch the ground but not sink into it.
TOUCH = [("Hips", (0, -0.02, 0), 0.2), ("Backpack", (0, 0, -0.15), 0.12), ("Head", (0.2, 0.48, 0), 0.2), ("Head", (-0.12, 0.54, 0), 0.24)]
for side, outward in (("_R", 1), ("_L", -1)):
    TOUCH += [("Head", (0.31 * outward, 0.21, -0.02), 0.2), ("Hand" + side, (0.075 * outward, -0.075, 0), 0.1),
              ("Foot" + side, (0, -0.06, -0.08), 0.06), ("Foot" + side, (0, -0.06, 0.18), 0.06)]


def clip(seconds, keys, spins=1.0, loop=False, ground=True, soft=1.0, blinks=(), holds_on=None, rides=False, facing=0):
    """The channels of a clip, a row a frame.

    spins: turns of the pinwheel, halves only in a loop. ground: nothing sinks into it; "stays": nor leaves it. soft: how
    much the head gives. blinks: times from 0 to 1. holds_on: the bone whose places the hands hold; none: those of the
    world. rides: hands and feet are on the vehicle. facing: the yaw from which that of the keys counts.
    """
    path, frames = flow(keys, loop), round(seconds * FRAME_RATE)
    poses, turns, places = [], [], []
    for frame in range(frames + 1):
        t = frame / frames
        now = path(t)
        now["Body"]["yaw"] = now["Body"].get("yaw", 0) + facing
        own = SKELETON.turns(now)
        world = SKELETON.places(now, own)
        if ground:
            standing = [bone for bone in world if bone.startswith("Foot") and now.get("Stand" + bone[4:], {}).get("on", 0) > 0.5]
            sunk = min((world[bone][0] + world[bone][1] @ spot)[1] - size for bone, spot, size in TOUCH if bone not in standing)
            now["Body"]["y"] = now["Body"].get("y", 0) - (sunk if ground == "stays" else min(0, sunk))
            world = SKELETON.places(now, own)
        for side, outward in (("_R", 1), ("_L", -1)):
            stand, hold = now.get("Stand" + side), now.get("Hold" + side)
            if stand and stand["on"] > 0.01:
                floor, heading = world["Vehicle"] if rides else (0, turning(yaw=now["Body"]["yaw"]))
                ahead = heading @ turning(yaw=stand["yaw"])
                flat = ahead @ turning(pitch=stand["pitch"])
                # On tiptoe the heel rises, the toe stays.
                ankle = floor + heading @ (stand["x"], stand["y"], stand["z"]) + flat @ (0, 0.12, -0.15) + ahead @ (0, 0, 0.15)
                SKELETON.reach(world, own, "UpperLeg" + side, "LowerLeg" + side, "Foot" + side, ankle,
                               world["Hips"][1].T @ ahead @ (0, 0, 1), (0, 0, 1), stand["on"])
                lower = world["Hips"][1] @ own["UpperLeg" + side] @ own["LowerLeg" + side]
                own["Foot" + side] = blend(own["Foot" + side], lower.T @ flat, stand["on"])
            if hold and hold["on"] > 0.01:
                joint, turn = world["Vehicle"] if rides else world[holds_on] if holds_on else (0, np.eye(3))
                SKELETON.reach(world, own, "UpperArm" + side, "LowerArm" + side, "Hand" + side, joint + turn @ (hold["x"], hold["y"], hold["z"]),
                               (outward * 0.7, -0.6, -0.4), (0, 0, -1), hold["on"])
        own["Pinwheel"] = turning(roll=-360 * spins * t)
        if now["Stars"]["swell"] > 0:
            own["Stars"] = turning(yaw=360 * round(seconds * 0.9) * t)
        poses.append(now)
        turns.append(own)
        places.append(SKELETON.places(now, own))

    # The head is heavy and soft: it sinks as the neck stops, and its top lags behind.
    neck = np.array([place["Head"][0] for place in places])
    give = np.clip((late(neck, 4, 0.35, loop) - neck)[:, 1] * 1.6 * soft, -0.16, 0.16)
    top = np.array([joint + turn @ (0, 0.35, 0) for joint, turn in (place["Top"] for place in places)])
    lag = late(top, 3.2, 0.25, loop)
    for now, own, place, more, tip in zip(poses, turns, places, give, lag):
        now["Head"]["stretch"] += more
        joint, turn = place["Top"]
        x, y, z = turn.T @ (tip - joint)
        own["Top"] = turning(pitch=np.clip(math.degrees(math.atan2(z, y)), -28, 28), roll=np.clip(math.degrees(math.atan2(-x, y)), -28, 28))
    for blink in blinks:
        for frame, shut in enumerate((0.5, 0.95, 0.95, 0.8, 0.4)):
            eyes = poses[min(round(blink * frames) + frame, frames - 1)]["Eyes"]
            eyes["squint"] = max(eyes["squint"], shut)
    return channels(poses, turns, rides)


MOVING = ("Body", "Hips", "Backpack", "Laugh", "Vehicle")  # other bones only turn
STRETCHING = ("Head", "Eyes", "Stars")
TURNING = [bone for bone in SKELETON.bones if bone not in ("Eyes", "Laugh", "RightHand", "LeftHand", "BackpackBone", "Gun", "feichuan")]


def channels(poses, turns, rides):
    """Also of bones that stay at rest: another clip may have left them elsewhere."""
    rows, dizzy = {}, any(pose["Stars"]["swell"] > 0.01 for pose in poses)
    for bone in TURNING:
        if bone == "Vehicle" and not rides or bone == "Stars" and not dizzy:
            continue
        quaternions = [quaternion(own[bone]) for own in turns]
        for i in range(1, len(quaternions)):
            if quaternions[i] @ quaternions[i - 1] < 0:
                quaternions[i] = -quaternions[i]
        rows[bone, "rotation"] = np.array(quaternions)
    for bone in MOVING:
        if bone != "Vehicle" or rides:
            moves = np.array([[pose[bone].get(axis, 0) for axis in "xyz"] for pose in poses])
            rows[bone, "translation"] = moves + SKELETON.offsets[bone]
    for bone in STRETCHING:
        tall = np.array([1 + pose[bone].get("stretch", 0) for pose in poses])
        swell = np.array([1 + 19 * pose[bone].get("swell", 0) for pose in poses])
        squint = np.array([1 - pose[bone].get("squint", 0) for pose in poses])
        rows[bone, "scale"] = np.stack([tall ** -0.5, tall * squint, tall ** -0.5], axis=1) * swell[:, None]
    return rows
