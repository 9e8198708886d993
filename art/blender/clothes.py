"""The clothes of cats. Each piece is a function and follows one bone. A cat's row in cats.py lists its pieces as "piece:#colour"."""
from kit import *

GOLD, CREAM = rgb("#F7C443"), rgb("#FFF3DE")
PIECES = {}


def piece(bone, thin=False, glassy=0.0):
    """thin: without baked occlusion, because thin sheets would shade each other black. glassy: how much the piece glows."""

    def keep(f):
        PIECES[f.__name__] = (bone, thin, glassy, f)
        return f

    return keep


def dress(c):
    """Yields (bone, soup, thin, glassy) for each piece of the cat's row."""
    for w in c.get("wear", []):
        name, col = w.split(":")
        bone, thin, glassy, f = PIECES[name]
        s, col = Soup(), rgb(col)
        f(s, col, col * V(0.72, 0.66, 0.78))
        yield bone, s, thin, glassy


# ---------------------------------------------------------------- round the neck
def ring(s, r, t, colour, size=0.034):
    s.area = ((-0.36, -0.46, 0.42), (0.36, 0.22, 0.76))
    f = lambda p: np.hypot(np.hypot(p[:, 0] / 1.08, p[:, 1] + 0.115) - r, (p[:, 2] - 0.615 - (p[:, 1] + 0.1) * 0.25) * 0.85) - t
    s.blob(f, size, colour, 0.04)


def drop(s, at, turn, a, b, ra, rb, flat, colour, lo, hi):
    """A soft flat end that hangs on the chest."""
    s.area = (lo, hi)
    s.blob([("", turned(limb(a, b, ra, rb), at, turn, (1, flat, 1)), 0)], 0.032, colour, 0.03)


@piece("Neck")
def scarf(s, col, dark):
    stripes = lambda v, n: mix(col, dark, step(0.1, 0.6, np.sin(np.arctan2(v[:, 0], v[:, 1] + 0.11) * 14)) * 0.7)
    ring(s, 0.235, 0.062, stripes)
    bands = lambda v, n: mix(col, dark, step(0.1, 0.6, np.sin(v[:, 2] * 46)) * 0.7)
    drop(s, (0.14, -0.365, 0.58), (-8, -10, 0), (0, 0, 0), (0, 0, -0.26), 0.07, 0.085, 0.45, bands, (-0.05, -0.50, 0.20), (0.34, -0.20, 0.62))


@piece("Neck")
def leafscarf(s, col, dark):
    ring(s, 0.225, 0.04, dark)
    for a in range(-5, 6):
        e = a * 0.5
        leaf(s, (math.sin(e) * 0.28, -0.115 - math.cos(e) * 0.27, 0.60 - 0.02 * (a % 2)), (-30, 0, math.degrees(e)), 0.10, mix(col, CREAM, 0.18 * (a % 2)))


@piece("Neck")
def bandana(s, col, dark):
    ring(s, 0.215, 0.03, col)
    dots = lambda v, n: mix(col, V(1, 0.95, 0.85), step(0.55, 0.8, np.cos(v[:, 0] * 60) * np.cos(v[:, 2] * 60)))
    drop(s, (0, -0.345, 0.56), (-14, 0, 0), (0, 0, 0.05), (0, 0, -0.17), 0.15, 0.02, 0.3, dots, (-0.22, -0.5, 0.3), (0.22, -0.2, 0.68))


def pendant(s, colour, r=0.062):
    s.lathe((0, -0.385, 0.52), [(0, -0.02), (r, -0.014), (r, 0.014), (0, 0.02)], colour, 14, (80, 0, 0))


@piece("Neck")
def charm(s, col, dark):
    ring(s, 0.215, 0.03, col)
    pendant(s, GOLD)


@piece("Neck")
def shell(s, col, dark):
    ring(s, 0.215, 0.022, rgb("#FFF8EA"))
    for a in range(-2, 3):
        with s.at(0, -0.385, 0.565):
            s.box((a * 0.028, 0, -0.055), (0.034, 0.03, 0.10 - abs(a) * 0.016), mix(col, dark, 0.3 * (a % 2)), (0, a * 14, 0), 0.012)


@piece("Neck")
def chain(s, col, dark):
    for a in range(16):
        e = a / 16 * 2 * math.pi
        at = (math.sin(e) * 0.27, -0.115 + math.cos(e) * 0.26, 0.60 + math.cos(e) * 0.05)
        s.box(at, (0.075, 0.035, 0.05), col if a % 2 else dark, (0, 0, -math.degrees(e)), 0.014)
    pendant(s, GOLD, 0.085)


@piece("Neck")
def cord(s, col, dark):
    ring(s, 0.225, 0.032, lambda v, n: mix(col, dark, step(0, 0.7, np.sin(np.arctan2(v[:, 0], v[:, 1] + 0.11) * 30 + v[:, 2] * 60)) * 0.8))
    for x in (-0.05, 0.05):
        s.lathe((x, -0.375, 0.40), [(0, 0), (0.034, 0.02, dark), (0.026, 0.05), (0.018, 0.17), (0, 0.18)], col, 8, (-6, x * 160, 0))


@piece("Neck")
def collar(s, col, dark):
    ring(s, 0.215, 0.03, col)
    for a in range(-4, 5):
        x = math.sin(a * 0.42)
        at = (x * 0.27, -0.115 - 0.265 * math.cos(a * 0.42), 0.555)
        s.box(at, (0.075, 0.04, 0.12), GOLD if a % 2 else rgb("#2E86C9"), (-22, 0, math.degrees(a * 0.42)), 0.015)


@piece("Neck")
def bowtie(s, col, dark):
    ring(s, 0.215, 0.022, CREAM)
    for sd in (1, -1):
        s.area = ((-0.24, -0.5, 0.42), (0.24, -0.28, 0.7))
        wing = turned(limb((0.02, 0, 0), (0.13, 0, 0), 0.03, 0.078), (0, -0.385, 0.565), (0, 0, 0 if sd > 0 else 180), (1, 0.5, 1))
        s.blob([("", wing, 0)], 0.028, lambda v, n: mix(col, dark, step(0.3, 0.8, np.cos(v[:, 2] * 70)) * 0.5), 0.02)
    s.box((0, -0.41, 0.565), (0.06, 0.05, 0.075), dark, (0, 0, 0), 0.02)


@piece("Chest", thin=True)
def cape(s, col, dark):
    """A cape over the back. It ends before the tail: a longer one would hang below the paws of a sitting cat."""
    nx, nz = 13, 9
    v, c = [], []
    for j in range(nz):
        for i in range(nx):
            a, t = (i / (nx - 1) - 0.5) * -3.5, j / (nz - 1)
            r = 0.29 + 0.08 * t + 0.016 * math.cos(i * math.pi) * t
            v.append((math.sin(a) * r * 1.08, -0.16 + t * (0.40 + 0.12 * math.cos(a)), 0.45 - t * 0.10 + math.cos(a) * r))
            c.append(V(1, 0.96, 0.9) if t > 0.85 or t < 0.1 else col)
    i = np.arange(nx * nz).reshape(nz, nx)
    q = np.stack([i[:-1, :-1], i[1:, :-1], i[1:, 1:], i[:-1, 1:]], -1).reshape(-1, 4)
    v, c = np.array(v), np.array(c)
    n = v - V(0, 0.05, 0.35)
    n /= np.linalg.norm(n, axis=1, keepdims=True)
    s.add(v, q, n, c)
    s.add(v - n * 0.012, q[:, ::-1], -n, c * 0.7)


def wing_pair(s, blades, tint):
    for sd in (1, -1):
        for length, width, up in blades:
            a = np.linspace(0, 1, 13)
            e = math.radians(up)
            p = np.array([
                (
                    sd * (0.10 + t * length * math.cos(e) - g * h * math.sin(e)),
                    0.10 + 0.16 * t - 0.04 * (1 - g * g),
                    0.60 + t * length * math.sin(e) + g * h * math.cos(e),
                )
                for t, h in zip(a, width * np.sin(a**0.75 * math.pi) ** 0.7)
                for g in (-1, -0.6, 0, 0.6, 1)
            ])
            i = np.arange(65).reshape(13, 5)
            q = np.stack([i[:-1, :-1], i[1:, :-1], i[1:, 1:], i[:-1, 1:]], -1).reshape(-1, 4)
            colours = tint(np.maximum(np.tile([1, 0.6, 0, 0.6, 1], 13), np.repeat(a, 5)))
            n = np.tile(V(0, -0.6, 0.8), (65, 1))
            s.add(p, q if sd < 0 else q[:, ::-1], n, colours)
            s.add(p + V(0, 0.012, 0), q[:, ::-1] if sd < 0 else q, -n * V(1, 1, -1), colours)


@piece("Chest", thin=True, glassy=0.45)
def wings(s, col, dark):
    wing_pair(s, ((0.84, 0.30, 38), (0.56, 0.22, -6)), lambda rim: mix(mix(col, V(1, 1, 1), 0.65), mix(col, rgb("#D0A8FF"), 0.55), step(0.5, 1, rim)))


@piece("Chest", thin=True)
def batwings(s, col, dark):
    """Three fingers a side with skin between them; the skin's edge sags."""
    for sd in (1, -1):
        root = V(0.10 * sd, 0.12, 0.60)
        tips = [V(0.62 * sd, 0.26, 1.08), V(0.86 * sd, 0.30, 0.74), V(0.72 * sd, 0.28, 0.36), V(0.26 * sd, 0.20, 0.26)]
        for a, b in zip(tips, tips[1:]):
            sag = (a + b) / 2 * 0.78 + root * 0.22
            p = np.array([root, a, sag, b])
            n = np.tile(V(0, -0.8, 0.6), (4, 1))
            q = np.array([[0, 1, 2], [0, 2, 3]]) if sd > 0 else np.array([[0, 2, 1], [0, 3, 2]])
            c = np.array([dark, col, mix(col, CREAM, 0.25), col])
            s.add(p, q, n, c)
            s.add(p + V(0, 0.012, 0), q[:, ::-1], -n * V(1, 1, -1), c)
        for t in tips[:3]:
            s.beam(root, t, 0.035, dark, 0.012)


# ---------------------------------------------------------------- on the head
@piece("Head")
def flower(s, col, dark):
    for a in range(5):
        e = math.radians(a * 72)
        at = (0.30 + 0.075 * math.cos(e), -0.30, 1.185 + 0.075 * math.sin(e))
        s.lathe(at, [(0, -0.022), (0.058, -0.01), (0.058, 0.012), (0, 0.022)], mix(col, V(1, 1, 1), 0.18 * (a % 2)), 10, (66, 0, 24))
    s.lathe((0.305, -0.33, 1.185), [(0, -0.02), (0.036, 0), (0, 0.03)], GOLD, 10, (66, 0, 24))


@piece("Head")
def sunflower(s, col, dark):
    with s.at(0.27, -0.29, 1.20, 24, 0, 1.75):
        for a in range(12):
            e = math.radians(a * 30)
            s.box((0.10 * math.cos(e), 0, 0.10 * math.sin(e)), (0.085, 0.022, 0.05), mix(col, CREAM, 0.2 * (a % 2)), (0, -a * 30, 0), 0.01)
        s.lathe((0, -0.012, 0), [(0, -0.02), (0.066, -0.012), (0.055, 0.02), (0, 0.03)], rgb("#8A5230"), 14, (90, 0, 0))


@piece("Head")
def bow(s, col, dark):
    with s.at(0.27, -0.28, 1.21, 18):
        for sd in (1, -1):
            s.area = ((-0.2, -0.08, -0.12), (0.2, 0.08, 0.12))
            s.blob([("", turned(limb((0.02, 0, 0), (0.12, 0, 0.02 * sd), 0.03, 0.075), (0, 0, 0), (0, 0, 0 if sd > 0 else 180), (1, 0.55, 1)), 0)], 0.028, col, 0.02)
        s.box((0, -0.02, 0), (0.055, 0.06, 0.07), dark, (0, 0, 0), 0.02)


@piece("Head")
def pin(s, col, dark):
    with s.at(0.30, -0.28, 1.18, 20):
        s.lathe((0, 0, 0), [(0, -0.014), (0.075, -0.014), (0.075, 0.014), (0, 0.014)], col, 16, (80, 0, 0))
        for x, z in ((-0.022, 0.02), (0.022, 0.02), (-0.022, -0.022), (0.022, -0.022)):
            s.lathe((x, -0.018, z), [(0, -0.006), (0.011, -0.004), (0, 0.008)], dark, 8, (80, 0, 0))


@piece("Head")
def crown(s, col, dark):
    s.lathe(
        (0, -0.14, 1.25), [(0.165, 0), (0.185, 0), (0.20, 0.02), (0.19, 0.05), (0.20, 0.12), (0.18, 0.12), (0.165, 0.05)], col, 20, (6, 0, 0)
    )
    for a in range(6):
        e = math.radians(a * 60 - 90)
        x, y = math.cos(e) * 0.195, math.sin(e) * 0.195
        s.lathe((x, y - 0.15, 1.355), [(0.052, 0), (0.034, 0.06), (0.0, 0.12)], col, 8, (6, 0, 0))
        s.lathe((x * 1.03, y * 1.03 - 0.152, 1.475), [(0, -0.028), (0.028, 0), (0, 0.028)], rgb("#FFE9A8"), 8)
        s.lathe((x * 1.06, y * 1.06 - 0.145, 1.31), [(0, -0.024), (0.026, 0), (0, 0.024)], rgb("#E5486B" if a % 2 else "#3FB7D9"), 8)


def brim(col, dark, r=0.445):
    return [(0, -0.01, dark), (r * 0.9, -0.035, dark), (r, -0.02, col), (r * 0.9, 0.015, col), (0.25, 0.045, col)]


BAND = [(0.235, 0.05, GOLD), (0.215, 0.125, GOLD)]


@piece("Head")
def hat(s, col, dark):
    s.lathe((0, -0.12, 1.20), [*brim(col, dark), *BAND, (0.205, 0.13, col), (0.15, 0.27, col), (0.10, 0.37, col)], col, 24, (4, 0, 0))
    s.lathe((0, -0.15, 1.56), [(0.103, 0), (0.075, 0.09), (0.045, 0.17), (0, 0.21)], mix(col, dark, 0.3), 16, (-34, 22, 0))
    s.box((0, -0.345, 1.285), (0.10, 0.03, 0.09), rgb("#FFE9A8"), (14, 0, 0), 0.012)


@piece("Head")
def tophat(s, col, dark):
    top = [(0.205, 0.13, col), (0.215, 0.34, col), (0.20, 0.365, col), (0, 0.37, mix(col, CREAM, 0.12))]
    s.lathe((0, -0.12, 1.25), [*brim(col, dark, 0.36), *BAND, *top], col, 24, (5, 6, 0))
    s.box((0.01, -0.345, 1.335), (0.10, 0.03, 0.09), rgb("#FFE9A8"), (14, 0, 0), 0.012)


@piece("Head")
def widehat(s, col, dark):
    top = [(0.225, 0.13, col), (0.20, 0.24, col), (0.10, 0.255, dark), (0, 0.225, dark)]
    s.lathe((0, -0.12, 1.20), [*brim(col, dark, 0.50), (0.235, 0.05, dark), (0.23, 0.11, dark), *top], col, 24, (6, -5, 0), squash=1.05)


@piece("Head")
def rainhat(s, col, dark):
    s.lathe(
        (0, -0.07, 1.225),
        [(0, 0.02, dark), (0.44, -0.07, dark), (0.47, -0.06, col), (0.36, 0.05, col), (0.29, 0.10, col), (0.27, 0.19, col), (0.17, 0.27, col), (0, 0.30, col)],
        col, 24, (-2, 5, 0), squash=1.0,
    )


@piece("Head")
def cap(s, col, dark):
    s.lathe(
        (0, -0.12, 1.21), [(0, -0.01, dark), (0.31, -0.01, dark), (0.33, 0.03, dark), (0.27, 0.07, col), (0.22, 0.17, col), (0.08, 0.26, col), (0, 0.27, col)],
        col, 20, (10, 6, 0), squash=1.25,
    )
    s.beam((0.20, -0.10, 1.27), (0.34, 0.16, 1.62), 0.055, rgb("#E4574F"), 0.02, 0.016)
    s.beam((0.20, -0.10, 1.27), (0.30, 0.08, 1.52), 0.018, CREAM, 0.006)


@piece("Head")
def hood(s, col, dark):
    """A shell round the back of the head, open for the face and pulled up over the ears."""
    s.area = ((-0.72, -0.42, 0.50), (0.72, 0.46, 1.62))
    outer = field([("", ball((0, -0.06, 0.95), V(0.54, 0.44, 0.43)), 0), ("", limb((0, 0.02, 1.26), (0, 0.16, 1.50), 0.15, 0.03), 0.14)])
    inner = ball((0, -0.16, 0.93), V(0.50, 0.45, 0.385))
    face = lambda p: p[:, 1] + 0.205 + 0.12 * (p[:, 2] - 0.95)
    ears = [turned(limb((0, 0, -0.12), (0, 0, 0.30), 0.22, 0.10), (0.285 * k, -0.10, 1.15), (-10, 22 * k, 0), (1, 0.75, 1)) for k in (1, -1)]
    f = lambda p: np.maximum.reduce([outer(p), -inner(p), -face(p), *[-e(p) for e in ears]])
    s.blob(f, 0.042, lambda v, n: mix(col, dark, step(-0.12, -0.2, v[:, 1] + 0.12 * (v[:, 2] - 0.95)) * 0.6), 0.02)


def leaf(s, at, rot, size, colour):
    s.lathe(at, [(0, -size * 0.6), (size * 0.34, -size * 0.15), (size * 0.30, size * 0.2), (0, size * 0.75)], colour, 8, rot, squash=0.35)


@piece("Head")
def wreath(s, col, dark):
    for a in range(14):
        e = a / 14 * 2 * math.pi
        at = (math.sin(e) * 0.30, -0.12 - math.cos(e) * 0.25, 1.235 + 0.02 * (a % 2))
        leaf(s, at, (38 * math.cos(e), 62 * math.sin(e) + 30 * (a % 2), -math.degrees(e)), 0.155, mix(col, rgb("#C6E27A"), 0.45 * (a % 3) / 2))
    for a in (-0.7, 0.15, 0.9):
        s.lathe((math.sin(a) * 0.31, -0.13 - math.cos(a) * 0.27, 1.26), [(0, -0.035), (0.035, 0), (0, 0.035)], rgb("#E5486B"), 8)


def dome(s, col, dark, rim):
    """A helmet's bowl between the ears."""
    s.lathe((0, -0.12, 1.19), [(0, 0, dark), (0.30, -0.02, rim), (0.32, 0.0, rim), (0.31, 0.045, rim), (0.285, 0.05, col), (0.25, 0.17, col), (0.15, 0.26, col), (0, 0.285, col)], col, 24, (6, 0, 0))


def bead(s, at, r, colour, squash=1, rot=(0, 0, 0), length=1):
    s.lathe(at, [(r * math.sin(a), -r * length * math.cos(a)) for a in np.linspace(0, math.pi, 6)], colour, 8, rot, squash=squash)


@piece("Head")
def saucepan(s, col, dark):
    """Copper, upside down and askew. Its handle points sideways, where one sees how long it is."""
    tin, wood, shine = rgb("#F4F1EA"), rgb("#4A3358"), mix(col, CREAM, 0.45)
    with s.at(0, -0.15, 1.20, 0, 8):
        rim = [(0, 0, dark), (0.33, -0.01, tin), (0.35, 0.01, tin), (0.33, 0.035, tin), (0.30, 0.04, tin)]
        wall = [(0.298, 0.045, dark), (0.295, 0.10, col), (0.292, 0.17, shine), (0.29, 0.245, col), (0.27, 0.27, shine)]
        bottom = [(0.25, 0.272, col), (0.19, 0.272, col), (0.18, 0.272, dark), (0.17, 0.272, col), (0, 0.272, shine)]
        s.lathe((0, 0, 0), rim + wall + bottom, col, 24)
        with s.at(yaw=-30):
            s.box((0.295, 0, 0.12), (0.03, 0.17, 0.10), tin, soft=0.012)
            s.beam((0.28, 0, 0.12), (0.48, 0, 0.15), 0.05, tin, 0.015, 0.04)
            s.beam((0.45, 0, 0.145), (0.84, 0, 0.205), 0.10, wood, 0.03, 0.075)
            s.lathe((0.88, 0, 0.212), [(0.035, -0.015), (0.065, -0.015), (0.065, 0.015), (0.035, 0.015), (0.035, -0.015)], tin, 12, (90, 0, 0))
        s.area = ((-0.1, -0.1, 0.24), (0.1, 0.42, 0.56))
        tufts = [limb((0, -0.02, 0.27), (0, y, z), 0.02, 0.055) for y, z in ((-0.01, 0.46), (0.09, 0.48), (0.19, 0.44), (0.26, 0.36))]
        s.blob([("", tuft, 0.02) for tuft in tufts], 0.03, rgb("#E4485A"), 0.03)  # a plume


@piece("Head")
def horns(s, col, dark):
    """The horns stand before the ears and reach far beyond them."""
    with s.at(0, -0.04, 0.01):
        dome(s, col, dark, GOLD)
        for a in range(-3, 4):
            e = a * 0.42
            bead(s, (math.sin(e) * 0.32, -0.12 - math.cos(e) * 0.32, 1.21 - 0.033 * math.cos(e)), 0.022, rgb("#9A5A2B"))
        ridge = [(0, -0.128 + math.sin(e) * 0.305, 1.19 + math.cos(e) * 0.29) for e in np.linspace(-1.5, 1.5, 10)]
        for a, b in zip(ridge, ridge[1:]):
            s.beam(a, b, 0.07, GOLD, 0.01, 0.03)
    for sd in (1, -1):
        way = [(0.19 * sd, -0.27, 1.32), (0.38 * sd, -0.32, 1.37), (0.50 * sd, -0.34, 1.49), (0.52 * sd, -0.34, 1.62), (0.46 * sd, -0.33, 1.74)]
        r = (0.085, 0.08, 0.062, 0.042, 0.014)
        s.area = ((min(0, 0.62 * sd), -0.44, 1.2), (max(0, 0.62 * sd), -0.16, 1.78))
        bands = lambda v, n: mix(mix(np.ones((len(v), 3)) * CREAM, rgb("#B98B5B"), step(1.56, 1.74, v[:, 2])), GOLD, step(0.31, 0.28, abs(v[:, 0])))
        s.blob([("", limb(way[i], way[i + 1], r[i], r[i + 1]), 0.01) for i in range(4)], 0.034, bands, 0.03)


@piece("Head")
def braid(s, col, dark):
    """A parted fringe, and a plait with flowers in it that hangs over one shoulder down to the ground."""
    light, petal = mix(col, GOLD, 0.6), rgb("#B79BE8")
    hair = [("", ball((0, -0.03, 1.02), V(0.40, 0.345, 0.32)), 0)]
    for sd in (1, -1):
        lock = [(0.04 * sd, -0.27, 1.27), (0.17 * sd, -0.37, 1.20), (0.33 * sd, -0.31, 1.12), (0.44 * sd, -0.20, 0.97)]
        r = (0.075, 0.085, 0.07, 0.045)
        hair += [("", limb(lock[i], lock[i + 1], r[i], r[i + 1]), 0.02) for i in range(3)]
    s.area = ((-0.52, -0.48, 0.68), (0.52, 0.34, 1.38))
    strands = lambda v, n: mix(col, light, step(-0.5, 0.8, np.sin(np.arctan2(v[:, 1] + 0.1, abs(v[:, 0]) + 0.12) * 13)))
    s.blob(hair, 0.042, strands, 0.04)
    way = np.array([(-0.34, 0.12, 0.98), (-0.50, -0.06, 0.80), (-0.47, -0.25, 0.56), (-0.42, -0.33, 0.32), (-0.45, -0.36, 0.16)])
    at = lambda t: V(*(np.interp(t * 4, range(5), way[:, i]) for i in range(3)))
    for i in range(12):
        side = 1 if i % 2 else -1
        bead(s, at(i / 12) + V(0.035 * side, 0, 0), 0.082 - i * 0.002, light if i % 2 else col, rot=(0, 35 * side, 0), length=1.3)
    bead(s, at(0.97), 0.06, petal, length=0.6)
    s.lathe(at(1) - V(0, 0, 0.14), [(0, 0), (0.06, 0.05), (0.065, 0.09), (0.03, 0.15)], col, 8)
    for place in (at(0.4) + V(0, -0.085, 0), at(0.7) + V(0, -0.08, 0), V(0.27, -0.42, 1.20)):
        for e in np.arange(5) * 1.257:
            bead(s, place + V(math.cos(e), 0, math.sin(e)) * 0.04, 0.03, petal, 0.5)
        bead(s, place + V(0, -0.012, 0), 0.022, CREAM)


@piece("Head")
def crest(s, col, dark):
    dome(s, col, dark, mix(col, CREAM, 0.35))
    for a in range(9):
        e = math.radians(-64 + a * 17)
        s.box((0, -0.12 + math.sin(e) * 0.31, 1.20 + math.cos(e) * 0.345), (0.07, 0.085, 0.15), rgb("#D5454D" if a % 2 else "#B8343F"), (-math.degrees(e), 0, 0), 0.02)


@piece("Head")
def cone(s, col, dark):
    rings = [(0.088 - 0.088 * t, 0.42 * t, mix(col, dark, 0.5 * (i % 2))) for i, t in enumerate(np.linspace(0, 1, 9))]
    s.lathe((0, -0.22, 1.265), rings, col, 16, (14, 0, 0))
    s.lathe((0, -0.215, 1.245), [(0.06, -0.02), (0.115, 0), (0.11, 0.035), (0.08, 0.05)], rgb("#FFDCE8"), 16, (14, 0, 0))


@piece("Head")
def gluedears(s, col, dark):
    for sd in (1, -1):
        s.area = ((-0.92, -0.4, 0.80), (0.92, 0.1, 1.35))
        s.blob([("", turned(limb((0, 0, -0.02), (0, 0, 0.36), 0.125, 0.024), (0.40 * sd, -0.16, 1.00), (-6, 72 * sd, 0), (1, 0.5, 1)), 0)], 0.034, mix(col, CREAM, 0.25), 0.03)
        s.box((0.42 * sd, -0.225, 1.035), (0.10, 0.014, 0.045), CREAM, (0, 24 * sd, 0), 0.005)


@piece("Head")
def papernose(s, col, dark):
    s.lathe((0, -0.53, 0.845), [(0.060, 0, dark), (0.052, 0.05), (0.022, 0.27), (0, 0.28)], col, 12, (84, 0, 0))


@piece("Head")
def patch(s, col, dark):
    """An eye patch over the left eye, with its string around the head."""
    s.lathe((0.205, -0.485, 0.955), [(0, -0.012), (0.125, -0.008), (0.12, 0.016), (0, 0.03)], col, 18, (80, 0, 22), squash=1.1)

    def at(e):
        z = 1.065 - 0.12 * math.sin(e)
        r = math.sqrt(1 - ((z - 0.93) / 0.365) ** 2)  # the head is an egg
        return V(math.sin(e) * 0.46 * r, -0.12 - math.cos(e) * (0.385 * r + 0.01), z)

    way = np.linspace(0, 2 * math.pi, 21)
    for a, b in zip(way, way[1:]):
        s.beam(at(a), at(b), 0.022, col, 0.006)


# ---------------------------------------------------------------- on the tail
@piece("Tail_4")
def fin(s, col, dark):
    """The two lobes of a fish's tail, ribbed and pink at their tips."""
    root = V(0, 0.655, 1.0)
    lobes = []
    for sd in (1, -1):
        lobes += [limb((0, 0, 0), (0.17 * sd, 0, 0.20), 0.05, 0.135), limb((0.17 * sd, 0, 0.20), (0.37 * sd, 0, 0.40), 0.135, 0.035)]

    def ribs(v, n):
        q = v - root
        skin = mix(col, rgb("#FFB3C7"), step(0.18, 0.48, np.linalg.norm(q, axis=1)))
        return mix(skin, CREAM, step(0.3, 0.9, np.cos(np.arctan2(np.hypot(q[:, 0], q[:, 1]), q[:, 2]) * 16)) * 0.35)

    s.area = ((-0.40, 0.25, 0.92), (0.40, 1.0, 1.46))  # half turned, it is seen from the front and from the side
    s.blob([("", turned(lobe, root, (0, 0, -50), (1, 0.45, 1)), 0.01) for lobe in lobes], 0.03, ribs, 0.03)
