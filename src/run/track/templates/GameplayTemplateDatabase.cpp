#include "run/track/templates/GameplayTemplateDatabase.h"

REGISTER_TYPE(GameplayTemplateDatabase);

GameplayTemplateDatabase::List GameplayTemplateDatabase::TemplatesOf(Group group) const {
    List members;
    for (const Ref<GameplayTemplate>& candidate : m_templates)
        if (candidate->ContainsGroup(group)) members.push_back(candidate);
    return members;
}

int GameplayTemplateDatabase::GetIndexOf(Ref<GameplayTemplate> wanted) const {
    const auto found = std::ranges::find(m_templates, wanted);
    return found == m_templates.end() ? -1 : int(found - m_templates.begin());
}

Ref<GameplayTemplate> GameplayTemplateDatabase::GetIndexedTemplateForGroupID(Group group, int index) const {
    const List members = TemplatesOf(group);
    if (index >= 0 && index < std::ssize(members)) return members[index];
    return m_templates.empty() ? nullptr : m_templates.front();
}

Ref<GameplayTemplate> GameplayTemplateDatabase::PickRandomTemplate(std::span<const Ref<GameplayTemplate>> templates,
                                                                   RandomGenerator& random,
                                                                   Ref<GameplayTemplate> ignore) {
    if (templates.empty()) return {};
    const std::size_t index = random.Next(int(templates.size()));
    return templates[templates[index] == ignore ? (index + 1) % templates.size() : index];
}
