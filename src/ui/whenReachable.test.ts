// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { whenReachable } from './whenReachable';

test('where a browser remembers that a module failed, it is first asked for once there is a network', async () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Gecko/20100101 Firefox/153.0');
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const load = vi.fn(async () => 'section');
  const loaded = whenReachable(load);
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(load).not.toHaveBeenCalled();

  vi.stubGlobal('fetch', async () => new Response());
  isOnline.mockReturnValue(true);
  window.dispatchEvent(new Event('online'));
  expect(await loaded).toBe('section');
});
