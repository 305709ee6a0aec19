import { Fragment, type ReactNode } from 'react';

/** Draws each of them. A text that is only read never changes its order: that tells them apart. */
export const enOrden = <Item,>(
  items: readonly Item[],
  draw: (item: Item, index: number) => ReactNode,
): ReactNode =>
  items.map((item, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: see above.
    <Fragment key={index}>{draw(item, index)}</Fragment>
  ));
