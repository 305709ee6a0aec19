/*
 * Turns a drop on an entity into a saved change and gives a screen the handlers for it. While
 * something is dragged, `marcas` and `encima` say whether an entity takes it; `soltar` checks
 * again with the full concept and starts `drop`. A move first goes through a question and is saved
 * in that question's callback, while the other actions are applied at once and saved after. Either
 * way the screen's own steps, if it gave any, end in `listo` or `deshacer`.
 */
import type { DragEvent, ReactNode } from 'react';
import { assignActionItemEntity } from '../../backend/calls/actionItems';
import { updateTaskRelations } from '../../backend/calls/tasks';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { DestinoDeMover } from '../../items/move/rules';
import type { ItemAMover } from '../../items/move/types';
import { useArchivar } from '../../items/move/useArchivar';
import { useMoverAProyecto } from '../../items/move/useMoverAProyecto';
import { usePreguntarMoverOSumar } from '../../items/move/usePreguntarMoverOSumar';
import { isUnconfirmed, type KnowledgeEntity } from '../../records/entity';
import type { RelatedEntities } from '../../records/task';
import { entidadesDeTarea } from '../../records/taskRelations';
import {
  type DraggedConcept,
  draggedConceptInMemory,
  draggedConceptIs,
  getDraggedConcept,
} from '../../ui/drag';
import { avisar, cambioOptimista, ofrecerDeshacer } from '../../ui/kit';
import {
  type AccionAlSoltar,
  accionAlSoltarEnEntidad,
  dropKindOf,
  SE_SUELTAN,
  TODAS_LAS_MARCAS,
} from './accionAlSoltarEnEntidad';
import { useDraggedConcept } from './useDraggedConcept';

/** What a screen shows of a drop until it is saved. */
interface PasosPropios {
  /**
   * Called when saving did not work out, or when a move was not made.
   */
  deshacer: () => void;
  /**
   * Called once the change is saved.
   */
  listo: () => void;
}

export interface DropOptions {
  workspaceId: string;
  canWrite: boolean;
  /** Called when something is dropped, for a screen that shows it before it is saved. */
  alSoltar?: (
    concepto: DraggedConcept,
    entidad: KnowledgeEntity,
    accion: AccionAlSoltar,
  ) => PasosPropios | null;
}

export interface DropOnEntity {
  /** Of the element that stands for the entity: `data-suelta`. */
  marcas: (entity: KnowledgeEntity) => string | undefined;
  /**
   * For dragover: accepts the drag or leaves it refused.
   */
  encima: (event: DragEvent, entity: KnowledgeEntity) => void;
  /**
   * For drop: does nothing, and lets the event go on, when the entity doesn't take the concept.
   */
  soltar: (event: DragEvent, entity: KnowledgeEntity) => void;
  /** The question whether something moves or belongs to both, while there is one. */
  elemento: ReactNode;
}

/** How the screen shows each move, once somebody has said that it is one. */
const shownAs = new WeakMap<ItemAMover, () => PasosPropios | null | undefined>();

/** Lets everything that is dragged in the workspace be dropped on entities. */
export function useSoltarEnEntidad({ workspaceId, canWrite, alSoltar }: DropOptions): DropOnEntity {
  const { getToken } = useAuth();
  const { archivar } = useArchivar();
  const dragged = useDraggedConcept();
  const mover = useMoverAProyecto();
  const { pedir, elemento } = usePreguntarMoverOSumar(async (item, ...change) => {
    // The steps are found by the identity of the item that `drop` registered, and a copy of it
    // would find none. Calling them here, and not at the drop, keeps the screen unchanged until
    // the question has been answered.
    const steps = shownAs.get(item)?.();
    const isMoved = await mover(item, ...change);
    if (isMoved) steps?.listo();
    else steps?.deshacer();
    return isMoved;
  });

  /** A drag from another window tells only its kind before it is dropped. */
  const takes = (transfer: DataTransfer, entity: KnowledgeEntity) => {
    // With the concept in memory the whole rule applies, including where it comes from. Without it
    // only the kind can be asked, so this may say yes to something that `soltar` then turns down.
    const concept = draggedConceptInMemory();
    return concept
      ? accionAlSoltarEnEntidad(concept, entity)
      : !isUnconfirmed(entity) && draggedConceptIs(transfer, SE_SUELTAN);
  };

  async function drop(concept: DraggedConcept, entity: KnowledgeEntity, at: DragEvent) {
    const action = accionAlSoltarEnEntidad(concept, entity);
    if (!action) return;
    const related = concept.relacionadas as RelatedEntities | undefined;
    const isAboutIt = entidadesDeTarea({ related_entities: related }).has(String(entity.id));
    // A task that already has this tag needs no saving, and an undo offered for it would take away
    // a tag that was there before the drag.
    if (action === 'relacion' && isAboutIt) return;
    // The concept's own workspace goes before the screen's: something of workspace 3 dropped on a
    // screen of workspace 5 is saved, and announced, under "3".
    const own = String(concept.workspace_id ?? workspaceId);
    const ancla = { x: at.clientX, y: at.clientY };
    if (action === 'mover') {
      const item = itemOf(concept, own);
      // Must be registered before `pedir`, whose callback looks the item up. A weak map lets the
      // entry go together with the item, also when nobody answers the question.
      shownAs.set(item, () => alSoltar?.(concept, entity, action));
      await pedir(item, destinationOf(entity), ancla);
      return;
    }
    // Declared out here because `aplicar` fills it, while `deshacer` and the line after the saving
    // read it.
    let steps: PasosPropios | null | undefined;
    const { ok } = await cambioOptimista({
      aplicar() {
        steps = alSoltar?.(concept, entity, action);
      },
      async guardar() {
        if (action === 'asociar') {
          const { id, canonical_name: nombre } = entity;
          await archivar({ ...concept, workspace_id: own }, { id, nombre });
        } else await relate(concept, entity, own, getToken());
        // Reached only if the saving above did not throw, so listeners aren't told of a change
        // that failed.
        eventBus.emit('tasks:updated', { workspaceId: own });
      },
      deshacer: () => steps?.deshacer(),
      error: traducir('No se pudo mover.'),
    });
    if (ok) steps?.listo();
  }

  return {
    marcas(entity) {
      if (!canWrite || isUnconfirmed(entity)) return undefined;
      // Nothing is known to be dragged in this page, which is also so during a drag from another
      // window: the entity then shows the marks of all kinds that can be dropped.
      if (!dragged) return TODAS_LAS_MARCAS;
      return accionAlSoltarEnEntidad(dragged, entity) ? dropKindOf(dragged.tipo) : undefined;
    },
    encima(event, entity) {
      if (!canWrite || !takes(event.dataTransfer, entity)) return;
      // Browsers refuse a drop unless dragover is cancelled, so returning before this line is what
      // turns a drag down.
      event.preventDefault();
      event.dataTransfer.dropEffect = 'move';
    },
    soltar(event, entity) {
      const concept = getDraggedConcept(event.dataTransfer);
      // At the drop the data can be read, so the whole rule is checked here even if `encima` had
      // only the kind to go by. A task that comes from project 7 ends here when dropped on entity
      // 7.
      if (!canWrite || !concept || !accionAlSoltarEnEntidad(concept, entity)) return;
      event.preventDefault();
      // Keeps a drop target further out from handling the same drop. useDraggedConcept still hears
      // it, because it listens on the window in the capture phase, which comes first.
      event.stopPropagation();
      void drop(concept, entity, event);
    },
    elemento,
  };
}

/**
 * Saves a 'relacion' and tells the person. An action item is assigned its organization, with a
 * plain notice; a task gets a tag added, with an offer to undo it. A failing call throws before
 * either message, and `cambioOptimista` in `drop` deals with it.
 */
async function relate(
  { tipo, id, titulo }: DraggedConcept,
  entity: KnowledgeEntity,
  workspaceId: string,
  token: string | null,
): Promise<void> {
  const names = { n: titulo || traducir('Sin título'), e: entity.canonical_name };
  const message = traducir('«{{n}}» quedó en «{{e}}».', names);
  if (tipo === 'accionable') {
    const row = { actionableId: Number(id), taskId: null };
    const place = { ...row, tipo: 'organization', entityId: entity.id } as const;
    await assignActionItemEntity(workspaceId, place, token);
    avisar(message);
  } else {
    // Alone: what others tagged it with since the drag began stays.
    const added = { id: entity.id, name: entity.canonical_name };
    await updateTaskRelations(id, workspaceId, {}, token, { sumar: [added], sacar: [] });
    ofrecerDeshacer({
      message,
      async onUndo() {
        // Takes away just the tag that this drop added, then announces it, since the event sent
        // after the drop is long past.
        await updateTaskRelations(id, workspaceId, {}, token, { sumar: [], sacar: [added] });
        eventBus.emit('tasks:updated', { workspaceId });
      },
    });
  }
}

/**
 * 'mover' comes back for tasks and action items alone, so whatever is not 'accionable' is a task
 * here. `actuales` falls back to an empty list when the drag carried no array.
 */
const itemOf = (concept: DraggedConcept, workspaceId: string): ItemAMover => ({
  tipo: concept.tipo === 'accionable' ? 'accionable' : 'tarea',
  id: concept.id,
  workspace_id: workspaceId,
  titulo: concept.titulo ?? '',
  actuales: Array.isArray(concept.actuales) ? concept.actuales : [],
});

/**
 * Writes the entity as a destination with itself as the one project: id 7 gives the key "p:7".
 */
function destinationOf({ id, canonical_name: nombre }: KnowledgeEntity): DestinoDeMover {
  return { clave: `p:${id}`, tipo: 'proyecto', id, nombre, proyectos: [{ id, nombre }] };
}
