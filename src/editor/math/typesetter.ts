import { whenReachable } from '../../ui/whenReachable';

type Typeset = (code: string, displayMode: boolean) => string;

let loading: Promise<Typeset> | null = null;

/** Sets formulas as HTML, to be cleaned like any other. Loaded with the first one that is shown; a failed load is tried again at the next. */
export function loadTypesetter(): Promise<Typeset> {
  loading ??= whenReachable(() =>
    Promise.all([import('katex'), import('katex/dist/katex.min.css')]),
  ).then(
    ([{ default: katex }]) =>
      (code, displayMode) =>
        // With the formula's source beside it, cleaning would leave that source as text.
        katex.renderToString(code, { displayMode, throwOnError: false, output: 'html' }),
  );
  loading.catch(() => {
    loading = null;
  });
  return loading;
}
