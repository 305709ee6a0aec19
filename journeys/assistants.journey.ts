import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import {
  Client,
  type OAuthClientProvider,
  type OAuthDiscoveryState,
  type StoredOAuthClientInformation,
  type StoredOAuthTokens,
  StreamableHTTPClientTransport,
} from '@modelcontextprotocol/client';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';
const today = new Date().toISOString().slice(0, 10);
const text = (page: Page) => page.locator(`article[data-date="${today}"] .bn-editor`);

/** A program that listens on its own machine for the person's answer, as command line tools do. */
async function program(open: (address: string) => Promise<void>): Promise<Client> {
  const kept: {
    client?: StoredOAuthClientInformation;
    tokens?: StoredOAuthTokens;
    discovery?: OAuthDiscoveryState;
    verifier: string;
  } = { verifier: '' };
  let answer = (_: URLSearchParams) => {};
  const answered = new Promise<URLSearchParams>((resolve) => {
    answer = resolve;
  });
  const http = createServer((request, response) => {
    if (request.url?.startsWith('/callback')) answer(new URL(request.url, 'http://x').searchParams);
    response.end('Listo');
  }).listen(0, '127.0.0.1');
  await new Promise((resolve) => http.once('listening', resolve));
  const redirectUrl = `http://127.0.0.1:${(http.address() as AddressInfo).port}/callback`;
  const authProvider: OAuthClientProvider = {
    redirectUrl,
    clientMetadata: { client_name: 'Claude Code', redirect_uris: [redirectUrl] },
    clientInformation: () => kept.client,
    saveClientInformation: (client) => {
      kept.client = client;
    },
    tokens: () => kept.tokens,
    saveTokens: (tokens) => {
      kept.tokens = tokens;
    },
    codeVerifier: () => kept.verifier,
    saveCodeVerifier: (verifier) => {
      kept.verifier = verifier;
    },
    discoveryState: () => kept.discovery,
    saveDiscoveryState: (state) => {
      kept.discovery = state;
    },
    redirectToAuthorization: (address) => open(address.href),
  };
  const line = () =>
    new StreamableHTTPClientTransport(new URL(`${theStage.url}/functions/v1/mcp`), {
      authProvider,
    });
  const first = line();
  await expect(new Client({ name: 'x', version: '1' }).connect(first)).rejects.toThrow();
  await first.finishAuth(await answered);
  http.close();
  const client = new Client({ name: 'x', version: '1' });
  await client.connect(line());
  return client;
}

async function settingsOn(page: Page) {
  await shows(page, 'Norte');
  await page.evaluate(() =>
    dispatchEvent(new CustomEvent('qv:open-user-settings', { detail: { tab: 'mcp' } })),
  );
  return page.getByRole('dialog', { name: 'Configuración de cuenta' });
}

it('a program is let in, adds to what people read and write, and is shown out', async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const workspace_id = await makeWorkspace(theStage, EMAIL, 'Norte');
  const ana = await theStage.profile();
  const home = await signIn(ana, EMAIL);
  const client = await program(async (address) => {
    const consent = await ana.newPage();
    await consent.goto(address);
    await consent.getByRole('button', { name: 'Autorizar' }).click();
    await consent.getByText('Listo').waitFor();
    await consent.close();
  });
  const use = (name: string, fields: Record<string, unknown>) =>
    client.callTool({ name, arguments: fields });

  const page = await ana.open(`/workspace?tab=dailynotes&ws=${workspace_id}`);
  const lines = async () => (await text(page).innerText()).split(/\n+/).filter(Boolean);
  await text(page).click();
  await page.keyboard.type('Uno');
  await page.keyboard.press('Enter');
  await page.getByText('Guardado').waitFor();
  for (const n of [1, 2, 3]) {
    await page.keyboard.type(`antes ${n}`, { delay: 30 });
    await use('add_to_day', { workspace_id, markdown: `- [ ] llamar a Beta ${n}` });
    await page.keyboard.type(' después', { delay: 30 });
    await page.keyboard.press('Enter');
  }
  // Where they end up depends on what the page had saved by then.
  const own = ['Uno', 'antes 1 después', 'antes 2 después', 'antes 3 después'];
  const added = [1, 2, 3].map((n) => `llamar a Beta ${n}`);
  const isWhole = async () => {
    for (const line of added) await text(page).getByText(line).waitFor();
    expect((await lines()).filter((line) => own.includes(line))).toEqual(own);
  };
  await isWhole();
  await page.reload();
  await isWhole();

  const summary = '## Acuerdos\n\n- Se pinta el lunes';
  const fields = { workspace_id, name: 'Obra', transcription: 'Yo: el lunes.', summary };
  const { id: recap_id } = await call(home, 'create-meeting', fields);
  await use('add_to_recap', { recap_id, markdown: 'Falta la pintura' });
  await page.goto(`${theStage.url}/workspace?ws=${workspace_id}&recap=${recap_id}`);
  const shown = page.getByRole('textbox', { name: 'Resumen' });
  await expect
    .poll(() => shown.innerText())
    .toMatch(/Acuerdos\s+Se pinta el lunes\s+Falta la pintura/);

  const settings = await settingsOn(home);
  await settings.getByText('Conectado · desde el').waitFor();
  await settings.getByRole('button', { name: 'Desconectar' }).click();
  await settings.getByText('Todavía no conectaste nada.').waitFor();
  await expect(use('read_day', { workspace_id, date: today })).rejects.toThrow();
});

it('a token is made for a tool, shown once, and replaced by another', async () => {
  const page = await signIn(await theStage.profile(), EMAIL);
  const settings = await settingsOn(page);
  const block = settings.locator('pre');
  await settings.getByRole('button', { name: 'Cursor' }).click();
  expect(await block.innerText()).toContain('Bearer qvp_tu_token');
  await settings.getByRole('button', { name: 'Generar token para Cursor' }).click();
  await settings.getByText('✓ Token creado').waitFor();
  const tokenIn = async () => /Bearer (qvp_[\w-]+)/.exec(await block.innerText())?.[1] ?? '';
  const first = await tokenIn();
  const isRefused = (token: string) =>
    fetch(`${theStage.url}/functions/v1/mcp`, {
      method: 'POST',
      headers: { authorization: `Bearer ${token}` },
    }).then(({ status }) => status === 401);
  expect(await isRefused(first)).toBe(false);

  await settings.getByRole('button', { name: /^Regenerar/ }).click();
  await page
    .getByRole('dialog', { name: '¿Regenerar el token?' })
    .getByRole('button', { name: 'Regenerar token' })
    .click();
  // Between the two there is none.
  await expect.poll(async () => [first, 'qvp_tu_token'].includes(await tokenIn())).toBe(false);
  expect([await isRefused(first), await isRefused(await tokenIn())]).toEqual([true, false]);
  await settings.getByRole('button', { name: 'Revocar' }).click();
  await page
    .getByRole('dialog', { name: '¿Revocar el token?' })
    .getByText('Revocar', { exact: true })
    .last()
    .click();
  await settings.getByText('Todavía no conectaste nada.').waitFor();
  expect(await tokenIn()).toBe('qvp_tu_token');
});
