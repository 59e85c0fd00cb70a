#include "menus/builder/animals/AnimalFriendCheeringAtStart.h"
#include "common/events/EventDispatch.h"
#include "engine/maths/CosmeticChance.h"
#include "progress/animals/AnimalFriend.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/zones/HappinessSystem.h"

REGISTER_TYPE(AnimalFriendCheeringAtStart);

void AnimalFriendCheeringAtStart::OnCreate() {
    ++Shared<Crowd>().places;
    EventDispatch::RegisterInterest("OnNewGameAboutToStart", this,
                                    &AnimalFriendCheeringAtStart::Event_OnNewGameAboutToStart);
    EventDispatch::RegisterInterest("MainMenuActive", this, &AnimalFriendCheeringAtStart::SendHome);
}

void AnimalFriendCheeringAtStart::Event_OnNewGameAboutToStart() {
    SendHome();
    const HappinessSystem& happiness = *HappinessSystem::Instance();
    // Calculate with integers. Rounding errors of floats could put an animal in a place that must stay empty.
    const bool taken = std::int64_t(m_showingOrder - 1) * happiness.GetMaxHappiness() <
                       std::int64_t(happiness.GetHappiness()) * Shared<Crowd>().places;
    if (!taken || m_animalFriendsChosen.empty()) return;

    const AnimalFriendType type = m_animalFriendsChosen[CosmeticChance().Next(int(m_animalFriendsChosen.size()))];
    m_animalFriend = AnimalFriendManager::Instance()->GetAnimalFriendInstance(type, GetObject());
    if (m_animalFriend)
        m_animalFriend->ForcePlayRandomAnimation(AnimalFriendAnimationType::Cheer,
                                                 /*crossFadeFromPreviousAnimation=*/true);
}

void AnimalFriendCheeringAtStart::SendHome() {
    if (m_animalFriend) m_animalFriend->GetObject().Destroy();
}
