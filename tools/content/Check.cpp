/*
 * Holds the rules that global Check and MentionCheck objects register while the program starts,
 * and runs them later on loaded content. Findings turns what a rule reports into a mistake at the
 * line where the content was written.
 */
#include "content/Check.h"
#include <algorithm>
#include <map>

namespace content {
namespace {

// A static inside a function is created at the first call. A global one might not exist yet when a
// Check in another source file registers, since the order of initialization between files isn't
// fixed. For the same reason, rules must not rely on running in a certain order.
std::vector<std::function<void(const Tracked&, Findings&)>>& Rules() {
    static std::vector<std::function<void(const Tracked&, Findings&)>> rules;
    return rules;
}

std::map<std::string_view, MentionCheck::Rule>& MentionRules() {
    static std::map<std::string_view, MentionCheck::Rule> rules;
    return rules;
}

void RequireDeclared(const Authored& mention, std::span<const std::string_view> declared, Loader& loader) {
    if (!std::ranges::binary_search(declared, std::string_view(mention.text)))
        loader.Unknown(At(mention.where), mention.name, mention.text, declared);
}

std::string_view WithoutPrefix(std::string_view field) { return field.substr(field.starts_with("m_") ? 2 : 0); }

}

void Findings::Mistake(std::string_view text) { m_loader.Mistake(At(m_written.back().where), text); }

// Searches the maps from the last loaded to the first and ignores the prefix "m_", so "texNight"
// also finds "m_texNight". If the field is written nowhere, the mistake goes to the last map, with
// the field's name in front.
void Findings::Mistake(std::string_view field, std::string_view text) {
    if (field.empty()) return Mistake(text);
    for (auto fields = m_written.rbegin(); fields != m_written.rend(); ++fields)
        for (const Authored& item : fields->items)
            if (WithoutPrefix(item.name) == WithoutPrefix(field)) return m_loader.Mistake(item, text);
    Mistake(fmt::format("{}: {}", field, text));
}

void Check::Register(std::function<void(const Tracked&, Findings&)> rule) { Rules().push_back(std::move(rule)); }

void Check::RunAll(const Tracked& subject, Findings& findings) {
    for (const auto& rule : Rules()) {
        try {
            rule(subject, findings);
        } catch (const std::exception& error) {
            findings.Mistake(fmt::format("a check could not finish: {}", error.what()));
        }
    }
}

// A second check for the same kind of name replaces the first.
MentionCheck::MentionCheck(std::string_view list, Rule rule) { MentionRules()[list] = rule ? rule : &RequireDeclared; }

void MentionCheck::Run(const Authored& mention, std::span<const std::string_view> declared, Loader& loader) {
    if (const auto rule = MentionRules().find(mention.name); rule != MentionRules().end())
        rule->second(mention, declared, loader);
}

}
