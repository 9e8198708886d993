"""The buildings that aren't in buildings.py, and the decorations. Each function makes the finished look."""
from parts import *

WATER, FALLS = -1, -30  # a negative glow means water; the value is its speed
SEA, LAMP, NIGHT, GRASS, RED = map(rgb, ("#7FDCDD", "#FFC23D", "#54407F", "#9AC96A", "#D0475B"))
MADE = {}


def made(w, d, h, grows=()):
    """w, d, h: the size that scaffolds and rubble surround. grows: the levels at which the look changes; if any, f gets the level."""

    def keep(f):
        MADE[f.__name__] = (f, w, d, h, grows)
        return f

    return keep


def looks(name, state, level=1):
    f, w, d, h, grows = MADE[name]
    s = Soup()
    f(s, level) if grows else f(s)
    return s if state == "Done" else unfinished(s, state, w, d, h, len(name))


def cushion(s, at, size, colour, yaw=0, button=True):
    with s.at(*at, yaw):
        w, d, h = size
        s.area = ((-w * 0.62, -d * 0.62, -h * 0.7), (w * 0.62, d * 0.62, h * 0.7))
        f = lambda p: (((abs(p[:, 0]) / (w / 2)) ** 4 + (abs(p[:, 1]) / (d / 2)) ** 4 + (abs(p[:, 2]) / (h / 2)) ** 2.4) ** 0.4 - 1) * h * 0.4
        seam = lambda v, n: mix(colour, colour * V(0.72, 0.66, 0.78), step(0.05, 0.02, abs(v[:, 2])))
        s.blob(f, max(w, d) / 15, seam, 0.02)
        if button:
            for sd in (-1, 1):
                s.lathe((0, sd * d * 0.47, 0), [(0.09, 0), (0.07, 0.03), (0, 0.04)][:: 1], GOLD, 10, (90 if sd < 0 else -90, 0, 0))


def pole(s, x, y, h, colour=WOOD, w=0.16):
    s.beam((x, y, 0), (x, y, h), w, vary(colour), 0.04)


@contextlib.contextmanager
def waving(s, reach):
    """The wind moves all that is added inside, by reach(x, y, z) twentieths of a unit to each side. The sway is negative, for cloth."""
    first, back = len(s.v), np.linalg.inv(np.array(s.m))
    yield
    for i in range(first, len(s.v)):
        s.uv[i][:, 1] = -np.abs(reach(*(s.v[i] @ back[:3, :3].T + back[:3, 3]).T))


def cloth(s, at, stripes, across=8):
    """A thin sheet, seen from both sides. at(u, v): u from -1 to 1 across, v from 0 to 1 over the stripes."""
    for i, colour in enumerate(stripes):
        u, v = np.meshgrid(np.linspace(-1, 1, across + 1), (i + np.linspace(0, 1, 3)) / len(stripes))
        place = lambda u, v: np.stack(np.broadcast_arrays(*at(u, v), u)[:3], -1)
        n = np.cross(place(u, v + 0.01) - place(u, v - 0.01), place(u + 0.01, v) - place(u - 0.01, v)).reshape(-1, 3)
        q = [[r * (across + 1) + c, r * (across + 1) + c + 1, (r + 1) * (across + 1) + c + 1, (r + 1) * (across + 1) + c] for r in range(2) for c in range(across)]
        p = place(u, v).reshape(-1, 3)
        front = np.dot(np.cross(p[q[0][1]] - p[q[0][0]], p[q[0][3]] - p[q[0][0]]), n[q[0][0]]) > 0
        s.add(p, q if front else [k[::-1] for k in q], n, colour)
        s.add(p, [k[::-1] for k in q] if front else q, -n, colour * V(0.88, 0.82, 0.84))


def bunting(s, a, b, n=9, sag=0.45):
    a, b = V(*a), V(*b)
    at = lambda t: a + (b - a) * t - V(0, 0, sag * 4 * t * (1 - t))
    for i in range(n):
        s.beam(at(i / n), at((i + 1) / n), 0.03, CREAM, 0.008)
        p = at((i + 0.5) / n)
        s.lathe(p - V(0, 0, 0.16), [(0, -0.06), (0.10, 0.13), (0, 0.13)], (CORAL, TEAL, GOLD, PINK)[i % 4], 4, squash=0.25)


def lantern(s, x, y, z, k=1.0, lit=True):
    s.lathe((x, y, z), [(0.05 * k, 0, DARKWOOD), (0.11 * k, 0.03 * k), (0.13 * k, 0.14 * k), (0.10 * k, 0.25 * k), (0.03 * k, 0.3 * k, DARKWOOD)], GLASS if lit else NIGHT, 8, glow=0.9 * lit)


# ---------------------------------------------------------------- cat houses, all on 4 x 4 cells
@made(4.0, 3.8, 4.6, grows=(2, 3))
def CollectionCathouse1(s, level):
    """Comma's Observatory, which leans. Each new level adds a planet."""
    stones(s, 3.3, 3.3)
    with s.at(0, 0, 0, 0, 0):
        s.m = s.m @ Matrix.Rotation(math.radians(4), 4, "Y")
        round_wall(s, 1.55, 2.5, CREAM)
        with s.at(0, -1.58):
            door(s, 0, 1.0, 1.4, NIGHT, GOLD)
        for a in (50, -50, 130, -130):
            with s.at(0, 0, 0, a):
                with s.at(0, -1.52):
                    window(s, 0, 1.55, 0.30)
        s.lathe((0, 0, 2.42), [(1.62, 0), (1.74, 0.08), (1.74, 0.2), (1.6, 0.26)], GOLD, 24)
        blue = rgb("#6C93D6")
        dome = [(1.6 * math.cos(a), 1.45 * math.sin(a), mix(blue * 0.86, blue * 1.12, math.sin(a)).clip(0, 1)) for a in np.linspace(0, math.pi / 2, 9)]
        s.lathe((0, 0, 2.62), [*dome[:-1], (0, 1.45)], blue, 24)
        s.box((0, -0.95, 3.55), (0.62, 1.15, 0.95), NIGHT, (52, 0, 0), 0.06)
        s.beam((0, -0.7, 3.5), (0, -1.95, 4.25), 0.34, rgb("#E8C06A"), 0.12)
        s.beam((0, -1.8, 4.16), (0, -2.1, 4.34), 0.46, GOLD, 0.1)
        for a in (-1, 1):
            ear(s, a * 0.95, 0.1, 3.62, blue, 0.85, a * 22)
        for k in range(9):
            e, z = k * 0.7, 2.85 + 0.12 * (k % 3)
            s.lathe((math.cos(e) * 1.56, math.sin(e) * 1.56, z), [(0, -0.06), (0.05, 0), (0, 0.06)], GLASS, 5, glow=0.8)
        sphere = lambda r: [(r * math.cos(a), r * math.sin(a)) for a in np.linspace(-1.57, 1.57, 8)]
        if level >= 2:
            s.beam((0, 0.1, 3.9), (0, 0.1, 4.85), 0.11, GOLD, 0.03)
            s.beam((0, 0.1, 4.55), (-1.0, -0.9, 4.55), 0.07, GOLD, 0.02)
            s.lathe((-1.05, -0.95, 4.55), sphere(0.34), CORAL, 14)
        if level >= 3:
            s.beam((0, 0.1, 4.8), (1.05, 1.15, 5.0), 0.07, GOLD, 0.02)
            s.lathe((1.1, 1.2, 5.02), sphere(0.42), rgb("#F6D08A"), 16)
            s.lathe((1.1, 1.2, 5.02), [(0.56, -0.02), (0.78, 0), (0.56, 0.02)], TEAL, 22, (24, -16, 0))


def cottage(s, roofing, walls, doors, w=3.5, d=3.2, z=1.75, rise=2.15, boards=False, ears=True, side=True):
    """A house with a gable roof, which other houses are based on."""
    stones(s, w + 0.16, d + 0.16)
    top = lambda x: z - 0.18 + rise * (1 - abs(x) / (w / 2 + 0.35)) ** 1.25
    for y, yaw in ((-d / 2, 0), (d / 2, 180)):
        with s.at(0, y, 0, yaw):
            wall(s, w, z, walls, top, planks=boards)
            door(s, 0, 1.05, 1.45, doors) if yaw == 0 else window(s, 0, 1.15, 0.34)
            if yaw == 0:
                s.beam((-w / 2, -0.09, z + 0.05), (w / 2, -0.09, z + 0.05), 0.2, WOOD, 0.04)
    for yaw, x in ((90, w / 2), (-90, -w / 2)):
        with s.at(x, 0, 0, yaw):
            wall(s, d, z, walls, lambda x: z + 0.02, planks=boards)
            if side:
                for q in (-0.72, 0.72):
                    window(s, q, 1.08, 0.33, True, True)
    for a in (-1, 1):
        for b in (-1, 1):
            s.beam((a * w / 2, b * d / 2, 0), (a * w / 2, b * d / 2, z), 0.26, vary(WOOD), 0.05)
    roof(s, w, d, z, rise, roofing, rows=8)
    if ears:
        for a in (-1, 1):
            ear(s, a * 0.66, -d / 2 + 0.25, z + rise * 0.75, roofing * 1.02, 1.05, a * 14)


@made(4.0, 3.8, 3.9, grows=(2, 3))
def HouseWorkshop(s, level):
    """The Glue Pot: a large, dripping glue pot on the roof. Level 2 adds a chair that sticks to the roof, level 3 two more on top of it."""
    cottage(s, rgb("#E9A04C"), rgb("#DDA06A"), TEAL, boards=True)
    with s.at(0.55, 0.75, 2.95):
        pot = [(0.42, 0), (0.56, 0.12), (0.58, 0.62), (0.50, 0.78), (0.54, 0.86), (0.44, 0.86), (0.42, 0.74, CREAM), (0, 0.74, CREAM)]
        s.lathe((0, 0, 0), pot, rgb("#7FA7C9"), 18)
        s.beam((0.1, 0, 0.6), (0.38, 0.1, 1.6), 0.10, WOOD)
        for a, l in ((-1.3, 0.5), (-0.6, 0.34), (-2.2, 0.3)):
            s.beam((math.cos(a) * 0.56, math.sin(a) * 0.56, 0.86), (math.cos(a) * 0.60, math.sin(a) * 0.60, 0.86 - l), 0.13, CREAM, 0.06)
    for x in (-0.35, 0.35):  # saw horse with a plank
        s.beam((-1.55 + x, -2.25, 0), (-1.55 + x, -2.05, 0.5), 0.08, WOOD)
        s.beam((-1.55 + x, -1.85, 0), (-1.55 + x, -2.05, 0.5), 0.08, WOOD)
    s.box((-1.5, -2.05, 0.56), (1.35, 0.3, 0.08), vary(WARM), soft=0.02)
    barrel(s, 1.85, -1.95)
    if level >= 2:
        chair(s, 0, -0.3, 3.42, 40, 0, TEAL)
    if level >= 3:
        chair(s, 0.05, -0.28, 4.12, 62, 9, RED)
        chair(s, -0.06, -0.2, 4.82, 24, -10, CREAM)


def chair(s, x, y, z, yaw, lean, colour):
    with s.at(x, y, z, yaw, lean, 1.3):
        for a in (-0.24, 0.24):
            for b in (-0.22, 0.22):
                s.beam((a, b, 0), (a, b, 0.52 if b < 0 else 1.15), 0.09, colour, 0.02)
        s.box((0, 0, 0.54), (0.62, 0.58, 0.1), colour, soft=0.03)
        for h in (0.8, 1.06):
            s.box((0, 0.22, h), (0.6, 0.08, 0.16), colour * V(1, 0.96, 0.96), soft=0.03)


@made(4.0, 4.0, 3.4, grows=(2, 3))
def HouseKnights(s, level):
    """The Round Table: the roof is a laid table. Level 2 adds a teapot, level 3 a cake."""
    stones(s, 2.7, 2.7)
    round_wall(s, 1.45, 2.05, CREAM)
    with s.at(0, -1.5):
        door(s, 0, 1.0, 1.4, CORAL, WOOD)
    for a in (62, -62, 150, -150):
        with s.at(0, 0, 0, a), s.at(0, -1.44):
            window(s, 0, 1.2, 0.30)
    for a in (45, 135, 225, 315):
        e = math.radians(a)
        s.lathe((math.cos(e) * 1.95, math.sin(e) * 1.95, 0), [(0.17, 0), (0.11, 0.2), (0.13, 1.2), (0.10, 1.5), (0.17, 2.15)], WOOD, 10)
    s.lathe((0, 0, 2.1), [(2.1, 0, DARKWOOD), (2.25, 0.04), (2.25, 0.2), (2.1, 0.24)], WOOD, 32)
    cloth = rgb("#E2566B")
    n = 40
    v = [(math.cos(i / n * 6.283) * r * (1 + k * 0.035 * math.cos(i * 6.283 / 5)), math.sin(i / n * 6.283) * r * (1 + k * 0.035 * math.cos(i * 6.283 / 5)), z) for r, z, k in ((0.01, 2.42, 0), (1.5, 2.42, 0), (2.3, 2.40, 0), (2.38, 2.30, 0.4), (2.42, 1.95, 1.2)) for i in range(n)]
    f = [[r * n + i, r * n + (i + 1) % n, (r + 1) * n + (i + 1) % n, (r + 1) * n + i][::-1] for r in range(4) for i in range(n)]
    nn = [(math.cos(i / n * 6.283) * a, math.sin(i / n * 6.283) * a, b) for a, b in ((0, 1), (0, 1), (0.5, 0.8), (1, 0.2), (1, -0.1)) for i in range(n)]
    cc = [CREAM if r == 4 or (r == 3 and i % 4 < 2) else cloth for r in range(5) for i in range(n)]
    s.add(v, f, nn, np.array(cc))
    for k in range(6):
        e = k / 6 * 6.283 + 0.3
        with s.at(math.cos(e) * 1.55, math.sin(e) * 1.55, 2.43, math.degrees(e)):
            s.lathe((0, 0, 0), [(0.18, 0), (0.31, 0.05), (0.27, 0.06), (0, 0.04)], CREAM, 14)
            s.lathe((0, 0, 0.05), [(0.13, 0), (0.15, 0.08), (0.09, 0.13), (0, 0.14)], (GOLD, PINK, LEAF)[k % 3], 10)
    cake = [(0.95, 0.5, PINK), (0.68, 0.46, CREAM), (0.42, 0.42, PINK)] if level >= 3 else []
    z = 2.42
    for r, h, c in cake:
        s.lathe((0, 0.15, z), [(r, 0), (r, h * 0.8), (r * 0.94, h), (0, h)], c, 22)
        s.lathe((0, 0.15, z + h * 0.8), [(r * 1.0, -0.06), (r * 1.07, 0), (r * 1.04, 0.1), (r * 0.9, 0.13), (0, 0.13)], CREAM if c is PINK else RED, 22)
        z += h + 0.03
    if cake:
        for i in range(5):
            a = i * 1.2566
            x, y = math.cos(a) * 0.24, 0.15 + math.sin(a) * 0.24
            s.beam((x, y, z - 0.02), (x, y, z + 0.34), 0.08, (TEAL, GOLD)[i % 2], 0.02)
            s.lathe((x, y, z + 0.34), [(0, 0), (0.07, 0.08), (0, 0.24)], GLASS, 6, glow=1.3)
    else:
        s.lathe((0, 0, z), [(0.34, 0), (0.14, 0.08), (0.10, 0.3), (0.42, 0.5), (0.46, 0.62), (0.3, 0.6)], GOLD, 16)
    if level >= 2:
        with s.at(1.25, 0.1, 2.42, 45, size=1.1):
            s.lathe((0, 0, 0), [(0.26, 0), (0.44, 0.16), (0.46, 0.36), (0.3, 0.58), (0.2, 0.62)], TEAL, 16)
            s.lathe((0, 0, 0.6), [(0.23, 0), (0.16, 0.08), (0.04, 0.12), (0.09, 0.2), (0, 0.26)], GOLD, 12)
            s.beam((0.36, 0, 0.2), (0.8, 0, 0.6), 0.14, TEAL, 0.04)
            for a, b in (((-0.4, 0.5), (-0.72, 0.46)), ((-0.72, 0.46), (-0.74, 0.2)), ((-0.74, 0.2), (-0.42, 0.14))):
                s.beam((a[0], 0, a[1]), (b[0], 0, b[1]), 0.09, TEAL, 0.03)
    for a in (-1, 1):
        ear(s, a * 0.55, -0.75, 2.72, cloth, 0.95, a * 14)


@made(4.0, 3.8, 4.0, grows=(2, 3))
def HousePrompt(s, level):
    """The Prompt Box: a small stage with a curtain and footlights. Level 2 adds a horn on the roof, level 3 boxes for an audience."""
    red = rgb("#D0475B")
    cottage(s, rgb("#C7566A"), rgb("#F7DFB8"), NIGHT, side=True)
    with s.at(0, -1.72):
        for sd in (-1, 1):
            for i in range(5):
                x = sd * (0.78 + i * 0.17)
                s.lathe((x, -0.06, 0.12), [(0.11, 0), (0.10, 0.7), (0.075, 1.1 + 0.02 * i), (0.10, 1.85)], vary(red, 0.06), 8)
            s.box((sd * 1.1, -0.18, 1.2), (0.75, 0.08, 0.09), GOLD, soft=0.02)
        for i in range(9):
            s.lathe((-1.6 + i * 0.4, -0.16, 1.9), [(0, -0.22), (0.17, -0.14), (0.21, 0.08), (0, 0.1)], red if i % 2 else GOLD, 10, squash=0.5)
        s.box((0, -0.62, 0.08), (3.7, 0.9, 0.18), vary(WOOD), soft=0.04, cuts=4)
        for i in range(6):
            s.lathe((-1.5 + i * 0.6, -1.0, 0.16), [(0.11, 0, GOLD), (0.13, 0.1, GOLD), (0.08, 0.14), (0, 0.16)], GLASS, 9, glow=1.0)
    if level >= 2:
        s.beam((0, 0.55, 3.6), (0, 0.55, 4.25), 0.2, WOOD, 0.04)
        horn = [(0.07, -0.75), (0.1, -0.2), (0.2, 0.25), (0.42, 0.55), (0.78, 0.75), (0.84, 0.78)]
        s.lathe((0, 0.55, 4.35), horn + [(0.74, 0.74, RED), (0.36, 0.5, RED), (0.12, 0.2, NIGHT), (0, 0.18, NIGHT)], GOLD, 18, (72, 0, 30))
    if level >= 3:
        for side in (-1, 1):
            with s.at(side * 1.75, 0, 0, side * 90):
                s.box((0, -0.34, 0.62), (2.9, 0.5, 0.12), GOLD, soft=0.03, cuts=3)
                s.box((0, -0.53, 0.86), (2.9, 0.1, 0.52), red, soft=0.04, cuts=4)
                s.box((0, -0.54, 1.14), (3.0, 0.18, 0.1), GOLD, soft=0.03, cuts=3)
                for i in range(6):
                    s.lathe((-1.2 + i * 0.48, -0.58, 1.08), [(0, -0.3), (0.2, -0.2), (0.24, 0.0), (0, 0.02)], GOLD if i % 2 else red * 1.12, 9, squash=0.35)
                for a in (-1, 1):
                    s.beam((a * 1.3, -0.42, 0), (a * 1.3, -0.42, 0.6), 0.16, CREAM, 0.04)


@made(4.2, 4.0, 3.6, grows=(2, 3))
def HouseHarbour(s, level):
    """The Beached Boat: a boat with its keel up and a mast on top. Level 2 adds a sail, level 3 a bed in a crow's nest."""
    hull, w, l, h = rgb("#4FA6B5"), 1.95, 2.35, 2.5
    stones(s, 3.0, 3.6, 0.5)
    with s.at(0, -1.72):
        wall(s, 2.9, 1.9, rgb("#E0A878"), lambda x: 2.35 * math.sqrt(max(0.02, 1 - (x / 1.75) ** 2)), planks=True)
        door(s, 0, 1.0, 1.4, CORAL)
        window(s, 0, 1.9, 0.24)
    ny, na = 13, 14
    for plank in range(na):  # planks don't share vertices, so that the colour of each ends at its edge
        paint = vary(CORAL if plank in (2, 11) else rgb("#F7F0E2") if plank < 4 or plank > 9 else hull, 0.05)
        v, n = [], []
        for j in range(ny):
            y = -1 + 2 * j / (ny - 1)
            k = (1 - max(0, y) ** 2.6) ** 0.5 + 0.02
            for edge in (plank, plank + 1):
                a = math.pi * edge / na
                x, z = math.cos(a), abs(math.sin(a)) ** 0.75
                v.append((x * w * k, y * l, 0.16 + z * h * (0.72 + 0.28 * k)))
                n.append((x, 0.3 * max(0, y), math.sin(a) + 0.1))
        q = [[j * 2, j * 2 + 2, j * 2 + 3, j * 2 + 1] for j in range(ny - 1)]
        s.add(v, q, n, paint)
        s.add(np.array(v) * V(0.96, 1, 0.97), [k[::-1] for k in q], -np.array(n), paint * 0.6)
    for j in range(8):
        y0, y1 = -l * 0.98 + j * l * 0.235, -l * 0.98 + (j + 1) * l * 0.235
        s.beam((0, y0, 0.16 + h * 1.02), (0, y1, 0.16 + h * 1.02), 0.2, WOOD, 0.04)
    if level < 2:
        s.beam((0, 0.25, 2.6), (0.12, 0.25, 4.1), 0.13, WOOD)
        with waving(s, lambda x, y, z: 1.6 * x):
            s.box((0.42, 0.25, 3.72), (0.62, 0.04, 0.42), CORAL, (0, 6, 0), 0.01, cuts=2)
    else:
        s.beam((0, 0.25, 2.6), (0, 0.25, 5.0), 0.16, WOOD)
        with s.at(0, 0.25, 0, 34):
            s.beam((-1.45, -0.12, 4.72), (1.45, -0.12, 4.72), 0.13, WOOD)
            for a in (-1, 1):
                s.beam((a * 1.62, -0.42, 3.02), (a * 1.15, 0.05, 2.35), 0.035, CREAM, 0.01)
            # The sail is full of wind: only its upper edge and its lower corners don't move.
            belly = lambda u, v: np.sin(np.pi * np.clip(v, 0, 1) ** 0.8) * (1 - 0.55 * u * u) + 0.35 * v
            sail = lambda u, v: (u * (1.3 + 0.32 * v), -0.14 - 0.85 * belly(u, v), 4.68 - 1.66 * v + 0.18 * v * (1 - u * u))
            with waving(s, lambda x, y, z: 2.4 * np.clip((4.68 - z) / 1.2, 0, 1) * (1.1 - np.clip(abs(x) / 1.62, 0, 1))):
                cloth(s, sail, [CORAL, CREAM, CORAL, CREAM, CORAL])
    if level >= 3:
        s.lathe((0, 0.25, 4.85), [(0.3, 0), (0.44, 0.1), (0.5, 0.5), (0.44, 0.52), (0.36, 0.3), (0, 0.3, PINK)], WOOD, 14)
        s.lathe((0, 0.25, 5.1), [(0.48, 0), (0.51, 0.05), (0.5, 0.1)], GOLD, 14)
        cushion(s, (0, 0.25, 5.3), (0.72, 0.72, 0.3), TEAL, 0, False)
    for a in (-1, 1):
        ear(s, a * 0.75, -1.7, 2.25, hull, 0.95, a * 18)
    s.lathe((1.55, -2.05, 0.55), [(0.34, -0.08), (0.46, -0.04), (0.46, 0.04), (0.34, 0.08), (0.27, 0)], CREAM, 18, (80, 0, 20))
    barrel(s, -1.85, -1.75)


def hut(s, x, y, z, yaw, colour):
    """A small hut for HouseTree."""
    with s.at(x, y, z, yaw, size=0.62):
        s.box((0, 0, 0), (1.9, 1.8, 0.16), vary(WARM), soft=0.04)
        s.box((0, 0, 0.62), (1.35, 1.3, 1.2), rgb("#E0A878"), soft=0.06, cuts=2)
        with s.at(0, -0.56):
            window(s, 0, 0.68, 0.34, colour=CREAM)
        roof(s, 1.35, 1.3, 1.2, 0.95, colour, rows=4, sag=0.03, rafters=False)


@made(3.8, 3.8, 3.9, grows=(2, 3))
def HouseTree(s, level):
    """The Listening Tree, which has ears. Levels 2 and 3 add a hut each."""
    bark = rgb("#B98A63")
    s.area = ((-2.1, -2.1, -0.1), (2.1, 2.1, 2.9))
    roots = [("", limb((0, 0, 0.1), (0, 0, 2.7), 1.35, 0.95), 0)] + [
        ("", limb((math.cos(a) * 1.0, math.sin(a) * 1.0, 0.45), (math.cos(a) * 1.85, math.sin(a) * 1.85, 0.0), 0.42, 0.12), 0.25) for a in (0.3, 1.2, 2.2, 3.2, 5.7, 4.0)
    ]
    ridge = lambda v, n: mix(bark, bark * V(0.74, 0.70, 0.80), step(0.1, 0.7, np.sin(np.arctan2(v[:, 1], v[:, 0]) * 15 + noise(v, 1.6) * 5)) * 0.8)
    s.blob(roots, 0.17, ridge, 0.05)
    with s.at(0, -1.32):
        door(s, 0, 1.0, 1.45, LEAF, DARKWOOD)
    for a, z in ((55, 1.75), (-60, 1.5)):
        with s.at(0, 0, 0, a), s.at(0, -1.12):
            window(s, 0, z, 0.28, colour=DARKWOOD)
    s.area = ((-2.6, -2.5, 2.1), (2.6, 2.5, 5.2))
    tops = [("", ball(p, r), 0.3) for p, r in (((0, 0, 3.35), 1.45), ((1.15, 0.3, 3.1), 1.05), ((-1.15, 0.2, 3.05), 1.1), ((0.2, -1.0, 3.0), 0.95), ((-0.1, 0.7, 4.05), 0.95))]
    green = lambda v, n: mix(rgb("#4B9A63"), rgb("#C6E27A"), step(2.3, 4.7, v[:, 2] + noise(v, 2.2) * 0.8)) * (0.94 + 0.12 * noise(v, 6))[:, None]
    s.blob(tops, 0.22, green, 0.05, sway=lambda v: 0.25 * step(2.6, 4.6, v[:, 2]))
    for a in (-1, 1):
        ear(s, a * 0.85, -0.35, 4.35, rgb("#8DC06A"), 1.25, a * 16)
    lantern(s, 1.15, -1.75, 1.5, 1.2)
    s.beam((0.95, -1.2, 1.95), (1.15, -1.78, 1.85), 0.08, DARKWOOD)
    if level >= 2:
        s.area = ((0.5, -1.6, 0.9), (2.3, 0.3, 2.5))
        s.blob([("", limb((0.7, -0.3, 1.35), (1.62, -0.72, 2.0), 0.26, 0.17), 0), ("", limb((1.62, -0.72, 2.0), (1.66, -0.74, 2.3), 0.17, 0.2), 0.1)], 0.12, ridge, 0.05)
        hut(s, 1.54, -0.74, 2.32, 20, CORAL)
    if level >= 3:
        hut(s, 0, 0.35, 4.98, 40, TEAL)


@made(4.0, 3.8, 4.2, grows=(2, 3))
def HouseAttic(s, level):
    """Upside-Down House: its floor is on top. Level 2 adds a lamp there, level 3 a bed with a canopy."""
    plum = rgb("#8E7BC0")
    old = s.m
    s.m = old @ Matrix.Translation((0, 0, 4.0)) @ Matrix.Rotation(math.pi, 4, "Y")
    cottage(s, plum, rgb("#F3D9C0"), CORAL, ears=False)
    s.m = old
    for i in range(8):  # the floor, with a rug and a cushion
        s.box(((i - 3.5) * 0.49, 0, 4.08), (0.46, 3.6 + 0.08 * (i % 2), 0.18), vary(WARM if i % 2 else WOOD), soft=0.04, cuts=2)
    for ring, (radius, colour) in enumerate(((1.25, CORAL), (0.95, rgb("#F3D9C0")), (0.65, plum))):
        s.lathe((0, 0.3, 4.17), [(radius, 0), (radius, 0.03 + 0.02 * ring)], colour, sides=20)
    if level < 3:
        cushion(s, (0, 0.3, 4.38), (0.75, 0.75, 0.3), rgb("#F6C650"), 20)
    with s.at(0, -1.72):
        s.beam((-0.55, -0.75, 0), (-0.42, -0.2, 2.5), 0.10, WOOD)  # the ladder up to the door
        s.beam((0.55, -0.75, 0), (0.42, -0.2, 2.5), 0.10, WOOD)
        for i in range(7):
            t = (i + 0.7) / 7.2
            s.beam((-0.55 + 0.12 * t, -0.75 + 0.55 * t, 2.5 * t), (0.55 - 0.12 * t, -0.75 + 0.55 * t, 2.5 * t), 0.08, WARM)
    for x in (-1.3, 1.3):
        for y in (-1.1, 1.1):
            s.beam((x * 1.15, y * 1.15, 0), (x, y, 2.1), 0.2, WOOD)
    for a in (-1, 1):
        ear(s, a * 1.1, -1.2, 4.2, plum, 0.95, a * 10)
    if level >= 2:
        with s.at(1.35, 1.25, 4.17):
            s.lathe((0, 0, 0), [(0.26, 0), (0.2, 0.08), (0.05, 0.12), (0.05, 1.25)], GOLD, 12)
            s.lathe((0, 0, 1.1), [(0.5, 0), (0.46, 0.08), (0.26, 0.6), (0, 0.62)], rgb("#FFE0A0"), 16, glow=0.6)
            s.lathe((0, 0, 1.08), [(0.5, 0), (0.53, 0.05), (0.49, 0.1)], CORAL, 16)
    if level >= 3:
        with s.at(-0.35, 0.3, 4.17):
            for a in (-1, 1):
                for b in (-1, 1):
                    s.beam((a * 0.85, b * 0.75, 0), (a * 0.85, b * 0.75, 1.45), 0.11, CREAM, 0.03)
            s.box((0, 0, 0.26), (1.75, 1.5, 0.2), WOOD, soft=0.04)
            cushion(s, (0, 0, 0.46), (1.65, 1.45, 0.34), GOLD, 0, False)
            cushion(s, (0.02, 0, 1.52), (2.1, 1.85, 0.42), TEAL, 0, False)


@made(4.2, 4.2, 3.4, grows=(2, 3))
def HousePyramid(s, level):
    """The Cushion Pyramid. Level 2 adds a biscuit on top, level 3 palms made of feather dusters."""
    colours = [rgb(c) for c in ("#E9A04C", "#55B8AE", "#F0806A", "#F6C650", "#8FB4E8", "#F79BA6")]
    z = 0.35
    for i, k in enumerate((4.0, 3.25, 2.5, 1.75, 1.05)):
        h = 0.78 - 0.05 * i
        cushion(s, (0.05 * (-1) ** i, 0.05, z), (k, k, h), colours[i], (0, 5, -4, 7, -8)[i])
        z += h * 0.80
    if level < 2:
        s.lathe((0, 0, z - 0.1), [(0.05, 0), (0.16, 0.1), (0.10, 0.26), (0, 0.3)], GOLD, 10)
    else:
        with s.at(0, 0.05, z + 0.5, 45):
            s.lathe((0, 0.1, 0), [(0.62, 0), (0.7, 0.05), (0.7, 0.15), (0.62, 0.2), (0, 0.21)], rgb("#E0A45C"), 18, (90, 0, 0))
            for i in range(9):
                a, k = i * 2.4, 0.09 + 0.055 * i
                s.lathe((math.cos(a) * k, -0.1, math.sin(a) * k), [(0.075, 0), (0.05, 0.05), (0, 0.06)], rgb("#7A4A34"), 7, (90, 0, 0))
    if level >= 3:
        for x, y, h, c in ((1.95, 0.75, 2.1, LEAF), (-1.85, -1.75, 2.3, TEAL), (1.8, 1.8, 2.9, TEAL)):
            s.beam((x, y, 0), (x * 0.97, y * 0.97, h), 0.12, WOOD, 0.03)
            s.lathe((x * 0.97, y * 0.97, h - 0.06), [(0.1, -0.1), (0.13, 0), (0.1, 0.1)], GOLD, 8)
            with s.at(x * 0.97, y * 0.97, h), waving(s, lambda x, y, z: 1.6 * np.hypot(x, y)):
                for i in range(9):
                    a = i * 0.698
                    for r0, r1, z0, z1, w in ((0.05, 0.38, 0.1, 0.24, 0.22), (0.34, 0.66, 0.26, -0.06, 0.2)):
                        s.beam((math.cos(a) * r0, math.sin(a) * r0, z0), (math.cos(a) * r1, math.sin(a) * r1, z1), w, vary(c, 0.08), 0.04, 0.09)
    with s.at(0, -1.92):
        door(s, 0, 0.95, 1.35, rgb("#B8632E"), GOLD)
    for a in (-1, 1):
        ear(s, a * 0.62, -0.45, 2.65, colours[3], 0.8, a * 16)


def turret(s, x, y, z, colour):
    with s.at(x, y, z):
        s.lathe((0, 0, -0.75), [(0.05, 0), (0.3, 0.3), (0.62, 0.75)], WOOD, 14)
        s.lathe((0, 0, 0), [(0.62, 0), (0.66, 0.05), (0.6, 0.1)], STONE, 14)
        round_wall(s, 0.58, 0.95, CREAM, 0, 16, 0)
        with s.at(0, 0, 0, math.degrees(math.atan2(y, x)) + 90), s.at(0, -0.52):
            window(s, 0, 0.5, 0.2)
        shingled(s, (0, 0, 0.9), 0.82, 1.15, colour, rows=4)


@made(3.6, 3.6, 6.4, grows=(2, 3))
def HouseTower(s, level):
    """The Long Way Down: a tower with a braid. Levels 2 and 3 add a turret each."""
    stones(s, 2.9, 2.9, 0.5)
    round_wall(s, 1.25, 4.4, rgb("#F6DCC6"), flare=0.2)
    with s.at(0, -1.46):
        door(s, 0, 0.9, 1.35, rgb("#8FB4E8"), STONE)
    for k, a in enumerate((40, -35, 25, 120, -120)):
        with s.at(0, 0, 0, a), s.at(0, -1.36 + 0.05 * k):
            window(s, 0, 1.6 + 0.62 * k, 0.25)
    s.lathe((0, 0, 4.35), [(1.3, 0), (1.55, 0.16), (1.55, 0.32), (1.4, 0.36)], WOOD, 24)
    round_wall(s, 1.4, 0.95, CREAM, 4.7, flare=0)
    with s.at(0, -1.38):
        window(s, 0, 5.2, 0.34, True, True)
    shingled(s, (0, 0, 5.6), 1.9, 2.2, rgb("#F08FA0"))
    for a in (-1, 1):
        ear(s, a * 0.85, -0.5, 6.35, rgb("#F08FA0"), 0.9, a * 18)
    braid = rgb("#F2C878")
    for i in range(13):
        z = 4.9 - i * 0.34
        s.lathe((0.42 + 0.05 * math.sin(i * 1.4), -1.66 - 0.03 * i * 0.4, z), [(0, -0.2), (0.13, -0.06), (0.13, 0.06), (0, 0.2)], vary(mix(braid, braid * 0.8, i % 2)), 8)
    s.lathe((0.42, -1.86, 0.42), [(0, -0.1), (0.09, 0), (0, 0.08)], PINK, 8)
    if level >= 2:
        turret(s, 1.25, -1.0, 2.75, rgb("#F08FA0"))
    if level >= 3:
        turret(s, -1.16, -1.14, 1.95, rgb("#F08FA0"))


@made(6.6, 5.2, 5.4)
def HouseEvening(s):
    """House With a Big Door, which is larger than the other cat houses."""
    dusk = rgb("#7C79C9")
    w, d, z, rise = 5.6, 4.4, 2.9, 2.6
    stones(s, w + 0.2, d + 0.2, 0.4)
    top = lambda x: z - 0.2 + rise * (1 - abs(x) / (w / 2 + 0.35)) ** 1.25
    for y, yaw in ((-d / 2, 0), (d / 2, 180)):
        with s.at(0, y, 0, yaw):
            wall(s, w, z, rgb("#F4E2D8"), top)
            if yaw == 0:
                door(s, 0, 3.1, 3.7, NIGHT, GOLD)
                for a in (-1, 1):
                    lantern(s, a * 2.15, -0.35, 2.0, 1.7)
            else:
                window(s, 0, 1.6, 0.5)
    for yaw, x in ((90, w / 2), (-90, -w / 2)):
        with s.at(x, 0, 0, yaw):
            wall(s, d, z, rgb("#F4E2D8"), lambda x: z)
            for q in (-1.1, 1.1):
                window(s, q, 1.6, 0.42, True, True)
    for a in (-1, 1):
        for b in (-1, 1):
            s.beam((a * w / 2, b * d / 2, 0), (a * w / 2, b * d / 2, z), 0.34, vary(STONE), 0.06)
    roof(s, w, d, z, rise, dusk, rows=10)
    for a in (-1, 1):
        ear(s, a * 1.35, -1.8, 4.5, dusk, 1.6, a * 16)


# ---------------------------------------------------------------- stores and works
def heap(s, x, y, z, r, h, coins):
    """A pile of coins."""
    s.lathe((x, y, z), [(r, -0.05), (r * 0.72, h * 0.45), (r * 0.3, h * 0.9), (0, h)], GOLD, 14, glow=0.2)
    for i in range(coins):
        a, t = i * 2.4, (i + 0.5) / coins
        lean = math.degrees(math.atan2(h, r)) * 0.7
        s.lathe((x + math.cos(a) * r * t, y + math.sin(a) * r * t, z + h * (1 - t) + 0.03), [(0.13, -0.025), (0.13, 0.025), (0, 0.03)], vary(GOLD * V(1, 1, 1.1), 0.05), 9, (0, lean, math.degrees(a)), glow=0.2)


def crown(s, x, y, z, r, colour=GOLD):
    s.lathe((x, y, z), [(r * 0.86, 0), (r, r * 0.55), (r * 0.92, r * 0.55), (r * 0.8, 0.02)], colour, 15, glow=0.15)
    for i in range(5):
        a = i * 1.2566 - 0.8
        s.lathe((x + math.cos(a) * r * 0.95, y + math.sin(a) * r * 0.95, z + r * 0.5), [(r * 0.3, 0), (0, r * 0.65)], colour, 5, glow=0.15)
        s.lathe((x + math.cos(a) * r * 0.95, y + math.sin(a) * r * 0.95, z + r * 1.12), [(0, 0), (r * 0.13, r * 0.1), (0, r * 0.22)], CORAL, 6)


def bow(s, x, y, z, yaw, colour, k=1.0):
    with s.at(x, y, z, yaw, 0, k):
        for a in (-1, 1):
            s.lathe((0, -0.06, 0), [(0.05, 0), (0.19, 0.24), (0.15, 0.34), (0, 0.36)], colour, 8, (0, a * 78, 0), squash=0.5)
            s.beam((a * 0.04, -0.05, 0), (a * 0.2, -0.09, -0.38), 0.05, colour * 0.94, 0.015, 0.14)
        s.lathe((0, -0.08, -0.08), [(0.06, 0), (0.1, 0.08), (0.06, 0.16)], colour * 0.9, 8)


def slipper(s):
    """A jester's slipper with bells, for CoinStorage."""
    violet, rose = rgb("#7A58B8"), rgb("#F58FA8")
    s.area = ((-1.1, -2.2, 0.1), (1.1, 1.4, 2.4))
    toe = [(0, -0.80, 0.50), (0, -1.20, 0.44), (0, -1.50, 0.78), (0, -1.56, 1.32), (0, -1.30, 1.74)]
    foot = field([("", limb((0, 0.36, 0.66), (0, -0.70, 0.62), 0.86, 0.78), 0)] + [("", limb(a, b, 0.46 - 0.1 * i, 0.36 - 0.09 * i), 0.1) for i, (a, b) in enumerate(zip(toe, toe[1:]))])
    both = lambda a, b, k=0.07: -join(-a, -b, k)
    opening = lambda p: p[:, 1] + 0.30 + (p[:, 2] - 0.4) * 0.35
    shape = lambda p: both(foot(p), both(join(p[:, 2] - 0.44, opening(p), 0.1), 0.17 - p[:, 2]))
    s.blob(shape, 0.07, lambda v, n: mix(rose, violet, step(-1.30, -1.22, v[:, 1])), 0.04)
    for a in (-1, 0, 1):  # the collar's points, each with a bell
        with s.at(a * 0.62, -0.72 + 0.16 * abs(a), 1.2 - 0.3 * abs(a), a * 52, 62 + 18 * abs(a)):
            s.lathe((0, 0, -0.1), [(0.36, 0), (0.24, 0.22), (0, 0.56)], GOLD, 5, squash=0.3)
            bell(s, 0, -0.02, 0.44, 0.1)
    bell(s, 0, -1.16, 1.76, 0.26)


def bell(s, x, y, z, r):
    s.lathe((x, y, z), [(r * math.cos(a), r * math.sin(a)) for a in np.linspace(-1.57, 1.57, 8)], GOLD, 12, glow=0.1)
    s.lathe((x, y, z), [(r * 1.02, -0.03), (r * 1.08, 0), (r * 1.02, 0.03)], GOLD * V(0.9, 0.8, 0.7), 12)


@made(3.2, 3.2, 3.4, grows=(4, 8))
def CoinStorage(s, level):
    """The Savings Sock, full of coins. Level 4 adds a small sock, level 8 a slipper and a crown."""
    wool, heel = rgb("#E8736A"), CREAM
    s.box((0, 0, 0.08), (3.2, 3.1, 0.2), vary(STONE), soft=0.07, cuts=4)
    s.area = ((-1.6, -1.7, 0.1), (1.6, 1.6, 3.3))
    sock = [("", limb((0, 0.45, 0.85), (0, 0.5, 2.6), 0.80, 0.72), 0), ("", limb((0, 0.35, 0.78), (0, -0.72, 0.66), 0.74, 0.60), 0.3)]
    knit = lambda v, n: mix(mix(np.ones((len(v), 3)) * wool, heel, np.maximum(step(-0.62, -0.80, v[:, 1]), np.maximum(step(2.45, 2.52, v[:, 2]), step(0.95, 1.12, v[:, 1]) * step(1.4, 1.1, v[:, 2])))), wool * 0.8, step(0.4, 0.9, np.sin(v[:, 2] * 15)) * 0.35)
    s.blob(lambda p: np.maximum(field(sock)(p), p[:, 2] - 2.8), 0.11, knit, 0.04)  # open at the top, so that the coins are visible
    s.lathe((0, 0.5, 2.62), [(0.78, 0), (0.90, 0.08), (0.90, 0.42), (0.74, 0.5), (0.66, 0.42)], heel, 22)
    s.lathe((0, 0.5, 2.78), [(0.72, 0), (0.5, 0.22), (0, 0.34)], GOLD, 16, glow=0.2)
    for _ in range(26):
        a, r = R.random() * 6.28, R.random() * 0.55
        s.lathe((math.cos(a) * r, 0.5 + math.sin(a) * r, 3.02 + 0.12 * R.random()), [(0.14, -0.025), (0.14, 0.025), (0, 0.03)], GOLD * V(1, 1, 1.1), 10, (R.random() * 50, R.random() * 50, 0), glow=0.2)
    for x, y in ((1.2, -1.1), (1.0, -1.35), (-1.2, -1.0)):
        s.lathe((x, y, 0.18), [(0.16, 0), (0.16, 0.05), (0, 0.06)], GOLD, 10, glow=0.2)
    if level < 8:
        with s.at(0, -1.28, 0.18):
            s.box((0, -0.05, 0.42), (0.72, 0.09, 0.46), WOOD, (-12, 0, 0), 0.03)
            paw(s, 0, -0.12, 0.42, 0.17, GOLD)
    for a in (-1, 1):
        ear(s, a * 0.52, 0.22, 3.2, wool, 0.66, a * 12)
    if level >= 4:
        with s.at(1.12, 0.35, 0.16, 35):
            s.area = ((-0.5, -1.0, 0), (0.5, 0.5, 1.6))
            little = [("", limb((0, 0.1, 0.36), (0, 0.12, 1.3), 0.34, 0.31), 0), ("", limb((0, 0.06, 0.32), (0, -0.42, 0.28), 0.31, 0.26), 0.12)]
            s.blob(little, 0.075, lambda v, n: mix(CREAM, TEAL, step(-0.25, 0.25, np.sin(v[:, 2] * 12 - 0.4))), 0.04)
            s.lathe((0, 0.12, 1.3), [(0.34, 0), (0.41, 0.05), (0.41, 0.22), (0.3, 0.26)], TEAL, 14)
            heap(s, 0, 0.12, 1.5, 0.3, 0.16, 8)
        with s.at(0, 0.48, 2.12):  # a garter
            s.lathe((0, 0, 0), [(0.80, 0), (0.86, 0.04), (0.86, 0.16), (0.80, 0.2)], GOLD, 22)
            bow(s, 0.6, -0.64, 0.1, 42, GOLD)
    if level >= 8:
        slipper(s)
        heap(s, 0, 0.5, 2.95, 0.62, 0.62, 30)
        with s.at(0, 0.48, 3.36, 20, 14):
            crown(s, 0, 0, 0, 0.38)


@made(4.4, 4.2, 3.4, grows=(4, 8))
def MaterialStorage(s, level):
    """The Plank Shed. Level 4 adds a smaller shed on its roof, level 8 a third one on top of that."""
    for x in (-1.75, 1.75):
        for y in (-1.5, 1.5):
            pole(s, x, y, 2.1, WOOD, 0.22)
    for k in range(5):
        for i in range(7):
            s.box((-0.95 + R.normal() * 0.02, -1.25 + i * 0.42, 0.16 + k * 0.27), (1.35, 0.38, 0.24), vary(WARM, 0.13), soft=0.03)
    for k in range(3):
        for i in range(5):
            s.box((0.85, -1.05 + i * 0.44, 0.16 + k * 0.27), (1.45, 0.4, 0.24), vary(rgb("#D98B55"), 0.13), soft=0.03)
    crate(s, 1.5, -1.65, 0, 0.55, 14)
    with s.at(0, 1.58, 0, 180):
        wall(s, 3.6, 2.0, rgb("#D98B55"), lambda x: 2.0 + 0.9 * (1 - abs(x) / 2.2), planks=True)
    roof(s, 3.7, 3.3, 2.05, 1.15, rgb("#7FA7C9"), rows=6, sag=0.05)
    for a in (-1, 1):
        ear(s, a * 0.66, -1.55, 2.95, rgb("#7FA7C9"), 0.85, a * 14)
    if level >= 4:
        with s.at(0, 0.15, 3.12, size=0.52):
            shed(s)
            if level >= 8:
                with s.at(0, 0.15, 3.12, size=0.55):
                    shed(s)


def shed(s):
    """A simpler Plank Shed, for the roof of MaterialStorage."""
    for i in range(5):
        s.box((-1.68 + i * 0.84, 0, 0), (0.8, 3.9, 0.2), vary(WARM, 0.1), soft=0.04)
    for x in (-1.7, 1.7):
        for y in (-1.4, 1.4):
            s.beam((x, y, -1.7), (x, y, 2.1), 0.26, vary(WOOD), 0.05)
    for k in range(4):
        s.box((-0.85, 0, 0.28 + k * 0.33), (1.4, 2.7, 0.3), vary(WARM, 0.13), soft=0.05)
        if k < 3:
            s.box((0.85, 0.1, 0.28 + k * 0.33), (1.4, 2.3, 0.3), vary(rgb("#D98B55"), 0.13), soft=0.05)
    roof(s, 3.7, 3.3, 2.05, 1.15, rgb("#7FA7C9"), rows=4, sag=0.05, rafters=False)
    for a in (-1, 1):
        ear(s, a * 0.66, -1.5, 2.95, rgb("#7FA7C9"), 1.0, a * 14)


def cattail(s, x, y, k):
    """A bulrush that looks like a cat's tail."""
    s.beam((x, y, 0), (x + 0.06, y, 1.15 * k), 0.06, LEAF, 0.015)
    for a in (-1, 1):
        s.beam((x, y, 0), (x + a * 0.28, y - 0.1, 0.8 * k), 0.1, vary(LEAF), 0.02, 0.03)
    fur = rgb("#E79A52")
    for i in range(4):
        s.lathe((x + 0.06 + 0.02 * i, y, k * (0.98 + 0.17 * i)), [(0.1, -0.02), (0.13, 0.06), (0.12, 0.17)] if i < 3 else [(0.12, -0.02), (0.1, 0.1), (0, 0.2)], CREAM if i == 3 else fur * (0.82 if i % 2 else 1.04), 9)


def scale(s, x, y):
    """A scale that hangs over the pond, with a fish on it."""
    with s.at(x, y, 0, 45):
        s.beam((0, 0, 0), (0, 0, 3.05), 0.24, vary(WOOD), 0.05)
        s.beam((0.3, 0, 2.85), (-1.55, 0, 2.85), 0.2, vary(WOOD), 0.05)
        s.beam((0, 0, 2.1), (-0.62, 0, 2.78), 0.14, vary(WOOD), 0.04)
        with s.at(-1.18, 0, 2.05):
            s.beam((0, 0, 0.5), (0, 0, 0.8), 0.09, GOLD, 0.02)
            s.lathe((0, 0.1, 0), [(0.5, -0.02), (0.64, 0.02), (0.64, 0.2), (0.52, 0.24)], CORAL, 22, (90, 0, 0))
            for yaw in (0, 180):
                with s.at(0, 0, 0, yaw):
                    s.lathe((0, -0.14, 0), [(0.52, 0), (0, 0.01)], rgb("#FFF6DC"), 22, (90, 0, 0), glow=0.2)
                    for i in range(8):
                        a = math.radians(-150 + i * 43)
                        s.box((math.sin(a) * 0.4, -0.16, math.cos(a) * 0.4), (0.06, 0.02, 0.13), DARKWOOD, (0, math.degrees(a), 0), 0.008)
                    s.beam((-0.06, -0.18, -0.05), (0.34, -0.18, 0.27), 0.03, CORAL * 0.85, 0.01, 0.09)
                    s.lathe((0, -0.17, 0), [(0.09, 0), (0.07, 0.04), (0, 0.05)], GOLD, 10, (90, 0, 0))
            for a in (-1, 1):
                ear(s, a * 0.36, 0, 0.52, CORAL, 0.42, a * 20, splay=0)
                s.beam((0, 0, -0.55), (a * 0.42, 0, -1.0), 0.04, CREAM, 0.01)
            s.lathe((0, 0, -1.08), [(0.2, 0), (0.48, 0.06), (0.5, 0.14), (0.4, 0.1), (0, 0.08)], GOLD, 16)
            fish(s, 0, 0, -0.88, 0, rgb("#F08FA0"), 1.3)


def spout(s, way, r, colour=rgb("#C4F1F0")):
    """A jet of water along a path."""
    way = np.array(way, float)
    ahead = np.gradient(way, axis=0)
    side = np.cross(ahead, (0, 0, 1))
    side /= np.linalg.norm(side, axis=1, keepdims=True)
    up = np.cross(side, ahead)
    up /= np.linalg.norm(up, axis=1, keepdims=True)
    n = [math.cos(a) * side + math.sin(a) * up for a in np.arange(6) * math.pi / 3]
    v = np.stack([way + k * r for k in n], 1).reshape(-1, 3)
    q = [[i * 6 + j, i * 6 + (j + 1) % 6, i * 6 + 6 + (j + 1) % 6, i * 6 + 6 + j] for i in range(len(way) - 1) for j in range(6)]
    s.add(v, q, np.stack(n, 1).reshape(-1, 3), colour, FALLS)
    x, y, z = way[-1]
    s.lathe((x, y, z), [(r * 4.5, 0, SEA), (r * 3, 0.02), (r * 1.5, 0.04), (0, 0.05)], CREAM, 12, glow=WATER)


def champion(s):
    """A fountain with a golden fish, for FishPond."""
    with s.at(-0.5, 0.0, 0.1, 45):
        s.lathe((0, 0, 0), [(0.6, 0), (0.58, 0.16), (0.44, 0.24), (0.4, 0.5), (0.52, 0.58), (0.52, 0.7), (0, 0.72)], STONE * 1.12, 16)
        fish(s, -0.36, 0, 1.82, 0, GOLD * V(1, 0.98, 0.9), 2.3, 84)
        with s.at(-0.26, 0, 2.64):
            crown(s, 0, 0, 0, 0.28, CORAL)
        spout(s, [(-0.55 - 0.95 * t, 0, 2.3 + 0.55 * t - 2.81 * t * t) for t in np.linspace(0, 1, 9)], 0.08)


def fish(s, x, y, z, yaw, colour, k=1.0, tilt=0):
    with s.at(x, y, z, yaw, 0, k):
        old = s.m
        s.m = s.m @ Matrix.Rotation(math.radians(tilt), 4, "Y")
        s.area = ((-0.6, -0.3, -0.2), (0.7, 0.3, 0.4))
        s.blob([("", ball((0, 0, 0.06), V(0.36, 0.15, 0.17)), 0), ("", turned(limb((0, 0, 0), (0.26, 0, 0.12), 0.04, 0.12), (0.3, 0, 0.06), (0, 0, 0), (1, 0.35, 1)), 0.06)], 0.06, colour, 0.02)
        s.lathe((-0.22, -0.12, 0.12), [(0.035, 0), (0, 0.02)], NIGHT, 8, (90, 0, 0))
        s.lathe((-0.22, 0.12, 0.12), [(0.035, 0), (0, 0.02)], NIGHT, 8, (-90, 0, 0))
        s.m = old


@made(5.4, 5.4, 1.6, grows=(4, 8))
def FishPond(s, level):
    """The Honest Pond. Level 4 adds a scale for the fish, level 8 a monument to the heaviest one."""
    n = 22
    for i in range(n):
        a = i / n * 6.283
        k = 0.34 + 0.12 * R.random()
        s.box((math.cos(a) * 2.35, math.sin(a) * 2.2, 0.14), (k * 2.1, k * 1.6, 0.42), vary(STONE, 0.1), (R.normal() * 6, R.normal() * 6, math.degrees(a) + 90), 0.12)
    rings = [(2.35, 0.10, rgb("#B9F0E6")), (1.9, 0.12, SEA), (1.0, 0.12, rgb("#4FB4CF")), (0, 0.12, rgb("#4FB4CF"))]
    s.lathe((0, 0, 0), rings, SEA, 30, glow=WATER)
    for x, y, yaw, c in ((0.5, -0.4, 30, CORAL), (-0.8, 0.5, 200, GOLD), (0.9, 0.9, 120, CREAM)):
        fish(s, x, y, 0.2, yaw, c)
    for x, y in ((-1.3, -0.9), (-1.0, -1.3), (1.5, 0.1)):
        s.lathe((x, y, 0.14), [(0.32, 0), (0.34, 0.03), (0, 0.05)], vary(LEAF), 12)
        s.lathe((x + 0.05, y, 0.2), [(0, -0.02), (0.12, 0.04), (0.06, 0.13), (0, 0.13)], PINK, 8)
    for i in range(6):
        s.box((1.55 + 0.0 * i, -2.5 + i * 0.27, 0.46), (1.0, 0.25, 0.08), vary(WARM, 0.1), soft=0.02)
    for y in (-2.45, -1.2):
        for x in (1.1, 2.0):
            pole(s, x, y, 0.75, WOOD, 0.13)
    s.beam((1.15, -1.1, 0.5), (0.55, -0.5, 1.5), 0.05, WOOD)
    with s.at(-1.9, 1.75):
        pole(s, 0, 0, 1.4)
        s.box((0, -0.08, 1.25), (1.05, 0.09, 0.6), WARM, (0, -4, 0), 0.03)
        s.box((0, -0.14, 1.25), (0.55, 0.04, 0.2), SEA, soft=0.03)
    if level >= 4:
        for x, y, k in ((-2.25, -0.9, 1.0), (-2.45, -0.45, 1.25), (-2.3, 0.05, 0.9), (-0.7, 2.3, 1.15), (-0.25, 2.42, 0.95), (-1.75, -1.7, 0.85)):
            cattail(s, x, y, k)
        scale(s, 1.62, 1.62)
    if level >= 8:
        champion(s)


def saw(s, steel, inlay):
    for i in range(12):
        a = i / 12 * 6.283
        s.box((0, math.cos(a) * 1.12, math.sin(a) * 1.12), (0.12, 0.34, 0.34), steel, (math.degrees(a) + 20, 0, 0), 0.03)
    s.lathe((-0.06, 0, 0), [(1.08, 0), (1.08, 0.12), (0.3, 0.13, GOLD), (0, 0.2, GOLD)], inlay, 24, (0, -90, 0))
    s.lathe((0.06, 0, 0), [(1.08, 0), (1.08, 0.05), (0.3, 0.06, GOLD), (0, 0.1, GOLD)], inlay, 24, (0, 90, 0))


@made(5.4, 4.2, 3.9, grows=(4, 8))
def PlankMill(s, level):
    """The Plank Works, a sawmill. Level 4 adds ear muffs on the roof, level 8 a blackboard and a golden saw."""
    with s.at(0.75, 0.2):
        cottage(s, rgb("#7BB58A"), rgb("#D9A070"), CORAL, w=3.6, d=3.2, boards=True)
    with s.at(-1.95, 0.1, 1.15):  # the saw is also a wheel
        saw(s, rgb("#C9D2E2"), rgb("#DCE3EF"))
    for y in (-1.0, 1.2):
        s.beam((-1.95, y, 0), (-1.95, 0.1, 1.15), 0.16, WOOD)
    s.lathe((-1.9, -2.0, 0.28), [(0.27, -0.7, WARM), (0.28, -0.69), (0.28, 0.69), (0.27, 0.7, WARM)], rgb("#A8774A"), 12, (90, 0, 90))
    s.lathe((-1.9, -1.45, 0.28), [(0.27, -0.7, WARM), (0.28, -0.69), (0.28, 0.69), (0.27, 0.7, WARM)], rgb("#B98A63"), 12, (90, 0, 90))
    planks(s, 1.9, -2.15, 4, 7)
    if level >= 4:
        with s.at(0.75, -1.15, 3.62):
            for a in (-1, 1):
                s.lathe((a * 0.86, 0, 0), [(0, -0.24), (0.36, -0.2), (0.46, 0), (0.36, 0.2), (0, 0.24)], PINK, 14, (0, 90, 0))
            band = [V(math.cos(a) * 0.9, 0, math.sin(a) * 1.02) for a in np.linspace(0.35, math.pi - 0.35, 9)]
            for a, b in zip(band, band[1:]):
                s.beam(a, b, 0.1, GOLD, 0.03, 0.2)
    if level >= 8:
        with s.at(0.75, 0.7, 4.2, -45, size=0.95):
            saw(s, GOLD * V(1, 0.94, 0.8), GOLD * V(1, 1.02, 1.15))
        with s.at(2.5, -1.95, 0, 42, size=0.88):
            for a in (-1, 1):
                s.beam((a * 0.62, 0.1, 0), (a * 0.42, 0, 1.9), 0.1, WOOD)
            s.box((0, -0.08, 1.3), (1.5, 0.08, 1.05), rgb("#3E7A68"), (-6, 0, 0), 0.02)
            for z in (0.76, 1.84):
                s.box((0, -0.09 + (z - 1.3) * 0.1, z), (1.6, 0.12, 0.1), WOOD, soft=0.02)
            s.box((-0.1, -0.15, 1.42), (0.85, 0.02, 0.16), CREAM, (0, 8, 0), 0.005)  # a drawing of a plank
            s.beam((0.5, -0.15, 1.05), (0.2, -0.15, 1.26), 0.05, CREAM, 0.005)


@made(4.4, 3.4, 2.7, grows=(3, 5))
def HealingTent(s, level):
    """The Nap Tent. Level 3 adds a moon on top, level 5 mattresses below the tent."""
    ground = s.m
    if level >= 5:
        for i, (c, yaw) in enumerate(((rgb("#8FB4E8"), 1), (PINK, -2))):
            cushion(s, (0, 0, 0.22 + 0.34 * i), (4.5 - 0.1 * i, 3.5 - 0.1 * i, 0.42), c, yaw, False)
        cushion(s, (0, -1.6, 0.13), (1.1, 0.5, 0.28), GOLD, 0, False)
        s.m = s.m @ Matrix.Translation((0, 0, 0.72))
    a_, b_ = rgb("#F9EBD6"), rgb("#7CC0C8")
    n, rows = 32, 7
    v, c, nn = [], [], []
    for r in range(rows):
        t = r / (rows - 1)
        for i in range(n + 1):
            e = math.radians(-62) + math.radians(304) * i / n + math.radians(90) * 0
            e = math.radians(-90 + 28) + math.radians(304) * i / n
            k = (1 - t) ** 1.25 + 0.02
            wob = 1 + 0.05 * math.cos(i * 6.283 / 4) * (1 - t)
            v.append((math.cos(e) * 2.05 * k * wob, math.sin(e) * 1.6 * k * wob, 2.55 * t ** 0.9))
            c.append(a_ if (i // 2) % 2 else b_)
            nn.append((math.cos(e), math.sin(e), 0.55))
    q = [[r * (n + 1) + i, r * (n + 1) + i + 1, (r + 1) * (n + 1) + i + 1, (r + 1) * (n + 1) + i] for r in range(rows - 1) for i in range(n)]
    s.add(v, q, nn, np.array(c))
    s.add(np.array(v) * V(0.98, 0.98, 0.99), [k[::-1] for k in q], -np.array(nn), np.array(c) * V(0.80, 0.72, 0.74))
    s.lathe((0, 0, 2.45), [(0.09, 0, WOOD), (0.07, 0.42, WOOD), (0.14, 0.46), (0, 0.66)], GOLD, 10)
    cushion(s, (-0.35, 0.1, 0.2), (1.25, 0.95, 0.34), PINK, 12, False)
    cushion(s, (0.62, -0.3, 0.18), (1.0, 0.85, 0.3), GOLD, -14, False)
    cushion(s, (-0.1, -1.05, 0.12), (0.95, 0.7, 0.2), rgb("#8FB4E8"), 4, False)
    for a in (-1, 1):
        ear(s, a * 0.5, -0.15, 2.0, b_, 0.75, a * 20)
        peg = a * (2.25 if level < 5 else 1.85)
        s.beam((peg, -1.1, 0), (a * 1.2, -0.75, 0.85), 0.03, CREAM, 0.008)
        s.box((peg, -1.1, 0.06), (0.09, 0.09, 0.24), WOOD, (0, a * 20, 0), 0.02)
    lantern(s, 0, -0.5, 1.35, 1.3)
    if level >= 3:
        with s.at(0, 0, 1.85, 45, size=0.95):
            MoonPaper(s)
    s.m = ground


def umbrella(s, x, y, z, r):
    """An open umbrella with eight panels in two colours."""
    with s.at(x, y, z, 20, -12):
        s.beam((0, 0, -0.4), (0, 0, 1.75), 0.1, WOOD)
        n, rows = 24, 5
        at = lambda i, t, k: V(math.cos(i / n * 6.283) * r * t, math.sin(i / n * 6.283) * r * t, 1.7 - 0.75 * t ** 2 + k)
        for g in range(8):
            c = CORAL if g % 2 else CREAM
            v = [at(g * 3 + i, (j / rows) * (1 - 0.05 * (i in (1, 2)) * (j == rows)) + 0.01, 0) for j in range(rows + 1) for i in range(4)]
            nn = [V(p[0] * 0.7, p[1] * 0.7, 1) for p in v]
            q = [[j * 4 + i, (j + 1) * 4 + i, (j + 1) * 4 + i + 1, j * 4 + i + 1] for j in range(rows) for i in range(3)]
            s.add(v, q, nn, c)
            s.add([p - V(0, 0, 0.03) for p in v], [k[::-1] for k in q], [-k for k in nn], c * V(0.8, 0.72, 0.74))
        s.lathe((0, 0, 1.7), [(0.07, 0), (0.1, 0.08), (0, 0.3)], GOLD, 8)


def sock(s, x, y, z, colour, k=1.0, yaw=0):
    """A sock on a washing line."""
    with s.at(x, y, z, yaw, 0, k):
        s.area = ((-0.35, -0.15, -0.62), (0.2, 0.15, 0.05))
        s.blob([("", limb((0, 0, 0), (0, 0, -0.4), 0.1, 0.11), 0), ("", limb((0, 0, -0.44), (-0.2, 0, -0.5), 0.11, 0.1), 0.05)], 0.07, lambda v, n: mix(colour, CREAM, np.maximum(step(-0.06, -0.02, v[:, 2]), step(-0.14, -0.18, v[:, 0]))), 0.03)


@made(5.6, 4.4, 4.4, grows=(3, 5))
def Warehouse(s, level):
    """Lost Property, with shelves and a very large glove. Level 3 adds a washing line with socks, level 5 an umbrella on the roof."""
    w, d, z, rise = 4.9, 3.9, 2.2, 2.0
    body, top_c = rgb("#E2B27E"), rgb("#9D86C9") * V(1.05, 1, 0.95)
    top_c = rgb("#6FA6C4")
    stones(s, w + 0.14, d + 0.14, 0.3)
    top = lambda x: z - 0.2 + rise * np.interp(abs(x) / (w / 2 + 0.35), (0, 0.42, 1), (1, 0.74, 0))
    for y, yaw in ((-d / 2, 0), (d / 2, 180)):
        with s.at(0, y, 0, yaw):
            wall(s, w, z, body, top, planks=True)
            if yaw == 0:
                door(s, -0.9, 1.15, 1.6, CORAL)
                s.box((1.05, -0.15, 1.05), (1.7, 0.12, 1.2), DARKWOOD * 0.6, soft=0.02)
                for i in range(8):
                    s.box((0.5 + (i % 4) * 0.37, -0.24, 0.68 + i // 4 * 0.55), (0.27, 0.16, 0.36), (PINK, TEAL, GOLD, CREAM, CORAL)[i % 5], (0, R.normal() * 8, 0), 0.06)
                for k in (0.46, 1.0, 1.62):
                    s.box((1.05, -0.26, k), (1.85, 0.28, 0.07), WOOD, soft=0.02)
                window(s, 0, 2.85, 0.36)
    for yaw, x in ((90, w / 2), (-90, -w / 2)):
        with s.at(x, 0, 0, yaw):
            wall(s, d, z, body, lambda x: z, planks=True)
            for q in (-1, 1):
                window(s, q * 0.95, 1.2, 0.34, False, True)
    roof(s, w, d, z, rise, top_c, rows=8, gambrel=True)
    for a in (-1, 1):
        ear(s, a * 0.95, -d / 2 + 0.3, z + 1.75, top_c, 1.15, a * 14)
    with s.at(2.35, -2.35, 0, -20):
        s.area = ((-0.6, -0.4, 0), (0.6, 0.4, 1.3))
        glove = [("", limb((0, 0, 0.2), (0, 0, 0.6), 0.24, 0.27), 0)] + [("", limb((x, 0, 0.62), (x * 1.5, 0, h), 0.10, 0.085), 0.05) for x, h in ((-0.2, 1.0), (-0.06, 1.12), (0.08, 1.12), (0.21, 1.0))] + [("", limb((0.2, 0, 0.45), (0.42, 0, 0.7), 0.10, 0.08), 0.06)]
        s.blob(glove, 0.07, lambda v, n: mix(CORAL, CREAM, step(0.22, 0.18, v[:, 2])), 0.03)
    if level >= 3:
        line = lambda t: V(-2.75 + 5.5 * t, -2.34, 2.75 - 1.5 * t * (1 - t))
        for i in range(8):
            s.beam(line(i / 8), line((i + 1) / 8), 0.05, CREAM, 0.012)
        for a in (-1, 1):
            pole(s, a * 2.75, -2.34, 2.95, WOOD, 0.14)
        with waving(s, lambda x, y, z: 1.8 * np.clip(2.5 - z, 0, 1)):
            for i in range(7):
                sock(s, *(line((i + 1) / 8) - V(0, 0, 0.04)), (TEAL, CORAL, GOLD, rgb("#8FB4E8"), PINK, TEAL, CORAL)[i], 1.15)
    if level >= 5:
        umbrella(s, 0.35, 0.7, 3.6, 1.75)


def mask(s, x, y, z, colour, mood, k=1.0, yaw=0):
    """A theatre mask of a cat: it laughs if mood is 1, and sulks if mood is -1."""
    line = rgb("#3B2638")

    def arc(x, z, r, up, wide, thick):
        s.area = ((x - r - 0.1, -0.3, z - 0.3), (x + r + 0.1, 0, z + 0.3))
        bow = [V(x + math.sin(a) * r, -0.155 + 0.05 * (abs(x) + abs(math.sin(a) * r)), z + up * (math.cos(a) - 0.6) * r) for a in np.linspace(-wide, wide, 5)]
        s.blob([("", limb(p, q, thick, thick), 0.01) for p, q in zip(bow, bow[1:])], 0.035, line, 0)

    with s.at(x, y, z, yaw, 0, k):
        s.lathe((0, 0, 0), [(0.5, -0.06), (0.52, 0), (0.42, 0.12), (0.2, 0.17), (0, 0.18)], colour, 20, (90, 0, 0))
        for a in (-1, 1):
            s.lathe((a * 0.34, 0, 0.34), [(0.2, 0), (0.12, 0.2), (0, 0.38)], colour, 8, (0, a * 30, 0), squash=0.45)
            arc(a * 0.2, 0.08, 0.11, mood, 1.2, 0.035)
        arc(0, -0.2, 0.2, -mood, 1.2, 0.04)


@made(6.6, 5.2, 5.2, grows=(2, 4))
def Museum(s, level):
    """The Foyer, with posters. Level 2 adds two masks over the door, level 4 a carpet and a golden cat on the roof."""
    pale, roofing = CREAM, rgb("#E48A86")
    w, d, z, rise = 5.8, 4.2, 2.7, 2.0
    s.box((0, 0, 0.12), (6.9, 5.3, 0.3), vary(STONE, 0.03), soft=0.08, cuts=10)
    for i in range(3):
        s.box((0, -2.55 - 0.26 * i, 0.22 - 0.09 * i), (3.0 + 0.16 * i, 0.45, 0.12), vary(STONE * 1.1, 0.02).clip(0, 1), soft=0.04)
    with s.at(0, 0, 0.26):
        top = lambda x: z - 0.15 + rise * (1 - abs(x) / (w / 2 + 0.35)) ** 1.25
        for y, yaw in ((-d / 2, 0), (d / 2, 180)):
            with s.at(0, y, 0, yaw):
                wall(s, w, z, pale, top, mitred=True)
                if yaw == 0:
                    door(s, 0, 1.5, 2.0, rgb("#C7566A"), GOLD)
                    for i, c in enumerate((TEAL, CORAL, GOLD, rgb("#8FB4E8"))):
                        x = (-2.3, -1.35, 1.35, 2.3)[i]
                        s.box((x, -0.16, 1.35), (0.78, 0.08, 1.15), GOLD, soft=0.03)
                        s.box((x, -0.21, 1.35), (0.64, 0.04, 1.0), c, soft=0.01, cuts=2)
                        paw(s, x, -0.24, 1.38, 0.26, CREAM)
                    window(s, 0, 3.35, 0.42, colour=GOLD)
        for yaw, x in ((90, w / 2), (-90, -w / 2)):
            with s.at(x, 0, 0, yaw):
                wall(s, d, z, pale, lambda x: z, mitred=True)
                for q in (-1.1, 0, 1.1):
                    window(s, q, 1.45, 0.36, True, True, GOLD)
        for x in (-2.85, -0.98, 0.98, 2.85):
            s.lathe((x, -d / 2 - 0.35, 0), [(0.22, 0), (0.2, 0.14), (0.14, 0.22), (0.13, z - 0.25), (0.2, z - 0.1), (0.22, z)], pale, 12)
        s.box((0, -d / 2 - 0.32, z + 0.08), (w + 0.5, 0.6, 0.22), pale, soft=0.05, cuts=6)
        for i in range(15):
            s.lathe((-2.9 + i * 0.414, -d / 2 - 0.66, z + 0.08), [(0.06, 0), (0.075, 0.05), (0, 0.1)], GLASS, 8, (90, 0, 0), glow=1.0)
        roof(s, w, d, z + 0.12, rise, roofing, rows=8, trim=pale)
        for a in (-1, 1):
            ear(s, a * 1.15, -d / 2 + 0.25, z + 1.65, roofing, 1.35, a * 14)
        if level >= 2:
            for a in (-1, 1):
                mask(s, a * 0.78, -d / 2 - 0.62, z + 0.78, GOLD if a > 0 else rgb("#8FB4E8"), a, 1.35, a * 10)
        if level >= 4:
            with s.at(0, -1.25, z + rise + 0.16, 38):
                s.box((0, 0, -0.2), (1.15, 1.05, 0.7), pale, soft=0.06, cuts=2)
                s.box((0, 0, 0.13), (1.3, 1.2, 0.12), GOLD, soft=0.03)
                with s.at(0, 0, 0.17, size=1.7):
                    sculpture(s, GOLD)
    if level >= 4:
        carpet(s, 1.5, [(-2.25, -2.8, 0.395), (-2.8, -3.06, 0.335)], 0.12)


@made(6.6, 5.4, 2.9, grows=(4, 8))
def Training(s, level):
    """The Rehearsal Yard, a fenced training ground. Level 4 adds a mirror, level 8 seats for an audience."""
    s.lathe((0, 0, 0.0), [(3.1, 0), (3.05, 0.06), (0, 0.08)], rgb("#F2D9A8"), 36, squash=0.82)
    for i in range(22):
        a = i / 22 * 6.283
        if abs(a - 4.71) < 0.42:
            continue
        x, y = math.cos(a) * 3.25, math.sin(a) * 2.7
        s.box((x, y, 0.36), (0.16, 0.16, 0.82 + R.random() * 0.1), vary(CREAM), (0, 0, math.degrees(a)), 0.05)
        b = a + 6.283 / 22
        if abs(b - 4.71) >= 0.42:
            for z in (0.32, 0.6):
                s.beam((x, y, z), (math.cos(b) * 3.25, math.sin(b) * 2.7, z), 0.09, vary(WARM))
    for x, y, z in ((-1.7, 0.9, 0.62), (-0.85, 1.35, 0.95), (0.1, 1.5, 1.3)):  # jumping posts with cushions
        s.lathe((x, y, 0.05), [(0.2, 0), (0.14, 0.1), (0.14, z - 0.15)], WOOD, 10)
        cushion(s, (x, y, z), (0.85, 0.85, 0.26), (PINK, TEAL, GOLD)[int(z * 2) % 3], 10, False)
    with s.at(1.75, 0.7, 0, 30):  # the hoop
        s.lathe((0, 0, 1.2), [(0.62, -0.05), (0.72, -0.05), (0.72, 0.05), (0.62, 0.05), (0.62, -0.05)], CORAL, 22, (90, 0, 0))
        pole(s, 0, 0, 0.55, WOOD, 0.12)
    with s.at(1.0, -0.9, 0, -16):  # a dummy made of sacks
        pole(s, 0, 0, 1.1)
        s.beam((-0.55, 0, 0.95), (0.55, 0, 0.95), 0.1, WOOD)
        s.lathe((0, 0, 0.5), [(0.22, 0), (0.33, 0.2), (0.30, 0.5), (0.14, 0.62), (0.27, 0.78), (0.26, 0.98), (0, 1.1)], rgb("#E3C48E"), 14)
        for a in (-1, 1):
            s.lathe((a * 0.1, -0.25, 1.36), [(0.045, 0), (0, 0.03)], NIGHT, 8, (90, 0, 0))
    barrel(s, -2.2, -0.7)
    crate(s, -1.65, -1.0, 0, 0.5, 14)
    with s.at(0, -2.25):
        for a in (-1, 1):
            pole(s, a * 0.95, 0, 2.2, WOOD, 0.2)
        s.box((0, 0, 2.15), (2.5, 0.14, 0.5), CORAL, soft=0.05, cuts=3)
        paw(s, 0, -0.09, 2.15, 0.22, CREAM)
        for a in (-1, 1):
            ear(s, a * 0.8, 0, 2.5, CORAL, 0.6, a * 10)
    bunting(s, (-0.95, -2.2, 2.2), (-2.6, 1.6, 1.9), 9)
    bunting(s, (0.95, -2.2, 2.2), (2.6, 1.6, 1.9), 9)
    for a in (-1, 1):
        pole(s, a * 2.6, 1.6, 1.95)
    if level >= 4:
        with s.at(1.15, 2.15, 0, 18):
            s.box((0, 0.04, 1.35), (1.5, 0.14, 2.3), GOLD, soft=0.05, cuts=2)
            s.box((0, -0.05, 1.35), (1.2, 0.03, 2.0), rgb("#BFE6F2"), soft=0.01, glow=0.12)
            s.beam((-0.35, -0.08, 0.9), (0.3, -0.08, 1.95), 0.02, CREAM, 0.005, 0.16)
            for a in (-1, 1):
                s.beam((a * 0.55, 0.5, 0), (a * 0.55, 0.1, 1.5), 0.1, WOOD)
                ear(s, a * 0.45, 0.05, 2.55, GOLD, 0.5, a * 12, splay=0)
                for i in range(5):
                    s.lathe((a * 0.68, -0.08, 0.5 + i * 0.43), [(0.1, 0), (0.07, 0.08), (0, 0.1)], GLASS, 8, (90, 0, 0), glow=1.1)
    if level >= 8:
        with s.at(-2.1, 1.95, 0, size=0.88):
            for i in range(2):
                s.box((0, 0.1 + i * 0.55, 0.3 + i * 0.32), (2.3, 0.55, 0.14), vary(WOOD), soft=0.03, cuts=2)
                s.box((0, 0.3 + i * 0.55, 0.14 + i * 0.16), (2.2, 0.1, 0.3 + i * 0.32), vary(WARM), soft=0.02)
                for k in range(3):
                    cushion(s, (-0.72 + k * 0.72, 0.08 + i * 0.55, 0.44 + i * 0.32), (0.58, 0.48, 0.2), (PINK, GOLD, TEAL)[(k + i) % 3], 0, False)
            for a in (-1, 1):
                for y, h in ((-0.25, 2.1), (0.95, 2.5)):
                    pole(s, a * 1.2, y, h, CREAM, 0.11)
            for i in range(9):
                x = -1.28 + i * 0.32
                s.beam((x, -0.5, 2.06), (x, 1.12, 2.6), 0.32, CORAL if i % 2 else CREAM, 0.015, 0.05)
                s.lathe((x, -0.5, 2.06), [(0, -0.2), (0.13, -0.1), (0.16, 0.02), (0, 0.03)], CORAL if i % 2 else CREAM, 8, squash=0.25)


@made(4.4, 3.2, 3.8)
def ThPortal(s):
    """The Stage Door: an arch of stone with the portal in it."""
    s.box((0, 0, 0.1), (4.3, 2.8, 0.26), vary(STONE, 0.03), soft=0.08, cuts=5)
    for i in range(2):
        s.box((0, -1.5 - 0.25 * i, 0.08 - 0.05 * i), (2.2 + 0.2 * i, 0.4, 0.14), vary(STONE * 1.08).clip(0, 1), soft=0.04)
    with s.at(0, 0.1, 0.2):
        n = 15
        arch = [V(-1.15, 0, 0)] + [V(-math.cos(a) * 1.15, 0, 1.75 + math.sin(a) * 1.2) for a in np.linspace(0, math.pi, n)] + [V(1.15, 0, 0)]
        for i, (a, b) in enumerate(zip(arch, arch[1:])):
            if i in (0, n):
                for k in range(5):
                    p, q = a + (b - a) * k / 5, a + (b - a) * (k + 1) / 5
                    s.beam(p, q, 0.52, vary(STONE, 0.08), 0.08, 0.6)
            else:
                s.beam(a, b, 0.52, vary(STONE if i % 2 else STONE * 1.1, 0.05).clip(0, 1), 0.08, 0.6)
        glow = lambda r: mix(rgb("#B79BFF"), rgb("#5B3FA8"), r)
        for side, rot in ((-0.06, 90), (0.06, -90)):
            with s.at(0, side, 1.55):
                s.lathe((0, 0, 0), [(1.2, 0, glow(1)), (0.8, 0, glow(0.6)), (0.35, 0, glow(0.15)), (0, 0, rgb("#F3E9FF"))], glow(1), 24, (rot, 0, 0), glow=0.85, squash=1.2 if rot > 0 else 1.2)
        for sd in (-1, 1):
            for i in range(4):
                s.lathe((sd * (0.72 + i * 0.13), -0.34, 0.05), [(0.11, 0), (0.09, 1.0), (0.07, 1.5), (0.09, 2.45 - 0.12 * (3 - i))], vary(rgb("#D0475B"), 0.06), 8)
            lantern(s, sd * 1.75, -0.25, 1.5, 1.5)
            s.beam((sd * 1.35, -0.2, 2.0), (sd * 1.78, -0.25, 1.98), 0.08, DARKWOOD)
        s.box((0, -0.32, 3.02), (1.5, 0.12, 0.42), GOLD, soft=0.05, cuts=2)
        paw(s, 0, -0.42, 3.02, 0.18, NIGHT)
        for a in (-1, 1):
            ear(s, a * 0.85, 0, 2.85, STONE * 1.06, 0.95, a * 22)


# ---------------------------------------------------------------- the foot of the town hall
# The things on and beside the stairs of the town hall. The stairs are part of the hall; the terraces before its wings are 0.46 high.
# Keep tall things away from the scaffold, which stands between -3.2 and -2.75, and from the way to the door.
def carton(s, card):
    for i in range(4):
        with s.at(0, 0, 0, 90 * i):
            s.box((0, -0.5, 0.3), (1.04, 0.06, 0.6), vary(card, 0.04), soft=0.02)
            s.box((0, -0.72, 0.56), (1.0, 0.42, 0.05), vary(card, 0.04), (26, 0, 0), 0.015)


def street_lamp(s, colour):
    s.lathe((0, 0, 0), [(0.24, 0), (0.2, 0.14), (0.08, 0.24), (0.06, 2.3), (0.1, 2.36)], colour, 12)
    s.lathe((0, 0, 2.36), [(0.10, 0, colour), (0.22, 0.06), (0.25, 0.3), (0.16, 0.5)], GLASS, 10, glow=1.1)
    s.lathe((0, 0, 2.82), [(0.32, 0), (0.24, 0.1), (0.05, 0.26), (0, 0.34)], colour, 12)


def sculpture(s, colour, asleep=False):
    """A sculpture of a cat."""
    if asleep:
        parts = [("", ball((0.12, 0.06, 0.24), V(0.46, 0.33, 0.27)), 0), ("", ball((-0.32, -0.16, 0.22), V(0.29, 0.25, 0.22)), 0.04), ("", limb((0.55, 0, 0.1), (0.34, -0.32, 0.09), 0.09, 0.09), 0.04), ("", limb((0.34, -0.32, 0.09), (0.0, -0.38, 0.09), 0.09, 0.07), 0.02)]
        head, tip = (-0.32, -0.16, 0.22), 0.15
    else:
        parts = [("", ball((0, 0.05, 0.33), V(0.24, 0.25, 0.3)), 0), ("", ball((0, -0.06, 0.76), V(0.29, 0.25, 0.23)), 0.05), ("", limb((0, 0.26, 0.14), (0.34, 0.16, 0.12), 0.08, 0.08), 0.04)]
        parts += [("", limb((a * 0.1, -0.14, 0.4), (a * 0.1, -0.2, 0.06), 0.08, 0.085), 0.03) for a in (-1, 1)]
        head, tip = (0, -0.06, 0.76), 0.15
    parts += [("", turned(limb((0, 0, -0.05), (0, 0, 0.25), 0.14, 0.035), (head[0] + a * 0.17, head[1], head[2] + tip), (0, a * 20, 0), (1, 0.6, 1)), 0.03) for a in (-1, 1)]
    s.area = ((-0.7, -0.5, 0), (0.65, 0.45, 1.3))
    s.blob(parts, 0.065, lambda v, n: mix(colour * V(0.86, 0.8, 0.84), colour * 1.06, step(0.1, 1.0, v[:, 2])).clip(0, 1), 0.04)
    for a in (-1, 1):  # closed eyes
        lid = [V(head[0] + a * (0.12 + x), head[1] - 0.25 + 0.35 * (0.02 + max(0, x)), head[2] - 0.02 + z) for x, z in ((-0.075, 0.02), (-0.03, -0.015), (0.03, -0.015), (0.075, 0.02))]
        for p, q in zip(lid, lid[1:]):
            s.beam(p, q, 0.036, colour * V(0.42, 0.34, 0.42), 0.01)
    s.lathe((head[0], head[1] - 0.25, head[2] - 0.08), [(0.035, 0), (0, 0.03)], PINK, 6, (90, 0, 0))


def carpet(s, wide, way, ground):
    """A carpet down some steps. way: for each step, the y where it begins, the y where it ends, and its height."""
    for (a, b, z), low in zip(way, [h for _, _, h in way[1:]] + [ground]):
        s.box((0, (a + b) / 2, z), (wide, a - b + 0.04, 0.04), RED, soft=0.012)
        s.box((0, b - 0.02, (z + low) / 2), (wide, 0.04, z - low), RED * 0.9, soft=0.012)
        for e in (-1, 1):
            s.box((e * (wide / 2 - 0.07), (a + b) / 2, z + 0.008), (0.1, a - b + 0.05, 0.045), GOLD, soft=0.012)
            s.box((e * (wide / 2 - 0.07), b - 0.025, (z + low) / 2), (0.1, 0.045, z - low), GOLD * 0.95, soft=0.012)


def sat_upon(s, top):
    """The box and the flower pot while the hall is a ruin: both are crushed, and one flower is left."""
    card = rgb("#D9A871")
    with s.at(3.05, -1.95, top, 14):
        for i in range(4):
            with s.at(0, 0, 0, 90 * i + 4):
                s.box((0, -0.82, 0.05), (0.98, 0.6, 0.05), vary(card, 0.05), (4 + 5 * (i % 2), 0, 0), 0.015)
        s.box((0, 0, 0.07), (1.1, 1.06, 0.07), card * 0.94, (1, -2, 0), 0.02, cuts=3)
        cushion(s, (0.05, 0, 0.13), (0.85, 0.85, 0.1), PINK * 0.92, 9, False)
    with s.at(-3.0, -2.1, top):
        for x, y, yaw in ((-0.4, 0.1, 20), (0.36, -0.22, 150), (0.2, 0.36, 80), (-0.16, -0.4, 250)):
            s.box((x, y, 0.05), (0.42, 0.26, 0.07), CORAL * 0.95, (8, 0, yaw), 0.025)
        s.lathe((0, 0, 0), [(0.46, 0), (0.3, 0.12), (0, 0.16)], DARKWOOD, 12)
        s.beam((0, 0, 0.1), (0.06, -0.02, 0.72), 0.05, LEAF, 0.01)
        s.lathe((0.06, -0.02, 0.7), [(0, -0.06), (0.17, 0), (0.08, 0.1), (0, 0.11)], PINK, 9)


def TownHallDown(s, level):
    """The things in front of the town hall's door: a box, a flower pot and others, which become more precious with the level."""
    top = 0.46
    if level < 1:
        return sat_upon(s, top)
    if level < 4:
        for i in range(6):
            s.box((-0.55 + i * 0.22, -2.56, 0.565), (0.21, 0.46, 0.05), CORAL if i % 2 else CREAM, soft=0.015)
    else:
        # The carpet ends where the cells of the hall end.
        carpet(s, 1.25 if level < 7 else 1.5, [(-2.28, -2.8, 0.555), (-2.8, -3.05, 0.495), (-3.05, -3.31, 0.37), (-3.31, -3.6, 0.26)], 0.13)
    # The box, which is the mayor's office: first of cardboard, then of stone, then of gold.
    matter = rgb("#E3B37C") if level < 7 else STONE * 1.14 if level < 10 else GOLD
    with s.at(3.05, -1.9, top, 14 if level < 7 else 0):
        if level >= 7:
            s.box((0, 0, 0.16), (1.3, 1.2, 0.34), STONE * 1.1, soft=0.06)
        with s.at(0, 0, 0.32 if level >= 7 else 0, size=0.95):
            carton(s, matter)
            if level >= 7:
                with s.at(0, 0.02, 0.22, 30, size=1.25):
                    sculpture(s, matter)
            else:
                cushion(s, (0, 0, 0.2), (0.9, 0.9, 0.26), PINK, 0, False)
            paw(s, 0, -0.53, 0.28, 0.3, CREAM if level < 7 else matter * 0.85)
            if level >= 10:
                cushion(s, (0, 0, 0.42), (0.98, 0.98, 0.3), RED, 0, False)
                crown(s, 0.02, -0.05, 1.46, 0.2, RED)
    if level < 7:
        with s.at(-3.0, -2.1, top, size=1.25):
            FlowPot(s)
    else:
        with s.at(-3.05, -2.02, top):
            s.box((0, 0, 0.3), (1.35, 1.0, 0.62), STONE * 1.1, soft=0.07)
            with s.at(0, 0, 0.6, 12, size=1.2):
                sculpture(s, matter, asleep=True)
    if level >= 4:
        for a in (-1, 1):
            with s.at(a * 2.1, -3.38, 0, size=0.92):
                street_lamp(s, NIGHT if level < 10 else GOLD)
    if level >= 7:  # at places where nothing hides the flags; the corner next to the camera stays free
        flag(s, 4.42, 3.1, 5.3, CORAL)
        flag(s, -2.95, -3.38, 4.9, CORAL)
    if level >= 10:  # footlights around the hall
        bulbs = [(a * x, -2.63) for a in (-1, 1) for x in (1.75, 2.25, 2.75, 3.25, 3.75)] + [(a * 3.78, y) for a in (-1, 1) for y in np.linspace(-2.1, 2.4, 9)]
        for x, y in bulbs:
            s.lathe((x, y, top - 0.02), [(0.13, 0, GOLD), (0.13, 0.05, GOLD), (0.12, 0.09), (0.09, 0.18), (0, 0.22)], GLASS, 8, glow=1.1)


def foot(level):
    s = Soup()
    TownHallDown(s, level)
    return s


def flag(s, x, y, h, colour):
    """A flag that ends in two ears. It points along the front of the hall, where the sun shines on it."""
    s.lathe((x, y, 0), [(0.3, 0, STONE), (0.26, 0.2, STONE), (0.1, 0.24), (0.08, h)], CREAM, 9)
    s.lathe((x, y, h), [(0.06, -0.02), (0.17, 0.1), (0.06, 0.28), (0, 0.3)], GOLD, 10)
    fold = lambda x: 0.09 * np.sin(x * 2.6) * np.clip(x * 2, 0, 1)
    length = lambda u, v: 0.04 + v * (1.3 + 0.55 * (1 - 2 * abs(abs(u) - 0.5)))
    with s.at(x, y, h - 0.75, 180), waving(s, lambda x, y, z: 2.6 * np.clip(x - 0.06, 0, 2)):
        cloth(s, lambda u, v: (length(u, v), fold(length(u, v)), u * 0.6), [vary(colour, 0.02) for _ in range(3)])
        for side, yaw in ((-1, 0), (1, 180)):
            with s.at(0.64, 0.085 + side * 0.01, 0, yaw):
                paw(s, 0, -0.01, 0, 0.62, CREAM)


# ---------------------------------------------------------------- decorations and other small things
def trapdoor(s, lit):
    """The entrance of the dungeon. It is lit while there is enough energy for a run."""
    for i in range(4):
        with s.at(0, 0, 0, 90 * i):
            s.box((0, -1.05, 0.12), (2.4, 0.36, 0.34), vary(STONE), soft=0.08, cuts=2)
    s.box((0, 0, 0.05), (1.8, 1.8, 0.08), GLASS if lit else NIGHT * 0.5, soft=0.01, glow=0.6 if lit else 0.02)
    for i in range(3):
        s.box((0, -0.66 + i * 0.38, 0.14 - 0.045 * i), (1.3 - 0.14 * i, 0.3, 0.16), vary(STONE * (0.85 - 0.2 * i)), soft=0.03, glow=0.1 * lit)
    with s.at(0, 0.9, 0.25, 0, 72):
        for i in range(5):
            s.box((-0.76 + i * 0.38, 0.85, 0), (0.36, 1.75, 0.12), vary(WOOD), soft=0.03)
        for y in (0.4, 1.3):
            s.box((0, y, 0.08), (1.8, 0.16, 0.08), GOLD, soft=0.02)
    for a in (-1, 1):
        pole(s, a * 1.05, -1.05, 0.75, DARKWOOD, 0.1)
        lantern(s, a * 1.05, -1.05, 0.75, 1.7, lit)


@made(1.6, 1.6, 0.5)
def Dungeon(s):
    trapdoor(s, lit=False)


@made(1.6, 1.6, 0.5)
def DungeonLit(s):
    trapdoor(s, lit=True)


@made(1, 1, 1)
def GiftBox(s):
    """A box with two eyes in it."""
    card = rgb("#E3B37C")
    s.box((0, 0, 0.48), (1.3, 1.1, 0.96), card, soft=0.05, cuts=3)
    for a in (-1, 1):
        s.box((a * 0.42, 0, 1.02), (0.5, 1.12, 0.05), card * 1.05, (0, a * -14, 0), 0.02)
    s.box((0, 0, 0.5), (0.22, 1.14, 1.0), CORAL, soft=0.03)
    s.lathe((0, -0.58, 0.55), [(0.17, 0), (0.15, 0.05), (0, 0.06)], GOLD, 12, (90, 0, 0))
    for a in (-1, 1):
        s.lathe((a * 0.33, -0.56, 0.62), [(0.10, 0), (0, 0.01)], NIGHT, 12, (90, 0, 0))
        s.lathe((a * 0.33, -0.57, 0.62), [(0.05, 0), (0, 0.012)], GLASS, 10, (90, 0, 0), glow=1.2)
        ear(s, a * 0.42, 0, 1.12, card, 0.45, a * 14)


def bench(s, seat):
    for x in (-0.7, 0.7):
        s.box((x, 0, 0.2), (0.14, 0.5, 0.42), DARKWOOD, soft=0.04)
        s.beam((x, 0.22, 0.4), (x, 0.36, 1.0), 0.12, DARKWOOD)
    for i in range(3):
        s.box((0, -0.17 + i * 0.17, 0.44), (1.75, 0.15, 0.08), vary(seat), soft=0.03)
    for z, y in ((0.66, 0.28), (0.88, 0.33)):
        s.box((0, y, z), (1.75, 0.07, 0.16), vary(seat), (-12, 0, 0), 0.03)


@made(2, 1, 1)
def BencPark(s):
    bench(s, rgb("#E9A76A"))


@made(2, 1, 1)
def BencMitten(s):
    """A bench with a small flag."""
    bench(s, rgb("#8FB4E8"))
    s.beam((0.75, 0.3, 0.4), (0.78, 0.3, 2.0), 0.06, WOOD)
    with waving(s, lambda x, y, z: 1.6 * np.clip(x - 0.8, 0, 1)):
        s.box((1.08, 0.3, 1.78), (0.6, 0.03, 0.38), CORAL, (0, 4, 0), 0.01, cuts=2)


@made(1, 1, 1)
def FlowPot(s):
    s.lathe((0, 0, 0), [(0.26, 0), (0.36, 0.42), (0.42, 0.46), (0.42, 0.56), (0.34, 0.56), (0, 0.5, DARKWOOD)], CORAL, 16)
    for i in range(9):
        a, r = i * 2.4, 0.08 + 0.022 * i
        p = (math.cos(a) * r, math.sin(a) * r, 0.78 + 0.1 * math.cos(i))
        s.beam((p[0] * 0.5, p[1] * 0.5, 0.5), p, 0.035, LEAF, 0.01)
        s.lathe(p, [(0, -0.06), (0.12, 0), (0.06, 0.08), (0, 0.09)], (PINK, GOLD, CREAM)[i % 3], 8)


@made(1, 1, 2)
def FlowBeans(s):
    for a in range(3):
        e = a * 2.09
        s.beam((math.cos(e) * 0.4, math.sin(e) * 0.4, 0), (0, 0, 1.9), 0.07, WOOD)
    for i in range(26):
        t = i / 26
        e, r = i * 1.1, 0.42 * (1 - t) + 0.05
        s.lathe((math.cos(e) * r, math.sin(e) * r, 0.15 + t * 1.7), [(0, -0.1), (0.14, 0), (0.09, 0.08), (0, 0.12)], vary(LEAF, 0.14), 7, (50, 0, math.degrees(e)))
        if i % 5 == 2:
            s.lathe((math.cos(e) * r * 1.3, math.sin(e) * r * 1.3, 0.15 + t * 1.7), [(0, -0.08), (0.07, 0), (0, 0.07)], CORAL, 7)


@made(1, 1, 2)
def LampTall(s):
    street_lamp(s, NIGHT)


@made(3, 1, 2)
def LampString(s):
    for x in (-1.5, 1.5):
        pole(s, x, 0, 2.1, WOOD, 0.13)
    for i in range(10):
        at = lambda t: V(-1.5 + 3 * t, 0, 2.0 - 1.5 * t * (1 - t))
        s.beam(at(i / 10), at((i + 1) / 10), 0.03, NIGHT, 0.008)
        if i < 9:
            p = at((i + 1) / 10)
            s.lathe(p - V(0, 0, 0.2), [(0, 0), (0.09, 0.05), (0.05, 0.16), (0, 0.17)], GLASS, 8, glow=1.1)


@made(1, 1, 1)
def BoxOpen(s):
    carton(s, rgb("#E3B37C"))
    cushion(s, (0, 0, 0.16), (0.9, 0.9, 0.2), PINK, 0, False)


@made(1, 1, 1)
def BoxTaped(s):
    """A closed box with a lot of tape around it."""
    card = rgb("#D9A56C")
    s.box((0, 0, 0.42), (1.1, 0.95, 0.84), card, soft=0.04, cuts=2)
    for a, r in ((0.0, 0), (0.28, 18), (-0.25, -24)):
        s.box((a, 0, 0.43), (0.14, 1.0, 0.9), CREAM, (0, 0, r * 0.2), 0.02)
    s.box((0, 0, 0.43), (1.16, 0.14, 0.9), CREAM, soft=0.02)


@made(1, 1, 2)
def MoonPaper(s):
    s.beam((0, 0.05, 0), (0, 0.05, 1.2), 0.08, WOOD)
    # Between the outer and the inner arc, from tip to tip; it bulges in the middle like a paper lantern.
    steps, around = 40, 10
    t, e = np.meshgrid(np.linspace(0, 1, steps), np.arange(around) / around * 2 * math.pi, indexing="ij")
    arc = lambda x, z, r, start, end: np.stack([x + r * np.cos(start + (end - start) * t), t * 0, z + r * np.sin(start + (end - start) * t)], -1)
    outer, inner = arc(0, 1.75, 0.72, 1.165, 5.744), arc(0.34, 1.86, 0.56, 1.671, 5.238)
    across = outer - inner
    width = np.linalg.norm(across, axis=2, keepdims=True)
    cos, sin = np.cos(e)[..., None], np.sin(e)[..., None] * V(0, 1, 0)
    v = (outer + inner) / 2 + across / 2 * cos + width * 0.2 * sin
    n = across / np.maximum(width, 1e-6) * cos * 0.4 + sin
    q = [[i * around + j, i * around + (j + 1) % around, (i + 1) * around + (j + 1) % around, (i + 1) * around + j] for i in range(steps - 1) for j in range(around)]
    s.add(v.reshape(-1, 3), q, n.reshape(-1, 3) + V(0, 0, 1e-4), rgb("#FFE9A8"), glow=0.5)


@made(1, 1, 1)
def MilkBottle(s):
    s.box((0, 0, 0.04), (1.1, 0.9, 0.12), vary(STONE), soft=0.04)
    s.lathe((0, 0, 0.1), [(0.2, 0), (0.22, 0.05), (0.22, 0.5), (0.11, 0.72), (0.12, 0.86), (0, 0.87, GOLD)], rgb("#FFFDF6"), 16)
    s.box((0.32, -0.2, 0.14), (0.34, 0.26, 0.02), CREAM, (0, 0, 18), 0.004)
