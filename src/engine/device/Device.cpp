/*
 * Describes the device through settings, whose defaults stand until someone changes them, and
 * passes a few requests on to the operating system. What arises while the program runs lives in
 * two shared objects: one holds the identifier, the clipboard text and the opened addresses, the
 * other queues permission requests until the input stage of a frame grants them. Addresses and the
 * clipboard reach the operating system only while a window is shown; without one, the shared state
 * stands in for it.
 */
#include "engine/device/Device.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/device/Window.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/io/Urls.h"
#include "engine/scene/World.h"
#include "engine/text/Strings.h"
#include <SDL.h>
#include <algorithm>
#include <filesystem>
#include <memory>
#include <set>
#include <unicode/locid.h>

namespace engine::Device {

// Nothing here derives one platform setting from another, so change the number, name and folder
// together.
Setting<int> platformNumber("platform-number", 11, "the platform as a number");
Setting<std::string> platformName("platform-name", "Android", "the platform by name");
Setting<std::string> platformFolder("platform-folder", "android", "the platform in the paths of bundles");
Setting<bool> desktop("desktop", true, "whether keys steer the runner");
Setting<bool> developmentBuild("development-build", false, "whether the developers' tools are available");
Setting<bool> runningAsGame("running-as-game", true, "false for tools that only show content");
Setting<int> processors("processors", 8, "the number of the device's processor cores");
Setting<int> memory("memory", 4096, "the device's memory in MB");
Setting<int> shaderLevel("shader-level", 21, "the shader level that the device supports");
Setting<std::string> graphicsVersion("graphics-version", "OpenGL ES 3.0",
                                     "the version that the graphics driver reports");
Setting<std::string> model("model", "Desktop", "the device's model; may be empty");
Setting<std::string> system("system", "Linux", "the operating system");
Setting<std::string> packageName("package-name", "com.quovell.zoltvrisk", "the game's name in the store");
Setting<std::string> version("version", "7.7.0", "the game's version");
Setting<std::string> language("language", "English", "the device's language, by its English name");
Setting<std::string> country("country", "gb", "the device's country, by its code; may be empty");
Setting<bool> networkReachable("network", true, "whether the network can be reached");

namespace {

Setting<std::string> chosenIdentifier("device-id", "",
                                      "the device's identifier, in place of the one in the data folder");

struct Permissions : Tracked {
    struct Request {
        std::string name;
        Callback<void(const std::string&, bool)> answer;
    };

    Permissions() { World::During(Stage::Input, Bind<&Permissions::Grant>(this)); }

    void Grant() {
        // The list is emptied before the loop, so an answer that calls AskPermission() again adds
        // to a new list, not to the one being walked through. That request waits for the next run.
        for (const Request& request : std::exchange(requests, {})) {
            // Granted before the answer is called, so HasPermission() already returns true inside
            // it.
            granted.insert(request.name);
            request.answer(request.name, true);
        }
    }

    std::vector<Request> requests;
    std::set<std::string, std::less<>> granted;
};

struct DeviceState {
    std::string identifier, clipboard;
    std::vector<std::string> openedAddresses;
    Listeners<> onLowMemory;
};

DeviceState& State() { return Shared<DeviceState>(); }

std::string IdentifierPath() { return Paths::Join(Folders::Data(), "device-id"); }

std::string ReadOrMakeIdentifier() {
    const std::string path = IdentifierPath();
    // A blank file counts as missing. Trimming keeps a line break at the end of the file out of
    // the identifier.
    if (const Result<std::string> kept = Files::ReadText(path); kept && !IsBlank(*kept))
        return std::string(Trimmed(*kept));
    const std::string made = ReplaceAll(NewGuid(), "-", "");
    // If writing fails, the new identifier still serves this run, but the next start makes another
    // one.
    if (const Result<> written = Files::Write(path, made); !written)
        LogWarning("The device's identifier cannot be kept: {}", written.error());
    return made;
}

// Returns the name of a language or country, or nothing if it equals the code: ICU returns the code itself if it knows
// no name.
std::string NameUnlessCode(const icu::UnicodeString& name, std::string_view code) {
    // `code` must be the code as ICU spells it, not as the caller did: for an unknown "XX", ICU
    // returns the language name "xx", which would not equal "XX".
    std::string text;
    name.toUTF8String(text);
    return text == code ? "" : text;
}

// Resolves links and ".." as far as the path exists, so a file that doesn't exist yet gets a path
// too. Failures are reported through `error`, not thrown.
std::string RealPath(std::string_view path) {
    std::error_code error;
    return std::filesystem::weakly_canonical(std::filesystem::absolute(path, error), error).string();
}

// Checks an address before the operating system opens it. Returns the address or, for a file, its full path. Returns an
// empty text if the address must not be opened.
std::string Vetted(std::string_view address) {
    // The bytes are compared as unsigned because those of non-ASCII letters can be negative as
    // plain char, and would then count as control characters.
    if (std::ranges::any_of(address, [](unsigned char byte) { return byte < ' '; })) return {};
    if (Urls::IsWeb(address) || address.starts_with("mailto:")) return std::string(address);

    address = Urls::FilePath(address);
    if (!address.starts_with('/')) return {};
    const std::string path = RealPath(address);
    // Both sides are resolved before they are compared: with the folder "/d", the address
    // "/d/../e/x" becomes "/e/x" and is refused. The added slash keeps "/data2/x" from matching
    // "/data". An unresolved, empty folder must be skipped, because its prefix would be "/", which
    // fits every absolute path.
    for (const std::string& folder : {Folders::Data(), Folders::Cache(), Folders::Package()})
        if (const std::string own = RealPath(folder); !own.empty() && path.starts_with(own + '/')) return path;
    return {};
}

}

void FollowUsersLanguage() {
    // SDL lists the locales by preference and ends the list with an empty language, so only the
    // first one is read. If it has no English name, the setting keeps its value.
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> preferred(SDL_GetPreferredLocales(), &SDL_free);
    if (!preferred || !preferred->language) return;
    if (const std::string name = LanguageName(preferred->language); !name.empty()) language.Set(name);
}

std::string Identifier() {
    // The setting is asked at every call and not stored in the state, so a change to it takes
    // effect at once.
    if (!chosenIdentifier().empty()) return chosenIdentifier();
    if (State().identifier.empty()) State().identifier = ReadOrMakeIdentifier();
    return State().identifier;
}

std::string LanguageName(std::string_view code) {
    if (code.empty()) return {};
    const icu::Locale locale(std::string(code).c_str());
    icu::UnicodeString name;
    return NameUnlessCode(locale.getDisplayLanguage(icu::Locale::getEnglish(), name), locale.getLanguage());
}

std::string CountryName(std::string_view code) {
    // The language is only there to put the code in the country's place: "gb" gives "United
    // Kingdom".
    const icu::Locale locale("en", std::string(code).c_str());
    icu::UnicodeString name;
    return NameUnlessCode(locale.getDisplayCountry(icu::Locale::getEnglish(), name), locale.getCountry());
}

Result<> OpenAddress(std::string_view address) {
    const std::string vetted = Vetted(address);
    if (vetted.empty()) return Failure("only web addresses, mail addresses and the game's own files are opened");
    if (Window::Shown() && SDL_OpenURL(vetted.c_str()) != 0) return Failure(SDL_GetError());
    // Records the address as the caller wrote it, not the full path of a file. Refused addresses
    // and failed attempts don't get here.
    State().openedAddresses.emplace_back(address);
    return {};
}

// The span is valid only until OpenAddress() adds another address, which may move the list.
std::span<const std::string> OpenedAddresses() { return State().openedAddresses; }

void SetClipboard(std::string text) {
    // SDL must get the text before the next line moves it away.
    if (Window::Shown()) SDL_SetClipboardText(text.c_str());
    State().clipboard = std::move(text);
}

std::string Clipboard() {
    if (!Window::Shown()) return State().clipboard;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
    return text ? text.get() : "";
}

// A permission that is already granted is queued like a new one, so its answer is called again.
void AskPermission(std::string name, Callback<void(const std::string&, bool)> answer) {
    Shared<Permissions>().requests.push_back({std::move(name), answer});
}

bool HasPermission(std::string_view name) { return Shared<Permissions>().granted.contains(name); }

void OpenPermissionSettings() { LogInfo("This device has no permission settings to open"); }

Listeners<>& OnLowMemory() { return State().onLowMemory; }

}
