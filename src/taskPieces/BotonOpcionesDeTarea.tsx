import { Ellipsis } from 'lucide-react';
import { traducir } from '../i18n';
import { useLabelInRow } from '../ui/rowName';
import styles from './BotonOpcionesDeTarea.module.css';

interface BotonOpcionesDeTareaProps {
  /** Gets the button's place, to which a menu belongs. */
  onAbrir: (rect: DOMRect) => void;
  /** Its menu is open. */
  abierto?: boolean;
  title?: string;
  size?: number;
}

export function BotonOpcionesDeTarea({
  onAbrir,
  abierto = false,
  title = traducir('Opciones de la tarea'),
  size = 14,
}: BotonOpcionesDeTareaProps) {
  return (
    <button
      type="button"
      className={styles.button}
      title={title}
      aria-label={useLabelInRow(title)}
      aria-haspopup="menu"
      aria-expanded={abierto}
      onClick={(event) => {
        event.stopPropagation();
        onAbrir(event.currentTarget.getBoundingClientRect());
      }}
      onDoubleClick={(event) => event.stopPropagation()}
    >
      <Ellipsis size={size} aria-hidden="true" />
    </button>
  );
}
