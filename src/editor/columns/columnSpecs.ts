import { createBlockSpec } from '@blocknote/core';
import styles from './columns.module.css';

/** Blocks side by side. A list left with one column dissolves into what that column holds. */
const columnList = createBlockSpec(
  {
    type: 'columnList',
    content: 'none',
    propSchema: {},
    layoutOnly: true,
    children: { allow: ['column'], min: 2 },
  },
  {
    renderFrame: () => box(styles.list),
    toExternalHTML: () => external('columnList'),
    parse: ({ dataset }) => (dataset.columns === 'columnList' ? {} : undefined),
  },
);

const column = createBlockSpec(
  {
    type: 'column',
    content: 'none',
    /** Its share of the row. */
    propSchema: { width: { default: 1 } },
    layoutOnly: true,
    children: { allow: 'blocks', exclude: ['columnList'] },
    placeable: 'namedOnly',
  },
  {
    renderFrame: ({ props }) => {
      const frame = box(styles.column);
      frame.dom.style.flexGrow = String(props.width);
      return frame;
    },
    toExternalHTML: ({ props }) => external('column', String(props.width)),
    parse: ({ dataset }) =>
      dataset.columns === 'column' ? { width: Number(dataset.width) || 1 } : undefined,
  },
);

export const columnSpecs = { columnList: columnList(), column: column() };

function box(className = '') {
  const dom = document.createElement('div');
  dom.className = className;
  return { dom, slot: dom };
}

function external(type: string, width?: string) {
  const dom = document.createElement('div');
  dom.dataset.columns = type;
  if (width) dom.dataset.width = width;
  return { dom, childrenDOM: dom };
}
