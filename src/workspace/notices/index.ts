/** What floats over the workspace screen to tell how things are going. */
export { GuardarCaptura } from './capture/GuardarCaptura';
export { useTrabajos } from './jobs/useTrabajos';
export { OfertaDeAppDeEscritorio } from './OfertaDeAppDeEscritorio';
export { PilaDeEsquina } from './PilaDeEsquina';
export { BarraDeActualizacion } from './updates/BarraDeActualizacion';
export { ItemDeActualizacion } from './updates/ItemDeActualizacion';
export { type EstadoDeActualizacion, useEstadoDeActualizacion } from './updates/store';
export { useAvisosDelWorkspace } from './useAvisosDelWorkspace';
