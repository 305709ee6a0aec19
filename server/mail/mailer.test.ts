import type { AddressInfo } from 'node:net';
import { createServer } from 'node:tls';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestServer, type TestServer } from '../testing/server';

/** Made by nobody but the machine itself, as installed mail servers have them. */
const key = `-----BEGIN PRIVATE KEY-----
MIGHAgEAMBMGByqGSM49AgEGCCqGSM49AwEHBG0wawIBAQQgLn6Dtq3HePe/xbIb
hAc3FJwW1MvYFXkSqGPEFGr7jWShRANCAASfDBitQKhX3JXNRPMspVMpyEXfJrrz
O+eOBvn8RQwswcIavWv3kosz7xD5rFXPiIR7dYKFlF3GlYdYRT5ewP7Q
-----END PRIVATE KEY-----`;
const cert = `-----BEGIN CERTIFICATE-----
MIIBejCCAR+gAwIBAgIUSKkkuSe1E6lbLvepli8C/R9tLYkwCgYIKoZIzj0EAwIw
ETEPMA0GA1UEAwwGZGViaWFuMCAXDTI3MDEwMjA1NDkyN1oYDzIxMjYxMjA5MDU0
OTI3WjARMQ8wDQYDVQQDDAZkZWJpYW4wWTATBgcqhkjOPQIBBggqhkjOPQMBBwNC
AASfDBitQKhX3JXNRPMspVMpyEXfJrrzO+eOBvn8RQwswcIavWv3kosz7xD5rFXP
iIR7dYKFlF3GlYdYRT5ewP7Qo1MwUTAdBgNVHQ4EFgQUMm14B7wUQn7veRAKYOHJ
YLmBaVcwHwYDVR0jBBgwFoAUMm14B7wUQn7veRAKYOHJYLmBaVcwDwYDVR0TAQH/
BAUwAwEB/zAKBggqhkjOPQQDAgNJADBGAiEA/n3fZ7CON0jU7ZTvf/Ic5R27hs5G
R/d5BAK5vyv15MwCIQCfgawk/KOvDH/sJjg97LJGYc+GNTfF5zimYTtT1VqBow==
-----END CERTIFICATE-----`;

/** A mail server that takes every letter. */
let received = '';
const mailServer = createServer({ key, cert }, (client) => {
  client.on('error', () => {});
  client.write('220 here\r\n');
  let isLetter = false;
  client.on('data', (data) => {
    if (isLetter) received += data;
    if (isLetter && !received.endsWith('\r\n.\r\n')) return;
    isLetter = !isLetter && data.toString().startsWith('DATA');
    client.write(isLetter ? '354 go on\r\n' : '250 ok\r\n');
  });
});

let server: TestServer;
const signUp = (email: string) =>
  server.call('auth-signup', { email, password: 'Una-clave-larga-1', name: 'Ana' });

beforeAll(async () => {
  await new Promise<void>((resolve) => mailServer.listen(0, '127.0.0.1', resolve));
  const { port } = mailServer.address() as AddressInfo;
  server = await startTestServer({ mailUrl: `smtps://127.0.0.1:${port}` });
});
afterAll(() => server.stop());

test('the mail server of this machine needs no certificate that others vouch for', async () => {
  expect((await signUp('ana@example.com')).status).toBe(200);
  expect(received).toContain('ana@example.com');
});

test('whoever signs up while no letter can leave is told so', async () => {
  await new Promise((resolve) => mailServer.close(resolve));
  const { status, body } = await signUp('eva@example.com');
  expect([status, body.error]).toEqual([503, expect.stringContaining('No pudimos mandarte')]);
});
