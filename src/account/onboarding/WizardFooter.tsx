import { Check } from 'lucide-react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { useAskedSignOut } from '../useSignOut';
import type { Paso } from './stepOrder';
import styles from './Wizard.module.css';

interface FooterProps {
  paso: Paso;
  isFirst: boolean;
  isLast: boolean;
  busy: boolean;
  /** The name step is about to create the workspace. */
  creates: boolean;
  sobreExistente: boolean;
  exit: 'ahora no' | 'cancelar' | 'cerrar sesión' | 'terminar ensayo';
  onExit: () => void;
  onBack: () => void;
  onSkip: () => void;
}

export function WizardFooter(props: FooterProps) {
  const { paso, isFirst, isLast, busy, creates, sobreExistente, onBack, onSkip } = props;
  const isIntro = paso === 'bienvenida' || paso === 'chats' || paso === 'tareas';
  return (
    <footer className={styles.footer}>
      {isFirst ? (
        <Exit {...props} />
      ) : (
        <Button variant="quiet" disabled={busy} onClick={onBack}>
          {traducir('Atrás')}
        </Button>
      )}
      <span className={styles.space} />
      {(isIntro || paso === 'proyectos') && (
        <Button variant="quiet" disabled={busy} onClick={onSkip}>
          {isIntro ? traducir('Saltar intro') : traducir('Omitir')}
        </Button>
      )}
      <Button
        type="submit"
        form="alta"
        variant="primary"
        busy={busy}
        icon={!busy && isLast && paso !== 'nombre' && <Check size={16} aria-hidden="true" />}
      >
        {busy ? busyLabel(sobreExistente) : primaryLabel(paso, isLast, creates)}
      </Button>
    </footer>
  );
}

function Exit({ exit, onExit }: FooterProps) {
  const signOut = useAskedSignOut();
  const label = {
    'ahora no': traducir('Ahora no'),
    cancelar: traducir('Cancelar'),
    'cerrar sesión': traducir('Cerrar sesión'),
    'terminar ensayo': traducir('Cerrar sesión'),
  }[exit];
  return (
    <Button variant="quiet" onClick={exit === 'cerrar sesión' ? signOut : onExit}>
      {label}
    </Button>
  );
}

function busyLabel(sobreExistente: boolean): string {
  return sobreExistente ? traducir('Guardando…') : traducir('Creando…');
}

function primaryLabel(paso: Paso, isLast: boolean, creates: boolean): string {
  if (isLast && paso !== 'nombre') return traducir('Finalizar');
  if (paso === 'nombre' && creates) return traducir('Crear y seguir');
  return traducir('Siguiente');
}
