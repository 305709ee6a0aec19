import type {
  FetchMessageObject,
  FetchQueryObject,
  ImapFlow,
  MessageStructureObject,
} from 'imapflow';

/** What is asked of one mail. Nothing of it where somebody has deleted the mail meanwhile. */
export const fetched = async (
  client: ImapFlow,
  uid: string,
  query: FetchQueryObject,
): Promise<Partial<FetchMessageObject>> => (await client.fetchOne(uid, query, { uid: true })) || {};

export interface ReadMail {
  source?: Uint8Array | undefined;
  lacksPictures?: boolean;
}

/** A mail without what hangs on it: its headers and its words, as a smaller mail. Each text has `most` bytes. */
export async function lightMail(client: ImapFlow, uid: string, most: number): Promise<ReadMail> {
  const asked = { headers: true, bodyStructure: true };
  const { headers, bodyStructure: whole } = await fetched(client, uid, asked);
  if (!headers || !whole) return {};
  const lacksPictures = hasPicture(whole);
  if (!whole.childNodes) {
    const { source } = await fetched(client, uid, { source: { maxLength: most } });
    return { source: lacksPictures ? headers : source, lacksPictures };
  }
  const names = partsWithWords(whole);
  const bodyParts = names.flatMap((key) => [`${key}.mime`, { key, maxLength: most }]);
  const { bodyParts: words } = names.length > 0 ? await fetched(client, uid, { bodyParts }) : {};
  const part = (name: string) => words?.get(name) ?? '';
  const source = [
    withoutBody(headers),
    ...names.flatMap((name) => [`--${BOUNDARY}\r\n`, part(`${name}.mime`), part(name), '\r\n']),
    `--${BOUNDARY}--\r\n`,
  ];
  return { source: Buffer.concat(source.map((piece) => Buffer.from(piece))), lacksPictures };
}

const BOUNDARY = 'words-of-a-large-mail';

/** The headers, but for those that say how the body is written. */
const withoutBody = (headers: Buffer) =>
  headers
    .toString()
    .replace(/^content-[\w-]+:.*\r?\n(?:[ \t].*\r?\n)*/gim, '')
    .trimEnd()
    .concat(`\r\nContent-Type: multipart/mixed; boundary="${BOUNDARY}"\r\n\r\n`);

/** What is there in several forms is taken in the last one, which is the richest. */
function partsWithWords(node: MessageStructureObject): string[] {
  // A mail that was forwarded so has words, too.
  if (node.disposition === 'attachment' && node.type !== 'message/rfc822') return [];
  if (!node.childNodes) {
    return node.part && /^text\/(plain|html)$/.test(node.type) ? [node.part] : [];
  }
  const parts = node.childNodes.map(partsWithWords).filter(({ length }) => length > 0);
  return node.type === 'multipart/alternative' ? (parts.at(-1) ?? []) : parts.flat();
}

const hasPicture = ({ type, childNodes = [] }: MessageStructureObject): boolean =>
  type.startsWith('image/') || childNodes.some(hasPicture);
