import { z } from 'zod';
import type { OwnPart } from '../../../src/records/ownPart';
import { knownAtlas } from '../../atlas/known';
import { sql } from '../../database/sql';
import { serverFunction, topLevel } from '../../frame';
import { inWorkspace, itemId, text } from '../../input';
import { ownPartOf } from '../../recaps/ownPart';
import { inferSpeakers } from '../../recaps/speakerNames';
import { refuse } from '../../refusal';
import { can } from '../../rights';
import { canOpen } from '../../sharing/rights';

const ofTranscript = inWorkspace.extend({ transcript: text });

/** The names of "Speaker A", "Speaker B"… as far as the conversation tells them. */
export const inferSpeakerNames = serverFunction({
  name: 'infer-speaker-names',
  input: ofTranscript,
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  async run({ db, services, workspaceId, request, input }) {
    const atlas = await knownAtlas(db, workspaceId);
    const { settings } = services;
    return topLevel({
      speakers: await inferSpeakers(settings, input.transcript, atlas, request.signal),
    });
  },
});

/** Which speakers are one person is decided by their voices; words alone don't tell. */
export const mergeSpeakers = serverFunction({
  name: 'merge-speakers',
  input: ofTranscript,
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  run: () => topLevel({ groups: [] }),
});

export const getOwnPart = serverFunction({
  name: 'get-own-part',
  method: 'GET',
  input: z.object({ meeting_id: itemId }),
  right: ({ meeting_id }) => canOpen('read', 'meetings', meeting_id),
  run: ({ db, user, input }) => ownPartOf(db, user.id, input.meeting_id),
});

/**
 * Everybody edits their own part, also where they may only read the recap. They may have it open twice: what they
 * wrote there since isn't written over.
 */
export const saveOwnPart = serverFunction({
  name: 'save-own-part',
  input: z.object({
    meeting_id: itemId,
    content: text,
    /** The hash of the text that was changed, null where it was the server's. */
    base: z.string().nullish(),
  }),
  right: ({ meeting_id }) => canOpen('read', 'meetings', meeting_id),
  async run({ db, user, input: { meeting_id: id, content, base = null } }) {
    const saved = await db.maybe<OwnText>(sql`
      insert into own_parts (meeting_id, user_id, content) values (${id}, ${user.id}, ${content})
      on conflict (meeting_id, user_id) do update set content = excluded.content, updated_at = now()
      where md5(own_parts.content) = ${base} or own_parts.content = excluded.content
      returning ${ownText}`);
    if (saved) return saved;
    const now = await db.one<OwnText>(
      sql`select ${ownText} from own_parts where meeting_id = ${id} and user_id = ${user.id}`,
    );
    return refuse(409, 'Tu parte cambió en otra pestaña.', 'text_changed', now);
  },
});

type OwnText = Pick<OwnPart, 'contenido' | 'contenido_hash'>;

const ownText = sql`own_parts.content as contenido, md5(own_parts.content) as contenido_hash`;
