import { expect, test, vi } from 'vitest';
import { keepMail } from '../clips/keepMail';
import { Refusal } from '../refusal';
import type { Services } from '../services';
import { clipMail } from './clip-mail';

/** One mail for each, by its number. */
const troubles = [null, new Refusal(413, 'Full'), new Refusal(507, 'No disk'), new Error('Down')];
const seen: string[] = [];

vi.mock('../clips/keepMail');
vi.mock('imapflow', () => ({
  ImapFlow: class {
    on() {}
    async connect() {}
    async mailboxOpen() {}
    async search() {
      return [...troubles.keys()];
    }
    async fetchOne(uid: string) {
      return { size: 1, source: Buffer.from(uid) };
    }
    async messageFlagsAdd(uid: string) {
      seen.push(uid);
    }
    close() {}
  },
}));

test('a mail waits in its mailbox until the server can keep it, unless its workspace is full', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.mocked(keepMail).mockImplementation(async (_, source) => {
    const trouble = troubles[Number(Buffer.from(source).toString())];
    if (trouble) throw trouble;
    return 1;
  });
  const services = { settings: { clipMail: { server: {} } } } as unknown as Services;
  await clipMail.run(services, new Date(), new AbortController().signal);
  expect(seen).toEqual(['0', '1']);
});
