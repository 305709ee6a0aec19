/** The components that we build on, each with nothing around it. */
const COMPONENTS = { editor: () => import('./editor'), board: () => import('./board') };

export type Component = keyof typeof COMPONENTS;

void COMPONENTS[location.search.slice(1) as Component]().then(() => {
  document.body.dataset.ready = '';
});
