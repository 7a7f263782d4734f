/*
 * Lists the members of the guild chat messages, where mid links a chat line, the list request and
 * the notice.
 */
#include "net/operations/GuildChat.h"

namespace App::Net {

FIELDS_OF(GuildChatList::Item, date, type, mid, uuid, sealId, nick, msg, argv);
FIELDS_OF(GuildChatList::Req, mid, dir);
FIELDS_OF(GuildChatList::Ack, chats);
FIELDS_OF(GuildChatSend::Req, msg);
FIELDS_OF(GuildChatSend::Ack, mid);
FIELDS_OF(GuildChatNotify::Ack, gid, mid);
FIELDS_OF(GuildInboxSend::Req, title, body);

}  // namespace App::Net
