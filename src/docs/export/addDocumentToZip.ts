import { isAssetAddress } from '../../backend/assets';
import { getCanvas } from '../../backend/calls/canvases';
import { getDocument } from '../../backend/calls/documents';
import { getDocumentFiles } from '../../backend/calls/files';
import { getMeeting } from '../../backend/calls/recaps';
import type { Token } from '../../backend/calls/request';
import { untilAnswered } from '../../backend/untilAnswered';
import { fileBlocksOf } from '../../editor/area/fileBlocks';
import { transcriptAsMarkdown } from '../../items/export/transcriptAsMarkdown';
import type { ZipFolder } from '../../items/export/ZipFolder';
import { downloadNameFor } from '../../items/storedFile/kinds';
import type { CanvasContent } from '../../records/canvas';
import type { Document, DocumentFile } from '../../records/document';
import type { Meeting } from '../../records/meeting';
import { withoutName } from '../../records/recapName';
import { currentSummary } from '../../records/recapSummary';
import { parsearBloques } from '../../records/richContent';
import type { DocsLists } from '../contexts';
import { withFileBlocks } from '../lists/fileBlocks';

export interface ExportSources {
  workspaceId: string;
  lists: Pick<DocsLists, 'documents' | 'docMeetings' | 'docCanvases'>;
  token: () => Token;
  /** Of a stored text, with the files in it where `addressOf` has them. */
  markdown: (content: string, writing?: { addressOf: (url: string) => string }) => string;
  read: (file: DocumentFile) => Promise<Blob>;
  /** Something that the archive lacks. */
  onMissing: (name: string) => void;
}

const ATTACHED = 'adjuntos';
const ENDING = /\.[^.]*$/;

/**
 * Writes a document into its folder, with its files, canvases and recaps, and each document in it into a
 * folder of its own. What can't be read is told, and the rest written; a server that restarts is waited for.
 */
export async function addDocumentToZip(
  document: Document,
  folder: ZipFolder,
  sources: ExportSources,
  written = new Set<number>(),
): Promise<void> {
  written.add(document.id);
  const { workspaceId, lists, token, markdown, read, onMissing } = sources;
  const orMissing = <Value>(name: string, value: Promise<Value>) =>
    value.catch((error) => {
      console.warn('[docs] export:', name, error);
      onMissing(name);
      return null;
    });
  const ask = <Value>(name: string, send: () => Promise<Value>) =>
    orMissing(name, untilAnswered(send));
  const isIn = (item: { parent_document_id: number | null }) =>
    item.parent_document_id === document.id;

  const name = document.name || 'documento';
  const stored = await ask(name, () => getDocument(document.id, token()));

  const owner = document.workspace_id || workspaceId;
  const listFiles = () => untilAnswered(() => getDocumentFiles(document.id, owner, token()));
  /** Its address may lead nowhere: it is asked for once more where the server answers, not until it comes. */
  const contentOf = async (file: DocumentFile) => {
    const blob = await read(file).catch(() => listFiles().then(() => read(file)));
    return blob.arrayBuffer();
  };
  const listed = (await orMissing(name, listFiles())) ?? [];
  const recaps = lists.docMeetings.filter(isIn);
  const whole = await Promise.all(
    recaps.map(({ id, name }) => ask(name, () => getMeeting(id, token()))),
  );
  /** Also what came into the text from another document, as the pictures of a copy do, and those of recaps. */
  const texts = [stored?.content, ...whole.flatMap((recap) => [recap?.notes, recap?.user_notes])];
  const shown = texts.flatMap((text) => fileBlocksOf(parsearBloques(text ?? '') ?? []));
  const files = withFileBlocks(
    listed,
    shown.filter(({ url }) => isAssetAddress(url)),
    { id: document.id, workspace_id: owner },
  );
  const contents = await Promise.all(
    files.map((file) => orMissing(file.file_name, contentOf(file))),
  );
  /** Where each lies in the archive. */
  const places = new Map<string, string>();
  if (files.length > 0) {
    const attached = folder.folder(ATTACHED);
    files.forEach((file, index) => {
      const content = contents[index];
      const name = downloadNameFor(file);
      const [ending = ''] = ENDING.exec(name) ?? [];
      if (!content) return;
      const data = new Uint8Array(content);
      places.set(
        file.file_url,
        `${ATTACHED}/${attached.file(name.replace(ENDING, ''), ending, data)}`,
      );
    });
  }
  if (stored) {
    const addressOf = (url: string) => places.get(url) ?? url;
    folder.file(name, '.md', titled(name, markdown(stored.content ?? '', { addressOf })));
  }

  const canvases = lists.docCanvases.filter(isIn);
  const drawn = canvases.length > 0 ? folder.folder('canvas') : null;
  for (const { id, name } of canvases) {
    const canvas = await ask(name, () => getCanvas(id, token()));
    if (!canvas) continue;
    const file = name || 'canvas';
    drawn?.file(file, '.excalidraw', JSON.stringify(canvas.content ?? {}, null, 2));
    const picture = canvas.content && (await orMissing(`${file}.png`, pictureOf(canvas.content)));
    if (picture) drawn?.file(file, '.png', picture);
  }

  const told = recaps.length > 0 ? folder.folder('recaps') : null;
  const besideFolder = (url: string) => (places.has(url) ? `../${places.get(url)}` : url);
  recaps.forEach((listed, index) => {
    const asMarkdown = (text: string) => markdown(text, { addressOf: besideFolder });
    if (told) writeRecap(whole[index] ?? listed, told, asMarkdown);
  });

  for (const child of lists.documents.filter(isIn)) {
    if (written.has(child.id)) continue;
    await addDocumentToZip(child, folder.folder(child.name), sources, written);
  }
}

/** Drawn by the component that boards are drawn with, which is loaded only now. */
async function pictureOf(content: CanvasContent): Promise<Uint8Array> {
  const { pictureOfCanvas } = await import('../../canvas/exporting');
  return new Uint8Array(await (await pictureOfCanvas(content)).arrayBuffer());
}

function writeRecap(recap: Meeting, folder: ZipFolder, markdown: ExportSources['markdown']) {
  const name = recap.name || 'recap';
  const title = recap.name || 'Recap';
  const summary = currentSummary(recap, markdown);
  if (summary) folder.file(`${name} - resumen`, '.md', titled(title, withoutName(title, summary)));
  const sections = [
    ['Notas', [recap.notes, recap.user_notes].map((text) => markdown(text ?? '')).join('\n\n')],
    ['Transcripción', transcriptAsMarkdown(recap.transcription ?? '')],
  ]
    .filter(([, text]) => text?.trim())
    .map(([heading, text]) => `## ${heading}\n\n${text?.trim()}`);
  if (sections.length > 0) folder.file(name, '.md', titled(title, sections.join('\n\n')));
}

const titled = (title: string, text: string) => `# ${title}\n\n${text}\n`;
