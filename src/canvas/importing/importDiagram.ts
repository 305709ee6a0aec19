/*
 * Turns a file into board elements, choosing the reader by the kind its name suggests and, where
 * the name leaves doubt, by its contents. Diagrams from draw.io and text diagrams become skeletons
 * first, which elementsOf turns into elements with regenerated ids. Scene files hold elements
 * already and only pass through restoreElements. A reader that ends up with nothing to show throws
 * a translated sentence instead of returning an empty diagram.
 */
import { traducir } from '../../i18n';
import type { CanvasContent } from '../../records/canvas';
import { textOfFile } from '../../records/decodedText';
import { diagramFileKind, holdsDrawio } from '../../records/diagramFile';
import { restoreElements } from '../board/library';
import { sizeForWords } from '../geometry/fitText';
import type { BinaryFiles, ExcalidrawElement } from '../scene/types';
import { elementsOf } from '../templates/insertTemplate';
import { importDrawio } from './importDrawio';

export interface ImportedDiagram {
  elements: ExcalidrawElement[];
  files: BinaryFiles | null;
}

/** A diagram made elsewhere, as elements of a board. Fails with a sentence for the person. */
export async function importDiagramFile(file: File): Promise<ImportedDiagram> {
  const text = await textOfFile(file);
  const kind = diagramFileKind(file.name);
  // A file that is only maybe draw.io, and whose text doesn't bear it out, falls through to the
  // error for unsupported formats.
  if (kind === 'drawio' || (kind === 'maybe-drawio' && holdsDrawio(text))) {
    return { elements: await elementsOf(importDrawio(text), { regenerateIds: true }), files: null };
  }
  if (kind === 'text-diagram') return parseTextDiagram(text);
  if (kind === 'scene') return parseSceneFile(text);
  throw new Error(traducir('Formato de diagrama no soportado.'));
}

/** Words of a text that would fetch something from outside, or change how all diagrams are drawn. */
const FOREIGN = /<img\b[^>]*>|@\{[^}]*\bimg\s*:[^}]*\}|%%\{[\s\S]*?\}%%/gi;

async function parseTextDiagram(text: string): Promise<ImportedDiagram> {
  // Taken out before the test for emptiness, so a file with nothing but a `%%{…}%%` block is
  // reported as empty.
  const definition = text.replace(FOREIGN, '').trim();
  if (!definition) throw new Error(traducir('El archivo de diagrama de texto está vacío.'));
  // Large, and wanted by few.
  const { parseMermaidToExcalidraw } = await import('@excalidraw/mermaid-to-excalidraw');
  // A rejected parse becomes null, so a syntax error and a diagram without elements end in the
  // same message.
  const parsed = await parseMermaidToExcalidraw(definition, {
    themeVariables: { fontSize: '16px' },
  }).catch(() => null);
  if (!parsed?.elements.length) {
    throw new Error(traducir('No se pudo interpretar el diagrama de texto.'));
  }
  // The fonts of the page finish loading before inOwnHand works out label sizes. A failure here,
  // or a document without `fonts`, doesn't stop the import.
  await document.fonts?.ready.catch(() => {});
  const skeletons = parsed.elements.map((one) => inOwnHand(one as unknown as Labelled));
  return {
    elements: await elementsOf(skeletons as never, { regenerateIds: true }),
    files: (parsed.files as BinaryFiles | undefined) ?? null,
  };
}

type Labelled = Parameters<typeof sizeForWords>[3] & {
  label?: { text: string; fontSize?: number };
};

const FAMILY = 6;
const SIZE = 16;

/** As what is drawn on the board, with words that fit their shapes. */
function inOwnHand({ label, ...shape }: Labelled): object {
  if (!label) return { ...shape, roughness: 0 };
  // Labels may come out smaller but not larger than SIZE: 20 becomes 16, 12 stays 12, and a label
  // without a size starts from 16.
  const wanted = Math.min(SIZE, label.fontSize ?? SIZE);
  const fontSize = sizeForWords(label.text, wanted, FAMILY, shape);
  return { ...shape, roughness: 0, label: { ...label, fontFamily: FAMILY, fontSize } };
}

function parseSceneFile(text: string): ImportedDiagram {
  let scene: Partial<CanvasContent>;
  try {
    scene = JSON.parse(text);
  } catch {
    throw new Error(traducir('El archivo de escena no es un JSON válido.'));
  }
  // A file holding just `null` is valid JSON, hence the `?.`; like a scene without an elements
  // field it hands on an empty list.
  const elements = restoreElements((scene?.elements ?? []) as never, null);
  if (elements.length === 0) {
    throw new Error(traducir('El archivo de escena no tiene elementos.'));
  }
  return { elements, files: (scene.files ?? null) as BinaryFiles | null };
}
