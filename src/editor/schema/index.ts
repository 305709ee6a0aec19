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

export type RichBlocks = typeof columnsSchema.blockSchema;
export type RichInlines = typeof columnsSchema.inlineContentSchema;
export type RichStyles = typeof columnsSchema.styleSchema;

/** The framework's editor with everything that a text of ours can hold. */
export type RichEditor = BlockNoteEditor<RichBlocks, RichInlines, RichStyles>;
export type RichBlock = Block<RichBlocks, RichInlines, RichStyles>;
export type PartialRichBlock = PartialBlock<RichBlocks, RichInlines, RichStyles>;
/** A piece of a line. */
export type RichInline = InlineContent<RichInlines, RichStyles>;
