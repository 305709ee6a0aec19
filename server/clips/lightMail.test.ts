import type { FetchQueryObject, ImapFlow } from 'imapflow';
import PostalMime from 'postal-mime';
import { expect, test } from 'vitest';
import { lightMail } from './lightMail';

const text = (part: string, type: string, disposition?: string) => ({
  part,
  type: `text/${type}`,
  disposition,
});
const photo = { part: '2', type: 'image/jpeg', disposition: 'attachment' };

/** Each part says its own number. */
const mailboxWith = (type: string, childNodes: object[]) => ({
  async fetchOne(_uid: string, { bodyParts = [] }: FetchQueryObject) {
    const headers =
      'Subject: Obra\r\nContent-Type: multipart/mixed;\r\n boundary=x\r\nTo: a@b.c\r\n\r\n';
    const names = bodyParts.map((one) => (typeof one === 'string' ? one : one.key));
    const parts = names.map((name) => {
      const isHead = name.endsWith('.mime');
      return [name, Buffer.from(isHead ? 'Content-Type: text/plain\r\n\r\n' : `parte ${name}`)];
    });
    return {
      headers: Buffer.from(headers),
      bodyStructure: { type, childNodes },
      bodyParts: new Map(parts as [string, Buffer][]),
    };
  },
});

test.each([
  [
    'what stands around a photo',
    'multipart/mixed',
    [text('1', 'plain'), photo, text('3', 'html')],
    ['1', '3'],
    true,
  ],
  [
    'the richest of several forms',
    'multipart/alternative',
    [text('1', 'plain'), text('2', 'html')],
    ['2'],
    false,
  ],
  [
    'no attached text',
    'multipart/mixed',
    [text('1', 'plain'), text('2', 'plain', 'attachment')],
    ['1'],
    false,
  ],
  [
    'the words of an attached mail',
    'multipart/mixed',
    [{ type: 'message/rfc822', disposition: 'attachment', childNodes: [text('2', 'plain')] }],
    ['2'],
    false,
  ],
  ['nothing but who wrote it', 'multipart/mixed', [photo], [], true],
] as const)('of a large mail it takes %s', async (_, type, parts, taken, lacksPictures) => {
  const mailbox = mailboxWith(type, [...parts]) as unknown as ImapFlow;
  const light = await lightMail(mailbox, '1', 1000);
  const mail = await PostalMime.parse(light.source ?? '');
  expect(mail).toMatchObject({ subject: 'Obra', to: [{ address: 'a@b.c' }] });
  expect(mail.text?.match(/parte \d/g) ?? []).toEqual(taken.map((part) => `parte ${part}`));
  expect(light.lacksPictures).toBe(lacksPictures);
});
