/*
 * Lists the optional ends of each kind of node tween under the template names "from" and "to"; an
 * end left unwritten stays empty until OnCreate settles it.
 */
#include "engine/motion/tween/TweenKinds.h"

DESCRIBE_AS(MoveTween, "Move") {
    FIELD_AS(writtenFrom, "from");
    FIELD_AS(writtenTo, "to");
}

DESCRIBE_AS(ScaleTween, "Scale") {
    FIELD_AS(writtenFrom, "from");
    FIELD_AS(writtenTo, "to");
}

DESCRIBE_AS(TurnTween, "Turn") {
    FIELD_AS(writtenFrom, "from");
    FIELD_AS(writtenTo, "to");
}

DESCRIBE_AS(TintTween, "Tint") {
    FIELD_AS(writtenFrom, "from");
    FIELD_AS(writtenTo, "to");
}

DESCRIBE_AS(FadeTween, "Fade") {
    FIELD_AS(writtenFrom, "from");
    FIELD_AS(writtenTo, "to");
}
