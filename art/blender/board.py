"""The boards of hunts and dungeons: tiles, what floats or stands around them, the door, boosters.
blender -b --python board.py [-- NAME ...]"""
import sys, os, zlib

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from parts import *
import nature, parts

HALF = 2.34  # half the width of a tile; the centres of two tiles are 5 apart
MOUND, HOLLOW = 0.43, -0.45  # the height in the middle of a closed and of a dug tile, as in the templates in content/scenes/Board
WATER = -2.6  # the height of the water around dungeon rooms
TURF, SOIL, DEEP, MOSS = map(rgb, ("#58AC68", "#CF8C62", "#6F55A0", "#62A878"))
PAVING, VELVET, BRICK, IRON = map(rgb, ("#A08FC6", "#A4508B", "#8A77AE", "#5A4F80"))
R = None


def between(a, b):
    return a + R.random() * (b - a)


def put(s, other, x=0, y=0, z=0, yaw=None, size=1, two_sided=False):
    v, f, n, c, uv = other.arrays()
    with s.at(x, y, z, between(0, 360) if yaw is None else yaw, size=size):
        s.add(v, f + [q[::-1] for q in f] if two_sided else f, n, c, uv[:, 0], uv[:, 1])


def front(s):
    """Removes the faces that the game's camera never sees: it always looks from the same side, and tiles are never turned."""
    v, f = s.arrays()[:2]
    tri = triangles(v, f)
    n = np.cross(v[tri[:, 1]] - v[tri[:, 0]], v[tri[:, 2]] - v[tri[:, 0]])
    eyes = [
        (math.cos(yaw) * math.cos(pitch), math.sin(yaw) * math.cos(pitch), math.sin(pitch))
        for yaw in np.radians((-85, -45, -5))
        for pitch in np.radians((10, 57))
    ]
    s.f = tri[(n @ np.array(eyes).T > 0).any(1)].tolist()
    return s


def mirrorable(s):
    """Adds the back of each face, because the game mirrors some models, which turns their faces inside out."""
    s.f = s.f + [q[::-1] for q in s.f]
    return s


# ---------------------------------------------------------------- the tiles of a hunt
def rounded_square(p, half, r=0.42):
    q = np.abs(p[:, :2]) - np.reshape(half - r, (-1, 1))
    return np.hypot(np.maximum(q[:, 0], 0), np.maximum(q[:, 1], 0)) + np.minimum(np.maximum(q[:, 0], q[:, 1]), 0) - r


def slab(state, top, side, floor, seed):
    """A floating piece of dream garden. Closed: a mound; Open: a dug hollow; Goal: the hollow that held a target."""
    s = Soup()

    def f(p):
        z = p[:, 2]
        n = noise(p, 1.4, seed) - 0.5
        wall = rounded_square(p, HALF - np.clip(-z - 0.9, 0, 9) * 0.42) + n * 0.28 * step(-0.1, -0.7, z)
        d = np.maximum(wall, np.maximum(z, -z - 3.3 - n * 2.2))
        if state == "Closed":
            return 0.8 * join(d, np.maximum(ball((0, 0, MOUND - 0.98), V(2.2, 2.2, 0.98))(p), -z - 0.3), 0.22)
        return -0.8 * join(-d, ball((0, 0, HOLLOW + 1), V(2.0, 2.0, 1.0))(p), 0.16)

    def colour(v, n):
        z = v[:, 2] + (noise(v, 3.2) - 0.5) * 0.22
        r = np.hypot(v[:, 0], v[:, 1])
        c = mix(DEEP, side, step(-2.3, -0.45, z))
        c = mix(c, mix(side, CREAM, 0.45), step(0.45, 0.7, noise(v * V(0.4, 0.4, 2.6), 1.9)) * 0.45)
        covered = step(-0.34, -0.20, z + (noise(v, 2.6, 8) - 0.5) * 0.25)
        if state != "Closed":
            covered = covered * step(1.66, 1.82, r + (noise(v, 3, 2) - 0.5) * 0.35)
            hollow = mix(mix(floor, CREAM, 0.25), rgb("#9B6BC0") if state == "Goal" else floor * 0.86, step(1.5, 0.6, r))
            c = mix(c, hollow, step(2.0, 1.8, r) * (v[:, 2] > -0.7))
        return mix(c, top(v, n), covered)

    s.area = ((-HALF - 0.1, -HALF - 0.1, -4.5), (HALF + 0.1, HALF + 0.1, 0.6))
    s.blob(f, 0.21, colour, 0.15, sway=lambda v: np.where(v[:, 2] > -0.3, 0.004, 0))
    return s


def mound_height(x, y):
    return max(0, MOUND - 0.98 + 0.98 * math.sqrt(max(0, 1 - (x * x + y * y) / 4.84)))


def spots(state, count):
    """Positions for grass and flowers: all over a mound, or around a hollow."""
    for _ in range(count):
        a = between(0, 6.28)
        if state == "Closed":
            d = math.sqrt(R.random()) * 2.0
            x, y = math.cos(a) * d, math.sin(a) * d
            yield x, y, mound_height(x, y) - 0.02
        else:
            d = between(2.02, 2.32) * 1.3
            yield np.clip(math.cos(a) * d, -2.1, 2.1), np.clip(math.sin(a) * d, -2.1, 2.1), -0.02


def blades(s, x, y, z, size):
    """A tuft whose blades all face the camera, so that one side of them is enough."""
    for _ in range(7):
        a, h = between(0, 6.28), between(0.16, 0.33) * size
        lean = V(math.cos(a), math.sin(a), 0)
        foot, half = V(x, y, z) + lean * between(0, 0.16) * size, V(0.707, 0.707, 0) * 0.036 * size
        tip = foot + lean * h * 0.5 + V(0, 0, h)
        paint = np.array([rgb("#74B25A"), rgb("#74B25A"), rgb("#C4E182")])
        s.add([foot - half, foot + half, tip], [[0, 1, 2]], [(0, 0, 1)] * 3, paint, 0, np.array([0, 0, 1.0]))


def moon_dust(s):
    """Glowing dust where a paper moon was dug out."""
    for _ in range(14):
        a, d = between(0, 6.28), between(0.2, 1.35)
        z = HOLLOW + 1 - math.sqrt(1 - d * d / 4)
        s.lathe((math.cos(a) * d, math.sin(a) * d, z + 0.02), [(between(0.06, 0.12), 0), (0, 0.05)], rgb("#FFE9A0"), 4, glow=1.2)


def grass_tile(state, seed):
    tip = mix(TURF, rgb("#D2EE84"), 0.45)
    turf = lambda v, n: mix(TURF, tip, np.clip(noise(v, 1.1, seed) * 1.1 - 0.1 + (n[:, 2] - 0.8) * 0.4, 0, 1))
    s = slab(state, turf, SOIL, rgb("#C6825A"), seed)
    for i, (x, y, z) in enumerate(spots(state, 80 if state == "Closed" else 34)):
        if i % 13 in (0, 5):
            put(s, nature.flower(*((nature.CREAM, 6) if i % 13 else (nature.PINK, 5))), x, y, z, size=between(1.1, 1.6))
        else:
            blades(s, x, y, z, between(1.1, 1.6))
    if state == "Goal":
        moon_dust(s)
    return front(s)


def stone_tile(state, seed):
    """An old terrace: nine flagstones with moss between them. Digging leaves only pieces of those in the corners."""
    s = slab(state, lambda v, n: mix(MOSS * 0.85, MOSS * 1.1, noise(v, 1.6, seed)), rgb("#C79A8E"), rgb("#DDAE82"), seed)
    for i in (-1, 0, 1):
        for j in (-1, 0, 1):
            if state == "Closed":
                flagstone(s, i * 1.43, j * 1.43, 1.34, mound_height)
            elif i and j:
                flagstone(s, i * 1.7, j * 1.7, 0.85, lambda x, y: 0)
    for i in range(16):
        x, y = R.choice((-0.72, 0.72)), between(-2.1, 2.1) if state == "Closed" else R.choice((-2.05, 2.05))
        x, y = (x, y) if i % 2 else (y, x)
        z = mound_height(x, y) + 0.03 if state == "Closed" else 0
        if i % 5 == 0:
            put(s, nature.flower(nature.CREAM, 6), x, y, z, size=between(1.3, 1.7))
        else:
            blades(s, x, y, z, between(1.2, 1.6))
    if state == "Goal":
        moon_dust(s)
    return front(s)


def flagstone(s, x, y, size, height):
    """A flagstone that follows the ground, with worn corners."""
    paint = mix(PAVING * 0.82, rgb("#B9B4DC"), R.random())
    turn, k = between(-0.06, 0.06), 16
    a = (np.arange(k) + 0.5) / k * 2 * math.pi
    reach = size / 2 * between(0.94, 1) / (abs(np.cos(a)) ** 6 + abs(np.sin(a)) ** 6) ** (1 / 6)
    v, n, c = [(x, y, height(x, y) + 0.15)], [(0, 0, 1)], [paint * 1.04]
    for inset, lift, slope, shade in ((0.86, 0.15, 0.1, 1.04), (0.97, 0.1, 0.9, 0.98), (1.02, -0.1, 3, 0.8)):
        for t, r in zip(a + turn, reach * inset):
            at = (x + math.cos(t) * r, y + math.sin(t) * r)
            v.append((*at, height(*at) + lift))
            n.append((math.cos(t) * slope + x * 0.1, math.sin(t) * slope + y * 0.1, 1))
            c.append(paint * shade)
    ring = lambda i, j: 1 + i * k + j % k
    faces = [[0, ring(0, j), ring(0, j + 1)] for j in range(k)]
    faces += [[ring(i, j), ring(i + 1, j), ring(i + 1, j + 1), ring(i, j + 1)] for i in range(2) for j in range(k)]
    s.add(v, faces, n, np.array(c))


# ---------------------------------------------------------------- what floats around a hunt
def islet(s, x, y, z, r):
    def f(p):
        depth = np.clip(-p[:, 2], 0, 9)
        wall = np.hypot(p[:, 0], p[:, 1]) - (1 - depth**1.5 * 0.5) + (noise(p, 2.2, 5) - 0.5) * 0.3 * step(0, 0.4, depth)
        return -0.7 * join(-wall, -p[:, 2], 0.15)

    paint = lambda v, n: mix(mix(DEEP, SOIL, step(-1.2, -0.3, v[:, 2])), mix(TURF, rgb("#DDF09A"), 0.3), step(-0.3, -0.12, v[:, 2]))
    with s.at(x, y, z, between(0, 360), size=r):
        s.area = ((-1.2, -1.2, -1.8), (1.2, 1.2, 0.1))
        s.blob(f, 0.27 if r > 0.5 else 0.5, paint, 0.2)


def small_tree(low, high):
    s = Soup()
    s.lathe((0, 0, 0), [(0.22, 0), (0.13, 0.25), (0.1, 1.2)], nature.TRUNK, 7)
    nature.crown(s, [((0, 0, 1.65), 0.62), ((0.42, 0.1, 1.35), 0.42), ((-0.38, -0.1, 1.38), 0.44)], 0.22, low, high, 1.0, 2.2, 0.03)
    return s


def crystals():
    s = Soup()
    shards = (0, 0, 1.0, 0.2, 4, "#9FE8E6"), (0.26, 0.05, 0.66, 0.15, 24, "#C9B4FF"), (-0.24, 0.08, 0.6, 0.15, -22, "#FFB6D9")
    for x, y, h, r, t, c in shards:
        s.lathe((x, y, -0.05), [(r * 0.7, 0), (r, h * 0.25), (r * 0.85, h * 0.72), (0, h)], rgb(c), 6, (-t * 0.3, t, 0), glow=0.35)
    return s


def garden(r, z, thing=None, size=1):
    """An islet with a thing on it, far enough below the tiles not to look like one of them."""
    s = Soup()
    islet(s, 0, 0, z, r)
    if thing:
        put(s, thing, 0, 0, z, size=size)
    islet(s, r + 0.6, 0.5, z - 0.9, 0.3)
    return s


def pebbles():
    s = Soup()
    for x, y, z, r in ((0.3, 0.2, -1.6, 0.48), (-0.8, -0.5, -2.3, 0.3), (1.0, -0.9, -2.6, 0.22)):
        islet(s, x, y, z, r)
    put(s, nature.flower(nature.PINK), 0.3, 0.2, -1.6, size=1.5)
    return s


def stars(colour):
    """Two stars that float below the board."""
    s = Soup()
    for x, y, z, k in ((0.9, 0.4, -3.2, 1), (-1.1, -0.3, -4.3, 0.6)):
        for turn in (0, 90):
            for yaw in (45, 135) if turn else (0,):
                shape = [(0, -0.34 * k), (0.07 * k, -0.06 * k), (0.07 * k, 0.06 * k), (0, 0.34 * k)]
                s.lathe((x, y, z), shape, colour, 4, (0, turn, yaw), glow=0.6)
    return s


# ---------------------------------------------------------------- the dungeon: a flooded cellar under the stage
def candle(s, x, y, z, h=0.4):
    s.lathe((x, y, z), [(0.2, 0), (0.2, 0.04), (0.1, 0.06), (0.09, h), (0, h)], CREAM, 8, glow=0.25)
    s.lathe((x, y, z + h + 0.02), [(0, 0), (0.075, 0.08), (0.05, 0.17), (0, 0.3)], GLASS, 6, glow=1.6)


def cellar_tile(state, seed):
    """Floorboards on a brick pier. A closed tile is covered by an old curtain."""
    s = Soup()
    s.box((0, 0, -1.7), (4.1, 4.1, 2.7), BRICK * 0.6)
    for row in range(5):
        for yaw in (0, 90):
            with s.at(yaw=yaw):
                edges = np.clip(np.arange(-3, 4) * 1.1 + row % 2 * 0.55, -2.2, 2.2)
                for a, b in zip(edges, edges[1:]):
                    if b - a > 0.1:
                        s.box(((a + b) / 2, -2.03, -0.6 - row * 0.48), (b - a - 0.05, 0.3, 0.43), vary(BRICK, 0.1), soft=0.06)
    for i in range(7):
        paint = vary(rgb("#D9A468"), 0.07)
        s.box(((i - 3) * 0.665, between(-0.04, 0.04), -0.17), (0.63, 4.64, 0.34), paint, soft=0.05, cuts=3)
        for y in (-2.05, 2.05):
            s.lathe(((i - 3) * 0.665, y, 0), [(0.05, 0), (0, 0.02)], IRON, 5)
    if state == "Closed":
        curtain(s, seed)
    else:
        candle(s, -1.85, -1.85, 0)
        candle(s, 1.85, 1.85, 0, 0.55)
    return front(s)


def curtain(s, seed):
    def height(x, y):
        p = np.stack([x, y, x * 0], 1)
        r, a = np.hypot(x, y), np.arctan2(y, x)
        folds = np.sin(a * 7 + noise(p, 0.8, seed) * 7) * 0.11 * step(0.4, 1.4, r)
        heap = (MOUND - 0.1) * step(2.3, 0.5, r) + (noise(p, 1.1, seed + 1) - 0.5) * 0.22 * step(0.3, 1.2, r)
        return (0.2 + heap + folds) * step(2.42, 2.2, np.maximum(abs(x), abs(y))) - 0.04

    k, e = 33, 0.02
    x, y = (a.ravel() for a in np.meshgrid(*[np.linspace(-2.4, 2.4, k)] * 2, indexing="ij"))
    z = height(x, y)
    n = np.stack([height(x - e, y) - height(x + e, y), height(x, y - e) - height(x, y + e), x * 0 + 2 * e], 1)
    paint = mix(VELVET * 0.72, VELVET * 1.2, step(0.02, 0.5, z))
    i = np.arange(k * k).reshape(k, k)
    s.add(np.stack([x, y, z], 1), np.stack([i[:-1, :-1], i[1:, :-1], i[1:, 1:], i[:-1, 1:]], -1).reshape(-1, 4), n, paint)
    corners = [V(2.3 * x, 2.3 * y, 0.06) for x, y in ((1, 1), (-1, 1), (-1, -1), (1, -1))]
    for a, b in zip(corners, corners[1:] + corners[:1]):
        s.beam(a, b, 0.11, GOLD * 0.72, 0.04)
    for x, y in ((2.36, -2.36), (-2.36, -2.36), (2.36, 2.36)):
        s.lathe((x, y, -0.55), [(0.13, 0), (0.08, 0.3), (0.11, 0.38), (0, 0.52)], GOLD, 7)


def lilies(flowers):
    s = Soup()
    for i, (x, y, r) in enumerate(((0.5, 0.3, 0.75), (-0.8, -0.4, 0.55), (0.6, -1.1, 0.42))):
        a = np.linspace(0.25, 6.03, 12) + between(0, 6)
        rim = [(x + math.cos(t) * r, y + math.sin(t) * r, WATER + 0.06) for t in a]
        paint = np.array([rgb("#9AD08A")] + [rgb("#4FA081")] * 12)
        s.add([(x, y, WATER + 0.04)] + rim, [[0, j, j + 1] for j in range(1, 12)], [(0, 0, 1)] * 13, paint, 0.08)
        if i < flowers:
            for j in range(7):
                s.lathe((x, y, WATER + 0.08), [(0, 0), (0.12, 0.22), (0, 0.5)], PINK, 4, (52, 0, j * 51.4), glow=0.45)
            s.lathe((x, y, WATER + 0.1), [(0, 0), (0.12, 0.16), (0, 0.36)], GLASS, 6, glow=1.4)
    return s


def lantern(s, x, y, z):
    s.lathe((x, y, z), [(0.16, 0), (0.28, 0.16), (0.3, 0.44), (0.2, 0.62)], GLASS, 8, glow=1.2)
    s.lathe((x, y, z + 0.58), [(0.36, 0), (0.2, 0.16), (0.04, 0.32), (0, 0.42)], IRON, 8)


def post(top):
    """A mooring post in the cellar's water, with a lantern or candles on it."""
    s = Soup()
    s.lathe((0, 0, -5), [(0.42, 0), (0.42, 5.8), (0.34, 5.95), (0, 6)], WOOD, 10)
    for z in (-0.2, 0.0, 0.2):
        s.lathe((0, 0, z), [(0.42, -0.1), (0.53, 0), (0.42, 0.1)], rgb("#E6C48C"), 10)
    s.lathe((0.62, 0.3, -5), [(0.28, 0), (0.28, 4.7), (0, 4.8)], DARKWOOD, 8)
    if top == "Lantern":
        lantern(s, 0, 0, 1)
    else:
        candle(s, 0, 0, 0.98, 0.5)
        candle(s, 0.62, 0.3, -0.24, 0.3)
    return s


def pillar():
    """A brick pillar with a crate, a barrel and lanterns on top."""
    s = Soup()
    for row in range(10):
        s.box((0, 0, -4.6 + row * 0.75), (2.3, 2.3, 0.72), vary(BRICK, 0.08), (0, 0, between(-4, 4)), 0.1)
    s.box((0, 0, 2.7), (2.9, 2.9, 0.4), BRICK * 1.15, soft=0.1, cuts=2)
    with s.at(z=2.9, size=1.9):
        crate(s, -0.2, 0.2, 0, 0.62, 12)
        barrel(s, 0.42, -0.3)
    for x, y in ((-1.1, -1.1), (1.1, 1.1)):
        lantern(s, x, y, 2.9)
    return s


def door():
    """The door to the next room: a small stage with curtains, and light behind it."""
    s = Soup()
    s.box((0, -0.1, 0.1), (2.5, 1.1, 0.2), PAVING, soft=0.07, cuts=2)
    arch = [V(math.cos(a) * 0.95, 0, 1.7 + math.sin(a) * 0.95) for a in np.linspace(0, math.pi, 9)]
    outline = [V(0.95, 0, 0.2)] + arch + [V(-0.95, 0, 0.2)]
    for a, b in zip(outline, outline[1:]):
        s.beam(a - (b - a) * 0.06, b + (b - a) * 0.06, 0.36, vary(GOLD * 0.95, 0.04), 0.07)
    paint = np.array([rgb("#FFF3C8")] + [rgb("#FFB85A")] * len(outline))
    count = len(outline)
    s.add([V(0, 0.05, 1.0)] + outline, [[0, i + 1, (i + 1) % count + 1] for i in range(count)], [(0, -1, 0)] * (count + 1), paint, 0.9)
    for side in (-1, 1):
        for i in range(2):
            folds = [(0.17, 0), (0.13, 0.5), (0.07, 0.8), (0.17, 1.4), (0.2, 2.0 + i * 0.15)]
            s.lathe((side * (0.7 - i * 0.16), -0.1, 0.2), folds, CORAL * (0.9 - i * 0.08), 7, glow=0.1)
        ear(s, side * 0.62, 0, 2.5, GOLD, 0.6, splay=side * 24)
    return s


# ---------------------------------------------------------------- marks
def cracker(colour):
    """A part of a booster: a firecracker."""
    s = Soup()
    stripes = [(0.3, i * 0.16 + e, CREAM if i % 2 else colour) for i in range(5) for e in (0.005, 0.155)]
    with s.at(z=-0.45, tilt=18):
        s.lathe((0, 0, 0), [(0.28, 0, colour)] + stripes, colour, 12, glow=0.2)
        s.lathe((0, 0, 0.8), [(0.42, 0), (0.36, 0.08), (0, 0.62)], colour, 12, glow=0.3)
        s.beam((0, 0, 0), (0.1, 0, -0.36), 0.06, IRON)
        s.lathe((0.11, 0, -0.4), [(0, -0.1), (0.1, 0), (0, 0.1)], GLASS, 6, glow=1.6)
    return s


def selection():
    """Four bright corners around the selected tile."""
    s = Soup()
    for yaw in (0, 90, 180, 270):
        bend = [V(1.8 + math.cos(a) * 0.46, 1.8 + math.sin(a) * 0.46, 0) for a in np.radians(np.linspace(0, 90, 5))]
        line = [V(2.26, 0.8, 0)] + bend + [V(0.8, 2.26, 0)]
        with s.at(yaw=yaw):
            for a, b in zip(line, line[1:]):
                s.beam(a - (b - a) * 0.04, b + (b - a) * 0.04, 0.26, rgb("#FFC23D"), 0.06)
    s.uv = [np.ones_like(u) * V(0.55, 0) for u in s.uv]
    return s


def tiles(style, make, **counts):
    return {f"Tile{style}{state}{i + 1}": lambda state=state, i=i: make(state, 3 + i) for state, n in counts.items() for i in range(n)}


blossom = lambda: small_tree(rgb("#E07FA0"), rgb("#FFD3DE"))
ALL = {
    **tiles("Grass", grass_tile, Closed=3, Open=2, Goal=1),
    **tiles("Stone", stone_tile, Closed=3, Open=2, Goal=1),
    **tiles("Cellar", cellar_tile, Closed=3, Open=1),
    "Pebbles": lambda: mirrorable(pebbles()),
    "IsletBlossom": lambda: mirrorable(garden(0.95, -1.9, blossom(), 0.9)),
    "IsletTree": lambda: mirrorable(garden(0.85, -2.3, small_tree(nature.DEEP, nature.LEAF2), 0.85)),
    "IsletCrystal": lambda: mirrorable(garden(0.8, -0.8, crystals(), 1.4)),
    "IsletLamp": lambda: garden(1.25, -0.6, nature.lamp(), 1.5),
    "StarsGold": lambda: mirrorable(stars(rgb("#FFD870"))),
    "StarsBlue": lambda: mirrorable(stars(rgb("#9CC4FF"))),
    "Lilies1": lambda: lilies(1),
    "Lilies2": lambda: lilies(2),
    "PostLantern": lambda: post("Lantern"),
    "PostCandles": lambda: post("Candles"),
    "Pillar": pillar,
    "DungeonDoor": door,
    "BoosterPart2": lambda: cracker(CORAL),
    "BoosterPart3": lambda: cracker(TEAL),
    "BoosterPart4": lambda: cracker(VIOLET),
    "Selection": selection,
}


def fresh(name):
    """Makes a model with random numbers of its own, so that it doesn't depend on the models that were made before it."""
    global R
    R = nature.R = parts.R = np.random.default_rng(zlib.crc32(name.encode()))
    v, f, n, c, uv = ALL[name]().arrays()
    # Without the grass, which is everywhere and would darken all the turf.
    solid = [q for q in f if uv[q, 1].max() < 0.9]
    write(name, v, f, n, c, 0.25 + 0.75 * occlusion(v, n, solid, 24, 0.7, ground=False), uv)


if __name__ == "__main__":
    make_all({n: lambda n=n: fresh(n) for n in ALL})
