// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Answer, fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { publicAddress } from './address';
import { cachedSignedUrl, signAssetUrl, signImagesIn } from './signing';

const MINUTE = 60_000;
let count = 0;
const addressIn = (folder: string) => publicAddress(`${folder}/${++count}.png`);

beforeEach(() => {
  vi.useFakeTimers({ now: 1_800_000_000_000 });
  storeTokens(tokenFor(36_000));
});
afterEach(() => vi.useRealTimers());

/** Signs whatever it is asked for. */
function backend(answer: Answer = {}, expiresIn?: number) {
  return fakeBackend({
    'sign-assets': ({ body }) => ({
      body: {
        signed: Object.fromEntries((body.urls as string[]).map((url) => [url, `${url}?signed`])),
        expires_in: expiresIn,
      },
      ...answer,
    }),
  });
}

const askedFor = ({ calls }: ReturnType<typeof fakeBackend>) =>
  calls.map(({ body }) => [body.workspace_id, (body.urls as string[]).length]);

test('addresses asked for in one go are signed together, those of another workspace apart', async () => {
  const asked = backend();
  const [a, b, c, other, late] = ['w', 'w', 'w', 'v', 'w'].map(addressIn) as string[];
  const signed = await Promise.all([a, b, a, c, other].map((url) => signAssetUrl(String(url))));
  expect(signed).toEqual([a, b, a, c, other].map((url) => `${url}?signed`));
  await Promise.all([signAssetUrl(String(a)), signAssetUrl(String(late))]);
  expect(askedFor(asked)).toEqual([
    ['w', 3],
    ['v', 1],
    ['w', 1],
  ]);
});

test.each([
  ['an hour', undefined, 55],
  ['ten minutes', 600, 5],
  ['five minutes', 300, 0],
])(
  'what is signed for %s is handed out until five minutes before',
  async (_time, seconds, until) => {
    backend({}, seconds);
    const url = addressIn('w');
    expect(await signAssetUrl(url)).toBe(`${url}?signed`);
    const signedAt = Date.now();
    const end = signedAt + until * MINUTE;
    vi.setSystemTime(Math.max(signedAt, end - 1));
    expect(cachedSignedUrl(url)).toBe(until > 0 ? `${url}?signed` : null);
    vi.setSystemTime(end);
    expect(cachedSignedUrl(url)).toBeNull();
  },
);

test('an address that can’t be signed is shown as it is', async () => {
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => {});
  backend({ status: 500, body: {} });
  const refused = addressIn('w');
  expect(await signAssetUrl(refused)).toBe(refused);
  expect(warned).toHaveBeenCalledWith('[assetUrls] no se pudieron firmar:', 'sign-assets 500');

  localStorage.clear();
  const asked = backend();
  const foreign = 'https://example.com/a.png';
  const signedOut = addressIn('w');
  expect(await Promise.all([foreign, signedOut].map((url) => signAssetUrl(url, 'w')))).toEqual([
    foreign,
    signedOut,
  ]);
  expect(cachedSignedUrl(foreign)).toBe(foreign);
  expect(asked.calls).toEqual([]);
});

test('the workspace in the address counts, not the one that is open', async () => {
  const asked = backend();
  await signAssetUrl(addressIn('shared'), 'w');
  expect(askedFor(asked)).toEqual([['shared', 1]]);
});

test('an image that shows something else by now is left alone', async () => {
  backend();
  const [kept, changed] = [addressIn('w'), addressIn('w')];
  document.body.innerHTML = `<img src="${kept}"><img src="${changed}"><img src="/logo.svg">`;
  const signing = signImagesIn(document.body);
  document.images[1]?.setAttribute('src', '/new.png');
  expect(await signing).toBe(2);
  expect([...document.images].map((image) => image.getAttribute('src'))).toEqual([
    `${kept}?signed`,
    '/new.png',
    '/logo.svg',
  ]);
});
