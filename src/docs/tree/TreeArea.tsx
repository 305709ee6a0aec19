import { type DragEvent, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { bringsFiles } from '../../ui/drag';
import { NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { type Parent, useDocsActions, useDocsHost, useDocsLists, useDocsTree } from '../contexts';
import { findHolder } from '../lists/find';
import { Tree } from './Tree';
import styles from './Tree.module.css';

/** Where the tree scrolls, and where files of the person's device can be dropped. */
export function TreeArea() {
  const { isUploading } = useDocsTree();
  const { estado } = useDocsLists();
  const area = useRef<HTMLDivElement>(null);
  const { over, hears } = useFileDrops();
  return (
    <div
      ref={area}
      className={styles.area}
      data-doc-tree=""
      data-files={over === null || undefined}
      {...hears}
    >
      {isUploading && (
        <p role="status" className={styles.uploading}>
          <Spinner size="xs" />
          {traducir('Subiendo…')}
        </p>
      )}
      {estado === 'fallo' && <Unreadable />}
      {estado === 'cargando' && <Placeholder />}
      {(estado === 'listo' || estado === 'vacio') && <Tree area={area} filesOver={over ?? null} />}
    </div>
  );
}

/** The document under the pointer; null for none; undefined while no files are dragged here. */
function useFileDrops() {
  const { canWrite } = useDocsHost();
  const { documents } = useDocsLists();
  const { drop } = useDocsActions();
  const [over, setOver] = useState<Parent | undefined>();
  const parentAt = ({ target }: DragEvent): Parent => {
    const row = (target as Element).closest<HTMLElement>('[data-doc-id]');
    return findHolder(documents, Number(row?.dataset.docId))?.id ?? null;
  };
  return {
    over,
    hears: {
      onDragOver(event: DragEvent) {
        if (!canWrite || !bringsFiles(event)) return;
        event.preventDefault();
        event.dataTransfer.dropEffect = 'copy';
        setOver(parentAt(event));
      },
      onDragLeave({ currentTarget, relatedTarget }: DragEvent) {
        if (!currentTarget.contains(relatedTarget as Node | null)) setOver(undefined);
      },
      onDrop(event: DragEvent) {
        if (!canWrite || !bringsFiles(event)) return;
        event.preventDefault();
        setOver(undefined);
        drop([...event.dataTransfer.files], parentAt(event));
      },
    },
  };
}

function Unreadable() {
  const { recargar } = useDocsLists();
  return (
    <NoSePudoLeer texto={traducir('No pudimos leer los documentos.')} onReintentar={recargar} />
  );
}

const WIDTHS = [70, 55, 80, 60, 45, 72];

const Placeholder = () => (
  <div className={styles.placeholder} aria-busy="true">
    {WIDTHS.map((width) => (
      <div key={width}>
        <span />
        <span style={{ width: `${width}%` }} />
      </div>
    ))}
  </div>
);
