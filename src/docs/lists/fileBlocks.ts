import type { DocumentFile } from '../../records/document';

const OF_EDITOR = 'editor-';

/** It stands for a file in the text that is stored nowhere as a record: nothing can be done with it. */
export const isOfEditor = ({ id }: Pick<DocumentFile, 'id'>) => String(id).startsWith(OF_EDITOR);

interface FileBlock {
  url: string;
  name: string;
}

/** The files of a document, those in its text first and in their order there. */
export function withFileBlocks(
  files: readonly DocumentFile[],
  blocks: readonly FileBlock[],
  { id, workspace_id }: { id: number; workspace_id: string },
): DocumentFile[] {
  const registered = new Map(
    files.filter((file) => !isOfEditor(file)).map((file) => [file.file_url, file]),
  );
  const once = [...new Map(blocks.map((block) => [block.url, block])).values()];
  const inText = once.map(
    ({ url, name }, index): DocumentFile =>
      registered.get(url) ?? {
        id: `${OF_EDITOR}${id}-${index}-${url.slice(-16)}`,
        file_name: name,
        file_url: url,
        document_id: id,
        workspace_id,
      },
  );
  const urls = new Set(blocks.map(({ url }) => url));
  return [...inText, ...files.filter((file) => !urls.has(file.file_url))];
}
