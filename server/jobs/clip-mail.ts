import type { ImapFlow } from 'imapflow';
import { keepMail } from '../clips/keepMail';
import { fetched, lightMail, type ReadMail } from '../clips/lightMail';
import type { Job } from '../jobRunner';
import { Refusal } from '../refusal';
import type { Services } from '../services';

/** A larger mail is read without what hangs on it. */
const LARGEST = 5 * 1024 * 1024;
/** Ends before the next round begins: no mail is read twice. */
const PATIENCE = 50_000;

/** Looks into the mailbox whose mail becomes clips. What was read there stays, marked as seen. */
export const clipMail: Job = {
  name: 'clip-mail',
  minutes: 1,
  async run(services, _round, stopping) {
    const { clipMail: mailbox } = services.settings;
    if (!mailbox) return;
    const imap = await import('imapflow');
    const client = new imap.ImapFlow({ ...mailbox.server, logger: false });
    const end = () => client.close();
    const signal = AbortSignal.any([stopping, AbortSignal.timeout(PATIENCE)]);
    signal.addEventListener('abort', end);
    // Otherwise a connection that breaks between two questions would end the server.
    client.on('error', (error) => console.error('[clip-mail]', error.message));
    try {
      await client.connect();
      await client.mailboxOpen('INBOX');
      const unseen = (await client.search({ seen: false }, { uid: true })) || [];
      for (const uid of unseen.slice(0, 100)) {
        if (signal.aborted) return;
        if (await isDone(services, client, String(uid))) {
          await client.messageFlagsAdd(String(uid), ['\\Seen'], { uid: true });
        }
      }
    } finally {
      signal.removeEventListener('abort', end);
      client.close();
    }
  },
};

/** One that fails is tried again in the next round, and holds up no other. */
async function isDone(services: Services, client: ImapFlow, uid: string): Promise<boolean> {
  const { size = 0 } = await fetched(client, uid, { size: true });
  try {
    const mail: ReadMail =
      size > LARGEST
        ? await lightMail(client, uid, LARGEST)
        : await fetched(client, uid, { source: true });
    if (mail.source) await keepMail(services, mail.source, mail.lacksPictures);
    return true;
  } catch (error) {
    console.error('[clip-mail]', error);
    // A workspace without room takes no more. A disk without any will have some again.
    return error instanceof Refusal && error.status < 500;
  }
}
