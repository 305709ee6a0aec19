export type { Lectura } from './context';
export { TextoDeLectura } from './TextoDeLectura';
