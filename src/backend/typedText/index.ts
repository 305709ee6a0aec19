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
export { useUnsentText } from './useUnsentText';
