import {
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { useOverlay } from '../../ui/overlays';
import { Finder, type FindTarget } from './Finder';

interface Options {
  /** Read at the moment of use. */
  target: () => FindTarget;
  /** Whether the text is on the screen: only then are the keys heard, which otherwise are the browser's. */
  isActive: boolean;
  /** Another text closes the bar. */
  textKey: string | number | null | undefined;
  /** What changes with a text that is in no editor. */
  content?: unknown;
}

const SETTLED_MS = 150;

/** The text goes on being written while the bar is open. */
const NOWHERE = { current: null };

/** Looks for words in a text. Its result is what `FindReplaceBar` is given. */
export function useFindReplace({ target, isActive, textKey, content }: Options) {
  const [finder] = useState(() => new Finder());
  const { findTotal, findIdx } = useSyncExternalStore(finder.subscribe, finder.getView);
  const [findOpen, setFindOpen] = useState(false);
  const [findQuery, setFindQuery] = useState('');
  const [findReplace, setFindReplace] = useState(false);
  const [replaceQuery, setReplaceQuery] = useState('');
  const findInputRef = useRef<HTMLInputElement>(null);
  const barRef = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    finder.target = target;
  });

  const closeFindBar = () => {
    setFindOpen(false);
    setFindQuery('');
    setFindReplace(false);
    setReplaceQuery('');
  };
  const openFindBar = (withReplace = false) => {
    setFindOpen(true);
    setFindReplace(withReplace);
    findInputRef.current?.select();
  };
  useOverlay({ open: findOpen, inside: barRef, press: NOWHERE, onClose: closeFindBar });
  // The field comes with the bar, and at once: whoever types on mustn't type into the text, nor lose a letter.
  useLayoutEffect(() => {
    if (findOpen) findInputRef.current?.select();
  }, [findOpen]);

  const closeForAnother = useEffectEvent(closeFindBar);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever it is another text.
  useEffect(() => () => closeForAnother(), [textKey]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the text is searched anew when it changes.
  useEffect(() => {
    if (!findOpen) return;
    finder.search(findQuery);
    return () => finder.clear();
  }, [finder, findOpen, findQuery, content]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another part of an item may have an editor.
  useEffect(() => {
    const { editor, element } = finder.target();
    if (!findOpen || (!editor && !element)) return;
    let timer: ReturnType<typeof setTimeout>;
    const stop = onTextChange({ editor, element }, () => {
      clearTimeout(timer);
      timer = setTimeout(() => finder.searchAgain(), SETTLED_MS);
    });
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [finder, findOpen, content]);

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const key = event.metaKey || event.ctrlKey ? event.key.toLowerCase() : '';
    if ((key !== 'f' && key !== 'h') || event.altKey || event.shiftKey) return;
    event.preventDefault();
    openFindBar(key === 'h');
  });
  useEffect(() => {
    if (!isActive) return;
    const listener = (event: KeyboardEvent) => onKeyDown(event);
    window.addEventListener('keydown', listener);
    return () => window.removeEventListener('keydown', listener);
  }, [isActive]);

  return {
    barRef,
    findInputRef,
    findOpen,
    findQuery,
    findTotal,
    findIdx,
    findReplace,
    replaceQuery,
    openFindBar,
    closeFindBar,
    /** Closes the bar and keeps what was looked for. */
    setFindOpen,
    setFindQuery,
    setFindReplace,
    setReplaceQuery,
    navigateFind: (delta: number) => finder.navigate(delta),
    replaceCurrentMatch: () => finder.replaceCurrent(replaceQuery),
    replaceAllMatches: () => finder.replaceAll(replaceQuery),
  };
}

/** Where there is no editor, the page itself tells that it shows other words. */
function onTextChange({ editor, element }: FindTarget, hear: () => void): () => void {
  if (editor) return editor.onChange(hear);
  const observer = new MutationObserver(hear);
  if (element) observer.observe(element, { childList: true, characterData: true, subtree: true });
  return () => observer.disconnect();
}

export type FindReplace = ReturnType<typeof useFindReplace>;
