import { useEffect, useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import { readText, removeKey } from '../../platform/storage';

const TOUR_KEY = 'qv_offer_tour';
const TOUR_AFTER_MS = 1_000;
const VOICE_FOR_MS = 20_000;

/** The tour that the first steps in a new workspace have left to be shown or offered here. */
export function useOfertaDeTour(workspaceId: string | null): void {
  useEffect(() => {
    const left = readText(TOUR_KEY);
    if (!workspaceId || (left !== 'start' && left !== '1')) return;
    const timer = setTimeout(() => {
      removeKey(TOUR_KEY);
      sendWindowEvent('qv:start-onboarding-tour', left === '1' ? { offer: true } : {});
    }, TOUR_AFTER_MS);
    return () => clearTimeout(timer);
  }, [workspaceId]);
}

/** After a recording: for a while, whether to enrol the person's voice. */
export function useOfertaDeVoz() {
  const [since, setSince] = useState<number | null>(null);
  useWindowEvents({
    'qv:oferta-mi-voz': () => setSince(Date.now()),
    'qv:huella-de-voz': () => setSince(null),
  });
  useEffect(() => {
    if (since === null) return;
    const timer = setTimeout(() => setSince(null), VOICE_FOR_MS);
    return () => clearTimeout(timer);
  }, [since]);
  return { ofrecida: since !== null, retirar: () => setSince(null) };
}
