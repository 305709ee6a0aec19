/** Where somebody else wrote meanwhile, nobody's words are lost. */
export const keepBothNotes = (mine: string, base: string, theirs: string): string =>
  theirs === base || mine.includes(theirs) ? mine : `${theirs}\n${mine}`;
