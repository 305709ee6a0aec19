// @vitest-environment jsdom
import { beforeEach, describe, expect, test, vi } from 'vitest';

const JWT = 'eyJhbGciOiJIUzI1NiJ9.eyJzdWIiOiJhbmEifQ.c2lnbmF0dXJl';
const SECRETS = /SECRET|eyJ/;

const send = vi.fn<typeof fetch>();
const printed = vi.fn();
const original = { pushState: history.pushState, replaceState: history.replaceState };

/** Each test is a page of its own, with everything installed. */
async function openPage(address = '/') {
  Object.assign(history, original);
  history.replaceState(null, '', address);
  window.fetch = send;
  for (const level of ['log', 'warn', 'error'] as const) console[level] = printed;
  vi.resetModules();
  const diagnostics = await import('.');
  diagnostics.installDiagnostics();
  diagnostics.installDiagnostics();
  const { breadcrumbs } = await import('./breadcrumbs');
  return { ...diagnostics, breadcrumbs };
}

const rowsSent = () =>
  send.mock.calls
    .filter(([url]) => String(url).endsWith('/rest/v1/client_errors'))
    .map(([, init]) => JSON.parse(String(init?.body)));

beforeEach(() => {
  send.mockReset().mockImplementation(async () => new Response(null, { status: 201 }));
  printed.mockReset();
  localStorage.clear();
  localStorage.setItem('quorvanelle_language', 'es');
  sessionStorage.clear();
  document.body.replaceChildren();
});

test('a secret leaves the page by no door', async () => {
  const page = await openPage(`/auth/callback?token_hash=SECRET1#access_token=${JWT}`);
  vi.spyOn(document, 'referrer', 'get').mockReturnValue('https://x.test/?code=SECRET2');
  localStorage.setItem('qv_authTicket', 'SECRET3');
  localStorage.setItem('qv_last_call', `${'a'.repeat(100)} password=SECRET4${'b'.repeat(100)}`);
  document.body.innerHTML = `<button>${'Copiar este enlace de acceso '.repeat(2)}${JWT}</button>`;

  console.log('password=SECRET5', { token: 'SECRET6 with blanks' });
  document.querySelector('button')?.click();
  send.mockRejectedValueOnce(new Error('refused token=SECRET7'));
  await expect(window.fetch('/functions/v1/x?ticket=SECRET8')).rejects.toThrow('SECRET7');
  await page.reportClientError({
    message: 'failed for apiKey=SECRET9',
    stack: `Error\n at /auth?code=SECRET10`,
    source: 'window.onerror',
  });
  await page.reportVoiceShortcutFailure('✗ token=SECRET11');

  expect(rowsSent()).toHaveLength(2);
  expect(rowsSent()[0].url).toMatch(/\/auth\/callback\?token_hash=«oculto»#access_token=«jwt»$/);
  expect(JSON.stringify(rowsSent())).not.toMatch(SECRETS);
  const report = await page.buildDiagnosticReport();
  expect(JSON.stringify(report)).not.toMatch(SECRETS);
  expect(report.breadcrumbs.console).toHaveLength(1);
  expect(report.breadcrumbs.actions).toHaveLength(1);
  expect(printed).toHaveBeenCalledWith('password=SECRET5', { token: 'SECRET6 with blanks' });
});

test('the report tells how the device is set, and nothing of what people wrote', async () => {
  const { buildDiagnosticReport } = await openPage();
  localStorage.setItem('qv_ancho', '320.5');
  localStorage.setItem('qv_vista', 'lista');
  localStorage.setItem('qv_doc_7', '[{"text":"Sueldos de junio"}]');
  const { storage } = await buildDiagnosticReport();
  expect(storage.local).toMatchObject({
    qv_ancho: '320.5',
    qv_vista: 'lista',
    qv_doc_7: '(29 chars)',
  });
});

describe('breadcrumbs', () => {
  test('a line describes any value, and the oldest lines go first', async () => {
    const { breadcrumbs } = await openPage();
    const shared = { a: 1 };
    const loop: Record<string, unknown> = { shared, again: shared };
    loop.self = loop;
    const nasty = { toJSON: () => console.log('while describing') };
    document.body.innerHTML = '<p id="x" class="a b c d"></p>';

    console.error('x', loop, document.querySelector('p'), function go() {}, 10n, undefined, nasty);
    expect(breadcrumbs.console.all()[0]?.text).toBe(
      'x {"shared":{"a":1},"again":"[circular]","self":"[circular]"} <p#x.a.b.c> [function go] 10 undefined [object Object]',
    );
    for (let line = 0; line < 300; line++) console.log(`line ${line}`);
    console.log('y'.repeat(1300));
    const lines = breadcrumbs.console.all();
    expect(lines).toHaveLength(300);
    expect(lines[0]?.text).toBe('line 1');
    expect(lines.at(-1)?.text).toBe(`${'y'.repeat(1200)}… (+100 chars)`);
  });

  test('only failed and slow requests stay, without their values', async () => {
    const { breadcrumbs } = await openPage();
    const clock = vi.spyOn(performance, 'now');
    const request = async (status: number, ms: number) => {
      clock.mockReturnValueOnce(0).mockReturnValueOnce(ms);
      send.mockResolvedValueOnce(new Response(null, { status }));
      await window.fetch('https://api.test/f?id=7&q=hola', { method: 'put' });
    };
    await request(200, 300);
    await request(500, 100);
    await request(200, 4500);
    clock.mockRestore();
    expect(breadcrumbs.network.all()).toMatchObject([
      { method: 'PUT', url: 'api.test/f?id&q', status: 500, ms: 100, slow: false },
      { method: 'PUT', url: 'api.test/f?id&q', status: 200, ms: 4500, slow: true },
    ]);
  });

  test('screen changes keep the path without its query', async () => {
    const { breadcrumbs } = await openPage();
    history.pushState(null, '', '/workspace?doc=7#a');
    history.replaceState(null, '', '/login');
    expect(breadcrumbs.routes.all().map(({ kind, path }) => [kind, path])).toEqual([
      ['load', '/'],
      ['push', '/workspace#a'],
      ['replace', '/login'],
    ]);
  });
});

describe('error rows', () => {
  const crash = (message: string, frame = 'a') => ({
    message,
    stack: `Error\n at ${frame}`,
    source: 'window.onerror' as const,
  });

  test('one row a distinct error, at most twenty a page', async () => {
    const { reportClientError } = await openPage();
    for (const error of [crash('x'), crash('x'), crash('x', 'b'), crash('')]) {
      await reportClientError(error);
    }
    expect(rowsSent().map(({ message }) => message)).toEqual(['x', 'x', 'Error desconocido']);
    for (let n = 0; n < 30; n++) await reportClientError(crash(`e${n}`));
    expect(rowsSent()).toHaveLength(20);
  });

  test('noise is neither filed nor remembered', async () => {
    const { reportClientError, breadcrumbs } = await openPage();
    const noise = ['TypeError: Failed to fetch', 'Script error.', 'moz-extension://x', 'Cancelado'];
    for (const message of noise) await reportClientError(crash(message));
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValueOnce(false);
    await reportClientError(crash('a real one, offline'));
    expect(rowsSent()).toEqual([]);
    expect(breadcrumbs.crashes.all()).toEqual([]);
  });

  test('a row names who and where; a failing insert disturbs nobody', async () => {
    const page = await openPage();
    page.setDiagnosticsUser('ana');
    page.setDiagnosticsWorkspace('w1');
    send.mockRejectedValueOnce(new Error('down'));
    await page.reportBoundaryError(new Error('boom'), { componentStack: '\n at Tareas' });
    expect(rowsSent()).toMatchObject([
      {
        user_id: 'ana',
        workspace_id: 'w1',
        source: 'error_boundary',
        component_stack: '\n at Tareas',
      },
    ]);
  });
});

describe('the report', () => {
  test('drops its oldest console lines until it fits, and says how many', async () => {
    const { trimDiagnosticReport, summarizeDiagnosticReport } = await openPage();
    const lines = Array.from({ length: 300 }, (_, n) => ({ n, text: 'ñ'.repeat(1000) }));
    const report = { breadcrumbs: { console: lines } };

    const trimmed = trimDiagnosticReport(report);
    expect(trimmed.breadcrumbs.consoleTruncated).toBe(45 + 39 + 33);
    expect(trimmed.breadcrumbs.console?.[0]).toMatchObject({ n: 117 });
    expect(lines).toHaveLength(300);
    expect(trimDiagnosticReport(report, 1).breadcrumbs.console).toHaveLength(16);
    expect(trimDiagnosticReport({}).breadcrumbs).toEqual({ console: [] });
    expect(summarizeDiagnosticReport(trimmed)).toBe(
      '183 líneas de consola · 0 requests con problema · 0 acciones · 0 cambios de pantalla · 0 crashes',
    );
  });

  test('uptime', async () => {
    await openPage();
    const { formatUptime } = await import('./report');
    expect([42_000, 59_600, 303_000, 3_600_000, 7_620_000].map(formatUptime)).toEqual([
      '42s',
      '1m 0s',
      '5m 3s',
      '1h 0m',
      '2h 7m',
    ]);
  });
});
