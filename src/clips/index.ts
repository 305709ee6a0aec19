export { ClipPane } from './ClipPane';
export { ClipperPairPage } from './extension/ClipperPairPage';
export { WebClipperDialog } from './extension/WebClipperDialog';
export { ClipsSection } from './section/ClipsSection';
