#include "run/collectables/cards/CharacterCardTrackObjects.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "run/collectables/cards/TrackCardCollectable.h"
#include "run/powerups/PowerupGenerator.h"
#include "run/track/templates/GameplayTemplateGenerator.h"

void CharacterCardTrackObjects::InitialiseTrackCardPrefabs(std::span<const TrackCardEntry> trackCardPrefabs) {
    m_cardPrefabs.clear();
    for (const TrackCardEntry& entry : trackCardPrefabs) m_cardPrefabs[entry.Rarity] = entry.Prefab;
    CharacterCardSystem::Instance().OnTrackCardsChanged().Add(
        Bind<&CharacterCardTrackObjects::RefreshSpawnPools>(this));
    EventDispatch::RegisterInterest("OnGameFinished", this, &CharacterCardTrackObjects::ReleasePortraits);
    EventDispatch::RegisterInterest("RunCancelled", this, &CharacterCardTrackObjects::ReleasePortraits);
}

// Creates new pools only if the card event has changed, because new pools remove all cards from the track.
void CharacterCardTrackObjects::RefreshSpawnPools() {
    const Ref<EventEffectTrackCards> effect = CharacterCardSystem::Instance().TrackCards();
    if (!effect) DestroySpawnPools();
    else if (effect != m_cardsEffect || !HasSpawnPools()) InitialiseSpawnPools();
    m_cardsEffect = effect;
}

Ref<Object> CharacterCardTrackObjects::GenerateNextTrackCard(Ref<Spline> spline, const LightweightTransform& transform,
                                                             const GameplayTemplateGenerator& templateGenerator) {
    CharacterCardSystem& cards = CharacterCardSystem::Instance();
    const std::string id = cards.GetNextTrackCard();
    if (id.empty()) return {};
    const Ref<Object> card =
        GenerateCardTrackObject(id, CharacterCardSystem::GetCharacterRarity(id), spline, transform, templateGenerator);
    cards.TrackCardDealt(/*wasLaid=*/bool(card));
    return card;
}

void CharacterCardTrackObjects::InitialiseSpawnPools() {
    DestroySpawnPools();
    const Ref<PowerupGenerator> generator = Scene::FindFirst<PowerupGenerator>();
    if (!generator) return;
    m_pooledObjects = m_cardPrefabs;
    for (const auto& [rarity, source] : m_pooledObjects) generator->CreateSpawnPool(source);
}

void CharacterCardTrackObjects::DestroySpawnPools() {
    if (!HasSpawnPools()) return;
    if (const Ref<PowerupGenerator> generator = Scene::FindFirst<PowerupGenerator>())
        for (const auto& [rarity, source] : m_pooledObjects) generator->DestroySpawnPool(source);
    m_pooledObjects.clear();
    ReleasePortraits();
}

Ref<Object> CharacterCardTrackObjects::GenerateCardTrackObject(std::string_view characterID, CharacterCardRarity rarity,
                                                               Ref<Spline> spline,
                                                               const LightweightTransform& transform,
                                                               const GameplayTemplateGenerator& templateGenerator) {
    const auto source = m_pooledObjects.find(rarity);
    if (source == m_pooledObjects.end()) return {};
    m_portraits[std::string(characterID)].LoadSprite(characterID);
    const Ref<Object> card = templateGenerator.CreateEventCollectible(spline, transform, source->second);
    if (card) card->Get<TrackCardCollectable>().GetCardImageLoader().SetCharacterAndRefresh(characterID);
    return card;
}
