import {
  type RefObject,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import type { YTextEvent } from 'yjs';
import type { CoeditedType } from '../../records/coediting';
import { LOCAL, type RemoteCursor, SharedTranscript } from './SharedTranscript';
import { caretAfter } from './textCaret';
import type { CollabConfig } from './types';
import { useAskBeforeLeaving } from './useAskBeforeLeaving';
import { userOf } from './user';

interface CollabTextOptions {
  enabled: boolean;
  entityId: number | string;
  entityType: CoeditedType;
  user?: CollabConfig['user'];
  /** False for somebody who may only look. */
  canEdit?: boolean;
  /** The owner's text. */
  value: string;
  /** `remote` marks what others changed, or what the shared text already said. */
  onChange: (text: string, meta?: { remote: true }) => void;
  textareaRef: RefObject<HTMLTextAreaElement | null>;
}

const NO_CURSORS: RemoteCursor[] = [];

/** Keeps a plain text in step with everybody who has it open, and shows where their cursors stand. */
export function useCollabText(options: CollabTextOptions) {
  const { enabled, entityId, entityType, canEdit = true, value, onChange, textareaRef } = options;
  const [shared, setShared] = useState<SharedTranscript | null>(null);
  const [remoteCursors, setRemoteCursors] = useState(NO_CURSORS);
  const latest = useRef(value);
  useEffect(() => {
    latest.current = value;
  });

  const open = useEffectEvent(
    () => new SharedTranscript({ entityType, entityId, canEdit, user: userOf(options) }),
  );
  const hear = useEffectEvent((text: string, { delta }: YTextEvent) => {
    const area = textareaRef.current;
    const caret = area && caretAfter(delta, area.selectionStart);
    latest.current = text;
    onChange(text, { remote: true });
    if (caret !== null) requestAnimationFrame(() => area?.setSelectionRange(caret, caret));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text is opened anew.
  useEffect(() => {
    if (!enabled) return;
    const opened = open();
    const { text, provider } = opened;
    const showCursors = () => setRemoteCursors(opened.cursors());
    text.observe((event, { origin }) => origin !== LOCAL && hear(text.toString(), event));
    provider.awareness.on('change', showCursors);
    setShared(opened);
    const close = opened.open();
    return () => {
      provider.awareness.off('change', showCursors);
      setRemoteCursors(NO_CURSORS);
      setShared(null);
      close();
    };
  }, [enabled, entityType, entityId, canEdit]);

  const isUnsaved = useSyncExternalStore(
    shared?.subscribe ?? never,
    () => shared?.getView().isUnsaved ?? false,
  );
  useAskBeforeLeaving(isUnsaved);

  function publishCursor() {
    if (textareaRef.current) shared?.pointAt(textareaRef.current.selectionStart);
  }

  /** The owner reports its own text here, in place of setting it. */
  function onLocalChange(text: string) {
    if (text === latest.current) return;
    if (canEdit) shared?.write(text, latest.current);
    latest.current = text;
    onChange(text);
    publishCursor();
  }

  return { onLocalChange, remoteCursors, publishCursor };
}

const never = () => () => {};
