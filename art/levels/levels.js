// Adds levels of detail to model files. Each level is a list of fewer triangles between the same vertices, with the error that it causes.
import { readFileSync, writeFileSync } from "node:fs";
import { MeshoptSimplifier } from "meshoptimizer/simplifier";

// The errors, as lengths in the world: from the size of a pixel on a large screen to that of a pixel in a small window.
const ERRORS = [0.02, 0.03, 0.045, 0.07, 0.1, 0.15, 0.22, 0.32];

// A level is only kept if it has at most this fraction of the previous level's triangles.
const WORTH = 0.75;

// The largest error of a piece, as a fraction of its size. With more, the many small pieces of a roof or a meadow would change its colour.
const LARGEST_CHANGE = 0.125;

// The weights of differences in a vertex's attributes, compared with a distance of 1.
const NORMAL = 0.1, PAINT = 0.4, GLOW = 0.3, SWAY = 0.1, PICTURE = 1, BONE = 0.3;

// If the dot product of two normals is below this, they belong to the two sides of a cloth.
const OPPOSITE = -0.9;

const ARRAYS = { 5121: Uint8Array, 5123: Uint16Array, 5125: Uint32Array, 5126: Float32Array };
const WIDTHS = { SCALAR: 1, VEC2: 2, VEC3: 3, VEC4: 4 };

await MeshoptSimplifier.ready;
for (const file of process.argv.slice(2)) addLevels(file);

function addLevels(file) {
  const { model, numbers } = read(file);
  const parts = (model.meshes ?? []).flatMap((mesh) => mesh.primitives);
  const extra = [];
  let length = numbers.length;
  for (const part of parts) {
    const levels = simplify(model, numbers, part);
    if (levels.length === 0) continue;
    part.extras = { levels: levels.map(({ error, triangles }) => {
      model.bufferViews.push({ buffer: 0, byteOffset: length, byteLength: triangles.byteLength, target: 34963 });
      model.accessors.push({ bufferView: model.bufferViews.length - 1, type: "SCALAR", componentType: 5123, count: triangles.length });
      extra.push(Buffer.from(triangles.buffer), Buffer.alloc(-triangles.byteLength & 3));
      length += triangles.byteLength + (-triangles.byteLength & 3);
      return { error, triangles: model.accessors.length - 1 };
    }) };
  }
  if (extra.length === 0) return;
  model.buffers[0].byteLength = length;
  write(file, model, Buffer.concat([numbers, ...extra]));
}

function simplify(model, numbers, part) {
  const places = values(model, numbers, part.attributes.POSITION).data;
  const { looks, weights } = looksOf(model, numbers, part);
  const triangles = join(Uint32Array.from(values(model, numbers, part.indices).data), places, looks, weights.length);
  const pieces = groupBySize(triangles, places, looks, weights.length);
  const levels = [];
  let last = triangles.length;
  for (const error of ERRORS) {
    const fewer = pieces.flatMap(({ size, triangles }) => [...MeshoptSimplifier.simplifyWithAttributes(triangles, places, 3,
      looks, weights.length, weights, null, 0, Math.min(error, size * LARGEST_CHANGE), ["ErrorAbsolute", "Permissive"])[0]]);
    if (fewer.length > last * WORTH) continue;
    levels.push({ error, triangles: Uint16Array.from(fewer) });
    last = fewer.length;
  }
  return levels;
}

// A model has many separate pieces, such as the shingles of a roof. Pieces of about the same size are simplified together, but not the
// two sides of a cloth: as one piece, the cloth would be a closed, flat body, and removing its outline would count as no error.
function groupBySize(triangles, places, looks, width) {
  const points = MeshoptSimplifier.generatePositionRemap(places, 3);
  // Vertices at one place that face opposite ways become two points, one for each side.
  const behind = new Map();
  const isBehind = points.map((first, i) =>
    [0, 1, 2].reduce((sum, axis) => sum + looks[i * width + axis] * looks[first * width + axis], 0) < OPPOSITE);
  points.forEach((first, i) => {
    if (!isBehind[i]) return;
    if (!behind.has(first)) behind.set(first, i);
    points[i] = behind.get(first);
  });
  const parents = Uint32Array.from(points.keys());
  const pieceOf = (vertex) => {
    let piece = points[vertex];
    while (parents[piece] !== piece) piece = parents[piece] = parents[parents[piece]];
    return piece;
  };
  for (let i = 0; i < triangles.length; i += 3)
    for (const next of [1, 2]) parents[pieceOf(triangles[i + next])] = pieceOf(triangles[i]);

  const boxes = new Map(), fronts = new Set();
  for (const vertex of triangles) {
    const piece = pieceOf(vertex);
    if (!isBehind[vertex]) fronts.add(piece);
    if (!boxes.has(piece)) boxes.set(piece, [0, 1, 2].map(() => [Infinity, -Infinity]));
    boxes.get(piece).forEach((range, axis) => {
      const place = places[vertex * 3 + axis];
      [range[0], range[1]] = [Math.min(range[0], place), Math.max(range[1], place)];
    });
  }
  const groups = new Map();
  for (let i = 0; i < triangles.length; i += 3) {
    const piece = pieceOf(triangles[i]);
    const diagonal = Math.hypot(...boxes.get(piece).map(([from, to]) => to - from));
    const size = 2 ** Math.floor(Math.log2(diagonal));
    const key = fronts.has(piece) ? size : -size;
    if (!groups.has(key)) groups.set(key, []);
    groups.get(key).push(...triangles.subarray(i, i + 3));
  }
  return [...groups].map(([key, triangles]) => ({ size: Math.abs(key), triangles: Uint32Array.from(triangles) }));
}

// All attributes of each vertex except its position, with their weights.
function looksOf(model, numbers, part) {
  const get = (name) => name in part.attributes ? values(model, numbers, part.attributes[name]) : null;
  const [normal, paint, texture, bones, shares] = ["NORMAL", "COLOR_0", "TEXCOORD_0", "JOINTS_0", "WEIGHTS_0"].map(get);
  const hasPicture = ["Fur", "Face"].includes(model.materials?.[part.material]?.name);
  const looks = [0, 1, 2].map((axis) => [NORMAL, (i) => normal.data[i * 3 + axis]]);
  if (paint && !hasPicture) for (const c of [0, 1, 2, 3]) looks.push([PAINT, (i) => paint.data[i * 4 + c] / paint.one]);
  if (texture) looks.push([hasPicture ? PICTURE : GLOW, (i) => texture.data[i * 2]], [hasPicture ? PICTURE : SWAY, (i) => texture.data[i * 2 + 1]]);
  const share = (i, bone) => [0, 1, 2, 3].reduce((sum, k) => sum + (bones.data[i * 4 + k] === bone ? shares.data[i * 4 + k] : 0), 0);
  if (bones) for (const bone of new Set(bones.data)) looks.push([BONE, (i) => share(i, bone)]);
  const all = new Float32Array(normal.count * looks.length);
  for (let i = 0; i < all.length; i++) all[i] = looks[i % looks.length][1](Math.floor(i / looks.length));
  return { looks: all, weights: looks.map(([weight]) => weight) };
}

// Merges equal vertices, because an edge can't be removed as long as its ends have copies.
function join(triangles, places, looks, width) {
  const first = new Map();
  return triangles.map((i) => {
    const key = places.subarray(i * 3, i * 3 + 3).join() + "|" + looks.subarray(i * width, i * width + width).join();
    if (!first.has(key)) first.set(key, i);
    return first.get(key);
  });
}

function values(model, numbers, index) {
  const { bufferView, type, componentType, count, normalized } = model.accessors[index];
  const start = model.bufferViews[bufferView].byteOffset ?? 0;
  const Kind = ARRAYS[componentType];
  const bytes = numbers.subarray(start, start + count * WIDTHS[type] * Kind.BYTES_PER_ELEMENT);
  return { data: new Kind(Uint8Array.from(bytes).buffer), count, one: normalized ? 255 : 1 };
}

function read(file) {
  const bytes = readFileSync(file);
  const length = bytes.readUInt32LE(12);
  const model = JSON.parse(bytes.subarray(20, 20 + length));
  let numbers = bytes.subarray(28 + length, 28 + length + model.buffers[0].byteLength);
  // Drop the levels of an earlier run, which are at the end.
  const levels = (model.meshes ?? []).flatMap((mesh) => mesh.primitives).flatMap((part) => part.extras?.levels ?? []);
  if (levels.length > 0) {
    const first = Math.min(...levels.map((level) => level.triangles));
    numbers = numbers.subarray(0, model.bufferViews[model.accessors[first].bufferView].byteOffset);
    model.bufferViews.length = model.accessors[first].bufferView;
    model.accessors.length = first;
    for (const mesh of model.meshes) for (const part of mesh.primitives) delete part.extras;
  }
  return { model, numbers };
}

function write(file, model, numbers) {
  let text = JSON.stringify(model);
  text += " ".repeat(-Buffer.byteLength(text) & 3);
  const json = Buffer.from(text);
  const header = Buffer.alloc(20), next = Buffer.alloc(8);
  [0x46546c67, 2, 28 + json.length + numbers.length, json.length, 0x4e4f534a].forEach((n, i) => header.writeUInt32LE(n, i * 4));
  [numbers.length, 0x004e4942].forEach((n, i) => next.writeUInt32LE(n, i * 4));
  writeFileSync(file, Buffer.concat([header, json, next, numbers]));
}
