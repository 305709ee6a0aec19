import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { duplicateCanvas } from '../../backend/calls/canvases';
import { createDocumentRequest } from '../../backend/calls/documents';
import type { RowId } from '../../backend/events';
import { CANVASES, DOCUMENTS, FILES, type List, showSaved } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { goneWith, useChangeItem } from '../../items/changes';
import { useImages } from '../../items/making/useImages';
import { useSayWhoSees, useTellSeen } from '../../items/seen';
import type { DocumentFile } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { cambioOptimista } from '../../ui/kit';
import { type FilesItem, folderOf, nameOf } from '../items/items';
import type { FilesLists } from '../lists/useFilesLists';

/** What changes an item, wherever it is shown. `now` tells the folders as they are by then. */
export function useItemChanges(workspaceId: string, now: () => Pick<FilesLists, 'folders'>) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const making = useMemo(() => {
    /** Shows what the server made, which alone knows its number. */
    const add = <Made extends { id: RowId }>(list: List<Made>, made: Made) => {
      const apply = (rows: Made[]) => [made, ...rows.filter(({ id }) => id !== made.id)];
      showSaved(client, list, workspaceId, { apply });
    };
    return {
      add,
      async addDocument(wanted: { name: string; content?: string; parent: number | null }) {
        const { name, content, parent } = wanted;
        const made = await createDocumentRequest(workspaceId, name, content, getToken(), parent);
        if (!made) throw new Error(traducir('No se pudo crear el documento'));
        add(DOCUMENTS, made);
        return made;
      },
      fileUploaded: (file: DocumentFile) => add(FILES, file),
    };
  }, [client, workspaceId, getToken]);
  const { convertStoredFile } = useImages(workspaceId, making);
  const { changeItem } = useChangeItem(workspaceId);
  const tellSeen = useTellSeen(workspaceId);
  const sayWhoSees = useSayWhoSees(workspaceId);

  return useMemo(
    () => ({
      addDocument: making.addDocument,
      convertStoredFile(file: DocumentFile) {
        void sayWhoSees('document', file.document_id, now().folders);
        return convertStoredFile(file);
      },
      rename: (item: FilesItem, name: string) => changeItem(refOf(item), { name }),
      async move(item: FilesItem, folder: number | null): Promise<boolean> {
        const ref = refOf(item);
        const isFolder = ref.type === 'document';
        const isInItself =
          isFolder && documentTree(now().folders).subtree(ref.id).has(String(folder));
        if (isInItself) return false;
        const error = isFolder ? traducir('No se pudo mover la carpeta.') : undefined;
        const { folders: documents } = now();
        const from = folderOf(item);
        const isMoved = await changeItem(ref, { folder }, error);
        const onUndo = () => changeItem(ref, { folder: from }, error);
        if (isMoved) void tellSeen({ ...ref, from, to: folder, documents, onUndo });
        return isMoved;
      },
      /** Whatever lies below another one of them goes with it. */
      async remove(items: readonly FilesItem[]) {
        const { topmost } = goneWith(items.map(refOf), now().folders);
        await Promise.all(topmost.map(({ item, ids }) => changeItem(item, { gone: true, ids })));
      },
      duplicateCanvas: (id: number) =>
        cambioOptimista({
          async guardar() {
            const copy = await duplicateCanvas(workspaceId, id, getToken());
            if (copy) making.add(CANVASES, copy);
          },
          error: traducir('No se pudo duplicar el canvas.'),
        }),
      createFolder(name: string, parent: number | null) {
        void sayWhoSees('document', parent, now().folders);
        return cambioOptimista({
          guardar: () => making.addDocument({ name, parent }),
          error: traducir('No se pudo crear la carpeta.'),
        });
      },
    }),
    [workspaceId, now, getToken, making, convertStoredFile, changeItem, tellSeen, sayWhoSees],
  );
}

const refOf = (item: FilesItem) => ({
  type: item.type,
  id: item.record.id,
  name: nameOf(item),
});
