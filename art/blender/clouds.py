"""The clouds over the darkness: content/textures/NightClouds.png.   python3 clouds.py
Each cloud is a heap of domes. Red and green are the direction of its surface, blue is how open it is to the light."""
import pathlib
import numpy as np
from PIL import Image

WIDTH, HEIGHT, FINER = 256, 128, 2
COLUMNS, ROWS = 4, 2
MELT = 0.075                                                # how softly two domes blend into each other
WIDE = 1.2                                                  # the ratio of a dome's width to its height
random = np.random.default_rng(12)
y, x = np.mgrid[HEIGHT * FINER : 0 : -1, 0 : WIDTH * FINER] / (HEIGHT * FINER)
x = x - 1


def domes():
    """Large ones behind, small ones low in front of them: x, y, how near, and the radius."""
    lean = random.uniform(-0.22, 0.22)
    for at in np.linspace(-0.46, 0.46, 4) + random.uniform(-0.06, 0.06, 4):
        r = 0.37 - 0.34 * abs(at - lean) ** 1.3 + random.uniform(-0.02, 0.03)
        yield at, 0.16 + 0.84 * r, 0.0, r
    for at in np.linspace(-0.58, 0.58, 4) + random.uniform(-0.10, 0.10, 4):
        r = random.uniform(0.17, 0.25)
        yield at, 0.08 + r * 0.8, 0.20 - 0.18 * abs(at), r


def picture():
    weights, normals, outline = np.full(x.shape, 1e-9), np.zeros(x.shape + (3,)), np.zeros(x.shape)
    nearest, lowest = np.full(x.shape, -1.0), 0
    for at, up, near, r in domes():
        inside = 1 - ((x - at) / r / WIDE) ** 2 - ((y - up) / r) ** 2
        depth = np.sqrt(np.maximum(inside, 0))
        weight = np.exp((near + r * depth) / MELT) * np.clip(inside * 6, 0, 1)
        weights += weight
        normals += weight[..., None] * np.stack([(x - at) / r / WIDE, (y - up) / r, depth], -1)
        outline = np.maximum(outline, np.clip(inside * r * HEIGHT * FINER / 6, 0, 1))
    normals /= np.maximum(np.linalg.norm(normals, axis=-1, keepdims=True), 1e-9)
    foot = np.clip((y - 0.05) / 0.22, 0, 1)
    alpha = outline * foot * foot * (3 - 2 * foot)
    folds = np.clip(np.log(weights) * MELT * 1.6 + 0.25, 0, 1)
    made = np.concatenate([normals[..., :2] * 0.5 + 0.5, (folds * np.clip(0.4 + y * 1.4, 0, 1))[..., None], alpha[..., None]], -1)
    return made.reshape(HEIGHT, FINER, WIDTH, FINER, 4).mean((1, 3))


sheet = np.concatenate([np.concatenate([picture() for _ in range(COLUMNS)], 1) for _ in range(ROWS)], 0)
folder = pathlib.Path(__file__).resolve().parents[2] / "content" / "textures"
Image.fromarray((sheet * 255 + 0.5).astype("u1")).save(folder / "NightClouds.png", optimize=True)
