#pragma once
#include "engine/base/Listeners.h"
#include "engine/base/Result.h"
#include "engine/base/Setting.h"
#include <span>
#include <string>
#include <string_view>

// The device and its operating system.
namespace engine::Device {

// Facts. Each is a setting of the program: Device::memory() reads one, tests and `--set` change it.
extern Setting<int> platformNumber;
extern Setting<std::string> platformName, platformFolder;
extern Setting<bool> desktop, developmentBuild, runningAsGame;
extern Setting<int> processors, memory, shaderLevel; // memory in MB
extern Setting<std::string> graphicsVersion;
extern Setting<std::string> model, system, packageName, version; // the model may be empty
extern Setting<std::string> language, country;                   // "English", "gb"; the country may be empty
extern Setting<bool> networkReachable;

// Takes the language over that the user's desktop speaks.
void FollowUsersLanguage();

// The same at every start with the same data folder.
std::string Identifier();
void ForgetIdentifier(); // the next one is new

// In English, by two-letter code in either case; empty for an unknown one.
std::string LanguageName(std::string_view code);
std::string CountryName(std::string_view code);

// Opens http, https and mailto addresses, and files in the game's own folders. All else is refused, since some
// addresses come from a server. Without a window they are only recorded.
Result<> OpenAddress(std::string_view address);
std::span<const std::string> OpenedAddresses();

void SetClipboard(std::string text);
std::string Clipboard(); // without a window, what the game wrote last

// Granted in the next frame; the answer gets the permission's name and true.
void AskPermission(std::string name, Callback<void(const std::string&, bool)> answer = {});
bool HasPermission(std::string_view name);
void OpenPermissionSettings();

// Focus, pause and quitting are notices of the `World`; log lines and exceptions those of the `Logger`.
Listeners<>& OnLowMemory();

}
