import { Check, Copy } from 'lucide-react';
import { type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import {
  RichTextEditor,
  type RichTextEditorHandle,
  type RichTextEditorProps,
} from '../../../editor';
import { traducir } from '../../../i18n';
import { TextoDeTranscripcion } from '../../../items/transcript';
import { copyText } from '../../../platform/copyText';
import type { EntityTypeKey, KnowledgeEntity } from '../../../records/entity';
import { Button } from '../../../ui/Button';
import { BarraDePestanas, mostrarError } from '../../../ui/kit';
import { Spinner } from '../../../ui/Spinner';
import { textoDeError } from '../../../ui/textoDeError';
import { useTheme } from '../../../ui/theme';
import type { ScreenDescription } from '../../screen/watch';
import type { RecordingState } from '../../session/types';
import { sinMarcasDePantalla } from '../../transcript/lines';
import { PuntosAnimados } from '../PuntosAnimados';
import type { PestanaDelGrabador } from '../types';
import type { ChatPegado } from '../useChatPegado';
import { CajaDeChatPegado } from './CajaDeChatPegado';
import { PestanaDePantalla } from './PestanaDePantalla';
import styles from './panels.module.css';

interface PestanasDelGrabadorProps extends Pick<RecordingState, 'fase' | 'transcript'> {
  saving: boolean;
  screenDescriptions: readonly ScreenDescription[];
  userNotes: string;
  alCambiarNotas: (notes: string) => void;
  cambiarNotas: NonNullable<RichTextEditorProps['changeStored']>;
  editorDeNotas: RefObject<RichTextEditorHandle | null>;
  selectedWorkspaceId: string | null;
  knowledgeEntities: readonly KnowledgeEntity[];
  agregarEntidad: (name: string, type: EntityTypeKey) => Promise<unknown>;
  chat: ChatPegado;
}

/** The way out for words that could not be stored. */
function BotonCopiar({ texto }: { texto: string }) {
  const [copied, setCopied] = useState(false);
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [copied]);
  const copy = () =>
    copyText(texto).then(
      () => setCopied(true),
      () => mostrarError(traducir('No se pudo copiar.')),
    );
  return (
    <Button
      size="sm"
      variant="quiet"
      title={traducir('Copiar')}
      icon={copied ? <Check size={13} /> : <Copy size={13} />}
      onClick={copy}
    >
      {copied ? traducir('Copiado') : traducir('Copiar')}
    </Button>
  );
}

const COPIED_SHOWN_MS = 2000;

/** What is heard, and what the person notes meanwhile. */
export function PestanasDelGrabador({ fase, transcript, ...props }: PestanasDelGrabadorProps) {
  const { theme, isDark } = useTheme();
  const [tab, setTab] = useState<PestanaDelGrabador>('transcript');
  // It may be hours long, and each letter of the notes draws this anew.
  const words = useMemo(() => sinMarcasDePantalla(transcript), [transcript]);
  const screens = props.screenDescriptions.length;
  const listening = fase === 'recording' && <PuntosAnimados color="var(--blue)" />;
  const isChosen = useRef(false);
  const scroll = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the newest words are at the end.
  useEffect(() => {
    scroll.current?.scrollTo({ top: scroll.current.scrollHeight });
  }, [transcript, screens]);
  return (
    <main className={styles.main}>
      {props.chat.chatPasteBox !== null && <CajaDeChatPegado {...props.chat} />}
      <header className={styles.tabs}>
        <BarraDePestanas
          tabs={[
            { key: 'transcript', label: traducir('Transcripción') },
            ...(screens > 0
              ? [{ key: 'screen' as const, label: traducir('Screen Comprensión'), count: screens }]
              : []),
            { key: 'notes', label: traducir('Notas') },
          ]}
          value={tab}
          onChange={(next, by) => {
            isChosen.current = by === 'press';
            setTab(next);
          }}
        />
        {props.saving && (
          <span role="status" className={styles.saving}>
            <Spinner size="xs" color="current" /> {traducir('Guardando...')}
          </span>
        )}
        {tab === 'transcript' && transcript && <BotonCopiar texto={transcript} />}
      </header>
      {tab === 'transcript' ? (
        <div ref={scroll} className={styles.text}>
          {words.trim() ? (
            <>
              <TextoDeTranscripcion texto={words} />
              {listening}
            </>
          ) : (
            <p>
              {whileEmpty(fase)} {listening}
            </p>
          )}
        </div>
      ) : tab === 'screen' ? (
        <div ref={scroll} className={styles.text}>
          <PestanaDePantalla
            isRecording={fase === 'recording'}
            descriptions={props.screenDescriptions}
          />
        </div>
      ) : (
        <div className={styles.text}>
          <RichTextEditor
            label={traducir('Notas')}
            ref={props.editorDeNotas}
            onReady={() =>
              isChosen.current && requestAnimationFrame(() => writeOn(props.editorDeNotas.current))
            }
            content={props.userNotes}
            onChange={props.alCambiarNotas}
            changeStored={props.cambiarNotas}
            workspaceId={props.selectedWorkspaceId}
            knowledgeEntities={props.knowledgeEntities}
            onAddEntity={({ name, type }) =>
              void props
                .agregarEntidad(name, type)
                .catch((error) =>
                  mostrarError(textoDeError(error, traducir('No se pudo crear. Probá de nuevo.'))),
                )
            }
            theme={theme}
            isDark={isDark}
          />
        </div>
      )}
    </main>
  );
}

/** At the end, where the next note belongs. */
function writeOn(editor: RichTextEditorHandle | null): void {
  const last = editor?.document.at(-1);
  if (last) editor?.setTextCursorPosition(last, 'end');
  editor?.focus();
}

function whileEmpty(fase: RecordingState['fase']): string {
  if (fase === 'processing') return traducir('Procesando audio...');
  if (fase === 'recording') return traducir('Escuchando');
  return traducir('Iniciá la grabación para transcribir.');
}
