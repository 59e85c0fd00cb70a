#pragma once
#include "content/Recipe.h"
#include <functional>
#include <span>

namespace content {

// Collects the mistakes that a Check finds in one asset or component.
class Findings {
public:
    // `written` holds all maps of fields that were loaded into the asset or component, in loading order.
    Findings(Loader& loader, std::span<const Authored> written) : m_loader(loader), m_written(written) {}

    void Mistake(std::string_view text);
    // Reports the mistake at the line where the field is written.
    void Mistake(std::string_view field, std::string_view text);

private:
    Loader& m_loader;
    std::span<const Authored> m_written;
};

// A rule for all assets or components of a class and its subclasses. Rules run after all content is loaded, so a rule
// may look at other assets. Define it as a global variable:
//   const Check laneRule(+[](const Segment& segment, Findings& findings) { ... });
class Check {
public:
    template <class T> explicit Check(void (*rule)(const T& subject, Findings& findings)) {
        Register([rule](const Tracked& subject, Findings& findings) {
            if (const T* fitting = dynamic_cast<const T*>(&subject)) rule(*fitting, findings);
        });
    }

    static void RunAll(const Tracked& subject, Findings& findings);

private:
    static void Register(std::function<void(const Tracked&, Findings&)> rule);
};

// Checks all names of one kind that content uses, such as all text ids. By default, a name is valid if a recipe has
// passed it to Job::Declare. Define the check as a global variable:
//   const MentionCheck textIds("text id");
class MentionCheck {
public:
    // `declared` is sorted.
    using Rule = void (*)(const Authored& mention, std::span<const std::string_view> declared, Loader& loader);

    explicit MentionCheck(std::string_view list, Rule rule = nullptr);

    // Checks the name in `mention.text`. `mention.name` is the kind of name, such as "text id". If this kind has no
    // check, every name is valid.
    static void Run(const Authored& mention, std::span<const std::string_view> declared, Loader& loader);
};

}
