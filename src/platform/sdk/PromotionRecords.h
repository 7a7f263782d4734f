/*
 * Holds the enums and plain records that promotion requests send and promotion replies are read
 * into. Badge, banner and invitation records are built from a reply's JSON object, and their
 * constructors also serve as default constructors. The invitation types can write themselves back
 * as JSON, and their log text is made from that; badge and banner print their field lists instead.
 */
#pragma once

#include <string>
#include <vector>

#include "platform/bridge/Records.h"

// What the promotion service is asked with and answers.
namespace vrel {

NAMED_ENUM(PromotionType, BANNERLEGACY = -1, BANNER = 0, NEWS = 1, NOTICE = 2);
NAMED_ENUM(PromotionCustomType, VIEW, BOARD, SPOT, DIRECT);
NAMED_ENUM(PromotionEventType, OPEN, CLOSE, START_PLAYBACK, FINISH_PLAYBACK, EXIT);
NAMED_ENUM(PromotionCampaignType, EVENT, NOTICE);
NAMED_ENUM(PromotionBannerType, GREAT, SMALL, ROLLING);
NAMED_ENUM(PromotionBadgeTarget, NEWS, NOTICE, CUSTOMVIEW, CUSTOMBOARD);
NAMED_ENUM(OfferwallState, ENABLED, DISABLED, UNKNOWN);
// strToEngagementEventType finds these by name and falls back to EVENT_TYPE, so a renamed
// enumerator no longer matches its old text.
NAMED_ENUM(EngagementEventType, EVENT_TYPE, PROMOTION_VIEW, OFFERWALL_VIEW, USERACQUISTION, COUPON, AUTH_LOGIN_VIEW,
           SOCIAL_CAFE_VIEW, SOCIAL_INQUIRY_VIEW, SOCIAL_INVITATION_VIEW, SOCIAL_MESSAGE, EVENT, IAP_UPDATED,
           IAP_PURCHASE, IAP_PROMOTE);
NAMED_ENUM(EngagementEventState, BEGIN, FINISH, START, END);

// Where a custom content is shown.
struct PromotionViewInfo {
    VREL_RECORD(PromotionViewInfo, "PromotionViewInfo { ");
    PromotionViewInfo(std::string url, std::string postString)
        : url(std::move(url)), postString(std::move(postString)) {}

    std::string url, postString;
    HAS_FIELDS;
};

// A mark for new content.
struct PromotionBadgeInfo {
    explicit PromotionBadgeInfo(const JSONObject& json = {});
    std::string toString() const { return LogLine("PromotionBadgeInfo { ", ListFields(JsonFields())); }

    // The same value that the constructor falls back to for an unknown target name.
    PromotionBadgeTarget target = PromotionBadgeTarget::CUSTOMBOARD;
    std::string contentsKey, badgeType;
    HAS_FIELDS;
};

struct PromotionBannerInfo {
    explicit PromotionBannerInfo(const JSONObject& json = {});
    std::string toString() const { return LogLine("PromotionBannerInfo { ", ListFields(JsonFields())); }

    int pid = 0;
    std::string imageUrl, linkUrl, displayStartDate, displayEndDate;
    int64_t utcStartDate = 0, utcEndDate = 0;
    // interworkData is empty when the reply gave the text "null".
    std::string typeLink, typeBanner, interworkData;
    HAS_FIELDS;
};

struct AppInvitationCampaign {
    explicit AppInvitationCampaign(const JSONObject& json = {});
    JSONObject toJson() const;
    std::string toString() const { return LogLine("AppInvitationCampaign { ", toJson().Print()); }

    std::string title, description, imageUrl;
    // Kept as the JSON that came, and put back under the same key by toJson.
    JSONObject item;
    int count = 0, limit = 0;
};

// A campaign with goals. Its toJson and toString hide the base versions rather than override them,
// so calling them through an AppInvitationCampaign reference leaves the goals out.
struct AppInvitationCampaignStage : AppInvitationCampaign {
    explicit AppInvitationCampaignStage(const JSONObject& json = {});
    JSONObject toJson() const;
    std::string toString() const { return LogLine("AppInvitationCampaignStage { ", toJson().Print()); }

    int goalCount = 0, goalTotal = 0;
};

struct AppInvitationData {
    explicit AppInvitationData(const JSONObject& json = {});
    JSONObject toJson() const;
    std::string toString() const { return LogLine("AppInvitationData { ", toJson().Print()); }

    std::vector<uint8_t> qrcode;  // empty when its text is not hexadecimal
    std::string inviteCommonLink, inviteVrelmsgLink, inviteFacebookLink;
    std::vector<AppInvitationCampaign> eachCampaignList;
    // Stages need a list of their own, since one stored as a plain campaign would be cut down to
    // the base and lose its goals.
    std::vector<AppInvitationCampaignStage> stageCampaignList;
    std::string inviteMessage;
};

}  // namespace vrel
