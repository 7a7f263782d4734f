/*
 * Declares the promotion requests and the handler types for their answers. Requests that take a
 * listener return nothing and answer through it; the others work without one, and three of them
 * return their answer directly. A view listener can run more than once, so whatever it refers to
 * must outlive the first event.
 */
#pragma once

#include "engine/base/Event.h"
#include "platform/bridge/ResultAPI.h"
#include "platform/sdk/PromotionRecords.h"

// The promotion service: news, notices, badges, invitations, and the channel for its own events.
namespace vrel::Promotion {

using onPromotionView = Handler<const ResultAPI&, PromotionEventType>;  // once for each event of the view
using onPromotionViewInfo = Handler<const ResultAPI&, const std::vector<PromotionViewInfo>&>;
using onPromotionBadgeInfo = Handler<const ResultAPI&, const std::vector<PromotionBadgeInfo>&>;
using onPromotionBannerInfo = Handler<const ResultAPI&, const std::vector<PromotionBannerInfo>&>;
using onAppInvitationData = Handler<const ResultAPI&, const AppInvitationData&>;
using onEngagement = Handler<const ResultAPI&, EngagementEventType, EngagementEventState, const JSONObject& /*param*/>;
using onPromotionShare = Handler<const ResultAPI&>;

void showPromotion(PromotionType promotionType, bool isForced, onPromotionView listener);
void showCustomContents(PromotionCustomType customType, const std::string& contentsKey, onPromotionView listener);
void showOfferwall(onPromotionView listener);
void showExit(onPromotionView listener);
// Takes no listener and returns nothing, so the caller is not told how it went.
void showNativeReview();
void showUAShare(const std::string& inviteMessage, const std::string& inviteLink, onPromotionShare listener);

void getViewInfo(PromotionCustomType customType, const std::string& contentsKey, onPromotionViewInfo listener);
void getBadgeInfo(onPromotionBadgeInfo listener);
void getBannerInfo(PromotionCampaignType campaignType, PromotionBannerType bannerType, onPromotionBannerInfo listener);
void getAppInvitationData(onAppInvitationData listener);
// Answers directly, with UNKNOWN for a state name it does not recognise.
OfferwallState getOfferwallState();

void setAdditionalInfo(const std::string& additionalInfo);
ResultAPI setEngagementReady(bool isReady);
void setEngagementListener(onEngagement listener);  // hears every later event
bool processURI(const std::string& uri);

// An unknown name gives EVENT_TYPE, and the state below falls back to BEGIN, so neither value
// proves that the reply named it.
EngagementEventType strToEngagementEventType(std::string_view strValue);
EngagementEventState strToEngagementEventState(std::string_view strValue);

void executeEngine(const JSONObject& reply);

}  // namespace vrel::Promotion
