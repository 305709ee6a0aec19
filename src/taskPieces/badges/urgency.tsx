import { AlarmClockOff } from 'lucide-react';
import type { CSSProperties } from 'react';
import { traducir } from '../../i18n';
import type { ConUrgencia } from '../../records/taskUrgency';
import { taskUrgency } from '../urgency';

/** Before the title of a task that presses, or whose date has passed. */
export function MarcaDeUrgencia({ task }: { task: ConUrgencia }) {
  const signal = taskUrgency(task);
  if (task.urgent === true && signal?.kind !== 'urgent') {
    return <MarcaUrgente size={12} title={traducir('Urgente (marcada a mano)')} />;
  }
  if (!signal || (task.urgent === false && signal.kind === 'urgent')) return null;
  if (signal.kind === 'urgent') return <MarcaUrgente size={12} title={signal.label} />;
  return (
    <span role="img" aria-label={signal.label} title={signal.label} style={LATE}>
      <AlarmClockOff size={11} strokeWidth={2.4} />
    </span>
  );
}

const LATE: CSSProperties = {
  display: 'inline-grid',
  flex: 'none',
  color: 'var(--text-subtle)',
  opacity: 0.8,
};

interface MarcaUrgenteProps {
  size?: number;
  title?: string;
  style?: CSSProperties;
}

export function MarcaUrgente({ size = 11, title, style }: MarcaUrgenteProps) {
  const named = title ? { role: 'img', 'aria-label': title } : { 'aria-hidden': true };
  return (
    // biome-ignore lint/a11y/noSvgWithoutTitle: it has one where it says something.
    <svg
      {...named}
      data-marca="urgente"
      width={size}
      height={size}
      viewBox="0 0 24 24"
      style={{ flex: 'none', ...style }}
    >
      {title && <title>{title}</title>}
      <circle cx="12" cy="12" r="10.4" fill="#EF4444" stroke="#991B1B" strokeWidth="1.6" />
      <rect x="10.85" y="5.4" width="2.3" height="8.4" rx="1.15" fill="#FFFFFF" />
      <circle cx="12" cy="17.6" r="1.4" fill="#FFFFFF" />
    </svg>
  );
}
