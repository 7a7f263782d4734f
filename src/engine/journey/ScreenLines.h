#pragma once

class Journey;

// Teaches a journey what a player does and sees: tap, hold, drag, type, back, focus; `expect node` and `expect text`.
void AddScreenLines(Journey& journey);
