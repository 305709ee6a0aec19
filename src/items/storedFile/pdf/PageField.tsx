import { useState } from 'react';
import { traducir } from '../../../i18n';
import styles from './PdfViewer.module.css';

interface PageFieldProps {
  page: number;
  count: number | undefined;
  onJump: (page: number) => void;
}

/** The current page; what is typed there is gone to. */
export function PageField({ page, count, onJump }: PageFieldProps) {
  // On the way to a page the current one changes, which must not write over what is being typed.
  const [typed, setTyped] = useState<string | null>(null);
  return (
    <input
      type="number"
      className={styles.field}
      aria-label={traducir('Página')}
      min={1}
      max={count}
      value={typed ?? page}
      onBlur={() => setTyped(null)}
      onChange={({ target }) => {
        setTyped(target.value);
        if (target.value || target.validity.badInput) onJump(Number(target.value) || 1);
      }}
    />
  );
}
