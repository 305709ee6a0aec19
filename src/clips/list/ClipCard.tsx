import { Check, ExternalLink, Folder, Trash2, X } from 'lucide-react';
import { type DragEvent, type MouseEvent, memo } from 'react';
import { ChipConIcono } from '../../entities/ChipConIcono';
import { MentionChip } from '../../entities/MentionChip';
import { escribirFecha, traducir } from '../../i18n';
import { kindOfClip } from '../../items/clip/kinds';
import { SiteIcon } from '../../items/clip/SiteIcon';
import { clipSourceLabel, summaryPreviewText } from '../../items/clip/texts';
import { direccionSegura } from '../../platform/safeAddress';
import { clipDisplayTitle, type WebClip } from '../../records/clip';
import type { Document } from '../../records/document';
import { IconButton } from '../../ui/Button';
import { DragHandleIcon, setDraggedConcept } from '../../ui/drag';
import { RowName } from '../../ui/rowName';
import styles from './ClipList.module.css';

export interface ClipActions {
  onSelectClip: (id: number) => void;
  onApplyDocSuggestion: (clip: WebClip, documentId: number) => void;
  onDismissDocSuggestion: (id: number) => void;
  onDeleteClip: (clip: WebClip) => void;
  onContextMenu: (event: MouseEvent, clip: WebClip) => void;
}

interface ClipCardProps {
  clip: WebClip;
  typeName: string | undefined;
  folder: Document | undefined;
  /** The folder that the server proposes for it. */
  suggested: Document | undefined;
  isOpen: boolean;
  canWrite: boolean;
  on: ClipActions;
}

const MOST_ENTITIES = 4;

export const ClipCard = memo(function ClipCard({ clip, on, canWrite, ...card }: ClipCardProps) {
  const title = clipDisplayTitle(clip) || traducir('Sin título');
  const address = direccionSegura(clip.url);
  const { ListIcon, Icon, mark } = kindOfClip(clip);
  const onDragStart = (event: DragEvent) => {
    const { id, workspace_id, parent_document_id: desde } = clip;
    setDraggedConcept(event.dataTransfer, { tipo: 'clip', id, workspace_id, titulo: title, desde });
    event.dataTransfer.setData('qv-clip-id', String(id));
    event.dataTransfer.effectAllowed = 'copyMove';
  };
  return (
    <RowName value={title}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the title is the button; the rest of the card only makes it larger. */}
      <article
        className={styles.card}
        data-clip={clip.id}
        data-open={card.isOpen || undefined}
        data-arrastra="archivo"
        draggable
        onDragStart={onDragStart}
        onClick={() => on.onSelectClip(clip.id)}
        onContextMenu={(event) => on.onContextMenu(event, clip)}
      >
        <span className={styles.grip}>
          <DragHandleIcon alPasar />
        </span>
        <span className={styles.tile}>
          <SiteIcon clip={clip} size={16}>
            <ListIcon size={15} />
          </SiteIcon>
          {mark && (
            <i className={styles.mark} title={mark}>
              <Icon size={9} />
            </i>
          )}
        </span>
        <div className={styles.body}>
          <div className={styles.line}>
            <button type="button" className={styles.title} title={title}>
              {title}
            </button>
            <span className={styles.actions}>
              {address && (
                <a
                  href={address}
                  target="_blank"
                  rel="noopener noreferrer"
                  className={styles.action}
                  title={traducir('Abrir la página original')}
                  aria-label={traducir('Abrir la página original')}
                  onClick={(event) => event.stopPropagation()}
                >
                  <ExternalLink size={14} />
                </a>
              )}
              {canWrite && (
                <IconButton
                  size="sm"
                  label={traducir('Eliminar')}
                  onClick={(event) => {
                    event.stopPropagation();
                    on.onDeleteClip(clip);
                  }}
                >
                  <Trash2 size={14} />
                </IconButton>
              )}
            </span>
            <time className={styles.date}>{dayOf(clip.created_at)}</time>
          </div>
          <Facts clip={clip} folder={card.folder} />
          <p className={styles.preview}>{summaryPreviewText(clip) || clip.excerpt}</p>
          <Chips clip={clip} typeName={card.typeName} />
          {card.suggested && canWrite && <Suggestion clip={clip} folder={card.suggested} on={on} />}
        </div>
      </article>
    </RowName>
  );
});

export const dayOf = (date: string) => escribirFecha(date, { day: '2-digit', month: 'short' });

function Facts({ clip, folder }: Pick<ClipCardProps, 'clip' | 'folder'>) {
  return (
    <div className={styles.facts}>
      <span>{clipSourceLabel(clip)}</span>
      {Boolean(clip.reading_minutes) && (
        <span>{traducir('{{n}} min', { n: clip.reading_minutes ?? 0 })}</span>
      )}
      {clip.has_selection && (
        <span title={traducir('Recortaste una selección')}>{traducir('selección')}</span>
      )}
      {folder && (
        <span title={traducir('Cuelga de este documento')}>
          <Folder size={11} aria-hidden="true" /> {folder.name || traducir('Sin título')}
        </span>
      )}
    </div>
  );
}

/** What kind of page it is, and whom it is about. */
export function Chips({
  clip: { entities = [] },
  typeName,
  most = MOST_ENTITIES,
}: Pick<ClipCardProps, 'clip' | 'typeName'> & { most?: number }) {
  if (!typeName && entities.length === 0) return null;
  return (
    <div className={styles.chips}>
      {typeName && <ChipConIcono texto={typeName} />}
      {entities.slice(0, most).map(({ id, type, name }) => (
        <MentionChip key={`${type}${id}`} id={id} nombre={name} tipo={type} />
      ))}
    </div>
  );
}

function Suggestion({ clip, folder, on }: { clip: WebClip; folder: Document; on: ClipActions }) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps presses from opening the clip.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the same.
    <div className={styles.suggestion} onClick={(event) => event.stopPropagation()}>
      <span>
        {traducir('Guardar en')} <b>{folder.name || traducir('Sin título')}</b>
      </span>
      <IconButton
        size="sm"
        label={traducir('Colgarlo de ese documento')}
        onClick={() => on.onApplyDocSuggestion(clip, folder.id)}
      >
        <Check size={13} />
      </IconButton>
      <IconButton
        size="sm"
        label={traducir('Descartar la sugerencia')}
        onClick={() => on.onDismissDocSuggestion(clip.id)}
      >
        <X size={13} />
      </IconButton>
    </div>
  );
}
