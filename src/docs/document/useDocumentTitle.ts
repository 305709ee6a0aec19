import { type ChangeEvent, type KeyboardEvent, useState } from 'react';
import { useAutosave } from '../../backend/typedText';
import type { Document } from '../../records/document';
import { useDocsActions } from '../contexts';

/**
 * The title of a document while somebody edits it: saved when they pause, and when they leave. Escape
 * keeps the name that was saved last.
 */
export function useDocumentTitle({ id, name }: Document) {
  const { rename } = useDocsActions();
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
  return {
    isEditing,
    editingValue: typed ?? '',
    savingState: saveState,
    onTitleFocus() {
      if (isEditing) return;
      setTyped(name);
      setEditing(true);
    },
    onTitleChange: ({ target }: ChangeEvent<HTMLInputElement>) => setTyped(target.value),
    onTitleBlur: finish,
    onTitleKeyDown(event: KeyboardEvent<HTMLInputElement>) {
      if (event.nativeEvent.isComposing) return;
      if (event.key === 'Enter') finish();
      if (event.key === 'Escape') {
        setTyped(name);
        setEditing(false);
      }
    },
  };
}
