import { Check, Search } from 'lucide-react';
import { traducir } from '../../i18n';
import { classes } from '../../ui/classes';
import styles from './rewrite.module.css';
import { WORKSPACE_SOURCES } from './sources';

interface WorkspaceContextToggleProps {
  isOn: boolean;
  /** The wish itself turned it on. */
  isAutomatic?: boolean;
  disabled?: boolean;
  onChange: (isOn: boolean) => void;
}

/** Whether the assistant looks for what happened in the workspace. */
export function WorkspaceContextToggle({
  isOn,
  isAutomatic = false,
  disabled = false,
  onChange,
}: WorkspaceContextToggleProps) {
  return (
    <button
      type="button"
      aria-pressed={isOn}
      disabled={disabled}
      className={classes(styles.context, isOn && styles.contextOn)}
      onClick={() => onChange(!isOn)}
    >
      <span className={styles.contextTitle}>
        <span className={styles.tick}>{isOn && <Check size={11} strokeWidth={3} />}</span>
        <Search size={13} />
        {traducir('Completar con información del workspace')}
      </span>
      <span className={styles.help}>
        {isOn
          ? traducir(
              'La IA va a buscar lo que pasó y sumarlo al documento. Sólo agrega lo que encuentre, no inventa.',
            )
          : traducir('Que la IA busque en tu workspace lo que pasó y lo sume al texto.')}
      </span>
      <Sources />
      {isOn && isAutomatic && (
        <em className={styles.help}>
          {traducir(
            'Lo prendí porque tu pedido necesita datos del workspace. Destildalo si no querés.',
          )}
        </em>
      )}
    </button>
  );
}

export const Sources = () => (
  <span className={styles.sources}>
    {WORKSPACE_SOURCES().map((source, index) => (
      <span key={source} style={{ animationDelay: `${index * 120}ms` }}>
        {source}
      </span>
    ))}
  </span>
);
