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

/** The names of one folder of an archive. */
export class NamesOfFolder {
  private readonly taken = new Set<string>();

  /** What would take the name of another thing is numbered. The ending keeps its place behind the number. */
  free(name: string, ending: string): string {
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
