import { Search } from 'lucide-react';
import { useWorkspace } from '../../../backend/workspace';
import { traducir } from '../../../i18n';
import { shortcutLabel } from '../../../platform/detect';
import { puede } from '../../../records/roles';
import styles from './Omnibox.module.css';

interface OmniboxProps {
  conRiel: boolean;
  onAbrir: () => void;
}

/** Looks like the field of the command palette, and opens it. */
export function Omnibox({ conRiel, onAbrir }: OmniboxProps) {
  const { selectedWorkspaceId, userWorkspaces } = useWorkspace();
  const role = userWorkspaces.find(({ id }) => id === selectedWorkspaceId)?.role;
  const onlyReads = role !== undefined && !puede(role, 'write');
  const label = onlyReads ? traducir('Buscar') : traducir('Buscar o crear');
  const shortcut = shortcutLabel('K');
  return (
    <button
      type="button"
      aria-label={label}
      title={`${label} (${shortcut})`}
      className={styles.box}
      data-riel={conRiel || undefined}
      onClick={onAbrir}
    >
      <Search size={conRiel ? 15 : 14} aria-hidden="true" className={styles.icon} />
      <span className={styles.texts}>
        <span className={styles.text}>{label}…</span>
        <kbd className={styles.shortcut}>{shortcut}</kbd>
      </span>
    </button>
  );
}
