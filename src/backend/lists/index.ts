export { type EstadoDeLectura, estadoDeLectura } from './estado';
export { EVENTS, partOf } from './events';
export { rememberedRows } from './memory';
export {
  changeRows,
  hasRow,
  type KnownChange,
  type List,
  type Reading,
  type RowsChange,
  rowsKey,
  showChoice,
  showSaved,
} from './rows';
export { showInReading } from './showInReading';
export { lecturaDeTablero, TASKS, useLecturaDeTablero } from './tasks';
export { useRows, useRowsOfEach } from './useRows';
export {
  ARTIFACTS,
  ATLAS_ENTITIES,
  CANVASES,
  CLIPS,
  DOCUMENTS,
  ENTITIES,
  FILES,
  MEETINGS,
  RELATIONS,
  seedLists,
} from './workspaceLists';
