/*
 * Gathers the errors and exceptions that are logged during a test and turns those still in the
 * list at its end into failures.
 */
#include "tests/support/EngineTest.h"

EngineTest::EngineTest() {
    ListenToLog();
}

EngineTest::~EngineTest() {
    // The engine goes first, so that what it logs while it is torn down is still reported below.
    engine.reset();
    for (const std::string& error : errors) ADD_FAILURE() << "logged: " << error;
}

void EngineTest::ListenToLog() {
    Log::Listeners().Add([this](const std::string& message, const std::string&, LogType type) {
        if (type == LogType::Exception || type == LogType::Error) errors.push_back(message);
    });
}
