// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { enSuTurno } from './turns';

it('saves the changes of one task in their order, also after one that failed, and waits for no other task', async () => {
  const arrived: string[] = [];
  let fail = () => {};
  const slow = new Promise<void>((_, reject) => {
    fail = () => reject(new Error('No'));
  });
  const first = enSuTurno(7, () => slow).catch(() => arrived.push('primero'));
  const second = enSuTurno('7', async () => arrived.push('segundo'));
  await enSuTurno(8, async () => arrived.push('otra'));
  fail();
  await Promise.all([first, second]);
  expect(arrived).toEqual(['otra', 'primero', 'segundo']);
});

it('sends what waits for its turn when the page goes away', async () => {
  const arrived: string[] = [];
  void enSuTurno(7, () => new Promise(() => {}));
  void enSuTurno(7, async () => arrived.push('segundo'));
  window.dispatchEvent(new Event('pagehide'));
  await vi.waitFor(() => expect(arrived).toEqual(['segundo']));
});
