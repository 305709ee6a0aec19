/** Asks where to keep a screenshot that the desktop application hands over. */
export function GuardadorDeCaptura() {
  return null;
}
