export { ArtifactOriginBadge } from './ArtifactOriginBadge';
export { ArtifactFrame, ArtifactView, pageAddress } from './ArtifactView';
export { iconOfArtifact, lookOfArtifact, originOf } from './looks';
export { useDownloadArtifact } from './useDownloadArtifact';
export { useTextAt } from './useTextAt';
