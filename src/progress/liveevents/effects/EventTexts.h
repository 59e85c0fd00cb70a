#pragma once
#include <optional>
#include <string>

namespace ZoltVrisk::Server {

// The ids of an event's texts. {0} is the localisation identifier that its effect names.
namespace EffectConstants {
constexpr std::string_view WinCharacterTextLocalisationId = "{0}_EVENT_MAIN_MENU_EVENT_BUTTON";
constexpr std::string_view EventTitleTextLocalisationId = "{0}_EVENT_TITLE";
constexpr std::string_view ComingSoonTextLocalisationId = "{0}_EVENT_COMING_SOON";
constexpr std::string_view IntroTextLocalisationId = "{0}_EVENT_INTRO_TEXT";
constexpr std::string_view CompletedTextLocalisationId = "{0}_EVENT_SUCCESS_TEXT";
constexpr std::string_view FailedBodyTextLocalisationId = "{0}_EVENT_FAILED_TEXT";
}

// Empty where the event has no such text.
std::string GetEventLocalisationString(std::string_view pattern, const std::optional<std::string>& identifier);

}
