export { saveClosedText, saveLeftTexts, type TextOwners } from './left';
export {
  dropText,
  flushTypedTexts,
  forgetTypedTexts,
  isAnyTextUnsaved,
  isTextOpen,
  leaveTypedTexts,
  leftTexts,
  openTypedText,
  unsavedText,
} from './open';
export { keepShared, type Merge, type SaveState, type TypedText, United } from './typedText';
export { useAutosave } from './useAutosave';
export { useKeptText } from './useKeptText';
export { useUnsentForm } from './useUnsentForm';
export { useUnsentText } from './useUnsentText';
