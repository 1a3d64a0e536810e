"""Shape tools for every model of the game.

A model's script stands beside its .glb and is run by Blender: blender -b --factory-startup -P runner.py

All numbers are in the game's own axes and units: x right, y up, z forward; a lane is 2 wide. Angles are degrees.
A tool makes a Shape, its methods return a changed copy, + and sum() join them. Nobody need care which way round a
triangle goes: it follows its normals.
"""
import json
import math
import os
import sys

import bmesh
import numpy as np
from mathutils import Vector
from mathutils.bvhtree import BVHTree

FOLDER = os.path.dirname(os.path.abspath(__file__))
sys.path.append(FOLDER)
from glb import Writer
from motion import quaternion, turning, unit

PALETTE = json.load(open(os.path.join(FOLDER, "palette.json")))


# ---------------------------------------------------------------- colours

def colour(name):
    """A colour of the palette as linear light. An already mixed colour passes through."""
    if not isinstance(name, str):
        return np.array(name, float)
    value = np.array([int(PALETTE[name][i:i + 2], 16) / 255 for i in (1, 3, 5)])
    return np.where(value <= 0.04045, value / 12.92, ((value + 0.055) / 1.055) ** 2.4)


def mix(first, second, share=0.5):
    """Between two colours as the eye sees it; share 0 is the first."""
    return (colour(first) ** (1 / 2.2) * (1 - share) + colour(second) ** (1 / 2.2) * share) ** 2.2


# ---------------------------------------------------------------- a shape

class Shape:
    """A small mesh whose points carry their normal, colour and bone weights."""

    def __init__(self, points, normals, triangles):
        self.points = np.array(points, float)
        self.normals = unit(np.array(normals, float))
        self.triangles = np.array(triangles, int)
        self.colours = np.ones((len(self.points), 4))  # red, green, blue as linear light, and how solid
        self.places = np.zeros((len(self.points), 2))  # on a texture, v up; most models need none
        self.weights = {}  # bone name: weight of each point
        self._orient()

    def _orient(self):
        a, b, c = (self.points[self.triangles[:, i]] for i in range(3))
        facing = np.cross(b - a, c - a)
        self.triangles = self.triangles[np.linalg.norm(facing, axis=1) > 1e-9]
        a, b, c = (self.points[self.triangles[:, i]] for i in range(3))
        away = (np.cross(b - a, c - a) * self.normals[self.triangles].sum(axis=1)).sum(axis=1) < 0
        self.triangles[away] = self.triangles[away][:, ::-1]

    def _changed(self, points, normals):
        other = Shape(points, normals, self.triangles)
        other.colours, other.places, other.weights = self.colours.copy(), self.places.copy(), dict(self.weights)
        return other

    def __add__(self, other):
        if isinstance(other, int):
            return self  # nothing, where a part is left out, or as the start of a sum
        joined = Shape(np.vstack([self.points, other.points]), np.vstack([self.normals, other.normals]),
                       np.vstack([self.triangles, other.triangles + len(self.points)]))
        joined.colours = np.vstack([self.colours, other.colours])
        joined.places = np.vstack([self.places, other.places])
        joined.weights = {bone: np.concatenate([shape.weights.get(bone, np.zeros(len(shape.points)))
                                                for shape in (self, other)])
                          for bone in {**self.weights, **other.weights}}
        return joined

    __radd__ = __add__

    def move(self, x=0.0, y=0.0, z=0.0):
        return self._changed(self.points + (x, y, z), self.normals)

    def turn(self, pitch=0.0, yaw=0.0, roll=0.0):
        """Pitch leans forward, yaw turns to the right, roll tilts to the left."""
        matrix = turning(pitch, yaw, roll)
        return self._changed(self.points @ matrix.T, self.normals @ matrix.T)

    def scale(self, x=1.0, y=1.0, z=1.0):
        return self._changed(self.points * (x, y, z), self.normals / (x, y, z))

    def mirror(self):
        """The twin on the other side: x changes its sign, bones ending in _L and _R change places."""
        other = self.scale(x=-1)
        other.weights = {bone[:-1] + {"L": "R", "R": "L"}[bone[-1]] if bone[-2:] in ("_L", "_R") else bone: weight
                         for bone, weight in self.weights.items()}
        return other

    def paint(self, low, high=None):
        """One colour, or a gentle gradient from the lowest point to the highest."""
        other = self._changed(self.points, self.normals)
        height = self.points[:, 1]
        share = (height - height.min()) / max(np.ptp(height), 1e-6)
        other.colours[:, :3] = [mix(low, low if high is None else high, s) for s in share]
        return other

    def map(self):
        """A texture that fills the whole shape, seen from -z."""
        other = self._changed(self.points, self.normals)
        flat = self.points[:, :2]
        other.places = (flat - flat.min(axis=0)) / np.ptp(flat, axis=0)
        return other

    def bind(self, bone):
        other = self._changed(self.points, self.normals)
        other.weights = {bone: np.ones(len(self.points))}
        return other

    def above(self, height):
        """Without the triangles that lie wholly below a height: undersides and buried parts."""
        other = self._changed(self.points, self.normals)
        other.triangles = self.triangles[(self.points[self.triangles][:, :, 1] > height + 1e-4).any(axis=1)]
        return other

    def shade(self, strength=0.6, reach=0.6, ground=True):
        """Bakes soft contact shade into the colours. The last step, on the whole model.

        It works at the points, so a big flat side with points at its edges alone wants little of it.
        """
        tree = BVHTree.FromPolygons([Vector(p) for p in self.points], self.triangles.tolist())
        rays = [Vector(ray) for ray in even_directions(96)]
        other = self._changed(self.points, self.normals)
        for i, normal in enumerate(Vector(n) for n in self.normals):
            start = Vector(self.points[i]) + normal * 0.015
            hidden = total = 0.0
            for ray in rays:
                facing = ray.dot(normal)
                if facing < 0.05:
                    continue
                total += facing
                free = tree.ray_cast(start, ray, reach)[3]
                free = reach if free is None else free
                if ground and ray.y < 0:
                    free = min(free, max(start.y, 0) / -ray.y)
                hidden += facing * max(0, 1 - free / reach)
            other.colours[i, :3] *= 1 - strength * hidden / total * (1 - colour("shade") * 4)  # some blue stays
        return other


# ---------------------------------------------------------------- tools that make one

def solid(corners, radius=0.08):
    """A convex body with rounded edges, given by its outermost corners."""
    corners = np.array(corners, float)
    middle = (corners.min(axis=0) + corners.max(axis=0)) / 2
    half = np.maximum(np.ptp(corners, axis=0) / 2, 1e-6)
    core = middle + (corners - middle) * np.maximum(1 - radius / half, 0.01)
    sides = {}  # normal of each flat side: its corners
    for triangle in hull(core):
        a, b, c = core[list(triangle)]
        normal = unit(np.cross(b - a, c - a))
        normal = normal if normal @ (a - core.mean(axis=0)) > 0 else -normal
        sides.setdefault(tuple(np.round(normal, 3) + 0.0), set()).update(triangle)
    points, normals = [], []
    for i, corner in enumerate(core):
        around = [np.array(normal) for normal, members in sides.items() if i in members]
        normals += around
        points += [corner + unit(normal) * radius for normal in around]
    return Shape(points, normals, hull(points))


def box(x, y, z, radius=0.08):
    """A rounded box that stands on the ground. 44 triangles."""
    return solid([(i * x / 2, j * y, k * z / 2) for i in (-1, 1) for j in (0, 1) for k in (-1, 1)], radius)


def limb(joints, radii, sides=8, bones=()):
    """A capsule through two or more joints. With a bone for each part between them it bends softly."""
    joints = np.array(joints, float)
    along = unit(np.diff(joints, axis=0))
    start, bend, end = (((-1, 0, -1e6), (-0.7, 0.7, -1), (0, 1, 0)), ((-0.6, 1, 0), (0, 1, 0), (0.6, 1, 0)),
                        ((0, 1, 0), (0.7, 0.7, 1), (1, 0, 1e6)))  # rings: place along the limb, width, lean of the normal
    side = np.cross(along[0], (0, 0, 1) if abs(along[0][2]) < 0.9 else (1, 0, 0))
    points, normals, owners = [], [], []
    for i, (joint, radius) in enumerate(zip(joints, radii)):
        parts = max(i - 1, 0), min(i, len(along) - 1)  # before and after the joint
        for place, width, lean in start if i == 0 else end if i == len(along) else bend:
            near = parts[:1] if place < 0 else parts[1:] if place > 0 else parts
            direction = unit(sum(along[part] for part in near))
            side = unit(side - direction * (side @ direction))
            for angle in circle(sides):
                out = side * math.cos(angle) + np.cross(direction, side) * math.sin(angle)
                points.append(joint + (direction * place + out * width) * radius)
                normals.append(out + direction * lean)
                owners.append([bones[part] for part in near] if bones else [])
    shape = Shape(points, normals, tube(3 * len(joints), sides))
    shape.weights = {bone: np.array([near.count(bone) / len(near) for near in owners]) for bone in set(bones)}
    return shape


def sweep(path, radii, sides=8, steps=3, flat=1.0, round_ends=True):
    """A smooth tube along a curved path: horns, rings, ropes. Steps: rings from one point to the next; flat: its depth."""
    path, radii = np.array(path, float), np.array(radii, float)
    rows = np.column_stack([path, radii])
    rows = np.vstack([2 * rows[0] - rows[1], rows, 2 * rows[-1] - rows[-2]])
    spots = []
    for i in range(1, len(rows) - 2):
        for t in np.arange(steps) / steps:
            a, b, c, d = rows[i - 1:i + 3]
            spots.append((2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2 + (3 * b - a - 3 * c + d) * t ** 3) / 2)
    spots = np.array(spots + [rows[-2]])
    along = unit(np.gradient(spots[:, :3], axis=0))
    slope = np.gradient(spots[:, 3]) / np.maximum(np.linalg.norm(np.gradient(spots[:, :3], axis=0), axis=1), 1e-6)
    rings = [(spot[:3], spot[3], -slope[i], along[i]) for i, spot in enumerate(spots)]
    if round_ends:
        first, last = rings[0], rings[-1]
        rings = [(first[0] - first[3] * first[1], 0, -1e6, first[3]), (first[0] - first[3] * first[1] * 0.7, first[1] * 0.7, -1, first[3]), *rings,
                 (last[0] + last[3] * last[1] * 0.7, last[1] * 0.7, 1, last[3]), (last[0] + last[3] * last[1], 0, 1e6, last[3])]
    side = np.cross(rings[0][3], (0, 0, 1) if abs(rings[0][3][2]) < 0.9 else (1, 0, 0))
    points, normals = [], []
    for spot, radius, lean, direction in rings:
        side = unit(side - direction * (side @ direction))
        up = np.cross(direction, side)
        for angle in circle(sides):
            points.append(spot + (side * math.cos(angle) + up * math.sin(angle) * flat) * radius)
            normals.append(side * math.cos(angle) * flat + up * math.sin(angle) + direction * lean)
    return Shape(points, normals, tube(len(rings), sides))


def lathe(profile, sides=12, crease=40):
    """Turned about the y axis. Profile: (radius, height) from below; corners sharper than crease degrees stay sharp."""
    profile = np.array(profile, float)
    slopes = unit(np.diff(profile, axis=0)[:, ::-1] * (1, -1))
    points, normals, count = [], [], 0
    for i, (radius, height) in enumerate(profile):
        before, after = slopes[max(i - 1, 0)], slopes[min(i, len(slopes) - 1)]
        sharp = before @ after < math.cos(math.radians(crease))
        for out, up in (before, after) if sharp else (before + after,):
            out *= radius > 0
            count += 1
            for angle in circle(sides):
                points.append((radius * math.cos(angle), height, radius * math.sin(angle)))
                normals.append((out * math.cos(angle), up, out * math.sin(angle)))
    return Shape(points, normals, tube(count, sides))


def blob(balls, detail=6, soft=0.1):
    """Balls (x, y, z, radius) that melt into one soft body: clouds, crowns, bushes. 20 x detail² triangles."""
    balls = np.array(balls, float)
    middle = np.average(balls[:, :3], axis=0, weights=balls[:, 3] ** 3)

    def distance(points):
        each = np.linalg.norm(points[:, None] - balls[None, :, :3], axis=2) - balls[:, 3]
        nearest = each.min(axis=1)
        return nearest - soft * np.log(np.exp((nearest[:, None] - each) / soft).sum(axis=1))

    rays, triangles = ball(detail)
    reach = np.full(len(rays), np.linalg.norm(balls[:, :3] - middle, axis=1).max() + balls[:, 3].max() + 3 * soft)
    for _ in range(100):
        reach = np.maximum(reach - 0.7 * distance(middle + rays * reach[:, None]), 0.01)
    points = middle + rays * reach[:, None]
    normals = [distance(points + step) - distance(points - step) for step in np.eye(3) * 0.005]
    return Shape(points, np.transpose(normals), triangles)


# ---------------------------------------------------------------- files

def save(name, shapes, bones=None, clips=None):
    """Writes name.glb beside the script: a node for each named shape.

    Bones: {name: (parent or None, (x, y, z) of its joint[, turn])}, parents first. They stand upright, so what hangs on
    one keeps its own axes; those that are turned hold things that the game turns back. Clips: as Writer.clip wants them,
    with the bone's name for the node.
    """
    file, nodes = Writer(), {}
    root = file.node(name) if bones else None
    things = [file.node(title, root) for title in shapes]
    for bone, (parent, joint, *turn) in (bones or {}).items():
        place = np.subtract(joint, bones[parent][1]) if parent else joint
        nodes[bone] = file.node(bone, nodes.get(parent, root), place, quaternion(turn[0]) if turn else (0, 0, 0, 1))
    pulling = [bone for bone in nodes if any(np.any(shape.weights.get(bone, 0)) for shape in shapes.values())]
    skin = file.skin([nodes[bone] for bone in pulling], [bones[bone][1] for bone in pulling]) if pulling else None
    for node, (title, shape) in zip(things, shapes.items()):
        rows = ()
        if pulling:
            weights = np.stack([shape.weights.get(bone, np.zeros(len(shape.points))) for bone in pulling], axis=1)
            joints = np.argsort(-weights, axis=1, kind="stable")[:, :4]
            weights = np.take_along_axis(weights, joints, axis=1)
            rows = np.where(weights > 0, joints, 0), weights / weights.sum(axis=1, keepdims=True)
            file.file["nodes"][node]["skin"] = skin
        file.file["nodes"][node]["mesh"] = file.mesh(shape.points, shape.normals, shape.colours, shape.places, shape.triangles, *rows)
        print(f"{name}: {title} {len(shape.triangles)} triangles")
    for title, channels in (clips or {}).items():
        file.clip(title, {(nodes[bone], path): rows for (bone, path), rows in channels.items()})
    file.save(os.path.join(FOLDER, name + ".glb"))


# ---------------------------------------------------------------- geometry

def circle(sides):
    return np.arange(sides) * 2 * math.pi / sides


def tube(rings, sides):
    """Triangles between rings of points."""
    triangles = []
    for i in range((rings - 1) * sides):
        right = i + 1 if (i + 1) % sides else i + 1 - sides
        triangles += [(i, right, i + sides), (right, right + sides, i + sides)]
    return triangles


def hull(points):
    """Triangles of the convex hull."""
    work = bmesh.new()
    for point in points:
        work.verts.new(point)
    work.verts.index_update()
    bmesh.ops.convex_hull(work, input=work.verts, use_existing_faces=False)
    bmesh.ops.triangulate(work, faces=work.faces)
    return [tuple(vertex.index for vertex in face.verts) for face in work.faces]


def ball(detail):
    """Points and triangles of a unit ball whose triangles are all alike: an icosahedron, each side cut detail times."""
    golden = (1 + 5 ** 0.5) / 2
    corners = np.array([(0, i, j * golden) for i in (-1, 1) for j in (-1, 1)])
    corners = unit(np.vstack([np.roll(corners, turn, axis=1) for turn in range(3)]))
    points, triangles = {}, []
    for a, b, c in hull(corners):
        def point(i, j):
            place = unit(corners[a] * (detail - i - j) + corners[b] * i + corners[c] * j)
            return points.setdefault(tuple(np.round(place, 5) + 0.0), len(points))
        for i in range(detail):
            for j in range(detail - i):
                triangles.append((point(i, j), point(i + 1, j), point(i, j + 1)))
                if i + j < detail - 1:
                    triangles.append((point(i + 1, j), point(i + 1, j + 1), point(i, j + 1)))
    return np.array(list(points)), triangles


def even_directions(count):
    height = 1 - (np.arange(count) + 0.5) * 2 / count
    angle = np.arange(count) * math.pi * (3 - 5 ** 0.5)
    ring = np.sqrt(1 - height ** 2)
    return np.stack([ring * np.cos(angle), height, ring * np.sin(angle)], axis=1)
