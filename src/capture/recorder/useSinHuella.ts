import { useEffect, useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { hayModeloDeHuella } from '../voice/embedding';
import { hasVoiceFingerprint, loadVoiceFingerprints } from '../voice/fingerprint';

/** Whether the person could enrol their voice, and hasn't. */
export function useSinHuella(): boolean {
  const [sinHuella, setSinHuella] = useState(false);
  useEffect(() => {
    let isOpen = true;
    const look = async () => {
      await loadVoiceFingerprints();
      const canEnrol = !hasVoiceFingerprint() && (await hayModeloDeHuella());
      if (isOpen) setSinHuella(canEnrol);
    };
    void look();
    return () => {
      isOpen = false;
    };
  }, []);
  useWindowEvents({ 'qv:huella-de-voz': () => setSinHuella(!hasVoiceFingerprint()) });
  return sinHuella;
}
