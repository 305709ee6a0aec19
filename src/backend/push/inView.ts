import { appALaVista } from './systemNotices';

const LOCK = 'qv-a-la-vista';

/** Lets the other tabs know when the person looks at this one, and whoever listens here. Returns the function that stops. */
export function avisarQueSeVe(onChange: () => void): () => void {
  let release: (() => void) | null = null;
  const follow = () => {
    if (appALaVista() === (release !== null)) return;
    onChange();
    if (release) {
      release();
      release = null;
      return;
    }
    const held = new Promise<void>((resolve) => {
      release = resolve;
    });
    // Several windows may stand side by side.
    navigator.locks?.request(LOCK, { mode: 'shared' }, () => held).catch(() => {});
  };
  const stopListening = ['focus', 'blur', 'visibilitychange'].map((event) => {
    const target = event === 'visibilitychange' ? document : window;
    target.addEventListener(event, follow);
    return () => target.removeEventListener(event, follow);
  });
  follow();
  return () => {
    for (const stop of stopListening) stop();
    release?.();
  };
}

/** Whether the person looks at the application in some tab: the others then tell nothing by themselves. */
export async function seVeEnAlgunaPestania(): Promise<boolean> {
  if (appALaVista()) return true;
  try {
    const { held = [] } = await navigator.locks.query();
    return held.some(({ name }) => name === LOCK);
  } catch {
    return false;
  }
}
