export { type RecapPatch, useRecap } from './useRecap';
