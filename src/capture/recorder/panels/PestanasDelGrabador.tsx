import { useEffect, useRef, useState } from 'react';
import { RichTextEditor } from '../../../editor';
import { traducir } from '../../../i18n';
import { TextoDeTranscripcion } from '../../../items/transcript';
import type { KnowledgeEntity } from '../../../records/entity';
import { BarraDePestanas } from '../../../ui/kit';
import { useTheme } from '../../../ui/theme';
import type { RecordingState } from '../../session/types';
import { PuntosAnimados } from '../PuntosAnimados';
import type { PestanaDelGrabador } from '../types';
import type { ChatPegado } from '../useChatPegado';
import { CajaDeChatPegado } from './CajaDeChatPegado';
import styles from './panels.module.css';

interface PestanasDelGrabadorProps extends Pick<RecordingState, 'fase' | 'transcript'> {
  saving: boolean;
  userNotes: string;
  alCambiarNotas: (notes: string) => void;
  selectedWorkspaceId: string | null;
  knowledgeEntities: readonly KnowledgeEntity[];
  chat: ChatPegado;
}

const MARKERS = /\[🖥 \d{2,}:\d{2}\]/gu;

/** What is heard, and what the person notes meanwhile. */
export function PestanasDelGrabador({ fase, transcript, ...props }: PestanasDelGrabadorProps) {
  const { theme, isDark } = useTheme();
  const [tab, setTab] = useState<PestanaDelGrabador>('transcript');
  const scroll = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the newest words are at the end.
  useEffect(() => {
    scroll.current?.scrollTo({ top: scroll.current.scrollHeight });
  }, [transcript]);
  return (
    <main className={styles.main}>
      {props.chat.chatPasteBox !== null && <CajaDeChatPegado {...props.chat} />}
      <BarraDePestanas
        tabs={[
          { key: 'transcript', label: traducir('Transcripción') },
          { key: 'notes', label: traducir('Notas') },
        ]}
        value={tab}
        onChange={setTab}
      />
      {tab === 'transcript' ? (
        <div ref={scroll} className={styles.text}>
          {transcript ? (
            <TextoDeTranscripcion
              texto={transcript.replace(MARKERS, '').replace(/[ \t]{2,}/g, ' ')}
            />
          ) : (
            <p>{whileEmpty(fase)}</p>
          )}
          {fase === 'recording' && <PuntosAnimados color="var(--blue)" />}
        </div>
      ) : (
        <div className={styles.text}>
          <RichTextEditor
            simple
            content={props.userNotes}
            onChange={props.alCambiarNotas}
            workspaceId={props.selectedWorkspaceId}
            knowledgeEntities={props.knowledgeEntities}
            {...{ theme, isDark }}
          />
        </div>
      )}
    </main>
  );
}

function whileEmpty(fase: RecordingState['fase']): string {
  if (fase === 'processing') return traducir('Procesando audio...');
  if (fase === 'recording') return traducir('Escuchando');
  return traducir('Iniciá la grabación para transcribir.');
}
