import { TextSelection } from 'prosemirror-state';
import { Decoration, type EditorView } from 'prosemirror-view';
import { classes } from '../../ui/classes';
import type { Part } from '../drawing/seenPart';
import { namesIn, type Variables } from './evaluate';
import type { Field } from './fields';
import styles from './fields.module.css';
import type { Results } from './results';

type Look = 'input' | 'computed' | 'related';

/**
 * Each field is covered by its value. The one that holds the caret shows its text, and those that have to do
 * with it show both.
 */
export function drawFields(
  fields: readonly Field[],
  part: Part,
  { variables, shown }: Results,
  caret: number | null,
  isDark: boolean,
): Decoration[] {
  const open =
    caret === null ? undefined : fields.find(({ from, to }) => from <= caret && caret <= to);
  const related = new Set(open && namesOf(open, variables));

  const inTheme = (...names: (string | undefined)[]) => classes(...names, isDark && styles.dark);
  const text = ({ from, to }: Field, attributes: Record<string, string>) =>
    Decoration.inline(from, to, { nodeName: 'span', ...attributes });
  const pill = (field: Field, look: Look) =>
    pillOf(field, shown(field), inTheme(styles.pill, styles[look]));

  const drawn = fields.filter(({ from, to }) => to >= part.from && from <= part.to);
  return drawn.flatMap((field) => {
    if (field === open) return text(field, { class: inTheme(styles.open) });
    const names = namesOf(field, variables);
    if (names.some((name) => related.has(name))) {
      return [pill(field, 'related'), text(field, { class: inTheme(styles.source) })];
    }
    const isInput = field.name !== null && names.length === 1;
    return [
      pill(field, isInput ? 'input' : 'computed'),
      text(field, { class: styles.hidden ?? '', 'data-calc-hidden': '' }),
    ];
  });
}

/** The variables that a field defines and reads. */
const namesOf = ({ name, expression }: Field, variables: Variables) => [
  ...(name ? [name] : []),
  ...namesIn(expression).filter((each) => variables.has(each)),
];

function pillOf({ from }: Field, value: string, className: string): Decoration {
  const draw = (view: EditorView, getPos: () => number | undefined) => {
    const pill = document.createElement('span');
    pill.className = className;
    pill.textContent = value;
    pill.contentEditable = 'false';
    pill.dataset.calcField = '';
    pill.addEventListener('mousedown', (event) => {
      const at = getPos();
      if (at === undefined || event.button !== 0 || !view.editable) return;
      event.preventDefault();
      enterField(view, at);
    });
    return pill;
  };
  return Decoration.widget(from, draw, {
    side: -1,
    key: `calc:${className}:${value}`,
    stopEvent: (event: Event) => event.type === 'mousedown',
    ignoreSelection: true,
  });
}

/** Just behind the opening braces. */
function enterField(view: EditorView, at: number) {
  view.dispatch(view.state.tr.setSelection(TextSelection.create(view.state.doc, at + 2)));
  view.focus();
}
