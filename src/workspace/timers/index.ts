/** What the workspace screen does by itself as long as it is open. */
export { useRutinaDiaria } from './useRutinaDiaria';
export { useSincronizarCalendarios } from './useSincronizarCalendarios';
