#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "core/Engine.h"
#include "core/maths/LightweightTransform.h"
#include "progress/characters/portraits/CharacterFullImageLoader.h"
#include "progress/liveevents/effects/EventEffectTrackCards.h"

class GameplayTemplateGenerator;
class Spline;
class TrackCardCollectable;

struct TrackCardEntry {
    CharacterCardRarity Rarity = CharacterCardRarity::Common;
    Ref<Object> Prefab; // has a TrackCardCollectable

    DESCRIBE(TrackCardEntry, void, Rarity, Prefab)
};

// Places character cards on the track during a card event, from one pool for each rarity. Owned by the
// CharacterCardTrackLibrary.
class CharacterCardTrackObjects : public Tracked {
public:
    // Sets the template of the cards for each rarity. If two entries have the same rarity, uses the second one.
    void InitialiseTrackCardPrefabs(std::span<const TrackCardEntry> trackCardPrefabs);
    // Returns null if no card can be placed.
    Ref<Object> GenerateNextTrackCard(Ref<Spline> spline, const LightweightTransform& transform,
                                      const GameplayTemplateGenerator& templateGenerator);

    void InitialiseSpawnPools();
    void DestroySpawnPools(); // also removes the cards on the track
    bool HasSpawnPools() const { return !m_pooledObjects.empty(); }

    // Returns null if there is no pool for this rarity.
    Ref<Object> GenerateCardTrackObject(std::string_view characterID, CharacterCardRarity rarity, Ref<Spline> spline,
                                        const LightweightTransform& transform,
                                        const GameplayTemplateGenerator& templateGenerator);
    // Unloads the portraits of the character cards on the track. Called when a run ends, and when the cards are
    // removed.
    void ReleasePortraits() { m_portraits.clear(); }

private:
    void RefreshSpawnPools();

    // The live event for which the pools of cards were created.
    Ref<ZoltVrisk::Server::EventEffectTrackCards> m_cardsEffect;
    std::map<CharacterCardRarity, Ref<Object>> m_cardPrefabs, m_pooledObjects;
    std::map<std::string, CharacterFullImageLoader> m_portraits; // the key is a character ID
};
