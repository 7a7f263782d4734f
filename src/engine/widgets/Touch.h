#pragma once

#include "engine/scene/Node.h"
#include "engine/widgets/Input.h"

// Turns the pointer and keys into messages to the front-most touch box. A message goes to each enabled component of
// that one node that lists a METHOD of its name:
//
//   OnPress(bool)     the release always reaches the pressed node: outside it, hidden, on loss of focus
//   OnClick()         after the release, unless it was dragged; a second one soon after also brings OnDoubleClick()
//   OnDragStart()  OnDrag(Vec2 units)  OnDragEnd()      to the pressed node
//   OnDragOver()  OnDragOut()  OnDrop(Ref<Node>)        to what lies under the drag
//   OnHover(bool)  OnTooltip(bool)  OnScroll(float)     to what lies under the pointer
//   OnSelect(bool)  OnKey(Key)  OnSubmit()  OnInput(string)  OnCompose(string)    to the node last pressed
//
// A drag or wheel that the node has no handler for moves the scroll view above it.
namespace Touch {

// All touch boxes at a screen point, the front-most first; and that one alone.
std::vector<Ref<Node>> AllAt(Vec2 point);
Ref<Node> At(Vec2 point);

// Whether a press there now would reach that node (none: the scene behind). For half a second after a tap, one on the
// same spot reaches only what that tap has reached.
bool IsMeant(const Ref<Node>& node, Vec2 point);

// Whether something lies there that keeps a press from the scene. The last press was kept so, or reached nobody.
bool IsCovered(Vec2 point);
bool IsTaken();

// The last tap has paid, or turned over what a second one would turn back: its button rests for half a second.
void Rest();

// The screen point of the event being handled.
Vec2 Position();

// Between the screen and a node's own space, through the camera that shows it. None when no camera does.
std::optional<Vec2> ToLocal(const Node& node, Vec2 point);
std::optional<Vec2> ToScreen(const Node& node, Vec2 local);

Ref<Node> Pressed();
Ref<Node> Selected();
void Select(const Ref<Node>& node);

// Sends one of the messages above. An exception of a receiver is logged.
void Send(const Ref<Node>& node, std::string_view message, const Args& arguments = {});

// For Input alone.
void PointerMoved(Vec2 point);
void PointerPressed();
void PointerReleased();
void Cancel();
void WheelTurned(float steps);
void KeyPressed(Key key);
void Step();

}  // namespace Touch
