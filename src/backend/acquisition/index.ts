export {
  type AcquisitionRecord,
  readFirstTouch,
  recordFirstTouch,
  sourceLabel,
} from './firstTouch';
export { isFirstVisit, markVisited } from './firstVisit';
export { chromeIntentUrl, detectInAppBrowser, isInAppBrowser } from './inAppBrowser';
export { getInstallId } from './installId';
export {
  acquisitionPayload,
  registrarAperturaDiaria,
  registrarOrigenUnaVez,
  registrarPlataformaDiaria,
} from './registrations';
