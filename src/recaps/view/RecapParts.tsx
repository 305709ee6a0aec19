import { type ReactNode, useRef, useState, useSyncExternalStore } from 'react';
import { RecapActionItemsSection } from '../../actionItems';
import type { RowId } from '../../backend/events';
import type { RichTextEditorHandle } from '../../editor';
import { FindReplaceBar, useFindReplace } from '../../editor/find';
import { traducir } from '../../i18n';
import { SaveStatusPill } from '../../items/header';
import type { OwnMoment } from '../../records/ownPart';
import { type Ancla, BarraDePestanas, DialogoDeConfirmacion } from '../../ui/kit';
import { useFocusIfLost } from '../../ui/useFocusIfLost';
import { SummarizeModal } from '../styles';
import { wasEdited } from '../summaryText/wasEdited';
import { useOpenRecap } from './context';
import { ReadAloudButton } from './header/ReadAloudButton';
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
import { useTabs } from './useTabs';
import type { TypedRecapText } from './useTypedText';

interface RecapPartsProps {
  /** The tab to show, where the recap has it. */
  wanted: RecapTab;
  onTab: (tab: RecapTab) => void;
  onBack?: () => void;
  onDelete?: (id: RowId) => void;
}

/** The open recap: what can be done with it, and a tab for each of its parts. */
export function RecapParts({ wanted, onTab, onBack, onDelete }: RecapPartsProps) {
  const { recap, isActive, canEdit } = useOpenRecap();
  const view = useFocusIfLost<HTMLElement>();
  const editor = useRef<RichTextEditorHandle>(null);
  const summaryArea = useRef<HTMLDivElement>(null);
  const transcriptArea = useRef<HTMLTextAreaElement>(null);
  const panels = useRef<HTMLDivElement>(null);
  const [isReplacing, setReplacing] = useState(false);
  const [isAsking, setAsking] = useState(false);
  const [options, setOptions] = useState<Ancla | null>(null);

  const summary = useSummaryText(editor);
  const transcript = useTranscript(transcriptArea);
  const summarizing = useSummarize(summary, () => onTab('summary'));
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

  const summaryNow = () =>
    editor.current ? JSON.stringify(editor.current.document) : (summary.content ?? '');
  function wantSummary() {
    if (!summarizing.canStart) return;
    if (wasEdited(summaryNow(), recap.summary)) setReplacing(true);
    else setAsking(true);
  }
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
        editor={editor}
        summarizing={summarizing}
        text={summary}
        area={summaryArea}
        onWantSummary={wantSummary}
      />
    ),
    accionables: (
      <RecapActionItemsSection
        meetingId={recap.id}
        workspaceId={recap.workspace_id}
        hasContent={Boolean(
          // A list knows this much before the texts are read.
          transcript.text.trim() || recap.summary?.trim() || recap.transcription_length,
        )}
      />
    ),
    'mi-parte': miParte.extra && (
      <MiParte extra={miParte.extra} onSave={miParte.guardar} onIrAMomento={irAMomento} />
    ),
    transcription: (
      <TranscriptTab
        transcript={transcript}
        summarizing={summarizing}
        area={transcriptArea}
        onWantSummary={wantSummary}
      />
    ),
    speakers: <SpeakersPanel speakers={speakers} />,
    screen: <ScreenTab description={recap.screen_description ?? ''} />,
    notes: <NotesTab escrito={escrito} />,
  };
  return (
    <article ref={view} tabIndex={-1} aria-label={recap.name} className={styles.view}>
      <RecapHeader
        summarizing={summarizing}
        find={find}
        onBack={onBack}
        saving={summary.typed && tab !== 'notes' && <SaveState typed={summary.typed} />}
        readAloud={
          <ReadAloudButton
            transcript={tab === 'transcription' ? transcript.text : null}
            summary={summaryNow}
            hasSummary={!summary.isBlank}
          />
        }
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
        onBack={onBack}
        onDelete={onDelete}
        ancla={options}
        onClose={() => setOptions(null)}
        htmlContent={summaryNow}
        getContainer={() => summaryArea.current}
      />
      <DialogoDeConfirmacion
        isOpen={isReplacing}
        title={traducir('¿Reemplazar el resumen?')}
        message={traducir('Alguien lo editó. El resumen nuevo ocupa el lugar de lo que escribió.')}
        confirmLabel={traducir('Seguir')}
        onCancel={() => setReplacing(false)}
        onConfirm={() => {
          setReplacing(false);
          setAsking(true);
        }}
      />
      <SummarizeModal
        recapId={recap.id}
        open={isAsking}
        onClose={() => setAsking(false)}
        onGenerate={summarizing.summarize}
        transcription={transcript.text}
        instructions={summarizing.failedInstructions}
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
