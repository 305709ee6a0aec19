import type { AsyncZippable } from 'fflate';

const LONGEST = 80;

/** A name as every system takes it, in one folder. */
export function zipSafeName(name: string | null | undefined): string {
  const safe = (name ?? '')
    // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what no system takes.
    .replace(/[<>:"/\\|?*\u0000-\u001f]/g, '_')
    .slice(0, LONGEST)
    .trim();
  // Dots alone lead out of the folder.
  return /^\.*$/.test(safe) ? 'untitled' : safe;
}

/** A folder of an archive. What would take the name of another thing in it is numbered. */
export class ZipFolder {
  readonly entries: AsyncZippable = Object.create(null);
  private readonly taken = new Set<string>();

  folder(name: string): ZipFolder {
    const inside = new ZipFolder();
    this.entries[this.free(zipSafeName(name), '')] = inside.entries;
    return inside;
  }

  /** The ending keeps its place behind the number. */
  file(name: string, ending: string, content: string | Uint8Array) {
    const data = typeof content === 'string' ? new TextEncoder().encode(content) : content;
    this.entries[this.free(zipSafeName(name), ending)] = data;
  }

  private free(name: string, ending: string): string {
    for (let count = 1; ; count++) {
      const full = `${name}${count > 1 ? ` (${count})` : ''}${ending}`;
      // Some systems tell no case apart.
      const key = full.toLowerCase();
      if (this.taken.has(key)) continue;
      this.taken.add(key);
      return full;
    }
  }
}
