import { type ChangeEvent, type KeyboardEvent, useEffect, useEffectEvent, useState } from 'react';
import { useAutosave } from '../../backend/typedText';
import type { Document } from '../../records/document';
import { useDocsActions, useDocsTree } from '../contexts';
import { isNameOfNew } from '../making/names';
import { endTypingAhead, goOnInText, isNameTyped, nameTypedAhead } from '../making/typedAhead';

/**
 * The title of a document while somebody edits it: saved when they pause, and when they leave. Escape
 * keeps the name that was saved last.
 */
export function useDocumentTitle({ id, name }: Document) {
  const { rename, startNodeRename } = useDocsActions();
  const { renamingNodeId, isListShown } = useDocsTree();
  const [typed, setTyped] = useState<string>();
  const [isEditing, setEditing] = useState(false);
  const { saveState, flush } = useAutosave(
    typed === undefined ? null : `document_${id}_name`,
    typed,
    (wanted) => rename({ type: 'document', id }, wanted),
  );
  const finish = () => {
    flush();
    setEditing(false);
  };

  const isNamedHere = renamingNodeId === id && !isListShown;
  const beginToName = useEffectEvent(() => {
    startNodeRename(null);
    if (isNameTyped()) {
      void rename({ type: 'document', id }, nameTypedAhead());
      return goOnInText();
    }
    setTyped(nameTypedAhead() || (isNameOfNew(name) ? '' : name));
    setEditing(true);
  });
  useEffect(() => {
    if (isNamedHere) beginToName();
  }, [isNamedHere]);

  return {
    isEditing,
    editingValue: typed ?? '',
    savingState: saveState,
    onTitleFocus() {
      endTypingAhead();
      if (isEditing) return;
      setTyped(name);
      setEditing(true);
    },
    onTitleChange: ({ target }: ChangeEvent<HTMLInputElement>) => setTyped(target.value),
    onTitleBlur: finish,
    onTitleKeyDown(event: KeyboardEvent<HTMLInputElement>) {
      if (event.nativeEvent.isComposing) return;
      if (event.key === 'Enter') {
        // The text, which has the focus next, would get the key, too.
        event.preventDefault();
        goOnInText();
      }
      if (event.key === 'Escape') {
        setTyped(name);
        setEditing(false);
      }
    },
  };
}
