export { RecapsSection } from './section/RecapsSection';
