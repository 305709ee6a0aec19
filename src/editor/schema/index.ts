import {
  type Block,
  type BlockNoteEditor,
  BlockNoteSchema,
  defaultBlockSpecs,
  defaultInlineContentSpecs,
  type InlineContent,
  type PartialBlock,
} from '@blocknote/core';
import { columnSpecs } from '../columns/columnSpecs';
import { ownBlockSpecs } from './blockSpecs';
import { inlineSpecs } from './inlineSpecs';

/** What every rich text can hold, wherever it is read or written. */
export const richContentSchema = BlockNoteSchema.create({
  blockSpecs: { ...defaultBlockSpecs, ...ownBlockSpecs },
  inlineContentSpecs: { ...defaultInlineContentSpecs, ...inlineSpecs },
});

/** The same with blocks side by side. */
export const columnsSchema = BlockNoteSchema.create({
  blockSpecs: { ...defaultBlockSpecs, ...ownBlockSpecs, ...columnSpecs },
  inlineContentSpecs: { ...defaultInlineContentSpecs, ...inlineSpecs },
});

type Blocks = typeof columnsSchema.blockSchema;
type Inlines = typeof columnsSchema.inlineContentSchema;
type Styles = typeof columnsSchema.styleSchema;

/** The framework's editor with everything that a text of ours can hold. */
export type RichEditor = BlockNoteEditor<Blocks, Inlines, Styles>;
export type RichBlock = Block<Blocks, Inlines, Styles>;
export type PartialRichBlock = PartialBlock<Blocks, Inlines, Styles>;
/** A piece of a line. */
export type RichInline = InlineContent<Inlines, Styles>;
