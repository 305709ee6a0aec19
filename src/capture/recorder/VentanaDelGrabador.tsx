import { Mic, Minus, X } from 'lucide-react';
import { type ReactNode, type RefObject, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { useDialogFocus } from '../../ui/dialogFocus';
import { DialogoDeConfirmacion } from '../../ui/kit';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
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
  const [asksToEnd, setAsksToEnd] = useState(false);
  const layer = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLElement>(null);
  const cerrar = () => (grabando ? setAsksToEnd(true) : onCerrar());
  return (
    <Portal>
      {/* The two plain names tell others that a dialog covers the page. */}
      <div
        ref={layer}
        className={classes(!oculto && 'fixed inset-0', styles.layer)}
        style={{ zIndex: LAYERS.recorder }}
        hidden={oculto}
      >
        <section
          ref={panel}
          className={styles.window}
          role="dialog"
          aria-label={traducir('Nueva Reunión')}
          tabIndex={-1}
        >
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
            <IconButton variant="secondary" label={traducir('Cerrar')} onClick={cerrar}>
              <X size={16} />
            </IconButton>
          </header>
          <div className={styles.body}>{children}</div>
        </section>
        {!oculto && (
          <Teclado layer={layer} panel={panel} onBack={(grabando && onMinimizar) || cerrar} />
        )}
      </div>
      <DialogoDeConfirmacion
        isOpen={asksToEnd && grabando && !oculto}
        tone="warning"
        title={traducir('¿Terminar la grabación?')}
        message={traducir('El recap se escribe con lo que se dijo hasta acá.')}
        confirmLabel={traducir('Terminar y guardar')}
        cancelLabel={traducir('Seguir grabando')}
        onConfirm={() => {
          setAsksToEnd(false);
          onCerrar();
        }}
        onCancel={() => setAsksToEnd(false)}
      />
    </Portal>
  );
}

interface TecladoProps {
  layer: RefObject<HTMLDivElement | null>;
  panel: RefObject<HTMLElement | null>;
  onBack: () => void;
}

/** As long as the window is seen, the keyboard works in it and not in what it covers. */
function Teclado({ layer, panel, onBack }: TecladoProps) {
  useOverlay({
    inside: panel,
    press: layer,
    closesOnEscape: false,
    onClose() {},
    onBack() {
      onBack();
      return true;
    },
  });
  useDialogFocus(panel);
  return null;
}
