"""What all sounds share: notes, instruments, the reverb of a room, loudness, and writing files."""
import ctypes
import subprocess
from pathlib import Path

import numpy as np
from scipy.ndimage import minimum_filter1d
from scipy.signal import butter, fftconvolve, lfilter, sosfilt

RATE = 48000
SOUNDFONT = "/usr/share/sounds/sf3/MuseScore_General.sf3"
OUT = Path(__file__).parents[2] / "content/sounds"

# Tip, tap, tip ... mi-aow: three paws and the call of a cat (a falling third).
MOTIF = "C5 A4 C5 F5.. D5."

# name: bank, program, gain dB, low cut Hz, high cut Hz, pan -1..1, part sent to the room
INSTRUMENTS = {
    "piano":    (8, 0, 4, 90, 3600, -.10, .16),       # without high frequencies it sounds like a felt piano
    "clarinet": (0, 71, -2, 140, 1200, .18, .24),
    "flute":    (0, 73, -4, 200, 4200, .12, .30),
    "pizz":     (0, 45, 4, 110, 5000, -.30, .22),
    "glock":    (0, 9, -7, 400, 7500, .34, .30),
    "celesta":  (0, 8, 0, 200, 6500, .25, .30),
    "musicbox": (0, 10, 0, 200, 9000, .05, .32),
    "kalimba":  (0, 108, 0, 120, 3600, -.05, .14),
    "marimba":  (0, 12, 2, 90, 5000, -.20, .16),
    "vibes":    (0, 11, 0, 120, 5000, .20, .26),
    "ukulele":  (8, 24, 0, 150, 4500, .36, .14),
    "harp":     (0, 46, 2, 70, 5500, -.28, .30),
    "strings":  (0, 49, -3, 120, 3200, 0, .40),
    "oohs":     (0, 53, -6, 160, 2800, 0, .45),
    "bass":     (0, 32, 2, 45, 2400, 0, .05),
    "brushes":  (128, 40, 0, 60, 10000, .08, .12),
}
NAMES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def pitch(name):
    """'Bb4' -> 70, middle C is C4 = 60."""
    return NAMES[name[0]] + {"b": -1, "#": 1}.get(name[1], 0) + 12 * int(name[-1]) + 12


def hertz(name):
    return 440 * 2 ** (((pitch(name) if isinstance(name, str) else name) - 69) / 12)


def seconds(length):
    return np.arange(int(length * RATE)) / RATE


# ---- the band: a sampler that plays lists of (start s, length s, pitch, velocity) -------------------------------

class Band:
    def __init__(self):
        lib = self.lib = ctypes.CDLL("libfluidsynth.so.3")
        pointer, number, text = ctypes.c_void_p, ctypes.c_double, ctypes.c_char_p
        lib.new_fluid_settings.restype = lib.new_fluid_synth.restype = pointer
        lib.fluid_settings_setnum.argtypes = [pointer, text, number]
        lib.fluid_settings_setint.argtypes = [pointer, text, ctypes.c_int]
        lib.new_fluid_synth.argtypes = [pointer]
        lib.fluid_synth_sfload.argtypes = [pointer, text, ctypes.c_int]
        settings = lib.new_fluid_settings()
        lib.fluid_settings_setnum(settings, b"synth.sample-rate", float(RATE))
        lib.fluid_settings_setnum(settings, b"synth.gain", 0.8)
        for effect in (b"synth.reverb.active", b"synth.chorus.active"):
            lib.fluid_settings_setint(settings, effect, 0)        # room() adds the reverb
        self.synth = pointer(lib.new_fluid_synth(settings))
        self.font = lib.fluid_synth_sfload(self.synth, SOUNDFONT.encode(), 1)
        if self.font < 0:
            raise SystemExit(f"There is no {SOUNDFONT}: install the package musescore-general-soundfont.")

    def play(self, name, notes, swell=False, tail=2.5):
        """Dry stereo sound of one instrument. With swell, each note grows and fades like breath."""
        bank, program, gain, low, high, *_ = INSTRUMENTS[name]
        lib, synth = self.lib, self.synth
        lib.fluid_synth_system_reset(synth)
        channel = 9 if bank == 128 else 0
        lib.fluid_synth_program_select(synth, channel, self.font, bank, program)
        events = []
        for start, length, key, velocity in notes:
            start = max(start, 0)
            events.append((start, 1, lib.fluid_synth_noteon, (channel, int(key), int(np.clip(velocity, 1, 127)))))
            events.append((start + length, 0, lib.fluid_synth_noteoff, (channel, int(key))))
            if swell:
                for part in np.linspace(0, 1, 12):
                    level = 74 + 46 * np.sin(np.pi * min(part * 1.25 + .12, 1) ** .8)
                    events.append((start + part * length, 2, lib.fluid_synth_cc, (channel, 11, int(level))))
        events.sort(key=lambda event: event[:2])
        blocks, now = [], 0
        for when, _, call, values in events + [(events[-1][0] + tail, 0, None, ())]:
            count = int(when * RATE) - now
            if count > 0:
                block = np.zeros((2, count), np.float32)
                left, right = (ctypes.c_void_p(side.ctypes.data) for side in block)
                lib.fluid_synth_write_float(synth, count, left, 0, 1, right, 0, 1)
                blocks.append(block)
                now += count
            if call:
                call(synth, *values)
        return fade(band(np.concatenate(blocks, 1).T.astype(float), low, high), .001, .3) * db(gain)


_band = None


def play(name, notes, wet=None, **options):
    """One instrument at its position in the room."""
    global _band
    _band = _band or Band()
    *_, pan, send = INSTRUMENTS[name]
    sound = _band.play(name, notes, **options)
    return room(.35 * sound + .65 * stereo(sound.mean(1), pan), send if wet is None else wet)


# ---- tools ------------------------------------------------------------------------------------------------------

def db(value):
    return 10 ** (value / 20)


def band(sound, low=None, high=None, order=2):
    """Keeps what lies between two frequencies; gentle slopes."""
    if low:
        sound = sosfilt(butter(order, low, "high", fs=RATE, output="sos"), sound, axis=0)
    if high:
        sound = sosfilt(butter(order, high, "low", fs=RATE, output="sos"), sound, axis=0)
    return sound


def noise(length, low, high, seed=0, order=2):
    """Filtered noise with a level of about 1 whatever its width."""
    sound = band(np.random.default_rng(seed).standard_normal(int(length * RATE) + 4000), low, high, order)[4000:]
    return sound / (np.abs(sound).std() * 3 + 1e-9)


def fade(sound, attack=.004, release=.03):
    """Starts and ends in silence, without a click."""
    sound = sound.copy()
    for count, part, back in ((int(attack * RATE), sound, 1), (int(release * RATE), sound[::-1], -1)):
        count = min(count, len(part))
        ramp = .5 - .5 * np.cos(np.pi * np.arange(count) / max(count, 1))
        part[:count] = (part[:count].T * ramp).T
    return sound


def puff(length, low, high, seed=0, peak=.4):
    """Air that comes and goes."""
    part = seconds(length) / length
    shape = np.where(part < peak, np.sin(np.pi / 2 * part / peak), np.cos(np.pi / 2 * (part - peak) / (1 - peak))) ** 2
    return noise(length, low, high, seed) * shape


def stereo(sound, pan=0.):
    if sound.ndim == 2:
        return sound
    return np.stack([sound * np.cos((pan + 1) * np.pi / 4), sound * np.sin((pan + 1) * np.pi / 4)], 1) * 2 ** .5


def mix(*layers):
    """Adds (sound, start s, gain dB) layers; every layer may be mono or stereo."""
    layers = [(stereo(sound), int(start * RATE), db(gain)) for sound, start, gain in layers]
    out = np.zeros((max(len(sound) + start for sound, start, _ in layers), 2))
    for sound, start, gain in layers:
        out[start:start + len(sound)] += sound * gain
    return out


def _walls(length, seed):
    """Impulse response of a room: low notes ring longer than high ones, as between wood and plaster."""
    time = seconds(length)
    sides = []
    for side in (0, 1):
        rng = np.random.default_rng(seed + side)
        sides.append(sum(band(rng.standard_normal(len(time)), low, high) * np.exp(-6.9 * time / (length * part))
                         for low, high, part in ((150, 700, .9), (700, 2500, .7), (2500, 7000, .4))))
    walls = np.stack(sides, 1) * (1 - np.exp(-time / .012))[:, None]
    return walls / np.sqrt((walls ** 2).sum(0))


ROOMS = {"parlour": _walls(1.1, 1), "dream": _walls(3.2, 5)}


def room(sound, wet=.2, kind="parlour"):
    sound = stereo(sound)
    if not wet:
        return sound
    walls = ROOMS[kind]
    late = np.stack([fftconvolve(sound[:, side], walls[:, side]) for side in (0, 1)], 1)
    late[:len(sound)] = late[:len(sound)] * wet + sound
    late[len(sound):] *= wet
    return late


# ---- levels -----------------------------------------------------------------------------------------------------

def loudness(sound, window=.4):
    """(integrated LUFS, loudest window) after ITU-R BS.1770; a short sound is judged by its loudest window."""
    sound = stereo(sound)
    heard = lfilter([1.5351248596, -2.6916961894, 1.1983928109], [1, -1.6906592932, .7324807742], sound, axis=0)
    heard = lfilter([1, -2, 1], [1, -1.9900474548, .9900722504], heard, axis=0)
    count, step = int(window * RATE), int(window * RATE / 4)
    heard = np.concatenate([heard, np.zeros((count, 2))])
    total = np.concatenate([[0], np.cumsum((heard ** 2).sum(1))])
    power = (total[count::step] - total[:-count:step]) / count + 1e-12
    lufs = lambda values: -.691 + 10 * np.log10(values.mean())
    gated = power[power > db(-70) ** 2] if power.max() > db(-70) ** 2 else power
    gated = gated[10 * np.log10(gated) > 10 * np.log10(gated.mean()) - 10]
    return lufs(gated), lufs(power.max())


def limit(sound, ceiling=-2., loop=False):
    """Holds peaks under the ceiling with a gain that moves slowly enough to stay unheard."""
    top, reach = db(ceiling), int(.008 * RATE)
    around = np.pad(np.abs(sound).max(1), 2 * reach, "wrap" if loop else "constant")
    need = np.minimum(1, top / np.maximum(around, 1e-9))
    window = np.hanning(2 * reach + 1)
    need = np.convolve(minimum_filter1d(need, len(window)), window / window.sum(), "same")
    return sound * need[2 * reach:-2 * reach, None]


def level(sound, target, loop=False, short=True):
    """Sets the loudness; short sounds by their loudest fifth of a second, long ones as a whole."""
    sound = stereo(sound) - (stereo(sound).mean(0) if loop else 0)
    now = loudness(sound, .2)[1] if short else loudness(sound)[0]
    return limit(sound * db(target - now), loop=loop)


def loop(sound, length):
    """Folds what rings past the end onto the beginning, so that the end leads into the start."""
    count = int(round(length * RATE))
    out = np.zeros((count, 2))
    for start in range(0, len(sound), count):
        part = sound[start:start + count]
        out[:len(part)] += part
    return out


def save(name, sound, quality=4):
    """Writes out/<name>.ogg; a sound without width becomes mono."""
    OUT.mkdir(exist_ok=True)
    if np.abs(sound[:, 0] - sound[:, 1]).max() < 1e-6:
        sound = sound[:, :1]
    raw = (np.clip(sound, -1, 1) * 32767).round().astype("<i2").tobytes()
    subprocess.run(["oggenc", "-Q", "-r", "-B16", f"-C{sound.shape[1]}", f"-R{RATE}", f"-q{quality}", "--serial", "1",
                    "-o", str(OUT / f"{name}.ogg"), "-"], input=raw, check=True)
