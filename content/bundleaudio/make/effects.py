"""The effects and loops, a function each, named as the game names them. What has a pitch is in F, like the music, and
short runs keep to its tempo."""
import numpy as np

import instruments as band_of
from score import BEAT
from studio import (RATE, band, breeze, clock, count, curve, filtered, high_pass, in_room, limited, loudest, noise, overlay,
                    pitch, randomness, soft_ends, sweep)

EFFECTS, LOOPS = {}, {}


def effect(loud, longest=0.9):
    """Registers a function of random numbers; `loud` is the decibels of its loudest moment, `longest` its end in seconds."""
    def register(make):
        EFFECTS[make.__name__] = (make, loud, longest)
        return make
    return register


def loop(loud):
    def register(make):
        LOOPS[make.__name__] = (make, loud, 0)
        return make
    return register


def finished(name):
    """Trimmed, without rumble, at its loudness."""
    make, loud, longest = (EFFECTS | LOOPS)[name]
    sound = make(randomness(name))
    if name in LOOPS:
        sound = filtered(sound, high_pass(30))
        return limited(sound * 10 ** ((loud - loudest(sound, 0.4)) / 20), 0.7, loops=True)
    if sound.shape[-1] > count(longest):
        sound = soft_ends(sound[..., :count(longest)], 0, longest / 2)
    quiet = np.zeros(sound.shape[:-1] + (2400,))
    sound = filtered(np.concatenate([quiet, sound, quiet], -1), high_pass(35))[..., 2400:]
    sound = limited(sound * 10 ** ((loud - loudest(sound)) / 20), 0.6)
    level = np.abs(sound).max(0) if sound.ndim == 2 else np.abs(sound)
    audible = np.flatnonzero(level > 0.0006)
    return soft_ends(sound[..., audible[0]:audible[-1] + count(0.03)], 0.001, 0.04)


# ---- what the effects are made of

def run(instrument, notes, random, step=0.25, force=0.6, rising=0.0, **more):
    """Notes one after the other, `step` beats apart; _ is a rest."""
    play = getattr(band_of, instrument)
    return overlay(
        *((i * step * BEAT, play(pitch(note), force=min(1, force + rising * i), random=random, **more))
          for i, note in enumerate(notes.split()) if note != "_"))


def chord(instrument, notes, random, force=0.6, spread=0.012, **more):
    return run(instrument, notes, random, spread / BEAT, force, **more)


def swish(seconds, heights, loud, random, width=500):
    """Air that moves: the pitch of its noise and its loudness, each as (time, value) points."""
    return breeze(curve(seconds, *heights), width, random) * curve(seconds, *loud)


def puff(random, height=500, seconds=0.14, width=600):
    """A small cloud gives way."""
    t = clock(seconds)
    return soft_ends(noise(seconds, random, band(height / 2, height * 2)) * np.exp(-t / (seconds / 4)) * 0.4, 0.004, 0.03)


def thump(height=90, seconds=0.22, drop=1.2):
    """Something round and soft comes down."""
    t = clock(seconds)
    return soft_ends(sweep(height * (1 + drop * np.exp(-t / 0.02))) * np.exp(-t / (seconds / 4)), 0.002, 0.03)


def slide(seconds, heights, loud, random, breath=0.05):
    """A slide whistle."""
    frequency = curve(seconds, *heights)
    tone = sweep(frequency) + 0.08 * sweep(2 * frequency)
    return soft_ends((tone + breath * breeze(frequency, 250, random)) * curve(seconds, *loud), 0.005, 0.02)


def boing(height, seconds, random, wobble=9, depth=0.22):
    """A spring that nods itself to rest."""
    t = clock(seconds)
    frequency = height * (1 + 0.5 * t / seconds) * (1 + depth * np.exp(-t / (seconds / 2.5)) * np.sin(2 * np.pi * wobble * t))
    phase = 2 * np.pi * np.cumsum(frequency) / RATE
    tone = sum(np.sin(n * phase) / n ** 1.3 * np.exp(-t * n / (seconds * 1.1)) for n in range(1, 7))
    return soft_ends(tone * np.exp(-t / (seconds / 3)), 0.003, 0.04)


def clatter(random, pieces, seconds, heights=(500, 1400), force=0.7):
    """Wooden things tumble about, ever less."""
    times = np.sort(random.random(pieces) ** 1.6) * seconds
    return overlay(
        *((at, band_of.woodblock(random.uniform(*heights), force * (1 - 0.7 * at / seconds), random)) for at in times))


def sparkle(random, pieces, seconds, notes="f6 g6 a6 c7 d7 f7", force=0.35, instrument="glockenspiel"):
    """Light on water."""
    notes = notes.split()
    times = np.linspace(0, seconds, pieces) + 0.012 * random.random(pieces)
    picks = random.permutation(np.resize(np.arange(len(notes)), pieces))
    return overlay(
        *((at, getattr(band_of, instrument)(pitch(notes[pick]), force=force * random.uniform(0.6, 1), random=random))
          for at, pick in zip(times, picks)))


# ---- running

@effect(-20)
def Jump(random):
    """High enough for the small speakers of a phone."""
    loud = [(0, 0), (0.03, 1), (0.2, 0)]
    return overlay(
        (0, slide(0.2, [(0, 520), (0.2, 1180)], loud, random, 0.12)),
        (0, 0.3 * slide(0.2, [(0, 1040), (0.2, 2360)], loud, random)),
        (0, 0.7 * puff(random, 1100)))


@effect(-22)
def FastLanding(random):
    return overlay(
        (0, 0.5 * swish(0.26, [(0, 2600), (0.26, 500)], [(0, 0), (0.05, 1), (0.26, 0)], random, 700)),
        (0.05, 0.8 * thump(95, 0.2)))


@effect(-17)
def Landing(random):
    return overlay(
        (0, thump(70, 0.4)),
        (0, 0.8 * puff(random, 450, 0.4)),
        (0.01, 0.35 * chord("marimba", "f3 c4", random)),
        (0.16, 0.25 * puff(random, 900, 0.25)))


@effect(-20)
def Minor(random):
    return overlay(
        (0, band_of.woodblock(430, 0.8, random)),
        (0, 0.9 * band_of.drum(190, 0.7, random)),
        (0.07, 0.25 * band_of.woodblock(610, 0.4, random)))


@effect(-18)
def ZhuangJi(random):
    """An obstacle is knocked away."""
    return overlay(
        (0, thump(120, 0.25)),
        (0, band_of.clap(0.9, random)),
        (0.04, 0.3 * swish(0.4, [(0, 700), (0.4, 3200)], [(0, 0), (0.08, 1), (0.4, 0)], random, 800)),
        (0.05, 0.7 * clatter(random, 7, 0.4)))


@effect(-16)
def Brock(random):
    """The run ends at an obstacle."""
    return overlay(
        (0, thump(80, 0.4, 2)),
        (0, 0.9 * band_of.clap(0.9, random)),
        (0.01, 0.8 * band_of.woodblock(320, 0.9, random)),
        (0.1, 0.6 * clatter(random, 10, 0.55, (350, 1100))),
        (0.12, 0.22 * boing(pitch("f3"), 0.6, random, 11)))


@effect(-19, 2.2)
def Fail(random):
    """Oh well. It ends on the home note: nothing is lost."""
    tune = [(0, 0.42, pitch("a5"), 0.7), (0.47, 0.42, pitch("g5"), 0.65), (0.94, 0.9, pitch("f5"), 0.55)]
    low = run("clarinet", "f4 e4 _", random, 1, 0.6, seconds=0.4)
    return in_room(overlay(
        (0, 0.7 * band_of.whistle(tune, random)),
        (0, 0.5 * low),
        (0.94, 0.5 * band_of.clarinet(pitch("c4"), 0.55, 0.85, random)),
        (0.94, 0.6 * chord("ukulele", "a4 c4 f4 a4", random, 0.5, 0.03))), "Fail", 0.3)


@effect(-20)
def Stop(random):
    """Soles brake."""
    return overlay(
        (0, 0.25 * swish(0.32, [(0, 2400), (0.32, 1500)], [(0, 0), (0.04, 1), (0.25, 0.5), (0.32, 0)], random, 500)),
        (0, 0.35 * slide(0.28, [(0, 1250), (0.2, 980), (0.28, 900)], [(0, 0), (0.05, 1), (0.28, 0)], random, 0.3)),
        (0.26, 0.5 * thump(100, 0.15)))


@effect(-20, 1.1)
def QiDong(random):
    """A pinwheel starts to turn."""
    t = clock(0.9)
    blades = 0.5 + 0.5 * np.sin(2 * np.pi * np.cumsum(curve(0.9, (0, 5), (0.9, 26))) / RATE)
    air = breeze(curve(0.9, (0, 500), (0.9, 1900)), 600, random)
    return overlay(
        (0, 0.4 * air * blades * curve(0.9, (0, 0), (0.5, 1), (0.9, 0))),
        (0.1, 0.5 * run("marimba", "c5 f5 a5 c6", random, 0.25, 0.4, 0.1)))


@effect(-22)
def JumpLaunch(random):
    return overlay(
        (0, boing(pitch("c4"), 0.35, random, 14, 0.12)),
        (0.02, 0.25 * slide(0.3, [(0, 400), (0.3, 1050)], [(0, 0), (0.05, 1), (0.3, 0)], random)))


@effect(-21)
def JumpLand(random):
    return overlay(
        (0, thump(85, 0.3)),
        (0, 0.5 * puff(random, 600, 0.2)),
        (0.09, 0.3 * thump(110, 0.16)))


# ---- special jumps and falls, one for each figure

@effect(-21)
def Jump_Dovrin(random):
    """The cloud hops: "hoo-ip"."""
    return overlay(
        (0, slide(0.42, [(0, 420), (0.16, 380), (0.42, 1050)], [(0, 0), (0.06, 0.9), (0.18, 0.5), (0.3, 1), (0.42, 0)],
                  random, 0.2)),
        (0, 0.8 * puff(random, 500, 0.25)),
        (0.3, 0.4 * run("celesta", "c6 f6", random, 0.2)))


@effect(-21)
def Jump_KeLpA(random):
    """The wave throws drops."""
    drops = overlay(*((0.05 * i, band_of.drop(pitch(note), 0.7, random)) for i, note in enumerate("c5 f5 a5 c6 d6 f6".split())))
    return overlay(
        (0, 0.35 * swish(0.45, [(0, 600), (0.45, 2400)], [(0, 0), (0.12, 1), (0.45, 0)], random, 700)),
        (0.03, drops))


@effect(-21)
def Jump_Brova(random):
    """The sun beams."""
    return overlay(
        (0, chord("ukulele", "f4 a4 c5 f5", random, 0.6)),
        (0.5 * BEAT / 2, chord("ukulele", "a4 c5 f5 a5", random, 0.85)),
        (0.13, 0.35 * sparkle(random, 5, 0.25)))


@effect(-21)
def Jump_Tamsk(random):
    """The snowball rings like ice."""
    return overlay(
        (0, 0.6 * crunch(random, 0.12)),
        (0.04, run("glockenspiel", "f6 c7 a6", random, 0.16, 0.5)))


@effect(-21)
def Jump_Wumbel(random):
    """The whirlwind spins up."""
    turns = 0.55 + 0.45 * np.sin(2 * np.pi * np.cumsum(curve(0.5, (0, 7), (0.5, 22))) / RATE)
    air = breeze(curve(0.5, (0, 450), (0.5, 2200)), 350, random) * turns * curve(0.5, (0, 0), (0.25, 1), (0.5, 0))
    return overlay(
        (0, 0.6 * air),
        (0, 0.35 * slide(0.5, [(0, 350), (0.5, 1400)], [(0, 0), (0.3, 1), (0.5, 0)], random)))


@effect(-20)
def SpecialJumpB(random):
    """Big: up the whole ladder."""
    return overlay(
        (0, run("marimba", "f4 a4 c5 f5 a5 c6", random, 0.125, 0.55, 0.06)),
        (0.05, 0.3 * swish(0.6, [(0, 500), (0.6, 2800)], [(0, 0), (0.35, 1), (0.6, 0)], random)))


@effect(-20)
def SpecialJumpL(random):
    """Long: a whistled arc."""
    arc = [(0, 0.12, pitch("c5"), 0.6), (0.12, 0.3, pitch("a5"), 0.8), (0.42, 0.25, pitch("f5"), 0.6)]
    return overlay(
        (0, band_of.whistle(arc, random)),
        (0, 0.6 * puff(random, 700)))


@effect(-21, 0.6)
def SpecialJumpS(random):
    """Small: a hop in two plucks."""
    return overlay((0, run("ukulele", "c5 f5", random, 0.2, 0.7)), (0, 0.5 * puff(random, 900)))


def crunch(random, seconds):
    """Snow under a boot."""
    t = clock(seconds)
    grains = random.standard_normal(len(t)) * (random.random(len(t)) < 0.03)
    return soft_ends(6 * filtered(grains, band(600, 3500, 1)) * np.exp(-t / (seconds / 2)), 0.002, 0.02)


@effect(-19)
def DovrinCollide(random):
    """The cloud is out of breath."""
    return overlay(
        (0, thump(85, 0.25)),
        (0, 0.7 * swish(0.7, [(0, 1300), (0.7, 350)], [(0, 0), (0.05, 1), (0.7, 0)], random, 500)),
        (0.05, 0.45 * slide(0.5, [(0, 520), (0.5, 260)], [(0, 0), (0.06, 1), (0.5, 0)], random, 0.2)))


@effect(-19)
def KeLpACollide(random):
    """The wave breaks."""
    drops = overlay(*((at, band_of.drop(random.uniform(500, 1300), 0.5, random)) for at in 0.15 + 0.6 * random.random(12)))
    return overlay(
        (0, 0.8 * swish(0.8, [(0, 900), (0.1, 2600), (0.8, 900)], [(0, 0), (0.05, 1), (0.3, 0.4), (0.8, 0)], random, 1400)),
        (0, 0.8 * thump(90, 0.3)),
        (0, 0.6 * drops))


@effect(-19, 1.2)
def BrovinCollider(random):
    """The sun sees stars."""
    metal = [(1, 1, 0.4), (1.51, 0.6, 0.35), (2.13, 0.5, 0.3), (2.9, 0.35, 0.22), (4.2, 0.2, 0.15)]
    gong = band_of.struck(pitch("f3"), 0.7, metal)
    return overlay(
        (0, gong),
        (0, 0.6 * thump(80, 0.3)),
        (0.25, 0.3 * run("glockenspiel", "a6 f6 c6", random, 0.3, 0.4)))


@effect(-19)
def TamskCollider(random):
    """The snowball bursts."""
    return overlay(
        (0, thump(100, 0.25)),
        (0, crunch(random, 0.35)),
        (0.12, 0.6 * crunch(random, 0.3)),
        (0.2, 0.3 * sparkle(random, 5, 0.4, "f6 a6 c7")))


@effect(-19)
def WumbelCollider(random):
    """The whirlwind winds down."""
    turns = 0.55 + 0.45 * np.sin(2 * np.pi * np.cumsum(curve(0.9, (0, 20), (0.9, 3))) / RATE)
    air = breeze(curve(0.9, (0, 1800), (0.9, 300)), 350, random) * turns * curve(0.9, (0, 0), (0.04, 1), (0.9, 0))
    return overlay(
        (0, thump(90, 0.25)),
        (0, 0.7 * air),
        (0, 0.3 * slide(0.85, [(0, 900), (0.85, 220)], [(0, 0), (0.05, 1), (0.85, 0)], random)))


# ---- things to pick up

@effect(-24)
def ShouJiJinBi(random):
    """A coin: the call of the music in one blink. Soft, since it is heard a thousand times."""
    return overlay(
        (0, 0.5 * band_of.celesta(pitch("c6"), 0.45, random)[:count(0.12)] * np.linspace(1, 0, count(0.12))),
        (0.05, 0.9 * short(band_of.celesta(pitch("f6"), 0.5, random), 0.3)),
        (0.05, 0.3 * short(band_of.marimba(pitch("f5"), 0.5, random), 0.25)))


def short(sound, seconds):
    n = min(len(sound), count(seconds))
    return sound[:n] * np.linspace(1, 0, n) ** 1.5


@effect(-22, 0.7)
def DoubleCoin(random):
    return overlay((0, ShouJiJinBi(random)), (0.25 * BEAT, 0.9 * run("celesta", "a6 c7", random, 0.11, 0.5)))


@effect(-22, 0.8)
def ShouJiDaoJu(random):
    """A power-up."""
    return overlay(
        (0, 0.6 * puff(random, 1000)),
        (0.01, run("marimba", "f5 a5 c6 f6", random, 0.125, 0.5, 0.1)),
        (0.15, 0.3 * sparkle(random, 4, 0.2)))


@effect(-22, 0.7)
def TokenCollect(random):
    return overlay(
        (0, run("marimba", "a5 d6", random, 0.16, 0.7)),
        (0, 0.4 * run("glockenspiel", "a6 d7", random, 0.16, 0.4)))


@effect(-21, 1.1)
def HuMuJing(random):
    """Glasses on: everything draws near."""
    return overlay(
        (0, 0.35 * swish(0.5, [(0, 400), (0.4, 2600), (0.5, 2800)], [(0, 0), (0.35, 1), (0.5, 0)], random, 300)),
        (0, 0.3 * slide(0.4, [(0, 262), (0.4, 698)], [(0, 0), (0.3, 1), (0.4, 0)], random)),
        (0.38, 0.8 * chord("celesta", "c6 f6 a6", random, 0.5)))


@effect(-20)
def TanHuang(random):
    """Springs under the shoes."""
    return overlay(
        (0, boing(pitch("f3"), 0.7, random, 8, 0.3)),
        (0.02, 0.3 * slide(0.5, [(0, 350), (0.5, 1200)], [(0, 0), (0.1, 0.8), (0.5, 0)], random)))


@effect(-20, 1.1)
def CiLi(random):
    """The magnet hums and pulls."""
    t = clock(0.8)
    pull = 0.6 + 0.4 * np.sin(2 * np.pi * np.cumsum(curve(0.8, (0, 6), (0.8, 18))) / RATE)
    hum = sum(sweep(curve(0.8, (0, 175 * n), (0.8, 262 * n))) / n ** 1.4 for n in range(1, 6))
    return overlay(
        (0, 0.5 * hum * pull * curve(0.8, (0, 0), (0.1, 1), (0.6, 0.8), (0.8, 0))),
        (0.62, 0.7 * run("marimba", "c6 f6", random, 0.125, 0.6)))


# ---- things on the way

def horn(notes, seconds, random):
    """A small friendly horn of two reeds."""
    return sum(band_of.clarinet(pitch(note), 1, seconds, random) for note in notes.split())


@effect(-20, 1.1)
def Car_Big(random):
    rumble = noise(1.1, random, band(60, 260)) * curve(1.1, (0, 0), (0.4, 1), (1.1, 0))
    return overlay(
        (0, 0.35 * rumble),
        (0.12, 0.6 * horn("f3 a3 c4", 0.3, random)),
        (0.52, 0.5 * horn("f3 a3 c4", 0.34, random)))


@effect(-21)
def Car_Small(random):
    purr = noise(0.7, random, band(120, 500)) * (0.6 + 0.4 * np.sin(2 * np.pi * 28 * clock(0.7)))
    return overlay(
        (0, 0.15 * purr * curve(0.7, (0, 0), (0.3, 1), (0.7, 0))),
        (0.05, 0.6 * horn("a4 c5", 0.1, random)),
        (0.05 + 0.5 * BEAT, 0.6 * horn("a4 c5", 0.14, random)))


@effect(-20)
def Doors(random):
    """A sliding door."""
    return overlay(
        (0, 0.4 * swish(0.4, [(0, 600), (0.4, 1100)], [(0, 0), (0.06, 0.7), (0.34, 1), (0.4, 0)], random, 400)),
        (0.36, thump(110, 0.2)),
        (0.36, 0.5 * band_of.woodblock(380, 0.7, random)))


@effect(-20, 1.4)
def OpenDoor(random):
    """A wooden door, and the bell above it."""
    t = clock(0.5)
    creak = np.sin(2 * np.pi * np.cumsum(curve(0.5, (0, 34), (0.5, 60))) / RATE)
    wood = filtered(np.clip(creak, 0.9, 1) - 0.9, band(350, 1600)) * curve(0.5, (0, 0), (0.2, 1), (0.5, 0))
    return overlay(
        (0, 6 * wood),
        (0.05, 0.3 * thump(100, 0.2)),
        (0.35, 0.6 * run("glockenspiel", "c6 a6 f6", random, 0.2, 0.5)))


@effect(-20)
def Cage(random):
    """Bars of bamboo fall into place."""
    return overlay(
        (0, run("woodblock", "f5 a5 c6 d6 f6", random, 0.11, 0.6, 0.05)),
        (0.28, thump(100, 0.25)),
        (0.29, 0.6 * clatter(random, 4, 0.2)))


@effect(-18)
def Press(random):
    """A plump stamp comes down and sighs."""
    return overlay(
        (0, 0.3 * swish(0.22, [(0, 1500), (0.22, 500)], [(0, 0), (0.2, 1), (0.22, 0)], random, 400)),
        (0.2, thump(65, 0.45, 1.5)),
        (0.2, 0.4 * band_of.drum(110, 0.9, random)),
        (0.36, 0.22 * swish(0.45, [(0, 3200), (0.45, 2200)], [(0, 0), (0.05, 1), (0.45, 0)], random, 900)))


@effect(-20)
def Mushroom(random):
    """Up from a rubbery cap."""
    return overlay((0, boing(pitch("c4"), 0.5, random, 12, 0.35)), (0, 0.6 * band_of.drum(160, 0.7, random)))


@effect(-20)
def Beam(random):
    """A beam swings past."""
    return overlay(
        (0, 0.6 * swish(0.7, [(0, 250), (0.35, 900), (0.7, 250)], [(0, 0), (0.35, 1), (0.7, 0)], random, 260)),
        (0.02, 0.5 * band_of.woodblock(260, 0.6, random)),
        (0.62, 0.35 * band_of.woodblock(230, 0.5, random)))


@effect(-21)
def Air(random):
    """A gust from below."""
    return swish(0.8, [(0, 500), (0.3, 1500), (0.8, 800)], [(0, 0), (0.12, 1), (0.45, 0.6), (0.8, 0)], random, 700)


# ---- the run as a story

@effect(-19, 1.1)
def Enter(random):
    return overlay(
        (0, 0.4 * swish(0.7, [(0, 500), (0.7, 2400)], [(0, 0), (0.45, 1), (0.7, 0)], random)),
        (0.05, run("marimba", "c5 f5 a5 c6", random, 0.25, 0.5, 0.1)))


@effect(-17, 1.7)
def Fly(random):
    """A rocket of wind: 0.6 seconds on the ground, then up."""
    fizz = swish(1.7, [(0, 600), (0.6, 900), (1.7, 3200)], [(0, 0), (0.5, 0.45), (0.75, 1), (1.7, 0)], random, 900)
    rumble = noise(1.7, random, band(50, 220)) * curve(1.7, (0, 0), (0.55, 1), (0.9, 0.8), (1.7, 0))
    return overlay(
        (0, 0.6 * fizz),
        (0, 0.5 * rumble),
        (0.58, 0.8 * slide(1.1, [(0, 349), (1.1, 1760)], [(0, 0), (0.15, 1), (1.1, 0)], random)),
        (0.58, 0.5 * thump(70, 0.4)))


@effect(-20, 1)
def ChuangRu(random):
    """Into the teleport: drops whirl upwards and are gone."""
    return teleport(random, "f4 a4 c5 d5 f5 a5 c6 d6 f6 a6 c7 f7", [(0, 350), (0.75, 3000)], [(0, 0), (0.6, 1), (0.75, 0)])


@effect(-20, 1.2)
def ChuangChu(random):
    """Out of it: they fall back into shape."""
    there = teleport(random, "f7 c7 a6 f6 d6 c6 a5 f5 d5 c5 a4 f4", [(0, 3000), (0.75, 350)], [(0, 0), (0.1, 1), (0.75, 0)])
    return overlay(
        (0, there),
        (0.7, 0.8 * thump(95, 0.25)),
        (0.7, 0.4 * chord("marimba", "f4 c5", random)))


def teleport(random, notes, heights, loud):
    notes = notes.split()
    drops = overlay(*((0.055 * i, band_of.drop(pitch(note) / 1.4, 0.6, random)) for i, note in enumerate(notes)))
    bells = overlay(*((0.055 * i + 0.02, short(band_of.celesta(pitch(note), 0.35, random), 0.3))
                      for i, note in enumerate(notes) if i % 2 == 0))
    return overlay(
        (0, drops),
        (0, 0.35 * bells),
        (0, 0.35 * swish(0.75, heights, loud, random, 350)))


@effect(-16, 2.4)
def Completed(random):
    """Confetti: pops, paper, and a run up to the top. The music answers at once."""
    pops = overlay(*((at, overlay((0, thump(180, 0.12)), (0, band_of.clap(0.8, random)))) for at in (0, 0.09, 0.21)))
    paper = noise(1.3, random, band(3000, 9000)) * (random.random(count(1.3)) < 0.02) * curve(1.3, (0, 0), (0.15, 1), (1.3, 0))
    return in_room(overlay(
        (0, 0.8 * pops),
        (0.05, 0.8 * filtered(paper, band(2500, 9000))),
        (0.1, run("marimba", "f4 a4 c5 f5 a5 c6 f6", random, 0.125, 0.6, 0.05)),
        (0.1 + 6 * 0.125 * BEAT, 0.6 * chord("glockenspiel", "f6 a6 c7", random, 0.6))), "Completed")


def star(random, steps, top):
    """Each star climbs one step further."""
    return in_room(overlay(
        (0, run("marimba", steps, random, 0.25, 0.6, 0.08)),
        (0, 0.35 * run("celesta", steps, random, 0.25, 0.5)),
        ((len(steps.split()) - 1) * 0.25 * BEAT, 0.5 * sparkle(random, 4 + len(steps.split()), 0.35, top))), "star")


@effect(-19, 1.6)
def One(random):
    return star(random, "c5 f5", "f6 a6")


@effect(-19, 1.8)
def Two(random):
    return star(random, "c5 f5 a5", "f6 a6 c7")


@effect(-18, 2.2)
def Three(random):
    return star(random, "c5 f5 a5 c6 f6", "f6 a6 c7 f7")


# ---- panels and rewards

@effect(-26)
def Click(random):
    return overlay(
        (0, band_of.woodblock(880, 0.4, random)),
        (0, 0.5 * short(band_of.marimba(pitch("f5"), 0.4, random), 0.12)))


@effect(-24, 0.5)
def Change(random):
    """One for the other."""
    return overlay(
        (0, run("ukulele", "a4 c5", random, 0.18, 0.6, ring=0.5)),
        (0.02, 0.15 * swish(0.2, [(0, 1000), (0.2, 2200)], [(0, 0), (0.1, 1), (0.2, 0)], random)))


@effect(-24, 0.8)
def Bling(random):
    return overlay(
        (0, band_of.glockenspiel(pitch("c7"), 0.5, random)),
        (0.04, 0.5 * band_of.glockenspiel(pitch("f7"), 0.4, random)))


@effect(-23, 0.5)
def Open(random):
    """A panel pops up."""
    return overlay(
        (0, 0.5 * puff(random, 900, 0.12)),
        (0, run("marimba", "c5 f5", random, 0.14, 0.5)),
        (0, 0.2 * slide(0.12, [(0, 400), (0.12, 800)], [(0, 0), (0.05, 1), (0.12, 0)], random)))


@effect(-19, 2.2)
def RewardShown(random):
    glide = run("ukulele", "f4 g4 a4 c5 d5 f5 g5 a5 c6", random, 0.1, 0.4, 0.04)
    return in_room(overlay(
        (0, 0.8 * glide),
        (0.9 * BEAT, chord("celesta", "f5 a5 c6 f6", random, 0.6)),
        (0.9 * BEAT, 0.3 * sparkle(random, 7, 0.5))), "RewardShown")


@effect(-20, 1.4)
def RewardCollected(random):
    """Coins run into the purse."""
    coins = overlay(*((0.125 * BEAT * i, 0.8 * short(band_of.celesta(pitch(note), 0.5, random), 0.3))
                      for i, note in enumerate("c6 f6 a5 d6 c6 f6 a6 c7".split())))
    return overlay(
        (0, coins),
        (BEAT, 0.7 * chord("marimba", "f4 c5 f5", random, 0.7)),
        (BEAT, 0.4 * puff(random, 700)))


@effect(-18, 3)
def SiteUnlock(random):
    """A new place opens: a gate, and the view behind it."""
    view = overlay(*((0, band_of.choir(pitch(note), 0.6, 1.1, random)) for note in "f3 c4 a4".split()))
    return in_room(overlay(
        (0, thump(80, 0.3)),
        (0, 0.5 * clatter(random, 4, 0.2, (300, 700))),
        (0.2, 0.35 * swish(0.9, [(0, 400), (0.9, 2600)], [(0, 0), (0.5, 1), (0.9, 0)], random)),
        (0.25, run("marimba", "f4 c5 f5 a5 c6 f6", random, 0.25, 0.5, 0.08)),
        (0.6, 0.3 * view),
        (0.25 + 1.25 * BEAT, 0.4 * sparkle(random, 9, 0.6))), "SiteUnlock", 0.35, 1.0)


@effect(-20, 1.1)
def MissionUnlock(random):
    """A stamp in the journal."""
    return overlay(
        (0, thump(120, 0.18)),
        (0, 0.5 * band_of.woodblock(500, 0.6, random)),
        (0.25 * BEAT, run("celesta", "a5 f6", random, 0.25, 0.6)))


@effect(-19, 1.6)
def Upgrade(random):
    climb = slide(0.5, [(0, 349), (0.5, 1397)], [(0, 0), (0.4, 1), (0.5, 0)], random)
    return overlay(
        (0, 0.25 * climb),
        (0, run("marimba", "f4 g4 a4 c5 d5 f5 g5 a5", random, 0.125, 0.5, 0.05)),
        (BEAT, 0.8 * chord("celesta", "c6 f6", random, 0.6)),
        (BEAT, 0.3 * sparkle(random, 6, 0.4)))


@effect(-18, 2.2)
def WheelGet(random):
    """Ta-daa!"""
    first = chord("ukulele", "c4 e4 g4 c5", random, 0.7)
    second = chord("ukulele", "c4 f4 a4 f5", random, 0.9)
    return in_room(overlay(
        (0, 0.8 * first[:count(0.2)] * np.linspace(1, 0, count(0.2))),
        (0, 0.5 * chord("marimba", "g4 c5", random)),
        (0.5 * BEAT, second),
        (0.5 * BEAT, 0.7 * chord("marimba", "f4 c5 f5", random, 0.8)),
        (0.5 * BEAT, 0.4 * band_of.clap(0.6, random)),
        (0.55 * BEAT, 0.35 * sparkle(random, 8, 0.6))), "WheelGet")


@effect(-20)
def RankUp(random):
    """One rung higher on the board."""
    return overlay(
        (0, 0.35 * slide(0.25, [(0, 440), (0.25, 1000)], [(0, 0), (0.1, 1), (0.25, 0)], random)),
        (0.06, run("marimba", "a4 c5 f5", random, 0.16, 0.6, 0.1)),
        (0.06 + 0.32 * BEAT, 0.4 * band_of.clap(0.5, random)))


# ---- loops

def around(seconds, *parts):
    """Mixes (start, sound) pairs into a loop: what rings on is heard at its start."""
    whole = np.zeros(count(seconds))
    for at, sound in parts:
        np.add.at(whole, (count(at) + np.arange(len(sound))) % len(whole), sound)
    return whole


@loop(-26)
def Countdown(random):
    """Tick, tock: a second each, with a light step in between."""
    def step(height, note):
        bar = short(band_of.marimba(pitch(note), 0.6, random), 0.4)
        return overlay((0, band_of.woodblock(height, 0.7, random)), (0, 0.5 * bar))

    tick, tock = step(1050, "c5"), step(880, "f4")
    light = 0.25 * band_of.woodblock(1250, 0.4, random)
    return around(4, *((i / 2, sound) for i, sound in enumerate([tick, light, tock, light] * 2)), (3.75, 0.7 * light))


@loop(-24)
def Spin(random):
    """The wheel runs past its leather tongue."""
    ticks = ((i / 14, (0.8 + 0.2 * (i % 2)) * band_of.woodblock(760 + 25 * (i % 3), 0.5, random)) for i in range(28))
    air = breeze(np.full(count(2), 900.0), 300, random) * (0.8 + 0.2 * np.sin(2 * np.pi * 3.5 * clock(2)))
    return around(2, (0, 0.06 * air), *ticks)


@loop(-24)
def JumpJ(random):
    """A stunt in the air: turning, and light on the turns."""
    seconds = 4 * BEAT
    turn = 0.5 + 0.5 * np.cos(2 * np.pi * 4 * clock(seconds) / seconds)
    air = breeze(700 + 900 * turn, 260, random) * (0.15 + 0.85 * turn ** 2)
    bells = ((i * BEAT / 2 + 0.02, 0.35 * short(band_of.celesta(pitch(note), 0.4, random), 0.4))
             for i, note in enumerate("f5 c6 a5 d6 c6 f6 d6 a5".split()))
    return around(seconds, (0, 0.4 * air), *bells)


@loop(-21)
def Wind(random):
    """High up: two gusts that never come at the same time."""
    sides = []
    for side in range(2):
        t = clock(6)
        slow = 0.5 + 0.5 * np.sin(2 * np.pi * (t / 6 + side / 2)) * np.cos(2 * np.pi * 2 * t / 6)
        gust = breeze(380 + 420 * slow, 240, random) * (0.4 + 0.6 * slow)
        sides.append(gust + 0.35 * noise(6, random, band(120, 2500, 1)) * (0.6 + 0.4 * slow))
    return np.array(sides)
