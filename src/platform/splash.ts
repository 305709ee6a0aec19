import { IS_NATIVE } from './detect';
import { nativePlugin } from './nativeShell';

const FADE_OUT_MS = 250;

interface SplashScreenPlugin {
  hide(options: { fadeOutDuration: number }): Promise<void>;
}

let splashHidden: Promise<void> | null = null;

/** Takes the phone app's start picture away; everybody who asks waits for the same moment. */
export function hideSplash(): Promise<void> {
  splashHidden ??= IS_NATIVE ? fadeOut() : Promise.resolve();
  return splashHidden;
}

async function fadeOut(): Promise<void> {
  try {
    await nativePlugin<SplashScreenPlugin>('SplashScreen')?.hide({ fadeOutDuration: FADE_OUT_MS });
  } catch {
    // The shell takes it away by itself in time.
  }
  await new Promise((resolve) => setTimeout(resolve, FADE_OUT_MS));
}
