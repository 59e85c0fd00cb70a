/*
 * Registers a check that goes through four effect blocks of an event's data and hands the
 * templates they refer to to RequireRoot, together with the component expected at the root. Blocks
 * that the event doesn't have are skipped.
 */
#include "content/Check.h"
#include "menus/liveevents/Dialog_ServerInterstitial.h"
#include "menus/results/MenuContent_DailyCollectibleRewardFlow.h"
#include "progress/liveevents/EventData.h"
#include "progress/liveevents/dialogs/DialogContent_ServerEventPrefab.h"
#include "run/collectables/EventCollectable.h"

// Checks the templates in the bundle of a live event. A wrong one would stop the event on the players' devices.
namespace content {
namespace {

// A missing template is reported in the same way as one with the wrong root, so a block that is
// present must also fill its reference.
template <class Root> void RequireRoot(Ref<Object> made, std::string_view field, Findings& findings) {
    if (!made || !made->Find<Root>())
        findings.Mistake(fmt::format("{} needs a template with a {} at its root", field, CppName<Root>()));
}

const Check templates(+[](const ZoltVrisk::Server::EventData& data, Findings& findings) {
    // An empty list passes, because there is no template to examine.
    if (const auto& block = data.effectTrackCollection)
        for (const Ref<Object> token : block->objectsToSpawn)
            RequireRoot<EventCollectable>(token, "objectsToSpawn", findings);
    if (const auto& block = data.effectInterstitial)
        for (const auto& [name, content] : block->interstitialDatas)
            RequireRoot<DialogContent_ServerInterstitial>(content, "interstitialPrefab", findings);
    if (const auto& block = data.effectDailyCollectible)
        RequireRoot<MenuContent_DailyCollectibleRewardFlow>(block->rewardFlowPrefab, "rewardFlowPrefab", findings);
    if (const auto& block = data.effectTakeoverDialog)
        RequireRoot<DialogContent_ServerEventPrefab>(block->eventPrefabEventPrefab, "eventPrefabEventPrefab", findings);
});

}
}
