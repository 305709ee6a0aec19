// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { registrarPush } from './registration';

const sent: Record<string, unknown>[] = [];
let permission: NotificationPermission;
const requestPermission = vi.fn(async () => permission);
const toJSON = () => ({ endpoint: 'https://push.example/1', keys: { p256dh: 'p', auth: 'a' } });

function subscription(key: string) {
  const applicationServerKey = new TextEncoder().encode(key).buffer;
  return { options: { applicationServerKey }, toJSON, unsubscribe: vi.fn(async () => true) };
}
const pushManager = {
  getSubscription: vi.fn(async () => null as ReturnType<typeof subscription> | null),
  subscribe: vi.fn(async () => subscription('')),
};

beforeEach(() => {
  sent.length = 0;
  permission = 'granted';
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
    sent.push(JSON.parse(body));
    return { ok: true };
  });
  vi.stubGlobal('Notification', {
    get permission() {
      return permission;
    },
    requestPermission,
  });
  vi.stubGlobal('PushManager', class {});
  Object.assign(navigator, {
    serviceWorker: { register: async () => {}, ready: Promise.resolve({ pushManager }) },
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

test('a device is registered with the address and keys of its subscription', async () => {
  expect(await registrarPush('token')).toEqual({ push: true });
  expect(sent).toEqual([
    {
      kind: 'web',
      identity: 'https://push.example/1',
      platform: 'web',
      keys: { p256dh: 'p', auth: 'a' },
      timezone: expect.any(String),
    },
  ]);
});

test('a subscription to another backend gives way to one to this', async () => {
  const other = subscription('another key');
  pushManager.getSubscription.mockResolvedValueOnce(other);
  await registrarPush('token');
  expect(other.unsubscribe).toHaveBeenCalled();
  expect(pushManager.subscribe).toHaveBeenCalled();

  vi.clearAllMocks();
  pushManager.getSubscription.mockResolvedValueOnce(subscription(''));
  await registrarPush('token');
  expect(pushManager.subscribe).not.toHaveBeenCalled();
});

test('without permission nobody is asked unless told to, and only the place is sent', async () => {
  permission = 'default';
  expect(await registrarPush('token')).toEqual({ push: false, motivo: 'default' });
  expect(requestPermission).not.toHaveBeenCalled();
  permission = 'denied';
  expect(await registrarPush('token', { pedirPermiso: true })).toMatchObject({ motivo: 'denied' });
  expect(sent.map((record) => Object.keys(record))).toEqual([['timezone'], ['timezone']]);
  expect(await registrarPush(null)).toEqual({ push: false });
});

test('reminders know the time zone while the browser still asks', async () => {
  permission = 'default';
  requestPermission.mockReturnValueOnce(new Promise(() => {}));
  void registrarPush('token', { pedirPermiso: true });
  await vi.waitFor(() => expect(sent).toEqual([{ timezone: expect.any(String) }]));
});

test('what the browser refuses ends in a reason, and never in a failure', async () => {
  pushManager.subscribe.mockRejectedValueOnce(new Error('no push service'));
  expect(await registrarPush('token')).toEqual({ push: false, motivo: 'no push service' });
});
