export { ReporteDeBug } from './ReporteDeBug';
