/*
 * Collects from the account's purchase history what counts as bought, passing over empty entries.
 */
#include "ui/views/IAPInfo.h"

#include "model/rules/Fevers.h"
#include "model/user/User.h"

namespace App::UI {
void IAPInfo::SetData() {
    for (const auto& [key, entry] : Global::Data::User().IAPHistory())
        if (entry && App::Data::CountsAsBought(*entry)) Add(entry);
}

}  // namespace App::UI
