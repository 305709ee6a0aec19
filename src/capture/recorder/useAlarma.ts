import { useEffect } from 'react';
import { traducir } from '../../i18n';
import { mostrarError } from '../../ui/kit';

/** Whoever talks looks elsewhere, mostly in another tab. */
export function useAlarma(alarm: string | null): void {
  useEffect(() => {
    if (!alarm) return;
    const before = document.title;
    document.title = `⚠ ${traducir('Revisá la grabación')}`;
    mostrarError(alarm);
    return () => {
      document.title = before;
    };
  }, [alarm]);
}
