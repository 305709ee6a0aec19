import { CircleCheck, CircleX, Gavel, Milestone } from 'lucide-react';
import { traducir } from '../../i18n';

/** What the history of tasks is looked through by. */
export const pestaniasDeHistorial = () => [
  { key: 'completed' as const, label: 'Tasks Completed', icon: CircleCheck },
  { key: 'cancelled' as const, label: 'Tasks Cancelled', icon: CircleX },
  { key: 'definitions' as const, label: traducir('Decisiones'), icon: Gavel },
  { key: 'worklog' as const, label: 'Milestones', icon: Milestone },
];

export type PestaniaDeHistorial = ReturnType<typeof pestaniasDeHistorial>[number]['key'];
