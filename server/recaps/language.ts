/** The language that a text is written in. */
export function languageOf(text: string, told?: string | null): 'es' | 'en' {
  if (told?.startsWith('es')) return 'es';
  if (told?.startsWith('en')) return 'en';
  const count = (pattern: RegExp) => text.match(pattern)?.length ?? 0;
  const english = count(/\b(?:the|and|is|are|we|to|of|that|you)\b/gi);
  return english > count(/\b(?:que|de|la|el|los|y|es|en|un|una|no)\b/gi) ? 'en' : 'es';
}
