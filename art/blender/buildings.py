"""The buildings of Little Wick on the 1.2 grid: finished, ruined or under construction, and the small things of the town.
blender -b --python buildings.py [-- CatHouse6.BasePrefab Fountain ...]"""
import sys, os

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from parts import *

# ---------------------------------------------------------------- cat house, barn and town hall
def dormer(s, side, y, z, roofing):
    """A dormer window in a slope of the roof. The cat house gets one for each additional bed."""
    with s.at(side * 0.95, y, z, side * 90):
        with s.at(0, -0.62, 0.2):
            wall(s, 1.0, 0.9, CREAM, lambda x: 1.35 - abs(x) * 0.95)
            window(s, 0, 0.66, 0.28, True)
        for a in (-1, 1):
            s.box((a * 0.44, -0.05, 0.62), (0.1, 1.1, 0.95), CREAM, soft=0.02)
        with s.at(0, 0, 1.1, size=0.7):
            roof(s, 1.4, 1.85, 0, 1.05, roofing, over=0.3, rows=4, sag=0.02, rafters=False)


def house(state, level=1):
    s = Soup()
    w, d, z, rise = 3.5, 3.2, 1.75, 2.15
    hole, cut = broken(state, z, rise, 2)
    stones(s, w + 0.16, d + 0.16)
    top = lambda x: z - 0.1 + rise * (1 - abs(x) / (w / 2 + 0.35)) ** 1.25 - 0.08
    flat = lambda x: z + 0.02
    with s.at(0, -d / 2):
        wall(s, w, z, CREAM, cut(top))
        door(s, 0, 1.05, 1.45)
    with s.at(0, d / 2, 0, 180):
        wall(s, w, z, CREAM, cut(top))
        window(s, 0, 1.15, 0.34)
    for yaw, x in ((90, w / 2), (-90, -w / 2)):
        with s.at(x, 0, 0, yaw):
            wall(s, d, z, CREAM, cut(flat))
            if state != "Ruin":
                window(s, -0.72, 1.08, 0.33, True, True)
                window(s, 0.72, 1.08, 0.33, True, True)
            else:
                ivy(s, -0.5, 1.5, 16)
                ivy(s, 0.9, 0.8, 8)
    for a in (-1, 1):
        for b in (-1, 1):
            s.beam(
                (a * w / 2, b * d / 2, 0),
                (a * w / 2, b * d / 2, z if state != "Ruin" else z * (0.7 + 0.4 * R.random())),
                0.26,
                vary(WOOD),
                0.05,
            )
    if state != "Ruin":
        with s.at(0, -d / 2):
            s.beam((-w / 2, -0.09, z + 0.05), (w / 2, -0.09, z + 0.05), 0.2, WOOD, 0.04)
            window(s, 0, z + 0.82, 0.40)
            for a in (-1, 1):
                s.beam((a * 1.5, -0.08, z + 0.1), (a * 0.62, -0.08, z + 1.02), 0.13, WOOD)
    roof(s, w, d, z, rise, CORAL, hole=hole, rows=8)
    if state == "Done":
        for a in (-1, 1):
            ear(s, a * 0.66, -d / 2 + 0.25, z + 1.62, CORAL * 1.02, 1.05, a * 14, rgb("#FFC9C0"))
        s.box((-1.0, 0.85, z + 1.55), (0.56, 0.56, 1.5), vary(STONE), soft=0.06, cuts=3)
        s.box((-1.0, 0.85, z + 2.32), (0.74, 0.74, 0.18), vary(STONE), soft=0.05)
        if level < 3:
            s.lathe((-1.0, 0.85, z + 2.4), [(0.17, 0), (0.19, 0.22), (0.14, 0.22)], CORAL * 0.8, 10)
        s.beam((0.86, -d / 2 - 0.1, 1.62), (0.86, -d / 2 - 0.5, 1.62), 0.06, DARKWOOD)
        s.lathe(
            (0.86, -d / 2 - 0.45, 1.32),
            [(0.05, 0, DARKWOOD), (0.11, 0.03), (0.13, 0.14), (0.10, 0.25), (0.03, 0.3, DARKWOOD)],
            GLASS,
            8,
            glow=0.9,
        )
        s.area = ((1.2, -2.4, 0), (1.75, -1.85, 0.5))
        s.blob(
            [("", ball((1.5, -2.1, 0.23), 0.24), 0)],
            0.06,
            lambda v, n: mix(PINK, CORAL, step(0.2, 0.5, np.sin((v[:, 0] + v[:, 2] * 0.8) * 42))),
            0.05,
        )
        for side, y in {1: (), 2: ((1, 0), (-1, -0.6)), 3: ((1, -0.6), (1, 0.98), (-1, -0.6))}[level]:
            dormer(s, side, y, z, CORAL)
        if level >= 3:  # the fourth bed is a box on the chimney
            with s.at(-1.0, 0.85, z + 2.4, 24, size=0.98):
                town.carton(s, rgb("#E3B37C"))
                town.cushion(s, (0, 0, 0.38), (0.98, 0.98, 0.34), TEAL, 0, False)
    if state == "Build":
        scaffold(s, w, d, 2.0)
        planks(s, -1.5, -2.15, 12)
        crate(s, 1.9, 2.0, 0, 0.5, 20)
        barrel(s, -2.1, -1.2)
    if state == "Ruin":
        rubble(s, w + 0.9, d + 0.9, 24)
        planks(s, 1.3, -2.1, 30, 3, 1.3)
    return s


def barn(state, level=1):
    s = Soup()
    w, d, z, rise = 4.0, 4.4, 2.0, 2.35
    hole, cut = broken(state, z, rise, 5)
    body = rgb("#D98B55")
    stones(s, w + 0.14, d + 0.14, 0.28)
    top = lambda x: z - 0.2 + rise * np.interp(abs(x) / (w / 2 + 0.35), (0, 0.42, 1), (1, 0.74, 0))
    with s.at(0, -d / 2):
        wall(s, w, z, body, cut(top), planks=True)
        k = 0.92
        for a in (-1, 1):
            if state == "Ruin" and a > 0:
                continue
            s.box((a * k / 2, -0.16, 0.86), (k * 0.95, 0.10, 1.66), vary(CREAM, 0.03), soft=0.03)
            for p, q in (
                ((-0.4, 0.12), (0.4, 1.58)),
                ((-0.4, 0.12), (0.4, 0.12)),
                ((-0.4, 1.58), (0.4, 1.58)),
                ((-0.4, 0.1), (-0.4, 1.6)),
                ((0.4, 0.1), (0.4, 1.6)),
            ):
                s.beam((a * k / 2 + p[0] * a, -0.24, p[1] + 0.03), (a * k / 2 + q[0] * a, -0.24, q[1] + 0.03), 0.11, TEAL, 0.03)
        s.beam((-1.1, -0.2, 1.82), (1.1, -0.2, 1.82), 0.18, WOOD, 0.04)
        if state != "Ruin":
            window(s, 0, 3.0, 0.42, colour=CREAM)
            s.beam((0, -0.1, 3.85), (0, -0.95, 3.85), 0.13, DARKWOOD)
            s.beam((0, -0.8, 3.8), (0, -0.8, 3.15), 0.03, rgb("#EBD9B0"))
            s.area = ((-0.5, -1.0, 2.6), (0.5, -0.6, 3.3))
            s.blob(
                [
                    ("", turned(ball((0, 0, 0), V(0.30, 0.13, 0.17)), (0, -0.8, 2.98)), 0),
                    (
                        "",
                        turned(limb((0.26, 0, 0), (0.46, 0, 0.02), 0.02, 0.13), (0, -0.8, 2.98), (0, 0, 0), (1, 0.5, 1)),
                        0.05,
                    ),
                ],
                0.055,
                lambda v, n: mix(np.ones((len(v), 3)) * rgb("#5FB7D6"), CREAM, step(-0.02, -0.12, v[:, 2] - 2.98)),
                0.05,
            )
    with s.at(0, d / 2, 0, 180):
        wall(s, w, z, body, cut(top), planks=True)
    for yaw, x in ((90, w / 2), (-90, -w / 2)):
        with s.at(x, 0, 0, yaw):
            wall(s, d, z, body, cut(lambda x: z - 0.02), planks=True)
            for a in (-1.3, 0, 1.3):
                if state != "Ruin":
                    window(s, a, 1.2, 0.27, square=True, colour=CREAM)
    for a in (-1, 1):
        for b in (-1, 1):
            s.beam((a * w / 2, b * d / 2, 0), (a * w / 2, b * d / 2, z), 0.28, CREAM if state != "Ruin" else WOOD, 0.05)
    roof(s, w, d, z, rise, TEAL, hole=hole, rows=10, gambrel=True, sag=0.06)
    if state == "Done":
        for a in (-1, 1):
            ear(s, a * 0.80, -d / 2 + 0.30, z + 2.05, TEAL, 1.1, a * 14)
        barrel(s, 1.75, -2.65)
        barrel(s, 2.3, -2.5, rgb("#C98F58"))
        crate(s, -1.75, -2.75, 0, 0.55, 12)
        crate(s, -2.35, -2.6, 0, 0.5, -8)
        crate(s, -1.98, -2.7, 0.55, 0.42, 30)
        s.area = ((-0.4, -0.4, 0), (0.4, 0.4, 0.7))
        for x, y in ((2.55, -0.9), (2.5, -0.25), (2.6, 0.5)):
            with s.at(x, y):
                s.blob(
                    [
                        ("", ball((0, 0, 0.24), V(0.27, 0.25, 0.28)), 0),
                        ("", limb((0, 0, 0.42), (0, 0, 0.58), 0.07, 0.12), 0.05),
                    ],
                    0.07,
                    lambda v, n: mix(
                        np.ones((len(v), 3)) * rgb("#E9CFA0"), rgb("#C5546A"), step(0.03, 0.0, abs(v[:, 2] - 0.45))
                    ),
                    0.03,
                )
        if level >= 4:  # a large padlock, and fish on a line
            props.padlock(s, 0, -d / 2 - 0.36, 1.0, 2.1)
            line = lambda t: V(2.78, -2.25 + 4.5 * t, 2.15 - 0.7 * t * (1 - t))
            for i in range(7):
                s.beam(line(i / 7), line((i + 1) / 7), 0.05, CREAM, 0.012)
            for y in (-2.25, 2.25):
                town.pole(s, 2.78, y, 2.3, WOOD, 0.15)
            with town.waving(s, lambda x, y, z: 1.2 * np.clip(2 - z, 0, 1)):
                for i, c in enumerate(map(rgb, ("#5FB7D6", "#F0806A", "#F6C650", "#F79BA6", "#5FB7D6", "#F0806A"))):
                    x, y, h = line((i + 1) / 7)
                    town.fish(s, x, y, h - 0.62, 90, c, 1.25, -86)
        if level >= 8:  # a lookout on the roof
            with s.at(0, 0.35, z + rise - 0.5):
                s.box((0, 0, 0.5), (1.15, 1.15, 1.25), body, soft=0.05, cuts=3)
                for yaw in (0, 90, 180, -90):
                    with s.at(0, 0, 0, yaw), s.at(0, -0.5):
                        window(s, 0, 0.72, 0.27, colour=CREAM)
                s.box((0, 0, 1.14), (1.5, 1.5, 0.14), CREAM, soft=0.04, cuts=2)
                shingled(s, (0, 0, 1.18), 1.02, 1.15, TEAL, rows=4)
                s.beam((0, 0, 2.2), (0, 0, 2.65), 0.09, GOLD, 0.02)
                town.fish(s, 0, 0, 2.75, 45, GOLD, 1.9)
    if state == "Build":
        scaffold(s, w, d, 2.1)
        planks(s, -1.4, -3.2, 8, 6, 2)
        crate(s, 1.6, -3.1, 0, 0.55, 12)
    if state == "Ruin":
        rubble(s, w + 0.8, d + 0.8, 20)
        planks(s, 1.2, -2.9, 20, 5)
        planks(s, -2.6, 0, 80, 3)
    return s


def hall(state):
    s = Soup()
    w, d, z, rise = 4.4, 4.2, 3.1, 2.1
    hole, cut = broken(state, z, rise, 9)
    pale = rgb("#FFF3DE")
    blue = rgb("#F2B455")
    s.box((0, 0, 0.16), (8.2, 5.6, 0.38), vary(STONE, 0.03), soft=0.09, cuts=12)
    s.box((0, -0.1, 0.36), (7.7, 5.2, 0.2), vary(STONE * 1.08, 0.02).clip(0, 1), soft=0.06, cuts=12)
    for i in range(4):
        s.box(
            (0, -2.75 - 0.3 * i, 0.40 - 0.11 * i), (2.9 + 0.14 * i, 0.5, 0.13), vary(STONE * 1.12, 0.02).clip(0, 1), soft=0.04
        )
    with s.at(0, 0, 0.42):
        for a in (-1, 1):  # wings
            with s.at(a * 2.75, 0.35):
                ww, wd, wz = 2.2, 3.4, 1.95
                h2, c2 = broken(state, wz, 1.2, 12 + a)
                for yaw, x, y, l in ((0, 0, -wd / 2, ww), (180, 0, wd / 2, ww), (90, ww / 2, 0, wd), (-90, -ww / 2, 0, wd)):
                    with s.at(x, y, 0, yaw):
                        wall(
                            s,
                            l,
                            wz,
                            WARM,
                            c2(
                                (lambda x: wz - 0.12 + 1.2 * (1 - abs(x) / (ww / 2 + 0.3)) ** 1.25 - 0.05)
                                if yaw in (0, 180)
                                else (lambda x: wz)
                            ),
                            mitred=True,
                        )
                        if state != "Ruin":
                            for q in (0,) if l < 3 else (-0.95, 0, 0.95):
                                window(s, q, 1.08, 0.34, True, True, pale)
                        else:
                            ivy(s, 0.3 * a, 1.5, 12)
                stones(s, ww + 0.1, wd + 0.1, 0.26, colour=STONE * 1.05)
                roof(s, ww, wd, wz, 1.25, blue, 0.28, 6, hole=h2, sag=0.05)
        top = lambda x: z + rise * (1 - abs(x) / (w / 2 + 0.35)) ** 1.25 - 0.12
        with s.at(0, -d / 2):
            wall(s, w, z, pale, cut(top), mitred=True)
        with s.at(0, d / 2, 0, 180):
            wall(s, w, z, pale, cut(top), mitred=True)
        for yaw, x in ((90, w / 2), (-90, -w / 2)):
            with s.at(x, 0, 0, yaw):
                wall(s, d, z, pale, cut(lambda x: z), mitred=True)
        stones(s, w + 0.12, d + 0.12, 0.3, colour=STONE * 1.05)
        with s.at(0, -d / 2):
            door(s, 0, 1.35, 1.9, VIOLET, GOLD)
            for a in (-1, 1):
                for x in (1.12, 1.95):
                    hh = z - 0.1 if state != "Ruin" or x * a < 0 else 1.3 + R.random()
                    s.lathe(
                        (a * x, -0.42, 0),
                        [
                            (0.24, 0),
                            (0.24, 0.12),
                            (0.17, 0.18),
                            (0.155, hh * 0.5),
                            (0.145, hh - 0.2),
                            (0.22, hh - 0.1),
                            (0.24, hh),
                        ],
                        pale,
                        12,
                    )
                if state != "Ruin":
                    window(s, a * 1.53, 1.5, 0.26, square=True, colour=GOLD)
                    s.box((a * 1.53, -0.62, 2.42), (0.52, 0.05, 0.95), VIOLET, soft=0.015, cuts=3)
                    s.box((a * 1.53, -0.63, 1.93), (0.52, 0.06, 0.09), GOLD, soft=0.02)
                    paw(s, a * 1.53, -0.65, 2.45, 0.32, GOLD)
            if state != "Ruin":
                s.box((0, -0.36, z + 0.05), (w + 0.5, 0.75, 0.26), pale, soft=0.06, cuts=6)
                s.box((0, -0.38, z + 0.22), (w + 0.7, 0.86, 0.12), pale * V(1, 0.97, 0.92), soft=0.04)
        roof(s, w, d, z + 0.1, rise, blue, hole=hole, rows=8, trim=pale)
        th = 2.3
        base = z + rise * 0.55  # clock tower
        if state == "Ruin":
            th = 1.0
        with s.at(0, -d / 2 + 1.05, base):
            for yaw, x, y in ((0, 0, -0.9), (90, 0.9, 0), (180, 0, 0.9), (-90, -0.9, 0)):
                with s.at(x, y, 0, yaw):
                    wall(
                        s,
                        1.8,
                        th,
                        pale,
                        (lambda x: th) if state != "Ruin" else (lambda x: 1.5 * noise(V(x, yaw, 0)[None], 1.7)[0] + 0.3),
                    )
                    if state != "Ruin":
                        s.lathe(
                            (0, -0.10, th - 0.95),
                            [(0.72, 0.02), (0.74, 0.10), (0.64, 0.14), (0.60, 0.08)],
                            GOLD,
                            24,
                            (90, 0, 0),
                        )
                        s.lathe((0, -0.10, th - 0.95), [(0.62, 0.08), (0, 0.09)], rgb("#FFF6DC"), 24, (90, 0, 0), glow=0.25)
                        for k in range(12):
                            e = k * math.pi / 6
                            s.box(
                                (math.sin(e) * 0.5, -0.21, th - 0.95 + math.cos(e) * 0.5),
                                (0.05, 0.03, 0.11),
                                DARKWOOD,
                                (0, math.degrees(e), 0),
                                0.01,
                            )
                        s.beam((0, -0.23, th - 0.95), (0.20, -0.23, th - 0.74), 0.07, DARKWOOD)
                        s.beam((0, -0.23, th - 0.95), (-0.05, -0.23, th - 0.52), 0.055, DARKWOOD)
            for a in (-1, 1):
                for b in (-1, 1):
                    s.beam(
                        (a * 0.9, b * 0.9, 0),
                        (a * 0.9, b * 0.9, th if state != "Ruin" else th * R.random()),
                        0.26,
                        GOLD * V(1, 0.95, 0.9) if state != "Ruin" else STONE,
                        0.05,
                    )
            if state != "Ruin":
                s.box((0, 0, th + 0.05), (2.35, 2.35, 0.2), pale, soft=0.06, cuts=4)
                shingled(s, (0, 0, th + 0.12), 1.5, 2.15, blue)
                s.lathe(
                    (0, 0, th + 2.15), [(0.05, 0), (0.06, 0.3), (0.16, 0.36), (0.19, 0.5), (0.12, 0.62), (0, 0.66)], GOLD, 12
                )
                for a in (-1, 1):
                    ear(s, a * 0.70, -0.40, th + 0.95, blue, 0.95, a * 18)
    if state == "Ruin":
        rubble(s, 8.6, 6.2, 46)
        planks(s, 2.2, -3.4, 24, 5)
        planks(s, -3, -3.3, -14, 3, 1.4)
    if state == "Build":
        scaffold(s, 7.6, 5.2, 2.6)
        planks(s, -2.6, -3.7, 8, 6, 2.2)
        crate(s, 3.2, -3.8, 0, 0.6, 12)
        crate(s, 2.5, -3.7, 0, 0.5, 40)
    return s


def fountain(_=None):
    s = Soup()
    st = STONE * 1.12
    s.lathe(
        (0, 0, 0),
        [(1.42, 0), (1.42, 0.12), (1.26, 0.18), (1.24, 0.40), (1.36, 0.46), (1.36, 0.56), (1.12, 0.56), (1.08, 0.30)],
        st,
        28,
    )
    s.lathe((0, 0, 0.42), [(1.14, 0), (0.6, 0.02), (0, 0.02)], rgb("#7FDCDD"), 28, glow=town.WATER)
    s.lathe(
        (0, 0, 0.3),
        [(0.34, 0), (0.22, 0.2), (0.17, 0.55), (0.26, 0.66), (0.62, 0.80), (0.66, 0.88), (0.54, 0.90), (0.2, 0.80)],
        st,
        20,
    )
    s.lathe((0, 0, 1.10), [(0.56, 0), (0, 0.03)], rgb("#7FDCDD"), 20, glow=town.WATER)
    for a in np.arange(5) * 1.2566 + 0.3:
        town.spout(s, [(math.cos(a) * r, math.sin(a) * r, z) for r, z in ((0.5, 1.13), (0.62, 1.21), (0.72, 1.17), (0.79, 1.03), (0.84, 0.8), (0.87, 0.45))], 0.05)
    P = (
        [
            ("", ball((0, 0.05, 1.38), V(0.22, 0.24, 0.24)), 0),
            ("", ball((0, -0.06, 1.78), V(0.27, 0.23, 0.215)), 0.05),
            ("", limb((0, 0.24, 1.25), (0.26, 0.22, 1.42), 0.06, 0.07), 0.04),
        ]
        + [
            (
                "",
                turned(limb((0, 0, -0.05), (0, 0, 0.14), 0.11, 0.03), (a * 0.15, -0.05, 1.93), (0, a * 18, 0), (1, 0.6, 1)),
                0.03,
            )
            for a in (1, -1)
        ]
        + [("", limb((a * 0.08, -0.12, 1.38), (a * 0.08, -0.17, 1.18), 0.07, 0.07), 0.03) for a in (1, -1)]
    )
    s.area = ((-0.4, -0.4, 1.05), (0.4, 0.4, 2.2))
    s.blob(P, 0.05, lambda v, n: mix(GOLD * V(0.9, 0.8, 0.8), GOLD * V(1, 1.02, 1.2), step(1.2, 2, v[:, 2])).clip(0, 1), 0.05)
    return s


def chest(wood=WOOD, metal=GOLD):
    s = Soup()
    s.box((0, 0, 0.34), (1.25, 0.86, 0.64), wood, soft=0.06, cuts=4)
    for x in (-0.45, 0.45):
        s.box((x, 0, 0.34), (0.14, 0.92, 0.68), metal, soft=0.03)
    end = [(0, 0), (0.23, 0), (0.25, 0.02)]
    s.lathe((-0.6, 0, 0.62), end + [(r, 1.2 - h) for r, h in reversed(end)], wood, 16, (0, 90, 0), squash=1.6)
    for a in np.linspace(-1, 1, 5):  # the lid
        y, z = 0.42 * math.sin(a), 0.26 * math.cos(a)
        lean = (-math.degrees(math.atan2(0.26 * math.sin(a), 0.42 * math.cos(a))), 0, 0)
        s.box((0, y, 0.60 + z), (1.25, 0.24, 0.08), vary(wood), lean, 0.03)
        for x in (-0.45, 0.45):
            s.box((x, y * 1.03, 0.61 + z * 1.03), (0.14, 0.25, 0.09), metal, lean, 0.03)
    s.box((0, -0.45, 0.62), (0.28, 0.10, 0.32), metal, soft=0.04)
    s.box((0, -0.51, 0.60), (0.06, 0.02, 0.12), DARKWOOD, soft=0.008)
    return s


def crystal(_=None):
    s = Soup()
    for x, y, h, r, t, c in (
        (0, 0, 1.0, 0.2, 4, "#9FE8E6"),
        (0.26, 0.05, 0.66, 0.15, 24, "#C9B4FF"),
        (-0.24, 0.08, 0.6, 0.15, -22, "#FFB6D9"),
        (0.02, -0.22, 0.42, 0.11, -4, "#9FE8E6"),
    ):
        s.lathe(
            (x, y, -0.05), [(r * 0.7, 0), (r, h * 0.25), (r * 0.85, h * 0.72), (0, h)], rgb(c), 6, (-t * 0.3, t, 0), glow=0.5
        )
    return s


def eyes(_=None):
    s = Soup()
    for a in (1, -1):
        s.lathe((a * 0.17, 0, 0), [(0.10, 0), (0.085, 0.03), (0, 0.05)], rgb("#FFC02A"), 12, (90, 0, 0), glow=1.3, squash=1.25)
    for a in (1, -1):
        s.lathe((a * 0.17, -0.035, 0), [(0.032, 0), (0, 0.03)], rgb("#33204A"), 8, (90, 0, 0), squash=2.2)
    return s


def frame(_=None):
    s = Soup()
    p = [
        V(math.cos(a) * 0.42 + sx * 1.82, math.sin(a) * 0.42 + sy * 1.82, 0)
        for sx, sy, a0 in ((1, 1, 0), (-1, 1, 90), (-1, -1, 180), (1, -1, 270))
        for a in np.radians(np.linspace(a0, a0 + 90, 6))
    ]
    for a, c in zip(p, p[1:] + p[:1]):
        s.beam(a, c, 0.10, rgb("#FFE7A0"), 0.03, 0.06)
    s.uv = [np.ones_like(u) * V(0.8, 0) for u in s.uv]
    return s


# ---------------------------------------------------------------- all models, by their names in the game
import town
import props

SKINS = {"CatHouse6": house, "FoodStorage": barn, "TownHall": hall}
LOOKS = {"Base": "Done", "Construction": "Build", "Ruin": "Ruin"}
THINGS = {
    "Fountain": fountain, "Crystal": crystal, "Eyes": eyes, "Frame": frame, "Chest": chest,
    "GoldChest": lambda: chest(rgb("#C8506A"), GOLD), "SilverChest": lambda: chest(rgb("#6F8FC4"), props.SILVER), **props.MADE,
}
STANDING = "Dungeon DungeonLit GiftBox BencPark BencMitten FlowPot FlowBeans LampTall LampString BoxOpen BoxTaped MoonPaper MilkBottle".split()
# the levels at which the look of a building changes
GROWS = {"CatHouse6": (2, 3), "FoodStorage": (4, 8), **{name: made[4] for name, made in town.MADE.items()}}
FOOT = (0, 1, 4, 7, 10)
RUINS = "TownHall Training CollectionCathouse1 Warehouse Museum".split()


def finished(name, build):
    R.bit_generator.state = np.random.default_rng(7).bit_generator.state
    save(name, build(), 1.3, 32, from_above="Prefab" in name)


def everything():
    for skin in [*SKINS, *(n for n in town.MADE if n not in STANDING)]:
        for look, state in LOOKS.items():
            if look != "Ruin" or skin in RUINS:
                yield f"{skin}.{look}Prefab", (lambda f=SKINS.get(skin), skin=skin, state=state: f(state) if f else town.looks(skin, state))
        for level in GROWS.get(skin, ()):
            yield f"{skin}.Base{level}Prefab", (lambda f=SKINS.get(skin), skin=skin, level=level: f("Done", level) if f else town.looks(skin, "Done", level))
    for level in FOOT:
        yield f"TownHallDown.Base{level}Prefab", lambda level=level: town.foot(level)
    for name in STANDING:
        yield name, lambda name=name: town.looks(name, "Done")
    yield from THINGS.items()


if __name__ == "__main__":
    make_all({name: lambda name=name, build=build: finished(name, build) for name, build in everything()})
