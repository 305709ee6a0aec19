import { Mic, MicOff, Square, X } from 'lucide-react';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { Button, IconButton } from '../../ui/Button';
import type { RecordingMirror, RecordingPresence } from '../mirror';
import { sinMarcasDePantalla } from '../transcript/lines';
import styles from './live.module.css';
import { NotasEnVivo } from './NotasEnVivo';

interface ControlEnVivoProps {
  mirror: RecordingMirror;
  peer: RecordingPresence;
  donde: string;
  elapsed: string;
  onContraer: () => void;
}

/** What is heard there, the notes of both, and the two buttons that matter. */
export function ControlEnVivo({ mirror, peer, donde, elapsed, onContraer }: ControlEnVivoProps) {
  const { muted, sendCommand, stopEstado } = mirror;
  return (
    <section className={styles.control} aria-label={traducir('Grabación en vivo')}>
      <header className={styles.header}>
        <span className={styles.dot} data-progress="" />
        <div>
          <h2>{peer.title?.trim() || traducir('Grabación en vivo')}</h2>
          <p>
            {muted && `${traducir('Silenciado')} · `}
            {traducir('en {{donde}}', { donde })}
            {elapsed && ` · ${elapsed}`}
          </p>
        </div>
        <IconButton size="sm" label={traducir('Contraer')} onClick={onContraer}>
          <X size={15} />
        </IconButton>
      </header>
      <TranscripcionEnVivo text={sinMarcasDePantalla(mirror.transcript)} />
      <NotasEnVivo notes={mirror.notes} setNotes={mirror.setNotes} />
      <footer className={styles.buttons}>
        <Button
          icon={muted ? <MicOff size={15} /> : <Mic size={15} />}
          className={muted ? styles.muted : ''}
          onClick={() => sendCommand(muted ? 'unmute' : 'mute')}
        >
          {muted ? traducir('Reactivar') : traducir('Silenciar')}
        </Button>
        <BotonDetener isStopping={stopEstado !== null} onDetener={() => sendCommand('stop')} />
      </footer>
      {stopEstado === 'sin_respuesta' && (
        <p role="status" className={styles.silent}>
          {traducir(
            '{{donde}} no contesta (en reposo o sin conexión). Se va a detener apenas vuelva a conectarse.',
            { donde: peer.surface ? enMayuscula(donde) : traducir('La otra sesión') },
          )}
        </p>
      )}
    </section>
  );
}

const enMayuscula = (text: string) => text.charAt(0).toLocaleUpperCase() + text.slice(1);

/** Follows what is said, unless the person reads further up. */
const NEAR_THE_END = 80;

function TranscripcionEnVivo({ text }: { text: string }) {
  const scroller = useRef<HTMLDivElement>(null);
  const isFollowing = useRef(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the newest words are at the end.
  useLayoutEffect(() => {
    if (isFollowing.current) scroller.current?.scrollTo({ top: scroller.current.scrollHeight });
  }, [text]);
  return (
    <div
      ref={scroller}
      className={styles.transcript}
      onScroll={({ currentTarget: { scrollHeight, scrollTop, clientHeight } }) => {
        isFollowing.current = scrollHeight - scrollTop - clientHeight < NEAR_THE_END;
      }}
    >
      <h3>{traducir('Transcripción en vivo')}</h3>
      {text ? <p>{text}</p> : <em>{traducir('Escuchando…')}</em>}
    </div>
  );
}

const ARMED_MS = 3000;

interface BotonDetenerProps {
  isStopping: boolean;
  onDetener: () => void;
}

/** Stops at the second press: the first one could have been meant for something else. */
function BotonDetener({ isStopping, onDetener }: BotonDetenerProps) {
  const [isArmed, setArmed] = useState(false);
  useEffect(() => {
    if (!isArmed) return;
    const timer = setTimeout(() => setArmed(false), ARMED_MS);
    return () => clearTimeout(timer);
  }, [isArmed]);
  const press = () => {
    setArmed(!isArmed);
    if (isArmed) onDetener();
  };
  return (
    <Button variant="danger" icon={<Square size={13} />} disabled={isStopping} onClick={press}>
      {isStopping ? traducir('Deteniendo…') : isArmed ? traducir('¿Seguro?') : traducir('Detener')}
    </Button>
  );
}
