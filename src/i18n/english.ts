/** Every room keeps the English of its own texts in its messages.en.ts. */
const fragments = import.meta.glob<Record<string, string>>('../**/messages.en.ts', {
  eager: true,
  import: 'default',
});

/** All of it in development; what scripts/englishTexts.ts makes of it in a build. */
export const english = new Map(
  Object.values(fragments).flatMap((fragment) => Object.entries(fragment)),
);
