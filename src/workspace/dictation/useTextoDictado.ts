import { useRef, useState } from 'react';
import { useAuth } from '../../backend/session';
import { useDictado } from '../../capture/dictation';
import { conPalabras } from './conPalabras';

/** A text that is spoken, typed, or both. */
export function useTextoDictado(workspaceId: string, puedeDictar: boolean) {
  const { getToken } = useAuth();
  const [texto, setTexto] = useState('');
  /** Where the words belong that are being heard. */
  const lugar = useRef(0);
  const campo = useRef<HTMLTextAreaElement>(null);
  const dictado = useDictado({
    workspaceId,
    getToken,
    enseguida: puedeDictar,
    onWords(palabras) {
      setTexto((typed) => conPalabras(typed, palabras, lugar.current));
      campo.current?.focus();
    },
  });
  return {
    ...dictado,
    texto,
    campo,
    escribir(typed: string) {
      // Whoever types has said what there was to say.
      dictado.terminar();
      setTexto(typed);
    },
    vaciar: () => setTexto(''),
    escuchar() {
      lugar.current = texto.length;
      dictado.escuchar();
    },
  };
}
