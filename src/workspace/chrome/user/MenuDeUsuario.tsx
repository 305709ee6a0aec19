import {
  Bug,
  Compass,
  FlaskConical,
  LogOut,
  type LucideIcon,
  ServerCog,
  Settings,
  UsersRound,
} from 'lucide-react';
import { useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { useAskedSignOut } from '../../../account/useSignOut';
import { useAccountFlags, useAuth } from '../../../backend/session';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import { LAYERS } from '../../../ui/layers';
import { ReporteDeBug } from '../../bugReport';
import { ItemDeActualizacion, useEstadoDeActualizacion } from '../../notices';
import { Popover } from '../Popover';
import { FilaPomodoro } from '../pomodoro/FilaPomodoro';
import { Avatar } from './Avatar';
import { FilaDeTema } from './FilaDeTema';
import styles from './MenuDeUsuario.module.css';
import { nombreDeUsuario } from './usuario';

interface MenuDeUsuarioProps {
  onSettingsOpen: () => void;
  /** It stands at the foot of the rail. */
  enRiel?: boolean;
}

const UNTIL_MENU_IS_GONE = 150;

export function MenuDeUsuario({ onSettingsOpen, enRiel = false }: MenuDeUsuarioProps) {
  const { user } = useAuth();
  const { isAdmin } = useAccountFlags();
  const navigate = useNavigate();
  const button = useRef<HTMLButtonElement>(null);
  const [open, setOpen] = useState(false);
  const [isReporting, setIsReporting] = useState(false);
  const hasUpdate = useEstadoDeActualizacion().fase !== null;

  const name = nombreDeUsuario(user);
  const title = hasUpdate ? `${name} · ${traducir('Hay una actualización')}` : name;
  const close = () => setOpen(false);
  const closeAnd = (action: () => void) => () => {
    close();
    action();
  };
  const startTour = () =>
    setTimeout(() => sendWindowEvent('qv:start-onboarding-tour'), UNTIL_MENU_IS_GONE);
  const signOut = useAskedSignOut();

  return (
    <>
      <button
        ref={button}
        type="button"
        title={title}
        aria-label={title}
        aria-haspopup="dialog"
        aria-expanded={open}
        className={styles.avatar}
        data-riel={enRiel || undefined}
        onClick={() => setOpen(!open)}
      >
        <Avatar user={user} />
        {hasUpdate && <span className={styles.dot} />}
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
          <div className={styles.group}>
            <ItemDeActualizacion onUsar={close} />
            <p className={styles.email} title={user?.email}>
              {user?.email}
            </p>
          </div>
          <FilaPomodoro />
          <div className={styles.group}>
            <Entrada Icono={Settings} onClick={closeAnd(onSettingsOpen)}>
              {traducir('Configuración de cuenta')}
            </Entrada>
            <Entrada Icono={UsersRound} onClick={closeAnd(() => sendWindowEvent('qv:abrir-teams'))}>
              {traducir('Teams y compartidos')}
            </Entrada>
            <Entrada Icono={Bug} onClick={closeAnd(() => setIsReporting(true))}>
              {traducir('Reportar un bug')}
            </Entrada>
            {isAdmin && (
              <Entrada Icono={ServerCog} onClick={closeAnd(openMonitor)}>
                {traducir('Consola de administrador')}
              </Entrada>
            )}
            <Entrada Icono={Compass} onClick={closeAnd(startTour)}>
              {traducir('Ver tour de nuevo')}
            </Entrada>
            {isAdmin && (
              <Entrada Icono={FlaskConical} onClick={closeAnd(() => navigate('/probar-alta'))}>
                {traducir('Probar alta de usuario nuevo')}
              </Entrada>
            )}
          </div>
          <div className={styles.group}>
            <FilaDeTema />
            <Entrada Icono={LogOut} peligro onClick={closeAnd(signOut)}>
              {traducir('Cerrar Sesión')}
            </Entrada>
          </div>
        </Popover>
      )}
      <ReporteDeBug open={isReporting} onClose={() => setIsReporting(false)} />
    </>
  );
}

const openMonitor = () => window.open('/monitor', '_blank', 'noopener');

interface EntradaProps {
  Icono: LucideIcon;
  peligro?: boolean;
  onClick: () => void;
  children: string;
}

function Entrada({ Icono, peligro, onClick, children }: EntradaProps) {
  return (
    <button
      type="button"
      className={styles.entry}
      data-peligro={peligro || undefined}
      onClick={onClick}
    >
      <Icono size={15} aria-hidden="true" />
      {children}
    </button>
  );
}
