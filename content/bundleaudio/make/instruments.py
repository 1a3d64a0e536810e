"""The band. Each instrument gives one note: one channel, from its start to its last breath.

`hertz` is the pitch, `force` 0 to 1 how hard it is played (harder is brighter, not only louder)."""
import numpy as np

from studio import RATE, band, breeze, clock, count, filtered, soft_ends, sweep


def struck(hertz, force, partials, knock=0.0, random=None, attack=0.0015):
    """Something that is hit and rings: partials are (ratio, share, seconds to a third of it)."""
    partials = [p for p in partials if hertz * p[0] < 16000]
    t = clock(max(4.5 * decay for _, _, decay in partials))
    sound = np.zeros(len(t))
    for number, (ratio, share, decay) in enumerate(partials):
        sound += share * force ** (0.6 * min(number, 3)) * np.exp(-t / decay) * np.sin(2 * np.pi * hertz * ratio * t)
    if knock:
        tap = random.standard_normal(count(0.03)) * np.exp(-clock(0.03) / 0.004)
        tap = filtered(tap, band(400, 1500 + 2500 * force))
        sound[:len(tap)] += knock * force * tap
    return soft_ends(sound * (0.35 + 0.65 * force), attack, 0.05)


def marimba(hertz, force=0.7, random=None):
    ring = 0.42 * (262 / hertz) ** 0.65
    return struck(hertz, force, [(1, 1, ring), (3.93, 0.28, ring / 4), (9.6, 0.12, ring / 9)], 0.5, random)


def glockenspiel(hertz, force=0.6, random=None):
    ring = 0.55 * (1047 / hertz) ** 0.5
    return struck(hertz, force, [(1, 1, ring), (2.756, 0.24, ring / 3), (5.404, 0.10, ring / 8)], 0.12, random)


def celesta(hertz, force=0.6, random=None):
    ring = 0.65 * (523 / hertz) ** 0.55
    return struck(hertz, force, [(1, 1, ring), (2, 0.12, ring / 2), (4.01, 0.16, ring / 5)], 0.15, random, 0.003)


def woodblock(hertz, force=0.7, random=None):
    return struck(hertz, force, [(1, 1, 0.028), (1.52, 0.5, 0.018), (2.71, 0.25, 0.01)], 0.6, random)


def ukulele(hertz, force=0.7, random=None, ring=1.0):
    """A nylon string on a small wooden body."""
    t = clock(1.5 * ring)
    sound = np.zeros(len(t))
    for n in range(1, int(min(18, 7000 / hertz)) + 1):
        f = n * hertz * np.sqrt(1 + 0.00006 * n * n)
        body = 0.5 + 1.1 * np.exp(-((f - 420) / 130) ** 2) + 0.8 * np.exp(-((f - 820) / 220) ** 2)
        share = abs(np.sin(np.pi * n * 0.23)) / n ** (1.6 - 0.6 * force) * body * min(1, (f / 260) ** 2)
        decay = ring * 0.38 / (1 + (f / 2200) ** 1.1)
        beat = 1 + 0.12 * np.cos(2 * np.pi * 1.3 * t + n)
        sound += share * beat * np.exp(-t / decay) * np.sin(2 * np.pi * f * t + 0.3 * n)
    nail = filtered(random.standard_normal(count(0.02)) * np.exp(-clock(0.02) / 0.003), band(1200, 5000))
    sound[:len(nail)] += 0.18 * force * nail
    return soft_ends(sound * (0.35 + 0.65 * force), 0.001, 0.1)


def bass(hertz, force=0.7, seconds=0.4, random=None):
    """Round and plump; its overtones carry it on small speakers."""
    t = clock(seconds + 0.12)
    glide = hertz * (1 + 0.02 * np.exp(-t / 0.02))
    phase = 2 * np.pi * np.cumsum(glide) / RATE
    shape = np.exp(-t / 0.7) * np.clip((seconds + 0.1 - t) / 0.1, 0, 1)
    sound = sum(share * np.exp(-t / decay) * np.sin(n * phase)
                for n, share, decay in ((1, 1, 1.2), (2, 0.55, 0.5), (3, 0.3, 0.22), (4, 0.16, 0.14), (5, 0.08, 0.1)))
    return soft_ends(np.tanh(1.3 * sound * (0.5 + 0.5 * force)) * shape, 0.004, 0.02)


def whistle(notes, random, breath=0.05):
    """Somebody whistles a phrase: (start, seconds, hertz, force) each, gliding from note to note where they touch."""
    end = notes[-1][0] + notes[-1][1] + 0.12
    n = count(end)
    t = np.arange(n) / RATE
    frequency, power = np.full(n, float(notes[0][2])), np.zeros(n)
    vibrato = np.zeros(n)
    before = -1.0
    for start, seconds, hertz, force in notes:
        a, b = count(start), min(n, count(start + seconds))
        frequency[a:] = hertz
        touches = start - before < 0.03
        since = t[a:b] - start
        rise = np.clip(since / 0.035, 0, 1)
        level = (0.55 + 0.45 * force) * (1 - 0.15 * np.clip(since / max(seconds, 0.3), 0, 1))
        power[a:b] = level * (0.6 + 0.4 * rise if touches else rise)
        vibrato[a:b] = np.clip((since - 0.18) / 0.25, 0, 1)
        before = start + seconds
    frequency, power, vibrato = (_smooth(line, width) for line, width in ((frequency, 0.03), (power, 0.022), (vibrato, 0.05)))
    frequency = frequency * (1 + 0.0045 * vibrato * np.sin(2 * np.pi * 5.3 * t + 0.7) + 0.0012 * _drift(n, random))
    phase = 2 * np.pi * np.cumsum(frequency) / RATE
    tone = np.sin(phase) + 0.06 * np.sin(2 * phase + 0.4) + 0.015 * np.sin(3 * phase)
    air = breeze(frequency, 180, random) + 0.5 * breeze(2.1 * frequency, 900, random)
    return soft_ends(power * (tone + breath * air) * (1 + 0.04 * vibrato * np.sin(2 * np.pi * 5.3 * t)), 0.005, 0.02)


def clarinet(hertz, force=0.6, seconds=0.5, random=None):
    """Hollow and warm, for second voices."""
    t = clock(seconds + 0.09)
    n = len(t)
    vibrato = 1 + 0.0025 * np.clip((t - 0.25) / 0.3, 0, 1) * np.sin(2 * np.pi * 4.9 * t)
    phase = 2 * np.pi * np.cumsum(hertz * vibrato) / RATE
    sound = sum(share * np.sin(k * phase) for k, share in
                ((1, 1), (2, 0.05), (3, 0.42 * force + 0.1), (4, 0.04), (5, 0.22 * force), (7, 0.10 * force), (9, 0.04 * force))
                if k * hertz < 9000)
    shape = np.clip(t / 0.045, 0, 1) ** 0.7 * np.clip((seconds + 0.07 - t) / 0.08, 0, 1) * (1 - 0.2 * np.clip(t / 1.5, 0, 1))
    breath = 0.02 * breeze(np.full(n, 2.0 * hertz), 600, random)
    return soft_ends((sound + breath) * shape * (0.4 + 0.6 * force), 0.01, 0.02)


def choir(hertz, force=0.5, seconds=2.0, random=None):
    """A soft pad of voices: "ooh"."""
    t = clock(seconds + 0.5)
    sound = np.zeros(len(t))
    for voice in range(4):
        vibrato = np.sin(2 * np.pi * random.uniform(3.8, 5) * t + 6 * random.random())
        detune = 1 + 0.003 * random.standard_normal() + 0.0025 * vibrato
        phase = 2 * np.pi * np.cumsum(hertz * detune) / RATE + 6 * random.random()
        for k in range(1, 9):
            f = k * hertz
            mouth = np.exp(-((f - 380) / 190) ** 2) + 0.45 * np.exp(-((f - 820) / 200) ** 2) + 0.03
            sound += mouth / k ** 0.6 * np.sin(k * phase)
    shape = np.clip(t / 0.35, 0, 1) * np.clip((seconds + 0.45 - t) / 0.45, 0, 1)
    return soft_ends(0.5 * sound * shape ** 1.5 * force, 0.02, 0.05)


# ---- round percussion

def kick(force=0.8, random=None):
    t = clock(0.28)
    sound = sweep(52 + 95 * np.exp(-t / 0.025)) * np.exp(-t / 0.085)
    tap = filtered(random.standard_normal(len(t)) * np.exp(-t / 0.004), band(300, 1800))
    return soft_ends((np.tanh(1.6 * sound) + 0.2 * tap) * force, 0.001, 0.05)


def clap(force=0.7, random=None):
    """A few hands, not quite together."""
    t = clock(0.22)
    sound = np.zeros(len(t))
    for hand in range(4):
        start = count(0.004 * hand + 0.003 * random.random())
        burst = random.standard_normal(len(t) - start) * np.exp(-t[:len(t) - start] / (0.006 if hand < 3 else 0.045))
        sound[start:] += burst * (0.7 if hand < 3 else 0.55)
    return soft_ends(0.8 * filtered(sound, band(700, 3200)) * force, 0.001, 0.03)


def snap(force=0.7, random=None):
    t = clock(0.12)
    burst = filtered(random.standard_normal(len(t)) * np.exp(-t / 0.012), band(1500, 4200))
    return soft_ends((burst + 0.35 * np.exp(-t / 0.02) * np.sin(2 * np.pi * 1750 * t)) * force, 0.001, 0.02)


def shaker(force=0.5, random=None, seconds=0.07):
    t = clock(seconds)
    grains = random.standard_normal(len(t)) * np.sin(np.pi * np.clip(t / seconds, 0, 1) ** 0.6) ** 1.5
    return soft_ends(0.6 * filtered(grains, band(4500, 11000)) * force, 0.004, 0.01)


def drum(hertz, force=0.7, random=None):
    """A small round hand drum that says "doop"."""
    t = clock(0.4)
    sound = sweep(hertz * (1 + 0.35 * np.exp(-t / 0.018) + 0.04 * t)) * np.exp(-t / 0.1)
    skin = filtered(random.standard_normal(len(t)) * np.exp(-t / 0.006), band(500, 2500))
    return soft_ends((sound + 0.25 * force * skin) * (0.3 + 0.7 * force), 0.001, 0.05)


def drop(hertz, force=0.7, random=None):
    """A drop falls into a puddle."""
    t = clock(0.16)
    sound = sweep(hertz * (1 + 0.9 * np.clip(t / 0.07, 0, 1) ** 1.5)) * np.exp(-t / 0.03) * np.clip(t / 0.004, 0, 1)
    return soft_ends(sound * force, 0.002, 0.02)


def _smooth(line, seconds):
    n = count(seconds)
    window = np.hanning(n + 2)[1:-1]
    padded = np.pad(line, (n // 2, n - 1 - n // 2), "edge")
    return _convolve(padded, window / window.sum())


def _convolve(line, window):
    n = len(line) + len(window) - 1
    whole = np.fft.irfft(np.fft.rfft(line, n) * np.fft.rfft(window, n), n)
    return whole[len(window) - 1:len(line)]


def _drift(n, random):
    points = random.standard_normal(n // 9600 + 3)
    return np.interp(np.arange(n) / 9600, np.arange(len(points)), points)
