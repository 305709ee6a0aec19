import { useEffect, useRef, useState } from 'react';
import { type RewriteContext, streamAiRewrite } from '../../backend/calls/writing';
import { useUnsentText } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { textoDeFallo } from '../../ui/textoDeError';
import { replaceText, type TextoAbierto } from './replaceText';
import { type Target, wholeTarget } from './target';

export type AiPhase = 'idle' | 'streaming' | 'preview';

interface Answer {
  phase: AiPhase;
  rewritten: string;
  error: string;
  /** Null where the workspace isn't searched. */
  contexto: RewriteContext | null;
}

const NOTHING: Answer = { phase: 'idle', rewritten: '', error: '', contexto: null };

/** Has a part of a text written anew; it only changes once the person agrees. */
export function useRewriting(text: TextoAbierto) {
  const { workspaceId, documentId, wishKey, editor, getToken } = text;
  const [target, setTarget] = useState<Target | null>(null);
  const [instruction, write] = useUnsentText(wishKey);
  const setInstruction = (wish: string) => write(() => wish);
  const [useWorkspace, setUseWorkspace] = useState(false);
  const [answer, setAnswer] = useState(NOTHING);
  const running = useRef<AbortController>(undefined);
  const shown = usePieces((text) =>
    setAnswer((current) => ({ ...current, rewritten: current.rewritten + text })),
  );

  function stop() {
    running.current?.abort();
    shown.drop();
  }
  useEffect(() => () => running.current?.abort(), []);

  function open(next: Target) {
    stop();
    setTarget(next);
    setAnswer(NOTHING);
  }

  /** What was wished stays for when somebody comes back to this text. */
  function leave() {
    stop();
    setTarget(null);
    setUseWorkspace(false);
    setAnswer(NOTHING);
    editor()?.triggerFakeSel(null);
  }

  function dismiss() {
    setInstruction('');
    leave();
  }

  /** `asked` is an instruction that wasn't typed. */
  function submit(asked = instruction) {
    const handle = editor();
    const wish = asked.trim();
    if (!target || !handle || !workspaceId || !wish || answer.phase === 'streaming') return;
    const { isWhole } = target;
    const now = isWhole ? wholeTarget(handle) : target;
    if (!now.html.trim()) {
      const error = traducir('El documento está vacío: usá Generar para escribirlo.');
      return setAnswer({ ...NOTHING, error });
    }
    setTarget(now);
    const contexto = useWorkspace ? { estado: 'buscando' } : null;
    setAnswer({ ...NOTHING, phase: 'streaming', contexto });
    running.current = streamAiRewrite(workspaceId, now.html, wish, getToken(), {
      fullDocumentHtml: isWhole ? '' : wholeTarget(handle).html,
      useWorkspace,
      documentId,
      onContexto: (next) => setAnswer((current) => ({ ...current, contexto: next })),
      onChunk: shown.add,
      onDone() {
        shown.flush();
        setAnswer((current) => ({ ...current, phase: 'preview' }));
      },
      onError({ message }) {
        shown.drop();
        setAnswer((current) => ({ ...current, phase: 'idle', error: textoDeFallo(message) }));
      },
    });
  }

  function confirm() {
    const handle = editor();
    if (!target || !handle || !answer.rewritten || answer.phase === 'streaming') return;
    if (replaceText(text, handle, target, answer.rewritten)) return dismiss();
    const error = traducir(
      'Ese texto ya no está en el documento: copiá el nuevo y pegalo donde va.',
    );
    setAnswer((current) => ({ ...current, error }));
  }

  return {
    ...answer,
    target,
    instruction,
    setInstruction,
    useWorkspace,
    setUseWorkspace,
    open,
    submit,
    confirm,
    leave,
    dismiss,
  };
}

/** Gathers what arrives between two frames, so that the page is drawn once for all of it. */
function usePieces(show: (text: string) => void) {
  const waiting = useRef({ text: '', frame: 0 });
  const flush = () => {
    cancelAnimationFrame(waiting.current.frame);
    const { text } = waiting.current;
    waiting.current = { text: '', frame: 0 };
    if (text) show(text);
  };
  return {
    add(piece: string) {
      waiting.current.text += piece;
      waiting.current.frame ||= requestAnimationFrame(flush);
    },
    flush,
    drop() {
      cancelAnimationFrame(waiting.current.frame);
      waiting.current = { text: '', frame: 0 };
    },
  };
}
