import { Undo2, X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { eventBus } from '../../../backend/events';
import { traducir } from '../../../i18n';
import { bottomNotice } from '../../bottomNotices';
import { LAYERS } from '../../layers';
import { Portal } from '../../Portal';
import { Spinner } from '../../Spinner';
import { textoDeError } from '../../textoDeError';
import styles from './AvisoParaDeshacer.module.css';
import { mostrarError, type OfertaDeDeshacer } from './avisos';

const LIFE = 6000;

/** The offer to take back the last change. Mounted once for the whole page. */
export function AvisoParaDeshacer() {
  const [offer, setOffer] = useState<OfertaDeDeshacer | null>(null);
  const [busy, setBusy] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => {
    const unsubscribe = eventBus.on('undo:show', (next) => {
      clearTimeout(timer.current);
      // A new object each time: the same offer may be made twice.
      setOffer({ ...next });
      setBusy(false);
      timer.current = setTimeout(() => setOffer(null), next.duration ?? LIFE);
    });
    return () => {
      unsubscribe();
      clearTimeout(timer.current);
    };
  }, []);

  if (!offer) return null;

  const close = () => {
    clearTimeout(timer.current);
    setOffer(null);
  };
  const undo = async () => {
    if (busy) return;
    clearTimeout(timer.current);
    setBusy(true);
    try {
      await offer.onUndo();
    } catch (failure) {
      console.error('[deshacer]', failure);
      mostrarError(textoDeError(failure, traducir('No se pudo deshacer.')));
    }
    // A newer offer may have taken the place of this one, and stays.
    setOffer((current) => (current === offer ? null : current));
  };
  return (
    <Portal>
      <div
        ref={bottomNotice}
        role="status"
        className={styles.toast}
        style={{ zIndex: LAYERS.undoToast }}
      >
        <span className={styles.message} title={offer.message}>
          {offer.message}
        </span>
        <button type="button" className={styles.undo} disabled={busy} onClick={undo}>
          {busy ? <Spinner size="xs" color="current" /> : <Undo2 size={13} aria-hidden="true" />}
          {offer.undoLabel ?? traducir('Deshacer')}
        </button>
        <button
          type="button"
          className={styles.close}
          aria-label={traducir('Cerrar')}
          onClick={close}
        >
          <X size={15} aria-hidden="true" />
        </button>
      </div>
    </Portal>
  );
}
