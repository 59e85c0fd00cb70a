/*
 * Filters log messages by the class that logs them. Write finds the category for the object's
 * class and hands the message to ConditionalLogInternal, which prints it, drops it or, before
 * start-up is complete, may queue it. The states, the queue and the settings live in one shared
 * Categories object, while the declared names sit in a separate list that is filled earlier.
 * Initialise works in a fixed order: settings, states, then the queued messages.
 */
#include "core/logging/ConditionalOutput.h"
#include "core/logging/ConditionalOutputSettings.h"
#include "engine/base/StartupTask.h"
#include "engine/io/Preferences.h"

namespace Quovell {
namespace {

using Behaviour = ConditionalOutputSettings::UnhandledLogBehaviour;

const StartupTask initialise(StartupTask::ProgramStart, &ConditionalOutput::Initialise);

// A message that waits for Initialise. Owns copies of its texts, because the caller's string views
// may no longer be valid when the queue is written.
struct LogData {
    std::string category, message;
    Ref<const Object> context;
    std::string colour;
};

struct Categories {
    // Returns the on/off state of a log category. The first call for a category reads the state from the Preferences.
    bool& IsOn(const std::string& category) {
        if (const auto found = lookup.find(category); found != lookup.end()) return found->second;
        // Without settings, a category that has no stored value is off. A stored value other than
        // 1 also means off.
        const bool byDefault = settings && settings->GetDefaultLogState(category);
        return lookup[category] = Preferences::GetInt(category, byDefault) == 1;
    }

    std::map<std::string, bool, std::less<>> lookup;
    FastAction<> onToggled;
    std::vector<LogData> queue;
    std::unique_ptr<ConditionalOutputSettings> settings;
    bool initialised = false;
};

// The names of all log categories. The constructors of LogCategory add them before the program starts.
std::vector<std::string>& DeclaredCategories() {
    // Created on the first call, so it exists even if a LogCategory in another source file is
    // constructed before the globals of this file.
    static std::vector<std::string> declared;
    return declared;
}

// Turns the full name of a nested class, "Outer.Inner", into the name of its category, "Outer+Inner". Returns other
// names unchanged.
std::string DeclaredName(const std::string& name) {
    const auto isItsName = [&](const std::string& category) {
        return std::ranges::equal(category, name, [](char a, char b) { return a == b || (a == '+' && b == '.'); });
    };
    const auto declared = std::ranges::find_if(DeclaredCategories(), isItsName);
    return declared == DeclaredCategories().end() ? name : *declared;
}

}

void IConditionalLogger::Write(std::string_view message, const LogStyle& style) const {
    // typeid(*this) gives the class of the actual object, not IConditionalLogger, so a derived
    // class logs under its own name.
    ConditionalOutput::ConditionalLogInternal(DeclaredName(FullNameOf(typeid(*this))), message, style);
}

const std::map<std::string, bool, std::less<>>& ConditionalOutput::ConditionalLoggerLookup() {
    return Shared<Categories>().lookup;
}

FastAction<>& ConditionalOutput::OnConditionalLoggerToggled() { return Shared<Categories>().onToggled; }

void ConditionalOutput::Declare(std::string category) { DeclaredCategories().push_back(std::move(category)); }

void ConditionalOutput::ToggleLog(const std::string& category, std::optional<bool> enabled) {
    if (!QVDebug::IsDevelopmentBuild()) return;
    const std::string name = DeclaredName(category);
    // IsOn loads the stored state first, so a call without `enabled` inverts that state. The
    // reference writes straight into the lookup.
    bool& isOn = Shared<Categories>().IsOn(name);
    isOn = enabled.value_or(!isOn);
    Preferences::SetInt(name, isOn);
    if (const Result<> saved = Preferences::Save(); !saved) QVOutput::LogError(saved.error());
    OnConditionalLoggerToggled().Invoke();
}

void ConditionalOutput::Initialise() {
    InitialiseSettings();
    InitialiseLoggerLookup();
    // Must be set before the queue is written. Otherwise ConditionalLogInternal could put the
    // delayed messages back into the queue.
    Shared<Categories>().initialised = true;
    DumpLogQueue();
}

void ConditionalOutput::InitialiseSettings() {
    if (!QVDebug::IsDevelopmentBuild()) return;
    const Type* type = &ConditionalOutputSettings::s_type;
    const std::vector<const Type*> subclasses = type->Subclasses();
    // Takes the first registered subclass that can be created. If there is none, the base class
    // supplies the defaults.
    const auto own = std::ranges::find_if(subclasses, [&](const Type* other) { return other != type && other->make; });
    if (own != subclasses.end()) type = *own;
    Shared<Categories>().settings.reset(static_cast<ConditionalOutputSettings*>(type->make()));
}

void ConditionalOutput::InitialiseLoggerLookup() {
    if (!QVDebug::IsDevelopmentBuild()) return;
    // Called for its side effect: it puts each declared category into the lookup, even if the
    // category has not logged anything yet.
    for (const std::string& category : DeclaredCategories()) Shared<Categories>().IsOn(category);
}

void ConditionalOutput::DumpLogQueue() {
    // Empties the shared queue before the loop, so a message that is queued meanwhile cannot
    // disturb the iteration.
    for (const LogData& log : std::exchange(Shared<Categories>().queue, {}))
        ConditionalLogInternal(log.category, "(Delayed log) " + log.message, {log.context, log.colour});
}

void ConditionalOutput::ConditionalLogInternal(const std::string& category, std::string_view message,
                                               const LogStyle& style) {
    Categories& categories = Shared<Categories>();
    if (categories.initialised) {
        // A message that was queued earlier is also checked here, so it is dropped if its category
        // is off.
        if (!categories.IsOn(category)) return;
    } else if (const auto behaviour =
                   categories.settings ? categories.settings->PreInitialiseLogBehaviour() : Behaviour::Queue;
               behaviour == Behaviour::Queue) {
        return categories.queue.push_back({category, std::string(message), style.context, std::string(style.colour)});
    } else if (behaviour != Behaviour::ForceLog) {
        return QVOutput::LogError("Unhandled PreInitialiseLogBehaviour value '{}' in ConditionalLogSettings.",
                                  int(behaviour));
    }
    // Keeps the part after the last separator: "Game.Outer+Inner" becomes "Inner". Without a
    // separator, find_last_of returns npos, and adding 1 wraps to 0, which keeps the whole name.
    const std::string shortName = category.substr(category.find_last_of(".+") + 1);
    QVOutput::Log(fmt::format("{} - {}", shortName, message), style);
}

}
