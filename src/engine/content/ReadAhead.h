#pragma once

// Whatever is shown for the first time is read from its file, which holds up that frame. Where there is time to spare,
// this reads the next thing before anybody needs it: templates that were asked for, then all figures and effects. Ahead
// of them come the textures that pictures will stand on. False when nothing is left. A mistake in a file is told to
// whoever uses it.
bool ReadAhead();

// The templates' part.
bool ReadTemplateAhead();
