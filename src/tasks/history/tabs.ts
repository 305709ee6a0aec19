import { CircleCheck, CircleX, Gavel, Milestone } from 'lucide-react';

/** What the history of tasks is looked through by. */
export const PESTANIAS_DE_HISTORIAL = [
  { key: 'completed', label: 'Tasks Completed', icon: CircleCheck },
  { key: 'cancelled', label: 'Tasks Cancelled', icon: CircleX },
  { key: 'definitions', label: 'Decisiones', icon: Gavel },
  { key: 'worklog', label: 'Milestones', icon: Milestone },
] as const;

export type PestaniaDeHistorial = (typeof PESTANIAS_DE_HISTORIAL)[number]['key'];
