import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import { Logo } from '../ui/Logo';
import { Spinner } from '../ui/Spinner';
import { useTheme } from '../ui/theme';
import styles from './AuthCallbackPage.module.css';
import card from './entry/card.module.css';
import { useReturnedSignIn } from './useReturnedSignIn';

/** Where the browser comes back to from a provider's sign-in or from a mailed link. */
export function AuthCallbackPage() {
  const { returned, error, busy, enterHere } = useReturnedSignIn();

  if (error) {
    return (
      <Page>
        <TriangleAlert size={28} className={styles.warning} aria-hidden="true" />
        <p role="alert">{error}</p>
      </Page>
    );
  }

  if (returned.kind === 'desktop') {
    return (
      <Page>
        <h1 className={styles.title}>{traducir('Listo. Seguí en la app de Quorvanelle.')}</h1>
        <p className={styles.text}>
          {traducir('Si no se abrió sola, tocá el botón. Después podés cerrar esta pestaña.')}
        </p>
        <a className={card.buttonLink} href={returned.url}>
          {traducir('Abrir Quorvanelle')}
        </a>
        {returned.hash && (
          <Button variant="quiet" busy={busy} onClick={enterHere}>
            {busy ? traducir('Entrando…') : traducir('O entrá acá, en el navegador')}
          </Button>
        )}
      </Page>
    );
  }

  if (returned.kind === 'mailed') {
    return (
      <Page>
        <h1 className={styles.title}>{traducir('Ya casi. Tocá para entrar a tu cuenta.')}</h1>
        <Button variant="primary" size="lg" block busy={busy} onClick={enterHere}>
          {busy ? traducir('Entrando…') : traducir('Entrar a Quorvanelle')}
        </Button>
      </Page>
    );
  }

  return (
    <Page>
      <Spinner size="lg" />
      <p role="status">Completing sign in...</p>
    </Page>
  );
}

function Page({ children }: { children: ReactNode }) {
  const { isDark } = useTheme();
  return (
    <main className={styles.page}>
      <Logo dark={isDark} />
      <div className={styles.card}>{children}</div>
    </main>
  );
}
