import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import { onAppEvent } from '../../platform/nativeShell';
import { Button } from '../../ui/Button';
import { Logo } from '../../ui/Logo';
import { useAskedSignOut } from '../useSignOut';
import { APP_LOCK_WAIT_MS, authenticateAppLock, isKnownToLock, shouldLockForUser } from './appLock';
import styles from './BloqueoDelTelefono.module.css';

/** Covered: nothing of the page can be seen or reached. Locked: until the person has shown who they are. */
type Estado = 'abierto' | 'tapado' | 'bloqueado';

/**
 * Over everything in the phone and tablet app, for who asked for it: when the app starts, and when it comes
 * back after a minute. What is under it goes on, as a recording must.
 */
export function BloqueoDelTelefono() {
  return IS_NATIVE ? <Bloqueo /> : null;
}

function Bloqueo() {
  const { user, isAuthenticated } = useAuth();
  const signOut = useAskedSignOut();
  const userId = isAuthenticated ? (user?.id ?? null) : null;
  const [estado, setEstado] = useState<Estado>('tapado');
  const leftAt = useRef(0);
  /** The device's own question takes the app to the background, too. */
  const isAsking = useRef(false);

  const unlock = async () => {
    if (isAsking.current) return;
    isAsking.current = true;
    const isKnown = await authenticateAppLock();
    isAsking.current = false;
    if (isKnown) setEstado('abierto');
  };
  const lock = () => {
    setEstado('bloqueado');
    void unlock();
  };
  const check = useEffectEvent(async () => {
    const isWanted = await shouldLockForUser(userId);
    if (isWanted) lock();
    else setEstado('abierto');
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another person may have another answer.
  useEffect(() => void check(), [userId]);

  const onAppState = useEffectEvent((isActive: boolean) => {
    if (isAsking.current || estado === 'bloqueado' || !isKnownToLock(userId)) return;
    if (!isActive) {
      leftAt.current = Date.now();
      // The app switcher keeps a picture of the page.
      setEstado('tapado');
    } else if (Date.now() - leftAt.current >= APP_LOCK_WAIT_MS) lock();
    else setEstado('abierto');
  });
  useEffect(() => onAppEvent('appStateChange', ({ isActive }) => onAppState(isActive)), []);

  // Sections hear keys on the window, also of what lies over them. This listens there before any of them.
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    if (estado !== 'abierto') event.stopImmediatePropagation();
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKey(event);
    window.addEventListener('keydown', listener, true);
    return () => window.removeEventListener('keydown', listener, true);
  }, []);

  if (estado === 'abierto') return null;
  return (
    <Tapa>
      <Logo />
      {estado === 'bloqueado' && (
        <>
          <h1>{traducir('Desbloqueá Quorvanelle')}</h1>
          <Button variant="primary" size="lg" onClick={() => void unlock()}>
            {traducir('Desbloquear')}
          </Button>
          <Button variant="quiet" onClick={() => void signOut()}>
            {traducir('Cerrar sesión')}
          </Button>
        </>
      )}
    </Tapa>
  );
}

/** The browser itself keeps keys, focus and presses from whatever lies under a modal dialog. */
function Tapa({ children }: { children: ReactNode }) {
  const dialog = useRef<HTMLDialogElement>(null);
  useEffect(() => dialog.current?.showModal(), []);
  return (
    <dialog
      ref={dialog}
      className={styles.cover}
      aria-label={traducir('Desbloqueá Quorvanelle')}
      onCancel={(event) => event.preventDefault()}
      // Browsers let a second Escape through, whatever the page says.
      onClose={() => dialog.current?.showModal()}
    >
      {children}
    </dialog>
  );
}
