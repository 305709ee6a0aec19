export { FacetNav } from './FacetNav';
export { facetKey, shownFacets } from './facet';
