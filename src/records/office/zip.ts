import { strFromU8, unzipSync } from 'fflate';

const MB = 2 ** 20;

/** What an office file holds, where it is no more than a page can take: a small file may unpack to anything. */
export function unpack(
  file: Uint8Array,
  wanted: RegExp,
  most = 60 * MB,
): Record<string, Uint8Array> {
  let size = 0;
  return unzipSync(file, {
    filter({ name, originalSize }) {
      if (!wanted.test(name)) return false;
      size += originalSize;
      if (size > most) throw new RangeError('The file is too large to be shown');
      return true;
    },
  });
}

export const textOf = (part: Uint8Array | undefined): string => (part ? strFromU8(part) : '');
