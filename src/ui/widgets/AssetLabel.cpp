#include "ui/widgets/AssetLabel.h"

#include "engine/draw/Label.h"
#include "model/user/User.h"

using App::Enum::ASSET;

DESCRIBE(AssetLabel) {
    FIELD(asset, brief);
    OPTIONAL_FIELD(label);
}

void AssetLabel::SetAsset(ASSET shown) {
    asset = shown;
    Write();
}

const BigInteger* AssetLabel::Balance() const {
    if (!asset || !Global::Data::User().IsLoaded()) return nullptr;
    return &Global::Data::User().Assets()[*asset]->Value();
}

// A look at each frame also sees a wallet that was loaded anew, of which no event tells.
void AssetLabel::OnLateFrame() {
    if (const BigInteger* balance = Balance(); balance && written != *balance) Write();
}

void AssetLabel::Write() {
    const BigInteger* balance = Balance();
    if (!balance) return;
    written = *balance;
    constexpr int64_t TOO_LONG = 1'000'000;  // for a purse
    const bool isShort = brief || asset == ASSET::GOLD || asset == ASSET::KARMA || *written >= TOO_LONG;
    (label ? label : GetNode()->Get<Label>())->SetText(isShort ? written->ToDisplay() : written->ToString("n0"));
}
