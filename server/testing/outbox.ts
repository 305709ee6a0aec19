import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { TestServer } from './server';

/** The letters to one address, oldest first, as their readable text. */
export async function lettersTo(server: TestServer, email: string): Promise<string[]> {
  const outbox = join(server.services.settings.dataDir, 'outbox');
  const names = (await readdir(outbox).catch(() => [])).filter((name) => !name.startsWith('.'));
  const messages = await Promise.all(
    names.sort().map((name) => readFile(join(outbox, name), 'utf8')),
  );
  return messages.filter((message) => message.includes(`To: ${email}`)).map(plainText);
}

/** The link of the newest letter to an address. */
export async function mailedLink(server: TestServer, email: string): Promise<URL> {
  const link = /https?:\/\/\S+/.exec((await lettersTo(server, email)).at(-1) ?? '')?.[0];
  if (!link) throw new Error(`No link was mailed to ${email}`);
  return new URL(link);
}

const plainText = (message: string) =>
  /Content-Type: text\/plain[\s\S]*?\r?\n\r?\n([\s\S]*?)(?:\r?\n--|$)/.exec(message)?.[1] ?? '';
