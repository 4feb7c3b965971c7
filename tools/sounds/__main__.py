"""Makes all sounds of the game and its music: python3 tools/sounds

The resulting WAV files are stored in Assets, so a build doesn't need this program.
"""
import array
import functools
import math
import pathlib
import random
import wave

ASSETS = pathlib.Path(__file__).resolve().parents[2] / "Assets"
RATE = 22050  # samples per second


def tone(pitch, seconds, to=None, overtones=(1,), fade=4, wobble=0):
    """A tone that glides from one pitch to another and fades out, faster with a higher `fade`. `overtones` are their
    volumes."""
    phase, samples = 0, []
    for i in range(int(seconds * RATE)):
        share = i / RATE / seconds
        phase += (pitch * ((to or pitch) / pitch) ** share + wobble * math.sin(50 * share)) / RATE
        height = sum(loud * math.sin(math.tau * phase * (n + 1)) for n, loud in enumerate(overtones))
        samples.append(height * math.exp(-fade * share) * min(1, i / 60))
    return samples


def noise(seconds, dull, fade=4, rise=0):
    """Noise, from sharp (`dull` 0) to dull (1). It gets louder during the first part `rise` of its time."""
    level, samples = 0, []
    for i in range(int(seconds * RATE)):
        share = i / RATE / seconds
        level += (random.uniform(-1, 1) - level) * (1 - dull)
        samples.append(level / (1 - dull) ** 0.5 * (share / rise if share < rise else math.exp(-fade * (share - rise))))
    return samples


def mixed(*parts):
    """Mixes sounds. Each part has a sound, its volume, and its start in seconds."""
    samples = [0.0] * max(len(part) + int(start * RATE) for part, _, start in parts)
    for part, loud, start in parts:
        for i, sample in enumerate(part):
            samples[i + int(start * RATE)] += loud * sample
    return samples


def bells(*pitches):
    return mixed(*((tone(pitch, 0.5, overtones=(1, 0.3, 0.2), fade=6), 0.6, 0.07 * i) for i, pitch in enumerate(pitches)))


def surf(seconds):
    """Three waves on a beach, as a loop."""
    each = int(seconds / 3 * RATE)
    samples = [0.0] * (3 * each)
    for i, loud in enumerate((1, 0.7, 0.85)):
        for k, sample in enumerate(noise(seconds / 2, 0.9, fade=5, rise=0.35), i * each):
            samples[k % len(samples)] += loud * sample
    return samples


SKIN = (1, 0.6, 0.4, 0.3, 0.2)  # overtones of a drum: a phone's speaker can't play its lowest frequencies


def beats(pitch, *starts):
    return mixed(*((tone(pitch, 0.22, pitch / 2, SKIN, fade=7), 1, start) for start in starts))


def ticks(*starts):  # the clicks of a wheel against its pointer
    return mixed(*((tone(1500, 0.04, 900, (1, 0.4), fade=6), 1, start) for start in starts))


@functools.cache
def pluck(pitch, seconds):
    """A plucked string. Its higher overtones fade faster."""
    return mixed(*((tone(pitch * n, seconds, fade=3 + n), n ** -1.2, 0) for n in range(1, 13) if pitch * n < 10000))


@functools.cache
def flute(pitch, seconds):
    """A steady tone with a little vibrato after its start."""
    phase, samples = 0, []
    for i in range(int(seconds * RATE)):
        at = i / RATE
        phase += pitch * (1 + 0.004 * min(1, at / 0.4) * math.sin(math.tau * 5 * at)) / RATE
        breath = min(1, at / 0.05, (seconds - at) / 0.12) * (0.8 + 0.2 * math.exp(-3 * at))
        samples.append(breath * sum(loud * math.sin(math.tau * phase * (n + 1)) for n, loud in enumerate((1, 0.3, 0.15, 0.08, 0.05, 0.03, 0.02))))
    return samples


@functools.cache
def horn(pitch, seconds):
    """A brighter tone than the flute's, and loudest at its start."""
    samples = tone(pitch, seconds, overtones=(1, 0.7, 0.5, 0.35, 0.25, 0.18, 0.12, 0.08, 0.05), fade=0.8)
    return [sample * min(1, (seconds - i / RATE) / 0.08) for i, sample in enumerate(samples)]


@functools.cache
def shaker(_, seconds):
    return noise(min(seconds, 0.07), 0.2, fade=5, rise=0.3)


@functools.cache
def drum(pitch, _):
    return mixed((tone(pitch, 0.2, pitch / 2, SKIN, fade=7), 1, 0), (noise(0.05, 0.6, fade=7), 0.4, 0))


NOTES = ["c", "c#", "d", "eb", "e", "f", "f#", "g", "g#", "a", "bb", "b"]


def pitch_of(note):  # for a note such as "c#5"; a4 is 440 Hz
    return 440 * 2 ** ((NOTES.index(note[:-1]) - NOTES.index("a")) / 12 + int(note[-1]) - 4)


def tune(beat, *voices):
    """Music that loops without a gap. A voice consists of its volume, the number of beats for which a note rings, its
    notes, and optionally its instrument. Each note takes one beat, and a dot is a rest. Shorter voices are repeated."""
    voices = [(loud, rings, notes.split(), *(who or [pluck])) for loud, rings, notes, *who in voices]
    longest = max(len(notes) for _, _, notes, _ in voices)
    samples = [0.0] * int(longest * beat * RATE)
    for loud, rings, notes, play in voices:
        for i in range(longest):
            note = notes[i % len(notes)]
            if note == ".":
                continue
            to_next = next(k for k in range(1, len(notes) + 1) if notes[(i + k) % len(notes)] != ".")
            is_blown = play in (flute, horn)  # a wind instrument plays only one note at a time
            sound = play(pitch_of(note), (min(rings, to_next) if is_blown else rings) * beat)
            for k, sample in enumerate(sound, int(i * beat * RATE)):
                samples[k % len(samples)] += loud * sample  # the end of the tune blends into its beginning
    return samples


def broken(octave, chords, pattern):
    """Plays all chords in the same pattern, where 1, 3 and 5 are the notes of the chord. The roots begin at the F below
    the octave. "Am" is A minor."""
    notes = []
    for chord in chords.split():
        root = (NOTES.index(chord.rstrip("m").lower()) + 7) % 12 - 7
        steps = {"1": 0, "3": 3 if chord.endswith("m") else 4, "5": 7}
        for step in pattern.split():
            height = root + steps.get(step, 0)
            notes.append("." if step == "." else f"{NOTES[height % 12]}{octave + height // 12}")
    return " ".join(notes)


SOUNDS = {
    "swing": lambda: noise(0.22, 0.7, fade=5, rise=0.4),
    "hit": lambda: mixed((tone(190, 0.2, 60, SKIN, fade=4), 1, 0), (noise(0.12, 0.5, fade=5), 0.7, 0)),
    "shot": lambda: mixed((tone(900, 0.22, 280, fade=4), 0.5, 0), (noise(0.2, 0.6, fade=5), 0.5, 0)),
    "burst": lambda: mixed((noise(0.6, 0.88, fade=5), 1, 0), (tone(110, 0.5, 38, fade=5), 1, 0)),
    "charge": lambda: tone(220, 0.55, 880, (1, 0.4), fade=1.5, wobble=12),
    "bless": lambda: bells(784, 988, 1175, 1568),
    "horn": lambda: mixed((tone(294, 0.2, overtones=(1, 0.8, 0.6, 0.3), fade=1), 0.4, 0), (tone(440, 0.4, overtones=(1, 0.8, 0.6, 0.3), fade=2), 0.4, 0.18)),
    "fire": lambda: noise(0.6, 0.8, fade=4, rise=0.25),
    "ice": lambda: bells(2093, 2637, 2349, 3136),
    "wind": lambda: noise(0.8, 0.93, fade=3, rise=0.5),
    "thunder": lambda: mixed((noise(0.1, 0.1, fade=5), 0.8, 0), (noise(0.9, 0.95, fade=4), 1.2, 0.05), (tone(70, 0.8, 35, fade=4), 0.8, 0.05)),
    "roar": lambda: mixed((tone(140, 0.6, 90, (1, 0.7, 0.6, 0.5, 0.4), fade=2, wobble=25), 0.5, 0), (noise(0.6, 0.8, fade=3, rise=0.2), 0.5, 0)),
    "drums": lambda: beats(150, 0, 0.12, 0.24, 0.32, 0.4),
    "steel": lambda: mixed((tone(1480, 0.4, overtones=(1, 0, 0.6, 0, 0.4), fade=6), 0.4, 0), (noise(0.06, 0.2, fade=6), 0.5, 0)),
}
LOUD = {"charge": 0.5, "ice": 0.5, "bless": 0.7}  # otherwise they would be louder than the hits


def town():
    """A stroll through the street, a song over the roofs, the stroll for two, and a quiet corner that leads back."""
    rest = ". " * 64  # eight bars
    stroll = (
        "c5 . e5 g5 . e5 c5 . d5 . f5 a5 . f5 d5 . c5 . e5 g5 . c6 b5 . a5 g5 f5 d5 . b4 g4 . "
        "a4 . c5 e5 . c5 a4 . f4 . a4 c5 . d5 c5 . b4 . d5 g5 . f5 e5 d5 {} "
    )
    song = (
        "a5 . . . g5 . f5 . g5 . . . . . d5 . g5 . . . f5 . e5 . e5 . . . . . c5 . "
        "f5 . . . e5 . d5 . d5 . e5 . f5 . a5 . g5 . . . . . . . . . . . . . . . "
    )
    second = (  # a second voice below the melody
        "e4 . . . g4 . . . f4 . . . a4 . . . g4 . . . e4 . . . f4 . . . d4 . . . "
        "c4 . . . e4 . . . f4 . . . a4 . . . g4 . . . b4 . . . c5 . . . . . . . "
    )
    corner = (
        "a4 . c5 . e5 . . . g4 . b4 . e5 . . . f4 . a4 . c5 . d5 . e5 . . . . . . . "
        "f5 . e5 . d5 . . . e5 . c5 . a4 . . . a4 . c5 . f5 . e5 . d5 . . . . g4 a4 b4 "
    )
    walk = "C Dm C G Am F G C "
    roofs = "F G Em Am F Dm G G "
    quiet = "Am Em F C Dm Am F G "
    return tune(
        0.25,
        (0.42, 3, stroll.format("c5 . . e5 d5 . c5 .") + rest[:112] + "b4 . d5 . f5 . d5 . "
         + stroll.format("c5 . e5 . c5 . . .") + corner),
        (0.2, 12, rest + song + rest + rest, flute),
        (0.13, 8, rest + rest + second + rest, flute),
        (0.4, 4, broken(3, walk + roofs + walk, "1 . . . 5 . . .") + " " + broken(3, quiet, "1 . . . . . . .")),
        (0.15, 2, broken(4, walk + roofs + walk, ". . 3 . . . 3 .") + " " + broken(4, quiet, ". . 3 . 5 . 3 .")),
        (0.15, 2, broken(4, walk + roofs + walk, ". . 5 . . . 5 .") + " " + rest),
        (0.035, 1, ". . a4 . . . a4 a4 " * 24 + rest, shaker),
    )


def battle():
    """Marches on, looks up to the banner, and marches on with the horns."""
    rest = ". " * 64
    march = (
        "a4 . a4 c5 . . e5 . d5 . c5 . b4 . g4 . a4 . a4 c5 . . e5 . f5 . e5 . d5 . e5 . "
        "c5 . c5 e5 . . g5 . f5 . e5 . d5 . c5 . b4 . b4 d5 . . f5 . e5 . d5 . c5 . b4 . "
    )
    banner = (
        "e5 . . d5 c5 . g4 . d5 . . c5 b4 . g4 . c5 . . b4 a4 . c5 . b4 . . . e5 . . . "
        "a5 . . g5 f5 . c5 . g5 . . f5 e5 . c5 . f5 . e5 . d5 . f5 . e5 . . . g#4 . b4 . "
    )
    horns = (
        "a3 . . . e4 . . . a4 . . . g4 . . . f4 . . . c4 . . . f4 . . . a4 . . . "
        "g4 . . . e4 . . . c5 . . . g4 . . . d4 . . . g4 . . . e4 . . . g#4 . . . "
    )
    chords = "Am Am F F C C G E "
    every = chords + "C G Am Em F C Dm E " + chords
    return tune(
        0.18,
        (0.3, 2, march + rest + march),
        (0.16, 4, rest + banner + rest, horn),
        (0.09, 4, rest + rest + horns, horn),
        (0.5, 2, broken(3, every, "1 . 1 1 . . 5 .")),
        (0.12, 6, broken(4, every, "3 . . . . . . .")),
        (0.12, 6, broken(4, every, "5 . . . . . . .")),
        (0.3, 1, "a2 . . . a2 . . . a2 . . . a2 . a2 a2 ", drum),
        (0.03, 1, ". . a4 . ", shaker),
    )


def war():
    """The fleet puts to sea with a song, the horns call from ship to ship, and between two storms it is quiet."""
    rest = ". " * 64
    song = (
        "d5 . . a4 d5 . e5 . f5 . e5 . d5 . . . e5 . . c5 e5 . f5 . g5 . f5 . e5 . . . "
        "f5 . . d5 f5 . g5 . a5 . g5 . f5 . d5 . e5 . . f5 e5 . d5 . c#5 . . . a4 . . . "
    )
    call = (
        "a4 . . . c5 . . . g4 . . . e5 . d5 c5 d5 . . . a4 . . . c5 . bb4 . a4 . . . "
        "bb4 . . . d5 . . . c5 . . . a4 . f4 . g4 . a4 . bb4 . g4 . a4 . . . c#5 . e5 . "
    )
    answer = (  # accompanies the melody when it is repeated
        "d4 . . . a4 . . . f4 . . . . . . . e4 . . . g4 . . . c5 . . . . . . . "
        "bb4 . . . f4 . . . g4 . . . d4 . . . a4 . . . . . . . e4 . . . c#5 . . . "
    )
    lull = (
        "d4 . a4 . d5 . . . c4 . g4 . c5 . . . bb3 . f4 . bb4 . . . a3 . e4 . a4 . . . "
        "bb3 . f4 . d5 . . . c4 . g4 . e5 . . . d4 . a4 . f5 . e5 . c#5 . . . . . . . "
    )
    at_sea = "Dm Dm C C Bb Gm A A "
    calls = "F C Dm Am Bb F Gm A "
    quiet = "Dm C Bb Am Bb C Dm A "
    every = at_sea + calls + at_sea
    return tune(
        0.2,
        (0.22, 5, song + rest + song + rest, flute),
        (0.17, 5, rest + call + rest + rest, horn),
        (0.1, 5, rest + rest + answer + rest, horn),
        (0.3, 5, rest + rest + rest + lull),
        (0.45, 3, broken(3, every, "1 . . 5 1 . 5 .") + " " + broken(3, quiet, "1 . . . . . . .")),
        (0.14, 3, broken(4, every, ". . 3 . . 3 . 3") + " " + rest),
        (0.14, 3, broken(4, every, ". . 5 . . 5 . 5") + " " + rest),
        (0.36, 1, "d2 . . d2 . . d2 . d2 . . . a2 . a2 a2 " * 12 + "d2 . . . . . . . . . . . . . . . " * 4, drum),
    )


def missions():
    """Strolls along and whistles, looks over the hills, and rests on the way."""
    rest = ". " * 32  # four bars
    stroll = "e5 . a5 . g#5 e5 f#5 . e5 . c#5 . b4 . . . d5 . f#5 . e5 c#5 d5 . c#5 . b4 . a4 . . . "
    second = "e5 . a5 . b5 a5 g#5 . f#5 . e5 . b4 . . . d5 . f#5 . a5 f#5 e5 . d5 . c#5 b4 a4 . . . "
    hills = (
        "c#5 . . . a4 . . . d5 . . f#5 e5 . d5 . c#5 . . . e5 . . . b4 . . . . . . . "
        "a4 . . c#5 f#5 . . . e5 . d5 . a4 . d5 . b4 . c#5 . d5 . b4 . e5 . . . . . . . "
    )
    quiet = "a4 . . e4 . . a4 . c#5 . . . b4 . . . f#4 . . a4 . . d5 . c#5 . b4 . a4 . . . "
    steps = "a2 . e3 . a2 . e3 . a2 . e3 . b2 . e3 . d3 . a3 . d3 . a3 . e3 . b2 . a2 . e3 . "
    above = ". . c#4 . . . c#4 . . . c#4 . . . b3 . . . d4 . . . d4 . . . b3 . . . c#4 . "
    over = "F#m D A E F#m D E E"
    return tune(
        0.24,
        (0.35, 3, stroll + second + rest + rest + quiet),
        (0.2, 6, rest + rest + hills + rest, flute),
        (0.45, 3, steps + steps + broken(3, over, "1 . 5 . 1 . 5 .") + " " + steps),
        (0.15, 1, above + above + broken(4, over, ". . 3 . . . 3 .") + " " + above),
    )


def tower():
    """Climbs, hears a song from a window, and looks down from high above."""
    rest = ". " * 32
    song = (
        "e5 . . . g5 . . . d5 . . . b4 . . . f5 . . . a5 . . . e5 . . . . . . . "
        "a5 . . g5 f5 . . . e5 . . . c5 . . . d5 . . . f5 . . . e5 . . . g#5 . e5 . "
    )
    heights = ". . . . a5 . . . . . . . c6 . . . . . . . b5 . . . . . . . g#5 . . . "
    down = (
        ". . . . a5 . . . . . . . b5 . . . . . . . c6 . . . . . . . g5 . . . "
        ". . . . f5 . . . . . . . a5 . . . . . . . b5 . . . . . . . g#5 . . . "
    )
    every = "Am F G E " * 2 + "C G Dm Am F C Dm E " + "Am G F C Dm Am E E "
    return tune(
        0.2,
        (0.35, 6, broken(4, every, "1 5 . . . . . 5")),
        (0.35, 6, broken(5, every, ". . 1 3 5 3 1 .")),
        (0.5, 12, broken(3, every, "1 . . . . . . .")),
        (0.2, 8, rest + rest + song + rest + rest, flute),
        (0.3, 8, rest + heights + rest + rest + down),
    )


def boss():
    """Runs in circles until the horns call, and runs on below them."""
    rest = ". " * 32
    circles = "a3 c4 e4 a4 g4 e4 c4 d4 a3 c4 e4 c5 b4 g4 e4 c4 c4 e4 g4 c5 e5 c5 g4 e4 g3 b3 d4 g4 b4 g4 d4 b3 "
    horns = (
        "a4 . . . c4 . . . b4 . . . d4 . . . c5 . . . b4 . a4 . g4 . . . . . . . "
        "f4 . . . a4 . . . c5 . . . a4 . . . b4 . . . g#4 . . . e4 . . . . . . . "
        "a4 . . . . . . . g4 . . . . . . . b4 . . . d5 . . . g#4 . . . e4 . . . "
    )
    calls = "F G Am C Dm F E E F C G E "
    every = "Am Am C G " * 2 + calls
    return tune(
        0.2,
        (0.35, 2, circles * 2 + broken(4, calls, "1 3 5 3 1 3 5 3")),
        (0.2, 8, rest + rest + horns, horn),
        (0.5, 1, broken(3, every, "1 . 1 . 1 . 1 .")),
        (0.3, 1, broken(4, every, ". 1 . 1 . 1 . 1")),
        (0.4, 1, ". . a2 . ", drum),
    )


def after_battle():
    """Lets the victory or the defeat be heard first, then calms down."""
    rest = ". " * 16
    song = (
        "a4 . . . c5 . . . b4 . . . g4 . . . e5 . . . d5 . c5 . c5 . . . . . . . "
        "f5 . . . e5 . d5 . d5 . . . . . . . a5 . . . g5 . f5 . g5 . . . d5 . . . "
        "e5 . . . b4 . . . c5 . . . . . . . a4 . . . d5 . . . b4 . . . f5 . d5 . e5 . . . . . . . "
    )
    calm = "F G C Am Dm G F G Em Am Dm G C C "
    return tune(
        0.25,
        (0.2, 8, rest + song + ". " * 8, flute),
        (0.4, 8, broken(3, "C Am " + calm, "1 . . . 5 . . .")),
        (0.2, 4, rest + broken(4, calm, ". . 3 . 5 . 3 .")),
    )


MUSIC = {
    "Features/Home/music_town_bg_loop": town,
    "Features/Missions/music_missions_bg_loop": missions,
    "Features/BattleView/music_battle_bg_loop": battle,
    "Features/BattleView/music_end_bg_loop": after_battle,
    "audio/music/city/music_endurance_tower_bg_loop": tower,
    "Features/AllianceWars/music_war_bg_loop": war,
    "audio/music/battle/music_battle_zaph_bg_loop": boss,
}


def ended(samples):
    """Fades out the last samples, so that the end doesn't click."""
    return [sample * min(1, (len(samples) - i) / 200) for i, sample in enumerate(samples)]


def save(path, samples, loud=1.0):
    path = ASSETS / f"{path}.wav"
    path.parent.mkdir(parents=True, exist_ok=True)
    loudest = max(map(abs, samples))
    with wave.open(str(path), "wb") as file:
        file.setparams((1, 2, RATE, 0, "NONE", ""))
        file.writeframes(array.array("h", (int(26000 * loud * sample / loudest) for sample in samples)).tobytes())


random.seed(1)  # gives the same files each time
for name, make in SOUNDS.items():
    save(f"audio/battle/{name}", ended(make()), loud=LOUD.get(name, 1))
for name, make in MUSIC.items():
    samples = make()
    mean = (sum(sample * sample for sample in samples) / len(samples)) ** 0.5
    # Equal loudness for all tunes, however loud their drums are.
    save(name, samples, loud=0.16 * max(map(abs, samples)) / mean)
save("Features/Start/tab", tone(700, 0.09, 1050, overtones=(1, 0.2), fade=6))
save("Features/Start/click", tone(420, 0.08, 620, overtones=(1, 0.3), fade=7))
save("Features/Start/reward", tone(880, 0.16, 1320, overtones=(1, 0.3, 0.1), fade=6))
save("Features/Home/door", mixed((tone(230, 0.12, 170, (1, 0.5, 0.2), fade=7), 1, 0), (tone(310, 0.16, 260, (1, 0.5, 0.2), fade=7), 0.9, 0.09)))
save("Features/Home/locked", mixed((tone(160, 0.1, 130, (1, 0.7, 0.5), fade=6), 1, 0), (tone(150, 0.14, 110, (1, 0.7, 0.5), fade=6), 1, 0.11)))
save("Features/BattleView/star", bells(1047, 1568))
save("Features/BattleView/won", mixed((bells(523, 659, 784), 0.8, 0), (bells(1047, 1319, 1568), 1, 0.3), (beats(150, 0, 0.15, 0.3), 0.6, 0)))
save("Features/BattleView/lost", ended(mixed(*((tone(pitch, 0.7, pitch * 0.94, (1, 0.6, 0.4), fade=3), 0.5, 0.28 * i) for i, pitch in enumerate((392, 311, 233))))))
save("Features/Characters/rank_up", bells(523, 659, 784, 1047))
save("Features/Characters/rank_up_max", mixed((bells(523, 659, 784, 1047, 1319, 1568), 1, 0), (bells(1047, 1319, 1568, 2093), 0.8, 0.45)))
save("Features/Gacha/starting", ticks(*(i / 12 for i in range(6))))
save("Features/Gacha/stopping", ticks(*(1.8 * (1 - (1 - i / 12) ** 0.5) for i in range(12))))
save("Features/Gacha/stopping_late", ticks(*(3 * (1 - (1 - i / 18) ** 0.5) for i in range(18))))  # for a jackpot
save("Features/AllianceWars/surf", surf(9))
