const KINDS = {
  drawio: /\.drawio$/i,
  'text-diagram': /\.(mmd|mermaid)$/i,
  scene: /\.excalidraw$/i,
  /** Only its text tells. */
  'maybe-drawio': /\.xml$/i,
} as const;

export type DiagramFileKind = keyof typeof KINDS;

export const diagramFileKind = (name: string): DiagramFileKind | null =>
  (Object.keys(KINDS) as DiagramFileKind[]).find((kind) => KINDS[kind].test(name)) ?? null;

/** What becomes a canvas wherever it is uploaded. */
export function isDiagramFile({ name }: { name: string }): boolean {
  const kind = diagramFileKind(name);
  return kind !== null && kind !== 'maybe-drawio';
}

export const holdsDrawio = (text: string): boolean => /mxGraphModel|mxfile/.test(text);
