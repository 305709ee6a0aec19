import { afterAll, expect, it } from 'vitest';
import { startTestIssuer } from '../server/testing/issuer';
import { stage } from './harness';

const issuer = await startTestIssuer();
afterAll(() => issuer.stop());
const { profile } = stage({
  googleIssuer: issuer.url,
  googleClientId: issuer.clientId,
  googleClientSecret: issuer.clientSecret,
});

/** A browser in which the person is signed in at Google. */
async function browserOf(email: string) {
  const person = await profile();
  await person.route('**/auth/v1/authorize?*', async (route) => {
    const toGoogle = await route.fetch({ maxRedirects: 0 });
    const claims = { sub: email, email, email_verified: true };
    const location = issuer.signIn(toGoogle.headers().location ?? '', claims);
    return route.fulfill({ status: 302, headers: { location } });
  });
  return person;
}

it('a sign-up with Google takes the terms along and asks for nothing else', async () => {
  const ana = await browserOf('ana@example.com');
  const page = await ana.open('/signup?redirect_to=%2Fworkspace%3Ftab%3Ddocs');
  await page.getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Continuar con Google' }).click();
  await page.waitForURL('**/workspace?tab=docs');
  await page.getByRole('dialog', { name: 'Bienvenida' }).waitFor();
  await page.reload();
  await page.getByRole('dialog', { name: 'Bienvenida' }).waitFor();
  expect(await page.getByRole('dialog', { name: 'Antes de seguir' }).count()).toBe(0);
});

it('who comes in by Google without an account accepts the terms once, before anything else', async () => {
  const eva = await browserOf('eva@example.com');
  const page = await eva.open('/login');
  await page.getByRole('button', { name: 'Google' }).click();
  const gate = page.getByRole('dialog', { name: 'Antes de seguir' });
  await gate.waitFor();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await gate.getByRole('button', { name: 'Continuar' }).click();
  await gate.getByText('Tenés que aceptar los Términos').waitFor();
  await gate.getByRole('checkbox').check();
  await gate.getByRole('button', { name: 'Continuar' }).click();
  await gate.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Saltar intro' }).click();
  await page.reload();
  await page.getByRole('button', { name: 'Saltar intro' }).waitFor();
  expect(await gate.count()).toBe(0);
});
