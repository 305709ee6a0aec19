export { RecapPane } from './RecapPane';
export { RecapsSection } from './section/RecapsSection';
