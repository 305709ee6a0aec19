/**
 * Counts a missing or empty colour as transparent as well.
 */
export const isTransparent = (colour: string | null): boolean =>
  !colour || colour === 'transparent';
