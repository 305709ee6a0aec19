// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import {
  registrarAperturaDiaria,
  registrarOrigenUnaVez,
  registrarPlataformaDiaria,
} from './registrations';

const caller = vi.hoisted(() => ({
  callServerFunction: vi.fn(),
  callPublicFunction: vi.fn(),
}));
vi.mock('../caller', () => caller);

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers({ now: new Date('2027-01-01T23:00:00Z'), toFake: ['Date'] });
  caller.callServerFunction.mockReset().mockResolvedValue({ success: true });
  caller.callPublicFunction.mockReset().mockResolvedValue({ success: true });
});

const calls = () => caller.callServerFunction.mock.calls.map(([name, , token]) => [name, token]);

test('a source is registered once per user, and again after a failure', async () => {
  caller.callServerFunction.mockRejectedValueOnce(new Error('offline'));
  for (let signIn = 0; signIn < 4; signIn++) await registrarOrigenUnaVez('t', 'ana');
  await registrarOrigenUnaVez('t2', 'beto');
  await registrarOrigenUnaVez(null, 'caro');
  expect(calls()).toEqual([
    ['registrar-origen', 't'],
    ['registrar-origen', 't'],
    ['registrar-origen', 't2'],
  ]);
});

test('an answer after the sign-out leaves no trace of the person', async () => {
  localStorage.setItem('authToken', 't');
  caller.callServerFunction.mockImplementation(async () => {
    localStorage.clear();
    return { success: true };
  });
  await registrarPlataformaDiaria('t', 'ana');
  expect(localStorage).toHaveLength(0);
});

test('a platform is registered once a UTC day per user', async () => {
  await registrarPlataformaDiaria('t', 'ana');
  await registrarPlataformaDiaria('t', 'ana');
  vi.setSystemTime(new Date('2027-01-02T00:00:01Z'));
  await registrarPlataformaDiaria('t', 'ana');
  expect(calls()).toHaveLength(2);
  expect(caller.callServerFunction.mock.calls[0]?.[1]).toMatchObject({
    plataforma: 'web_escritorio',
  });
});

test('only an installed app counts its openings, under one lasting id', async () => {
  await registrarAperturaDiaria();
  expect(caller.callPublicFunction).not.toHaveBeenCalled();

  window.quorvanelleDesktop = { isDesktop: true };
  await registrarAperturaDiaria();
  await registrarAperturaDiaria();
  vi.setSystemTime(new Date('2027-01-02T08:00:00Z'));
  await registrarAperturaDiaria();
  delete window.quorvanelleDesktop;

  const ids = caller.callPublicFunction.mock.calls.map(([, , body]) => body.install_id);
  expect(ids).toHaveLength(2);
  expect(ids[0]).toMatch(/^[0-9a-f-]{36}$/);
  expect(ids[1]).toBe(ids[0]);
});
