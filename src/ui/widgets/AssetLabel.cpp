#include "ui/widgets/AssetLabel.h"

#include "engine/base/Service.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"

using App::Enum::ASSET;

DESCRIBE(AssetLabel) {
    FIELD(asset);
    OPTIONAL_FIELD(label);
}

namespace {

struct BalanceChange {
    Event<std::optional<ASSET>> raised;
};

}  // namespace

void AssetLabel::Refresh(std::optional<ASSET> changed) {
    Service<BalanceChange>().raised.RaiseGuarded("AssetLabel", changed);
}

void AssetLabel::SetAsset(ASSET shown) {
    asset = shown;
    Write();
}

void AssetLabel::OnEnable() {
    Service<BalanceChange>().raised.Add(On(this, &Self::OnChange));
    Write();
}

void AssetLabel::OnDisable() {
    Service<BalanceChange>().raised.Remove(On(this, &Self::OnChange));
}

void AssetLabel::OnChange(std::optional<ASSET> changed) {
    if (!changed || changed == asset) Write();
}

void AssetLabel::Write() {
    if (!asset || !Global::Data::User().IsLoaded()) return;
    const Ref<Label> shown = label ? label : GetNode()->Get<Label>();
    const BigInteger balance = Global::Data::User().Assets()[*asset]->Value();
    const bool isLong = asset == ASSET::GOLD || asset == ASSET::KARMA;
    shown->SetText(isLong ? balance.ToDisplay() : balance.ToString("n0"));
}
