import { useRef } from 'react';
import { lastWishes } from '../../../backend/lastWish';
import { traducir } from '../../../i18n';
import { textoDeError } from '../../textoDeError';
import { mostrarError } from './avisos';

interface CambioRapido<Value> {
  /** What is shown now, and what is wanted. */
  from: Value;
  to: Value;
  show: (value: Value) => void;
  save: (value: Value) => Promise<unknown>;
  /** What failed, where the server gives no reason. */
  error?: string;
}

/**
 * For switches, which people press faster than they are saved: shows what is wanted, saves the last
 * wish, and where that fails shows what the server has and says so. `tell` gets that sentence, and an
 * empty one as something new is tried. Each thing has a key. Answers whether there is nothing more to
 * wait for.
 */
export function useCambioRapido<Value>(tell: (sentence: string) => void = tellBelow) {
  const settle = useRef(lastWishes<Value>());
  return async function cambiar(
    key: string,
    { from, to, show, save, error = traducir('No se pudo guardar.') }: CambioRapido<Value>,
  ): Promise<boolean> {
    tell('');
    show(to);
    const settled = await settle.current(key, { from, to, save });
    if (settled?.error) {
      show(settled.saved);
      tell(textoDeError(settled.error, error));
    }
    return settled !== null;
  };
}

const tellBelow = (sentence: string) => sentence && mostrarError(sentence);
