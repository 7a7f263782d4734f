#include "practice/outside/Outcomes.h"

#include "engine/base/Error.h"

namespace Practice {
namespace {

using enum vrel::ResultErrorCode;
using enum vrel::ResultCode;

const Outcome OK{"ok", "Succeed"};
const Outcome CLOSE{"ok", "Close"};
const Outcome SILENT{"silent", "Never answer"};
const Outcome OFFLINE{"network", "No network", NETWORK, AuthV4NetworkError, "UI_ETC_205"};
const Outcome STORE_OFFLINE{"network", "No network", NETWORK, IAPV4NetworkError, "UI_ETC_205"};
const Outcome NO_MARKET{"no-market", "Store is away", RESPONSE_FAIL, IAPV4NeedMarketConnect,
                        "The store is not connected."};
const Outcome CANCEL{"cancel", "Cancel", CANCELED, AuthV4CancelDialog, "The sign-in was cancelled."};
const Outcome CHANGED{"changed", "Other player", PLAYER_CHANGE, AuthV4PlayerChange, "The player has changed."};
const Outcome CONFLICT{"conflict", "Already taken", CONFLICT_PLAYER, AuthV4ConflictPlayer,
                       "This sign-in belongs to another player."};
const Outcome SIGNED_OUT{"sign-out", "Sign out", UNKNOWN, AuthV4GoogleLogout, "You have signed out."};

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
        {"AuthV4.showSignIn", "Sign-in", SCREEN, {{"ok", "Sign in"}, CANCEL, OFFLINE}},
        {"AuthV4.getProfile", "Profiles", QUIET, {OK, OFFLINE}},
        {"AuthV4Helper.connect",
         "Link an account",
         SCREEN,
         {{"ok", "Link"}, {"nobody", "Link nobody"}, CANCEL, CONFLICT, CHANGED, OFFLINE}},
        {"AuthV4Helper.disconnect", "Unlink an account", QUIET, {OK, OFFLINE}},
        {"AuthV4Helper.showConflict",
         "Two players",
         SCREEN,
         {{"keep", "Keep this one"},
          {"switch", "Take the other", PLAYER_CHANGE, AuthV4PlayerChange, "The player has changed."}}},
        {"ProviderGoogle.getGooglePlayerId", "Player id", QUIET, {OK, OFFLINE}},
        {"AuthV4Helper.showAchievements", "Achievements", SCREEN, {CLOSE, SIGNED_OUT, CONFLICT}},
        {"AuthV4Helper.showLeaderboard", "Leaderboard", SCREEN, {CLOSE, SIGNED_OUT, CONFLICT}},
        {"AuthV4.showProfile", "Profile", SCREEN, {CLOSE}},
        {"AuthV4.showInquiry", "Support", SCREEN, {CLOSE}},
        {"AuthV4.showCafe", "Forum", SCREEN, {CLOSE}},
        {"AuthV4.showTerms", "Terms", SCREEN, {CLOSE}},

        {"IAPV4.marketConnect",
         "Store",
         QUIET,
         {OK, {"fail", "Fail", NETWORK, IAPV4FailMarketConnect, "The store is not connected."}, SILENT}},
        {"IAPV4.getProductInfo", "Products", QUIET, {OK, {"empty", "No list"}, STORE_OFFLINE, SILENT}},
        {"IAPV4.purchase",
         "Store",
         SCREEN,
         {{"pay", "Pay"},
          {"later", "Pay later", ITEM_PENDING, IAPV4PlayStorePending,
           "The payment is not complete yet. Once it is, choose the product again to receive it."},
          {"cancel", "Cancel", CANCELED, IAPV4CancelPayment, "__iap_user_cancel"},
          {"network", "Fail", NETWORK, IAPV4NetworkError, "UI_ETC_205"},
          NO_MARKET,
          {"unsupported", "Not supported", NOT_SUPPORTED, IAPV4NotSupportedMarket, "This device has no store."},
          SILENT}},
        {"IAPV4.restore", "Restore", QUIET, {OK, STORE_OFFLINE, NO_MARKET, SILENT}},
        {"IAPV4.transactionFinish", "Finish a purchase", QUIET, {OK, STORE_OFFLINE, SILENT}},

        {"Promotion.showPromotion", "News", SCREEN, {CLOSE}},
        {"Promotion.showCustomContents", "Page", SCREEN, {CLOSE}},
        {"Promotion.showOfferwall", "Offers", SCREEN, {CLOSE}},
        {"Promotion.showExit", "Leave the game?", SCREEN, {{"stay", "Stay"}, {"exit", "Leave"}}},
        {"Promotion.showUAShare", "Share", SCREEN, {{"ok", "Share"}}},
        {"Promotion.getBadgeInfo", "Badges", QUIET, {{"ok", "Nothing new"}, {"notice", "A new notice"}, OFFLINE}},
        {"Push.getRemotePush", "Notices", QUIET, {OK, OFFLINE, SILENT}},
        {"Push.setRemotePush", "Notices", QUIET, {OK, OFFLINE, SILENT}},

        {"OneStore.requestProductInfo", "Products", QUIET, {OK, {"error", "Store error"}}},
        {"OneStore.requestPayment",
         "Second store",
         SCREEN,
         {{"pay", "Pay"}, {"slow", "Pay, tell late"}, {"cancel", "Cancel"}, {"error", "Store error"}}},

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
        {"GameServices.achievements", "Achievements", SCREEN, {CLOSE}},
        {"GameServices.leaderboard", "Leaderboard", SCREEN, {CLOSE}},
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
