#include "devtools/selectors/DebugSelectEnemy.h"
#include "run/content/EnemyContentManager.h"

REGISTER_TYPE(DebugSelectEnemy);

void DebugSelectEnemy::OnEnable() {
    const EnemyContentManager& enemies = *EnemyContentManager::Instance();
    std::vector<std::string> names;
    if (!enemies.TryGetContentReferenceNames(names)) return;
    names.emplace_back(NoneForceEnemy);
    const std::string_view forced = enemies.GetForceDebugEnemyReferenceName();
    Offer(*m_enemyDropDown, names, forced.empty() ? NoneForceEnemy : forced);
}

void DebugSelectEnemy::ForceEnemy(std::string_view name) {
    EnemyContentManager::Instance()->SetForceDebugEnemyReferenceName(name == NoneForceEnemy ? "" : name);
}
