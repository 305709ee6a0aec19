import { useMemo, useState } from 'react';
import type { TipoDeSelector } from '../../entities/picker/kinds';
import type { Tablero } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
import type { ScreenTask } from '../../records/task';
import type { EdicionDeTarea } from '../../taskPieces/editor/edition';
import type { Ancla } from '../../ui/kit';
import type { AdemasEnElMenu, TaskOverlays } from './contexts';

/** The one thing that is open over the tasks. */
export type Abierto =
  | {
      que: 'menu';
      task: ScreenTask;
      ancla: Ancla;
      ademas?: AdemasEnElMenu | undefined;
    }
  | { que: 'editor'; task: ScreenTask; inicial?: EdicionDeTarea }
  | { que: 'nueva'; inicial?: EdicionDeTarea }
  | { que: 'entidad'; task: ScreenTask; tipo: TipoDeSelector; ancla: Ancla; boton?: Element }
  | { que: 'estadoExterno'; task: ScreenTask; ancla: Ancla }
  | { que: 'renombrar'; entidad: KnowledgeEntity; ancla: Ancla }
  | { que: 'historial' }
  | { que: 'filtros' }
  | { que: 'tableros'; seleccion: string | null }
  | { que: 'compartir'; tablero: Tablero };

interface Capa {
  id: number;
  abierto: Abierto;
}

let count = 0;
const capa = (abierto: Abierto): Capa => ({ id: ++count, abierto });

export function useOverlayState() {
  const [capas, setCapas] = useState<readonly Capa[]>([]);
  const abrir = useMemo((): TaskOverlays => {
    const open = (abierto: Abierto) => setCapas(([, ...later]) => [capa(abierto), ...later]);
    /** Until then somebody may be writing something else, which must not go. */
    const openLater = (abierto: Abierto) => setCapas((now) => [...now, capa(abierto)]);
    return {
      abrirMenu: (task, ancla, ademas) => open({ que: 'menu', task, ancla, ademas }),
      abrirEditor: (task) => open({ que: 'editor', task }),
      devolverEdicion: (task, inicial) => openLater({ que: 'editor', task, inicial }),
      nuevaTarea: (inicial) => open({ que: 'nueva', inicial }),
      devolverNueva: (inicial) => openLater({ que: 'nueva', inicial }),
      elegirEntidad: (task, tipo, ancla, boton) =>
        setCapas(([now, ...later]) => {
          const isOpen = boton && now?.abierto.que === 'entidad' && now.abierto.boton === boton;
          return isOpen ? later : [capa({ que: 'entidad', task, tipo, ancla, boton }), ...later];
        }),
      elegirEstadoExterno: (task, ancla) => open({ que: 'estadoExterno', task, ancla }),
      renombrarEntidad: (entidad, ancla) => open({ que: 'renombrar', entidad, ancla }),
      abrirHistorial: () => open({ que: 'historial' }),
      abrirFiltros: () => open({ que: 'filtros' }),
      administrarTableros: (seleccion) => open({ que: 'tableros', seleccion }),
      compartirTablero: (tablero) => open({ que: 'compartir', tablero }),
    };
  }, []);
  const [{ id, abierto } = { id: 0, abierto: null }] = capas;
  /** Leaves alone what was opened in its place. */
  const cerrar = () => setCapas((now) => (now[0]?.id === id ? now.slice(1) : now));
  return { id, abierto, cerrar, abrir };
}
