import { type RefObject, useEffect, useMemo } from 'react';
import { getOwnPart, type HashedText } from '../../../backend/calls/recaps';
import { type List, useRows } from '../../../backend/lists';
import { useAuth } from '../../../backend/session';
import type { RichTextEditorHandle } from '../../../editor';
import { isFullRecord } from '../../../records/meeting';
import { mergeContents } from '../../../records/mergeContents';
import type { OwnPart } from '../../../records/ownPart';
import { useOpenRecap } from '../context';
import { keyOfText } from '../texts';
import { useTypedText } from '../useTypedText';
import { ownTextAsMarkdown, saveOwnText, storedOwnText } from './ownText';

/** The only row of a list whose owner is the recap. */
const OWN_PART: List<OwnPart> = {
  name: 'own part',
  async read(recapId, token) {
    const part = await getOwnPart(recapId, token);
    return part ? [part] : [];
  },
  isUntold: true,
};

export type SaveOwnText = (blocks: string, base: HashedText) => Promise<HashedText>;

/** What of the recap is the reader's own: what they said, where they were named, what they have to do. */
export function useMiParte() {
  const { recap } = useOpenRecap();
  const { getToken } = useAuth();
  const { id, transcription = '', summary = '' } = recap;
  const isThere = isFullRecord(recap) && transcription.trim() !== '';
  const own = useRows(OWN_PART, isThere ? String(id) : null);
  const [part] = own.rows;

  const { refetch } = own;
  const length = isThere ? transcription.length + summary.length : 0;
  useEffect(() => {
    if (length > 0) void refetch({ cancelRefetch: false });
  }, [length, refetch]);

  const guardar: SaveOwnText = (blocks, base) =>
    own.change({
      apply: (rows) => rows,
      save: () => saveOwnText(id, blocks, base, getToken()),
      settle: (rows, { text, hash = null }) =>
        rows.map((row) => ({ ...row, contenido: ownTextAsMarkdown(text), contenido_hash: hash })),
      readsLater: true,
    });
  return {
    /** Null where nothing in the recap is theirs. */
    extra: part && hasSomething(part) ? part : null,
    analizando: own.isFetching && !part,
    guardar,
  };
}

const hasSomething = ({ contenido, dicho, menciones, tareas }: OwnPart) =>
  Boolean(contenido?.trim()) || dicho.length + menciones.length + tareas.length > 0;

/** Their text, as its editor begins with it and as it is typed there. */
export function useOwnText(
  part: OwnPart,
  save: SaveOwnText,
  editor: RefObject<RichTextEditorHandle | null>,
) {
  const { recap } = useOpenRecap();
  const { contenido, contenido_hash } = part;
  const stored = useMemo(
    () => storedOwnText({ contenido, contenido_hash }),
    [contenido, contenido_hash],
  );
  return useTypedText({
    key: keyOfText(recap.id, 'own'),
    stored,
    save,
    merge: mergeContents,
    writtenIn: {
      readTyping: () => editor.current?.readTyping(),
      replace: (value) => editor.current?.replaceStoredContent(value),
    },
  });
}
