import { defaultBlockSpecs } from '@blocknote/core';
import { createReactBlockSpec } from '@blocknote/react';
import { DiagramBlockView } from '../diagram/DiagramBlockView';
import { MathBlockView } from '../math/MathBlockView';

/**
 * The application's own blocks. In HTML each stands as the source that other programs know, with what
 * reads it back in its attributes.
 */

const mermaid = createReactBlockSpec(
  {
    type: 'mermaid',
    content: 'none',
    /** A width of 0 is automatic. */
    propSchema: { code: { default: '' }, width: { default: 0 } },
  },
  {
    render: DiagramBlockView,
    toExternalHTML: ({ block: { props } }) => (
      <pre data-diagram={props.width}>
        <code className="language-mermaid">{props.code}</code>
      </pre>
    ),
    parse: ({ tagName, dataset, textContent }) =>
      tagName === 'PRE' && dataset.diagram !== undefined
        ? { code: textContent ?? '', width: Number(dataset.diagram) || 0 }
        : undefined,
    runsBefore: ['codeBlock'],
  },
);

const math = createReactBlockSpec(
  { type: 'math', content: 'none', propSchema: { code: { default: '' } } },
  {
    render: MathBlockView,
    toExternalHTML: ({ block: { props } }) => (
      <div data-math={props.code}>
        <p>{`$$${props.code}$$`}</p>
      </div>
    ),
    parse: ({ tagName, dataset }) =>
      tagName === 'DIV' && dataset.math !== undefined ? { code: dataset.math } : undefined,
  },
);

const { checkListItem } = defaultBlockSpecs;
const drawCheckListItem = checkListItem.implementation.render as (
  this: unknown,
  ...given: unknown[]
) => { dom: HTMLElement; contentDOM?: HTMLElement };
let checkBoxes = 0;

/** Its box has no words of its own: the line names it, as it reads at the moment. */
const namedCheckListItem: typeof checkListItem = {
  ...checkListItem,
  implementation: {
    ...checkListItem.implementation,
    render(...given) {
      const view = drawCheckListItem.apply(this, given);
      const box = view.dom.querySelector('input');
      if (box && view.contentDOM) {
        checkBoxes += 1;
        view.contentDOM.id = `qv-check-${checkBoxes}`;
        box.setAttribute('aria-labelledby', view.contentDOM.id);
      }
      return view;
    },
  },
};

export const ownBlockSpecs = {
  mermaid: mermaid(),
  math: math(),
  checkListItem: namedCheckListItem,
};
