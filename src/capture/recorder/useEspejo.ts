import { useEffect, useEffectEvent } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { useRecordingMirror } from '../mirror';

interface EspejoOptions {
  isRecording: boolean;
  title: string;
  workspaceId: string | null;
  transcript: string;
  notes: string;
  muted: boolean;
  setMuted: (muted: boolean) => void;
  /** They come as this recorder keeps them. */
  setNotes: (notes: string) => void;
}

/** Shows the recording on the person's other devices, and does what they ask for there. */
export function useEspejo({ isRecording, setMuted, setNotes, ...shown }: EspejoOptions): void {
  const mirror = useRecordingMirror();
  const { title, transcript, notes, muted, workspaceId } = shown;

  const receive = useEffectEvent(setNotes);
  const begin = useEffectEvent(() => {
    mirror?.startSource(
      { title, workspaceId },
      {
        onCommand: (action) =>
          action === 'stop' ? sendWindowEvent('qv-stop-recording') : setMuted(action === 'mute'),
        onRemoteNotes: (text) => receive(text),
      },
    );
    mirror?.updateSource({ transcript, notes, muted });
  });
  const end = useEffectEvent(() => mirror?.stopSource());
  useEffect(() => {
    if (!isRecording) return;
    begin();
    return () => end();
  }, [isRecording]);

  const update = useEffectEvent(
    (patch: Parameters<NonNullable<typeof mirror>['updateSource']>[0]) =>
      isRecording ? mirror?.updateSource(patch) : undefined,
  );
  useEffect(() => update({ transcript }), [transcript]);
  useEffect(() => update({ notes }), [notes]);
  useEffect(() => update({ muted, meta: { title, workspaceId } }), [muted, title, workspaceId]);
}
