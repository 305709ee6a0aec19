export { changeRows, type List, type RowsChange } from './rows';
export { useRows } from './useRows';
export { CANVASES, DOCUMENTS, ENTITIES, FILES, MEETINGS, seedLists } from './workspaceLists';
