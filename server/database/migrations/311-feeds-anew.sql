-- Calendar files are read anew: of some events the hour, the name or the words were taken wrongly.
update calendar_collections set read_mark = null
from calendar_accounts where calendar_accounts.id = account_id and provider in ('ical', 'apple');
