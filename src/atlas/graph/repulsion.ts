/** Numbers of each node, by its place in the list. */
interface Nodes {
  x: Float64Array;
  y: Float64Array;
  vx: Float64Array;
  vy: Float64Array;
  r: Float64Array;
}

/**
 * How large a square of nodes may look from where it counts as one. From the middle of a graph of thousands that
 * moves nobody by more than a fraction of their size.
 */
const WIDTH_AT_DISTANCE = 0.9;
/** Nearer than that nodes may touch, or push as hard as they can. */
const NEAR = 20;
/** As many are quicker to go through than to part. */
const FEW = 8;
const MOST_LEVELS = 24;

/** Squares of the plane, each with the numbers of all in it; four smaller ones stand next to each other. */
interface Squares {
  count: number;
  size: Float64Array;
  x: Float64Array;
  y: Float64Array;
  /** The sum of the radii. */
  r: Float64Array;
  first: Int32Array;
  end: Int32Array;
  /** The first of the four in it, or 0. */
  parts: Int32Array;
}

let squares = squaresFor(256);
let order = new Int32Array(0);
const waiting = new Int32Array(4 * MOST_LEVELS);

function squaresFor(most: number): Squares {
  const numbers = () => new Float64Array(most);
  const places = () => new Int32Array(most);
  return {
    count: 0,
    size: numbers(),
    x: numbers(),
    y: numbers(),
    r: numbers(),
    first: places(),
    end: places(),
    parts: places(),
  };
}

/** Every node pushes every other one away, the harder the nearer and the larger they are. */
export function pushApart(nodes: Nodes, alpha: number, random: () => number): void {
  const count = nodes.x.length;
  if (count < 2) return;
  divide(nodes);
  const { parts, first, end } = squares;
  // What is far from one of a square is far from all in it: they look around together.
  for (let square = 0; square < squares.count; square++) {
    if (at(parts, square) > 0 || at(first, square) === at(end, square)) continue;
    lookAround(square, nodes);
    for (let place = at(first, square); place < at(end, square); place++) {
      pushAway(nodes, at(order, place), alpha, random);
    }
  }
}

/** What is around a square, side by side: each of its nodes goes through all of it. */
interface Around {
  count: number;
  x: Float64Array;
  y: Float64Array;
  /** The sum of the radii. */
  r: Float64Array;
  /** How many nodes a far square has; of a near one, which node it is. */
  nodes: Float64Array;
}

const aroundFor = (most: number): Around => ({
  count: 0,
  x: new Float64Array(most),
  y: new Float64Array(most),
  r: new Float64Array(most),
  nodes: new Float64Array(most),
});

/** Squares that count as one node each, and nodes that push one by one. */
let [far, near] = [aroundFor(0), aroundFor(0)];

function lookAround(from: number, nodes: Nodes): void {
  const { size, parts, first, end, x, y, r } = squares;
  if (far.x.length < size.length) far = aroundFor(size.length);
  if (near.x.length < nodes.x.length) near = aroundFor(nodes.x.length);
  const [fromX, fromY, own] = [at(x, from), at(y, from), at(size, from)];
  let [farCount, nearCount] = [0, 0];
  let left = 1;
  waiting[0] = 0;
  while (left > 0) {
    left -= 1;
    const square = at(waiting, left);
    const many = at(end, square) - at(first, square);
    if (many === 0) continue;
    const [dx, dy] = [at(x, square) - fromX, at(y, square) - fromY];
    const distance = Math.sqrt(dx * dx + dy * dy);
    const width = at(size, square);
    const gap = distance - (own + width) * 0.7;
    if (gap > NEAR && width < distance * WIDTH_AT_DISTANCE) {
      far.x[farCount] = at(x, square);
      far.y[farCount] = at(y, square);
      far.r[farCount] = at(r, square);
      far.nodes[farCount++] = many;
    } else if (at(parts, square) === 0) {
      for (let place = at(first, square); place < at(end, square); place++) {
        const node = at(order, place);
        near.x[nearCount] = at(nodes.x, node);
        near.y[nearCount] = at(nodes.y, node);
        near.r[nearCount] = at(nodes.r, node);
        near.nodes[nearCount++] = node;
      }
    } else {
      const inner = at(parts, square);
      for (let part = inner; part < inner + 4; part++) waiting[left++] = part;
    }
  }
  far.count = farCount;
  near.count = nearCount;
}

function pushAway({ x, y, vx, vy, r }: Nodes, a: number, alpha: number, random: () => number) {
  const [ax, ay, ar] = [at(x, a), at(y, a), at(r, a)];
  let [pushedX, pushedY] = [0, 0];
  const { count: farCount, x: farX, y: farY, r: farR, nodes: farNodes } = far;
  for (let one = 0; one < farCount; one++) {
    const dx = at(farX, one) - ax;
    const dy = at(farY, one) - ay;
    const between = dx * dx + dy * dy;
    const force = at(farNodes, one) * (1250 + ar * 130) + at(farR, one) * 130;
    const share = (force * alpha) / (between * Math.sqrt(between));
    pushedX -= dx * share;
    pushedY -= dy * share;
  }
  const { count: nearCount, x: nearX, y: nearY, r: nearR, nodes: nearNodes } = near;
  for (let one = 0; one < nearCount; one++) {
    if (at(nearNodes, one) === a) continue;
    let dx = at(nearX, one) - ax;
    let dy = at(nearY, one) - ay;
    let between = dx * dx + dy * dy;
    if (between < 0.01) {
      dx = random() - 0.5;
      dy = random() - 0.5;
      between = dx * dx + dy * dy + 0.01;
    }
    const distance = Math.sqrt(between);
    const radii = ar + at(nearR, one);
    let force = Math.min((1250 + radii * 130) / between, 14) * alpha;
    const apart = radii + 9;
    if (distance < apart) force += (apart - distance) * 0.95 * alpha;
    const share = force / distance;
    pushedX -= dx * share;
    pushedY -= dy * share;
  }
  vx[a] = at(vx, a) + pushedX;
  vy[a] = at(vy, a) + pushedY;
}

/** Sorts the nodes into squares, so that those of each stand together in `order`. */
function divide({ x, y, r }: Nodes): void {
  const count = x.length;
  if (order.length !== count) order = Int32Array.from(x, (_, node) => node);
  let [left, top, right, bottom] = [at(x, 0), at(y, 0), at(x, 0), at(y, 0)];
  for (let node = 1; node < count; node++) {
    left = Math.min(left, at(x, node));
    right = Math.max(right, at(x, node));
    top = Math.min(top, at(y, node));
    bottom = Math.max(bottom, at(y, node));
  }
  squares.count = 1;
  fill(0, 0, count, left, top, Math.max(right - left, bottom - top, 1), 0);

  function fill(
    square: number,
    first: number,
    end: number,
    left: number,
    top: number,
    size: number,
    level: number,
  ): void {
    let [sumX, sumY, sumR] = [0, 0, 0];
    for (let place = first; place < end; place++) {
      const node = at(order, place);
      sumX += at(x, node);
      sumY += at(y, node);
      sumR += at(r, node);
    }
    const many = end - first;
    squares.size[square] = size;
    squares.x[square] = sumX / (many || 1);
    squares.y[square] = sumY / (many || 1);
    squares.r[square] = sumR;
    squares.first[square] = first;
    squares.end[square] = end;
    squares.parts[square] = 0;
    if (many <= FEW || level === MOST_LEVELS - 1) return;

    const half = size / 2;
    const middle = split(y, first, end, top + half);
    const above = split(x, first, middle, left + half);
    const below = split(x, middle, end, left + half);
    const parts = squares.count;
    squares.count += 4;
    if (squares.count > squares.size.length) grow();
    squares.parts[square] = parts;
    fill(parts, first, above, left, top, half, level + 1);
    fill(parts + 1, above, middle, left + half, top, half, level + 1);
    fill(parts + 2, middle, below, left, top + half, half, level + 1);
    fill(parts + 3, below, end, left + half, top + half, half, level + 1);
  }
}

/** Puts those below a limit first, and answers where the others begin. */
function split(of: Float64Array, first: number, end: number, limit: number): number {
  let border = first;
  for (let place = first; place < end; place++) {
    const node = at(order, place);
    if (at(of, node) >= limit) continue;
    order[place] = at(order, border);
    order[border++] = node;
  }
  return border;
}

function grow(): void {
  const larger = squaresFor(squares.size.length * 2);
  larger.count = squares.count;
  for (const name of ['size', 'x', 'y', 'r', 'first', 'end', 'parts'] as const) {
    larger[name].set(squares[name]);
  }
  squares = larger;
}

/** Every index here is one of the list's own. */
const at = (list: Float64Array | Int32Array, index: number): number => list[index] as number;
