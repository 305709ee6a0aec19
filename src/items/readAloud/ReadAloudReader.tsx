import { BookOpenText, Pause, Play, RotateCcw, X } from 'lucide-react';
import { type MouseEvent, useEffect, useId, useMemo, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { Button, IconButton } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import { SafeHtml } from '../../ui/SafeHtml';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import { prepareReading, readingPieces } from './prepareReading';
import styles from './ReadAloudReader.module.css';
import { speechSupported, useReadAloudPlayer } from './useReadAloudPlayer';

export interface ReadAloudReaderProps {
  html?: string;
  /** Read where there is no HTML. */
  text?: string;
  title?: string;
  onClose: () => void;
}

/** Reads a text aloud and shows where it is. Pressing a word goes on from there. */
export function ReadAloudReader({ html, text, title, onClose }: ReadAloudReaderProps) {
  const { processedHtml, words, blockStarts } = useMemo(
    () => prepareReading(html, text),
    [html, text],
  );
  const pieces = useMemo(() => readingPieces(words, blockStarts), [words, blockStarts]);
  const player = useReadAloudPlayer(words, pieces);
  const [isDragging, setDragging] = useState(false);
  const page = useRef<HTMLDivElement>(null);
  const titleId = useId();
  const isIdle = !speechSupported() || words.length === 0;

  const { current } = player;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has other words.
  useEffect(() => {
    const word = page.current?.querySelector(`[data-wi="${current}"]`);
    word?.classList.add('rw-on');
    word?.scrollIntoView({ block: 'center', behavior: isDragging ? 'instant' : 'smooth' });
    return () => word?.classList.remove('rw-on');
  }, [current, processedHtml]);

  function goOnFrom({ target }: MouseEvent) {
    const word = (target as Element).closest<HTMLElement>('[data-wi]');
    if (word) player.startFromWord(Number(word.dataset.wi));
  }
  return (
    <DialogFrame
      labelledBy={titleId}
      className={styles.reader}
      style={{ maxWidth: 780, height: 'min(920px, calc(86 * var(--vh)))' }}
      onClose={onClose}
    >
      <header className={styles.head}>
        <BookOpenText size={16} aria-hidden="true" />
        <h2 id={titleId}>{title || traducir('Lector')}</h2>
        <IconButton size="sm" label={traducir('Cerrar')} onClick={onClose}>
          <X size={15} />
        </IconButton>
      </header>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents lint/a11y/noStaticElementInteractions: the slider below does the same. */}
      <div ref={page} className={styles.page} onClick={isIdle ? undefined : goOnFrom}>
        {!speechSupported() ? (
          <p>{traducir('Tu navegador no soporta la lectura por voz local.')}</p>
        ) : words.length === 0 ? (
          <p>{traducir('No hay texto para leer.')}</p>
        ) : (
          <SafeHtml className="reader-rich" html={processedHtml} />
        )}
      </div>
      <Controls player={player} isIdle={isIdle} total={words.length} onDragging={setDragging} />
    </DialogFrame>
  );
}

interface ControlsProps {
  player: ReturnType<typeof useReadAloudPlayer>;
  total: number;
  isIdle: boolean;
  onDragging: (isDragging: boolean) => void;
}

function Controls({ player, total, isIdle, onDragging }: ControlsProps) {
  const { theme } = useTheme();
  const { current, playing, rate, voices } = player;
  const isMoved = useRef(false);
  const letGo = () => {
    onDragging(false);
    if (isMoved.current) player.startFromWord(Math.max(0, current));
    isMoved.current = false;
  };
  return (
    <footer className={styles.controls}>
      <label className={styles.position}>
        <span>{total > 0 ? `${current + 1} / ${total}` : '—'}</span>
        <input
          type="range"
          aria-label={traducir('Posición')}
          min={0}
          max={Math.max(0, total - 1)}
          value={Math.max(0, current)}
          disabled={isIdle}
          onChange={({ target }) => {
            isMoved.current = true;
            onDragging(true);
            player.setCurrent(Number(target.value));
          }}
          onPointerUp={letGo}
          onKeyUp={letGo}
        />
      </label>
      <div className={styles.row}>
        <Button
          variant="primary"
          size="sm"
          icon={playing ? <Pause size={14} /> : <Play size={14} />}
          aria-pressed={playing}
          disabled={isIdle}
          onClick={player.togglePlay}
        >
          {playing ? traducir('Pausar') : traducir('Reproducir')}
        </Button>
        <IconButton
          size="sm"
          label={traducir('Reiniciar')}
          disabled={isIdle}
          onClick={() => player.startFromWord(0)}
        >
          <RotateCcw size={14} />
        </IconButton>
        <label className={styles.rate} title={traducir('Velocidad')}>
          {rate.toFixed(1)}x
          <input
            type="range"
            aria-label={traducir('Velocidad')}
            min={0.5}
            max={2}
            step={0.1}
            value={rate}
            onChange={({ target }) => player.onRateChange(Number(target.value))}
          />
        </label>
        <SelectorDeOpciones
          theme={theme}
          opciones={voices}
          valor={player.voiceId || null}
          title={traducir('Voz')}
          placeholder={traducir('Voz del sistema')}
          textoVacio={traducir('El sistema no ofrece ninguna voz')}
          ancho={210}
          alto={30}
          disabled={voices.length === 0}
          onChange={player.onVoiceChange}
        />
      </div>
      {player.error && (
        <p role="alert" className={styles.error}>
          {player.error}
        </p>
      )}
    </footer>
  );
}
