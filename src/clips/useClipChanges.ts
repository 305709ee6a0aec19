import { useMemo } from 'react';
import {
  deleteClipType,
  moveWebClipToWorkspace,
  type PaginaDeClip,
  saveWebClip,
  untagWebClips,
  updateWebClip,
} from '../backend/calls/clips';
import { CLIPS, useRows } from '../backend/lists';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { useChangeItem } from '../items/changes';
import { useArchivar } from '../items/move/useArchivar';
import type { EntidadElegida } from '../items/move/useElegirDestino';
import { useTellSeen } from '../items/seen';
import { type ClipFacet, clipDisplayTitle, type WebClip } from '../records/clip';
import type { Document } from '../records/document';
import { cambioOptimista } from '../ui/kit';

type Fields = Parameters<typeof updateWebClip>[1];

/** All that can be done with the clips of a workspace. Each shows at once, and says where it failed. */
export function useClipChanges(workspaceId: string) {
  const { getToken } = useAuth();
  const { change } = useRows(CLIPS, workspaceId);
  const { changeItem, saveItem } = useChangeItem(workspaceId);
  const { archivar } = useArchivar();
  const tellSeen = useTellSeen(workspaceId);
  return useMemo(() => {
    /** Throws where that fails, and the list is as it was. */
    const save = (id: number, fields: Fields) =>
      saveItem(refOf(id), { fields, save: () => updateWebClip(id, fields, getToken()) });

    const put = (id: number, folder: number | null, suggested: number | null = null) => {
      const fields = { parent_document_id: folder, suggested_document_id: suggested };
      const save = () => updateWebClip(id, fields, getToken());
      return changeItem(refOf(id), { fields, save }, traducir('No se pudo mover el clip.'));
    };

    return {
      save,
      /** Answers the note as it is then, with what somebody else wrote since `note_base`. */
      async saveNote(id: number, note: string, note_base: string): Promise<string> {
        let stored = note;
        const save = async () => {
          stored = (await updateWebClip(id, { note, note_base }, getToken()))?.note ?? '';
        };
        await saveItem(refOf(id), { fields: { note }, save });
        return stored;
      },
      /** A folder that somebody chose is no suggestion any more. */
      moverClipACarpeta: (id: number, folder: number | null) => put(id, folder),
      /** Whoever chooses a folder is told who sees what lies there; here nobody has chosen. */
      async acceptFolder(clip: WebClip, to: number, documents: readonly Document[]) {
        if (!(await put(clip.id, to))) return;
        const onUndo = () => put(clip.id, null, to);
        const name = clipDisplayTitle(clip);
        void tellSeen({ ...refOf(clip.id), name, from: null, to, documents, onUndo });
      },
      dismissSuggestion(id: number) {
        const fields = { suggested_document_id: null };
        return changeItem(refOf(id), { fields, save: () => updateWebClip(id, fields, getToken()) });
      },

      async moveToEntity({ id, title, entities = [] }: WebClip, entidad: EntidadElegida) {
        const about = { id: Number(entidad.id), type: entidad.tipo, name: entidad.nombre };
        if (entities.some((entity) => entity.id === about.id)) return;
        const concepto = { tipo: 'clip', id, workspace_id: workspaceId, titulo: title };
        await cambioOptimista({
          error: traducir('No se pudo mover el clip.'),
          guardar: () =>
            change({
              apply: (rows) =>
                rows.map((row) =>
                  row.id === id ? { ...row, entities: [...entities, about] } : row,
                ),
              save: () => archivar(concepto, entidad),
            }),
        });
      },
      moveToWorkspace: ({ id }: WebClip, target: { id: string; name?: string }) =>
        changeItem(
          refOf(id),
          { gone: true, save: () => moveWebClipToWorkspace(id, target.id, getToken()) },
          traducir('No se pudo mover el clip a «{{ws}}».', { ws: target.name || 'Workspace' }),
        ),

      /** To the trash. Throws, so that the dialog that asked says why it isn't there. */
      remove: (id: number) => saveItem(refOf(id), { gone: true }),
      removeType: (typeId: number) =>
        change({
          apply: (rows) =>
            rows.map((row) => (row.clip_type_id === typeId ? { ...row, clip_type_id: null } : row)),
          save: () => deleteClipType(workspaceId, typeId, getToken()),
        }),
      untag: ({ id, entityType }: ClipFacet) =>
        cambioOptimista({
          error: traducir('No se pudo quitar la categorización.'),
          guardar: () =>
            change({
              apply: (rows) =>
                rows.map((row) => ({
                  ...row,
                  entities: row.entities?.filter(
                    (entity) => entity.id !== id || entity.type !== entityType,
                  ),
                })),
              save: () => untagWebClips(workspaceId, Number(id), getToken()),
            }),
        }),
      /** Throws as well: what was typed stays in its dialog. */
      savePage: (page: PaginaDeClip) =>
        change({
          save: () => saveWebClip(workspaceId, page, getToken()),
          settle: (rows, saved) =>
            saved ? [saved, ...rows.filter(({ id }) => id !== saved.id)] : rows,
        }),
    };
  }, [workspaceId, getToken, archivar, change, changeItem, saveItem, tellSeen]);
}

const refOf = (id: number) => ({ type: 'clip' as const, id });

export type ClipChanges = ReturnType<typeof useClipChanges>;
