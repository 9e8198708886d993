"""The normal map of the cats' fur: content/bundles/normals/Fur.png.   python3 fur.py
Its tufts lie in all directions, because the parts of a coat are rotated in all directions in the coat's texture."""
import math, pathlib
import numpy as np
from PIL import Image

SIZE, TUFTS = 256, 5000
random = np.random.default_rng(7)
height = np.zeros((SIZE, SIZE))
y, x = np.mgrid[-12:13, -12:13]
for _ in range(TUFTS):
    left, top = random.integers(0, SIZE, 2)
    u, v = left / SIZE * 2 * math.pi, top / SIZE * 2 * math.pi
    # neighbouring tufts have similar directions
    angle = 1.6 * math.sin(2 * u + math.sin(3 * v)) + 1.6 * math.cos(2 * v + math.sin(u)) + random.normal() * 0.35
    along = (x * math.cos(angle) + y * math.sin(angle)) / random.uniform(7, 12)
    across = (y * math.cos(angle) - x * math.sin(angle)) / 1.9
    at = (y + top) % SIZE, (x + left) % SIZE
    height[at] = np.maximum(height[at], np.clip(1 - along**2 - across**2, 0, 1) * random.uniform(0.5, 1))

slope = lambda axis: (np.roll(height, 1, axis) - np.roll(height, -1, axis)) * 1.2
normal = np.stack([slope(1), slope(0), np.ones_like(height)], -1)
normal /= np.linalg.norm(normal, axis=-1, keepdims=True)
folder = pathlib.Path(__file__).resolve().parents[2] / "content" / "bundles" / "normals"
folder.mkdir(parents=True, exist_ok=True)
Image.fromarray((normal * 127.5 + 128).clip(0, 255).astype("u1")).save(folder / "Fur.png", optimize=True)
