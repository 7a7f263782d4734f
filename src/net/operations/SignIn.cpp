/*
 * Lists the fields of the sign-in records and builds the `authKey` of a device login. The device's
 * facts become a Desc, which is encoded as JSON and then enciphered with a key from the settings.
 * UserLogin::Req derives from DeviceLogin::Req, so it gets its `authKey` the same way.
 */
#include "net/operations/SignIn.h"

#include "core/codec/Aes128.h"
#include "core/json/NJson.h"
#include "core/settings/Settings.h"
#include "engine/system/Device.h"

namespace App::Net {

FIELDS_OF(DeviceLogin::Req::Desc, model, name, unique);
FIELDS_OF(DeviceLogin::Req, authKey, userType, userId, googleKey, did, pid, is_emulator);
FIELDS_OF(DeviceLogin::Ack, uid, userKey);
FIELDS_OF(UserLogin::Req, serverGroup, authType, platformKey, adid, userInfo, target);
FIELDS_OF(authTypeInfo, authType, platformKey);
FIELDS_OF(PlatformAuthGet::Req, authType, platformKey, googleKey, pid, isOption);
FIELDS_OF(PlatformAuthGet::Ack, authType, uid, nick, level, authTypeList);
FIELDS_OF(PlatformAuthLink::Req, authType, userId, userInfo, pid, apply, job);
FIELDS_OF(PlatformAuthOut::Req, authType);
FIELDS_OF(PidGet::Req, uid);
FIELDS_OF(PidGet::Ack, pid);
FIELDS_OF(PushKeySet::Req, key);

namespace {

std::string PlainName(const std::string& name) {
    std::u32string points = Text::ToCodePoints(name);
    // Filtering code points rather than bytes keeps or drops a syllable whole: "Kim's 폰 2" becomes
    // "Kims폰2".
    std::erase_if(points, [](char32_t c) {
        return !((c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ||
                 (c >= U'가' && c <= U'힣'));
    });
    return Text::FromCodePoints(points);
}

}  // namespace

DeviceLogin::Req::Req(std::string api) : ReqBase(std::move(api)) {
    const Device::Facts& device = Device::Inst().facts;
    // Filled by position, so the order must follow Desc's members.
    const Desc desc{device.model, PlainName(device.name), device.uniqueId};
    authKey = Aes128::EncryptText(NJson::Encode(desc), Global::Settings().deviceLoginKey);
}

}  // namespace App::Net
