import { type ReactNode, useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { createMirror } from './createMirror';
import { type RecordingMirror, RecordingMirrorContext } from './RecordingMirrorContext';

/** Lets every page of a person know of the one that records, and steer it. */
export function RecordingSessionProvider({ children }: { children: ReactNode }) {
  const userId = useAuth().user?.id;
  const { selectedWorkspaceId } = useWorkspace();
  const [mirror] = useState(() => createMirror());
  const state = useSyncExternalStore(mirror.subscribe, mirror.getState);
  useEffect(() => (userId ? mirror.join(userId) : undefined), [mirror, userId]);

  const value = useMemo((): RecordingMirror => {
    const { transcript, notes, isSource, stop } = state;
    const peer = state.peer?.workspace_id === selectedWorkspaceId ? state.peer : null;
    return {
      peer,
      transcript,
      notes,
      isSource,
      muted: peer?.muted === true,
      stopEstado: stop && peer?.session === stop.session ? stop.estado : null,
      sendCommand: mirror.sendCommand,
      setNotes: mirror.setNotes,
      startSource: mirror.startSource,
      updateSource: mirror.updateSource,
      stopSource: mirror.stopSource,
    };
  }, [mirror, state, selectedWorkspaceId]);

  return (
    <RecordingMirrorContext.Provider value={value}>{children}</RecordingMirrorContext.Provider>
  );
}
