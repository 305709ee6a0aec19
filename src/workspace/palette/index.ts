export type { FilaDePaleta } from './filas';
export { PaletaDeComandos } from './PaletaDeComandos';
