import { type KeyboardEvent, useEffect, useEffectEvent } from 'react';
import { useTypedTitle } from '../../items/header';
import type { Document } from '../../records/document';
import { useDocsActions, useDocsTree } from '../contexts';
import { isNameOfNew } from '../making/names';
import { endTypingAhead, goOnInText, isNameTyped, nameTypedAhead } from '../making/typedAhead';

/** The title of a document while somebody edits it: saved when they pause, and when they leave. */
export function useDocumentTitle({ id, name }: Document) {
  const { rename, startNodeRename } = useDocsActions();
  const { renamingNodeId, isListShown } = useDocsTree();
  const save = (wanted: string) => rename({ type: 'document', id }, wanted);
  const { open, ...title } = useTypedTitle(`document_${id}_name`, name, save);

  const isNamedHere = renamingNodeId === id && !isListShown;
  const beginToName = useEffectEvent(() => {
    startNodeRename(null);
    if (isNameTyped()) {
      void save(nameTypedAhead());
      return goOnInText();
    }
    open(nameTypedAhead() || (isNameOfNew(name) ? '' : name));
  });
  useEffect(() => {
    if (isNamedHere) beginToName();
  }, [isNamedHere]);

  return {
    ...title,
    onTitleFocus() {
      endTypingAhead();
      title.onTitleFocus();
    },
    onTitleKeyDown(event: KeyboardEvent<HTMLInputElement>) {
      if (event.key !== 'Enter' || event.nativeEvent.isComposing) {
        return title.onTitleKeyDown(event);
      }
      // The text, which has the focus next, would get the key, too.
      event.preventDefault();
      goOnInText();
    },
  };
}
