#pragma once

#include "core/enums/ASSET.h"
#include "core/numbers/BigInteger.h"
#include "engine/scene/Node.h"

class Label;

// Shows a balance of the wallet, always the present one: <AssetLabel asset="DIAMOND"/> on a label, or on a purse whose
// label it names. Gold, karma and what is `brief` are short ("12.34a"), all else is written out. Without an asset it
// rests.
class AssetLabel : public Component {
    COMPONENT(AssetLabel, Component)

    void SetAsset(App::Enum::ASSET shown);

    std::optional<App::Enum::ASSET> asset;
    bool brief = false;
    Ref<Label> label;  // default: that of its own node

private:
    void OnEnable() override { Write(); }
    void OnLateFrame() override;
    const BigInteger* Balance() const;  // none before the account is there
    void Write();

    std::optional<BigInteger> written;
};
