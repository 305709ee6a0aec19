/** The field that searches documents by name, which a key leads to. */
export const SEARCH_FIELD = 'qv-docs-search';
