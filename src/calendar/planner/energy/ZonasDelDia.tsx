import {
  BrainCircuit,
  Coffee,
  Feather,
  type LucideIcon,
  Shield,
  Utensils,
  Waves,
} from 'lucide-react';
import { traducir } from '../../../i18n';
import { largoDeRango } from '../../../records/durations';
import type { PlannerPrefs } from '../../../records/profile';
import { COLORES_DE_BLOQUE } from '../blocks';
import { computeDayZones, type DayZones } from '../dayZones';
import { type Rango, textoDeRango } from '../minutes';
import styles from './EditorDeEnergia.module.css';
import { GraficoDeEnergia } from './GraficoDeEnergia';
import { SeccionDelPlanificador } from './SeccionDelPlanificador';

interface ZonasProps {
  planner: PlannerPrefs;
  sinCurva: boolean;
}

/** The work day that follows from the profile, from morning to evening. */
export function ZonasDelDia({ planner, sinCurva }: ZonasProps) {
  const zones = computeDayZones(planner);
  return (
    <SeccionDelPlanificador
      title={traducir('El día que queda')}
      hint={traducir(
        'Subís hasta el pico, parás a comer, la digestión te tira abajo un rato y después viene una segunda ola: menos filo, pero con energía de nuevo. Ahí va lo liviano.',
      )}
    >
      {!sinCurva && <GraficoDeEnergia zones={zones} />}
      <ul className={styles.zones}>
        {filasDeZonas(zones).map(({ label, Icon, colour, ranges, note }) => (
          <li key={label}>
            <Icon size={15} color={colour} aria-hidden="true" />
            <div>
              <strong>{label}</strong>
              <p className={styles.faint}>{note}</p>
            </div>
            <span className={styles.ranges}>
              {ranges.map((range) => (
                <span key={range[0]}>{textoDeRango(range)}</span>
              ))}
            </span>
          </li>
        ))}
      </ul>
    </SeccionDelPlanificador>
  );
}

interface Fila {
  label: string;
  Icon: LucideIcon;
  colour: string;
  ranges: Rango[];
  note: string;
}

export function filasDeZonas(zones: DayZones): Fila[] {
  const { deep, lunch, dip, wave, shallow, buffer } = zones;
  const isInWave = ([start]: Rango) => wave !== null && start >= wave[0];
  const rows: Fila[] = [
    {
      label: traducir('Pico'),
      Icon: BrainCircuit,
      colour: COLORES_DE_BLOQUE.deep,
      ranges: [deep],
      note: notaDelPico(zones),
    },
    {
      label: traducir('Almuerzo'),
      Icon: Utensils,
      colour: COLORES_DE_BLOQUE.lunch,
      ranges: lunch ? [lunch] : [],
      note: traducir('No se planifica nada'),
    },
    {
      label: traducir('La caída'),
      Icon: Coffee,
      colour: COLORES_DE_BLOQUE.dip,
      ranges: dip ? [dip] : [],
      note: traducir('Después de comer no rinde nadie: sólo si no queda otra'),
    },
    {
      label: traducir('Segunda ola'),
      Icon: Waves,
      colour: COLORES_DE_BLOQUE.shallow,
      ranges: shallow.filter(isInWave),
      note: traducir('Lo liviano y el seguimiento'),
    },
    {
      label: traducir('Liviano'),
      Icon: Feather,
      colour: COLORES_DE_BLOQUE.shallow,
      ranges: shallow.filter((range) => !isInWave(range)),
      note: traducir('Lo que queda de la jornada fuera del pico'),
    },
    {
      label: traducir('Amortiguación'),
      Icon: Shield,
      colour: COLORES_DE_BLOQUE.buffer,
      ranges: largoDeRango(buffer) > 0 ? [buffer] : [],
      note: traducir('Se deja libre para lo que se corrió'),
    },
  ];
  const start = ({ ranges }: Fila) => ranges[0]?.[0] ?? 0;
  return rows.filter(({ ranges }) => ranges.length > 0).sort((a, b) => start(a) - start(b));
}

function notaDelPico({ deep, deepPlan }: DayZones): string {
  if (deepPlan.length === 0) {
    return traducir('Rendís ahí, pero está fuera de tu jornada: no se puede agendar nada');
  }
  const [first] = deepPlan;
  const isWhole = deepPlan.length === 1 && first?.[0] === deep[0] && first[1] === deep[1];
  if (isWhole) return traducir('Lo difícil, una cosa por vez');
  const ranges = deepPlan.map(textoDeRango).join(traducir(' y '));
  return `${traducir('Agendable ')}${ranges}${traducir(' — el resto cae fuera de la jornada')}`;
}
