export { leerRevision } from './leerRevision';
export { pedidoDeCierre } from './revision';
