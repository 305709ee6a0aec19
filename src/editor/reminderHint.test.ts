// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from '../backend/testing/fakeBackend';
import { storeTokens } from '../backend/tokens';
import { htmlToElement } from './htmlToElement';
import { estadoDeMensajeria, textoDeCanalesDeAviso } from './reminderHint';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  storeTokens(tokenFor(3600));
});
afterEach(() => vi.useRealTimers());

test('the linked channels are asked for once a minute, and again after a failure', async () => {
  const answer = vi.fn(() => ({ status: 500, body: {} as object }));
  fakeBackend({ 'messaging-link': answer });
  expect(await estadoDeMensajeria()).toEqual({ whatsapp: false, telegram: false });
  answer.mockReturnValue({
    status: 200,
    body: { data: { whatsapp: { linked: true }, telegram: { linked: false } } },
  });
  expect(await estadoDeMensajeria()).toEqual({ whatsapp: true, telegram: false });
  await vi.advanceTimersByTimeAsync(59_000);
  await estadoDeMensajeria();
  expect(answer).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(2_000);
  await estadoDeMensajeria();
  expect(answer).toHaveBeenCalledTimes(3);
});

test.each([
  [true, true, 'WhatsApp and Telegram'],
  [false, true, 'Telegram'],
  [false, false, 'notification or by mail'],
])('the hint names the channels that are linked', (whatsapp, telegram, words) => {
  expect(textoDeCanalesDeAviso({ whatsapp, telegram })).toContain(words);
});

test('parsed HTML runs nothing and stays out of the page', () => {
  const element = htmlToElement('<img src="x" onerror="document.title = \'run\'"><b>Hola</b>');
  expect(element.querySelector('b')?.textContent).toBe('Hola');
  expect(element.ownerDocument).not.toBe(document);
  expect(element.ownerDocument.defaultView).toBeNull();
  expect(htmlToElement().childNodes).toHaveLength(0);
});
