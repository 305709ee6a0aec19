import type { ProyectoActual } from '../../items/move/rules';
import type { RelatedEntities } from '../../records/task';
import { itemAMoverDeTarea } from '../../taskPieces/moving';
import type { DraggedConcept } from '../../ui/drag';

interface LooseRecord {
  id: number | string;
  workspace_id: string;
  titulo: string;
  related_entities?: RelatedEntities | null;
}

/** A task without a project, or a proposal of a meeting that nobody took. */
export interface LooseEntry {
  tipo: 'tarea' | 'accionable';
  item: LooseRecord;
  /** The card of the board that it is dragged out of. */
  desde?: string | number | null;
}

export const looseItemKey = ({ tipo, item }: LooseEntry): string =>
  `${tipo === 'tarea' ? 't' : 'a'}:${item.id}`;

type LooseConcept = DraggedConcept & {
  actuales?: ProyectoActual[];
  relacionadas?: RelatedEntities | null;
};

/** An entry as projects, watchlists and entities elsewhere take it. */
export function looseItemDragRecord(
  { tipo, item }: LooseEntry,
  card: LooseEntry['desde'] = null,
): LooseConcept {
  const { id, workspace_id, titulo, related_entities = null } = item;
  const record = {
    tipo,
    id,
    workspace_id,
    titulo,
    desde: card === null ? null : String(card),
    desdeTarjeta: card,
    fila: item,
  };
  if (tipo !== 'tarea') return record;
  const { actuales } = itemAMoverDeTarea({ id, title: titulo, related_entities }, workspace_id);
  return { ...record, actuales, relacionadas: related_entities };
}

/** Within the panel tasks are put in order among tasks, and proposals among proposals. */
export const canReorder = (dragged: LooseEntry | null, target: LooseEntry): boolean =>
  dragged !== null &&
  (dragged.desde ?? null) === null &&
  dragged.tipo === target.tipo &&
  looseItemKey(dragged) !== looseItemKey(target);
