export { saveClosedText, saveLeftTexts, type TextOwners } from './left';
export {
  flushTypedTexts,
  forgetTypedTexts,
  isAnyTextUnsaved,
  isTextOpen,
  leaveTypedTexts,
  leftTexts,
  openTypedText,
} from './open';
export { keepShared, type Merge, type SaveState, type TypedText, United } from './typedText';
export { useAutosave } from './useAutosave';
export { useUnsentText } from './useUnsentText';
