import { Secret, TOTP } from 'otpauth';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { stage } from './harness';
import { confirmedAccount, PASSWORD, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();
const { profile, mailTo } = theStage;

async function enter(page: Page, email: string, password = PASSWORD): Promise<void> {
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Contraseña', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
}

async function askForLink(page: Page, email: string): Promise<string> {
  await page.getByRole('button', { name: 'Magic Link' }).click();
  await page.getByLabel('Email').fill(email);
  await page.keyboard.press('Enter');
  await page.getByText('Tocá el link del mail y entrás al instante, sin contraseña.').waitFor();
  return (await mailTo(email)).link;
}

it('a wrong password is said and can be corrected in place', async () => {
  await confirmedAccount(theStage, 'ana@example.com');
  const page = await (await profile()).open('/devices?from=mail');
  await enter(page, 'ana@example.com', 'otra-clave');
  await page.getByText('El email o la contraseña no coinciden.').waitFor();
  await page.keyboard.press('Control+A');
  await page.keyboard.type(PASSWORD);
  await page.keyboard.press('Enter');
  await page.waitForURL('**/devices?from=mail');
});

it.each(['//other.example', '/\t/other.example', 'javascript:alert(1)'])(
  'a link that wants to lead to %j after signing in leads to the workspace',
  async (target) => {
    const page = await (await profile()).open(`/login?redirect_to=${encodeURIComponent(target)}`);
    await enter(page, 'ana@example.com');
    await page.waitForURL(`${theStage.url}/workspace`);
  },
);

it('a mailed link signs in at a press, once, and takes the tab that asked for it along', async () => {
  const ana = await profile();
  const asking = await ana.open('/login');
  const link = await askForLink(asking, 'ana@example.com');

  const page = await ana.newPage();
  await page.goto(link);
  await page.getByRole('button', { name: 'Entrar a Quorvanelle' }).click();
  await page.waitForURL('**/workspace');
  await asking.waitForURL('**/workspace');

  const late = await (await profile()).newPage();
  await late.goto(link);
  await late.getByRole('button', { name: 'Entrar a Quorvanelle' }).click();
  await late.getByText('Este link ya se usó o venció.').waitFor();
  await late.waitForURL('**/login');
});

it('with a second factor, password and mailed link both end at the code', async () => {
  await confirmedAccount(theStage, 'dos@example.com', { terms: true });
  await makeWorkspace(theStage, 'dos@example.com', 'Norte');
  const { totp, recoveryCodes } = await turnOnSecondFactor(
    await signIn(await profile(), 'dos@example.com'),
  );
  const codeField = (page: Page) => page.getByLabel('Código de verificación');

  const page = await (await profile()).open('/login');
  await enter(page, 'dos@example.com');
  await codeField(page).fill('000000');
  await page.getByText('Código incorrecto').waitFor();
  expect(await codeField(page).inputValue()).toBe('');
  await codeField(page).pressSequentially('111111');
  await page.getByRole('button', { name: 'Verificar' }).click();
  await page.locator('input:focus:placeholder-shown').waitFor();
  // The code of the next half minute: this one's was used to turn the factor on.
  await codeField(page).fill(totp.generate({ timestamp: Date.now() + 30_000 }));
  await page.waitForURL('**/workspace');

  const other = await (await profile()).open('/login');
  await other.goto(await askForLink(other, 'dos@example.com'));
  await other.getByRole('button', { name: 'Entrar a Quorvanelle' }).click();
  await codeField(other).pressSequentially(String(recoveryCodes[0]).toLowerCase());
  await other.keyboard.press('Enter');
  await other.waitForURL('**/workspace');

  await openSecurity(other);
  await other.getByRole('button', { name: 'Desactivar' }).click();
  await other.getByLabel('Contraseña', { exact: true }).fill(PASSWORD);
  await other.keyboard.press('Enter');
  await other.getByRole('button', { name: 'Activar' }).waitFor();
});

async function openSecurity(page: Page) {
  await page.getByRole('button', { name: 'Ana', exact: true }).click();
  await page.getByRole('button', { name: 'Configuración de cuenta' }).click();
  await page.getByRole('button', { name: 'Seguridad' }).click();
}

/** With the authenticator at hand. */
async function turnOnSecondFactor(page: Page) {
  await openSecurity(page);
  await page.getByRole('button', { name: 'Activar' }).click();
  await page.getByText('¿No podés escanear?').click();
  const secret = await page.getByRole('dialog').locator('code').innerText();
  const totp = new TOTP({ secret: Secret.fromBase32(secret) });
  await page.getByLabel('Código de verificación').fill(totp.generate());
  await page.getByText('ACTIVA').waitFor();
  const recoveryCodes = await page.getByRole('dialog').getByRole('listitem').allInnerTexts();
  await page.getByRole('button', { name: 'Ya los guardé' }).click();
  return { totp, recoveryCodes };
}

it('offers only what there is: no application to download, no account at Google', async () => {
  const iPhone =
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) Version/17.4 Mobile/15E148';
  const page = await (await profile({ userAgent: iPhone })).open('/login');
  const google = page.getByRole('button', { name: /Google/ });
  await page.getByText('Creá una').waitFor();
  expect(await google.count()).toBe(0);
  await page.getByText('Creá una').click();
  await page.getByRole('button', { name: 'Crear cuenta' }).waitFor();
  expect(await google.count()).toBe(0);
});
