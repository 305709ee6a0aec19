import { useEffect, useEffectEvent } from 'react';
import type { Seccion } from '../types';

/** Command with 1 to 6. */
const ATAJOS_DE_SECCION: readonly Seccion[] = [
  'dailynotes',
  'transcriber',
  'tasks',
  'calendar',
  'docs',
  'status',
];

interface Atajos {
  alternarPaleta: () => void;
  irASeccion: (seccion: Seccion) => void;
  /** Escape that nothing over the page has taken. */
  alEscape: () => void;
}

export function useAtajos({ alternarPaleta, irASeccion, alEscape }: Atajos): void {
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    const { key, metaKey, ctrlKey } = event;
    const seccion = metaKey && /^[1-6]$/.test(key) && ATAJOS_DE_SECCION[Number(key) - 1];
    if (key === 'Escape') return alEscape();
    if (seccion) irASeccion(seccion);
    else if ((metaKey || ctrlKey) && key.toLowerCase() === 'k') alternarPaleta();
    else return;
    event.preventDefault();
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKey(event);
    window.addEventListener('keydown', listener);
    return () => window.removeEventListener('keydown', listener);
  }, []);
}
