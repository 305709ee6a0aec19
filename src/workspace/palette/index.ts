export type { FilaDePaleta } from './filas';
export { nombresDe } from './nombres';
export { PaletaDeComandos } from './PaletaDeComandos';
