import { uploadWorkspaceFile } from '../../backend/assets';
import { updateDocumentRequest } from '../../backend/calls/documents';
import { traducir } from '../../i18n';
import { newUuid } from '../../platform/uuid';
import { textOfFile } from '../../records/decodedText';
import type { Document, DocumentFile } from '../../records/document';
import { DOCUMENT_LINK } from '../../records/itemLinks';
import { aplanarBloques, type Bloque } from '../../records/richContent';
import { markdownToBlocksJSON } from './markdownToBlocks';
import { tellNotUploaded } from './tellNotUploaded';
import { fileBaseName, isMarkdownFile, markdownBaseName } from './uploads';

interface BroughtText {
  file_name: string;
  document: Document;
  content: string;
}

/** What is brought along at one time, as far as it is stored. */
export interface Brought {
  /** A text may show them, or lead there. */
  beside: DocumentFile[];
  texts: BroughtText[];
}

interface Making extends Brought {
  parent: number | null;
  getToken: () => string | null;
  addDocument: (wanted: {
    name: string;
    content: string;
    parent: number | null;
  }) => Promise<Document>;
  fileUploaded?: (file: DocumentFile) => void;
}

/** Files in the order in which they are stored, so that texts find what they show. */
export const textsLast = (files: readonly File[]): File[] =>
  files.toSorted((a, b) => Number(isMarkdownFile(a)) - Number(isMarkdownFile(b)));

/** A document out of a Markdown file. Pictures that stand in the text itself become files of the document. */
export async function documentFromMarkdown(file: File, making: Making): Promise<Document> {
  const { parent, beside, texts, getToken, addDocument, fileUploaded } = making;
  const name = markdownBaseName(file.name);
  const embedded = new EmbeddedPictures(await textOfFile(file));
  const json = await markdownToBlocksJSON(embedded.text);
  /** By what stands for each picture. */
  const stored = new Map<string, string>();
  const contentNow = () => {
    const blocks: Bloque[] = JSON.parse(json, (key, value) =>
      key === 'url' || key === 'href'
        ? (stored.get(value) ?? addressOfFile(value, beside) ?? value)
        : value,
    );
    return embedded.restored(JSON.stringify(embedded.withoutUnstored(blocks)));
  };

  const made = await addDocument({ name, content: contentNow(), parent });
  for (const picture of embedded.shownIn(JSON.parse(json))) {
    try {
      const image = await (await fetch(picture.data)).blob();
      const file = new File([image], picture.name, { type: image.type });
      const record = await uploadWorkspaceFile(made.workspace_id, file, getToken(), made.id);
      stored.set(picture.url, record.file_url);
      fileUploaded?.(record);
    } catch (error) {
      tellNotUploaded(picture, error);
    }
  }
  if (stored.size > 0) {
    await updateDocumentRequest(made.workspace_id, made.id, { content: contentNow() }, getToken());
  }
  texts.push({ file_name: file.name, document: made, content: contentNow() });
  return made;
}

/** Texts that were brought together lead to each other, as their files did. */
export async function linkTogether(
  texts: readonly BroughtText[],
  getToken: Making['getToken'],
): Promise<void> {
  const files = texts.map(({ file_name, document }) => ({
    file_name,
    file_url: DOCUMENT_LINK + document.id,
  }));
  for (const { document, content } of texts) {
    const linked = JSON.stringify(
      JSON.parse(content, (key, value) =>
        key === 'href' ? (addressOfFile(String(value).replace(/#.*/, ''), files) ?? value) : value,
      ),
    );
    if (linked === content) continue;
    await updateDocumentRequest(
      document.workspace_id,
      document.id,
      { content: linked },
      getToken(),
    ).catch((error) => console.warn('[docs] links between texts:', error));
  }
}

/** Some describe there what the picture shows. */
const LONGEST_NAME = 80;

const EMBEDDED = /data:image\/[\w.+-]+;base64,[\w+/=%]+/g;

/** A text without the pictures that stand in it: each has millions of letters, which no reader needs to look through. */
class EmbeddedPictures {
  readonly text: string;
  private readonly pictures: string[] = [];
  /** What stands for one, with its number behind it. */
  private readonly mark = `#${newUuid()}-`;

  constructor(markdown: string) {
    this.text = markdown.replace(
      EMBEDDED,
      (picture) => `${this.mark}${this.pictures.push(picture) - 1}`,
    );
  }

  /** Each once, with the name that it has there first. */
  shownIn(blocks: Bloque[]) {
    const names = new Map<string, string>();
    for (const { block } of aplanarBloques(blocks)) {
      const { url, name } = (block.props ?? {}) as { url?: string; name?: string };
      if (url && this.isUnstored(block) && !names.has(url)) names.set(url, name ?? '');
    }
    return Array.from(names, ([url, name], index) => {
      const data = this.restored(url);
      const title = name ? fileBaseName(name) : `${traducir('Imagen')} ${index + 1}`;
      const [, ending] = /^data:image\/([\w-]+)/.exec(data) ?? [];
      return { url, data, name: `${title.slice(0, LONGEST_NAME)}.${ending}` };
    });
  }

  withoutUnstored(blocks: readonly Bloque[]): Bloque[] {
    return blocks.flatMap(({ children = [], ...block }) =>
      this.isUnstored(block)
        ? this.withoutUnstored(children)
        : { ...block, children: this.withoutUnstored(children) },
    );
  }

  /** Where something else than a picture has one in it, such as code. */
  restored(text: string): string {
    const marks = new RegExp(`${this.mark}(\\d+)`, 'g');
    return text.replace(marks, (_, index) => this.pictures[index] ?? '');
  }

  private isUnstored({ type, props }: Bloque): boolean {
    return type === 'image' && String(props?.url).startsWith(this.mark);
  }
}

/** The stored address of the one file that an address of the person's own device ends in. */
function addressOfFile(
  address: unknown,
  files: readonly Pick<DocumentFile, 'file_name' | 'file_url'>[],
): string | null {
  const path = String(address);
  if (/^(?:https?:)?\/\//i.test(path)) return null;
  const called = nameIn(path);
  const [file, another] = files.filter(({ file_name }) => file_name.normalize() === called);
  return file && !another ? file.file_url : null;
}

function nameIn(path: string): string {
  const name = path.split(/[\\/]/).at(-1) ?? '';
  try {
    return decodeURIComponent(name).normalize();
  } catch {
    return name.normalize();
  }
}
