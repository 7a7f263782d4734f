/*
 * Sends share and permission requests to the native side, whose replies return through
 * executeEngine and READINGS to the listener. Two helpers need no reply: one stores a picture
 * under a fixed name, the other turns hexadecimal text into bytes.
 */
#include "platform/sdk/PlatformHelper.h"

#include <charconv>

#include "engine/draw/atlas/Png.h"
#include "engine/system/Files.h"
#include "platform/bridge/Calls.h"

namespace vrel::PlatformHelper {
namespace {

constexpr Calls call{"PlatformHelper"};

std::string Printed(const JSONObject& json) {
    return json.Print();
}

const Reading READINGS[]{
    {{"share", "shareText", "shareMedia"}, [](const Reply& r) { r.Tell<onShare>(); }},
    {{"requestUserPermissions"},
     [](const Reply& r) { r.Tell<onRequestUserPermissions>(r["granted"].List(Printed), r["denied"].List(Printed)); }},
};

}  // namespace

void share(const PlatformShare& platformShare, onShare listener) {
    // An unset subject or text goes out as an empty string, and unset media just as an empty list
    // would. A share type that was not set is sent as 0, which is neither TEXT (1) nor MEDIA (2).
    call("share", listener,
         {{"shareType", static_cast<int>(platformShare.getShareType())},
          {"shareSubject", platformShare.getSubject().value_or("")},
          {"shareText", platformShare.getText().value_or("")},
          {"shareMedia", JSONObject::ArrayOrNull(platformShare.getMedia().value_or(std::vector<std::string>()))}});
}

void requestUserPermissions(const std::vector<std::string>& requests, onRequestUserPermissions listener) {
    call("requestUserPermissions", listener, {{"requests", JSONObject::ArrayOrNull(requests)}});
}

std::string saveQrcodeToPng(const std::vector<uint8_t>& qrcodestring) {
    const std::string path = Files::Inst().PathOf("ShareImage.png");
    // The conversion throws before Write runs, so bad bytes leave an earlier picture in place.
    Files::Inst().Write(path, ConvertToPng(qrcodestring));
    return path;
}

std::vector<uint8_t> StringToByteArray(std::string_view hex) {
    if (hex.size() % 2 != 0) throw GameError("A hexadecimal text has an odd length");
    std::vector<uint8_t> bytes(hex.size() / 2);
    for (size_t i = 0; i < bytes.size(); ++i) {
        const char* pair = hex.data() + 2 * i;
        // Both characters must be consumed: "0a" gives 10, while "1g" stops after the 1 and
        // throws. Two digits reach at most 255, so a byte cannot overflow.
        if (std::from_chars(pair, pair + 2, bytes[i], 16).ptr != pair + 2) throw GameError("A text is not hexadecimal");
    }
    return bytes;
}

void executeEngine(const JSONObject& reply) {
    DeliverOnce(reply, READINGS);
}

}  // namespace vrel::PlatformHelper
