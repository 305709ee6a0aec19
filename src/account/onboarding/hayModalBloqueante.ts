import { LAYERS } from '../../ui/layers';

/** Whether a dialog covers the page: each stands in a layer that these two names mark. */
export const hayModalBloqueante = (): boolean =>
  [...document.querySelectorAll<HTMLElement>('.fixed.inset-0')].some(
    ({ style }) => Number(style.zIndex) >= LAYERS.loading,
  );
