export { AppearanceSettings } from './AppearanceSettings';
export { NavigationPreview } from './NavigationPreview';
export { ZoomPreview } from './ZoomPreview';
export { ZoomSlider } from './ZoomSlider';
