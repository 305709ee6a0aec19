import { expect, test } from 'vitest';
import { nivelDeOnda, suavizar } from './levels';
import { barrasDeHuella } from './VoiceFingerprintRing';

test('a level rises fast and falls slowly', () => {
  const risen = suavizar(0, 1);
  expect(risen).toBeCloseTo(0.55);
  expect(suavizar(risen, 0)).toBeCloseTo(0.451);
  expect(suavizar(0, 7)).toBeCloseTo(0.55);
});

test('the level of a wave is its loudest moment', () => {
  expect(nivelDeOnda(new Uint8Array([128, 128]))).toBe(0);
  expect(nivelDeOnda(new Uint8Array([128, 160, 96]))).toBeCloseTo(0.4);
  expect(nivelDeOnda(new Uint8Array([0, 255]))).toBe(1);
});

test('a fingerprint becomes 128 bars from the shortest to the longest', () => {
  const bars = barrasDeHuella([0.1, -0.1, 0.4, 0, -0.3, 0.3]);
  expect(bars).toHaveLength(128);
  expect(bars.slice(0, 4)).toEqual([0, expect.closeTo(0.5), 1, 0]);
  expect(new Set(barrasDeHuella([0.2, 0.2]))).toEqual(new Set([0.5]));
  expect(new Set(barrasDeHuella(null))).toEqual(new Set([0.35]));
});
