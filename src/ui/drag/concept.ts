/** What is being dragged, whatever section it comes from. */
export interface DraggedConcept {
  tipo: string;
  id: string | number;
  workspace_id?: string | number;
  titulo?: string;
  /** Where it comes from: its parent's id, or "recap:" and the recap's id. */
  desde?: string | number | null;
  [field: string]: unknown;
}

const CONCEPT_TYPE = 'application/x-qv-concepto';
const KIND_PREFIX = `${CONCEPT_TYPE}-`;

let inMemory: DraggedConcept | null = null;

export const draggedConceptInMemory = () => inMemory;

/** For drags that follow the pointer instead of the browser's own. */
export function rememberDraggedConcept(concept: DraggedConcept | null | undefined): void {
  inMemory = concept ?? null;
}

/**
 * Gives a native drag its concept. While it hovers a browser shows only the types of a drag, so the
 * kind is written into one of them.
 */
export function setDraggedConcept(
  transfer: DataTransfer | null | undefined,
  concept: DraggedConcept,
): DraggedConcept | null {
  if (!isConcept(concept)) return null;
  inMemory = concept;
  try {
    transfer?.setData(CONCEPT_TYPE, JSON.stringify(concept));
    transfer?.setData(KIND_PREFIX + concept.tipo, String(concept.id));
    if (concept.titulo && !transfer?.types.includes('text/plain')) {
      transfer?.setData('text/plain', concept.titulo);
    }
  } catch {
    // The concept in memory still serves this page.
  }
  return concept;
}

/** Whether one of these kinds (a list, or a text with blanks between them) is being dragged. */
export function draggedConceptIs(
  transfer: DataTransfer | null | undefined,
  kinds: string | readonly string[],
): boolean {
  const kind = draggedKind(transfer);
  return kind !== null && listOf(kinds).includes(kind);
}

/** The whole concept, on drop. It may come from another page: the server decides what it allows. */
export function getDraggedConcept(
  transfer: DataTransfer | null | undefined,
): DraggedConcept | null {
  try {
    const concept: unknown = JSON.parse(transfer?.getData(CONCEPT_TYPE) ?? '');
    if (isConcept(concept)) return concept;
  } catch {
    // Nothing readable travelled along.
  }
  return inMemory;
}

export const listOf = (kinds: string | readonly string[]) =>
  typeof kinds === 'string' ? kinds.split(/\s+/).filter(Boolean) : kinds;

function draggedKind(transfer: DataTransfer | null | undefined): string | null {
  if (inMemory) return inMemory.tipo;
  const type = transfer?.types.find((candidate) => candidate.startsWith(KIND_PREFIX));
  return type?.slice(KIND_PREFIX.length) || null;
}

function isConcept(value: unknown): value is DraggedConcept {
  const { tipo, id } = (value ?? {}) as Partial<DraggedConcept>;
  return typeof tipo === 'string' && tipo !== '' && id !== null && id !== undefined;
}
