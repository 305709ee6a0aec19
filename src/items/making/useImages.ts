import { useMemo } from 'react';
import { uploadWorkspaceFile } from '../../backend/assets';
import { processHandwritten } from '../../backend/calls/canvases';
import { updateDocumentRequest } from '../../backend/calls/documents';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { askMeanwhile } from '../../platform/askBeforeLeaving';
import { resizeImageToDataUrl } from '../../platform/resizeImage';
import { newUuid } from '../../platform/uuid';
import type { Document, DocumentFile } from '../../records/document';
import { parsearBloques } from '../../records/richContent';
import { textoDeError } from '../../ui/textoDeError';
import { useStoredFiles } from '../storedFile/useStoredFiles';
import { prepareImageFile } from './prepareImageFile';
import { tellMade } from './tellMade';
import { fileBaseName } from './uploads';

type Parent = number | null;

/** How the section that shows them takes in what was made. */
interface Needs {
  addDocument: (made: { name: string; content: string; parent: Parent }) => Promise<Document>;
  fileUploaded: (file: DocumentFile) => void;
}

/** Small writing on a large board can still be read. */
const LONGEST_SIDE = 2400;
const QUALITY = 0.85;
/** Beside the words, a photograph needn't fill the page. */
const PREVIEW_WIDTH = 512;

interface Picture {
  file: File;
  /** Where it is stored already. */
  url?: string;
}

/** Documents out of pictures: each picture, and below it what is written in it. */
export function useImages(workspaceId: string, { addDocument, fileUploaded }: Needs) {
  const { getToken } = useAuth();
  const { read } = useStoredFiles(workspaceId);
  return useMemo(() => {
    const wordsIn = async (file: File) => {
      const shrunk = (await resizeImageToDataUrl(file, LONGEST_SIDE, QUALITY)) ?? '';
      const [, type = '', image = ''] = /^data:([^;,]+);base64,(.+)$/.exec(shrunk) ?? [];
      const read = await processHandwritten(workspaceId, image, type, 'document', getToken());
      return ('content' in read && parsearBloques(read.content)) || [];
    };
    // What lies in a folder that others share belongs to their workspace.
    const store = async (file: File, { id, workspace_id }: Document) => {
      const record = await uploadWorkspaceFile(workspace_id, file, getToken(), id);
      fileUploaded(record);
      return record.file_url;
    };

    /**
     * Goes on while the person does something else; the screen around shows how far it is. A picture that may
     * exist nowhere else is kept also without its words.
     */
    const convert = async (
      name: string,
      parent: Parent,
      pictures: () => Promise<Picture[]>,
      isOnlyCopy = false,
    ) => {
      const job = { name, mode: 'document' };
      sendWindowEvent('qv:handwritten-start', job);
      try {
        let withoutWords: string | undefined;
        const found: (Picture & { words: object[] })[] = [];
        for (const picture of await pictures()) {
          const words = await wordsIn(picture.file).catch((error: unknown) => {
            if (!isOnlyCopy) throw error;
            withoutWords = textoDeError(error, traducir('Error desconocido'));
            return [];
          });
          found.push({ ...picture, words });
        }
        // Only now: where nothing can be read, nothing is left behind. What was read is kept, also where there
        // is no room for the pictures.
        const transcript = JSON.stringify(found.flatMap(({ words }) => words));
        const made = await addDocument({ name, content: transcript, parent });
        const blocks: object[] = [];
        for (const { file, url = await store(file, made), words } of found) {
          const props = { url, caption: file.name, name: file.name, previewWidth: PREVIEW_WIDTH };
          blocks.push({ id: newUuid(), type: 'image', props }, ...words);
        }
        const content = JSON.stringify(blocks);
        await updateDocumentRequest(made.workspace_id, made.id, { content }, getToken());
        const doc = { id: made.id };
        sendWindowEvent('qv:handwritten-result', { ...job, doc, parentDocId: parent });
        tellMade(workspaceId, { files: found.some(({ url }) => !url), documents: true });
        sendWindowEvent('qv:handwritten-done', { ...job, withoutWords });
      } catch (error) {
        console.error('[docs] images to a document:', error);
        const message = textoDeError(error, traducir('Error desconocido'));
        sendWindowEvent('qv:handwritten-error', { ...job, message });
      }
    };

    return {
      createDocumentFromImages: (files: readonly File[], parent: Parent) =>
        askMeanwhile(() =>
          convert(fileBaseName(files[0]?.name ?? ''), parent, async () =>
            files.map((file) => ({ file })),
          ),
        ),
      createDocumentFromPhoto: (photo: File) =>
        askMeanwhile(() =>
          convert(fileBaseName(photo.name), null, async () => [{ file: photo }], true),
        ),
      convertStoredFile: (stored: DocumentFile) =>
        convert(fileBaseName(stored.file_name), stored.document_id, async () => {
          const image = await read(stored);
          const type = stored.mime_type || image.type || 'image/jpeg';
          const file = new File([image], stored.file_name || 'imagen', { type });
          return [{ file: await prepareImageFile(file), url: stored.file_url }];
        }),
    };
  }, [workspaceId, getToken, read, addDocument, fileUploaded]);
}
