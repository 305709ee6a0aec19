export { facetRowMenu } from './facetMenu';
export { type Facet, type FacetType, facetKey } from './facets';
