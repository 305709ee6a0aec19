import { type ComponentType, memo, type ReactNode } from 'react';
import { traducir } from '../i18n';
import type { ItemPanes } from '../items/panes';
import { lazyExport } from '../ui/lazyWithReload';
import type { Pantalla } from './screen/usePantalla';
import type { Seccion, SubDeStatus } from './types';

interface Fila<Props> {
  id: Seccion;
  /** Of "status": the view that this is. */
  sub?: SubDeStatus;
  /** Once shown it stays mounted, hidden, while another section is shown. It gets `isActive`. */
  conservada?: true;
  /** Names it where it fails. */
  rotulo: () => string;
  /** What the guided tour points at. */
  tour?: string;
  Componente: ComponentType<Props>;
  /** What never changes is handed over as it is, so that a section is drawn only when it must. */
  props: (pantalla: Pantalla) => Props;
}

export interface FilaDeSeccion extends Omit<Fila<never>, 'Componente' | 'props'> {
  dibujar: (pantalla: Pantalla) => ReactNode;
}

const tasks = () => import('../tasks');
const recaps = () => import('../recaps');
const docs = () => import('../docs');
const daily = () => import('../daily');
const canvas = () => import('../canvas');
const clips = () => import('../clips');

/** Where people go all day: fetched ahead, so that nobody waits on the way there. */
export const SECCIONES_HABITUALES = [daily, tasks, recaps, docs];

/** What a section shows of its items in the tabs of documents. */
const PANES: ItemPanes = {
  recap: lazyExport('RecapPane', recaps),
  canvas: lazyExport('CanvasPane', canvas),
  clip: lazyExport('ClipPane', clips),
};

/**
 * The sections and all that the screen tells them. To bring in a section, name it as `Componente`:
 * `lazyExport('Tasks', () => import('../tasks/Tasks'))` loads it when it is first shown.
 */
export const SECCIONES_DE_PANTALLA: FilaDeSeccion[] = [
  fila({
    id: 'calendar',
    rotulo: () => traducir('Calendario'),
    tour: 'calendar-view',
    Componente: lazyExport('CalendarManager', () => import('../calendar')),
    props: ({ workspace, lugar, grabador, dialogos }) => ({
      hasIcalToken: Boolean(workspace?.settings.ical_token),
      gotoTarget: lugar.objetivos.calendario ?? null,
      onStartRecording: grabador.grabar,
      isWorkspaceRecording: grabador.wsRec.active,
      onOpenCalendarSync: dialogos.abrirCalendarios,
    }),
  }),
  fila({
    id: 'workstreams',
    rotulo: () => traducir('Inicio'),
    tour: 'workstreams-view',
    Componente: lazyExport('WorkstreamsView', () => import('../workstreams')),
    props: ({ abrir }) => ({
      onNavigateToAtlasEntity: abrir.entidad,
      onNavigateToDailyNote: abrir.dia,
      onNavigateToRecap: abrir.recap,
    }),
  }),
  fila({
    id: 'tasks',
    rotulo: () => traducir('Tareas'),
    tour: 'tasks-view',
    Componente: lazyExport('TasksView', tasks),
    props: ({ abrir }) => ({
      onNavigateToAtlasEntity: abrir.entidad,
      onNavigateToDailyNote: abrir.dia,
    }),
  }),
  fila({
    id: 'transcriber',
    conservada: true,
    rotulo: () => traducir('Recaps'),
    tour: 'recap-view',
    Componente: lazyExport('RecapsSection', recaps),
    props: ({ lugar, tomados, grabador, otrosGrabando }) => ({
      isActive: lugar.seccion === 'transcriber',
      othersRecording: otrosGrabando,
      initialMeetingId: lugar.objetivos.recap ?? null,
      initialMeetingTab: lugar.objetivos.recapTab ?? null,
      onInitialMeetingConsumed: tomados.recap,
      onStartRecording: grabador.grabar,
      onMaximizeRecording: grabador.agrandar,
      isWorkspaceRecording: grabador.wsRec.active,
      recordingMeetingId: grabador.wsRec.meetingId,
    }),
  }),
  fila({
    id: 'docs',
    conservada: true,
    rotulo: () => traducir('Documentos'),
    tour: 'docs-view',
    Componente: lazyExport('DocsManager', docs),
    props: ({ lugar, abrir, tomados, grabador }) => ({
      isActive: lugar.seccion === 'docs',
      initialDocumentId: lugar.objetivos.doc ?? null,
      onInitialDocumentConsumed: tomados.documento,
      initialFile: lugar.objetivos.archivo ?? null,
      onInitialFileConsumed: tomados.archivo,
      initialArtifactId: lugar.objetivos.artefacto ?? null,
      onInitialArtifactConsumed: tomados.artefacto,
      onNavigateToAtlas: abrir.entidad,
      onNavigateToCanvas: abrir.canvas,
      panes: PANES,
      onStartRecording: grabador.grabar,
      onMaximizeRecording: grabador.agrandar,
      isWorkspaceRecording: grabador.wsRec.active,
      recordingMeetingId: grabador.wsRec.meetingId,
    }),
  }),
  fila({
    id: 'canvas',
    conservada: true,
    rotulo: () => 'Canvas',
    tour: 'canvas-view',
    Componente: lazyExport('CanvasSection', canvas),
    props: ({ lugar, abrir, tomados, abrirArchivoDe }) => ({
      isActive: lugar.seccion === 'canvas',
      initialCanvasId: lugar.objetivos.canvas ?? null,
      onInitialCanvasConsumed: tomados.canvas,
      onNavigateToDocument: abrir.documento,
      onNavigateToRecap: abrir.recap,
      onNavigateToCanvas: abrir.canvas,
      onNavigateToFile: abrirArchivoDe,
    }),
  }),
  fila({
    id: 'files',
    conservada: true,
    rotulo: () => 'Files',
    Componente: lazyExport('FilesManager', () => import('../files')),
    props: ({ abrir }) => ({
      onNavigateToDoc: abrir.documento,
      onNavigateToFile: abrir.archivo,
      onNavigateToArtifact: abrir.artefacto,
      onNavigateToCanvas: abrir.canvas,
      onNavigateToRecap: abrir.recap,
    }),
  }),
  fila({
    id: 'clips',
    conservada: true,
    rotulo: () => traducir('Clips'),
    Componente: lazyExport('ClipsSection', clips),
    props: ({ lugar, abrir, tomados }) => ({
      isActive: lugar.seccion === 'clips',
      initialClipId: lugar.objetivos.clip ?? null,
      onInitialClipConsumed: tomados.clip,
      onNavigateToDocument: abrir.documento,
    }),
  }),
  fila({
    id: 'dailynotes',
    rotulo: () => traducir('Notas diarias'),
    Componente: lazyExport('DailyNotesView', daily),
    props: ({ lugar, abrir, tomados, dialogos, lineas }) => ({
      initialScrollDate: lugar.objetivos.dia ?? null,
      onInitialScrollConsumed: tomados.dia,
      appendLine: lineas.siguiente,
      onAppendLineConsumed: lineas.anotada,
      onNavigateToAtlasEntity: abrir.entidad,
      onOpenAiModels: dialogos.abrirModelos,
    }),
  }),
  fila({
    id: 'status',
    sub: 'momentum',
    rotulo: () => 'Momentum',
    tour: 'momentum-view',
    Componente: lazyExport('DigestsView', () => import('../daily/digests')),
    props: ({ lugar, abrir, tomados, trabajos }) => ({
      pedido: lugar.objetivos.digest ?? null,
      onPedidoConsumido: tomados.digest,
      onGeneratingChange: trabajos.handleReportGeneratingChange,
      isGloballyGenerating: trabajos.reportJob?.status === 'generating',
      onNavigateToDocument: abrir.documento,
    }),
  }),
  fila({
    id: 'status',
    sub: 'atlas',
    rotulo: () => 'Atlas',
    tour: 'atlas-view',
    Componente: lazyExport('AtlasView', () => import('../atlas')),
    props: ({ lugar, abrir, tomados, setVista }) => ({
      initialEntityName: lugar.objetivos.entidad ?? null,
      onInitialEntityConsumed: tomados.entidad,
      pedido: lugar.atlasPedido,
      onPedidoConsumido: tomados.atlasPedido,
      onVistaChange: setVista,
      onNavigateToDailyNote: abrir.dia,
      onNavigateToDocument: abrir.documento,
      onNavigateToRecap: abrir.recap,
      onNavigateToCanvas: abrir.canvas,
      onNavigateToFile: abrir.archivo,
      onNavigateToArtifact: abrir.artefacto,
      onNavigateToClip: abrir.clip,
    }),
  }),
];

function fila<Props extends object>({ Componente, props, ...resto }: Fila<Props>): FilaDeSeccion {
  const Dibujada = memo(Componente) as unknown as ComponentType<Props>;
  return { ...resto, dibujar: (pantalla) => <Dibujada {...props(pantalla)} /> };
}
