/*
 * Describes announcements: NoticeListGet fetches a list of Notice records, while Maintenance is a
 * separate record that its reply does not hold.
 */
#pragma once

#include <string>
#include <vector>

#include "core/time/LocalTime.h"
#include "net/protocol/AckBase.h"
#include "net/records/RewardList.h"

// The operator's announcements. A server may know these; the client shows the publisher's instead.
namespace App::Net {

struct Notice : Core::Record {
    int64_t seq = 0;
    int type = 0;
    int reason = 0;
    LocalTime startTime;
    LocalTime endTime;
    int showType = 0;
    LocalTime use;
    int cycleTime = 0;
    std::string market;
    RewardList version;
    // Each language is a member of its own, so a further one needs a new member and an entry in
    // FIELDS_OF; Maintenance takes one as a new key in `langs`.
    std::string KRText;
    std::string englishText;
    std::string simplefiedText;
    std::string traditionalText;
    std::string japanText;
    HAS_FIELDS;
};

struct NoticeListGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_notice_list_get";
        Req() : ReqBase(Api, IGNORE_QUEUE) {}
    };
    struct Ack : AckBase {
        std::vector<Ref<Notice>> notice;
        HAS_FIELDS;
    };
};

struct Maintenance : Core::Record {
    int flag = 0;
    OrderedMap<std::string, std::string> langs;  // language code -> text
    std::vector<std::string> adid;
    HAS_FIELDS;
};

}  // namespace App::Net
