#pragma once
#include "content/Recipe.h"
#include <functional>
#include <span>

namespace content {

// Takes what a check finds wrong with one asset or component.
class Findings {
public:
    // `written` is every map of fields that was loaded into it, the last word last.
    Findings(Loader& loader, std::span<const Authored> written) : m_loader(loader), m_written(written) {}

    void Mistake(std::string_view text);
    // Told at the line of that field, where it is written.
    void Mistake(std::string_view field, std::string_view text);

private:
    Loader& m_loader;
    std::span<const Authored> m_written;
};

// A rule of the game for all assets of a class, or for all its components in templates and scenes, subclasses included.
// It runs when all content is loaded, so it may look at other assets. It is a variable of its source file:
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

// Checks what Loader::Mention tells of one list. Without a rule of its own, each name must have been declared by a
// recipe. It is a variable of its source file:
//   const MentionCheck textIds("text id");
class MentionCheck {
public:
    // `declared` is sorted.
    using Rule = void (*)(const Authored& mention, std::span<const std::string_view> declared, Loader& loader);

    explicit MentionCheck(std::string_view list, Rule rule = nullptr);

    // The mention is named like its list. A list without a check takes every name.
    static void Run(const Authored& mention, std::span<const std::string_view> declared, Loader& loader);
};

}
