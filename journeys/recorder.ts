import type { Locator, Page } from 'playwright-core';
import { vi } from 'vitest';
import type { FakeModel } from '../server/testing/fakeModel';
import type { Stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

// People speak as slowly as ever, and a busy machine turns it into words more slowly still.
vi.setConfig({ testTimeout: 240_000 });
const LONGEST_WAIT_MS = 90_000;

/** Somebody new, in a workspace of their own. */
export async function signedIn(story: Stage, email: string): Promise<Page> {
  await confirmedAccount(story, email, { terms: true });
  await makeWorkspace(story, email, 'Equipo');
  const page = await signIn(await story.profile(), email);
  page.setDefaultTimeout(LONGEST_WAIT_MS);
  await shows(page, 'Equipo');
  return page;
}

/** Records with the browser's microphone. Answers the recorder. */
export async function startRecording(page: Page): Promise<Locator> {
  await page.getByRole('button', { name: 'Grabar' }).first().click();
  const recorder = page.getByRole('dialog', { name: 'Nueva Reunión' });
  await recorder.getByRole('button', { name: 'Grabar', exact: true }).click();
  return recorder;
}

const part = (number: number) => `Ana tiene que mandar la parte número ${number} el viernes.`;

export const partsUpTo = (last: number) => Array.from({ length: last }, (_, at) => part(at + 1));

/** Each window of a recording says its own number, however often it is sent: a lost one leaves a gap. */
export function countWindows(model: FakeModel): void {
  const numbers = new Map<string, number>();
  model.says(({ sound }) => {
    const number = numbers.get(sound) ?? numbers.size + 1;
    numbers.set(sound, number);
    return part(number);
  });
}
