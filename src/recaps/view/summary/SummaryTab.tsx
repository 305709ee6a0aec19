import { type RefObject, useRef, useState } from 'react';
import { useAuth } from '../../../backend/session';
import {
  EntityAutocomplete,
  insertName,
  RichTextEditor,
  type RichTextEditorHandle,
} from '../../../editor';
import { traducir } from '../../../i18n';
import { DocAiPanel, useDocAi } from '../../../items/rewrite';
import type { KnowledgeEntity } from '../../../records/entity';
import { normalizarNombre } from '../../../records/names';
import { useTheme } from '../../../ui/theme';
import { useOpenRecap } from '../context';
import { RecapLoading } from '../RecapLoading';
import { ConfirmSpeakerLabels } from './ConfirmSpeakerLabels';
import { EmptySummaryCard, GeneratingSummaryCard } from './EmptyStateCard';
import { renameInText } from './renameInText';
import { StreamedSummary } from './StreamedSummary';
import { SummaryBanners } from './SummaryBanners';
import styles from './SummaryTab.module.css';
import { useAddEntity } from './useAddEntity';
import { useFinishedSummary } from './useFinishedSummary';
import type { Summarizing } from './useSummarize';
import type { SummaryText } from './useSummaryText';

interface SummaryTabProps {
  text: SummaryText;
  editor: RefObject<RichTextEditorHandle | null>;
  summarizing: Summarizing;
  /** What scrolls the text. */
  area: RefObject<HTMLDivElement | null>;
  onWantSummary: () => void;
}

/** The summary: being written by the AI, or to read and edit. */
export function SummaryTab({ text, editor, summarizing, area, onWantSummary }: SummaryTabProps) {
  const { canEdit, recap } = useOpenRecap();
  const [isReady, setReady] = useState(false);
  const addEntity = useAddEntity();
  const { uncertain, setUncertain } = useFinishedSummary(isReady, text);
  const streamed = summarizing.job?.estado === 'generando' ? summarizing.job.texto : '';

  const settle = (rawName: string, fullName?: string) => {
    if (fullName && editor.current) renameInText(editor.current, rawName, fullName);
    const key = normalizarNombre(rawName);
    setUncertain((names) => names.filter(({ rawKey }) => rawKey !== key));
  };
  return (
    <>
      <ConfirmSpeakerLabels
        items={uncertain}
        onResolve={(rawName, { canonical_name }: KnowledgeEntity) =>
          settle(rawName, canonical_name)
        }
        onSkip={settle}
        onAddNew={(rawName, name, type) => {
          settle(rawName, name);
          void addEntity(name, type);
        }}
        onDismissAll={() => setUncertain([])}
      />
      <SummaryBanners job={summarizing.job} />
      {text.content === undefined && <RecapLoading />}
      {streamed && <StreamedSummary markdown={streamed} />}
      <div
        ref={area}
        className={styles.area}
        hidden={streamed !== '' || text.content === undefined}
      >
        {text.content !== undefined && (
          <Text
            key={text.isLive ? 'live' : 'solo'}
            text={text}
            editor={editor}
            onReady={() => setReady(true)}
            onAddEntity={addEntity}
          />
        )}
        {isReady && text.isEmpty && (
          <div className={styles.empty}>
            {summarizing.isRunning ? (
              <GeneratingSummaryCard />
            ) : (
              <EmptySummaryCard
                recapId={recap.id}
                summarizing={summarizing}
                onGenerar={canEdit ? onWantSummary : undefined}
              />
            )}
          </div>
        )}
      </div>
    </>
  );
}

interface TextProps extends Pick<SummaryTabProps, 'text' | 'editor'> {
  onReady: () => void;
  onAddEntity: (name: string, type: string) => unknown;
}

function Text({ text, editor, onReady, onAddEntity }: TextProps) {
  const { recap, canEdit, entities, person, workspaceId } = useOpenRecap();
  const { theme, isDark } = useTheme();
  const { getToken } = useAuth();
  const sheet = useRef<HTMLDivElement>(null);
  const ai = useDocAi(
    {
      workspaceId,
      wishKey: `pedido_recap_${recap.id}`,
      editor: () => editor.current,
      getToken,
    },
    recap.name,
  );
  // Later ones come into the editor around what is being typed.
  const [begun] = useState(text.content);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard goes on below by itself.
    <div
      ref={sheet}
      className={styles.sheet}
      onMouseDown={(event) => editor.current?.writeBelow(event)}
    >
      <RichTextEditor
        ref={editor}
        label={traducir('Resumen')}
        content={text.isLive ? text.content : begun}
        onChange={text.write}
        changeStored={text.changeStored}
        onReady={() => {
          text.bringUpToDate(begun);
          onReady();
        }}
        readOnly={!canEdit}
        collab={
          text.isLive
            ? { enabled: true, entityType: 'meeting', entityId: recap.id, canEdit, user: person }
            : undefined
        }
        onAddEntity={({ name, type }) => void onAddEntity(name, type)}
        onAiRewrite={canEdit ? ai.handleAiRewrite : undefined}
        knowledgeEntities={entities}
        autocompleteEntities={entities}
        mencionesAlClic="abrir"
        theme={theme}
        isDark={isDark}
        workspaceId={workspaceId}
      />
      {canEdit && (
        <EntityAutocomplete
          scopeRef={sheet}
          knowledgeEntities={entities}
          onInsert={(before, after, name) =>
            editor.current && insertName(editor.current, before, after, name)
          }
        />
      )}
      <DocAiPanel ai={ai} canGenerate={false} />
    </div>
  );
}
