#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"
#include "core/maths/LightweightTransform.h"
#include "progress/characters/portraits/CharacterFullImageLoader.h"
#include "progress/liveevents/effects/EventEffectTrackCards.h"

class GameplayTemplateGenerator;
class Spline;
class TrackCardCollectable;

struct TrackCardEntry {
    CharacterCardRarity Rarity = CharacterCardRarity::Common;
    Ref<Object> Prefab; // with a TrackCardCollectable

    DESCRIBE(TrackCardEntry, void, Rarity, Prefab)
};

// Lays cards on the track, from a pool for each rarity that the PowerupGenerator keeps while a card event lasts. The
// CharacterCardTrackLibrary owns it, and the CharacterCardSystem says which card is next.
class CharacterCardTrackObjects : public Tracked {
public:
    // Of two for one rarity the later counts. From here on its pools follow the live events.
    void InitialiseTrackCardPrefabs(std::span<const TrackCardEntry> trackCardPrefabs);
    Ref<Object> GenerateNextTrackCard(Ref<Spline> spline, const LightweightTransform& transform,
                                      const GameplayTemplateGenerator& templateGenerator); // may be none

    void InitialiseSpawnPools();
    void DestroySpawnPools(); // with the cards that lie on the track
    bool HasSpawnPools() const { return !m_pooledObjects.empty(); }

    // None for a rarity without a pool.
    Ref<Object> GenerateCardTrackObject(std::string_view characterID, CharacterCardRarity rarity, Ref<Spline> spline,
                                        const LightweightTransform& transform,
                                        const GameplayTemplateGenerator& templateGenerator);
    // Those of the cards that were laid stay loaded until then, or each would be read anew as it comes into sight and
    // again for its pop-up.
    void ReleasePortraits() { m_portraits.clear(); }

private:
    void RefreshSpawnPools();

    Ref<ZoltVrisk::Server::EventEffectTrackCards> m_cardsEffect; // whose cards the pools are for
    std::map<CharacterCardRarity, Ref<Object>> m_cardPrefabs, m_pooledObjects;
    std::map<std::string, CharacterFullImageLoader> m_portraits; // by character
};
