import { useEffect } from 'react';
import { askBeforeLeaving } from '../../platform/askBeforeLeaving';

/** Has the browser ask whether to leave the page, as long as something isn't saved. */
export function useAskBeforeLeaving(isUnsaved: boolean) {
  useEffect(() => {
    if (isUnsaved) return askBeforeLeaving();
  }, [isUnsaved]);
}
