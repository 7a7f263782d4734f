#pragma once

class Client;
class Journey;

// Teaches a journey what the game has to show and tell (docs/journeys.md).
void TeachGameWords(Journey& journey, Client& client);
