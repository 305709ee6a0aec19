import { Maximize2 } from 'lucide-react';
import { useLayoutEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { bottomNotice } from '../../ui/bottomNotices';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import { DARK_SHARED_COLOURS, DARK_VARIANTS, PaletteScope } from '../../ui/theme';
import type { RecordingMirror, RecordingPresence } from '../mirror';
import { ControlEnVivo } from './ControlEnVivo';
import styles from './live.module.css';
import { useTranscurrido } from './useTranscurrido';

const HEIGHT = '52px';

/** Dark glass, whatever the page looks like. */
const GLASS = { ...DARK_VARIANTS.black, ...DARK_SHARED_COLOURS };

interface PildoraEnVivoProps {
  mirror: RecordingMirror;
  peer: RecordingPresence;
}

/** A recording that runs on another device of the same person. */
export function PildoraEnVivo({ mirror, peer }: PildoraEnVivoProps) {
  const [isOpen, setOpen] = useState(false);
  const elapsed = useTranscurrido(peer.started_at);
  const donde = peer.surface ? traducir(peer.surface) : traducir('otra sesión');
  return (
    <PaletteScope palette={GLASS} isDark>
      <Portal>
        <div ref={bottomNotice} className={styles.place} style={{ zIndex: LAYERS.livePill }}>
          {isOpen ? (
            <ControlEnVivo
              mirror={mirror}
              peer={peer}
              donde={donde}
              elapsed={elapsed}
              onContraer={() => setOpen(false)}
            />
          ) : (
            <Contraida donde={donde} elapsed={elapsed} onAbrir={() => setOpen(true)} />
          )}
        </div>
      </Portal>
    </PaletteScope>
  );
}

interface ContraidaProps {
  donde: string;
  elapsed: string;
  onAbrir: () => void;
}

function Contraida({ donde, elapsed, onAbrir }: ContraidaProps) {
  // Whatever else floats in this corner keeps clear of it.
  useLayoutEffect(() => {
    const root = document.documentElement.style;
    root.setProperty('--qv-float-pill', HEIGHT);
    return () => void root.removeProperty('--qv-float-pill');
  }, []);
  return (
    <button
      type="button"
      className={styles.pill}
      aria-label={traducir('Abrir control de grabación en vivo')}
      onClick={onAbrir}
    >
      <span className={styles.dot} data-progress="" />
      <span>
        {traducir('Grabando en')} {donde}
        {elapsed && ` · ${elapsed}`}
      </span>
      <Maximize2 size={13} aria-hidden="true" />
    </button>
  );
}
