import type { BrowserContext } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { expireSession } from './expiry';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows, switchWorkspace } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  for (const name of ['Norte', 'Casa']) await makeWorkspace(theStage, EMAIL, name);
});

/** The last answer to each function that the pages of a profile called, and how many refreshes it took. */
function watchCalls(profile: BrowserContext) {
  const seen = { refreshes: 0, answers: new Map<string, number>() };
  profile.on('response', (response) => {
    const name = /\/functions\/v1\/([\w-]+)/.exec(response.url())?.[1];
    if (name === 'auth-refresh') seen.refreshes += 1;
    else if (name) seen.answers.set(name, response.status());
  });
  return seen;
}

it('a session that ran out is renewed once, however many calls and tabs meet that', async () => {
  const ana = await theStage.profile();
  const tabs = [await signIn(ana, EMAIL), await ana.open('/workspace')];
  for (const tab of tabs) await shows(tab, 'Norte');

  // Open tabs take the token at once, and may find that it has run out before anybody does something.
  const inPlace = watchCalls(ana);
  await expireSession(theStage, ana);
  await Promise.all(tabs.map((tab) => switchWorkspace(tab, 'Norte', 'Casa')));
  for (const tab of tabs) await shows(tab, 'Casa');
  expect(inPlace.answers.size).toBeGreaterThan(8);
  await expect.poll(() => [...inPlace.answers].filter(([, status]) => status !== 200)).toEqual([]);
  expect(inPlace.refreshes).toBe(1);

  // It runs out while nobody has the workspace open.
  await Promise.all(tabs.map((tab) => tab.goto(`${theStage.url}/version.json`)));
  await expireSession(theStage, ana);
  const anew = watchCalls(ana);
  await Promise.all(tabs.map((tab) => tab.goto(`${theStage.url}/workspace`)));
  for (const tab of tabs) await shows(tab, 'Casa');
  expect(anew.refreshes).toBe(1);
});

it('a server that is away while the session runs out signs nobody out', async () => {
  const ana = await theStage.profile();
  const page = await signIn(ana, EMAIL);
  await shows(page, 'Norte');
  await ana.route('**/functions/v1/**', (route) => route.abort('connectionrefused'));
  await expireSession(theStage, ana);
  await switchWorkspace(page, 'Norte', 'Casa');
  await shows(page, 'Casa');

  await theStage.restart();
  await ana.unroute('**/functions/v1/**');
  const { answers } = watchCalls(ana);
  await switchWorkspace(page, 'Casa', 'Norte');
  await shows(page, 'Norte');
  expect(answers.get('get-tasks')).toBe(200);
});
