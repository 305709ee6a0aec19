import type { Callers } from '.';

export default {
  'clickup-sync': 'writers',
  'create-completed-tasks': 'writers',
  'create-task': 'writers',
  'delete-completed-task': 'writers',
  'find-similar-tasks': 'readers',
  'get-completed-tasks': 'readers',
  'get-entity-tasks': 'readers',
  'get-task-detail': 'readers',
  'get-tasks': 'readers',
  'get-working-log': 'readers',
  'jira-sync': 'writers',
  'manage-task-comments:borrar': ['owner', { comment_id: 1 }],
  'manage-task-comments:crear': 'writers',
  'manage-task-comments:listar': 'readers',
  'process-tasks': 'readers',
  'rollback-task': 'writers',
  'update-board-task': 'writers',
  'update-task': 'writers',
  'update-task-relations': 'writers',
} satisfies Callers;
