export { AtlasStarterTagsCard } from './AtlasStarterTagsCard';
export { useAtlasStarterTags } from './useAtlasStarterTags';
