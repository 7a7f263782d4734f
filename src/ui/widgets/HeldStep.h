#pragma once

// How a value goes on while its plus or minus button is held: by one at first, then ever faster.
class HeldStep {
public:
    void Press(bool isUp, bool pressed) {
        if (pressed && !isPress) {
            *this = {};
            isUpPress = isUp;
        }
        isPress = pressed;
    }
    void End() { isPress = false; }

    // In each frame: the steps that are due now, below 0 for the minus button.
    int Due(float seconds) {
        constexpr float INTERVAL = 0.2f;
        constexpr int SINGLE_STEPS = 4;
        if (!isPress || (time += seconds) <= INTERVAL) return 0;
        time -= INTERVAL;
        if (timeCount++ >= SINGLE_STEPS) ++multiValue;
        return isUpPress ? multiValue : -multiValue;
    }

private:
    bool isPress = false, isUpPress = false;
    float time = 0;
    int timeCount = 0, multiValue = 1;
};
