import { Check } from 'lucide-react';
import { traducir } from '../../i18n';
import { estadoDeTarea, type ScreenTask } from '../../records/task';
import styles from './ListaDeGrupos.module.css';

/** How many of these are done, and in progress. */
export function Avance({ tasks }: { tasks: readonly ScreenTask[] }) {
  const states = tasks.map(estadoDeTarea);
  const done = states.filter((state) => state === 'done').length;
  const wip = states.filter((state) => state === 'wip').length;
  return (
    <>
      {done > 0 && (
        <span className={styles.count} data-de="hechas" title={traducir('Hechas')}>
          <Check size={10} strokeWidth={3} aria-hidden="true" /> {done}
        </span>
      )}
      {wip > 0 && (
        <span className={styles.count} data-de="wip" title={traducir('En curso')}>
          {traducir('WIP')} {wip}
        </span>
      )}
    </>
  );
}
