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

/** Written as on Unix: other systems' names are read with their own letters, and accents come out wrong. */
export const ZIP_OPTIONS = { level: 6, os: 3, attrs: 0o644 << 16 } as const;

/** A folder of an archive. What would take the name of another thing in it is numbered. */
export class ZipFolder {
  readonly entries: AsyncZippable = Object.create(null);
  private readonly taken = new Set<string>();

  /** Whoever cleans names in another way answers for what they are. */
  constructor(private readonly clean: (name: string) => string = zipSafeName) {}

  folder(name: string): ZipFolder {
    const inside = new ZipFolder(this.clean);
    this.entries[this.free(this.clean(name), '')] = [inside.entries, { attrs: 0o755 << 16 }];
    return inside;
  }

  /** The ending keeps its place behind the number. Answers the whole name. */
  file(name: string, ending: string, content: string | Uint8Array): string {
    const data = typeof content === 'string' ? new TextEncoder().encode(content) : content;
    const full = this.free(this.clean(name), ending);
    this.entries[full] = data;
    return full;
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
