import { Clock, Search, Trash2 } from 'lucide-react';
import { useRef, useState } from 'react';
import type { RowId } from '../../backend/events';
import { FindReplaceBar, useFindReplace } from '../../editor/find';
import { traducir } from '../../i18n';
import type { Report } from '../../records/report';
import { IconButton } from '../../ui/Button';
import { ConfirmarAccionModal, NoSePudoLeer } from '../../ui/kit';
import styles from './DigestAbierto.module.css';
import { DigestContent } from './DigestContent';
import { ExportarDigest } from './ExportarDigest';
import { FigurasDelDigest } from './FigurasDelDigest';
import { digestLabel, generadoEl, nombresDeDigest, periodOf, tipoDeDigest } from './periods';
import type { Digests } from './useDigests';

interface DigestAbiertoProps {
  workspaceId: string;
  digests: Digests;
  report: Partial<Report>;
  canWrite: boolean;
  onNavigateToDocument: (id: RowId) => void;
}

/** One digest with its figures and its text. */
export function DigestAbierto({
  workspaceId,
  digests,
  report,
  canWrite,
  onNavigateToDocument,
}: DigestAbiertoProps) {
  const { body, isLatest, borrar } = digests;
  const [isDeleting, setDeleting] = useState(false);
  const text = useRef<HTMLDivElement>(null);
  const { content, report_id: id, word_count: words = 0 } = report;
  const find = useFindReplace({
    target: () => ({ element: text.current }),
    isActive: true,
    textKey: id,
    content,
  });
  const { label, corto } = nombresDeDigest(report);
  const { color } = periodOf(tipoDeDigest(report));
  const isKnown = Boolean(report.report_date || report.generated_at);
  return (
    <article className={styles.digest}>
      {isKnown && (
        <header className={styles.head}>
          <span className={styles.badge} style={{ '--period': color } as React.CSSProperties}>
            {corto}
          </span>
          <div>
            <h2>
              {label} <small>· {digestLabel(report)}</small>
            </h2>
            <p>
              <Clock size={12} aria-hidden="true" />
              {traducir('Generado')} {generadoEl(report)}
              {words > 0 && ` · ${words} ${traducir('palabras')}`}
            </p>
          </div>
          <IconButton size="sm" label={traducir('Buscar (Ctrl+F)')} onClick={() => toggleFind()}>
            <Search size={15} />
          </IconButton>
          {content && (
            <ExportarDigest report={report} content={content} getContainer={() => text.current} />
          )}
          {canWrite && (
            <IconButton
              size="sm"
              label={traducir('Eliminar digest')}
              onClick={() => setDeleting(true)}
            >
              <Trash2 size={15} />
            </IconButton>
          )}
        </header>
      )}
      {isKnown && (
        <FigurasDelDigest workspaceId={workspaceId} report={report} isLatest={isLatest} />
      )}
      <FindReplaceBar
        find={find}
        canReplace={false}
        placeholder={traducir('Buscar en el digest…')}
        nothing={traducir('0 resultados')}
      />
      <section className={styles.body} aria-busy={body.isLoading}>
        <h3>{traducir('Resumen del período')}</h3>
        {body.isError && (
          <NoSePudoLeer
            texto={traducir('No se pudo cargar el digest.')}
            error={body.error}
            onReintentar={body.refetch}
          />
        )}
        {body.isLoading && !content && <Placeholder />}
        {content && (
          <DigestContent
            ref={text}
            workspaceId={workspaceId}
            content={content}
            graficos={report.graficos}
            onNavigateToDocument={onNavigateToDocument}
          />
        )}
      </section>
      <ConfirmarAccionModal
        isOpen={isDeleting}
        title={traducir('Eliminar digest')}
        message={traducir('Esta acción no se puede deshacer.')}
        onCancel={() => setDeleting(false)}
        onConfirm={() => id !== undefined && borrar(id)}
      />
    </article>
  );

  function toggleFind() {
    if (find.findOpen) find.closeFindBar();
    else find.openFindBar();
  }
}

const WIDTHS = [80, 60, 90, 50, 70, 40, 85];

const Placeholder = () => (
  <div className={styles.placeholder}>
    {WIDTHS.map((width) => (
      <span key={width} style={{ width: `${width}%` }} />
    ))}
  </div>
);
