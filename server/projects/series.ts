import { isSeenBy } from '../calendar/rights';
import type { Database } from '../database/database';
import { sql } from '../database/sql';

/** One recap of a repeated event may be about anything. */
const FEWEST = 2;
const NEARLY_ALL = 0.8;

/** A repeated event, by its title, that belongs to one project. */
interface Series {
  title: string;
  project: number;
}

/**
 * The repeated events whose recaps are nearly all about one project and no other. The weekly round that touches every
 * project is nobody's.
 */
export const seriesOfProjects = (db: Database, workspaceId: string, userId: string) =>
  db.many<Series>(sql`
    with held as (
      select lower(event.title) as title, array(
        select project.id from meeting_entities join knowledge_entities project on project.id = entity_id
        where meeting_id = meetings.id and type = 'project' and project.deleted_at is null) as projects
      from meetings join calendar_events event
        on event.id::text = event_id and event.workspace_id = meetings.workspace_id
      where meetings.workspace_id = ${workspaceId} and meetings.deleted_at is null
        and meetings.date > now() - interval '180 days'
        and (recurrence is not null or series_id is not null) and ${isSeenBy(userId)}
    ), counted as (
      select title, projects, count(*) as own, sum(count(*)) over (partition by title) as held
      from held group by title, projects)
    select title, projects[1] as project from counted
    where cardinality(projects) = 1 and own >= ${FEWEST} and own >= ${NEARLY_ALL} * held
    order by title`);
