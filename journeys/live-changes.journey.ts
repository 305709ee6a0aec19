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

const ofFeed = ({ topic }: Frame) => topic.startsWith('realtime:ws-cambios-');

/**
 * What a page says and hears of its workspace's changes, and how often it reads its clips for them. Something
 * changes each time when it has read them and can't hear it yet.
 */
async function listen(page: Page, change: () => void) {
  const seen = { joins: 0, announcements: 0, readings: 0 };
  const isRead = () => page.getByText('Todavía no recortaste ninguna página').waitFor();
  await page.routeWebSocket(/realtime/, (toPage) => {
    const toServer = toPage.connectToServer();
    toPage.onMessage(async (text) => {
      const frame: Frame = JSON.parse(String(text));
      if (frame.event === 'phx_join' && ofFeed(frame)) {
        await isRead();
        change();
      }
      toServer.send(text);
    });
  });
  page.on('websocket', (socket) => {
    const asked = new Set<string>();
    const read = (text: string | Buffer, on: (frame: Frame) => void) => {
      const frame: Frame = JSON.parse(String(text));
      if (ofFeed(frame)) on(frame);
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
  await isRead();
  return seen;
}

it('a member hears of every change once: at once, with a new token, and after a restart', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const norte = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const device = await theStage.profile();
  const ana = await signIn(device, 'ana@example.com');
  let changed = 0;
  const change = () => {
    changed += 1;
    announceChange(theStage.server.services, norte, 'web_clips', 'INSERT', [changed]);
  };
  const seen = await listen(ana, change);
  await shows(ana, 'Norte');
  const isHeard = async () => {
    const { readings, announcements } = seen;
    change();
    await expect.poll(() => seen.readings).toBe(readings + 1);
    expect(seen.announcements).toBe(announcements + 1);
  };
  const joinsAgain = (before: number) => expect.poll(() => seen.joins).toBeGreaterThan(before);
  await joinsAgain(0);
  await expect.poll(() => seen.readings).toBe(2);
  await isHeard();
  const [beforeRenewal, readByThen] = [seen.joins, seen.readings];
  await renewSession(theStage, device);
  await joinsAgain(beforeRenewal);
  await expect.poll(() => seen.readings).toBe(readByThen + 1);
  await isHeard();

  const [beforeRestart, readBefore] = [seen.joins, seen.readings];
  await theStage.restart();
  await joinsAgain(beforeRestart);
  // Whatever changed while it heard nothing.
  await expect.poll(() => seen.readings).toBeGreaterThan(readBefore);
  await isHeard();
});
