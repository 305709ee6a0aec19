import { plegar } from '../records/search';
import styles from './HighlightMatch.module.css';

/** A text with the first place marked that answers a search. Case and accents don't count. */
export function HighlightMatch({ text, query }: { text: string; query: string }) {
  const wanted = plegar(query.trim());
  const at = wanted ? plegar(text).indexOf(wanted) : -1;
  if (at < 0) return text;
  const end = at + wanted.length;
  return (
    <>
      {text.slice(0, at)}
      <mark className={styles.match}>{text.slice(at, end)}</mark>
      {text.slice(end)}
    </>
  );
}
