#include "menus/mainmenu/NewContentManager.h"
#include "common/VersionIdentifiers.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "core/systems/ProcessManager.h"
#include "core/time/Version.h"
#include "menus/liveevents/InterstitialManager.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(NewContentManager);

namespace {

constexpr int interstitialPriority = 2;

bool HasRun() { return PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total) > 0; }

}

void NewContentManager::OnCreate() {
    MonoSingleton::OnCreate();
    std::ranges::stable_sort(m_dialogEnabledInVersions, {},
                             [](const std::string& text) { return Version::Parse(text).value_or(Version()); });
    EventDispatch::RegisterInterest("MenuEnteringPage", this, &NewContentManager::Event_MenuEnteringPage);
    EventDispatch::RegisterInterest("OnDialogShown", this, &NewContentManager::Event_OnDialogShown);
}

bool NewContentManager::HasViewed() const {
    return m_dialogEnabledInVersions.empty() || PropertyStore::GetActiveProperties().GetStringWithDefault(
                                                    LastViewContentVersion, "0") == m_dialogEnabledInVersions.back();
}

bool NewContentManager::IsViewingRestricted() const {
    return std::ranges::count(m_dialogDisabledInVersions, VersionIdentifiers::Version) > 0;
}

bool NewContentManager::WillShowDialog() const { return !IsViewingRestricted() && !HasViewed() && HasRun(); }

void NewContentManager::MarkAsViewed() const {
    if (!m_dialogEnabledInVersions.empty())
        PropertyStore::Store(LastViewContentVersion, m_dialogEnabledInVersions.back());
}

void NewContentManager::Event_MenuEnteringPage(MenuEnums page) {
    if (page != MenuEnums::menu_main || HasViewed()) return;
    if (!HasRun() || TutorialProgress::Autoskip()) return MarkAsViewed();
    if (IsViewingRestricted() || std::exchange(m_requested, true)) return;
    ProcessManager::GetSystem<InterstitialManager>()->RequestLocalInterstitial(NewContentDialogID, {}, page,
                                                                               interstitialPriority);
}

void NewContentManager::Event_OnDialogShown() {
    if (DialogStack::GetDialogShown() != NewContentDialogID) return;
    MarkAsViewed();
    PropertyStore::SaveDelayed();
    EventDispatch::UnregisterInterest("OnDialogShown", this);
}
