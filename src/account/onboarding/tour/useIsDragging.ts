import { useEffect, useState } from 'react';

/** Whether something of the page is being dragged, which may have to go where the tour stands. */
export function useIsDragging(): boolean {
  const [isDragging, setDragging] = useState(false);
  useEffect(() => {
    const begin = () => setDragging(true);
    const end = () => setDragging(false);
    // Browsers tell of no movement while they drag, and of no end where what was dragged is gone by then.
    const endings = ['dragend', 'drop', 'mousemove'];
    document.addEventListener('dragstart', begin);
    for (const name of endings) document.addEventListener(name, end, true);
    return () => {
      document.removeEventListener('dragstart', begin);
      for (const name of endings) document.removeEventListener(name, end, true);
    };
  }, []);
  return isDragging;
}
