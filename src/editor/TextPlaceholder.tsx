import styles from './TextPlaceholder.module.css';

const WIDTHS = [85, 60, 75, 50, 65];

/** Stands where a text is about to. */
export const TextPlaceholder = () => (
  <div className={styles.lines} aria-hidden="true">
    {WIDTHS.map((width, index) => (
      <span key={width} style={{ width: `${width}%`, animationDelay: `${index * 0.1}s` }} />
    ))}
  </div>
);
