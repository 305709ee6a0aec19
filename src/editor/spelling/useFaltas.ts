import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type Correccion, corregirOrtografia } from '../../backend/calls/spelling';
import type { RowId } from '../../backend/events';
import type { RichTextEditorHandle } from '../types';
import { acceptWord, checkWords, suggestFor } from './checker';
import { isEntityWord, onEntityWords } from './entityWords';
import { type Falta, faltasIn, memoryOf, placesIn } from './findings';
import { linesIn } from './lines';
import { clearMarks, markPlaces } from './marks';
import { wordsToCheck } from './words';

export interface FaltasOptions {
  editor: RichTextEditorHandle;
  workspaceId?: string | null;
  documentId?: RowId | null;
  getToken: () => string | null;
}

const QUIET_MS = 800;
const AFTER_CORRECTING_MS = 50;

/** The misspelt words of the open document, and what can be done about them. */
export function useFaltas({ editor, workspaceId, documentId, getToken }: FaltasOptions) {
  const [faltas, setFaltas] = useState<Falta[]>([]);
  const [isCorrecting, setIsCorrecting] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isRunning = useRef(false);
  const isWanted = useRef(false);
  const open = useRef(documentId);

  const lines = () => linesIn(editor.prosemirrorState.doc);

  const refresh = useEffectEvent(() => {
    const memory = documentId ? memoryOf(documentId) : null;
    const found = memory?.fallas.size ? faltasIn(lines(), memory) : [];
    if (!isSame(found, faltas)) setFaltas(found);
  });

  const checkAfter = useEffectEvent((ms: number) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => void check(), ms);
  });

  const check = useEffectEvent(async () => {
    if (!documentId) return;
    if (isRunning.current) {
      isWanted.current = true;
      return;
    }
    if (!editor.isEditable) return;
    const memory = memoryOf(documentId);
    const changed = lines()
      .filter(({ id, text }) => memory.revisados.get(id) !== text)
      .map((line) => ({
        ...line,
        words: wordsToCheck(line.text).filter((word) => !isEntityWord(word)),
      }));
    if (changed.length === 0) return refresh();

    isRunning.current = true;
    try {
      const malas = await checkWords(changed.flatMap(({ words }) => words));
      const wrong = new Map(malas.map((mala) => [mala.palabra, mala]));
      for (const { id, text, words } of changed) {
        const palabras = words.flatMap((word) => wrong.get(word) ?? []);
        memory.revisados.set(id, text);
        if (palabras.length > 0) memory.fallas.set(id, { texto: text, palabras });
        else memory.fallas.delete(id);
      }
    } catch {
      // The blocks are tried again after the next change.
    } finally {
      isRunning.current = false;
    }
    if (open.current === documentId) refresh();
    if (isWanted.current) checkAfter(QUIET_MS);
    isWanted.current = false;
  });

  useEffect(() => {
    open.current = documentId;
    const follow = () => {
      refresh();
      checkAfter(QUIET_MS);
    };
    follow();
    return editor.onChange(follow);
  }, [documentId, editor]);
  useEffect(() => onEntityWords(() => refresh()), []);
  useEffect(
    () => () => {
      clearTimeout(timer.current);
      clearMarks();
    },
    [],
  );

  /** With what the dictionary offers, which is looked up when somebody asks. */
  async function withSuggestions(asked: Falta[]): Promise<Falta[]> {
    const open = asked.filter(({ bien }) => bien === null).map(({ mal }) => mal);
    const offered = new Map((await suggestFor(open)).map(({ palabra, bien }) => [palabra, bien]));
    return asked.map((falta) => ({ ...falta, bien: falta.bien ?? offered.get(falta.mal) ?? null }));
  }

  async function mostrar() {
    const view = editor.prosemirrorView;
    if (view) markPlaces(view, placesIn(lines(), faltas));
    const known = await withSuggestions(faltas).catch(() => faltas);
    setFaltas((shown) => (shown === faltas ? known : shown));
  }

  async function corregir() {
    if (faltas.length === 0 || isCorrecting || !documentId) return;
    clearMarks();
    setIsCorrecting(true);
    try {
      const known = await withSuggestions(faltas);
      const open = known.filter(({ bien }) => bien === null);
      const asked = workspaceId && open.length > 0 ? await askAssistant(workspaceId, open) : null;
      const ready = known.flatMap(({ id, mal, bien }) => (bien ? { id, mal, bien } : []));
      apply([...ready, ...(asked ?? [])], known);
    } catch (error) {
      console.warn('[ortografía]', error);
    } finally {
      setIsCorrecting(false);
    }
  }

  async function askAssistant(workspace: string, open: Falta[]): Promise<Correccion[] | null> {
    const ids = new Set(open.map(({ id }) => id));
    const words = [...new Set(open.map(({ mal }) => mal))];
    const blocks = lines()
      .filter(({ id }) => ids.has(id))
      .map(({ id, text }) => ({ id, texto: text }));
    const answer = await corregirOrtografia(workspace, blocks, getToken(), words);
    const wrong = new Set(answer?.map(({ mal }) => mal));
    if (answer) for (const word of words) if (!wrong.has(word)) acceptWord(word);
    return answer;
  }

  /** All in one step, from the end of the text, so that the places before stay as they are. */
  function apply(corrections: Correccion[], known: Falta[]) {
    const view = editor.prosemirrorView;
    if (!view || !documentId || open.current !== documentId) return;
    const change = view.state.tr;
    let last = Number.POSITIVE_INFINITY;
    for (const { from, to, word } of placesIn(lines(), corrections).sort(
      (a, b) => b.from - a.from,
    )) {
      if (to > last) continue;
      change.insertText(word.bien, from, to);
      last = from;
    }
    if (change.docChanged) view.dispatch(change);
    const { revisados } = memoryOf(documentId);
    for (const { id } of known) revisados.delete(id);
    setFaltas([]);
    checkAfter(AFTER_CORRECTING_MS);
  }

  function descartar() {
    clearMarks();
    if (documentId) for (const { mal } of faltas) memoryOf(documentId).descartadas.add(mal);
    setFaltas([]);
  }

  return { faltas, isCorrecting, mostrar, corregir, descartar };
}

/** The same words, whatever is known about them: typing on doesn't draw them anew. */
const isSame = (some: readonly Falta[], others: readonly Falta[]) =>
  some.length === others.length &&
  some.every(({ id, mal }, index) => others[index]?.id === id && others[index].mal === mal);
