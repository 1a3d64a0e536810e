"""The three pieces of music. All grow out of one call of two notes, c up to f: "Hop-pla!" The coins ring it too."""
from score import Piece

THEME = """c5e f5q -e a5e g5e f5q | c5e f5q -e g5e a5e c6q | d6q. c6e a5e f5e g5q | g5q. e5e c5e d5e e5q |
           c5e f5q -e a5e g5e f5q | d5e f5q -e a5e c6e d6q | bb5q. a5e g5q e5q | f5q -e c5e f5h"""
THEME_AGAIN = """c5e f5q -e a5e g5e f5q | c5e f5e a5e c6e d6e c6e a5q | bb5q. d6e c6e bb5e a5q | g5q a5e bb5e c6q -q |
                 c6e a5q -e c6e a5e f5q | d5e f5q -e g5e a5e d6q | c6e bb5e a5e g5e bb5q e5q | f5q -e c5e f5h"""
THEME_CHORDS = "F | F/A | Bb | C | F | Dm | Gm7 C7 | F"

SONG = """d6h. c6e bb5e | c6q. g5e g5h | c6h. g5e a5e | a5q. f5e f5h |
          f5q g5q a5q bb5q | db6q. c6e bb5h | a5h c6h | g5h. -q"""
SONG_CHORDS = "Bb | C | Am7 | Dm | Bb | Bbm | F/C | C7"

# Two bars of bass and of drums are enough to build on: (beat, beats, step of the chord)
STEADY = [(0, 0.9, 0), (1.5, 0.45, 0), (2, 0.9, 5), (3.5, 0.4, 0)]
HOPPING = [(0, 0.5, 0), (1, 0.3, 8), (1.5, 0.45, 0), (2, 0.5, 5), (3, 0.3, 8), (3.5, 0.4, 5)]
LONG = [(0, 1.8, 0), (2, 1.6, 5)]


def game():
    """The run: a skipping street tune. Verse, verse, song, marimba, a quiet place to rest the ear, and home again."""
    piece = Piece("Game", 68, swing=0.05)

    def groove(bars, force=0.7, claps=True):
        piece.beat(bars, force, kick="7... ..4. 7... ....", shaker="3.52 3.52 3.52 3.53",
                   **({"clap": ".... 6... .... 6..."} if claps else {}))

    def fill(bar, force=0.7):
        piece.beat([bar], force, drum_high="........ 6.5.....", drum_mid="........ ....6.5.", drum_low="........ .......7")

    # The ukulele opens, the street joins in.
    changes = piece.harmony(0, "F | Bb | F | C")
    piece.strum(changes, "D.xUD.xU", 0.6)
    piece.tune("marimba", 0, "-w | -h -e c5e f5q | -w | -h c5e e5e g5q", force=0.6)
    piece.walk(changes[2:], STEADY, 0.6)
    piece.beat(range(0, 4), 0.55, shaker="3.52 3.52 3.52 3.53", woodblock_tick="..4. .... ..3. ....")
    piece.beat(range(2, 4), 0.6, kick="7... .... 7... ....")
    fill(3, 0.6)

    # Verse, twice: first alone, then with the marimba dancing around it.
    changes = piece.harmony(4, THEME_CHORDS)
    piece.whistle("whistle", 4, THEME, 0.7)
    piece.strum(changes, "D.DU.UDU", 0.55)
    piece.walk(changes, STEADY)
    groove(range(4, 12), 0.65)
    fill(11)

    changes = piece.harmony(12, THEME_CHORDS)
    piece.whistle("whistle", 12, THEME_AGAIN, 0.75)
    piece.pluck(changes, "02132.31", 0.5, "marimba", "marimba")
    piece.strum(changes, "D.xU.UxU", 0.5)
    piece.walk(changes, HOPPING)
    groove(range(12, 20))
    piece.beat(range(12, 20), 0.5, woodblock_tick="..4. ..3. .... ..43", woodblock_tock=".... .... ..4. ....")
    fill(19)

    # The song: long notes over voices.
    changes = piece.harmony(20, SONG_CHORDS)
    piece.tune("clarinet", 20, SONG, "clarinet", 0.7, shift=-12)
    piece.whistle("whistle", 20, "-w | -h c6e d6e e6q | -w | -h a5e c6e d6q | -w | -w | -h c6e d6e f6q | e6h -h", 0.5)
    piece.voices(changes, 0.5)
    piece.strum(changes, "D..U.U.U", 0.5)
    piece.walk(changes, LONG)
    piece.beat(range(20, 28), 0.6, kick="7... .... ..5. ....", shaker="3.5. 3.5. 3.5. 3.53", snap=".... 6... .... 6...")
    fill(27)

    # The marimba has its say.
    changes = piece.harmony(28, THEME_CHORDS)
    piece.tune("solo", 28, """f5e a5e c6e a5e f5e c5e f5q | g5s a5s g5s f5s c5e d5e f5q a5q |
        bb5e d6e f6e d6e bb5e f5e bb5q | c6s d6s c6s bb5s g5e a5e c6h | a5e c6e f6e c6e a5e f5e a5q |
        d6e c6e a5e f5e d5e f5e a5q | bb5s a5s g5s f5s d5e g5e e5e g5e bb5q | a5e f5e c5e f5q. -q""", force=0.75)
    piece.strum(changes, "D.xU.UxU", 0.55)
    piece.walk(changes, HOPPING)
    groove(range(28, 36), claps=False)
    piece.beat(range(28, 36), 0.6, snap=".... 6... .... 6.3.", drum_high="...3 .... ..4. ....", drum_mid=".... ..4. .... ...3")

    # A cloud passes: the drums rest, drops fall, and it clears up over four bars.
    changes = piece.harmony(36, "Dm | Am | Bb | F | Dm | Am | Gm7 | C7")
    piece.whistle("whistle", 36, """d5h a5h | g5q. f5e e5h | f5h bb5h | a5h. -q |
        d6h a5h | c6q. bb5e a5h | bb5h g5q a5q | bb5h g5h""", 0.55)
    piece.pluck(changes, "01230123", 0.45, "celesta", "celesta", shift=12)
    piece.voices(changes, 0.6)
    piece.walk(changes, [(0, 3.6, 0)], 0.6)
    piece.beat(range(36, 40), 0.5, shaker="3... 2... 3... 2...")
    piece.beat(range(40, 44), 0.5, kick="6... .... .... ....", shaker="3.4. 3.4. 3.4. 3.4.", snap=".... .... 5... ....")
    for beat, drop in ((1.5, 82), (6.25, 77), (11, 84), (14.75, 79), (18.5, 77), (25.5, 82), (27, 84), (30.5, 89)):
        piece.strike("drop", 4 * 36 + beat, "drop", drop, 0.6)

    changes = piece.harmony(44, "C | C | C7 | C7")
    piece.tune("marimba", 44, "c5e e5q -e c5e e5q -e | c5e g5q -e c5e g5q -e | e5e bb5q -e e5e bb5q -e | "
                              "c6e c6e bb5e g5e e5e c5e -q", force=0.7)
    piece.strum(changes, "DxDxDxDU", 0.5)
    piece.walk(changes, [(0, 0.4, 0), (1, 0.4, 0), (2, 0.4, 0), (3, 0.4, 0)], 0.65)
    piece.beat([44, 45], 0.55, kick="7... 7... 7... 7...", shaker="3.5. 3.5. 3.5. 3.5.")
    piece.beat([46, 47], 0.65, kick="7... 7... 7... ....", shaker="3535 3535 3535 3.3.", clap="4... 5... 6... ....")
    fill(47, 0.8)

    # Everybody: the song whistled in two voices, then the verse once more.
    changes = piece.harmony(48, SONG_CHORDS)
    piece.whistle("whistle", 48, SONG, 0.75)
    piece.whistle("second whistle", 48, SONG, 0.6, second=True)
    piece.pluck(changes, "02132.31", 0.5, "marimba", "marimba")
    piece.voices(changes, 0.5)
    piece.strum(changes, "D.DU.UDU", 0.55)
    piece.walk(changes, HOPPING)
    groove(range(48, 56), 0.75)
    fill(55)

    changes = piece.harmony(56, THEME_CHORDS)
    piece.whistle("whistle", 56, THEME, 0.8)
    piece.tune("clarinet", 56, "a4h c5h | c5h a4h | bb4h d5h | c5h bb4h | a4h c5h | a4h f4h | bb4h c5h | a4q -e c5e a4h",
               "clarinet", 0.5)
    piece.tune("glockenspiel", 56, "-w | -h -q c6q | -w | -h -e g6e c6q | -w | -h -q a6q | -w | -h -e c6e f6q",
               "glockenspiel", 0.5)
    piece.strum(changes, "D.DU.UDU", 0.6)
    piece.walk(changes, HOPPING)
    groove(range(56, 64), 0.8)
    piece.beat(range(56, 64), 0.5, woodblock_tick="..4. ..3. .... ..43")

    # The street goes on, round the next corner.
    changes = piece.harmony(64, "F | Dm | Bb | C7")
    piece.strum(changes, "D.xU.UxU", 0.55)
    piece.tune("marimba", 64, "-h -e c5e f5q | -h -e c5e a5q | -h -e d5e bb5q | g5e e5e c5e bb4e g4q -q", force=0.6)
    piece.walk(changes, STEADY, 0.65)
    groove(range(64, 67), 0.6, claps=False)
    piece.beat([67], 0.55, kick="7... .... 7... ....", shaker="3.52 3.52 3.52 3...")

    return piece.mix({
        "whistle": (-5, 0.05, 0.35), "second whistle": (-10, -0.3, 0.4), "clarinet": (-7, -0.2, 0.3),
        "solo": (-4, 0.1, 0.25), "marimba": (-9, 0.35, 0.25), "celesta": (-10, -0.35, 0.4),
        "glockenspiel": (-13, -0.4, 0.4), "ukulele": (-8, -0.25, 0.15), "bass": (-8, 0, 0.03),
        "choir left": (-15, -0.8, 0.4), "choir right": (-15, 0.8, 0.4), "kick": (-12, 0, 0.03), "drum": (-12, 0.3, 0.2),
        "clap": (-13, 0.1, 0.25), "snap": (-15, -0.15, 0.25), "shaker": (-19, 0.45, 0.08), "woodblock": (-17, -0.5, 0.25),
        "drop": (-12, 0.3, 0.6)}, -23)


def menu():
    """The square in the morning: the same call in no hurry."""
    piece = Piece("Menu", 52, swing=0.08)
    verse = "F | Am | Bb | F | Gm7 | C7 | F | C"
    tune = """c5q f5h a5q | g5q e5h. | d5q f5h bb5q | a5h. g5e f5e |
              g5q. a5e bb5q d6q | c6q. bb5e g5h | a5q. g5e f5h | g5h -h"""
    last = """c5q f5h a5q | g5q e5h. | d5q f5h bb5q | a5h. g5e f5e |
              g5q. a5e bb5q d6q | c6q. bb5e g5q e5q | f5h. c5q | f5h -h"""
    dream = """f5h a5h | bb5q. a5e g5h | e5h g5h | a5q. g5e f5h |
               d5q f5q a5q d6q | c6h bb5h | db6h. bb5q | c6h g5h"""

    changes = piece.harmony(0, "Fmaj7 | Bbmaj7 | Fmaj7 | Csus")
    piece.pluck(changes, "0.2132.1", 0.5)
    piece.tune("celesta", 0, "-w | -h c6q f6q | -w | -h c6q g6q", "celesta", 0.45)
    piece.walk(changes[2:], [(0, 3.4, 0)], 0.5)

    changes = piece.harmony(4, verse)
    piece.tune("clarinet", 4, tune, "clarinet", 0.55)
    piece.pluck(changes, "0.2132.1", 0.5)
    piece.walk(changes, LONG, 0.55)
    piece.beat(range(4, 12), 0.45, shaker="3... 4... 3... 4...", snap=".... .... 5... ....")

    changes = piece.harmony(12, verse[:-1] + "F")
    piece.whistle("whistle", 12, last, 0.55)
    piece.pluck(changes, "0.2132.1", 0.5)
    piece.pluck(changes, "3..1..2.", 0.4, "marimba", "marimba")
    piece.walk(changes, LONG, 0.6)
    piece.beat(range(12, 20), 0.5, kick="5... .... ..3. ....", shaker="3.2. 4.2. 3.2. 4.2.", snap=".... .... 5... ....")

    changes = piece.harmony(20, "Dm7 | Gm7 | C7 | F | Bbmaj7 | Gm7 | Bbm | C7")
    piece.tune("celesta", 20, dream, "celesta", 0.55)
    piece.tune("clarinet", 20, "f4h c5h | bb4h d5h | c5h bb4h | a4h c5h | d5h f5h | d5h f5h | f5h db5h | e5h -h",
               "clarinet", 0.4)
    piece.voices(changes, 0.5)
    piece.pluck(changes, "0.1.2.3.", 0.45)
    piece.walk(changes, LONG, 0.55)
    piece.beat(range(20, 28), 0.45, kick="5... .... .... ....", shaker="3... 4... 3... 4...")
    for beat, drop in ((3.5, 77), (10, 84), (15.5, 79), (22.5, 82), (27, 77), (30.5, 84)):
        piece.strike("drop", 80 + beat, "drop", drop, 0.5)

    # Only the ukulele and a few answers, so that the tune can come back fresh.
    changes = piece.harmony(28, "F | Dm7 | Bbmaj7 | Csus C | F | Dm7 | Gm7 | C7")
    piece.strum(changes, "D..UD.xU", 0.5)
    piece.tune("marimba", 28, "-w | -e c5e f5q a5q -q | -w | -e c5e f5q e5q -q | -w | -e f5e a5q c6q -q | -w | "
                              "-e g5e bb5q e5q c5q", force=0.55)
    piece.walk(changes, STEADY, 0.55)
    piece.beat(range(28, 36), 0.5, kick="5... .... ..4. ....", shaker="3.4. 3.4. 3.4. 3.4.", snap=".... 4... .... 4...")

    changes = piece.harmony(36, verse[:-1] + "F")
    piece.whistle("whistle", 36, last, 0.6)
    piece.whistle("second whistle", 36, last, 0.45, second=True)
    piece.strum(changes, "D..U.U.U", 0.45)
    piece.pluck(changes, "3..1..2.", 0.4, "marimba", "marimba")
    piece.voices(changes, 0.45)
    piece.walk(changes, STEADY, 0.6)
    piece.beat(range(36, 44), 0.5, kick="5... .... ..4. ....", shaker="3.2. 4.2. 3.2. 4.2.", snap=".... 4... .... 4...")

    changes = piece.harmony(44, "Bbmaj7 | F/A | Gm7 | F | Bbmaj7 | F/A | Gm7 | C7")
    piece.tune("celesta", 44, "d6h f6h | c6h. -q | bb5h d6h | a5h. -q | d6h f6h | c6q a5q f5h | g5h bb5h | c6h -h",
               "celesta", 0.5)
    piece.pluck(changes, "0.2132.1", 0.45)
    piece.voices(changes, 0.5)
    piece.walk(changes, [(0, 3.4, 0)], 0.5)
    piece.beat(range(44, 50), 0.4, shaker="3... 4... 3... 4...")

    return piece.mix({
        "whistle": (-5, 0.1, 0.5), "second whistle": (-11, -0.3, 0.5), "clarinet": (-6, -0.15, 0.4),
        "celesta": (-7, 0.25, 0.5), "marimba": (-11, 0.4, 0.35), "ukulele": (-6, -0.2, 0.25), "bass": (-9, 0, 0.05),
        "choir left": (-14, -0.8, 0.5), "choir right": (-14, 0.8, 0.5), "kick": (-15, 0, 0.05), "snap": (-18, -0.2, 0.35),
        "shaker": (-21, 0.45, 0.1), "drop": (-13, 0.35, 0.7)}, -23.5, echo=1.2)


def win():
    """Hop-pla, hop-pla, hooray: six bars and a bow."""
    piece = Piece("Win", 9, loops=False, swing=0.04)
    changes = piece.harmony(0, "F | Bb | F C | Bb C7 | F/C C7 | F | F")
    tune = """c5e f5q -e c5e f5q -e | f5e bb5q -e f5e bb5q -e | a5e c6e f6q e6e c6e g5q | f6q. d6e c6e d6e e6q |
              c6e a5e f5e a5e g5e e5e c5e e5e | f5q -e c6e f6q -q | -w"""
    piece.whistle("whistle", 0, tune, 0.8)
    piece.whistle("second whistle", 0, tune, 0.6, second=True)
    piece.tune("marimba", 0, tune, force=0.8)
    piece.tune("glockenspiel", 0, """-h -e c6e f6q | -h -e f6e bb6q | -w | -w | -w | -q -e c7e f7q -q | -q c6e f6e a6e c7e f7q""",
               "glockenspiel", 0.55)
    piece.strum(changes[:-2], "D.DU.UDU", 0.7)
    piece.strum(changes[-2:-1], "D..DD...", 0.75)
    piece.strum(changes[-1:], "D.......", 0.5)
    piece.voices(changes[-2:], 0.6)
    piece.walk(changes[:-2], HOPPING, 0.8)
    piece.walk(changes[-2:-1], [(0, 0.6, 0), (1.5, 0.4, 5), (2, 1.5, 0)], 0.85)
    piece.beat(range(0, 5), 0.8, kick="7... ..4. 7... ..4.", clap=".... 6... .... 6...", shaker="3535 3535 3535 3535")
    piece.beat([1, 3], 0.7, drum_high="........ 6.5.....", drum_mid="........ ....6.5.")
    piece.beat([4], 0.8, drum_low="........ ....6666", drum_high="........ 6666....")
    piece.beat([5], 0.9, kick="7... ..6. 7... ....", clap="7... ..6. 7... ....", drum_low="7... ..7. 7... ....")
    return piece.mix({
        "whistle": (-6, 0.05, 0.35), "second whistle": (-10, -0.3, 0.4), "marimba": (-7, 0.3, 0.25),
        "glockenspiel": (-11, -0.35, 0.4), "ukulele": (-8, -0.25, 0.2), "bass": (-8, 0, 0.03),
        "choir left": (-13, -0.8, 0.4), "choir right": (-13, 0.8, 0.4), "kick": (-11, 0, 0.03), "drum": (-10, 0.3, 0.2),
        "clap": (-11, 0.1, 0.25), "shaker": (-20, 0.45, 0.08)}, -19)
