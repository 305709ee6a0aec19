import { isRecord } from '../records/isRecord';
/** The JSON block that the server writes into the page (`<script id="qv-settings">`). */
export function pageSettings(): Record<string, unknown> {
  try {
    const parsed: unknown = JSON.parse(document.getElementById('qv-settings')?.textContent ?? '');
    return isRecord(parsed) ? parsed : {};
  } catch {
    return {};
  }
}
