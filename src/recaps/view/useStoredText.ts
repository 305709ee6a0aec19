import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type HashedText, saveMeetingText, updateMeeting } from '../../backend/calls/recaps';
import { useAuth } from '../../backend/session';
import { openTypedText, United } from '../../backend/typedText';
import { isFullRecord } from '../../records/meeting';
import { useOpenRecap } from './context';
import { keyOfText, mergeOf } from './texts';

export type TypedRecapText = ReturnType<typeof openTypedText<string>>;

const QUIET_MS = 1_500;

/** Where a text is being written, by somebody who doesn't wait for the next drawing. */
export interface WrittenIn {
  /** Has it report what was typed an instant ago. */
  readTyping: () => void;
  /** Puts another text there before the next letter is typed. */
  replace: (value: string) => void;
}

const NOWHERE: WrittenIn = { readTyping() {}, replace() {} };

/**
 * One text of the open recap: as the server has it, unless something newer was typed. `write` saves what
 * is typed and draws nothing anew; `show` also puts it on the screen.
 */
export function useStoredText(field: 'notes' | 'transcription', writtenIn = NOWHERE) {
  const { recap, isTogether } = useOpenRecap();
  const stored = isFullRecord(recap) ? (recap[field] ?? '') : undefined;
  const [typed, setTyped] = useState<TypedRecapText | null>(null);
  const [text, setText] = useState(stored);
  /** What was typed or shown last. */
  const latest = useRef(stored);
  const { save, heard } = useSaving(field, writtenIn);

  const put = useEffectEvent((value: string) => {
    // A letter that is typed into the old text would take the new words out again.
    if (value !== latest.current) writtenIn.replace(value);
    latest.current = value;
    setText(value);
  });
  const follow = useEffectEvent((fromServer: string) => {
    writtenIn.readTyping();
    heard({ text: fromServer, hash: recap[`${field}_hash`] });
    const key = keyOfText(recap.id, field);
    const opened = openTypedText(key, fromServer, mergeOf(field, isTogether));
    opened.saveWith((value, confirmed) => save(value, confirmed), QUIET_MS);
    setTyped(opened);
    put(opened.value);
  });
  useEffect(() => {
    if (stored !== undefined) follow(stored);
  }, [stored]);
  // As long as nobody watches it, it saves at once.
  useEffect(
    () => typed?.subscribe(() => typed.value !== latest.current && put(typed.value)),
    [typed],
  );

  const write = (value: string, meta?: { remote: true }) => {
    latest.current = value;
    if (meta?.remote) typed?.hear(value);
    else typed?.type(value, QUIET_MS);
  };
  return {
    /** Undefined until the recap has been read. */
    text,
    typed,
    write,
    show(value: string) {
      setText(value);
      write(value);
    },
  };
}

/** Saves the text together with what somebody else has written in it meanwhile. */
function useSaving(field: 'notes' | 'transcription', { readTyping }: WrittenIn) {
  const { recap, isTogether, update } = useOpenRecap();
  const { getToken } = useAuth();
  const { id } = recap;
  /** What the server last had, as far as this page knows. */
  const server = useRef<HashedText>({ text: '', hash: undefined });

  const save = useEffectEvent(async (value: string, confirmed: string) => {
    // Those who have it open together all save the same.
    if (isTogether) {
      await updateMeeting(id, { [field]: value }, getToken());
      return update({ [field]: value });
    }
    const merge = mergeOf(field, false);
    const base = server.current;
    const wanted = base.text === confirmed ? value : merge(value, confirmed, base.text);
    const saved = await saveMeetingText(id, field, wanted, { base, merge }, getToken());
    server.current = saved;
    readTyping();
    update({ [field]: saved.text, [`${field}_hash`]: saved.hash });
    return saved.text === value ? undefined : new United(saved.text);
  });
  return {
    save,
    heard(text: HashedText) {
      server.current = text;
    },
  };
}
