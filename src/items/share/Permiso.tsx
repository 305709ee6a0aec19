import { Eye, Pencil } from 'lucide-react';
import { traducir } from '../../i18n';
import type { Permission } from '../../records/sharing';
import { useLabelInRow } from '../../ui/rowName';
import styles from './Permiso.module.css';

interface PermisoConmutableProps {
  /** Whatever isn't "view" lets them edit. */
  permission: Permission;
  /** Without it the chip only tells. */
  onClick?: (() => void) | undefined;
  title?: string;
  disabled?: boolean;
}

/** What somebody may do with a thing; a press changes it. */
export function PermisoConmutable({
  permission,
  onClick,
  title,
  disabled,
}: PermisoConmutableProps) {
  const isView = permission === 'view';
  const Icono = isView ? Eye : Pencil;
  const label = isView ? traducir('Ver') : traducir('Editar');
  const labelInRow = useLabelInRow(label);
  const content = (
    <>
      <Icono size={12} aria-hidden="true" />
      {label}
    </>
  );
  if (!onClick) {
    return (
      <span className={styles.chip} data-edit={!isView || undefined} title={title}>
        {content}
      </span>
    );
  }
  return (
    <button
      type="button"
      className={styles.chip}
      data-edit={!isView || undefined}
      disabled={disabled}
      aria-label={labelInRow}
      title={
        title ??
        (isView
          ? traducir('Sólo lectura — click para que pueda editar')
          : traducir('Puede editar — click para dejarlo en sólo lectura'))
      }
      onClick={onClick}
    >
      {content}
    </button>
  );
}
