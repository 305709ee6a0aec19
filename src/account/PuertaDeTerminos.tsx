import { useEffect, useId, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { useAuth } from '../backend/session';
import { aceptarTerminos, terminosRequeridos } from '../backend/terms';
import { traducir } from '../i18n';
import { RUTAS_SIN_PUERTA } from '../platform/publicPaths';
import { Button } from '../ui/Button';
import { Logo } from '../ui/Logo';
import { useTheme } from '../ui/theme';
import { CasillaDeTerminos } from './CasillaDeTerminos';
import card from './entry/card.module.css';
import styles from './PuertaDeTerminos.module.css';
import { useAskedSignOut } from './useSignOut';

/** Stops a signed-in person, once, whose account was made without accepting the terms. */
export function PuertaDeTerminos() {
  const { user, token, initializing } = useAuth();
  const { pathname } = useLocation();
  const isPublic = RUTAS_SIN_PUERTA.some((prefix) => pathname.startsWith(prefix));
  const userId = user?.id;
  const [askedOf, setAskedOf] = useState<string | null>(null);

  useEffect(() => {
    if (initializing || !token || !userId || isPublic) return;
    let current = true;
    void terminosRequeridos(userId).then((required) => {
      if (current) setAskedOf(required ? userId : null);
    });
    return () => {
      current = false;
    };
  }, [initializing, token, userId, isPublic]);

  if (!userId || askedOf !== userId || !token || isPublic) return null;
  return <Gate userId={userId} onAccepted={() => setAskedOf(null)} />;
}

function Gate({ userId, onAccepted }: { userId: string; onAccepted: () => void }) {
  const signOut = useAskedSignOut();
  const { isDark } = useTheme();
  const [checked, setChecked] = useState(false);
  const [saving, setSaving] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const titleId = useId();
  const dialog = useRef<HTMLDialogElement>(null);

  // A modal dialog of the browser keeps the keyboard away from the page underneath.
  useEffect(() => dialog.current?.showModal(), []);

  async function accept() {
    if (!checked) {
      setError(
        traducir('Tenés que aceptar los Términos y la Política de privacidad para continuar.'),
      );
      return;
    }
    setSaving(true);
    const saved = await aceptarTerminos(userId, 'app');
    setSaving(false);
    if (saved) onAccepted();
    else setError(traducir('No se pudo guardar. Probá de nuevo.'));
  }

  return (
    <dialog
      ref={dialog}
      aria-labelledby={titleId}
      className={styles.gate}
      // Browsers let a second Escape through whatever the page says.
      onClose={() => dialog.current?.showModal()}
      onCancel={(event) => event.preventDefault()}
    >
      <div className={styles.card}>
        <Logo dark={isDark} className={styles.logo} />
        <h1 id={titleId} className={card.title}>
          {traducir('Antes de seguir')}
        </h1>
        <p className={card.line}>
          {traducir('Tu cuenta se creó sin que aceptaras los Términos. Hace falta una sola vez.')}
        </p>
        <div className={card.body}>
          <CasillaDeTerminos
            checked={checked}
            disabled={saving}
            error={error}
            onChange={(next) => {
              setChecked(next);
              if (next) setError(null);
            }}
          />
          <Button
            variant="primary"
            size="lg"
            block
            busy={saving}
            className={card.submitAfterBox}
            onClick={accept}
          >
            {saving ? traducir('Guardando…') : traducir('Continuar')}
          </Button>
          <Button variant="quiet" className={styles.out} onClick={signOut}>
            {traducir('Cerrar sesión')}
          </Button>
        </div>
      </div>
    </dialog>
  );
}
