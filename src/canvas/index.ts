export { CanvasPane } from './CanvasPane';
export { CanvasSection } from './section/CanvasSection';
