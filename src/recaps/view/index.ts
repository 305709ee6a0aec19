export { RecapView, type RecapViewProps } from './RecapView';
export { isRecapTab, type RecapTab } from './tabs';
