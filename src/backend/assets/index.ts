/** Files that texts and sections keep in the backend's storage. */
export { htmlViewUrl, isAssetAddress } from './address';
export {
  cachedSignedUrl,
  signAssetUrl,
  signAssetUrls,
  signImagesIn,
  type TokenSource,
} from './signing';
export { uploadCroppedImage, uploadDocumentFile, uploadWorkspaceFile } from './uploads';
export { useSignedUrl } from './useSignedUrl';
