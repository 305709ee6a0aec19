// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { abrirConexionOAuth, type ConnectionOutcome, oauthReturn } from './connectionPopup';
import { sendWindowEvent } from './windowEvents';

const clickup = oauthReturn('clickup');

describe('the page that the provider returns to', () => {
  // Any value but 'ok' is a failure, even an empty one, and a failure without a reason gets the
  // word 'error'. A reason beside 'ok' is dropped. Null means that the address holds no return
  // from this provider.
  test.each<[string, ConnectionOutcome | null]>([
    ['?clickup_oauth=ok&error=x', { ok: true, error: null }],
    ['?clickup_oauth=no&error=denied', { ok: false, error: 'denied' }],
    ['?clickup_oauth=', { ok: false, error: 'error' }],
    ['?jira_oauth=ok', null],
    ['', null],
  ])('reads "%s"', (query, outcome) => {
    expect(clickup.leerRetorno(query)).toEqual(outcome);
  });

  test('tells the waiting window, cleans its address and closes only the pop-up', async () => {
    const alTerminar = vi.fn();
    vi.spyOn(window, 'open').mockReturnValue(null);
    const close = vi.spyOn(window, 'close').mockReturnValue();
    // Not awaited: the listeners are attached before the function first waits, so `atender` can
    // answer straight away.
    void abrirConexionOAuth({
      proveedor: 'clickup',
      url: Promise.resolve('https://x.test'),
      alTerminar,
    });

    history.replaceState(null, '', '/workspace?tab=tasks&clickup_oauth=no&error=denied#a');
    clickup.atender();
    await vi.waitFor(() => expect(alTerminar).toHaveBeenCalled());
    expect(alTerminar.mock.calls).toEqual([[{ ok: false, error: 'denied' }]]);
    expect(location.href).toMatch(/\/workspace\?tab=tasks#a$/);
    // This window doesn't bear the channel's name, so it counts as an ordinary tab and stays open.
    expect(close).not.toHaveBeenCalled();

    window.name = clickup.canal;
    history.replaceState(null, '', '/?clickup_oauth=ok');
    clickup.atender();
    expect(close).toHaveBeenCalledOnce();
    window.name = '';
  });
});

describe('the waiting window', () => {
  const alTerminar = vi.fn();
  const alVolver = vi.fn();

  beforeEach(() => {
    // The fake clock must come first, since the call below sets its timers at once.
    vi.useFakeTimers();
    vi.spyOn(window, 'open').mockReturnValue(null);
    void abrirConexionOAuth({
      proveedor: 'clickup',
      url: Promise.resolve('https://x.test'),
      alTerminar,
      alVolver,
    });
  });
  afterEach(() => {
    // Lets the flow and its focus watch end.
    vi.runAllTimers();
    // The first run has attached the one-time focus listener, and this event uses it up. The
    // second run then fires its delayed callback before the mocks are cleared, so nothing reaches
    // the next test.
    window.dispatchEvent(new Event('focus'));
    vi.runAllTimers();
    vi.useRealTimers();
    vi.clearAllMocks();
  });

  const post = (origin: string) =>
    window.dispatchEvent(
      new MessageEvent('message', { origin, data: { source: 'clickup-oauth', ok: true } }),
    );

  test('silence is not success', () => {
    vi.advanceTimersByTime(300_000);
    // `sinRespuesta` tells running out of time from a refusal, which has `ok: false` as well.
    expect(alTerminar.mock.calls).toEqual([[{ ok: false, error: null, sinRespuesta: true }]]);
  });

  test('hears the first message of its own origin only', () => {
    post('https://evil.test');
    expect(alTerminar).not.toHaveBeenCalled();
    post(location.origin);
    // The first message has already run the cleanups, which remove the listener and the timer, so
    // neither this one nor the full wait adds a call.
    post(location.origin);
    vi.advanceTimersByTime(300_000);
    expect(alTerminar.mock.calls).toEqual([[{ ok: true, error: null }]]);
  });

  // Only `ok=1` is success. Without a query the error stays null, unlike in `leerRetorno`, which
  // fills in 'error'.
  test.each<[string, ConnectionOutcome]>([
    ['quorvanelle://clickup-oauth?ok=1', { ok: true, error: null }],
    ['quorvanelle://clickup-oauth?ok=0&error=denied', { ok: false, error: 'denied' }],
    ['quorvanelle://clickup-oauth', { ok: false, error: null }],
  ])('reads the deep link "%s"', (link, outcome) => {
    sendWindowEvent('qv-deep-link', 'quorvanelle://jira-oauth?ok=1');
    expect(alTerminar).not.toHaveBeenCalled();
    sendWindowEvent('qv-deep-link', link);
    expect(alTerminar.mock.calls).toEqual([[outcome]]);
  });

  test('says once when the person is back, but not for the opening itself', () => {
    // The focus listener is attached 1500 ms after the start, so this event goes unheard. Of the
    // two later ones the first uses up the listener, and `alVolver` follows 1500 ms after it.
    window.dispatchEvent(new Event('focus'));
    vi.advanceTimersByTime(1500);
    expect(alVolver).not.toHaveBeenCalled();
    window.dispatchEvent(new Event('focus'));
    window.dispatchEvent(new Event('focus'));
    vi.advanceTimersByTime(1500);
    expect(alVolver).toHaveBeenCalledOnce();
  });
});
