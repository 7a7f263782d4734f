#pragma once

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Node.h"

// A test with a fresh engine. It fails on every error or exception in the log that it has not taken.
class EngineTest : public testing::Test {
protected:
    EngineTest();
    ~EngineTest() override;

    // To be called once for each engine.
    void ListenToLog();

    // The errors logged since the last call.
    std::vector<std::string> TakeErrors() { return std::exchange(errors, {}); }

    std::vector<std::string> errors;
    std::optional<Engine> engine{std::in_place};
};
