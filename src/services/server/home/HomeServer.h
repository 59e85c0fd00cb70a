#pragma once
#include "engine/io/LocalAnswers.h"

// A game server inside the program, so that cloud saves and live events work without a network. Not used if the setting
// "game-server" names another server.
namespace HomeServer {

inline constexpr std::string_view address = "https://server.zoltvrisk.invalid/";

// Returns true if the game doesn't use an external game server.
bool IsAlone();
// Starts this server. Its accounts are stored in a folder inside the data folder.
void Open();
engine::HttpResponse Answer(const engine::LocalRequest& request, std::string_view folder);

}
