import { IDBFactory, IDBKeyRange } from 'fake-indexeddb';
import { vi } from 'vitest';

/** A browser with nothing stored, for a test whose pages die. It knows what each page holds until that is gone. */
export function fakeBrowser() {
  const held: { name: string; page: number }[] = [];
  let pages = 0;
  localStorage.clear();
  vi.stubGlobal('indexedDB', new IDBFactory());
  vi.stubGlobal('IDBKeyRange', IDBKeyRange);
  return {
    /** A page with modules of its own, which it loads. */
    async open<Modules extends object>(load: () => Promise<Modules>) {
      const page = ++pages;
      vi.resetModules();
      const locks = {
        async request(name: string, act: () => Promise<unknown>) {
          const lock = { name, page };
          held.push(lock);
          return act().finally(() => held.splice(held.indexOf(lock), 1));
        },
        query: async () => ({ held }),
      };
      vi.stubGlobal('navigator', { locks });
      return {
        ...(await load()),
        crash() {
          for (const lock of held.filter((each) => each.page === page)) {
            held.splice(held.indexOf(lock), 1);
          }
        },
      };
    },
  };
}
