let word: Promise<void> | null = null;

/**
 * The word that is being composed on the page, as phones do with every one; null where none is. It breaks if the text
 * of its field changes before it is done.
 */
export const wordUnderWay = (): Promise<void> | null => word;

const GONE_AFTER_MS = 1_000;

function follow({ target }: Event) {
  word = new Promise((resolve) => {
    const end = () => {
      clearInterval(watch);
      document.removeEventListener('compositionend', soon, true);
      word = null;
      resolve();
    };
    // Once the field has the whole word.
    const soon = () => setTimeout(end);
    document.addEventListener('compositionend', soon, true);
    // A field that is taken away says nothing any more.
    const watch = setInterval(() => (target as Node).isConnected || end(), GONE_AFTER_MS);
  });
}

if (typeof document !== 'undefined') document.addEventListener('compositionstart', follow, true);
