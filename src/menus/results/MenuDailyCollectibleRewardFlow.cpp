#include "menus/results/MenuDailyCollectibleRewardFlow.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "progress/collectables/DailyCollectibleSystem.h"

REGISTER_TYPE(MenuDailyCollectibleRewardFlow);

// Creates the content that shows a live event's reward. If that fails, gives the reward anyway, because this page would
// otherwise open again and again.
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
    // Leave in the next frame: in this frame, the MenuStack is still opening this page.
    StartWhileShown(CallAfter(NextFrame(), [this] { MoveToNextPage(); }));
}

void MenuDailyCollectibleRewardFlow::MoveToNextPage() {
    if (!std::exchange(m_leaving, true)) EventDispatch::GenerateEvent("OnContinueGameCancel");
}
