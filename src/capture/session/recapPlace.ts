import { moveMeetingToWorkspace, updateMeeting } from '../../backend/calls/recaps';
import { notifyDataChanged } from '../../backend/dataChanged';

interface Origin {
  workspaceId: string;
  /** The folder under which the recording was started. */
  parentDocumentId: number | null;
}

/** The workspace that a running recap is in: it follows the user. */
export function createRecapPlace({ workspaceId: origin, parentDocumentId }: Origin) {
  let workspaceId = origin;
  let moving: Promise<void> | null = null;

  async function move(id: number, to: string): Promise<void> {
    try {
      await moveMeetingToWorkspace(id, to);
      workspaceId = to;
      // A recap that moves leaves its folder; back at home it returns to it.
      if (to === origin && parentDocumentId !== null) {
        await updateMeeting(id, { parent_document_id: parentDocumentId });
      }
      notifyDataChanged('meeting', to);
    } catch (error) {
      console.warn('[rec] no se pudo pasar el recap al workspace abierto:', error);
    }
  }

  return {
    get workspaceId() {
      return workspaceId;
    },
    /** A new recap begins there. */
    beginAt(to: string): void {
      workspaceId = to;
    },
    async moveTo(id: number | null, selected: () => string | null): Promise<void> {
      while (moving) await moving;
      const to = selected();
      if (id === null || !to || String(to) === String(workspaceId)) return;
      moving = move(id, to).finally(() => {
        moving = null;
      });
      await moving;
    },
  };
}
