/**
 * A speech model that hears nothing and always says the same, for the real engine to run on: words, and between
 * them the seconds at which they are said. A token knows only which one follows it, so each may stand there once.
 */
export function speakingModel(script: readonly (string | number)[]): Buffer {
  const words = script.filter((part) => typeof part === 'string');
  const said = script.map((part) =>
    typeof part === 'string' ? FIRST_WORD + words.indexOf(part) : time(part),
  );
  const following = new Map([[START, SPANISH]]);
  for (const [index, token] of [TRANSCRIBE, ...said].entries())
    following.set(token, said[index] ?? END);
  const parts = [header(), filters(), vocabulary(words)];
  const add = (name: string, shape: number[], fill?: Fill) => parts.push(tensor(shape, name, fill));

  add('encoder.positional_embedding', [STATE, AUDIO_LENGTH]);
  add('encoder.conv1.weight', [3, MELS, STATE]);
  add('encoder.conv1.bias', [1, STATE]);
  add('encoder.conv2.weight', [3, STATE, STATE]);
  add('encoder.conv2.bias', [1, STATE]);
  add('encoder.ln_post.weight', [STATE]);
  add('encoder.ln_post.bias', [STATE]);
  for (const [name, shape] of layer('encoder', ['attn'])) add(name, shape);

  add('decoder.positional_embedding', [STATE, TEXT_LENGTH]);
  // One half of a token tells which one it is, the other half which one follows.
  add('decoder.token_embedding.weight', [STATE, TOKENS], (put) => {
    for (let token = 0; token < TOKENS; token += 1) {
      const [own, next] = [signsOf(token), signsOf(following.get(token) ?? END)];
      for (let at = 0; at < HALF; at += 1) {
        put(token * STATE + at, (own >>> at) & 1 ? 1 : -1);
        put(token * STATE + HALF + at, (next >>> at) & 1 ? 1 : -1);
      }
    }
  });
  add('decoder.ln.weight', [STATE], ones);
  add('decoder.ln.bias', [STATE]);
  for (const [name, shape] of layer('decoder', ['attn', 'cross_attn'])) {
    add(name, shape, BRINGS_THE_NEXT[name.replace('decoder.blocks.0.', '')]);
  }
  return Buffer.concat(parts);
}

type Fill = (put: (at: number, value: number) => void) => void;

const TOKENS = 51865;
const STATE = 64;
const HALF = STATE / 2;
const MELS = 80;
const AUDIO_LENGTH = 1500;
const TEXT_LENGTH = 448;

const FIRST_WORD = 2;
const END = 50257;
const START = 50258;
const SPANISH = 50262;
const TRANSCRIBE = 50359;
/** The sign for a moment, in steps of 0.02 s. */
const time = (seconds: number) => 50364 + Math.round(seconds * 50);

const ones: Fill = (put) => {
  for (let at = 0; at < STATE; at += 1) put(at, 1);
};

/** The second half of a token goes into the first, as gelu(x) - gelu(-x) = x. */
const BRINGS_THE_NEXT: Record<string, Fill> = {
  'mlp_ln.weight': ones,
  'mlp.0.weight'(put) {
    for (let at = 0; at < HALF; at += 1) {
      put(at * STATE + HALF + at, 1);
      put((HALF + at) * STATE + HALF + at, -1);
    }
  },
  'mlp.2.weight'(put) {
    for (let at = 0; at < HALF; at += 1) {
      put(at * 4 * STATE + at, 8);
      put(at * 4 * STATE + HALF + at, -8);
    }
  },
};

/** 32 bits that differ much from one token to the other. */
function signsOf(token: number): number {
  let bits = Math.imul(token + 1, 0x9e3779b1);
  bits = Math.imul(bits ^ (bits >>> 16), 0x85ebca6b);
  bits = Math.imul(bits ^ (bits >>> 13), 0xc2b2ae35);
  return bits ^ (bits >>> 16);
}

const ints = (...values: number[]) => Buffer.from(Int32Array.from(values).buffer);

const header = () =>
  ints(0x67676d6c, TOKENS, AUDIO_LENGTH, STATE, 1, 1, TEXT_LENGTH, STATE, 1, 1, MELS, 1);

const filters = () => Buffer.concat([ints(MELS, 201), Buffer.alloc(MELS * 201 * 4)]);

function vocabulary(words: readonly string[]): Buffer {
  const tokens = ['!', ' ', ...words].map((word) => Buffer.from(word));
  return Buffer.concat([
    ints(tokens.length),
    ...tokens.flatMap((word) => [ints(word.length), word]),
  ]);
}

function layer(part: string, attentions: readonly string[]): [string, number[]][] {
  const square = [STATE, STATE];
  const names: [string, number[]][] = [
    ['mlp_ln.weight', [STATE]],
    ['mlp_ln.bias', [STATE]],
    ['mlp.0.weight', [STATE, 4 * STATE]],
    ['mlp.0.bias', [4 * STATE]],
    ['mlp.2.weight', [4 * STATE, STATE]],
    ['mlp.2.bias', [STATE]],
    ...attentions.flatMap((name): [string, number[]][] => [
      [`${name}_ln.weight`, [STATE]],
      [`${name}_ln.bias`, [STATE]],
      [`${name}.query.weight`, square],
      [`${name}.query.bias`, [STATE]],
      [`${name}.key.weight`, square],
      [`${name}.value.weight`, square],
      [`${name}.value.bias`, [STATE]],
      [`${name}.out.weight`, square],
      [`${name}.out.bias`, [STATE]],
    ]),
  ];
  return names.map(([name, shape]) => [`${part}.blocks.0.${name}`, shape]);
}

/** Weights are half as long as the rest, by the format's rule. */
function tensor(shape: number[], name: string, fill?: Fill): Buffer {
  const isHalf = name.endsWith('weight') && shape.length > 1;
  const size = shape.reduce((product, length) => product * length, 1);
  const data = Buffer.alloc(size * (isHalf ? 2 : 4));
  fill?.((at, value) =>
    isHalf ? data.writeUInt16LE(HALVES[value] ?? 0, at * 2) : data.writeFloatLE(value, at * 4),
  );
  return Buffer.concat([
    ints(shape.length, name.length, isHalf ? 1 : 0, ...shape),
    Buffer.from(name),
    data,
  ]);
}

/** As floats of 16 bits. */
const HALVES: Record<number, number> = { [-8]: 0xc800, [-1]: 0xbc00, 1: 0x3c00, 8: 0x4800 };
