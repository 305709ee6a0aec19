import { ExternalLink, RotateCw, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { ParentDocPicker } from '../../items/folder';
import { BackButton, Breadcrumbs, EditableTitleBar, useTitleEditing } from '../../items/header';
import { direccionSegura } from '../../platform/safeAddress';
import type { ClipType, WebClip } from '../../records/clip';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { IconButton } from '../../ui/Button';
import { BarraDePestanas, BotonIconoGiratorio } from '../../ui/kit';
import { useFocusIfLost } from '../../ui/useFocusIfLost';
import type { ClipChanges } from '../useClipChanges';
import styles from './ClipView.module.css';
import { PagePane } from './PagePane';
import { SourceLine } from './SourceLine';
import { SummaryPane } from './SummaryPane';
import { useReanalysis, useWholeClip } from './useWholeClip';

interface ClipViewProps {
  /** As a list has it, which others change meanwhile. */
  clip: WebClip;
  clipTypes: readonly ClipType[];
  documents: readonly Document[];
  changes: ClipChanges;
  canWrite: boolean;
  /** Without it there is nowhere to go back to. */
  onBack?: () => void;
  onDelete: () => void;
  onNavigateToDocument: (id: number) => void;
}

/** An open clip: what it says, and the page as it was. */
export function ClipView({ clip: row, documents, changes, canWrite, ...props }: ClipViewProps) {
  const whole = useWholeClip(row);
  // The list hears what others change; it lacks what is long.
  const clip = { ...whole.clip, ...row };
  const [tab, setTab] = useState<'summary' | 'page'>('summary');
  const { isReading, reanalizarClip } = useReanalysis(row);
  const title = useTitleEditing(clip.title, (wanted) => changes.save(clip.id, { title: wanted }), {
    escapeSaves: true,
  });
  const address = direccionSegura(clip.url);
  const frame = useFocusIfLost<HTMLElement>();
  return (
    <article ref={frame} tabIndex={-1} aria-label={clip.title} className={styles.view}>
      <EditableTitleBar
        {...(canWrite ? title : {})}
        title={clip.title || traducir('Sin título')}
        leadingSlot={
          props.onBack && (
            <BackButton title={traducir('Volver al listado')} alternativa={props.onBack} />
          )
        }
        additionalControls={
          <>
            {address && (
              <IconButton
                size="sm"
                label={traducir('Abrir la página original')}
                onClick={() => window.open(address, '_blank', 'noopener,noreferrer')}
              >
                <ExternalLink size={14} />
              </IconButton>
            )}
            {canWrite && (
              <>
                <BotonIconoGiratorio
                  Icono={RotateCw}
                  titulo={traducir('Volver a analizar con IA')}
                  girando={isReading}
                  onClick={reanalizarClip}
                />
                <IconButton size="sm" label={traducir('Eliminar')} onClick={props.onDelete}>
                  <Trash2 size={14} />
                </IconButton>
              </>
            )}
          </>
        }
      />
      <Breadcrumbs
        background="none"
        ancestors={documentTree(documents).path(clip.parent_document_id).slice(-MOST_FOLDERS)}
        onNavigate={props.onNavigateToDocument}
        trailing={
          canWrite && (
            <ParentDocPicker
              type="clip"
              iconOnly
              documents={documents}
              value={clip.parent_document_id ? String(clip.parent_document_id) : ''}
              onChange={(id) => void changes.moverClipACarpeta(clip.id, id ? Number(id) : null)}
            />
          )
        }
      />
      <SourceLine clip={clip} />
      <div className={styles.tabs}>
        <BarraDePestanas
          tabs={[
            { key: 'summary', label: traducir('Resumen') },
            { key: 'page', label: traducir('Página') },
          ]}
          value={tab}
          onChange={setTab}
        />
      </div>
      <div className={styles.pane} hidden={tab !== 'summary'}>
        <SummaryPane
          clip={clip}
          documents={documents}
          changes={changes}
          canWrite={canWrite}
          isReading={isReading}
          typeName={props.clipTypes.find(({ id }) => id === clip.clip_type_id)?.name}
          isLoading={whole.isLoading}
          onRead={reanalizarClip}
        />
      </div>
      <div className={styles.pane} hidden={tab !== 'page'}>
        <PagePane {...whole} clip={clip} />
      </div>
    </article>
  );
}

const MOST_FOLDERS = 6;
