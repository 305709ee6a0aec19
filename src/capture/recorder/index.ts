export { GrabadorDeMicrofono } from './GrabadorDeMicrofono';
export { GrabadorDeReunion } from './GrabadorDeReunion';
export { PresentacionAppDeEscritorio } from './PresentacionAppDeEscritorio';
export type { EventoDeGrabacion } from './types';
export { VentanaDelGrabador } from './VentanaDelGrabador';
