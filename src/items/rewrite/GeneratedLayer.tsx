import { AiHtmlPreview } from '../../editor/AiHtmlPreview';
import { traducir } from '../../i18n';
import { Spinner } from '../../ui/Spinner';
import styles from './generated.module.css';
import type { DocAi } from './useDocAi';

/** Lies over a text while another one is written for it. Put it beside the editor, in a box that holds both. */
export function GeneratedLayer({ ai: { generating } }: { ai: DocAi }) {
  if (generating.written === null) return null;
  return (
    <div className={styles.layer}>
      <Spinner size="xs" label={traducir('Generando contenido…')} />
      <AiHtmlPreview html={generating.written} />
    </div>
  );
}
