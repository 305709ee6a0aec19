import { useMemo } from 'react';
import {
  createCanvas,
  deleteCanvas,
  duplicateCanvas,
  updateCanvas,
} from '../backend/calls/canvases';
import { moverItemACarpeta } from '../backend/calls/folders';
import { CANVASES, useRows } from '../backend/lists';
import { useAuth } from '../backend/session';
import { enSuTurno } from '../backend/turns';
import { traducir } from '../i18n';
import type { Canvas } from '../records/canvas';
import { cambioOptimista } from '../ui/kit';

type Fields = Partial<Pick<Canvas, 'name' | 'parent_document_id' | 'guardando'>>;

/** All that can be done with the canvases of a workspace. Each shows at once, and says where it failed. */
export function useCanvasChanges(workspaceId: string) {
  const { getToken } = useAuth();
  const { change } = useRows(CANVASES, workspaceId);
  return useMemo(() => {
    const patch = async (
      { id }: Canvas,
      fields: Fields,
      save: () => Promise<unknown>,
      error: string,
    ) => {
      const patched = (values: Fields) => (rows: Canvas[]) =>
        rows.map((row) => (row.id === id ? { ...row, ...values } : row));
      const guardar = () =>
        change({
          apply: patched({ ...fields, guardando: true }),
          settle: patched({ guardando: false }),
          save: () => enSuTurno(`canvas ${id}`, save),
        });
      return (await cambioOptimista({ guardar, error })).ok;
    };

    /** Only the server gives it its number. */
    const add = async (make: () => Promise<Canvas | undefined>, error: string) => {
      const result = await cambioOptimista({
        guardar: () =>
          change({
            apply: (rows) => rows,
            save: make,
            settle: (rows, made) =>
              made ? [made, ...rows.filter(({ id }) => id !== made.id)] : rows,
          }),
        error,
      });
      return result.ok ? result.resultado : undefined;
    };

    return {
      create: () =>
        add(
          () => createCanvas(workspaceId, traducir('Sin título'), getToken()),
          traducir('No se pudo crear el canvas.'),
        ),
      duplicate: ({ id }: Canvas) =>
        add(
          () => duplicateCanvas(workspaceId, id, getToken()),
          traducir('No se pudo duplicar el canvas.'),
        ),
      rename: (canvas: Canvas, name: string) =>
        patch(
          canvas,
          { name },
          () => updateCanvas(workspaceId, canvas.id, { name }, getToken()),
          traducir('No se pudo renombrar el canvas.'),
        ),
      move: (canvas: Canvas, parent: number | null) =>
        patch(
          canvas,
          { parent_document_id: parent },
          () =>
            moverItemACarpeta({ tipo: 'canvas', id: canvas.id }, parent, workspaceId, getToken()),
          traducir('No se pudo mover el canvas.'),
        ),
      /** To the trash. Answers whether all of them went. */
      async remove(gone: readonly Canvas[]): Promise<boolean> {
        const results = await Promise.all(
          gone.map(({ id, name }) =>
            cambioOptimista({
              guardar: () =>
                change({
                  apply: (rows) => rows.filter((row) => row.id !== id),
                  save: () =>
                    enSuTurno(`canvas ${id}`, () => deleteCanvas(workspaceId, id, getToken())),
                }),
              error: traducir('No se pudo eliminar «{{nombre}}».', {
                nombre: name || traducir('Sin título'),
              }),
            }),
          ),
        );
        return results.every(({ ok }) => ok);
      },
    };
  }, [workspaceId, getToken, change]);
}
