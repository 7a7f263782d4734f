/*
 * Puts an account reply together as JSON text, from fixed members and from five generated maps:
 * characters, pets, weaponInven, achieves and stageReward. Each of these gets `size` entries,
 * while the rest stays the same for any size. The templates of the entries carry a "#" wherever
 * the id belongs, and mapOf fills it in.
 */
#pragma once

#include <string>

// An `_account_get` reply with something in every kind of member. It grows by about 600 bytes for each of `size`.
inline std::string SampleAccountReply(int size) {
    // Makes a JSON object whose keys count up from `firstId`. With size 2, first id 1 and the
    // entry {"idx":#} it gives {"1":{"idx":1},"2":{"idx":2}}; with size 0 it gives {}.
    const auto mapOf = [size](int firstId, const std::string& entry) {
        std::string json;
        for (int id = firstId; id < firstId + size; ++id) {
            std::string filled = entry;
            // Searches from the start after each replacement. That ends because an id brings in no
            // new "#".
            for (size_t at; (at = filled.find('#')) != std::string::npos;) filled.replace(at, 1, std::to_string(id));
            // The comma goes in front of each entry but the first, so that none is left over at
            // the end.
            json += (json.empty() ? "\"" : ",\"") + std::to_string(id) + "\":" + filled;
        }
        return "{" + json + "}";
    };
    const std::string skills = R"({"11":{"idx":11,"level":3},"12":{"idx":12,"level":40}})";
    // The members that characters and pets share. It has no braces, so that each can add its own
    // members, and its "#" is filled in by mapOf later.
    const std::string unit = R"("idx":#,"grade":{"value":"NQ=="},"level":{"value":"MTI="},"active":)" + skills;
    const std::string ticket = R"({"_c":2,"_g":1700000000,"_b":1,"_d":"2000-01-01T00:00:00","_d2":1700000000})";

    // Neighbouring literals are joined by the compiler; a plus is needed just where a built string
    // comes in. The account opened here is closed by the last literal, together with the reply
    // itself.
    return R"({"tid":1,"api":"_account_get","result":"success","_achieve":{"3":9},"season":{"idx":1,"state":1},)"
           R"("account":{"uid":"1","nick":"Tester","stage":12,"maxLv":30,"partyLv":2,"slots":[1001],"accountState":2,)"
           R"("_assets":{"1":"123456789012345678901234567890","2":"100","40":"5"},"option":{"_l":"EN","_b":1},)"
           R"("reborn":{"count":3,"last":1700000000,"karmaPerMin":1.5},"rage":{"count":1,"last":2.5,"time":0},)"
           R"("danceReward":{"_d":"2000-1-1","_c":4},"fbPost":{"_d":"000101","_c":1},"hotDeal":{"_i":1,"_c":3},)"
           R"("guild":{"gid":7,"donation":{"date":0,"count":2}},"luckyCoin":{"coins":[1,0],"passiveIdList":[5]},)"
           R"("maps":[{"mapID":2,"state":1,"slots":[1001],"stageReward":{"4":{"_m":1,"_b":2}}}],)"
           R"("decks":{"1001":{"name":"A","items":{"1001":{"weaponIdx":1001}},"battlePets":{"9990":{"weapons":{}}}}},)"
           R"("dungeons":{"1":{"_i":1,"_l":2,"_rr":{"1":5},"rage":{"count":1,"backup":{"count":-1}}}},)"
           R"("iapHistory":{"4":{"_p":4,"_d":"2020-05-05T10:00:00","_s":3,"_t":"t"}},"costumeMap":{"1":{"idx":1}},)"
           R"("soloMissions":[{"index":9,"missionInfo":{"rewardList":[{"type":99,"count":1,"_result":"{}"}]}}],)"
           R"("dungeonTicket":)" +
           ticket + R"(,"pvpTicket":)" + ticket + R"(,"caveTicket":)" + ticket + R"(,"characters":)" +
           mapOf(1001, "{" + unit + R"(,"passive":)" + skills + R"(,"weapon":#,"param":""})") + R"(,"pets":)" +
           mapOf(1, "{" + unit + R"(,"petId":#,"passiveList":[{"id":1,"value":0.25}],"equip":true})") +
           R"(,"weaponInven":)" + mapOf(1001, R"({"_i":#,"_c":12,"_l":3,"_e":0,"_g":1})") + R"(,"achieves":)" +
           mapOf(1, R"({"mapID":0,"idx":#,"value":12345,"level":2})") + R"(,"stageReward":)" +
           mapOf(1, R"({"_m":0,"_b":101})") + "}}";
}
