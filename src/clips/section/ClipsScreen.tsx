import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import type { RowId } from '../../backend/events';
import { useCloseItemOnNav, useReportOpenItem } from '../../backend/openItem';
import { sendWindowEvent } from '../../backend/windowEvents';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { ClipFacet, WebClip } from '../../records/clip';
import {
  type Ancla,
  mostrarError,
  NoSePudoLeer,
  SearchedFor,
  usePanelPlegable,
} from '../../ui/kit';
import { useGoneFor } from '../../ui/useGoneFor';
import type { ClipActions } from '../list/ClipCard';
import { ClipList } from '../list/ClipList';
import { useClipChanges } from '../useClipChanges';
import { ClipView } from '../view/ClipView';
import { ClipMenu } from './ClipMenu';
import styles from './ClipsScreen.module.css';
import { type Dialogo, Dialogos } from './Dialogos';
import { PanelDeClips } from './PanelDeClips';
import { useClips } from './useClips';

export interface ClipsScreenProps {
  workspaceId: string;
  isActive: boolean;
  /** To be opened; it shows once the list has it. */
  initialClipId: RowId | null;
  onInitialClipConsumed: () => void;
  onNavigateToDocument: (id: number) => void;
}

export function ClipsScreen({ workspaceId, isActive, ...props }: ClipsScreenProps) {
  const { clips: list, clipTypes, documents, artifacts } = useClips(workspaceId, isActive);
  const canWrite = useMayIn(workspaceId, 'write');
  const changes = useClipChanges(workspaceId);
  const [openId, open] = useOpenClip(props);
  const [facet, setFacet] = useState<ClipFacet | null>(null);
  const [search, setSearch] = useState('');
  const [dialogo, setDialogo] = useState<Dialogo | null>(null);
  const [menu, setMenu] = useState<{ ancla: Ancla; clip: WebClip } | null>(null);
  const frame = useRef<HTMLDivElement>(null);
  const panel = usePanelPlegable('qv_clips_list_collapsed', frame);

  const clip = list.rows.find(({ id }) => id === openId);
  const isRead = list.estado !== 'cargando' && !list.isError && !list.isFetching;
  useGoneFor(openId !== null && !clip && isRead, () => {
    open(null);
    mostrarError(traducir('Ese clip ya no existe, o no podés verlo acá.'));
  });
  const closeIfOpen = (id: number) => id === openId && open(null);
  const choose = (next: ClipFacet | null) => {
    setFacet(next);
    open(null);
    if (panel.esAngosto && !panel.cerrada) panel.alternar();
  };
  const on = useMemo<ClipActions>(
    () => ({
      onSelectClip: open,
      onApplyDocSuggestion: (clip, folder) => void changes.acceptFolder(clip, folder, documents),
      onDismissDocSuggestion: (id) => void changes.dismissSuggestion(id),
      onDeleteClip: (clip) => setDialogo({ que: 'eliminar', clip }),
      onContextMenu(event, clip) {
        event.preventDefault();
        setMenu({ clip, ancla: { x: event.clientX, y: event.clientY } });
      },
    }),
    [open, changes, documents],
  );

  return (
    <div ref={frame} className={styles.frame}>
      <PanelDeClips
        workspaceId={workspaceId}
        panel={panel}
        search={search}
        facet={facet}
        clipTypes={clipTypes}
        artifacts={artifacts}
        canWrite={canWrite}
        clips={list.rows}
        estado={list.estado}
        onSearch={setSearch}
        onFacet={choose}
        onFacetAction={(action, chosen) => {
          if (action === 'deleteType') return setDialogo({ que: 'eliminarTipo', facet: chosen });
          void changes.untag(chosen);
          if (facet?.kind === 'entity' && facet.id === chosen.id) setFacet(null);
        }}
        onDialogo={setDialogo}
      />
      <div className={styles.content}>
        {list.isError && (
          <NoSePudoLeer
            grande={list.rows.length === 0}
            texto={traducir('No se pudieron cargar los clips')}
            error={list.error}
            onReintentar={list.refetch}
          />
        )}
        {clip && (
          <ClipView
            key={clip.id}
            clip={clip}
            clipTypes={clipTypes}
            documents={documents}
            changes={changes}
            canWrite={canWrite}
            onBack={() => open(null)}
            onDelete={() => setDialogo({ que: 'eliminar', clip })}
            onNavigateToDocument={props.onNavigateToDocument}
          />
        )}
        {/* It stays where it was scrolled to. */}
        <div className={styles.content} hidden={Boolean(clip) || list.estado === 'fallo'}>
          {panel.cerrada && search && <SearchedFor text={search} onClear={() => setSearch('')} />}
          {list.estado !== 'cargando' && (
            <ClipList
              facet={facet}
              clipTypes={clipTypes}
              documents={documents}
              artifacts={artifacts}
              canWrite={canWrite}
              on={on}
              clips={list.rows}
              selectedClipId={openId}
              searchQuery={search}
              onOpenArtifact={({ id }) => sendWindowEvent('qv:open-artifact', { id })}
              onClearFacet={() => choose(null)}
              onSave={() => setDialogo({ que: 'guardar' })}
            />
          )}
        </div>
      </div>
      <ClipMenu
        menu={menu}
        workspaceId={workspaceId}
        documents={documents}
        canWrite={canWrite}
        changes={changes}
        onAbrir={open}
        onEliminar={(clip) => setDialogo({ que: 'eliminar', clip })}
        onIrse={closeIfOpen}
        onCerrar={() => setMenu(null)}
      />
      <Dialogos
        dialogo={dialogo}
        workspaceId={workspaceId}
        changes={changes}
        onCerrar={() => setDialogo(null)}
        onEliminado={closeIfOpen}
        onGuardado={open}
        onTipoEliminado={({ id }) => facet?.kind === 'type' && facet.id === id && setFacet(null)}
      />
    </div>
  );
}

/** Which clip is open. The screen around hears of it, and closes it. */
function useOpenClip({
  initialClipId,
  onInitialClipConsumed,
}: Pick<ClipsScreenProps, 'initialClipId' | 'onInitialClipConsumed'>) {
  const [id, open] = useState<number | null>(null);
  const take = useEffectEvent(() => {
    if (initialClipId === null) return;
    open(Number(initialClipId));
    onInitialClipConsumed();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new wish.
  useEffect(() => take(), [initialClipId]);
  useReportOpenItem('clip', id);
  useCloseItemOnNav('clip', () => open(null));
  return [id, open] as const;
}
