export type { FilaDeCrear, FilaDePaleta } from './filas';
export { iconoDeFila } from './iconos';
export { PaletaDeComandos } from './PaletaDeComandos';
export { useVistos } from './recientes';
export { useCreaciones } from './useCreaciones';
