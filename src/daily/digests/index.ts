export { DigestsView } from './DigestsView';
