"""Ground, trees, flowers, stones and clouds.  blender -b --python nature.py [-- Tree Ground ...]"""
import sys, os, bmesh

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

LEAF, LEAF2, DEEP, TRUNK, STONE, PINK, CREAM, GOLD = map(
    rgb, ("#8CCB62", "#C6E27A", "#4B9A63", "#A3714F", "#B9AFC0", "#F9A8BC", "#FFF3DE", "#F6C650")
)
R = np.random.default_rng(11)


def crown(s, blobs, size, low, high, z0, z1, bump=0.06, sway=0.35):
    """Foliage: soft balls with a little clay texture, light on top."""
    f0 = field([("", ball(c, r), 0.10) for c, r in blobs])
    f = lambda p: f0(p) - bump * (noise(p, 3.1, 4) - 0.5) - bump * 0.5 * (noise(p, 7, 5) - 0.5)
    c = np.array([b[0] for b in blobs])
    r = max(b[1] if np.isscalar(b[1]) else max(b[1]) for b in blobs)
    s.area = (c.min(0) - r, c.max(0) + r)
    s.blob(
        f,
        size,
        lambda v, n: mix(low, high, np.clip(step(z0, z1, v[:, 2]) * 0.65 + n[:, 2] * 0.25 + noise(v, 4) * 0.2, 0, 1)),
        0.15,
        sway=lambda v: step(z0 - 0.3, z1, v[:, 2]) * sway,
    )


def trunk(s, h, r, lean=0.12):
    f = field(
        [
            ("", limb((0, 0, -0.1), (lean * 0.3, 0, h * 0.5), r * 1.15, r * 0.8), 0),
            ("", limb((lean * 0.3, 0, h * 0.5), (lean, 0, h), r * 0.8, r * 0.6), 0.1),
        ]
        + [
            ("", limb((0, 0, 0.12), (math.cos(a) * r * 2.3, math.sin(a) * r * 2.3, -0.06), r * 0.6, r * 0.3), 0.12)
            for a in (0.4, 2.4, 4.6)
        ]
    )
    s.area = ((-r * 3, -r * 3, -0.05), (r * 3, r * 3, h))
    s.blob(f, 0.09, lambda v, n: mix(TRUNK * 0.8, TRUNK * 1.1, step(0, 1, v[:, 2])), 0.1)


def tree(low=DEEP, high=LEAF2):
    s = Soup()
    trunk(s, 1.5, 0.17)
    crown(
        s,
        [
            ((0.1, 0, 2.25), 0.80),
            ((0.62, 0.1, 1.95), 0.55),
            ((-0.50, 0.2, 1.95), 0.58),
            ((0.05, -0.52, 1.9), 0.56),
            ((0.1, 0.55, 2.0), 0.55),
            ((-0.1, -0.1, 2.85), 0.50),
        ],
        0.16,
        low,
        high,
        1.5,
        3.1,
    )
    return s


def fir():
    s = Soup()
    trunk(s, 0.9, 0.15, 0)
    low, high = rgb("#3E8A70"), rgb("#9AD08A")
    for i, (z, r, h) in enumerate(((0.75, 1.0, 1.2), (1.5, 0.80, 1.1), (2.2, 0.58, 1.15))):
        n = 11 - i
        f = lambda p, z=z, r=r, h=h, n=n: (
            lambda q, t, a: (q - (r * np.clip(1 - t, 0, 1) ** 0.85 + 0.05) * (1 + 0.09 * np.cos(a * n + z * 4) * (1 - t)))
            * 0.72
        )(np.hypot(p[:, 0], p[:, 1]), (p[:, 2] - z) / h, np.arctan2(p[:, 1], p[:, 0]))
        g = lambda p, f=f, z=z, h=h: np.maximum(
            np.maximum(f(p), (z + 0.10 * np.hypot(p[:, 0], p[:, 1]) - p[:, 2])), p[:, 2] - z - h * 1.02
        )
        s.area = ((-r, -r, z), (r, r, z + h))
        s.blob(
            g,
            0.15,
            lambda v, nn, z=z, h=h: mix(low, high, np.clip(step(z - 0.1, z + h, v[:, 2]) * 0.8 + nn[:, 2] * 0.2, 0, 1)),
            0.15,
            sway=lambda v: v[:, 2] * 0.12,
        )
    return s


def bush(flower=None):
    s = Soup()
    crown(
        s,
        [((0, 0, 0.28), 0.42), ((0.38, 0.08, 0.22), 0.30), ((-0.34, 0.06, 0.24), 0.32)],
        0.13,
        DEEP,
        LEAF2,
        0.0,
        0.75,
        0.05,
        0.15,
    )
    if flower is not None:
        for _ in range(16):
            a, t = R.random() * 6.28, R.random() * 1.1
            p = V(math.cos(a) * math.sin(t) * 0.62, math.sin(a) * math.sin(t) * 0.44, 0.28 + math.cos(t) * 0.42)
            s.lathe(p, [(0, -0.05), (0.07, 0), (0, 0.05)], mix(flower, V(1, 1, 1), R.random() * 0.4), 7)
    return s


def rock(k=1.0):
    s = Soup()
    bs = [
        (V(0, 0, 0.18), V(0.42, 0.34, 0.32)),
        (V(0.30, 0.10, 0.08), V(0.24, 0.22, 0.2)),
        (V(-0.28, -0.14, 0.06), V(0.2, 0.2, 0.17)),
    ]
    f = field([("", ball(c, r), 0.04) for c, r in bs])
    g = lambda p: np.maximum(f(p), 0.98 * (p @ V(0.35, -0.5, 0.79) - 0.42)) - 0.05 * (noise(p, 3) - 0.5)
    s.area = ((-0.5, -0.5, 0), (0.6, 0.5, 0.6))
    s.blob(
        g,
        0.16,
        lambda v, n: mix(
            mix(STONE * 0.78, STONE * 1.12, step(0, 0.5, v[:, 2])),
            LEAF * 0.95,
            step(0.80, 0.95, n[:, 2] + (noise(v, 5) - 0.5) * 0.3) * 0.8,
        ),
        0.06,
    )
    return s


def grass():
    s = Soup()
    for i in range(9):
        a, r, h = R.random() * 6.28, R.random() * 0.16, 0.16 + R.random() * 0.17
        d = V(math.cos(a), math.sin(a), 0)
        o = d * r
        w = np.cross(d, V(0, 0, 1)) * 0.032
        tip = o + d * h * 0.55 + V(0, 0, h)
        mid = o + d * h * 0.16 + V(0, 0, h * 0.6)
        c = np.array([mix(rgb("#74B25A"), rgb("#BEDD7C"), t) for t in (0, 0, 0.5, 1)])
        s.add([o - w, o + w, mid + w * 0.8, tip], [[0, 1, 2, 3]], [(0, 0, 1)] * 4, c, 0, np.array([0, 0, 0.3, 1.0]))  # drawn without culling
    return s


def flower(col, n=5):
    """Three blossoms of flat petals on stems: they are seen by the hundred, so about 80 triangles."""
    s = Soup()
    for x, y, h, k in ((0, 0, 0.34, 1), (0.15, 0.10, 0.26, 0.8), (-0.13, 0.08, 0.22, 0.75)):
        w = 0.016
        stem = [(x - w, y, 0), (x + w, y, 0), (x, y + w, 0), (x - w, y, h), (x + w, y, h), (x, y + w, h)]
        s.add(stem, [[0, 1, 4, 3], [1, 2, 5, 4], [2, 0, 3, 5]], [(0, 0, 1)] * 6, LEAF * 0.8)
        for i in range(n):
            a = i / n * 6.28
            d = V(math.cos(a), math.sin(a), 0)
            t = V(-d[1], d[0], 0)
            o = V(x, y, h)
            p = [
                o,
                o + (d * 0.075 - t * 0.045) * k + V(0, 0, 0.012),
                o + d * 0.118 * k + V(0, 0, 0.002),
                o + (d * 0.075 + t * 0.045) * k + V(0, 0, 0.012),
            ]
            s.add(
                p,
                [[0, 1, 2, 3]],
                [V(0, 0, 1) + d * 0.25] * 4,
                np.array([col * 0.9, mix(col, V(1, 1, 1), 0.15), mix(col, V(1, 1, 1), 0.25), mix(col, V(1, 1, 1), 0.15)]),
            )
        s.lathe((x, y, h + 0.005), [(0.036 * k, 0), (0, 0.03)], GOLD, 6)
    return s


def lamp():
    s = Soup()
    iron = rgb("#6D6390")
    s.lathe((0, 0, 0), [(0.16, 0), (0.16, 0.08), (0.07, 0.16), (0.045, 0.3), (0.04, 1.7), (0.08, 1.76), (0.03, 1.82)], iron, 10)
    s.lathe((0, 0, 1.8), [(0.06, 0), (0.15, 0.10), (0.17, 0.26), (0.12, 0.36)], rgb("#FFD98A"), 10, glow=0.9)
    s.lathe((0, 0, 2.13), [(0.22, 0), (0.14, 0.10), (0.03, 0.2), (0, 0.26)], iron, 10)
    return s


def cloud():
    s = Soup()
    r = np.random.default_rng(4)
    bs = [((0, 0, 0), (1.25, 0.85, 0.50)), ((1.0, 0.2, -0.1), (0.75, 0.65, 0.42)), ((-1.0, 0.1, -0.08), (0.8, 0.65, 0.44))]
    for i in range(15):
        a = i * 2.4
        d = 0.35 + 0.65 * (i / 15) ** 0.5
        k = 0.30 + r.random() * 0.24
        bs.append(((math.cos(a) * d * 1.35, math.sin(a) * d * 0.85, 0.30 * (1 - d * 0.6) + r.random() * 0.12), k))
    f = field([("", ball(c, r), 0.09) for c, r in bs])
    s.area = ((-1.95, -1.4, -0.7), (1.95, 1.4, 0.95))
    s.blob(f, 0.17, lambda v, n: mix(rgb("#B79BE0"), rgb("#FFF2FA"), np.clip(n[:, 2] * 0.45 + 0.55, 0, 1)), 0.1)
    return s


# ---------------------------------------------------------------- the town's ground: 64 x 64 units in detail, a plateau with a bay at the near corner
SQUARE = (1.4, -0.4)
PATHS = [
    [(-32, 5), (-22, 3), (-13, 2.6), (-6, -1.2), SQUARE, (8, -0.4), (15, -5), (23, -12), (32, -16)],
    [SQUARE, (3.4, -7), (4.6, -12), (3, -19), (4, -32)],
    [SQUARE, (0.6, 5), (-3, 10.5), (-9, 15), (-14, 23), (-22, 32)],
    [(4.2, -9.4), (7, -10.2), (10.4, -9.6)],
]  # world x, z
# Where buildings stand on the first day, with their doors free: x, z, half width, half depth.
LOTS = [(-6, -7.2, 5.4, 4.4), (3, 12.4, 3, 2.6), (-1.8, 4.6, 2.4, 2.4), (10.8, -0.6, 3, 2.6), (9.6, -13.2, 3, 3), (-13.2, 7.8, 4.2, 3.6), (-13.8, 18, 3.6, 3), (-4.8, -16.2, 4.2, 3.6), (3, -5, 1.6, 1.6)]
# Trees and lamps here would stand between the town's camera and the square, a door, the pond, the portal or the first gift: x, z.
VIEWS = [(5, 4.8), (6.8, -2.5), (-3.4, 8), (4.7, -2.4), (16.4, 1.4), (7, 8), (9, 4.4), (-22.1, -8.2), (-16.7, 22.6), (-12.9, 0)]


def path_distance(x, z):
    d = np.full(x.shape, 99.0)
    for line in PATHS:
        pts = np.array(line, float)
        t = np.linspace(0, len(pts) - 1, len(pts) * 14)
        i = np.clip(t.astype(int), 0, len(pts) - 2)
        u = (t - i)[:, None]
        g = lambda k: pts[np.clip(i + k, 0, len(pts) - 1)]
        c = 0.5 * (
            2 * g(0)
            + (g(1) - g(-1)) * u
            + (2 * g(-1) - 5 * g(0) + 4 * g(1) - g(2)) * u**2
            + (3 * g(0) - g(-1) - 3 * g(1) + g(2)) * u**3
        )
        for a, b in zip(c, c[1:]):
            e = b - a
            h = np.clip(((x - a[0]) * e[0] + (z - a[1]) * e[1]) / max(e @ e, 1e-9), 0, 1)
            d = np.minimum(d, np.hypot(x - a[0] - h * e[0], z - a[1] - h * e[1]))
    return np.minimum(d, np.hypot(x - SQUARE[0], z - SQUARE[1]) - 2.6)


def shore(x, z):
    """Distance to the coast, positive on land; it runs across the near corner (large x + z)."""

    def f(x, z):
        p = np.stack([x, z, x * 0], -1).reshape(-1, 3)
        return (
            14.6
            - (x + z) * 0.707
            + (noise(p, 0.17, 3).reshape(x.shape) - 0.5) * 5
            + (noise(p, 0.5, 4).reshape(x.shape) - 0.5) * 1.0
        )

    e = 0.25
    v = f(x, z)
    return v / np.clip(np.hypot(f(x + e, z) - v, f(x, z + e) - v) / e, 0.4, 3)


def height(x, z):
    """Flat land at 0 (the grid stands on it), a drop hidden by Cliff rocks, a beach, the sea floor. The water lies at -2.9."""
    s = shore(x, z)
    p = np.stack([x, z, x * 0], -1).reshape(-1, 3)
    n = noise(p, 0.9, 8).reshape(x.shape)
    return step(-0.9, 0.2, s) * 2.72 + step(-5.5, -0.8, s) * 1.0 - 3.72 + (n - 0.5) * 0.22 * step(0, -1, s)


def cliff():
    """A chunk of rock wall with a turf cap, 3 high; a row of them hides the drop."""
    s = Soup()
    cols = [
        ((-0.75, 0.1), 0.62, 0.02),
        ((0.05, -0.12), 0.74, 0.10),
        ((0.80, 0.12), 0.60, -0.14),
        ((-0.30, -0.62), 0.50, -1.05),
        ((0.55, -0.66), 0.46, -1.55),
    ]

    def f0(p):
        d = None
        for (x, y), r, top in cols:
            q = (
                np.hypot(p[:, 0] - x, (p[:, 1] - y) * 1.1)
                - r * (1 + 0.10 * np.clip(-p[:, 2], 0, 3) / 3)
                + 0.07 * np.abs(np.sin(p[:, 2] * 2.6 + x * 5))
            )
            c = p[:, 2] - top
            a = np.maximum(q, c)
            rr = 0.22
            a = np.where((q > -rr) & (c > -rr), np.hypot(q + rr, c + rr) - rr, a)
            d = a if d is None else join(d, a, 0.10)
        return d - (noise(p, 2.1, 3) - 0.5) * 0.14

    s.area = ((-1.5, -1.25, -3.3), (1.5, 0.8, 0.15))
    top = rgb("#84BD62")

    def col(v, n):
        c = mix(
            rgb("#A98BA6"), rgb("#EBCDB4"), np.clip(0.5 + (noise(v * V(0.5, 0.5, 2.2), 1.7) - 0.5) * 1.1 + n[:, 2] * 0.25, 0, 1)
        )
        c = mix(c, rgb("#8C74A0"), step(-1.6, -3.0, v[:, 2]) * 0.6)
        return mix(
            c,
            mix(top, rgb("#A6D070"), noise(v, 2.4)),
            step(0.45, 0.72, n[:, 2] + (noise(v, 4, 6) - 0.5) * 0.35) * step(-1.9, -1.4, v[:, 2]),
        )

    s.blob(f0, 0.20, col, 0.05, sway=0.002)  # too small to be visible, but it gives the cliff the grass strokes of the land beside it
    v = s.v[0]
    in_land = (v[:, 1] > 0.15) & (v[:, 2] < -0.25)
    s.f = [q for q in s.f if not in_land[q].all()]
    return s


def merged(v, faces):
    """Merges faces that lie in one plane. The corners of their neighbours stay, or there would be gaps between them."""
    m = bmesh.new()
    number = m.verts.layers.int.new()
    corners = [m.verts.new(p) for p in v.tolist()]
    for i, c in enumerate(corners):
        c[number] = i
    for q in faces:
        m.faces.new([corners[i] for i in q])
    m.normal_update()
    bmesh.ops.dissolve_limit(m, angle_limit=1e-3, verts=m.verts, edges=m.edges)
    bmesh.ops.triangulate(m, faces=[f for f in m.faces if len(f.verts) > 4])
    return [[c[number] for c in f.verts] for f in m.faces]


def ground():
    far = np.array([34, 38, 44, 52, 64, 80])  # the land goes on under the darkness, in coarse steps
    a = np.concatenate([-far[::-1], np.linspace(-32, 32, 128), far])
    k = len(a)
    x, z = np.meshgrid(a, a)
    h = height(x, z)
    v = np.stack([x, -z, h], -1).reshape(-1, 3)
    i = np.arange(k * k).reshape(k, k)
    q = np.stack([i[:-1, :-1], i[1:, :-1], i[1:, 1:], i[:-1, 1:]], -1).reshape(-1, 4)
    e = 0.12
    X, Z = x.ravel(), z.ravel()
    n = np.stack(
        [-(height(X + e, Z) - height(X - e, Z)) / (2 * e), (height(X, Z + e) - height(X, Z - e)) / (2 * e), X * 0 + 1], 1
    )
    n /= np.linalg.norm(n, axis=1, keepdims=True)
    hh = h.ravel()
    c = mix(np.ones((len(X), 3)) * rgb("#C9A5A8"), rgb("#F9E4B7"), step(-2.1, -2.6, hh))
    c = mix(c, rgb("#8FC468"), step(-0.35, -0.05, hh))
    s = Soup()
    ao = 0.55 + 0.45 * step(-1.6, -0.3, hh)
    s.add(v, q, n, c)
    V_, F_, N_, C_, U_ = s.arrays()
    write("Ground", V_, merged(V_, F_), N_, C_, ao, U_)
    paint_ground()
    paving()
    scatter()


def paint_ground(size=1536):
    """The texture of the ground from above: grass, paths of round pavers, worn edges. A texel is about 4 cm wide."""
    a = (np.arange(size) + 0.5) / size * 64 - 32
    x, z = np.meshgrid(a, a)
    p = np.stack([x, z, x * 0], -1).reshape(-1, 3)
    N = lambda f, s: noise(p, f, s).reshape(x.shape)
    g = mix(rgb("#79B65E"), rgb("#A6CF6E"), np.clip(N(0.22, 1) * 0.8 + N(0.9, 2) * 0.35 - 0.1, 0, 1))
    g = mix(g, rgb("#69AC66"), step(0.55, 0.78, N(0.45, 6)) * 0.75)
    clumps = N(0.7, 12)
    N_ = lambda i, j, a: a[i, j]
    w = N(1.3, 3) * 0.5 + N(3.5, 5) * 0.25
    d = path_distance(x, z)
    on = step(1.32, 1.12, d + w * 0.55)
    edge = step(1.75, 1.2, d + w * 0.5)
    g = mix(g, rgb("#D9C684"), edge * 0.55)
    cell = 0.62
    best = np.full(x.shape, 9.0)
    second = best.copy()
    tone = np.zeros(x.shape)  # pavers: cells of a jittered grid
    ci, cj = np.floor(x / cell), np.floor(z / cell)
    for dx in (-1, 0, 1):
        for dz in (-1, 0, 1):
            i, j = ci + dx, cj + dz
            r1 = np.modf(np.abs(np.sin(i * 127.1 + j * 311.7) * 43758.5))[0]
            r2 = np.modf(np.abs(np.sin(i * 269.5 + j * 183.3) * 43758.5))[0]
            q = np.hypot(x - (i + 0.25 + r1 * 0.5) * cell, z - (j + 0.25 + r2 * 0.5) * cell)
            tone = np.where(q < best, r1, tone)
            second = np.where(q < best, best, np.minimum(second, q))
            best = np.minimum(best, q)
    stone = step(0.03, 0.11, second - best)
    slab = mix(rgb("#E9D3AE"), rgb("#F8E9CB"), tone)
    slab = mix(slab, rgb("#DDC5C0"), (tone > 0.8) * 0.6)
    g = mix(g, mix(rgb("#C7A877"), slab, stone), on)
    for k in range(5200):  # daisies, two texels each
        i, j = R.integers(2, size - 2, 2)
        if d[i, j] > 1.7 and N_(i, j, clumps) > 0.56:
            g[i : i + 2, j : j + 2] = (rgb("#FFF7E6"), rgb("#FFF7E6"), rgb("#FFD9E4"), rgb("#FFE9A0"))[k % 4]
    s = shore(x, z)
    g = mix(g, rgb("#A9D070"), step(1.6, 0.4, s) * 0.6)
    g = mix(g, rgb("#F7E2B4"), step(-0.2, -0.6, s))
    img = np.concatenate([g, np.clip((height(x, z) + 2.9) / 2 + 0.5, 0, 1)[..., None]], -1)
    reset()
    i = image("GroundPaint", img)
    i.filepath_raw = os.path.join(TEXTURES, "GroundPaint.png")
    i.file_format = "PNG"
    i.save()


def paving(cells=52, width=1.2):
    """Marks the paved cells of the town's grid with #. The game offers new buildings a place beside them."""
    middles = (np.arange(cells) + 0.5 - cells / 2) * width
    marks = np.where(path_distance(*np.meshgrid(middles, middles)) < 1.05, "#", ".")
    open(os.path.join(SCENES, "Paving.txt"), "w").write("\n".join(map("".join, marks)) + "\n")


def woods():
    """Trees in groups, thicker towards the far edges; bushes and lamps along the paths. The game hides what a new building covers."""
    out, stand = [], []
    for X, Z in R.random((4200, 2)) * 70 - 37:
        d, s = (float(f(np.array([X]), np.array([Z]))[0]) for f in (path_distance, shore))
        free = all(abs(X - x) > w + 0.9 or abs(Z - z) > h + 0.9 for x, z, w, h in LOTS)
        if s < 1.6 or d < 1.9 or not free:
            continue
        edge = min(1, max(0, max(-X, -Z) - 12) / 20)
        grove = noise(np.array([[X, Z, 0]]), 0.16, 51)[0]
        gap = 2.8 + 7 * max(0, 0.60 - grove)
        if any((X - x) ** 2 + (Z - z) ** 2 < max(gap, g) ** 2 for x, z, g in stand):
            continue
        stand.append((X, Z, gap))
        r = R.random()
        kind = "Fir" if r < 0.18 + edge * 0.5 else "Blossom" if r > 0.72 and edge < 0.5 else "Tree"
        out.append("%s %.2f 0 %.2f %d %.2f" % (kind, X, Z, R.random() * 360, 0.95 + R.random() * 0.35 + edge * 0.15))
        if R.random() < 0.5:
            a = R.random() * 6.28
            out.append("Bush %.2f 0 %.2f %d %.2f" % (X + math.cos(a) * 1.2, Z + math.sin(a) * 1.2, R.random() * 360, 0.7 + R.random() * 0.4))
    for line in PATHS:  # lamps on alternating sides
        for i, (a, b) in enumerate(zip(line, line[1:])):
            a, b = V(*a), V(*b)
            n = V(-(b - a)[1], (b - a)[0]) / np.linalg.norm(b - a) * (2.0 if i % 2 else -2.0)
            p = (a + b) / 2 + n
            if abs(p).max() < 30 and shore(p[:1], p[1:])[0] > 1 and all(abs(p[0] - x) > w or abs(p[1] - z) > h for x, z, w, h in LOTS):
                out.append("Lamp %.2f 0 %.2f 0 1.1" % tuple(p))
    return [line for line in out if all(math.dist(view, [float(line.split()[i]) for i in (1, 3)]) > 1.5 for view in VIEWS)]


def scatter():
    """Writes the positions of plants and other small things, with one on each line: kind x y z turn size."""
    out = []
    X, Z = R.random((2, 28000)) * 64 - 32
    d = path_distance(X, Z)
    s = shore(X, Z)
    p = np.stack([X, Z, X * 0], 1)
    clump = noise(p, 0.55, 21)
    patch = noise(p, 0.35, 33)
    for i in range(len(X)):
        if s[i] < 0.9 or d[i] < 1.35:
            continue
        k = None
        r = R.random()
        near = math.exp(-(((d[i] - 1.8) / 0.7) ** 2))
        if r < 0.20 * (0.25 + clump[i]) + near * 0.10:
            k = "Grass"
        elif r > 0.955 - near * 0.04 and patch[i] > 0.50:
            k = ("FlowerPink", "FlowerWhite", "FlowerBlue")[int(patch[i] * 31) % 3]
        elif r > 0.9835 - near * 0.012 and patch[i] < 0.5:
            k = "Rock"
        if k:
            out.append(
                "%s %.2f 0 %.2f %d %.2f"
                % (k, X[i], Z[i], R.random() * 360, (0.8 + R.random() * 0.5) * (0.35 + R.random() * 0.4 if k == "Rock" else 1))
            )
    out += woods()
    u = np.arange(-44, 44, 0.1)
    c = np.linspace(5, 26, 500)
    X, Z = c * 0.707 + u[:, None] * 0.707, c * 0.707 - u[:, None] * 0.707
    k = len(c) - 1 - np.argmax(shore(X, Z)[:, ::-1] > 0.2, 1)
    line = np.stack([X[range(len(u)), k], Z[range(len(u)), k]], 1)
    run = 0
    for a, b in zip(line, line[1:]):  # cliff rocks follow the coast, a step apart, facing the sea
        run += np.hypot(*(b - a))
        while run > 1.0:
            run -= 1.0
            o = b + (a - b) * min(1, run / max(np.hypot(*(b - a)), 1e-6))
            e = 0.4
            gx = float(shore(o[:1] + e, o[1:]) - shore(o[:1] - e, o[1:]))
            gz = float(shore(o[:1], o[1:] + e) - shore(o[:1], o[1:] - e))
            yaw = math.degrees(math.atan2(-gx, -gz))
            out.append(
                "Cliff %.2f %.2f %.2f %d %.2f"
                % (o[0], -0.10 - R.random() * 0.08, o[1], yaw + R.normal() * 14, 1.0 + R.random() * 0.18)
            )
            if R.random() < 0.30:
                f = V(-gx, -gz) / np.hypot(gx, gz) * (1.7 + R.random() * 1.5)
                out.append(
                    "Rock %.2f -2.95 %.2f %d %.2f" % (o[0] + f[0], o[1] + f[1], R.random() * 360, 0.6 + R.random() ** 2 * 1.3)
                )
    open(os.path.join(SCENES, "Nature.txt"), "w").write("\n".join(out) + "\n")
    print("SCATTER", len(out))


def detail(size=512):
    """Seamless grass strokes: short blades, lighter towards the tip."""
    img = np.full((size, size), 0.5)
    yy, xx = np.mgrid[-14:15, -14:15]
    for _ in range(5200):
        a, l, k = -1.57 + R.normal() * 0.55, 5 + R.random() * 8, (R.random() - 0.42) * 0.55
        u = xx * math.cos(a) + yy * math.sin(a)
        w = -xx * math.sin(a) + yy * math.cos(a)
        m = np.clip(1.8 * (1 - np.abs(u) / l) - np.abs(w) * 0.8, 0, 1) * (0.55 + 0.45 * u / l)
        x, y = R.integers(0, size, 2)
        ix, iy = (xx + x) % size, (yy + y) % size
        img[iy, ix] = img[iy, ix] * (1 - m * 0.8) + (0.5 + k) * m * 0.8
    reset()
    i = image("Detail", np.repeat(img[..., None], 4, -1) * V(1, 1, 1, 0) + V(0, 0, 0, 1))
    i.filepath_raw = os.path.join(TEXTURES, "Detail.png")
    i.file_format = "PNG"
    i.save()


ALL = {
    "Tree": lambda: tree(),
    "Blossom": lambda: tree(rgb("#E07FA0"), rgb("#FFD3DE")),
    "Fir": fir,
    "Bush": lambda: bush(PINK),
    "Rock": rock,
    "Grass": grass,
    "FlowerPink": lambda: flower(PINK),
    "FlowerWhite": lambda: flower(CREAM, 6),
    "FlowerBlue": lambda: flower(rgb("#8FA8F0")),
    "Lamp": lamp,
    "Cloud": cloud,
    "Cliff": cliff,
}


def fresh(name):
    """Makes a model with the same random numbers each time, whatever was made before it."""
    global R
    R = np.random.default_rng(11)
    s = ALL[name]()
    if name.startswith("Flower"):  # with occlusion, the thin stems would be black
        v, f, n, c, uv = s.arrays()
        write(name, v, f, n, c, 0.6 + 0.4 * step(0, 0.3, v[:, 2]), uv)
    else:
        save(name, s, 0.9, 32, name not in ("Cloud", "Cliff"))


if __name__ == "__main__":
    make_all({"Ground": ground, "Detail": detail} | {n: lambda n=n: fresh(n) for n in ALL})
