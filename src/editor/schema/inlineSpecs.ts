import { createInlineContentSpec } from '@blocknote/core';
import { InlineMathView } from '../math/InlineMathView';
import { FileChip, type LineView, RefChip } from './chips';
import { REFERENCES, type ReferenceKind } from './references';
import { SourceMark } from './sourceMark';

const text = { default: '' } as const;

/**
 * What a line can hold besides words and links. Each writes itself as HTML and reads itself back, so that
 * exports, pastes and rewritten texts keep it.
 */
export const inlineSpecs = {
  docref: reference('docref', 'doc', { docId: text, title: text }),
  recapref: reference('recapref', 'recap', { recapId: text, title: text }),
  canvasref: reference('canvasref', 'canvas', { canvasId: text, title: text }),

  fileref: createInlineContentSpec(
    {
      type: 'fileref',
      content: 'none',
      propSchema: { fileId: text, url: text, name: text, mime: text },
    } as const,
    {
      render: ({ props }) => new FileChip(props),
      toExternalHTML: ({ props: { fileId, url, name, mime } }) =>
        written(name, { ref: 'file', refId: fileId, refTitle: name, refUrl: url, refMime: mime }),
      parse: ({ tagName, textContent, dataset }) =>
        tagName === 'SPAN' && dataset.ref === 'file'
          ? {
              fileId: dataset.refId ?? '',
              url: dataset.refUrl ?? '',
              name: dataset.refTitle ?? textContent ?? '',
              mime: dataset.refMime ?? '',
            }
          : undefined,
    },
  ),

  inlinemath: createInlineContentSpec(
    { type: 'inlinemath', content: 'none', propSchema: { code: text } } as const,
    {
      render: ({ props }) => new InlineMathView(props.code),
      toExternalHTML: ({ props: { code } }) => written(`$${code}$`, { math: code }),
      parse: ({ tagName, dataset }) =>
        tagName === 'SPAN' && dataset.math !== undefined ? { code: dataset.math } : undefined,
    },
  ),

  sourceref: createInlineContentSpec(
    { type: 'sourceref', content: 'none', propSchema: { channel: text } } as const,
    {
      render: ({ props }) => new SourceMark(props.channel),
      toExternalHTML: ({ props: { channel } }) => written('', { source: channel }),
      parse: ({ tagName, dataset }) =>
        tagName === 'SPAN' && dataset.source !== undefined
          ? { channel: dataset.source }
          : undefined,
    },
  ),
};

function reference<const Type extends string, const Props extends Record<string, typeof text>>(
  type: Type,
  kind: ReferenceKind,
  propSchema: Props,
) {
  const { idProp } = REFERENCES[kind];
  return createInlineContentSpec({ type, content: 'none', propSchema } as const, {
    render: ({ props }): LineView => {
      const { [idProp]: id = '', title = '' } = props as Record<string, string>;
      return new RefChip(kind, id, title);
    },
    toExternalHTML: ({ props }) => {
      const { [idProp]: id = '', title = '' } = props as Record<string, string>;
      return written(title, { ref: kind, refId: id, refTitle: title });
    },
    parse: ({ tagName, textContent, dataset }) =>
      tagName === 'SPAN' && dataset.ref === kind
        ? ({
            [idProp]: dataset.refId ?? '',
            title: dataset.refTitle ?? textContent ?? '',
          } as object)
        : undefined,
  });
}

function written(words: string, data: Record<string, string>) {
  const dom = document.createElement('span');
  dom.textContent = words;
  Object.assign(dom.dataset, data);
  return { dom };
}
