/*
 * Works out how a figure stands at a moment, in steps that build on each other. Sample sets bones
 * and slots to rest and lays the animation's tracks over them, MixFrom may blend in earlier bone
 * values, and Assemble turns the values into matrices and sorts the slots.
 */
#include "engine/motion/figure/FigurePose.h"

#include <numeric>

using enum FigureAnimation::Channel;

void FigurePose::Sample(const FigureData& figure, const FigureAnimation* animation, double seconds) {
    values.assign(figure.bones.size() * CHANNELS, 0);
    for (size_t bone = 0; bone < values.size(); bone += CHANNELS) values[bone + SCALE_X] = values[bone + SCALE_Y] = 1;
    slots.clear();
    for (const FigureData::Slot& slot : figure.slots) slots.push_back({slot.usual, slot.order, slot.colour});
    wholeColour = {1, 1, 1, 1};
    if (!animation) return;

    for (const auto& track : animation->moves) values[track.target] = track.At(seconds);
    for (const auto& track : animation->orders) slots[track.target].order = track.At(seconds);
    for (const auto& track : animation->pictures) {
        int picture = track.At(seconds);
        // Tracks apply in list order, so one for every slot must come before those for single
        // slots, or it would overwrite them.
        if (track.target == FigureAnimation::EVERY_SLOT) {
            for (Slot& slot : slots) slot.picture = picture;
        } else {
            slots[track.target].picture = picture;
        }
    }
    for (const auto& track : animation->colours) {
        Color colour = track.At(seconds);
        if (track.target == FigureAnimation::EVERY_SLOT) {
            wholeColour = colour;
            for (Slot& slot : slots) slot.colour = slot.colour * colour;
        } else {
            slots[track.target].colour = slots[track.target].colour * colour;
        }
    }
}

void FigurePose::MixFrom(const std::vector<float>& earlier, float share) {
    for (size_t i = 0; i < values.size(); i++) {
        float way = values[i] - earlier[i];
        // From 350 to 10 degrees the way is -340, which remainder makes 20; with a share of .25
        // the result is 10 - 20 * .75 = -5, the same as 355.
        values[i] -= (i % CHANNELS == TURN ? std::remainder(way, 360.f) : way) * (1 - share);
    }
}

void FigurePose::Assemble(const FigureData& figure) {
    sheets.resize(figure.bones.size());
    for (size_t i = 0; i < sheets.size(); i++) {
        const FigureData::Bone& bone = figure.bones[i];
        const float* own = &values[i * CHANNELS];
        // A level bone takes its parent's own turn back, so it keeps its tilt when only the parent
        // turns.
        float degrees = own[TURN] - (bone.level && bone.parent >= 0 ? values[bone.parent * CHANNELS + TURN] : 0);
        float radians = degrees * DEGREE;
        float cos = degrees == 0 ? 1 : std::cos(radians), sin = degrees == 0 ? 0 : std::sin(radians);
        float a = cos * own[SCALE_X], b = sin * own[SCALE_X], c = -sin * own[SCALE_Y], d = cos * own[SCALE_Y];
        // The shift is chosen so that the pin lands on `at` plus the bone's own move, whatever the
        // turn and scale.
        Affine local{{a, b},
                     {c, d},
                     {bone.at.x + own[X] - a * bone.pin.x - c * bone.pin.y,
                      bone.at.y + own[Y] - b * bone.pin.x - d * bone.pin.y}};
        sheets[i] = bone.parent < 0 ? local : sheets[bone.parent] * local;
    }

    if (backToFront.size() != slots.size()) {
        backToFront.resize(slots.size());
        std::iota(backToFront.begin(), backToFront.end(), 0);
    }
    auto behind = [&](int a, int b) {
        return slots[a].order != slots[b].order ? slots[a].order < slots[b].order : a < b;
    };
    // The list starts from the last call's order, so nothing is sorted while that still holds.
    if (!std::ranges::is_sorted(backToFront, behind)) std::ranges::sort(backToFront, behind);
}
