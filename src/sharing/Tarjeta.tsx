import { type LucideIcon, X } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../i18n';
import { IconButton } from '../ui/Button';
import { classes } from '../ui/classes';
import styles from './Tarjeta.module.css';

interface TarjetaProps {
  icono: LucideIcon;
  etiqueta: string;
  titulo: string;
  /** Without it the card stays until it is answered. */
  onCerrar?: () => void;
  className?: string;
  children: ReactNode;
}

/** Something that reaches the user, and what they can do with it. */
export function Tarjeta({
  icono: Icono,
  etiqueta,
  titulo,
  onCerrar,
  className,
  children,
}: TarjetaProps) {
  return (
    <article className={classes(styles.card, className)}>
      <span className={styles.icon}>
        <Icono size={17} aria-hidden="true" />
      </span>
      <div>
        <small>{etiqueta}</small>
        <h4>{titulo}</h4>
        {children}
      </div>
      {onCerrar && (
        <IconButton
          size="sm"
          label={traducir('Cerrar')}
          className={styles.close}
          onClick={onCerrar}
        >
          <X size={14} aria-hidden="true" />
        </IconButton>
      )}
    </article>
  );
}
