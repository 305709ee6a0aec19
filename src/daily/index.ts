export { DailyNotesView } from './DailyNotesView';
