/*
 * Changes the running mode and moves the player's event handlers over to it. The service owns the
 * battle through InPlace, which also announces it as the Core::RunningBattle and withdraws it at
 * the end.
 */
#include "battle/managers/Battle.h"

#include "battle/mode/Field.h"
#include "model/user/User.h"

namespace App::Manager {

namespace {

struct InPlace {
    InPlace() { Core::RunningBattle::Use(battle); }
    ~InPlace() { Core::RunningBattle::Use(nullptr); }

    std::shared_ptr<Battle> battle = std::make_shared<Battle>();
};

}  // namespace

Battle::Battle() {
    SetMode(Make<Game::Field>());
}

void Battle::SetMode(Ref<Game::GameMode> mode) {
    const Enum::GAME_MODE kind = mode->Mode();
    // The old handlers go first, while the tokens still name them. Once the tokens are overwritten
    // below, the former mode could no longer be unhooked and would go on hearing the player.
    Data::User& user = Global::Data::User();
    user.LevelUpEvt.Remove(LevelUp);
    user.GradeUpEvt.Remove(GradeUp);
    user.SkillUpEvt.Remove(SkillUp);
    user.WeaponSwapEvt.Remove(WeaponSwap);
    user.AssetEvt.Remove(AssetEvt);

    now = mode;
    // These two kinds are not remembered, so Last finds none for them.
    if (kind != Enum::GAME_MODE::NONE && kind != Enum::GAME_MODE::GOODNIGHT) last[kind] = mode;

    LevelUp = user.LevelUpEvt.Add(On(mode, &Game::GameMode::PCLevelUpEvent));
    GradeUp = user.GradeUpEvt.Add(On(mode, &Game::GameMode::PCGradeUpEvent));
    SkillUp = user.SkillUpEvt.Add(On(mode, &Game::GameMode::PCSkillUpEvent));
    WeaponSwap = user.WeaponSwapEvt.Add(On(mode, &Game::GameMode::PCWeaponSwapEvent));
    AssetEvt = user.AssetEvt.Add(On(mode, &Game::GameMode::UserAssetEvnet));
}

Ref<Game::GameMode> Battle::Last(Enum::GAME_MODE kind) const {
    const auto found = last.find(kind);
    return found == last.end() ? nullptr : found->second;
}

}  // namespace App::Manager

App::Manager::Battle& Global::Manager::Battle() {
    return *Service<App::Manager::InPlace>().battle;
}
