-- What ties a task to an outside tool says already which one that is (`outside`).
alter table tasks drop column external_source;
