#pragma once
#include "engine/io/LocalAnswers.h"

// The game server that answers inside the program unless the setting "game-server" names another, so that cloud save
// and live events need no network. It keeps one JSON file for each account, and goes by the device's clock.
namespace HomeServer {

inline constexpr std::string_view address = "https://server.zoltvrisk.invalid/";

// Whether no other server is in use.
bool IsAlone();
// With its files below the data folder.
void Open();
engine::HttpResponse Answer(const engine::LocalRequest& request, std::string_view folder);

}
