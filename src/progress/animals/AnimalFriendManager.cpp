#include "progress/animals/AnimalFriendManager.h"
#include "common/events/EventDispatch.h"
#include "common/messages/EnumExtentions.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Input.h"
#include "engine/graphics/Camera.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SpawnPool.h"
#include "progress/animals/AnimalFriend.h"
#include "progress/animals/AnimalFriendStorage.h"

REGISTER_TYPE(AnimalFriendManager);

void AnimalFriendManager::OnCreate() {
    MonoSingleton::OnCreate();
    if (!IsInstance()) return;
    m_animalFriendStorage->Initialise(m_animalFriendData);

    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("BuilderMenuShown", &AnimalFriendManager::Event_BuilderMenuShown);
    listen("BuilderMenuHidden", &AnimalFriendManager::Event_BuilderMenuHidden);
}

Ref<AnimalFriendData> AnimalFriendManager::GetAnimalFriendData(AnimalFriendType type) const {
    if (type == AnimalFriendType::Invalid) return {};
    for (const Ref<AnimalFriendData>& data : m_animalFriendData)
        if (data->Type() == type) return data;
    if (type != AnimalFriendType::None)
        QVOutput::LogError("AnimalFriendManager - Can't find animal friend data {0}!",
                           GameServerAPI::EnumExtentions::GetString(type));
    return {};
}

Ref<AnimalFriendData> AnimalFriendManager::GetAnimalFriendDataByIndex(int index) const {
    return IsValid(index) ? m_animalFriendData[index] : nullptr;
}

Ref<AnimalFriend> AnimalFriendManager::GetAnimalFriendInstance(AnimalFriendType type, Ref<Object> parent) const {
    const Ref<AnimalFriendData> data = GetAnimalFriendData(type);
    return data ? data->Instantiate(parent) : nullptr;
}

void AnimalFriendManager::GetFavouriteAnimalFriendsByCharacter(std::string_view characterID,
                                                               std::vector<AnimalFriendType>& found) const {
    found.clear();
    if (Trimmed(characterID).empty()) return;
    for (const Ref<AnimalFriendData>& data : m_animalFriendData)
        if (data->HasFavouriteCharacter(characterID)) found.push_back(data->Type());
}

bool AnimalFriendManager::IsAnimalFriendUnlocked(AnimalFriendType type) const {
    const Ref<AnimalFriendData> data = GetAnimalFriendData(type);
    return data && data->IsUnlocked();
}

int AnimalFriendManager::GetAnimalFriendDataUnlockCount() const {
    return int(std::ranges::count_if(m_animalFriendData, [](const auto& data) { return data->IsUnlocked(); }));
}

AnimalFriendType AnimalFriendManager::GetRandomUnlockedAnimalFriendType() const {
    int toSkip = Random::Range(0, GetAnimalFriendDataUnlockCount());
    for (const Ref<AnimalFriendData>& data : m_animalFriendData)
        if (data->IsUnlocked() && toSkip-- == 0) return data->Type();
    return AnimalFriendType::Invalid;
}

void AnimalFriendManager::Event_BuilderMenuShown() {
    if (!m_watchingTaps) m_watchingTaps = StartRoutine(WatchTaps());
}

Routine AnimalFriendManager::WatchTaps() {
    for (;;) {
        co_await NextFrame();
        for (const Touch& touch : Input::Touches())
            if (touch.phase == TouchPhase::Began) Tickle(touch.position);
    }
}

void AnimalFriendManager::Tickle(Vector2 screenPoint) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    std::array<Hit, 5> hits;
    const int count = Physics::CastRay(camera->ScreenToRay(screenPoint), hits, camera->FarPlane());
    for (const Hit& hit : std::span(hits).first(count))
        if (const Ref<AnimalFriendProxy> proxy = hit.GetObject().Find<AnimalFriendProxy>())
            if (const Ref<AnimalFriend> animal = proxy->GetAnimalFriend())
                animal->PlayRandomAnimation(AnimalFriendAnimationType::Interaction);
}
