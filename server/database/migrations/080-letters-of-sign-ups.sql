-- The password of a sign-up travels with its letter: only whoever answers that letter makes it count.
alter table mail_tokens add column password_hash text;
update mail_tokens set password_hash = users.password_hash
from users where users.id = user_id and purpose = 'confirm' and confirmed_at is null;
