"""How music is written down, played and mixed. All pieces share the tempo and the key of F."""
import re

import numpy as np

import instruments
from studio import count, filtered, high_pass, key, limited, loudness, randomness, reverberate, room, soft_ends

TEMPO = 128  # beats a minute
BEAT = 60 / TEMPO
LENGTHS = {"w": 4, "h": 2, "q": 1, "e": 0.5, "s": 0.25}

# Lowest note of the bass, the four strings of a ukulele, notes for voices.
CHORDS = {
    "F": ("f2", "a4 c4 f4 a4", "f3 c4 a4"),
    "Fmaj7": ("f2", "a4 e4 f4 c5", "f3 c4 e4 a4"),
    "F/A": ("a2", "a4 c4 f4 a4", "a3 c4 f4"),
    "F/C": ("c2", "a4 c4 f4 a4", "c4 f4 a4"),
    "Gm": ("g2", "g4 d4 g4 bb4", "g3 d4 bb4"),
    "Gm7": ("g2", "g4 d4 f4 bb4", "g3 d4 f4 bb4"),
    "Am": ("a2", "a4 c4 e4 a4", "a3 c4 e4"),
    "Am7": ("a2", "g4 c4 e4 a4", "a3 c4 e4 g4"),
    "Bb": ("bb2", "bb4 d4 f4 bb4", "bb3 d4 f4"),
    "Bbmaj7": ("bb2", "bb4 d4 f4 a4", "bb3 d4 f4 a4"),
    "Bbm": ("bb2", "bb4 db4 f4 bb4", "bb3 db4 f4"),
    "C": ("c2", "g4 c4 e4 c5", "c4 e4 g4"),
    "C7": ("c2", "g4 c4 e4 bb4", "c4 e4 bb4"),
    "Csus": ("c2", "g4 c4 f4 c5", "c4 f4 g4"),
    "Dm": ("d2", "a4 d4 f4 a4", "d4 f4 a4"),
    "Dm7": ("d2", "a4 d4 f4 c5", "d4 f4 c5"),
}
SCALE = [5, 7, 9, 10, 0, 2, 4]  # f g a bb c d e


def hertz(note):
    return 440 * 2 ** ((note - 69) / 12)


def notes(text):
    """"c5e f5q -e | ..." as (beat, beats, key): the note, or - for a rest, and its length. Bars are checked."""
    tune, beat = [], 0.0
    for number, bar in enumerate(text.split("|")):
        for name, length, dot in re.findall(r"([a-g][b#]?\d|-)([whqes])(\.?)", bar):
            beats = LENGTHS[length] * (1.5 if dot else 1)
            if name != "-":
                tune.append((beat, beats, key(name)))
            beat += beats
        if beat != 4 * (number + 1):
            raise ValueError(f"bar {number + 1} ends at beat {beat}: {bar}")
    return tune


def third_below(note, chord):
    """The second voice: two steps down the scale, with the flats of a minor fourth step."""
    scale = [1 if step == 2 else step for step in SCALE] if chord == "Bbm" else SCALE
    lower = note - 1
    steps = 0
    while True:
        if lower % 12 in scale:
            steps += 1
            if steps == 2:
                return lower
        lower -= 1


class Piece:
    def __init__(self, name, bars, loops=True, swing=0.06):
        self.name, self.bars, self.loops, self.swing = name, bars, loops, swing
        self.random = randomness(name)
        self.length = count(4 * bars * BEAT)
        self.tracks = {}
        self.chords = {}
        self.cache = {}

    # ---- playing

    def add(self, track, beat, sound, gain=1.0, loose=0.004):
        """Players are never quite on time. What rings on after the end of a loop is heard at its start."""
        whole, part = divmod(beat, 1)
        late = self.swing * (1 - abs(2 * part - 1)) / 2
        first = 0 if self.loops else 0.05  # seconds of silence for those who come in early
        at = count(first + (whole + part + late) * BEAT + loose * np.clip(self.random.standard_normal(), -2, 2))
        line = self.tracks.setdefault(track, np.zeros(self.length))
        if self.loops:
            at %= self.length
            while len(sound):
                piece = sound[:self.length - at]
                line[at:at + len(piece)] += gain * piece
                sound, at = sound[len(piece):], 0
        else:
            piece = sound[:max(0, self.length - at)]
            line[at:at + len(piece)] += gain * piece

    def strike(self, track, beat, instrument, note=None, force=0.7, **more):
        """One note. Each comes in a few shades, so that no two in a row are the same."""
        force = float(np.clip(force * (1 + 0.08 * self.random.standard_normal()), 0.05, 1))
        shade = (instrument, note, round(force, 1), int(self.random.integers(3)), tuple(more.items()))
        if shade not in self.cache:
            play = getattr(instruments, instrument)
            pitch = () if note is None else (hertz(note) * 2 ** (self.random.normal(0, 2) / 1200),)
            self.cache[shade] = play(*pitch, force=max(0.1, round(force, 1)), random=self.random, **more)
        self.add(track, beat, self.cache[shade], 0.7 + 0.3 * force)

    def tune(self, track, bar, text, instrument="marimba", force=0.7, shift=0, **more):
        """A melody of single notes, stressed on the beat and rising and falling with its line."""
        for beat, beats, note in notes(text):
            accent = force * (1.1 if beat % 1 == 0 else 0.92) * (1 + 0.01 * (note - 74))
            if instrument in ("clarinet", "choir"):
                more["seconds"] = round(beats * BEAT * 0.93, 3)
            self.strike(track, 4 * bar + beat, instrument, note + shift, accent, **more)

    def whistle(self, track, bar, text, force=0.7, shift=0, second=False):
        """Phrases between rests are whistled in one breath."""
        phrase = []
        tune = notes(text)
        for number, (beat, beats, note) in enumerate(tune):
            if second:
                note = third_below(note, self.chords.get(bar + int(beat // 4)))
            following = tune[number + 1] if number + 1 < len(tune) else None
            goes_on = following and abs(following[0] - beat - beats) < 0.01
            repeats = goes_on and following[2] == tune[number][2]
            start = phrase[0][0] if phrase else beat
            accent = force * (1.08 if beat % 2 == 0 else 0.95) * (1 + 0.012 * (note - 77))
            phrase.append((beat, beats * (0.82 if repeats else 1 if goes_on else 0.9), note + shift, accent))
            if not goes_on:
                sung = [((b - start) * BEAT, l * BEAT, hertz(n), min(1, f)) for b, l, n, f in phrase]
                self.add(track, 4 * bar + start, instruments.whistle(sung, self.random), loose=0.006)
                phrase = []

    # ---- accompaniment

    def harmony(self, bar, text):
        """"F | Gm7 C7 | ..." from this bar on: one or two chords a bar. Gives (bar, beat in it, beats, chord)."""
        changes = []
        for number, names in enumerate(text.split("|")):
            names = names.split()
            self.chords[bar + number] = names[0]
            changes += [(bar + number, 4 * i / len(names), 4 / len(names), name) for i, name in enumerate(names)]
        return changes

    def strum(self, changes, pattern, force=0.6):
        """Eight letters a bar: D and U strum down and up, x is a muted stroke."""
        for bar, start, beats, chord in changes:
            strings = [key(name) for name in CHORDS[chord][1].split()]
            for eighth in range(int(2 * start), int(2 * (start + beats))):
                stroke = pattern[eighth % len(pattern)]
                if stroke == ".":
                    continue
                played = strings if stroke != "U" else strings[:0:-1]
                accent = force * {"D": 1, "U": 0.75, "x": 0.8}[stroke] * (1.15 if eighth in (2, 6) else 1)
                for i, string in enumerate(played):
                    ring = 0.07 if stroke == "x" else 0.85
                    at = 4 * bar + eighth / 2 + i * (0.011 if stroke != "U" else 0.008) / BEAT
                    self.strike("ukulele", at, "ukulele", string, accent * (1 - 0.06 * i), ring=ring)

    def pluck(self, changes, pattern, force=0.5, track="ukulele", instrument="ukulele", shift=0):
        """Eight digits a bar: which string is plucked, . for none."""
        for bar, start, beats, chord in changes:
            strings = sorted(key(name) for name in CHORDS[chord][1].split())
            for eighth in range(int(2 * start), int(2 * (start + beats))):
                if pattern[eighth % len(pattern)] != ".":
                    note = strings[int(pattern[eighth % len(pattern)])] + shift
                    self.strike(track, 4 * bar + eighth / 2, instrument, note, force * (1.15 if eighth % 4 == 0 else 0.9))

    def walk(self, changes, pattern, force=0.75):
        """The bass: (beat, beats, step) with 0 for the root, 5 for the fifth, 8 for the octave."""
        for bar, start, beats, chord in changes:
            root = key(CHORDS[chord][0])
            for beat, length, step in pattern:
                if beat < beats:
                    note = root + {0: 0, 5: 7 if root < 43 else -5, 8: 12 if root < 41 else 0}[step]
                    self.strike("bass", 4 * bar + start + beat, "bass", note, force, seconds=round(length * BEAT * 0.85, 3))

    def voices(self, changes, force=0.5):
        for bar, start, beats, chord in changes:
            for side in ("choir left", "choir right"):
                for name in CHORDS[chord][2].split():
                    self.strike(side, 4 * bar + start, "choir", key(name), force, seconds=round(beats * BEAT, 3))

    def beat(self, bars, force=0.7, **patterns):
        """Sixteen letters a bar and instrument: 1 to 9 is how hard, . is silence."""
        for bar in bars:
            for name, pattern in patterns.items():
                instrument, _, pitch = name.partition("_")
                for step, letter in enumerate(pattern.replace(" ", "")):
                    if letter != ".":
                        note = {"low": 45, "mid": 52, "high": 57, "tick": 84, "tock": 79}.get(pitch)
                        self.strike(instrument, 4 * bar + step / 4, instrument, note, force * int(letter) / 7)

    # ---- mixing

    def mix(self, desk, loud, echo=0.9):
        """Sets each track to its loudness in decibels below the whole, its side (-1 left to 1 right) and its room."""
        answer = room(echo, randomness(self.name + " room"))
        whole = np.zeros((2, self.length))
        wet = np.zeros((2, self.length))
        for name, line in self.tracks.items():
            level, side, send = desk[name]
            line = line * 10 ** ((level - loudness(line)) / 20)
            sides = np.array([[np.cos((side + 1) * np.pi / 4)], [np.sin((side + 1) * np.pi / 4)]])
            whole += sides * line
            wet += send * sides * line
        whole += reverberate(wet, answer, self.loops)[:, :self.length]
        whole = filtered(whole, lambda hertz: 1 + 0.8 * high_pass(2500, 1)(hertz))  # a little air
        whole *= 10 ** ((loud - loudness(whole)) / 20)
        whole = limited(whole, 0.7, self.loops)
        return whole if self.loops else soft_ends(whole, 0, 0.5)
