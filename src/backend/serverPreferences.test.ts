// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { serverPreferences } from './serverPreferences';

let server: Record<string, unknown>;
let local: Record<string, unknown>;
let fails = false;

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  server = { vista: 'grid', tableros: ['suyo'] };
  local = { vista: 'urgency', tableros: [] };
  fails = false;
});
afterEach(() => vi.useRealTimers());

const enviar = vi.fn(async (values: object) => {
  if (fails) throw new Error('offline');
  Object.assign(server, values);
});
const open = () =>
  serverPreferences({
    marca: 'sin_enviar',
    traer: async () => {
      if (fails) throw new Error('offline');
      return { ...server };
    },
    enviar,
    leer: () => local,
    recibir(values, propias) {
      for (const [key, value] of Object.entries(values)) {
        if (!propias.includes(key)) local[key] = value;
      }
    },
  });

it('takes over what the server has, and sends only what was changed here', async () => {
  const preferences = open();
  const end = preferences.empezar();
  await vi.advanceTimersByTimeAsync(0);
  expect(local).toEqual({ vista: 'grid', tableros: ['suyo'] });
  expect(enviar).not.toHaveBeenCalled();

  local.vista = 'people';
  preferences.cambio('vista');
  preferences.cambio('vista');
  await vi.advanceTimersByTimeAsync(1500);
  expect(enviar.mock.calls).toEqual([[{ vista: 'people' }]]);
  end();
});

it('never sends before it has read, and sends later what it could not', async () => {
  fails = true;
  const preferences = open();
  const end = preferences.empezar();
  local.vista = 'people';
  preferences.cambio('vista');
  await vi.advanceTimersByTimeAsync(1500);
  end();
  await vi.advanceTimersByTimeAsync(0);
  expect(server).toEqual({ vista: 'grid', tableros: ['suyo'] });

  fails = false;
  open().empezar();
  await vi.advanceTimersByTimeAsync(0);
  expect(server).toEqual({ vista: 'people', tableros: ['suyo'] });
  expect(local).toEqual({ vista: 'people', tableros: ['suyo'] });
});

it('tries again by itself until the server answers, and never lets an older state arrive last', async () => {
  const preferences = open();
  const end = preferences.empezar();
  await vi.advanceTimersByTimeAsync(0);
  fails = true;
  local.vista = 'people';
  preferences.cambio('vista');
  await expect(preferences.enviarYa()).resolves.toBe(false);
  fails = false;
  await vi.advanceTimersByTimeAsync(5000);
  expect(server.vista).toBe('people');

  let answer = () => {};
  enviar.mockImplementationOnce(async (values) => {
    await new Promise<void>((resolve) => {
      answer = resolve;
    });
    Object.assign(server, values);
  });
  local.vista = 'status';
  preferences.cambio('vista');
  await vi.advanceTimersByTimeAsync(1500);
  local.vista = 'grid';
  preferences.cambio('vista');
  await vi.advanceTimersByTimeAsync(1500);
  answer();
  await vi.advanceTimersByTimeAsync(0);
  expect(server.vista).toBe('grid');
  end();
});
