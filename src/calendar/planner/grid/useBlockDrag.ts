import { useDragStore } from '../../gestures/dragState';
import { usePlanner } from '../context';

/** A block that is dragged to an hour becomes a proposal there. */
export function useBlockDrag() {
  const store = useDragStore();
  const { addProposal } = usePlanner();
  return {
    start(taskId: string, durMin: number) {
      const drop = (dateStr: string, startMin: number) =>
        addProposal({ taskId, dateStr, startMin, durMin });
      // Whatever changes at once would show in the picture that goes with the pointer.
      setTimeout(() => store.set({ block: { durMin, drop } }));
    },
    end: () => store.set({ block: null, overDay: null, dropPreview: null }),
  };
}
