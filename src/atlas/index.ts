export { AtlasView } from './AtlasView';
