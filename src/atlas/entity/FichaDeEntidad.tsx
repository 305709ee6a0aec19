/*
 * Draws the page of an entity: its header, its tabs and the body of the tab shown. FichaDeEntidad
 * keeps what outlives a change of entity, the chosen tab and whether the history is expanded, and
 * passes it down to EntityPage, which is made anew for each entity. EntityPage reads the content
 * once and shares it between the tab counts and TabBody. The whole page also takes drops: tasks
 * dropped on it go through `useDroppedTasks`, so the list and its count come from there and not
 * straight from the content.
 */
import { useState } from 'react';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { BarraDePestanas, NoSePudoLeer } from '../../ui/kit';
import { useFocusIfLost } from '../../ui/useFocusIfLost';
import { type AtlasPlace, useAtlasHost } from '../contexts';
import { useSoltarEnEntidad } from '../dropping/useSoltarEnEntidad';
import { ExportEntityButton } from '../export/ExportEntityButton';
import { EntityHeader } from '../header/EntityHeader';
import { buildEntityHistory } from '../history/entityHistory';
import { HistoryTimeline } from '../history/HistoryTimeline';
import { ConnectionsTab } from '../relations/ConnectionsTab';
import { useConnections } from '../relations/useConnections';
import { EntityWikiCard } from '../wiki/EntityWikiCard';
import { Descripcion } from './Descripcion';
import { EntidadEnEspacios } from './elsewhere/EntidadEnEspacios';
import { PanelDeVos } from './elsewhere/PanelDeVos';
import styles from './FichaDeEntidad.module.css';
import { MeetingsSection } from './filed/MeetingsSection';
import { ProjectFolderSection } from './filed/ProjectFolderSection';
import { folderItemCount } from './folder';
import type { Pestana } from './pestanas';
import { ProjectStatusCard } from './status/ProjectStatusCard';
import { EntityTasksTab } from './tasks/EntityTasksTab';
import { useDroppedTasks } from './tasks/useDroppedTasks';
import { type EntityContent, useEntityContent } from './useEntityContent';

interface FichaDeEntidadProps {
  entity: KnowledgeEntity;
  pestanaPedida: AtlasPlace['pestanaPedida'];
}

/** The section ends when somebody leaves it: who comes back to an entity finds the tab that they left. */
let left: AtlasPlace['pestanaPedida'] = null;

/** The page of an entity. It stays on the chosen tab when another entity is opened. */
export function FichaDeEntidad({ entity, pestanaPedida }: FichaDeEntidadProps) {
  const entityId = String(entity.id);
  // The tab left behind counts only for the entity it was left on; for another one this begins
  // with null, and EntityPage picks the first tab.
  const [chosen, setChosen] = useState(left?.entityId === entityId ? left.pestana : null);
  const [applied, setApplied] = useState<typeof pestanaPedida>(null);
  const [expandida, onExpandida] = useState(false);
  // Setting state while rendering makes React render again before the children, so the wrong tab
  // is never drawn. `applied` remembers the request itself, so each one acts once and a tab chosen
  // afterwards stays. It begins as null, so a request that is there at the start wins over the tab
  // left behind. One for another entity is noted, too, but changes no tab.
  if (applied !== pestanaPedida) {
    setApplied(pestanaPedida);
    if (pestanaPedida?.entityId === entityId) setChosen(pestanaPedida.pestana);
  }
  // The key throws away EntityPage's state when the entity changes, so nothing of the last one
  // lingers. What should stay is held above it and comes in as props.
  return (
    <EntityPage
      key={entity.id}
      entity={entity}
      expandida={expandida}
      onExpandida={onExpandida}
      chosen={chosen}
      onChoose={(pestana) => {
        setChosen(pestana);
        // Kept outside the component, because its state ends when it is unmounted. Only a click on
        // a tab is noted here, not a tab that a request opened.
        left = { entityId, pestana };
      }}
    />
  );
}

interface HistoryState {
  expandida: boolean;
  onExpandida: (isExpanded: boolean) => void;
}

interface EntityPageProps extends HistoryState {
  entity: KnowledgeEntity;
  chosen: Pestana | null;
  onChoose: (pestana: Pestana) => void;
}

/**
 * Order matters among the hooks: the content feeds `useDroppedTasks`, whose `alSoltar` then goes
 * to the drop handlers, so that a dropped task can show before it is saved.
 */
function EntityPage({ entity, chosen, onChoose, ...history }: EntityPageProps) {
  const { workspaceId, canWrite } = useAtlasHost();
  const content = useEntityContent(entity);
  const { tareas, alSoltar } = useDroppedTasks(content);
  const drop = useSoltarEnEntidad({ workspaceId, canWrite, alSoltar });
  const { reuniones, carpeta, quedan } = content;
  const { kept } = useConnections(entity);
  // The article that gets this ref has a tabIndex of -1: code can focus it, but the Tab key does
  // not stop there.
  const frame = useFocusIfLost<HTMLElement>();

  const first = entity.es_yo ? 'vos' : 'info';
  // The tab stays when another entity is opened, but 'vos' exists only for the entity that is the
  // user. Going from there to a project shows 'info', while `chosen` remains 'vos' and applies
  // again on return.
  const shown = chosen === null || (chosen === 'vos' && !entity.es_yo) ? first : chosen;
  const filed = folderItemCount(carpeta, entity.canonical_name, ['recaps'], entity.aliases);
  // The count of tasks adds those not read yet: 50 read and 12 left show 62. 'info' and 'vos' have
  // no count.
  const tabs: { key: Pestana; label: string; count?: number }[] = [
    ...(entity.es_yo ? [{ key: 'vos' as const, label: traducir('Vos') }] : []),
    { key: 'info', label: traducir('Resumen') },
    { key: 'reuniones', label: traducir('Reuniones'), count: reuniones.length },
    { key: 'tareas', label: traducir('Tareas'), count: tareas.length + quedan.tareas },
    { key: 'documentos', label: traducir('Memoria'), count: filed },
    { key: 'conexiones', label: traducir('Conexiones'), count: kept.length },
  ];
  return (
    <article
      ref={frame}
      tabIndex={-1}
      className={styles.page}
      aria-label={entity.canonical_name}
      data-suelta={drop.marcas(entity)}
      onDragOver={(event) => drop.encima(event, entity)}
      onDrop={(event) => drop.soltar(event, entity)}
    >
      <EntityHeader entity={entity} acciones={<ExportEntityButton entity={entity} />} />
      <div className={styles.tabs}>
        <BarraDePestanas tabs={tabs} value={shown} onChange={onChoose} />
      </div>
      {/* Each tab begins at its top. */}
      <div key={shown} className={styles.body}>
        <TabBody entity={entity} shown={shown} tareas={tareas} content={content} {...history} />
      </div>
      {drop.elemento}
    </article>
  );
}

interface TabBodyProps extends HistoryState {
  entity: KnowledgeEntity;
  shown: Pestana;
  tareas: EntityContent['tareas'];
  content: EntityContent;
}

/**
 * Chooses the body for the tab. The history's props are needed by the summary alone and pass
 * through as a rest.
 */
function TabBody({ entity, shown, tareas, content, ...history }: TabBodyProps) {
  const { cargando, hitos, reuniones, carpeta, recargar, quedan, leerMasTareas } = content;
  // Comes before the check for a failure because this tab is given nothing of the content:
  // connections can still be seen when the reading failed.
  if (shown === 'conexiones') return <ConnectionsTab entity={entity} />;
  // One failed reading stands for all the remaining tabs, which share that content. Without this
  // they would look empty instead of failed.
  if (content.estado === 'fallo') {
    return (
      <NoSePudoLeer
        texto={traducir('No se pudo leer lo que tiene esta etiqueta.')}
        onReintentar={() => void recargar()}
      />
    );
  }
  switch (shown) {
    case 'tareas':
      return (
        <EntityTasksTab
          entity={entity}
          tareas={tareas}
          hitos={hitos}
          quedan={quedan}
          leerMasTareas={leerMasTareas}
          cargando={cargando}
        />
      );
    case 'reuniones':
      return (
        <MeetingsSection
          entity={entity}
          carpeta={carpeta}
          reuniones={reuniones}
          cargando={cargando}
        />
      );
    case 'documentos':
      return <ProjectFolderSection entity={entity} carpeta={carpeta} cargando={cargando} />;
    case 'vos':
      return (
        <div className={styles.summary}>
          <PanelDeVos entity={entity} content={content} />
          <EntityWikiCard entity={entity} />
          <EntidadEnEspacios entity={entity} />
        </div>
      );
    // Takes 'info', the one tab not named above.
    default:
      return <Summary entity={entity} content={content} {...history} />;
  }
}

function Summary({
  entity,
  content,
  ...history
}: HistoryState & { entity: KnowledgeEntity; content: EntityContent }) {
  const { dossier, reuniones: meetings, tareas, hitos, quedan, cargando } = content;
  // The dossier may be missing, and so may each of its lists. Empty ones let the history be built
  // anyway, from whatever there is.
  const { notes = [], definitions = [] } = dossier ?? {};
  const { documents = [], documents_naming: naming = [] } = dossier ?? {};
  // The names of these keys are what `buildEntityHistory` is given, hence `naming` and `meetings`
  // in place of the names they were read under.
  const things = { notes, documents, naming, definitions, meetings, tareas, hitos };
  return (
    <div className={styles.summary}>
      <Descripcion entity={entity} />
      {tipoDeEntidad(entity) === 'project' && <ProjectStatusCard entity={entity} />}
      <EntityWikiCard entity={entity} />
      {!entity.es_yo && <EntidadEnEspacios entity={entity} />}
      <HistoryTimeline
        historia={buildEntityHistory(entity, things)}
        quedan={quedan.tareas + quedan.hitos}
        leerMas={content.leerMasTareas}
        cargando={cargando}
        {...history}
      />
    </div>
  );
}
