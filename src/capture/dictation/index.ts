export { BarrasDeNivel } from '../recorder/BarrasDeNivel';
export { useDictado } from './useDictado';
