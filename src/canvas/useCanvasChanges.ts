import { useMemo } from 'react';
import { createCanvas, duplicateCanvas } from '../backend/calls/canvases';
import { CANVASES, useRows } from '../backend/lists';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { useChangeItem } from '../items/changes';
import type { Canvas } from '../records/canvas';
import { cambioOptimista } from '../ui/kit';

/** All that can be done with the canvases of a workspace. Each shows at once, and says where it failed. */
export function useCanvasChanges(workspaceId: string) {
  const { getToken } = useAuth();
  const { change } = useRows(CANVASES, workspaceId);
  const { changeItem } = useChangeItem(workspaceId);
  return useMemo(() => {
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
      rename: (canvas: Canvas, name: string) => changeItem(refOf(canvas), { name }),
      move: (canvas: Canvas, folder: number | null) => changeItem(refOf(canvas), { folder }),
      /** To the trash. Answers whether all of them went. */
      async remove(gone: readonly Canvas[]): Promise<boolean> {
        const went = await Promise.all(
          gone.map((canvas) => changeItem(refOf(canvas), { gone: true })),
        );
        return went.every(Boolean);
      },
    };
  }, [workspaceId, getToken, change, changeItem]);
}

const refOf = ({ id, name }: Canvas) => ({ type: 'canvas' as const, id, name });
