import type { MouseEvent } from 'react';
import { SafeHtml } from '../../../ui/SafeHtml';
import styles from './OfficeView.module.css';

/** Notes and marks are reached by scrolling: the application's address stays its own. */
function followInside(event: MouseEvent<HTMLElement>) {
  const link = (event.target as Element).closest('a');
  const name = link?.getAttribute('href');
  if (!name?.startsWith('#')) return;
  event.preventDefault();
  const target = event.currentTarget.querySelector(`#user-content-${CSS.escape(name.slice(1))}`);
  target?.scrollIntoView({ behavior: 'smooth', block: 'center' });
}

export function WordPage({ html }: { html: string }) {
  return (
    <div className={styles.desk}>
      <SafeHtml className={styles.paper} html={html} markup="file" onClick={followInside} />
    </div>
  );
}
