export { destinosDe, type ItemEnCarpeta, type TipoDeItem } from './destinations';
export { MoveItemDialog, type MoveItemDialogProps } from './MoveItemDialog';
export { ParentDocPicker, type ParentDocPickerProps } from './ParentDocPicker';
export { documentPathLabel, nombreDeDocumento } from './paths';
