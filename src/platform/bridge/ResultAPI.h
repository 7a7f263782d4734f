#pragma once

#include <cstdint>
#include <string>

#include "platform/bridge/JSONObject.h"
#include "platform/bridge/ResultCodes.h"

namespace vrel {

// The outcome that every answer of the publisher's services carries.
struct ResultAPI {
    using ErrorCode = ResultErrorCode;
    using Code = ResultCode;

    ResultAPI() = default;
    ResultAPI(int errorCode, std::string errorMessage);
    ResultAPI(ErrorCode errorCode, std::string errorMessage);
    // Codes that are not defined read as UNKNOWN and CommonUnknown.
    explicit ResultAPI(const JSONObject& resJsonParam);

    // Only two negative codes make a failure.
    bool isSuccess() const { return (static_cast<int>(errorCode) & static_cast<int>(code)) >= 0; }
    bool needExit() const;
    std::string toString() const;

    ErrorCode errorCode = ErrorCode::SUCCESS;
    Code code = Code::Success;
    std::string errorMessage = "SUCCESS";
    std::string message = "SUCCESS";  // for the player
    int64_t latencyMs = 0;
};

}  // namespace vrel
