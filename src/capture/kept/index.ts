export { finishLeftRecordings } from './leftRecordings';
