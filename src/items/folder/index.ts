export { ParentDocPicker, type ParentDocPickerProps } from './ParentDocPicker';
