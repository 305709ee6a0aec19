// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { PomodoroBlock, PomodoroRow } from '../../records/pomodoro';

const MIN = 60_000;

type Receive = (message: { payload: { fila: object } }) => void;
type Follow = (status: string) => void;
interface Channel {
  receive?: Receive;
  follow?: Follow;
  on(type: string, filter: object, receive: Receive): Channel;
  subscribe(follow: Follow): void;
}

/** The backend as the timer knows it: one row a user, a log, and a channel that tells of changes. */
const server = vi.hoisted(() => ({
  online: true,
  /** How long an answer takes. */
  delayMs: 0,
  row: null as PomodoroRow | null,
  stamp: 0,
  log: [] as { token: string; finMs: number }[],
  channels: new Set<Channel>(),
}));

async function answer() {
  if (server.delayMs) await new Promise((resolve) => setTimeout(resolve, server.delayMs));
  if (!server.online) throw new Error('offline');
}

vi.mock('../calls/workspaces', () => ({
  getUserProfile: async () => null,
  updateUserProfile: async () => null,
  async pomodoroStateGet() {
    await answer();
    return server.row;
  },
  async pomodoroStatePut(row: PomodoroRow) {
    await answer();
    server.stamp += 1;
    server.row = { ...row, actualizadoEn: server.stamp };
    for (const { receive } of server.channels) receive?.({ payload: { fila: asTableRow() } });
    return server.row;
  },
  async pomodoroLogPost(blocks: PomodoroBlock[], token: string) {
    await answer();
    server.log.push(...blocks.map(({ finMs }) => ({ token, finMs })));
  },
}));

vi.mock('../client', () => ({
  backendClient: async () => ({
    realtime: { setAuth: async () => {} },
    channel() {
      const channel: Channel = {
        on(_type, _filter, receive) {
          channel.receive = receive;
          return channel;
        },
        subscribe(follow) {
          channel.follow = follow;
          server.channels.add(channel);
          follow('SUBSCRIBED');
        },
      };
      return channel;
    },
    removeChannel: async (channel: Channel) => server.channels.delete(channel),
  }),
}));

function asTableRow() {
  const entries = Object.entries(server.row ?? {}).map(([name, value]) => [
    name.replace(/[A-Z]/g, (capital) => `_${capital.toLowerCase()}`),
    value,
  ]);
  return Object.fromEntries(entries);
}

/** A page of its own, which finds only what is stored. */
async function openPage(user: string | null = 'ana') {
  vi.resetModules();
  const page = await import('.');
  if (user) await page.connectPomodoro({ token: `token of ${user}`, userId: user });
  await vi.advanceTimersByTimeAsync(0);
  return page;
}

async function openOtherDevice() {
  localStorage.clear();
  return openPage();
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers({ now: Date.parse('2027-01-01T10:00:00Z') });
  localStorage.clear();
  Object.assign(server, { online: true, delayMs: 0, row: null, stamp: 0, log: [] });
  server.channels.clear();
});
afterEach(() => {
  vi.clearAllTimers();
  vi.useRealTimers();
});

describe('one timer on every device', () => {
  test('what one does, the other shows, and nothing comes back as an echo', async () => {
    const one = await openPage();
    const two = await openOtherDevice();
    one.startPomodoro({ focusMin: 25, breakMin: 5 });
    await pass(10 * MIN);
    expect(two.pomodoroSnapshot()).toMatchObject({ corriendo: true, restanteMs: 15 * MIN });

    two.pausePomodoro();
    await pass(MIN);
    expect(one.pomodoroSnapshot()).toMatchObject({ pausado: true, restanteMs: 15 * MIN });
    one.skipPomodoroPhase();
    await pass(1000);
    expect(two.pomodoroSnapshot()).toMatchObject({ pausado: true, fase: 'descanso' });

    one.stopPomodoro();
    await pass(1000);
    expect(two.pomodoroSnapshot().activo).toBe(false);
    expect(server.stamp).toBe(4);
  });

  test('a pause made without network survives what the server says, and gets there', async () => {
    const page = await openPage();
    page.startPomodoro();
    await pass(MIN);

    server.online = false;
    page.pausePomodoro();
    await pass(10_000);
    // Another device has written in the meantime.
    server.stamp += 1;
    Object.assign(server.row ?? {}, { actualizadoEn: server.stamp });
    server.online = true;
    window.dispatchEvent(new Event('online'));
    await pass(0);
    expect(page.pomodoroSnapshot().pausado).toBe(true);
    await pass(16_500);
    expect(server.row).toMatchObject({ activo: true, pausado: true });
  });

  test('the answer to an old change does not settle a newer one', async () => {
    const page = await openPage();
    server.delayMs = 2000;
    page.startPomodoro();
    await pass(1000);
    page.pausePomodoro();
    await pass(1500);
    // The start is stored by now; the pause is on its way and fails.
    server.online = false;
    await pass(3000);
    server.online = true;
    window.dispatchEvent(new Event('focus'));
    await pass(2500);
    expect(page.pomodoroSnapshot().pausado).toBe(true);
    await pass(10_000);
    expect(server.row).toMatchObject({ pausado: true });
  });

  test('a slow save does not overtake the next one', async () => {
    const page = await openPage();
    server.delayMs = 3000;
    page.startPomodoro();
    await pass(1000);
    server.delayMs = 100;
    page.pausePomodoro();
    await pass(10_000);
    expect(server.row).toMatchObject({ pausado: true });
  });

  test('a broken channel comes back and catches up', async () => {
    const one = await openPage();
    const [channel] = server.channels;
    channel?.follow?.('CHANNEL_ERROR');
    server.channels.clear();
    server.row = {
      activo: true,
      origen: 'otro',
      fase: 'foco',
      finMs: Date.now() + 9 * MIN,
      restanteMs: 0,
      focusMs: 25 * MIN,
      breakMs: 5 * MIN,
      pausaMs: 0,
      pausado: false,
      actualizadoEn: 7,
    };
    await pass(1000);
    expect(server.channels.size).toBe(1);
    expect(one.pomodoroSnapshot()).toMatchObject({ corriendo: true, restanteMs: 9 * MIN - 1000 });
  });

  test('a stop just before the page is left stays one', async () => {
    const page = await openPage();
    page.startPomodoro();
    await pass(MIN);
    page.stopPomodoro();
    vi.clearAllTimers();
    server.channels.clear();
    const reloaded = await openPage();
    await pass(1000);
    expect(reloaded.pomodoroSnapshot().activo).toBe(false);
    expect(server.row).toMatchObject({ activo: false });
  });

  test('a block that begins paused has nothing of the pause before it', async () => {
    const one = await openPage();
    one.startPomodoro({ focusMin: 25, breakMin: 5 });
    await pass(MIN);
    one.pausePomodoro();
    await pass(10 * MIN);
    const two = await openOtherDevice();
    one.skipPomodoroPhase();
    await pass(2 * MIN);
    two.resumePomodoro();
    await pass(1000);
    expect(server.row).toMatchObject({ fase: 'descanso', pausaMs: 2 * MIN - 250 });
  });

  test('signing out ends the timer here, not elsewhere', async () => {
    const page = await openPage();
    page.startPomodoro();
    await pass(1000);
    page.disconnectPomodoro();
    await pass(1000);
    expect(page.pomodoroSnapshot().activo).toBe(false);
    expect(server.row).toMatchObject({ activo: true });
    expect(server.channels.size).toBe(0);
    expect(localStorage.getItem('qv_pomodoro_estado')).toBeNull();
  });
});

describe('finished blocks', () => {
  test('wait through a reload until the server has them', async () => {
    const page = await openPage();
    page.startPomodoro({ focusMin: 1, breakMin: 5 });
    await pass(1000);
    server.online = false;
    await pass(MIN);
    expect(server.log).toEqual([]);

    server.online = true;
    server.delayMs = 5000;
    void page.connectPomodoro({ token: 'new token', userId: 'ana' });
    await pass(3000);
    // The page is left while the blocks are on their way.
    server.delayMs = 0;
    expect(localStorage.getItem('qv_pomodoro_pendientes')).not.toBeNull();
    const reloaded = await openPage();
    expect(server.log).toHaveLength(1);
    expect(localStorage.getItem('qv_pomodoro_pendientes')).toBeNull();
    expect(reloaded.pomodoroSnapshot().fase).toBe('descanso');
  });

  test("are never sent with another user's token", async () => {
    const page = await openPage();
    page.startPomodoro({ focusMin: 1 });
    await pass(1000);
    server.online = false;
    await pass(MIN);
    server.online = true;
    page.disconnectPomodoro();

    // Beto has no timer.
    server.row = null;
    await page.connectPomodoro({ token: 'token of beto', userId: 'beto' });
    await pass(1000);
    expect(server.log).toEqual([]);
    await page.connectPomodoro({ token: 'token of ana', userId: 'ana' });
    await pass(1000);
    expect(server.log.map(({ token }) => token)).toEqual(['token of ana']);
  });

  test('of less than half a minute are none', async () => {
    const page = await openPage();
    page.startPomodoro();
    await pass(20_000);
    page.stopPomodoro();
    page.startPomodoro();
    await pass(40_000);
    page.stopPomodoro();
    await pass(1000);
    expect(server.log).toHaveLength(1);
  });
});

describe('on this device', () => {
  test('a stored timer goes on, one without lengths is ignored', async () => {
    const page = await openPage(null);
    page.startPomodoro({ focusMin: 25, breakMin: 5 });
    vi.setSystemTime(Date.now() + 70 * MIN);
    const restored = (await openPage(null)).pomodoroSnapshot();
    expect(restored).toMatchObject({ fase: 'foco', restanteMs: 15 * MIN });

    localStorage.setItem('qv_pomodoro_estado', '{"finMs":1,"focusMs":0}');
    expect((await openPage(null)).pomodoroSnapshot().activo).toBe(false);
  });

  test('the alarm rings at the end of a phase, and gives up after five minutes', async () => {
    const shake = vi.fn();
    Object.defineProperty(navigator, 'vibrate', { value: shake, configurable: true });
    const page = await openPage(null);
    page.startPomodoro({ focusMin: 10, breakMin: 10 });
    await pass(10 * MIN);
    expect(page.pomodoroSnapshot()).toMatchObject({ sonando: true, fase: 'descanso' });
    page.setPomodoroSound(false);
    expect(page.pomodoroSnapshot().sonando).toBe(false);

    shake.mockClear();
    await pass(10 * MIN);
    expect(shake).toHaveBeenCalledOnce();
    expect(page.pomodoroSnapshot().sonando).toBe(true);
    await pass(5 * MIN);
    expect(page.pomodoroSnapshot().sonando).toBe(false);
  });

  test.each(['shown', 'not shown'])(
    'each phase that ends is told once, the timer %s',
    async (how) => {
      const told = vi.fn();
      vi.stubGlobal('Notification', Object.assign(told, { permission: 'granted' }));
      const page = await openPage(null);
      // What shows it looks every second, and then finds out first.
      const stop = how === 'shown' ? page.subscribePomodoro(() => {}) : () => {};
      page.startPomodoro({ focusMin: 10, breakMin: 5 });
      await pass(15 * MIN);
      expect(told.mock.calls.map(([title]) => title)).toEqual([
        'Pomodoro — Break',
        'Pomodoro — Time to focus!',
      ]);
      stop();
      vi.unstubAllGlobals();
    },
  );

  test('preferences are held within their bounds', async () => {
    const page = await openPage(null);
    const given = { focusMin: 0, breakMin: 90, checkin: true };
    expect(await page.savePomodoroPrefs(given, null)).toEqual({
      focusMin: 1,
      breakMin: 60,
      checkin: true,
    });
    expect(await page.savePomodoroPrefs({ focusMin: ' ', breakMin: 'x' }, null)).toEqual({
      focusMin: 25,
      breakMin: 5,
      checkin: true,
    });
    expect(page.getPomodoroPrefs().focusMin).toBe(25);
  });
});
