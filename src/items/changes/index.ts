export { goneWith } from './goneWith';
export { type ItemRef, keyOf, refOf } from './item';
export {
  DOC_CANVASES,
  DOC_MEETINGS,
  RECAPS,
  RECAPS_OF_MONTHS,
  SHARED_CLIPS,
} from './lists';
export { addRow, filesOf, findFile, putFile } from './patches';
export { type ItemChange, useChangeItem } from './useChangeItem';
