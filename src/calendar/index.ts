export { CalendarManager } from './CalendarManager';
