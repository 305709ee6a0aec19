/*
 * Shows how far an import has come, in a dialog over the page. It keeps no state: each Progreso
 * that the import reports is drawn as a count, a percentage, a bar and the title of the current
 * page. Until the total is known, the count shows “…” in its place and the percentage is left out.
 */
import { traducir } from '../../../i18n';
import { DialogFrame } from '../../../ui/DialogFrame';
import type { Progreso } from './importing';
import styles from './Notion.module.css';

/**
 * Ties the dialog to its heading: DialogFrame gets it as labelledBy and the h3 as its id, so both
 * must use the same value.
 */
const TITLE = 'notion-import';

/** Lies over the whole page while pages arrive: whoever left would lose the rest of them. */
export function NotionImportOverlay({ progreso }: { progreso: Progreso }) {
  const { done, total, current } = progreso;
  // Null stands for a total not yet known, which also avoids dividing by zero. With 3 of 8 pages
  // done, 37.5 is rounded to 38; with null the bar still gets a width of 8% so that something is
  // visible.
  const percent = total > 0 ? Math.round((done / total) * 100) : null;
  return (
    <DialogFrame busy labelledBy={TITLE} dim={0.6} style={{ maxWidth: 420 }}>
      <div className={styles.overlay}>
        <header>
          <span className={styles.mark}>N</span>
          <h3 id={TITLE}>{traducir('Importando desde Notion…')}</h3>
        </header>
        <p>{traducir('No cerrés ni abandones la aplicación hasta que termine.')}</p>
        <p className={styles.count} role="status">
          <span>
            {done} / {total || '…'} {traducir('páginas')}
          </span>
          {percent !== null && <span>{percent}%</span>}
        </p>
        <div className={styles.bar}>
          <i style={{ width: `${percent ?? 8}%` }} />
        </div>
        {current && <p className={styles.current}>{current}</p>}
      </div>
    </DialogFrame>
  );
}
