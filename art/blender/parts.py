"""The parts of buildings: walls, roofs, doors, ears. Everything faces -y."""
from kit import *

CREAM, WARM, STONE, WOOD, DARKWOOD = map(rgb, ("#FCE6C2", "#F5CF9A", "#B9AFC0", "#B87B4E", "#855640"))
CORAL, TEAL, VIOLET, GOLD, GLASS, LEAF, PINK = map(
    rgb, ("#F0806A", "#55B8AE", "#8C86D8", "#F6C650", "#FFD27A", "#6FB45C", "#F79BA6")
)
R = np.random.default_rng(7)
vary = lambda c, k=0.08: np.clip(c * (1 + (R.random() - 0.5) * 2 * k) + (R.random(3) - 0.5) * k * 0.35, 0, 1)


def tile(s, o, side, down, up, w, l, colour, th=0.055):
    """A roof shingle with a round lower end. o is the middle of its upper edge, which reaches under the row above, to leave no gap."""
    q = [(-0.5, -0.1), (0.5, -0.1), (0.5, 0.64), (0.27, 1), (-0.27, 1), (-0.5, 0.64)]
    k = len(q)
    top = [o + side * a * w * 0.86 + down * (b * 0.94 + 0.01) * l + up * th * (0.6 + b) for a, b in q]
    low = [o + side * a * w + down * b * l + up * th * (b * 0.6 - 0.5) for a, b in q]
    out = [side * a * 1.2 + down * (b - 0.4) + up * 0.35 for a, b in q]
    ring = [[k + i, k + (i + 1) % k, (i + 1) % k, i] for i in range(1, k)]
    f = [list(range(k))] + ring
    if np.cross(side, down) @ up < 0:
        f = [x[::-1] for x in f]
    s.add(
        top + low, f, [up] * k + out, np.concatenate([np.ones((k, 3)) * colour, np.ones((k, 3)) * colour * V(0.80, 0.74, 0.84)])
    )


def roof(s, w, d, z, rise, colour, over=0.35, rows=9, curve=1.25, hole=lambda p: False, sag=0.10, gambrel=False, trim=CREAM, rafters=True):
    """Ridge along y, slopes to both sides. hole(p) leaves shingles out; rafters show there, if it has any."""
    W = w / 2 + over
    L = d / 2 + over

    def at(t, y):
        h = np.interp(t, (0, 0.42, 1), (1, 0.74, 0)) if gambrel else max(0, 1 - t) ** curve
        return V(0, y, z - 0.12 + rise * h + sag * (y / L) ** 2)

    for sg in (1, -1):
        P = lambda t, y: at(t, y) + V(sg * W * t, 0, 0)
        for i in range(5 if rafters else 0):
            y = -L * 0.93 + i * L * 1.86 / 4
            for a, b in ((0, 0.36), (0.34, 0.71), (0.69, 1)):
                s.beam(P(a, y) - V(0, 0, 0.14), P(b, y) - V(0, 0, 0.14), 0.17, WOOD)
        for t in (0.3, 0.62, 0.92) if rafters else ():
            s.beam(P(t, -L * 0.96) - V(0, 0, 0.24), P(t, L * 0.96) - V(0, 0, 0.24), 0.12, vary(WOOD))
        ts = np.linspace(1, 0, rows + 1)
        n = max(3, round(2 * L / 0.40))
        cw = 2 * L / n
        for r in range(rows):
            t0, t1 = ts[r], ts[r + 1]
            for i in range(n + r % 2):
                y = -L + cw * (i + (0.5 if r % 2 == 0 else 0))
                y = min(max(y, -L + cw * 0.45), L - cw * 0.45)
                a, b = P(t1, y), P(t0, y)
                dn = b - a
                l = np.linalg.norm(dn)
                dn /= l
                sd = V(0, 1, 0)
                up = np.cross(sd, dn)
                up *= np.sign(up[2])
                if hole(np.array(s.m) @ np.append(b, 1)):
                    continue
                tile(
                    s,
                    a - dn * 0.03,
                    sd,
                    dn,
                    up,
                    cw * 1.03,
                    l * 1.34,
                    vary(mix(colour * V(0.86, 0.80, 0.92), colour * 1.06, 0.25 + 0.75 * (1 - t0)).clip(0, 1), 0.07),
                )
        for e in (-1, 1):  # barge boards
            ys = e * (L + 0.07)
            ts2 = np.linspace(0, 1.03, 7)
            for a, b in zip(ts2, ts2[1:]):
                if not hole(np.array(s.m) @ np.append(P((a + b) / 2, ys), 1)):
                    s.beam(P(a, ys) + V(0, 0, 0.01), P(b, ys) + V(0, 0, 0.01), 0.30, trim, 0.035, 0.13)
    n = max(4, round(2 * L / 0.45))
    for i in range(n):  # ridge caps
        y = -L + 2 * L * (i + 0.5) / n
        p = at(0, y)
        if not hole(np.array(s.m) @ np.append(p, 1)):
            s.box(p + V(0, 0, 0.05), (0.30, 2 * L / n * 1.05, 0.17), vary(colour * V(0.9, 0.85, 0.95)), soft=0.07)


def wall(s, w, h, colour, top=None, thick=0.22, cell=0.34, planks=False, mitred=False):
    """An upright panel on y = 0, x centred; top(x) cuts it. Colours fade to the ground; planks paint boards.
    Mitred walls close the corner between them; without mitred, the corner needs a post."""
    n = max(2, round(w / cell))
    m = max(2, round((max(h, max(top(x) for x in np.linspace(-w / 2, w / 2, 9))) if top else h) / cell))
    V_, C_, F_ = [], [], []
    xs = np.linspace(-w / 2, w / 2, n + 1)
    if planks:
        k = round(w / 0.30)
        for i in range(k):
            x = -w / 2 + w * (i + 0.5) / k
            hh = top(x) if top else h
            s.box((x, 0, hh / 2), (w / k * 0.97, thick, hh), vary(colour, 0.09), soft=0.025, cuts=5)
        return
    for side in (-1, 1):
        b = len(V_)
        for i, x in enumerate(xs):
            hh = top(x) if top else h
            for j in range(m + 1):
                z = hh * j / m
                out = thick / 2 + 0.02 * math.sin(j / m * 3.1)
                mitre = {0: side * out, n: -side * out}.get(i, 0) if mitred else 0
                V_.append((x + mitre, side * out, z))
                C_.append(
                    mix(colour * V(0.84, 0.80, 0.86), colour, min(1, z / 0.9))
                    * (1 + 0.05 * (noise(V(x * 2, side, z * 2)[None], 1.3)[0] - 0.5))
                )
        for i in range(n):
            for j in range(m):
                q = [b + i * (m + 1) + j, b + (i + 1) * (m + 1) + j, b + (i + 1) * (m + 1) + j + 1, b + i * (m + 1) + j + 1]
                F_.append(q if side < 0 else q[::-1])
    N_ = [(0, -1, 0)] * (len(V_) // 2) + [(0, 1, 0)] * (len(V_) // 2)
    s.add(V_, F_, N_, np.clip(C_, 0, 1))
    k = len(V_) // 2
    for i, out in ((0, -1), (n, 1)) if mitred else ():
        ends = [i * (m + 1) + j for j in range(m + 1)]
        F_ = [[j, m + 1 + j, m + 2 + j, j + 1][::out] for j in range(m)]
        s.add([V_[e] for e in ends] + [V_[k + e] for e in ends], F_, [(out, 1, 0)] * (2 * m + 2), np.clip([C_[e] for e in ends] * 2, 0, 1))
    # broken or open top
    tv = [V_[i * (m + 1) + m] for i in range(n + 1)] + [V_[k + i * (m + 1) + m] for i in range(n + 1)]
    s.add(tv, [[i, i + 1, n + 2 + i, n + 1 + i] for i in range(n)], [(0, 0, 1)] * len(tv), colour * 0.8)


def stones(s, w, d, h=0.34, size=0.46, colour=STONE):
    for sx, sy, l, yaw in ((0, -d / 2, w, 0), (w / 2, 0, d, 90), (0, d / 2, w, 180), (-w / 2, 0, d, -90)):
        with s.at(sx, sy, 0, yaw):
            n = round(l / size)
            for i in range(n):
                s.box(
                    (-l / 2 + l * (i + 0.5) / n, 0, h / 2 - 0.03 + R.random() * 0.03),
                    (l / n * 0.97, 0.34, h + 0.06),
                    vary(colour, 0.09),
                    (0, R.normal() * 2, 0),
                    0.08,
                )


def window(s, x, z, r=0.36, box=False, square=False, colour=WOOD, glow=0.42):
    if square:
        s.box((x, -0.13, z), (r * 1.7, 0.05, r * 2), GLASS, glow=glow, soft=0.01)
        f = 0.11
        for a, b, w, h in (
            (0, r, r * 2 + 0.1, f),
            (0, -r, r * 2 + 0.22, f + 0.02),
            (r * 0.9, 0, f, r * 2),
            (-r * 0.9, 0, f, r * 2),
        ):
            s.box((x + a, -0.17, z + b), (w, 0.15, h), colour, soft=0.03)
    else:
        s.lathe((x, -0.11, z), [(0, 0.03), (r * 0.95, 0.03)][::-1], GLASS, 18, (90, 0, 0), glow=glow)
        s.lathe(
            (x, -0.10, z),
            [(r * 0.90, 0.02), (r * 0.92, 0.10), (r * 1.1, 0.12), (r * 1.24, 0.08), (r * 1.26, 0.0)][::-1],
            colour,
            18,
            (90, 0, 0),
        )
    s.box((x, -0.165, z), (0.05, 0.05, r * 1.8), colour, soft=0.015)
    s.box((x, -0.165, z), (r * 1.7, 0.05, 0.05), colour, soft=0.015)
    if box:
        s.box((x, -0.30, z - r - 0.14), (r * 2.2, 0.26, 0.20), WOOD, soft=0.04)
        for i in range(7):
            fx = x + (i - 3) * r * 0.32
            s.lathe(
                (fx, -0.32 + R.normal() * 0.03, z - r + 0.02),
                [(0, -0.08), (0.10, -0.02), (0.08, 0.06), (0, 0.10)],
                vary(LEAF, 0.12),
                7,
            )
            s.lathe(
                (fx, -0.37 + R.normal() * 0.03, z - r + 0.10 + R.random() * 0.05),
                [(0, -0.05), (0.07, 0), (0, 0.06)],
                (PINK, GOLD, CREAM)[i % 3],
                7,
            )


def door(s, x=0, w=1.0, h=1.35, colour=TEAL, frame=WOOD):
    k = 7
    for i in range(k):
        u = -w / 2 + w * (i + 0.5) / k
        hh = h - w / 2 + math.sqrt(max(0, (w / 2) ** 2 - u * u))
        s.box((x + u, -0.13, hh / 2), (w / k * 0.96, 0.12, hh), vary(colour, 0.05), soft=0.02)
    n = 11
    pts = (
        [V(x - w / 2 - 0.07, -0.17, 0)]
        + [
            V(x - math.cos(a) * (w / 2 + 0.07), -0.17, h - w / 2 + math.sin(a) * (w / 2 + 0.07))
            for a in np.linspace(0, math.pi, n)
        ]
        + [V(x + w / 2 + 0.07, -0.17, 0)]
    )
    for a, b in zip(pts, pts[1:]):
        s.beam(a, b, 0.16, frame, 0.04, 0.2)
    s.lathe((x + w * 0.3, -0.20, h * 0.45), [(0, -0.05), (0.05, 0), (0, 0.05)], GOLD, 8)
    paw(s, x, -0.20, h * 0.66, 0.26, CREAM)
    s.box((x, -0.42, 0.04), (w * 1.25, 0.55, 0.16), vary(STONE), soft=0.05)
    s.box((x, -0.70, 0.0), (w * 1.5, 0.5, 0.12), vary(STONE), soft=0.05)


def paw(s, x, y, z, r, colour):
    for a, b, k in ((0, -0.18, 0.36), (-0.38, 0.14, 0.17), (-0.14, 0.36, 0.18), (0.14, 0.36, 0.18), (0.38, 0.14, 0.17)):
        s.lathe((x + a * r, y, z + b * r), [(k * r, 0), (k * r * 0.8, 0.03), (0, 0.045)], colour, 10, (90, 0, 0))


def ear(s, x, y, z, colour, size=1.0, flare=16, inner=PINK, splay=30):
    """A cat's ear. Every roof of the town has two."""
    s.area = ((-0.62, -0.45, -0.45), (0.62, 0.45, 1.0))
    f = turned(limb((0, 0, -0.30), (0, 0, 0.70), 0.56, 0.06), (0, 0, 0), (0, 0, 0), (1, 0.50, 1))
    col = lambda v, n: mix(
        np.ones((len(v), 3)) * colour,
        inner,
        step(1, 0.90, abs(v[:, 0]) / (0.34 * np.clip(1.0 - v[:, 2] / 0.68, 0.02, 1)))
        * step(-0.04, -0.12, v[:, 1])
        * step(0.0, 0.1, v[:, 2]),
    )
    with s.at(x, y, z, math.copysign(splay, x), 0, size):
        old = s.m
        s.m = s.m @ Matrix.Rotation(math.radians(flare), 4, "Y")
        s.blob([("", f, 0)], 0.062, col, 0)
        s.m = old


def barrel(s, x, y, c=WOOD):
    s.lathe(
        (x, y, 0),
        [(0.22, 0, c * 0.8), (0.27, 0.15), (0.29, 0.32), (0.27, 0.5), (0.22, 0.64), (0.19, 0.62, c * 0.7), (0, 0.61, c * 0.7)],
        vary(c),
        12,
    )
    for z in (0.16, 0.48):
        s.lathe((x, y, z), [(0.285, -0.035), (0.30, 0), (0.285, 0.035)], rgb("#6E6A83"), 12)


def crate(s, x, y, z=0, k=0.5, yaw=0):
    with s.at(x, y, z, yaw):
        s.box((0, 0, k / 2), (k * 0.92, k * 0.92, k * 0.92), vary(WARM, 0.06), soft=0.02)
        for a in (-1, 1):
            for b in (-1, 1):
                s.box((a * k * 0.45, b * k * 0.45, k / 2), (0.08, 0.08, k), vary(WOOD), soft=0.02)
                s.box((0, a * k * 0.46, k / 2 + b * k * 0.45), (k, 0.07, 0.08), vary(WOOD), soft=0.02)
                s.box((a * k * 0.46, 0, k / 2 + b * k * 0.45), (0.07, k, 0.08), vary(WOOD), soft=0.02)


def planks(s, x, y, yaw=0, n=5, l=1.7):
    with s.at(x, y, 0, yaw):
        for i in range(n):
            s.box(
                (R.normal() * 0.05, (i % 3 - 1) * 0.24, 0.06 + i // 3 * 0.11),
                (l, 0.21, 0.09),
                vary(WARM, 0.12),
                (0, 0, R.normal() * 3),
                0.02,
            )


def rubble(s, w, d, n, colour=STONE):
    for _ in range(n):
        a = R.random() * 6.28
        r = 0.9 + R.random() * 0.35
        k = 0.14 + R.random() ** 2 * 0.36
        s.box(
            (math.cos(a) * w / 2 * r, math.sin(a) * d / 2 * r, k * 0.25),
            (k * 1.3, k, k * 0.8),
            vary(colour if R.random() < 0.7 else CREAM * 0.9, 0.1),
            R.random(3) * (30, 30, 180),
            0.07,
        )


def scaffold(s, w, d, h):
    """Poles and boards along the front and the right side."""
    pole, rope = rgb("#D9A066"), rgb("#F1DEB8")
    for sx, sy, l, yaw in ((0, -d / 2 - 0.45, w + 0.9, 0), (w / 2 + 0.45, 0, d + 0.9, 90)):
        with s.at(sx, sy, 0, yaw):
            n = max(2, round(l / 1.6))
            for i in range(n + 1):
                x = -l / 2 + l * i / n
                s.beam((x, 0, 0), (x + R.normal() * 0.03, 0, h + 0.35 + R.random() * 0.3), 0.10, vary(pole))
                s.lathe((x, 0, h * 0.5), [(0.075, -0.06), (0.085, 0), (0.075, 0.06)], rope, 7)
            for z in (h * 0.5, h):
                s.box((0, 0.08, z), (l + 0.3, 0.42, 0.07), vary(WARM, 0.1), soft=0.02)
                s.beam((-l / 2 - 0.1, -0.06, z - 0.1), (l / 2 + 0.1, -0.06, z - 0.1), 0.08, vary(pole))
            s.beam((-l / 2, -0.05, 0.1), (-l / 2 + l / n, -0.05, h * 0.5), 0.07, vary(pole))


def ivy(s, x, z, n=10, w=0.5):
    for _ in range(n):
        s.lathe(
            (x + R.normal() * w * 0.5, -0.16, max(0.1, z * R.random())),
            [(0, -0.06), (0.15, -0.01), (0.11, 0.07), (0, 0.10)],
            vary(LEAF * V(0.9, 0.95, 0.9), 0.14),
            7,
            (60, 0, R.random() * 90),
        )


def broken(state, z, rise, seed=0):
    """For a building in this state, returns hole(p), which leaves out shingles, and cut(top), which lowers the top of a wall."""
    if state == "Done":
        return (lambda p: False), (lambda top: top)
    if state == "Build":
        return (lambda p: p[2] > z + rise * 0.30 or p[0] > 0.2), (lambda top: top)
    hole = lambda p: noise(np.array([p[:3]]), 0.62, seed)[0] > 0.47 or noise(np.array([p[:3]]), 2.7, seed + 1)[0] > 0.72
    return hole, (lambda top: lambda x: min(top(x), z * (0.62 + 0.75 * noise(V(x, seed, 0)[None], 1.1, seed + 3)[0])))


def shingled(s, at, r, h, colour, rows=7, curve=1.35, rise=0.05):
    """A round spire of shingles over a dark core; r is the radius at the eaves."""
    with s.at(*at):
        rad = lambda t: r * (t**curve) + rise
        up_to = lambda t: h * (1 - t)
        for row in range(rows):
            t0, t1 = 1 - row / rows, 1 - (row + 1) / rows
            k = max(6, round(rad(t0) * 6.28 / 0.42))
            for i in range(k):
                e = (i + row % 2 * 0.5) / k * 6.283
                o, sd = V(math.cos(e), math.sin(e), 0), V(-math.sin(e), math.cos(e), 0)
                a, b = o * rad(t1) + V(0, 0, up_to(t1)), o * rad(t0) + V(0, 0, up_to(t0))
                dn = (b - a) / np.linalg.norm(b - a)
                up = np.cross(sd, dn)
                up *= np.sign(up @ (o + V(0, 0, 0.3)))
                shade = vary(mix(colour * V(0.86, 0.82, 0.92), colour * 1.1, row / rows).clip(0, 1), 0.06)
                tile(s, a - dn * 0.03, sd, dn, up, rad(t0) * 6.5 / k, np.linalg.norm(b - a) * 1.3, shade)
        core = [(rad(t) * 0.94, up_to(t) - 0.02) for t in np.linspace(1, 0.02, 6)]
        s.lathe((0, 0, 0), [*core, (0, h)], colour * V(0.7, 0.6, 0.6), 12)


def round_wall(s, r, h, colour, base=0.0, sides=24, flare=0.06):
    """A round wall with plaster."""
    steps = [(r * (1 + flare * (1 - t)), base + h * t, mix(colour * V(0.84, 0.80, 0.86), colour, min(1, t * 2))) for t in np.linspace(0, 1, 7)]
    s.lathe((0, 0, 0), steps, colour, sides)


def supported(v, faces, cell=0.05):
    """The faces that are connected with the ground. Faces that are closer than a cell are connected."""
    cells = []
    for q in faces:
        a, b, c, d = v[[q[0], q[1], q[-2], q[-1]]]
        along, across = (int(max(map(np.linalg.norm, sides)) / cell * 1.5) + 2 for sides in ((b - a, c - d), (d - a, c - b)))
        points = np.linspace(np.linspace(a, b, along), np.linspace(d, c, along), across)
        cells.append(np.floor(points.reshape(-1, 3) / cell).astype(int))
    low = np.min([c.min(0) for c in cells], 0) - 1
    solid = np.zeros(np.max([c.max(0) for c in cells], 0) - low + 2, bool)
    for c in cells:
        solid[tuple((c - low).T)] = True
    held, before = solid.copy(), 0
    held[:, :, 2 - low[2] :] = False
    while held.sum() > before:
        before = held.sum()
        for axis in range(3):
            held = held | np.roll(held, 1, axis) | np.roll(held, -1, axis)
        held &= solid
    return [q for q, c in zip(faces, cells) if held[tuple((c - low).T)].any()]


def cut_off(s, top):
    """Removes everything above top(p). Small parts are kept or removed as a whole; cut walls and posts are closed."""
    v, f, n, c, uv = s.arrays()
    part = np.repeat(np.arange(len(s.v)), [len(p) for p in s.v])
    low, high = (np.array([limit(p, 0) for p in s.v])[part] for limit in (np.min, np.max))
    size, middle = high - low, (low + high) / 2
    thin = size < 0.7
    at = np.where(thin | (size.max(1, keepdims=True) < 1.85), middle, v)  # both faces of a wall end at one height
    over = at[:, 2] - top(at)
    # The point to which a cut is closed: on the other face of a wall, or in the middle of a post.
    across = v + (at - v) * np.where(thin.sum(1, keepdims=True) == 1, 2, 1)
    edges = {(a, b) for q in f for a, b in zip(q, q[1:] + q[:1])}
    hollow = {part[a] for a, b in edges if (b, a) not in edges or (over[a] <= 0) != (over[b] <= 0)}
    faces, insides, cuts, ends = [], [], [], []
    for q in f:
        stays = over[q] <= 0
        if stays.all():
            faces.append(q)
            if part[q[0]] in hollow:
                insides.append(q[::-1])
        elif stays.any() and len(q) <= 4:  # faces with more corners are the lids of drums, and are removed
            face, end = [], {}
            for a, b in zip(q, q[1:] + q[:1]):
                if over[a] <= 0:
                    face.append(a)
                if (over[a] <= 0) != (over[b] <= 0):
                    end[over[a] <= 0] = len(v) + len(cuts)
                    face.append(len(v) + len(cuts))
                    cuts.append((a, b, over[a] / (over[a] - over[b])))
            faces.append(face)
            insides.append(face[::-1])
            ends.append((end[False], end[True]))
    if cuts:
        a, b, t = map(np.array, zip(*cuts))
        v, n, c, uv, across = (np.concatenate([x, mix(x[a], x[b], t)]) for x in (v, n, c, uv, across))
    out = Soup()
    out.add(v, faces, n, c)
    out.uv[-1] = uv
    out.add(v - n * 0.01, insides, -n, c * V(0.72, 0.66, 0.74))
    for a, b in ends:
        corners = np.array([v[a], v[b], across[b], across[a]])
        normal = np.cross(corners[2] - corners[0], corners[3] - corners[1])
        if np.linalg.norm(normal) > 1e-4:
            out.add(corners, [[0, 1, 2, 3]], [normal] * 4, c[a] * 0.9)
    return out


def unfinished(s, state, w, d, h, seed=1):
    """Turns a finished building into one under construction, half as high and with a scaffold, or into a ruin without most of its top."""
    wave = lambda p: noise(p * V(1, 1, 0), 0.9, seed)
    top = (lambda p: h * 0.46 + 0.25 * wave(p)) if state == "Build" else (lambda p: h * np.clip(0.08 + 0.95 * wave(p), 0.2, 1))
    v, f, n, c, uv = cut_off(s, top).arrays()
    out = Soup()
    out.add(v, supported(v, f), n, c)
    out.uv[-1] = uv
    if state == "Build":
        scaffold(out, w, d, h * 0.5)
        planks(out, -w * 0.3, -d / 2 - 0.75, 8)
        crate(out, w * 0.45, -d / 2 - 0.7, 0, 0.5, 20)
    else:
        rubble(out, w + 0.5, d + 0.5, 26)
        planks(out, w * 0.3, -d / 2 - 0.5, 28, 3, 1.3)
    return out
