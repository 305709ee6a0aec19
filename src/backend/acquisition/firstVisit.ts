import { writeText } from '../../platform/storage';

const VISITED_KEY = 'yaEntroAlgunaVez';

export function markVisited(): void {
  writeText(VISITED_KEY, '1');
}

/** Nobody has ever signed in on this device. Storage that can't be read proves nothing: false. */
export function isFirstVisit(): boolean {
  try {
    return !localStorage.getItem(VISITED_KEY) && !localStorage.getItem('authToken');
  } catch {
    return false;
  }
}
