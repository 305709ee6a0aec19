/**
 * What every section is drawn with. The pieces paint with the palette around them and place
 * themselves over the page, so that callers hand over neither.
 */
export { BotonCopiar } from './BotonCopiar';
export { BotonIconoGiratorio } from './BotonIconoGiratorio';
export { CabeceraDeGrupo } from './CabeceraDeGrupo';
export { BarraDePestanas, type Pestana } from './choices/BarraDePestanas';
export { BotonDeOpcion } from './choices/BotonDeOpcion';
export { GrupoDeOpciones } from './choices/GrupoDeOpciones';
export { ConfirmarAccionModal } from './dialogs/ConfirmarAccionModal';
export { DialogoDeConfirmacion } from './dialogs/DialogoDeConfirmacion';
export { MarcoDeModal } from './dialogs/MarcoDeModal';
export { ModalConSecciones, type SeccionDeModal } from './dialogs/ModalConSecciones';
export { EstadoVacio, SinTareas } from './EstadoVacio';
export { estiloDeTarjeta } from './estiloDeTarjeta';
export { FilaConInsignia } from './FilaConInsignia';
export { AyudaRapida } from './help/AyudaRapida';
export * from './icons';
export { ItemDeMenu } from './menu/ItemDeMenu';
export { MenuDeOpciones, type MenuDeOpcionesProps } from './menu/MenuDeOpciones';
export type { Ancla } from './menu/placement';
export type { AccionDeMenu, AvisoDeMenu, Icono, Vacio } from './menu/types';
export { AvisoParaDeshacer } from './notices/AvisoParaDeshacer';
export { avisar, mostrarError, type OfertaDeDeshacer, ofrecerDeshacer } from './notices/avisos';
export { type CambioOptimista, cambioOptimista } from './notices/cambioOptimista';
export { PilaDeAvisos } from './notices/PilaDeAvisos';
export { PildoraDeEstado } from './notices/PildoraDeEstado';
export { stoppable } from './notices/stoppable';
export { useCambioRapido } from './notices/useCambioRapido';
export { PildoraVerde } from './PildoraVerde';
export { AsaDeRedimension } from './panels/AsaDeRedimension';
export { PanelLateral } from './panels/PanelLateral';
export { PanelPlegado } from './panels/PanelPlegado';
export { useAnchoRedimensionable } from './panels/useAnchoRedimensionable';
export {
  foldPanelInFront,
  useClosedByBack,
  useEsAngosto,
  usePanelPlegable,
} from './panels/usePanelPlegable';
export { useToggleGuardado } from './panels/useToggleGuardado';
export { NoSePudoLeer } from './reading/NoSePudoLeer';
export { SearchedFor } from './search/SearchedFor';
export { SEARCHED_FROM, SearchOverlay } from './search/SearchOverlay';
export { buscarEnSeccion, type SeccionConBusqueda, useSectionSearch } from './sectionSearch';
export { TrashDialog } from './trash/TrashDialog';
export { VisorDeCaptura } from './viewer/VisorDeCaptura';
