export { entrada, itemEliminar, itemMoverA } from './entries';
export { documentMenuItems, type FilaDeRecap, recapMenuItems } from './itemMenus';
export { RecapMenu, type RecapMenuProps } from './RecapMenu';
