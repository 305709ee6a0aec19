import { Check, X } from 'lucide-react';
import { traducir } from '../../i18n';
import { markdownAsHtml } from '../../items/reading/markdownAsHtml';
import type { WebClip } from '../../records/clip';
import type { Document } from '../../records/document';
import { Button, IconButton } from '../../ui/Button';
import { SafeHtml } from '../../ui/SafeHtml';
import { Chips } from '../list/ClipCard';
import type { ClipChanges } from '../useClipChanges';
import { ClipNote } from './ClipNote';
import styles from './ClipView.module.css';

interface SummaryPaneProps {
  clip: WebClip;
  typeName: string | undefined;
  documents: readonly Document[];
  changes: ClipChanges;
  canWrite: boolean;
  isLoading: boolean;
  isReading: boolean;
  onRead: () => void;
}

export function SummaryPane({ clip, typeName, changes, canWrite, ...props }: SummaryPaneProps) {
  const { key_points: points = [], summary, classified_at: isRead } = clip;
  const hasChips = Boolean(typeName || clip.entities?.length);
  const suggested = clip.parent_document_id
    ? undefined
    : props.documents.find(({ id }) => id === clip.suggested_document_id);
  return (
    <div className={styles.summary}>
      <Chips clip={clip} typeName={typeName} most={Number.POSITIVE_INFINITY} />
      {!hasChips && !isRead && (
        <p className={styles.faint} role="status">
          {traducir('Analizando la página…')}
        </p>
      )}
      {suggested && canWrite && (
        <div className={styles.suggestion}>
          <span>
            {traducir('Esto parece ir en')} <b>{suggested.name || traducir('Sin título')}</b>
          </span>
          <IconButton
            size="sm"
            label={traducir('Aceptar')}
            onClick={() => void changes.acceptFolder(clip, suggested.id, props.documents)}
          >
            <Check size={14} />
          </IconButton>
          <IconButton
            size="sm"
            label={traducir('Descartar')}
            onClick={() => void changes.dismissSuggestion(clip.id)}
          >
            <X size={14} />
          </IconButton>
        </div>
      )}
      {points.length > 0 && (
        <section>
          <h2>{traducir('Puntos clave')}</h2>
          <ul>
            {points.map((point) => (
              <li key={point}>
                <SafeHtml className="qv-clip-summary qv-clip-point" html={markdownAsHtml(point)} />
              </li>
            ))}
          </ul>
        </section>
      )}
      <section>
        <h2>{traducir('Resumen')}</h2>
        {summary ? (
          <SafeHtml className="qv-clip-summary" html={markdownAsHtml(summary)} />
        ) : (
          <p className={styles.faint}>
            {props.isLoading || !isRead
              ? traducir('Todavía no hay resumen — se está leyendo la página.')
              : traducir('No se pudo generar un resumen de esta página.')}
          </p>
        )}
        {!summary && isRead && !props.isLoading && canWrite && (
          <Button size="sm" busy={props.isReading} onClick={props.onRead}>
            {traducir('Reintentar')}
          </Button>
        )}
      </section>
      <ClipNote clip={clip} changes={changes} canWrite={canWrite} isLoading={props.isLoading} />
    </div>
  );
}
