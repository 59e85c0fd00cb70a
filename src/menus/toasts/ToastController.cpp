/*
 * Collects the news of the last run and passes it to the ToastOverlay. Initialise empties the
 * lists, gathers missions, animals and cards if toasts are allowed, remembers the number of runs
 * and opens the overlay if there is something to show. The remembered number tells a new run from
 * a repeated call without one. The event "CancelAllToasts" closes the overlay.
 */
#include "menus/toasts/ToastController.h"
#include "common/events/EventDispatch.h"
#include "core/collections/ListExtensions.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/missions/MissionSystem.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/FTUEManager.h"
#include "shell/stacks/OverlaySystem.h"

namespace {

Ref<OverlayRoot> Overlay() { return OverlaySystem::Instance().FindOverlayRoot(ToastOverlay::OverlayID); }

int RunsThisSession() { return PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Session); }

}

ToastController::ToastController() {
    EventDispatch::RegisterInterest("CancelAllToasts", this, &ToastController::Shutdown);
}

bool ToastController::AllowToasts() const {
    // For example, after the first run the count is 1 and the remembered number 0, so a run has
    // ended. If Initialise is called again without another run, both are 1, and only collected
    // cards can allow toasts.
    const bool runHasEnded = RunsThisSession() >= 1 && RunsThisSession() != m_prevNumRunsThisSession;
    return FTUEManager::AllowNormalGameplay() &&
           (runHasEnded || CharacterCardSystem::Instance().HasCollectedCardsInRun());
}

bool ToastController::RequiresToast() const {
    return !m_toasts.Missions.empty() || !m_toasts.Animals.empty() || !m_toasts.CardsCollected.empty();
}

void ToastController::Initialise(Ref<Rectangle> missionTarget, Ref<Rectangle> animalTarget, Ref<Rectangle> cardTarget) {
    m_toasts = {.MissionParticleTargetRect = missionTarget,
                .AnimalParticleTargetRect = animalTarget,
                .CardParticleTargetRect = cardTarget};
    if (AllowToasts()) {
        GatherMissions();
        GatherAnimals();
        GatherCards();
    }
    // Must come after the gathering, which compares with the old number. It is also set when
    // toasts aren't allowed, so animals from a run that ended at such a time aren't gathered
    // later.
    m_prevNumRunsThisSession = RunsThisSession();
    if (!RequiresToast()) return;

    OverlaySystem::Instance().ShowOverlay(ToastOverlay::OverlayID, m_toasts);
}

void ToastController::Shutdown() {
    if (ToastActive()) Overlay()->Close();
}

bool ToastController::ToastActive() { return Overlay() && Overlay()->IsShowing(); }

void ToastController::GatherMissions() {
    const MissionSystem& missions = MissionSystem::Instance();
    for (int slot = 0; slot < missions.GetSlotCount(); ++slot)
        for (const Ref<Mission> mission : missions.GetPendingCollection(slot))
            if (mission->RequiresNotification()) m_toasts.Missions.push_back(mission);
}

// Collects the animals that were freed in the last run, if toasts have not shown them yet. An animal friend of several
// zones is listed once.
void ToastController::GatherAnimals() {
    // AllowToasts can be true because of cards alone, so the animals need their own check for a
    // new run.
    if (RunsThisSession() == m_prevNumRunsThisSession) return;
    const AnimalFriendStorage& storage = AnimalFriendManager::Instance()->Storage();
    for (int i = 0; i < ProgressionManager::GetAvailableUnlockedAnimalFriendTypesCount(); ++i) {
        const AnimalFriendType type = ProgressionManager::GetAvailableUnlockedAnimalFriendTypeByIndex(i);
        if (type == AnimalFriendType::None) continue;
        const auto* freed = storage.GetAnimalFriendStorageElement(type);
        if (freed && freed->RunCount() > 0) ListExtensions::AddUnique(m_toasts.Animals, type);
    }
}

void ToastController::GatherCards() {
    for (const auto& [characterID, quantity] : CharacterCardSystem::Instance().AllRunCollectedCards())
        m_toasts.CardsCollected.push_back({characterID, quantity});
    // Raised after the list is filled, even if it is empty, and before the overlay opens, so
    // listeners can already read GetCardsRequiringToast.
    EventDispatch::GenerateEvent("CardToastSetup");
}
