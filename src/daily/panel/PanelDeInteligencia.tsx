import { PanelRightClose, Sparkles, WandSparkles } from 'lucide-react';
import type { RefObject } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import {
  AsaDeRedimension,
  EstadoVacio,
  PanelPlegado,
  useAnchoRedimensionable,
  usePanelPlegable,
} from '../../ui/kit';
import { useOrden } from '../day/extensions';
import { useActiveDay, useDailyScreen } from '../screen/context';
import { HallazgosDelDia } from './HallazgosDelDia';
import styles from './PanelDeInteligencia.module.css';

/** What was found in the note of the active day. `frame` holds both. */
export function PanelDeInteligencia({ frame }: { frame: RefObject<HTMLElement | null> }) {
  const { store, activeDate } = useDailyScreen();
  const active = useActiveDay();
  const panel = usePanelPlegable('qv_intelligence_collapsed', frame);
  const ancho = useAnchoRedimensionable({
    storageKey: 'qv_intelligence_right_width',
    ...{ min: 200, max: 520, defaultWidth: 268, side: 'left' },
  });
  const day = active ? store.day(activeDate) : undefined;

  if (panel.cerrada) {
    return (
      <PanelPlegado
        side="right"
        title={traducir('Inteligencia')}
        icon={Sparkles}
        onExpand={panel.alternar}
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
        {day && !active?.closed_at && <Refactorizar date={day.date} />}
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

function Refactorizar({ date }: { date: string }) {
  const { isReadOnly } = useDailyScreen();
  const orden = useOrden();
  if (!orden || isReadOnly) return null;
  return (
    <IconButton
      size="sm"
      label={traducir('Refactorizar la nota')}
      disabled={orden.refactor !== null}
      onClick={() => orden.refactorizar(date)}
    >
      <WandSparkles size={14} />
    </IconButton>
  );
}
