import { X } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { traducir } from '../../i18n';
import { APP_SCHEME } from '../../platform/deployment';
import { Button, IconButton } from '../../ui/Button';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import styles from './OfertaDeAppDeEscritorio.module.css';

const UNTIL_OPENED = 500;

interface OfertaDeAppDeEscritorioProps {
  /** What a shared link asks to open. */
  desktopDeepLink: string;
  setDesktopDeepLink: (link: null) => void;
}

/** Offers to open a shared link in the desktop application. */
export function OfertaDeAppDeEscritorio({
  desktopDeepLink,
  setDesktopDeepLink,
}: OfertaDeAppDeEscritorioProps) {
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(closing.current), []);

  const open = () => {
    try {
      window.location.href = `${APP_SCHEME}://open?${desktopDeepLink}`;
    } catch {
      // No application answers to the address: the page stays as it is.
    }
    closing.current = setTimeout(() => setDesktopDeepLink(null), UNTIL_OPENED);
  };
  return (
    <Portal>
      <div role="status" className={styles.offer} style={{ zIndex: LAYERS.desktopOffer }}>
        <span className={styles.question}>{traducir('¿Tenés la app de escritorio?')}</span>
        <Button variant="primary" size="sm" onClick={open}>
          {traducir('Abrir en la app')}
        </Button>
        <IconButton size="sm" label={traducir('Cerrar')} onClick={() => setDesktopDeepLink(null)}>
          <X size={14} aria-hidden="true" />
        </IconButton>
      </div>
    </Portal>
  );
}
