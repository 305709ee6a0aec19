// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest';
import { detectarExtension, enviarAExtension } from './bridge';

/**
 * Nothing is really posted: the spy only records each question, so that answer can read the id
 * from it.
 */
const posted = vi.spyOn(window, 'postMessage').mockImplementation(() => {});
afterEach(() => posted.mockClear());

/** Answers the last question, as if it came from there. */
function answer(from: { source: Window | null; origin: string }, fields: object = {}) {
  const [question] = posted.mock.lastCall ?? [];
  // The fields are spread last, so a test can override the defaults, as with ok: false.
  const data = { type: 'qv-clipper-answer', id: question?.id, ok: true, ...fields };
  window.dispatchEvent(new MessageEvent('message', { data, ...from }));
}
const OWN = { source: window, origin: window.location.origin };

// The first two answers carry the right id and fail on source or origin alone. They can be sent
// without waiting, because the listener is in place before detectarExtension first yields.
test('only a script of this very window is taken for the extension', async () => {
  const frame = document.body.appendChild(document.createElement('iframe')).contentWindow;
  const found = detectarExtension();
  answer({ source: frame, origin: OWN.origin }, { ws: 'De otro' });
  answer({ source: window, origin: 'null' }, { ws: 'De otro' });
  answer(OWN, { connected: true, ws: 'Norte' });
  expect(await found).toEqual({ connected: true, ws: 'Norte' });
  // The question itself must also be addressed to this origin, not to "*".
  expect(posted.mock.lastCall?.[1]).toBe(OWN.origin);
});

test('what the extension could not take is a failure', async () => {
  const sent = enviarAExtension({ type: 'qv-clipper-connect', code: 'x' });
  answer(OWN, { ok: false });
  await expect(sent).rejects.toThrow('NO_BRIDGE');
});
