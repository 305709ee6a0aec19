export { DayActionItemsView } from './day/DayActionItemsView';
export { RecapActionItemsSection } from './recap/RecapActionItemsSection';
export { useProposalCount } from './store/useLeftovers';
