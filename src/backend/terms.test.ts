// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { guardarTerminosPendientes, terminosRequeridos } from './terms';
import { fakeBackend, tokenFor } from './testing/fakeBackend';

beforeEach(() => {
  localStorage.clear();
  localStorage.setItem('authToken', tokenFor(3600));
});

/** A server that requires the terms until it has an acceptance. */
function serve({ works = true } = {}) {
  let accepted = false;
  return fakeBackend({
    'registrar-consentimiento': ({ method }) => {
      if (!works) return { status: 500 };
      if (method === 'POST') accepted = true;
      return { body: { success: true, data: { terminos: { requeridos: !accepted } } } };
    },
  });
}

test('an acceptance given before the account existed arrives before the question', async () => {
  guardarTerminosPendientes('signup_google');
  const { calls } = serve();
  expect(await terminosRequeridos('ana')).toBe(false);
  expect(calls.map(({ method }) => method)).toEqual(['POST', 'GET']);
  expect(calls[0]?.body).toMatchObject({ documento: 'terminos', origen: 'signup_google' });

  expect(await terminosRequeridos('ana')).toBe(false);
  expect(calls).toHaveLength(2);
  expect(await terminosRequeridos('beto')).toBe(false);
  expect(calls.at(-1)?.method).toBe('GET');
});

test('a server at fault blocks nobody, and the acceptance stays kept', async () => {
  guardarTerminosPendientes('signup_google');
  serve({ works: false });
  expect(await terminosRequeridos('ana')).toBe(false);
  const { calls } = serve();
  await terminosRequeridos('ana');
  expect(calls[0]?.body).toMatchObject({ origen: 'signup_google' });
});

test('who has not accepted is asked again each time', async () => {
  serve();
  expect(await terminosRequeridos('ana')).toBe(true);
  expect(await terminosRequeridos('ana')).toBe(true);
});
