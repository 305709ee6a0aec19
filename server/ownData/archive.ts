import { setImmediate as nextTurn } from 'node:timers/promises';
import { Zip, ZipDeflate } from 'fflate';

export interface ArchiveFile {
  /** With the folders that it lies in. */
  path: string;
  /** A long one comes in pieces, so that it is never whole in memory. */
  content: string | AsyncIterable<string>;
}

/** So much is packed at a time: everybody else's requests come in between. */
const PIECE = 200_000;

/** An archive that is told while it is being made, as fast as it is taken. */
export async function* archiveOf(files: AsyncIterable<ArchiveFile>): AsyncGenerator<Uint8Array> {
  let ready: Uint8Array[] = [];
  const zip = new Zip((error, data) => {
    if (error) throw error;
    ready.push(data);
  });
  const take = () => {
    const taken = ready;
    ready = [];
    return taken;
  };
  for await (const { path, content } of files) {
    const file = new ZipDeflate(path, { level: 6 });
    // As on Unix: other systems' names are read with their own letters, and accents come out wrong.
    Object.assign(file, { os: 3, attrs: 0o644 << 16 });
    zip.add(file);
    for await (const piece of typeof content === 'string' ? [content] : content) {
      for (let at = 0; at < piece.length; at += PIECE) {
        file.push(Buffer.from(wholeLetters(piece, at)));
        yield* take();
        await nextTurn();
      }
    }
    file.push(new Uint8Array(), true);
    yield* take();
  }
  zip.end();
  yield* take();
}

/** A letter of two signs isn't cut in two. */
function wholeLetters(text: string, at: number): string {
  const isHalf = (index: number) => /^[\udc00-\udfff]/.test(text.charAt(index));
  const from = isHalf(at) ? at + 1 : at;
  const end = at + PIECE;
  return text.slice(from, isHalf(end) ? end + 1 : end);
}
