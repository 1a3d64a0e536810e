"""The studio: noise, filters, room, loudness and files. A sound is an array of samples at 48000 a second, either one
channel (n) or two (2, n)."""
import ctypes
import ctypes.util
import os
import wave
import zlib

import numpy as np

RATE = 48000


def count(seconds):
    return int(round(seconds * RATE))


def clock(seconds):
    return np.arange(count(seconds)) / RATE


def randomness(name):
    """The same for the same name, so that a sound comes out alike each time it is made."""
    return np.random.default_rng(zlib.crc32(name.encode()))


def pitch(name):
    """"a4" is 440 Hz, "bb4" a semitone above it."""
    return 440 * 2 ** ((key(name) - 69) / 12)


def key(name):
    step = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}[name[0]]
    return 12 * (int(name[-1]) + 1) + step + {"b": -1, "#": 1}.get(name[1:-1], 0)


# ---- shapes over time

def curve(seconds, *points):
    """A line through (time, value) points, smooth at each."""
    t = clock(seconds)
    times, values = zip(*points)
    at = np.interp(t, times, np.arange(len(points)))
    lower = np.minimum(at.astype(int), len(points) - 2)
    share = at - lower
    share = share * share * (3 - 2 * share)
    values = np.asarray(values, float)
    return values[lower] * (1 - share) + values[lower + 1] * share


def sweep(frequency):
    """A sine whose frequency moves."""
    return np.sin(2 * np.pi * np.cumsum(frequency) / RATE)


def soft_ends(sound, begin=0.002, end=0.01):
    """No click where it starts and ends."""
    sound = np.array(sound, float)
    for seconds, side in ((begin, slice(None)), (end, slice(None, None, -1))):
        n = min(count(seconds), sound.shape[-1] // 2)
        sound[..., side][..., :n] *= 0.5 - 0.5 * np.cos(np.pi * np.arange(n) / n)
    return sound


def overlay(*parts):
    """Mixes (start in seconds, sound) pairs, one channel each, into one sound."""
    whole = np.zeros(max(count(at) + len(sound) for at, sound in parts))
    for at, sound in parts:
        whole[count(at):count(at) + len(sound)] += sound
    return whole


# ---- noise and filters

def filtered(sound, gain):
    """Weighs each frequency by gain(hertz). The sound is taken as a loop: pad it where that matters."""
    hertz = np.fft.rfftfreq(sound.shape[-1], 1 / RATE)
    return np.fft.irfft(np.fft.rfft(sound) * gain(np.maximum(hertz, 1)), sound.shape[-1])


def low_pass(edge, slope=2):
    return lambda hertz: 1 / np.sqrt(1 + (hertz / edge) ** (2 * slope))


def high_pass(edge, slope=2):
    return lambda hertz: 1 / np.sqrt(1 + (edge / hertz) ** (2 * slope))


def band(low, high, slope=2):
    return lambda hertz: high_pass(low, slope)(hertz) * low_pass(high, slope)(hertz)


def noise(seconds, random, gain):
    """Filtered noise that loops, of mean loudness 1."""
    sound = filtered(random.standard_normal(count(seconds)), gain)
    return sound / np.sqrt(np.mean(sound ** 2))


def breeze(centre, width, random):
    """Noise around a frequency that moves: wind, breath, a swish. It loops."""
    n = len(centre)
    turns = np.cumsum(centre) / RATE
    turns += (round(turns[-1]) - turns[-1]) * np.arange(1, n + 1) / n
    slow = np.fft.fft(random.standard_normal(n) + 1j * random.standard_normal(n))
    slow = np.fft.ifft(slow * np.exp(-(np.fft.fftfreq(n, 1 / RATE) / width) ** 2))
    sound = np.real(slow * np.exp(2j * np.pi * turns))
    return sound / np.sqrt(np.mean(sound ** 2))


# ---- room

def room(seconds, random):
    """How a friendly small square answers a clap: two channels, of loudness 1."""
    n = count(seconds * 1.2)
    t = np.arange(n) / RATE
    answer = np.zeros((2, n))
    for low, high, share in ((150, 600, 0.9), (600, 2500, 1), (2500, 7000, 0.5)):
        tail = filtered(random.standard_normal((2, n)), band(low, high))
        answer += tail * np.exp(-6.9 * t / (seconds * share))
    answer *= np.minimum(t / 0.015, 1)
    for at, left, right in ((0.011, 1, 0.3), (0.017, 0.3, 1), (0.029, 0.6, 0.4), (0.037, 0.3, 0.6)):
        answer[:, count(at)] += np.array((left, right)) * 8 * np.abs(answer).max()
    return answer / np.sqrt(np.sum(answer ** 2))


def reverberate(sound, answer, loops=False):
    """The answer alone, of two channels. That of a loop comes around to its start."""
    n = sound.shape[-1] if loops else sound.shape[-1] + answer.shape[-1]
    if answer.shape[-1] > n:
        answer = answer[..., :n]
    return np.fft.irfft(np.fft.rfft(sound, n) * np.fft.rfft(answer, n), n)


def in_room(sound, name, amount=0.25, seconds=0.7):
    """One channel becomes two, with some room around."""
    wet = reverberate(sound, room(seconds, randomness(name)))
    wet *= amount
    wet[:, :len(sound)] += sound
    return wet


# ---- loudness

def heard(sound):
    """Power over time as ears weigh it, both channels together; one channel is heard on both sides."""
    padded = np.concatenate([sound, np.zeros(sound.shape[:-1] + (RATE // 2,))], -1)
    z = np.exp(-2j * np.pi * np.fft.rfftfreq(padded.shape[-1]))
    head = (1.53512485958697 - 2.69169618940638 * z + 1.19839281085285 * z ** 2) / (
        1 - 1.69065929318241 * z + 0.73248077421585 * z ** 2)
    bass = (1 - 2 * z + z ** 2) / (1 - 1.99004745483398 * z + 0.99007225036621 * z ** 2)
    weighed = np.fft.irfft(np.fft.rfft(padded) * head * bass, padded.shape[-1])
    return 2 * weighed ** 2 if sound.ndim == 1 else np.sum(weighed ** 2, 0)


def loudness(sound, window=0.4):
    """Decibels of the whole, silence apart: the measure of broadcasting (LUFS)."""
    power = blocks(heard(sound), window)
    loud = power[power > 1e-7]
    return decibels(np.mean(loud[loud > np.mean(loud) / 10]))


def loudest(sound, window=0.15):
    """Decibels of the loudest moment."""
    return decibels(blocks(heard(sound), window).max())


def blocks(power, window):
    total = np.concatenate([[0], np.cumsum(power)])
    n = min(count(window), len(power))
    return (total[n:] - total[:-n])[::max(1, n // 8)] / count(window)


def decibels(power):
    return -0.691 + 10 * np.log10(power + 1e-12)


def limited(sound, ceiling, loops=False):
    """Turns down, for a moment, what would exceed the ceiling."""
    peak = np.abs(sound).max(0) if sound.ndim == 2 else np.abs(sound)
    reach = count(0.005)
    padding = "wrap" if loops else "edge"
    around = np.pad(peak, reach, padding)
    highest = np.lib.stride_tricks.sliding_window_view(around, 2 * reach + 1).max(-1)
    wanted = np.minimum(1, ceiling / np.maximum(highest, 1e-9))
    window = np.hanning(2 * reach + 1)
    return sound * np.convolve(np.pad(wanted, reach, padding), window / window.sum(), "valid")


# ---- files

def write(path, sound, packed, quality=0.5):
    """Samples of 16 bits, or Ogg Vorbis: the game goes by the content, not by the ending."""
    os.makedirs(os.path.dirname(path), exist_ok=True)
    channels = 1 if sound.ndim == 1 else 2
    samples = np.ascontiguousarray(sound.T if channels == 2 else sound, np.float32)
    if packed:
        return write_vorbis(path, samples, channels, quality)
    with wave.open(path, "wb") as file:
        file.setnchannels(channels)
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(np.int16(np.round(samples * 32767)).tobytes())


class _Info(ctypes.Structure):
    _fields_ = [("frames", ctypes.c_int64), ("rate", ctypes.c_int), ("channels", ctypes.c_int), ("format", ctypes.c_int),
                ("sections", ctypes.c_int), ("seekable", ctypes.c_int)]


def _library():
    library = ctypes.CDLL(ctypes.util.find_library("sndfile"))
    library.sf_open.restype = ctypes.c_void_p
    library.sf_command.argtypes = [ctypes.c_void_p, ctypes.c_int, ctypes.c_void_p, ctypes.c_int]
    library.sf_writef_float.argtypes = [ctypes.c_void_p, ctypes.c_void_p, ctypes.c_int64]
    library.sf_close.argtypes = [ctypes.c_void_p]
    return library


def write_vorbis(path, samples, channels, quality):
    library = _library()
    info = _Info(rate=RATE, channels=channels, format=0x200060)
    file = library.sf_open(path.encode(), 0x20, ctypes.byref(info))
    library.sf_command(file, 0x1300, ctypes.byref(ctypes.c_double(quality)), 8)
    for start in range(0, len(samples), 4096):
        piece = np.ascontiguousarray(samples[start:start + 4096])
        library.sf_writef_float(file, piece.ctypes.data, len(piece))
    library.sf_close(file)
