import { useEffect, useEffectEvent, useRef } from 'react';
import { avisarGrabacionSinVoz } from '../../backend/calls/speech';
import { isDesktopApp } from '../../platform/detect';
import type { Recording } from '../session/recording';

const EVERY_MS = 60_000;
/** Minutes of silence before the first, the second and the third notice. */
const UMBRALES = [15, 45, 105] as const;

interface AvisosSinVozOptions {
  recording: Recording;
  isRecording: boolean;
  workspaceId: string | null;
  title: string;
}

/** Somebody may have forgotten that they are recording. */
export function useAvisosSinVoz({ recording, isRecording, ...of }: AvisosSinVozOptions): void {
  const sent = useRef(0);
  const look = useEffectEvent(() => {
    const minutos = recording.silentMinutes();
    if (minutos < UMBRALES[0]) sent.current = 0;
    if (minutos < (UMBRALES[sent.current] ?? Number.POSITIVE_INFINITY)) return;
    sent.current += 1;
    if (!of.workspaceId) return;
    const donde = isDesktopApp() ? 'escritorio' : 'web';
    avisarGrabacionSinVoz(of.workspaceId, { minutos, titulo: of.title.trim(), donde }).catch(
      (error) => console.warn('[rec] aviso de grabación sin voz:', error),
    );
  });
  useEffect(() => {
    if (!isRecording) return;
    sent.current = 0;
    const timer = setInterval(() => look(), EVERY_MS);
    return () => clearInterval(timer);
  }, [isRecording]);
}
