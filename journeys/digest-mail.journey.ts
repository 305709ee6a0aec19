import { expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();

it('whoever is written down for digests by somebody else says yes themselves', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const workspace_id = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  const settings = { momentum_email_enabled: true, momentum_extra_email: 'equipo@example.org' };
  await call(page, 'update-workspace', { workspace_id, settings }, 'PUT');

  const reader = await theStage.profile({ locale: 'en-US' });
  const { link } = await theStage.mailTo('equipo@example.org');
  const asked = await reader.open(link.slice(theStage.url.length));
  await asked.getByRole('heading', { name: 'Do you want to get these digests?' }).waitFor();
  await asked.getByText('equipo@example.org').waitFor();
  await asked.getByRole('button', { name: 'Get them' }).click();
  await asked.getByRole('heading', { name: "Done: you'll get them." }).waitFor();
  await asked.goto(`${theStage.url}/baja?t=cut`);
  await asked.getByRole('heading', { name: 'The link is incomplete.' }).waitFor();
  expect(reader.errors.filter((text) => !text.includes('400'))).toEqual([]);
});
