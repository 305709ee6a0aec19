import { useState } from 'react';
import { readText, writeText } from '../../../platform/storage';

/**
 * A switch that stays as it was left, such as a folded list. While `soloLocal` holds it is another
 * one, off at first and never stored.
 */
export function useToggleGuardado(
  key: string,
  porDefecto = false,
  soloLocal = false,
): [value: boolean, toggle: () => void] {
  const [stored, setStored] = useState(() => {
    const text = readText(key);
    return text === null ? porDefecto : text === 'true';
  });
  const [local, setLocal] = useState(false);
  const [wasLocal, setWasLocal] = useState(soloLocal);
  if (wasLocal !== soloLocal) {
    setWasLocal(soloLocal);
    setLocal(false);
  }

  if (soloLocal) return [local, () => setLocal(!local)];
  const toggle = () => {
    writeText(key, String(!stored));
    setStored(!stored);
  };
  return [stored, toggle];
}
