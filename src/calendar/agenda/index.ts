export { describeReminders, reminderOptions } from './recordatorios';
