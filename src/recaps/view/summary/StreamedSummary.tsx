import { enOrden } from '../../../items/reading/enOrden';
import { streamedLine } from '../../summaryText/streamedLine';
import styles from './StreamedSummary.module.css';

/** What is written of a summary so far, looking as its text will. */
export function StreamedSummary({ markdown }: { markdown: string }) {
  return (
    <pre className={styles.streamed}>
      {enOrden(markdown.trimEnd().split('\n'), (line) => {
        const { level, mark, words } = streamedLine(line);
        return (
          <span data-level={level} data-mark={mark}>
            {enOrden(words.split('**'), (piece, index) =>
              index % 2 === 1 ? <b>{piece}</b> : piece,
            )}
            {'\n'}
          </span>
        );
      })}
    </pre>
  );
}
