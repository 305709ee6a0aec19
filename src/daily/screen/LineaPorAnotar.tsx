import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import { Button } from '../../ui/Button';
import { withLine } from '../text/withLine';
import { useDailyScreen } from './context';
import styles from './LineaPorAnotar.module.css';

interface LineaPorAnotarProps {
  linea: { texto: string; id: number };
  onAnotada: () => void;
}

/** Puts a line at the end of today's note. Where that can't be, the text stays on the screen. */
export function LineaPorAnotar({ linea, onAnotada }: LineaPorAnotarProps) {
  const { store, isReadOnly, goToDate } = useDailyScreen();
  const [motivo, setMotivo] = useState<string | null>(null);
  const taken = useRef<number>(undefined);

  async function anotar() {
    setMotivo(null);
    const today = isoDay();
    try {
      const day = await store.loadDay(today);
      if (day.getView().closed_at || isReadOnly) {
        return setMotivo(traducir('La nota de hoy está cerrada. Esto quedó sin anotar:'));
      }
      day.change((content) => withLine(content, linea.texto));
      void goToDate(today);
      onAnotada();
    } catch (error) {
      console.error('[DailyNotes] appendLine:', error);
      setMotivo(traducir('No se pudo anotar en la nota de hoy:'));
    }
  }

  const anotarUnaVez = useEffectEvent(() => {
    if (taken.current === linea.id) return;
    taken.current = linea.id;
    void anotar();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every line once.
  useEffect(() => anotarUnaVez(), [linea.id]);

  if (!motivo) return null;
  return (
    <div role="alert" className={styles.unsaved}>
      <div>
        <p>{motivo}</p>
        <p className={styles.line}>{linea.texto}</p>
      </div>
      <Button size="sm" onClick={() => void anotar()}>
        {traducir('Reintentar')}
      </Button>
      <Button size="sm" variant="quiet" onClick={onAnotada}>
        {traducir('Descartar')}
      </Button>
    </div>
  );
}
