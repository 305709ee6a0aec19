export { destinosDe, TIPOS_DE_ITEM, type TipoDeItem } from './destinations';
export { MoveItemDialog } from './MoveItemDialog';
export { ParentDocPicker } from './ParentDocPicker';
export { documentPathLabel } from './paths';
