#include "net/operations/SignIn.h"

#include "core/codec/Aes128.h"
#include "core/json/NJson.h"
#include "core/settings/Settings.h"
#include "engine/system/Device.h"

namespace App::Net {
namespace {

std::string PlainName(const std::string& name) {
    std::u32string points = Text::ToCodePoints(name);
    std::erase_if(points, [](char32_t c) {
        return !((c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ||
                 (c >= U'가' && c <= U'힣'));
    });
    return Text::FromCodePoints(points);
}

}  // namespace

DeviceLogin::Req::Req(std::string api) : ReqBase(std::move(api)) {
    const Device::Facts& device = Device::Inst().facts;
    const Desc desc{device.model, PlainName(device.name), device.uniqueId};
    authKey = Aes128::EncryptText(NJson::Encode(desc), Global::Settings().deviceLoginKey);
}

}  // namespace App::Net
