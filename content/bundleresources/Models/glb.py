"""Writes .glb files small, and reads them back for view.py.

All that goes in and comes out is in the game's own axes: x right, y up, z forward. The files have x the other way round.
"""
import json
import struct

import numpy as np

FRAME_RATE = 60
KINDS = {5120: "i1", 5121: "u1", 5122: "<i2", 5123: "<u2", 5125: "<u4", 5126: "<f4"}
WIDTHS = {"SCALAR": 1, "VEC2": 2, "VEC3": 3, "VEC4": 4, "MAT4": 16}


# ---------------------------------------------------------------- writing

class Writer:
    """Nodes, meshes and clips on their way into a file. What is there twice is kept once."""

    def __init__(self):
        self.file = {"asset": {"version": "2.0"}, "extensionsUsed": ["KHR_mesh_quantization"],
                     "extensionsRequired": ["KHR_mesh_quantization"], "scene": 0, "scenes": [{"nodes": []}], "nodes": [],
                     "accessors": [], "bufferViews": []}
        self.binary, self.known = b"", {}

    def numbers(self, values, kind, step=None, **more):
        """An accessor. Numbers from -1 to 1 fit into whole ones; step: bytes from one element to the next."""
        values = np.atleast_2d(np.asarray(values, float))
        whole = KINDS[kind] != "<f4"
        if whole and more.get("normalized"):
            values = values * np.iinfo(KINDS[kind]).max
        values = (np.round(values) if whole else values).astype(KINDS[kind])
        width = {size: name for name, size in WIDTHS.items()}[values.shape[1]]
        rows = np.ascontiguousarray(values).view("u1").reshape(len(values), -1)
        padded = np.zeros((len(rows), step or rows.shape[1]), "u1")
        padded[:, :rows.shape[1]] = rows
        key = padded.tobytes(), kind, width, step, str(more)
        if key not in self.known:
            if step not in [view.get("byteStride") for view in self.file["bufferViews"][-1:]] or len(self.binary) % 4:
                self.binary += bytes(-len(self.binary) % 4)
                self.file["bufferViews"].append({"buffer": 0, "byteOffset": len(self.binary), "byteLength": 0}
                                                | ({"byteStride": step} if step else {}))
            view = self.file["bufferViews"][-1]
            start = len(self.binary) - view["byteOffset"]
            self.known[key] = len(self.file["accessors"])
            self.file["accessors"].append({"bufferView": len(self.file["bufferViews"]) - 1, "byteOffset": start,
                                           "componentType": kind, "count": len(values), "type": width} | more)
            self.binary += key[0]
            view["byteLength"] = len(self.binary) - view["byteOffset"]
        return self.known[key]

    def node(self, name, parent=None, place=(0, 0, 0), turn=(0, 0, 0, 1), **more):
        """Turn: x, y, z, w."""
        x, y, z = (round(float(value), 5) for value in place)
        node = {"name": name} | more
        if x or y or z:
            node["translation"] = [-x, y, z]
        if abs(turn[3]) < 0.99999:
            node["rotation"] = [float(value) for value in np.multiply(turn, (1, -1, -1, 1)).round(6)]
        self.file["nodes"].append(node)
        above = self.file["scenes"][0]["nodes"] if parent is None else self.file["nodes"][parent].setdefault("children", [])
        above.append(len(self.file["nodes"]) - 1)
        return above[-1]

    def mesh(self, points, normals, colours, places, triangles, joints=None, weights=None):
        """Corners that are alike are joined, unused ones left out. Colours are linear light; places are those on a texture."""
        used = np.unique(triangles)
        rows = [np.round(points, 5), np.round(normals, 3), np.round(colours, 4), places] + ([joints, weights] if joints is not None else [])
        _, first, alike = np.unique(np.hstack(rows)[used], axis=0, return_index=True, return_inverse=True)
        corner = np.zeros(len(points), int)
        corner[used] = alike.ravel()
        keep, triangles = used[first], corner[triangles]
        # In the order in which triangles ask for them: it packs better.
        order = np.unique(triangles.ravel(), return_index=True)[1].argsort()
        place = np.empty_like(order)
        place[order] = np.arange(len(order))
        keep, triangles = keep[order], place[triangles]

        mirror = np.array((-1, 1, 1))
        points = (points[keep] * mirror).astype("f4")
        attributes = {"POSITION": self.numbers(points, 5126, 12, min=points.min(axis=0).tolist(), max=points.max(axis=0).tolist()),
                      "NORMAL": self.numbers(normals[keep] * mirror, 5120, 4, normalized=True),
                      "COLOR_0": self.numbers(np.clip(colours[keep], 0, 1), 5123, 8, normalized=True)}
        if places.any():
            attributes["TEXCOORD_0"] = self.numbers(places[keep] * (1, -1) + (0, 1), 5123, 4, normalized=True)
        if joints is not None:
            attributes |= {"JOINTS_0": self.numbers(joints[keep], 5121, 4),
                           "WEIGHTS_0": self.numbers(weights[keep], 5121, 4, normalized=True)}
        primitive = {"attributes": attributes, "indices": self.numbers(triangles[:, ::-1].reshape(-1, 1), 5123)}
        self.file.setdefault("meshes", []).append({"primitives": [primitive]})
        return len(self.file["meshes"]) - 1

    def skin(self, nodes, joints):
        """Joints: where each bone stands at rest, unturned."""
        binds = np.tile(np.eye(4), (len(nodes), 1, 1))
        binds[:, 3, :3] = -np.array(joints) * (-1, 1, 1)
        self.file.setdefault("skins", []).append({"joints": nodes, "inverseBindMatrices": self.numbers(binds.reshape(-1, 16), 5126)})
        return len(self.file["skins"]) - 1

    def clip(self, name, channels):
        """Channels: {(node, "translation", "rotation" or "scale"): a row for each frame}. Frames that the others tell go."""
        keys = needed(channels)
        times = self.numbers(keys.reshape(-1, 1) / FRAME_RATE, 5126, min=[0.0], max=[float(keys[-1] / FRAME_RATE)])
        still = self.numbers([[0]], 5126, min=[0.0], max=[0.0])
        clip = {"name": name, "channels": [], "samplers": []}
        for (node, path), rows in channels.items():
            moves = np.abs(rows - rows[0]).max() > 1e-4
            rows = np.asarray(rows)[keys if moves else [0]]
            if path == "rotation":
                output = self.numbers(rows * (1, -1, -1, 1), 5122, normalized=True)
            else:
                output = self.numbers(rows * ((-1, 1, 1) if path == "translation" else 1), 5126)
            clip["channels"].append({"sampler": len(clip["samplers"]), "target": {"node": node, "path": path}})
            clip["samplers"].append({"input": times if moves else still, "output": output})
        self.file.setdefault("animations", []).append(clip)

    def save(self, path):
        self.binary += bytes(-len(self.binary) % 4)
        self.file["buffers"] = [{"byteLength": len(self.binary)}]
        text = json.dumps(self.file, separators=(",", ":")).encode()
        text += b" " * (-len(text) % 4)
        with open(path, "wb") as file:
            file.write(struct.pack("<4sIIII", b"glTF", 2, 28 + len(text) + len(self.binary), len(text), 0x4E4F534A) + text
                       + struct.pack("<II", len(self.binary), 0x004E4942) + self.binary)


def needed(channels):
    """The frames between which all others lie on a straight way, but for what nobody sees."""
    off = {"rotation": 2.0, "translation": 0.006, "scale": 0.015}  # degrees, units, share
    last = len(next(iter(channels.values()))) - 1
    keys, open_spans = {0, last}, [(0, last)]
    while open_spans:
        start, end = open_spans.pop()
        if end - start < 2:
            continue
        share = np.arange(1, end - start)[:, None] / (end - start)
        worst = np.zeros(end - start - 1)
        for (_, path), rows in channels.items():
            between = mix(rows[start], rows[end], share, path)
            if path == "rotation":
                near = np.abs((between * rows[start + 1:end]).sum(axis=1))
                apart = 2 * np.degrees(np.arccos(np.minimum(near, 1)))
                if rows[start] @ rows[end] < 0.5:  # more than a third of a turn: which way round would be a guess
                    apart += 1000 - np.abs(share[:, 0] - 0.5)
            else:
                apart = np.abs(between - rows[start + 1:end]).max(axis=1)
            worst = np.maximum(worst, apart / off[path])
        if worst.max() > 1:
            middle = start + 1 + int(worst.argmax())
            keys.add(middle)
            open_spans += [(start, middle), (middle, end)]
    return np.array(sorted(keys))


def mix(first, second, share, path):
    """Between two keys, as the game does it."""
    if path != "rotation":
        return first * (1 - share) + second * share
    value = first * (1 - share) + second * (share if first @ second > 0 else -share)
    return value / np.linalg.norm(value, axis=-1, keepdims=True)


# ---------------------------------------------------------------- reading

class Model:
    def __init__(self, path):
        data = open(path, "rb").read()
        length = struct.unpack_from("<I", data, 12)[0]
        self.file, self.binary = json.loads(data[20:20 + length]), data[28 + length:]
        self.nodes = self.file["nodes"]
        self.meshes = {node["name"]: node for node in self.nodes if "mesh" in node}
        self.clips = {clip["name"]: clip for clip in self.file.get("animations", [])}

    def read(self, index):
        accessor = self.file["accessors"][index]
        view, kind = self.file["bufferViews"][accessor["bufferView"]], np.dtype(KINDS[accessor["componentType"]])
        width = WIDTHS[accessor["type"]]
        values = np.ndarray((accessor["count"], width), kind, self.binary, view.get("byteOffset", 0) + accessor.get("byteOffset", 0),
                            (view.get("byteStride", kind.itemsize * width), kind.itemsize))
        return values / np.iinfo(kind).max if accessor.get("normalized") else values

    def length(self, clip):
        return max(self.read(sampler["input"]).max() for sampler in self.clips[clip]["samplers"])

    def corners(self, mesh, clip=None, time=0.0, clips=None, texture=None):
        """One row a triangle corner: position, normal, colour. Clips: the model that has the clip, if another. Texture: rows
        of colours as linear light, which paint meshes that have places on one."""
        node = self.meshes[mesh]
        primitive = self.file["meshes"][node["mesh"]]["primitives"][0]
        values = {name: self.read(index) for name, index in primitive["attributes"].items()}
        points, normals = values["POSITION"], values["NORMAL"]
        if "skin" in node:
            skin = self.file["skins"][node["skin"]]
            world = self.pose((clips or self).moment(clip, time) if clip else {})
            bones = [world[self.nodes[joint]["name"]] @ bind.reshape(4, 4).T
                     for joint, bind in zip(skin["joints"], self.read(skin["inverseBindMatrices"]))]
            blend = (np.array(bones)[values["JOINTS_0"]] * values["WEIGHTS_0"][..., None, None]).sum(axis=1)
            points = np.einsum("nij,nj->ni", blend[:, :3, :3], points) + blend[:, :3, 3]
            normals = np.einsum("nij,nj->ni", blend[:, :3, :3], normals)
        colours = values["COLOR_0"].copy()
        if texture is not None and "TEXCOORD_0" in values:
            place = (values["TEXCOORD_0"] * texture.shape[1::-1]).astype(int)
            colours[:, :3] *= texture[place[:, 1], place[:, 0]]
        mirror = np.array((-1, 1, 1))
        return np.hstack([points * mirror, normals * mirror, colours])[self.read(primitive["indices"]).ravel()]

    def carried(self, node, corners, clip, time):
        """Corners of another model that hangs on a node."""
        mirror = np.array((-1, 1, 1))
        matrix = self.pose(self.moment(clip, time))[node]
        turn, place = matrix[:3, :3] * mirror * mirror[:, None], matrix[:3, 3] * mirror
        return np.hstack([corners[:, :3] @ turn.T + place, corners[:, 3:6] @ turn.T, corners[:, 6:]])

    def moment(self, clip, time):
        """{node: {path: value}} of a clip, in the file's axes."""
        parts = {}
        for channel in self.clips[clip]["channels"]:
            sampler = self.clips[clip]["samplers"][channel["sampler"]]
            times, values = self.read(sampler["input"]).ravel(), self.read(sampler["output"])
            i = int(np.clip(np.searchsorted(times, time, "right") - 1, 0, max(len(times) - 2, 0)))
            j = min(i + 1, len(times) - 1)
            share = np.clip((time - times[i]) / (times[j] - times[i]), 0, 1) if j > i else 0
            path = channel["target"]["path"]
            parts.setdefault(self.nodes[channel["target"]["node"]]["name"], {})[path] = mix(values[i], values[j], share, path)
        return parts

    def pose(self, moment):
        """The matrix of each node, by its name, in the file's axes."""
        world = {}

        def place(i, parent):
            node = {"translation": (0, 0, 0), "rotation": (0, 0, 0, 1), "scale": (1, 1, 1), **self.nodes[i]}
            node |= moment.get(node["name"], {})
            x, y, z, w = np.array(node["rotation"]) / np.linalg.norm(node["rotation"])
            local = np.eye(4)
            local[:3, :3] = np.array([[1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
                                      [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
                                      [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)]]) * node["scale"]
            local[:3, 3] = node["translation"]
            world[node["name"]] = parent @ local
            for child in node.get("children", []):
                place(child, world[node["name"]])
        for root in self.file["scenes"][0]["nodes"]:
            place(root, np.eye(4))
        return world
