export type { FilaDeCrear, FilaDePaleta } from './filas';
export { iconoDeFila } from './iconos';
export { nombresDe } from './nombres';
export { PaletaDeComandos } from './PaletaDeComandos';
export { useCreaciones } from './useCreaciones';
