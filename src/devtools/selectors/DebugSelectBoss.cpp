#include "devtools/selectors/DebugSelectBoss.h"
#include "core/collections/EnumData.h"
#include "core/logging/QVOutput.h"
#include "run/content/BossContentManager.h"

REGISTER_TYPE(DebugSelectBoss);

using BossIdentifiers = BossContentManager::BossIdentifiers;

void DebugSelectBoss::OnEnable() {
    std::vector<std::string> names{std::string(NoneForceBoss)};
    for (const BossIdentifiers boss : EnumData<BossIdentifiers>::Values())
        if (boss != BossIdentifiers::Invalid) names.emplace_back(NameOf(boss));
    Offer(*m_bossDropDown, names, NameOf(BossContentManager::Instance()->GetForceDebugBossIdentifier()));
}

void DebugSelectBoss::ForceBoss(std::string_view name) {
    const auto boss = name == NoneForceBoss ? BossIdentifiers::Invalid : ParseEnumeration<BossIdentifiers>(name);
    if (boss) BossContentManager::Instance()->SetForceDebugBossIdentifier(*boss);
    else QVOutput::LogError("Failed to select the boss '{}'.", name);
}
