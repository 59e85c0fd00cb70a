#pragma once
#include <optional>
#include <string>

namespace ZoltVrisk::Server {

// Patterns for the text ids of live events, such as "{0}_EVENT_TITLE". {0} stands for a name that the server sends with
// the event.
namespace EffectConstants {
constexpr std::string_view WinCharacterTextLocalisationId = "{0}_EVENT_MAIN_MENU_EVENT_BUTTON";
constexpr std::string_view EventTitleTextLocalisationId = "{0}_EVENT_TITLE";
constexpr std::string_view ComingSoonTextLocalisationId = "{0}_EVENT_COMING_SOON";
constexpr std::string_view IntroTextLocalisationId = "{0}_EVENT_INTRO_TEXT";
constexpr std::string_view CompletedTextLocalisationId = "{0}_EVENT_SUCCESS_TEXT";
constexpr std::string_view FailedBodyTextLocalisationId = "{0}_EVENT_FAILED_TEXT";
}

// Replaces {0} in `pattern` with `identifier`. The result is the id of a text, such as "LANTERNS_EVENT_TITLE". Returns
// this text in the player's language.
std::string GetEventLocalisationString(std::string_view pattern, const std::optional<std::string>& identifier);

}
