import { useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { traducir } from '../../i18n';
import { EditorArea } from '../area/EditorArea';
import { readScreen } from '../drawing/readScreen';
import { afterWord } from '../input/afterWord';
import { TextPlaceholder } from '../TextPlaceholder';
import type { RichTextEditorProps } from '../types';
import type { CollabProvider } from './CollabProvider';
import { holdCursor } from './holdCursor';
import { keepLine, showChange } from './keepLine';
import { SharedDocument } from './SharedDocument';
import styles from './TogetherEditor.module.css';
import type { CollabConfig, SharedSession, SharedText } from './types';
import { useAskBeforeLeaving } from './useAskBeforeLeaving';
import { userOf } from './user';

/** A text that several people can edit at once. */
export function TogetherEditor(props: RichTextEditorProps) {
  const shared = useSharedDocument(props.collab);
  return shared ? <Opened {...props} document={shared} /> : <TextPlaceholder />;
}

/** Whose text it is stays the same as long as the component lives. */
function useSharedDocument(collab: CollabConfig = {}): SharedDocument | null {
  const [shared, setShared] = useState<SharedDocument | null>(null);
  const [item] = useState({
    entityType: collab.entityType ?? 'document',
    entityId: collab.entityId ?? collab.documentId ?? '',
    canEdit: collab.canEdit !== false,
    user: userOf(collab),
  });
  useEffect(() => {
    const opened = new SharedDocument(item);
    setShared(opened);
    return opened.open();
  }, [item]);
  return shared;
}

function Opened({ document, ...props }: RichTextEditorProps & { document: SharedDocument }) {
  const { phase, content, reason, isUnsaved } = useSyncExternalStore(
    document.subscribe,
    document.getView,
  );
  const text = useMemo(() => sharedTextOf(document), [document]);
  const { canEdit } = document.provider;
  const ready = useOnce(props.onReady);
  useAskBeforeLeaving(isUnsaved);
  const stored = content ?? props.content;
  if (phase === 'loading' || (phase === 'stored' && stored === undefined)) {
    return <TextPlaceholder />;
  }
  if (phase === 'stored') {
    return (
      <>
        <EditorArea
          key="stored"
          {...props}
          content={stored}
          onChange={undefined}
          onReady={ready}
          readOnly
        />
        {reason && <State>{reasons()[reason]}</State>}
      </>
    );
  }
  return (
    <>
      <EditorArea
        key="shared"
        {...props}
        shared={text}
        onChange={canEdit ? props.onChange : undefined}
        onReady={ready}
        readOnly={props.readOnly || !canEdit}
      />
      {isUnsaved && (
        <State>
          {traducir('Lo último que escribiste todavía no se guardó. Se guarda solo al reconectar.')}
        </State>
      )}
    </>
  );
}

const reasons = () => ({
  unreachable: traducir('Sin conexión con el servidor: por ahora sólo se puede leer.'),
  outdated: traducir('Este texto tiene algo nuevo. Recargá la página para seguir escribiendo.'),
});

/** The stored text and the shared one are shown by different editors, but the owner hears of one. */
function useOnce(callback: (() => void) | undefined): () => void {
  const isDone = useRef(false);
  return () => {
    if (isDone.current) return;
    isDone.current = true;
    callback?.();
  };
}

/** Stays in sight while the text scrolls, and moves none of it. */
const State = ({ children }: { children: string }) => (
  <p role="status" className={styles.state}>
    {children}
  </p>
);

function sharedTextOf(document: SharedDocument): SharedText {
  const { provider, fragment, item } = document;
  return {
    options: { provider, fragment, user: item.user },
    isHearing: () => provider.isHearing,
    changeClosed: (change) => document.changeClosed(change),
    start(session) {
      session.setLocked(false);
      session.ready();
      const letGo = holdCursor(document.doc, session.editor);
      provider.onBeforeChange = (heard) => {
        readScreen(session.editor);
        return keepLine(session.editor, heard);
      };
      provider.whenFree = (change) => afterWord(session.editor, change);
      provider.showChange = (change) => showChange(session.editor, change);
      provider.onBeforeDraw = () => readScreen(session.editor);
      provider.onBeforeLeaving = () => readScreen(session.editor);
      const endSteps = document.keepOwnerInStep(session);
      const endWatch = saveForWhoLeaves(provider, session);
      return () => {
        letGo();
        endSteps();
        endWatch();
        provider.onBeforeChange = null;
        provider.whenFree = (change) => change();
        provider.showChange = (change) => change();
        provider.onBeforeDraw = null;
        provider.onBeforeLeaving = null;
      };
    },
  };
}

/** Everybody saves what they write. Whoever is gone may not have come to it. */
function saveForWhoLeaves({ awareness, writers }: CollabProvider, session: SharedSession) {
  const follow = ({ removed }: { removed: number[] }) => {
    const gone = removed.filter((client) => writers.delete(client));
    if (gone.length > 0) session.report();
  };
  awareness.on('change', follow);
  return () => awareness.off('change', follow);
}
