import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { announceChange } from '../server/frame';
import { renewSession } from './expiry';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();

interface Frame {
  topic: string;
  event: string;
  ref: string;
  payload: { status?: string; payload?: { tabla: string } };
}

/** What a page says and hears of its workspace's changes, and how often it reads its clips for them. */
async function listen(page: Page) {
  const seen = { joins: 0, announcements: 0, readings: 0 };
  page.on('websocket', (socket) => {
    const asked = new Set<string>();
    const read = (text: string | Buffer, on: (frame: Frame) => void) => {
      const frame: Frame = JSON.parse(String(text));
      if (frame.topic.startsWith('realtime:ws-cambios-')) on(frame);
    };
    socket.on('framesent', ({ payload }) =>
      read(payload, ({ event, ref }) => event === 'phx_join' && asked.add(ref)),
    );
    socket.on('framereceived', ({ payload }) =>
      read(payload, ({ event, ref, payload: { status, payload: change } }) => {
        if (event === 'phx_reply' && asked.has(ref) && status === 'ok') seen.joins += 1;
        if (change?.tabla === 'web_clips') seen.announcements += 1;
      }),
    );
  });
  page.on('request', (request) => {
    if (request.url().endsWith('/get-web-clips')) seen.readings += 1;
  });
  await page.goto(new URL('/workspace?tab=clips', page.url()).href);
  await page.getByText('Todavía no recortaste ninguna página').waitFor();
  return seen;
}

it('a member hears of every change once: at once, with a new token, and after a restart', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const norte = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const device = await theStage.profile();
  const ana = await signIn(device, 'ana@example.com');
  const seen = await listen(ana);
  await shows(ana, 'Norte');

  let announced = 0;
  const isHeard = async () => {
    const before = seen.readings;
    announced += 1;
    announceChange(theStage.server.services, norte, 'web_clips', 'INSERT', [announced]);
    await expect.poll(() => seen.readings).toBe(before + 1);
    expect(seen.announcements).toBe(announced);
  };
  const joinsAgain = (before: number) => expect.poll(() => seen.joins).toBeGreaterThan(before);
  await joinsAgain(0);
  await isHeard();
  const beforeRenewal = seen.joins;
  await renewSession(theStage, device);
  await joinsAgain(beforeRenewal);
  await isHeard();

  const [beforeRestart, readBefore] = [seen.joins, seen.readings];
  await theStage.restart();
  await joinsAgain(beforeRestart);
  // Whatever changed while it heard nothing.
  await expect.poll(() => seen.readings).toBeGreaterThan(readBefore);
  await isHeard();
});
