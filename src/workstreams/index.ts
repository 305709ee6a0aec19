export { WorkstreamsView } from './WorkstreamsView';
