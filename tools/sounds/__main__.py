"""Makes the sounds of the game and its music anew, but for the music of bosses: python3 tools/sounds

The game reads the WAV files, which are kept in Assets: nobody needs this to build.
"""
import array
import math
import pathlib
import random
import wave

ASSETS = pathlib.Path(__file__).resolve().parents[2] / "Assets"
RATE = 22050  # samples a second


def tone(pitch, seconds, to=None, overtones=(1,), fade=4, wobble=0):
    """Glides from one pitch to another and fades away, the sooner the higher `fade` is. `overtones`: how loud each is."""
    phase, samples = 0, []
    for i in range(int(seconds * RATE)):
        share = i / RATE / seconds
        phase += (pitch * ((to or pitch) / pitch) ** share + wobble * math.sin(50 * share)) / RATE
        height = sum(loud * math.sin(math.tau * phase * (n + 1)) for n, loud in enumerate(overtones))
        samples.append(height * math.exp(-fade * share) * min(1, i / 60))
    return samples


def noise(seconds, dull, fade=4, rise=0):
    """A rush of air, from 0, sharp, to 1, dull. It grows for a `rise` part of its time."""
    level, samples = 0, []
    for i in range(int(seconds * RATE)):
        share = i / RATE / seconds
        level += (random.uniform(-1, 1) - level) * (1 - dull)
        samples.append(level / (1 - dull) ** 0.5 * (share / rise if share < rise else math.exp(-fade * (share - rise))))
    return samples


def mixed(*parts):
    """Each with its loudness and its beginning in seconds."""
    samples = [0.0] * max(len(part) + int(start * RATE) for part, _, start in parts)
    for part, loud, start in parts:
        for i, sample in enumerate(part):
            samples[i + int(start * RATE)] += loud * sample
    return samples


def bells(*pitches):
    return mixed(*((tone(pitch, 0.5, overtones=(1, 0.3, 0.2), fade=6), 0.6, 0.07 * i) for i, pitch in enumerate(pitches)))


def beats(pitch, *starts):
    return mixed(*((tone(pitch, 0.22, pitch / 2, fade=7), 1, start) for start in starts))


def ticks(*starts):  # of a wheel against its pointer
    return mixed(*((tone(1500, 0.04, 900, (1, 0.4), fade=6), 1, start) for start in starts))


def tune(beat, *voices):
    """Music that begins anew without a gap. A voice: how loud it is, how many beats a note rings, and its notes, a beat
    each, in half tones above a'; a dot is a rest."""
    longest = max(len(notes.split()) for _, _, notes in voices)
    samples = [0.0] * int(longest * beat * RATE)
    for loud, rings, notes in voices:
        for i, note in enumerate(notes.split()):
            if note == ".":
                continue
            sound = tone(440 * 2 ** (int(note) / 12), rings * beat, overtones=(1, 0.35, 0.12), fade=4)
            for k, sample in enumerate(sound, int(i * beat * RATE)):
                samples[k % len(samples)] += loud * sample  # the last notes ring into the first
    return samples


SOUNDS = {
    "swing": lambda: noise(0.22, 0.7, fade=5, rise=0.4),
    "hit": lambda: mixed((tone(190, 0.2, 60, fade=6), 1, 0), (noise(0.12, 0.5, fade=7), 0.7, 0)),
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

MUSIC = {
    "Features/Home/music_town_bg_loop": lambda: tune(
        0.22,
        (0.5, 3, "3 . 7 10 . 7 3 . 5 . 8 12 . 8 5 . 3 . 7 10 . 15 14 . 12 10 8 5 . 2 3 ."),
        (0.4, 4, "-21 . . . -14 . . . -16 . . . -9 . . . -21 . . . -14 . . . -16 . . . -14 . . ."),
        (0.2, 2, ". . -9 . . . -5 . . . -4 . . . 0 . . . -9 . . . -5 . . . -4 . . . -2 ."),
    ),
    "Features/Missions/music_missions_bg_loop": lambda: tune(  # strolls along, and whistles
        0.24,
        (0.35, 3, "7 . 12 . 11 7 9 . 7 . 4 . 2 . . . 5 . 9 . 7 4 5 . 4 . 2 . 0 . . ."),
        (0.45, 3, "-24 . -17 . -24 . -17 . -24 . -17 . -22 . -17 . -19 . -12 . -19 . -12 . -17 . -22 . -24 . -17 ."),
        (0.15, 1, ". . -8 . . . -8 . . . -8 . . . -10 . . . -7 . . . -7 . . . -10 . . . -8 ."),
    ),
    "Features/BattleView/music_battle_bg_loop": lambda: tune(  # marches on
        0.18,
        (0.3, 2, "0 . 0 3 . . 7 . 5 . 3 . 2 . -2 . 0 . 0 3 . . 7 . 8 . 7 . 5 . 7 . 3 . 3 7 . . 10 . 8 . 7 . 5 . 3 . 2 . 2 5 . . 8 . 7 . 5 . 3 . 2 ."),
        (0.5, 2, "-24 . -24 -24 . . -17 . -24 . -24 -24 . . -17 . -28 . -28 -28 . . -21 . -28 . -28 -28 . . -21 . -21 . -21 -21 . . -14 . -21 . -21 -21 . . -14 . -26 . -26 -26 . . -19 . -29 . -29 -29 . . -17 ."),
        (0.15, 6, "-12 . . . . . . . -9 . . . . . . . -16 . . . . . . . -12 . . . . . . . -9 . . . . . . . -5 . . . . . . . -14 . . . . . . . -10 . . . . . . ."),
    ),
    "audio/music/city/music_endurance_tower_bg_loop": lambda: tune(  # climbs, and looks down from ever higher
        0.2,
        (0.35, 6, "-12 -5 0 3 7 3 0 -5 -16 -9 -4 0 3 0 -4 -9 -14 -7 -2 2 5 2 -2 -7 -17 -10 -5 -1 2 5 7 11"),
        (0.5, 12, "-24 . . . . . . . -28 . . . . . . . -26 . . . . . . . -29 . . . . . . ."),
        (0.3, 8, ". . . . 12 . . . . . . . 15 . . . . . . . 14 . . . . . . . 11 . . ."),
    ),
}


def save(path, samples, rate=RATE):
    path = ASSETS / f"{path}.wav"
    path.parent.mkdir(parents=True, exist_ok=True)
    loudest = max(map(abs, samples))
    with wave.open(str(path), "wb") as file:
        file.setparams((1, 2, rate, 0, "NONE", ""))
        file.writeframes(array.array("h", (int(26000 * sample / loudest) for sample in samples)).tobytes())


random.seed(1)  # the same files each time
for name, make in SOUNDS.items():
    save(f"audio/battle/{name}", make())
for name, make in MUSIC.items():
    save(name, make()[::2], RATE // 2)  # has no high notes
save("Features/Start/tab", tone(700, 0.09, 1050, overtones=(1, 0.2), fade=6))
save("Features/Start/click", tone(420, 0.08, 620, overtones=(1, 0.3), fade=7))
save("Features/Start/reward", tone(880, 0.16, 1320, overtones=(1, 0.3, 0.1), fade=6))
save("Features/Home/door", mixed((tone(230, 0.12, 170, (1, 0.5, 0.2), fade=7), 1, 0), (tone(310, 0.16, 260, (1, 0.5, 0.2), fade=7), 0.9, 0.09)))
save("Features/Home/locked", mixed((tone(160, 0.1, 130, (1, 0.7, 0.5), fade=6), 1, 0), (tone(150, 0.14, 110, (1, 0.7, 0.5), fade=6), 1, 0.11)))
save("Features/BattleView/star", bells(1047, 1568))
save("Features/BattleView/won", mixed((bells(523, 659, 784), 0.8, 0), (bells(1047, 1319, 1568), 1, 0.3), (beats(150, 0, 0.15, 0.3), 0.6, 0)))
save("Features/BattleView/lost", mixed(*((tone(pitch, 0.7, pitch * 0.94, (1, 0.6, 0.4), fade=3), 0.5, 0.28 * i) for i, pitch in enumerate((392, 311, 233)))))
save("Features/Characters/rank_up", bells(523, 659, 784, 1047))
save("Features/Characters/rank_up_max", mixed((bells(523, 659, 784, 1047, 1319, 1568), 1, 0), (bells(1047, 1319, 1568, 2093), 0.8, 0.45)))
save("Features/Gacha/starting", ticks(*(i / 12 for i in range(6))))
save("Features/Gacha/stopping", ticks(*(1.8 * (1 - (1 - i / 12) ** 0.5) for i in range(12))))
