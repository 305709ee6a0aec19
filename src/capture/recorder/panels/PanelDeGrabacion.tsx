import { Mic, MicOff } from 'lucide-react';
import { traducir } from '../../../i18n';
import { Button } from '../../../ui/Button';
import { Spinner } from '../../../ui/Spinner';
import type { RecordingState } from '../../session/types';
import { BarrasDeNivel } from '../BarrasDeNivel';
import styles from './panels.module.css';

interface PanelDeGrabacionProps
  extends Pick<
    RecordingState,
    'fase' | 'partialTranscribing' | 'savedMeetingId' | 'duration' | 'analysers'
  > {
  micMuted: boolean;
  /** Whoever only reads here has nowhere to record. */
  canWrite: boolean;
  chatBusy: boolean;
  toggleMicMute: () => void;
  startRecording: () => void;
  stopRecording: () => void;
  pasteChatFromClipboard: () => void;
}

const NONE: never[] = [];
const BUSY = <Spinner size="xs" color="current" />;

/** What the recording does at this moment, and the buttons that change it. */
export function PanelDeGrabacion({ fase, duration, analysers, ...props }: PanelDeGrabacionProps) {
  const { micMuted, toggleMicMute, startRecording, stopRecording } = props;
  const isRecording = fase === 'recording';
  const isSaved = props.savedMeetingId !== null;
  const isBusy = fase === 'starting' || fase === 'processing';
  return (
    <section className={styles.console}>
      <div className={styles.status} data-fase={fase} data-saved={isSaved || undefined}>
        {isBusy ? BUSY : <i data-progress={isRecording ? '' : undefined} />}
        <span role="status">{statusOf({ ...props, fase })}</span>
        {isRecording && props.partialTranscribing && <small>{traducir('↓ transcribiendo')}</small>}
      </div>
      <div className={styles.time}>
        {/* Not spoken: the microphone would hear each second. */}
        <span role="timer" data-recording={isRecording || undefined}>
          {clock(duration)}
        </span>
        <BarrasDeNivel
          analysers={isRecording ? [analysers.mic, analysers.sistema] : NONE}
          color="var(--red)"
          bars={duration >= 3600 ? 14 : 20}
        />
      </div>
      <div className={styles.buttons}>
        <Button
          size="lg"
          aria-pressed={micMuted}
          aria-label={micMuted ? traducir('Mic silenciado') : traducir('Silenciar mic')}
          title={micMuted ? traducir('Mic silenciado') : traducir('Silenciar mic')}
          onClick={toggleMicMute}
        >
          {micMuted ? <MicOff size={18} /> : <Mic size={18} />}
        </Button>
        {/* Two buttons: the keyboard stays on the one that began the recording, and must not end it. */}
        {isRecording ? (
          <Button key="stop" size="lg" variant="danger" onClick={stopRecording}>
            {traducir('Detener')}
          </Button>
        ) : (
          <Button
            key="start"
            data-foco=""
            size="lg"
            icon={fase === 'starting' && BUSY}
            variant="primary"
            disabled={isBusy || !props.canWrite}
            onClick={startRecording}
          >
            {fase === 'starting' ? traducir('Iniciando…') : traducir('Grabar')}
          </Button>
        )}
      </div>
      {fase === 'idle' && !isSaved && (
        <Button
          icon={props.chatBusy && BUSY}
          disabled={props.chatBusy || !props.canWrite}
          title={traducir(
            'Pegar una conversación copiada (WhatsApp, Teams, Meet) y convertirla en recap',
          )}
          onClick={props.pasteChatFromClipboard}
        >
          {props.chatBusy ? traducir('Creando…') : traducir('Chat del portapapeles')}
        </Button>
      )}
    </section>
  );
}

function statusOf(
  now: Pick<PanelDeGrabacionProps, 'fase' | 'micMuted' | 'partialTranscribing' | 'savedMeetingId'>,
) {
  switch (now.fase) {
    case 'recording':
      return now.micMuted
        ? `${traducir('Grabando')} · ${traducir('Mic silenciado')}`
        : traducir('Grabando');
    case 'starting':
      return traducir('Iniciando…');
    case 'processing':
      return now.partialTranscribing
        ? traducir('Transcribiendo fragmento...')
        : traducir('Finalizando transcripción...');
    default:
      return now.savedMeetingId === null
        ? traducir('Listo para grabar')
        : traducir('Guardado automáticamente');
  }
}

function clock(seconds: number): string {
  const two = (value: number) => String(Math.floor(value)).padStart(2, '0');
  const short = `${two((seconds / 60) % 60)}:${two(seconds % 60)}`;
  return seconds < 3600 ? short : `${Math.floor(seconds / 3600)}:${short}`;
}
