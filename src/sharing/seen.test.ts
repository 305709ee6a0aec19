// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest';
import { onWindowEvent } from '../backend/windowEvents';
import { marcarCompartidosVistos, nuevosDesde, vistoCompartidos } from './seen';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('the first look is remembered, and each later one is told', () => {
  vi.useFakeTimers({ now: Date.parse('2027-01-01T10:00:00Z') });
  const first = vistoCompartidos();
  expect(first).toBe('2027-01-01T10:00:00.000Z');
  vi.advanceTimersByTime(60_000);
  expect(vistoCompartidos()).toBe(first);

  const heard = vi.fn(() => vistoCompartidos());
  const stop = onWindowEvent('qv:compartidos-visto', heard);
  marcarCompartidosVistos();
  stop();
  expect(heard).toHaveReturnedWith('2027-01-01T10:01:00.000Z');
});

test('nobody knows when where nothing can be stored', () => {
  localStorage.clear();
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  expect(vistoCompartidos()).toBeNull();
});

test('new is what was shared after the last look', () => {
  const items = [
    { clave: 'doc:1', shared_at: '2027-01-01T10:00:00Z' },
    { clave: 'doc:2', shared_at: '2027-01-01T07:00:01-03:00' },
    { clave: 'recap:3', shared_at: 'ayer' },
    { clave: 'recap:4' },
  ];
  expect([...nuevosDesde(items, '2027-01-01T10:00:00.000Z')]).toEqual(['doc:2']);
  for (const seen of [null, 'ayer']) expect(nuevosDesde(items, seen).size).toBe(0);
  expect(nuevosDesde(null, '2027-01-01T10:00:00.000Z').size).toBe(0);
});
