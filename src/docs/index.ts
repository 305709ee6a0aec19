export { DocsManager } from './DocsManager';
