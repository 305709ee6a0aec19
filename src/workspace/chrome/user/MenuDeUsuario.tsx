import { useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { useAuth } from '../../../backend/session';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import { LAYERS } from '../../../ui/layers';
import { Popover } from '../Popover';
import { FilaPomodoro } from '../pomodoro/FilaPomodoro';
import styles from './MenuDeUsuario.module.css';
import { inicialesDeUsuario, nombreDeUsuario } from './usuario';

interface MenuDeUsuarioProps {
  onSettingsOpen: () => void;
  /** It stands at the foot of the rail. */
  enRiel?: boolean;
}

export function MenuDeUsuario({ onSettingsOpen, enRiel = false }: MenuDeUsuarioProps) {
  const { user, logout } = useAuth();
  const navigate = useNavigate();
  const button = useRef<HTMLButtonElement>(null);
  const [open, setOpen] = useState(false);
  const name = nombreDeUsuario(user);
  const close = () => setOpen(false);
  const closeAnd = (action: () => void) => () => {
    close();
    action();
  };
  return (
    <>
      <button
        ref={button}
        type="button"
        title={name}
        aria-label={name}
        aria-haspopup="dialog"
        aria-expanded={open}
        className={styles.avatar}
        data-riel={enRiel || undefined}
        onClick={() => setOpen(!open)}
      >
        {inicialesDeUsuario(user)}
      </button>
      {open && (
        <Popover
          trigger={button}
          label={name}
          width={240}
          zIndex={LAYERS.userMenu}
          lado={enRiel ? 'costado' : 'abajo'}
          alinear="derecha"
          separacion={enRiel ? 12 : 8}
          onClose={close}
        >
          <p className={styles.email}>{user?.email}</p>
          <FilaPomodoro />
          <button type="button" className={styles.entry} onClick={closeAnd(onSettingsOpen)}>
            {traducir('Configuración de cuenta')}
          </button>
          <button
            type="button"
            className={styles.entry}
            onClick={closeAnd(() => sendWindowEvent('qv:abrir-teams'))}
          >
            {traducir('Teams y compartidos')}
          </button>
          <button
            type="button"
            className={styles.entry}
            onClick={closeAnd(() => {
              logout();
              navigate('/login');
            })}
          >
            {traducir('Cerrar Sesión')}
          </button>
        </Popover>
      )}
    </>
  );
}
