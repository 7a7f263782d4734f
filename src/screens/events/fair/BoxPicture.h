#pragma once

class Sprite;

// The picture of a box at the fair. Those that are made for one event alone stand in an atlas of their own.
namespace BoxPicture {

enum Usual { THINGS, HEROES };  // the atlas of all others

void Show(Sprite& picture, int boxId, Usual atlas);

}  // namespace BoxPicture
