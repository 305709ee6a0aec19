import { Sparkles } from 'lucide-react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { Spinner } from '../../ui/Spinner';
import type { Orden, Refactor } from './extensions';
import styles from './ResultadoDeRefactor.module.css';

interface ResultadoDeRefactorProps {
  refactor: Refactor;
  orden: Orden;
}

/** The note as it was written anew, in place of the one that still counts. */
export function ResultadoDeRefactor({ refactor, orden }: ResultadoDeRefactorProps) {
  const { isStreaming, streamedMarkdown } = refactor;
  return (
    <section className={styles.result} aria-busy={isStreaming}>
      <h3 role="status">
        <Sparkles size={15} aria-hidden="true" />
        {isStreaming ? traducir('Refactorizando…') : traducir('Refactorizado ✓')}
        {isStreaming && <Spinner size="xs" color="current" />}
      </h3>
      {!isStreaming && (
        <>
          <pre>{streamedMarkdown}</pre>
          <div className={styles.choice}>
            <Button size="sm" variant="danger" onClick={orden.descartarRefactor}>
              {traducir('Descartar')}
            </Button>
            <Button size="sm" variant="primary" onClick={orden.aceptarRefactor}>
              {traducir('Aceptar')}
            </Button>
          </div>
        </>
      )}
    </section>
  );
}
