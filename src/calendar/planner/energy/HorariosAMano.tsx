import { ChevronDown } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { traducir } from '../../../i18n';
import { CampoHora } from '../../../ui/CampoHora';
import { useTheme } from '../../../ui/theme';
import { ventanaDelPico } from '../dayZones';
import { PREFERENCIAS_PLANIFICADOR_DEFECTO as USUAL } from '../preferences';
import styles from './EditorDeEnergia.module.css';
import type { ParteDelEditor } from './parteDelEditor';
import { SeccionDelPlanificador } from './SeccionDelPlanificador';

const CAIDAS = [0, 30, 45, 60, 90];

export function HorariosAMano({ planner, cambiar }: ParteDelEditor) {
  const { workStart = USUAL.workStart, workEnd = USUAL.workEnd, avanzado = false } = planner;
  const panelId = useId();
  return (
    <SeccionDelPlanificador
      title={traducir('Avanzado')}
      hint={traducir('Tu horario de trabajo, cuándo comés y la ventana exacta del pico.')}
    >
      <button
        type="button"
        aria-expanded={avanzado}
        aria-controls={avanzado ? panelId : undefined}
        className={styles.toggle}
        onClick={() => cambiar({ avanzado: !avanzado })}
      >
        <ChevronDown size={14} aria-hidden="true" />
        {traducir('Mover los horarios a mano')}
        {!avanzado && (
          <span className={styles.faint}>
            {workStart}–{workEnd}
          </span>
        )}
      </button>
      {avanzado && (
        <div id={panelId} className={styles.groups}>
          <Grupo title={traducir('Tu jornada')}>
            <Horas
              value={[workStart, workEnd]}
              onChange={([workStart, workEnd]) => cambiar({ workStart, workEnd })}
            />
          </Grupo>
          <Grupo
            title={traducir('Cuándo comés')}
            note={traducir(
              'Ese rato no se planifica. Poné las dos horas iguales si no parás a comer.',
            )}
          >
            <Horas
              value={[planner.lunchStart || USUAL.lunchStart, planner.lunchEnd || USUAL.lunchEnd]}
              onChange={([lunchStart, lunchEnd]) => cambiar({ lunchStart, lunchEnd })}
            />
          </Grupo>
          <VentanaDelPico planner={planner} cambiar={cambiar} />
          <Grupo title={traducir('Cuánto te dura la caída')}>
            <div className={styles.dips}>
              {CAIDAS.map((minutes) => (
                <button
                  key={minutes}
                  type="button"
                  aria-pressed={minutes === (planner.dipMin ?? USUAL.dipMin)}
                  className={styles.choice}
                  onClick={() => cambiar({ dipMin: minutes })}
                >
                  {minutes === 0 ? traducir('Nada') : `${minutes}′`}
                </button>
              ))}
            </div>
          </Grupo>
        </div>
      )}
    </SeccionDelPlanificador>
  );
}

function VentanaDelPico({ planner, cambiar }: ParteDelEditor) {
  const { peakStart, peakEnd } = ventanaDelPico(planner);
  return (
    <Grupo
      title={traducir('Ventana del pico')}
      note={traducir('Tocar estas horas te pasa a «a mano»: el template deja de acomodarlas solo.')}
    >
      <Horas
        value={[peakStart, peakEnd]}
        onChange={([peakStart, peakEnd]) => cambiar({ peak: 'custom', peakStart, peakEnd })}
      />
      {planner.peak === 'custom' && (
        <button
          type="button"
          title={traducir('Volver al template')}
          className={styles.link}
          onClick={() => cambiar({ peak: 'manana', peakStart: null, peakEnd: null })}
        >
          {traducir('Volver al template')}
        </button>
      )}
    </Grupo>
  );
}

function Grupo({ title, note, children }: { title: string; note?: string; children: ReactNode }) {
  const titleId = useId();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset's legend can't be laid out like this.
    <div role="group" aria-labelledby={titleId} className={styles.group}>
      <h4 id={titleId}>{title}</h4>
      <div className={styles.fields}>{children}</div>
      {note && <p className={styles.faint}>{note}</p>}
    </div>
  );
}

interface HorasProps {
  value: [from: string, to: string];
  onChange: (value: [from: string, to: string]) => void;
}

function Horas({ value: [from, to], onChange }: HorasProps) {
  const { theme } = useTheme();
  return (
    <>
      <CampoHora
        theme={theme}
        value={from}
        etiqueta={traducir('Empieza')}
        onChange={(hora) => onChange([hora, to])}
      />
      <span className={styles.faint}>–</span>
      <CampoHora
        theme={theme}
        value={to}
        etiqueta={traducir('Termina')}
        onChange={(hora) => onChange([from, hora])}
      />
    </>
  );
}
