import type { DragEvent } from 'react';
import { setDraggedConcept } from '../ui/drag';
import type { ItemOfRecap } from './store/leftovers';

/** Gives a native drag a proposal, which projects, watchlists and entities elsewhere take too. */
export function dragProposal({ dataTransfer }: DragEvent, r: ItemOfRecap, workspaceId: string) {
  const { actionable_id: id, project } = r;
  dataTransfer.setData('text/plain', `a:${r.id}`);
  dataTransfer.effectAllowed = 'move';
  if (id === null) return;
  setDraggedConcept(dataTransfer, {
    tipo: 'accionable',
    id,
    workspace_id: workspaceId,
    titulo: r.title,
    desde: `recap:${r.meeting_id}`,
    actuales: project ? [{ id: project.id, nombre: project.canonical_name }] : [],
  });
}
