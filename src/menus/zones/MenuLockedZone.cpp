#include "menus/zones/MenuLockedZone.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "common/ui/effects/Flip.h"
#include "common/ui/motion/QVPop.h"
#include "common/ui/widgets/ConvertDigitsToImages.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/animals/AnimalFriendData.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/zones/HappinessSystem.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/track/zones/ZoneInfo.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/BackButtonHandler.h"

REGISTER_TYPE(MenuLockedZone);

void MenuLockedZone::OnCreate() {
    MenuRoot::OnCreate();
    EventDispatch::RegisterInterest("UpdateLockedZone", this, &MenuLockedZone::Event_UpdateLockedZone);
}

void MenuLockedZone::AfterHide() {
    StopRoutines();
    m_animationRoot->SetActive(false);
    m_visualContentLoader.Unload();
}

void MenuLockedZone::Close() { ZoneCarouselOverlay::Instance()->GoHome(); }

bool MenuLockedZone::OnBackButton() {
    Close();
    return BackButtonHandler::BackButtonProcessed;
}

// Shows information about the locked zone, such as its name and picture. Uses StartRoutine instead of StartWhileShown,
// because this event may come before the page is shown.
void MenuLockedZone::Event_UpdateLockedZone(TrackZone zone) {
    StopRoutines();
    StartRoutine(Refill(zone));
}

Routine MenuLockedZone::Refill(TrackZone zone) {
    if (m_animationPopRoot->Active()) {
        m_animationPopRoot->UnPop();
        co_await Until([this] { return !m_animationPopRoot->IsAnimating(); });
    }
    m_animationRoot->SetActive(false);
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    Fill(zone);
    co_await Seconds(m_animationDelay);
    m_animationRoot->SetActive(true);
}

void MenuLockedZone::Fill(TrackZone zone) {
    m_zoneNameText->SetText(TrackDatabaseAccessor::GetZoneName(zone));
    m_zoneIcon->SetSprite(TrackDatabaseAccessor::Instance()->Database().GetZoneInfo(zone)->backgroundIcon);

    const Ref<Object> character = m_visualContentLoader.PlaceVisual(
        *m_characterIconRoot,
        {.visualType = VisualContentLoader::VisualTypes::FullCharacterImage,
         .characterID = HappinessSystem::Instance()->GetZoneMetaData(zone).CompletedReward().Character()},
        /*showQuantity=*/false);
    if (character) character->FindOrAdd<Flip>().FlipHorizontal();

    const ProgressionData* progression = ProgressionManager::GetAvailableProgressionDataByZone(zone);
    if (!progression) return;
    m_multiplier->levelInt = progression->UnlockingLevel();
    const Ref<AnimalFriendData> animal =
        AnimalFriendManager::Instance()->GetAnimalFriendData(progression->UnlockedAnimalFriend());
    if (!animal) return;
    m_animalIcon->SetSprite(animal->Icon());
    m_narrativetext->SetText(StringTable::GetString("ZONE_UNLOCK_" + ToUpper(animal->TypeName())));
}
