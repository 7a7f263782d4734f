#pragma once

#include <gmock/gmock.h>

#include "core/json/NJson.h"
#include "core/time/CUtils.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestTables.h"

// A test of records, at noon of 10 May 2024 on the server's clock.
struct RecordTest : EngineTest {
    static constexpr int64_t HOUR = 3600;
    static constexpr int64_t DAY = 24 * HOUR;
    static constexpr int64_t MIDNIGHT = 1715266800;
    static constexpr int64_t NOON = MIDNIGHT + 12 * HOUR;

    RecordTest() { SetClock(NOON); }

    static void SetClock(int64_t secs) {
        Global::Utils().SetServerTime(secs + DAY);  // the clock ignores a step of one second
        Global::Utils().SetServerTime(secs);
    }

    template <class T>
    static T Read(std::string_view json) {
        T record;
        Json::DecodeInto(json, record);
        return record;
    }
};
