/** The components that we build on, each with nothing around it. */
const COMPONENTS = { editor: () => import('./editor'), board: () => import('./board') };

export type Component = keyof typeof COMPONENTS;

await COMPONENTS[location.search.slice(1) as Component]();
document.body.dataset.ready = '';
