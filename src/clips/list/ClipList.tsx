import { Bookmark, X } from 'lucide-react';
import { useDeferredValue, useMemo } from 'react';
import { traducir } from '../../i18n';
import type { Artifact } from '../../records/artifact';
import type { ClipFacet, ClipType, WebClip } from '../../records/clip';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { IconButton } from '../../ui/Button';
import { dragByTouch } from '../../ui/drag';
import { EstadoVacio } from '../../ui/kit';
import { useTandas } from '../../ui/useTandas';
import { ArtifactListCard } from './ArtifactListCard';
import { type ClipActions, ClipCard } from './ClipCard';
import styles from './ClipList.module.css';
import { groupByAge, type ListEntry, listEntries } from './groups';

interface ClipListProps {
  facet: ClipFacet | null;
  clips: readonly WebClip[];
  artifacts: readonly Artifact[];
  clipTypes: readonly ClipType[];
  documents: readonly Document[];
  selectedClipId: number | null;
  searchQuery: string;
  canWrite: boolean;
  on: ClipActions;
  onOpenArtifact: (artifact: Artifact) => void;
  onClearFacet: () => void;
  /** Keeps a page by its address. */
  onSave: () => void;
}

/** The clips of a facet, with the artifacts, by how long ago they were saved. */
export function ClipList(props: ClipListProps) {
  const { facet, clips, artifacts, clipTypes, documents } = props;
  // Typing goes first; the list follows.
  const search = useDeferredValue(props.searchQuery);
  const entries = useMemo(
    () => listEntries({ clips, artifacts, facet, search }),
    [clips, artifacts, facet, search],
  );
  const [limit, end] = useTandas(entries.length, `${search} ${facet?.kind} ${facet?.id}`);
  const groups = groupByAge(entries);
  const tree = useMemo(() => documentTree(documents), [documents]);
  const folder = (id: number | null | undefined) => (id ? tree.get(id) : undefined);

  const draw = (entry: ListEntry) => {
    if (entry.kind === 'artifact') {
      const { artifact } = entry;
      return (
        <ArtifactListCard
          key={`a${artifact.id}`}
          artifact={artifact}
          folder={folder(artifact.document_id)}
          onOpen={props.onOpenArtifact}
        />
      );
    }
    const { clip } = entry;
    return (
      <ClipCard
        key={clip.id}
        clip={clip}
        typeName={clipTypes.find(({ id }) => id === clip.clip_type_id)?.name}
        folder={folder(clip.parent_document_id)}
        suggested={clip.parent_document_id ? undefined : folder(clip.suggested_document_id)}
        isOpen={clip.id === props.selectedClipId}
        canWrite={props.canWrite}
        on={props.on}
      />
    );
  };
  let before = 0;
  return (
    <div ref={dragByTouch} className={styles.list}>
      {facet && (
        <header className={styles.facet}>
          <h2>{facet.label}</h2>
          <small>{entries.length}</small>
          <IconButton size="sm" label={traducir('Quitar el filtro')} onClick={props.onClearFacet}>
            <X size={14} />
          </IconButton>
        </header>
      )}
      {entries.length === 0 && <Nothing {...props} />}
      {groups.map((group) => {
        const first = before;
        before += group.entries.length;
        if (first >= limit) return null;
        return (
          <section key={group.label}>
            <h3>
              {group.label} <small>{group.entries.length}</small>
            </h3>
            {group.entries.slice(0, limit - first).map(draw)}
          </section>
        );
      })}
      <div ref={end} className={styles.end} />
    </div>
  );
}

function Nothing({ facet, searchQuery, canWrite, onClearFacet, onSave }: ClipListProps) {
  if (searchQuery.trim() && !facet) {
    return <p className={styles.nothing}>{traducir('Sin resultados')}</p>;
  }
  return (
    <div className={styles.empty}>
      <EstadoVacio
        icon={<Bookmark size={28} strokeWidth={1.5} aria-hidden="true" />}
        title={
          facet || !canWrite
            ? traducir('Nada acá todavía')
            : traducir('Todavía no recortaste ninguna página')
        }
        action={!facet && canWrite ? { label: traducir('Guardar una URL'), onClick: onSave } : null}
        accionSecundaria={
          facet && { label: traducir('Ver todos los clips'), onClick: onClearFacet }
        }
      />
    </div>
  );
}
