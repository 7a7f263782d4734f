#pragma once

// The results that the connection itself knows; every other code of the server passes through to the handler.
namespace App::Net::Result {

inline constexpr char SUCCESS[] = "success";
inline constexpr char RELOAD_CLIENT[] = "__reload_client";

// Made by the client; no reply comes with them.
inline constexpr char EXPIRED[] = "__expire_api_time";   // no reply after the last resend
inline constexpr char WAITING[] = "__waiting_message";   // another modal request is still waiting
inline constexpr char UNREADABLE[] = "__invalid_reply";  // it was granted, but the reply makes no sense

}  // namespace App::Net::Result
