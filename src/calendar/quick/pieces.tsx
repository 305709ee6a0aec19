import { X } from 'lucide-react';
import { traducir } from '../../i18n';
import { Button, IconButton } from '../../ui/Button';
import type { Icono as IconoDeKit } from '../../ui/kit';
import styles from './Quick.module.css';

interface QuickHeadProps {
  Icono: IconoDeKit;
  colour: string;
  title: string;
  onClose: () => void;
}

export const QuickHead = ({ Icono, colour, title, onClose }: QuickHeadProps) => (
  <header className={styles.head}>
    <span style={{ color: colour }}>
      <Icono size={14} />
    </span>
    <h2>{title}</h2>
    <IconButton size="sm" label={traducir('Cerrar')} onClick={onClose}>
      <X size={14} />
    </IconButton>
  </header>
);

interface QuickTitleProps {
  label: string;
  value: string;
  onChange: (title: string) => void;
  onEnter: () => void;
}

/** What is written first, and often alone. */
export const QuickTitle = ({ label, value, onChange, onEnter }: QuickTitleProps) => (
  <input
    data-foco
    className={styles.title}
    placeholder={label}
    aria-label={label}
    value={value}
    onChange={(event) => onChange(event.target.value)}
    onKeyDown={(event) => event.key === 'Enter' && !event.nativeEvent.isComposing && onEnter()}
  />
);

interface QuickFootProps {
  /** What saves it. */
  label: string;
  canSave: boolean;
  onSave: () => void;
  onMore: () => void;
}

export const QuickFoot = ({ label, canSave, onSave, onMore }: QuickFootProps) => (
  <footer className={styles.foot}>
    <Button size="sm" variant="quiet" onClick={onMore}>
      {traducir('Más opciones →')}
    </Button>
    <Button size="sm" variant="primary" disabled={!canSave} onClick={onSave}>
      {label}
    </Button>
  </footer>
);
