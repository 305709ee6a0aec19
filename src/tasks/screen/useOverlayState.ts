import { useMemo, useState } from 'react';
import type { TipoDeSelector } from '../../entities/picker/kinds';
import type { ScreenTask } from '../../records/task';
import type { EdicionDeTarea } from '../../taskPieces/editor/edition';
import type { Ancla } from '../../ui/kit';
import type { TaskOverlays } from './contexts';

/** The one thing that is open over the tasks. */
export type Abierto =
  | { que: 'menu'; task: ScreenTask; ancla: Ancla }
  | { que: 'editor'; task: ScreenTask; inicial?: EdicionDeTarea }
  | { que: 'nueva'; inicial?: EdicionDeTarea }
  | { que: 'entidad'; task: ScreenTask; tipo: TipoDeSelector; ancla: Ancla }
  | { que: 'estadoExterno'; task: ScreenTask; ancla: Ancla }
  | { que: 'historial' };

export function useOverlayState() {
  const [open, setOpen] = useState<Abierto | null>(null);
  const overlays = useMemo(
    (): TaskOverlays => ({
      abrirMenu: (task, ancla) => setOpen({ que: 'menu', task, ancla }),
      abrirEditor: (task, inicial) => setOpen({ que: 'editor', task, inicial }),
      nuevaTarea: (inicial) => setOpen({ que: 'nueva', inicial }),
      elegirEntidad: (task, tipo, ancla) => setOpen({ que: 'entidad', task, tipo, ancla }),
      elegirEstadoExterno: (task, ancla) => setOpen({ que: 'estadoExterno', task, ancla }),
      abrirHistorial: () => setOpen({ que: 'historial' }),
    }),
    [],
  );
  /** Leaves alone what was opened in its place. */
  const cerrar = () => setOpen((now) => (now === open ? null : now));
  return { open, cerrar, overlays };
}
