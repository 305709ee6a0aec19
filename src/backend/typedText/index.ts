export { leftTexts } from './drafts';
export { saveClosedText, saveLeftTexts, type TextOwners } from './left';
export { flushTypedTexts, forgetTypedTexts, isTextOpen, openTypedText } from './open';
export { type Merge, type SaveState, type TypedText, United } from './typedText';
export { useAutosave } from './useAutosave';
