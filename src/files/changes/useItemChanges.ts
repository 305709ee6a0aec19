import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { duplicateCanvas } from '../../backend/calls/canvases';
import { createDocumentRequest } from '../../backend/calls/documents';
import { moverItemACarpeta } from '../../backend/calls/folders';
import { deleteItem, renameItem } from '../../backend/calls/items';
import { changeRows, FILES, showSaved } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { enSuTurno } from '../../backend/turns';
import { flushTypedTexts } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { FIELDS } from '../../items/fields';
import { useImages } from '../../items/making/useImages';
import type { DocumentFile } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { cambioOptimista } from '../../ui/kit';
import { type FilesItem, keyOf, nameOf } from '../items/items';
import { LISTS } from '../lists/lists';
import type { FilesLists } from '../lists/useFilesLists';

type Rows = { id: number | string }[];

const patched = (id: number | string, fields: object) => (rows: Rows) =>
  rows.map((row) => (row.id === id ? { ...row, ...fields } : row));

/** What changes an item, wherever it is shown. `now` tells the folders as they are by then. */
export function useItemChanges(workspaceId: string, now: () => Pick<FilesLists, 'folders'>) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const making = useMemo(() => {
    /** Shows what the server made, which alone knows its number. */
    const add = <Made extends { id: number | string }>(type: FilesItem['type'], made: Made) => {
      const apply = (rows: Rows) => [made, ...rows.filter(({ id }) => id !== made.id)];
      showSaved(client, LISTS[type], workspaceId, { apply });
    };
    return {
      add,
      async addDocument(wanted: { name: string; content?: string; parent: number | null }) {
        const { name, content, parent } = wanted;
        const made = await createDocumentRequest(workspaceId, name, content, getToken(), parent);
        if (!made) throw new Error(traducir('No se pudo crear el documento'));
        add('document', made);
        return made;
      },
      fileUploaded(file: DocumentFile) {
        const apply = (rows: DocumentFile[]) => [file, ...rows.filter(({ id }) => id !== file.id)];
        showSaved(client, FILES, workspaceId, { apply });
      },
    };
  }, [client, workspaceId, getToken]);
  const { convertStoredFile } = useImages(workspaceId, making);

  return useMemo(() => {
    const patch = (
      item: FilesItem,
      fields: object,
      save: () => Promise<unknown>,
      error: string,
    ) => {
      const { id } = item.record;
      return cambioOptimista({
        guardar: () =>
          changeRows(client, LISTS[item.type], workspaceId, {
            apply: patched(id, { ...fields, guardando: true }),
            settle: patched(id, { guardando: false }),
            save: () => enSuTurno(keyOf(item), save),
          }),
        error,
      });
    };

    return {
      addDocument: making.addDocument,
      convertStoredFile,
      rename(item: FilesItem, name: string) {
        const ref = { type: item.type, id: item.record.id };
        return patch(
          item,
          { [FIELDS[item.type].name]: name },
          () => renameItem(ref, name, workspaceId, getToken()),
          traducir('No se pudo cambiar el nombre.'),
        );
      },
      async move(item: FilesItem, folder: number | null): Promise<boolean> {
        const isInItself =
          item.type === 'document' &&
          documentTree(now().folders).subtree(item.record.id).has(String(folder));
        if (isInItself) return false;
        const ref = { tipo: item.type, id: item.record.id };
        const { ok } = await patch(
          item,
          { [FIELDS[item.type].folder]: folder },
          () => moverItemACarpeta(ref, folder, workspaceId, getToken()),
          NOT_MOVED[item.type](),
        );
        return ok;
      },
      /** Whatever lies below another one of them goes with it. */
      async remove(items: readonly FilesItem[]) {
        const tree = documentTree(now().folders);
        const within = new Map(
          items.flatMap(({ type, record }) =>
            type === 'document' ? [[record.id, tree.subtree(record.id)]] : [],
          ),
        );
        const isBelow = ({ type, record: { id } }: FilesItem) =>
          type === 'document' &&
          [...within].some(([top, ids]) => top !== id && ids.has(String(id)));
        const topmost = items.filter((item) => !isBelow(item));
        // Nothing may be written into a document once it is gone.
        if (within.size > 0) await flushTypedTexts();
        await Promise.all(
          topmost.map((item) => {
            const { id } = item.record;
            const gone = within.get(Number(id)) ?? new Set([String(id)]);
            const ref = { type: item.type, id };
            return cambioOptimista({
              guardar: () =>
                changeRows(client, LISTS[item.type], workspaceId, {
                  apply: (rows) => rows.filter((row) => !gone.has(String(row.id))),
                  save: () =>
                    enSuTurno(keyOf(item), () => deleteItem(ref, workspaceId, getToken())),
                }),
              error: traducir('No se pudo eliminar «{{nombre}}».', {
                nombre: nameOf(item) || traducir('Sin título'),
              }),
            });
          }),
        );
      },
      duplicateCanvas: (id: number) =>
        cambioOptimista({
          async guardar() {
            const copy = await duplicateCanvas(workspaceId, id, getToken());
            if (copy) making.add('canvas', copy);
          },
          error: traducir('No se pudo duplicar el canvas.'),
        }),
      createFolder: (name: string, parent: number | null) =>
        cambioOptimista({
          guardar: () => making.addDocument({ name, parent }),
          error: traducir('No se pudo crear la carpeta.'),
        }),
    };
  }, [client, workspaceId, now, getToken, making, convertStoredFile]);
}

const NOT_MOVED: Record<FilesItem['type'], () => string> = {
  document: () => traducir('No se pudo mover la carpeta.'),
  recap: () => traducir('No se pudo mover el recap.'),
  canvas: () => traducir('No se pudo mover el canvas.'),
  clip: () => traducir('No se pudo mover el clip.'),
  file: () => traducir('No se pudo mover el archivo.'),
  artifact: () => traducir('No se pudo mover el artefacto.'),
};
