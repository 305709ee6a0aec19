export { flushTypedTexts, forgetTypedTexts, type Merge, openTypedText } from './open';
export type { SaveState } from './typedText';
export { useAutosave } from './useAutosave';
