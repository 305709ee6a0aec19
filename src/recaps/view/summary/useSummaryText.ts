import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import { updateMeeting } from '../../../backend/calls/recaps';
import { useAuth } from '../../../backend/session';
import type { RichTextEditorHandle } from '../../../editor';
import { storedToBlocks } from '../../../editor/stored/toBlocks';
import { traducir } from '../../../i18n';
import { isEmptyContent } from '../../../records/isEmptyContent';
import { isFullRecord } from '../../../records/meeting';
import { changedSince } from '../../../records/mergeContents';
import { stripPlaceholderValues, stripPlaceholderValuesHtml } from '../../../records/placeholders';
import { type Bloque, parsearBloques } from '../../../records/richContent';
import { avisar } from '../../../ui/kit';
import { summaryMarkdownToHtml } from '../../summaryText/summaryMarkdownToHtml';
import { useOpenRecap } from '../context';
import { useStoredText } from '../useStoredText';

/** An empty text is a few short blocks. */
const LONGEST_EMPTY = 3_000;

/**
 * The summary as people edit it. A recap that has only what the AI wrote shows that, and stores it once
 * somebody changes it.
 */
export function useSummaryText(editor: RefObject<RichTextEditorHandle | null>) {
  const { recap, isTogether, canEdit } = useOpenRecap();
  const { typed, text, write, show } = useStoredText('notes', {
    readTyping: () => editor.current?.readTyping(),
    replace: (value) => !isLive && editor.current?.replaceStoredContent(shownOf(value)),
  });
  const [asRead, setAsRead] = useState<{ notes: string; hasSummary: boolean } | null>(null);
  const written = stripPlaceholderValues((recap.summary ?? '').trim());
  if (!asRead && isFullRecord(recap)) {
    setAsRead({ notes: recap.notes, hasSummary: written !== '' });
  }

  const isUntouched = (value: string) => value === asRead?.notes && isEmptyContent(value);
  const shownOf = (value: string) =>
    isUntouched(value) && written ? summaryMarkdownToHtml(written) : cleaned(value);
  // What is being typed is newer than what was shown last.
  const newest = () => typed?.value ?? text ?? '';
  function now() {
    editor.current?.readTyping();
    return shownOf(newest());
  }
  const content = shownOf(newest());
  const isLive = useLive(isTogether, asRead?.notes === '' && asRead.hasSummary ? content : null);

  const [isEmpty, setEmpty] = useState(false);
  useEffect(() => setEmpty(isEmptyContent(content)), [content]);

  function bringUpToDate(shown?: string) {
    const content = now();
    if (!isLive && content !== shown) editor.current?.replaceStoredContent(content);
  }
  // What the AI wrote for another page shows as long as nobody has written here.
  const showSummary = useEffectEvent(() => isUntouched(newest()) && bringUpToDate());
  useEffect(() => {
    if (written) showSummary();
  }, [written]);

  return {
    typed,
    /** Undefined until the recap has been read. */
    content: text === undefined ? undefined : content,
    isLive,
    /** Also where others write in it. */
    isBlank: isEmpty,
    /** Whoever writes together has the text to begin in. */
    isEmpty: isEmpty && !(isLive && canEdit),
    /** Shows what has become of the text since an editor began with this one. */
    bringUpToDate,
    write(value: string, meta?: { remote: true }) {
      setEmpty(value.length < LONGEST_EMPTY && isEmptyContent(value));
      if (canEdit) write(value, meta);
    },
    /** For what comes when the recap has been left, or is open anew. */
    changeStored(change: (content: string) => string) {
      if (!typed || !canEdit) return;
      typed.readTyping();
      typed.write(change(shownOf(typed.value)));
      void typed.flush();
    },
    now,
    /**
     * Puts a new summary in the place of the text that it was made to replace, and stores it at once. What
     * somebody wrote since then stays below it.
     */
    putSummary(html: string, replaced: string) {
      const open = editor.current;
      if (!open) return show(html);
      const [summary = [], before = [], there = []] = [html, replaced, now()].map(
        (content) => storedToBlocks(content, open) as Bloque[],
      );
      const since = changedSince(there, before);
      // Whoever saw it before may have gone on in it.
      if (changedSince(summary, since).length < changedSince(summary, []).length / 2) return;
      // What people wrote there comes back with an undo.
      open.replaceStoredContent(JSON.stringify([...summary, ...since]), { canUndo: true });
      write(JSON.stringify(open.document));
      void typed?.flush();
      if (since.length > 0) {
        avisar(traducir('Lo que se escribió mientras tanto quedó debajo del resumen nuevo.'), {
          tipo: 'info',
        });
      }
    },
  };
}

export type SummaryText = ReturnType<typeof useSummaryText>;

const cleaned = (text: string) => (parsearBloques(text) ? text : stripPlaceholderValuesHtml(text));

/**
 * Several people begin from the stored text. Where there is only a summary yet, that is stored first, or
 * each of them would bring it in.
 */
function useLive(isTogether: boolean, unstored: string | null): boolean {
  const { recap, canEdit, update } = useOpenRecap();
  const { getToken } = useAuth();
  const isWaiting = isTogether && unstored !== null && !recap.notes;
  const store = useEffectEvent(async () => {
    if (!unstored) return;
    await updateMeeting(recap.id, { notes: unstored }, getToken());
    update({ notes: unstored });
  });
  useEffect(() => {
    if (isWaiting && canEdit) store().catch((error) => console.error('[recap] notes:', error));
  }, [isWaiting, canEdit]);
  return isTogether && isFullRecord(recap) && !isWaiting;
}
