import { useLayoutEffect, useRef, useState } from 'react';
import type { RichTextEditorHandle } from '../../editor';
import { fusionarTextoEnBloques } from '../../records/mergeLines';
import { parsearBloques } from '../../records/richContent';

/** What the person writes while a meeting is recorded. */
export function useNotas() {
  const [userNotes, setUserNotes] = useState('');
  const latest = useRef(userNotes);
  useLayoutEffect(() => {
    latest.current = userNotes;
  });
  const editor = useRef<RichTextEditorHandle>(null);
  return {
    userNotes,
    setUserNotes,
    editor,
    /** For a picture that arrives when another tab is shown. */
    cambiarNotas: (change: (notes: string) => string) => setUserNotes(change(latest.current)),
    /** Typed elsewhere: as stored notes, or as plain text, which leaves the rest of them as it is. */
    recibirNotas(text: string) {
      const notes = parsearBloques(text) ? text : fusionarTextoEnBloques(userNotes, text);
      setUserNotes(notes);
      editor.current?.replaceStoredContent(notes);
    },
  };
}
