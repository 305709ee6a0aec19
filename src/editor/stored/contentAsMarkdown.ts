import { blocksAsMarkdown, type MarkdownWriting } from '../../records/blocksAsMarkdown';
import { hiddenEditor } from '../together/hiddenEditor';
import { storedToBlocks } from './toBlocks';

/** A stored text as Markdown, for people to take along. */
export const contentAsMarkdown = (content: string, writing?: MarkdownWriting): string =>
  content.trim() ? blocksAsMarkdown(storedToBlocks(content, hiddenEditor()), writing) : '';
