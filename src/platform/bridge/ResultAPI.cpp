/*
 * Builds the outcome of a service call from codes or from an answer's JSON, and describes it for
 * the log. Codes that come as plain numbers are checked against the enum first, so an undefined
 * one turns into the unknown value.
 */
#include "platform/bridge/ResultAPI.h"

#include "platform/bridge/Records.h"

namespace vrel {
namespace {

template <class E>
E DefinedOr(int number, E unknown) {
    return IsDefined(static_cast<E>(number)) ? static_cast<E>(number) : unknown;
}

}  // namespace

ResultAPI::ResultAPI(int errorCode, std::string errorMessage)
    : ResultAPI(DefinedOr(errorCode, ErrorCode::UNKNOWN), std::move(errorMessage)) {}

ResultAPI::ResultAPI(ErrorCode errorCode, std::string errorMessage)
    : errorCode(errorCode), errorMessage(std::move(errorMessage)) {}

ResultAPI::ResultAPI(const JSONObject& resJsonParam)
    : errorCode(DefinedOr(resJsonParam["errorCode"].Int(), ErrorCode::UNKNOWN)),
      code(DefinedOr(resJsonParam["code"].Int(), Code::CommonUnknown)),
      errorMessage(resJsonParam["errorMessage"].Text("SUCCESS")),
      message(resJsonParam["message"].Text("SUCCESS")),
      latencyMs(resJsonParam["latencyMs"].Int64()) {}

// The rule rests on the enumerator's name, so renaming a code that ends in _DoExit changes what
// the game does.
bool ResultAPI::needExit() const {
    return EnumName(code).ends_with("_DoExit");
}

std::string ResultAPI::toString() const {
    std::string text = "errorCode = " + EnumName(errorCode) + ", Code = " + EnumName(code) + ", msg = " + errorMessage;
    if (latencyMs != 0) text += ", latencyMs = " + std::to_string(latencyMs);
    return LogLine("ResultAPI { ", text);
}

}  // namespace vrel
