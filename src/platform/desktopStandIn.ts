import type {
  CallNoticeState,
  DesktopBridge,
  DesktopHostEvents,
  DesktopPomodoroState,
  DesktopUpdateDetail,
  DesktopUpdateState,
} from './desktopBridge';
import {
  hiddenBubble,
  type StandInBubble,
  standInAudio,
  standInBubble,
  standInScreenshots,
} from './desktopStandInCapture';
import { sessionText } from './storage';

/**
 * A stand-in of the desktop application, so that what needs it can be used and tested in a browser.
 * It is on in a tab whose session storage holds "1" under this key when the page loads. Only that
 * tab is then "the desktop": the tabs it opens are the system browser.
 */
const STAND_IN_KEY = 'quorvanelle_desktop_standin';

/** `window.quorvanelleStandIn`: look at what the page told the host, and play the host's part. */
export interface DesktopStandIn {
  state: {
    signedIn: boolean;
    recording: boolean;
    bubble: StandInBubble;
    asksBeforeCuttingRecording: boolean;
    pomodoroConfig: { focusMin: number; breakMin: number } | null;
    pomodoro: DesktopPomodoroState | null;
    titleBar: { color: string; symbolColor: string } | null;
    callNotice: CallNoticeState;
    update: DesktopUpdateState | null;
    openedAddresses: string[];
  };
  send<Name extends keyof DesktopHostEvents>(event: Name, detail: DesktopHostEvents[Name]): void;
  /** Downloads a newer version of the host, up to where it waits for the restart. */
  downloadUpdate(version: string): Promise<void>;
  /** Takes a picture of a screen, as the host does at its shortcut. */
  takeScreenshot(): void;
}

declare global {
  interface Window {
    quorvanelleStandIn?: DesktopStandIn;
  }
}

export function installDesktopStandIn(): void {
  if (sessionText(STAND_IN_KEY) !== '1' || window.quorvanelleDesktop) return;
  const standIn = createStandIn();
  window.quorvanelleStandIn = standIn;
  window.quorvanelleDesktop = bridgeOf(standIn.state);
}

function createStandIn(): DesktopStandIn {
  const state: DesktopStandIn['state'] = {
    signedIn: false,
    recording: false,
    bubble: hiddenBubble(),
    asksBeforeCuttingRecording: false,
    pomodoroConfig: null,
    pomodoro: null,
    titleBar: null,
    callNotice: { disponible: true, avisar: false },
    update: null,
    openedAddresses: [],
  };
  const send: DesktopStandIn['send'] = (event, detail) => {
    const updateEvent = updateEventOf(event);
    if (updateEvent) state.update = { event: updateEvent, payload: detail as DesktopUpdateDetail };
    window.dispatchEvent(new CustomEvent(event, { detail }));
  };
  return {
    state,
    send,
    async downloadUpdate(version) {
      for (let pct = 0; pct < 100; pct += 5) {
        send('qv-update-downloading', { version, pct });
        await new Promise((resolve) => setTimeout(resolve, 100));
      }
      send('qv-update-ready', { version });
    },
    takeScreenshot: () =>
      send('qv-captura', { png: drawScreen(new Date().toLocaleString(), 'image/png') }),
  };
}

/** A page can't see the screen, so this one is made up. */
function drawScreen(text: string, type: 'image/png' | 'image/jpeg'): string {
  const canvas = document.createElement('canvas');
  canvas.width = 1920;
  canvas.height = 1080;
  const context = canvas.getContext('2d');
  if (context) {
    context.fillStyle = '#16324f';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.fillStyle = '#ffffff';
    context.font = '96px sans-serif';
    context.fillText(text, 160, 540);
  }
  return canvas.toDataURL(type).replace(/^.*,/, '');
}

function bridgeOf(state: DesktopStandIn['state']): DesktopBridge {
  return {
    isDesktop: true,
    appVersion: '2.0.7',
    get preguntaAntesDeCortarGrabacion() {
      return state.asksBeforeCuttingRecording;
    },
    openOAuth(url) {
      state.openedAddresses.push(url);
      window.open(url, '_blank', 'noopener');
    },
    setAuthState(signedIn) {
      state.signedIn = signedIn;
    },
    setPomodoroConfig(config) {
      state.pomodoroConfig = config;
    },
    setPomodoroState(pomodoro) {
      state.pomodoro = pomodoro;
    },
    async getUpdateState() {
      return state.update;
    },
    async installUpdate() {
      if (state.update?.event !== 'update-ready') throw new Error('No downloaded update');
      window.location.reload();
    },
    async isFullScreen() {
      return document.fullscreenElement !== null;
    },
    setTitleBarOverlay(colours) {
      state.titleBar = colours;
    },
    async getAvisoLlamadas() {
      return state.callNotice;
    },
    async setAvisoLlamadas(avisar) {
      state.callNotice = { ...state.callNotice, avisar };
      return state.callNotice;
    },
    setRecordingState(recording) {
      state.recording = recording;
    },
    systemAudio: standInAudio(),
    bubble: standInBubble(state.bubble),
    screenshots: standInScreenshots((name) => drawScreen(name, 'image/jpeg')),
  };
}

function updateEventOf(event: keyof DesktopHostEvents): DesktopUpdateState['event'] | null {
  switch (event) {
    case 'qv-update-available':
      return 'update-available';
    case 'qv-update-downloading':
      return 'update-downloading';
    case 'qv-update-ready':
      return 'update-ready';
    default:
      return null;
  }
}
