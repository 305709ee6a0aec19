import { PanelRightClose, Sparkles, WandSparkles } from 'lucide-react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import {
  AsaDeRedimension,
  EstadoVacio,
  PanelPlegado,
  useAnchoRedimensionable,
  type usePanelPlegable,
} from '../../ui/kit';
import { useOrden } from '../day/extensions';
import { useActiveNote, useDailyScreen, useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { HallazgosDelDia } from './HallazgosDelDia';
import styles from './IntelligencePanel.module.css';

interface IntelligencePanelProps {
  panel: ReturnType<typeof usePanelPlegable>;
}

/** What was found in the note of the active day. */
export function IntelligencePanel({ panel }: IntelligencePanelProps) {
  const day = useActiveNote();
  const ancho = useAnchoRedimensionable({
    storageKey: 'qv_intelligence_right_width',
    min: 200,
    max: 520,
    defaultWidth: 268,
    side: 'left',
  });

  if (panel.cerrada) {
    return (
      <PanelPlegado
        side="right"
        title={traducir('Inteligencia')}
        icon={Sparkles}
        onExpand={panel.alternar}
        tour="intelligence-panel"
      />
    );
  }
  return (
    <aside
      aria-label={traducir('Inteligencia')}
      data-tour="intelligence-panel"
      data-cubre={panel.esAngosto || undefined}
      className={styles.panel}
      style={panel.esAngosto ? undefined : { width: ancho.width }}
    >
      {!panel.esAngosto && <AsaDeRedimension side="left" onMouseDown={ancho.onResizeMouseDown} />}
      <header className={styles.header}>
        <h2>Intelligence</h2>
        {day && <Refactorizar day={day} />}
        <IconButton size="sm" label={traducir('Contraer panel')} onClick={panel.alternar}>
          <PanelRightClose size={15} />
        </IconButton>
      </header>
      {day ? (
        <HallazgosDelDia key={day.date} day={day} />
      ) : (
        <EstadoVacio compact title={traducir('Hacé foco en un día para analizar')} />
      )}
    </aside>
  );
}

function Refactorizar({ day }: { day: DayNote }) {
  const { isReadOnly } = useDailyScreen();
  const isClosed = useDayFact(day, ({ closed_at }) => Boolean(closed_at));
  const orden = useOrden();
  if (!orden || isReadOnly || isClosed) return null;
  return (
    <IconButton
      size="sm"
      label={traducir('Refactorizar la nota')}
      disabled={orden.refactor !== null}
      onClick={() => orden.refactorizar(day.date)}
    >
      <WandSparkles size={14} />
    </IconButton>
  );
}
