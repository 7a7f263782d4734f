#include "ui/helpers/Inquiry.h"

#include "core/links/Application.h"
#include "engine/base/Text.h"
#include "engine/system/Device.h"
#include "engine/system/Prefs.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"

namespace Util {
namespace {

// The facts stand there without an account, too: a player who cannot get in needs the support most.
std::string MailBody() {
    const App::Data::User& user = Global::Data::User();
    const Device::Facts& device = Device::Inst().facts;
    const std::string rule(41, '-');
    return Text::Format(
        "NICK : {0}\nUID : {1}\nDevice ID : {2}\nDevice Model : {3}\nDevice Type : {4}\nSystem Momory Size : {5}\n"
        "Operating System : {6}\nGraphics Device Name : {7}\nGraphics Memory Size : {8}\nGraphics Shader Level : {9}\n"
        "{10}\n\n{11}{12}\n{11}\n",
        user.IsLoaded() ? user.Nick() : "", user.Uid(), device.uniqueId, device.model, device.type,
        device.systemMemorySize, device.operatingSystem, device.graphicsDeviceName, device.graphicsMemorySize,
        device.graphicsShaderLevel, UIText("UI_ETC_088"), rule, Core::Application::Inst().GetLogMessage());
}

}  // namespace

void InitInquiry() {
    Guard("InitInquiry", [] {
        // The address comes with a login; a player who cannot get in has that of the last one.
        const std::string address = Prefs::GetString("SupportEmail");
        if (address.empty()) throw GameError("No login has told the support address yet");
        Device::Inst().OpenUrl("mailto:" + address + "?subject=" + EscapeURL(UIText("UI_ETC_086")) +
                               "&body=" + EscapeURL(MailBody()));
    });
}

std::string EscapeURL(std::string_view text) {
    constexpr std::string_view DIGITS = "0123456789ABCDEF", UNRESERVED_SIGNS = "-_.~";
    std::string escaped;
    for (const unsigned char byte : text) {
        if ((byte < 128 && std::isalnum(byte)) || UNRESERVED_SIGNS.find(byte) != UNRESERVED_SIGNS.npos)
            escaped += static_cast<char>(byte);
        else
            escaped += {'%', DIGITS[byte / 16], DIGITS[byte % 16]};
    }
    return escaped;
}

}  // namespace Util
