"""What one hears of each place on the way, a function each, named as the place is. All are loops of the same length, soft enough
to run under the music: what has a pitch there is in F too."""
import numpy as np

import instruments as band_of
from effects import boing, clatter, crunch, puff, slide, swish, thump
from studio import (RATE, band, breeze, clock, count, curve, filtered, high_pass, limited, loudness, low_pass, noise, overlay, pitch,
                    randomness, reverberate, room, soft_ends)

PLACES = {}
SECONDS = 20
LOUD = -33  # decibels of the whole


def place(make):
    PLACES[make.__name__] = make
    return make


def finished(name):
    sound = filtered(PLACES[name](randomness(name)), high_pass(45))
    return limited(sound * 10 ** ((LOUD - loudness(sound)) / 20), 0.25, loops=True)


# ---- what places are made of. Whatever is long comes around to its start.

def wander(random, turns=4):
    """From 0 to 1 and back, never twice alike."""
    t = clock(SECONDS) / SECONDS
    line = sum(np.sin(2 * np.pi * (n * t + random.random())) / n ** 0.5 for n in range(1, turns + 1))
    return (line - line.min()) / np.ptp(line)


def air(random, gain, swell=0.4):
    """Noise of its own on each side, which swells and sinks."""
    return np.array([noise(SECONDS, random, gain) * (1 - swell * wander(random)) for _ in range(2)])


def wind(random, low, high, width=200):
    sides = []
    for _ in range(2):
        gust = wander(random, 5)
        sides.append(breeze(low + (high - low) * gust, width, random) * (0.25 + 0.75 * gust))
    return np.array(sides)


def strewn(random, makes, gap, loud=(0.4, 1), seldom=0.5):
    """One of the sounds that these make, again and again, somewhere between left and right; `gap` seconds lie between two."""
    whole = np.zeros((2, count(SECONDS)))
    at = gap * random.random()
    while at < SECONDS - gap * seldom:
        sound = makes[random.integers(len(makes))]() * random.uniform(*loud)
        side = random.uniform(0.15, 0.85) * np.pi / 2
        where = (count(at) + np.arange(len(sound))) % whole.shape[1]
        whole[0][where] += np.cos(side) * sound
        whole[1][where] += np.sin(side) * sound
        at += gap * random.uniform(1 - seldom, 1 + seldom)
    return whole


def far(sound, random, wet=0.7, seconds=1.2, edge=5000):
    """Away from the road: softer above, and with the room around it."""
    sound = filtered(sound, low_pass(edge))
    return (1 - wet) * sound + wet * reverberate(sound, room(seconds, random), loops=True)


def bird(random, height, calls, seconds=0.09, bend=0.25, pause=0.05):
    """A few short calls. `bend`: how far each rises; below 0 it falls."""
    parts, at = [], 0.0
    for _ in range(calls):
        top = height * random.uniform(0.94, 1.08)
        length = seconds * random.uniform(0.8, 1.3)
        line = [(0, top), (length * 0.4, top * (1 + bend)), (length, top * (1 + bend / 3))]
        parts.append((at, slide(length, line, [(0, 0), (length * 0.3, 1), (length, 0)], random, 0.03)))
        at += length + pause * random.uniform(0.7, 1.5)
    return overlay(*parts)


def cricket(random, height=4300):
    seconds = random.uniform(0.5, 0.9)
    t = clock(seconds)
    chirps = np.maximum(np.sin(2 * np.pi * 17 * t), 0) ** 2 * (np.sin(2 * np.pi * 2.9 * t) > -0.3)
    chirps = np.convolve(chirps, np.hanning(400) / 200, "same")
    return soft_ends(np.sin(2 * np.pi * height * random.uniform(0.97, 1.03) * t) * chirps, 0.08, 0.12)


def metal(height, force, random, ring=0.5):
    return band_of.struck(height, force, [(1, 1, ring), (1.48, 0.5, ring * 0.7), (2.57, 0.4, ring / 2), (3.9, 0.2, ring / 4)], 0.2, random)


def murmur(random, voices=14):
    """Many people talk, none of whom one understands."""
    whole = np.zeros((2, count(SECONDS)))
    for _ in range(voices):
        height = random.uniform(230, 520)
        mouth = height * (1 + 1.4 * wander(random, 60))
        syllables = np.clip(wander(random, 80) * 2.4 - 0.9, 0, 1) * np.clip(wander(random, 6) * 2 - 0.5, 0, 1)
        side = random.random() * np.pi / 2
        whole += np.outer((np.cos(side), np.sin(side)), breeze(mouth, 90, random) * syllables)
    return whole


def mix(*layers):
    """(decibels, sound) each, after all are made equally loud."""
    return sum(10 ** (gain / 20) * sound / np.sqrt(np.mean(sound ** 2)) for gain, sound in layers)


# ---- the places

@place
def MiniScene_MiniTown(random):
    """Sparrows, a light wind, a bicycle somewhere."""
    sparrows = strewn(random, [lambda: bird(random, 3100, random.integers(2, 6)), lambda: bird(random, 3700, 2, 0.07, -0.2)], 1.3)
    blackbird = strewn(random, [lambda: bird(random, 1900, 5, 0.16, 0.35, 0.04)], 7)
    bell = strewn(random, [lambda: overlay((0, metal(2090, 0.5, random, 0.25)), (0.16, metal(2090, 0.6, random, 0.4)))], 10, seldom=0.2)
    return mix((0, air(random, band(150, 1400, 1))), (-4, wind(random, 350, 700)), (-5, far(sparrows, random, 0.5)),
               (-8, far(blackbird, random, 0.7)), (-15, far(bell, random, 0.8)))


@place
def MiniScene_SweetTown(random):
    """Syrup simmers, and sugar falls like little bells."""
    bubbles = strewn(random, [lambda: band_of.drop(random.uniform(280, 620), 0.7, random)], 0.16, (0.2, 1))
    pops = strewn(random, [lambda: band_of.drop(random.uniform(700, 1100), 0.5, random)], 0.9)
    sugar = strewn(random, [lambda: overlay(*((0.11 * i, band_of.celesta(pitch(note), 0.35, random))
                                              for i, note in enumerate(random.permutation(["f6", "a6", "c7", "d7"])[:3])))], 3.2)
    return mix((0, air(random, band(200, 1200, 1))), (-3, far(bubbles, random, 0.4)), (-8, far(pops, random, 0.5)),
               (-9, far(sugar, random, 0.75)), (-6, wind(random, 500, 900)))


@place
def MiniScene_FossilMuseum(random):
    """A high hall: steps, whispers, a pigeon under the roof."""
    steps = strewn(random, [lambda: overlay(*((0.52 * i, band_of.woodblock(random.uniform(260, 330), 0.4, random)) for i in range(5)))], 5)
    pigeon = strewn(random, [lambda: overlay(*((at, slide(length, [(0, 390), (length / 2, 460), (length, 380)], [(0, 0), (length / 3, 1), (length, 0)],
                                                          random, 0.25)) for at, length in ((0, 0.25), (0.3, 0.5), (0.9, 0.25))))], 6.5)
    brush = strewn(random, [lambda: overlay(*((0.24 * i, swish(0.2, [(0, 2600), (0.2, 3400)], [(0, 0), (0.08, 1), (0.2, 0)], random, 900))
                                              for i in range(4)))], 5.5)
    return mix((0, air(random, band(90, 600, 1), 0.2)), (-4, far(murmur(random, 8), random, 0.95, 2.4, 1800)),
               (-7, far(steps, random, 0.85, 2.4)), (-8, far(pigeon, random, 0.85, 2.4)), (-13, far(brush, random, 0.6, 2)))


@place
def MiniScene_YouLeYuan(random):
    """The murmur of a fair. Now and then a carriage goes over the top."""
    def carriage():
        seconds = 3.0
        shape = curve(seconds, (0, 0), (1.6, 0.5), (2.0, 1), (seconds, 0))
        wheels = noise(seconds, random, band(90, 700, 1)) * shape
        joints = overlay(*((at, band_of.woodblock(420, 0.4, random)) for at in np.cumsum(np.linspace(0.16, 0.05, 28))))
        glad = sum(slide(1.3, [(0, high), (0.35, high * 1.45), (1.3, high * 0.8)], [(0, 0), (0.3, 1), (1.3, 0)], random, 0.2)
                   for high in (640, 720, 810, 905))
        return overlay((0, 0.5 * wheels), (0.2, joints), (1.7, 0.13 * glad))

    ring = strewn(random, [lambda: metal(1245, 0.6, random, 0.5), lambda: clatter(random, 4, 0.3)], 4.5)
    return mix((0, far(murmur(random, 22), random, 0.5, 1, 3500)), (-6, air(random, band(120, 900, 1))),
               (-4, far(strewn(random, [carriage], 6.5, (0.8, 1), 0.2), random, 0.6, 1.4, 3500)), (-14, far(ring, random, 0.7)))


@place
def MiniScene_Plante(random):
    """Under glass: drops fall, a bee passes, a sprinkler turns."""
    def bee():
        seconds = 2.6
        line = curve(seconds, (0, 205), (0.9, 228), (1.5, 212), (seconds, 196))
        phase = 2 * np.pi * np.cumsum(line) / RATE
        tone = sum(np.sin(n * phase) / n for n in range(1, 9))
        return soft_ends(tone * curve(seconds, (0, 0), (1.2, 1), (seconds, 0)), 0.1, 0.1)

    drips = strewn(random, [lambda: band_of.drop(random.choice([523, 587, 698, 880, 1047]), 0.7, random)], 0.55)
    jet = np.tile(np.clip(np.sin(2 * np.pi * 4 * clock(SECONDS)) + 0.2, 0, 1) ** 2, (2, 1))
    sprinkler = air(random, band(2500, 7000, 1)) * jet * np.array([wander(random, 3), wander(random, 3)]) ** 2
    tit = strewn(random, [lambda: overlay(*((0.2 * i, bird(random, high, 1, 0.11, 0.05)) for i, high in enumerate((3500, 2800, 3500, 2800))))], 6)
    return mix((0, air(random, band(180, 1000, 1))), (-3, far(drips, random, 0.7, 1.6)), (-9, sprinkler),
               (-9, strewn(random, [bee], 6, (0.5, 1))), (-10, far(tit, random, 0.8, 1.6)))


@place
def Highway_RobotFactory(random):
    """Belts run, presses come down softly, steam leaves. Somebody beeps."""
    beat = 1.25  # seconds; the loop has a whole number of them
    press = np.zeros((2, count(SECONDS)))
    for i in range(int(SECONDS / beat)):
        stroke = overlay((0, thump(75, 0.3)), (0.02, 0.25 * metal(330, 0.4, random, 0.12)), (0.4, 0.35 * puff(random, 1900, 0.5)))
        where = (count(i * beat) + np.arange(len(stroke))) % press.shape[1]
        press[:, where] += np.outer((0.8, 0.5) if i % 2 else (0.5, 0.8), stroke)
    t = clock(SECONDS)
    hum = sum(np.sin(2 * np.pi * 87.3 * n * t) / n ** 1.5 for n in (1, 2, 3, 4)) * (1 + 0.1 * np.sin(2 * np.pi * 1.6 * t))
    belt = air(random, band(300, 1100, 1), 0.1) * (0.7 + 0.3 * np.sin(2 * np.pi * 8 * t))
    beeps = strewn(random, [lambda: overlay(*((0.12 * i, slide(0.1, [(0, high), (0.1, high * 1.12)], [(0, 0), (0.02, 1), (0.08, 0.8), (0.1, 0)], random, 0))
                                              for i, high in enumerate(random.choice([698, 880, 1047, 1175], random.integers(2, 5)))))], 3.4)
    return mix((0, belt), (-9, np.array([hum, hum])), (-1, far(press, random, 0.5, 1.4)), (-11, far(beeps, random, 0.6)))


@place
def Highway_MagicForest(random):
    """Night: crickets, an owl, and light that rings."""
    def owl():
        return overlay(*((at, slide(length, [(0, 350), (length * 0.3, 392), (length, 349)], [(0, 0), (length * 0.3, 1), (length, 0)], random, 0.15))
                         for at, length in ((0, 0.3), (0.75, 0.18), (0.98, 0.75))))

    light = strewn(random, [lambda: overlay(*((0.09 * i, band_of.glockenspiel(pitch(note), 0.25, random))
                                              for i, note in enumerate(random.permutation(["c6", "d6", "f6", "a6", "c7"])[:4])))], 4)
    return mix((0, air(random, band(250, 1600, 1))), (-5, wind(random, 300, 560)), (-9, strewn(random, [lambda: cricket(random)], 0.55, (0.2, 1))),
               (-6, far(strewn(random, [owl], 8, (0.8, 1), 0.2), random, 0.85, 2)), (-11, far(light, random, 0.85, 2)))


@place
def Highway_SpaceStation(random):
    """Air out of pipes, a dish that turns, and messages from far away."""
    t = clock(SECONDS)
    hum = sum(np.sin(2 * np.pi * (high + side) * t) * share for high, side, share in ((87.3, 0, 1), (130.8, 0.05, 0.7), (174.6, 0.1, 0.5)))
    hum = np.array([hum * (1 - 0.3 * wander(random, 2)) for _ in range(2)])

    def dish():
        whirr = curve(1.6, (0, 140), (0.3, 330), (1.3, 330), (1.6, 150))
        phase = 2 * np.pi * np.cumsum(whirr) / RATE
        return sum(np.sin(n * phase) / n for n in (1, 2, 3)) * curve(1.6, (0, 0), (0.3, 1), (1.3, 1), (1.6, 0))

    def message():
        notes = random.choice([1047, 1175, 1397, 1760, 2093], 7)
        return overlay(*((0.085 * i, slide(0.075, [(0, note), (0.075, note)], [(0, 0), (0.01, 1), (0.06, 0.7), (0.075, 0)], random, 0))
                         for i, note in enumerate(notes)))

    return mix((0, air(random, band(200, 900, 1), 0.2)), (-8, hum), (-13, far(strewn(random, [dish], 6.5, seldom=0.3), random, 0.5)),
               (-10, far(strewn(random, [message], 4.5), random, 0.9, 2.4, 3500)))


@place
def Mountains_Mountaintop(random):
    """Wind over snow, flags, bells of sheep further down."""
    flags = strewn(random, [lambda: overlay(*((0.07 * i, 0.7 * puff(random, random.uniform(500, 900), 0.08)) for i in range(random.integers(3, 9))))], 1.6)
    bells = strewn(random, [lambda: overlay(*((at, metal(high, 0.5, random, 0.3)) for at, high in zip((0, 0.31, 0.52), random.choice([698, 880, 1047], 3))))], 2.6)
    snow = strewn(random, [lambda: overlay((0, crunch(random, 0.15)), (0.4, crunch(random, 0.15)))], 7)
    return mix((0, wind(random, 380, 950, 260)), (-5, air(random, band(150, 900, 1), 0.7)), (-9, flags),
               (-11, far(bells, random, 0.85, 2, 3000)), (-16, far(snow, random, 0.8, 0.3, 2500)))


@place
def Mountains_Canyon(random):
    """A dry wind, a wheel that wants oil, a bird of prey high up."""
    def creak():
        seconds = random.uniform(0.5, 0.8)
        rate = curve(seconds, (0, 38), (seconds / 2, 64), (seconds, 45))
        grains = np.diff(np.floor(np.cumsum(rate) / RATE), prepend=0)
        return soft_ends(filtered(grains, band(500, 1500)) * curve(seconds, (0, 0), (seconds / 2, 1), (seconds, 0)), 0.02, 0.05)

    def cry():
        return slide(0.9, [(0, 1900), (0.12, 2450), (0.9, 1700)], [(0, 0), (0.1, 1), (0.5, 0.6), (0.9, 0)], random, 0.2)

    t = clock(SECONDS)
    sing = air(random, band(4200, 6000), 0) * (0.6 + 0.4 * np.sin(2 * np.pi * 48 * t)) * np.array([wander(random, 5), wander(random, 5)]) ** 2
    stones = strewn(random, [lambda: clatter(random, 5, 0.5, (600, 1300), 0.4)], 8)
    return mix((0, wind(random, 260, 620, 180)), (-4, air(random, band(400, 2200, 1), 0.7)), (-16, sing), (-10, far(strewn(random, [creak], 3), random, 0.4)),
               (-11, far(strewn(random, [cry], 8.5, (0.8, 1), 0.2), random, 0.9, 2.4)), (-12, far(stones, random, 0.8, 2)))


@place
def Mountains_LavaCaves(random):
    """Deep down it simmers. Drops echo."""
    def blub():
        return overlay((0, slide(0.22, [(0, 85), (0.22, 240)], [(0, 0), (0.1, 1), (0.22, 0)], random, 0.1)), (0.2, 0.4 * puff(random, 350, 0.15)))

    drips = strewn(random, [lambda: band_of.drop(random.choice([698, 880, 1047, 1397]), 0.7, random)], 1.7)
    groan = strewn(random, [lambda: boing(pitch("f2"), 1.4, random, 3, 0.06)], 8)
    return mix((0, air(random, band(60, 320, 1), 0.5)), (-4, wind(random, 180, 320, 90)), (0, far(strewn(random, [blub], 0.45, (0.2, 1)), random, 0.5, 1.6, 2500)),
               (-8, far(drips, random, 0.9, 2.8)), (-13, far(groan, random, 0.9, 2.4, 1500)))
