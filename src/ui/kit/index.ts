/**
 * What every section is drawn with. The pieces paint with the palette around them and place
 * themselves over the page, so that callers hand over neither.
 */
export { ConfirmarAccionModal } from './dialogs/ConfirmarAccionModal';
export { DialogoDeConfirmacion } from './dialogs/DialogoDeConfirmacion';
export { ModalConSecciones, type SeccionDeModal } from './dialogs/ModalConSecciones';
export { MenuDeOpciones, type MenuDeOpcionesProps } from './menu/MenuDeOpciones';
export type { Ancla } from './menu/placement';
export type { AccionDeMenu, AvisoDeMenu, Icono, Vacio } from './menu/types';
export { AvisoParaDeshacer } from './notices/AvisoParaDeshacer';
export { AvisosDeError } from './notices/AvisosDeError';
export { mostrarError, type OfertaDeDeshacer, ofrecerDeshacer } from './notices/avisos';
export { PildoraDeEstado } from './notices/PildoraDeEstado';
