"""The obstacles on boards: props of a theatre."""
import bmesh
from parts import *

NIGHT, SILVER, ROPE, PAPER = map(rgb, ("#54407F", "#D3DAEA", "#E6C48C", "#FFF3DC"))
MADE = {}


def prop(f):
    def make():
        s = Soup()
        f(s)
        return s

    MADE[f.__name__] = make
    return f


def padlock(s, x, y, z, k=1.0):
    with s.at(x, y, z, size=k):
        for a, b in ((-0.1, -0.1), (0.1, 0.1)):
            s.beam((a, 0, 0), (b, 0, 0.16), 0.05, SILVER, 0.015)
        s.beam((-0.12, 0, 0.17), (0.12, 0, 0.17), 0.05, SILVER, 0.015)
        s.box((0, 0, -0.1), (0.34, 0.14, 0.28), GOLD, soft=0.05, cuts=2)
        s.lathe((0, -0.07, -0.08), [(0.045, 0), (0, 0.01)], NIGHT, 8, (90, 0, 0))
        s.box((0, -0.075, -0.15), (0.035, 0.01, 0.09), NIGHT, soft=0.004)


@prop
def LampStand(s):
    """A stage lamp on a tripod, with a cat's ears."""
    for i in range(3):
        a = i * 2.094 - 1.57
        s.beam((math.cos(a) * 0.52, math.sin(a) * 0.52, 0.03), (0, 0, 0.62), 0.08, DARKWOOD)
    s.lathe((0, 0, 0.5), [(0.07, 0), (0.06, 0.8), (0.1, 0.84), (0.1, 0.94), (0, 0.96)], GOLD, 12)
    with s.at(0, -0.02, 1.62, 0, 22):
        s.lathe((0, 0.3, 0), [(0, -0.02), (0.22, 0), (0.3, 0.14), (0.33, 0.5), (0.38, 0.56), (0.32, 0.56), (0.29, 0.46)], NIGHT * 1.15, 14, (90, 0, 0))
        s.lathe((0, -0.19, 0), [(0.3, 0), (0.2, 0.06), (0, 0.09)], GLASS, 14, (90, 0, 0), glow=1.2)
        for a in (-1, 1):
            s.box((a * 0.41, 0, -0.12), (0.05, 0.12, 0.34), GOLD, soft=0.02)
            s.box((a * 0.33, -0.38, 0), (0.03, 0.34, 0.5), NIGHT, (0, 0, a * 24), 0.012)
        for a in (-1, 1):
            s.lathe((a * 0.2, 0.12, 0.24), [(0.17, 0), (0, 0.32)], NIGHT * 1.15, 8, (0, a * 14, 0))
            s.lathe((a * 0.2, 0.07, 0.26), [(0.11, 0), (0, 0.23)], PINK, 8, (4, a * 14, 0))


@prop
def PaintedHedge(s):
    """A hedge painted on a board, with its supports behind it."""
    s.area = ((-1.1, -0.12, 0), (1.1, 0.12, 1.7))
    bumps = [(-0.78, 0.72, 0.34), (-0.34, 1.02, 0.4), (0.2, 1.12, 0.42), (0.72, 0.8, 0.38)]

    def board(p):
        flat = p[:, [0, 2]]
        d = np.min([np.linalg.norm(flat - V(x, z), axis=1) - r for x, z, r in bumps], axis=0)
        body = np.maximum(abs(flat[:, 0]) - 1.02, abs(flat[:, 1] - 0.45) - 0.4)
        return np.maximum(np.minimum(d, body), abs(p[:, 1]) - 0.05)

    def paint(v, n):
        leaves = mix(LEAF * 0.78, rgb("#A6CF6E"), step(0.2, 1.4, v[:, 2]))
        leaves = np.where((np.sin(v[:, 0] * 14 + np.sin(v[:, 2] * 9) * 2) * np.sin(v[:, 2] * 13) > 0.45)[:, None], leaves * 0.84, leaves)
        return np.where((n[:, 1] < -0.5)[:, None], leaves, WARM)

    s.blob(board, 0.085, paint, 0.02)
    for i, (x, z) in enumerate(((-0.7, 0.66), (-0.28, 1.16), (0.3, 0.86), (0.74, 0.98), (-0.1, 0.48), (0.55, 0.36))):
        s.lathe((x, -0.05, z), [(0.1, 0), (0.07, 0.03), (0, 0.04)], (PINK, CREAM)[i % 2], 7, (90, 0, 0))
        s.lathe((x, -0.08, z), [(0.04, 0), (0, 0.02)], GOLD, 6, (90, 0, 0))
    for x in (-0.6, 0.6):
        s.beam((x, 0.07, 0.9), (x, 0.62, 0.05), 0.08, vary(WOOD))
        s.beam((x, 0.0, 0.05), (x, 0.68, 0.05), 0.09, vary(WOOD))


@prop
def StarCharts(s):
    """A star chart on an easel, and two rolled ones beside it."""
    for a in (-1, 1):
        s.beam((a * 0.62, -0.16, 0), (a * 0.2, 0.06, 1.75), 0.09, vary(WOOD))
    s.beam((0, 0.66, 0), (0, 0.1, 1.65), 0.09, vary(WOOD))
    s.box((0, -0.2, 0.5), (1.3, 0.16, 0.08), vary(WOOD), soft=0.02)
    with s.at(0, -0.12, 1.04, 0, -8):
        s.box((0, 0, 0), (1.36, 0.05, 1.0), NIGHT * 1.05, soft=0.015, cuts=4)
        s.lathe((0, 0, 0.52), [(0.08, -0.74), (0.08, 0.74)], PAPER, 10, (0, 90, 0))
        stars = [(-0.46, 0.2), (-0.22, 0.32), (0.02, 0.16), (0.26, 0.26), (0.3, -0.06), (0.04, -0.14)]
        for (x, z), (u, w) in zip(stars, stars[1:] + stars[2:3]):
            s.beam((x, -0.03, z), (u, -0.03, w), 0.022, PAPER, 0.005)
        for x, z in stars + [(-0.44, -0.24), (0.52, 0.06)]:
            s.lathe((x, -0.025, z), [(0.075, 0), (0.04, 0.02), (0, 0.03)], GOLD, 5, (90, 0, 0), glow=0.5)
    for i, x in enumerate((0.5, 0.72)):
        with s.at(x, -0.42 - i * 0.05, 0.1, 70 + i * 24):
            s.lathe((0, 0, 0), [(0.1, -0.4), (0.1, 0.4)], PAPER, 10, (0, 90, 0))
            s.lathe((0, 0, 0), [(0.112, -0.05), (0.112, 0.05)], CORAL, 10, (0, 90, 0))


@prop
def CardboardRock(s):
    """A rock folded from cardboard and held together with tape."""
    rock = bmesh.new()
    for i in range(20):                                                 # the corners of flat sides
        up, turn = 1 - (2 * i + 1) / 20, i * 2.4
        out = math.sqrt(1 - up * up) * (1 + 0.1 * math.sin(i * 4.3))
        rock.verts.new((math.cos(turn) * out * 0.88, math.sin(turn) * out * 0.68, max(0, 0.5 + up * (0.62 + 0.1 * math.sin(i * 3.1)))))
    bmesh.ops.convex_hull(rock, input=rock.verts)
    rock.normal_update()
    for face in rock.faces:
        s.add([v.co for v in face.verts], [range(len(face.verts))], [face.normal] * len(face.verts), vary(STONE * 1.04, 0.09))
    seen = sorted((e for e in rock.edges if len(e.link_faces) == 2), key=lambda e: (e.verts[0].co + e.verts[1].co) @ Vector((1, -1.6, 0.5)))
    for edge in seen[-7:-1:2]:                                          # pieces of tape over some of the edges
        way = sum((f.normal for f in edge.link_faces), Vector()).to_track_quat("Z", "X").to_euler()
        s.box((edge.verts[0].co + edge.verts[1].co) / 2, (0.42, 0.13, 0.05), rgb("#E3B37C"), [math.degrees(a) for a in way], 0.01)


def rope(s, path, r, sides=6):
    """Two strands that turn round each other along a closed path."""
    path = np.array(path)
    ahead = np.roll(path, -1, 0) - np.roll(path, 1, 0)
    ahead /= np.linalg.norm(ahead, axis=1, keepdims=True)
    out = np.cross(ahead, V(0.1, 0.2, 1))
    out /= np.linalg.norm(out, axis=1, keepdims=True)
    up, n = np.cross(out, ahead), len(path)
    v, normals, colours = [], [], []
    for i in range(n):
        for j in range(sides):
            a = j * 2 * math.pi / sides
            normals.append(out[i] * math.cos(a) + up[i] * math.sin(a))
            v.append(path[i] + normals[-1] * r)
            colours.append(ROPE * (0.72 if (i + j) % 3 == 0 else 1.05))
    corner = lambda i, j: i % n * sides + j % sides
    faces = [[corner(i, j), corner(i, j + 1), corner(i + 1, j + 1), corner(i + 1, j)] for i in range(n) for j in range(sides)]
    s.add(v, faces, normals, np.clip(colours, 0, 1))


@prop
def KnottedRope(s):
    """A coil of rope with a large knot on top."""
    for r, z in ((0.66, 0.12), (0.62, 0.33), (0.65, 0.54)):
        rope(s, [(math.cos(a) * r, math.sin(a) * r, z) for a in np.linspace(0, 2 * math.pi, 36, endpoint=False)], 0.125)
    knot = lambda t: (math.sin(t) + 2 * math.sin(2 * t), math.cos(t) - 2 * math.cos(2 * t), -1.3 * math.sin(3 * t))
    with s.at(0, 0, 0.88, 20, 24, 0.2):
        rope(s, [knot(t) for t in np.linspace(0, 2 * math.pi, 54, endpoint=False)], 0.6)


@prop
def LiddedBasket(s):
    """A basket with a lid and a napkin."""
    shape = lambda z: 0.5 + 0.13 * math.sin(min(z / 0.72, 1) * 2.2)
    for i in range(7):
        z = i * 0.1
        s.lathe((0, 0, z), [(shape(z) - 0.02, 0), (shape(z + 0.05) + 0.03, 0.05), (shape(z + 0.1) - 0.02, 0.1)], vary(ROPE * (0.94 if i % 2 else 0.82), 0.04), 20)
    for i in range(16):
        a = i * math.pi / 8
        s.beam((math.cos(a) * 0.53, math.sin(a) * 0.53, 0.02), (math.cos(a) * 0.63, math.sin(a) * 0.63, 0.68), 0.055, vary(WOOD), 0.02)
    s.lathe((0, 0, 0.7), [(0.69, 0), (0.7, 0.08), (0.52, 0.2), (0.26, 0.28), (0, 0.3)], ROPE * 0.9, 20)
    s.lathe((0, 0, 0.69), [(0.7, 0), (0.735, 0.04), (0.7, 0.09)], WOOD, 20)
    s.lathe((0, 0, 0.97), [(0.05, 0), (0.11, 0.06), (0.08, 0.14), (0, 0.16)], DARKWOOD, 10)
    s.box((0.02, -0.67, 0.6), (0.5, 0.08, 0.34), CORAL, (-10, 0, 0), 0.03, cuts=2)     # the napkin
    for x, z in ((-0.12, 0.62), (0.1, 0.54), (0.16, 0.7)):
        s.lathe((x, -0.71, z), [(0.04, 0), (0, 0.01)], PAPER, 8, (90, 0, 0))


@prop
def Flagpole(s):
    """A short flagpole with a striped flag."""
    s.lathe((0, 0, 0), [(0.5, 0), (0.46, 0.12), (0.2, 0.24), (0, 0.25)], STONE, 14)
    s.lathe((0, 0, 0.2), [(0.07, 0), (0.05, 2.1)], PAPER, 10)
    s.lathe((0, 0, 2.3), [(0.05, 0), (0.11, 0.08), (0.06, 0.18), (0, 0.2)], GOLD, 10)
    for i in range(8):                                                  # the flag, in waves
        x, wave = 0.05 + i * 0.14, lambda x: 0.1 * math.sin(x * 5.2) * min(1, x * 2)
        s.beam((x, wave(x), 1.86), (x + 0.15, wave(x + 0.15), 1.86), 0.04, CORAL if i % 4 < 2 else CREAM, 0.012, 0.72)


@prop
def LockedTrunk(s):
    """A trunk with a padlock and stickers."""
    body = rgb("#7C6BB5")
    s.box((0, 0, 0.42), (1.5, 0.9, 0.76), body, soft=0.06, cuts=4)
    s.box((0, 0, 0.92), (1.54, 0.94, 0.26), body * 1.1, soft=0.1, cuts=4)
    for x in (-0.5, 0.5):
        s.box((x, 0, 0.54), (0.16, 0.98, 1.06), WOOD, soft=0.03, cuts=2)
    for x in (-0.75, 0.75):
        for y in (-0.45, 0.45):
            for z in (0.1, 0.98):
                s.box((x, y, z), (0.18, 0.18, 0.18), GOLD, soft=0.04)
    s.box((0, -0.47, 0.82), (0.3, 0.05, 0.26), GOLD, soft=0.02)
    padlock(s, 0, -0.54, 0.62, 1.25)
    for x, y, z, c, turn in ((-0.22, -0.46, 0.34, CORAL, 8), (0.27, -0.46, 0.24, TEAL, -12)):    # the stickers
        s.box((x, y, z), (0.26, 0.02, 0.18), c, (0, turn, 0), 0.008)
    paw(s, -0.22, -0.48, 0.33, 0.06, PAPER)


@prop
def PropBox(s):
    """A crate with a sword, a baguette and a crown in it."""
    with s.at(size=1.5):
        crate(s, 0, 0, 0, 0.72)
    s.box((0, 0, 1.04), (0.86, 0.86, 0.06), DARKWOOD * 0.7, soft=0.01)
    s.beam((0.24, 0.1, 0.95), (0.58, 0.14, 1.72), 0.11, SILVER, 0.03, 0.04)
    s.beam((0.12, 0.1, 1.13), (0.42, 0.1, 1.0), 0.08, GOLD, 0.02)
    s.beam((-0.26, 0.16, 0.95), (-0.52, 0.22, 1.66), 0.17, rgb("#E2A55C"), 0.07)
    for t in (0.35, 0.55, 0.75):
        p = V(-0.26, 0.16, 0.95) + V(-0.26, 0.06, 0.71) * t
        s.box(p + V(0.02, -0.09, 0), (0.13, 0.03, 0.035), PAPER, (0, 40, 0), 0.01)
    s.lathe((0.02, -0.14, 1.06), [(0.26, 0), (0.27, 0.13), (0.24, 0.13), (0.23, 0)], GOLD, 16)       # the crown
    for i in range(5):
        a = i * 1.2566 - 1.57
        s.lathe((0.02 + math.cos(a) * 0.255, -0.14 + math.sin(a) * 0.255, 1.17), [(0.07, 0), (0, 0.16)], GOLD, 6)
    paw(s, 0, -0.56, 0.56, 0.18, CORAL)


@prop
def BentNails(s):
    """Two planks with bent nails."""
    for y, turn in ((-0.24, 4), (0.16, -3)):
        s.box((0, y, 0.08), (1.5, 0.34, 0.14), vary(WARM, 0.1), (0, 0, turn), 0.03, cuts=3)
    iron = rgb("#9A97B8")
    for i, (x, y, lean) in enumerate(((-0.56, -0.2, 0.4), (-0.2, 0.14, -0.5), (0.1, -0.26, 0.55), (0.42, 0.12, 0.42), (0.6, -0.24, -0.36))):
        knee = V(x + lean * 0.12, y, 0.42 + 0.05 * (i % 2))
        head = knee + V(lean * 0.5, -0.08, 0.2)
        s.beam((x, y, 0.1), knee, 0.085, iron, 0.025)
        s.beam(knee, head, 0.085, iron, 0.025)
        way = Vector(head - knee).to_track_quat("Z", "Y").to_euler()
        s.lathe(head, [(0.12, -0.02), (0.12, 0.03), (0, 0.045)], iron * 1.12, 10, [math.degrees(a) for a in way])
