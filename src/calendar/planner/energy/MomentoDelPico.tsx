import { type LucideIcon, SlidersHorizontal, Sun, Sunrise, Sunset } from 'lucide-react';
import { traducir } from '../../../i18n';
import { ventanaDelPico } from '../dayZones';
import { PICOS_DE_ENERGIA } from '../preferences';
import styles from './EditorDeEnergia.module.css';
import type { ParteDelEditor } from './parteDelEditor';
import { SeccionDelPlanificador } from './SeccionDelPlanificador';

type Pico = (typeof PICOS_DE_ENERGIA)[number]['key'];

const ICONS: Record<Pico, LucideIcon> = {
  manana: Sunrise,
  mediodia: Sun,
  tarde: Sunset,
  custom: SlidersHorizontal,
};

export function MomentoDelPico({ planner, cambiar }: ParteDelEditor) {
  const choose = (peak: Pico) => {
    if (peak !== 'custom') return cambiar({ peak });
    const now = ventanaDelPico(planner);
    cambiar({
      peak,
      avanzado: true,
      peakStart: planner.peakStart || now.peakStart,
      peakEnd: planner.peakEnd || now.peakEnd,
    });
  };
  return (
    <SeccionDelPlanificador
      title={traducir('¿Cuándo rendís mejor?')}
      hint={traducir(
        'No es cuándo trabajás: es la franja del día en la que tu cabeza da lo mejor. Ahí —y sólo ahí— se reserva lo difícil.',
      )}
    >
      <div className={styles.peaks}>
        {PICOS_DE_ENERGIA.map(({ key, label, inicio, hint }) => {
          const Icon = ICONS[key];
          return (
            <button
              key={key}
              type="button"
              title={hint}
              aria-pressed={key === planner.peak}
              className={styles.choice}
              onClick={() => choose(key)}
            >
              <Icon size={16} aria-hidden="true" />
              <strong>{label}</strong>
              <span className={styles.faint}>{inicio}</span>
            </button>
          );
        })}
      </div>
    </SeccionDelPlanificador>
  );
}
