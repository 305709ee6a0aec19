import { useMemo, useState } from 'react';
import type { TipoDeSelector } from '../../entities/picker/kinds';
import type { Tablero } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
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
  | { que: 'renombrar'; entidad: KnowledgeEntity; ancla: Ancla }
  | { que: 'historial' }
  | { que: 'filtros' }
  | { que: 'tableros'; seleccion: string | null }
  | { que: 'compartir'; tablero: Tablero };

export function useOverlayState() {
  const [abierto, setOpen] = useState<Abierto | null>(null);
  const abrir = useMemo(
    (): TaskOverlays => ({
      abrirMenu: (task, ancla) => setOpen({ que: 'menu', task, ancla }),
      abrirEditor: (task, inicial) => setOpen({ que: 'editor', task, inicial }),
      nuevaTarea: (inicial) => setOpen({ que: 'nueva', inicial }),
      elegirEntidad: (task, tipo, ancla) => setOpen({ que: 'entidad', task, tipo, ancla }),
      elegirEstadoExterno: (task, ancla) => setOpen({ que: 'estadoExterno', task, ancla }),
      renombrarEntidad: (entidad, ancla) => setOpen({ que: 'renombrar', entidad, ancla }),
      abrirHistorial: () => setOpen({ que: 'historial' }),
      abrirFiltros: () => setOpen({ que: 'filtros' }),
      administrarTableros: (seleccion) => setOpen({ que: 'tableros', seleccion }),
      compartirTablero: (tablero) => setOpen({ que: 'compartir', tablero }),
    }),
    [],
  );
  /** Leaves alone what was opened in its place. */
  const cerrar = () => setOpen((now) => (now === abierto ? null : now));
  return { abierto, cerrar, abrir };
}
