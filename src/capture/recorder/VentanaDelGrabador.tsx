import { Mic, Minus, X } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import styles from './VentanaDelGrabador.module.css';

interface VentanaDelGrabadorProps {
  /** The recorder goes on where nobody sees it. */
  oculto?: boolean;
  grabando?: boolean;
  onMinimizar?: () => void;
  onCerrar: () => void;
  children: ReactNode;
}

/** Holds the recorder over the whole application. A press beside it does nothing. */
export function VentanaDelGrabador(props: VentanaDelGrabadorProps) {
  const { oculto = false, grabando = false, onMinimizar, onCerrar, children } = props;
  return (
    <Portal>
      <div className={styles.layer} style={{ zIndex: LAYERS.recorder }} hidden={oculto}>
        <section className={styles.window} role="dialog" aria-label={traducir('Nueva Reunión')}>
          <header>
            <span className={styles.badge} data-grabando={grabando || undefined}>
              <Mic size={15} aria-hidden="true" />
            </span>
            <h2>{traducir('Nueva Reunión')}</h2>
            {grabando && onMinimizar && (
              <IconButton label={traducir('Minimizar')} onClick={onMinimizar}>
                <Minus size={16} />
              </IconButton>
            )}
            <IconButton variant="secondary" label={traducir('Cerrar')} onClick={onCerrar}>
              <X size={16} />
            </IconButton>
          </header>
          <div className={styles.body}>{children}</div>
        </section>
      </div>
    </Portal>
  );
}
