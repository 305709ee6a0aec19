import { expect, test } from 'vitest';
import { receiverOf } from './receiverOf';

test.each([
  ['https://chat.example/api/callback', 'site', 'chat.example'],
  ['https://chat.example@evil.example:8443/chat.example', 'site', 'evil.example:8443'],
  // Letters that only look like those of another name.
  ['https://сhat.example/', 'site', 'xn--hat-3ed.example'],
  ['http://127.0.0.1:4000/cb', 'machine', '127.0.0.1:4000'],
  ['https://localhost.evil.example/', 'site', 'localhost.evil.example'],
  ['assistant://callback', 'app', 'assistant'],
])('%s leads to a %s: %s', (address, kind, name) => {
  expect(receiverOf(address)).toEqual({ kind, name });
});
