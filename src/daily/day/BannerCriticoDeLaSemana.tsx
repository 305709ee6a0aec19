import { Flame } from 'lucide-react';
import { useMemo } from 'react';
import { TASKS, useRows } from '../../backend/lists';
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import type { ScreenTask } from '../../records/task';
import { useFirstIsThere } from '../../ui/useFirstIsThere';
import styles from './BannerCriticoDeLaSemana.module.css';

/** The open tasks that somebody planned as critical. */
export function useTareasDeLaSemana(workspaceId: string): readonly ScreenTask[] {
  const { rows } = useRows(TASKS, useFirstIsThere() ? workspaceId : null);
  return useMemo(
    () =>
      rows.filter(
        ({ plan_bucket, status, deleted }) =>
          plan_bucket === 'critico' && status !== 'completed' && status !== 'cancelled' && !deleted,
      ),
    [rows],
  );
}

const criticosDelDia = (criticas: readonly ScreenTask[], date: string) =>
  criticas.filter(({ due_date }) => due_date === date);

interface BannerCriticoDeLaSemanaProps {
  criticas: readonly ScreenTask[];
  date: string;
}

/** What has to be done first on a day, whatever else comes. */
export function BannerCriticoDeLaSemana({ criticas, date }: BannerCriticoDeLaSemanaProps) {
  const due = criticosDelDia(criticas, date);
  if (due.length === 0) return null;
  const heading = date === isoDay() ? traducir('Abre el día') : traducir('Abre ese día');
  return (
    <aside className={styles.banner}>
      <Flame size={15} aria-hidden="true" />
      <div>
        <h3>{due.length > 1 ? `${heading} · ${due.length}` : heading}</h3>
        <ul>
          {due.map(({ id, title }) => (
            <li key={id}>{title}</li>
          ))}
        </ul>
        <p>{traducir('Es el Crítico de la semana. Va primero, antes de lo que llegue.')}</p>
      </div>
    </aside>
  );
}
