import { Undo2, X } from 'lucide-react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { eventBus } from '../../../backend/events';
import { traducir } from '../../../i18n';
import { bottomNotice } from '../../bottomNotices';
import { LAYERS } from '../../layers';
import { Portal } from '../../Portal';
import { Spinner } from '../../Spinner';
import { DIAGRAM_EDITOR, isTextEntry } from '../../textEntry';
import { textoDeError } from '../../textoDeError';
import styles from './AvisoParaDeshacer.module.css';
import { mostrarError, type OfertaDeDeshacer } from './avisos';
import { stopNewest } from './stoppable';

const LIFE = 6000;
/** What is left of it once nobody is at it any more. */
const AFTERWARDS = 3000;

/**
 * The offer to take back the last change, by its button or Ctrl+Z. Its time stands still while somebody
 * points at it or has the focus in it. Mounted once for the whole page.
 */
export function AvisoParaDeshacer() {
  const [offer, setOffer] = useState<OfertaDeDeshacer | null>(null);
  const [busy, setBusy] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const run = (life: number) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setOffer(null), life);
  };
  const begin = useEffectEvent(run);

  useEffect(() => {
    const unsubscribe = eventBus.on('undo:show', (next) => {
      // A new object each time: the same offer may be made twice.
      setOffer({ ...next });
      setBusy(false);
      begin(next.duration ?? LIFE);
    });
    return () => {
      unsubscribe();
      clearTimeout(timer.current);
    };
  }, []);

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const { key, metaKey, ctrlKey, shiftKey, target } = event;
    if (!(metaKey || ctrlKey) || shiftKey || key.toLowerCase() !== 'z') return;
    // A text takes back its own words, and a drawing its own strokes.
    const at = target instanceof Element ? target : null;
    if (isTextEntry(at) || at?.closest(DIAGRAM_EDITOR)) return;
    const isStopped = stopNewest();
    if (!isStopped && !offer) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    if (!isStopped) void undo();
  });
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown, true);
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, []);

  const close = () => {
    clearTimeout(timer.current);
    setOffer(null);
  };
  const undo = async () => {
    if (busy || !offer) return;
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
  const rest = () => clearTimeout(timer.current);
  const goOn = () => !busy && run(AFTERWARDS);
  const notice = offer && (
    <div ref={bottomNotice} className={styles.toast} style={{ zIndex: LAYERS.undoToast }}>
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
  );
  // The region stands there before its first text, or it would not be read out.
  return (
    <Portal>
      <div role="status" onPointerEnter={rest} onPointerLeave={goOn} onFocus={rest} onBlur={goOn}>
        {notice}
      </div>
    </Portal>
  );
}
