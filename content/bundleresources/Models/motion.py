"""Poses, and what makes them move: soft ways between them, feet that stay, hands that hold, parts that come late.

A pose is {bone: dict(pitch, yaw, roll, x, y, z, stretch, squint)}; what is left out is at rest. Angles are degrees.
Stretch 0.1 makes a bone a tenth taller and as much slimmer; squint 0.1 makes it a tenth lower and nothing else.
"""
import math

import numpy as np

from glb import FRAME_RATE


def unit(vectors):
    vectors = np.asarray(vectors, float)
    return vectors / np.maximum(np.linalg.norm(vectors, axis=-1, keepdims=True), 1e-12)


def turning(pitch=0.0, yaw=0.0, roll=0.0):
    """Pitch leans forward, yaw turns to the right, roll tilts to the left. Roll comes first, then pitch, then yaw."""
    (cp, sp), (cy, sy), (cr, sr) = ((math.cos(a), math.sin(a)) for a in np.radians((pitch, yaw, roll)))
    return (np.array([[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]]) @ np.array([[1, 0, 0], [0, cp, -sp], [0, sp, cp]])
            @ np.array([[cr, -sr, 0], [sr, cr, 0], [0, 0, 1]]))


def quaternion(matrix):
    """x, y, z, w of a turn."""
    m = matrix
    w2 = 1 + m[0, 0] + m[1, 1] + m[2, 2]
    if w2 > 0.5:
        w = math.sqrt(w2) / 2
        return np.array(((m[2, 1] - m[1, 2]) / 4 / w, (m[0, 2] - m[2, 0]) / 4 / w, (m[1, 0] - m[0, 1]) / 4 / w, w))
    i = int(np.argmax(np.diag(m)))
    j, k = (i + 1) % 3, (i + 2) % 3
    value = np.zeros(4)
    value[i] = math.sqrt(max(1 + m[i, i] - m[j, j] - m[k, k], 1e-12)) / 2
    value[j], value[k] = (m[j, i] + m[i, j]) / 4 / value[i], (m[k, i] + m[i, k]) / 4 / value[i]
    value[3] = (m[k, j] - m[j, k]) / 4 / value[i]
    return value


def mirrored(pose):
    """The same pose on the other side."""
    twin = {}
    for bone, turn in pose.items():
        bone = bone[:-1] + {"L": "R", "R": "L"}[bone[-1]] if bone[-2:] in ("_L", "_R") else bone
        twin[bone] = {key: -value if key in ("x", "yaw", "roll") else value for key, value in turn.items()}
    return twin


def flow(keys, loop=False):
    """A soft path through key poses: [(time from 0 to 1, pose), ...]. A loop's last pose is its first again."""
    times = np.array([time for time, _ in keys], float)
    names = sorted({(bone, key) for _, pose in keys for bone, turn in pose.items() for key in turn})
    values = np.array([[pose.get(bone, {}).get(key, 0) for bone, key in names] for _, pose in keys], float)
    if loop:
        times = np.concatenate([[times[-2] - 1], times, [times[1] + 1]])
        values = np.vstack([values[-2], values, values[1]])
    slopes = np.gradient(values, times, axis=0) if len(times) > 2 else np.zeros_like(values)
    if not loop:
        slopes[[0, -1]] = 0

    def pose(t):
        i = int(np.clip(np.searchsorted(times, t, "right") - 1, 0, len(times) - 2))
        span = times[i + 1] - times[i]
        s = (t - times[i]) / span
        row = ((1 + 2 * s) * (1 - s) ** 2 * values[i] + s * (1 - s) ** 2 * span * slopes[i]
               + s * s * (3 - 2 * s) * values[i + 1] + s * s * (s - 1) * span * slopes[i + 1])
        turns = {}
        for (bone, key), value in zip(names, row):
            turns.setdefault(bone, {})[key] = value
        return turns
    return pose


class Skeleton:
    """Bones {name: (parent or None, (x, y, z) of its joint)}, parents first. At rest all of them stand upright."""

    def __init__(self, bones):
        self.bones = bones
        self.joints = {bone: np.array(joint, float) for bone, (_, joint) in bones.items()}
        self.offsets = {bone: self.joints[bone] - (self.joints[parent] if parent else 0) for bone, (parent, _) in bones.items()}

    def turns(self, pose):
        """The matrix of each bone's own turn."""
        return {bone: turning(*(pose.get(bone, {}).get(key, 0) for key in ("pitch", "yaw", "roll"))) for bone in self.bones}

    def places(self, pose, turns):
        """{bone: (its joint, its turn)} in the world. Stretching is left out."""
        world = {}
        for bone, (parent, _) in self.bones.items():
            joint, turn = world[parent] if parent else (np.zeros(3), np.eye(3))
            move = [pose.get(bone, {}).get(axis, 0) for axis in "xyz"]
            world[bone] = joint + turn @ (self.offsets[bone] + move), turn @ turns[bone]
        return world

    def reach(self, places, turns, upper, lower, end, goal, toward, natural, share=1.0):
        """Turns two bones so that the third one's joint comes to a place.

        The bend points toward a side of their parent; natural: the one to which it points when nothing is twisted.
        """
        joint, parent = places[upper][0], places[self.bones[upper][0]][1]
        way = parent.T @ (np.asarray(goal, float) - joint)
        first, second = self.offsets[lower], self.offsets[end]
        a, b = np.linalg.norm(first), np.linalg.norm(second)
        far = np.clip(np.linalg.norm(way), abs(a - b) + 0.01, (a + b) * 0.999)
        along = unit(way)
        bend = unit(np.asarray(toward, float) - along * (along @ toward))
        cosine = np.clip((a * a + far * far - b * b) / (2 * a * far), -1, 1)
        middle = (along * cosine + bend * math.sqrt(1 - cosine * cosine)) * a

        def frame(direction, hinge):
            direction = unit(direction)
            hinge = unit(hinge - direction * (hinge @ direction))
            return np.stack([hinge, direction, np.cross(hinge, direction)], axis=1)
        hinge, rest = np.cross(along, bend), np.cross(unit(first), natural)
        top = frame(middle, hinge) @ frame(first, rest).T
        below = frame(along * far - middle, hinge) @ frame(second, rest).T
        turns[upper] = blend(turns[upper], top, share)
        turns[lower] = blend(turns[lower], top.T @ below, share)


def blend(first, second, share):
    """Between two turns."""
    if share >= 0.999:
        return second
    a, b = quaternion(first), quaternion(second)
    x, y, z, w = unit(a * (1 - share) + b * (share if a @ b > 0 else -share))
    return np.array([[1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
                     [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
                     [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)]])


def late(goal, stiff, damp, loop):
    """A weight on a spring that follows the rows of a path, a row a frame. Stiff: swings a second; damp 1: without any."""
    goal = np.asarray(goal, float)
    pull, brake = (2 * math.pi * stiff) ** 2, 2 * damp * 2 * math.pi * stiff
    rounds = 6 if loop else 1
    place, speed, fine = goal[0].copy(), (goal[1] - goal[0]) * FRAME_RATE, 4
    rows = []
    for lap in range(rounds):
        rows = [place.copy()]
        for before, after in zip(goal, goal[1:]):
            for step in range(1, fine + 1):
                target = before + (after - before) * step / fine
                speed = speed + (pull * (target - place) - brake * (speed - (after - before) * FRAME_RATE)) / FRAME_RATE / fine
                place = place + speed / FRAME_RATE / fine
            rows.append(place.copy())
        if lap < rounds - 1:
            place = place + goal[0] - goal[-1]
    rows = np.array(rows)
    if loop:  # what is left of the difference is spread
        rows += np.linspace(0, 1, len(rows))[:, None] * (rows[0] + goal[-1] - goal[0] - rows[-1])
    return rows
