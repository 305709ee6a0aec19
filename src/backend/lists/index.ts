export { changeRows, type List, type ListMemory, type RowsChange, showSaved } from './rows';
export { type LecturaDeTablero, lecturaDeTablero, TASKS, useLecturaDeTablero } from './tasks';
export { useRows } from './useRows';
export { CANVASES, DOCUMENTS, ENTITIES, FILES, MEETINGS, seedLists } from './workspaceLists';
