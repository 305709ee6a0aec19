import { useEffect, useState } from 'react';
import { afterWhatComesFirst } from '../platform/firstScreen';

/** For a list that can wait: on a slow line it would take from what the person waits for. */
export function useFirstIsThere(): boolean {
  const [isThere, setIsThere] = useState(false);
  useEffect(() => {
    void afterWhatComesFirst().then(() => setIsThere(true));
  }, []);
  return isThere;
}
