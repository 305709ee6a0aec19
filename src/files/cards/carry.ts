import type { DragEvent } from 'react';
import type { TipoDeItem } from '../../items/folder';
import { CONCEPT_KIND_OF, referenceTo } from '../../items/references';
import { getDraggedConcept, setDraggedConcept } from '../../ui/drag';
import { type FilesItem, folderOf, nameOf } from '../items/items';

/** Into another folder it moves; a text or a board takes it as a reference. */
export function carry({ dataTransfer }: DragEvent, item: FilesItem, workspaceId: string): void {
  const { type, record } = item;
  setDraggedConcept(dataTransfer, {
    tipo: CONCEPT_KIND_OF[type],
    id: record.id,
    desde: folderOf(item),
    workspace_id: record.workspace_id || workspaceId,
    titulo: nameOf(item),
  });
  if (type !== 'clip' && type !== 'artifact') {
    const { data, canvas } = referenceTo(item);
    const all = { ...data, 'application/qv-canvas-ref': canvas };
    for (const [name, value] of Object.entries(all)) {
      dataTransfer.setData(name, JSON.stringify(value));
    }
  }
  dataTransfer.effectAllowed = 'copyMove';
}

/** What of the section's items was dropped, by kind and number. */
export function droppedItem({ dataTransfer }: DragEvent) {
  const concept = getDraggedConcept(dataTransfer);
  const kinds = Object.entries(CONCEPT_KIND_OF) as [TipoDeItem, string][];
  const type = kinds.find(([, tipo]) => tipo === concept?.tipo)?.[0];
  return type && concept ? { type, id: concept.id } : null;
}
