import { X } from 'lucide-react';
import { type CSSProperties, useState } from 'react';
import { MEETINGS, useRows } from '../../../backend/lists';
import { itemAbierto } from '../../../backend/openItem';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import { useMayIn } from '../../../backend/workspace';
import { traducir } from '../../../i18n';
import styles from './Nudges.module.css';
import type { Destino } from './nudges';
import { useNudge } from './useNudge';

interface NudgesProps {
  workspaceId: string | null;
  activeTab: string;
  onNavigate: (seccion: Destino) => void;
}

/** Shows people, one at a time and seldom, what they haven't discovered yet. */
export function Nudges({ workspaceId, activeTab, onNavigate }: NudgesProps) {
  const hasRecaps = useHasRecaps(workspaceId);
  const mayRecord = useMayIn(workspaceId, 'write');
  const { nudge, isLeaving, dismiss, hold, release } = useNudge(() => ({
    activeTab,
    hasRecaps: mayRecord ? hasRecaps : null,
    openType: itemAbierto()?.type ?? null,
  }));
  if (!nudge) return null;
  const { grad, icon, tag, title, body, cta, action } = nudge;
  return (
    <div
      role="status"
      className={styles.card}
      data-leaving={isLeaving || undefined}
      style={{ '--from': grad[0], '--to': grad[1] } as CSSProperties}
      onMouseEnter={hold}
      onMouseLeave={release}
      onFocus={hold}
      onBlur={release}
    >
      <span className={styles.icon} aria-hidden="true">
        {icon}
      </span>
      <div className={styles.text}>
        <small>{tag}</small>
        <strong>{title}</strong>
        <p>{body}</p>
        <button
          type="button"
          className={styles.action}
          onClick={() => {
            dismiss();
            action?.(onNavigate);
          }}
        >
          {cta}
        </button>
      </div>
      <button
        type="button"
        className={styles.close}
        title={traducir('Descartar')}
        aria-label={traducir('Descartar')}
        onClick={dismiss}
      >
        <X size={14} aria-hidden="true" />
      </button>
    </div>
  );
}

/** Known from the workspace's list, and from the recaps section where that one has a newer count. */
function useHasRecaps(workspaceId: string | null): boolean | null {
  const { estado } = useRows(MEETINGS, workspaceId);
  const [told, setTold] = useState<{ workspaceId: string | null; count: number } | null>(null);
  useWindowEvents({ 'qv:recaps-count': ({ count }) => setTold({ workspaceId, count }) });
  if (told && told.workspaceId === workspaceId) return told.count > 0;
  return { cargando: null, fallo: null, vacio: false, listo: true }[estado];
}
