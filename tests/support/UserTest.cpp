/*
 * Keeps the client's user model in step with the account at the server and notes the model's
 * events as lines of text. Changes made at the server reach the model only through Reload.
 */
#include "tests/support/UserTest.h"

UserTest::UserTest() {
    user.Init(account);
}

void UserTest::Reload() {
    Settle();
    account = FetchAccount();
    user.Reset();
    user.Init(account);
}

void UserTest::Prepare(std::function<void(Practice::Player&)> edit) {
    server.Edit(std::move(edit));
    Reload();
}

std::string UserTest::Balance(App::Enum::ASSET asset) {
    return user.Assets()[asset]->Value().ToNet();
}

template <class... A>
void UserTest::Note(std::string name, Event<A...>& event) {
    // The values 3 and 5 under the name "Level" are noted as "Level 3 5".
    event.Add([this, name](A... values) { heard.push_back((name + ... + (" " + std::to_string(values)))); });
}

void UserTest::Listen() {
    Note("Level", user.LevelUpEvt);
    Note("Grade", user.GradeUpEvt);
    Note("Skill", user.SkillUpEvt);
    Note("Swap", user.WeaponSwapEvt);
    Note("Unit", user.AddUnitEvt);
    Note("Weapon", user.AddWeaponEvt);
    Note("Box", user.AddBoxEvt);
    Note("Claim", user.AddAchiEvt);
    // Has its own handler because std::to_string takes neither the enum nor a BigInteger.
    user.AssetEvt.Add([this](App::Enum::ASSET asset, const BigInteger& value) {
        heard.push_back(EnumName(asset) + " " + value.ToNet());
    });
}
