/**
 * A speech model that hears nothing and always says the same, for the real engine to run on. Its layers are
 * empty, so that what stands at each place of a text decides alone which token comes next.
 */
export function speakingModel(words: readonly string[]): Buffer {
  const script = [
    SPANISH,
    null,
    time(0),
    ...words.map((_, index) => FIRST_WORD + index),
    time(30),
    END,
  ];
  const parts = [header(), filters(), vocabulary(words)];
  const add = (name: string, shape: number[], write?: (put: (at: number) => void) => void) => {
    parts.push(tensor(name, shape, write));
  };

  add('encoder.positional_embedding', [STATE, AUDIO_LENGTH]);
  add('encoder.conv1.weight', [3, MELS, STATE]);
  add('encoder.conv1.bias', [1, STATE]);
  add('encoder.conv2.weight', [3, STATE, STATE]);
  add('encoder.conv2.bias', [1, STATE]);
  add('encoder.ln_post.weight', [STATE]);
  add('encoder.ln_post.bias', [STATE]);
  for (const [name, shape] of layer('encoder', ['attn'])) add(name, shape);

  add('decoder.positional_embedding', [STATE, TEXT_LENGTH], (put) => {
    for (const place of script.keys()) put(place * STATE + place);
  });
  add('decoder.token_embedding.weight', [STATE, TOKENS], (put) => {
    for (const [place, token] of script.entries()) if (token !== null) put(token * STATE + place);
  });
  add('decoder.ln.weight', [STATE], (put) => {
    for (let at = 0; at < STATE; at += 1) put(at);
  });
  add('decoder.ln.bias', [STATE]);
  for (const [name, shape] of layer('decoder', ['attn', 'cross_attn'])) add(name, shape);
  return Buffer.concat(parts);
}

const TOKENS = 51865;
const STATE = 32;
const MELS = 80;
const AUDIO_LENGTH = 1500;
const TEXT_LENGTH = 448;

const FIRST_WORD = 2;
const END = 50257;
const SPANISH = 50262;
/** The sign for a moment, in steps of 0.02 s. */
const time = (seconds: number) => 50364 + seconds * 50;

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
function tensor(
  name: string,
  shape: number[],
  write?: (put: (at: number) => void) => void,
): Buffer {
  const isHalf = name.endsWith('weight') && shape.length > 1;
  const size = shape.reduce((product, length) => product * length, 1);
  const data = Buffer.alloc(size * (isHalf ? 2 : 4));
  write?.((at) => (isHalf ? data.writeUInt16LE(0x4400, at * 2) : data.writeFloatLE(4, at * 4)));
  return Buffer.concat([
    ints(shape.length, name.length, isHalf ? 1 : 0, ...shape),
    Buffer.from(name),
    data,
  ]);
}
