"""All cats from one table.  blender -b --python cats.py [-- Lucky Moon ...]
Writes Cat<Name>.glb for each row (skinned, no clips) and CatClips.glb (the shared clips): every cat has the same bones."""
import sys, os

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *
from clothes import dress

# coat: pattern function below; tail: slim, plume, curl, bob, fish; ear: size, flare (degrees), width; wear: pieces of clothes.py
CATS = {
    "Lucky": dict(coat="tabby", base="#F3A55B", mark="#C9652C", pale="#FFF0DA", eye="#58B368", wear=["scarf:#2FA6A0"]),
    "Kitty": dict(
        coat="calico", base="#FFF4E6", mark="#EFA055", dark="#6B4A44", pale="#FFFFFF", eye="#5AA9E6", body=1.08, wear=["flower:#FF8FA8"]
    ),
    "Moon": dict(
        coat="tuxedo", base="#5B6690", mark="#434B73", pale="#F4F2FF", eye="#F6C445", tail="plume", cheek=1.2, wear=["charm:#FFD873"]
    ),
    "Fluffy": dict(
        coat="solid", base="#FBF6EE", mark="#E9DFD2", pale="#FFFFFF", eye="#8FA9C9", tail="plume", cheek=1.5, ruff=1, body=1.16,
        mood="closed", wear=["chain:#F2B937"],
    ),
    "Bengal": dict(
        coat="spots", base="#EBB567", mark="#7A4A2B", pale="#FFEFD2", eye="#57B08A", body=0.95, ear=(0.9, 24, 1), wear=["bandana:#E4574F"]
    ),
    "Misty": dict(
        coat="solid", base="#A9B9CC", mark="#8799B2", pale="#E6EDF5", eye="#9FD4E6", cheek=1.1, wear=["rainhat:#F7C443"]
    ),
    "Murrlin": dict(
        coat="tabby", base="#CFC3DE", mark="#A494BF", pale="#F6F0FF", eye="#8E6BE0", tail="plume", cheek=1.4, ruff=1, wear=["hat:#5B57B8"]
    ),
    "KingArthur": dict(
        coat="solid", base="#F5DDB4", mark="#E3BE86", pale="#FFF8EA", eye="#4C8FD9", tail="plume", cheek=1.5, ruff=1, body=1.12,
        wear=["crown:#F7C443", "cape:#C8384F"],
    ),
    "Gwynwyfar": dict(
        coat="points", base="#FBEBD3", mark="#B98B6B", pale="#FFF9EF", eye="#4C8FD9", cheek=1.1, wear=["scarf:#F7CF4B", "pin:#E4574F"]
    ),
    "Knight": dict(coat="tabby", base="#C3C8D2", mark="#8B93A3", pale="#F3F5F8", eye="#4C8FD9", body=1.05, wear=["saucepan:#E2803A"]),
    "Morgana": dict(
        coat="solid", base="#4A4058", mark="#372F45", pale="#6E6180", eye="#B7E35A", ear=(1.05, 20, 1), tail="curl", wear=["cape:#D0358C"]
    ),
    "Druid": dict(
        coat="tabby", base="#A7B08F", mark="#7F8C6B", pale="#EEF0DC", eye="#7BA046", body=1.14, cheek=1.3, wear=["wreath:#5FA858"]
    ),
    "RobinHood": dict(
        coat="tabby", base="#D98A5A", mark="#A3562F", pale="#FBE9D4", eye="#A58B4A", body=0.95, ear=(0.95, 22, 1), wear=["cap:#4F9A58"]
    ),
    "Monk": dict(
        coat="solid", base="#E6C798", mark="#CBA772", pale="#FBF0DC", eye="#8A5A3B", tail="bob", body=1.08, wear=["cord:#A8774A"]
    ),
    "RedHood": dict(
        coat="tuxedo", base="#4B4150", mark="#39313F", pale="#FFF6F0", eye="#9A6440", body=0.92, ear=(0.85, 22, 1), wear=["hood:#D63A4A"]
    ),
    "Pinocchio": dict(
        coat="tabby", base="#EFCF9F", mark="#C79A62", pale="#FFF3DE", eye="#58B368", body=0.9, wear=["papernose:#FBF3E4", "bowtie:#D9534A"]
    ),
    "Rapunzel": dict(
        coat="solid", base="#F2C878", mark="#DBA552", pale="#FFF1D0", eye="#9A6BD9", tail="plume", cheek=1.4, ruff=1,
        wear=["braid:#E08A14"],
    ),
    "SnowWhite": dict(
        coat="solid", base="#FFFBF6", mark="#EFE6E2", pale="#FFFFFF", eye="#4FAE74", cheek=1.1, wear=["bow:#D63A4A", "charm:#D63A4A"]
    ),
    "Mermaid": dict(
        coat="points", base="#CDEFE8", mark="#6EBFC0", pale="#F4FFFC", eye="#2FB5C4", tail="fish", scales="#1FA9A8",
        wear=["shell:#FFC9B8", "fin:#22B5B0"],
    ),
    "Leprechaun": dict(
        coat="tabby", base="#E58A4A", mark="#B8551F", pale="#FFE9CC", eye="#4FA85A", body=0.94, cheek=1.3, wear=["tophat:#3E9A55"]
    ),
    "Fairy": dict(
        coat="points", base="#F5E9FF", mark="#B79BE8", pale="#FFFFFF", eye="#F080B8", ear=(0.95, 24, 1), wear=["wings:#9FE8E6"]
    ),
    "Pharaoh": dict(
        coat="points", base="#F3E3CB", mark="#6C4B43", pale="#FFF6E8", eye="#3FA7E0", ear=(1.35, 26, 1.1), body=0.88, cheek=0.7,
        wear=["collar:#F2B937"],
    ),
    "Murrmy": dict(
        coat="bandage", base="#F4EDDD", mark="#D3C7AE", pale="#FFFDF6", eye="#F2CB3D", cheek=0.8, body=0.96, wear=["scarf:#EFE6D0"]
    ),
    "Viking": dict(
        coat="tabby", base="#F2D08A", mark="#D0A050", pale="#FFF3D6", eye="#4C8FD9", cheek=1.5, ruff=1, body=1.14, wear=["horns:#3F7FB5"]
    ),
    "Valkyrie": dict(
        coat="solid", base="#EDF1F7", mark="#CBD5E4", pale="#FFFFFF", eye="#8FD3EE", tail="plume", cheek=1.2, wear=["wings:#FFFFFF"]
    ),
    "BlueBeard": dict(
        coat="tuxedo", base="#8893A6", mark="#697489", pale="#F2F5FA", eye="#58B368", cheek=1.4, body=1.08,
        wear=["patch:#3B2A55", "scarf:#D9534A"],
    ),
    "Indiana": dict(coat="spots", base="#DDBD8B", mark="#94683D", pale="#FBEFD8", eye="#9A6440", wear=["widehat:#9A6B45"]),
    "Legiomury": dict(
        coat="tabby", base="#D97B5B", mark="#A64A32", pale="#FFE6D4", eye="#F0A030", body=1.05, wear=["crest:#E0B04A", "cape:#B8343F"]
    ),
    "Bat": dict(
        coat="solid", base="#6A4A70", mark="#503757", pale="#93719A", eye="#F2B03D", ear=(1.4, 30, 1.15), body=0.88, wear=["batwings:#503757"]
    ),
    "Shadow": dict(
        coat="stars", base="#4B3A86", mark="#33265F", pale="#5D4B9E", eye="#F7F4FF", tail="plume", cheek=1.4, body=1.1, wear=[]
    ),
    "Sun": dict(
        coat="solid", base="#FFCB52", mark="#F0A334", pale="#FFF0BE", eye="#F08030", tail="plume", cheek=1.6, ruff=1, wear=["sunflower:#FFC02E"]
    ),
    "Unicorn": dict(
        coat="points", base="#FFF4F7", mark="#F9B9CF", pale="#FFFFFF", eye="#7CC4F2", tail="plume", wear=["cone:#EFC27C"]
    ),
    "Elf": dict(
        coat="solid", base="#CFE6B8", mark="#A9CB8C", pale="#F5FBE9", eye="#A58B4A", ear=(1.05, 26, 0.9), body=0.9,
        wear=["gluedears:#CFE6B8", "leafscarf:#5FA858"],
    ),
    "Cheshire": dict(
        coat="tabby", base="#E79BD0", mark="#A562C4", pale="#FFE6F6", eye="#F7D33D", tail="curl", cheek=1.3, wear=["bowtie:#5B57B8"]
    ),
    "Samedi": dict(
        coat="tuxedo", base="#46405A", mark="#332E45", pale="#FFF8F0", eye="#F2A93D", tail="slim", wear=["tophat:#3B2A55", "scarf:#8E6BE0"]
    ),
}
BONES = {  # name: (parent, head, tail)
    "Root": (None, (0, 0, 0), (0, 0, 0.15)),
    "Hips": ("Root", (0, 0.22, 0.40), (0, 0.05, 0.42)),
    "Chest": ("Hips", (0, 0.05, 0.42), (0, -0.12, 0.50)),
    "Head": ("Chest", (0, -0.12, 0.62), (0, -0.12, 1.1)),
    "Ear_L": ("Head", (0.26, -0.08, 1.16), (0.36, -0.08, 1.42)),
    "Ear_R": ("Head", (-0.26, -0.08, 1.16), (-0.36, -0.08, 1.42)),
    "Arm_L": ("Chest", (0.14, -0.13, 0.34), (0.15, -0.15, 0.13)),
    "Hand_L": ("Arm_L", (0.15, -0.15, 0.13), (0.15, -0.25, 0.06)),
    "Arm_R": ("Chest", (-0.14, -0.13, 0.34), (-0.15, -0.15, 0.13)),
    "Hand_R": ("Arm_R", (-0.15, -0.15, 0.13), (-0.15, -0.25, 0.06)),
    "Leg_L": ("Hips", (0.16, 0.24, 0.32), (0.17, 0.26, 0.13)),
    "Foot_L": ("Leg_L", (0.17, 0.26, 0.13), (0.17, 0.15, 0.06)),
    "Leg_R": ("Hips", (-0.16, 0.24, 0.32), (-0.17, 0.26, 0.13)),
    "Foot_R": ("Leg_R", (-0.17, 0.26, 0.13), (-0.17, 0.15, 0.06)),
    "Tail_1": ("Hips", (0, 0.42, 0.42), (0, 0.58, 0.50)),
    "Tail_2": ("Tail_1", (0, 0.58, 0.50), (0, 0.68, 0.68)),
    "Tail_3": ("Tail_2", (0, 0.68, 0.68), (0, 0.70, 0.88)),
    "Tail_4": ("Tail_3", (0, 0.70, 0.88), (0, 0.64, 1.08)),
}
# The neck has no bone, so clothes there follow two bones. With the chest alone, they would rise into the chin of a sitting cat.
NECK = {"Chest": 0.35, "Head": 0.65}


def ear_place(s, flare):
    return (0.285 * s, -0.10, 1.15), (-10, flare * s, 0)


def shape(c):
    """The body as a list of soft parts, each with its bone."""
    b, ch = c.get("body", 1), c.get("cheek", 1)
    es, flare, ew = c.get("ear", (1, 22, 1))
    t = c.get("tail", "slim")
    P = []
    add = lambda bone, f, k=0.05: P.append((bone, f, k))
    add("Hips", ball((0, 0.19, 0.39), V(0.255 * b, 0.27, 0.235 * b)))
    add("Chest", ball((0, -0.03, 0.42), V(0.235 * b, 0.26, 0.24 * b)), 0.14)
    add("Chest", limb((0, -0.08, 0.5), (0, -0.11, 0.66), 0.17, 0.16), 0.08)
    for s, n in ((1, "L"), (-1, "R")):
        add("Arm_" + n, limb((0.135 * s, -0.13, 0.36), (0.15 * s, -0.16, 0.12), 0.105 * b, 0.088), 0.05)
        add("Hand_" + n, ball((0.15 * s, -0.195, 0.075), V(0.105, 0.13, 0.078)), 0.035)
        add("Leg_" + n, ball((0.165 * s, 0.23, 0.28), V(0.125 * b, 0.18, 0.17)), 0.06)
        add("Leg_" + n, limb((0.17 * s, 0.26, 0.24), (0.175 * s, 0.27, 0.10), 0.10, 0.085), 0.04)
        add("Foot_" + n, ball((0.175 * s, 0.21, 0.072), V(0.105, 0.14, 0.075)), 0.035)
    r = {
        "slim": (0.062, 0.062, 0.07, 0.075),
        "plume": (0.075, 0.115, 0.14, 0.10),
        "curl": (0.062, 0.066, 0.07, 0.085),
        "fish": (0.15, 0.135, 0.10, 0.06),
        "bob": (0.1, 0.1, 0.1, 0.1),
    }[t]
    pts = [(0, 0.38, 0.42), (0, 0.58, 0.50), (0, 0.68, 0.68), (0, 0.70, 0.88), (0, 0.64, 1.06)]
    if t == "curl":
        pts[4] = (0.0, 0.56, 1.02)
    for i in range(2 if t == "bob" else 4):
        add("Tail_%d" % (i + 1), limb(pts[i], pts[i + 1], r[max(0, i - 1)], r[i]), 0.04)
    add("Head", ball((0, -0.12, 0.93), V(0.47, 0.385, 0.365)), 0.05)
    for s, n in ((1, "L"), (-1, "R")):
        add("Head", ball((0.25 * s, -0.22, 0.80), V(0.20, 0.19, 0.145)), 0.10)
        for i, (dx, dz, l) in enumerate(((0.10, 0.00, 0.11), (0.07, -0.075, 0.085))):  # cheek tufts
            add(
                "Head",
                limb((0.37 * s, -0.17, 0.80 + dz), ((0.37 + dx + l * 0.6 * ch) * s, -0.13, 0.775 + dz * 1.4), 0.085, 0.012),
                0.06,
            )
        add(
            "Ear_" + n,
            turned(limb((0, 0, -0.10), (0, 0, 0.25 * es), 0.20 * ew, 0.058), *ear_place(s, flare), (1, 0.66, 1)),
            0.05,
        )
    add("Head", ball((0, -0.465, 0.80), V(0.135, 0.085, 0.088)), 0.07)  # muzzle
    add("Head", ball((0, -0.14, 1.27), V(0.09, 0.08, 0.05)), 0.08)  # tuft between the ears
    if c.get("ruff"):
        for a in range(-3, 4):
            x = math.sin(a * 0.42)
            add(
                "Chest",
                limb(
                    (x * 0.24, -0.20 - 0.05 * math.cos(a * 0.42), 0.60),
                    (x * 0.33, -0.30 - 0.06 * math.cos(a * 0.42), 0.43),
                    0.10,
                    0.02,
                ),
                0.05,
            )
    else:
        add("Chest", limb((0, -0.20, 0.55), (0, -0.31, 0.44), 0.11, 0.03), 0.06)
    return P


def weights(P, v):
    """Bone weights straight from the distance to each bone's own parts: joints blend as softly as the skin does."""
    names = list(BONES)
    w = np.zeros((len(v), len(names)))
    d = np.full((len(v), len(names)), 9.0)
    for bone, f, _ in P:
        i = names.index(bone)
        d[:, i] = np.minimum(d[:, i], f(v))
    w = np.exp(-np.maximum(d - d.min(1, keepdims=True), 0) / 0.030)
    order = np.argsort(-w, 1)
    np.put_along_axis(w, order[:, 4:], 0, 1)
    w[w < 0.03] = 0
    return w / w.sum(1, keepdims=True)


def coat(c, p):
    """Fur colour at rest position p (n,3)."""
    base, mark, pale = rgb(c["base"]), rgb(c["mark"]), rgb(c["pale"])
    x, y, z = p.T
    ax = abs(x)
    wob = noise(p, 5) * 0.10 - 0.05
    head = step(0.62, 0.68, z) * step(0.32, 0.2, y)
    tail = step(0.50, 0.56, y)
    col = np.ones((len(p), 3)) * base
    muzzle = step(1.05, 0.80, np.sqrt((x / 0.22) ** 2 + ((z - 0.775 + wob * 0.4) / 0.15) ** 2)) * step(-0.28, -0.36, y) * head
    chest = step(0.17, 0.11, ax + wob) * step(-0.14, -0.22, y) * step(0.74, 0.66, z) * (1 - head) * step(0.10, 0.2, z)
    belly = step(0.30, 0.24, z + wob) * step(0.21, 0.16, ax) * step(0.45, 0.4, y)
    paws = step(0.15, 0.12, z + wob * 0.5) * step(0.45, 0.4, y)
    k = c["coat"]
    if k == "tabby":
        s = (
            step(0.15, 0.55, np.sin((y + ax * 0.25 + wob) * 27))
            * step(0.10, 0.17, ax + z * 0.1)
            * step(0.30, 0.38, z)
            * (1 - head)
            * (1 - tail)
        )
        s = np.maximum(s, step(-0.1, 0.3, np.sin((z + y * 0.6) * 27)) * tail)
        m = step(0.25, 0.6, np.cos(x * 42)) * step(1.12, 1.19, z) * step(0.17, 0.13, ax) * head  # forehead stripes
        m = np.maximum(
            m, step(0.2, 0.6, np.sin(z * 50 + ax * 8)) * step(0.33, 0.40, ax) * step(0.98, 0.94, z) * step(0.78, 0.82, z) * head
        )
        m = np.maximum(
            m,
            step(0.25, 0.6, np.cos(x * 42))
            * step(0.24, 0.17, ax)
            * step(1.10, 1.2, z)
            * step(0.22, 0.1, y)
            * step(-0.25, -0.1, y),
        )
        col = mix(col, mark, np.maximum(s, m) * 0.85)
        w = np.maximum.reduce([muzzle, chest, belly, paws])
        col = mix(col, pale, w)
    elif k == "tuxedo":
        blaze = step(0.09, 0.05, ax + (z - 0.9) * 0.12 + wob * 0.3) * step(-0.2, -0.3, y) * head
        col = mix(col, mark, step(0.45, 0.9, z) * (1 - head) * 0.5)
        col = mix(col, pale, np.maximum.reduce([muzzle, chest, belly, paws, blaze, step(0.97, 1.03, z) * tail]))
    elif k == "calico":
        a = step(0.50, 0.54, noise(p + V(0.2, 0, 0.1), 3.1, 5))
        d = step(0.58, 0.62, noise(p, 2.9, 11))
        hd = step(1.0, 1.06, z + wob) * head
        a = np.where(head > 0.5, hd * (x > 0.03), a)
        d = np.where(head > 0.5, hd * (x < -0.06), d)
        col = mix(col, mark, a * (1 - muzzle))
        col = mix(col, rgb(c["dark"]), d * (1 - muzzle))
        col = mix(col, pale, np.maximum(belly, paws) * 0.9)
    elif k == "points":
        face = step(0.36, 0.10, np.sqrt(x**2 + (z - 0.84) ** 2) + wob * 0.5) * step(-0.2, -0.38, y) * head
        col = mix(
            col,
            mark,
            np.maximum.reduce(
                [face * 0.62, step(1.2, 1.33, z) * head, step(0.24, 0.10, z) * step(0.45, 0.4, y), step(0.55, 0.75, y)]
            ),
        )
    elif k == "bandage":
        wrap = np.sin((z * 1.0 + x * 0.35 + wob * 0.6) * 62)
        col = mix(col, mark, step(0.80, 0.97, wrap) * 0.9)
        col = mix(col, pale, step(-0.2, -0.9, wrap) * 0.6)
    elif k == "stars":
        col = mix(col, mark, step(0.35, 0.75, z) * (1 - head) * 0.4 + tail * 0.4)
        flecks = step(0.80, 0.86, noise(p, 17, 9)) + step(0.84, 0.90, noise(p, 29, 4))
        col = mix(col, V(0.93, 0.90, 1.0), np.clip(flecks, 0, 1) * 0.85)
    elif k == "spots":
        q = p * V(1, 1, 1.2)
        n = noise(q, 11, 2)
        ring = step(0.60, 0.66, n) * (1 - 0.45 * step(0.76, 0.80, n))
        col = mix(col, mark, ring * (1 - head) * 0.95)
        m = step(0.2, 0.6, np.cos(x * 42)) * step(1.08, 1.17, z) * step(0.17, 0.13, ax) * head
        m = np.maximum(m, step(0.1, 0.5, np.sin(z * 46)) * tail)
        col = mix(col, mark, m * 0.9)
        col = mix(col, pale, np.maximum.reduce([muzzle, chest, belly]))
    else:
        col = mix(col, mark, step(0.35, 0.75, z) * (1 - head) * 0.35 + tail * 0.5)
        col = mix(col, pale, np.maximum(muzzle, chest) * 0.9)
    if "scales" in c:  # rows of them round the tail, each row shifted by half a scale
        along = np.arctan2(y - 0.30, 0.85 - z) * 5.5
        around = np.arctan2(x, np.hypot(y - 0.30, 0.85 - z) - 0.40) / math.pi * 4.5 + np.floor(along) * 0.5
        rim = step(0.62, 0.82, np.hypot(around % 1 - 0.5, along % 1 * 0.8))
        col = mix(col, mix(np.ones((len(p), 3)) * rgb(c["scales"]), pale, rim * 0.7), step(0.40, 0.44, y))
    es, flare, ew = c.get("ear", (1, 22, 1))
    inner = 0  # pink inner ears
    for s in (1, -1):
        at, e = ear_place(s, flare)
        q = (p - V(*at)) @ np.array(Euler([math.radians(k) for k in e]).to_matrix())
        h = q[:, 2] / (0.27 * es)
        inner = np.maximum(
            inner,
            step(1.0, 0.75, abs(q[:, 0]) / (0.135 * ew * np.clip(1.08 - h, 0.01, 1)))
            * step(0.02, 0.22, h)
            * step(-0.015, -0.035, q[:, 1]),
        )
    col = mix(col, mix(V(1, 0.62, 0.62), base, 0.18), inner)
    fur = noise(p * V(1, 1, 0.38), 64, 3) * 0.6 + noise(p * V(1, 1, 0.5), 30, 4) * 0.4  # fine strokes, hair runs downwards
    return np.clip(col * (1 + (fur - 0.5) * 0.16)[:, None], 0, 1)


def unwrap(o):
    bpy.context.view_layer.objects.active = o
    o.select_set(True)
    bpy.ops.object.mode_set(mode="EDIT")
    bpy.ops.mesh.select_all(action="SELECT")
    bpy.ops.uv.smart_project(angle_limit=math.radians(70), island_margin=0.012)
    bpy.ops.object.mode_set(mode="OBJECT")
    o.select_set(False)


def paint(o, size, colour):
    """Fill a texture by rest position, so patterns run over seams."""
    me = o.data
    me.calc_loop_triangles()
    uv = np.empty(len(me.loops) * 2)
    me.uv_layers[0].data.foreach_get("uv", uv)
    uv = uv.reshape(-1, 2) * size
    pos = np.full((size, size, 3), np.nan)
    co = np.array([v.co for v in me.vertices])
    for t in me.loop_triangles:
        a, b, c = uv[list(t.loops)]
        p = co[list(t.vertices)]
        den = (b[1] - c[1]) * (a[0] - c[0]) + (c[0] - b[0]) * (a[1] - c[1])
        if abs(den) < 1e-9:
            continue
        x0, y0 = np.floor(np.minimum(np.minimum(a, b), c) - 1).astype(int).clip(0)
        x1, y1 = np.ceil(np.maximum(np.maximum(a, b), c) + 1).astype(int).clip(0, size)
        X, Y = np.meshgrid(np.arange(x0, x1) + 0.5, np.arange(y0, y1) + 0.5)
        u = ((b[1] - c[1]) * (X - c[0]) + (c[0] - b[0]) * (Y - c[1])) / den
        v = ((c[1] - a[1]) * (X - c[0]) + (a[0] - c[0]) * (Y - c[1])) / den
        m = (u > -0.12) & (v > -0.12) & (u + v < 1.12)
        pos[y0:y1, x0:x1][m] = (u[..., None] * p[0] + v[..., None] * p[1] + (1 - u - v)[..., None] * p[2])[m]
    full = ~np.isnan(pos[..., 0])
    img = np.zeros((size, size, 4))
    img[..., 3] = 1
    img[full, :3] = colour(pos[full])
    while not full.all():  # bleed colours over the island borders, all the way: smaller copies mix what lies side by side
        for ax, s in ((0, 1), (0, -1), (1, 1), (1, -1)):
            r = np.roll(full, s, ax) & ~full
            img[r] = np.roll(img, s, ax)[r]
            full = full | r
    return img[::-1]


def faces(c, W=512, H=256):
    """Expression sheet, 2 x 4 cells: open, half, closed, happy / surprised, focused, sad, proud. Cell spans x -1..1, y -.5...5."""
    S = 2
    X, Y = np.meshgrid((np.arange(W * S) + 0.5) / (W * S) * 2 - 1, 0.5 - (np.arange(H * S) + 0.5) / (H * S))
    px = 2 / (W * S)
    line, iris = rgb("#3B2638"), rgb(c["eye"])
    cells = []
    for kind in (c.get("mood", "open"), "half", "closed", "happy", "surprised", "focused", "sad", "proud"):
        rgbm = np.zeros((H * S, W * S, 3))
        a = np.zeros((H * S, W * S))  # colours times coverage

        def put(d, col, soft=2.5 * px, k=1.0):
            nonlocal rgbm, a
            m = np.clip(0.5 - d / soft, 0, 1) * k
            rgbm = rgbm * (1 - m[..., None]) + np.asarray(col) * m[..., None]
            a = a * (1 - m) + m

        def oval(x, y, rx, ry, p=2.2):
            return ((abs((X - x) / rx) ** p + abs((Y - y) / ry) ** p) ** (1 / p) - 1) * min(rx, ry)

        def limb2(X, Y, a, b, ra, rb):
            d = V(*b) - V(*a)
            h = np.clip(((X - a[0]) * d[0] + (Y - a[1]) * d[1]) / (d @ d), 0, 1)
            return np.hypot(X - a[0] - h * d[0], Y - a[1] - h * d[1]) - ra - (rb - ra) * h

        def arc(x, y, r, w, up, sx=1.0, lo=-0.2):
            dx, dy = (X - x) / sx, (Y - y) * up
            q = np.hypot(dx, dy)
            return np.where(dy > lo * r, abs(q - r) - w, np.hypot(abs(dx) - r * math.cos(math.asin(lo)), dy - lo * r) - w)

        for s in (-1, 1):
            ex, ey, rx, ry = 0.455 * s, 0.085, 0.212, 0.292
            m = np.exp(-(((X - 0.74 * s) / 0.16) ** 2 + ((Y + 0.245) / 0.075) ** 2))
            put(np.where(m > 0.02, -1.0, 1.0), rgb("#FF8E8E"), 1, m * 0.55)  # blush
            if kind in ("closed",):
                put(arc(ex, ey + 0.02, 0.185, 0.024, -1, 1, 0.12), line)
                continue
            if kind in ("happy", "proud"):
                put(arc(ex, ey - 0.09, 0.185, 0.028, 1, 1, 0.05), line)
                continue
            if kind == "surprised":
                rx *= 1.06
                ry *= 1.08
            lid = {"half": 0.02, "focused": 0.13 + 0.12 * (1 - abs(X) / 0.43), "sad": 0.20 - 0.16 * (abs(X) / 0.43 - 0.8)}.get(
                kind, 9.0
            )
            cut = np.maximum
            shell = cut(oval(ex, ey, rx, ry), Y - ey - lid - 0.03)
            put(shell, line)
            ball_ = cut(oval(ex, ey - 0.012, rx - 0.022, ry - 0.026), Y - ey - lid)
            t = np.clip((Y - ey) / ry * 0.5 + 0.5, 0, 1)
            put(ball_, mix(iris * 1.25 + 0.10, iris * 0.55, t**0.8).clip(0, 1))
            put(cut(oval(ex, ey + 0.012, 0.118, 0.190 if kind != "surprised" else 0.12), ball_), rgb("#1E1526"), 4 * px)
            put(cut(oval(ex, ey - 0.165, 0.130, 0.065), ball_), mix(iris, V(1, 1, 1), 0.55), 22 * px, 0.75)  # light from below
            if kind != "half":
                put(cut(oval(ex - 0.062, ey + 0.118, 0.074, 0.086), ball_), (1, 1, 1))
            put(cut(oval(ex + 0.080, ey - 0.095, 0.034, 0.040), ball_), (1, 1, 1), k=0.95)
            lash = np.maximum(
                np.maximum(oval(ex, ey + 0.004, rx + 0.012, ry + 0.016), -oval(ex, ey - 0.016, rx - 0.014, ry - 0.010)),
                ey + 0.05 - Y,
            )
            if kind in ("open", "surprised"):
                put(lash, line)
                put(limb2(X, Y, (ex + 0.19 * s, ey + 0.15), (ex + 0.262 * s, ey + 0.205), 0.016, 0.003), line)
        put(np.maximum(oval(0, -0.145, 0.066, 0.040, 1.7), -1), rgb("#E8707C"))
        put(oval(-0.014, -0.132, 0.024, 0.010), rgb("#FFC3C4"), 6 * px)  # nose
        if kind == "surprised":
            put(oval(0, -0.245, 0.052, 0.062), rgb("#7A2E42"))
            put(cut(oval(0, -0.275, 0.04, 0.035), oval(0, -0.245, 0.05, 0.058)), rgb("#F08A90"))
        elif kind in ("happy",):
            o = cut(oval(0, -0.215, 0.115, 0.135), Y + 0.215)
            put(o - 0.016, line)
            put(o, rgb("#8E3248"))
            put(cut(oval(0, -0.33, 0.085, 0.07), o), rgb("#F58C93"))
        else:
            for s in (-1, 1):
                put(arc(0.067 * s, -0.212, 0.062, 0.0135, -1 if kind != "sad" else 1, 1, -0.02), line)
        # straight colours, opaque where visible
        n = lambda q: q.reshape(H, S, W, S, -1).mean((1, 3))
        al = n(a)
        col = n(rgbm) / np.maximum(al, 1e-4)
        blank = al[..., 0] < 0.004
        col[blank] = line
        cells.append(np.concatenate([col, al], -1))
    return np.concatenate([np.concatenate(cells[i : i + 2], 1) for i in range(0, 8, 2)], 0)


def face_patch(P):
    """A grid laid onto the front of the head; its uv lies in the first cell of the sheet."""
    f = field([q for q in P if q[0] == "Head"])
    nx, nz = 18, 12
    u, w = (a.ravel() for a in np.meshgrid(np.linspace(-0.5, 0.5, nx), np.linspace(0, 1, nz)))
    # The head is round and the cell is not: a row gets narrower until all of it lies on the front of the head.
    width = np.ones(nz)
    while True:
        x = u * np.repeat(width, nx)
        p = np.stack([x * 0.86, x * 0 - 1.0, 0.915 + (w - 0.5) * 0.43], 1)
        for _ in range(60):
            p[:, 1] += np.clip(f(p), -0.05, 0.05) * 0.9
        n = gradient(f, p, 0.012)
        missed = ((abs(f(p)) > 0.002) | (n[:, 1] > -0.3)).reshape(nz, nx).any(1)
        if not missed.any():
            break
        width[missed] -= 0.02
        assert width.min() > 0.2, "a row of the face finds no head"
    i = np.arange(nx * nz).reshape(nz, nx)
    q = np.stack([i[:-1, :-1], i[:-1, 1:], i[1:, 1:], i[1:, :-1]], -1).reshape(-1, 4)
    return p + n * 0.006, q, n, np.stack([(x + 0.5) * 0.5, 1 - (1 - w) * 0.25], 1)


def rig():
    a = bpy.data.armatures.new("Rig")
    o = bpy.data.objects.new("Rig", a)
    bpy.context.collection.objects.link(o)
    bpy.context.view_layer.objects.active = o
    bpy.ops.object.mode_set(mode="EDIT")
    for n, (p, h, t) in BONES.items():
        b = a.edit_bones.new(n)
        b.head, b.tail = h, t
        b.parent = a.edit_bones[p] if p else None
    bpy.ops.object.mode_set(mode="OBJECT")
    return o


def bind(o, arm, w):
    for i, n in enumerate(BONES):
        if w[:, i].max() > 0:
            g = o.vertex_groups.new(name=n)
            for v in np.nonzero(w[:, i])[0]:
                g.add([int(v)], float(w[v, i]), "REPLACE")
    o.parent = arm
    o.modifiers.new("Rig", "ARMATURE").object = arm


def make(name, c, size=0.06, tex=512):
    reset()
    arm = rig()
    P = shape(c)
    f = field(P)
    v, q, n = skin(f, (-0.75, -0.75, -0.05), (0.75, 1.0, 1.75), size)
    ao = 0.25 + 0.75 * occlusion(v, n, q, 32, 0.5)
    body = thing("Body", v, q, None, 1, ao, bpy.data.materials.new("tmp"))
    unwrap(body)
    body.data.materials.clear()
    body.data.materials.append(material("Fur"))
    # Textures are named after their material. They aren't in the model, so that the game can load them at the size that it shows.
    save_coloured(f"Cat{name}.Fur", paint(body, tex, lambda p: coat(c, p)))
    bind(body, arm, weights(P, v))
    names = list(BONES)
    tris = sum(len(k) - 2 for k in q)
    for bone, s, thin, glassy in dress(c):
        av, aq, an, ac, auv = s.arrays()
        w = np.zeros((len(av), len(names)))
        for b, share in (NECK if bone == "Neck" else {bone: 1}).items():
            w[:, names.index(b)] = share
        ao = 1 if thin else 0.3 + 0.7 * occlusion(av, an, aq, 24, 0.4, False)
        bind(thing("Wear", av, aq, an, ac, ao, material("Cloth"), uv=auv * V(1, 0) + V(glassy, 1)), arm, w)
        tris += sum(len(k) - 2 for k in aq)
    pv, pq, pn, puv = face_patch(P)
    w = np.zeros((len(pv), len(names)))
    w[:, names.index("Head")] = 1
    bind(thing("ZFace", pv, pq, pn, 1, 1, material("Face"), uv=puv), arm, w)
    save_coloured(f"Cat{name}.Face", faces(c))
    export("Cat" + name)
    print("MODEL Cat" + name, "triangles", tris + 2 * len(pq), "vertices", len(v))


# ---------------------------------------------------------------- clips: functions of phase 0..1 giving {bone: (pitch, roll, yaw)} in degrees
# pitch about x: + nods down / swings a leg back; roll about y; yaw about z. "Hips@" moves, "Chest*" scales.
S = lambda t, k=1, o=0: math.sin((t * k + o) * 2 * math.pi)


def tail(a, lift=0, ph=0, t=0, k=1):
    return {"Tail_%d" % i: (lift, 0, a * S(t, k, ph - 0.09 * i)) for i in range(1, 5)}


def blend(a, b, t):
    z = lambda k: (1, 1, 1) if k.endswith("*") else (0, 0, 0)
    return {k: tuple(x + (y - x) * t for x, y in zip(a.get(k, z(k)), b.get(k, z(k)))) for k in {*a, *b}}


def lay(pitch, dirs):
    """Tail pose from the direction each bone shall point to, under hips turned by pitch."""
    w = Euler((math.radians(pitch), 0, 0)).to_matrix()
    out = {}
    for i, d in enumerate(dirs, 1):
        rest = Vector(BONES["Tail_%d" % i][2]) - Vector(BONES["Tail_%d" % i][1])
        g = rest.rotation_difference(Vector(d)).to_matrix()
        out["Tail_%d" % i] = tuple(math.degrees(x) for x in (w.inverted() @ g).to_euler())
        w = g
    return out


SIT = {
    "Hips@": (0, 0.06, -0.15),
    "Hips": (-34, 0, 0),
    "Chest": (-8, 0, 0),
    "Head": (36, 0, 0),
    "Arm_L": (40, 0, 0),
    "Arm_R": (40, 0, 0),
    "Leg_L": (-42, 0, -14),
    "Leg_R": (-42, 0, 14),
    "Foot_L": (72, 0, 0),
    "Foot_R": (72, 0, 0),
    **lay(-34, [(0.45, 0.75, -0.35), (0.95, 0.25, -0.12), (0.85, -0.50, 0.02), (0.45, -0.85, 0.12)]),
}
SLEEP = {
    "Hips@": (0, 0.02, -0.21),
    "Hips": (3, 0, 0),
    "Chest": (8, 0, 0),
    "Head@": (0, -0.05, -0.20),
    "Head": (4, 14, 8),
    "Arm_L": (-68, 0, -12),
    "Arm_R": (-68, 0, 12),
    "Hand_L": (60, 0, 0),
    "Hand_R": (60, 0, 0),
    "Leg_L": (-62, 0, -10),
    "Leg_R": (-62, 0, 10),
    "Foot_L": (62, 0, 0),
    "Foot_R": (62, 0, 0),
    **lay(3, [(0.45, 0.80, -0.30), (0.95, 0.20, -0.18), (0.80, -0.60, 0.0), (0.35, -0.93, 0.05)]),
    "Ear_L": (0, 8, 0),
    "Ear_R": (0, -8, 0),
}


def idle(t):
    e = max(0, S(t, 1, 0.3)) ** 12 * 22
    return {
        "Chest*": (1 + 0.018 * S(t, 2),) * 3,
        "Head": (1.5 * S(t, 2), 4 * S(t), 5 * S(t, 1, 0.2)),
        "Ear_L": (0, e, 0),
        **tail(13, 0, 0, t),
    }


def walk(t):
    a = 30 * S(t)
    return {
        "Hips@": (0, 0, 0.022 * abs(S(t, 1, 0.25))),
        "Hips": (0, 3 * S(t), 4 * S(t)),
        "Head": (2 * S(t, 2), -3 * S(t), -4 * S(t)),
        "Arm_L": (a, 0, 0),
        "Leg_R": (a, 0, 0),
        "Arm_R": (-a, 0, 0),
        "Leg_L": (-a, 0, 0),
        "Hand_L": (-max(0, -S(t, 1, 0.25)) * -35, 0, 0),
        "Hand_R": (max(0, -S(t, 1, 0.25)) * 35, 0, 0),
        **tail(12, -4, 0, t),
    }


def run(t):
    a, b = 52 * S(t), 52 * S(t, 1, 0.42)
    return {
        "Hips@": (0, 0, 0.05 + 0.07 * S(t, 1, 0.1)),
        "Hips": (9 * S(t, 1, 0.2), 0, 0),
        "Chest": (-8 * S(t, 1, 0.2), 0, 0),
        "Head": (-6 * S(t, 1, 0.25) + 4, 0, 0),
        "Arm_L": (a, 0, 0),
        "Arm_R": (a * 0.85 + 6, 0, 0),
        "Leg_L": (b, 0, 0),
        "Leg_R": (b * 0.85 + 6, 0, 0),
        "Tail_1": (22, 0, 0),
        "Tail_2": (22 + 8 * S(t), 0, 0),
        "Tail_3": (10 * S(t, 1, -0.1), 0, 0),
        "Ear_L": (-14, 0, 0),
        "Ear_R": (-14, 0, 0),
    }


def sit(t):
    return {
        **SIT,
        "Chest*": (1 + 0.016 * S(t, 2),) * 3,
        "Head": (36 + S(t, 2), 7 * S(t), 6 * S(t, 1, 0.2)),
        "Tail_4": (SIT["Tail_4"][0], SIT["Tail_4"][1], SIT["Tail_4"][2] + 14 * S(t, 2)),
    }


def sleep(t):
    return {**SLEEP, "Chest*": (1 + 0.035 * S(t),) * 3, "Hips*": (1 + 0.02 * S(t),) * 3}


LOAF = {
    **SLEEP,
    "Hips@": (0, 0.02, -0.27),
    "Head@": (0, -0.02, -0.03),
    "Head": (-8, 0, 0),
    "Arm_L": (-84, 0, -8),
    "Arm_R": (-84, 0, 8),
    "Leg_L": (-80, 0, -12),
    "Leg_R": (-80, 0, 12),
    "Ear_L": (0, 0, 0),
    "Ear_R": (0, 0, 0),
}


def rest(t):
    return {
        **LOAF,
        "Chest*": (1 + 0.022 * S(t),) * 3,
        "Head": (-8 + 1.5 * S(t), 4 * S(t, 1, 0.1), 7 * S(t, 1, 0.3)),
        "Ear_R": (0, -max(0, S(t, 1, 0.6)) ** 14 * 20, 0),
    }


def while_in(pose, extra):
    """Blends an extra movement into the middle of a long pose, and out again."""

    def at(t):
        w = E(min(1, t * 5)) * E(min(1, (1 - t) * 5))
        here = pose(t)
        return blend(here, {**here, **extra(t)}, w)

    return at


def look(head):
    return lambda t: {"Head": (head - 4, 0, 34 * S(t)), "Ear_L": (0, 8 * S(t, 3), 0), "Ear_R": (0, 8 * S(t, 3, 0.3), 0)}


def wash(t):
    return {
        "Arm_R": (-52 + 7 * S(t, 5), 0, -16),
        "Hand_R": (-38, 0, 0),
        "Head": (50 + 7 * S(t, 5, 0.2), -8, -14),
        "Ear_R": (0, -10, 0),
    }


def scratch(t):
    return {"Leg_L": (-98 + 16 * S(t, 11), 0, -26), "Foot_L": (30, 0, 0), "Head": (36, 24 + 3 * S(t, 11), 10), "Ear_L": (0, 14, 0)}


def yawn(t):
    return {"Head": (-34, 0, 0), "Head*": (1, 1, 1.05), "Chest*": (1.04,) * 3, "Ear_L": (-16, 10, 0), "Ear_R": (-16, -10, 0)}


def dig(t):
    return {
        "Hips@": (0, 0.02, -0.01 + 0.015 * S(t, 2)),
        "Hips": (12, 0, 3 * S(t)),
        "Chest": (12, 0, 5 * S(t)),
        "Head": (-6 + 4 * S(t, 2), 0, 6 * S(t)),
        "Arm_L": (-38 + 42 * S(t), 0, 0),
        "Arm_R": (-38 - 42 * S(t), 0, 0),
        "Hand_L": (30 * S(t, 1, 0.25), 0, 0),
        "Hand_R": (-30 * S(t, 1, 0.25), 0, 0),
        "Leg_L": (-22, 0, 0),
        "Leg_R": (-22, 0, 0),
        **tail(24, -6, 0, t, 2),
    }


def jump(t):
    crouch = max(0, 1 - abs(t - 0.12) / 0.12) + max(0, 1 - abs(t - 0.80) / 0.10) * 0.8
    air = max(0, math.sin(min(max((t - 0.2) / 0.5, 0), 1) * math.pi))
    w = 1 - 0.14 * crouch + 0.07 * air
    return {
        "Root@": (0, 0, 0.62 * air),
        "Hips@": (0, 0, -0.03 * crouch),
        "Hips": (-30 * air, 0, 0),
        "Head": (14 * air, 8 * S(t, 2) * air, 0),
        "Arm_L": (-78 * air, -24 * air, 0),
        "Arm_R": (-78 * air, 24 * air, 0),
        "Leg_L": (38 * air, 0, 0),
        "Leg_R": (38 * air, 0, 0),
        "Ear_L": (0, 10 * air, 0),
        "Ear_R": (0, -10 * air, 0),
        **tail(10, 8 * air, 0, t, 2),
    }


E = lambda t: t * t * (3 - 2 * t)


def ramp(t, start, end):
    return E(min(max((t - start) / (end - start), 0), 1))


def bump(t, start, end):
    return math.sin(min(max((t - start) / (end - start), 0), 1) * math.pi)


def ears(back, out):
    return {"Ear_L": (-back, out, 0), "Ear_R": (-back, -out, 0)}


# ---------------------------------------------------------------- what a sitting cat does when it is touched
def nuzzle(t):
    """Pushes its head into the hand, one cheek after the other."""
    sway = S(t, 1.5)
    return {"Head@": (0.05 * sway, -0.03, 0.03), "Head": (24, 22 * sway, 12 * sway), "Chest": (-10, 5 * sway, 0), **ears(10, 22)}


def sneeze(t):
    breath, out = ramp(t, 0.05, 0.40) - ramp(t, 0.42, 0.50), bump(t, 0.42, 0.64)
    shake = bump(t, 0.58, 0.95) * S(t, 7)
    return {
        "Head": (36 - 30 * breath + 26 * out, 8 * shake, 22 * shake),
        "Chest*": (1 + 0.07 * breath - 0.04 * out,) * 3,
        **ears(18 * breath - 22 * out, 16 * abs(shake)),
    }


BEG = {"Hips": (-52, 0, 0), "Head": (52, 0, 0), "Leg_L": (-26, 0, -14), "Leg_R": (-26, 0, 14), "Hand_L": (30, 0, 0), "Hand_R": (30, 0, 0)}


def giggle(t):
    """Ticklish: rocks back and paddles in the air."""
    return {
        **BEG,
        "Root": (0, 7 * S(t, 3), 0),
        "Head": (46 + 4 * S(t, 6), -10 * S(t, 3), 0),
        "Arm_L": (-28 + 24 * S(t, 5), -10, 0),
        "Arm_R": (-28 - 24 * S(t, 5), 10, 0),
        **ears(0, 12),
    }


def wave(t):
    return {
        "Chest": (-12, 0, 10),
        "Head": (36, 16, -6),
        "Arm_R@": (-0.02, -0.02, 0.01),
        "Arm_R": (-52, 0, -22 + 20 * S(t, 4)),
        "Hand_R": (-10, 0, 14 * S(t, 4, -0.15)),
        "Ear_R": (0, -12, 0),
    }


def cheer(t):
    """From sitting into the air, once round, and down again. Low enough to stay inside a portrait."""
    leap = {**jump(t), "Root@": (0, 0, 0.3 * bump(t, 0.2, 0.7))}
    return {**blend(sit(0), leap, ramp(t, 0.05, 0.25) - ramp(t, 0.72, 1)), "Root": (0, 0, 360 * ramp(t, 0.22, 0.70))}


# ---------------------------------------------------------------- skills on the board
def pounce(t):
    """Wiggles its rear, rises on its hind legs and comes down with both paws."""
    aim, rear, hit = bump(t, 0, 0.42), ramp(t, 0.32, 0.52) - ramp(t, 0.58, 0.68), bump(t, 0.62, 1)
    pitch = 14 * aim - 58 * rear + 16 * hit
    return {
        "Root@": (0, -0.30 * (ramp(t, 0.50, 0.68) - ramp(t, 0.80, 1)), 0.22 * bump(t, 0.46, 0.68)),
        "Hips": (pitch, 0, 12 * aim * S(t, 7)),
        "Head": (-pitch * 0.8, 0, -12 * aim * S(t, 7)),
        "Arm_L": (-45 * aim - 50 * rear - 55 * hit, -22 * rear, 0),
        "Arm_R": (-45 * aim - 50 * rear - 55 * hit, 22 * rear, 0),
        "Leg_L": (-pitch, 0, 0),
        "Leg_R": (-pitch, 0, 0),
        **ears(20 * aim - 14 * hit, 0),
        **tail(22 * bump(t, 0, 1), 0, 0, t, 4),
    }


def pirouette(t):
    """Twice round on its hind legs with its paws spread, and a bow."""
    up, bow = ramp(t, 0, 0.18) - ramp(t, 0.68, 0.82), bump(t, 0.74, 1)
    return {
        "Root": (0, 0, 720 * ramp(t, 0.10, 0.74)),
        "Root@": (0, 0, 0.16 * bump(t, 0.18, 0.68)),
        "Hips@": (0, -0.16 * up, 0.02 * up),
        "Hips": (-62 * up + 10 * bow, 0, 0),
        "Head": (52 * up + 12 * bow, 12 * up, 0),
        "Arm_L": (-10 * up - 30 * bow, 0, 70 * up),
        "Arm_R": (-10 * up - 30 * bow, 0, -70 * up),
        "Leg_L": (62 * up - 10 * bow, 0, 0),
        "Leg_R": (30 * up - 10 * bow, 0, 0),
        "Tail_1": (50 * up, 0, 0),
        **ears(0, 16 * up),
    }


CLIPS = {
    "Idle": (90, idle),
    "Walk": (24, walk),
    "Run": (16, run),
    "Sit_Start": (15, lambda t: blend(idle(0), sit(0), E(t))),
    "Sit_Cycle": (90, sit),
    "Sit_End": (15, lambda t: blend(sit(0), idle(0), E(t))),
    "Sit_Look": (80, while_in(sit, look(36))),
    "Sit_Wash": (90, while_in(sit, wash)),
    "Sit_Scratch": (50, while_in(sit, scratch)),
    "Rest_Start": (20, lambda t: blend(idle(0), rest(0), E(t))),
    "Rest_Cycle": (120, rest),
    "Rest_End": (20, lambda t: blend(rest(0), idle(0), E(t))),
    "Rest_Look": (80, while_in(rest, look(-8))),
    "Rest_Yawn": (60, while_in(rest, yawn)),
    "Sleep_Start": (24, lambda t: blend(idle(0), sleep(0), E(t))),
    "Sleep_Cycle": (100, sleep),
    "Sleep_End": (24, lambda t: blend(sleep(0), idle(0), E(t))),
    "Dig": (16, dig),
    "JumpHappy_1": (36, jump),
    "Sit_Nuzzle": (56, while_in(sit, nuzzle)),
    "Sit_Sneeze": (48, while_in(sit, sneeze)),
    "Sit_Giggle": (52, while_in(sit, giggle)),
    "Sit_Wave": (52, while_in(sit, wave)),
    "Sit_Cheer": (40, cheer),
    "Pounce": (36, pounce),
    "Pirouette": (40, pirouette),
}


def clips():
    reset()
    arm = rig()
    arm.animation_data_create()
    rest = {b.name: b.matrix_local.to_3x3() for b in arm.data.bones}
    for pb in arm.pose.bones:
        pb.rotation_mode = "QUATERNION"
    for name, (frames, fn) in CLIPS.items():
        act = bpy.data.actions.new(name)
        arm.animation_data.action = act
        keys = sorted({*range(0, frames, 2 if frames < 60 else 5), frames})
        curves, last = {}, {}
        for fr in keys:
            pose = fn(fr / frames)
            for b, m in rest.items():
                r = m.inverted() @ Euler([math.radians(x) for x in pose.get(b, (0, 0, 0))]).to_matrix() @ m
                q = r.to_quaternion()
                if q.dot(last.get(b, q)) < 0:  # the same rotation, but with the shorter way from the previous key
                    q.negate()
                last[b] = q
                l = m.inverted() @ Vector(pose.get(b + "@", (0, 0, 0)))
                s = pose.get(b + "*", (1, 1, 1))
                if b == "Root" and "Root*" in pose:
                    s = (s[0], s[2], s[1])  # bone y points up
                for path, val in (("rotation_quaternion", q), ("location", l), ("scale", s)):
                    for i, x in enumerate(val):
                        curves.setdefault((b, path, i), []).append((fr, x))
        for (b, path, i), pts in curves.items():
            c = act.fcurves.new('pose.bones["%s"].%s' % (b, path), index=i, action_group=b)
            c.keyframe_points.add(len(pts))
            c.keyframe_points.foreach_set("co", [x for p in pts for x in p])
            for k in c.keyframe_points:
                k.interpolation = "LINEAR"
        t = arm.animation_data.nla_tracks.new()
        t.name = name
        t.strips.new(name, 0, act)
        arm.animation_data.action = None
    export("CatClips", True)
    print("CLIPS", len(CLIPS))


if __name__ == "__main__":
    make_all({"clips": clips} | {n: lambda n=n: make(n, CATS[n]) for n in CATS})
