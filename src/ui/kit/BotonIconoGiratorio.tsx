import { IconButton } from '../Button';
import styles from './BotonIconoGiratorio.module.css';
import type { Icono } from './menu/types';

interface BotonIconoGiratorioProps {
  Icono: Icono;
  titulo: string;
  onClick: () => void;
  girando?: boolean;
  disabled?: boolean;
}

/** A button whose icon turns while what it began is under way. */
export function BotonIconoGiratorio({
  Icono,
  titulo,
  onClick,
  girando = false,
  disabled = false,
}: BotonIconoGiratorioProps) {
  return (
    <IconButton label={titulo} size="sm" disabled={disabled} aria-busy={girando} onClick={onClick}>
      <span className={styles.icon} data-progress={girando ? '' : undefined}>
        <Icono size={14} />
      </span>
    </IconButton>
  );
}
