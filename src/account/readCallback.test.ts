import { expect, it } from 'vitest';
import { readCallback } from './readCallback';

const mailed = { token_hash: 'h', type: 'magiclink' };
const app = 'quorvanelle://auth/callback';

it.each([
  ['?token_hash=h', '', { kind: 'mailed', hash: mailed }],
  ['?token_hash=h&type=email', '', { kind: 'mailed', hash: { ...mailed, type: 'email' } }],
  ['', '#error_code=otp_expired', { kind: 'refused', code: 'otp_expired' }],
  ['?error=access_denied&code=c', '', { kind: 'refused', code: 'access_denied' }],
  ['?code=c', '', { kind: 'code', code: 'c' }],
  ['', '#access_token=a', { kind: 'tokens', access_token: 'a', refresh_token: '' }],
  ['', '', { kind: 'nothing' }],
])('in a browser %j%s is %j', (search, hash, returned) => {
  expect(readCallback(search, hash, false)).toEqual(returned);
});

it.each([
  ['?token_hash=h', '', `${app}?token_hash=h&type=magiclink`],
  ['?code=a%2Fb', '', `${app}?code=a%2Fb`],
  ['', '#access_token=a&refresh_token=r', `${app}#access_token=a&refresh_token=r`],
])('for the desktop application %j%s goes to %s', (search, hash, url) => {
  expect(readCallback(search, hash, true)).toMatchObject({ kind: 'desktop', url });
});
