export { FaltasDeOrtografia } from './FaltasDeOrtografia';
