import { X } from 'lucide-react';
import { useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { DayActionItemsView } from '../../actionItems';
import type { RowId } from '../../backend/events';
import { DOCUMENTS, useRows } from '../../backend/lists';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { RecapMenu } from '../../items/menu';
import type { Meeting } from '../../records/meeting';
import { IconButton } from '../../ui/Button';
import {
  type Ancla,
  NoSePudoLeer,
  SearchedFor,
  usePanelPlegable,
  useSectionSearch,
} from '../../ui/kit';
import type { Facet } from '../facets/facets';
import { CRONOLOGICO } from '../facets/RecapFacetSidebar';
import type { RecapListActions, RecapRowActions } from '../list/actions';
import type { RecapDay } from '../list/groups';
import { RecapList } from '../list/RecapList';
import { dayLabel } from '../list/texts';
import { RecapPane } from '../RecapPane';
import { BotonDeGrabar } from './BotonDeGrabar';
import { type Dialogo, Dialogos } from './Dialogos';
import { PanelDeRecaps } from './PanelDeRecaps';
import styles from './RecapsScreen.module.css';
import { useMarcados } from './useMarcados';
import { useOpenRecap } from './useOpenRecap';
import { useRecapChanges } from './useRecapChanges';
import { useRecaps } from './useRecaps';

export interface RecapsScreenProps {
  workspaceId: string;
  isActive: boolean;
  /** A recap to open, and the tab to open it on. */
  initialMeetingId: RowId | null;
  initialMeetingTab: string | null;
  onInitialMeetingConsumed: () => void;
  onStartRecording: () => void;
  /** Brings the recorder back from its pill. */
  onMaximizeRecording: () => void;
  isWorkspaceRecording: boolean;
  /** Somebody records here, on another device. */
  othersRecording: boolean;
  recordingMeetingId: RowId | null;
}

export function RecapsScreen(props: RecapsScreenProps) {
  const { workspaceId, isActive, isWorkspaceRecording } = props;
  const recordingId = isWorkspaceRecording ? props.recordingMeetingId : null;
  const canWrite = useMayIn(workspaceId, 'write');
  const list = useRecaps(workspaceId);
  const changes = useRecapChanges(workspaceId);
  const { rows: documents } = useRows(DOCUMENTS, workspaceId);
  const opened = useOpenRecap({
    id: props.initialMeetingId,
    tab: props.initialMeetingTab,
    onTaken: props.onInitialMeetingConsumed,
  });

  const [facet, setFacet] = useState<Facet | null>(CRONOLOGICO);
  const [search, setSearch] = useState('');
  const [dia, setDia] = useState<RecapDay | null>(null);
  const { marcados, marcar, limpiar } = useMarcados();
  const [menu, setMenu] = useState<{ ancla: Ancla; recap: Meeting } | null>(null);
  /** A failure that somebody has read. */
  const [closedError, closeError] = useState<Error | null>(null);
  const [dialogo, setDialogo] = useState<Dialogo | null>(null);
  /** A dialog may be left while its work waits for the server. */
  const shownDialogo = useRef(dialogo);
  useLayoutEffect(() => {
    shownDialogo.current = dialogo;
  });
  const frame = useRef<HTMLDivElement>(null);
  const panel = usePanelPlegable('qv_recaps_list_collapsed', frame);

  useSectionSearch('recaps', (text) => {
    setSearch(text);
    setFacet(CRONOLOGICO);
    setDia(null);
    if (panel.cerrada && !panel.esAngosto) panel.alternar();
  });
  useWindowEvents({ 'qv:meeting-saved': () => void list.refetch() });
  useRecapsCount(list.isPending ? null : list.rows.length);
  useEntering(isActive, () => {
    void list.refetch();
    if (opened.id !== null || props.initialMeetingId !== null) return;
    setFacet(CRONOLOGICO);
    setDia(null);
  });

  const ownMarked = list.recaps.filter(({ id, shared }) => !shared && marcados.has(id));
  const eliminar = (ids: readonly RowId[]) => {
    // Without its recap a running recording has nowhere to go.
    const free = ids.map(Number).filter((id) => id !== Number(recordingId));
    if (free.length > 0) setDialogo({ que: 'eliminar', ids: free });
  };
  const { open } = opened;
  const { onMaximizeRecording } = props;
  const deFila = useMemo<RecapRowActions>(
    () => ({
      abrir({ id }) {
        if (String(id) === String(recordingId)) onMaximizeRecording();
        else open(id);
      },
      marcar,
      menu: (recap, ancla) => setMenu({ recap, ancla }),
    }),
    [recordingId, onMaximizeRecording, open, marcar],
  );
  const on: RecapListActions = {
    limpiarFaceta: () => setFacet(null),
    limpiarMarcados: limpiar,
    ...(canWrite &&
      ownMarked.length > 0 && {
        eliminarMarcados: () => eliminar(ownMarked.map(({ id }) => id)),
        fundir: (ids) => setDialogo({ que: 'fundir', ids }),
      }),
    abrirDia: setDia,
    irAlCalendario(date) {
      sendWindowEvent('qv:cal-set-view', 'week');
      sendWindowEvent('qv:goto-calendar', { ts: Date.parse(`${date}T12:00:00`) });
    },
  };

  const grabar = (
    <BotonDeGrabar
      disabled={isWorkspaceRecording || !canWrite || list.isPending}
      onClick={props.onStartRecording}
    />
  );
  const isMarked = menu !== null && marcados.has(menu.recap.id);
  const canDelete =
    canWrite &&
    menu !== null &&
    !menu.recap.shared &&
    String(menu.recap.id) !== String(recordingId);
  return (
    <div ref={frame} className={styles.frame}>
      <PanelDeRecaps
        workspaceId={workspaceId}
        list={list}
        panel={panel}
        search={search}
        facet={facet}
        isActive={isActive}
        canWrite={canWrite}
        isListShown={opened.id === null && dia === null}
        othersRecording={props.othersRecording && !isWorkspaceRecording}
        grabar={grabar}
        onSearch={setSearch}
        onFacet={(next) => {
          setFacet(next);
          setDia(null);
          opened.open(null);
        }}
        onUntag={(untagged) => {
          void changes.quitarDeTodos(untagged);
          if (facet?.kind === 'entity' && facet.id === untagged.id) setFacet(null);
        }}
        onTrash={() => setDialogo({ que: 'papelera' })}
      />
      <div className={styles.content}>
        {list.isError && list.error !== closedError && (
          <NoSePudoLeer
            texto={traducir('No se pudieron leer los recaps.')}
            error={list.error}
            onReintentar={list.refetch}
          >
            <IconButton size="sm" label={traducir('Cerrar')} onClick={() => closeError(list.error)}>
              <X size={14} />
            </IconButton>
          </NoSePudoLeer>
        )}
        {opened.id !== null && (
          <RecapPane
            id={opened.id}
            row={list.recaps.find(({ id }) => String(id) === String(opened.id))}
            pestanaPedida={opened.pestanaPedida}
            workspaceId={workspaceId}
            isActive={isActive}
            onDelete={() => opened.id !== null && eliminar([opened.id])}
            onBack={() => opened.open(null)}
          />
        )}
        {dia && opened.id === null && (
          <DayActionItemsView
            dia={dayLabel(dia.date)}
            meetings={dia.recaps}
            workspaceId={workspaceId}
            onBack={() => setDia(null)}
            onAbrirRecap={opened.open}
          />
        )}
        {/* It stays where it was scrolled to. */}
        <div
          className={styles.content}
          hidden={opened.id !== null || dia !== null || (list.isError && list.recaps.length === 0)}
        >
          {panel.cerrada && search && <SearchedFor text={search} onClear={() => setSearch('')} />}
          <RecapList
            facet={facet}
            search={search}
            documents={documents}
            recordingId={recordingId}
            canWrite={canWrite}
            onGrabar={props.onStartRecording}
            on={on}
            deFila={deFila}
            recaps={list.recaps}
            isLoading={list.isPending}
            counts={list.counts}
            openId={opened.id}
            marked={marcados}
            headerAction={panel.cerrada && grabar}
          />
        </div>
      </div>
      <RecapMenu
        menu={menu}
        workspaceId={workspaceId}
        seleccionado={isMarked}
        onCerrar={() => setMenu(null)}
        on={
          menu
            ? {
                abrir: () => deFila.abrir(menu.recap),
                seleccionar: () => marcar(menu.recap),
                eliminar: canDelete ? () => eliminar([menu.recap.id]) : undefined,
              }
            : {}
        }
      />
      <Dialogos
        dialogo={dialogo}
        workspaceId={workspaceId}
        recaps={list.recaps}
        onCerrar={() => setDialogo((shown) => (shown === dialogo ? null : shown))}
        onEliminar={async (ids) => {
          await changes.eliminar(ids);
          if (ids.includes(Number(opened.id))) opened.open(null);
          limpiar();
        }}
        onFundir={async (ids) => {
          const id = await changes.fundir(ids);
          limpiar();
          if (shownDialogo.current === dialogo) opened.open(id);
        }}
      />
    </div>
  );
}

function useRecapsCount(count: number | null) {
  useEffect(() => {
    if (count !== null) sendWindowEvent('qv:recaps-count', { count });
  }, [count]);
}

/** Each time the section is shown again. */
function useEntering(isActive: boolean, onEnter: () => void) {
  const wasActive = useRef(isActive);
  const enter = useEffectEvent(onEnter);
  useEffect(() => {
    if (isActive && !wasActive.current) enter();
    wasActive.current = isActive;
  }, [isActive]);
}
