export { ExportMenu, type ExportMenuProps, useExportActions } from './ExportMenu';
