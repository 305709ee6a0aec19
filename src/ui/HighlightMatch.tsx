import { coincidencias } from '../records/search';
import styles from './HighlightMatch.module.css';

interface HighlightMatchProps {
  text: string;
  query: string;
  /** Of the marks. */
  className?: string | undefined;
}

/** A text with all that answers a search marked. Case and accents don't count. */
export function HighlightMatch({ text, query, className = styles.match }: HighlightMatchProps) {
  let done = 0;
  const parts = coincidencias(text, query).map(([from, to]) => {
    const before = text.slice(done, from);
    done = to;
    return (
      <span key={from}>
        {before}
        <mark className={className}>{text.slice(from, to)}</mark>
      </span>
    );
  });
  return (
    <>
      {parts}
      {text.slice(done)}
    </>
  );
}
