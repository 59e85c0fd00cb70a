#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/track/templates/GameplayTemplate.h"

// The list of all gameplay templates, in the order of the content files. Lives on the object "GameplayTemplates".
class GameplayTemplateDatabase : public MonoSingleton<GameplayTemplateDatabase> {
public:
    using Group = GameplayTemplate::Group;
    using List = PooledList<Ref<GameplayTemplate>>;

    std::span<const Ref<GameplayTemplate>> Templates() const { return m_templates; }
    List TemplatesOf(Group group) const;
    int GetIndexOf(Ref<GameplayTemplate> wanted) const; // -1 if the template isn't in the list
    int GetCountOfTemplatesForGroupID(Group group) const { return int(TemplatesOf(group).size()); }
    // If the group has no template with this index, returns the first template of the whole list.
    Ref<GameplayTemplate> GetIndexedTemplateForGroupID(Group group, int index) const;

    Ref<GameplayTemplate> GetRandomTemplate(RandomGenerator& random) const {
        return PickRandomTemplate(m_templates, random);
    }
    // Returns a random template. Avoids `ignore` if the list has other templates. For an empty list, returns null and
    // doesn't draw a random number.
    static Ref<GameplayTemplate> PickRandomTemplate(std::span<const Ref<GameplayTemplate>> templates,
                                                    RandomGenerator& random, Ref<GameplayTemplate> ignore = {});

private:
    std::vector<Ref<GameplayTemplate>> m_templates;

    DESCRIBE(GameplayTemplateDatabase, MonoSingleton<GameplayTemplateDatabase>, m_templates)
};
