/*
 * Turns the promotion service's JSON into records, and the invitation records back into JSON.
 * Reading cleans as it goes: addresses lose their backslashes, an unknown badge target gets a
 * default, and a QR code that cannot be decoded is left empty without losing the rest. The
 * invitation types write the same keys that they read, so their constructors can take in what
 * toJson gives.
 */
#include "platform/sdk/PromotionRecords.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "platform/sdk/PlatformHelper.h"

namespace vrel {

FIELDS_OF(PromotionViewInfo, url, postString);
FIELDS_OF(PromotionBadgeInfo, target, contentsKey, badgeType);
// ReadFields fills the banner from this list and toString prints it, so a member left out here is
// neither read nor shown.
FIELDS_OF(PromotionBannerInfo, pid, imageUrl, linkUrl, displayStartDate, displayEndDate, utcStartDate, utcEndDate,
          typeLink, typeBanner, interworkData);

namespace {

// The native side escapes the slashes of its addresses twice.
std::string Address(const JSONObject& text) {
    // The literal is a single backslash, so a\/b becomes a/b.
    return Text::Replace(text.Text(), "\\", "");
}

// Works on the campaigns' exact type because toJson is not virtual; through a base reference a
// stage would be written without its goals.
template <class Campaign>
JSONObject JsonOf(const std::vector<Campaign>& campaigns) {
    JSONObject array = JSONObject::Array();
    for (const Campaign& campaign : campaigns) array.Add(campaign.toJson());
    return array;
}

}  // namespace

PromotionBadgeInfo::PromotionBadgeInfo(const JSONObject& json)
    : target(ByName(json["target"].Text(), PromotionBadgeTarget::CUSTOMBOARD)),
      contentsKey(json["contentsKey"].Text()),
      badgeType(json["badgeType"].Text()) {}

PromotionBannerInfo::PromotionBannerInfo(const JSONObject& json) {
    ReadFields(json, JsonFields());
    // Must follow ReadFields, which would otherwise put the escaped text back.
    imageUrl = Address(json["imageUrl"]);
    linkUrl = Address(json["linkUrl"]);
    // The text "null" in any letter case counts as no data, so users of the record need only test
    // for empty.
    if (Text::EqualsIgnoringCase(interworkData, "null")) interworkData.clear();
}

AppInvitationCampaign::AppInvitationCampaign(const JSONObject& json)
    : title(json["title"].Text()),
      description(json["description"].Text()),
      imageUrl(Address(json["imageUrl"])),
      item(json["item"]),
      count(json["count"].Int()),
      limit(json["limit"].Int()) {}

JSONObject AppInvitationCampaign::toJson() const {
    return JSONObject::Object({{"title", title},
                               {"description", description},
                               {"imageUrl", imageUrl},
                               {"item", item},
                               {"count", count},
                               {"limit", limit}});
}

AppInvitationCampaignStage::AppInvitationCampaignStage(const JSONObject& json)
    : AppInvitationCampaign(json), goalCount(json["goalCount"].Int()), goalTotal(json["goalTotal"].Int()) {}

JSONObject AppInvitationCampaignStage::toJson() const {
    // The base writes its six keys and this adds two, giving eight in one object.
    return AppInvitationCampaign::toJson().Set({{"goalCount", goalCount}, {"goalTotal", goalTotal}});
}

AppInvitationData::AppInvitationData(const JSONObject& json)
    : inviteCommonLink(Address(json["inviteCommonLink"])),
      inviteVrelmsgLink(Address(json["inviteVrelmsgLink"])),
      inviteFacebookLink(Address(json["inviteFacebookLink"])),
      eachCampaignList(json["eachCampaignList"].List<AppInvitationCampaign>()),
      stageCampaignList(json["stageCampaignList"].List<AppInvitationCampaignStage>()),
      inviteMessage(json["inviteMessage"].Text()) {
    try {
        // A throw comes before the assignment, so qrcode stays empty: "abc" has an odd length and
        // causes only a warning.
        qrcode = PlatformHelper::StringToByteArray(json["qrcode"].Text());
    } catch (const GameError& error) {
        Log::Warning(std::string("AppInvitationData.qrcode: ") + error.what());
    }
}

JSONObject AppInvitationData::toJson() const {
    std::string hex;
    // Two digits for every byte keep the pairs aligned for StringToByteArray: 10 becomes "0a",
    // while a bare "a" would shift all that follows.
    for (const int byte : qrcode) hex += Text::Lower(Text::Of(byte, "X2"));
    return JSONObject::Object({{"inviteCommonLink", inviteCommonLink},
                               {"inviteVrelmsgLink", inviteVrelmsgLink},
                               {"inviteFacebookLink", inviteFacebookLink},
                               {"qrcode", hex},
                               {"inviteMessage", inviteMessage},
                               {"eachCampaignList", JsonOf(eachCampaignList)},
                               {"stageCampaignList", JsonOf(stageCampaignList)}});
}

}  // namespace vrel
