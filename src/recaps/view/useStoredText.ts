import { useEffect, useEffectEvent, useState } from 'react';
import { updateMeeting } from '../../backend/calls/recaps';
import { useAuth } from '../../backend/session';
import { openTypedText } from '../../backend/typedText';
import { isFullRecord } from '../../records/meeting';
import { useOpenRecap } from './context';
import { keyOfText, mergeOf, type RecapText } from './texts';

export type TypedRecapText = ReturnType<typeof openTypedText<string>>;

const QUIET_MS = 1_500;

/**
 * One text of the open recap: as the server has it, unless something newer was typed. `write` saves what
 * is typed and draws nothing anew; `show` also puts it on the screen.
 */
export function useStoredText(field: RecapText) {
  const { recap, isTogether, update } = useOpenRecap();
  const { getToken } = useAuth();
  const { id } = recap;
  const stored = isFullRecord(recap) ? (recap[field] ?? '') : undefined;
  const [typed, setTyped] = useState<TypedRecapText | null>(null);
  const [text, setText] = useState(stored);

  const save = useEffectEvent(async (value: string) => {
    await updateMeeting(id, { [field]: value }, getToken());
    update({ [field]: value });
  });
  const follow = useEffectEvent((fromServer: string) => {
    const opened = openTypedText(keyOfText(id, field), fromServer, mergeOf(field, isTogether));
    opened.saveWith((value) => save(value), QUIET_MS);
    setTyped(opened);
    setText(opened.value);
  });
  useEffect(() => {
    if (stored !== undefined) follow(stored);
  }, [stored]);
  // As long as nobody watches it, it saves at once.
  useEffect(() => typed?.subscribe(() => {}), [typed]);

  const write = (value: string) => typed?.type(value, QUIET_MS);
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
