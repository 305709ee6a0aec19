import type { Scene, SceneElement } from '../../src/records/mergeScenes';

type Written = SceneElement & { originalText?: unknown; text?: unknown };

/** What is written on a board, as people wrote it: without the line breaks that narrow shapes bring. */
export const textsOf = ({ elements }: Scene<Written>): string =>
  elements
    .filter(({ isDeleted }) => !isDeleted)
    .map(({ originalText, text }) => originalText ?? text)
    .filter((text) => typeof text === 'string')
    .join('\n')
    .replaceAll('\0', '');
