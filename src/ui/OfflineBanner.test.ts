import { expect, test } from 'vitest';
import { isLoopback } from './OfflineBanner';

test.each([
  ['http://127.0.0.1:5180', true],
  ['http://localhost', true],
  ['http://app.localhost:80/x', true],
  ['http://[::1]:5180', true],
  ['https://app.example', false],
  ['https://localhost.example', false],
  ['http://127.example', false],
  ['', false],
])('%s is this machine: %s', (address, expected) => {
  expect(isLoopback(address)).toBe(expected);
});
