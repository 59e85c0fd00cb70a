#include "menus/results/MenuDailyCollectibleRewardFlow.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "progress/collectables/DailyCollectibleSystem.h"

REGISTER_TYPE(MenuDailyCollectibleRewardFlow);

// A reward that stayed due would bring this page back for ever, so one that cannot be shown is paid unseen.
void MenuDailyCollectibleRewardFlow::InstantiateContent(const std::any&) {
    m_leaving = false;
    DailyCollectibleSystem& daily = *ProcessManager::GetSystem<DailyCollectibleSystem>();
    const Ref<Object> content = daily.GetRewardFlowPrefab();
    if (content && content->Find<MenuContent_DailyCollectibleRewardFlow>()) {
        m_instantiatedContent = content->Copy(m_contentRoot).Find<MenuContent_DailyCollectibleRewardFlow>();
        if (m_instantiatedContent->Initialise(Bind<&MenuDailyCollectibleRewardFlow::MoveToNextPage>(this))) return;
        m_instantiatedContent->GetObject().SetActive(false);
    }
    if (!daily.IsRewardDue()) return;
    daily.CollectDailyReward();
    StartWhileShown(
        CallAfter(NextFrame(), [this] { MoveToNextPage(); })); // the move that brought it is still under way
}

void MenuDailyCollectibleRewardFlow::MoveToNextPage() {
    if (!std::exchange(m_leaving, true)) EventDispatch::GenerateEvent("OnContinueGameCancel");
}
