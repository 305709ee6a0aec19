import { useEffect, useState } from 'react';
import { isTextEntry } from '../../../ui/textEntry';

/** A lower page, such as a phone's above its keyboard, has no room for a text and the tour. */
const ROOM = 600;

const look = () => {
  const field = document.activeElement;
  const height = window.visualViewport?.height ?? window.innerHeight;
  return height < ROOM && isTextEntry(field) && field.closest('#root') !== null;
};

/** Whether the person writes in the page where the tour would stand over what they write. */
export function useIsWriting(): boolean {
  const [isWriting, setWriting] = useState(look);
  useEffect(() => {
    const events = new AbortController();
    const { signal } = events;
    const update = () => setWriting(look);
    document.addEventListener('focusin', update, { signal });
    document.addEventListener('focusout', update, { signal });
    window.addEventListener('resize', update, { signal });
    window.visualViewport?.addEventListener('resize', update, { signal });
    return () => events.abort();
  }, []);
  return isWriting;
}
