import { readFile, rm } from 'node:fs/promises';
import { Agent } from 'node:https';
import { join } from 'node:path';
import { z } from 'zod';
import { publicLookup } from '../publicNetwork';
import { writeWhole } from '../secrets';
import type { Settings } from '../settings';

/** What a browser's push service asks for: the address to post to, and the keys to encrypt with. */
export interface Subscription {
  endpoint: string;
  keys: { p256dh: string; auth: string };
}

/** What the worker of the page shows; a click leads to `url`. */
export interface PushMessage {
  title: string;
  body: string;
  url: string;
  tag: string;
}

export interface Push {
  /** The key under which browsers subscribe. */
  publicKey: string;
  /** 'gone' says that the subscription is good for nothing any more. */
  send(to: Subscription, message: PushMessage): Promise<'sent' | 'gone'>;
}

const keyPair = z.object({
  publicKey: z.string().regex(/^[\w-]{87}$/),
  privateKey: z.string().regex(/^[\w-]{43}$/),
});
type KeyPair = z.infer<typeof keyPair>;

const SECONDS_KEPT = 24 * 3600;
const PATIENCE = 5_000;

/** With the keys of the data folder, made when there are none. Browsers subscribe anew under others. */
export async function openPush({ dataDir, publicUrl, mailFrom }: Settings): Promise<Push> {
  const file = join(dataDir, 'push-keys.json');
  const { publicKey, privateKey } = (await readKeys(file)) ?? (await makeKeys(file));
  // Push services want to know whom to turn to.
  const sender = /[^\s<>]+@[^\s<>]+/.exec(mailFrom)?.[0] ?? 'no-reply@quorvanelle.invalid';
  const subject = publicUrl.startsWith('https:') ? publicUrl : `mailto:${sender}`;
  const agent = new Agent({ lookup: publicLookup });
  return {
    publicKey,
    async send(to, message) {
      const webPush = await import('web-push');
      try {
        await webPush.sendNotification(to, JSON.stringify(message), {
          vapidDetails: { subject, publicKey, privateKey },
          TTL: SECONDS_KEPT,
          urgency: 'high',
          timeout: PATIENCE,
          agent,
        });
        return 'sent';
      } catch (error) {
        const status = (error as { statusCode?: number }).statusCode;
        if (status === 404 || status === 410) return 'gone';
        throw error;
      }
    },
  };
}

async function readKeys(file: string): Promise<KeyPair | null> {
  try {
    return keyPair.parse(JSON.parse(await readFile(file, 'utf8')));
  } catch {
    return null;
  }
}

async function makeKeys(file: string): Promise<KeyPair> {
  const webPush = await import('web-push');
  const fresh = JSON.stringify(webPush.generateVAPIDKeys(), null, 2);
  await writeWhole(file, fresh);
  const kept = await readKeys(file);
  if (kept) return kept;
  // What was there is damaged.
  await rm(file, { force: true });
  await writeWhole(file, fresh);
  return keyPair.parse(JSON.parse(await readFile(file, 'utf8')));
}
