/**
 * A model that tells voices apart by how loud each band is on average: enough for those that hum at
 * different heights. Written as the bytes of an ONNX file.
 */
export function bandModel(): Buffer {
  const node = (type: string, inputs: string[], output: string, axes?: number) =>
    field(
      1,
      ...inputs.map((name) => field(1, name)),
      field(2, output),
      field(4, type),
      ...(axes === undefined
        ? []
        : [field(5, field(1, 'axes'), number(8, axes), number(20, INTS)), KEEPS(type, output)]),
    );
  const graph = field(
    7,
    node('Mul', ['feats', 'feats'], 'power'),
    node('ReduceMean', ['power'], 'bands', 1),
    node('ReduceMean', ['bands'], 'mean', 1),
    node('Sub', ['bands', 'mean'], 'embs'),
    field(2, 'voices'),
    value(11, 'feats', [1, 'frames', 80]),
    value(12, 'embs', [1, 80]),
  );
  return Buffer.concat([number(1, 8), graph, field(8, number(2, 13))]);
}

const INTS = 7;
const INT = 2;

/** The first mean drops the frames, the second one stays beside the bands. */
const KEEPS = (_type: string, output: string) =>
  field(5, field(1, 'keepdims'), number(3, output === 'mean' ? 1 : 0), number(20, INT));

export const value = (id: number, name: string, shape: (number | string)[]) => {
  const sizes = shape.map((size) =>
    field(1, typeof size === 'number' ? number(1, size) : field(2, size)),
  );
  const FLOAT = 1;
  return field(id, field(1, name), field(2, field(1, number(1, FLOAT), field(2, ...sizes))));
};

function varint(value: number): Buffer {
  const bytes: number[] = [];
  let left = value;
  while (left > 127) {
    bytes.push((left & 127) | 128);
    left >>>= 7;
  }
  return Buffer.from([...bytes, left]);
}

export const number = (id: number, value: number) =>
  Buffer.concat([varint(id << 3), varint(value)]);

export function field(id: number, ...content: (Buffer | string)[]): Buffer {
  const body = Buffer.concat(content.map((part) => Buffer.from(part as string)));
  return Buffer.concat([varint((id << 3) | 2), varint(body.length), body]);
}
