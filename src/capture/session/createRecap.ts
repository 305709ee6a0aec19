import { ServerFunctionError } from '../../backend/caller';
import { createMeeting, type NewMeeting } from '../../backend/calls/recaps';
import type { Meeting } from '../../records/meeting';

/** Outside of its folder where that is gone: what was said needs a place. */
export async function createRecap(workspaceId: string, fields: NewMeeting): Promise<Meeting> {
  try {
    const recap = await createMeeting(workspaceId, fields);
    if (!recap?.id) throw new Error('No se pudo crear el recap');
    return recap;
  } catch (error) {
    const isRefused = error instanceof ServerFunctionError && error.status === 400;
    if (!isRefused || !fields.parent_document_id) throw error;
    return createRecap(workspaceId, { ...fields, parent_document_id: null });
  }
}
