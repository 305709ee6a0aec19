import type { Page } from 'playwright-core';
import type { Profile, Stage } from './harness';

export const PASSWORD = 'Una-clave-larga-1';

/** An account as its person leaves it after signing up and opening the mailed link. */
export async function confirmedAccount(
  { url, mailTo }: Stage,
  email: string,
  { terms = false } = {},
): Promise<void> {
  const call = async (name: string, body: object) => {
    const response = await fetch(`${url}/functions/v1/${name}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${name}: ${await response.text()}`);
  };
  const accepted = terms ? { terminos_version: 'current' } : {};
  await call('auth-signup', { email, password: PASSWORD, name: 'Ana Paz', ...accepted });
  const { link } = await mailTo(email);
  const token = new URL(link).searchParams.get('token');
  await call('auth-signup-callback', { email, confirmation_token: token });
}

/** Signs in on a device, as people do, perhaps because a link asked for it. */
export async function signIn(device: Profile, email: string, link = '/login'): Promise<Page> {
  const page = await device.open(link);
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Contraseña', { exact: true }).fill(PASSWORD);
  await page.getByRole('button', { name: 'Iniciar sesión' }).click();
  await page.waitForURL('**/workspace**');
  return page;
}
