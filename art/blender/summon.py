"""The box that a new cat comes out of, with a model for each part that moves. A wall's origin is on its lower edge, where it turns."""
import sys, os

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from parts import *

CARD, INSIDE, RIBBON, DARK = map(rgb, ("#EDBE86", "#FBDDB0", "#F0645E", "#2A1C45"))
WIDE, HIGH, THICK = 1.3, 1.05, 0.05
PEEPHOLE = 0.66


def disc(s, at, radius, colour, squash=1, glow=0):
    s.lathe(at, [(radius, 0), (radius, 0.004), (radius * 0.9, 0.008), (0, 0.008)], colour, 24, (90, 0, 0), glow, squash)


def board(s):
    s.box((0, 0, HIGH / 2), (WIDE + THICK, THICK, HIGH), CARD, soft=0.02, cuts=6)
    s.box((0, THICK / 2, HIGH / 2), (WIDE - 0.12, 0.012, HIGH - 0.12), INSIDE, soft=0.004, cuts=4)


def SummonBoxWall(s):
    board(s)
    s.box((0, -THICK / 2, HIGH / 2), (0.22, 0.02, HIGH), RIBBON, soft=0.008, cuts=4)


def SummonBoxFront(s):
    board(s)
    front = -THICK / 2
    # The handle hole, through which the cat looks out.
    s.box((0, front, PEEPHOLE), (0.5, 0.016, 0.27), DARK, soft=0.002)
    for side in (-1, 1):
        disc(s, (side * 0.25, front, PEEPHOLE), 0.135, DARK)
    paw(s, 0, front + 0.02, 0.27, 0.3, RIBBON)


def SummonBoxEyes(s):
    for side in (-1, 1):
        disc(s, (side * 0.16, 0, 0), 0.088, rgb("#FFE27A"), 1.1, glow=1)
        disc(s, (side * 0.155, -0.008, 0), 0.044, DARK, 1.7)
        disc(s, (side * 0.16 + 0.026, -0.016, 0.036), 0.022, rgb("#FFFFFF"), glow=1)


def SummonBoxFloor(s):
    s.box((0, 0, 0), (WIDE, WIDE, THICK), INSIDE, soft=0.02, cuts=4)


def SummonBoxLid(s):
    wide = WIDE + 0.18
    s.box((0, 0, 0.03), (wide, wide, 0.22), CARD * 1.04, soft=0.04, cuts=6)
    for size in ((0.23, wide + 0.02, 0.24), (wide + 0.02, 0.23, 0.238)):
        s.box((0, 0, 0.03), size, RIBBON, soft=0.04, cuts=4)
    s.area = ((-0.6, -0.25, 0.05), (0.6, 0.25, 0.65))
    loops = [("loop", limb((0, 0, 0.2), (side * 0.34, 0, 0.38), 0.06, 0.19), 0.03) for side in (-1, 1)]
    bow = turned(field([("knot", ball((0, -0.04, 0.23), (0.12, 0.2, 0.12)), 0), *loops]), (0, 0, 0), scale=(1, 0.7, 1))
    s.blob(bow, 0.025, RIBBON * 1.04)


def make(part):
    s = Soup()
    part(s)
    save(part.__name__, s, reach=0.25, rays=32, ground=False)


if __name__ == "__main__":
    parts = (SummonBoxFront, SummonBoxWall, SummonBoxEyes, SummonBoxFloor, SummonBoxLid)
    make_all({part.__name__: lambda part=part: make(part) for part in parts})
