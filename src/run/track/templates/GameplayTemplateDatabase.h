#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/track/templates/GameplayTemplate.h"

// All gameplay templates, in the order in which they were written. On the object "GameplayTemplates".
class GameplayTemplateDatabase : public MonoSingleton<GameplayTemplateDatabase> {
public:
    using Group = GameplayTemplate::Group;
    using List = PooledList<Ref<GameplayTemplate>>;

    std::span<const Ref<GameplayTemplate>> Templates() const { return m_templates; }
    List TemplatesOf(Group group) const;
    int GetIndexOf(Ref<GameplayTemplate> wanted) const; // -1 for a stranger
    int GetCountOfTemplatesForGroupID(Group group) const { return int(TemplatesOf(group).size()); }
    // The very first template, where the group has no such one.
    Ref<GameplayTemplate> GetIndexedTemplateForGroupID(Group group, int index) const;

    Ref<GameplayTemplate> GetRandomTemplate(RandomGenerator& random) const {
        return PickRandomTemplate(m_templates, random);
    }
    // A draw of the one to ignore gives the next in the list. None, without a draw, from an empty list.
    static Ref<GameplayTemplate> PickRandomTemplate(std::span<const Ref<GameplayTemplate>> templates,
                                                    RandomGenerator& random, Ref<GameplayTemplate> ignore = {});

private:
    std::vector<Ref<GameplayTemplate>> m_templates;

    DESCRIBE(GameplayTemplateDatabase, MonoSingleton<GameplayTemplateDatabase>, m_templates)
};
