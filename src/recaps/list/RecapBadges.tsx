import {
  AudioLines,
  ListChecks,
  type LucideIcon,
  MonitorUp,
  NotebookPen,
  SquareCheck,
} from 'lucide-react';
import { traducir } from '../../i18n';
import type { ActionablesSummary } from '../../records/actionItem';
import type { Meeting } from '../../records/meeting';
import styles from './RecapListRow.module.css';

interface RecapBadgesProps {
  recap: Meeting;
  counts: ActionablesSummary[string] | undefined;
}

/** What a recap holds, at a glance. */
export function RecapBadges({ recap, counts }: RecapBadgesProps) {
  const { tasks = 0, pending = 0 } = counts ?? {};
  return (
    <span className={styles.badges}>
      {recap.has_screen_description && (
        <Badge
          Icon={MonitorUp}
          title={traducir('Tiene análisis de pantalla (Screen Comprensión)')}
        />
      )}
      {recap.has_user_notes && (
        <Badge Icon={NotebookPen} title={traducir('Tiene notas escritas a mano')} />
      )}
      {recap.con_mi_voz && (
        <Badge Icon={AudioLines} title={traducir('Se reconoció tu voz (Mi voz)')} />
      )}
      {tasks > 0 && (
        <Badge
          Icon={SquareCheck}
          count={tasks}
          color="var(--green-text)"
          title={
            tasks === 1
              ? traducir('1 task salió de este recap')
              : traducir('{{n}} tasks salieron de este recap', { n: tasks })
          }
        />
      )}
      {pending > 0 && (
        <Badge
          Icon={ListChecks}
          count={pending}
          color="var(--purple-text)"
          title={
            pending === 1
              ? traducir('1 accionable pendiente de convertir en task')
              : traducir('{{n}} accionables pendientes de convertir en task', { n: pending })
          }
        />
      )}
    </span>
  );
}

interface BadgeProps {
  Icon: LucideIcon;
  title: string;
  count?: number;
  color?: string;
}

const Badge = ({ Icon, title, count, color }: BadgeProps) => (
  <span className={styles.badge} title={title} role="img" aria-label={title} style={{ color }}>
    <Icon size={13} aria-hidden="true" />
    {count}
  </span>
);
