export { FacetNav } from './FacetNav';
export { type FacetGroup, type FacetOfNav, facetKey, shownFacets } from './facet';
export { facetRowMenu } from './facetMenu';
