import { randomUUID } from 'node:crypto';
import { mkdir, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { refuse } from '../refusal';
import type { Settings } from '../settings';

export interface Mail {
  to: string;
  subject: string;
  text: string;
  html?: string;
  headers?: Record<string, string>;
}

export interface Mailer {
  send(mail: Mail): Promise<void>;
}

/** Whoever waits for a letter to leave also waits for a mail server that doesn't answer. */
const PATIENCE = { connectionTimeout: 10_000, greetingTimeout: 10_000, socketTimeout: 60_000 };

/**
 * Sends through the mail server that is set; without one every message becomes a file in the outbox folder.
 * What it takes is loaded with the first letter, which no start has to wait for.
 */
export function createMailer({ mailUrl, mailFrom, dataDir }: Settings): Mailer {
  const outbox = join(dataDir, 'outbox');
  return {
    async send(mail) {
      const { createTransport } = await import('nodemailer');
      if (mailUrl) {
        const tls = { rejectUnauthorized: !isHere(mailUrl) };
        const transport = createTransport({ url: mailUrl, tls, ...PATIENCE });
        await transport.sendMail({ from: mailFrom, ...mail });
        return;
      }
      const { text, html, ...head } = mail;
      const alternatives = [asWritten('plain', text), ...(html ? [asWritten('html', html)] : [])];
      const composer = createTransport({ streamTransport: true, buffer: true });
      const { message } = await composer.sendMail({ from: mailFrom, ...head, alternatives });
      await mkdir(outbox, { recursive: true, mode: 0o700 });
      const name = `${new Date().toISOString().replaceAll(':', '-')}-${randomUUID().slice(0, 8)}.eml`;
      // Written aside first, so that whoever watches the folder never reads half a message.
      const draft = join(outbox, `.${name}`);
      await writeFile(draft, message as Buffer, { mode: 0o600 });
      await rename(draft, join(outbox, name));
    },
  };
}

/**
 * Mail servers come with a certificate that nobody else vouches for. On the way to this very machine there is no
 * stranger whom a better one would keep out.
 */
const isHere = (address: string) =>
  ['127.0.0.1', '[::1]', 'localhost'].includes(new URL(address).hostname);

/** A letter that somebody waits for. One that can't leave is told as such. */
export async function sendNow({ mailer }: { mailer: Mailer }, mail: Mail): Promise<void> {
  try {
    await mailer.send(mail);
  } catch (error) {
    console.error('[mail]', error);
    refuse(503, 'No pudimos mandarte el mail. Probá de nuevo en unos minutos.');
  }
}

/** Whoever opens the file in a text editor finds its links whole, which the encodings of mail would break. */
const asWritten = (kind: 'plain' | 'html', text: string) => ({
  raw: `Content-Type: text/${kind}; charset=utf-8\r\nContent-Transfer-Encoding: 8bit\r\n\r\n${text}`,
});
