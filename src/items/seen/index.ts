export { quienesVen, seenThrough } from './seen';
export { useQuienesVen, useSeenTrees, useTellSeen } from './useSeen';
