"""Draws models with the game's own shaders.

/usr/bin/python3 view.py sheet.png runner.glb Run_Loop Slide    moments of clips, from behind and from the side
/usr/bin/python3 view.py sheet.png street.glb                   each mesh, turned a little
Needs the packages python3-moderngl and python3-pil.
"""
import math
import os
import re
import sys

import moderngl
import numpy as np
from PIL import Image

FOLDER = os.path.dirname(os.path.abspath(__file__))
sys.path.append(FOLDER)
from glb import Model

CONTENT = os.path.join(FOLDER, "..", "..")
PRELUDE = re.search(r'R"glsl\((.*?)\)glsl"', open(os.path.join(CONTENT, "../engine/graphics/ShaderPrelude.cpp")).read(), re.S)[1]
SHADERS = {"backdrop": "bundleresources/Shaders/Background.glsl", "solid": "builtin/Shaders/World.glsl",
           "shadows": "bundleresources/Shaders/Shadow.glsl"}
HAZE = (0.800, 0.925, 0.982)


class Picture:
    """Backdrop first, then solid things, then shadows blended over them."""

    def __init__(self):
        self.layers = {layer: [] for layer in SHADERS}

    def add(self, corners, x=0.0, y=0.0, z=0.0, yaw=0.0, size=(1, 1, 1), layer="solid"):
        c, s = math.cos(math.radians(yaw)), math.sin(math.radians(yaw))
        turn = np.array([[c, 0, s], [0, 1, 0], [-s, 0, c]]).T
        self.layers[layer].append(np.hstack([corners[:, :3] * size @ turn + (x, y, z), corners[:, 3:6] / size @ turn,
                                             corners[:, 6:9] ** (1 / 2.2), corners[:, 9:]]))

    def save(self, path, width, height, eye, target, view=56, flat=None, clear=None, **values):
        """view: degrees from top to bottom. flat: half the height that a camera without perspective sees. clear: no
        background; edges have this colour."""
        forward = np.subtract(target, eye) / np.linalg.norm(np.subtract(target, eye))
        right = np.cross((0, 1, 0), forward) / np.linalg.norm(np.cross((0, 1, 0), forward))
        camera = np.eye(4)
        camera[:3, :3] = right, np.cross(forward, right), -forward
        camera[:3, 3] = -camera[:3, :3] @ eye
        near, far, lens = 0.1, 400, 1 / (flat or math.tan(math.radians(view) / 2))
        projection = np.diag([lens * height / width, lens, -2 / (far - near) if flat else -(far + near) / (far - near), 1.0 if flat else 0.0])
        projection[2, 3] = -(far + near) / (far - near) if flat else -2 * far * near / (far - near)
        projection[3, 2] = 0 if flat else -1
        values = {"_BendConstant": (-0.0022, -0.0011), "_FogColor": HAZE} | values
        values |= {"_WorldToCamera": camera.T, "_Projection": projection.T, "_Eye": (*eye, 0), "_ViewPoint": (*eye, 0)}

        context = moderngl.create_standalone_context(backend="egl")
        size = width * 2, height * 2
        frame = context.framebuffer([context.renderbuffer(size, samples=4)], context.depth_renderbuffer(size, samples=4))
        frame.use()
        frame.clear(*(clear or values["_FogColor"]), 0 if clear else 1)
        context.enable(moderngl.DEPTH_TEST)
        context.texture((1, 1), 3, b"\xff\xff\xff").use()
        where = context.buffer(np.eye(3, 4, dtype="f4").tobytes())
        for layer, shader in SHADERS.items():
            if not self.layers[layer]:
                continue
            source = PRELUDE + re.sub("#pragma.*", "", open(os.path.join(CONTENT, shader)).read())
            program = context.program(vertex_shader="#version 330 core\n#define VERTEX\n" + source, fragment_shader="#version 330 core\n" + source)
            for key, value in values.items():
                if key in program:
                    program[key].write(np.array(value, "f4").tobytes())
            (context.enable if layer == "solid" else context.disable)(moderngl.CULL_FACE)
            (context.enable if layer == "shadows" else context.disable)(moderngl.BLEND)
            frame.depth_mask = layer != "shadows"
            buffer = context.buffer(np.vstack(self.layers[layer]).astype("f4").tobytes())
            names = [name for name in ("position", "normal", "color") if name in program]
            form = {"position": "3f", "normal": "3f", "color": "4f"}
            layout = " ".join(form[name] if name in names else {"3f": "12x", "4f": "16x"}[form[name]] for name in form)
            context.vertex_array(program, [(buffer, layout, *names), (where, "4f 4f 4f/i", "objectX", "objectY", "objectZ")]).render(instances=1)
        plain = context.simple_framebuffer(size, 4)
        context.copy_framebuffer(plain, frame)
        picture = Image.frombytes("RGBA", size, plain.read(components=4)).transpose(Image.FLIP_TOP_BOTTOM)
        picture = picture.resize((width, height), Image.BOX)
        (picture if clear else picture.convert("RGB")).save(path, "PNG", optimize=True)
        context.release()


def moments(path, figure, clips, source):
    """Two rows a clip, from behind and from the side: eight moments, the last one is the end."""
    picture, shadow = Picture(), Model(os.path.join(FOLDER, "street.glb")).corners("shadow")
    scooter = Model(os.path.join(FOLDER, "scooter.glb")).corners("Scooter")
    names = [next(name for name in source.clips if name in (clip, "Super_Zuz_" + clip)) for clip in clips]
    for row, (name, yaw) in enumerate((name, yaw) for name in names for yaw in (180 if "_MM_" in name else 0, 90)):  # menu: in front
        for i in range(8):
            x, y = i * 2.1 - 7.35, -row * 2.6
            picture.add(figure.corners(next(iter(figure.meshes)), name, source.length(name) * i / 7, source), x, y, 0, yaw)
            picture.add(shadow, x, y, 0, size=(0.45, 1, 0.45), layer="shadows")
            if "Vehicle" in name or "Stunt" in name:
                picture.add(source.carried("Vehicle", scooter, name, source.length(name) * i / 7), x, y, 0, yaw)
    tall = len(names) * 5.2
    picture.save(path, 1560, round(1560 * tall / 16.8), (0, 2.2 - tall / 2 + 7, -40), (0, 2.2 - tall / 2, 0), flat=tall / 2,
                 _BendConstant=(0, 0), _FogDensity=0)


def pieces(path, model):
    """Seen from the left front, in rows."""
    picture, rows, x = Picture(), [[]], 0.0
    for name in model.meshes:
        corners = model.corners(name)
        size = np.ptp(corners[:, :3], axis=0)
        wide, tall = size[0] * 0.87 + size[2] * 0.5 + 0.4, size[1] + (size[0] * 0.5 + size[2] * 0.87) * 0.35 + 0.4
        if wide > 30:
            continue
        if x + wide > 26:
            rows, x = rows + [[]], 0.0
        rows[-1].append((corners - np.append((corners[:, :3].min(axis=0) + corners[:, :3].max(axis=0)) / 2, [0] * 7), x + wide / 2, tall))
        x += wide
    y = 0.0
    for row in rows:
        tallest = max(tall for *_, tall in row)
        for corners, middle, _ in row:
            picture.add(corners, middle, y - tallest / 2, 0, 30)
        y -= tallest
    wide = x if len(rows) == 1 else 26
    picture.save(path, 1560, max(round(1560 * -y / wide), 100), (wide / 2, y / 2 + 14, -40), (wide / 2, y / 2, 0), flat=-y / 2,
                 _BendConstant=(0, 0), _FogDensity=0)


if __name__ == "__main__":
    picture, file, *clips = sys.argv[1:]
    model = Model(os.path.join(FOLDER, file))
    if clips:
        moments(picture, model, clips, model if model.clips else Model(os.path.join(FOLDER, "runner.glb")))
    else:
        pieces(picture, model)
