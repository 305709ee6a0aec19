import { useEffect, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react';
import { getSpeechState } from '../../backend/calls/speech';
import { createRecording } from '../session/recording';
import type { RecordingEvents, RecordingSettings } from '../session/types';
import { lookForSpeakerModels } from '../speakers/models';
import { prepararDeteccionDeVoz } from '../transcript/voiceActivity';

/** The recording of one recorder, which reads what the person has set whenever it needs it. */
export function useGrabacion(settings: RecordingSettings, events: RecordingEvents) {
  const latest = useRef({ settings, events });
  useLayoutEffect(() => {
    latest.current = { settings, events };
  });
  const [recording] = useState(() =>
    createRecording(
      () => latest.current.settings,
      () => latest.current.events,
    ),
  );
  const state = useSyncExternalStore(recording.subscribe, recording.getState);

  // They take a while to come, the first time.
  useEffect(() => {
    void lookForSpeakerModels();
    getSpeechState({ prepare: true }).catch(() => {});
    return prepararDeteccionDeVoz();
  }, []);
  // Without the recorder on the screen it is brought to its end all the same.
  useEffect(() => () => void recording.stopRecording(), [recording]);
  const { workspaceId, isMicMuted, notes } = settings;
  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads which one is open by itself.
  useEffect(() => void recording.moveToOpenWorkspace(), [recording, workspaceId]);
  useEffect(() => recording.mute(isMicMuted), [recording, isMicMuted]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads them by itself.
  useEffect(() => recording.keepNotes(), [recording, notes]);

  return { recording, ...state };
}
