import { Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../../i18n';
import type { Colaborador } from '../../records/sharing';
import { IconButton } from '../../ui/Button';
import { RowName } from '../../ui/rowName';
import styles from './Compartir.module.css';
import { InicialRedonda } from './InicialRedonda';
import { PermisoConmutable } from './Permiso';

interface PersonaConAccesoProps {
  persona: Colaborador;
  /** Before what the person may do. */
  estado?: ReactNode;
  /** Both are missing where somebody else decides about it. */
  onPermiso?: (() => void) | undefined;
  onQuitar?: (() => void) | undefined;
  tituloDeQuitar?: string;
}

export function PersonaConAcceso({
  persona,
  estado,
  onPermiso,
  onQuitar,
  tituloDeQuitar = traducir('Quitar'),
}: PersonaConAccesoProps) {
  const { email, user_id, permission, tambien_por_team } = persona;
  return (
    <RowName value={email || user_id}>
      <li className={styles.row}>
        <InicialRedonda texto={email} />
        <span className={styles.name} title={email}>
          {email || user_id}
        </span>
        {tambien_por_team && (
          <span
            className={styles.mark}
            title={traducir('También le llega por un team: revocar acá le saca sólo lo directo')}
          >
            + team
          </span>
        )}
        {estado}
        <PermisoConmutable permission={permission} onClick={onPermiso} />
        {onQuitar && (
          <IconButton label={tituloDeQuitar} size="sm" onClick={onQuitar}>
            <Trash2 size={14} />
          </IconButton>
        )}
      </li>
    </RowName>
  );
}
