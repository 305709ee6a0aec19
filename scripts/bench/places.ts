import type { Page } from 'playwright-core';
import type { Seccion } from '../../src/workspace/types';
import type { ServerApart } from './setting';

interface Place {
  query: string;
  /** One that no other place has. */
  heading?: string;
  /** What stands there once it has been read. */
  text: string;
}

const SECTIONS: Record<Seccion, Omit<Place, 'query'>> = {
  workstreams: { heading: 'Home', text: 'Projects' },
  dailynotes: { heading: 'Daily notes', text: 'Close day' },
  transcriber: { heading: 'Recaps', text: 'Reunión 1' },
  docs: { heading: 'Select a document', text: 'Documento 1' },
  tasks: { heading: 'Tasks', text: 'Overdue' },
  calendar: { heading: 'Calendar', text: 'Evento' },
  canvas: { heading: 'Select a canvas', text: 'Pizarra 1' },
  files: { heading: 'Files', text: 'Documento 1' },
  clips: { heading: 'Clips', text: 'Página 1' },
  status: { heading: 'Atlas', text: 'Organization' },
};

export const sections = Object.keys(SECTIONS);

/** The sections, and one thing of each kind that opens in them. */
export const PLACES: Record<string, Place> = {
  ...Object.fromEntries(
    Object.entries(SECTIONS).map(([name, place]) => [name, { query: `tab=${name}`, ...place }]),
  ),
  'the graph': { query: 'tab=status&sub=grafo', text: 'Click a node' },
  'one document': { query: 'doc=60', heading: 'Documento 60', text: 'Docs' },
  'one recap': { query: 'recap=60', heading: 'Reunión 60', text: 'Recaps' },
};

/** Opens a place of a filled workspace, and fails where the page shows anything else. */
export async function openPlace(
  page: Page,
  { url, workspaceId }: Pick<ServerApart, 'url' | 'workspaceId'>,
  name: string,
): Promise<void> {
  const place = PLACES[name];
  if (!place) throw new Error(`There is no place called "${name}".`);
  const { query, heading, text } = place;
  await page.goto(`${url}/workspace?ws=${workspaceId}&${query}`);
  const shown = page.locator('#qv-main-content');
  try {
    if (heading) await shown.getByRole('heading', { name: heading, exact: true }).waitFor();
    await shown.getByText(text).filter({ visible: true }).first().waitFor();
  } catch {
    const titles = await shown.getByRole('heading').allInnerTexts();
    throw new Error(
      `${name} should show "${heading}" and "${text}", and shows "${titles}" at ${page.url()}.`,
    );
  }
}
