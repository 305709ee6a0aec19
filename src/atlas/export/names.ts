/** A name for a folder or file of the archive. One of dots alone would lead out of it. */
export function exportName(name: string | null | undefined, longest = 80): string {
  const clean = (name ?? '')
    .replace(/[/\\:*?"<>|\n\r]+/g, '-')
    // biome-ignore lint/suspicious/noControlCharactersInRegex: no system takes them.
    .replace(/[\s\u0000-\u001f]+/g, ' ')
    .trim()
    .slice(0, longest);
  return /^\.*$/.test(clean) ? 'sin-titulo' : clean;
}

/** The name under which the archive of an entity is saved. */
export function archiveName(name: string | null | undefined): string {
  const clean = (name || 'entidad').replace(/[/\\:*?"<>|\s]+/g, '-').slice(0, 60);
  return `${clean}-export.zip`;
}
