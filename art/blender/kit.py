"""Modelling kit: soft shapes from distance fields, hard shapes from chamfered boxes, baked occlusion, glTF export.
Axes here: x right, y away, z up; things face -y. The export turns that into y up, facing +z."""
import bpy, math, os, sys, contextlib, json, struct
import numpy as np
from PIL import Image
from mathutils import Vector, Matrix, Euler
from mathutils.bvhtree import BVHTree

CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content")
OUT, TEXTURES, SCENES = (os.path.join(CONTENT, f) for f in ("models", "textures", "scenes"))
V = lambda *a: np.array(a, float)


def rgb(h):
    return np.array([int(h[i : i + 2], 16) / 255 for i in (1, 3, 5)])


def mix(a, b, t):
    t = np.asarray(t, float)
    return a + (b - a) * (t[..., None] if t.ndim and np.ndim(a) else t)


def step(a, b, x):
    t = np.clip((x - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


# ---------------------------------------------------------------- noise (value noise, 3D points)
def noise(p, freq=1.0, seed=0):
    p = np.asarray(p, float) * freq + 100.0 + seed * 17.31
    i = np.floor(p).astype(np.int64)
    f = p - i
    f = f * f * (3 - 2 * f)
    out = 0
    for c in range(8):
        o = np.array([c & 1, c >> 1 & 1, c >> 2 & 1])
        q = i + o
        h = (q[:, 0] * 73856093 ^ q[:, 1] * 19349663 ^ q[:, 2] * 83492791) & 0xFFFFFF
        h = (h * 1103515245 + 12345 >> 8) & 0xFFFF
        out = out + h / 65535 * np.prod(np.where(o, f, 1 - f), axis=1)
    return out


# ---------------------------------------------------------------- distance fields: functions of (n,3) points
def ball(c, r):
    c = np.asarray(c, float)
    r = np.ones(3) * r

    def f(p):
        q = (p - c) / r
        a = np.linalg.norm(q, axis=1)
        b = np.linalg.norm(q / r, axis=1)
        return a * (a - 1) / np.maximum(b, 1e-6)

    return f


def limb(a, b, ra, rb):
    a = np.asarray(a, float)
    d = np.asarray(b, float) - a

    def f(p):
        q = p - a
        h = np.clip(q @ d / (d @ d), 0, 1)
        return np.linalg.norm(q - h[:, None] * d, axis=1) - (ra + (rb - ra) * h)

    return f


def turned(f, at, euler=(0, 0, 0), scale=(1, 1, 1)):
    m = np.array(Euler([math.radians(e) for e in euler]).to_matrix())
    s = np.asarray(scale, float)
    return lambda p: f(((p - np.asarray(at, float)) @ m) / s) * s.min()


def join(a, b, k):
    h = np.clip(0.5 + 0.5 * (b - a) / k, 0, 1)
    return b + (a - b) * h - k * h * (1 - h)


def field(parts):
    """parts: (name, function, blend radius), joined softly in order."""

    def f(p):
        d = parts[0][1](p)
        for _, g, k in parts[1:]:
            d = join(d, g(p), k)
        return d

    return f


def gradient(f, p, e=0.004):
    g = np.stack([f(p + e * o) - f(p - e * o) for o in np.eye(3)], 1)
    return g / np.maximum(np.linalg.norm(g, axis=1, keepdims=True), 1e-9)


def skin(f, lo, hi, size):
    """Surface nets: even quads over the zero surface of f, with exact normals."""
    lo = np.asarray(lo, float)
    n = np.ceil((np.asarray(hi, float) - lo) / size).astype(int) + 1
    g = np.stack(np.meshgrid(*[np.arange(k) for k in n], indexing="ij"), -1).reshape(-1, 3)
    d = np.concatenate([f(lo + size * c) for c in np.array_split(g, max(1, len(g) // 200000))]).reshape(n)
    s = d < 0
    at = lambda o: d[o[0] : n[0] - 1 + o[0], o[1] : n[1] - 1 + o[1], o[2] : n[2] - 1 + o[2]]
    corners = [np.array(c) for c in np.ndindex(2, 2, 2)]
    count = sum((at(c) < 0).astype(int) for c in corners)
    cell = np.argwhere((count > 0) & (count < 8))
    ids = -np.ones(n - 1, int)
    ids[tuple(cell.T)] = np.arange(len(cell))
    acc = np.zeros((len(cell), 3))
    hits = np.zeros(len(cell))
    for c in corners:
        for ax in range(3):
            if c[ax]:
                continue
            e = c.copy()
            e[ax] = 1
            a, b = d[tuple((cell + c).T)], d[tuple((cell + e).T)]
            x = (a < 0) != (b < 0)
            t = np.where(x, a / np.where(x, a - b, 1), 0)
            acc += np.where(x[:, None], c + (e - c) * t[:, None], 0)
            hits += x
    v = lo + size * (cell + acc / hits[:, None])
    for _ in range(2):
        v = v - gradient(f, v) * np.clip(f(v), -size, size)[:, None] * 0.8
    quads = []
    for ax in range(3):
        u, w = (ax + 1) % 3, (ax + 2) % 3
        a = s
        b = np.roll(s, -1, ax)
        e = np.argwhere(a != b)
        e = e[(e[:, ax] < n[ax] - 1) & (e[:, u] > 0) & (e[:, w] > 0) & (e[:, u] < n[u] - 1) & (e[:, w] < n[w] - 1)]
        o = np.eye(3, dtype=int)
        q = np.stack([ids[tuple((e - k).T)] for k in (o[u] + o[w], o[w], o[u] * 0, o[u])], 1)
        flip = ~a[tuple(e.T)]
        q[flip] = q[flip][:, ::-1]
        quads.append(q)
    return v, np.concatenate(quads), gradient(f, v)


# ---------------------------------------------------------------- mesh soup with colour, normal, glow, sway
class Soup:
    """Collects faces. Colour = paint (display values); uv = (glow, sway). A negative glow means water, a negative sway means cloth."""

    def __init__(s):
        s.v = []
        s.n = []
        s.c = []
        s.uv = []
        s.f = []
        s.count = 0
        s.m = Matrix.Identity(4)

    def add(s, v, f, n, colour, glow=0, sway=0):
        m = np.array(s.m)
        r = m[:3, :3]
        v = np.asarray(v, float) @ r.T + m[:3, 3]
        s.v.append(v)
        n = np.asarray(n, float) @ r.T
        s.n.append(n / np.maximum(np.linalg.norm(n, axis=1, keepdims=True), 1e-9))
        s.c.append(np.ones((len(v), 3)) * colour)
        s.uv.append(np.ones((len(v), 2)) * np.stack([np.ones(len(v)) * glow, np.ones(len(v)) * sway], 1))
        s.f += [[int(i) + s.count for i in q] for q in f]
        s.count += len(v)

    def blob(s, parts, size, colour, pad=0.12, sway=0, glow=0):
        f = field(parts) if isinstance(parts, list) else parts
        lo, hi = s.area
        v, q, n = skin(f, np.asarray(lo) - pad, np.asarray(hi) + pad, size)
        s.add(v, q, n, colour(v, n) if callable(colour) else colour, glow, sway(v) if callable(sway) else sway)

    def box(s, at, size, colour, rot=(0, 0, 0), soft=0.04, taper=1, glow=0, cuts=0):
        """Chamfered box: the flat faces keep their normals, the chamfers blend, so edges catch light softly."""
        h = np.asarray(size, float) / 2
        r = min(soft, h.min() * 0.9)
        V_, N_, F_ = [], [], []
        idx = {}
        for ax in range(3):
            for sg in (-1, 1):
                u, w = (ax + 1) % 3, (ax + 2) % 3
                k = max(1, int(cuts)) if cuts else 1
                ku = k if h[u] > 0.3 else 1
                kw = k if h[w] > 0.3 else 1
                base = len(V_)
                for i in range(ku + 1):
                    for j in range(kw + 1):
                        p = np.zeros(3)
                        p[ax] = sg * h[ax]
                        p[u] = (h[u] - r) * (2 * i / ku - 1)
                        p[w] = (h[w] - r) * (2 * j / kw - 1)
                        nn = np.zeros(3)
                        nn[ax] = sg
                        V_.append(p)
                        N_.append(nn)
                        if i in (0, ku) and j in (0, kw):
                            key = [0] * 3
                            key[ax] = sg
                            key[u] = 1 if i else -1
                            key[w] = 1 if j else -1
                            idx[(ax, tuple(key))] = len(V_) - 1
                for i in range(ku):
                    for j in range(kw):
                        q = [
                            base + i * (kw + 1) + j,
                            base + (i + 1) * (kw + 1) + j,
                            base + (i + 1) * (kw + 1) + j + 1,
                            base + i * (kw + 1) + j + 1,
                        ]
                        F_.append(q if sg > 0 else q[::-1])
        for c in np.ndindex(2, 2, 2):
            k = tuple(1 if i else -1 for i in c)
            q = [idx[(ax, k)] for ax in range(3)]
            F_.append(q if k[0] * k[1] * k[2] > 0 else q[::-1])
        for ax in range(3):
            u, w = (ax + 1) % 3, (ax + 2) % 3
            for su in (-1, 1):
                for sw in (-1, 1):
                    k0 = [0] * 3
                    k0[u] = su
                    k0[w] = sw
                    k1 = list(k0)
                    k0[ax] = -1
                    k1[ax] = 1
                    q = [idx[(u, tuple(k0))], idx[(w, tuple(k0))], idx[(w, tuple(k1))], idx[(u, tuple(k1))]]
                    F_.append(q if su * sw > 0 else q[::-1])
        v = np.array(V_)
        n = np.array(N_)
        if taper != 1:
            t = 1 + (taper - 1) * (v[:, 2] / h[2] * 0.5 + 0.5)
            v[:, 0] *= t
            v[:, 1] *= t
        m = np.array(Euler([math.radians(a) for a in rot]).to_matrix())
        s.add(v @ m.T + np.asarray(at, float), F_, n @ m.T, colour, glow)

    def lathe(s, at, profile, colour, sides=12, rot=(0, 0, 0), glow=0, squash=1):
        """profile: (radius, height[, colour]) from bottom to top; ends close themselves."""
        pr = np.array([[p[0], p[1]] for p in profile], float)
        k = len(pr)
        cols = np.array([p[2] if len(p) > 2 else colour for p in profile])
        t = np.gradient(pr, axis=0)
        nr = np.stack([t[:, 1], -t[:, 0]], 1)
        nr /= np.maximum(np.linalg.norm(nr, axis=1, keepdims=True), 1e-6)
        a = np.arange(sides) / sides * 2 * math.pi
        ca, sa = np.cos(a), np.sin(a)
        v = np.stack([pr[:, :1] * ca, pr[:, :1] * sa * squash, pr[:, 1:] + ca * 0], -1).reshape(-1, 3)
        n = np.stack([nr[:, :1] * ca, nr[:, :1] * sa, nr[:, 1:] + ca * 0], -1).reshape(-1, 3)
        f = [
            [i * sides + j, i * sides + (j + 1) % sides, (i + 1) * sides + (j + 1) % sides, (i + 1) * sides + j]
            for i in range(k - 1)
            for j in range(sides)
        ]
        if pr[0, 0] > 0.001:
            f.append(list(range(sides))[::-1])
        if pr[-1, 0] > 0.001:
            f.append([(k - 1) * sides + j for j in range(sides)])
        m = np.array(Euler([math.radians(x) for x in rot]).to_matrix())
        s.add(v @ m.T + np.asarray(at, float), f, n @ m.T, np.repeat(cols, sides, 0), glow)

    def beam(s, a, b, w, colour, soft=0.03, w2=None):
        a, b = np.asarray(a, float), np.asarray(b, float)
        d = b - a
        e = Vector(d).to_track_quat("Z", "Y").to_euler()
        s.box((a + b) / 2, (w, w2 or w, np.linalg.norm(d)), colour, [math.degrees(x) for x in e], soft)

    @contextlib.contextmanager
    def at(s, x=0, y=0, z=0, yaw=0, tilt=0, size=1):
        """Everything added inside stands at this place, turned by yaw."""
        old = s.m
        s.m = (
            old
            @ Matrix.Translation((x, y, z))
            @ Euler((math.radians(tilt), 0, math.radians(yaw))).to_matrix().to_4x4()
            @ Matrix.Scale(size, 4)
        )
        yield s
        s.m = old

    def arrays(s):
        return np.concatenate(s.v), s.f, np.concatenate(s.n), np.concatenate(s.c), np.concatenate(s.uv)


def occlusion(v, n, faces, rays=40, reach=1.6, ground=True):
    """Share of open sky over each vertex, 0..1, with a soft reach."""
    vs = [tuple(map(float, p)) for p in v]
    fs = [[int(i) for i in q] for q in faces]
    if ground:
        k = len(vs)
        vs += [(-60, -60, 0), (60, -60, 0), (60, 60, 0), (-60, 60, 0)]
        fs.append([k, k + 1, k + 2, k + 3])
    tree = BVHTree.FromPolygons(vs, fs)
    rng = np.random.default_rng(3)
    d = rng.normal(size=(rays, 3))
    d /= np.linalg.norm(d, axis=1, keepdims=True)
    out = np.ones(len(v))
    for i in range(len(v)):
        q = d + n[i] * 1.02
        q /= np.linalg.norm(q, axis=1, keepdims=True)
        o = Vector(v[i] + n[i] * 0.02)
        hit = 0.0
        for r in q:
            t = tree.ray_cast(o, Vector(r), reach)[3]
            if t is not None:
                hit += (1 - t / reach) ** 0.7
        out[i] = 1 - hit / rays
    return np.clip(out, 0, 1)


def triangles(v, faces):
    tri = np.array([[q[0], q[i], q[i + 1]] for q in faces for i in range(1, len(q) - 1)])
    a, b, c = (v[tri[:, i]] for i in range(3))
    return tri[np.linalg.norm(np.cross(b - a, c - a), axis=1) > 1e-9]  # triangles at the tip of a lathe have no area


def seen(v, faces, views=48):
    """The triangles that can be seen from above the ground. Two in five lie under shingles, in walls or in the earth."""
    tri = triangles(v, faces)
    k = len(v)
    ground = [(-60, -60, -0.1), (60, -60, -0.1), (60, 60, -0.1), (-60, 60, -0.1)]
    tree = BVHTree.FromPolygons(v.tolist() + ground, tri.tolist() + [(k, k + 1, k + 2, k + 3)])
    turns = 7  # each point of a triangle is tested with other directions of the sky
    z, a = (np.arange(views * turns) + 0.5) / (views * turns), np.arange(views * turns) * 2.39996
    r = np.sqrt(1 - z * z)
    sky = np.stack([r * np.cos(a), r * np.sin(a), z], 1)
    rays = [Vector(d) for d in sky.tolist()]
    # A triangle is searched in steps along two of its sides, the shortest being one of them.
    shortest = np.linalg.norm(v[tri] - v[np.roll(tri, -1, 1)], axis=2).argmin(1)
    corner, end, other = (v[tri[range(len(tri)), (shortest + i) % 3]] for i in range(3))
    side, other = end - corner, other - corner
    n = np.cross(side, other)
    n /= np.linalg.norm(n, axis=1, keepdims=True)

    def is_free(at, way):
        at, normal, _, _ = tree.ray_cast(at, way)
        # The back of a triangle isn't drawn, and hides nothing.
        return at is None or normal.dot(way) < 0 and is_free(at + way * 1e-4, way)

    def is_seen(i):
        along, across = (np.linspace(0.01, 0.98, int(np.linalg.norm(e[i]) / 0.1) + 3) for e in (side, other))
        ahead = sky @ n[i] > 0.01
        for j, (x, y) in enumerate((x, y) for x in along for y in across if x + y < 1):
            at = Vector(corner[i] + side[i] * x + other[i] * y + n[i] * 1e-3)
            if any(ahead[r] and is_free(at, rays[r]) for r in range(j % turns, len(rays), turns)):
                return True
        return False

    return [t for i, t in enumerate(tri) if is_seen(i)]


# ---------------------------------------------------------------- Blender objects and export
def reset():
    bpy.ops.wm.read_factory_settings(use_empty=True)
    bpy.context.scene.render.fps = 30


def material(name):
    m = bpy.data.materials.new(name)
    m.use_nodes = True
    return m


def image(name, a):
    """a: (h, w, 4) display values 0..1, first row at the top."""
    h, w, _ = a.shape
    i = bpy.data.images.new(name, w, h, alpha=True)
    i.alpha_mode = "CHANNEL_PACKED"
    i.pixels.foreach_set(np.ascontiguousarray(a[::-1]).astype(np.float32).ravel())
    i.pack()
    return i


def save_coloured(name, a):
    """Saves a texture beside the models, with a palette of 256 colours. It looks the same, and the game loads it six times as fast."""
    a = (np.clip(a, 0, 1) * 255 + 0.5).astype("u1")
    picture = Image.fromarray(a).quantize(method=Image.Quantize.LIBIMAGEQUANT)
    palette = np.array(picture.getpalette("RGBA"), "u1").reshape(-1, 4)
    palette[palette[:, 3] == 0] = a[a[..., 3] == 0][:1]  # this colour shows at the edges of opaque areas
    picture.putpalette(palette.tobytes(), "RGBA")
    os.makedirs(OUT, exist_ok=True)
    picture.save(os.path.join(OUT, name + ".png"))


def thing(name, v, faces, n, colour, ao, mat, uv=None, loop_uv=None):
    """A Blender object. colour (n,3) and ao (n) are exported as one vertex colour, with ao in alpha."""
    me = bpy.data.meshes.new(name)
    me.from_pydata([tuple(p) for p in v], [], [list(map(int, q)) for q in faces])
    me.update()
    me.polygons.foreach_set("use_smooth", [True] * len(me.polygons))
    me.use_auto_smooth = True
    me.auto_smooth_angle = math.pi
    c = me.color_attributes.new("Paint", "FLOAT_COLOR", "POINT")
    c.data.foreach_set(
        "color", np.concatenate([np.ones((len(v), 3)) * colour, (np.ones(len(v)) * ao)[:, None]], 1).astype(np.float32).ravel()
    )
    if uv is not None or loop_uv is not None:
        l = me.uv_layers.new(name="UV")
        li = np.empty(len(me.loops), int)
        me.loops.foreach_get("vertex_index", li)
        l.data.foreach_set("uv", np.asarray(uv[li] if loop_uv is None else loop_uv, np.float32).ravel())
    if n is not None:
        me.normals_split_custom_set_from_vertices([tuple(x) for x in n])
    me.materials.append(mat)
    o = bpy.data.objects.new(name, me)
    bpy.context.collection.objects.link(o)
    return o


def export(name, animations=False):
    os.makedirs(OUT, exist_ok=True)
    bpy.ops.export_scene.gltf(
        filepath=os.path.join(OUT, name + ".glb"),
        export_format="GLB",
        export_animations=animations,
        export_colors=True,
        export_normals=True,
        export_tangents=False,
        export_morph=False,
        export_force_sampling=False,
        export_optimize_animation_size=False,
    )


def write(name, v, faces, n, colour, ao, uv):
    """A static .glb with one mesh: plain floats, 8-bit colours, 16-bit indices. The exporter would split vertices at every rounded normal."""
    turn = lambda a: np.stack([a[:, 0], a[:, 2], -a[:, 1]], 1).astype("<f4")
    used, tri = np.unique(triangles(v, faces).ravel(), return_inverse=True)
    v, n, colour, ao, uv = (a[used] for a in (v, n, colour, ao, uv))
    assert len(v) < 65536, "raylib indexes meshes with 16 bits"
    assert np.isfinite(v).all() and np.isfinite(n).all()
    c = (np.concatenate([np.clip(colour, 0, 1), ao[:, None]], 1) * 255 + 0.5).astype("u1")
    p = turn(v)
    parts = [p, turn(n), c, uv.astype("<f4"), tri.astype("<u2")]
    views, blob = [], b""
    for k, a in enumerate(parts):
        views.append({"buffer": 0, "byteOffset": len(blob), "byteLength": a.nbytes, "target": 34963 if k == 4 else 34962})
        blob += a.tobytes() + b"\0" * (-a.nbytes % 4)
    acc = lambda k, t, ct, cnt, **x: {"bufferView": k, "type": t, "componentType": ct, "count": cnt, **x}
    m = len(v)
    doc = {
        "asset": {"version": "2.0"},
        "scene": 0,
        "scenes": [{"nodes": [0]}],
        "nodes": [{"name": name, "mesh": 0}],
        "buffers": [{"byteLength": len(blob)}],
        "bufferViews": views,
        "materials": [{"name": "Paint"}],
        "meshes": [
            {
                "name": name,
                "primitives": [
                    {"attributes": {"POSITION": 0, "NORMAL": 1, "COLOR_0": 2, "TEXCOORD_0": 3}, "indices": 4, "material": 0}
                ],
            }
        ],
        "accessors": [
            acc(0, "VEC3", 5126, m, min=p.min(0).tolist(), max=p.max(0).tolist()),
            acc(1, "VEC3", 5126, m),
            acc(2, "VEC4", 5121, m, normalized=True),
            acc(3, "VEC2", 5126, m),
            acc(4, "SCALAR", 5123, tri.size),
        ],
    }
    j = json.dumps(doc).encode()
    j += b" " * (-len(j) % 4)
    os.makedirs(OUT, exist_ok=True)
    with open(os.path.join(OUT, name + ".glb"), "wb") as o:
        o.write(
            struct.pack("<III", 0x46546C67, 2, 28 + len(j) + len(blob))
            + struct.pack("<II", len(j), 0x4E4F534A)
            + j
            + struct.pack("<II", len(blob), 0x004E4942)
            + blob
        )
    print("MODEL", name, "triangles", len(tri) // 3, "vertices", m)


def save(name, soup, reach=1.6, rays=40, ground=True, from_above=False):
    """Writes a static model without a texture; occlusion is in the colour's alpha. from_above drops what can't be seen from above."""
    v, f, n, c, uv = soup.arrays()
    write(name, v, seen(v, f) if from_above else f, n, c, occlusion(v, n, f, rays, reach, ground), uv)


def make_all(all):
    """Makes the models named on the command line, or all of them. "names" lists their names."""
    want = sys.argv[sys.argv.index("--") + 1 :] if "--" in sys.argv else []
    if want == ["names"]:
        print("\n".join("NAME " + n for n in all))
        return
    for n in want or all:
        all[n]()
