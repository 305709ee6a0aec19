export { quienesVen, seenThrough } from './seen';
export { useQuienesVen, useSayWhoSees, useSeenTrees, useTellSeen } from './useSeen';
