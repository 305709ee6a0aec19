export { FilesManager } from './FilesManager';
