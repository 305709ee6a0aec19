import { useMemo, useState } from 'react';
import { isSameId } from '../../backend/madeHere';
import { toggled } from '../../records/toggled';
import { useIdPedido, useTaskActions, useTaskViewState } from '../screen/contexts';
import { useWriting } from '../screen/writing';
import type { GruposDeVista } from '../views/columns';
import type { AccionesDeColumna } from './FilaDeColumna';
import { claveDeNueva, lineasDelTimeline, type Nueva } from './lines';
import type { FilaDeTimeline } from './rows';

interface Options extends Pick<GruposDeVista, 'columnas' | 'onRenombrar'> {
  filas: readonly FilaDeTimeline[];
}

/** The lines of the grid: which are folded away, and in which one somebody writes. */
export function useLineas({ filas, columnas, onRenombrar }: Options) {
  const { fila, elegirFila } = useTaskViewState();
  const { crearEnGrupo } = useTaskActions();
  const [plegadas, setPlegadas] = useState<readonly string[]>([]);
  /** The line whose title is being written. */
  const [escrita, escribirEn] = useState<string | null>(null);
  const [nueva, setNueva] = useState<Nueva | null>(null);
  useWriting('group', nueva?.colId ?? null);
  const { lista, alto } = useMemo(
    () => lineasDelTimeline(filas, { plegadas, nueva }),
    [filas, plegadas, nueva],
  );
  const pedida = useIdPedido();
  const wanted =
    pedida !== null &&
    lista.find((linea) => linea.tipo === 'tarea' && isSameId(linea.item.task.id, pedida));
  const acciones: AccionesDeColumna = {
    plegadas,
    onRenombrar,
    fijada: fila?.id ?? null,
    alFijar(id) {
      const col = columnas.find((each) => each.id === id);
      elegirFila(col ? { id: col.id, nombre: col.label } : null);
    },
    alPlegar: (id) => setPlegadas((ids) => toggled(ids, id)),
    alEscribirNueva: (colId) => setNueva({ colId, texto: '' }),
    async alCrear({ id: colId, nacimiento }, texto) {
      setNueva(null);
      // What could not be created comes back into its field.
      if (texto && nacimiento && !(await crearEnGrupo(texto, nacimiento))) {
        setNueva({ colId, texto });
      }
    },
  };
  return {
    lineas: lista,
    altoTotal: alto,
    escrita,
    escribirEn,
    fija: escrita ?? claveDeNueva(nueva) ?? (wanted ? wanted.clave : null),
    acciones,
  };
}
