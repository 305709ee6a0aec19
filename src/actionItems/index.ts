export { DayActionItemsView } from './day/DayActionItemsView';
export { type LooseEntry, looseItemKey } from './loose/entries';
export { LooseItemsPanel } from './loose/LooseItemsPanel';
export { RecapActionItemsSection } from './recap/RecapActionItemsSection';
export { useProposalCount, useUntoldLeftovers } from './store/useLeftovers';
