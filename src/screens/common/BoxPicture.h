#pragma once

class Sprite;

// The picture of a box. Those that are made for one event alone stand in an atlas of their own.
namespace BoxPicture {

enum Usual { THINGS, HEROES };  // the atlas of all others

const char* AtlasOf(int boxId, Usual usual);
void Show(Sprite& picture, int boxId, Usual usual);

}  // namespace BoxPicture
