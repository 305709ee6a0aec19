import { useDocsActions, useDocsHost } from '../contexts';
import type { ItemToOpen } from '../items';

/** Opens an item in its tab. A recap that is being recorded is in the recorder. */
export function useShowItem() {
  const { open } = useDocsActions();
  const { isWorkspaceRecording, recordingMeetingId, onMaximizeRecording } = useDocsHost();
  return (item: ItemToOpen, where?: 'own') => {
    const isRecorded = item.type === 'recap' && String(item.id) === String(recordingMeetingId);
    if (isWorkspaceRecording && isRecorded) onMaximizeRecording();
    else open(item, where);
  };
}
