import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { HashedText } from '../../backend/calls/recaps';
import { type Merge, openTypedText, United } from '../../backend/typedText';
import { wordUnderWay } from '../../platform/wordUnderWay';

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

interface Options {
  key: string;
  /** Undefined until it has been read. */
  stored: HashedText | undefined;
  merge: Merge<string>;
  /** Saves a text that grew from `base`. Answers what is stored then, with what others wrote meanwhile. */
  save: (text: string, base: HashedText) => Promise<HashedText>;
  /** Those who have it open together all save the same: nothing is to be united. */
  isTogether?: boolean;
  writtenIn?: WrittenIn;
}

/**
 * A text as the server has it, unless something newer was typed. `write` saves what is typed and draws
 * nothing anew; `show` also puts it on the screen.
 */
export function useTypedText({
  key,
  stored,
  merge,
  save,
  isTogether = false,
  writtenIn = NOWHERE,
}: Options) {
  const [typed, setTyped] = useState<TypedRecapText | null>(null);
  const [text, setText] = useState(stored?.text);
  /** What was typed or shown last. */
  const latest = useRef(stored?.text);
  /** What the server last had, as far as this page knows. */
  const server = useRef<HashedText>({ text: '', hash: undefined });

  const put = useEffectEvent((value: string) => {
    // A letter that is typed into the old text would take the new words out again.
    if (value !== latest.current) writtenIn.replace(value);
    latest.current = value;
    setText(value);
  });
  const store = useEffectEvent(async (value: string, confirmed: string) => {
    const base = server.current;
    const wanted =
      isTogether || base.text === confirmed ? value : merge(value, confirmed, base.text);
    const saved = await save(wanted, base);
    await wordUnderWay();
    server.current = saved;
    writtenIn.readTyping();
    return saved.text === value ? undefined : new United(saved.text);
  });
  const follow = useEffectEvent((fromServer: string) => {
    const hash = stored?.hash;
    // What was saved from here, though the server may write it in another way.
    if (hash && hash === server.current.hash) return;
    writtenIn.readTyping();
    server.current = { text: fromServer, hash };
    const opened = openTypedText(key, fromServer, merge);
    opened.readTyping = writtenIn.readTyping;
    opened.saveWith((value, confirmed) => store(value, confirmed), QUIET_MS);
    setTyped(opened);
    put(opened.value);
  });
  const storedText = stored?.text;
  useEffect(() => {
    if (storedText === undefined) return;
    const word = wordUnderWay();
    if (!word) return follow(storedText);
    let isOver = false;
    void word.then(() => isOver || follow(storedText));
    return () => {
      isOver = true;
    };
  }, [storedText]);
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
    /** Undefined until it has been read. */
    text,
    typed,
    write,
    show(value: string) {
      setText(value);
      write(value);
    },
  };
}
