import type { BrowserContext } from 'playwright-core';
import { bandModel, field, number, value } from './voiceModel';

/** The device finds the models that tell who says what. */
export const serveModels = (device: BrowserContext) =>
  device.route('**/models/onnx-community/**', (route) => {
    const address = route.request().url();
    if (address.endsWith('.json')) return route.fulfill({ json: { sampling_rate: 16_000 } });
    return route.fulfill({ body: address.includes('segmentation') ? hummingModel() : bandModel() });
  });

/**
 * A model that hears up to two people at once, told apart by whether they hum low or high. Written as the
 * bytes of an ONNX file.
 */
function hummingModel(): Buffer {
  const low = Array.from({ length: 8 }, () => 1 / 8);
  const high = [1, 0, -1, 0, 0, 0, 0, 0];
  // How much each class has of the low and of the high hum: nobody, low, high, and those that never are.
  const classes = [[0, 0], [100, 0], [-60, 60], ...Array.from({ length: 4 }, () => [0, 0])];
  const graph = field(
    7,
    node('Conv', ['input_values', 'bands'], 'filtered'),
    node('Mul', ['filtered', 'filtered'], 'power'),
    node('AveragePool', ['power'], 'loudness', ints('kernel_shape', 800), ints('strides', 270)),
    node('Conv', ['loudness', 'classes', 'bias'], 'scores'),
    node('Transpose', ['scores'], 'logits', ints('perm', 0, 2, 1)),
    field(2, 'speakers'),
    weights('bands', [2, 1, 8], [...low, ...high]),
    weights('classes', [7, 2, 1], classes.flat()),
    weights('bias', [7], [0.5, 0, 0, -9, -9, -9, -9]),
    value(11, 'input_values', [1, 1, 'samples']),
    value(12, 'logits', [1, 'frames', 7]),
  );
  return Buffer.concat([number(1, 8), graph, field(8, number(2, 13))]);
}

const node = (type: string, inputs: string[], output: string, ...attributes: Buffer[]) =>
  field(
    1,
    ...inputs.map((name) => field(1, name)),
    field(2, output),
    field(4, type),
    ...attributes,
  );

const INTS = 7;
const ints = (name: string, ...values: number[]) =>
  field(5, field(1, name), ...values.map((each) => number(8, each)), number(20, INTS));

const FLOAT = 1;
const weights = (name: string, shape: number[], values: number[]) =>
  field(
    5,
    ...shape.map((size) => number(1, size)),
    number(2, FLOAT),
    field(8, name),
    field(9, Buffer.from(Float32Array.from(values).buffer)),
  );
