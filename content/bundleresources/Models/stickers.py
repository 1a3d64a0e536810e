"""Draws all runners and their stunts as stickers, into the sprites of the menu. After a change to figures or rides:

/usr/bin/python3 stickers.py
"""
import io

from PIL import ImageFilter

from view import CONTENT, FOLDER, Image, Model, Picture, np, os

SIZE, INK, PAPER = 256, (43, 42, 76), (255, 253, 247)
STUNTS = {  # the runner's file, and for each stunt its moment and from where one looks
    "runner": {"Log_Roll": (0.22, 205), "Triple_Threat": (0.72, 150), "Soaring_Eagle": (0.5, 130)},
    "kelpa": {"Hail": (0.4, 25), "Rotor": (0.34, 205), "Queen": (0.5, 150)},
    "brova": {"Chill": (0.5, 125), "Orbit": (0.42, 215), "Star": (0.24, 200)},
    "tamsk": {"Low": (0.5, 120), "Boomerang": (0.22, 205), "Tumble": (0.12, 125)},
    "wumbel": {"Rearing": (0.5, 130), "Rocket": (0.2, 125), "Handstand": (0.5, 40)},
}


def grown(mask, pixels):
    """A mask with a soft edge further out."""
    blurred = np.asarray(mask.filter(ImageFilter.GaussianBlur(pixels)), float) / 255
    return np.clip((blurred - 0.1) * pixels * 2, 0, 1)[..., None]


def sticker(corners):
    """Ink round the figure, and a white rim round that."""
    low, high = corners[:, :3].min(axis=0), corners[:, :3].max(axis=0)
    middle, half = (low + high) / 2, max(high[0] - low[0], high[1] - low[1]) * 0.58
    picture, file = Picture(), io.BytesIO()
    picture.add(corners)
    picture.save(file, SIZE * 2, SIZE * 2, (middle[0], middle[1] + 4, -30), (middle[0], middle[1], middle[2]), flat=half,
                 clear=tuple(part / 255 for part in INK), _BendConstant=(0, 0), _FogDensity=0)
    drawn = Image.open(file)
    mask = drawn.getchannel("A")
    ink, rim = grown(mask, 8), grown(mask, 16)
    colour = np.asarray(drawn.convert("RGB"), float) * (np.asarray(mask)[..., None] > 0) + np.array(INK) * (np.asarray(mask)[..., None] == 0)
    colour = colour * ink + np.array(PAPER) * (1 - ink)
    return Image.fromarray(np.dstack([colour, rim * 255]).round().astype("u1"), "RGBA").resize((SIZE, SIZE), Image.BOX)


def turned(corners, yaw):
    c, s = np.cos(np.radians(yaw)), np.sin(np.radians(yaw))
    turn = np.array([[c, 0, s], [0, 1, 0], [-s, 0, c]])
    return np.hstack([corners[:, :3] @ turn.T, corners[:, 3:6] @ turn.T, corners[:, 6:]])


if __name__ == "__main__":
    clips, scooter = Model(os.path.join(FOLDER, "runner.glb")), Model(os.path.join(FOLDER, "scooter.glb")).corners("Scooter")
    sprites = os.path.join(CONTENT, "mainmenures", "Sprites")
    for runner, stunts in STUNTS.items():
        figure = Model(os.path.join(FOLDER, runner + ".glb"))
        name = next(iter(figure.meshes))
        portrait = turned(figure.corners(name, "Super_Zuz_MM_Fidget", 1.3, clips), 195)
        sticker(portrait).save(os.path.join(sprites, f"Character_{name}.png"), optimize=True)
        for stunt, (moment, yaw) in stunts.items():
            clip = "Stunt_" + stunt
            corners = np.vstack([figure.corners(name, clip, moment, clips), clips.carried("Vehicle", scooter, clip, moment)])
            sticker(turned(corners, yaw)).save(os.path.join(sprites, f"Stunt_{stunt.replace('_', '')}.png"), optimize=True)
