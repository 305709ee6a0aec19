import type { Locator, Page } from 'playwright-core';
import type { Stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

/** Somebody new, in a workspace of their own. */
export async function signedIn(story: Stage, email: string): Promise<Page> {
  await confirmedAccount(story, email, { terms: true });
  await makeWorkspace(story, email, 'Equipo');
  const page = await signIn(await story.profile(), email);
  await shows(page, 'Equipo');
  return page;
}

/** Records with the browser's microphone. Answers the recorder. */
export async function startRecording(page: Page): Promise<Locator> {
  await page.getByRole('button', { name: 'Grabar' }).first().click();
  await page.getByRole('button', { name: 'Grabar acá con el micrófono' }).click();
  const recorder = page.getByRole('dialog', { name: 'Nueva Reunión' });
  await recorder.getByRole('button', { name: 'Grabar', exact: true }).click();
  return recorder;
}
