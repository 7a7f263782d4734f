#include "practice/outside/Outcomes.h"

#include "engine/base/Error.h"

namespace Practice {
namespace {

using enum vrel::ResultErrorCode;
using enum vrel::ResultCode;

const Outcome OK{"ok", "Succeed"};
const Outcome CLOSE{"ok", "UI_CLOSE"};
const Outcome SILENT{"silent", "UI_OUTSIDE_SILENT"};
const Outcome OFFLINE{"network", "UI_OUTSIDE_OFFLINE", NETWORK, AuthV4NetworkError, "UI_ETC_205"};
const Outcome STORE_OFFLINE{"network", "UI_OUTSIDE_OFFLINE", NETWORK, IAPV4NetworkError, "UI_ETC_205"};
const Outcome NO_MARKET{"no-market", "UI_OUTSIDE_STORE_AWAY", RESPONSE_FAIL, IAPV4NeedMarketConnect,
                        "The store is not connected."};
const Outcome CANCEL{"cancel", "UI_OUTSIDE_CANCEL", CANCELED, AuthV4CancelDialog, "The sign-in was cancelled."};
const Outcome CHANGED{"changed", "UI_OUTSIDE_OTHER_PLAYER", PLAYER_CHANGE, AuthV4PlayerChange,
                      "The player has changed."};
const Outcome CONFLICT{"conflict", "UI_OUTSIDE_TAKEN", CONFLICT_PLAYER, AuthV4ConflictPlayer,
                       "This sign-in belongs to another player."};
const Outcome SIGNED_OUT{"sign-out", "UI_OUTSIDE_SIGN_OUT", UNKNOWN, AuthV4GoogleLogout, "You have signed out."};

std::vector<Topic> ListTopics() {
    constexpr Topic::Kind QUIET = Topic::QUIET, SCREEN = Topic::SCREEN;
    return {
        {"AuthV4.setup",
         "Set-up",
         QUIET,
         {OK, OFFLINE, {"fail", "Fail", NEED_INITIALIZE, AuthV4NotInitialized, "The services did not start."}, SILENT}},
        {"AuthV4.checkMaintenance",
         "Maintenance",
         QUIET,
         {{"ok", "Open"},
          {"maintenance", "Closed", INVALID_PARAM, AuthV4MaintenanceActionExit_DoExit,
           "We are trimming the wicks. Please come back later."},
          {"in-use", "In use", INVALID_PARAM, AuthV4MaintenanceActionExit_DoExit, "UI_ACCOUNT_IN_USE"},
          OFFLINE,
          SILENT}},
        {"AuthV4Helper.signIn",
         "Sign-in",
         QUIET,
         {OK,
          OFFLINE,
          {"manual", "Ask the player", INVALID_SESSION, AuthV4HelperImplifiedLoginFail, "Please sign in."},
          CANCEL,
          CHANGED,
          CONFLICT,
          SILENT}},
        {"AuthV4.showSignIn", "UI_OUTSIDE_SIGN_IN", SCREEN, {{"ok", "UI_OUTSIDE_SIGN_IN"}, CANCEL, OFFLINE}},
        {"AuthV4.getProfile", "Profiles", QUIET, {OK, OFFLINE}},
        {"AuthV4Helper.connect",
         "UI_AUTH_TITLE",
         SCREEN,
         {{"ok", "UI_OUTSIDE_LINK"}, {"nobody", "UI_OUTSIDE_LINK_NOBODY"}, CANCEL, CONFLICT, CHANGED, OFFLINE}},
        {"AuthV4Helper.disconnect", "Unlink an account", QUIET, {OK, OFFLINE}},
        {"AuthV4Helper.showConflict",
         "UI_OUTSIDE_CONFLICT",
         SCREEN,
         {{"keep", "UI_KEEP_ACCOUNT"},
          {"switch", "UI_OUTSIDE_SWITCH", PLAYER_CHANGE, AuthV4PlayerChange, "The player has changed."}}},
        {"ProviderGoogle.getGooglePlayerId", "Player id", QUIET, {OK, OFFLINE}},
        {"AuthV4Helper.showAchievements", "UI_HONOURS", SCREEN, {CLOSE, SIGNED_OUT, CONFLICT}},
        {"AuthV4Helper.showLeaderboard", "UI_RANK_COM_5", SCREEN, {CLOSE, SIGNED_OUT, CONFLICT}},
        {"AuthV4.showProfile", "UI_TAB_ACCOUNT_PROFILE", SCREEN, {CLOSE}},
        {"AuthV4.showInquiry", "UI_OPT_COMPANY_EMAIL_TEXT", SCREEN, {CLOSE}},
        {"AuthV4.showCafe", "UI_OPT_COMPANY_FACEBOOK_TEXT", SCREEN, {CLOSE}},
        {"AuthV4.showTerms", "UI_OPT_COMPANY_DESCRIPTION_TEXT", SCREEN, {CLOSE}},

        {"IAPV4.marketConnect",
         "Store",
         QUIET,
         {OK, {"fail", "Fail", NETWORK, IAPV4FailMarketConnect, "The store is not connected."}, SILENT}},
        {"IAPV4.getProductInfo", "Products", QUIET, {OK, {"empty", "No list"}, STORE_OFFLINE, SILENT}},
        {"IAPV4.purchase",
         "UI_OUTSIDE_STORE",
         SCREEN,
         {{"pay", "UI_OUTSIDE_PAY"},
          {"later", "UI_OUTSIDE_PAY_LATER", ITEM_PENDING, IAPV4PlayStorePending, "UI_OUTSIDE_UNPAID"},
          {"cancel", "UI_OUTSIDE_CANCEL", CANCELED, IAPV4CancelPayment, "__iap_user_cancel"},
          STORE_OFFLINE,
          NO_MARKET,
          {"unsupported", "UI_OUTSIDE_UNSUPPORTED", NOT_SUPPORTED, IAPV4NotSupportedMarket, "UI_OUTSIDE_NO_STORE"},
          SILENT}},
        {"IAPV4.restore", "Restore", QUIET, {OK, STORE_OFFLINE, NO_MARKET, SILENT}},
        {"IAPV4.transactionFinish", "Finish a purchase", QUIET, {OK, STORE_OFFLINE, SILENT}},

        {"Promotion.showPromotion", "UI_NEWS", SCREEN, {CLOSE}},
        {"Promotion.showCustomContents", "UI_ETC_140", SCREEN, {CLOSE}},
        {"Promotion.showOfferwall", "UI_OUTSIDE_OFFERS", SCREEN, {CLOSE}},
        {"Promotion.showExit", "UI_QUIT_TITLE", SCREEN, {{"stay", "UI_QUIT_STAY"}, {"exit", "UI_QUIT"}}},
        {"Promotion.showUAShare", "UI_SHARE", SCREEN, {{"ok", "UI_SHARE"}}},
        {"Promotion.getBadgeInfo", "Badges", QUIET, {{"ok", "Nothing new"}, {"notice", "A new notice"}, OFFLINE}},
        {"Push.getRemotePush", "Notices", QUIET, {OK, OFFLINE, SILENT}},
        {"Push.setRemotePush", "Notices", QUIET, {OK, OFFLINE, SILENT}},

        {"OneStore.requestProductInfo", "Products", QUIET, {OK, {"error", "Store error"}}},
        {"OneStore.requestPayment",
         "UI_OUTSIDE_STORE",
         SCREEN,
         {{"pay", "UI_OUTSIDE_PAY"},
          {"slow", "UI_OUTSIDE_PAY_SLOWLY"},
          {"cancel", "UI_OUTSIDE_CANCEL"},
          {"error", "UI_OUTSIDE_STORE_AWAY"}}},

        {"Ads.load", "Load a video", QUIET, {OK, {"fail", "Fail"}}},
        {"Ads.show",
         "Video",
         QUIET,
         {{"watch", "Watch"},
          {"late-reward", "Reward late"},
          {"early", "Close early"},
          {"fail", "Fail to show"},
          {"long", "30 seconds"},
          SILENT}},

        {"GameServices.signIn", "Game services", QUIET, {{"ok", "Sign in"}, {"fail", "Fail"}}},
        {"GameServices.achievements", "UI_HONOURS", SCREEN, {CLOSE}},
        {"GameServices.leaderboard", "UI_RANK_COM_5", SCREEN, {CLOSE}},
    };
}

}  // namespace

const std::vector<Topic>& Topic::All() {
    static const std::vector<Topic> TOPICS = ListTopics();
    return TOPICS;
}

Topic Topic::Named(const std::string& name) {
    const auto found = std::ranges::find(All(), name, &Topic::name);
    return found != All().end() ? *found : Topic{name, "Service", QUIET, {OK, OFFLINE, SILENT}};
}

Outcome Topic::OutcomeNamed(const std::string& wanted) const {
    const auto found = std::ranges::find(outcomes, wanted, &Outcome::name);
    if (found != outcomes.end()) return *found;
    if (wanted == "silent" || wanted == "unheard") return {wanted};
    throw GameError(name + " has no outcome " + wanted);
}

}  // namespace Practice
