import { useMayIn, useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { EntradaDelPanel } from '../../records/projectPanel';
import styles from './ProjectStatusBadge.module.css';
import { type ProjectState, reasonsFor } from './projectStatus';

const LABELS: Record<ProjectState, string> = {
  activo: traducir('Activo'),
  tibio: traducir('Tibio'),
  nuevo: traducir('Nuevo'),
  quieto: traducir('Quieto'),
};

/** Says why as soon as somebody points at it. */
export function ProjectStatusBadge({
  card,
  state,
}: {
  card: EntradaDelPanel;
  state: ProjectState;
}) {
  const { selectedWorkspaceId } = useWorkspace();
  const mayWrite = useMayIn(selectedWorkspaceId, 'write');
  const label = LABELS[state];
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: a press asks, too, and opens nothing below.
    // biome-ignore lint/a11y/noStaticElementInteractions: as above.
    <span
      className={styles.badge}
      data-state={state}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: who has no pointer asks by going there.
      tabIndex={0}
      onClick={(press) => press.stopPropagation()}
    >
      {label}
      <span className={styles.why} role="tooltip">
        <b>{traducir('¿Por qué {{e}}?', { e: label.toLowerCase() })}</b>
        {reasonsFor(card, state, mayWrite).map((reason) => (
          <span key={reason}>{reason}</span>
        ))}
      </span>
    </span>
  );
}
