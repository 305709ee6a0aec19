export { FaltasDeOrtografia } from './FaltasDeOrtografia';
export type { FaltasOptions } from './useFaltas';
