export { entrada, itemEliminar, itemMoverA } from './entries';
export {
  documentMenuItems,
  type FilaDeRecap,
  type ManejadoresDeItem,
  recapMenuItems,
} from './itemMenus';
export { RecapMenu, type RecapMenuProps } from './RecapMenu';
export type { ListaDeRecaps } from './useCambiarRecap';
