import { traducir } from '../../i18n';
import type { DigestPeriod } from '../../records/workspace';

export const PERIODOS: readonly { id: DigestPeriod; label: string }[] = [
  { id: 'daily', label: traducir('Diario') },
  { id: 'weekly', label: traducir('Semanal') },
  { id: 'biweekly', label: traducir('Quincenal') },
];
