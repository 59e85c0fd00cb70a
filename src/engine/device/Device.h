#pragma once
#include "engine/base/Listeners.h"
#include "engine/base/Result.h"
#include "engine/base/Setting.h"
#include <span>
#include <string>
#include <string_view>

namespace engine::Device {

// Properties of the device. Tests and the command-line option `--set` can change them.
extern Setting<int> platformNumber;
extern Setting<std::string> platformName, platformFolder;
extern Setting<bool> desktop, developmentBuild, runningAsGame;
extern Setting<int> processors, memory, shaderLevel; // memory in MB
extern Setting<std::string> graphicsVersion;
extern Setting<std::string> model, system, packageName, version;
extern Setting<std::string> language, country; // "English", "gb"; the country may be empty
extern Setting<bool> networkReachable;

// Sets `language` to the language of the user's desktop.
void FollowUsersLanguage();

// Kept in the data folder, so it stays the same at every start.
std::string Identifier();

// Returns the English name. Takes the two-letter code, in upper or lower case. Empty if the code is unknown.
std::string LanguageName(std::string_view code);
// Returns the English name. Takes the two-letter code, in upper or lower case. Empty if the code is unknown.
std::string CountryName(std::string_view code);

// Opens http, https and mailto addresses, and files in the game's own folders. Refuses all others, because an address
// may come from a server.
Result<> OpenAddress(std::string_view address);
// Addresses that OpenAddress() has accepted. Without a window, OpenAddress() only adds them to this list and doesn't
// open them.
std::span<const std::string> OpenedAddresses();

void SetClipboard(std::string text);
std::string Clipboard(); // without a window, the last text given to SetClipboard

// Doesn't ask the player, because this platform has no permissions. In the next frame, grants the permission and calls
// `answer` with the permission's name and true.
void AskPermission(std::string name, Callback<void(const std::string&, bool)> answer = {});
bool HasPermission(std::string_view name);
void OpenPermissionSettings();

Listeners<>& OnLowMemory();

}
