#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Args.h"
#include "engine/base/OrderedMap.h"
#include "platform/bridge/ResultAPI.h"

namespace vrel {

// What the device's share sheet is to offer. Setting a value twice throws.
struct PlatformShare {
    enum class ShareType { TEXT = 1, MEDIA = 2 };

    static constexpr const char* SHARE_TYPE = "shareType";
    static constexpr const char* DATA_SUBJECT = "shareSubject";
    static constexpr const char* DATA_TEXT = "shareText";
    static constexpr const char* DATA_MEDIA = "shareMedia";

    void setSharetype(ShareType type) { shareType = type; }
    ShareType getShareType() const { return shareType; }
    void setSubject(std::string subject) { shareData.Add(DATA_SUBJECT, std::move(subject)); }
    void setText(std::string text) { shareData.Add(DATA_TEXT, std::move(text)); }
    void setMedia(std::vector<std::string> paths) { shareData.Add(DATA_MEDIA, std::move(paths)); }
    std::optional<std::string> getSubject() const { return Get<std::string>(DATA_SUBJECT); }
    std::optional<std::string> getText() const { return Get<std::string>(DATA_TEXT); }
    std::optional<std::vector<std::string>> getMedia() const { return Get<std::vector<std::string>>(DATA_MEDIA); }

    ShareType shareType{};
    OrderedMap<std::string, Arg> shareData;

private:
    template <class T>
    std::optional<T> Get(const std::string& key) const {
        const Arg* value = shareData.Find(key);
        return value && value->Is<T>() ? std::optional(value->As<T>()) : std::nullopt;
    }
};

}  // namespace vrel

// The device's share sheet and its permissions.
namespace vrel::PlatformHelper {

using onShare = Handler<const ResultAPI&>;
// The granted and the denied ones, each as its JSON text: with its quotes.
using onRequestUserPermissions =
    Handler<const ResultAPI&, const std::vector<std::string>&, const std::vector<std::string>&>;

void share(const PlatformShare& platformShare, onShare listener);
void requestUserPermissions(const std::vector<std::string>& requests, onRequestUserPermissions listener);

// Stores a PNG or JPEG as the picture to share, and gives its path. Throws when the bytes are neither.
std::string saveQrcodeToPng(const std::vector<uint8_t>& qrcodestring);
// Throws on an odd length and on what is no hexadecimal digit.
std::vector<uint8_t> StringToByteArray(std::string_view hex);

void executeEngine(const JSONObject& reply);

}  // namespace vrel::PlatformHelper
