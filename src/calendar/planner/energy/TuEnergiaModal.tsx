import { X } from 'lucide-react';
import { useId } from 'react';
import { traducir } from '../../../i18n';
import type { PlannerPrefs } from '../../../records/profile';
import { Button, IconButton } from '../../../ui/Button';
import { DialogFrame } from '../../../ui/DialogFrame';
import { computeDayZones } from '../dayZones';
import { usePlannerPrefs } from '../usePlannerPrefs';
import { EditorDeEnergia } from './EditorDeEnergia';
import { GraficoDeEnergia } from './GraficoDeEnergia';
import styles from './TuEnergiaModal.module.css';

/** The energy profile over the page. Every change saves itself. */
export function TuEnergiaModal({ onClose }: { onClose: () => void }) {
  const { planner, setPlanner, confirmar, cargando, guardando } = usePlannerPrefs();
  const titleId = useId();
  return (
    <DialogFrame labelledBy={titleId} dim={0.6} className={styles.card} onClose={onClose}>
      <header className={styles.head}>
        <IconButton label={traducir('Cerrar')} className={styles.close} onClick={onClose}>
          <X size={16} aria-hidden="true" />
        </IconButton>
        <h2 id={titleId}>{traducir('Tu energía')}</h2>
        <p>
          {traducir(
            'Cuándo rendís y cómo es tu día. Lo usan el planificador, tu retrato del Atlas y el informe «Vos».',
          )}
        </p>
        <GraficoDeEnergia
          key={shapeOf(planner)}
          zones={computeDayZones(planner)}
          alto={96}
          animada
          fondo={false}
        />
      </header>
      <div className={styles.body}>
        {cargando ? (
          <p role="status">{traducir('Cargando…')}</p>
        ) : (
          <EditorDeEnergia planner={planner} setPlanner={setPlanner} tamano={1.15} sinCurva />
        )}
      </div>
      <footer className={styles.foot}>
        <span role="status">{guardando ? traducir('Guardando…') : traducir('Se guarda solo')}</span>
        <Button
          variant="primary"
          onClick={() => {
            confirmar();
            onClose();
          }}
        >
          {traducir('Listo')}
        </Button>
      </footer>
    </DialogFrame>
  );
}

/** What the curve is made of: it draws itself again when one of these changes. */
function shapeOf(planner: PlannerPrefs): string {
  const { peak, peakStart, peakEnd, workStart, workEnd, lunchStart, lunchEnd, dipMin } = planner;
  return [peak, peakStart, peakEnd, workStart, workEnd, lunchStart, lunchEnd, dipMin].join();
}
