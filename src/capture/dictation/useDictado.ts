import { useEffect, useState, useSyncExternalStore } from 'react';
import { getSpeechState, type Token } from '../../backend/calls/speech';
import { useLatest } from '../../ui/useLatest';
import { createDictado } from './createDictado';

interface Dictado {
  /** Another workspace is another dictation: give the component that uses it a `key`. */
  workspaceId: string;
  getToken: () => Token;
  onWords: (words: string) => void;
  /** Listens from the beginning. */
  enseguida: boolean;
}

/** Short speech for a field. The microphone is open only while the person is asked to speak. */
export function useDictado({ workspaceId, getToken, onWords, enseguida }: Dictado) {
  const latest = useLatest({ onWords, enseguida });
  const [dictado] = useState(() =>
    createDictado({ workspaceId, getToken, onWords: (words) => latest().onWords(words) }),
  );
  const state = useSyncExternalStore(dictado.subscribe, dictado.getState);
  useEffect(() => {
    const close = dictado.open();
    if (latest().enseguida) {
      getSpeechState({ prepare: true }).catch(() => {});
      dictado.escuchar();
    }
    return close;
  }, [dictado, latest]);
  const { escuchar, terminar, olvidar, reintentar } = dictado;
  return { ...state, escuchar, terminar, olvidar, reintentar };
}
