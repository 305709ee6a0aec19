import { createExtension } from '@blocknote/core';
import { Plugin } from 'prosemirror-state';

/** Signs of a format around a text that has a blank at its edge: "2 * 3 * 4". */
const LOOSE =
  /(?:^|\s)(?:(\*\*?)(?:\s[^*]*|[^*]*\s)\1|(__?)(?:\s[^_]*|[^_]*\s)\2|~~(?:\s[^~]*|[^~]*\s)~~)$/;

/** Such signs stay what they are. The framework would take them out, and set in italics what stands between. */
export const looseStars = createExtension({
  key: 'looseStars',
  runsBefore: ['default'],
  prosemirrorPlugins: [
    new Plugin({
      props: {
        handleTextInput(view, from, _to, text, insertion) {
          const { parent, parentOffset } = view.state.doc.resolve(from);
          const before = parent.textBetween(
            Math.max(0, parentOffset - 500),
            parentOffset,
            null,
            '\0',
          );
          if (!LOOSE.test(before + text)) return false;
          view.dispatch(insertion());
          return true;
        },
      },
    }),
  ],
});
