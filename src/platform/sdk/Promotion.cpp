/*
 * Sends promotion requests to the native side in two ways. Those with a listener are answered
 * through executeEngine, which fetches the handler and lets READINGS turn the reply into the
 * listener's types; getOfferwallState, setEngagementReady and processURI read their answer
 * straight from the value that call returns. Enum texts in replies are looked up by name, with a
 * fixed fallback for an unknown one.
 */
#include "platform/sdk/Promotion.h"

#include "engine/base/Text.h"
#include "platform/bridge/Calls.h"

namespace vrel::Promotion {
namespace {

constexpr Calls call{"Promotion"};

const Reading READINGS[]{
    {{"showPromotion", "showCustomContents", "showOfferwall", "showMoreGames", "showExit"},
     [](const Reply& r) {
         // Upper-casing lets a reply of "close" match CLOSE; text that matches no name is reported
         // as OPEN.
         r.Tell<onPromotionView>(ByName(Text::Upper(r["promotionEventType"].Text()), PromotionEventType::OPEN));
     }},
    {{"getViewInfo"}, [](const Reply& r) { r.Tell<onPromotionViewInfo>(r["viewInfoList"].List<PromotionViewInfo>()); }},
    {{"getBadgeInfo"},
     [](const Reply& r) { r.Tell<onPromotionBadgeInfo>(r["badgeInfoList"].List<PromotionBadgeInfo>()); }},
    {{"getBannerInfo"},
     [](const Reply& r) { r.Tell<onPromotionBannerInfo>(r["bannerInfoList"].List<PromotionBannerInfo>()); }},
    {{"getAppInvitationData"},
     [](const Reply& r) { r.Tell<onAppInvitationData>(AppInvitationData(r["appInvitationData"])); }},
    {{"setEngagementHandler"},
     [](const Reply& r) {
         // Type and state are matched as they come, without upper-casing, and param stays raw JSON
         // for the listener to read.
         r.Tell<onEngagement>(strToEngagementEventType(r["engagementEventType"].Text()),
                              strToEngagementEventState(r["engagementEventState"].Text()), r["param"]);
     }},
    {{"showUAShare"}, [](const Reply& r) { r.Tell<onPromotionShare>(); }},
};

}  // namespace

void showPromotion(PromotionType promotionType, bool isForced, onPromotionView listener) {
    call("showPromotion", listener, {{"promotionType", promotionType}, {"isForced", isForced}});
}

void showCustomContents(PromotionCustomType customType, const std::string& contentsKey, onPromotionView listener) {
    call("showCustomContents", listener, {{"customType", customType}, {"contentsKey", contentsKey}});
}

void showOfferwall(onPromotionView listener) {
    call("showOfferwall", listener);
}

void showExit(onPromotionView listener) {
    call("showExit", listener);
}

void showNativeReview() {
    call("showNativeReview");
}

void showUAShare(const std::string& inviteMessage, const std::string& inviteLink, onPromotionShare listener) {
    call("showUAShare", listener, {{"inviteMessage", inviteMessage}, {"inviteLink", inviteLink}});
}

void getViewInfo(PromotionCustomType customType, const std::string& contentsKey, onPromotionViewInfo listener) {
    call("getViewInfo", listener, {{"customType", customType}, {"contentsKey", contentsKey}});
}

void getBadgeInfo(onPromotionBadgeInfo listener) {
    call("getBadgeInfo", listener);
}

void getBannerInfo(PromotionCampaignType campaignType, PromotionBannerType bannerType, onPromotionBannerInfo listener) {
    // Both enums travel as lower-case names, so EVENT and GREAT are sent as "event" and "great";
    // renaming an enumerator changes the request.
    call("getBannerInfo", listener,
         {{"campaignType", Text::Lower(EnumName(campaignType))}, {"bannerType", Text::Lower(EnumName(bannerType))}});
}

void getAppInvitationData(onAppInvitationData listener) {
    call("getAppInvitationData", listener);
}

OfferwallState getOfferwallState() {
    // The state is read from the returned value at once, with no listener; a name that is not
    // known gives UNKNOWN.
    return ByName(Text::Upper(call("getOfferwallState")["offerwallState"].Text()), OfferwallState::UNKNOWN);
}

void setAdditionalInfo(const std::string& additionalInfo) {
    call("setAdditionalInfo", {{"setAdditionalInfo", additionalInfo}});
}

ResultAPI setEngagementReady(bool isReady) {
    return ResultAPI(call("setEngagementReady", {{"isReady", isReady}})["resultAPI"]);
}

void setEngagementListener(onEngagement listener) {
    // The request is named setEngagementHandler, unlike this function, and the READINGS row uses
    // that name; the two must stay equal.
    call("setEngagementHandler", listener);
}

bool processURI(const std::string& uri) {
    return call("processURI", {{"URI", uri}})["processURI"].Flag();
}

EngagementEventType strToEngagementEventType(std::string_view strValue) {
    return ByName(strValue, EngagementEventType::EVENT_TYPE);
}

EngagementEventState strToEngagementEventState(std::string_view strValue) {
    return ByName(strValue, EngagementEventState::BEGIN);
}

void executeEngine(const JSONObject& reply) {
    // The handler comes from popPromotionHandler and goes to Deliver, not DeliverOnce, since a
    // view can report several events and the engagement listener goes on hearing later ones.
    Deliver({reply, VRELVantorPlugin::popPromotionHandler(reply)}, READINGS);
}

}  // namespace vrel::Promotion
