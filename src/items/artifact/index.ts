export { ArtifactOriginBadge } from './ArtifactOriginBadge';
export { ArtifactFrame, ArtifactView, pageAddress } from './ArtifactView';
export { ARTIFACT_ORIGINS, ARTIFACT_TYPE_ICONS, iconOfArtifact, originOf } from './looks';
export { useTextAt } from './useTextAt';
