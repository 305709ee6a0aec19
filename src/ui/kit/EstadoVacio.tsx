import { Plus } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../../i18n';
import styles from './EstadoVacio.module.css';
import { IconoTareaHecha, IconoTarjeta } from './icons';

interface Accion {
  label: string;
  onClick: () => void;
}

export interface EstadoVacioProps {
  icon?: ReactNode;
  iconSize?: number;
  title: string;
  subtitle?: ReactNode;
  action?: Accion | null;
  accionSecundaria?: Accion | null;
  /** A faint word in a small place, in place of an invitation. */
  compact?: boolean;
}

/** What a list or section shows while it has nothing. */
export function EstadoVacio({
  compact = false,
  iconSize = compact ? 20 : 32,
  icon = <IconoTarjeta size={iconSize} />,
  title,
  subtitle,
  action,
  accionSecundaria,
}: EstadoVacioProps) {
  if (compact) {
    return (
      <div className={styles.compact}>
        <span>{icon}</span>
        <p>{title}</p>
      </div>
    );
  }
  return (
    <div className={styles.full}>
      <div className={styles.tile}>
        {icon}
        {action && (
          <span className={styles.badge}>
            <Plus size={12} strokeWidth={3} aria-hidden="true" />
          </span>
        )}
      </div>
      <h3>{title}</h3>
      {subtitle && <p>{subtitle}</p>}
      {action && (
        <button type="button" className={styles.action} onClick={action.onClick}>
          <Plus size={14} aria-hidden="true" />
          {action.label}
        </button>
      )}
      {accionSecundaria && (
        <button type="button" className={styles.second} onClick={accionSecundaria.onClick}>
          {accionSecundaria.label}
        </button>
      )}
    </div>
  );
}

/** For the empty groups and columns of tasks. */
export function SinTareas() {
  return (
    <EstadoVacio compact icon={<IconoTareaHecha size={28} />} title={traducir('Sin tareas')} />
  );
}
