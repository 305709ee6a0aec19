import { describe, expect, test } from 'vitest';
import { redactSecrets } from './redact';

const JWT = 'eyJhbGciOiJIUzI1NiJ9.eyJzdWIiOiJhbmEifQ.c2lnbmF0dXJl';
const SECRET = 'hunter22secret';

describe('redactSecrets', () => {
  test.each([
    ['a token on its own', `user ${JWT} ok`, 'user «jwt» ok'],
    ['a personal API token', `with qvp_${SECRET}`, 'with «qvp_token»'],
    ['a backend key', `sb_secret_${'aB3_-'.repeat(5)}.`, '«backend_key».'],
    ['an authorization header', `Authorization: Bearer ${SECRET}`, 'Authorization: Bearer «token»'],
    ['basic credentials', 'basic YW5hOmh1bnRlcjIy', 'basic «token»'],
    ['a GitHub token', `ghp_${'a1'.repeat(12)}`, '«github_token»'],
    ["an AI service's key", `sk-proj-${'a1_'.repeat(8)}`, '«api_key»'],
    ['key and value', `password=${SECRET}&user=ana`, 'password=«oculto»&user=ana'],
    ['a key at the end of a word', `newPassword: ${SECRET}, b`, 'newPassword: «oculto», b'],
    ['a password with blanks', '{"password":"my dog, Rex","a":1}', '{"password":"«oculto»","a":1}'],
    [
      'a password with a quotation mark',
      JSON.stringify({ password: 'my "dog" Rex', a: 1 }),
      '{"password":"«oculto»","a":1}',
    ],
    [
      'JSON inside JSON',
      JSON.stringify({ body: JSON.stringify({ password: 'my dog Rex', a: 1 }) }),
      '{"body":"{\\"password\\":\\"«oculto»\\",\\"a\\":1}"}',
    ],
    ['a short scheme value', 'authorization: "Bearer abc123"', 'authorization: "Bearer «oculto»"'],
    ['a token of an earlier rule', `{"token":"${JWT}"}`, '{"token":"«jwt»"}'],
    [
      'the address that finishes a sign-in',
      `https://x.test/auth/callback?token_hash=ab1&type=email#code=9`,
      'https://x.test/auth/callback?token_hash=«oculto»&type=email#code=«oculto»',
    ],
    [
      'the same address inside another',
      '/login?redirect_to=%2Fauth%2Fcallback%3Ftoken_hash%3Dab1cdef%26type%3Demail',
      '/login?redirect_to=%2Fauth%2Fcallback%3Ftoken_hash%3D«oculto»%26type%3Demail',
    ],
    [
      'hash tokens',
      `/auth#access_token=${JWT}&refresh_token=${SECRET}`,
      '/auth#access_token=«jwt»&refresh_token=«oculto»',
    ],
  ])('%s', (_, text, expected) => {
    expect(redactSecrets(text)).toBe(expected);
    expect(redactSecrets(expected)).toBe(expected);
  });

  test.each([
    'code=ECONNREFUSED',
    `Unexpected token '<', "<!doctype "... is not valid JSON`,
    'GET /functions/v1/get-tasks 500',
    'qv_pomodoro_estado',
    '',
  ])('leaves "%s" alone', (text) => {
    expect(redactSecrets(text)).toBe(text);
  });

  test('any value becomes text', () => {
    expect([null, undefined, 42].map(redactSecrets)).toEqual(['', '', '42']);
  });
});
