import './host';
import { idiomaActual } from '../i18n';
import '../platform/detect';
import '../ui/base.css';
import { createRoot } from 'react-dom/client';
import { recordFirstTouch, registrarAperturaDiaria } from '../backend/acquisition';
import { atenderRetorno } from '../backend/connectionPopup';
import {
  installDiagnostics,
  installErrorCapture,
  reportBoundaryError,
} from '../backend/diagnostics';
import { openPage } from '../platform/firstScreen';
import { closeOnPhoneBack, listenToPhoneBack } from '../platform/phoneBack';
import { hideSplash } from '../platform/splash';
import { onBoundaryError } from '../ui/ErrorBoundary';
import { goBackInTopmost } from '../ui/overlays';
import { AppRoot } from './AppRoot';
import {
  keepDoubleClicksToOneButton,
  measureWithZoom,
  provideUrlParse,
  recoverFromFailedPreloads,
  suppressInstallPromptOnMac,
  suppressSidewaysWheel,
} from './browserHabits';
import { adaptToDevice } from './device/adaptToDevice';
import { fetchFirstScreen } from './fetchFirstScreen';

const LONGEST_SPLASH_MS = 5000;

fetchFirstScreen();
openPage();
// The order matters: what the first render relies on exists before it.
setTimeout(hideSplash, LONGEST_SPLASH_MS);
installDiagnostics();
installErrorCapture();
onBoundaryError(reportBoundaryError);
recordFirstTouch();
void registrarAperturaDiaria();
atenderRetorno();
provideUrlParse();
measureWithZoom();
adaptToDevice();
listenToPhoneBack();
closeOnPhoneBack(goBackInTopmost);
recoverFromFailedPreloads();
suppressSidewaysWheel();
keepDoubleClicksToOneButton();
suppressInstallPromptOnMac();
// Screen readers pronounce the page by it.
document.documentElement.lang = idiomaActual();

const root = document.getElementById('root');
if (root) createRoot(root).render(<AppRoot />);
