import { type ReactNode, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { RecapActionItemsSection } from '../../actionItems';
import type { RowId } from '../../backend/events';
import { ENTITIES, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import type { RichTextEditorHandle } from '../../editor';
import { FindReplaceBar, useFindReplace } from '../../editor/find';
import { traducir } from '../../i18n';
import { SaveStatusPill } from '../../items/header';
import type { Document } from '../../records/document';
import type { Meeting } from '../../records/meeting';
import type { OwnMoment } from '../../records/ownPart';
import { colorDeNombre } from '../../ui/coloursByText';
import { type Ancla, BarraDePestanas } from '../../ui/kit';
import type { RecapPatch } from '../record';
import { SummarizeModal } from '../styles';
import { accessTo } from './access';
import { type OpenRecap, OpenRecapContext, useOpenRecap } from './context';
import { RecapHeader } from './header/RecapHeader';
import { RecapOptions } from './header/RecapOptions';
import { RecapPath } from './header/RecapPath';
import { NotesTab } from './notes/NotesTab';
import { useEscritoDuranteLaReunion } from './notes/useEscritoDuranteLaReunion';
import { MiParte } from './own/MiParte';
import { useMiParte } from './own/useMiParte';
import styles from './RecapView.module.css';
import { SpeakersPanel } from './speakers/SpeakersPanel';
import { useSpeakers } from './speakers/useSpeakers';
import { SummaryTab } from './summary/SummaryTab';
import { useSummarize } from './summary/useSummarize';
import { useSummaryText } from './summary/useSummaryText';
import { type RecapTab, tabAmong } from './tabs';
import { placeOfMoment, showPlace } from './transcript/moment';
import { ScreenTab } from './transcript/ScreenTab';
import { TranscriptTab } from './transcript/TranscriptTab';
import { useTranscript } from './transcript/useTranscript';
import type { TypedRecapText } from './useStoredText';
import { useTabs } from './useTabs';

export interface RecapViewProps {
  /** Without its texts until they have been read. */
  meeting: Meeting;
  /** Those of the workspace. */
  documents: readonly Document[];
  /** The one that is open, which isn't that of a recap that somebody shares. */
  workspaceId: string;
  /** Whether the view is on the screen; one that is hidden leaves the keys alone. */
  isActive?: boolean;
  /** Another `vez` is another wish. */
  pestanaPedida?: { id: RecapTab; vez: number } | null;
  /** Tells what was saved of the recap with this id, which need not be the one that is shown by now. */
  onUpdate: (id: RowId, patch: RecapPatch) => void;
  /** Asks the person first. */
  onDelete?: (id: RowId) => void;
  onBack?: () => void;
}

/**
 * One recap, read, edited and summarised. Another one gets a view of its own, so that nothing which
 * returns late lands in it; only the tab stays.
 */
export function RecapView({ pestanaPedida, ...props }: RecapViewProps) {
  const [tab, setTab] = useState<RecapTab>(pestanaPedida?.id ?? 'summary');
  const [wish, setWish] = useState(pestanaPedida?.vez);
  if (pestanaPedida && pestanaPedida.vez !== wish) {
    setWish(pestanaPedida.vez);
    setTab(pestanaPedida.id);
  }
  return <Provided key={String(props.meeting.id)} {...props} wanted={tab} onTab={setTab} />;
}

interface TabChoice {
  wanted: RecapTab;
  onTab: (tab: RecapTab) => void;
}

function Provided({
  meeting: recap,
  documents,
  workspaceId,
  isActive = true,
  onUpdate,
  ...view
}: Omit<RecapViewProps, 'pestanaPedida'> & TabChoice) {
  const { user } = useAuth();
  const { rows: entities } = useRows(ENTITIES, workspaceId);
  const open = useMemo<OpenRecap>(
    () => ({
      ...accessTo(recap, documents),
      ...{ recap, documents, workspaceId, isActive, entities },
      person: {
        name: user?.full_name || user?.email?.split('@')[0],
        color: colorDeNombre(user?.id),
      },
      update: (patch) => onUpdate(recap.id, patch),
    }),
    [recap, documents, workspaceId, isActive, entities, user, onUpdate],
  );
  return (
    <OpenRecapContext value={open}>
      <View {...view} />
    </OpenRecapContext>
  );
}

function View({
  wanted,
  onTab,
  onBack,
  onDelete,
}: TabChoice & Pick<RecapViewProps, 'onBack' | 'onDelete'>) {
  const { recap, isActive, canEdit } = useOpenRecap();
  const editor = useRef<RichTextEditorHandle>(null);
  const summaryArea = useRef<HTMLDivElement>(null);
  const transcriptArea = useRef<HTMLTextAreaElement>(null);
  const panels = useRef<HTMLDivElement>(null);
  const [isAsking, setAsking] = useState(false);
  const [options, setOptions] = useState<Ancla | null>(null);

  const summary = useSummaryText(editor);
  const transcript = useTranscript(transcriptArea);
  const summarizing = useSummarize(() => onTab('summary'));
  const speakers = useSpeakers(transcript);
  const miParte = useMiParte();
  const escrito = useEscritoDuranteLaReunion(wanted === 'notes');
  const tabs = useTabs({ wanted, miParte, escrito });
  const tab = tabAmong(tabs, wanted);
  const find = useFindReplace({
    target: () =>
      tab === 'summary'
        ? { editor: editor.current, element: summaryArea.current }
        : { element: panels.current?.querySelector<HTMLElement>(`[data-tab="${tab}"]`) ?? null },
    isActive,
    textKey: recap.id,
    content: tab === 'transcription' ? transcript.text : tab,
  });

  const wantSummary = () => summarizing.canStart && setAsking(true);
  function irAMomento(momento: OwnMoment) {
    onTab('transcription');
    // Its tab may have to be drawn first.
    setTimeout(() => {
      const place = placeOfMoment(transcript.text, momento);
      if (place && transcriptArea.current) showPlace(transcriptArea.current, place);
    }, 60);
  }

  const shown: Partial<Record<RecapTab, ReactNode>> = {
    summary: (
      <SummaryTab
        {...{ editor, summarizing }}
        text={summary}
        area={summaryArea}
        onWantSummary={wantSummary}
      />
    ),
    accionables: (
      <RecapActionItemsSection
        meetingId={recap.id}
        workspaceId={recap.workspace_id}
        hasContent={Boolean(transcript.text.trim() || recap.summary?.trim())}
      />
    ),
    'mi-parte': miParte.contenido !== null && miParte.extra && (
      <MiParte contenido={miParte.contenido} extra={miParte.extra} onIrAMomento={irAMomento} />
    ),
    transcription: (
      <TranscriptTab
        {...{ transcript, summarizing }}
        area={transcriptArea}
        onWantSummary={wantSummary}
      />
    ),
    speakers: <SpeakersPanel speakers={speakers} />,
    screen: <ScreenTab description={recap.screen_description ?? ''} />,
    notes: <NotesTab escrito={escrito} />,
  };
  return (
    <article className={styles.view}>
      <RecapHeader
        {...{ summarizing, find, onBack }}
        saving={summary.typed && tab !== 'notes' && <SaveState typed={summary.typed} />}
        onWantSummary={wantSummary}
        onOptions={setOptions}
      />
      <RecapPath onBack={onBack} />
      <div className={styles.tabs}>
        <BarraDePestanas
          etiqueta={traducir('Partes del recap')}
          value={tab}
          onChange={onTab}
          tabs={tabs}
        />
      </div>
      <FindReplaceBar find={find} canReplace={tab === 'summary' && canEdit} />
      <div ref={panels} className={styles.panels}>
        {tabs.map(({ key }) => (
          <Panel key={key} tab={key} isShown={key === tab}>
            {shown[key]}
          </Panel>
        ))}
      </div>
      <RecapOptions
        {...{ onBack, onDelete }}
        ancla={options}
        onClose={() => setOptions(null)}
        htmlContent={() =>
          editor.current ? JSON.stringify(editor.current.document) : summary.content
        }
        getContainer={() => summaryArea.current}
      />
      <SummarizeModal
        open={isAsking}
        onClose={() => setAsking(false)}
        onGenerate={summarizing.summarize}
        transcription={transcript.text}
      />
    </article>
  );
}

/** Drawn when it is first looked at, and kept from then on. The summary takes in what the AI writes. */
function Panel({
  tab,
  isShown,
  children,
}: {
  tab: RecapTab;
  isShown: boolean;
  children: ReactNode;
}) {
  const [wasShown, setWasShown] = useState(isShown || tab === 'summary');
  if (isShown && !wasShown) setWasShown(true);
  if (!wasShown) return null;
  return (
    <div role="tabpanel" data-tab={tab} className={styles.panel} hidden={!isShown}>
      {children}
    </div>
  );
}

/** Drawn by itself, so that typing draws nothing else. */
const SaveState = ({ typed }: { typed: TypedRecapText }) => (
  <SaveStatusPill
    variant="compact"
    state={useSyncExternalStore(typed.subscribe, () => typed.state)}
  />
);
