#pragma once

class Client;
struct Options;

// With nobody at the screen: plays a started client for a while as a newcomer would, prints a line for each thing that
// happens, and leaves a picture of the end.
void PlayUnwatched(Client& client, const Options& options);
