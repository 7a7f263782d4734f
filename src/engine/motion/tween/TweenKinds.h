#pragma once

#include <optional>

#include "engine/motion/NodeValues.h"
#include "engine/motion/tween/Tween.h"

// A tween of one of a node's values. An end that the template does not write is the value with which the node was made.
template <class Value, const NodeValue<Value>& WHAT, class Written = Value>
class ValueTween : public Tween {
public:
    void OnCreate() override {
        from = Settle(writtenFrom);
        to = Settle(writtenTo);
        Tween::OnCreate();
    }

    Value from{}, to{};

protected:
    void Apply(float share) override { WHAT.set(OwnNode(), Between(from, to, share)); }

    std::optional<Written> writtenFrom, writtenTo;

private:
    // The answer is written down, so that a copy made half-way has the same ends.
    Value Settle(std::optional<Written>& written) {
        if (!written) written = Written{WHAT.get(OwnNode())};
        if constexpr (std::same_as<Written, Value>) {
            return *written;
        } else {
            return written->value;
        }
    }
};

// <Move>: the local position.
class MoveTween : public ValueTween<Vec3, NodeValues::POSITION> {
    COMPONENT(MoveTween, Tween)
};

// <Scale>: the local scale.
class ScaleTween : public ValueTween<Vec3, NodeValues::SCALE, WrittenScale> {
    COMPONENT(ScaleTween, Tween)
};

// <Turn>: the three local angles themselves, not by the shortest turn.
class TurnTween : public ValueTween<Vec3, NodeValues::ROTATION, WrittenTurn> {
    COMPONENT(TurnTween, Tween)
};

// <Tint>: the colour of what the node draws.
class TintTween : public ValueTween<Color, NodeValues::TINT> {
    COMPONENT(TintTween, Tween)
};

// <Fade>: the node's alpha, and so that of all below it.
class FadeTween : public ValueTween<float, NodeValues::ALPHA> {
    COMPONENT(FadeTween, Tween)
};
