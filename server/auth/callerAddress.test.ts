import { expect, test } from 'vitest';
import { readSettings } from '../settings';
import { behindProxies } from './callerAddress';

const { trustedProxies } = readSettings({ TRUST_PROXY: '10.0.0.0/8, 2001:db8::7' });

test.each([
  ['a proxy of this machine', '203.0.113.7', '::ffff:127.0.0.1', '203.0.113.7'],
  ['a chain of proxies', 'made up, 203.0.113.7, 2001:db8::7', '10.1.2.3', '203.0.113.7'],
  ['a stranger who names somebody', '203.0.113.7', '198.51.100.1', '198.51.100.1'],
  ['somebody of the own network', '10.0.0.9', '10.1.2.3', '10.0.0.9'],
  ['nobody in between', undefined, '127.0.0.1', '127.0.0.1'],
])('behind %s', (_, forwarded, peer, caller) => {
  expect(behindProxies(trustedProxies, forwarded, peer)).toBe(caller);
});
