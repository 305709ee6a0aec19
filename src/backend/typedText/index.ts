export { leftTexts } from './drafts';
export { flushTypedTexts, forgetTypedTexts, openTypedText } from './open';
export { type Merge, type SaveState, type TypedText, United } from './typedText';
export { useAutosave } from './useAutosave';
