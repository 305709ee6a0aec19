import { expect, test } from 'vitest';
import { BANDS, filterBank } from './filterBank';

const tone = (hz: (second: number) => number, loudness = 0.2) => {
  let phase = 0;
  return Float32Array.from({ length: 16_000 }, (_, at) => {
    phase += (2 * Math.PI * hz(at / 16_000)) / 16_000;
    return loudness * Math.sin(phase);
  });
};
const loudest = (values: Float32Array, frame: number) => {
  const bands = values.subarray(frame * BANDS, (frame + 1) * BANDS);
  return bands.indexOf(Math.max(...bands));
};

test('a rising tone goes through the bands as the ear has them', () => {
  const { values, frames } = filterBank(tone((second) => (second < 0.5 ? 478 : 4000)));
  expect(frames).toBe(98);
  expect([loudest(values, 10), loudest(values, 80)]).toEqual([15, 60]);
});

test('how loud it is on the whole makes no difference', () => {
  const sweep = (second: number) => 300 + 2000 * second;
  const [quiet, loud] = [0.1, 0.4].map((loudness) => filterBank(tone(sweep, loudness)).values);
  const apart = quiet?.map((value, at) => Math.abs(value - (loud?.[at] ?? 0)));
  expect(Math.max(...(apart ?? [1]))).toBeLessThan(0.01);
});

test('less than a frame has no features', () =>
  expect(filterBank(new Float32Array(399)).frames).toBe(0));
