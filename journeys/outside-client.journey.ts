import { expect, it } from 'vitest';
import { newToken } from '../server/auth/oneTime';
import { challengeOf } from '../server/auth/pkce';
import { stage } from './harness';
import { confirmedAccount, PASSWORD } from './people';

const theStage = stage();
const REDIRECT = 'https://chat.example/callback';

/** The address to which a chat assistant sends the person's browser. */
async function requestOfChat(): Promise<string> {
  const discovered = await fetch(`${theStage.url}/.well-known/oauth-authorization-server`);
  const { authorization_endpoint, registration_endpoint } = await discovered.json();
  const registration = await fetch(registration_endpoint, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ client_name: 'Asistente', redirect_uris: [REDIRECT] }),
  });
  const { client_id } = await registration.json();
  const query = new URLSearchParams({
    response_type: 'code',
    client_id,
    redirect_uri: REDIRECT,
    code_challenge: challengeOf(newToken()),
    code_challenge_method: 'S256',
    scope: 'notas tareas',
  });
  return `${authorization_endpoint}?${query}`;
}

it('a chat assistant is let in by a person who signs in on the way', async () => {
  await confirmedAccount(theStage, 'ana@example.com');
  const ana = await theStage.profile();
  await ana.route(`${REDIRECT}*`, (route) => route.fulfill({ body: 'Back in the chat' }));
  const page = await ana.newPage();
  await page.goto(await requestOfChat());

  await page.getByRole('heading', { name: 'Conectá Quorvanelle' }).waitFor();
  await page.getByRole('button', { name: 'Ya tengo cuenta con email' }).click();
  await page.getByLabel('Email').fill('ana@example.com');
  await page.getByLabel('Contraseña', { exact: true }).fill(PASSWORD);
  await page.keyboard.press('Enter');

  await page.getByRole('heading', { name: 'Asistente quiere conectarse' }).waitFor();
  await page.getByText('chat.example', { exact: true }).waitFor();
  await page.getByRole('button', { name: 'Autorizar' }).click();
  // The account was made without the terms.
  await page.getByText('Tenés que aceptar los Términos').waitFor();
  await page.getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Autorizar' }).click();
  await page.waitForURL(`${REDIRECT}?code=*`);

  await page.goto(await requestOfChat());
  await page.getByRole('button', { name: 'Cancelar' }).click();
  await page.waitForURL(`${REDIRECT}?error=access_denied*`);
  expect(ana.errors).toEqual([]);
});
