#pragma once

#include <any>
#include <string>

#include "engine/scene/Component.h"
#include "platform/bridge/JSONObject.h"

// The game's end of the JSON bridge to the publisher's native library. It builds calls, keeps the listeners that wait
// under handler ids, and passes each later answer to the parser of its service.
class VRELVantorPlugin : public Component {
    COMPONENT(VRELVantorPlugin, Component)

public:
    using JSONObject = vrel::JSONObject;
    using Listener = std::any;  // a Handler of the type that its method's answer needs; empty for none

    static constexpr const char* OBJECT_NAME = "VRELBridge";
    static constexpr const char* PLATFORM = "lanternfolk";

    // A call that is not answered in so many seconds of the game being in front fails as if the network had.
    static constexpr float PATIENCE = 30;

    static Ref<VRELVantorPlugin> InitPlugin();

    static JSONObject createParam(const std::string& className, const std::string& methodName, Listener handler);
    // The immediate answer; an empty object when there is no usable one.
    static JSONObject callNative(const JSONObject& jsonParam);
    static void callEngine(const std::string& jsonParam);

    static int pushHandler(Listener handler);
    static Listener popHandler(int handlerIdParam);
    static int pushPromotionHandler(const std::string& methodName, Listener handler);
    static Listener popPromotionHandler(const JSONObject& jsonObject);

    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool paused) override { isPaused = paused; }

private:
    void Receive(const std::string& jsonParam);

    bool isPaused = false;
};
