#pragma once
#include "core/Engine.h"

// A list of enemy templates, only for scene editors. The running game doesn't use this list.
class EnemyDatabase : public Component {
public:
    std::span<const Ref<Object>> EnemyPrefabs() const { return m_enemies; }

private:
    std::vector<Ref<Object>> m_enemies;

    DESCRIBE(EnemyDatabase, Component, m_enemies)
};
