/*
 * Renames a node's sprite for the current language and picks the atlas that holds that picture. A
 * node without a sprite is left alone.
 */
#include "ui/localisation/TextImageLocalConverter.h"

#include "core/settings/CInfo.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Node.h"
#include "ui/helpers/AtlasPool.h"

DESCRIBE(TextImageLocalConverter) {
    METHOD(Refresh);
}

void TextImageLocalConverter::Refresh() {
    const Ref<Sprite> sprite = GetNode()->Get<Sprite>();
    if (!sprite) return;

    const std::string& language = Global::Info().Language;
    const bool inFirstAtlas = language == "TH" || language == "JP" || language == "KO";
    const bool hasPictures = inFirstAtlas || language == "CT" || language == "CS";
    // Languages without pictures of their own take the EN ones from this second atlas.
    const std::string atlas = inFirstAtlas ? "Atlas/Common/imageText" : "Atlas/Common/imageText_global01";
    // Keeps the last underscore: title_btn_KO gives title_btn_.
    const std::string stem = sprite->SpriteName().substr(0, sprite->SpriteName().rfind('_') + 1);
    sprite->SetSprite(Global::UI::AtlasPool().Get(atlas), stem + (hasPictures ? language : "EN"));
}
