import type { AsyncZippable } from 'fflate';
import { NamesOfFolder, zipSafeName } from '../../records/archiveNames';

/** Written as on Unix: other systems' names are read with their own letters, and accents come out wrong. */
export const ZIP_OPTIONS = { level: 6, os: 3, attrs: 0o644 << 16 } as const;

/** A folder of an archive. What would take the name of another thing in it is numbered. */
export class ZipFolder {
  readonly entries: AsyncZippable = Object.create(null);
  private readonly names = new NamesOfFolder();

  /** Whoever cleans names in another way answers for what they are. */
  constructor(private readonly clean: (name: string) => string = zipSafeName) {}

  folder(name: string): ZipFolder {
    const inside = new ZipFolder(this.clean);
    this.entries[this.names.free(this.clean(name), '')] = [inside.entries, { attrs: 0o755 << 16 }];
    return inside;
  }

  /** The ending keeps its place behind the number. Answers the whole name. */
  file(name: string, ending: string, content: string | Uint8Array): string {
    const data = typeof content === 'string' ? new TextEncoder().encode(content) : content;
    const full = this.names.free(this.clean(name), ending);
    this.entries[full] = data;
    return full;
  }
}
