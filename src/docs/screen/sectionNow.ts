import type { DocsHost, DocsLists, DocsTabs } from '../contexts';

/** What the section shows and knows at the moment of asking: for what can be done in it. */
export type SectionNow = () => DocsHost & DocsLists & DocsTabs;
