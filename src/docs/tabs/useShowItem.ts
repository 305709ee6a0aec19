import { shownAs } from '../../items/storedFile/kinds';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import { useDocsActions, useDocsHost } from '../contexts';
import type { ItemToOpen } from '../items';
import type { TabPlace } from './rules';

/**
 * Opens an item in its tab. A recap that is being recorded is in the recorder, and a file that the page can't
 * show is for other programs.
 */
export function useShowItem() {
  const { open } = useDocsActions();
  const { workspaceId, isWorkspaceRecording, recordingMeetingId, onMaximizeRecording } =
    useDocsHost();
  const files = useStoredFiles(workspaceId);
  return (item: ItemToOpen, where?: TabPlace) => {
    const isRecorded = item.type === 'recap' && String(item.id) === String(recordingMeetingId);
    if (isWorkspaceRecording && isRecorded) onMaximizeRecording();
    else if (item.file && !shownAs(item.file)) void files.openOutside(item.file);
    else open(item, where);
  };
}
