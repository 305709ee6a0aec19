import { expect, it } from 'vitest';
import { outliveThePage, sendLasting } from './lastRequests';

it('small changes outlive the page, as long as browsers take them', async () => {
  const answers: (() => void)[] = [];
  const send = ({ keepalive = false }: RequestInit) =>
    new Promise<boolean>((resolve) => answers.push(() => resolve(keepalive)));
  const change = (size: number, method = 'POST') =>
    sendLasting({ method, body: 'x'.repeat(size) }, send);

  const sent = [change(3000), change(3000), change(1000), change(10, 'GET')];
  for (const answer of answers.splice(0)) answer();
  expect(await Promise.all(sent)).toEqual([true, false, true, false]);

  const later = change(3000);
  for (const answer of answers) answer();
  expect(await later).toBe(true);
});

it('the last words of a page take the room that is left, also those of a second farewell', async () => {
  const answers: (() => void)[] = [];
  const send = ({ keepalive = false }: RequestInit) =>
    new Promise<boolean>((resolve) => answers.push(() => resolve(keepalive)));
  const sent: Promise<boolean>[] = [];
  const say = (size: number) =>
    sent.push(sendLasting({ method: 'PUT', body: 'x'.repeat(size) }, send));

  say(4000);
  outliveThePage(() => say(40_000));
  outliveThePage(() => say(40_000));
  outliveThePage(() => say(15_000));
  for (const answer of answers) answer();
  expect(await Promise.all(sent)).toEqual([true, true, false, true]);
});
