import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { stage } from './harness';
import { bandModel } from './voiceModel';
import { shows } from './workspaceScreen';

const { profile, mailTo, restart } = stage({ googleClientId: 'quorvanelle' });

async function signUp(page: Page, email: string): Promise<void> {
  await page.getByLabel('Tu nombre').fill('Ana Pérez');
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Contraseña', { exact: true }).fill('Secreta123');
  await page.getByLabel('Repetí la contraseña').fill('Secreta123');
  await page.getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Crear cuenta' }).click();
  await page.waitForURL('**/confirm-email');
}

const confirmButton = (page: Page) => page.getByRole('button', { name: 'Confirmar y entrar' });
const wizard = (page: Page) => page.getByRole('dialog', { name: 'Bienvenida' });

it('signs up, confirms by the mailed link, names a first workspace and finds it again', async () => {
  const ana = await profile();
  await ana.route('**/models/huella/**', (route) => route.fulfill({ body: bandModel() }));
  const page = await ana.open('/signup');
  await signUp(page, 'ana@example.com');
  await page.goto((await mailTo('ana@example.com')).link);
  await confirmButton(page).click();

  await wizard(page).waitFor();
  await page.getByRole('button', { name: 'Saltar intro' }).click();
  await page.keyboard.press('Enter');
  await page.getByText('El nombre es requerido').waitFor();
  await page.keyboard.type('Casa de Ana');
  await page.keyboard.press('Enter');
  await page.getByLabel('Proyecto 1').fill('Jardín');
  await page.getByLabel('Proyecto 2').fill(' jardin');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Atrás' }).click();
  expect(await page.getByRole('img', { name: 'Creado' }).count()).toBe(2);
  await page.getByRole('button', { name: 'Siguiente' }).click();
  await page.getByRole('heading', { name: 'Mi voz' }).waitFor();
  await page.getByRole('button', { name: 'Siguiente' }).click();
  await page.getByRole('button', { name: 'Finalizar' }).click();
  await page.getByRole('button', { name: 'Empezar' }).click();

  await shows(page, 'Casa de Ana');
  await page.reload();
  await shows(page, 'Casa de Ana');
  expect(ana.errors).toEqual([]);
  await restart();
  await page.reload();
  await shows(page, 'Casa de Ana');
  expect(await page.getByRole('dialog').count()).toBe(0);
});

it('when the link opens in another tab, that one goes on and the first says so', async () => {
  const ana = await profile();
  const first = await ana.open('/signup');
  await signUp(first, 'tabs@example.com');

  const second = await ana.newPage();
  await second.goto((await mailTo('tabs@example.com')).link);
  await confirmButton(second).click();
  await first.getByText('Seguiste en la otra pestaña. Ya podés cerrar ésta.').waitFor();
  await wizard(second).waitFor();
  expect(new URL(first.url()).pathname).toBe('/confirm-email');
});

it('when the link opens on another device, the first one signs in by itself', async () => {
  const computer = await profile();
  const page = await computer.open('/signup?redirect_to=%2Fworkspace%3Ftab%3Dtasks');
  await signUp(page, 'phone@example.com');
  const stored = await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }));
  expect(stored).not.toContain('Secreta123');

  const phone = await (await profile()).newPage();
  await phone.goto((await mailTo('phone@example.com')).link);
  await confirmButton(phone).click();
  await page.waitForURL('**/workspace?tab=tasks', { timeout: 15_000 });
  await wizard(page).waitFor();
});

it('a link that was used leads to the password, and a new mail can be asked for', async () => {
  const ana = await profile();
  await signUp(await ana.open('/signup'), 'twice@example.com');
  const { link } = await mailTo('twice@example.com');
  const elsewhere = await (await profile()).newPage();
  await elsewhere.goto(link);
  await confirmButton(elsewhere).click();
  await wizard(elsewhere).waitFor();

  const late = await (await profile()).newPage();
  await late.goto(link);
  await confirmButton(late).click();
  await late.getByText('Este link ya se usó o venció.').waitFor();
  await late.getByRole('button', { name: 'Reenviar el mail' }).click();
  await late.getByText('Confirmation email sent!').waitFor();
  await late.getByRole('button', { name: 'Entrar con mi contraseña' }).click();
  await late.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
});

it('says beside each field what is missing, and moves the person to the first of them', async () => {
  const ana = await profile();
  const page = await ana.open('/signup');
  await page.getByLabel('Tu nombre').fill('Ana');
  await page.getByLabel('Contraseña', { exact: true }).fill('todominusculas1');
  await page.getByRole('button', { name: 'Crear cuenta' }).click();
  for (const text of [
    'Escribí tu email',
    'La contraseña tiene que tener mayúsculas',
    'Repetí la contraseña',
    'Tenés que aceptar los Términos y la Política de privacidad para crear la cuenta.',
  ]) {
    await page.getByRole('alert').filter({ hasText: text }).waitFor();
  }
  expect(await page.getByLabel('Email').evaluate((it) => it === document.activeElement)).toBe(true);

  await page.getByRole('button', { name: 'Continuar con Google' }).click();
  expect(new URL(page.url()).pathname).toBe('/signup');
});
