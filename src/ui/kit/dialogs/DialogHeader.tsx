import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../../../i18n';
import { IconButton } from '../../Button';
import type { Icono } from '../menu/types';
import styles from './DialogHeader.module.css';

interface DialogHeaderProps {
  titleId: string;
  Icono?: Icono;
  /** Colour of the icon, with a light tint of it around. */
  color?: string;
  title: ReactNode;
  subtitle?: ReactNode;
  /** Puts a button that closes at the right end. */
  onClose?: () => void;
}

export function DialogHeader({
  titleId,
  Icono,
  color = 'var(--blue)',
  title,
  subtitle,
  onClose,
}: DialogHeaderProps) {
  return (
    <header className={styles.header} data-explained={Boolean(subtitle) || undefined}>
      {Icono && (
        <span className={styles.badge} style={{ color }}>
          <Icono size={18} />
        </span>
      )}
      <div className={styles.texts}>
        <h2 id={titleId}>{title}</h2>
        {subtitle && <p>{subtitle}</p>}
      </div>
      {onClose && (
        <IconButton label={traducir('Cerrar')} size="sm" onClick={onClose}>
          <X size={16} />
        </IconButton>
      )}
    </header>
  );
}
