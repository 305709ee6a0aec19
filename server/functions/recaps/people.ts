import { z } from 'zod';
import { knownAtlas } from '../../atlas/known';
import { sql } from '../../database/sql';
import { serverFunction, topLevel } from '../../frame';
import { inWorkspace, itemId, text } from '../../input';
import { ownPartOf } from '../../recaps/ownPart';
import { inferSpeakers } from '../../recaps/speakerNames';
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

/** Everybody edits their own part, also where they may only read the recap. */
export const saveOwnPart = serverFunction({
  name: 'save-own-part',
  input: z.object({ meeting_id: itemId, content: text }),
  right: ({ meeting_id }) => canOpen('read', 'meetings', meeting_id),
  async run({ db, user, input: { meeting_id: id, content } }) {
    await db.run(sql`
      insert into own_parts (meeting_id, user_id, content) values (${id}, ${user.id}, ${content})
      on conflict (meeting_id, user_id) do update set content = excluded.content, updated_at = now()`);
  },
});
