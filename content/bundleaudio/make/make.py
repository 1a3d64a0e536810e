#!/usr/bin/env python3
"""Makes the game's sounds: all of them, or those that are named. Needs numpy and libsndfile.

    /usr/bin/python3 content/bundleaudio/make/make.py [Jump Game ...]

Prints for each its length, its loudness (of music and places as a whole, else of its loudest moment) and its highest peak, in
decibels."""
import os
import sys
from multiprocessing import Pool

import numpy as np

import effects
import music
import places
from studio import RATE, loudest, loudness, write

MUSIC = {"Menu": music.menu, "Game": music.game, "Win": music.win}
FOLDER = os.path.join(os.path.dirname(os.path.dirname(os.path.abspath(__file__))), "Audio")
LONG = 1.2  # seconds; longer sounds are packed, but for loops: packing would leave a tick where they join


def make(name):
    if name in MUSIC:
        sound, folder, loud = MUSIC[name](), "Music", loudness
    elif name in places.PLACES:
        sound, folder, loud = places.finished(name), "Place", loudness
    else:
        sound, folder, loud = effects.finished(name), "Loop" if name in effects.LOOPS else "Effect", loudest
    seconds = sound.shape[-1] / RATE
    write(os.path.join(FOLDER, folder, name + ".wav"), sound, packed=seconds > LONG and folder != "Loop",
          quality=0.2 if folder == "Place" else 0.5)
    return f"{folder:7} {name:22} {seconds:6.2f} s {loud(sound):6.1f} {20 * np.log10(np.abs(sound).max()):6.1f}"


if __name__ == "__main__":
    names = sys.argv[1:] or [*MUSIC, *places.PLACES, *effects.LOOPS, *effects.EFFECTS]
    with Pool(4) as workers:
        for line in workers.imap(make, names):
            print(line, flush=True)
