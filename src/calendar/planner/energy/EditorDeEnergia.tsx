import type { CSSProperties } from 'react';
import type { PlannerPrefs } from '../../../records/profile';
import { DiasDeTrabajo } from './DiasDeTrabajo';
import styles from './EditorDeEnergia.module.css';
import { HorariosAMano } from './HorariosAMano';
import { MomentoDelPico } from './MomentoDelPico';
import type { ParteDelEditor } from './parteDelEditor';
import { ZonasDelDia } from './ZonasDelDia';

interface EditorProps<Prefs extends PlannerPrefs> {
  planner: Prefs;
  setPlanner: (change: (before: Prefs) => Prefs) => void;
  accent?: string;
  /** Enlarges the texts. */
  tamano?: number;
  /** The chart stands somewhere else. */
  sinCurva?: boolean;
}

/** Says when somebody works, eats and concentrates best. */
export function EditorDeEnergia<Prefs extends PlannerPrefs>({
  planner,
  setPlanner,
  accent = '#9951FF',
  tamano = 1,
  sinCurva = false,
}: EditorProps<Prefs>) {
  const parts: ParteDelEditor = {
    planner,
    cambiar: (fields) => setPlanner((before) => ({ ...before, ...fields })),
  };
  return (
    <div
      className={styles.editor}
      style={{ '--tamano': tamano, '--accent': accent } as CSSProperties}
    >
      <MomentoDelPico {...parts} />
      <ZonasDelDia planner={planner} sinCurva={sinCurva} />
      <DiasDeTrabajo {...parts} />
      <HorariosAMano {...parts} />
    </div>
  );
}
