import type { CSSProperties } from 'react';
import { traducir } from '../../i18n';
import { colorDeNombre } from '../../ui/coloursByText';
import styles from './PresenciaAvatares.module.css';
import { usePresencia } from './usePresencia';
import { inicialDeVisor } from './visor';

interface PresenciaAvataresProps {
  /** The kind and id of the item: "board-", "meeting-", "canvas-" or "doc-" and its id. */
  presenceKey?: string | null;
  /** The same for a document. */
  documentId?: number | string | null;
  max?: number;
}

/** The others who look at the same item now. */
export function PresenciaAvatares({ presenceKey, documentId, max = 4 }: PresenciaAvataresProps) {
  const viewers = usePresencia(presenceKey || (documentId ? `doc-${documentId}` : null));
  if (viewers.length === 0) return null;
  const more = viewers.length - max;
  const names = viewers.map(({ name, email }) => name || email).join(', ');
  return (
    <span role="img" className={styles.viewers} title={names + traducir(' viendo ahora')}>
      {viewers.slice(0, max).map((viewer, index) => (
        <span
          key={viewer.session}
          className={styles.avatar}
          style={
            {
              // By the id, which the server vouches for: what a page calls its colour could be anything.
              '--own': viewer.user_id ? colorDeNombre(viewer.user_id) : '#9951ff',
              zIndex: max - index,
            } as CSSProperties
          }
        >
          {inicialDeVisor(viewer)}
        </span>
      ))}
      {more > 0 && <span className={styles.more}>+{more}</span>}
      <span className={styles.live} />
    </span>
  );
}
